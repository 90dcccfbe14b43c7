// Watches the player's own fighter from step to step and gives a sound to what changed.
import { entriesOf } from '../../../game/core/records';
import { feedHeartbeat } from './heartbeat';
import { play } from './play';
import { rustle } from './rustle';

export interface WatchedFighter {
  /** New for every match, so that the bank forgets the last one. */
  id: string;
  alive: boolean;
  hp: number;
  max: number;
  /** Super ready. */
  sr?: boolean;
  shield?: number;
  /** Hidden in a bush. */
  hd?: boolean;
  st?: Partial<Record<keyof typeof STATUS_SOUNDS, boolean>>;
}

/** In order of urgency: of several at once, only the first is heard. */
const STATUS_SOUNDS = {
  b: 'status_burn',
  p: 'status_poison',
  f: 'status_freeze',
  w: 'status_wet',
  s: 'status_slow',
  bl: 'status_blind',
  dz: 'status_dizzy',
  sk: 'status_shrink',
};
const STATUS_GAP_MS = 150;
/** Slow regeneration is silent; a real heal is fast and adds up to something. Shares of full health. */
const HEAL = { leastPerSecond: 0.3, leastTotal: 0.08, forgottenAfterMs: 300 };

let watched: { fighter: WatchedFighter; at: number } | undefined;
let heal = { share: 0, at: 0 };
let endedId: string | undefined;
let lastStatusAt = Number.NEGATIVE_INFINITY;

export function watchPlayer(fighter?: WatchedFighter): void {
  if (!fighter || fighter.id === endedId) return;
  const now = performance.now();
  if (watched?.fighter.id === fighter.id) playChanges(watched.fighter, fighter, now - watched.at);
  else heal = { share: 0, at: 0 };
  watched = { fighter: { ...fighter, st: { ...fighter.st } }, at: now };
  feedHeartbeat(fighter.alive ? healthShare(fighter, fighter.hp) : 0);
}

export function resetWatch(): void {
  watched = undefined;
}

/** Late frames of the match that just ended must not wake the heartbeat again. */
export function endWatch(): void {
  endedId = watched?.fighter.id ?? endedId;
  resetWatch();
}

function playChanges(before: WatchedFighter, after: WatchedFighter, elapsedMs: number): void {
  if (Boolean(after.hd) !== Boolean(before.hd)) rustle(Boolean(after.hd));
  if (!after.alive) return;
  if (!before.alive) playOwn('respawn');
  playNewStatus(before, after);
  followHeal(healthShare(after, after.hp - before.hp), Math.max(1, elapsedMs) / 1000);
  if ((after.shield ?? 0) > (before.shield ?? 0)) playOwn('shield_up');
  if (after.sr && !before.sr) playOwn('super_ready');
}

function playNewStatus(before: WatchedFighter, after: WatchedFighter): void {
  const fresh = entriesOf(STATUS_SOUNDS).find(([flag]) => after.st?.[flag] && !before.st?.[flag]);
  if (!fresh || performance.now() - lastStatusAt <= STATUS_GAP_MS) return;
  lastStatusAt = performance.now();
  playOwn(fresh[1]);
}

function followHeal(gainedShare: number, seconds: number): void {
  const now = performance.now();
  if (gainedShare / seconds > HEAL.leastPerSecond) heal = { share: heal.share + gainedShare, at: now };
  else if (now - heal.at > HEAL.forgottenAfterMs) heal.share = 0;
  if (heal.share < HEAL.leastTotal) return;
  heal.share = 0;
  playOwn('heal');
}

function healthShare(fighter: WatchedFighter, hp: number): number {
  return hp / (fighter.max || 1);
}

function playOwn(key: string): void {
  play(key, { own: true });
}
