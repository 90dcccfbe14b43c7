// The sheet of game modes. The three Showdowns are one tile, which opens a second page with their stakes.
import './mode-picker.css';
import { mvNow } from '../../../base/platform/clock';
import { mvHaptic } from '../../../base/ui/feel';
import { icon } from '../../../base/ui/icons';
import { type Layer, layer, toast, Z } from '../../../base/ui/overlays';
import { classes, closestTo } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t, td } from '../../../game/core/texts';
import { featuredEvent, formatEndsIn } from '../../../game/rules/rotation';
import { collapse, isTier, SHOWDOWN, stakeLabelKey, tierOf } from '../../../game/rules/stakes';
import { type HomeTile, homeMode, homeModeList, modeLockHint, setHomeMode } from './home-modes';

/**
 * Shows the game modes as a sheet of tiles and carries out the choice. The tiles are read once
 * when the sheet opens; both pages turn that list into faces and then into markup, which replaces
 * the inside of the same modal. One click listener on the layer therefore serves both pages. A
 * locked tile answers with a toast and leaves the sheet open. Ranked and team tiles go to their
 * own screens, and any other mode is stored before the caller's callback runs.
 */
interface TileFace {
  mode: string;
  name: string;
  icon?: string;
  color?: string;
  tag: string;
  desc?: string;
  selected: boolean;
  lock?: string;
}

const LOCK_TOAST_MS = 2400;

/**
 * The sheet opened last, closed before a new one is made so that two never stand under the same
 * id.
 */
let openPicker: Layer | undefined;

export function showModePicker(onChosen: () => void): void {
  const tiles = homeModeList();
  // With nothing to offer, no sheet opens and one that is already open stays.
  if (!tiles.length) return;
  openPicker?.close();
  const picker = layer({
    id: 'modePicker',
    z: Z.modal,
    html: `<div class="modal">${modesPageHTML(tiles)}</div>`,
  });
  openPicker = picker;
  picker.el.addEventListener('click', (event) => {
    const mode = closestTo(event, '[data-mode]')?.dataset.mode;
    // Close and back carry no mode, so they find no tile here and are told apart by their classes
    // below. A tap between the tiles matches none of the branches.
    const tile = tiles.find((offered) => offered.mode === mode);
    if (closestTo(event, '.modal-x')) picker.close();
    else if (closestTo(event, '.back')) turnPage(picker, modesPageHTML(tiles));
    else if (mode === SHOWDOWN) turnPage(picker, stakesPageHTML(tiles));
    else if (tile) choose(tile, picker, onChosen);
  });
}

function turnPage({ el }: Layer, markup: string): void {
  mvHaptic('light');
  const sheet = el.querySelector('.modal');
  if (sheet) sheet.innerHTML = markup;
  // Replacing the markup removes the button that had the focus. It goes to the selected tile, or
  // to the first one if none is selected, so that the keyboard stays in the sheet.
  (el.querySelector<HTMLElement>('.mode-tile.on') ?? el.querySelector<HTMLElement>('.mode-tile'))?.focus();
}

function choose(tile: HomeTile, picker: Layer, onChosen: () => void): void {
  const hint = modeLockHint(tile);
  // The hint doubles as the lock: an empty one means that the mode is open.
  if (hint) {
    toast(t('modes.picker.lockedtoast', { mode: tile.name, hint }), LOCK_TOAST_MS);
    return;
  }
  mvHaptic('light');
  picker.close();
  // Ranked and team leave the home mode as it was and do not call onChosen; only the last branch
  // changes what PLAY starts.
  if (tile.pillar === 'ranked') MV.DuelApp?.openRankedHome?.();
  else if (tile.pillar === 'team') MV.DuelApp?.openTeamMode?.();
  else {
    // Stored before the callback, which reads the home mode again to paint the buttons.
    setHomeMode(tile.mode);
    onChosen();
  }
}

function modesPageHTML(tiles: HomeTile[]): string {
  // With the flag off each stake keeps its own tile on the first page.
  const shown = funFlags.on('modeStakes') ? collapse(tiles) : tiles;
  const faces = shown.map((tile) => ('stakes' in tile ? showdownFace(tile) : modeFace(tile)));
  return pageHTML(t('modes.picker.title'), '', faces);
}

function stakesPageHTML(tiles: HomeTile[]): string {
  const faces = tiles.flatMap(({ mode, icon: picture, color }) => {
    const key = tierOf(mode)?.key;
    // An empty list drops the tile from the flatMap, so only modes with a tier reach this page, in
    // the order of the full list.
    if (!key) return [];
    const words = { name: t(`modes.stakes.${key}`), tag: modeTag(mode), desc: t(`modes.stakes.${key}.line`) };
    return { mode, icon: picture, color, ...words, selected: mode === homeMode() };
  });
  const back = `<button type="button" class="back" aria-label="${esc(t('daily.screen.back'))}">${icon('back', 22)}</button>`;
  return pageHTML(t('modes.stakes.name'), back, faces);
}

function showdownFace(tile: Pick<TileFace, 'mode' | 'name' | 'icon' | 'color'>): TileFace {
  // Names the stake in use while the home mode is one of them, else falls back to the general tag.
  const tag = t(stakeLabelKey(homeMode()) || 'modes.stakes.tag');
  return { ...tile, tag, desc: t('battle.menu.headerSub'), selected: isTier(homeMode()) };
}

function modeFace(tile: HomeTile): TileFace {
  const lock = modeLockHint(tile);
  // On a locked tile the hint takes the place of the tag, so the reason can be read without a tap.
  return { ...tile, lock, tag: lock || modeTag(tile.mode), selected: tile.mode === homeMode() };
}

function modeTag(mode: string): string {
  // Underscores are left out of the key: a mode written big_boss would be looked up as
  // modes.tag.bigboss.
  return td(`modes.tag.${mode.replaceAll('_', '')}`, '');
}

function pageHTML(title: string, backButton: string, faces: TileFace[]): string {
  return `<div class="mv-modal-hdrrow">${backButton}<h2 id="modePickerTitle" class="mv-modal-title">${title}</h2></div>
    <div class="mode-grid" role="group" aria-label="${esc(t('modes.picker.label'))}">${faces.map(tileHTML).join('')}</div>
    <button type="button" class="modal-x" aria-label="${esc(t('duel.ui.close'))}">${icon('close', 20)}</button>`;
}

function tileHTML(face: TileFace): string {
  const { mode, name, selected, lock } = face;
  // The lock wins over the check mark, so a selected mode that is locked shows as locked.
  const mark = (lock && icon('lock', 26)) || (selected && icon('check', 26));
  return `<button type="button" class="${classes('mode-tile', selected && 'on', lock && 'locked')}" data-mode="${mode}"
      style="--c:${face.color}" aria-label="${esc(labelOf(face))}" aria-pressed="${selected}">
    <span class="mode-tile-art">${face.icon}</span>
    ${mark ? `<span class="mode-tile-mark">${mark}</span>` : ''}${limitedBadgeHTML(mode)}
    <span class="title">${name}</span><span class="mode-tile-tag">${face.tag}</span><small>${face.desc ?? ''}</small>
  </button>`;
}

function labelOf({ name: mode, lock, selected }: TileFace): string {
  if (lock) return t('modes.tile.locked', { mode, hint: lock });
  return selected ? t('modes.tile.selected', { mode }) : mode;
}

function limitedBadgeHTML(mode: string): string {
  const event = featuredEvent(mvNow());
  // At most the mode featured at this moment gets the badge, and only while rotation is switched
  // on.
  if (event.mode !== mode || !funFlags.on('modeRotation')) return '';
  const prefix = esc(t('modes.picker.limited'));
  // The visible text is the time left when the page was rendered; the end itself is kept beside it
  // as data.
  return `<span class="mode-tile-limited mv-event-ends" data-ends-at="${event.endsAt}" data-prefix="${prefix}">${prefix}${formatEndsIn(event.msLeft)}</span>`;
}
