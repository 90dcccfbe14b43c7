// Gates that close and open by the clock. A gate never closes on a fighter.
import type { GateSchedule } from '../../../arenas';
import { distanceToOutline, insidePolygon } from '../../../arenas/geometry';
import { wholePoint } from '../../rounding';
import type { ArenaObstacle, DuelState, MapFeaturesState } from '../../types';

/**
 * Decides from the match time alone which gates should be shut or warned of, and then moves the
 * real gates towards that. gatesWanted keeps no state, so a given time gives the same answer
 * whenever it is asked. workGates holds each gate's state in `st` and switches its wall in the
 * arena through `broken`; the two must change together.
 */
interface WantedGates {
  shut: readonly string[];
  warn: readonly string[];
}

export const GATE = { open: 0, warning: 1, closed: 2 } as const;

const NONE: WantedGates = { shut: [], warn: [] };
const CLEARANCE = 10;

/** The ids of the gates that should be shut, and warned of, at that match time. */
export function gatesWanted(schedule: GateSchedule | null, time: number): WantedGates {
  if (!schedule) return NONE;
  // With a grace of 20 and a period of 10, time 47 gives 27 s since the start, turn 2 and phase 7.
  const since = time - schedule.grace;
  const turn = Math.floor(since / schedule.period);
  const phase = since - turn * schedule.period;
  if (schedule.mode === 'alternate') {
    const { groups, period, warn } = schedule;
    // Returning here keeps a negative turn away from the index below. The first group is warned of
    // in the last `warn` seconds of the grace.
    if (since < 0) return since < -warn ? NONE : { shut: [], warn: groups[0] };
    // One group is shut at a time, and the next is warned of at the end of the period. With two
    // groups, turn 3 shuts the second and then warns of the first.
    return {
      shut: groups[turn % groups.length],
      warn: phase >= period - warn ? groups[(turn + 1) % groups.length] : [],
    };
  }
  // Here each period has a warning, a closed time and a rest. With a warning of 3, a closed time
  // of 5 and a period of 10, the gate is shut from phase 3 up to 8.
  if (since < 0 || phase >= schedule.warn + schedule.closed) return NONE;
  const gate = [schedule.order[turn % schedule.order.length]];
  return phase < schedule.warn ? { shut: [], warn: gate } : { shut: gate, warn: [] };
}

export function workGates(state: DuelState, config: MapFeaturesState): void {
  const { shut, warn } = gatesWanted(config.F.sched, state.t);
  config.gates.forEach((gate, index) => {
    const wall = state.arena.obstacles[gate.oi];
    const tell = (k: 'gateWarn' | 'gateClose' | 'gateOpen') =>
      state.events.push({ type: 'mf', k, i: index, ...wholePoint(wall) });
    const shuts = shut.includes(gate.id);
    if (gate.st === GATE.closed) {
      // A closed gate stays as it is while it is wanted shut, without a new check for fighters.
      if (shuts) return;
      wall.broken = true;
      tell('gateOpen');
    } else if (shuts && !isOccupied(state, wall)) {
      gate.st = GATE.closed;
      wall.broken = false;
      tell('gateClose');
      return;
    }
    // `shuts` still holds here only when a fighter stands in the way. The gate then stays at
    // warning, and closes in the first step that finds it free while it is still wanted shut.
    const warns = shuts || warn.includes(gate.id);
    if (warns && gate.st !== GATE.warning) tell('gateWarn');
    gate.st = warns ? GATE.warning : GATE.open;
  });
}

function isOccupied(state: DuelState, { poly }: ArenaObstacle): boolean {
  if (!poly) return false;
  // Both tests are needed: in the middle of a wide gate the outline can be further away than the
  // fighter's radius plus 10.
  return state.fighters.some(
    ({ alive, x, y, r }) =>
      alive && (insidePolygon(poly, x, y) || distanceToOutline(poly, x, y) < r + CLEARANCE),
  );
}
