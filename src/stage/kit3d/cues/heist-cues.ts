// The sounds and haptics of a heist: its events, and the dangers that are read from the state each frame.
import type { DuelEvent, DuelState, Fighter, HeistState } from '../../../game/sim';
import { heroRef } from '../page/hero-ref';
import {
  type CueCommand,
  type CueState,
  due,
  given,
  haptic,
  hearingDistance,
  LONG_AGO,
  type MaybeCues,
  placed,
  play,
} from './cue-command';

/**
 * Seconds of match time. The vault and heal gaps go through `due`; the other two are compared by
 * hand, because their clocks may only be set once further conditions hold.
 */
const GAPS = { vaultHit: 0.09, heal: 0.5, danger: 3.5, returnTick: 0.5 } as const;
const HEARING = { speedPad: 420, returnTick: 700 } as const;
const DANGER = { healthShare: 0.35, foeWithin: 320 } as const;
/**
 * Return progress has to grow by more than this between two frames to count as rising, so an egg
 * whose progress stands still or falls stays silent.
 */
const LEAST_RETURN_STEP = 0.001;
const OWN = { own: true } as const;

/**
 * Last in the chain of `matchCues`, so an event that is unknown here too ends as an empty list.
 * Conditions leave holes in the lists, which the caller filters out with `given`.
 */
export function heistEventCues(event: DuelEvent, state: DuelState, memory: CueState): MaybeCues {
  const heist = state.rules?.heist;
  const hero: Fighter | undefined = state.fighters[heroRef.i];
  const isHero = (slot: number) => slot === heroRef.i;
  const isOurs = (slot: number) => state.fighters[slot]?.team === hero?.team;
  // The first kickoff runs under the match's own countdown.
  const counts = !heist?.fk;
  switch (event.type) {
    case 'hsTick':
      return [counts && play('countdown_tick', { rate: event.n <= 1 ? 1.26 : 1 })];
    case 'hsGo':
      return counts ? [play('fight_start', OWN), haptic('medium')] : [];
    case 'hsVaultHit':
      // Only the sound is throttled, and by one clock for hits from all fighters. The hero's own
      // hits vibrate even when the sound is skipped.
      return [
        due(memory, 'vaultAt', state.t, GAPS.vaultHit) && play('heist_vault_hit', placed(event)),
        isHero(event.by) && haptic('light'),
      ];
    case 'hsBreach':
      return [play('heist_vault_break', OWN), haptic('heavy')];
    case 'hsReform': {
      const vault = heist?.v[event.team];
      return [play('shield_up', vault ? placed(vault) : OWN)];
    }
    case 'hsPickup':
      return [
        event.c ? play('heist_catch', { own: isOurs(event.idx) }) : play('heist_pickup', OWN),
        isHero(event.idx) && haptic('heavy'),
      ];
    case 'hsDrop':
      return [play('heist_drop', placed(event))];
    case 'hsReturn': {
      const own = event.team === hero?.team;
      return [play('heist_return', { own }), own && isHero(event.by) && haptic('success')];
    }
    case 'hsPass':
      return [play('heist_pass', { own: isOurs(event.idx) }), isHero(event.idx) && haptic('medium')];
    case 'hsPassDeny':
      return [isHero(event.idx) && { c: 'ui', key: 'ui_deny' }];
    case 'hsCapture':
      return [play('heist_capture', OWN), haptic(event.team === hero?.team ? 'success' : 'heavy')];
    case 'hsOvertime':
      return [play('heist_overtime', OWN), haptic('heavy')];
    case 'hsSpeed': {
      if (isHero(event.idx)) return [play('heist_speed', OWN)];
      const runner = state.fighters[event.idx];
      // With no hero the distance is infinite, so another fighter's speed pad stays silent.
      return [
        runner && hearingDistance(hero, runner) < HEARING.speedPad && play('heist_speed', placed(runner)),
      ];
    }
    case 'hsHeal':
      // The hero test must come before `due`, which sets the clock: otherwise a foe's heal would
      // use up the half second and mute the hero's.
      return [isHero(event.idx) && due(memory, 'healAt', state.t, GAPS.heal) && play('heal', OWN)];
    default:
      return [];
  }
}

/**
 * Needs a call per frame, not per event, since it compares the state with what `memory` kept from
 * earlier frames.
 */
export function heistDangerCues(state: DuelState, memory: CueState): CueCommand[] {
  const heist = state.rules?.heist;
  const hero = state.fighters[heroRef.i];
  if (heist?.ph !== 'play' || !hero) return [];
  return given([...carrierCues(state, heist, hero, memory), ...returnTicks(state, heist, hero, memory)]);
}

function carrierCues(
  { fighters, t }: DuelState,
  heist: HeistState,
  hero: Fighter,
  memory: CueState,
): MaybeCues {
  // A fighter without an entry in `fs` gives undefined here, which compares as false and so counts
  // as no carrier.
  const carrier = fighters.find(
    ({ alive, team, idx }) => alive && team === hero.team && heist.fs[idx]?.cy >= 0,
  );
  // With a maximum of 1000, health has to be below 350. The clock starts at -9, so the first
  // warning can come right from the start of the match.
  if (!carrier || carrier.hp >= DANGER.healthShare * carrier.max || t - memory.dangerAt < GAPS.danger)
    return [];
  const chased = fighters.some(
    (foe) => foe.alive && foe.team !== hero.team && hearingDistance(carrier, foe) < DANGER.foeWithin,
  );
  if (!chased) return [];
  // Set only once a warning is really given. Set any earlier, a wounded carrier without a foe
  // nearby would use up the gap and the next real chase would go unannounced.
  memory.dangerAt = t;
  return [play('heist_danger', OWN), carrier === hero && haptic('medium')];
}

function returnTicks({ t }: DuelState, heist: HeistState, hero: Fighter, memory: CueState): MaybeCues {
  // The index in `e` serves as the team and as the key in `eggReturns`, so each egg keeps its own
  // progress and clock.
  return heist.e.map((egg, team) => {
    // The remembered entry stays as it is meanwhile; the first frame after the next drop
    // overwrites its progress.
    if (egg.st !== 'dropped') return false;
    const last = memory.eggReturns[team] ?? { p: 0, at: LONG_AGO };
    const rising = egg.rp > last.p + LEAST_RETURN_STEP;
    const ticks = rising && t - last.at > GAPS.returnTick && hearingDistance(hero, egg) < HEARING.returnTick;
    // Progress is stored on every frame, the time only with a tick. An egg that rises steadily and
    // ticks at 10.0 s is silent at 10.3 s and ticks again at 10.6 s.
    memory.eggReturns[team] = { p: egg.rp, at: ticks ? t : last.at };
    return ticks && play('heist_return_tick', placed(egg));
  });
}
