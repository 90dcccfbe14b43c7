// The 3D arena of one match: built once in a fixed order, moved every frame, and freed as a whole.

import type { Camera, DirectionalLight, Group, Scene, Vector3 } from 'three';
import type { LookId } from '../../../game/arenas/ids';
import { clamp } from '../../../game/core/numbers';
import { randomStream } from '../../../game/core/rng';
import type { DuelEvent, DuelState } from '../../../game/sim';
import { releaseSceneTree } from '../../kit3d/page/dispose';
import type { QualityTier } from '../../kit3d/quality/tiers';
import { buildShadowProxies } from '../../kit3d/shading/shadow-proxies';
import { applyLightingMood, buildMapScatter, type MapScatter, PropManager, procProps } from '../dressing';
import { type ArenaLook, hasGroundPlate } from '../looks';
import type { ModePropsKind } from '../scenery/mode-kinds';
import { type ArenaFighter, FAR_AWAY, WATCHED_FIGHTERS } from '../scenery/site';
import type { GlowSet } from '../scenery/sprites';
import type { BlockerFader } from '../scenery/tall-blockers';
import { buildBorder } from './border';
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
import { type BuiltWalls, buildWalls } from './walls';
import { wallMaterialMaker } from './walls/materials';
import { WallSeeThrough } from './walls/see-through';
import { WallBlocks } from './walls/wall-blocks';
import { buildWater } from './water';

const LONGEST_FRAME = 0.1;
const FULL_RIPPLE_SPEED = 140;

export class ArenaBuilder {
  readonly site: ArenaSite;
  readonly group: Group;
  readonly motes: Motes;

  private readonly floor: FloorResult;
  private readonly walls: BuiltWalls;
  private readonly seeThrough: WallSeeThrough;
  private readonly bushes: BushFade;
  private readonly storm: StormVeil;
  private readonly flames: GlowSet | undefined;
  private readonly scatter: MapScatter | undefined;
  private readonly features: MapFeatureFx | undefined;
  private readonly blocks: WallBlocks;
  private readonly modeMotion: ModeMotion | undefined;
  private readonly blockerFaders: BlockerFader[] = [];
  private camera: Camera | undefined;
  private lastT = 0;
  private disposed = false;

  constructor(
    scene: Scene,
    state: DuelState,
    look: ArenaLook,
    mapId: LookId,
    quality: QualityTier = 'high',
    kind?: ModePropsKind,
  ) {
    const site = createSite(state, look, mapId, quality, kind);
    this.site = site;
    this.group = site.group;
    scene.add(site.group);
    applyLightingMood(scene, state.seed >>> 0, quality, mapId);

    this.floor = site.painted ? buildPaintedFloor(site) : buildTexturedFloor(site);
    const wallMaterial = wallMaterialMaker(site, this.floor.paintWall);
    this.walls = buildWalls(site, wallMaterial);
    this.seeThrough = new WallSeeThrough(site.walls);
    buildBorder(site);
    // A baked picture has its water painted in.
    if (!site.painted || hasGroundPlate(mapId)) buildWater(site, this.floor.detailed);
    this.bushes = buildBushes(site, this.walls.gates);
    this.storm = new StormVeil(site);
    if (!site.painted) this.dressTexturedFloor();
    this.flames = buildDressing(site, this.blockerFaders);
    this.scatter = site.painted ? buildMapScatter(site) : undefined;
    this.features = mapFeaturesOf(state) && new MapFeatureFx(site, this.flames, this.walls.gates);
    this.motes = new Motes(site.group, 160, randomStream(13));
    this.blocks = new WallBlocks(site, wallMaterial, this.walls.covered, this.motes);
    if (kind) {
      const yard = new PropYard(site, this.motes, this.walls.covered);
      this.modeMotion = buildModeProps(yard, kind);
      this.blockerFaders.push(yard.tall);
    }
  }

  /** For the stage's warm-up: switches the walls to their see-through programs, and returns the way back. */
  fadeVariant(): () => void {
    return this.seeThrough.variant();
  }

  startShadowProxies(): void {
    const jobs = this.site.proxyJobs.splice(0);
    if (jobs.length > 0) this.site.owned.push({ dispose: buildShadowProxies(jobs, () => !this.disposed) });
  }

  /** Every frame after the camera has moved: clears the view to the first `count` targets. */
  occlusion(camera: Camera, targets: readonly Vector3[], dt: number, count = targets.length): void {
    this.camera = camera;
    this.seeThrough.update(camera.position, targets, count, dt);
    for (const fader of this.blockerFaders) fader.fadeBlockers(camera, targets, count, dt);
    this.walls.kit?.update(camera);
  }

  /** `clock` is the view's clock in seconds. */
  update(
    clock: number,
    fighters: readonly ArenaFighter[],
    ring?: { cx: number; cy: number; r: number } | null,
    sun?: DirectionalLight,
  ): void {
    const { uniforms, sway } = this.site;
    const dt = clamp(clock - this.lastT, 0, LONGEST_FRAME);
    this.lastT = clock;
    if (sun) this.floor.relief?.sync(sun);
    uniforms.uTime.value = clock;
    for (const material of sway) material.uniforms.uTime.value = clock;
    this.storm.update(ring, clock);
    this.placeRipples(fighters);
    this.scatter?.update(fighters, dt);

    if (this.features) this.features.update(dt, fighters);
    else if (this.flames) flicker(this.flames, clock);
    this.blocks.update(dt);
    this.modeMotion?.update(dt, clock);
    this.motes.update(dt);
    this.bushes.update(fighters, this.camera?.position, dt);
  }

  onEvent(event: DuelEvent): void {
    if (this.features) this.features.onEvent(event);
    else if (event.type === 'wallBreak') wallBreakDust(this.motes, event);
    if (event.type === 'mutWave') this.modeMotion?.onWave?.();
  }

  dispose(): void {
    if (this.disposed) return;
    this.disposed = true;
    this.group.removeFromParent();
    releaseSceneTree(this.group);
    for (const resource of this.site.owned) resource.dispose();
  }

  private placeRipples(fighters: readonly ArenaFighter[]): void {
    const slots = this.site.uniforms.uWho.value;
    for (let index = 0; index < Math.min(fighters.length, WATCHED_FIGHTERS); index++) {
      const { x, y, vx = 0, vy = 0, alive } = fighters[index];
      const strength = 0.1 + 0.9 * Math.min(1, Math.hypot(vx, vy) / FULL_RIPPLE_SPEED);
      slots[index].set(alive ? x : FAR_AWAY, alive ? y : FAR_AWAY, strength);
    }
  }

  private dressTexturedFloor(): void {
    const { site } = this;
    const generator = procProps();
    const props = new PropManager({
      ...dressingRequest(site),
      proc: generator && procSupply(site, generator),
    });
    this.blockerFaders.push(props);
    site.owned.push(props);
    buildClutter(site);
  }
}

function dressingRequest({ group, state, mapId, quality, ambient, uniforms }: ArenaSite) {
  return { group, state, mapId, tier: quality, ambient, uTime: uniforms.uTime };
}
