// What a new player has been shown, and the guide to their first wins.
import { amount, orNull, text, yesNo } from '../checks';
import { field, group, optional, type Shape } from '../fields';

export const FIRST_WINS = {
  active: field(yesNo, true),
  wins: field(amount, 0),
  claims: group({ m1: field(yesNo, false), m2: field(yesNo, false), m3: field(yesNo, false) }),
  choice: field(orNull(text), null),
  choiceClaimed: field(yesNo, false),
  dxp: field(yesNo, false),
};
export interface FirstWinsState extends Shape<typeof FIRST_WINS> {}

export const GUIDANCE = {
  tutorialDone: field(yesNo, false),
  welcomeDone: field(yesNo, false),
  ftue: group(FIRST_WINS),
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
