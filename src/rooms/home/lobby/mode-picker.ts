// The sheet of game modes. The three Showdowns are one tile, which opens a second page with their stakes.
import './mode-picker.css';
import { haptic } from '../../../base/ui/feel';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { backButton, withDots } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { closeButtonHTML, openLayer, toast, Z } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { t, td } from '../../../game/core/texts';
import { featuredEvent } from '../../../game/rules/rotation';
import { collapse, isTier, SHOWDOWN, stakeLabelKey, tierOf } from '../../../game/rules/stakes';
import { eventEndsIn } from '../battle-menu/modes';
import { type HomeTile, homeMode, homeModeList, modeLockHint, setHomeMode } from './home-modes';

/**
 * One tile as tileHTML draws it, whether it stands for a mode, a pillar, the gathered Showdowns or
 * a single stake. A lock that is not empty marks the tile as locked.
 */
interface TileFace {
  mode: string;
  name: string;
  icon?: Content;
  color?: string;
  tag: string;
  desc?: string;
  selected: boolean;
  lock?: string;
}

const LOCK_TOAST_MS = 2400;

/**
 * Which page is showing lives in this call, so each opening starts on the first page.
 */
export function openModePicker(): void {
  let showsStakes = false;
  const picker = openLayer({
    id: 'modePicker',
    level: Z.modal,
    // Runs again at each redraw. keyed replaces the page as a whole when showsStakes changes,
    // instead of patching one page's tiles into the other's. The close button reads picker only
    // when clicked, because content may run before openLayer has returned.
    content: () =>
      html`<div class="modal">${keyed(showsStakes, pageHTML())}${closeButtonHTML(() => picker.close())}</div>`,
  });

  function pageHTML(): Markup {
    const faces = showsStakes ? stakeFaces() : modeFaces();
    return html`<div class="mv-modal-hdrrow">
        ${showsStakes && backButton(() => turnPage(false))}
        <h2 class="mv-modal-title">${t(showsStakes ? 'modes.stakes.name' : 'modes.picker.title')}</h2>
      </div>
      <div class="mode-grid" role="group" aria-label=${t('modes.picker.label')}>
        ${faces.map((face) => tileHTML(face, () => tap(face.mode)))}
      </div>`;
  }

  // The flag has to change before redraw, since pageHTML chooses its faces by it.
  function turnPage(toStakes: boolean): void {
    haptic('light');
    showsStakes = toStakes;
    picker.redraw();
  }

  // Looks the tile up in a fresh list, so a mode that has left the lobby since the drawing is
  // ignored.
  function tap(mode: string): void {
    const tile = homeModeList().find((offered) => offered.mode === mode);
    // The gathered tile is made for the picker and turns the page instead of choosing a mode.
    if (mode === SHOWDOWN) turnPage(true);
    else if (tile) choose(tile, picker.close);
  }
}

/**
 * A locked tile explains itself in a toast and leaves the sheet open, so the player can pick
 * another.
 */
function choose(tile: HomeTile, close: () => void): void {
  const hint = modeLockHint(tile);
  if (hint) {
    toast(t('modes.picker.lockedtoast', { mode: tile.name, hint }), LOCK_TOAST_MS);
    return;
  }
  haptic('light');
  // The sheet closes before a pillar opens its own screen. For a mode the choice is saved first,
  // and the render below then shows it in the lobby.
  close();
  if (tile.pillar) tile.open();
  else setHomeMode(tile.mode);
  render();
}

/**
 * With the stakes flag on, collapse gathers the Showdowns into one entry, recognised by its stakes
 * property. With it off, each mode keeps its own tile.
 */
function modeFaces(): TileFace[] {
  const shown = funFlags.on('modeStakes') ? collapse(homeModeList()) : homeModeList();
  return shown.map((tile) => ('stakes' in tile ? showdownFace(tile) : modeFace(tile)));
}

/**
 * Keeps the modes that have a tier; returning an empty array makes flatMap drop the others, such
 * as heist.
 */
function stakeFaces(): TileFace[] {
  return homeModeList().flatMap(({ mode, icon: picture, color }) => {
    const key = tierOf(mode)?.key;
    if (!key) return [];
    const words = { name: t(`modes.stakes.${key}`), tag: modeTag(mode), desc: t(`modes.stakes.${key}.line`) };
    return { mode, icon: picture, color, ...words, selected: mode === homeMode() };
  });
}

/**
 * The tag names the stake now chosen, or a general text if PLAY is set to a mode without one. The
 * tile counts as selected for any of the tiers.
 */
function showdownFace(tile: Pick<TileFace, 'mode' | 'name' | 'icon' | 'color'>): TileFace {
  const tag = t(stakeLabelKey(homeMode()) || 'modes.stakes.tag');
  return { ...tile, tag, desc: t('battle.menu.headerSub'), selected: isTier(homeMode()) };
}

/**
 * The reason for a lock takes the place of the tag, so a locked tile says at once what is needed.
 */
function modeFace(tile: HomeTile): TileFace {
  const lock = modeLockHint(tile);
  return { ...tile, lock, tag: lock || modeTag(tile.mode), selected: tile.mode === homeMode() };
}

/**
 * Underscores are removed to form the text key: __pillar_ranked becomes modes.tag.pillarranked.
 */
function modeTag(mode: string): string {
  return td(`modes.tag.${mode.replaceAll('_', '')}`, '');
}

function tileHTML(face: TileFace, tap: () => void): Markup {
  const { mode, name, selected, lock } = face;
  // The lock comes first, so a tile that is both locked and selected shows the lock. With neither,
  // the mark is left out.
  const mark = (lock && icon('lock', 26)) || (selected && icon('check', 26));
  return html`<button type="button" class=${classes('mode-tile', selected && 'on', lock && 'locked')} data-mode=${mode}
      style="--c:${face.color}" title=${labelOf(face)} aria-pressed=${selected} ?autofocus=${selected} @click=${tap}>
    <span class="mode-tile-art">${limitedBadgeHTML(mode)}${face.icon}</span>
    ${mark && html`<span class="mode-tile-mark">${mark}</span>`}
    <span class="title">${name}</span><span class="mode-tile-tag">${withDots(face.tag)}</span><small>${face.desc && withDots(face.desc)}</small>
  </button>`;
}

/**
 * The name is passed on as mode because that is the placeholder these texts use. A lock outranks
 * the selection here too.
 */
function labelOf({ name: mode, lock, selected }: TileFace): string {
  if (lock) return t('modes.tile.locked', { mode, hint: lock });
  return selected ? t('modes.tile.selected', { mode }) : mode;
}

/**
 * Marks the featured mode with the time it has left, and only while the rotation flag is on, since
 * without rotation the tile does not go away.
 */
function limitedBadgeHTML(mode: string): Content {
  if (featuredEvent(Date.now()).mode !== mode || !funFlags.on('modeRotation')) return null;
  return html`<span class="mode-tile-limited">${eventEndsIn((time) => withDots(t('modes.picker.limited') + time))}</span>`;
}
