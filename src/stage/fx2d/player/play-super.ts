// Plays a super made of painted art: power gathers for a fifth of a second, the blow lands, and what
// lingers leaves before the end.
import { Container } from 'pixi.js';
import type { Lifetime } from '../../../base/platform/lifetime';
import { funFlags } from '../../../game/core/flags';
import { clamp } from '../../../game/core/numbers';
import { randomStream } from '../../../game/core/rng';
import {
  artReady,
  type Decal,
  type DecalOptions,
  type FrameName,
  hollowMask,
  type LayerSet,
  layDecal,
  type Point,
  tickDecals,
} from '../engine';
import { newScene, type SuperScene } from './context';
import { type EffectHost, endEffects, runEffect, startEffect } from './host';
import { SUPER_KITS } from './kits';
import { stageExtras } from './stage-extras';
import { IMPACT } from './timing';
import type { PoseFrame, SuperRecipe } from './types';

const USUAL_REACH = 150;
const STAGE_SCALE = [1.25, 1.4, 1.575] as const;
const HELD_STEP = 1 / 60;
const GATHERING_SECONDS = 0.35;
/** How long, and from how far, a gathering tells its blow where it comes from. */
const GATHERED = { freshMs: 1500, leastDistance: 20 };

export interface PlayOptions {
  /** `whole` shows the gathering too, `blow` starts after it and `gathering` ends there. */
  part?: 'whole' | 'blow' | 'gathering';
  aim?: number;
  /** Of evolution, from 0 to 2: later ones are larger and richer. */
  stage?: number;
  zoom?: number;
  /** The species' own factor of size. */
  scale?: number;
  /** Takes the effect; the host's stage where it is left out. */
  parent?: Container;
  /** Takes the marks on the ground. */
  decalParent?: Container;
  /** Who makes the move: links a gathering to its blow. */
  caster?: string;
  /** Where the caster is now, for effects that go along with it. */
  follow?: () => Readonly<Point> | undefined;
  /** Stays frozen at this share of its time. */
  hold?: number;
  /** The same seed draws the same picture. */
  seed?: number;
}

const gathered = new Map<string, Point & { atMs: number }>();

/** False, with nothing drawn, while the painted art isn't here or when the recipe fails. */
export function playSuper(
  host: EffectHost,
  recipe: SuperRecipe,
  at: Readonly<Point>,
  options: PlayOptions = {},
): boolean {
  const { caster, part = 'blow' } = options;
  if (caster !== undefined) {
    endEffects((effect) => effect.gathersFor === caster);
    if (part === 'gathering') gathered.set(caster, { ...at, atMs: performance.now() });
  }
  if (!artReady()) return false;
  return startEffect('fx2d.super', (root, lifetime) =>
    new SuperPlay(root, lifetime, host, recipe, at, options).start(),
  );
}

class SuperPlay {
  private readonly masked = new Container();
  private readonly part: NonNullable<PlayOptions['part']>;
  private readonly endTime: number;
  private readonly rate: number;
  private readonly decals: Decal[] = [];
  private readonly scene: SuperScene;
  private readonly pose: PoseFrame;
  private mask: Container | undefined;
  private time: number;

  constructor(
    private readonly root: Container,
    private readonly lifetime: Lifetime,
    private readonly host: EffectHost,
    private readonly recipe: SuperRecipe,
    private readonly at: Readonly<Point>,
    private readonly options: PlayOptions,
  ) {
    this.part = options.part ?? 'blow';
    const isGathering = this.part === 'gathering';
    this.time = this.part === 'blow' ? IMPACT : 0;
    this.endTime = isGathering ? IMPACT : recipe.duration;
    this.rate = isGathering ? IMPACT / GATHERING_SECONDS : 1;
    const layers = this.addLayers();
    const reach = recipe.reach ?? USUAL_REACH;
    if (recipe.hollow && !isGathering) this.addMask(reach * recipe.hollow);
    this.scene = newScene({
      kit: SUPER_KITS[recipe.kit],
      reach,
      aim: options.aim ?? 0,
      from: this.startOfDash(),
      random: randomStream(options.seed ?? Math.random() * 2 ** 32),
      layers,
      lifetime,
      isHollow: this.mask !== undefined,
      decal: (...mark) => !isGathering && this.layDecal(...mark),
    });
    const poseRecipe = recipe.make(this.scene.context);
    const poseExtras = isGathering ? () => {} : stageExtras(this.scene.context, options.stage ?? 0);
    this.pose = (time, dt) => {
      poseRecipe(time, dt);
      poseExtras(time);
    };
    this.scene.limitParticles();
    this.scene.skipTo(this.time);
  }

  start(): void {
    const { hold, parent = this.host.stage } = this.options;
    parent.addChild(this.root);
    this.place();
    this.step(0);
    if (hold !== undefined) this.runAheadTo(hold * this.recipe.duration);
    runEffect(this.host, {
      root: this.root,
      lifetime: this.lifetime,
      gathersFor: this.part === 'gathering' ? this.options.caster : undefined,
      step: (dt) => this.advance(dt),
    });
  }

  private advance(dt: number): boolean {
    this.place();
    if (this.options.hold !== undefined) return true;
    this.time += dt * this.rate;
    this.step(dt * this.rate);
    return this.time < this.endTime;
  }

  private runAheadTo(time: number): void {
    while (this.time < time) {
      const dt = Math.min(HELD_STEP, time - this.time);
      this.time += dt;
      this.step(dt);
      tickDecals(dt, this.decals);
    }
  }

  private step(dt: number): void {
    if (this.mask && this.time >= IMPACT && !this.masked.mask)
      this.masked.setMask({ mask: this.mask, channel: 'alpha' });
    this.scene.step(this.time, dt, () => this.pose(this.time, dt));
  }

  private place(): void {
    const { follow, zoom = 1, scale = 1, stage = 0 } = this.options;
    const { anchor, tracks } = this.recipe;
    const goesAlong =
      anchor === 'caster' && (tracks || this.part === 'gathering' || !funFlags.on('superPlant'));
    const { x, y } = (goesAlong && follow?.()) || this.at;
    this.root.position.set(x, y);
    this.root.scale.set(zoom * scale * STAGE_SCALE[clamp(stage, 0, 2)]);
  }

  private addLayers(): LayerSet {
    const layers = { normal: new Container(), add: new Container(), top: new Container() };
    this.masked.addChild(layers.normal, layers.add);
    this.root.addChild(this.masked, layers.top);
    return layers;
  }

  private addMask(radius: number): void {
    this.mask = hollowMask(radius);
    this.mask.y = -0.4 * radius;
    this.mask.renderable = false;
    this.root.addChild(this.mask);
  }

  private startOfDash(): Point | undefined {
    const { caster, aim = 0 } = this.options;
    const mark = this.part === 'gathering' || caster === undefined ? undefined : gathered.get(caster);
    if (caster !== undefined && mark) gathered.delete(caster);
    if (mark && performance.now() - mark.atMs < GATHERED.freshMs) {
      const from = { x: mark.x - this.at.x, y: mark.y - this.at.y };
      if (Math.hypot(from.x, from.y) > GATHERED.leastDistance) return from;
    }
    const { trail } = this.recipe;
    return trail === undefined ? undefined : { x: -Math.cos(aim) * trail, y: -Math.sin(aim) * trail };
  }

  private layDecal(frame: FrameName, x: number, y: number, size: number, options?: DecalOptions): void {
    const { zoom = 1, decalParent = this.host.stage } = this.options;
    const { position } = this.root;
    this.decals.push(
      layDecal(decalParent, frame, position.x + x * zoom, position.y + y * zoom, size * zoom, options),
    );
  }
}
