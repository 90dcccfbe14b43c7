// The forge as a place: four platforms around the core. The screen and the merge's cinematic both stand on it.
import './world.css';
import { assetUrl } from '../../../base/platform/assets';
import type { CreatureRecord } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { creatureArtHTML } from '../../../base/ui/markup';
import { times } from '../../../game/core/numbers';
import { figureHTML } from '../common/looks';

/** In per cent of the stage, held sideways and upright; the two at the back are smaller. */
const PLATFORMS = [
  { x: 30, y: 58, upright: { x: 27, y: 54 }, depth: 0.82 },
  { x: 70, y: 58, upright: { x: 73, y: 54 }, depth: 0.82 },
  { x: 13, y: 96, upright: { x: 18, y: 87 }, depth: 1 },
  { x: 87, y: 96, upright: { x: 82, y: 87 }, depth: 1 },
];

/** How far down the core and a creature a beam meets them. */
export const BEAM_ENDS = { core: 0.52, creature: 0.55, pedestal: 0.2 };

export function cavernHTML(motes: number, onCore: Content = ''): Markup {
  const mote = (index: number) =>
    html`<i class="pz-float" style="left:${(37 * index) % 100}%;animation-delay:${-((0.53 * index) % 4)}s;animation-duration:${3 + (index % 5)}s"></i>`;
  return html`${times(motes, mote)}
    <div class="pz-core"><i class="pz-rays"></i><i class="pz-halo"></i><img src=${assetUrl('assets/prism/core.webp')} alt="">${onCore}</div>`;
}

export function platformHTML(
  slot: number,
  creature: CreatureRecord | null,
  looks: string,
  extra: Content = '',
): Markup {
  const { x, y, upright, depth } = PLATFORMS[slot];
  const places = `--x:${x}%;--y:${y}%;--upright-x:${upright.x}%;--upright-y:${upright.y}%`;
  const figure = creature && figureHTML(creature, creatureArtHTML(creature, { alt: '', isEager: true }));
  return html`<div class="pz-platform ${looks} ${x < 50 && 'is-left'}" data-slot=${slot} style="${places};--depth:${depth}">
    <img class="pz-pedestal" src=${assetUrl('assets/prism/pedestal.webp')} alt=""><i class="pz-runes"></i>${figure}${extra}
  </div>`;
}
