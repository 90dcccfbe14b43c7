// The objectives of the modes on the arena floor, and the list of them that the edge arrow points at.
import { Group, type Object3D } from 'three';
import { clamp01 } from '../../../../game/core/numbers';
import type { DuelEvent, DuelEventOf, DuelState, Point } from '../../../../game/sim';
import { disposeTree } from '../../../kit3d/models/resources';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { isCache, isStandingCrate } from '../../crates/crate-state';
import type { VfxSystem } from '../../effects';
import { flare } from '../feedback/flourishes';
import { FloorMarks } from '../marks/floor-marks';
import { LightShapes } from '../marks/light-shapes';
import { type MatchTextKey, matchText } from '../texts';
import { HeistView } from './heist-view';
import { drawBushWiggles, drawElementStrips, drawLivingArena } from './terrain-marks';
import { TutorialMarks } from './tutorial-marks';

export interface ObjectiveMarker extends Point {
  col: string;
  label: string;
}

/** A spot where a cache will drop, with the match times of its announcement and its drop. */
interface CacheBeacon extends Point {
  /**
   * Both in match seconds, like `state.t`, and not in the clock that drives the animations.
   */
  born: number;
  spawn: number;
}

const GOLD = 0xffd34d;
/**
 * Stands in when the pacing state holds no drop time for the announced cache.
 */
const USUAL_WARNING_SECONDS = 3;
const INKED = { ink: 0.4 } as const;

/**
 * It serves as the stage for the heist and tutorial views: they get `this`, and draw into its
 * marks, beams and marker list. Events add and remove beacons; `update` then redraws everything
 * from the state.
 */
export class ObjectiveMarkers {
  /** Refilled by every `update`. */
  readonly markers: ObjectiveMarker[] = [];
  /**
   * Has to stay above `marks` and `beams`, whose initialisers already use it; fields are set up in
   * the order written.
   */
  readonly group = new Group();
  readonly marks = new FloorMarks(this.group, 192, 2);
  readonly beams = LightShapes.beams(this.group, 8);
  /**
   * Keyed by the `k` that an announcement shares with its drop. A beacon stays until the drop with
   * the same key arrives, even if its time has run out.
   */
  private readonly beacons = new Map<number, CacheBeacon>();
  private readonly heist: HeistView | undefined;
  private readonly tutorial: TutorialMarks | undefined;

  constructor(
    scene: Object3D,
    { rules, arenaKind }: DuelState,
    readonly vfx: VfxSystem,
  ) {
    this.group.name = 'objectives';
    scene.add(this.group);
    // The views are made only for rules present at the start of the match; a rule that turned up
    // later would have no view and draw nothing.
    if (rules?.heist) this.heist = new HeistView(this, arenaKind);
    if (rules?.tutorial) this.tutorial = new TutorialMarks(this);
  }

  /**
   * Each event goes to the first branch that fits, so the heist view sees only what the four types
   * above it leave over.
   */
  onEvents(events: readonly DuelEvent[], state: DuelState): void {
    for (const event of events) {
      if (event.type === 'objTele') this.addBeacon(event, state);
      else if (event.type === 'objSpawn') this.landCache(event);
      else if (event.type === 'respawn') this.ringAt(state.fighters[event.idx], 10, 130, 0.5, 0x4ade80);
      else if (event.type === 'rally') this.ringAt(event, 20, 260, 0.7, 0xc084fc);
      else if (state.rules?.heist) this.heist?.onEvent(event, state, state.rules.heist);
    }
  }

  update(state: DuelState, clock: number): void {
    const { rules, elemZones, fighters, t } = state;
    const hero = fighters[heroRef.i];
    // Swings between 0 and 1, and is shared so that beacons, eggs and pads breathe together.
    const pulse = 0.5 + 0.5 * Math.sin(5 * clock);
    // Emptied in place and not replaced, so whoever holds the array keeps seeing the current
    // markers. It must happen before the first view calls `point`.
    this.markers.length = 0;
    if (elemZones) drawElementStrips(this.marks, state, elemZones);
    if (rules?.livingArena) drawLivingArena(this.marks, state, rules.livingArena, clock);
    if (rules?.bushWiggle) drawBushWiggles(this.marks, state, rules.bushWiggle, clock);
    if (rules?.tutorial) this.tutorial?.update(state, rules.tutorial, hero, clock);
    if (rules?.heist) this.heist?.update(state, rules.heist, hero.team, clock, pulse);
    for (const beacon of this.beacons.values()) this.drawBeacon(beacon, t, pulse);

    for (const crate of state.arena.obstacles) {
      if (!isStandingCrate(crate)) continue;
      // Rally is tested first, so a crate that is both gets one marker, as a rally.
      if (crate.rally) this.point(crate, '#c084fc', 'mark.rally');
      else if (isCache(crate)) this.point(crate, '#ffd34d', 'mark.cache');
    }
    const santa = rules?.santa && fighters[rules.santa.idx];
    // A player who is Santa gets no arrow to himself.
    if (santa?.alive && santa !== hero) this.point(santa, '#ff5a5a', 'mark.santa');
    // The commits come last, after the views and beacons have added their shapes for this frame.
    this.marks.commit();
    this.beams.commit(clock);
  }

  point({ x, y }: Point, col: string, label: MatchTextKey): void {
    this.markers.push({ x, y, col, label: matchText(label) });
  }

  /** Nothing for an event that names what does not exist. */
  ringAt(at: Point | undefined, from: number, to: number, life: number, colour: number): void {
    if (at) this.vfx.ring(at.x, at.y, from, to, life, colour, 0.85);
  }

  /**
   * `removeFromParent` returns the group itself, so the whole tree is detached and then disposed
   * of. The eggs and the tutorial's pointer hang in it too and go along.
   */
  dispose(): void {
    disposeTree(this.group.removeFromParent());
  }

  /**
   * A second announcement with the same key replaces the first and starts its disc anew. The ring
   * runs inwards, from 200 to 30, to draw the eye to the spot.
   */
  private addBeacon(event: DuelEventOf<'objTele'>, { t, pacing }: DuelState): void {
    const { k, x, y } = event;
    this.beacons.set(k, { x, y, born: t, spawn: pacing?.objs[k]?.spawn ?? t + USUAL_WARNING_SECONDS });
    this.ringAt(event, 200, 30, 0.9, GOLD);
  }

  private landCache(event: DuelEventOf<'objSpawn'>): void {
    this.beacons.delete(event.k);
    this.ringAt(event, 20, 220, 0.6, GOLD);
    flare(this.vfx, event, { height: 40, life: 0.5, from: 40, to: 240, colour: GOLD });
  }

  /** Its disc fills up until the cache drops. */
  private drawBeacon(beacon: CacheBeacon, time: number, pulse: number): void {
    const { x, y, born, spawn } = beacon;
    // With a warning of 3 seconds, 1.5 seconds in gives 0.5 and a disc of radius 34.5. The lower
    // limit of 0.1 keeps a drop due at once from dividing by zero, and the clamp holds a late one
    // at full.
    const progress = clamp01((time - born) / Math.max(0.1, spawn - born));
    this.marks
      .pen(GOLD, INKED)
      .disc(x, y, 60 * (0.15 + 0.85 * progress), 0.4)
      .ring(x, y, 72 * (1 + 0.12 * pulse), 10, 0.85);
    this.beams.add(x, y, 0, 24, 520, GOLD, 0.14 + 0.12 * pulse);
    this.point(beacon, '#ffd34d', 'mark.cache');
  }
}
