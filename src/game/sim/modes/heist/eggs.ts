// What an egg does in a step, by its place: it flies, waits in its vault, follows its carrier or lies on the ground.
import { sin } from '../../../core/exact-math';
import { lerp } from '../../../core/numbers';
import { FIXED_DT } from '../../constants';
import { placeAt } from '../../nav/clear-spot';
import { bit } from '../../rounding';
import type { EggFlight, Fighter } from '../../types';
import { distance } from '../../world/geometry';
import { arriveHome, drop, pickUp, sendHome } from './egg-moves';
import { countNear, type HeistMatch, isCarrying, livingOf, teamOf } from './match';
import { capture } from './phases';
import { HEIST } from './tuning';

/**
 * The height at the middle of the flight, by the flight's kind.
 */
const FLIGHT_HEIGHT = { p: 70, r: 150 };
/** Each further defender returns half as fast again; left alone, progress fades by this much a second. */
const RETURN = { perHelper: 0.5, fade: 0.5 };

/**
 * Flights come first, so an egg that lands is handled in its new place within the same step. An
 * egg taken in the second loop starts to follow its carrier there only in the next step.
 */
export function stepEggs(match: HeistMatch): void {
  const { heist } = match;
  heist.e.forEach(({ fl }, team) => {
    if (fl) fly(match, team, fl);
  });
  for (const [team, egg] of heist.e.entries()) {
    if (egg.st === 'vault' && heist.v[team].broken) offerToThieves(match, team);
    else if (egg.st === 'dropped') lie(match, team);
    else if (egg.st === 'carried') followCarrier(match, team);
    // A capture can end the play phase; the other egg must then stay as it is.
    if (heist.ph !== 'play') return;
  }
}

function fly(match: HeistMatch, team: number, flight: EggFlight): void {
  const { state, heist } = match;
  const egg = heist.e[team];
  // A flight home has -1 here, which finds no fighter and leaves the target at the vault.
  const receiver: Fighter | undefined = state.fighters[flight.to];
  // The target follows a living receiver. If the receiver dies, the egg flies on to its last known
  // position.
  if (receiver?.alive) {
    flight.tx = receiver.x;
    flight.ty = receiver.y;
  }
  flight.t += FIXED_DT;
  const progress = Math.min(1, flight.t / flight.d);
  const rest = 2 - 2 * progress;
  // Slow at both ends: a quarter of the time covers 0.125 of the way, three quarters cover 0.875.
  const eased = progress < 0.5 ? 2 * progress * progress : 1 - (rest * rest) / 2;
  egg.x = lerp(flight.fx, flight.tx, eased);
  egg.y = lerp(flight.fy, flight.ty, eased);
  egg.z = sin(progress * Math.PI) * FLIGHT_HEIGHT[flight.k];
  if (progress < 1) return;
  // A pass whose receiver has died or already holds an egg falls to the ground where it ends.
  if (flight.k === 'r') arriveHome(match, team);
  else if (receiver?.alive && !isCarrying(heist, receiver)) pickUp(match, team, receiver);
  else drop(match, team, egg);
}

/** True when one of them took it. */
function offerToThieves(match: HeistMatch, team: number): boolean {
  const { state, heist } = match;
  // Takes the first match in the list, not the nearest. A fighter can hold only one egg, so
  // carriers are passed over.
  const thief = livingOf(state, 1 - team).find(
    (fighter) =>
      !isCarrying(heist, fighter) && distance(heist.e[team], fighter) < fighter.r + HEIST.PICKUP_PAD,
  );
  if (thief) pickUp(match, team, thief);
  return thief !== undefined;
}

function followCarrier(match: HeistMatch, team: number): void {
  const { state, heist } = match;
  const egg = heist.e[team];
  const carrier = state.fighters[egg.c];
  placeAt(egg, carrier);
  // Death is checked before scoring, so a carrier that falls inside its own scoring circle drops
  // the egg instead of capturing it.
  if (!carrier.alive) drop(match, team, carrier);
  else if (distance(carrier, heist.v[teamOf(carrier)]) < HEIST.SCORE_R) capture(match, team, carrier);
}

function lie(match: HeistMatch, team: number): void {
  const { state, heist } = match;
  const egg = heist.e[team];
  // The waiting time runs on even while the egg is contested or being returned.
  egg.dt += FIXED_DT;
  // Foes come before defenders: a thief in reach takes the egg even in the step that would have
  // completed its return.
  if (offerToThieves(match, team)) return;
  const defenders = livingOf(state, team).filter((fighter) => distance(egg, fighter) < HEIST.RETURN_R);
  // Contested means both teams are within the return radius; progress then neither grows nor
  // fades.
  egg.ct = bit(defenders.length > 0 && countNear(state, 1 - team, egg, HEIST.RETURN_R) > 0);
  if (defenders.length === 0) {
    egg.rp = Math.max(0, egg.rp - RETURN.fade * FIXED_DT);
  } else if (!egg.ct) {
    // Three defenders make 1 + 0.5 * 2, so they return it twice as fast as one.
    egg.rp = Math.min(
      1,
      egg.rp + (FIXED_DT * (1 + RETURN.perHelper * (defenders.length - 1))) / HEIST.RETURN_TIME,
    );
    // The first defender in the list gets the credit when the return completes, whoever started
    // it.
    egg.rb = defenders[0].idx;
  }
  // Completed progress is tested before the timeout, so if both fall in the same step the defender
  // is still credited.
  if (egg.rp >= 1) sendHome(match, team, egg.rb);
  else if (egg.dt >= HEIST.AUTO_RETURN) sendHome(match, team, -1);
}
