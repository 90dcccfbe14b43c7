// The six upright tiles that the stops of the pass stand on. Words and prizes are laid over them.
import { mark, piece } from '../../../src/base/ui/icons/clay';
import { GOLD, lit } from '../../../src/base/ui/icons/palette';
import { box, starPath } from '../../../src/base/ui/icons/shapes';
import { around, bothSides, glow, transformed } from '../drawing';

/**
 * Builds the tiles as complete SVG texts from one shared outline, filled once as frame and once,
 * smaller, as face. The names do more than label files: the ending "ready" brings rays, and the
 * beginning "premium" brings studs. A renamed tile can therefore change its look.
 */
const TILES = {
  'free-locked': { face: '#2a6478', frame: '#4f8c9c' },
  'free-ready': { face: '#2fa8dc', frame: '#c8f2ff' },
  'free-claimed': { face: '#1c4a52', frame: '#3f7a66' },
  'premium-locked': { face: '#5a3a88', frame: '#c8963c' },
  'premium-ready': { face: '#a84ae0', frame: GOLD },
  'premium-claimed': { face: '#3a2f58', frame: '#7a6a4a' },
};

/**
 * Opposite corners match: 13 units at top left and bottom right, 5 at the others.
 */
const CUT = 'M15 2H57Q62 2 62 7V65Q62 78 49 78H7Q2 78 2 73V15Q2 2 15 2z';

/** SVG texts by their path under public/. */
export const PASS_TILES: Record<string, () => string> = Object.fromEntries(
  Object.entries(TILES).map(([name, colours]) => [`assets/ui/pass/${name}.webp`, () => tile(name, colours)]),
);

function tile(name: string, { face, frame }: { face: string; frame: string }): string {
  const rays = around(12, () => glow('M32 32L28 6H36z', lit(face, 0.75), 0.2, 27));
  const studs = bothSides(piece(starPath(7, 40, 5.5, 2.6, 4, 0.5), frame, { line: 0.9, lift: 1 }));
  // Shrinking the face about the tile's centre leaves a frame of about 3.6 units at the sides and
  // 3.8 above and below.
  const shapes =
    piece(CUT, frame, { line: 1.8, lift: 2 }) +
    transformed(
      'translate(32 40) scale(.88 .9) translate(-32 -40)',
      piece(CUT, face, { line: 0.9, rim: 0.2 }),
    ) +
    (name.endsWith('ready') ? rays : mark(box(15, 15, 34, 34, 17), lit(face, 0.5), 0.14)) +
    (name.startsWith('premium') ? studs : '');
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 80" width="256" height="320">${shapes}</svg>`;
}
