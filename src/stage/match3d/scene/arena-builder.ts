// The 3D arena of one match: built once in a fixed order, moved every frame, and freed as a whole.

import { type Camera, type DirectionalLight, Fog, type Group, type Scene, type Vector3 } from 'three';
import type { LookId } from '../../../game/arenas/ids';
import { clamp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { randomStream } from '../../../game/core/rng';
import { allAtOnce, type Steps, undoable } from '../../../game/core/steps';
import type { DuelEvent, DuelState } from '../../../game/sim';
import { releaseSceneTree } from '../../kit3d/page/dispose';
import type { QualityTier } from '../../kit3d/quality/tiers';
import { buildShadowProxies } from '../../kit3d/shading/shadow-proxies';
import {
  applyLightingMood,
  buildMapScatter,
  contactShadowMesh,
  type MapScatter,
  PropManager,
  procProps,
} from '../dressing';
import { type ArenaLook, hasGroundPlate } from '../looks';
import type { ModePropsKind } from '../scenery/mode-kinds';
import { type ArenaFighter, FAR_AWAY, WATCHED_FIGHTERS } from '../scenery/site';
import type { GlowSet } from '../scenery/sprites';
import type { BlockerFader } from '../scenery/tall-blockers';
import { borderSteps } from './border';
import { buildBushes } from './bushes';
import type { BushFade } from './bushes/bush-fade';
import { buildPaintedFloor, type FloorResult } from './floor/painted-floor';
import { buildTexturedFloor } from './floor/textured-floor';
import { buildModeProps } from './mode-props';
import { type ModeMotion, PropYard } from './mode-props/prop-yard';
import { MapFeatureFx, mapFeaturesOf, wallBreakDust } from './motion/map-features';
import { Motes } from './motion/motes';
import { buildClutter, buildDressing, flicker } from './props/ground-dressing';
import { procSupply } from './props/instancing';
import { type ArenaSite, createSite } from './site';
import { StormVeil } from './storm/storm-veil';
import { type BuiltWalls, wallSteps } from './walls';
import { wallMaterialMaker } from './walls/materials';
import { WallSeeThrough } from './walls/see-through';
import { WallBlocks } from './walls/wall-blocks';
import { buildWater } from './water';

/**
 * The most seconds of motion one update passes on. After a pause of 5 s the parts move on by 0.1 s
 * and do not leap.
 */
const LONGEST_FRAME = 0.1;
/**
 * Speed at which a fighter's ripple reaches full strength; faster movement adds nothing.
 */
const FULL_RIPPLE_SPEED = 140;
/** Over a phone held upright the camera stands so far back that the stage's own fog would lie on the whole fight. */
const CLEAR_AIR = { near: 4400, far: 9000 };

/** What an arena is made of. */
interface ArenaParts {
  /**
   * Its results feed later steps: `paintWall` the wall materials, `detailed` the water, and
   * `relief`, where there is one, follows the sun.
   */
  floor: FloorResult;
  walls: BuiltWalls;
  bushes: BushFade;
  storm: StormVeil;
  flames: GlowSet | undefined;
  /**
   * Built on painted sites only.
   */
  scatter: MapScatter | undefined;
  features: MapFeatureFx | undefined;
  motes: Motes;
  blocks: WallBlocks;
  modeMotion: ModeMotion | undefined;
  /**
   * Whatever can hide a fighter and has to fade. `partsOf` collects these from the textured
   * floor's props, the dressing and the mode's yard, and `occlusion` runs through them.
   */
  blockerFaders: BlockerFader[];
}

type ArenaPlan = [
  scene: Scene,
  state: DuelState,
  look: ArenaLook,
  mapId: LookId,
  quality?: QualityTier,
  kind?: ModePropsKind,
];

/**
 * The same steps without pauses, for callers that need the finished arena at once.
 */
export function buildArena(...plan: ArenaPlan): ArenaBuilder {
  return allAtOnce(arenaSteps(...plan));
}

/** So that a page can draw while its arena is built. What is given up leaves nothing behind. */
export function* arenaSteps(
  ...[scene, state, look, mapId, quality = 'high', kind]: ArenaPlan
): Steps<ArenaBuilder> {
  // The site exists before any part does, because the parts hang what they make on its group and
  // its `owned` list. That is why `freeSite` can clear away a half-built arena from the site
  // alone.
  const site = createSite(state, look, mapId, quality, kind);
  scene.add(site.group);
  applyLightingMood(scene, state.seed >>> 0, quality, mapId);
  if (scene.fog instanceof Fog) setFields(scene.fog, CLEAR_AIR);
  // The delegated generator passes its pauses on to the caller, and its return value becomes the
  // parts. `freeSite` is the way back if the building is given up in between.
  return new ArenaBuilder(site, yield* undoable(partsOf(site), () => freeSite(site)));
}

/**
 * Each yield is a point where the caller may draw a frame. The order follows the data: the floor
 * gives the wall paint, the walls give gates and covered places, and the flames and motes go to
 * the effects made after them.
 */
function* partsOf(site: ArenaSite): Steps<ArenaParts> {
  const { state, mapId, kind } = site;
  const blockerFaders: BlockerFader[] = [];
  const floor = site.painted ? buildPaintedFloor(site) : buildTexturedFloor(site);
  yield;
  // One maker serves both the standing walls and the `WallBlocks` below, so the two take their
  // materials from the same source.
  const wallMaterial = wallMaterialMaker(site, floor.paintWall);
  const walls = yield* wallSteps(site, wallMaterial);
  yield* borderSteps(site);
  // A baked picture has its water painted in.
  if (!site.painted || hasGroundPlate(mapId)) buildWater(site, floor.detailed);
  yield;
  const bushes = buildBushes(site, walls.gates);
  const storm = new StormVeil(site);
  yield;
  // The painted floor gets its scatter further down instead, so a site has either these props or
  // that scatter.
  if (!site.painted) blockerFaders.push(dressTexturedFloor(site));
  const flames = buildDressing(site, blockerFaders);
  yield;
  const scatter = site.painted ? buildMapScatter(site) : undefined;
  // Walls and dressing come before this, so that what they have noted is in the list when the
  // single mesh is made from it. An empty list adds no mesh.
  if (site.contactShadows.length > 0) site.group.add(contactShadowMesh(site.contactShadows));
  yield;
  // Stays empty on maps without features. `update` and `onEvent` then do the flicker and the wall
  // dust themselves.
  const features = mapFeaturesOf(state) && new MapFeatureFx(site, flames, walls.gates);
  // A fixed seed of their own keeps the motes from drawing on the match's random numbers.
  const motes = new Motes(site.group, 160, randomStream(13));
  const blocks = new WallBlocks(site, wallMaterial, walls.covered, motes);
  // Remains undefined without a mode kind, hence the optional calls in `update` and `onEvent`.
  let modeMotion: ModeMotion | undefined;
  if (kind) {
    const yard = new PropYard(site, motes, walls.covered);
    modeMotion = buildModeProps(yard, kind);
    blockerFaders.push(yard.tall);
  }
  return {
    ...{ floor, walls, bushes, storm, flames, scatter, features },
    ...{ motes, blocks, modeMotion, blockerFaders },
  };
}

function dressTexturedFloor(site: ArenaSite): PropManager {
  const generator = procProps();
  const props = new PropManager({
    ...dressingRequest(site),
    proc: generator && procSupply(site, generator),
  });
  // `freeSite` disposes of the props through this list, while the returned manager serves the
  // caller as a blocker fader.
  site.owned.push(props);
  buildClutter(site);
  return props;
}

/**
 * Hands over the `uTime` uniform object and not its number, so that the value written every frame
 * in `update` can reach the props too.
 */
function dressingRequest({ group, state, mapId, quality, ambient, uniforms }: ArenaSite) {
  return { group, state, mapId, tier: quality, ambient, uTime: uniforms.uTime };
}

/**
 * Shared by a build that is given up and by `dispose`. Taking the group out first means the scene
 * no longer draws what is being released, and `owned` holds the resources that need their own
 * call.
 */
function freeSite({ group, owned }: ArenaSite): void {
  group.removeFromParent();
  releaseSceneTree(group);
  for (const resource of owned) resource.dispose();
}

export class ArenaBuilder {
  readonly group: Group;
  readonly motes: Motes;

  private readonly seeThrough: WallSeeThrough;
  /**
   * Set by `occlusion` and read by `update`. Until the first `occlusion` call the bushes get no
   * camera position.
   */
  private camera: Camera | undefined;
  /**
   * Clock of the last update. It starts at 0, so a first call at 40 s still yields a step of only
   * 0.1 s.
   */
  private lastT = 0;
  private disposed = false;

  constructor(
    readonly site: ArenaSite,
    private readonly parts: ArenaParts,
  ) {
    this.group = site.group;
    this.motes = parts.motes;
    this.seeThrough = new WallSeeThrough(site.walls);
  }

  /** For the stage's warm-up: switches the walls to their see-through programs, and returns the way back. */
  fadeVariant(): () => void {
    return this.seeThrough.variant();
  }

  startShadowProxies(): void {
    // Empties the list while taking it, so a second call finds no jobs and builds nothing twice.
    const jobs = this.site.proxyJobs.splice(0);
    // The builder returns its own clean-up, which joins the owned resources. The callback lets it
    // ask whether the arena is still in use.
    if (jobs.length > 0) this.site.owned.push({ dispose: buildShadowProxies(jobs, () => !this.disposed) });
  }

  /** Every frame after the camera has moved: clears the view to the first `count` targets. */
  occlusion(camera: Camera, targets: readonly Vector3[], dt: number, count = targets.length): void {
    this.camera = camera;
    this.seeThrough.update(camera.position, targets, count, dt);
    this.parts.storm.cull(camera);
    // The storm is cleared around the first target alone, and with a count of 0 around none.
    this.parts.storm.clearAround(count > 0 ? targets[0] : undefined, dt);
    for (const fader of this.parts.blockerFaders) fader.fadeBlockers(camera, targets, count, dt);
    this.parts.walls.kit?.update(camera);
  }

  /** `clock` is the view's clock in seconds. */
  update(
    clock: number,
    fighters: readonly ArenaFighter[],
    ring?: { cx: number; cy: number; r: number } | null,
    sun?: DirectionalLight,
  ): void {
    const { uniforms, sway } = this.site;
    const { floor, storm, scatter, features, flames, blocks, modeMotion, bushes } = this.parts;
    // A clock that jumps back gives 0 and not a negative step; from 12 s to 15 s gives 0.1.
    const dt = clamp(clock - this.lastT, 0, LONGEST_FRAME);
    // Takes the real clock even when the step was cut, so the lost time is not made up in later
    // frames.
    this.lastT = clock;
    if (sun) floor.relief?.sync(sun);
    uniforms.uTime.value = clock;
    // These materials carry time uniforms of their own, which the shared one above does not reach.
    for (const material of sway) material.uniforms.uTime.value = clock;
    storm.update(ring, clock);
    this.placeRipples(fighters);
    scatter?.update(fighters, dt);

    // The feature effects were given the flames when they were made, so the plain flicker runs
    // only in their absence.
    if (features) features.update(dt, fighters);
    else if (flames) flicker(flames, clock);
    blocks.update(dt);
    modeMotion?.update(dt, clock);
    this.motes.update(dt);
    bushes.update(fighters, this.camera?.position, dt);
  }

  onEvent(event: DuelEvent): void {
    const { features, modeMotion } = this.parts;
    if (features) features.onEvent(event);
    else if (event.type === 'wallBreak') wallBreakDust(this.motes, event);
    // Stands apart from the choice above, as the mode's props hear of a wave with or without map
    // features.
    if (event.type === 'mutWave') modeMotion?.onWave?.();
  }

  dispose(): void {
    if (this.disposed) return;
    // Set before anything is freed: it turns a second call into a no-op and tells the shadow
    // proxies to stop.
    this.disposed = true;
    freeSite(this.site);
  }

  /**
   * Writes into the vectors the uniform already holds, one slot per fighter by index. Fighters
   * beyond `WATCHED_FIGHTERS` get no ripples.
   */
  private placeRipples(fighters: readonly ArenaFighter[]): void {
    const slots = this.site.uniforms.uWho.value;
    for (let index = 0; index < Math.min(fighters.length, WATCHED_FIGHTERS); index++) {
      const { x, y, vx = 0, vy = 0, alive } = fighters[index];
      // From 0.1 at rest to 1 at full speed. A velocity of (42, 56) has length 70, half of 140,
      // and gives 0.55.
      const strength = 0.1 + 0.9 * Math.min(1, Math.hypot(vx, vy) / FULL_RIPPLE_SPEED);
      // A dead fighter keeps the slot but is moved far off, so the others' slots do not shift.
      slots[index].set(alive ? x : FAR_AWAY, alive ? y : FAR_AWAY, strength);
    }
  }
}
