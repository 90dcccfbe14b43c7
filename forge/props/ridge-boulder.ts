// The boulder of the ridge: a block broken along flat faces, worn light where they meet, with cracks, moss on its top and
// grass at its foot.
import type { Color, Vector3 } from 'three';
import { clamp01, lerp, smoothstep, TAU, times } from '../../src/game/core/numbers';
import { colorMix, hexColor, shaded } from '../../src/stage/kit3d/geometry/colors';
import type { Colourer, Corner, MeshBuilder } from '../../src/stage/kit3d/props/mesh/mesh-builder';
import { lathe, ringedShaft, sculpt } from '../../src/stage/kit3d/props/mesh/shapes';
import {
  across,
  aimed,
  around,
  moved,
  placed,
  point,
  UPRIGHT,
  unit,
} from '../../src/stage/kit3d/props/mesh/space';
import { noiseAt } from '../../src/stage/kit3d/props/paint/stone';
import type { PropBuildContext } from '../../src/stage/kit3d/props/recipes/context';

/** A face of the block, and how far it lies from the middle. */
interface Plane {
  normal: Vector3;
  offset: number;
}

interface Stone {
  /** Half its width. */
  size: number;
  at: Vector3;
  flanks: number;
  /** Its height as a share of its width. */
  tall: number;
}

const SHADE = hexColor(0x6a5c8e);
const ROCK = hexColor(0xb4a4b0);
const SUNNY = hexColor(0xeadabc);
const WORN = hexColor(0xfff2d6);
const CRACK = hexColor(0x4a3e68);
const GRASS = { foot: hexColor(0x54803f), tip: hexColor(0xa8d060) };

/** The main block, and what has broken off it: in shares of the whole prop. */
const BLOCK = { size: 0.385, flanks: 6, tall: 1.3 };
const BROKEN = [
  { away: 0.31, aside: 0, size: 0.2, flanks: 5, tall: 1.15 },
  { away: 0.4, aside: 0.9, size: 0.11, flanks: 5, tall: 0.9 },
];
/** How steep its lower and its upper faces are, and how much each may differ. */
const FACES = { lower: 0.2, upper: 0.9, shoulder: 0.66, offset: [0.84, 1], lean: 0.22, turn: 0.3 } as const;
const GROUND: Plane = { normal: point(0, -1, 0), offset: 0.03 };
/** Beyond any stone. */
const FAR = 9;
const FOOT = { shade: 0.6, height: 0.5 };
/** The worn rim of a face, and how far it differs from the rest. */
const EDGE = { width: 0.09, worn: 0.55 };
const CRACKS = { count: 5, width: 0.05, steps: 4, wander: 0.1, off: 0.008 };
/** From its hem to the top: the share of the way, and how far it stands off the rock. */
const CAP = {
  reach: 0.6,
  segments: 34,
  rings: [
    [1, 0],
    [0.97, 0.07],
    [0.82, 0.1],
    [0.62, 0.1],
    [0.4, 0.1],
    [0.2, 0.1],
    [0, 0.1],
  ],
};
const MOSS = { below: hexColor(0x3e5c3a), low: hexColor(0x557f42), high: hexColor(0x8cb45e) };
/** Marks the hem, which tucks in. */
const BELOW = -1;
/** It grows in cushions. */
const CUSHIONS = { size: 3.4, seed: 7, high: 0.1, contrast: 2.6 };
const WAVES = [
  [1, 0.1],
  [3, 0.1],
  [5, 0.08],
] as const;
const TUFTS = { count: 6, away: [0.38, 0.44], blades: 4, height: [0.12, 0.2], radius: 0.032 } as const;

export function ridgeBoulder(context: PropBuildContext): void {
  const { rng } = context;
  const planes = breakStone(context, { ...BLOCK, at: around(0, 0) });
  crackFaces(context, planes);
  growMoss(context, planes);
  const first = rng.angle();
  for (const { away, aside, ...stone } of BROKEN)
    breakStone(context, { ...stone, at: around(first + aside, away) });
  times(TUFTS.count, (tuft) =>
    growTuft(context, around(((tuft + rng()) / TUFTS.count) * TAU, rng.r(...TUFTS.away))),
  );
}

/** The faces lie around the middle of the stone's foot, in shares of its size. */
export function breakStone({ builder, rng }: PropBuildContext, { at, size, flanks, tall }: Stone): Plane[] {
  const ring = (count: number, rise: number, offset: number): Plane[] =>
    times(count, (face) => ({
      normal: around(((face + rng.off(FACES.turn)) / count) * TAU, 1, rise * rng.r(0.7, 1.3)).normalize(),
      offset: offset * rng.r(...FACES.offset),
    }));
  const planes = [
    ...ring(flanks, FACES.lower, 1),
    ...ring(flanks - 2, FACES.upper, FACES.shoulder * tall + 0.3),
    { normal: unit(rng.off(FACES.lean), 1, rng.off(FACES.lean)), offset: tall },
  ];
  builder.within(placed(at, UPRIGHT, size), () => {
    for (const plane of planes) paintFace(builder, plane, faceOf(plane, planes));
  });
  return planes;
}

/** A large square on the plane, cut by all the others and by the ground. */
function faceOf(plane: Plane, planes: readonly Plane[]): Vector3[] {
  const middle = plane.normal.clone().multiplyScalar(plane.offset);
  const corners = times(4, (corner) => moved(middle, across(plane.normal, (corner / 4) * TAU), FAR));
  return [...planes, GROUND]
    .filter((other) => other !== plane)
    .reduce((face, { normal, offset }) => {
      const depths = face.map((corner) => offset - corner.dot(normal));
      return face.flatMap((corner, index) => {
        const next = (index + 1) % face.length;
        const [here, there] = [depths[index], depths[next]];
        const crossing =
          here > 0 === there > 0 ? [] : [corner.clone().lerp(face[next], here / (here - there))];
        return here > 0 ? [corner, ...crossing] : crossing;
      });
    }, corners);
}

/** Its rim is worn: light where it looks up, dark where it turns under. */
function paintFace(builder: MeshBuilder, { normal }: Plane, face: readonly Vector3[]): void {
  if (face.length < 3) return;
  const middle = face.reduce((sum, corner) => sum.add(corner), point(0, 0, 0)).divideScalar(face.length);
  const tone = colorMix(SHADE, ROCK, clamp01(1.4 * normal.y + 0.5)).lerp(
    SUNNY,
    smoothstep(0.45, 1, normal.y),
  );
  const toneAt = (corner: Vector3, colour: Color): Corner => ({
    at: corner,
    colour: shaded(colour, lerp(FOOT.shade, 1, smoothstep(0, FOOT.height, corner.y))),
  });
  const inner = face.map((corner) =>
    corner.clone().lerp(middle, Math.min(0.4, EDGE.width / corner.distanceTo(middle))),
  );
  for (const [index, corner] of face.entries()) {
    const next = (index + 1) % face.length;
    const height = (corner.y + face[next].y) / 2 - middle.y;
    const rim = height > -0.05 ? colorMix(tone, WORN, EDGE.worn) : colorMix(tone, SHADE, EDGE.worn);
    builder.triF(toneAt(inner[index], tone), toneAt(inner[next], tone), toneAt(middle, tone), normal);
    builder.triF(toneAt(corner, rim), toneAt(face[next], rim), toneAt(inner[next], rim), normal);
    builder.triF(toneAt(corner, rim), toneAt(inner[next], rim), toneAt(inner[index], rim), normal);
  }
}

/** Each runs down from the edge of a face. */
function crackFaces({ builder, rng }: PropBuildContext, planes: readonly Plane[]): void {
  const { count, width, steps, wander, off } = CRACKS;
  builder.within(placed(around(0, 0), UPRIGHT, BLOCK.size), () =>
    times(count, (crack) => {
      const angle = ((crack + rng.off(0.25)) / count) * TAU;
      const [from, to] = [rng.r(0.62, 0.75), rng.r(1.05, 1.3)];
      const line = times(steps + 1, (step) => ({
        angle: angle + rng.off(wander),
        polar: lerp(from, to, step / steps),
      }));
      const edgeAt = (step: number, side: number): Corner => {
        const half = (width * (1 - step / steps) + 0.006) * side;
        const { angle: turn, polar } = line[step];
        return { at: surfaceAt(planes, turn + half, polar).multiplyScalar(1 + off), colour: CRACK };
      };
      for (let step = 0; step < steps; step++) {
        const facing = around(angle, 1, 1);
        builder.triF(edgeAt(step, -1), edgeAt(step, 1), edgeAt(step + 1, 1), facing);
        builder.triF(edgeAt(step, -1), edgeAt(step + 1, 1), edgeAt(step + 1, -1), facing);
      }
    }),
  );
}

/** Where a ray from the middle of the foot leaves the block. `polar` is its angle from the top. */
function surfaceAt(planes: readonly Plane[], angle: number, polar: number): Vector3 {
  const ray = around(angle, Math.sin(polar), Math.cos(polar));
  const reaches = planes.map(({ normal, offset }) => offset / Math.max(1e-6, ray.dot(normal)));
  return ray.multiplyScalar(Math.min(...reaches));
}

function growMoss({ builder, rng }: PropBuildContext, planes: readonly Plane[]): void {
  const { reach, rings, segments } = CAP;
  const waves = WAVES.map(([count, depth]) => ({ count, depth, start: rng.angle() }));
  const profile = rings.map(([share], ring) => [share === 0 ? 0 : 1, ring] as const);
  const cap = sculpt(lathe(profile, segments), (vertex) => {
    const [share, thick] = rings[Math.round(vertex.y)];
    const angle = Math.atan2(vertex.z, vertex.x);
    const hem = waves.reduce(
      (sum, { count, depth, start }) => sum + depth * Math.sin(count * angle + start),
      reach,
    );
    vertex.copy(surfaceAt(planes, angle, share * hem));
    const cushion = clamp01(0.5 + CUSHIONS.contrast * (noiseAt(vertex, CUSHIONS.size, CUSHIONS.seed) - 0.5));
    vertex.multiplyScalar(1 + (thick > 0 ? thick + CUSHIONS.high * (cushion - 0.5) : 0));
    return thick > 0 ? cushion : BELOW;
  });
  builder.add(cap, placed(around(0, 0), UPRIGHT, BLOCK.size), ({ disp }, colour) => {
    if (disp === BELOW) colour.copy(MOSS.below);
    else colour.lerpColors(MOSS.low, MOSS.high, disp);
    return 0;
  });
}

export function growTuft({ builder, rng }: PropBuildContext, at: Vector3): void {
  const { blades, height, radius } = TUFTS;
  times(blades, (blade) => {
    const angle = ((blade + rng.off(0.3)) / blades) * TAU;
    const shape = {
      sides: 3,
      r: radius,
      h: rng.r(...height),
      rings: [[0.45, 0.8]],
      jit: 0,
      tip: [0, 0],
    } as const;
    const leaf = aimed(moved(at, around(angle), radius), around(angle, rng.r(0.25, 0.6), 1).normalize());
    builder.add(ringedShaft(rng, shape), leaf, grassColour);
  });
}

const grassColour: Colourer = ({ disp }, colour) => {
  colour.lerpColors(GRASS.foot, GRASS.tip, disp);
  return 0;
};
