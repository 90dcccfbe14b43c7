// Snow on a bush: one soft cap that has grown together over its boughs. Green shows around its wavy edge.
import { Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type Tone } from '../../../kit3d/geometry';
import { type Corner, type Sheet, UP } from '../../scenery/stonework/sheet';
import { type BushForm, crestAt } from './bush-form';

interface Hoop {
  /** Of the way to the edge. */
  out: number;
  /** Above the leaves, as a share of the bush. */
  lift: number;
  tone: Tone;
  /** How far its normal leans outward. */
  lean: number;
}

/** Seen from the bush's heart: how far from straight up its edge is, and the round bulges of that edge. */
const CAP = {
  least: 0.5,
  bulges: [
    { count: 7, depth: 0.24, start: 0.4 },
    { count: 3, depth: 0.26, start: 1.1 },
  ],
  /** Makes some bulges broader than others. */
  uneven: 0.32,
} as const;
/** From the blue edge, which casts a little shade on the leaves, inward. */
const HOOPS: readonly Hoop[] = [
  { out: 1.03, lift: -0.01, tone: 0x5c7ccc, lean: 1.2 },
  { out: 0.97, lift: 0.05, tone: 0xb4c4f6, lean: 0.9 },
  { out: 0.85, lift: 0.085, tone: 0xe2e9ff, lean: 0.3 },
  { out: 0.5, lift: 0.095, tone: 0xf0f2ff, lean: 0 },
];
const CREST = { out: 0, lift: 0.1, tone: 0xf0f2ff, lean: 0 } as const;
/** Lies in the folds between two boughs. */
const FOLD = { tone: 0xa6b6ee, strength: 0.7 } as const;

export function layBushSnow(sheet: Sheet, form: BushForm, sides: number): void {
  const crest = snowCorner(form, 0, CREST);
  const loops = HOOPS.map((hoop) => times(sides, (side) => snowCorner(form, (TAU * side) / sides, hoop)));
  for (let side = 0; side < sides; side++) {
    const next = (side + 1) % sides;
    for (let hoop = 1; hoop < loops.length; hoop++) {
      const [outer, inner] = [loops[hoop - 1], loops[hoop]];
      sheet.face(outer[next], outer[side], inner[side], inner[next]);
    }
    const innermost = loops[loops.length - 1];
    sheet.face(innermost[next], innermost[side], crest);
  }
}

/** 0 in the middle of the snow, 1 at its edge, more beyond. */
export function fromSnow(direction: Vector3): number {
  return Math.acos(Math.min(1, direction.y)) / edgeAt(Math.atan2(direction.z, direction.x));
}

export function directionAt(bearing: number, tilt: number): Vector3 {
  const flat = Math.sin(tilt);
  return new Vector3(flat * Math.cos(bearing), Math.cos(tilt), flat * Math.sin(bearing));
}

function snowCorner(form: BushForm, bearing: number, { out, lift, tone, lean }: Hoop): Corner {
  const direction = directionAt(bearing, out * edgeAt(bearing));
  const normal = form.normal(direction).addScaledVector(directionAt(bearing, Math.PI / 2), lean);
  return {
    at: form.place(direction, 1 + lift),
    normal: normal.addScaledVector(UP, 0.12).normalize(),
    color: colorMix(tone, FOLD.tone, FOLD.strength * (1 - crestAt(direction))),
  };
}

function edgeAt(bearing: number): number {
  const { least, bulges, uneven } = CAP;
  const bent = bearing + uneven * Math.sin(bearing + 1);
  return bulges.reduce<number>(
    (sum, { count, depth, start }) => sum + depth * Math.abs(Math.sin((count * bent) / 2 + start)) ** 0.8,
    least,
  );
}
