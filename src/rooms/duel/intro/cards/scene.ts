// The intro's overlay, and the cards on its stage.
import './cards.css';
import { assetUrl } from '../../../../base/platform/assets';
import { fitLabels, refitLabels } from '../../../../base/ui/feel/fit-labels';
import { seasonBackdrop } from '../../../../base/ui/feel/transition';
import { growthBeyondLaptop } from '../../../../base/ui/growth';
import { type Content, elementOf, html, type Markup, renderInto } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { iconImageHTML } from '../../../../base/ui/markup';
import { classes, findAll } from '../../../../base/ui/page';
import { type PlayerCardData, playerCardHTML, typeColor } from '../../../../base/ui/player-card';
import { isOwnKey } from '../../../../game/core/own';
import { t } from '../../../../game/core/texts';
import type { CardIntroKind, IntroOptions } from '../types';
import { layOut, type Room } from './layout';

export interface Slot {
  el: HTMLElement;
  isLocal: boolean;
  group: number;
  /** Its place in its group. */
  place: number;
  tint: string;
}

export interface Scene {
  overlay: HTMLElement;
  part(name: 'stage' | 'head' | 'light' | 'beam' | 'flare' | 'flash' | 'load'): HTMLElement;
  slots: Slot[];
  /** Sizes the cards for the stage as it is now. */
  sizeCards(): void;
}

interface Dress extends IntroOptions {
  playerCount: number;
  isStill: boolean;
  isStorybook: boolean;
}

/** The modes that have a name of their own, each with its file of assets/icons/mode, or the crossed swords. */
const MODE_ICONS = {
  quick: null,
  ranked: 'ranked',
  elite: 'elite',
  elementwar: 'elementwar',
  heist: 'heist',
  bush: 'bushwar',
  duos: null,
  trios: null,
  versus: null,
  found: null,
};
/**
 * Windows up to 460 pixels high get the small gap, to leave more height for the cards.
 */
const GAP = { lowUpTo: 460, low: 7, usual: 12 };

export function buildScene(kind: CardIntroKind, groups: readonly PlayerCardData[][], dress: Dress): Scene {
  // Attached to the page while its stage is still empty, because only then does the stage have a
  // size to measure.
  const overlay = document.body.appendChild(elementOf(overlayHTML(kind, groups, dress)));
  const part: Scene['part'] = (name) => findAll(`.pci-${name}`, overlay)[0];
  const stage = part('stage');
  // It is as large with its cards as without, and they need not be laid out twice.
  const firstRoom = roomOn(stage);
  renderInto(
    stage,
    groups.map((group, index) => [kind === 'versus' && index === 1 && versusHTML(), groupHTML(group)]),
  );
  const boxes = findAll('.pci-group', stage);
  // The boxes are in the order of `groups` and the slots in that of the cards, which is how an
  // element finds its player. The list runs group by group, and the entrances and the fly-out go
  // by its index.
  const slots = groups.flatMap((cards, group) =>
    findAll('.pci-slot', boxes[group]).map((el, place) => {
      const { isLocal = false, type } = cards[place];
      return { el, isLocal, group, place, tint: typeColor(type) };
    }),
  );

  /** A monitor shows what a laptop does, only larger. */
  function sizeCardsFor({ width, height, gap }: Room): void {
    const growth = growthBeyondLaptop();
    const sizes = groups.map(({ length }) => length);
    // Laid out as on the smaller screen and then multiplied. At a growth of 1.5, a stage 1500 wide
    // is treated as 1000, and a card of 172 comes out at 258. The gap is taken as it is, since it
    // grows only on the way out.
    const room = { width: width / growth, height: height / growth, gap };
    const { cardWidth, columns, groupsPerRow, middle = 0 } = layOut(kind, sizes, room);
    const [card, between, versus] = [cardWidth, gap, middle].map((pixels) => `${pixels * growth}px`);
    // This replaces the whole inline style of the stage, so anything else set there would be lost
    // at the next resize.
    stage.style.cssText = `--pc-w:${card};--pci-gap:${between};--pci-vsw:${versus};--pci-across:${groupsPerRow}`;
    for (const [index, box] of boxes.entries())
      box.style.setProperty('--pci-columns', String(columns(sizes[index])));
  }

  sizeCardsFor(firstRoom);
  // After the sizing, as the room for a label depends on the width of its card.
  fitLabels(stage);
  const sizeCards = () => {
    // Measures again, since the first room holds only for the window as it was when the intro
    // opened.
    sizeCardsFor(roomOn(stage));
    refitLabels();
  };
  return { overlay, part, slots, sizeCards };
}

function roomOn({ clientWidth, clientHeight }: HTMLElement): Room {
  const gap = innerHeight <= GAP.lowUpTo ? GAP.low : GAP.usual;
  // A stage without a size yet falls back on the window, less a margin, so that the layout never
  // starts from 0.
  return { width: clientWidth || innerWidth - 24, height: clientHeight || innerHeight - 50, gap };
}

function overlayHTML(kind: CardIntroKind, groups: readonly PlayerCardData[][], dress: Dress): Markup {
  const { isStill, isStorybook, progress, backdrop } = dress;
  // Only a versus colours its two sides. A missing second side is transparent, as is a team
  // without a colour.
  const tint = (side: number) => (kind === 'versus' && groups[side]?.[0].team) || 'transparent';
  // `playCardIntro` removes the overlay by this id.
  return html`<div id="pcIntro" style="--pci-a:${tint(0)};--pci-b:${tint(1)}"
      class=${classes(`pci-${kind}`, isStill && 'pci-still', isStorybook && 'pci-story', progress && 'pci-loading')}>
    ${isStorybook && html`<img class="pci-map" src=${backdrop ?? assetUrl(seasonBackdrop())} alt="" data-fb="">`}
    <div class="pci-rays"></div>
    <div class="pci-light"><i class="pci-beam"></i><i class="pci-flare"></i></div>
    <h2 class="pci-head">${headHTML(kind, dress)}</h2>
    <div class="pci-stage"></div>
    <div class="pci-load" role="progressbar" aria-label=${t('ui.loading.label')} aria-valuenow="0">
      <span class="bar thin"><i></i></span><small></small>
    </div>
    <div class="pci-flash"></div>
    <button type="button" class="btn small plain pci-skip">${icon('play', 16)}${t(isStorybook ? 'pcard.tap-skip' : 'pcard.skip')}</button>
  </div>`;
}

function headHTML(kind: CardIntroKind, { mode = '', label, playerCount }: Dress): Content {
  // The mode's own name wins over the kind: ranked duos are headed as ranked. Solo has no entry,
  // so without a known mode it is headed as `quick`.
  const named = [mode, kind].find((key) => isOwnKey(MODE_ICONS, key)) ?? 'quick';
  const picture = MODE_ICONS[named];
  // A label from the caller replaces the words but not the picture.
  return html`${picture ? iconImageHTML(`mode/${picture}`, 28) : icon('swords', 24)}${label ?? t(`pcard.mode.${named}`)}
    <span class="pill">${icon('friends', 18)}${playerCount}</span>`;
}

function groupHTML(cards: readonly PlayerCardData[]): Markup {
  const slots = cards.map(
    (card) => html`<div class="pci-slot">${playerCardHTML(card, { hasBack: true })}</div>`,
  );
  // Takes the colour from the first card, as a whole team shares one. The group must therefore not
  // be empty, and `groupPlayers` makes none that is, given at least one player.
  return html`<div class="pci-group" style="--pci-tc:${cards[0].team ?? 'transparent'}">${slots}</div>`;
}

function versusHTML(): Markup {
  return html`<div class="pci-vs"><i></i><b>${t('pcard.vs')}</b></div>`;
}
