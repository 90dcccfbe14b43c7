// The ranked queue, its matches, and the boards.
import * as v from 'valibot';
import {
  avatarFields,
  catalogueId,
  creatureFields,
  expireAt,
  heardName,
  id,
  listOf,
  lowerCaseName,
  name,
  seatCreature,
  someOf,
  species,
  time,
  whole,
} from './field-types';

/** In the order in which a match goes through them. */
export const RANKED_PHASES = ['lobby', 'ban', 'draft', 'battle', 'done'] as const;

const MOST_CREATURES = 1500;
/** The times that the haunted house's leaderboard believes. */
export const SPEED_RUN_MS = { least: 15_000, most: 24 * 3_600_000 };

const points = whole(0, 1_000_000);
const pick = v.object({ ...creatureFields, uid: catalogueId });
const roster = v.nullable(listOf(pick, MOST_CREATURES));
const picks = v.nullable(listOf(pick, 3));
const eliminated = listOf(v.boolean(), 3);

export const RANKED_DOCUMENTS = {
  rankedQueue: v.object({
    uid: id,
    name,
    rp: points,
    band: whole(),
    status: v.picklist(['searching', 'matched']),
    matchId: v.nullable(id),
    queuedAt: time,
    creatureIds: listOf(catalogueId, MOST_CREATURES),
    /** A new one for each search: an account may search on two devices. Older pages have none. */
    ticket: v.optional(id),
    /** Of the search before, as this device remembers it. */
    lastTicket: v.optional(id),
    expireAt,
  }),
  rankedMatch: v.object({
    p1Uid: id,
    p2Uid: id,
    p1Name: name,
    p2Name: name,
    /** Of the searches that were paired. Only the device that has it may enter. */
    p1Ticket: v.optional(id),
    p2Ticket: v.optional(id),
    p1Rp: points,
    p2Rp: points,
    mapId: v.nullable(catalogueId),
    seed: id,
    phase: v.picklist(RANKED_PHASES),
    phaseDeadline: v.nullable(time),
    p1Ready: v.boolean(),
    p2Ready: v.boolean(),
    p1BanSp: v.nullable(species),
    p2BanSp: v.nullable(species),
    p1Roster: roster,
    p2Roster: roster,
    p1Picks: picks,
    p2Picks: picks,
    p1Eliminated: eliminated,
    p2Eliminated: eliminated,
    subBattleIdx: whole(0, 100),
    p1CurrentIdx: whole(0, 2),
    p2CurrentIdx: whole(0, 2),
    winnerUid: v.nullable(id),
    /** Since when that side is asked whether it is still there. Its own device takes the question away. */
    p1CalledAt: v.optional(v.nullable(time)),
    p2CalledAt: v.optional(v.nullable(time)),
    createdAt: time,
    expireAt,
  }),
  rankedHistory: v.object({
    matchId: id,
    opponentUid: id,
    opponentName: heardName,
    won: v.boolean(),
    rpDelta: whole(-10_000, 10_000),
    rpAfter: points,
    rankAfter: catalogueId,
    map: catalogueId,
    matchDurationMs: whole(1),
    playedAt: time,
  }),
  leaderboardEntry: v.object({
    uid: id,
    name,
    nameLower: lowerCaseName,
    rp: points,
    wins: points,
    losses: points,
    winStreak: points,
    ...someOf({
      creature: v.nullable(seatCreature),
      rank: catalogueId,
      peakRp: points,
      trophies: whole(0, 10_000_000),
      updatedAt: time,
      ...avatarFields,
    }).entries,
  }),
  hauntedSpeed: v.object({
    uid: id,
    name,
    nameLower: lowerCaseName,
    sp: species,
    ms: whole(SPEED_RUN_MS.least, SPEED_RUN_MS.most),
    updatedAt: time,
  }),
  hauntedDone: v.object({ uid: id, at: time }),
};
