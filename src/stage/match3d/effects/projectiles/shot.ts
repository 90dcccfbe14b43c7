// What the renderer knows of one shot, with the words that its draws are written in. Records are pooled.
// Everything drawn through it without a `life` is there for this frame only.
import { blankShot, type Fighter, type Projectile } from '../../../../game/sim';
import { colorOf, elementKit, FOE_RED, type Tone } from '../kits';
import type { Brush } from '../particles/brush';
import type { SpriteName } from '../particles/sprites';
import type { VfxSystem } from '../vfx-system';
import { MUD_LOB_LOOK } from './look-tables';
import type { Streaks } from './streaks';

export type ShotDraw = (shot: Shot) => void;

/** A species' own way to draw a shot. What it leaves out is done by the shot's plain look. */
export interface ProjectileFx {
  /** The draw is the whole drawing; otherwise the plain look is drawn too. */
  readonly replace?: boolean;
  /** How wide it is drawn, where that is more than its hit circle: its light on the ground reaches beyond it. */
  readonly body?: (shot: Shot) => number;
  readonly draw?: ShotDraw;
  readonly trail?: ShotDraw;
  readonly impact?: ShotDraw;
  /** The plain look's impact follows `impact`. */
  readonly plainImpact?: boolean;
}

export type DrawSet = Readonly<Record<string, ProjectileFx>>;

export const BASE_HEIGHT = 26;

export class Shot {
  // Decided when it is first seen.
  /** As the simulation knows it, and a whole number from 0 on, which tells neighbours apart. */
  key = 0;
  id = 0;
  own = false;
  owner: Fighter | undefined;
  stage = 0;
  look = MUD_LOB_LOOK;
  draws: ProjectileFx | undefined;
  kit = elementKit('fire');
  flightFit = 1;
  impactFit = 1;
  splashes = false;

  // As last listed.
  projectile: Projectile = blankShot();
  x = 0;
  y = 0;
  height = BASE_HEIGHT;
  /** Heading and its unit vector. A shot that stands still keeps its last, at first its owner's aim. */
  heading = 0;
  dx = 1;
  dy = 0;
  speed = 0;
  /** The larger of its radius and its hit radius, and the radius of its landing. */
  radius = 0;
  landingRadius = 0;
  age = 0;
  /** 1 in free flight. Less while it leaves a mouth or comes back to it: it is smaller then, and hides no face. */
  emerged = 1;
  /** From 0 at its owner's body to 1 where it could be anybody's. */
  onItsOwn = 1;
  /** The clock, the frame's time step, and the frame's number. */
  clock = 0;
  dt = 0;
  seen = 0;
  contrast = true;
  /** Seconds gathered by `every`, and by the plain trail. */
  waited = 0;
  trailWaited = 0;

  constructor(
    readonly vfx: VfxSystem,
    readonly streaks: Streaks,
  ) {}

  /** Whether there is quality to spare for extras. */
  get rich(): boolean {
    return this.vfx.countFactor > 0.6;
  }

  /** What lies under it, so that it stands out from the ground. */
  get backing(): Tone {
    return this.vfx.ground.shadow;
  }

  /** True in the first frame in which it is drawn. */
  get fresh(): boolean {
    return this.age === this.dt && this.dt > 0;
  }

  /** Falls from 1 to 0 in the last `seconds` of its life. Online shots have no life, and stay at 1. */
  fade(seconds: number): number {
    return this.projectile.life > 0 ? Math.min(1, this.projectile.life / seconds) : 1;
  }

  /** Rises from 0 to 1 in the first `seconds`. */
  grown(seconds: number): number {
    return Math.min(1, this.age / seconds);
  }

  /** A sine that is out of step between shots. */
  wave(rate: number): number {
    return Math.sin(rate * this.clock + this.id);
  }

  /** True once in `interval`, less often at lower quality. A shot has one count, which every call advances. */
  every(interval: number): boolean {
    this.waited += this.dt;
    if (this.waited < interval / this.vfx.countFactor) return false;
    this.waited = 0;
    return true;
  }

  /** True when its age has passed a multiple of `interval` in this frame. */
  ageStep(interval: number): boolean {
    return Math.floor(this.age / interval) !== Math.floor((this.age - this.dt) / interval);
  }

  /** `ageStep`, less often at lower quality. */
  pulse(interval: number): boolean {
    return this.ageStep(interval / this.vfx.countFactor);
  }

  /** The colour of a warning: the shot's own for the player's shots, red for the others'. */
  warning(ownColor: Tone = this.kit.mid): Tone {
    return this.own ? ownColor : FOE_RED;
  }

  sprite(name: SpriteName, ahead = 0, across = 0): Brush {
    const { x, y, dx, dy } = this;
    return this.vfx.sprite(name, x + dx * ahead - dy * across, y + dy * ahead + dx * across, this.height);
  }

  /** Above or below it, at this height. */
  at(name: SpriteName, z: number): Brush {
    return this.vfx.sprite(name, this.x, this.y, z);
  }

  glow(size: number, color: Tone, alpha = 1, name: SpriteName = 'circle_05'): void {
    this.sprite(name).size(size).tint(color).alpha(alpha).go();
  }

  shade(size: number, color: Tone, alpha = 1, name: SpriteName = 'circle_05'): void {
    this.sprite(name).solid().size(size).tint(color).alpha(alpha).go();
  }

  /** With its head at the shot and its tail so far behind, turned by `turn`. */
  streak(length: number, width: number, color: Tone, turn = 0): void {
    const heading = this.heading + turn;
    const reach = length * this.emerged;
    this.streaks.push(
      this.x,
      this.height,
      this.y,
      Math.cos(heading) * reach,
      0,
      Math.sin(heading) * reach,
      width * this.emerged,
      color,
    );
  }

  /** A streak without a bright head, beside or behind the shot. */
  sideStreak(ahead: number, across: number, length: number, width: number, color: Tone): void {
    const { x, y, dx, dy, emerged } = this;
    this.streaks.push(
      x + dx * ahead - dy * across,
      this.height,
      y + dy * ahead + dx * across,
      dx * length * emerged,
      0,
      dy * length * emerged,
      width * emerged,
      color,
      false,
    );
  }

  /** Lightning from so far behind, and so far to the side, to the shot. */
  bolt(length: number, width: number, jitter: number, color: Tone, across = 0): void {
    const { x, y, height, dx, dy } = this;
    const reach = length * this.emerged;
    this.vfx.boltsAdd
      .span(x - dx * reach - dy * across, y - dy * reach + dx * across, height, x, y, height)
      .bolt(width, jitter, color);
  }

  ring(startRadius: number, endRadius: number, life: number, color: Tone, alpha = 0.8): void {
    this.vfx.ring(this.x, this.y, startRadius, endRadius, life, color, alpha);
  }

  /** A ring with a torn inner edge. */
  groundFlash(startRadius: number, endRadius: number, life: number, color: Tone, alpha = 0.8): void {
    this.at('circle_03', 1.6)
      .flat()
      .life(life)
      .size(2 * startRadius, 2 * endRadius)
      .tint(color)
      .alpha(alpha)
      .go();
  }

  /**
   * The ground under something that stands and hurts. Others' has a thin red line, which runs round all that stand
   * together. Nobody has to keep clear of what is their own, so that only sits in its shade.
   */
  hazard(radius: number): void {
    const { vfx, x, y, own, backing } = this;
    if (!own) {
      vfx.zones.dangers.add(x, y, radius, colorOf(backing), { cover: 0.3, foes: true });
      return;
    }
    this.at('circle_05', 2)
      .flat()
      .solid()
      .size((3.2 * radius) / this.flightFit)
      .tint(backing)
      .alpha(0.5)
      .go();
  }

  /** A circle on the ground that says where something will hit. */
  mark(x: number, y: number, radius: number, color: Tone, alpha: number): void {
    const { vfx } = this;
    if (this.contrast)
      vfx
        .sprite('circle_02', x, y, 2.2)
        .flat()
        .solid()
        .size(2.3 * radius)
        .tint(this.backing)
        .alpha(Math.min(0.6, 0.7 * alpha))
        .go();
    vfx
      .sprite('circle_02', x, y, 2.6)
      .flat()
      .size(2.2 * radius)
      .tint(color)
      .alpha(alpha)
      .go();
  }
}
