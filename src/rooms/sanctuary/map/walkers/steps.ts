// What a walker does next: a short round of steps for each kind of work, again and again. Places are map units from
// the middle of its facility; the two sides of a building are shared out by the walker's seed.
import type { Random } from '../../../../game/core/chance';
import { baseBox } from '../../../../game/meta/sanctuary/footprints';
import type { Facility } from '../../../../game/meta/save/parts/sanctuary';
import type { Walker, WorkStep } from '../state';
import { type WorkActivity, workAt } from './jobs';

interface Turn {
  /** -1 or 1. */
  side: number;
  /** From 1 up. */
  count: number;
  isOdd: boolean;
  /** The other way on every second step. */
  there: number;
  chance: Random;
}
type Place = readonly [x: number, y: number];
interface Plan {
  at: Place;
  activity?: string;
  seconds?: number;
  focus?: Place;
  travel?: string;
}

/** Nobody works further than this below the middle of a facility. Its name hangs there, or it would hide them. */
export const WORK_ENDS = 84;

const FRONT: Place = [0, 14];
const DOOR: Place = [0, -26];
const INTO_THE_GATE: Place = [0, -80];
/** These look wherever they please. */
const AT_EASE = ['patrol', 'rest'];

const ROUNDS: Record<WorkActivity, (turn: Turn) => Plan> = {
  spar: ({ isOdd, side, chance }) =>
    isOdd
      ? { at: [36 * side, 6], activity: 'spar', seconds: 7 + 4 * chance(), focus: [8 * side, -16] }
      : { at: [-25 * side, 30], seconds: 1.5 },
  study: ({ isOdd, side, chance }) =>
    isOdd
      ? { at: [-44 * side, 56], activity: 'study', seconds: 5 + 3 * chance(), focus: [0, 10] }
      : { at: [14 * side, 50], seconds: 1.4 },
  cast: ({ isOdd, side, chance }) =>
    isOdd
      ? {
          at: [side * (26 + 30 * chance()), 54 + 14 * chance()],
          activity: 'cast',
          seconds: 6 + 3 * chance(),
          focus: [0, 8],
        }
      : { at: [-34 * side, 72], seconds: 1.2 },
  gather({ count, side }) {
    const store: Place = [-14 * side, 70];
    if (count % 3 === 1) return { at: [46 * side, 34], activity: 'gather', seconds: 3.4, focus: [0, -26] };
    if (count % 3 === 2) return { at: store, travel: 'carry' };
    return { at: store, activity: 'loot', seconds: 1.4 };
  },
  enter({ count, side, chance }) {
    const atDoor = { at: DOOR, focus: INTO_THE_GATE };
    if (count % 4 === 1) return { ...atDoor, activity: 'enter', seconds: 0.7 };
    if (count % 4 === 2) return { ...atDoor, activity: 'away', seconds: 4 + 3 * chance() };
    if (count % 4 === 3) return { ...atDoor, activity: 'exit', seconds: 0.7 };
    return { at: [40 * side, 66], activity: 'loot', seconds: 2.5 };
  },
  hammer: ({ there, chance }) => ({
    at: [50 * there, 60],
    activity: 'hammer',
    seconds: 3 + 3 * chance(),
    focus: [0, 30],
  }),
  patrol: ({ there, chance }) => ({
    at: [there * (24 + 56 * chance()), 54 + 26 * chance()],
    activity: 'patrol',
    seconds: 2.5 + 3 * chance(),
  }),
  rest: ({ there, chance }) => ({
    at: [there * (24 + 56 * chance()), 46 + 26 * chance()],
    activity: 'rest',
    seconds: 6 + 6 * chance(),
  }),
};

/** The walker's `stepCount` already counts this step. */
export function nextStep(walker: Walker, facility: Facility, chance: Random): WorkStep {
  const side = walker.seed < 0.5 ? -1 : 1;
  const isOdd = walker.stepCount % 2 === 1;
  const turn = { side, isOdd, there: isOdd ? side : -side, count: walker.stepCount, chance };
  const plan = walker.isBuilder ? atTheScaffold(turn, facility) : ROUNDS[workAt(facility).activity](turn);
  const { activity = '', seconds = 1, travel } = plan;
  const focus = plan.focus ?? (activity && !AT_EASE.includes(activity) ? FRONT : undefined);
  const onMap = ([x, y]: Place) => ({ x: facility.x + x, y: facility.y + y });
  return { ...onMap(plan.at), activity, seconds, travel, focus: focus && onMap(focus) };
}

function atTheScaffold({ there, chance }: Turn, { level }: Facility): Plan {
  const { width, height } = baseBox(level);
  const at = [there * 0.45 * width, 0.1 * height + 12 * (chance() - 0.5)] as const;
  return { at, activity: 'hammer', seconds: 3 + 3 * chance() };
}
