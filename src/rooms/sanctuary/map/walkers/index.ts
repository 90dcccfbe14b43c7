// The creatures at work and the builders, as they walk about their facility. Nothing of them is saved: they are made
// from the facilities, and follow them.

import { between, type Random } from '../../../../game/core/chance';
import { TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { constructMsLeft, isHiddenType } from '../../../../game/meta/sanctuary/catalogue';
import type { Facility } from '../../../../game/meta/save/parts/sanctuary';
import type { Walker } from '../state';
import { workAt } from './jobs';
import { nextStep } from './steps';

/**
 * In map units. A walker this near its target counts as there, so it may halt up to 2 units short
 * of it.
 */
const ARRIVED_WITHIN = 2;
/**
 * The seeds lie on either side of 0.5, which makes `nextStep` give the pair opposite sides. They
 * must also differ from each other, since `keyOf` has nothing else to tell two builders by.
 */
const BUILDERS = [
  { aside: -38, phase: 0, facesRight: true, seed: 0.2 },
  { aside: 38, phase: Math.PI, facesRight: false, seed: 0.8 },
];
/**
 * Bounds the running sum in `seedOf`, so that it stays an exact integer for a uid of any length
 * and the result stays below 1.
 */
const SEEDS = 9973;

/** One for every creature at work, two builders for every construction. Those who stay keep their place. */
export function updateWalkers(
  walkers: readonly Walker[],
  facilities: readonly Facility[],
  now: number,
  chance: Random,
): Walker[] {
  // Walkers found here are handed on as the same objects, with their position, step and hold.
  // Those of a facility that is gone, or of a creature no longer assigned, drop out because
  // nothing below asks for them.
  const known = new Map(walkers.map((walker) => [keyOf(walker), walker]));
  return facilities
    .filter(({ type }) => !isHiddenType(type))
    .flatMap((facility) => {
      const { id: facilityId, assignedUids } = facility;
      const workers = assignedUids.map(
        (uid) => known.get(keyOf({ uid, facilityId, seed: 0 })) ?? newWorker(uid, facility, chance),
      );
      if (constructMsLeft(facility, now) === 0) return workers;
      const builders = BUILDERS.map(
        (builder) =>
          known.get(keyOf({ uid: null, facilityId, seed: builder.seed })) ?? newBuilder(builder, facility),
      );
      return [...workers, ...builders];
    });
}

/**
 * A creature is known by facility and uid, so its seed does not matter here; a builder by facility
 * and seed, as in "7 0.2". A creature that changes its facility gets a new key and so starts
 * afresh there.
 */
function keyOf({ uid, facilityId, seed }: Pick<Walker, 'uid' | 'facilityId' | 'seed'>): string {
  return `${facilityId} ${uid ?? seed}`;
}

/**
 * Starts 35 to 70 units from the middle, already at its target and without a step, so that the
 * first `stepWalker` chooses one.
 */
function newWorker(uid: string, facility: Facility, chance: Random): Walker {
  const angle = TAU * chance();
  const reach = between(chance, 35, 70);
  const x = facility.x + Math.cos(angle) * reach;
  const y = facility.y + Math.sin(angle) * reach;
  return {
    uid,
    facilityId: facility.id,
    x,
    y,
    targetX: x,
    targetY: y,
    speed: between(chance, 26, 36),
    phase: TAU * chance(),
    job: workAt(facility).job,
    facesRight: true,
    isBuilder: false,
    seed: seedOf(uid),
    activity: '',
    stepCount: 0,
  };
}

/**
 * `aside` is taken out first, since the rest is spread into the walker as it is.
 */
function newBuilder({ aside, ...looks }: (typeof BUILDERS)[number], { id, x, y }: Facility): Walker {
  const start = { x: x + aside, y, targetX: x + aside, targetY: y };
  return {
    uid: null,
    facilityId: id,
    ...start,
    ...looks,
    speed: 20,
    job: 'build',
    isBuilder: true,
    activity: '',
    stepCount: 0,
  };
}

/** The same creature always favours the same side. */
export function seedOf(uid: string): number {
  // For "ab" the sum goes 97, then 31 * 97 + 98 = 3105, and 3105 / 9973 is about 0.31: below 0.5,
  // so side -1.
  let sum = 0;
  for (let index = 0; index < uid.length; index++) sum = (31 * sum + uid.charCodeAt(index)) % SEEDS;
  return sum / SEEDS;
}

function distanceLeft({ x, y, targetX, targetY }: Walker): number {
  return Math.hypot(targetX - x, targetY - y);
}

export function isWalking(walker: Walker): boolean {
  return distanceLeft(walker) > ARRIVED_WITHIN;
}

/**
 * Moves first and works afterwards, so a walker that arrives begins its hold in the same call.
 * Without a facility it still walks to its target, but gets no further step.
 */
export function stepWalker(
  walker: Walker,
  facility: Facility | undefined,
  seconds: number,
  chance: Random,
): void {
  walker.phase += seconds;
  const [dx, dy] = [walker.targetX - walker.x, walker.targetY - walker.y];
  const left = distanceLeft(walker);
  if (left > ARRIVED_WITHIN) {
    // At speed 30, 0.1 seconds cover 3 units; with 12 left that is a share of 0.25. The cap at 1
    // keeps a long frame from carrying the walker past its target.
    const share = Math.min(1, (walker.speed * seconds) / left);
    walker.x += dx * share;
    walker.y += dy * share;
    // An almost vertical way keeps the old facing.
    if (Math.abs(dx) > 1) walker.facesRight = dx > 0;
  }
  if (facility) work(walker, facility, seconds, chance);
}

function work(walker: Walker, facility: Facility, seconds: number, chance: Random): void {
  const { step } = walker;
  // The targets are copied from the step, so exact comparison is enough. They differ when there is
  // no step yet or something else has set the target.
  if (!step || step.x !== walker.targetX || step.y !== walker.targetY) {
    takeNextStep(walker, facility, chance);
    return;
  }
  if (isWalking(walker)) return;
  walker.activity = step.activity;
  walker.focus = step.focus;
  // `hold` is unset until arrival, so the count starts from the step's full time only then.
  walker.hold = (walker.hold ?? step.seconds) - seconds;
  if (walker.hold <= 0) takeNextStep(walker, facility, chance);
}

function takeNextStep(walker: Walker, facility: Facility, chance: Random): void {
  // Counted before `nextStep` reads it, so the first step is number 1, an odd one.
  walker.stepCount += 1;
  const step = nextStep(walker, facility, chance);
  setFields(walker, {
    step,
    targetX: step.x,
    targetY: step.y,
    hold: undefined,
    focus: undefined,
    activity: step.travel ?? '',
  });
}
