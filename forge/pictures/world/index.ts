// The pictures of the world: each region's emblem, and what lies about on a walk.
import { ICONS } from '../../../src/base/ui/icons';
import { glint, line, mark, piece } from '../../../src/base/ui/icons/clay';
import { CREAM, GOLD, INK, RED, STEEL } from '../../../src/base/ui/icons/palette';
import { box, ellipse, paw, poly } from '../../../src/base/ui/icons/shapes';
import { REGION_IDS, type RegionId } from '../../../src/game/meta/world/regions';
import type { IconPicture } from '../icon-pictures';
import type { FigurePart } from '../landscape/composition';
import { LANDMARKS, VIOLET_CRYSTALS } from './landmarks';
import { PLACE_COLOURS } from './places';
import { cornersOf } from './shapes';

/**
 * Draws the region emblems and the small pictures for pickups, a currency and a stopwatch, and
 * lists them by asset path. Landmarks come in as figure parts with their foot at 0,0; moulded
 * scales them onto the 64 unit canvas and gives them their outlines. These numbers place the foot
 * of an emblem's landmark, and x also centres the crystals.
 */
const ON_EMBLEM = { x: 32, y: 52, scale: 0.148 };

export const WORLD_ICONS: Record<string, IconPicture> = {
  ...Object.fromEntries(
    REGION_IDS.map((id) => [`assets/worlds/${id}.webp`, { draw: () => emblem(id), pixels: 192 }]),
  ),
  'assets/terrain/pickup/gem.webp': { draw: ICONS.gems, pixels: 128 },
  'assets/terrain/pickup/dna.webp': { draw: ICONS.dna, pixels: 128 },
  'assets/terrain/pickup/coin.webp': { draw: oneCoin, pixels: 128 },
  'assets/icons/currencies/crystals.webp': {
    // Slightly larger and lower than on an emblem, as there is no ground to stand on.
    draw: () => moulded(VIOLET_CRYSTALS, 57, 0.165),
    pixels: 256,
  },
  'assets/icons/ui/stopwatch.webp': { draw: stopwatch, pixels: 256 },
};

/** The landmark on a patch of its ground, before a disc of its sky. */
function emblem(id: RegionId): string {
  const [sky, ground] = PLACE_COLOURS[id];
  return (
    piece(ellipse(32, 33, 25), sky, { line: 2.4, lift: 2 }) +
    piece(ellipse(32, 53, 26, 7), ground, { line: 2.4, lift: 2.5 }) +
    moulded(LANDMARKS[id], ON_EMBLEM.y, ON_EMBLEM.scale)
  );
}

/** One bold outline around the whole, and fine ones between its parts. */
function moulded(parts: readonly FigurePart[], foot: number, scale: number): string {
  const pathOf = ({ points, is }: FigurePart) => {
    // A peak at 0,-310 lands on 32,6.1 with the emblem's scale, since 52 - 310 * 0.148 = 6.12.
    // Much taller or wider figures would leave the canvas.
    const corners = cornersOf(points).map(([x, y]) => [ON_EMBLEM.x + x * scale, foot + y * scale]);
    return poly(corners, is === 'round' ? 8 : 0.4);
  };
  // Parts marked as light are flat colour without an outline of their own; all others get a fine
  // one.
  const shape = (part: FigurePart) =>
    part.is === 'light'
      ? mark(pathOf(part), part.colour)
      : piece(pathOf(part), part.colour, { line: 0.45, lift: 1.1, rim: 0.35 });
  // Two passes are needed. All thick outlines go down first and the fills then cover their inner
  // halves, so ink of this width shows only around the whole figure. In a single pass each part
  // would draw a thick line across the parts before it.
  return parts.map((part) => line(pathOf(part), INK, 3.6)).join('') + parts.map(shape).join('');
}

function oneCoin(): string {
  return (
    piece(ellipse(32, 32, 27), GOLD) +
    line(ellipse(32, 32, 20), '#d98a14', 2.4) +
    mark(paw(32, 32, 1.3), '#b8690f') +
    glint(19, 16)
  );
}

function stopwatch(): string {
  // Button and crown come before the case, which covers their lower ends. The red wedge covers 60
  // degrees on a radius of 15: from straight up at 32,22 to 45,29.5.
  return (
    piece(box(24, 4, 16, 9, 3), RED, { line: 3, lift: 2 }) +
    piece(poly('47,13 55,20 49,26 42,19', 2), STEEL, { line: 3, lift: 2 }) +
    piece(ellipse(32, 37, 23), '#38bdf8', { line: 3.4 }) +
    piece(ellipse(32, 37, 16.5), CREAM, { line: 1.6, lift: 1.5 }) +
    mark('M32 37V22A15 15 0 0 1 45 29.5Z', RED, 0.85) +
    line('M32 24V37L42 31', INK, 3) +
    glint(18, 24)
  );
}
