// The eight hats' pictures, in the sizes and around the seats that the game expects.
import { own } from '../../../src/game/core/own';
import { type HatId, PICTURE_SIZES, SEAT } from '../../../src/stage/creatures2d/hats/seats';
import { beanie, elf, ginger, santa, tophat } from './caps';
import { antlers, earmuffs, northstar } from './headpieces';

const PAINTERS: Record<HatId, () => string> = {
  santa,
  beanie,
  earmuffs,
  elf,
  antlers,
  tophat,
  ginger,
  northstar,
};
/** The Santa hat has none: its brim arches so high that a worn one would show it. */
const LININGS = { beanie: '#143a6b', elf: '#1c4f28', tophat: '#1b1728', ginger: '#5c2e10' };
/** The lining stays inside the cut, so that no edge of it is left on a wearer's face. */
const LINING_INSET = 2.5;

export function hatSvg(id: HatId): string {
  const [width, height] = PICTURE_SIZES[id];
  const soft =
    '<filter id="soft" x="-30%" y="-60%" width="160%" height="220%"><feGaussianBlur stdDeviation="6"/></filter>';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${soft}${aroundOpening(id)}</svg>`;
}

function aroundOpening(id: HatId): string {
  const { cut } = SEAT[id];
  if (!cut) return PAINTERS[id]();
  const [x, y, radiusX, radiusY, turn] = cut;
  const colour = own(LININGS, id) ?? 'none';
  const lining = `<ellipse rx="${radiusX - LINING_INSET}" ry="${radiusY - LINING_INSET}" fill="${colour}"/>`;
  return `<g transform="translate(${x} ${y}) rotate(${(turn * 180) / Math.PI})">${lining}${PAINTERS[id]()}</g>`;
}
