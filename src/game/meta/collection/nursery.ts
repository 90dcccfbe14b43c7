// The breeding ground: idle, breeding, done, and after the egg is collected two hours of rest. Gems end each wait.
// `now` is the device's own time.
import { HOUR_MS } from '../../core/time-units';
import type { EggRecord, SaveRecord } from '../save-record';
import { breedDuration, breedResult } from './breeding';
import { recallWorker } from './busy';
import { addEgg, nestsFull } from './eggs';
import { charge, type Refusal, refuse, type Shortfall } from './outcome';
import { creatureOf } from './roster';

type BreedingObstacle = Refusal<'occupied' | 'full' | 'cooldown'>;
type BreedingOutcome = { ok: true; recalled: boolean } | BreedingObstacle | Refusal<'missing' | 'same'>;
/** Without an egg when the pair's species are gone from the game: the parents are then simply set free. */
type CollectOutcome = { ok: true; egg: EggRecord | null } | Refusal<'early' | 'full'>;

export const BREED_CD_MS = 2 * HOUR_MS;
/** What ending a wait costs at its very start. */
export const MOST_GEMS = { breeding: 400, cooldown: 100 };

function nurseryMsLeft({ nursery }: SaveRecord, now: number): number {
  return nursery ? Math.max(0, Math.min(nursery.startMs, now) + nursery.durationMs - now) : 0;
}

export function nurseryDone(save: SaveRecord, now: number): boolean {
  return save.nursery !== null && nurseryMsLeft(save, now) === 0;
}

export function cooldownMsLeft({ lastBreedMs }: SaveRecord, now: number): number {
  return lastBreedMs ? Math.max(0, Math.min(lastBreedMs, now) + BREED_CD_MS - now) : 0;
}

export function nurserySpeedCost(save: SaveRecord, now: number): number {
  const shareLeft = nurseryMsLeft(save, now) / (save.nursery?.durationMs || 1);
  return Math.round(MOST_GEMS.breeding * Math.min(1, shareLeft));
}

export function breedSkipCost(save: SaveRecord, now: number): number {
  return Math.round(MOST_GEMS.cooldown * Math.min(1, cooldownMsLeft(save, now) / BREED_CD_MS));
}

/** What keeps any pair from starting now. */
export function breedingObstacle(save: SaveRecord, now: number): BreedingObstacle | null {
  if (save.nursery) return refuse('occupied');
  if (nestsFull(save)) return refuse('full');
  return cooldownMsLeft(save, now) > 0 ? refuse('cooldown') : null;
}

/** Work that ends for it is paid by the trusted time. */
export function startBreeding(
  save: SaveRecord,
  uid1: string,
  uid2: string,
  now: number,
  trustedNow = now,
): BreedingOutcome {
  const obstacle = breedingObstacle(save, now);
  if (obstacle && obstacle.reason !== 'cooldown') return obstacle;
  const [sp1, sp2] = [creatureOf(save, uid1)?.sp, creatureOf(save, uid2)?.sp];
  if (!sp1 || !sp2) return refuse('missing');
  if (uid1 === uid2) return refuse('same');
  if (obstacle) return obstacle;
  const recalls = [uid1, uid2].map((uid) => recallWorker(save, uid, trustedNow));
  save.nursery = { uid1, uid2, sp1, sp2, startMs: now, durationMs: breedDuration(sp1, sp2) };
  return { ok: true, recalled: recalls.includes(true) };
}

export function collectEgg(save: SaveRecord, now: number): CollectOutcome {
  if (!save.nursery || !nurseryDone(save, now)) return refuse('early');
  const child = breedResult(save.nursery.sp1, save.nursery.sp2);
  const egg = child && addEgg(save, child, now);
  if (child && !egg) return refuse('full');
  if (egg) save.lastBreedMs = now;
  save.nursery = null;
  return { ok: true, egg };
}

export function speedUpBreeding(save: SaveRecord, now: number): { ok: true } | Shortfall | Refusal<'idle'> {
  if (!save.nursery) return refuse('idle');
  const shortfall = charge(save, 'gems', nurserySpeedCost(save, now));
  if (shortfall) return shortfall;
  save.nursery.startMs = Math.min(save.nursery.startMs, now) - nurseryMsLeft(save, now);
  return { ok: true };
}

export function skipCooldown(save: SaveRecord, now: number): { ok: true } | Shortfall {
  const shortfall = charge(save, 'gems', breedSkipCost(save, now));
  if (shortfall) return shortfall;
  save.lastBreedMs = null;
  return { ok: true };
}
