// What surrounds the one that has fallen: the low dust it threw up, and stars.
import { assetUrl } from '../../../base/platform/assets';
import { drawing, html, type Markup } from '../../../base/ui/html';
import { INK } from '../../../base/ui/icons/palette';
import { starPath } from '../../../base/ui/icons/shapes';

interface Puff {
  smoke: string;
  /** In hundredths of the fallen's width, from its left and its foot. */
  at: readonly [left: number, foot: number];
  width: number;
}

/** Most of it rises behind the body; a little rolls out in front. */
const BEHIND: readonly Puff[] = [
  { smoke: 'smoke_03', at: [4, -9], width: 36 },
  { smoke: 'smoke_05', at: [60, -9], width: 42 },
];
const BEFORE: readonly Puff[] = [
  { smoke: 'smoke_09', at: [1, -17], width: 36 },
  { smoke: 'smoke_03', at: [78, -12], width: 22 },
  { smoke: 'smoke_09', at: [58, -15], width: 26 },
];

/** To be fetched before the first one falls. */
export const dustPictures = (): string[] => [...BEHIND, ...BEFORE].map(smokeSrc);

const STAR = `<svg viewBox="0 0 32 32"><path d="${starPath(16, 17, 14, 6.6, 5)}" fill="#ffce4d" stroke="${INK}" stroke-width="2.6" stroke-linejoin="round"/></svg>`;
const STARS = [0, 1, 2, 3, 4];

export function dazeHTML(): Markup {
  return html`${dustHTML(BEHIND)}${dustHTML(BEFORE)}${STARS.map((place) => html`<i style="--n:${place}">${drawing(STAR)}</i>`)}`;
}

function dustHTML(puffs: readonly Puff[]): Markup {
  return html`<span class="rk-dust">${puffs.map((puff) => html`<img src=${smokeSrc(puff)} alt="" style="left:${puff.at[0]}%;bottom:${puff.at[1]}cqw;width:${puff.width}%">`)}</span>`;
}

function smokeSrc({ smoke }: Puff): string {
  return assetUrl(`assets/vfx/varnel/${smoke}.webp`);
}
