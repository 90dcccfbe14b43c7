// The small pictures that every sheet of the sanctuary shares, and where the art of its buildings lies.
import { assetUrl } from '../../../base/platform/assets';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, iconImageHTML, typeIconHTML } from '../../../base/ui/markup';
import { funFlags } from '../../../game/core/flags';
import { clamp } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { isPortal, maxLevel, type Price } from '../../../game/meta/sanctuary/catalogue';
import { artTier } from '../../../game/meta/sanctuary/footprints';
import type { IslandId } from '../../../game/meta/sanctuary/islands';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import type { Currency } from '../../../game/meta/save-record';
import { islandPath } from './island-path';
import { roughTime } from './times';

const FOLDER = 'assets/sanctuary';
const WILD_DECORATIONS = { tree: 'sapling', rock: 'boulder', bush: 'bush' };
const CHIP_ICON = 16;

/** As a path for `assetUrl`. */
export function buildingPath(type: string, level = 1): string {
  if (funFlags.on('sanc3d')) return `${FOLDER}/3d/${type}-${clamp(level, 1, maxLevel(type))}.webp`;
  return `${FOLDER}/${type}-${isPortal(type) ? 1 : artTier(level)}.webp`;
}

/** A picture that fails to load hides itself; one of a higher level falls back to the first. */
export function buildingHTML(type: string, level = 1, className = 'sanc-art'): Markup {
  const first = assetUrl(buildingPath(type));
  return html`<img class=${className} src=${assetUrl(buildingPath(type, level))} data-fb=${first} alt="" draggable="false">`;
}

export function decorationPath(kind: string): string {
  return funFlags.on('sanc3d') ? `${FOLDER}/3d/decor-${kind}.webp` : `${FOLDER}/${kind}.webp`;
}

/** What grows wild at home shares its picture with a decoration. */
export function wildDecoration(type = ''): string {
  return own(WILD_DECORATIONS, type) ?? WILD_DECORATIONS.tree;
}

export function decorationHTML(kind: string): Markup {
  return html`<img class="sanc-art" src=${assetUrl(decorationPath(kind))} data-fb="" alt="" draggable="false">`;
}

export function islandHTML(id: IslandId): Markup {
  return html`<img class="sanc-art" src=${assetUrl(islandPath(id))} data-fb="" alt="" draggable="false">`;
}

/** The island as it floats in the sky, with one of its buildings. The pages' styles lay it out. */
export function floatingHTML(id: IslandId, building?: Pick<Facility, 'type' | 'level'>): Markup {
  return html`<span class="sanc-isle">${islandHTML(id)}${building && buildingHTML(building.type, building.level)}</span>`;
}

export function amountChip(
  currency: Currency,
  amount: number,
  { isLacking = false, size = CHIP_ICON } = {},
): Markup {
  return html`<span class="sxc-chip ${isLacking && 'is-lack'}">${currencyIconHTML(currency, size)}<b>${fmtCurrency(amount)}</b></span>`;
}

export function timeChip(ms: number): Markup {
  return html`<span class="sxc-chip sxc-time">${icon('timer', 14)}<b>${roughTime(ms)}</b></span>`;
}

export function priceChips({ coins, dna }: Price, wallet: Price): Content {
  return [
    coins > 0 && amountChip('coins', coins, { isLacking: wallet.coins < coins }),
    dna > 0 && amountChip('dna', dna, { isLacking: wallet.dna < dna }),
  ];
}

export function islandName(id: IslandId): string {
  return t(`sanctuary.island.${id}`);
}

export function islandChip(id: IslandId): Markup {
  return html`<span class="sxc-chip">${typeIconHTML(id, CHIP_ICON)}<b>${islandName(id)}</b></span>`;
}

/** What marks a facility's work: a picture for every job but resting. */
const JOB_PICTURES = {
  hq: 'job_coin',
  training: 'job_sword',
  research: 'job_dna',
  magiclibrary: 'job_book',
  gemshrine: 'job_gem',
  explorergate: 'job_chest',
};

export function jobIconHTML(type: string, size = CHIP_ICON): Content {
  const picture = own(JOB_PICTURES, type);
  return picture ? iconImageHTML(`jobs/${picture}`, size) : icon('star', size);
}
