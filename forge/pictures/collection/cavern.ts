// The Prism Forge: its crystal cavern, the core, a platform's pedestal, and the gem that marks all that is prismatic.
import { line, mark, piece } from '../../../src/base/ui/icons/clay';
import { deep, lit } from '../../../src/base/ui/icons/palette';
import { ellipse, poly } from '../../../src/base/ui/icons/shapes';
import { between, pickOne, type Random } from '../../../src/game/core/chance';
import { randomStream } from '../../../src/game/core/rng';
import { sparkle } from '../drawing';
import { at, blurred, faded, type Painter, shaded, sheet, times } from './sheet';

const [WIDTH, HEIGHT] = [1600, 900];
const WHOLE = `M0 0H${WIDTH}V${HEIGHT}H0z`;
const CRYSTALS = ['#67e8f9', '#a78bfa', '#f0abfc', '#7ca8ff'];
/**
 * The ellipse spans x 160 to 1440 and y 500 to 880, so it stays inside the sheet. floor() derives
 * its rings, joints and inlays from these four numbers.
 */
const FLOOR = { x: 800, y: 690, rx: 640, ry: 190 };
const NIGHT = '#150c33';
/** Foot, size and lean of the large clusters, from far to near. */
const CLUSTERS = [
  [560, 500, 0.7, -6],
  [1060, 495, 0.8, 8],
  [330, 545, 1.3, 10],
  [1300, 550, 1.45, -10],
  [90, 680, 2.3, 16],
  [1530, 700, 2.2, -18],
];

/**
 * The depths call cavern() afresh. Its stream starts from a fixed seed, so they show the same
 * scene as the arena, blurred and at 55 % over a night ground.
 */
export const CAVERN_PICTURES: Record<string, Painter> = {
  'assets/prism/forge-arena.webp': sheet(WIDTH, HEIGHT, 1, cavern),
  // Behind the forge's screens, where it must not compete with the stage.
  'assets/prism/forge-depths.webp': sheet(
    WIDTH,
    HEIGHT,
    0.5,
    () => mark(WHOLE, NIGHT) + faded(0.55, blurred(9, cavern())),
  ),
  'assets/prism/core.webp': sheet(64, 96, 6, core),
  'assets/prism/pedestal.webp': sheet(64, 40, 6, pedestal),
  'assets/prism/gem.webp': sheet(64, 64, 2, gem),
};

/**
 * One seeded stream feeds every random choice, which keeps the picture the same from run to run.
 * Draws are taken in the order the code runs, so adding, removing or moving one changes the random
 * shapes that come after it.
 */
function cavern(): string {
  const chance = randomStream(21);
  // The walls are built together but painted at different depths. The last one's opening is about
  // 1620 wide, so mainly its corners and drips show, and it goes on after the floor to frame the
  // scene.
  const vaults = ['#4a3aa0', '#362a80', '#261b5e', NIGHT].map((colour, index) =>
    vault(chance, colour, index),
  );
  // Later strings cover earlier ones, so the order of this sum is the depth of the scene, from the
  // hazy background to the final darkening towards the edges.
  return (
    shaded(WHOLE, ['#5a48c0', '#8fb0f5', '#4a3aa0']) +
    shaded(ellipse(800, 380, 420, 380), ['#f2fdffee', '#9fe8ff66', '#9fe8ff00'], 'radial') +
    faded(
      0.45,
      times(9, (index) => cluster(chance, 480 + index * 80, 505, between(chance, 0.5, 1.1), 0)),
    ) +
    vaults[0] +
    vaults[1] +
    vaults[2] +
    shaded('M0 520Q400 478 800 484T1600 520V900H0z', ['#4c3fa6', '#2a1f66', NIGHT]) +
    floor(chance) +
    vaults[3] +
    CLUSTERS.map(([x, y, size, lean]) => cluster(chance, x, y, size, lean)).join('') +
    [250, 470, 1150, 1390].map((x) => cluster(chance, x, 10, between(chance, 0.7, 1.1), 180)).join('') +
    blurred(
      22,
      times(4, (index) => mark(`M${720 + index * 45} 0h22L${560 + index * 170} 700h-90z`, '#c8f4ff', 0.09)),
    ) +
    times(70, () =>
      faded(
        between(chance, 0.3, 0.9),
        sparkle(chance() * WIDTH, chance() * 620, between(chance, 2, 7), '#e0f6ff'),
      ),
    ) +
    shaded(ellipse(800, 430, 1150, 760), ['#0a052000', '#0a052000', '#0a0520cc'], 'radial')
  );
}

/** A wall of rock with a ragged opening; the nearer it is, the wider the opening. */
function vault(chance: Random, colour: string, nearness: number): string {
  // Nearness 0 opens from about x 470 to 1130 with its top near y 200; nearness 3 opens from about
  // -10 to 1610 with its top just above the sheet.
  const [across, up] = [330 + nearness * 160, 340 + nearness * 68];
  const steps = 44;
  const edge = times(steps + 1, (step) => {
    const angle = (step / steps) * Math.PI;
    // Every odd point is pulled down into the opening by up to 95. The squared sine lets the drips
    // shrink to nothing at the two feet.
    const drip = step % 2 ? between(chance, 0, 95) * Math.sin(angle) ** 2 : 0;
    // The power below 1 makes the arch steep at its feet: at 30 degrees the sine is 0.5, but the
    // edge already stands at 62 % of its height. Angles from 0 to half a turn keep the base from
    // going negative, which would give NaN.
    return `L${800 - Math.cos(angle) * across * between(chance, 0.96, 1.04)} ${540 - Math.sin(angle) ** 0.7 * up + drip}`;
  });
  const wall = `M0 0V600${edge}L${WIDTH} 600V0z`;
  // The fill covers the inner half of the stroke, leaving a thin lit edge along the opening.
  return line(wall, lit(colour, 0.22), 7) + mark(wall, colour);
}

function floor(chance: Random): string {
  const { x, y, rx, ry } = FLOOR;
  const ring = (share: number) => ellipse(x, y, rx * share, ry * share);
  const onRing = (angle: number, share: number) => [
    x + Math.cos(angle) * rx * share,
    y + Math.sin(angle) * ry * share,
  ];
  // The step 0.314 is a twentieth of a full turn. A point is an array, which the template writes
  // as "x,y", just what a path needs.
  const joints = times(20, (index) => `M${onRing(index * 0.314, 0.52)}L${onRing(index * 0.314, 1)}`);
  const lights = line(ring(0.9) + ring(0.5), '#8fe8ff', 4);
  // The dark ellipse lies 20 lower than the floor and shows below it as the thickness of the slab.
  // The lights are painted twice, blurred for the glow and then sharp.
  return (
    mark(ellipse(x, y + 20, rx + 8, ry + 4), NIGHT) +
    shaded(ring(1), ['#9c8ff0', '#5a4bb8', '#372b85'], 'radial') +
    line(joints + ring(0.7), '#251b60', 3, 0.6) +
    line(ring(1), '#9c8ff0', 4, 0.7) +
    blurred(8, lights) +
    faded(0.7, lights) +
    times(20, (index) => {
      // The half step sets each inlay midway between two joints, and 0.8 puts it between the rings
      // at 0.7 and 0.9.
      const [left, top] = onRing((index + 0.5) * 0.314, 0.8);
      return mark(`M${left - 16} ${top}l16 -7l16 7l-16 7z`, pickOne(chance, CRYSTALS), 0.75);
    })
  );
}

function cluster(chance: Random, x: number, y: number, size: number, lean: number): string {
  const colour = pickOne(chance, CRYSTALS);
  // Outer spires come first so that the middle one covers them. Heights fall by 45 a place: 140 to
  // 180 in the middle, 50 to 90 at the ends. Odd places pick their own colour, the others share
  // the cluster's.
  const spires = [-2, 2, -1, 1, 0].map((place) => {
    const height = between(chance, 140, 180) - Math.abs(place) * 45;
    return at(
      place * 17,
      0,
      spire(place % 2 ? pickOne(chance, CRYSTALS) : colour, height),
      1,
      place * 17 + between(chance, -5, 5),
    );
  });
  // Two digits of alpha are appended to the colour, so CRYSTALS must hold six-digit hex values.
  const light = shaded(ellipse(0, -60, 150, 150), [`${colour}77`, `${colour}00`], 'radial');
  const rubble = mark(poly('-62,14 -48,-12 -20,-6 4,-16 30,-5 52,-12 66,14 0,24', 6), '#21174f');
  return at(x, y, light + spires.join('') + rubble, size, lean);
}

function spire(colour: string, height: number): string {
  // The shoulder lies 26 below the tip: a height of 180 puts it at -154. A spire lower than 26
  // would have its shoulder beneath its foot.
  const shoulder = 26 - height;
  return (
    shaded(`M-12 0L-18 ${shoulder}L0 ${-height}L18 ${shoulder}L12 0z`, [colour, deep(colour, 3)]) +
    shaded(`M-12 0L-18 ${shoulder}L0 ${-height}L-5 ${shoulder + 5}L-3 0z`, ['#ffffffdd', '#ffffff11']) +
    mark(`M12 0L18 ${shoulder}L0 ${-height}L8 ${shoulder + 5}L5 0z`, '#2a1a70', 0.35)
  );
}

function core(): string {
  const outline = 'M32 3L54 30L50 62L32 93L14 62L10 30z';
  // These facets surround a middle face that is painted separately below. Corners are shared, so a
  // moved corner must move everywhere: 24 35 occurs in three facets and in the middle face.
  const facets = [
    ['M32 3L10 30L24 35z', '#f4fdff'],
    ['M32 3L24 35L41 35z', '#c9f6ff'],
    ['M32 3L41 35L54 30z', '#b9a4ff'],
    ['M10 30L14 62L25 63L24 35z', '#8fe8fb'],
    ['M41 35L39 63L50 62L54 30z', '#9670f0'],
    ['M14 62L32 93L25 63z', '#a9b4ff'],
    ['M25 63L32 93L39 63z', '#ffb8f0'],
    ['M39 63L32 93L50 62z', '#d66ee0'],
  ];
  return (
    line(outline, '#21174f', 4) +
    shaded('M24 35H41L39 63H25z', ['#e6fcff', '#d2c0ff', '#ffd0f6']) +
    facets.map(([path, colour]) => mark(path, colour) + line(path, '#fff', 0.5, 0.7)).join('') +
    shaded(ellipse(32, 49, 17, 24), ['#ffffffff', '#ffffff00'], 'radial') +
    sparkle(22, 22, 7, '#fff')
  );
}

/** Its top face is the ellipse about (32, 10) with the radii 27 and 8. */
function pedestal(): string {
  const stone = { line: 0.9, lift: 1.6, rim: 0.25 };
  // The stone is stacked from the foot up, and each piece hides the top of the one below. The
  // light ellipse then covers the upper slab except for its front edge.
  return (
    shaded(ellipse(32, 31, 32, 9), ['#0a0520cc', '#0a052000'], 'radial') +
    piece('M8 26a24 7 0 0 1 48 0v3a24 7 0 0 1 -48 0z', '#5a4bb8', stone) +
    piece('M12 14H52L49 26a17 5 0 0 1 -34 0z', '#4a3c9e', stone) +
    [22, 32, 42].map((x) => mark(`M${x} ${x === 32 ? 24 : 23}l2 2.6l-2 2.6l-2 -2.6z`, '#8fe8ff')).join('') +
    piece('M5 10a27 8 0 0 1 54 0v4a27 8 0 0 1 -54 0z', '#7565d6', stone) +
    shaded(ellipse(32, 10, 27, 8), ['#c4bbff', '#9486e8']) +
    line(ellipse(32, 10, 21, 6), '#e6fcff', 0.7, 0.8)
  );
}

function gem(): string {
  const kite = 'M32 5L54 25L32 59L10 25z';
  // The wide dark stroke goes first and survives as the outline; the last stroke draws the kite's
  // edge and its bent ridge together.
  return (
    line(kite, '#2a1710', 9) +
    shaded(kite, ['#ffffff', '#a5f3fc', '#c4b5fd', '#f9a8d4']) +
    mark('M32 5L54 25L32 59L39 26z', '#7c3aed', 0.3) +
    line(`${kite}M10 25L32 29L54 25`, '#fff', 2.6) +
    sparkle(26, 19, 6, '#fff')
  );
}
