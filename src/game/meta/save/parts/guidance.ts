// What a new player has been shown, and the guide to their first wins.
import { amount, anyNumber, count, mapOf, orNull, text, whole, yesNo } from '../checks';
import { field, group, optional, recordOf, type Shape } from '../fields';

export const FIRST_WINS = {
  active: field(yesNo, true),
  wins: field(amount, 0),
  claims: group({ m1: field(yesNo, false), m2: field(yesNo, false), m3: field(yesNo, false) }),
  choice: field(orNull(text), null),
  choiceClaimed: field(yesNo, false),
  dxp: field(yesNo, false),
};

const STAGED = {
  v: field(count, 1),
  /** A spoiled stage is the last one, so that nobody is sent back to the start. */
  stage: field(whole(0, 5), 5),
  /** The features that have been open. */
  seen: field(mapOf(yesNo), {}),
  /** The first egg was opened, and whom it held. */
  egg: field(yesNo, false),
  secondUid: optional(text),
  /** The kind of the first battle. */
  arm: optional(text),
  /** One-time screens that were shown, and tabs that are new. */
  shown: optional(mapOf(count)),
  fresh: optional(mapOf(count)),
  /** The name was made up, and is still to be asked for. */
  nameLater: optional(count),
  /** The tutorial's trophies were paid, and how many there were before. */
  tutTro: optional(yesNo),
  troFrom: optional(amount),
  worldSeen: optional(yesNo),
  doneAt: optional(anyNumber),
};
export interface FtueState extends Shape<typeof STAGED> {}

export const GUIDANCE = {
  tutorialDone: field(yesNo, false),
  welcomeDone: field(yesNo, false),
  ftue: group(FIRST_WINS),
  ftue2: optional(recordOf(STAGED)),
  /** The game was begun under a name of the player's own. */
  nameWasChosen: optional(yesNo),
  featureIntros: optional(mapOf(count)),
  /** The former currency, and the gems made of it that are still to be announced. */
  crystals: optional(amount),
  gemsNote: optional(amount),
  navTutorialAsked: field(yesNo, false),
  navTutorialDone: field(yesNo, false),
  profileTipShown: field(yesNo, false),
  seenSpecialHint: field(yesNo, false),
  seenRenames2026: field(yesNo, true),
  /** The hints inside a match that the player has seen. */
  hintTypeAdv: optional(amount),
  hintShards: optional(amount),
  hintShardsSeen: optional(amount),
};
