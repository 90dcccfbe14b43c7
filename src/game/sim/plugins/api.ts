// The helpers that every hook of a rule is handed.

import { mapScale } from '../../arenas';
import { rng } from '../../core/rng';
import { mapGates } from '../arena/gates';
import { botReach } from '../bots/reach';
import { botSteer } from '../bots/steering';
import { noteDamage } from '../combat/damage';
import { kill } from '../combat/elimination';
import { isFoe } from '../combat/foes';
import { addSuperCharge, applyKnockback } from '../combat/statuses';
import { FIXED_DT } from '../constants';
import { buildFighter } from '../fighters/build';
import type { RuleApi } from '../hooks/rule-types';
import { blankInput } from '../input';
import { findClearSpot, isOpen } from '../nav/clear-spot';
import { obstaclePenetration, resolveObstacleCollision } from '../world/collision';
import { shotClear } from '../world/line-of-fire';

/**
 * Most entries pass a helper through as it is. Those written as arrows adapt a signature, so that
 * a hook can hand over the state or its own configuration.
 */
export const ruleApi: RuleApi = {
  FIXED_DT,
  // Packs x, y and aim into one object and puts the state last, as `buildFighter` takes them.
  makeFighter: (state, idx, player, x, y, aim) => buildFighter(idx, player, { x, y, aim }, state),
  blankInput,
  // Draws from the stream that `normalizeRules` put into this rule's configuration, so one rule's
  // draws do not shift another's.
  rng: (config) => rng(config._rng),
  findClearSpot,
  isOpen,
  botSteer,
  botReach,
  isFoe,
  shotClear,
  resolveObstacleCollision,
  obstaclePenetration,
  addSuperCharge,
  noteDamage,
  kill,
  knockback: applyKnockback,
  mapGates,
  mapScale: (state) => (state.mapId ? mapScale() : 1),
};
