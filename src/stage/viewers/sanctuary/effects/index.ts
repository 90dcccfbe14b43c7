// Everything small over the sanctuary that glows, drifts or bursts. Emitters write their points anew in every frame.
import { Box3, type Mesh, Vector3 } from 'three';
import { releaseSceneTree } from '../../../kit3d/page/dispose';
import type { SanctuaryEffect, SanctuaryScene, SceneBridge, SceneIsland } from '../../protocol/sanctuary';
import type { SceneryLayer } from '../scenery';
import { type BuildingAnchor, DEPTH_SCALE, type Tier } from '../shared';
import type { ViewStage } from '../view-stage';
import type { Air, Emitter, MapWindow } from './air';
import { butterflies, fireflies, glints, halos, motes, plumes, ripples } from './ambience';
import { Birds } from './birds';
import { buildingEmitter } from './building-life';
import { GLOW, PointPool, SOFT } from './point-pool';
import { portalDisc } from './portal-disc';
import { type Burst, burstShot, popShot, ShotList } from './shots';

/**
 * What has to be run, and later taken down, for one building.
 */
interface LivelyBuilding {
  emit: Emitter;
  discs: Mesh[];
}

const MOTES: Record<Tier, number> = { high: 14, medium: 8, low: 0 };
const POND_SHARE = 0.4;
/**
 * Shares of the way from the island's middle to its coast, one ring of glints for each.
 */
const GLINT_RINGS = [0.3, 0.5, 0.68, 0.82];
const GLINT_STEP = 6;
const GOLD = [0xffd24d, 0xfff2a0, 0xffffff];
const PARTY = { colors: [0xffd24d, 0xff6f91, 0x6cf08a, 0x7ff0ff, 0xffffff], count: 36, size: 14, spread: 90 };
const COLLECTED = { colors: GOLD.slice(0, 2), count: 14, size: 10, spread: 50, height: 0.8 };
const CLEARED = { colors: [0xd8c8a8, 0xb8a888], count: 16, size: 40, spread: 60, isSoft: true };
const BRIDGE = { colors: GOLD, count: 40, size: 14, spread: 70, height: -40 };

export class SanctuaryEffects {
  /**
   * Both pools hold this very object as their uniform, so `step` changes its value and must not
   * replace the object.
   */
  private readonly pixelScale = { value: 1 };
  private readonly air: Air;
  private readonly shots = new ShotList();
  private readonly buildings = new Map<string, LivelyBuilding>();
  private readonly popping = new Set<Mesh>();
  /** Hidden while the whole world is in view; the others stay. */
  private nearby: Emitter[] = [];
  private everywhere: Emitter[] = [];
  private birds?: Birds;

  constructor(private readonly stage: ViewStage) {
    const [glow, soft] = [GLOW, SOFT].map((look) => new PointPool(look, this.pixelScale));
    this.air = { glow, soft, time: 0, night: 0, view: { cx: 0, cy: 0, width: 1, height: 1, scale: 1 } };
    stage.scene.add(glow.points, soft.points);
  }

  /**
   * Counts just the shots. Ambience, building lights and birds go on without end and do not make
   * this true.
   */
  get isBusy(): boolean {
    return !this.shots.isEmpty;
  }

  focus(view: MapWindow): void {
    this.air.view = view;
  }

  /**
   * The discs become children of the mesh, so they can use the anchors' model coordinates and
   * follow its scale. An id that is still in use should go through `gone` first, because the map
   * is the one place that remembers its discs.
   */
  built(id: string, mesh: Mesh, anchors: readonly BuildingAnchor[]): void {
    const discs = anchors
      .filter(({ kind }) => kind === 'portal')
      .map((anchor) => portalDisc(anchor, this.stage.uniforms));
    if (discs.length > 0) mesh.add(...discs);
    this.buildings.set(id, { emit: buildingEmitter(mesh, anchors), discs });
  }

  /**
   * Takes down the discs and stops the emitter; an unknown id does nothing. The building's mesh
   * itself is left to the caller.
   */
  gone(id: string): void {
    for (const disc of this.buildings.get(id)?.discs ?? []) {
      disc.removeFromParent();
      releaseSceneTree(disc);
    }
    this.buildings.delete(id);
  }

  burst(burst: Burst): void {
    this.shots.add(burstShot(burst));
  }

  pop(mesh: Mesh): void {
    // A second jump would start from a squashed size.
    if (this.popping.has(mesh)) return;
    this.popping.add(mesh);
    const shot = popShot(mesh);
    // Wraps the shot to free the mesh at progress 1. `ShotList` plays that last step even when a
    // long frame jumps past the end, so the mesh can't stay locked.
    this.shots.add({
      seconds: shot.seconds,
      play: (progress, air) => {
        shot.play(progress, air);
        if (progress === 1) this.popping.delete(mesh);
      },
    });
  }

  openBridge({ ax, ay, bx, by }: SceneBridge): void {
    // Map y becomes world z through `DEPTH_SCALE`; world y is the height.
    const middle = new Vector3((ax + bx) / 2, BRIDGE.height, ((ay + by) / 2) * DEPTH_SCALE);
    this.burst({ ...BRIDGE, at: middle });
  }

  /**
   * Clearing has a place of its own and needs no mesh. The other effects look up theirs by id and
   * are dropped without a sound if there is none.
   */
  play(effect: SanctuaryEffect, meshOf: (id: string) => Mesh | undefined): void {
    if (effect.fx === 'clear') {
      this.burst({ ...CLEARED, at: new Vector3(effect.x, 10, effect.y * DEPTH_SCALE) });
      return;
    }
    const mesh = meshOf(effect.id);
    if (!mesh) return;
    // Measured before `pop` is queued. `at` is the middle of the box in x and z, at its top; for a
    // collection it is lowered to 0.8 of the top's world height.
    const box = new Box3().setFromObject(mesh);
    const at = box.getCenter(new Vector3()).setY(box.max.y);
    if (effect.fx === 'collect') {
      this.burst({ ...COLLECTED, at: at.setY(box.max.y * COLLECTED.height) });
      return;
    }
    this.pop(mesh);
    this.burst({ ...PARTY, at });
  }

  /** After the scenery has changed, since much of this life hangs on it. */
  setAmbience({ islands, decor }: SanctuaryScene, planted: readonly SceneryLayer[]): void {
    const { tier, isAnimated, sways, uniforms, scene } = this.stage;
    const ponds = decor.filter(({ n }) => n === 'pond').map(({ x, y, w }) => ({ x, y, r: w * POND_SHARE }));
    const pools = [...ponds, ...planted.flatMap((layer) => layer.pools)];
    const owned = islands.filter((island) => island.owned);
    const ice = islands.filter(({ id }) => id === 'ice' && tier !== 'low');
    this.nearby = [
      plumes(planted.flatMap((layer) => layer.smokers)),
      motes(isAnimated ? MOTES[tier] : 0),
      ripples(pools),
      halos(planted.flatMap((layer) => layer.halos)),
      glints(
        ice.flatMap((island) => GLINT_RINGS.flatMap((share, turn) => ring(island, share, GLINT_STEP, turn))),
      ),
    ];
    this.everywhere = [fireflies(owned.flatMap((island) => ring(island, 0.85, 6)))];
    if (sways) this.everywhere.push(butterflies(owned.flatMap((island) => ring(island, 0.6, 9))));
    // Birds exist exactly when they should: nothing to make or to remove.
    if (sways === Boolean(this.birds)) return;
    this.birds?.dispose();
    this.birds = sways ? new Birds(uniforms) : undefined;
    if (this.birds) scene.add(this.birds.mesh);
  }

  step(dt: number): void {
    const { stage, air } = this;
    const { glow, soft } = air;
    const { top, bottom } = stage.camera;
    // Device pixels per world unit: a canvas 800 pixels high that shows 400 units gives 2. The
    // lower bound keeps a camera without height from dividing by zero.
    this.pixelScale.value = stage.renderer.domElement.height / Math.max(0.001, top - bottom);
    air.time = stage.uniforms.uTime.value;
    air.night = stage.uniforms.uNight.value;
    // Emptying must come before the first emitter and closing after the last shot, since `close`
    // fixes how many points are drawn.
    glow.empty();
    soft.empty();
    // A full pool leaves out what comes later, so this order is also a ranking: buildings, then
    // ambience, then shots.
    for (const { emit } of this.buildings.values()) emit(air);
    for (const emit of this.everywhere) emit(air);
    if (!stage.isFar) for (const emit of this.nearby) emit(air);
    this.shots.step(dt, air);
    glow.close();
    soft.close();
    this.birds?.fly(air);
    // After `fly`, which sets the visibility itself and would undo this.
    if (this.birds && stage.isFar) this.birds.mesh.visible = false;
  }
}

/** Every so many points of the coast, drawn in towards the island's middle. */
function ring({ coast }: SceneIsland, share: number, step: number, turn = 0): { x: number; y: number }[] {
  const mean = (axis: 0 | 1) => coast.reduce((sum, point) => sum + point[axis], 0) / coast.length;
  const [x, y] = [mean(0), mean(1)];
  return coast
    .filter((_, index) => (index + turn) % step === 0)
    .map((point) => ({ x: x + (point[0] - x) * share, y: y + (point[1] - y) * share }));
}
