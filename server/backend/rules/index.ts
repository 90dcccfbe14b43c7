// One rule for every kind of document: a kind without one does not compile.
import type { Kind } from '../../../src/game/wire/backend/paths';
import { FRIEND_RULES } from './friends';
import { RANKED_RULES } from './ranked';
import { ROOM_RULES } from './rooms';
import type { Rules } from './rule';
import { OPERATOR_RULES, TRAINER_RULES } from './trainers';

export const RULES: Rules<Kind> = {
  ...TRAINER_RULES,
  ...FRIEND_RULES,
  ...ROOM_RULES,
  ...RANKED_RULES,
  ...OPERATOR_RULES,
};
