// Finds the marked eggs of the page, and measures where each one is and what it looks like.

import { assetUrl } from '../../../base/platform/assets';
import { EGG_BOX, eggArtPath } from '../../../base/ui/art/egg-designs';
import { finiteOr } from '../../../game/core/numbers';
import { isOnScreen } from '../../creatures2d/stills/hand-over';
import { vrect } from '../../gate/viewers/placement';
import { EGG_SIZE, type EggViewEgg } from '../protocol/eggs';

export type EggElement = HTMLElement | SVGElement;
type EggGeometry = Pick<EggViewEgg, 'cx' | 'cy' | 'ew' | 'rot'>;
export type SightedEgg = EggGeometry & { element: EggElement };

export const MARKED = '[data-egg3d], [data-egg3d-r]';

const MOST_EGGS = 6;
const LEAST_SIDE = 6;
const IMAGE_UNIT = 0.66;
const TIER_RIPENESS = 0.85;
const SOLID = 0.95;
const TRUSTED_ERROR = 0.12;
const NEST_RIM = { at: 0.56, above: 3, below: 13 };
const LEAST_PROBES = 3;
const PROBE_RISE = (0.3 * EGG_BOX.height) / EGG_BOX.width;
const PROBES = [
  [0, 0],
  [-0.25, 0],
  [0.25, 0],
  [0, -PROBE_RISE],
  [0, PROBE_RISE],
];

/** The largest of those that nothing covers. One in a pale or fading part of the screen stays flat, as a 3D egg is solid. */
export function sightEggs(): SightedEgg[] {
  return [...document.querySelectorAll<EggElement>(MARKED)]
    .filter(isOnScreen)
    .flatMap((element) => {
      const geometry = eggGeometry(element);
      return geometry && isSolid(element) && isUncovered(element, geometry) ? [{ ...geometry, element }] : [];
    })
    .sort((one, other) => other.ew - one.ew)
    .slice(0, MOST_EGGS);
}

export function eggGeometry(element: Element): EggGeometry | null {
  const { left, top, width, height } = vrect(element);
  if (Math.min(width, height) < LEAST_SIDE) return null;
  const [cx, cy] = [left + width / 2, top + height / 2];
  const matrix = element instanceof SVGGraphicsElement && element.getScreenCTM();
  if (!matrix) return { cx, cy, ew: IMAGE_UNIT * Math.min(width, height), rot: 0 };

  // The drawing keeps its shape in a box of another one.
  const scaleWhenTurned = (turn: number) => {
    const [cos, sin] = [Math.abs(Math.cos(turn)), Math.abs(Math.sin(turn))];
    return Math.min(
      width / (EGG_BOX.width * cos + EGG_BOX.height * sin),
      height / (EGG_BOX.height * cos + EGG_BOX.width * sin),
    );
  };
  const [scale, turn] = [Math.hypot(matrix.a, matrix.b), Math.atan2(matrix.b, matrix.a)];
  // Some web views leave zoom and style transforms out of the matrix.
  const isTrusted = Math.abs(scale / scaleWhenTurned(turn) - 1) <= TRUSTED_ERROR;
  const rot = isTrusted ? turn : styledTurn(element);
  const unit = isTrusted ? scale : scaleWhenTurned(rot);
  const drop = (EGG_BOX.bodyY - EGG_BOX.height / 2) * unit;
  const ew = (EGG_BOX.bodyWidth * unit) / EGG_SIZE.width;
  return { cx: cx - Math.sin(rot) * drop, cy: cy + Math.cos(rot) * drop, ew, rot };
}

/** Colours, ripeness, art and species, as the egg's painter has marked them. */
export function eggLook({ dataset }: EggElement): Pick<EggViewEgg, 'pal' | 'rarity' | 'p' | 'art' | 'sp'> {
  if (dataset.egg3d === undefined) {
    const rarity = dataset.egg3dR || 'common';
    return { pal: null, rarity, p: TIER_RIPENESS, art: addressOf(eggArtPath(`rarity-${rarity}`)), sp: '' };
  }
  const [c1, c2, c3, pat, ripeness, art = '', sp = ''] = dataset.egg3d.split('|');
  return {
    pal: { c1, c2, c3, pat },
    rarity: null,
    p: finiteOr(Number(ripeness), 0),
    art: art && addressOf(art),
    sp,
  };
}

export function clipBox(element: Element): number[] {
  const boxes = ancestorsOf(element)
    .filter((ancestor) => {
      const { overflowX, overflowY } = getComputedStyle(ancestor);
      return overflowX !== 'visible' || overflowY !== 'visible';
    })
    .map(vrect);
  return [
    Math.max(0, ...boxes.map(({ left }) => left)),
    Math.max(0, ...boxes.map(({ top }) => top)),
    Math.min(innerWidth, ...boxes.map(({ right }) => right)),
    Math.min(innerHeight, ...boxes.map(({ bottom }) => bottom)),
  ].map(Math.round);
}

/** The frame lies above the nest's front, so the egg has to fade where the front begins. */
export function nestBand(element: Element): number[] | null {
  const front = element.closest('.nx-stage')?.querySelector('.nx-nest-f');
  if (!front) return null;
  const { top, height } = vrect(front);
  const rim = top + NEST_RIM.at * height;
  return [rim - NEST_RIM.above, rim + NEST_RIM.below].map(Math.round);
}

export function stackingLevel(element: Element): number {
  const levels = [element, ...ancestorsOf(element)]
    .map((holder) => getComputedStyle(holder))
    .filter(({ position, zIndex }) => position !== 'static' && zIndex !== 'auto');
  return Number(levels.at(-1)?.zIndex) || 0;
}

/** Its own opacity says nothing: it is hidden under a 3D egg. */
function isSolid(element: Element): boolean {
  return ancestorsOf(element).every((holder) => Number(getComputedStyle(holder).opacity || 1) >= SOLID);
}

function isUncovered(element: Element, { cx, cy, ew }: EggGeometry): boolean {
  const clear = PROBES.filter(([across, down]) => {
    const topmost = document.elementFromPoint(cx + across * ew, cy + down * ew);
    if (!topmost || element.contains(topmost) || topmost.closest('.nx-nest-f')) return true;
    return topmost.contains(element) && !topmost.contains(document.body);
  });
  return clear.length >= LEAST_PROBES;
}

function styledTurn(element: Element): number {
  return [element, ...ancestorsOf(element)].reduce((turn, holder) => {
    const { a, b } = new DOMMatrix(getComputedStyle(holder).transform);
    return turn + Math.atan2(b, a);
  }, 0);
}

function ancestorsOf({ parentElement: parent }: Element): Element[] {
  return parent ? [parent, ...ancestorsOf(parent)] : [];
}

function addressOf(path: string): string {
  return new URL(assetUrl(path), location.href).href;
}
