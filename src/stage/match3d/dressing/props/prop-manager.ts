// Rocks, wood and plants over an arena with the textured floor. Procedural props stand at once, models as they arrive.

import {
  type BufferGeometry,
  type Camera,
  Color,
  Group,
  InstancedMesh,
  type IUniform,
  type Material,
  Matrix4,
  Vector3,
} from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import { setFields } from '../../../../game/core/records';
import { attempt, report } from '../../../../game/core/report';
import { hashText } from '../../../../game/core/rng';
import { colorMix, shareGeometry } from '../../../kit3d/geometry';
import { MAX_PROP_HEIGHT } from '../../../kit3d/props/catalog';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { after, patchMaterial } from '../../../kit3d/shading/patch';
import type { BlockerFader } from '../../scenery/tall-blockers';
import { TallBlockers } from '../../scenery/tall-blockers';
import type { ArenaGround } from '../types';
import { contactShadowMesh } from './contact-shadows';
import { propKindFor } from './placement-table';
import { type StrewnBatch, strewProps } from './strewing';
import { loadPropGlb, type PropPart, prunePropCache } from './strewn-models';

/** What one instanced mesh draws, at unit size. */
interface Shape {
  geo: BufferGeometry;
  height: number;
}

/**
 * Source of procedural shapes. One material serves all of them, so differences in colour have to
 * come from the instances.
 */
export interface ProcSupply {
  theme: string;
  material: Material;
  /** Throws when it has nothing to draw. */
  prop(kind: string, seed: number): Shape;
}

export interface PropManagerRequest {
  /** Its owner frees everything in it. */
  group: Group;
  state: ArenaGround;
  mapId: LookId;
  tier: QualityTier;
  ambient: Color;
  uTime: IUniform<number>;
  proc?: ProcSupply;
}

/**
 * A rule with at least this many props is shared between two shapes, so that the repetition shows
 * less.
 */
const TWO_VARIANTS_FROM = 24;
/** A lower prop hides nobody. */
const TALL_FROM = 45;
/**
 * The bend grows with the square of the height, so the foot stays put and the top moves most. The
 * phase comes from the instance's position, which keeps neighbours out of step.
 */
const SWAY = /* glsl */ `
float windPhase = 0.011 * instanceMatrix[3].x + 0.017 * instanceMatrix[3].z;
float bend = uWind.x * pow(clamp(position.y * uWind.y, 0.0, 1.0), 2.0);
transformed.x += bend * (sin(1.7 * uTime + windPhase) + 0.5 * sin(3.1 * uTime + 2.3 * windPhase));
transformed.z += bend * 0.6 * cos(1.3 * uTime + 1.4 * windPhase);`;

export class PropManager implements BlockerFader {
  readonly group = new Group();
  /** Settles when every model stands or has failed. */
  readonly settled: Promise<unknown>;
  private readonly tall = new TallBlockers();
  private readonly light: Color;
  /**
   * Loads cannot be called back, so addModel looks at this flag when one arrives.
   */
  private disposed = false;

  constructor(private readonly request: PropManagerRequest) {
    const { group, state, mapId, tier, ambient, proc } = request;
    // Tints models through their material and procedural props through their instance colours.
    this.light = colorMix(ambient, 0xffffff, 0.7);
    group.add(this.group);
    const batches = strewProps(state, mapId, tier);
    // Done before any load starts: models shared with the last arena stay in the cache, the others
    // are freed.
    prunePropCache(new Set(batches.map(({ rule }) => rule.id)));
    // Windy plants get no disc. A prop of size 50 gets one of radius 30.
    const discs = batches
      .flatMap(({ rule, props }) => (rule.wind ? [] : props))
      .map(({ x, y, size }) => ({ x, y, r: 0.6 * size }));
    if (tier !== 'low' && discs.length > 0) this.group.add(contactShadowMesh(discs));
    // The filter also does work: addProc puts up the procedural meshes and returns true when it
    // managed, and only the batches it could not serve go on to be loaded.
    const modelled = batches.filter(
      (batch) => batch.props.length > 0 && !(proc && this.addProc(batch, proc)),
    );
    // Each load catches its own error, so one bad model neither rejects settled nor holds up the
    // others.
    this.settled = Promise.all(
      modelled.map((batch) =>
        loadPropGlb(batch.rule.id)
          .then((parts) => this.addModel(batch, parts))
          .catch((error) => report('dressing.prop', error)),
      ),
    );
  }

  fadeBlockers(camera: Camera, targets: readonly Vector3[], count: number, dt: number): void {
    this.tall.fadeBlockers(camera, targets, count, dt);
  }

  /** Models that arrive from now on are ignored. */
  dispose(): void {
    this.disposed = true;
  }

  /** All variants are made before any is shown, so a failure leaves the rule to its model. */
  private addProc({ rule, props }: StrewnBatch, proc: ProcSupply): boolean {
    const kind = propKindFor(rule.id, proc.theme);
    // The id alone fixes the seeds, so a prop looks the same on every map. If the hash leaves 95,
    // the seeds are 1 + 95 = 96 and 1 + 102 % 97 = 6.
    const seeds = (props.length >= TWO_VARIANTS_FROM ? [0, 7] : [0]).map(
      (step) => 1 + (((hashText(rule.id) % 997) + step) % 97),
    );
    const shapes = attempt('dressing.procProps', () => seeds.map((seed) => proc.prop(kind, seed)));
    shapes?.forEach((shape, variant) => {
      // Variants take turns by index: of 25 props the first gets 13 and the second 12.
      const own = props.filter((_, index) => index % shapes.length === variant);
      this.addInstances({ rule, props: own }, shape, proc.material, this.light).name = 'procProps';
    });
    return shapes !== undefined;
  }

  private addModel(batch: StrewnBatch, parts: readonly PropPart[]): void {
    if (this.disposed) return;
    const { tint = 0xffffff, wind } = batch.rule;
    for (const part of parts) {
      // The parts are cached and shared by rules, so tinting the original would colour the other
      // users as well.
      const material = part.mat.clone();
      material.color.set(tint).multiply(this.light);
      if (wind && this.request.tier !== 'low') this.sway(material, wind, part.height);
      // The tint is already in the material, so white is passed and only the shade of each prop
      // varies.
      const mesh = this.addInstances(batch, part, material, new Color());
      mesh.name = 'modelProps';
      mesh.receiveShadow = true;
    }
  }

  private addInstances(
    { rule, props }: StrewnBatch,
    shape: Shape,
    material: Material,
    tint: Color,
  ): InstancedMesh {
    const mesh = new InstancedMesh(shareGeometry(shape.geo), material, props.length);
    props.forEach(({ x, y, size, transform, shade }, index) => {
      const height = shape.height * new Vector3().setFromMatrixScale(transform).y;
      // Caps the height without stretching. If the cap is 130, a shape 3 high at scale 60 would
      // stand 180 tall and is scaled by 0.72 on all axes.
      const limit = Math.min(1, MAX_PROP_HEIGHT / height);
      // The shrinking is applied before the prop's own transform, so its foot stays in place.
      mesh.setMatrixAt(index, new Matrix4().makeScale(limit, limit, limit).premultiply(transform));
      mesh.setColorAt(index, tint.clone().multiply(shade));
      const top = height * limit;
      // Radius within which the prop counts as hiding someone: an uncapped prop of size 80 gives
      // 34 + 24 = 58.
      const reach = 0.85 * 0.5 * size * limit + 24;
      if (top >= TALL_FROM) this.tall.trackOne(mesh, index, new Vector3(x, top / 2, y), reach);
    });
    mesh.castShadow = rule.shadow === true && this.request.tier === 'high';
    mesh.frustumCulled = false;
    this.group.add(mesh);
    return mesh;
  }

  private sway(material: Material, wind: number, height: number): void {
    // Amplitude is in unit size and grows with the prop. The floor of 0.05 keeps a nearly flat
    // model from a huge factor: at height 0.01 its top reaches only 0.2, and 0.04 of the full
    // bend.
    const uWind = { value: [0.05 * wind, 1 / Math.max(0.05, height)] };
    patchMaterial(material, 'sway', (shader) => {
      setFields(shader.uniforms, { uTime: this.request.uTime, uWind });
      shader.vertexShader = `uniform float uTime;\nuniform vec2 uWind;\n${after(shader.vertexShader, 'begin_vertex', SWAY)}`;
    });
  }
}
