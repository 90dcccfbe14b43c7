// Where the land of a field rises: mounds with a bank to the south, in one step or two.
import { lerp, TAU } from '../../../game/core/numbers';
import type { Round, Spot } from '../../../game/meta/world/field';

/** Its bank, as a shallow bow that hangs to the south. */
export interface Ledge extends Spot {
  /** Half its width. */
  half: number;
  bow: number;
  drop: number;
  /** How far its top reaches to the north. */
  depth: number;
  /** Shifts its waves. */
  phase: number;
}

const DRAWS = 260;
const MOST = 7;
/** Kept free around the middle, where the walker arrives, and along the border. */
const CLEAR = { middle: 130, border: 120 };
const SIZE = { widest: 235, narrowest: 105 };
const DROP = { highest: 76, lowest: 46 };
/** Free land around a ledge, in world units. */
const GAP = { before: 22, behind: 14, beside: 46, between: 60 };
/** Mounds from this size on carry a smaller one. */
const CARRIES = 200;
/** The smaller one, in shares of what carries it, and the land in front of it. */
const UPPER = { half: 0.52, bow: 0.5, drop: 0.8, aside: 0.24, terrace: 34, behind: 70 };
/** In halves of its width. */
const DEPTH = { alone: 0.62, carrying: 0.94, carried: 0.55 };
/** How steeply a bank may run up to one side. */
const LEAN = 0.14;

export function placeLedges(
  W: number,
  H: number,
  obstacles: readonly Round[],
  chance: () => number,
): Ledge[] {
  const taken: Round[] = [...obstacles, { x: W / 2, y: H / 2, r: CLEAR.middle }];
  const placed: Ledge[] = [];
  for (let draw = 0; draw < DRAWS && placed.length < MOST; draw++) {
    // The largest first: they need the most room.
    const half = lerp(SIZE.widest, SIZE.narrowest, draw / DRAWS);
    const inset = CLEAR.border + half;
    const drop = lerp(DROP.lowest, DROP.highest, (half - SIZE.narrowest) / (SIZE.widest - SIZE.narrowest));
    const depth = half * (half < CARRIES ? DEPTH.alone : DEPTH.carrying);
    const ledge: Ledge = {
      x: lerp(inset, W - inset, chance()),
      y: lerp(CLEAR.border + drop + depth, H - 1.5 * CLEAR.border, chance()),
      half,
      bow: half * lerp(0.08, 0.2, chance()),
      drop,
      depth,
      phase: chance() * TAU,
    };
    if (![...taken, ...placed.map(roundOf)].some((round) => isCrowded(ledge, round))) placed.push(ledge);
  }
  // The small ones lie on the large ones.
  return placed.flatMap(withUpperStep).sort((one, other) => other.half - one.half);
}

function roundOf({ x, y, half, bow }: Ledge): Round {
  return { x, y: y + 0.5 * bow, r: 0.7 * half + GAP.between };
}

/** Looks at what lies on the bank: farther back, trees may stand on a mound. */
function isCrowded({ x, y, half, bow, drop }: Ledge, round: Round): boolean {
  const isBeside = Math.abs(round.x - x) > half + GAP.beside + 0.6 * round.r;
  const isBefore = round.y - 0.8 * round.r > y + bow + GAP.before;
  const carried = half < CARRIES ? 0 : UPPER.behind;
  const isBehind = round.y + 0.6 * round.r < y - drop - GAP.behind - carried;
  return !(isBeside || isBefore || isBehind);
}

function withUpperStep(lower: Ledge): Ledge[] {
  if (lower.half < CARRIES) return [lower];
  const half = UPPER.half * lower.half;
  const bow = UPPER.bow * lower.bow;
  const side = Math.sin(lower.phase) > 0 ? 1 : -1;
  const upper: Ledge = {
    x: lower.x + UPPER.aside * side * lower.half,
    y: lower.y + lower.bow - lower.drop - bow - UPPER.terrace,
    half,
    bow,
    drop: UPPER.drop * lower.drop,
    depth: DEPTH.carried * half,
    phase: lower.phase + 2,
  };
  return [upper, lower];
}

/** The line where its bank begins to rise. */
export function footAt({ x: middle, y, half, bow, phase }: Ledge, x: number): number {
  const lean = LEAN * Math.sin(5 * phase);
  const waves = 6 * Math.sin(x / 51 + phase);
  return y + bow * (1 - ((x - middle) / half) ** 2) + lean * (x - middle) + waves;
}
