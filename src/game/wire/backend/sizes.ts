// Figures that pages and the server must agree on. They stand apart so that a page needs no schema for them.
import { DAY_MS, MINUTE_MS, SECOND_MS } from '../../core/time-units';

/** A trainer counts as online for this long after the last heartbeat. */
export const ONLINE_WINDOW_MS = 25_000;
/** In characters. */
export const LONGEST_SAVE = 900_000;
/** Of a typed chat message, in characters, where the operator has set no other. */
export const LONGEST_CHAT_TEXT = 120;

/** How often a player may ask others for something. A page that kept no count would run into the server's refusal. */
export const ASKING_PACES = {
  request: { most: 20, withinMs: DAY_MS },
  invite: { most: 20, withinMs: 10 * MINUTE_MS },
  /** To one friend. */
  ping: { most: 3, withinMs: 10 * MINUTE_MS, apartMs: 30 * SECOND_MS },
};
/** For this long after a match its players may ask each other to be friends, whoever else may. */
export const PLAYED_TOGETHER_MS = DAY_MS;

/**
 * The guests of a party sit in these seats of its room, and the others stay free. A page from before a new one leaves it
 * unconnected, and texts say how many friends can be invited.
 */
export const PARTY_SEATS = [1, 2] as const;

/** Whoever has waited in the ranked queue for longer is gone. */
export const RANKED_QUEUE_MS = MINUTE_MS;
/** A search for a ranked rival begins among its neighbours, and reaches no farther than this after the longest wait. */
export const RANKED_BAND = { rp: 100, farthest: 5 };

/**
 * How long a ranked match waits for a player: to come, to ban, to draft, and to answer in the battle that somebody is still
 * there. A ban and a draft may be `late` before the other side can win by it.
 */
export const RANKED_WAIT_MS = { lobby: 5000, ban: 25_000, draft: 60_000, battle: 12_000, late: 8000 };

export function bandOf(rp: number): number {
  return Math.floor(rp / RANKED_BAND.rp);
}
