// The heist's share of a snapshot.
import { bit, hundredths, tenths } from '../../rounding';
import type { DuelSnapshot, Egg, EggRow } from '../../types';
import { scoresOf, timeShown } from '../timed';
import type { HeistMatch } from './match';
import { EGG_PLACES } from './tuning';

/**
 * Expects the fighters' rows to be in `snapshot.f` already, in the order of `heist.fs`, because it
 * adds fields to them by index.
 */
export function addHeistFields({ state, heist, timed }: HeistMatch, snapshot: DuelSnapshot): void {
  const { cap } = heist;
  // The pad timers and the score counters are copied into new arrays, so later steps cannot change
  // them in a snapshot already taken.
  snapshot.hs = {
    ph: state.over ? 'over' : heist.ph,
    pt: Math.max(0, tenths(heist.pt)),
    kl: heist.kl,
    fk: heist.fk,
    ot: bit(heist.ot),
    tl: timeShown(timed),
    sc: scoresOf(timed),
    cw: heist.capsToWin,
    v: heist.v.map(({ hp, max, broken }) => [Math.round(hp), max, bit(broken)]),
    e: heist.e.map(eggRow),
    cap: cap && [cap.team, cap.x, cap.y, cap.t0, cap.by],
    pw: heist.pw,
    sh: heist.shrineAt,
    pads: [...heist.padT],
    st: heist.fs.map(({ st: [captures, returns, carrierKnockOuts] }) => [
      captures,
      returns,
      carrierKnockOuts,
    ]),
  };
  // Fields are written only when they apply, so a missing one means none. `cy` is compared with 0
  // because team 0 is a valid value.
  heist.fs.forEach(({ cy, passCd, boostT, rm }, idx) => {
    const row = snapshot.f[idx];
    if (cy >= 0) row.cy = cy;
    if (passCd > 0) row.pc = tenths(passCd);
    if (boostT > 0) row.bo = 1;
    if (rm > 0 && !row.alive) row.rm = tenths(rm);
  });
}

/**
 * A row is read by position, so the order must match EggRow. `rp` runs from 0 to 1 and therefore
 * keeps two decimals.
 */
function eggRow({ st, x, y, z, c, rp, ct, dt }: Egg): EggRow {
  return [
    EGG_PLACES.indexOf(st),
    Math.round(x),
    Math.round(y),
    Math.round(z),
    c,
    hundredths(rp),
    ct,
    tenths(dt),
  ];
}
