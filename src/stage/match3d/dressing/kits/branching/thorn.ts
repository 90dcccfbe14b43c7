// The thorn kit: its list of pieces, and those of dead wood and stone that the brambles climb over.
import { CatmullRomCurve3, ConeGeometry, CylinderGeometry, Vector3 } from 'three';
import { smoothstep, times } from '../../../../../game/core/numbers';
import { type ColorRule, colorMix, deform, type Random, vnoise3 } from '../../../../kit3d/geometry';
import type { Triple } from '../../../looks';
import { squat, TURN, xf } from '../shaping';
import type { DressingKit } from '../types';
import { type Recipe, radial, type Sketch, type SketchRow, sketchPieces } from './sketch';
import { archingCanes, berryBush, snare, thicket, tuft } from './thorn-growth';
import { sweep, thornyBranch, woodColor } from './thorn-parts';

/**
 * The calls in this table run when the module loads, so the helpers below must stay hoisted
 * function declarations. The recipes made here only keep their sizes until a sketch is passed in,
 * which is when geometry is built and random numbers are drawn.
 */
const PIECES: readonly SketchRow[] = [
  ['thicket-a', 'mass', thicket({ radius: 80, height: 100, stretch: 1, stems: 13, whips: 9, leaves: 12 })],
  ['thicket-b', 'mass', thicket({ radius: 62, height: 125, stretch: 1, stems: 12, whips: 10, leaves: 12 })],
  ['thicket-c', 'mass', thicket({ radius: 55, height: 92, stretch: 1.7, stems: 12, whips: 9, leaves: 10 })],
  ['thicket-d', 'mass', thicket({ radius: 96, height: 66, stretch: 1, stems: 14, whips: 8, leaves: 10 })],
  ['log-a', 'mass', fallenLog({ length: 150, radius: 19, branches: 2 })],
  ['log-b', 'mass', fallenLog({ length: 110, radius: 24, branches: 3 })],
  ['arch-tall-a', 'accent', archingCanes({ canes: 5, height: 120, reach: 62, footprint: 12 })],
  ['arch-tall-b', 'accent', archingCanes({ canes: 4, height: 165, reach: 70, footprint: 9 })],
  ['arch-low', 'accent', archingCanes({ canes: 6, height: 76, reach: 52, footprint: 14 })],
  ['snag', 'accent', snag({ height: 110, radius: 15 })],
  [
    'berry-spray-a',
    'accent',
    archingCanes({ canes: 4, height: 90, reach: 45, footprint: 7, berryClusters: 2 }),
  ],
  [
    'berry-spray-b',
    'accent',
    archingCanes({ canes: 3, height: 115, reach: 57.5, footprint: 7, berryClusters: 2 }),
  ],
  ['edge-tuft-a', 'edge', tuft({ blades: 14, height: 40, branches: 3 })],
  ['edge-tuft-b', 'edge', tuft({ blades: 10, height: 54, branches: 2 })],
  ['edge-rock', 'edge', mossyRock(22)],
  ['edge-root', 'edge', root({ span: 30, height: 32 })],
  ['edge-berry', 'edge', berryBush({ radius: 30, height: 28, berries: 9 })],
  ['edge-snare', 'edge', snare({ radius: 26, height: 36 })],
];

export function buildKit(rng: Random): DressingKit {
  return { kind: 'thorn', pieces: sketchPieces(rng, PIECES) };
}

/**
 * The trunk is shaped upright, with y running along its length, and only then laid on its side.
 * Everything added afterwards works in the lying position, where x runs along the log.
 */
function fallenLog({ length, radius, branches }: Record<'length' | 'radius' | 'branches', number>): Recipe {
  return (sketch) => {
    const offset = sketch.rng() * 40;
    const log = deform(
      new CylinderGeometry(0.8 * radius, radius, length, sketch.byLevel(13, 8), sketch.byLevel(9, 4)),
      (vertex) => {
        const { x, y, z } = vertex;
        const angle = Math.atan2(z, x);
        // Six shallow ridges ride on the gnarl and twist slowly along the trunk.
        const swell = gnarl(angle, offset, 0.045 * y) + 0.07 * Math.sin(6 * angle + 0.03 * y);
        // The cylinder is centred on 0, so only vertices at its upper end pass 0.49 of the length.
        // The shift depends on x and z alone, so the cap and the wall move together and no crack
        // opens between them. For a radius of 19 and noise from 0 to 1 it lies between -1.9 and
        // 7.6.
        const torn = y > 0.49 * length ? (vnoise3(0.2 * x, 0, 0.2 * z + offset) - 0.2) * 0.5 * radius : 0;
        vertex.set(x * swell, y + torn, z * swell);
      },
    );
    // A quarter turn takes the torn end to negative x. Raising the log by 0.82 of its radius, not
    // the full radius, lets its thicker end sink a little into the ground.
    sketch.put(
      xf(log.rotateZ(Math.PI / 2), { at: [0, 0.82 * radius, 0], yaw: sketch.plusMinus(0.25) }),
      woodColor,
      55,
    );
    addStubsAndRoots(sketch, length, radius);

    for (let branch = 0; branch < branches; branch++) {
      const [x, z, up] = [
        sketch.plusMinus(0.4 * length),
        eitherSide(sketch) * 1.5 * radius,
        radius * sketch.between(2, 3.5),
      ];
      // The bramble starts on the ground beside the log, climbs over it and comes down on the
      // other side, which is why z changes sign halfway. With a radius of 19 it starts 28.5 to one
      // side, and its highest point lies between about 72 and 101.
      const points = path(
        [x - 6, 0, z],
        [x, 1.2 * radius + 0.5 * up, 0.3 * z],
        [x + 14, 1.8 * radius + up, -0.3 * z],
        [x + sketch.between(30, 50), 0.9 * radius, -1.2 * z],
      );
      thornyBranch(sketch, points, { radii: [3.6, 1.3], thorns: 9, thornLength: 10, barkSpan: 70 });
    }
  };
}

/**
 * Expects the log already lying along x, with its axis near 0.82 of the radius above the ground.
 */
function addStubsAndRoots(sketch: Sketch, length: number, radius: number): void {
  for (let stub = 0; stub < sketch.byLevel(5, 3); stub++) {
    // The tilt is 0.5 to 1 radian to either side, so a stub does not stand upright.
    const [x, tilt] = [sketch.plusMinus(0.35 * length), eitherSide(sketch) * sketch.between(0.5, 1)];
    const cone = new ConeGeometry(0.22 * radius, radius * sketch.between(1.1, 1.9), 5, 1, true);
    sketch.put(xf(cone, { at: [x, 1.35 * radius, 0], turn: [tilt, 0, 0] }), woodColor, 60);
  }
  for (let knot = 0; knot < sketch.byLevel(4, 2); knot++) {
    // Dividing by a fixed 4 keeps the quarter turns at both levels: the coarse level's two knots
    // take the angles of the first two fine ones.
    const angle = (knot / 4) * TURN;
    // The last two knots sit at 0.85 of the half length, a little further in, so the four do not
    // form one flat ring.
    const at: Triple = [
      0.2 * radius * Math.cos(angle) - 0.5 * length * (knot < 2 ? 1 : 0.85),
      0,
      radius * Math.sin(angle),
    ];
    sketch.put(
      xf(sketch.rock(0, 0.3, 0.5, -0.1, 1), { at, scale: [0.7 * radius, 0.45 * radius, 0.7 * radius] }),
      woodColor,
      45,
    );
  }
}

/** A dead trunk with a jagged top, and vines winding up it. */
function snag({ height, radius }: Record<'height' | 'radius', number>): Recipe {
  return (sketch) => {
    const offset = sketch.rng() * 30;
    const trunk = deform(
      new CylinderGeometry(0.55 * radius, radius, height, sketch.byLevel(12, 8), sketch.byLevel(8, 4)),
      (vertex) => {
        const { x, y, z } = vertex;
        const angle = Math.atan2(z, x);
        const swell = gnarl(angle, offset, 0.05 * y) + 0.07 * Math.sin(5 * angle);
        // Only the top ring and its cap are raised or lowered. Since the noise is read on a
        // circle, the jagged edge closes on itself. At a height of 110 the shift lies between -4.8
        // and 19.4 for noise from 0 to 1.
        const jag =
          y > 0.49 * height
            ? (vnoise3(2 * Math.cos(angle) + 3, offset, 2 * Math.sin(angle)) - 0.2) * 0.22 * height
            : 0;
        // Here y is still measured from the trunk's middle. The squared term pushes foot and top
        // equally toward positive x and leaves the middle alone, about 4.1 at a height of 110, so
        // the trunk bows. Adding half the height puts the foot on the ground.
        vertex.set(x * swell + 0.15 * height * (y / height) ** 2, y + jag + height / 2, z * swell);
      },
    );
    sketch.put(trunk, woodColor, 55);

    for (let limb = 0; limb < 2; limb++) {
      const [angle, y] = [sketch.angle(), height * sketch.between(0.45, 0.75)];
      // The first point lies at half the foot radius, within the trunk's taper even at 0.75 of its
      // height, where about 0.66 of that radius is left. This hides the joint.
      const points = [
        radial(angle, 0.5 * radius, y),
        radial(angle, 2.4 * radius, y + 6),
        radial(angle, 4.6 * radius, y + sketch.between(22, 36)),
      ];
      thornyBranch(sketch, points, {
        radii: [0.34 * radius, 1.3],
        thorns: 5,
        thornLength: 9,
        barkSpan: height,
      });
    }
    for (let vine = 0; vine < sketch.byLevel(2, 1); vine++) {
      const start = sketch.angle();
      // Seven points turn 1.15 radians per step, 6.9 in total, which is a little more than one
      // full turn.
      const points = times(7, (step) => {
        const y = 4 + (0.82 * height * step) / 6;
        // The vine closes in as the trunk tapers, but more slowly, and keeps 3 extra units of
        // distance so that it lies on the bark. For a radius of 15 and a height of 110 it goes
        // from 17.8 at the foot to 13.5 at the top.
        return radial(start + 1.15 * step, radius * (1 - (0.35 * y) / height) + 3, y);
      });
      thornyBranch(sketch, points, { radii: [3.6, 2], thorns: 12, thornLength: 10, barkSpan: height });
    }
  };
}

function mossyRock(size: number): Recipe {
  // Moss follows the normal: none below 0.35, its full share from 0.7. The foot is darkened up to
  // 0.7 of the size, which is 15.4 for a size of 22.
  const color: ColorRule = (x, y, z, ny) => {
    const stone = colorMix(
      colorMix(0x4a4236, 0x7a705a, vnoise3(0.12 * x, 0.1 * y, 0.12 * z)),
      0x3a342c,
      0.25,
    );
    const moss = 0.75 * smoothstep(0.35, 0.7, ny) * (0.5 + 0.5 * vnoise3(0.06 * x + 4, 0, 0.06 * z));
    return colorMix(stone, 0x587a28, moss).multiplyScalar(0.5 + 0.5 * smoothstep(0, 0.7 * size, y));
  };
  return (sketch) => {
    const main = xf(sketch.rock(sketch.byLevel(2, 1), 0.34, 0.75, -0.3, 3), {
      at: [0, 0.15 * size, 0],
      yaw: sketch.yaw(),
      scale: squat(size, 0.85),
    });
    const chip = xf(sketch.rock(sketch.byLevel(1, 0), 0.34, 0.7, -0.3, 2), {
      at: [0.95 * size, 0, 0.3 * size],
      yaw: sketch.yaw(),
      scale: [0.45 * size, 0.4 * size, 0.45 * size],
    });
    for (const rock of [main, chip]) sketch.put(rock, color, 34);
    const angle = sketch.angle();
    // The bramble starts close to the rock, rises above it and swings 1.4 radians around it while
    // moving outward. At size 22 its distance grows from 19.8 to 39.6 and its height peaks near
    // 35.
    const points = [
      radial(angle, 0.9 * size),
      radial(angle, 1.2 * size, 1.3 * size),
      radial(angle + 0.8, 1.5 * size, 1.6 * size),
      radial(angle + 1.4, 1.8 * size, 0.8 * size),
    ];
    thornyBranch(sketch, points, { radii: [2.8, 1.1], thorns: 6, thornLength: 9, barkSpan: 2 * size });
  };
}

function root({ span, height }: Record<'span' | 'height', number>): Recipe {
  // Both feet stand on the ground, with opposite signs of `skew`, so the arch crosses the centre
  // diagonally. `from` is the negative end.
  const arch = (from: number, to: number, top: number, skew: number) =>
    new CatmullRomCurve3(
      path(
        [from, 0, skew],
        [0.9 * from, 0.65 * top, 0.8 * skew],
        [0, top, 0],
        [0.9 * to, 0.6 * top, -0.6 * skew],
        [to, 0, -skew],
      ),
    );
  // Thick at the first foot and slimmer over the top: 8.5 at the start, 5.8 halfway and 6 at the
  // far end.
  const girth = (along: number) => 8.5 - 1.44 * Math.sin(Math.PI * along) - 2.5 * along;
  return (sketch) => {
    sketch.put(
      sweep(sketch, arch(-span, span, height, 6), sketch.byLevel(12, 6), sketch.byLevel(7, 5), girth, 0.3),
      woodColor,
      55,
    );
    // A thinner, lower arch crosses the first one the other way. The coarse level goes without it.
    if (!sketch.low)
      sketch.put(
        sweep(sketch, arch(-0.6 * span, 0.5 * span, 0.55 * height, -9), 9, 5, () => 4.2, 0.3),
        woodColor,
        55,
      );
    // Climbs from near one foot and passes above the arch, ending in the air beyond the other
    // side. The bark span of twice the height keeps it from paling fully, as its highest point
    // lies at 1.5 times the height.
    const points = path(
      [0.7 * span, 0, -9],
      [0.3 * span, 1.1 * height, -6],
      [-0.2 * span, 1.5 * height, 4],
      [-0.8 * span, 0.6 * height, 8],
    );
    thornyBranch(sketch, points, { radii: [2.8, 1.1], thorns: 8, thornLength: 9, barkSpan: 2 * height });
  };
}

/** Factor on a trunk's radius. */
function gnarl(angle: number, offset: number, along: number): number {
  // The noise is read on a circle, so the surface meets itself after a full turn. For noise from 0
  // to 1 the factor stays between 0.8 and 1.2.
  return 1 + 0.4 * (vnoise3(2 * Math.cos(angle) + offset, along, 2 * Math.sin(angle)) - 0.5);
}

function eitherSide(sketch: Sketch): number {
  return sketch.rng() < 0.5 ? 1 : -1;
}

function path(...points: Triple[]): Vector3[] {
  return points.map((point) => new Vector3(...point));
}
