// Snow on a bush: a soft cushion on each of its upper boughs and smaller ones below, with green between them.
import { Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type Tone } from '../../../kit3d/geometry';
import { type Corner, type Sheet, UP } from '../../scenery/stonework/sheet';
import type { BushForm } from './bush-form';

interface Hoop {
  /** Of the way to the edge. */
  out: number;
  /** Above the leaves, as a share of the bush. */
  lift: number;
  tone: Tone;
  /** How far its normal leans outward. */
  lean: number;
}

interface Cushion {
  middle: Vector3;
  /** Down the bush and along it, as seen from the middle. */
  down: Vector3;
  along: Vector3;
  /** Seen from the bush's heart, as every size here. */
  radius: number;
  /** Round ones, along its edge. */
  bulges: number;
  start: number;
}

/** By bearing, tilt from straight up, and size. The largest lie on the upper boughs. */
const CUSHIONS = [
  [0.9, 0.34, 0.54, 6],
  [3.0, 0.66, 0.36, 4],
  [4.85, 0.7, 0.38, 4],
  [1.9, 1.18, 0.24, 3],
].map(([bearing, tilt, radius, bulges], index): Cushion => {
  const middle = directionAt(bearing, tilt);
  const along = directionAt(bearing + TAU / 4, TAU / 4);
  return { middle, along, down: middle.clone().cross(along), radius, bulges, start: 1.9 * index };
});
/** How deep the cuts between its bulges are, and how far it hangs down the bush. */
const EDGE = { depth: 0.2, hang: 0.1 } as const;
/** From the blue edge, which casts a little shade on the leaves, inward. */
const HOOPS: readonly Hoop[] = [
  { out: 1.04, lift: -0.01, tone: 0x5c7ccc, lean: 1.3 },
  { out: 0.93, lift: 0.045, tone: 0xc4d0f8, lean: 0.9 },
  { out: 0.66, lift: 0.07, tone: 0xe0e6ff, lean: 0.4 },
];
const CREST: Hoop = { out: 0, lift: 0.08, tone: 0xe6eaff, lean: 0 };

/** `sides` is how many the largest cushion has. */
export function layBushSnow(sheet: Sheet, form: BushForm, sides: number): void {
  for (const cushion of CUSHIONS)
    layCushion(sheet, form, cushion, Math.round(sides * Math.sqrt(cushion.radius / CUSHIONS[0].radius)));
}

function layCushion(sheet: Sheet, form: BushForm, cushion: Cushion, sides: number): void {
  const crest = snowCorner(form, cushion, 0, CREST);
  const loops = HOOPS.map((hoop) =>
    times(sides, (side) => snowCorner(form, cushion, (TAU * side) / sides, hoop)),
  );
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

/** 0 in the middle of a cushion, 1 at the edge of the nearest, more beyond. */
export function fromSnow(direction: Vector3): number {
  return Math.min(
    ...CUSHIONS.map((cushion) => {
      const { middle, down, along } = cushion;
      const bearing = Math.atan2(direction.dot(along), direction.dot(down));
      return Math.acos(Math.min(1, direction.dot(middle))) / edgeAt(cushion, bearing);
    }),
  );
}

export function directionAt(bearing: number, tilt: number): Vector3 {
  const flat = Math.sin(tilt);
  return new Vector3(flat * Math.cos(bearing), Math.cos(tilt), flat * Math.sin(bearing));
}

function snowCorner(
  form: BushForm,
  cushion: Cushion,
  bearing: number,
  { out, lift, tone, lean }: Hoop,
): Corner {
  const { middle, down, along } = cushion;
  const outward = down.clone().multiplyScalar(Math.cos(bearing)).addScaledVector(along, Math.sin(bearing));
  const tilt = out * edgeAt(cushion, bearing);
  const direction = middle.clone().multiplyScalar(Math.cos(tilt)).addScaledVector(outward, Math.sin(tilt));
  return {
    at: form.place(direction, 1 + lift),
    normal: middle.clone().addScaledVector(outward, lean).addScaledVector(UP, 0.3).normalize(),
    color: colorMix(tone, tone, 0),
  };
}

function edgeAt({ radius, bulges, start }: Cushion, bearing: number): number {
  const { depth, hang } = EDGE;
  const bent = bearing + 0.25 * Math.sin(bearing + start);
  const bulge = Math.abs(Math.sin((bulges * bent) / 2 + start)) ** 0.8;
  return radius * (1 - depth + 1.3 * depth * bulge + hang * Math.cos(bearing));
}
