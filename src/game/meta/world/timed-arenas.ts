// The four arenas in which everything must be picked up against the clock. A win pays, and closes its arena for
// three hours; a loss costs nothing.
import { between, type Random } from '../../core/chance';
import { HOUR_MS, MINUTE_MS } from '../../core/time-units';
import { grant } from '../../rules/economy';
import { type Refusal, refuse } from '../collection/outcome';
import type { CreatureRecord, Reward, SaveRecord } from '../save-record';
import type { EventId } from './events';
import {
  anySpot,
  distance,
  drawUntilFree,
  exploreMe,
  type Field,
  isNearAny,
  type Obstacle,
  type PickupKind,
  type Spot,
} from './field';
import { settled } from './reach';

/**
 * Since TIMED_ARENAS is a Record over this type, a new event id fails to compile until it is given
 * an arena or excluded here.
 */
export type ArenaId = Exclude<EventId, 'mutationshow'>;

interface TimedArena {
  /**
   * Also the exact number of pickups that arenaField lays out, so none can be spared and each must
   * be reachable.
   */
  goal: number;
  seconds: number;
  pickup: PickupKind;
  /** What floats up from a pickup. */
  float: { txt: string; color: string };
  obstacle: string;
  ground: string;
  reward: Reward;
  /** The save's field for the moment of the last win. */
  wonAt: 'crystalCaveAt' | `event_${Exclude<ArenaId, 'crystalcave'>}_at`;
}

export const TIMED_ARENAS: Readonly<Record<ArenaId, TimedArena>> = {
  crystalcave: {
    goal: 10,
    seconds: 20,
    pickup: 'gem',
    float: { txt: '+1', color: '#c084fc' },
    obstacle: 'crystal',
    ground: '#241433',
    reward: { gems: 100 },
    wonAt: 'crystalCaveAt',
  },
  coinrush: {
    goal: 15,
    seconds: 25,
    pickup: 'coin',
    float: { txt: 'C', color: '#fbbf24' },
    obstacle: 'rock',
    ground: '#1a1a00',
    reward: { coins: 600 },
    wonAt: 'event_coinrush_at',
  },
  dnalab: {
    goal: 8,
    seconds: 22,
    pickup: 'dna',
    float: { txt: 'D', color: '#86efac' },
    obstacle: 'tree',
    ground: '#001a12',
    reward: { dna: 50 },
    wonAt: 'event_dnalab_at',
  },
  speedtrial: {
    goal: 12,
    seconds: 18,
    pickup: 'gem',
    float: { txt: 'G', color: '#c084fc' },
    obstacle: 'rock',
    ground: '#100a1a',
    reward: { gems: 40, coins: 200 },
    wonAt: 'event_speedtrial_at',
  },
};

const COOLDOWN_MS = 3 * HOUR_MS;
const SIDE = 1300;
const CENTRE: Spot = { x: SIDE / 2, y: SIDE / 2 };
/**
 * The same for every lead: the fast and slow types of the regions play no part here.
 */
const SPEED = 205;
const OBSTACLES = { tries: 11, margin: 120, clear: 120, smallest: 24, largest: 54 };
const DECORATIONS = { count: 46, margin: 40, smallest: 12, largest: 28 };
const PICKUPS = { margin: 110, clear: 110, gap: 30, draws: 40, drawsInCave: 10, r: 20 };

/** Rounded up; 0 when the arena is open. */
export function rechargeMinutes(save: SaveRecord, id: ArenaId, now: number): number {
  // An arena never won counts as won at time 0, which lies far more than three hours back, so it
  // is open. After a win 50.5 minutes ago, 129.5 minutes remain and 130 is returned.
  const since = now - (save[TIMED_ARENAS[id].wonAt] ?? 0);
  return Math.max(0, Math.ceil((COOLDOWN_MS - since) / MINUTE_MS));
}

/** Refused when the same arena was won meanwhile, as in another tab. */
export function winArena(save: SaveRecord, id: ArenaId, now: number): { ok: true } | Refusal<'recharging'> {
  // Any remaining fraction of a minute rounds up to 1 and refuses. A refusal leaves the save
  // untouched, so one win cannot pay twice.
  if (rechargeMinutes(save, id, now) > 0) return refuse('recharging');
  const { wonAt, reward } = TIMED_ARENAS[id];
  save[wonAt] = now;
  grant(save, reward);
  return { ok: true };
}

export function arenaField(id: ArenaId, lead: Pick<CreatureRecord, 'sp' | 'stage'>, chance: Random): Field {
  const { goal, pickup, obstacle } = TIMED_ARENAS[id];
  const obstacles = rollObstacles(obstacle, chance);
  const decos = Array.from({ length: DECORATIONS.count }, (_, seed) => ({
    ...anySpot(chance, SIDE, DECORATIONS.margin),
    r: between(chance, DECORATIONS.smallest, DECORATIONS.largest),
    seed,
  }));
  // The cave's gems may nestle against its crystals.
  const [avoided, draws] = id === 'crystalcave' ? [[], PICKUPS.drawsInCave] : [obstacles, PICKUPS.draws];
  // With `avoided` empty, the distance from the start is the only rule in the cave, and a gem may
  // land beneath a crystal; `settled` then moves it if it is out of reach there.
  const isRefused = (spot: Spot) =>
    distance(spot, CENTRE) < PICKUPS.clear || isNearAny(spot, avoided, PICKUPS.gap);
  // Pickups are not kept apart from one another. Two that overlap still count as two, because a
  // step of the walk collects every one within reach.
  const chests = Array.from({ length: goal }, () => ({
    ...drawUntilFree(draws, () => anySpot(chance, SIDE, PICKUPS.margin), isRefused),
    r: PICKUPS.r,
    kind: pickup,
    taken: false,
  }));
  // Moves pickups but never drops one, so the field still holds `goal` of them.
  return settled({
    W: SIDE,
    H: SIDE,
    me: exploreMe(lead, SIDE, SPEED),
    obstacles,
    decos,
    chests,
    roamers: [],
  });
}

/**
 * A try too near the start is dropped, not drawn again, so a field has at most 11 obstacles and
 * often may have fewer. They may overlap, being all of one kind.
 */
function rollObstacles(kind: string, chance: Random): Obstacle[] {
  const placed: Obstacle[] = [];
  for (let tried = 0; tried < OBSTACLES.tries; tried++) {
    const spot = anySpot(chance, SIDE, OBSTACLES.margin);
    if (distance(spot, CENTRE) < OBSTACLES.clear) continue;
    placed.push({ ...spot, r: between(chance, OBSTACLES.smallest, OBSTACLES.largest), kind });
  }
  return placed;
}
