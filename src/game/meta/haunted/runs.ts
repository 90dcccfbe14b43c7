// A run from its start to its finish, and all that it pays. Each function is one step for `commit`.
import type { Random } from '../../core/chance';
import { randomStream } from '../../core/rng';
import { grant } from '../../rules/economy';
import type { Reward } from '../../rules/economy/currencies';
import { chosenBadges, MOST_BADGES, toggleBadge } from '../player-card';
import { sumRewards } from '../progression/rewards';
import type { PendingPumpkin } from '../save/parts/daily';
import { type HauntedRecord, type HauntedRun, RUN_VERSION } from '../save/parts/haunted';
import type { SaveRecord } from '../save-record';
import { rollPumpkin } from '../seasons/pumpkin';
import { bankLeft, getRun, isWon } from './record';
import { drawSecrets } from './secrets';
import type { HauntedResult } from './turn';

const ESCAPE_REWARD: Reward = { coins: 10_000, gems: 150 };
export const PUMPKINS = 10;

const CARD_BADGE = 's:haunted';

export interface HauntedFinish {
  /** Only the first escape has one. It is paid already. */
  reward: Reward | null;
  isSpeedRun: boolean;
  ms: number;
  isNewBest: boolean;
  best: number;
}

export function newRun(seed: number, replay: boolean, now: number): HauntedRun {
  const soundSeed = seed >>> 0 || 1;
  return {
    v: RUN_VERSION,
    seed: soundSeed,
    replay,
    t0: replay ? now : 0,
    ms: 0,
    flags: replay ? { introSeen: 1 } : {},
    inv: [],
    notes: [],
    pos: {},
    sock: {},
    pressed: [],
    hintAt: {},
    data: drawSecrets(randomStream(soundSeed)),
    freed: 0,
    hush: 0,
  };
}

export function restart(save: SaveRecord, seed: number, replay: boolean, now: number): HauntedRun {
  const run = newRun(seed, replay, now);
  houseOf(save).run = run;
  return run;
}

/** Does something in the stored run. A friend's reward is paid once, however often the story is started over. */
export function act(
  save: SaveRecord,
  now: number,
  action: (run: HauntedRun) => HauntedResult,
): HauntedResult | null {
  const run = getRun(save);
  if (!run) return null;
  const house = houseOf(save);
  const result = action(run);
  if (result.reward && run.freed > (house.friendsPaid ?? 0)) {
    house.friendsPaid = run.freed;
    grant(save, result.reward);
  } else result.reward = undefined;
  if (run.replay && isWon(run)) run.ms ||= Math.max(1, Math.round(now - run.t0));
  return result;
}

/** Ends a won run; null when there is none. */
export function finish(save: SaveRecord): HauntedFinish | null {
  const run = getRun(save);
  if (!run || !isWon(run)) return null;
  const house = houseOf(save);
  const isFirst = !house.escaped && !run.replay;
  const isNewBest = run.ms > 0 && (!house.best || run.ms < house.best);
  if (isNewBest) house.best = run.ms;
  house.escaped = true;
  house.run = null;
  if (isFirst) payFirstEscape(save);
  const reward = isFirst ? { ...ESCAPE_REWARD } : null;
  return { reward, isSpeedRun: run.replay, ms: run.ms, isNewBest, best: house.best ?? 0 };
}

/** The next pumpkin. It stays the same until it is settled, so a reload cannot roll it again. */
export function bankPending({ haunted }: SaveRecord, rng: Random): PendingPumpkin | null {
  const bank = haunted?.bank;
  if (!bank?.left) return null;
  if (!bank.pending) {
    const { seeds, lucky, total } = rollPumpkin(rng);
    bank.pending = { pumpkin: 1, seeds, lucky, grantedReward: total };
  }
  return bank.pending;
}

/** Pays the pending pumpkin, and tells what was in it. */
export function bankSettle(save: SaveRecord): Reward | null {
  const bank = save.haunted?.bank;
  if (!bank?.pending) return null;
  const { grantedReward } = bank.pending;
  bank.pending = null;
  bank.left--;
  bank.got = sumRewards([bank.got, grantedReward]);
  grant(save, grantedReward);
  return grantedReward;
}

/** Pays every pumpkin that is left; null when there was none. */
export function emptyBank(save: SaveRecord, rng: Random): Reward | null {
  const paid = Array.from({ length: Math.min(PUMPKINS, bankLeft(save)) }, () => {
    bankPending(save, rng);
    return bankSettle(save) ?? {};
  });
  return paid.length > 0 ? sumRewards(paid) : null;
}

function payFirstEscape(save: SaveRecord): void {
  grant(save, ESCAPE_REWARD);
  houseOf(save).bank = { left: PUMPKINS, total: PUMPKINS, pending: null, got: {} };
  save.badges = [...new Set([...(save.badges ?? []), 'haunted'])];
  save.card.frame = 'haunted';
  const shown = chosenBadges(save);
  if (!shown.includes(CARD_BADGE) && shown.length < MOST_BADGES) toggleBadge(save, CARD_BADGE);
}

function houseOf(save: SaveRecord): HauntedRecord {
  save.haunted ??= {};
  return save.haunted;
}
