// The daily login with its streak, and the daily gift.
import { GIFT_TIERS } from '../../progression/rewards';
import { amount, anyNumber, either, listOf, oneOf, orNull, text, whole, yesNo } from '../checks';
import { essential, field, group, optional, recordOf, type Shape } from '../fields';

const LAST_CYCLE_DAY = 30;

export const DAILY_STATE = {
  /** Day number of the last claim; 0 for never. */
  last: field(anyNumber, 0),
  streak: field(amount, 0),
  cycleDay: field(whole(0, LAST_CYCLE_DAY), 0),
  freezes: field(amount, 2),
  milestonesClaimed: field(listOf(amount), []),
  titlesUnlocked: field(listOf(text), []),
  emergencySaveLast: field(anyNumber, -9999),
  /** The cycle day whose prize has not been picked yet. */
  pendingChoice: optional(whole(0, LAST_CYCLE_DAY)),
  /** Without one, the highest title of the current streak shows. */
  equippedTitleId: optional(orNull(text)),
};
export interface DailyState extends Shape<typeof DAILY_STATE> {}

const tier = oneOf(GIFT_TIERS);
export const reward = recordOf({ coins: optional(amount), gems: optional(amount), dna: optional(amount) });

export const PENDING_PUMPKIN = {
  pumpkin: essential(oneOf([1])),
  seeds: field(listOf(recordOf({ tier: essential(tier), reward: field(reward, {}) })), []),
  lucky: field(yesNo, false),
  grantedReward: essential(reward),
};
export interface PendingPumpkin extends Shape<typeof PENDING_PUMPKIN> {}

const PENDING_CHEST = {
  chestTier: field(tier, 'common'),
  rounds: field(listOf(listOf(tier)), []),
  grantedReward: essential(reward),
};
export interface PendingChest extends Shape<typeof PENDING_CHEST> {}

/** Decided, and not paid yet. */
export type PendingGift = PendingChest | PendingPumpkin;

export const DAILY = {
  daily: group(DAILY_STATE),
  dailyChest: optional(
    recordOf({
      /** Day number of the last gift opened. */
      last: field(anyNumber, 0),
      pending: field(orNull<PendingGift>(either(recordOf(PENDING_PUMPKIN), recordOf(PENDING_CHEST))), null),
    }),
  ),
};
