// The one effects system of a match. Everything is fire and forget: a call emits pieces that live out their own
// time in pools made here. All of it hangs in `group`, so it ends when the group leaves the scene.
import { type Camera, Frustum, Group, Matrix4, type Object3D, type Vector3 } from 'three';
import type { DuelEffect, DuelState, Fighter } from '../../../game/sim';
import { disposeTree } from '../../kit3d/models/resources';
import type { QualityTier } from '../../kit3d/quality/tiers';
import { smoothK } from '../../kit3d/rates';
import type { AmbientKind } from '../looks/types';
import type { EffectTools } from './effect-tools';
import { fitHeight, fitLife, fitParticle, fitPoint, fitSize, HitFit } from './fit/hit-fit';
import { EARTH, type GroundMatter } from './ground-matter';
import { DRAW_ORDER } from './instance-layer';
import type { DecalKind } from './kit-tables';
import { colorOf, type Tone, WHITE } from './kits';
import { effectAtlas } from './particles/atlas';
import { Brush } from './particles/brush';
import { ParticleBuffer } from './particles/buffer';
import { FxEmitter, VFX_TIERS } from './particles/emitter';
import { blankParticle, ONE_FRAME, type Particle, type ParticleSpec } from './particles/particle';
import { INKED_FROM_ALPHA } from './particles/shader';
import { atlasIndex, CELL_KINDS, KINDS_OF_CELLS, type SpriteName } from './particles/sprites';
import { Ambience } from './recipes/ambience';
import { death, superBurst, windup } from './recipes/bursts';
import { decal, dust, spikeDebris } from './recipes/ground';
import { type Hit, hit, muzzle } from './recipes/hits';
import { BoltStrands } from './solids/bolt-strands';
import { CLUSTER_PLANS, clusterGeometry } from './solids/cluster-shape';
import { CLUSTER_TONES, Clusters } from './solids/clusters';
import { Pillars } from './solids/pillars';
import { RING_HEIGHT, Rings } from './solids/rings';
import { type EndedSpike, SpikeField } from './solids/spike-field';
import { ZoneDiscs } from './solids/zone-discs';
import { endOfDisc } from './supers/avalanche';
import { SuperCaster } from './supers/caster';
import { drawPresences } from './supers/presences';

const FLOOR_DIM = { follows: 14, lifts: 0.9 } as const;
const LITTER = { size: 0.8, life: 0.5 } as const;
/** Until a camera is known: the match's own, 62 degrees above the ground at the larger y. */
const USUAL_VIEW = new Matrix4().makeRotationX((62 * Math.PI) / 180);

export class VfxSystem implements EffectTools {
  readonly group = new Group();
  readonly atlas = effectAtlas();
  readonly add = new ParticleBuffer(
    { capacity: 3000, shines: true, flat: false, order: DRAW_ORDER.light },
    this.atlas.texture,
  );
  readonly norm = new ParticleBuffer(
    { capacity: 1500, shines: false, flat: false, order: DRAW_ORDER.matter },
    this.atlas.texture,
  );
  readonly flatAdd = new ParticleBuffer(
    { capacity: 500, shines: true, flat: true, order: DRAW_ORDER.groundLight },
    this.atlas.texture,
  );
  readonly flatNorm = new ParticleBuffer(
    { capacity: 700, shines: false, flat: true, order: DRAW_ORDER.marks },
    this.atlas.texture,
  );
  /** The bodies of shots, mines and supers, which show above bushes and yet must not hide a fighter. */
  readonly bodiesAdd = new ParticleBuffer(
    { capacity: 900, shines: true, flat: false, order: DRAW_ORDER.lightBodies },
    this.atlas.texture,
  );
  readonly bodiesNorm = new ParticleBuffer(
    { capacity: 600, shines: false, flat: false, order: DRAW_ORDER.solidBodies },
    this.atlas.texture,
  );
  readonly buffers = [this.add, this.norm, this.flatAdd, this.flatNorm, this.bodiesAdd, this.bodiesNorm];
  readonly spikes = new SpikeField();
  readonly ice = new Clusters(clusterGeometry(CLUSTER_PLANS.ice), CLUSTER_TONES.ice);
  readonly thorns = new Clusters(clusterGeometry(CLUSTER_PLANS.thorns), CLUSTER_TONES.thorns);
  readonly boltsAdd = new BoltStrands(40, 'light');
  readonly strandsSolid = new BoltStrands(24, 'matter');
  readonly rings = new Rings();
  readonly pillars = new Pillars();
  readonly zones = new ZoneDiscs();
  readonly emitter = new FxEmitter();
  readonly supers: SuperCaster;

  /** The match being shown; shots find their owners in it. */
  state: DuelState | null = null;
  kind: AmbientKind = 'dust';
  /** Takes effect when `quality` is written next. */
  powerK = 1;
  /** The count factor of quality and power. */
  countFactor = 1;
  /** Multiplies every particle's size; the caster raises it while it draws. */
  sizeFactor = 1;
  litter = false;
  /** Whether what is emitted belongs to a foe's shot, whose body has a red rim. */
  foeShot = false;
  dimTarget = 0;
  floorDim = 0;
  /** The part of a wind-up spark that is carried from call to call. */
  windupCarry = 0;

  private matter = EARTH;
  private tier: QualityTier = 'high';
  private readonly brush = new Brush(this);
  private readonly ambience = new Ambience(this);
  private readonly frustum = new Frustum();
  private readonly view = USUAL_VIEW.clone();
  private readonly viewProjection = new Matrix4();
  private readonly onSpikeEnd = (spike: EndedSpike) => spikeDebris(this, spike);

  constructor(scene: Object3D, quality: QualityTier = 'high') {
    const layers = [
      ...this.buffers,
      this.ice,
      this.thorns,
      this.strandsSolid,
      this.boltsAdd,
      this.rings,
      this.pillars,
      this.zones,
    ];
    this.group.name = 'effects';
    this.group.add(this.spikes.group, ...layers.map(({ layer }) => layer.mesh));
    this.supers = new SuperCaster(this, quality !== 'low');
    this.quality = quality;
    scene.add(this.group);
  }

  get ground(): GroundMatter {
    return this.matter;
  }

  set ground(matter: GroundMatter) {
    this.matter = matter;
    this.thorns.standIn(matter);
  }

  get quality(): QualityTier {
    return this.tier;
  }

  set quality(tier: QualityTier) {
    const { counts, room } = VFX_TIERS[tier];
    this.tier = tier;
    this.countFactor = counts * this.powerK;
    this.emitter.setTier(tier);
    for (const buffer of this.buffers) buffer.limit = Math.round(buffer.capacity * room * this.powerK);
  }

  /** Particles refused so far for lack of room. */
  get poolFull(): number {
    return this.buffers.reduce((sum, buffer) => sum + buffer.full, 0);
  }

  /** Particles refused so far by the frame's budget. */
  get totalDropped(): number {
    return this.emitter.budget.totalDropped;
  }

  /** Shows every empty layer until the next update, so that its shader is compiled before the fight. */
  prime(): void {
    this.group.traverse((object) => {
      object.visible = true;
    });
  }

  /** Particles that this camera can never see are not emitted. */
  setView(camera: Camera): void {
    camera.updateMatrixWorld();
    this.view.copy(camera.matrixWorldInverse);
    this.frustum.setFromProjectionMatrix(
      this.viewProjection.multiplyMatrices(camera.projectionMatrix, this.view),
    );
    for (const buffer of this.buffers) buffer.view = this.frustum;
    this.zones.dangers.view = this.frustum;
  }

  screenTurn(heading: number): number {
    const { elements } = this.view;
    const x = Math.cos(heading);
    const y = Math.sin(heading);
    return Math.atan2(elements[1] * x + elements[9] * y, elements[0] * x + elements[8] * y);
  }

  /** How many particles an effect of nominal count `count` draws. */
  count(count: number): number {
    return Math.max(1, Math.round(count * this.countFactor));
  }

  /** While on, neither the quality's limits nor the frame's budget drop anything. */
  setPriority(on: boolean): void {
    if (this.emitter.budget.priority === on) return;
    this.emitter.budget.priority = on;
    for (const buffer of this.buffers) buffer.priority = on;
  }

  sprite(name: SpriteName, x: number, y: number, z: number): Brush {
    return this.brush.begin(name, x, y, z);
  }

  emit({
    sprite = 'circle_05',
    startColour = WHITE,
    endColour = startColour,
    startSize,
    endSize = startSize,
    ...rest
  }: Particle): void {
    this.emitFx({
      ...blankParticle(),
      ...rest,
      sprite: atlasIndex(sprite),
      startColour: colorOf(startColour),
      endColour: colorOf(endColour),
      startSize,
      endSize,
    });
  }

  /** Changes the record: it is scaled and fitted in place. */
  emitFx(particle: ParticleSpec): void {
    particle.startSize *= this.sizeFactor;
    particle.endSize *= this.sizeFactor;
    if (this.litter && !particle.flat && particle.life !== ONE_FRAME) {
      particle.startSize *= LITTER.size;
      particle.endSize *= LITTER.size;
      particle.life *= LITTER.life;
    }
    fitParticle(particle);
    if (particle.flat) (particle.add ? this.flatAdd : this.flatNorm).emitFx(particle);
    else if (particle.life === ONE_FRAME) {
      if (this.foeShot && hasLine(particle)) this.bodiesNorm.emitRim(particle);
      (particle.add ? this.bodiesAdd : this.bodiesNorm).emitFx(particle);
    } else (particle.add ? this.add : this.norm).emitFx(particle);
  }

  ring(
    x: number,
    y: number,
    startRadius: number,
    endRadius: number,
    life: number,
    color: Tone,
    alpha = 0.8,
  ): void {
    fitPoint(x, y);
    if (
      this.rings.add(
        HitFit.outX,
        HitFit.outY,
        fitSize(startRadius),
        fitSize(endRadius),
        life,
        colorOf(color),
        alpha,
      )
    )
      return;
    this.sprite('circle_03', x, y, RING_HEIGHT)
      .flat()
      .life(life)
      .size((2 * startRadius) / this.sizeFactor, (2 * endRadius) / this.sizeFactor)
      .tint(color)
      .alpha(alpha)
      .go();
  }

  pillar(x: number, y: number, height: number, radius: number, life: number, color: Tone): void {
    fitPoint(x, y);
    this.pillars.add(
      HitFit.outX,
      HitFit.outY,
      fitHeight(height),
      fitSize(radius) * this.sizeFactor,
      fitLife(life),
      colorOf(color),
    );
  }

  decal(kind: DecalKind, x: number, y: number, radius: number, life = 6): void {
    decal(this, kind, x, y, radius, life);
  }

  scorch(x: number, y: number, radius: number, life = 6): void {
    decal(this, 'scorch', x, y, radius, life);
  }

  dust(x: number, y: number, count = 2, vx = 0, vy = 0, size = 54): void {
    dust(this, { x, y, count, vx, vy, size });
  }

  hit(blow: Hit): void {
    hit(this, blow);
  }

  muzzle(x: number, y: number, angle: number, type: string, distance = 34): void {
    muzzle(this, x + Math.cos(angle) * distance, y + Math.sin(angle) * distance, angle, type);
  }

  death(x: number, y: number, type: string, size: number): void {
    death(this, x, y, type, size);
  }

  superBurst(x: number, y: number, type: string, size?: 'usual' | 'large'): void {
    superBurst(this, x, y, type, size);
  }

  /** Every frame of a super's wind-up, `elapsed` seconds into it. */
  windup(x: number, y: number, type: string, elapsed: number, dt = 1 / 60): void {
    windup(this, x, y, type, elapsed, dt);
  }

  ambient(
    dt: number,
    fighters: readonly Fighter[],
    target: Vector3,
    hasOwnSteps: (slot: number) => boolean,
  ): void {
    this.ambience.update(dt, fighters, target, hasOwnSteps);
  }

  /** Once a frame: the discs and emitters of the zones, and the breath of the cones. */
  effects(effects: readonly DuelEffect[], clock: number, fighters: readonly Fighter[]): void {
    for (const effect of effects) {
      const owner: Fighter | undefined = fighters[effect.o];
      if (effect.kind === 'zone') {
        const end = endOfDisc(effect, effects);
        if (end) this.zones.zone(effect, this.supers.zoneColor(effect, owner), end);
        this.supers.zoneFrame(effect, owner);
      } else if (effect.kind === 'prismfield') {
        this.zones.prismField(effect);
      } else if (effect.kind !== 'link' && owner?.alive) {
        this.supers.coneFrame(effect, owner);
      }
    }
    if (this.state) drawPresences(this, this.state, clock);
    this.zones.draw(clock);
  }

  /** Last in the frame, when everybody has emitted. */
  update(dt: number): void {
    this.emitter.beginFrame();
    this.supers.update(dt);
    for (const buffer of this.buffers) buffer.update(dt);
    this.spikes.update(dt, this.onSpikeEnd);
    this.ice.update(dt);
    this.thorns.update(dt);
    this.boltsAdd.update(dt);
    this.strandsSolid.update(dt);
    this.rings.update(dt);
    this.pillars.update(dt);
    this.floorDim += (this.dimTarget - this.floorDim) * smoothK(FLOOR_DIM.follows, dt);
    this.dimTarget = Math.max(0, this.dimTarget - FLOOR_DIM.lifts * dt);
  }

  /** Ends the light, the buffers and the delayed steps. */
  dispose(): void {
    this.supers.clear();
    this.group.removeFromParent();
    disposeTree(this.group);
    this.state = null;
  }
}

/** Light has none, and neither has what lies within a body. */
function hasLine({ sprite, startOpacity }: ParticleSpec): boolean {
  return KINDS_OF_CELLS[sprite] < CELL_KINDS.soft && startOpacity >= INKED_FROM_ALPHA;
}
