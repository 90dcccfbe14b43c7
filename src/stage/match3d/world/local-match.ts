// A match played on this device: fixed simulation steps out of uneven frames, with the player in slot 0.
import { isRecord } from '../../../game/core/records';
import {
  blankInput,
  createDuel,
  type DuelEvent,
  type DuelInput,
  type DuelOptions,
  type DuelState,
  FIXED_DT,
  type Fighter,
  type Point,
  resolveObstacleCollision,
  step,
} from '../../../game/sim';
import { validHandoffState } from '../../../game/wire/match-handoff';
import type { OneShot } from '../input/input-reader';
import { HeroGlide } from './hero-glide';
import { type MatchDriver, NO_EVENTS } from './match-driver';

const LONGEST_ADVANCE = 0.25;
const HERO = 0;

export class LocalMatch implements MatchDriver {
  state: DuelState;
  /** Seconds received but not yet stepped. */
  unsteppedSeconds = 0;
  private inputs: DuelInput[];
  private events: DuelEvent[] = [];
  /** Each fighter's drawn position is worked out once per advance, however often it is asked for. */
  private readonly drawn: (Point & { advance: number })[] = [];
  private advances = 0;
  private glide = new HeroGlide();

  constructor(options: DuelOptions) {
    this.state = createDuel(options);
    this.inputs = this.state.fighters.map(() => blankInput());
  }

  get lead(): number {
    return Math.min(this.unsteppedSeconds, FIXED_DT);
  }

  /** Presses named in `oneShots` reach only the first step. */
  advance(dt: number, input: DuelInput | null, oneShots: readonly OneShot[] = []): number {
    const seconds = Math.min(dt, LONGEST_ADVANCE);
    const hero = this.state.fighters[HERO];
    this.unsteppedSeconds += seconds;
    this.advances++;
    let steps = 0;
    for (; this.unsteppedSeconds >= FIXED_DT; this.unsteppedSeconds -= FIXED_DT, steps++) {
      if (input) this.inputs[HERO] = steps === 0 ? input : without(input, oneShots);
      // A finished match keeps the events of its last step: pass them on only once.
      const wasOver = this.state.over;
      const before = { x: hero.x, y: hero.y };
      step(this.state, this.inputs);
      this.glide.noteStep(before, hero);
      if (!wasOver) this.events.push(...this.state.events);
    }
    this.glide.follow(this.ahead(hero), seconds);
    return steps;
  }

  drain(): readonly DuelEvent[] {
    return this.events.length > 0 ? this.events.splice(0) : NO_EVENTS;
  }

  /** Drawn ahead along its velocity rather than behind between two steps: the controls answer a step sooner. */
  pos(slot: number): Readonly<Point> {
    this.drawn[slot] ??= { x: 0, y: 0, advance: -1 };
    const drawn = this.drawn[slot];
    const fighter = this.state.fighters[slot];
    const { place } = this.glide;
    const glides = slot === HERO && Number.isFinite(place.x);
    if (!fighter.alive || !(glides || fighter.vx || fighter.vy)) return fighter;
    if (drawn.advance !== this.advances) {
      const { x, y } = glides ? this.outOfWalls(fighter, place.x, place.y) : this.ahead(fighter);
      drawn.x = x;
      drawn.y = y;
      drawn.advance = this.advances;
    }
    return drawn;
  }

  /** Takes over the state of a hand-off. One that does not fit this match changes nothing. */
  resume(text: string): boolean {
    const saved = parsedOrNull(text);
    if (!validHandoffState(saved) || saved.fighters.length !== this.state.fighters.length) return false;
    if (!Array.isArray(saved.arena?.obstacles)) return false;
    carryHiddenFields(this.state.fighters, saved.fighters);
    carryHiddenFields(this.state.arena.obstacles, saved.arena.obstacles);
    this.state = saved;
    this.inputs = saved.fighters.map(() => blankInput());
    this.unsteppedSeconds = 0;
    this.events = [];
    this.advances++;
    this.glide = new HeroGlide();
    return true;
  }

  private ahead(fighter: Fighter): Point {
    const { lead } = this;
    return this.outOfWalls(fighter, fighter.x + fighter.vx * lead, fighter.y + fighter.vy * lead);
  }

  private outOfWalls({ r, type, phaseT, flyT }: Fighter, x: number, y: number): Point {
    return resolveObstacleCollision(this.state, x, y, r, type, phaseT > 0 || flyT > 0);
  }
}

function without(input: DuelInput, presses: readonly OneShot[]): DuelInput {
  const rest = { ...input };
  for (const name of presses) rest[name] = false;
  return rest;
}

function parsedOrNull(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** JSON leaves out what is not enumerable, such as the outlines that walls are drawn with. */
function carryHiddenFields(fresh: readonly object[], saved: readonly unknown[]): void {
  fresh.forEach((source, index) => {
    const target = saved[index];
    if (!isRecord(target)) return;
    for (const [name, field] of Object.entries(Object.getOwnPropertyDescriptors(source))) {
      if (!field.enumerable && !(name in target)) Object.defineProperty(target, name, field);
    }
  });
}
