// The snow on a bush: one soft cap that follows its boughs and hangs over each of them a little differently.
import type { Vector3 } from 'three';
import { TAU, times } from '../../../../game/core/numbers';
import { colorMix, type Tone } from '../../../kit3d/geometry';
import type { Corner, Sheet } from '../../scenery/stonework/sheet';
import { type BushForm, directionAt } from './bush-form';

interface Hoop {
  /** Of the way to the edge. */
  out: number;
  /** Above the leaves, as a share of the bush. */
  lift: number;
  tone: Tone;
  /** How much farther its light leans outward than the snow itself: a thick edge turns from the sun on one side. */
  lean: number;
}

/** How far from straight up the cap reaches over each bough, and into the folds between them. */
const OVER_BOUGHS = [0.8, 0.68, 0.76, 0.7, 0.82, 0.66] as const;
const INTO_FOLDS = 0.82;
/** How far its light is that of one round heap, rather than that of the boughs under it. */
const ROUNDNESS = 0.88;
/** From the edge, which hangs thick over the leaves, inward. */
const HOOPS = {
  fine: [
    { out: 1, lift: 0.02, tone: 0xb8c2f4, lean: 0.5 },
    { out: 0.96, lift: 0.12, tone: 0xc4cef8, lean: 0.25 },
    { out: 0.5, lift: 0.14, tone: 0xc4cef8, lean: 0 },
  ],
  plain: [
    { out: 1, lift: 0.01, tone: 0xb8c2f4, lean: 0.5 },
    { out: 0.93, lift: 0.11, tone: 0xc4cef8, lean: 0.2 },
    { out: 0.5, lift: 0.12, tone: 0xc4cef8, lean: 0 },
  ],
} as const;

export function layBushSnow(sheet: Sheet, form: BushForm, sides: number, kind: keyof typeof HOOPS): void {
  const hoops: readonly Hoop[] = HOOPS[kind];
  const crest = snowCorner(form, 0, { ...hoops[hoops.length - 1], out: 0 });
  const loops = hoops.map((hoop) => times(sides, (side) => snowCorner(form, side / sides, hoop)));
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

/** 0 on the top of the bush, 1 at the edge of the snow, more beyond. */
export function fromSnow(direction: Vector3): number {
  const around = Math.atan2(direction.z, direction.x) / TAU;
  return Math.acos(Math.min(1, direction.y)) / edgeAt(around - Math.floor(around));
}

function snowCorner(form: BushForm, around: number, { out, lift, tone, lean }: Hoop): Corner {
  const tilt = out * edgeAt(around);
  const direction = directionAt(TAU * around, tilt);
  const round = directionAt(TAU * around, tilt + lean);
  return {
    at: form.snowed(direction, lift),
    normal: form.normal(direction).lerp(round, ROUNDNESS).normalize(),
    color: colorMix(tone, tone, 0),
  };
}

/** Round over the boughs and narrow between them. `around` is a share of the whole way round the bush. */
function edgeAt(around: number): number {
  const place = around * OVER_BOUGHS.length + 0.5;
  const bough = Math.floor(place);
  const bulge = Math.sin(Math.PI * (place - bough)) ** 0.6;
  const [reach, before, after] = [0, -1, 1].map(
    (step) => OVER_BOUGHS.at((bough + step) % OVER_BOUGHS.length) ?? 0,
  );
  const neighbour = place - bough < 0.5 ? before : after;
  const fold = (INTO_FOLDS * (reach + neighbour)) / 2;
  return fold + (reach - fold) * bulge;
}
