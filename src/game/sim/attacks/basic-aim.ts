// What the aim guide needs to know of a species' basic attack.
import { profileFor } from '../../rules/attack-profiles';
import { fighterStats } from '../../rules/combat';
import type { SpeciesId } from '../../rules/creatures';
import { DEFAULT_CHARGE_DUR, DROP_MIN_REACH } from '../constants';
import { BARRAGE, profiledShot, puddleOf, SEED_LINE, splitOf } from '../shots/tuning';
import { resolveSwitches } from '../switches';
import type { BasicAim } from '../types';

/** Without `starAtk` it is decided as for a new match. */
export function basicAim(sp: SpeciesId, attackIdentity: boolean, starAtk?: boolean | null): BasicAim {
  // Stats are read at level 1 and stage 0, so the guide depends on the species and not on how far
  // a fighter has grown.
  const { projShape: shape, range, projSpeed } = fighterStats({ sp, lvl: 1, stage: 0 });
  const plain = {
    shape,
    range,
    projSpeed,
    mechanic: '',
    chargeDur: DEFAULT_CHARGE_DUR,
    dropMin: DROP_MIN_REACH,
    ...(shape === 'seedline' && SEED_LINE),
  };
  // Without attack identity the mechanic stays an empty string and no extras or `starP` are filled
  // in.
  if (!attackIdentity) return plain;
  const profile = profileFor(sp, shape, resolveSwitches({ funAtk: true, starAtk }).starAtk);
  // Later spreads win: the profile's shot replaces plain values, the mechanic's extras go over
  // that, and the fields written out last beat both. A profile `chargeDur` of 0 counts as unset
  // and falls back to the default.
  return {
    ...plain,
    ...profiledShot(plain, profile),
    ...mechanicExtras(sp, profile.mechanic),
    mechanic: profile.mechanic ?? '',
    chargeDur: profile.chargeDur || DEFAULT_CHARGE_DUR,
    starP: profile.starParams,
  };
}

/**
 * Gives the fields that just one mechanic needs. For null or an unlisted mechanic it returns an
 * empty object, so spreading it into the result changes nothing.
 */
function mechanicExtras(sp: SpeciesId, mechanic: string | null): Partial<BasicAim> {
  if (mechanic === 'barrage')
    return { barrageMin: DROP_MIN_REACH, barrageGap: BARRAGE.gap, barrageR: BARRAGE.r };
  if (mechanic === 'puddle') return { puddleSpd: puddleOf(sp).speed, puddleR: puddleOf(sp).puddleR };
  if (mechanic !== 'split') return {};
  const { lobbed, count, spread } = splitOf(sp);
  return { splitLob: lobbed, splitN: count, splitSpread: spread };
}
