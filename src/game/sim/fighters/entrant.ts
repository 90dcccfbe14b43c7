// A player's record may come from a peer. Whatever it holds, the fighter built from it is one that play could give.
import { clamp, finiteOr } from '../../core/numbers';
import { mapValues } from '../../core/records';
import { isSpeciesId, MAXLVL, SPECIES_IDS } from '../../rules/creatures';
import { MAX_STAGE, SANCTUARY_BONUS_CAPS } from '../../rules/growth';
import { BOT_STYLES, DEFAULT_SKILL } from '../bots/character';
import type { DuelPlayer } from '../types';

const HIGHEST_SPECIAL_TIER = 2;

type Entrant = DuelPlayer & Required<Pick<DuelPlayer, 'name' | 'team' | 'skill'>>;

/**
 * The result is built field by field, so anything else in the record is dropped. An unknown
 * species becomes the first one listed, and sanctuary bonuses are read only for the stats that
 * have a cap, a missing one counting as 0.
 */
export function entrantOf(player: DuelPlayer, idx: number): Entrant {
  const { sp, team, name, isBot, sanc } = player;
  return {
    sp: isSpeciesId(sp) ? sp : SPECIES_IDS[0],
    lvl: wholeWithin(player.lvl, 1, MAXLVL),
    stage: wholeWithin(player.stage, 0, MAX_STAGE),
    prism: Boolean(player.prism),
    team: typeof team === 'string' ? team : finiteOr(team, idx),
    isBot: Boolean(isBot),
    name: typeof name === 'string' ? name : '',
    skill: clamp(finiteOr(player.skill, isBot ? DEFAULT_SKILL.bot : DEFAULT_SKILL.human), 0, 1),
    botStyle: BOT_STYLES.find((style) => style === player.botStyle),
    sanc: sanc && mapValues(SANCTUARY_BONUS_CAPS, (cap, stat) => clamp(finiteOr(sanc[stat], 0), 0, cap)),
    specialTier: wholeWithin(player.specialTier, 0, HIGHEST_SPECIAL_TIER),
  };
}

function wholeWithin(value: unknown, least: number, most: number): number {
  // A value that is not a finite number becomes `least` before clamping. Flooring last keeps the
  // result in range because the bounds are whole: a special tier of 1.7 gives 1, and 9 gives 2.
  return Math.floor(clamp(finiteOr(value, least), least, most));
}
