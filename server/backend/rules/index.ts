// One rule for every kind of document: a kind without one does not compile.
import type { Kind } from '../../../src/game/wire/backend/paths';
import { FRIEND_RULES } from './friends';
import { RANKED_RULES } from './ranked';
import { ROOM_RULES } from './rooms';
import type { Change, Rules, Verdict } from './rule';
import { OPERATOR_RULES, TRAINER_RULES } from './trainers';
import { hasDecentWords } from './words';

export const RULES: Rules<Kind> = {
  ...TRAINER_RULES,
  ...FRIEND_RULES,
  ...ROOM_RULES,
  ...RANKED_RULES,
  ...OPERATOR_RULES,
};

export function mayWrite<Of extends Kind>(kind: Of, change: Change<Of>): Verdict {
  return hasDecentWords(kind, change.before, change.after) && RULES[kind].write(change);
}
