// The match camera. It follows a focus with a dead zone, leans towards movement, aim and threats, tightens in a fight,
// and stands as far back as the view needs. Ground points are the simulation's (x, y); yaw 0 looks towards smaller y.
import { MathUtils, type PerspectiveCamera, Vector2, Vector3 } from 'three';
import { clamp, lerp } from '../../../game/core/numbers';
import type { DuelState, Fighter, Point } from '../../../game/sim';
import { rateFrom60, smoothK } from '../../kit3d/rates';
import { pondWallMap } from '../scene';
import { BoomLift } from './boom-lift';
import { fitDistance } from './fit';
import type { HeistCameraGoal } from './heist-goal';
import { CameraImpulses, unitsPerPixel } from './impulses';
import { closerFactor, overviewZoom, playView, type ViewSize } from './view-size';

type Threat = Pick<Fighter, 'x' | 'y' | 'superWindupT' | 'superActiveT'>;

const PRESETS = [
  { pitch: 62, distance: 1 },
  { pitch: 70, distance: 1.02 },
  { pitch: 56, distance: 1 },
] as const;
const FIGHT_ZOOM = {
  tightAt: 460,
  openAt: 1100,
  /**
   * The closer view opens as far as `widest` for the nearest foe and for the others, though never beyond the standard one.
   * From which distance to which each is let out of sight bit by bit.
   */
  nearest: { inSight: [620, 780], widest: 1.9 },
  other: { inSight: [300, 480], widest: 1.5 },
  tightest: 0.64,
  tightestWhenCloser: 0.88,
} as const;
const FRAMING = { casterRange: 1400, nearestRange: 900, share: 0.18, cap: 140 } as const;
/** With foes in sight the view rests between them and the own fighter. The nearer one is, the more it counts, so that the
 * view glides from one foe to the next; weights that add up to `sureAt` outweigh the wider framing. `bodies` is how far up
 * the screen from the feet the middle of a fighter and its name is. */
const FIGHT_FRAMING = { range: 780, share: 0.5, cap: 200, sureAt: 0.01, bodies: 30 } as const;
const LOOK_AHEAD = { pixels: 40, reducedPixels: 14, firstFrameUnits: 60, aimUnits: 60 } as const;
const RATES = {
  fightZoom: 1.2,
  fightOpening: 7,
  framing: rateFrom60(0.06),
  lead: 4,
  spectate: 3,
  heistZoom: 3,
  closeIn: 5,
} as const;
const DOLLY = { closer: 0.04, lowerDegrees: 2, lowest: 1.2 } as const;
const DISTANCE = { floor: 0.9, beforeFirstFrame: 1400 } as const;
const BLOCKING_RADIUS = 40;
/** How far the view may reach past the arena's edges, as shares of its size, so that nobody beside a wall stands at the
 * screen's own edge, beneath the HUD or the thumbs. */
const BEYOND_WALLS = { side: 0.14, upper: 0.16, lower: { sideways: 0.2, upright: 0.27 } } as const;
/** How far from the middle of the screen to its edges a fighter's feet may be, so that the HUD and the thumbs hide nothing
 * of it. */
const CLEAR_VIEW = {
  sideways: { across: 0.5, up: 0.36, down: 0.62 },
  upright: { across: 0.64, up: 0.6, down: 0.5 },
} as const;
/** The own fighter moves away from where the view leans; by no more than these shares of it, or the HUD hides its name, or
 * the screen's edge a part of it. */
const FARTHEST_LEAN = { down: 0.35, up: 0.36, aside: 0.32 } as const;
/** What a fighter and its name take up above its feet, in arena units along the ground. */
const FIGHTER_HEIGHT = 95;
const REDUCED_HEIST_ZOOM = 0.4;
const LONGEST_FRAME = 0.1;

export class CameraRig extends CameraImpulses {
  readonly target = new Vector3();
  readonly anchor = new Vector2();
  /** Offset towards the threats. */
  readonly frame = new Vector2();
  /** Radians. */
  yaw = 0;
  /** Extra scale of the view; the intro opens it up to 1. */
  zoom = 1;
  follow = 6;
  deadZone = 28;
  leadRate = 4;
  closer = false;
  aimLeadOn = false;
  /** World angle and strength while the player aims. */
  aimDir: { angle: number; strength: number } | null = null;
  fightZoomGoal = 1;
  /** What the last frame used. `halfW` also tells the sound bank how far the player sees. */
  readonly dbg = {
    pts: [] as Threat[],
    dist: 0,
    pitch: 0,
    lift: 0,
    fit: 0,
    halfW: 900,
    view: { w: 0, h: 0 },
  };

  private readonly baseFov: number;
  private readonly frameGoal = new Vector2();
  private readonly look = new Vector2();
  private readonly aimLook = new Vector2();
  private readonly wanted = new Vector2();
  private readonly fitCentre = new Vector2();
  private readonly lookPoint = new Vector2();
  /** Where it would look in an arena without walls. */
  private readonly openPoint = new Vector2();
  private readonly scratch = new Vector2();
  private readonly onScreen = new Vector3();
  private boom = new BoomLift();
  private preset = 0;
  private anchored = false;
  private watched: readonly Point[] | null = null;
  private lead: Point | null = null;
  private leadShare = 0;
  private focusShare = 0;
  private fightZoom = 1;
  /** What the closer view leaves of the standard one. */
  private closerBy = 1;
  private heistZoomGoal = 1;
  private heistZoom = 1;
  private shownDistance = 0;

  constructor(
    readonly cam: PerspectiveCamera,
    readonly W: number,
    readonly H: number,
  ) {
    super();
    this.baseFov = cam.fov;
  }

  cycle(): void {
    this.preset = (this.preset + 1) % PRESETS.length;
  }

  setArena({ arena }: Pick<DuelState, 'arena'>): void {
    const water = new Set(pondWallMap(arena.obstacles, arena.ponds ?? []).values());
    const blocks = arena.obstacles.filter(
      ({ poly, r }, index) => poly && poly.length > 2 && r >= BLOCKING_RADIUS && !water.has(index),
    );
    this.boom = new BoomLift(blocks);
  }

  event(kind: 'super' | 'win' | 'koOwn' | 'ko', at?: Point): void {
    if (kind === 'super') this.recoil();
    else if (at || kind !== 'ko') this.finale(at ?? { x: this.target.x, y: this.target.z });
  }

  /** Frames these points instead of following the focus. */
  setSpectate(points: readonly Point[] | null): void {
    this.watched = points?.length ? points : null;
  }

  setLead(point: Point | null, pull = 0.28): void {
    this.lead = point && { x: point.x, y: point.y };
    this.leadShare = pull;
  }

  setHeist({ at, zoomK }: HeistCameraGoal): void {
    this.setLead(at, 1);
    this.heistZoomGoal = this.reduce ? lerp(1, zoomK, REDUCED_HEIST_ZOOM) : zoomK;
  }

  /** `inSight`: the foes that the player sees. A hidden one must not turn or open the view any further. */
  setCombat(me: Point, foes: readonly Threat[], inSight: readonly Point[] = []): void {
    const threats = this.dbg.pts;
    threats.length = 0;
    let nearest: Threat | undefined;
    let gap = Number.POSITIVE_INFINITY;
    for (const foe of foes) {
      const distance = Math.hypot(foe.x - me.x, foe.y - me.y);
      if (distance < FRAMING.casterRange && (foe.superWindupT > 0 || foe.superActiveT > 0)) threats.push(foe);
      if (distance < gap) {
        nearest = foe;
        gap = distance;
      }
    }
    if (nearest && gap < FRAMING.nearestRange && !threats.includes(nearest)) threats.push(nearest);

    this.frameGoal.set(0, 0);
    if (threats.length > 0)
      centreOf(threats, this.frameGoal).sub(me).multiplyScalar(FRAMING.share).clampLength(0, FRAMING.cap);
    this.frameFight(me, inSight);

    const tightest = this.closer
      ? Math.min(FIGHT_ZOOM.tightestWhenCloser, FIGHT_ZOOM.tightest / this.closerBy)
      : FIGHT_ZOOM.tightest;
    const openness = clamp((gap - FIGHT_ZOOM.tightAt) / (FIGHT_ZOOM.openAt - FIGHT_ZOOM.tightAt), 0, 1);
    this.fightZoomGoal =
      this.watched || this.fin ? 1 : Math.max(lerp(tightest, 1, openness), this.openingForAll(inSight, me));
  }

  update(frameTime: number, focus: Point, intent: Point): void {
    const dt = Math.min(frameTime, LONGEST_FRAME);
    const zoomRate = this.fightZoomGoal > this.fightZoom ? RATES.fightOpening : RATES.fightZoom;
    this.fightZoom = lerp(this.fightZoom, this.fightZoomGoal, smoothK(zoomRate, dt));
    this.heistZoom = lerp(this.heistZoom, this.heistZoomGoal, smoothK(RATES.heistZoom, dt));
    this.frame.lerp(this.frameGoal, smoothK(RATES.framing, dt));
    this.dragAnchor(focus);
    this.leanAhead(intent, dt);
    this.chooseWantedPoint(focus, dt);

    const pace = smoothK(this.watched ? RATES.spectate : this.follow, dt);
    this.target.set(lerp(this.target.x, this.wanted.x, pace), 0, lerp(this.target.z, this.wanted.y, pace));
    this.advanceImpulses(dt);

    const view = this.viewSize();
    const scale = (this.zoom * this.fightZoom) / this.heistZoom;
    this.cam.fov = this.baseFov + this.fovKick;
    this.cam.updateProjectionMatrix();
    const pitch = this.pitch(dt);
    this.placeLookPoint(view.w * scale, view.h * scale);
    const distance = this.distance(pitch, view.w * scale, view.h * scale, dt);
    this.placeCamera(pitch, distance, dt);

    const { dbg } = this;
    dbg.dist = distance;
    dbg.pitch = pitch;
    dbg.lift = this.boom.lift;
    dbg.view = view;
    dbg.halfW = distance * Math.tan(MathUtils.degToRad(this.cam.fov) / 2) * Math.max(0.6, this.cam.aspect);
  }

  /** The camera outlives the match, and the next rig takes the field of view it finds as its base. */
  dispose(): void {
    this.cam.fov = this.baseFov;
    this.cam.updateProjectionMatrix();
  }

  private openingForAll(inSight: readonly Point[], me: Point): number {
    const { nearest, other } = FIGHT_ZOOM;
    const first = nearestTo(me, inSight);
    let share = 0;
    for (const foe of inSight)
      share = Math.max(share, this.openingFor(foe, me, foe === first ? nearest : other));
    return share;
  }

  /** The share of the standard view that shows both who fight clear of the HUD and the thumbs. */
  private openingFor(
    foe: Point,
    me: Point,
    rule: typeof FIGHT_ZOOM.nearest | typeof FIGHT_ZOOM.other,
  ): number {
    const [until, outAt] = rule.inSight;
    const { across, up, down } = CLEAR_VIEW[this.cam.aspect < 1 ? 'upright' : 'sideways'];
    let share = 0;
    for (const fighter of [me, foe]) {
      const { x, y } = this.onScreen.set(fighter.x, 0, fighter.y).project(this.cam);
      share = Math.max(share, this.fightZoom * Math.max(Math.abs(x) / across, y / up, -y / down));
    }
    const gap = Math.hypot(foe.x - me.x, foe.y - me.y);
    const widest = Math.min(rule.widest, 1 / this.closerBy);
    return Math.min(widest, share) * clamp((outAt - gap) / (outAt - until), 0, 1);
  }

  private frameFight(me: Point, inSight: readonly Point[]): void {
    const { range, share, cap, sureAt, bodies } = FIGHT_FRAMING;
    const towards = this.scratch.set(0, 0);
    let weights = 0;
    for (const foe of inSight) {
      const weight = Math.max(0, 1 - Math.hypot(foe.x - me.x, foe.y - me.y) / range) ** 3;
      towards.x += weight * (foe.x - me.x);
      towards.y += weight * (foe.y - me.y);
      weights += weight;
    }
    if (weights === 0) return;
    towards.multiplyScalar(share / weights).clampLength(0, cap);
    towards.x -= bodies * Math.sin(this.yaw);
    towards.y -= bodies * Math.cos(this.yaw);
    this.frameGoal.lerp(towards, Math.min(1, weights / sureAt));
  }

  private dragAnchor(focus: Point): void {
    if (!this.anchored) this.anchor.copy(focus);
    this.anchored = true;
    this.anchor.sub(focus).clampLength(0, this.deadZone).add(focus);
  }

  private leanAhead(intent: Point, dt: number): void {
    const pace = smoothK(this.leadRate, dt);
    const pixels = this.reduce ? LOOK_AHEAD.reducedPixels : LOOK_AHEAD.pixels;
    const units =
      pixels * unitsPerPixel(this.baseFov, this.dbg.dist, innerHeight) || LOOK_AHEAD.firstFrameUnits;
    this.look.lerp(this.scratch.copy(intent).multiplyScalar(units), pace);

    const aim = this.aimLeadOn && !this.reduce ? this.aimDir : null;
    if (aim)
      this.scratch
        .set(Math.cos(aim.angle), Math.sin(aim.angle))
        .multiplyScalar(LOOK_AHEAD.aimUnits * aim.strength);
    else this.scratch.set(0, 0);
    this.aimLook.lerp(this.scratch, pace);
  }

  private chooseWantedPoint(focus: Point, dt: number): void {
    const { wanted } = this;
    if (this.watched) {
      this.fitCentre.copy(centreOf(this.watched, wanted));
    } else {
      // Aiming may turn the offset, but never pushes it past the cap.
      const longest = Math.max(wanted.addVectors(this.look, this.frame).length(), FRAMING.cap);
      this.keepHeroInView(wanted.add(this.aimLook).clampLength(0, longest)).add(this.anchor);
      this.fitCentre.copy(focus);
    }
    this.focusShare = lerp(
      this.focusShare,
      this.lead && !this.watched && !this.fin ? 1 : 0,
      smoothK(RATES.lead, dt),
    );
    if (this.lead && this.focusShare > 0.01) wanted.lerp(this.lead, this.leadShare * this.focusShare);
  }

  private keepHeroInView(lean: Vector2): Vector2 {
    const { view } = this.dbg;
    const [width, height] = [view.w * this.fightZoom, view.h * this.fightZoom];
    const [sin, cos] = [Math.sin(this.yaw), Math.cos(this.yaw)];
    const { down, up, aside } = FARTHEST_LEAN;
    const right = clamp(lean.x * cos - lean.y * sin, -aside * width, aside * width);
    const lowest = Math.max(0, down * height - FIGHTER_HEIGHT);
    const below = clamp(lean.x * sin + lean.y * cos, -up * height, lowest);
    return lean.set(right * cos + below * sin, below * cos - right * sin);
  }

  private viewSize(): ViewSize {
    if (this.watched) return overviewZoom(innerWidth, innerHeight, this.W, this.H);
    const view = playView(innerWidth, innerHeight);
    this.closerBy = this.closer ? closerFactor(innerWidth, innerHeight) : 1;
    view.w *= this.closerBy;
    view.h *= this.closerBy;
    return view;
  }

  private pitch(dt: number): number {
    const pitch = PRESETS[this.preset].pitch - DOLLY.lowerDegrees * clamp(this.dolly, 0, DOLLY.lowest);
    this.boom.update(this.target, this.yaw, pitch, this.shownDistance || DISTANCE.beforeFirstFrame, dt);
    return pitch + this.boom.lift;
  }

  private placeLookPoint(viewWidth: number, viewHeight: number): void {
    const point = this.lookPoint.set(this.target.x, this.target.z);
    if (this.fin) point.lerp(this.fin.at, this.finalePull());
    this.openPoint.copy(point);
    if (this.watched || this.fin) {
      point.x = clamp(point.x, 0, this.W);
      point.y = clamp(point.y, 0, this.H);
      return;
    }
    const { side, upper, lower } = BEYOND_WALLS;
    const below = lower[viewHeight > viewWidth ? 'upright' : 'sideways'];
    point.x = keepInside(point.x, viewWidth, this.W, side, side);
    point.y = keepInside(point.y, viewHeight, this.H, upper, below);
  }

  /** Pulls back at once, so that nothing is lost from view, and closes in smoothly. Who only watches loses nothing. */
  private distance(pitchDeg: number, viewWidth: number, viewHeight: number, dt: number): number {
    const lens = { pitchDeg, yaw: this.yaw, fovDeg: this.cam.fov, aspect: this.cam.aspect };
    // Looking ahead takes no sight from the other side. Turning to a fight may, or those who fight would stand smaller; and
    // where a wall holds the view back, there is nothing to see.
    const offset = this.scratch.subVectors(this.fitCentre, this.openPoint);
    if (!this.watched) offset.add(this.frame);
    const fitted =
      fitDistance(lens, viewWidth, viewHeight, offset.x, offset.y) * PRESETS[this.preset].distance;
    const goal = fitted * Math.max(DISTANCE.floor, (1 - DOLLY.closer * this.dolly) / this.closeness());
    this.dbg.fit = fitted;
    if (this.watched && this.shownDistance > 0) {
      this.shownDistance = lerp(this.shownDistance, goal, smoothK(RATES.spectate, dt));
      return this.shownDistance;
    }
    this.shownDistance =
      goal < this.shownDistance ? lerp(this.shownDistance, goal, smoothK(RATES.closeIn, dt)) : goal;
    return Math.max(this.shownDistance, DISTANCE.floor * fitted);
  }

  private placeCamera(pitchDeg: number, distance: number, dt: number): void {
    const { x, y: z } = this.lookPoint;
    const pitch = MathUtils.degToRad(pitchDeg);
    const reach = Math.cos(pitch) * distance;
    this.cam.position.set(
      x + Math.sin(this.yaw) * reach,
      Math.sin(pitch) * distance,
      z + Math.cos(this.yaw) * reach,
    );
    this.cam.lookAt(x, 0, z);
    this.applyShake(this.cam, distance, innerHeight, dt);
    this.cam.updateMatrixWorld();
  }
}

function nearestTo(me: Point, points: readonly Point[]): Point | undefined {
  const gapTo = (point: Point) => Math.hypot(point.x - me.x, point.y - me.y);
  return points.length
    ? points.reduce((best, point) => (gapTo(point) < gapTo(best) ? point : best))
    : undefined;
}

function centreOf(points: readonly Point[], out: Vector2): Vector2 {
  out.set(0, 0);
  for (const point of points) out.add(point);
  return out.divideScalar(points.length);
}

/** The view may reach past both ends of the arena by shares of its size. A narrower arena is shown between them. */
function keepInside(position: number, view: number, length: number, before: number, after: number): number {
  const [first, last] = [(0.5 - before) * view, length - (0.5 - after) * view];
  return first < last ? clamp(position, first, last) : (first + last) / 2;
}
