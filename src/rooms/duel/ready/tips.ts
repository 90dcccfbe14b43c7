// What there is to read while waiting: first about the player's own creature, then about the game.
import { shuffled } from '../../../game/core/chance';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { formName } from '../../../game/meta/collection/roster';
import { CYCLE, SPECIES, type SpeciesId, TYPES } from '../../../game/rules/creatures';

export interface ReadyCreature {
  sp: SpeciesId;
  stage?: number;
  lvl?: number;
  name?: string;
}

/**
 * Each word completes a text key: 'bush' is looked up as `ready.tip.bush`.
 */
const GENERAL = ['bush', 'cover', 'super', 'water', 'move', 'shards'] as const;

/**
 * The order is drawn anew on each call, so a caller that shows the tips in turn has to keep the
 * list. The creature's own tips keep their fixed places ahead of the shuffled ones.
 */
export function tipsFor(creature?: ReadyCreature): string[] {
  const general = shuffled(Math.random, GENERAL).map((tip) => t(`ready.tip.${tip}`));
  if (!creature) return general;
  const { sp, name = formName(creature) } = creature;
  // `tip || []` drops missing and empty tips in one go, since `flatMap` flattens an empty array to
  // nothing.
  return [specialTip(sp, name), typeTip(sp, name), SPECIES[sp].lore, ...general].flatMap((tip) => tip || []);
}

function specialTip(sp: SpeciesId, name: string): string | undefined {
  // The second ability is the one described; a species with fewer has no such tip.
  const special = SPECIES[sp].ab.at(1);
  if (!special?.name || !funFlags.on('specials')) return undefined;
  return t('ready.tip.special', { name, special: special.name, desc: special.desc.replace(/\.$/, '') });
}

function typeTip(sp: SpeciesId, name: string): string | undefined {
  // Widened to strings so that a type outside the ring can be looked up; it yields -1.
  const ring: readonly string[] = CYCLE;
  const place = ring.indexOf(SPECIES[sp].type);
  if (place < 0) return undefined;
  // Adding the length keeps a step back from going negative: in a ring of 5, place 0 with step -1
  // gives 4, the last type.
  const nameAt = (step: number) => TYPES[CYCLE[(place + step + CYCLE.length) % CYCLE.length]].name;
  return t('ready.tip.type', { name, type: nameAt(0), strong: nameAt(1), weak: nameAt(-1) });
}
