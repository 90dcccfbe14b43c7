// The world of one match: its driver, arena, fighter views and camera, moved and drawn by `frame`.
// The simulation always runs at full speed. Hit-stop and slow motion slow only what is drawn.

import { Frustum, Matrix4, Raycaster, Sphere, Vector2, Vector3 } from 'three';
import { funFlags } from '../../../game/core/flags';
import { type Steps, undoable } from '../../../game/core/steps';
import {
  blankInput,
  type DuelEvent,
  type DuelInput,
  type DuelState,
  type Fighter,
  type Point,
} from '../../../game/sim';
import { distanceBetween } from '../../kit3d/geometry/polygons';
import { CONTROL_FEEL, holdLag, lagBack } from '../../kit3d/page/control-feel';
import { heroRef } from '../../kit3d/page/hero-ref';
import type { Stage } from '../../kit3d/stage';
import { reduceMotionOn } from '../../kit3d/switches';
import { CameraRig } from '../camera/camera-rig';
import { FAIR_VIEW_MARGIN, inView, playView } from '../camera/view-size';
import type { FighterView } from '../fighters/fighter-view';
import { leanAwayFrom } from '../fighters/lean';
import {
  type ActionGate,
  angleTo,
  dashedSince,
  firedSince,
  gateSnapshot,
  groundHit,
} from '../input/aim-helpers';
import { blankControls, type ControlRecord, type OneShot } from '../input/input-reader';
import { type ArenaLook, arenaGrade, arenaLook } from '../looks';
import { type ArenaBuilder, type ArenaFighter, arenaSteps, modePropsKind } from '../scene';
import { CameraDirector } from './camera-director';
import { fighterViewSteps } from './fighter-views';
import { LocalMatch } from './local-match';
import type { MatchDriver } from './match-driver';
import { fairViewOn, type WorldOptions } from './match-options';

/**
 * Builds a match's world in resumable steps and then drives it frame by frame. A frame steps the
 * match, hands out its events, poses the fighters, moves the camera, updates the arena and draws,
 * in that order, because later stages read what earlier ones left. The match and the camera take
 * the real frame time, while view time, poses and screen effects take the slowed one. Controls and
 * one-shot presses come in from outside before the frame, and hooks report back during it. The
 * hero's index lives in the shared heroRef, which is set before anything is built.
 */
interface WorldHooks {
  /** After a frame in which the simulation stepped: what the hero did in it. */
  onTick?(done: { fired: boolean; dashed: boolean }): void;
  onEvents?(events: readonly DuelEvent[]): void;
  /** Just before drawing, with the slowed frame time. */
  onFrame?(dt: number): void;
}

export interface ScreenPoint extends Point {
  /** In front of the camera. */
  ok: boolean;
}

const GATE_SHAKE = { within: 800, pixels: 0.12 } as const;
/**
 * The sphere has 4 fighter radii but at least 260 units: a fighter of radius 30 gets 260, not 120.
 */
const FAR_SPHERE = { radii: 4, least: 260 } as const;
const SCREEN_EFFECTS = { blurDecay: 5, fringeDecay: 9, centreHeight: 40, hurtBelow: 0.45 } as const;
/** The point that walls must not hide, in fighter radii above the ground. */
const SIGHT_HEIGHT = 1.2;
const CALM_BELOW_SPEED = 0.5;

/**
 * Shared by the methods below to avoid new objects in each frame. A value left here lasts only
 * until the next method that uses the same member, so it must not be kept across calls.
 */
const scratch = { point: new Vector3(), pointer: new Vector2(), matrix: new Matrix4(), sphere: new Sphere() };

interface WorldParts {
  match: MatchDriver;
  arena: ArenaBuilder;
  /** By fighter index. */
  views: readonly FighterView[];
}

/** So that the page can draw while the world is built. What is given up leaves nothing behind. */
export function* worldSteps(options: WorldOptions, stage: Stage): Steps<Game3d> {
  const { net, built, request } = options;
  // Set before the first pause, because the fighter views and the hero getter look the hero up
  // through this index.
  heroRef.i = net?.heroSlot() ?? 0;
  const match = net?.remote ?? localMatch(options);
  const { state } = match;
  yield;
  const look = arenaLook(built.biome);
  stage.setBiome(look, arenaGrade(look.id));
  const kind = modePropsKind(state, built.mode);
  const arena = yield* arenaSteps(stage.scene, state, look, built.biome, stage.quality, kind);
  const views: FighterView[] = [];
  // The arena is complete by now, so giving up during the views has to dispose of it together with
  // the views made so far.
  yield* undoable(fighterViewSteps(stage, state.fighters, request, views), () => {
    for (const part of [arena, ...views]) part.dispose();
  });
  return new Game3d(options, stage, { match, arena, views });
}

/**
 * Takes over the arena and views it is given and disposes of them, but only borrows the stage. The
 * owner writes the controls, calls frame once per drawn frame and calls dispose at the end.
 */
export class Game3d {
  readonly match: MatchDriver;
  readonly look: ArenaLook;
  readonly world: ArenaBuilder;
  readonly views: readonly FighterView[];
  readonly rig: CameraRig;
  readonly crisp = funFlags.on('crispCtl3d');
  /** In a competitive match nothing is drawn beyond what a phone shows. */
  readonly fairOn: boolean;
  /** By fighter index: inside the fair view in this frame. Empty while that is off. */
  readonly fairVis: boolean[] = [];

  // Written from outside before each frame.
  readonly controls: ControlRecord & { clone?: boolean } = blankControls();
  /**
   * Presses that only the first step of a frame may see. The world just passes the list on;
   * filling and emptying it is left to its owner.
   */
  readonly oneShots: OneShot[] = [];
  hooks: WorldHooks = {};
  paused = false;
  /** The view's time scale. */
  slow = 1;
  dim = 0;
  /** Radial blur and colour fringes: raised by big moments, they fade here. */
  fxBlur = 0;
  fxFringes = 0;

  /** View time in seconds. */
  t = 0;
  /** Seconds by which drawn positions trail while the view is slowed. */
  lag = 0;

  private readonly holdOn = funFlags.on('slickHold3d');
  private readonly director = new CameraDirector();
  private readonly input = blankInput();
  private readonly gate: ActionGate = { cooldown: 0, ammo: 0, dashCd: 0, dashT: 0 };
  private readonly heldBack: Point[];
  private readonly summaries: ArenaFighter[];
  private readonly sightTargets = [new Vector3()];
  private readonly frustum = new Frustum();
  private readonly ray = new Raycaster();
  private readonly offVariant: () => void;

  constructor(
    readonly options: WorldOptions,
    readonly stage: Stage,
    { match, arena, views }: WorldParts,
  ) {
    const { state } = match;
    this.match = match;
    this.world = arena;
    this.look = arena.site.look;
    this.views = views;
    this.fairOn = fairViewOn(options);
    stage.setRimMap(state.W, state.H);
    // The stage outlives the match, so the function returned here is kept for dispose to withdraw
    // the variant.
    this.offVariant = stage.addVariant(() => this.world.fadeVariant());
    this.world.startShadowProxies();
    // One record per slot, so that asking for one fighter's drawn place does not overwrite
    // another's.
    this.heldBack = state.fighters.map(() => ({ x: 0, y: 0 }));
    this.summaries = state.fighters.map((fighter) => summarise(fighter));
    // Has to come after the match is assigned, because makeRig reads the hero through it.
    this.rig = this.makeRig(state);
  }

  get state(): DuelState {
    return this.match.state;
  }

  get heroIdx(): number {
    return heroRef.i;
  }

  get hero(): Fighter {
    return this.match.state.fighters[heroRef.i];
  }

  frame(frameTime: number): void {
    // With slow at 0.25, a frame of 0.016 s moves the view on by 0.004 s, while the match still
    // receives the full 0.016 s.
    const dt = frameTime * this.slow;
    this.t += dt;
    this.lag = this.holdOn ? holdLag(this.lag, this.slow, frameTime) : 0;
    // Time spent paused is not passed to the match, so there is nothing to catch up on afterwards.
    // Events are still delivered and the picture is still drawn.
    if (!this.paused) this.advance(frameTime);
    // A hook that changes slow here affects view time only from the next frame, as dt is already
    // worked out.
    this.deliverEvents();
    this.stage.calm = this.slow < CALM_BELOW_SPEED || this.paused;
    this.updateViews(dt);
    // Follows updateViews, which fills the fairVis that the director reads, and precedes the arena
    // and the drawing, which use the moved camera.
    const focus = this.director.direct(this, frameTime);
    this.stage.follow(this.rig.target);
    this.updateArena(frameTime);
    this.hooks.onFrame?.(dt);
    this.render(focus, dt);
  }

  /** Where the fighter is drawn. The record is reused: copy what you keep. */
  shownPlace(slot: number): Readonly<Point> {
    const position = this.match.pos(slot);
    if (!this.holdOn) return position;
    // With crisp controls the hero never trails the stick, not even in slow motion.
    const lag = Math.max(this.crisp && slot === heroRef.i ? 0 : this.lag, this.views[slot].hLag);
    return lag > 0 ? lagBack(this.heldBack[slot], position, this.state.fighters[slot], lag) : position;
  }

  isAlly(slot: number): boolean {
    // The hero does not count as its own ally. A slot without a fighter yields undefined, which
    // matches no team.
    return slot !== heroRef.i && this.state.fighters[slot]?.team === this.hero.team;
  }

  /** An arena point at a height, in CSS pixels. */
  project(
    x: number,
    y: number,
    height = 0,
    out: ScreenPoint = { x: 0, y: 0, ok: false },
    screen: Pick<Window, 'innerWidth' | 'innerHeight'> = window,
  ): ScreenPoint {
    // Arena y is the scene's z. The projection runs from -1 to 1 with y upwards, so y is flipped
    // for the screen: 0.5 on a window 800 px high gives 200.
    const point = scratch.point.set(x, height, y).project(this.stage.camera);
    out.x = ((point.x + 1) / 2) * screen.innerWidth;
    out.y = ((1 - point.y) / 2) * screen.innerHeight;
    // Points behind the camera come out above 1, and so do those past the far plane. Their x and y
    // are filled in all the same, so callers must check ok.
    out.ok = point.z < 1;
    return out;
  }

  /** Direction and distance from the hero to the ground under a point of the screen. */
  aimFromPointer(x: number, y: number): { angle: number; distance: number } | null {
    if (innerWidth < 1 || innerHeight < 1) return null;
    // Undoes the mapping of project: the left edge becomes -1, the middle 0 and the top edge 1.
    this.ray.setFromCamera(
      scratch.pointer.set((2 * x) / innerWidth - 1, 1 - (2 * y) / innerHeight),
      this.stage.camera,
    );
    const ground = groundHit(this.ray.ray.origin, this.ray.ray.direction);
    if (!ground) return null;
    const { hero } = this;
    // Measured from the hero's place in the simulation, not from where it is drawn.
    return { angle: angleTo(hero.x, hero.y, ground.x, ground.y), distance: distanceBetween(hero, ground) };
  }

  fairSees(x: number, y: number, extra = 0): boolean {
    // With the fair view off, or once the hero has fallen, nothing is held back.
    if (!this.fairOn || !this.hero.alive) return true;
    // Taken from the match and not from shownPlace, so that the lag of slow motion does not shift
    // what may be seen.
    const eye = this.match.pos(heroRef.i);
    const margin = this.state.rules?.heist ? FAIR_VIEW_MARGIN.heist : FAIR_VIEW_MARGIN.usual;
    return inView(x, y, eye, this.rig.yaw, playView(innerWidth, innerHeight), margin + extra);
  }

  /** The stage stays: the page keeps it for the next match. */
  dispose(): void {
    this.hooks = {};
    this.offVariant();
    this.rig.dispose();
    this.world.group.removeFromParent();
    this.world.dispose();
    for (const view of this.views) view.dispose();
  }

  private makeRig(state: DuelState): CameraRig {
    const rig = new CameraRig(this.stage.camera, state.W, state.H);
    if (this.crisp) {
      rig.follow = CONTROL_FEEL.camFollow;
      rig.deadZone = CONTROL_FEEL.deadZone;
      rig.leadRate = CONTROL_FEEL.leadRate;
    }
    rig.closer = funFlags.on('readCam3d');
    rig.aimLeadOn = funFlags.on('aimLead3d');
    rig.target.set(this.hero.x, 0, this.hero.y);
    rig.setArena(state);
    return rig;
  }

  private advance(frameTime: number): void {
    // Must be taken before the match advances: firedSince and dashedSince compare this snapshot
    // with the hero afterwards.
    gateSnapshot(this.hero, this.gate);
    const steps = this.match.advance(
      frameTime,
      this.options.net?.spectator ? null : this.human(),
      this.oneShots,
    );
    // On a fast display many frames run no step, and then onTick stays silent.
    if (steps === 0) return;
    const { gate, hero } = this;
    this.hooks.onTick?.({ fired: firedSince(gate, hero), dashed: dashedSince(gate, hero) });
  }

  /**
   * Rewrites one record and returns it each time, so a caller that keeps it sees the next frame's
   * values. Without an aim from the controls, the hero's present one is repeated.
   */
  private human(): DuelInput {
    const { input, controls } = this;
    input.mx = controls.mx;
    input.my = controls.my;
    input.aim = controls.aim ?? this.hero.aim;
    input.fire = controls.fire;
    input.special = controls.special;
    input.super = controls.super;
    input.dash = controls.dash;
    input.manualAim = controls.manual;
    input.aimDist = controls.aimDist;
    input.clone = Boolean(controls.clone);
    return input;
  }

  private deliverEvents(): void {
    // Draining empties the match's list, so an event is passed on in one frame only.
    const events = this.match.drain();
    if (events.length === 0) return;
    for (const event of events) {
      if (event.type === 'mf' || event.type === 'wallBreak' || event.type === 'mutWave')
        this.world.onEvent(event);
      const gateSlams = event.type === 'mf' && event.k === 'gateClose';
      if (gateSlams && distanceBetween(event, this.hero) < GATE_SHAKE.within)
        this.rig.shake(GATE_SHAKE.pixels);
    }
    this.hooks.onEvents?.(events);
  }

  private updateViews(dt: number): void {
    const { camera, sun, sunDir } = this.stage;
    // The camera has not moved yet in this frame, so this is the view it was left with by the last
    // one. The generous spheres of onScreen leave room for the difference.
    this.frustum.setFromProjectionMatrix(
      scratch.matrix.multiplyMatrices(camera.projectionMatrix, camera.matrixWorldInverse),
    );
    // The sun's direction as the camera sees it. This is scratch.point itself, so nothing in the
    // loop below may write to that vector.
    const light = scratch.point.copy(sunDir).transformDirection(camera.matrixWorldInverse);
    leanAwayFrom(camera);
    for (let slot = 0; slot < this.views.length; slot++) {
      const view = this.views[slot];
      const fighter = this.state.fighters[slot];
      // The hero and fallen fighters are exempt, so neither distance nor the fair view ever hides
      // them here.
      const mayBeUnseen = fighter.alive && slot !== heroRef.i;
      view.setLight(light, sun.color);
      view.far = mayBeUnseen && !this.onScreen(fighter);
      view.spotted = this.hero.alive && this.hero.revealBushT > 0;
      view.update(fighter, this.shownPlace(slot), this.t, dt);
      if (!this.fairOn) continue;
      // The radius widens the margin, so that a fighter is judged by its edge and not by its
      // centre alone.
      this.fairVis[slot] = !mayBeUnseen || this.fairSees(fighter.x, fighter.y, fighter.r);
      // Comes after view.update, so that nothing the view sets there can bring the fighter back.
      if (!this.fairVis[slot]) view.root.visible = false;
    }
  }

  private onScreen({ x, y, r }: Fighter): boolean {
    scratch.sphere.center.set(x, r, y);
    scratch.sphere.radius = Math.max(FAR_SPHERE.radii * r, FAR_SPHERE.least);
    return this.frustum.intersectsSphere(scratch.sphere);
  }

  private updateArena(frameTime: number): void {
    const { hero, state, stage, world } = this;
    this.sightTargets[0].set(hero.x, SIGHT_HEIGHT * hero.r, hero.y);
    world.occlusion(stage.camera, this.sightTargets, frameTime, hero.alive ? 1 : 0);
    // Refills the records made in the constructor, so the arena gets current values without new
    // objects.
    for (let slot = 0; slot < this.summaries.length; slot++)
      summarise(state.fighters[slot], this.summaries[slot]);
    world.update(this.t, this.summaries, state.ring, stage.sun);
  }

  private render(focus: Readonly<Point>, dt: number): void {
    const { stage, hero } = this;
    // Fades by elapsed view time, whatever the frame rate: after 0.2 s the blur is down to about
    // 37 %. In slow motion it lingers accordingly.
    this.fxBlur *= Math.exp(-SCREEN_EFFECTS.blurDecay * dt);
    this.fxFringes *= Math.exp(-SCREEN_EFFECTS.fringeDecay * dt);
    const plain = stage.quality === 'low' || stage.calmFx || reduceMotionOn();
    stage.fxBlur = plain ? 0 : this.fxBlur;
    stage.fxFringes = plain ? 0 : this.fxFringes;
    // The centre is the point that the camera follows, which is another fighter while a fallen
    // hero watches.
    const centre = scratch.point.set(focus.x, SCREEN_EFFECTS.centreHeight, focus.y).project(stage.camera);
    // Turns -1 to 1 into 0 to 1. Unlike in project, y is not flipped, so 0 is the bottom edge.
    stage.fxCentre.set(centre.x / 2 + 0.5, centre.y / 2 + 0.5);
    // Zero down to 45 % health, then rising: 20 % gives (0.45 - 0.2) * 2 = 0.5, and it stays below
    // 0.9 while any health is left.
    const hurt = hero.alive ? Math.max(0, (SCREEN_EFFECTS.hurtBelow - hero.hp / hero.max) * 2) : 0;
    stage.render(this.t, hurt, this.dim);
  }
}

function localMatch({ built, request }: WorldOptions): LocalMatch {
  const match = new LocalMatch(built.opts);
  // A refused state leaves the match as it was created, so play goes on from the start instead of
  // failing.
  if (request.resume && !match.resume(request.resume))
    console.warn('[3d] resume state did not fit: fresh match');
  return match;
}

/** What the arena needs of a fighter: bushes part for it, water ripples around it. */
function summarise(
  fighter: Fighter,
  out: ArenaFighter = { x: 0, y: 0, r: 0, vx: 0, vy: 0, alive: false, team: 0, hidden: false, reveal: false },
): ArenaFighter {
  out.x = fighter.x;
  out.y = fighter.y;
  out.r = fighter.r;
  out.vx = fighter.vx;
  out.vy = fighter.vy;
  out.alive = fighter.alive;
  out.team = fighter.team;
  out.hidden = fighter.hidden;
  out.reveal = fighter.revealBushT > 0;
  return out;
}
