// Plays supers: a cast's steps now or later, the opening, life and burst of its zones, cones, and the flash of light.
import { type Color, PointLight } from 'three';
import type { SpeciesId } from '../../../../game/rules/creatures';
import type { AttackFx, ConeEffect, DuelEventOf, Fighter, Point, ZoneEffect } from '../../../../game/sim';
import { typeColor } from '../../../kit3d/element-colors';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { reduceMotionOn } from '../../../kit3d/switches';
import type { EffectTools } from '../effect-tools';
import {
  beginFit,
  endFit,
  FIT_LIFE_GRACE,
  NO_SUPER_FIT,
  superFit,
  zoneBurstFit,
  zoneFit,
} from '../fit/hit-fit';
import type { Warp } from '../fit/tables';
import { colorOf, type ElementKit, elementKit, FOE_RED, type Tone, WHITE } from '../kits';
import { DEFAULT_ZONE_RADIUS } from '../solids/zone-discs';
import { gather, sigil } from './anticipation';
import { fireBreath, poisonMist } from './breath';
import { drama, emblem, flash } from './primitives';
import { DEFAULT_BURST, DEFAULT_RECIPE, recipeOf, superRecipeSwitch } from './recipes';
import { type Anchor, type CastContext, type CastRecipe, type CastStep, step } from './types';
import type { ZoneTick } from './zone-tick';
import { tickByHint, tickByMode, ZONE_TICKS } from './zone-ticks';

/** What supers leave is larger, but for a trail that hurts as well. */
const PLAIN_ZONE_RADIUS = 48;

interface Fit {
  factor: number;
  warp?: Warp;
  /** The end of the zone that it belongs to, on the caster's clock. */
  until?: number;
}

/** How a step and all that it schedules are fitted, and about which point and axis. */
interface FitScope extends Fit, Point {
  angle: number;
}

interface Job {
  due: number;
  scope: FitScope | undefined;
  work: () => void;
}

interface LiveZone extends ZoneTick {
  scope: FitScope;
  emit: ((tick: ZoneTick) => void) | undefined;
}

const LIGHT = { height: 90, range: 650, decay: 1.6, intensity: 5200, fades: 8, leastQuality: 0.5 } as const;
const SIZES = { steps: 1.3, cones: 1.45 } as const;
/** A wind-up noted this far away was another life's. Without one, the caster came from so far behind. */
const ORIGIN = { tooFar: 700, behind: 200 } as const;
const CLOSING_RING = { reach: 240, color: 0xc084fc } as const;
const OPENS_UNTIL_AGE = 0.3;
const SHORTEST_ZONE_EFFECT = 0.15;
const DEFAULT_BURST_RADIUS = 90;
const UNFITTED: Fit = { factor: 1 };

export class SuperCaster {
  readonly light: PointLight | undefined;
  private readonly jobs: Job[] = [];
  private readonly origins = new Map<number, Point>();
  private readonly zones = new WeakMap<ZoneEffect, LiveZone>();
  private scope: FitScope | undefined;
  private clock = 0;
  private dt = 1 / 60;
  private lightStrength = 0;

  constructor(
    private readonly vfx: EffectTools,
    withLight: boolean,
  ) {
    if (!withLight) return;
    // Not in the scene itself, which outlives the match.
    this.light = new PointLight(0xffffff, 0, LIGHT.range, LIGHT.decay);
    vfx.group.add(this.light);
  }

  get pending(): number {
    return this.jobs.length;
  }

  recipeFor(species: SpeciesId | undefined): CastRecipe {
    return recipeOf(species) ?? DEFAULT_RECIPE;
  }

  kitOf(species: SpeciesId | undefined): ElementKit {
    return elementKit(this.recipeFor(species).kit);
  }

  /** A weak flash does not take the light from a strong one. */
  pop(x: number, y: number, color: Tone, strength = 1): void {
    const outshone = this.lightStrength > 0.2 && 0.6 * strength < this.lightStrength;
    if (!this.light || this.vfx.countFactor < LIGHT.leastQuality || outshone || reduceMotionOn()) return;
    this.light.color.copy(colorOf(color)).lerp(WHITE, 0.25);
    this.light.position.set(x, LIGHT.height, y);
    this.lightStrength = Math.max(this.lightStrength, strength);
  }

  readonly at = (delay: number, work: () => void): void => {
    this.jobs.push({ due: this.clock + delay, scope: this.scope, work });
  };

  /** What a job schedules runs in the next update at the earliest. */
  update(dt: number): void {
    const { jobs } = this;
    this.clock += dt;
    this.dt = dt;
    this.lightStrength *= Math.exp(-LIGHT.fades * dt);
    if (this.lightStrength < 0.01) this.lightStrength = 0;
    if (this.light) this.light.intensity = LIGHT.intensity * this.lightStrength;
    for (let index = jobs.length - 1; index >= 0; index--) {
      const job = jobs[index];
      if (job.due > this.clock) continue;
      jobs[index] = jobs[jobs.length - 1];
      jobs.pop();
      this.inScope(job.scope, SIZES.steps, job.work, undefined);
    }
  }

  clear(): void {
    this.jobs.length = 0;
    this.origins.clear();
    this.lightStrength = 0;
  }

  /** Where a fighter winds up; its next cast may draw a path from there. */
  noteOrigin(slot: number, x: number, y: number): void {
    const origin = this.origins.get(slot) ?? { x, y };
    origin.x = x;
    origin.y = y;
    this.origins.set(slot, origin);
  }

  /** `left` falls from 1 to 0 during the wind-up. */
  anticipate(fighter: Fighter, size: number, left: number): void {
    const { kit, anticipation, rune = 'magic_03' } = this.recipeFor(fighter.sp);
    gather(this.vfx, fighter, size, elementKit(kit), anticipation);
    sigil(this.vfx, fighter, elementKit(kit), rune, 1 - left, 5 * this.clock);
  }

  cast(event: Pick<DuelEventOf<'super'>, 'idx' | 'x' | 'y'>, fighter: Fighter): void {
    const recipe = this.recipeFor(fighter.sp);
    const { reach, opener = reach, anchor = 'self', distance = 0 } = recipe;
    const origin = this.origins.get(event.idx);
    this.origins.delete(event.idx);
    const near = origin && Math.hypot(origin.x - event.x, origin.y - event.y) < ORIGIN.tooFar;
    const context = {
      ...this.context(recipe, event, fighter.aim, reach),
      ...(near && { fromX: origin.x, fromY: origin.y }),
    };
    const { factor, warp, cap } = superFit(fighter.sp);
    // The fits follow the second generation. A classic recipe's reach is already that of its super.
    const fit = superRecipeSwitch.on && !recipe.unfitted ? { factor, warp } : NO_SUPER_FIT;

    this.run(context, [step(flash, { reach: opener, hasBurst: !recipe.emblem })], UNFITTED, anchor, distance);
    this.run(
      context,
      [step(drama, { stage: fighter.stage, reach: Math.min(1, (cap * 1.8) / 330) })],
      UNFITTED,
    );
    if (recipe.emblem)
      this.run(context, [step(emblem, { sprite: recipe.emblem })], UNFITTED, anchor, distance);
    this.run(context, recipe.cast, fit, anchor, distance);
    this.vfx.ring(
      fighter.x,
      fighter.y,
      20,
      Math.min(CLOSING_RING.reach, cap),
      0.3,
      typeColor(fighter.type, CLOSING_RING.color),
      0.25,
    );
  }

  /** Where a splashing shot of the species has ended. */
  splash(species: SpeciesId, x: number, y: number, aim: number): void {
    const recipe = this.recipeFor(species);
    if (recipe.splash) this.run(this.context(recipe, { x, y }, aim, recipe.reach), recipe.splash, UNFITTED);
  }

  zoneBurst(event: AttackFx, fighter: Fighter | undefined): void {
    const recipe = this.recipeFor(fighter?.sp);
    const radius = event.r || DEFAULT_BURST_RADIUS;
    const context = this.context(recipe, event, fighter?.aim ?? 0, radius);
    if (!recipe.zone?.ownFlash) this.run(context, [step(flash, { reach: 0.9 * radius })], UNFITTED);
    this.run(context, recipe.zone?.burst ?? DEFAULT_BURST, {
      factor: zoneBurstFit(fighter?.sp ?? '', radius),
    });
  }

  /** Every frame of a zone's life. */
  zoneFrame(zone: ZoneEffect, owner: Fighter | undefined): void {
    const recipe = recipeOf(owner?.sp);
    if (!owner || !recipe) return;
    const live = this.zones.get(zone) ?? this.open(zone, owner, recipe);
    if (!live.emit) return;
    live.dt = this.dt;
    live.radius = zone.r || DEFAULT_ZONE_RADIUS;
    live.scope.x = zone.x;
    live.scope.y = zone.y;
    live.scope.until = this.clock + Math.max(0, zone.t);
    this.inScope(live.scope, 1, live.emit, live);
  }

  /** Shared: copy it before changing it. What a foe's plain attack leaves standing is as red as its shots' rings. */
  zoneColor(zone: ZoneEffect, owner: Fighter | undefined): Color {
    const hurts = zone.mode === 'field' || zone.mode === 'blast';
    if (hurts && zone.o !== heroRef.i && zone.r <= PLAIN_ZONE_RADIUS) return colorOf(FOE_RED);
    const recipe = recipeOf(owner?.sp);
    return recipe ? elementKit(recipe.kit).mid : colorOf(typeColor(zone.vt ?? zone.type));
  }

  coneFrame(cone: ConeEffect, owner: Fighter): void {
    // Nothing ages while the view is held still, so the flames would only pile up.
    if (this.dt === 0) return;
    this.vfx.sizeFactor = SIZES.cones;
    try {
      (cone.kind === 'poisonmist' ? poisonMist : fireBreath)(this.vfx, cone, owner, this.kitOf(owner.sp));
    } finally {
      this.vfx.sizeFactor = 1;
    }
  }

  /** A zone that is met late, as after joining a match, gets its tick but not its opening. */
  private open(zone: ZoneEffect, owner: Fighter, recipe: CastRecipe): LiveZone {
    const reach = zone.r || DEFAULT_ZONE_RADIUS;
    const fit = {
      factor: zoneFit(owner.sp, zone.mode, Math.max(reach, zone.growTo ?? 0)),
      until: this.clock + Math.max(0, zone.t),
    };
    const tick = tickByHint(zone) ?? recipe.zone?.tick ?? tickByMode(zone);
    const scope = scopeOf(fit, zone, 0);
    const live = {
      vfx: this.vfx,
      zone,
      kit: elementKit(recipe.kit),
      dt: 0,
      radius: reach,
      scope,
      emit: tick && ZONE_TICKS[tick],
    };
    this.zones.set(zone, live);
    const isSupers = reach >= (recipe.zone?.opensFromRadius ?? 0);
    if (recipe.zone?.open && isSupers && zone.maxT - zone.t < OPENS_UNTIL_AGE)
      this.run({ ...this.context(recipe, zone, owner.aim, reach), delay: zone.delay }, recipe.zone.open, fit);
    return live;
  }

  private context(recipe: CastRecipe, { x, y }: Point, aim: number, reach: number): CastContext {
    const behind = { fromX: x - ORIGIN.behind * Math.cos(aim), fromY: y - ORIGIN.behind * Math.sin(aim) };
    return {
      vfx: this.vfx,
      x,
      y,
      centreX: x,
      centreY: y,
      ...behind,
      aim,
      reach,
      kit: elementKit(recipe.kit),
      delay: 0,
      at: this.at,
    };
  }

  private run(
    context: CastContext,
    steps: readonly CastStep[],
    fit: Fit,
    anchor: Anchor = 'self',
    distance = 0,
  ): void {
    for (const { play, delay, at = anchor } of steps) {
      const point = anchorPoint(context, at, distance);
      const scope = scopeOf(fit, point, context.aim);
      const work = () => play({ ...context, ...point });
      const wait = context.delay + delay;
      if (wait > 0) this.jobs.push({ due: this.clock + wait, scope, work });
      else this.inScope(scope, SIZES.steps, work, undefined);
    }
  }

  /** Whatever `work` does, nothing stays scaled afterwards. */
  private inScope<Input>(
    scope: FitScope | undefined,
    size: number,
    work: (input: Input) => void,
    input: Input,
  ): void {
    this.scope = scope;
    this.vfx.sizeFactor = size;
    if (scope) {
      const maxLife = scope.until
        ? Math.max(SHORTEST_ZONE_EFFECT, scope.until - this.clock + FIT_LIFE_GRACE)
        : 0;
      beginFit(scope.factor, scope, scope.angle, true, scope.warp, maxLife);
    }
    try {
      work(input);
    } finally {
      endFit();
      this.vfx.sizeFactor = 1;
      this.scope = undefined;
    }
  }
}

function scopeOf({ factor, warp, until = 0 }: Fit, { x, y }: Point, angle: number): FitScope {
  return { factor, warp, until, x, y, angle };
}

function anchorPoint(
  { centreX, centreY, fromX, fromY, aim }: CastContext,
  anchor: Anchor,
  distance: number,
): Point {
  if (anchor === 'from') return { x: fromX, y: fromY };
  const ahead = anchor === 'ahead' ? distance : 0;
  return { x: centreX + Math.cos(aim) * ahead, y: centreY + Math.sin(aim) * ahead };
}
