// The snow on a bush: one heavy cap that runs down between the leaves in tongues, and small heaps that lie lower on the green.
import type { Vector3 } from 'three';
import { lerp, smoothstep, TAU, times } from '../../../../game/core/numbers';
import { colorMix, type Tone } from '../../../kit3d/geometry';
import { type Corner, type Sheet, UP } from '../../scenery/stonework/sheet';
import { type BushForm, directionAt } from './bush-form';

interface Tongue {
  /** How much of the way round the bush it takes, against the others. */
  width: number;
  /** How far from straight up it hangs. */
  reach: number;
}

interface Heap {
  bearing: number;
  tilt: number;
  /** Half its width and its height, as angles. */
  size: readonly [across: number, down: number];
}

interface Snowfall {
  tongues: readonly Tongue[];
  heaps: readonly Heap[];
}

/** So that no two neighbours need be alike. */
const SNOWFALLS: readonly Snowfall[] = [
  {
    tongues: [
      { width: 1.15, reach: 1.06 },
      { width: 0.8, reach: 0.8 },
      { width: 1.3, reach: 0.94 },
      { width: 0.75, reach: 1.14 },
      { width: 1.1, reach: 0.82 },
      { width: 0.9, reach: 1.02 },
      { width: 1, reach: 0.78 },
    ],
    heaps: [
      { bearing: 1.32, tilt: 1.12, size: [0.28, 0.13] },
      { bearing: 4.12, tilt: 1.14, size: [0.23, 0.12] },
    ],
  },
  {
    tongues: [
      { width: 0.8, reach: 0.84 },
      { width: 1.35, reach: 1.1 },
      { width: 0.9, reach: 0.8 },
      { width: 0.7, reach: 1 },
      { width: 1.2, reach: 0.78 },
      { width: 0.85, reach: 1.16 },
      { width: 1.2, reach: 0.9 },
    ],
    heaps: [
      { bearing: 2.28, tilt: 1.13, size: [0.3, 0.13] },
      { bearing: 5.85, tilt: 1.16, size: [0.22, 0.13] },
    ],
  },
];
/** How far down the snow reaches between two tongues. */
const BETWEEN = 0.66;
/** Along the width of a tongue: where its edge is drawn, and how far down it hangs there. The finer, the rounder. */
const TONGUE_EDGES = {
  fine: [
    [0, 0],
    [0.13, 0.2],
    [0.25, 0.68],
    [0.38, 0.95],
    [0.52, 1],
    [0.66, 0.9],
    [0.79, 0.55],
    [0.89, 0.14],
  ],
  plain: [
    [0, 0],
    [0.2, 0.6],
    [0.5, 1],
    [0.8, 0.6],
  ],
  // With so few corners, deep gaps would make it a paper star.
  coarse: [
    [0, 0.6],
    [0.5, 0.95],
  ],
} as const;

interface Hoop {
  /** Above the leaves, as a share of the bush. */
  lift: number;
  tone: Tone;
  /** How far its light is that of something that lies flat. */
  flat: number;
}

/** From the edge, which hangs thick over the leaves, inward. */
const [EDGE, LIP, TOP]: readonly Hoop[] = [
  { lift: 0.02, tone: 0x46568c, flat: 0 },
  { lift: 0.14, tone: 0xc4cef8, flat: 0.12 },
  { lift: 0.16, tone: 0xc4cef8, flat: 0 },
];
/** Of the cap: how thick its edge is, as an angle, how far out its calm top reaches, and how many corners
 * that has for each tongue. Fewer would let leaves through where they yield to a fighter. */
const CAP = { roll: 0.075, top: 0.5, topCorners: { fine: 2, plain: 1, coarse: 1 } } as const;
/** Small heaps lie on the leaves as on shelves, and begin to run down from them: how far each reaches to all sides, from the one
 * round over the upper one. A round one would be a snowball. */
const HEAP = {
  reaches: [1.15, 0.9, 0.75, 0.86, 1.1, 0.92, 1, 0.98],
  inner: 0.74,
  lifts: [0.1, 0.18],
  flat: 0.55,
} as const;
/** How far the snow's light is that of one round heap, rather than that of its own folds. */
const ROUNDNESS = 0.5;
/** Where leaves lie in the shade of the snow's edge, in shares of the way to it. */
const CONTACT = { from: 1.04, to: 1.3, shade: 0.3 } as const;

/** No leaf needs to grow where the snow hides it. */
const COVERED = { cap: 0.98, heap: 0.6 } as const;

interface EdgeCorner {
  bearing: number;
  tilt: number;
}

type SnowDetail = keyof typeof TONGUE_EDGES;

export class BushSnow {
  private readonly snowfall: Snowfall;
  private readonly finest: readonly EdgeCorner[];

  constructor(
    private readonly form: BushForm,
    kind = 0,
  ) {
    this.snowfall = SNOWFALLS[kind % SNOWFALLS.length];
    this.finest = edgeOf(this.snowfall, 'fine');
  }

  lay(sheet: Sheet, detail: SnowDetail): void {
    const corners = edgeOf(this.snowfall, detail);
    const edge = corners.map(({ bearing, tilt }) => this.corner(directionAt(bearing, tilt), EDGE));
    const lip = corners.map(({ bearing, tilt }) => this.corner(directionAt(bearing, tilt - CAP.roll), LIP));
    const sides = CAP.topCorners[detail] * this.snowfall.tongues.length;
    const top = times(sides, (side) => {
      const { bearing } = corners[Math.floor(((side + 0.5) * corners.length) / sides)];
      return this.corner(directionAt(bearing, CAP.top), TOP);
    });
    closeOver(sheet, [edge, lip, top], this.corner(UP, TOP));
    if (detail === 'fine') for (const heap of this.snowfall.heaps) this.layHeap(sheet, heap);
  }

  /** 0 on the top of the bush, 1 at the edge of the snow, more beyond. */
  distance(direction: Vector3): number {
    const bearing = (Math.atan2(direction.z, direction.x) + TAU) % TAU;
    const tilt = Math.acos(Math.min(1, direction.y));
    const next = this.finest.findIndex((corner) => corner.bearing > bearing);
    const to = this.finest[Math.max(0, next)];
    const from = this.finest.at(next < 0 ? -1 : next - 1) ?? to;
    const width = (to.bearing - from.bearing + TAU) % TAU;
    return tilt / lerp(from.tilt, to.tilt, (bearing - from.bearing) / width);
  }

  covers(direction: Vector3): boolean {
    if (this.distance(direction) < COVERED.cap) return true;
    return this.snowfall.heaps.some(({ bearing, tilt, size: [across] }) => {
      return direction.angleTo(directionAt(bearing, tilt)) < COVERED.heap * across;
    });
  }

  /** What the snow's shade leaves of a leaf's light. */
  lightBeside(direction: Vector3): number {
    return lerp(CONTACT.shade, 1, smoothstep(CONTACT.from, CONTACT.to, this.distance(direction)));
  }

  private layHeap(sheet: Sheet, { bearing, tilt, size: [across, down] }: Heap): void {
    const loop = (out: number, hoop: Hoop) =>
      HEAP.reaches.map((reach, side) => {
        const angle = (TAU * side) / HEAP.reaches.length;
        const [aside, up] = [across * Math.cos(angle), down * Math.sin(angle)];
        return this.corner(directionAt(bearing + out * reach * aside, tilt - out * reach * up), hoop);
      });
    const [edge, top] = [
      { ...EDGE, lift: HEAP.lifts[0] },
      { ...LIP, lift: HEAP.lifts[1], flat: HEAP.flat },
    ];
    closeOver(sheet, [loop(1, edge), loop(HEAP.inner, top)], this.corner(directionAt(bearing, tilt), top));
  }

  private corner(direction: Vector3, { lift, tone, flat }: Hoop): Corner {
    const round = this.form.normal(direction).lerp(direction, ROUNDNESS);
    return {
      at: this.form.snowed(direction, lift),
      normal: round.lerp(UP, flat).normalize(),
      color: colorMix(tone, tone, 0),
    };
  }
}

function edgeOf({ tongues }: Snowfall, detail: SnowDetail): EdgeCorner[] {
  const whole = tongues.reduce((sum, { width }) => sum + width, 0);
  let start = 0;
  return tongues.flatMap(({ width, reach }) => {
    const from = start;
    start += width;
    return TONGUE_EDGES[detail].map(([along, down]) => ({
      bearing: (TAU * (from + along * width)) / whole,
      tilt: lerp(BETWEEN, reach, down),
    }));
  });
}

/** Each loop may have fewer corners than the one outside it. */
function closeOver(sheet: Sheet, loops: readonly Corner[][], crest: Corner): void {
  for (const [index, inner] of loops.slice(1).entries()) {
    const outer = loops[index];
    const facing = (side: number) => inner[Math.floor((side * inner.length) / outer.length) % inner.length];
    for (const [side, corner] of outer.entries()) {
      const next = outer[(side + 1) % outer.length];
      const [here, ahead] = [facing(side), facing(side + 1)];
      if (here === ahead) sheet.face(next, corner, here);
      else sheet.face(next, corner, here, ahead);
    }
  }
  const innermost = loops[loops.length - 1];
  for (const [side, corner] of innermost.entries())
    sheet.face(innermost[(side + 1) % innermost.length], corner, crest);
}
