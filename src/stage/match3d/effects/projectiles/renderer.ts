// Draws every shot of a match in every frame, and its impact where it was last seen. It only reads the shots.
import { Group, type Object3D } from 'three';
import { clamp, lerp, smoothstep } from '../../../../game/core/numbers';
import { report } from '../../../../game/core/report';
import type { Projectile } from '../../../../game/sim';
import { disposeTree } from '../../../kit3d/models/resources';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { drawChanceFrom } from '../chance';
import { outOfBody } from '../drawn-body';
import { beginFit, endFit, projectileFit } from '../fit/hit-fit';
import { typeKit } from '../kits';
import { projContrastOn, projFxOn } from '../switches';
import type { VfxSystem } from '../vfx-system';
import type { LookClass } from './look-tables';
import { contrastKit, isSuperLike, projectileLook } from './looks';
import { lightGround, PLAIN_BODIES } from './plain-bodies';
import { plainImpact } from './plain-impacts';
import { plainTrail } from './plain-trails';
import { projectileFxFor } from './registry';
import { BASE_HEIGHT, Shot, type ShotDraw } from './shot';
import { Streaks } from './streaks';

/** For so many seconds a new shot's trail is not starved by the budgets. */
const PRIORITY_WINDOW = 0.13;
/** These are fitted in all directions; the others only across their flight. */
const ISOTROPIC_CLASSES: ReadonlySet<LookClass> = new Set(['orb', 'crescent', 'ground', 'lob', 'spin']);
/** These fly on their own. The others are blows of the body itself, or stand, and have their full size at once. */
const EMERGING_CLASSES: ReadonlySet<LookClass> = new Set(['streak', 'beam', 'bolt', 'orb', 'wave', 'spin']);
/**
 * A shot leaves the mouth, which is higher than it flies. It grows between these distances from its owner's body, at
 * first no larger than one of this radius: that hides no face.
 */
const EMERGING = { from: 1, to: 2, radius: 5, leastSize: 0.3, lift: 40 } as const;
/** One that ends so near to a body, in bodies, has struck it. */
const STRUCK_WITHIN = 1.15;
/** Slower ones have come to rest. They are seen whole, also under the feet of their owner. */
const RESTS_BELOW = 60;
/** Another player's page may send any number as an id; the draws count on a whole one below this. */
const IDS = 1e6;
const RADIUS = { least: 4, usual: 8 } as const;

export class ProjectileRenderer {
  readonly group = new Group();
  readonly streaks = new Streaks();
  /** Shots seen so far. */
  born = 0;
  private readonly shots: Shot[] = [];
  private readonly free: Shot[] = [];
  private readonly byId = new Map<number, Shot>();
  private frame = 0;

  constructor(
    scene: Object3D,
    private readonly vfx: VfxSystem,
  ) {
    this.group.name = 'shots';
    this.group.add(this.streaks.under, this.streaks.layer.mesh);
    scene.add(this.group);
  }

  /** A shot that is missing from the list has ended. Owners are looked up in the system's `S`. */
  update(projectiles: readonly Projectile[], dt: number, clock: number): void {
    const { shots } = this;
    const contrast = projContrastOn();
    this.frame++;
    for (const projectile of projectiles) {
      const shot = this.byId.get(projectile.id) ?? this.meet(projectile, contrast);
      follow(shot, projectile, dt, clock);
      shot.seen = this.frame;
      shot.contrast = contrast;
    }
    // Others' shots first: when streaks or bolts run out, it is the player's own that go without.
    for (const shot of shots) if (shot.seen === this.frame && !shot.own) this.contain(drawFlight, shot);
    for (const shot of shots) if (shot.seen === this.frame && shot.own) this.contain(drawFlight, shot);
    for (let index = shots.length - 1; index >= 0; index--)
      if (shots[index].seen !== this.frame) this.end(index);
    this.streaks.commit(contrast);
  }

  /** Forgets all shots, without impacts. */
  clear(): void {
    this.free.push(...this.shots.splice(0));
    this.byId.clear();
    this.streaks.commit(false);
  }

  dispose(): void {
    this.clear();
    this.group.removeFromParent();
    disposeTree(this.group);
  }

  private meet(projectile: Projectile, contrast: boolean): Shot {
    const { vfx } = this;
    const shot = this.free.pop() ?? new Shot(vfx, this.streaks);
    const owner = vfx.state?.fighters[projectile.ownerIdx];
    const species = owner?.sp ?? '';
    const superLike = isSuperLike(projectile);
    const kit = superLike && owner ? vfx.supers.kitOf(owner.sp) : typeKit(projectile.type);
    shot.key = projectile.id;
    shot.id = Math.abs(Math.floor(projectile.id)) % IDS;
    shot.age = shot.waited = shot.trailWaited = 0;
    shot.owner = owner;
    shot.own = projectile.ownerIdx === heroRef.i;
    shot.stage = owner?.stage ?? 0;
    shot.heading = owner?.aim ?? 0;
    shot.splashes = projectile.splashOnDie;
    shot.look = projectileLook(projectile, species);
    shot.draws = projFxOn() ? projectileFxFor(species, projectile.shape, superLike) : undefined;
    shot.kit = contrast ? contrastKit(kit) : kit;
    [shot.flightFit, shot.impactFit] = projectileFit(species, projectile.shape, superLike, shot.stage);
    this.byId.set(shot.key, shot);
    this.shots.push(shot);
    this.born++;
    return shot;
  }

  private end(index: number): void {
    const { shots } = this;
    const shot = shots[index];
    this.contain(drawImpact, shot);
    shots[index] = shots[shots.length - 1];
    shots.pop();
    this.byId.delete(shot.key);
    this.free.push(shot);
  }

  /** One failing draw must not take the other shots with it: that shot goes on with its plain look. */
  private contain(draw: ShotDraw, shot: Shot): void {
    drawChanceFrom(this.vfx.emitter.rng);
    try {
      draw(shot);
    } catch (error) {
      report('effects.shot', error, shot.projectile.shape);
      shot.draws = undefined;
    } finally {
      endFit();
      this.vfx.sizeFactor = 1;
      this.vfx.litter = this.vfx.foeShot = false;
      this.vfx.setPriority(false);
      drawChanceFrom();
    }
  }
}

function follow(shot: Shot, projectile: Projectile, dt: number, clock: number): void {
  const { vx, vy } = projectile;
  shot.projectile = projectile;
  shot.age += dt;
  shot.dt = dt;
  shot.clock = clock;
  shot.x = projectile.x;
  shot.y = projectile.y;
  shot.height = BASE_HEIGHT + projectile.meteH;
  shot.radius = Math.max(RADIUS.least, projectile.r || RADIUS.usual, projectile.hitR);
  shot.landingRadius = Math.max(projectile.meterR, projectile.puddleR);
  shot.speed = Math.sqrt(vx * vx + vy * vy);
  if (shot.speed > 0) shot.heading = Math.atan2(vy, vx);
  shot.dx = Math.cos(shot.heading);
  shot.dy = Math.sin(shot.heading);
  emerge(shot);
}

function emerge(shot: Shot): void {
  const { owner, look, height, radius, speed } = shot;
  const distance = owner && speed > RESTS_BELOW ? outOfBody(owner, shot, height) : EMERGING.to;
  shot.onItsOwn = smoothstep(EMERGING.from, EMERGING.to, distance);
  const free = EMERGING_CLASSES.has(look.body) ? shot.onItsOwn : 1;
  shot.emerged = lerp(clamp(EMERGING.radius / radius, EMERGING.leastSize, 1), 1, free);
  shot.height += EMERGING.lift * (1 - free);
}

function drawFlight(shot: Shot): void {
  const { draws, look } = shot;
  shot.streaks.foe = !shot.own;
  shot.vfx.sizeFactor = shot.emerged;
  shot.vfx.foeShot = !shot.own;
  if (look.body !== 'ground' && look.body !== 'lob' && !shot.projectile.landOnly) lightGround(shot);
  shot.vfx.setPriority(shot.age <= PRIORITY_WINDOW);
  beginFit(shot.flightFit, shot, shot.heading, ISOTROPIC_CLASSES.has(look.body));
  if (!draws?.replace) PLAIN_BODIES[look.body](shot);
  // Beside the body, which is there for one frame only, whatever a shot leaves behind.
  shot.vfx.litter = true;
  draws?.draw?.(shot);
  (draws?.trail ?? plainTrail)(shot);
}

function drawImpact(shot: Shot): void {
  const { draws, owner, x, y } = shot;
  if (shot.splashes && owner) shot.vfx.supers.splash(owner.sp, x, y, shot.heading);
  shot.height = BASE_HEIGHT;
  // The blow itself shows there; a second burst would only cover who was struck.
  if (EMERGING_CLASSES.has(shot.look.body) && hasStruck(shot)) return;
  beginFit(shot.impactFit, shot, 0, true);
  draws?.impact?.(shot);
  if (!draws?.impact || draws.plainImpact) plainImpact(shot);
}

function hasStruck(shot: Shot): boolean {
  const { vfx, owner, height } = shot;
  const fighters = vfx.state?.fighters ?? [];
  return fighters.some(
    (fighter) => fighter !== owner && fighter.alive && outOfBody(fighter, shot, height) < STRUCK_WITHIN,
  );
}
