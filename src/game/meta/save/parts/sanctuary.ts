// The sanctuary's map and the progress around it. Kinds and ids are plain texts, so a newer build's survive.
import { amount, anyNumber, count, listOf, mapOf, oneOf, orNull, text, whole, yesNo } from '../checks';
import { essential, field, group, optional, recordOf, type Shape } from '../fields';

const moment = field(orNull(anyNumber), null);
const PLACE = { x: essential(anyNumber), y: essential(anyNumber) };
const GOODS = group({
  coins: field(amount, 0),
  dna: field(amount, 0),
  gems: field(amount, 0),
  /** The shrine's old currency, until it is folded into gems. */
  crystals: optional(amount),
});

const FACILITY = {
  /** 0 until the upkeep has given it one. */
  id: field(count, 0),
  type: essential(text),
  level: field(whole(1, 99), 1),
  x: field(anyNumber, 1080),
  y: field(anyNumber, 840),
  assignedUids: field(listOf(text), []),
  /** In the past while finished work has not been resolved. */
  constructEnd: moment,
  upgrading: optional(yesNo),
  builtAt: field(anyNumber, 0),
  /** Production is settled up to here. */
  lastCollectMs: optional(anyNumber),
  /** Fractions kept between settlements. */
  carry: GOODS,
  /** Settled and not yet collected, and the hours that took. */
  bank: GOODS,
  bankHr: field(amount, 0),
};
export interface Facility extends Shape<typeof FACILITY> {}

const OBSTACLE = {
  id: essential(text),
  ...PLACE,
  size: field(oneOf(['s', 'm', 'l', 'xl']), 's'),
  cleared: field(yesNo, false),
  clearEnd: moment,
  hitR: optional(amount),
  /** On the home island; `art` marks those that are painted into its picture. */
  plotId: optional(orNull(text)),
  type: optional(text),
  img: optional(text),
  art: optional(yesNo),
  /** On an element island. */
  isl: optional(text),
  kind: optional(text),
};
export interface Obstacle extends Shape<typeof OBSTACLE> {}

const DECORATION = { n: essential(text), ...PLACE, w: optional(amount) };
export interface Decoration extends Shape<typeof DECORATION> {}

const OWNERSHIP = { owned: field(yesNo, true), at: optional(anyNumber), paid: optional(mapOf(amount)) };

export const SANCTUARY_MAP = {
  version: field(count, 0),
  mapId: field(text, 'earth'),
  plots: field(listOf(text), []),
  facilities: field(listOf<Facility>(recordOf(FACILITY)), []),
  decor: field(listOf<Decoration>(recordOf(DECORATION)), []),
  nextFacId: field(count, 2),
  obstacles: field(listOf<Obstacle>(recordOf(OBSTACLE)), []),
  islands: field(mapOf(recordOf(OWNERSHIP)), { earth: { owned: true } }),
  worldV: field(count, 1),
  /** 0 before the tutorial, -1 after it. */
  tutStep: field(whole(-1, 6), 0),
  econV: optional(count),
  obstArtV: optional(count),
  centerObstSeeded: optional(yesNo),
  obstPosV: optional(count),
  _nurseryWarned: optional(yesNo),
};
export interface SanctuaryMap extends Shape<typeof SANCTUARY_MAP> {}

const STREAK = { day: field(count, 0), lastDay: moment, shieldDay: moment, _event: optional(text) };
export interface WorkStreak extends Shape<typeof STREAK> {}

const FINISHED = {
  facId: field(count, 0),
  type: field(text, ''),
  level: field(count, 1),
  upgrade: field(yesNo, false),
};
export interface FinishedWork extends Shape<typeof FINISHED> {}

const PROGRESS = {
  lastVisitMs: field(anyNumber, 0),
  streak: optional<WorkStreak>(recordOf(STREAK)),
  rankClaimed: optional(listOf(count)),
  rankSeen: optional(count),
  lastCollectStatMs: optional(anyNumber),
  unseenUpgrades: optional(listOf<FinishedWork>(recordOf(FINISHED))),
  assignedToday: optional(recordOf({ day: essential(anyNumber), uids: field(listOf(text), []) })),
  wisp: optional(recordOf({ day: essential(anyNumber), n: field(count, 0) })),
  crate: optional(recordOf({ ...PLACE, at: field(anyNumber, 0) })),
};
export interface SanctuaryProgress extends Shape<typeof PROGRESS> {}

const COMBAT_BONUS = { atk: optional(amount), hp: optional(amount), magic: optional(amount) };

export const SANCTUARY = {
  /** Absent until the first visit: missions tell by this whether the player knows the sanctuary. */
  sancMap: optional<SanctuaryMap>(recordOf(SANCTUARY_MAP)),
  sanctuary: optional<SanctuaryProgress>(recordOf(PROGRESS)),
  /** By creature, the per cent that the sanctuary has added to its stats. */
  sancBonuses: optional(mapOf(recordOf(COMBAT_BONUS))),
};
