// Wall pieces that supers raise: rune-banded rock posts (or the owner's post model), and energy fences.
import {
  AdditiveBlending,
  BoxGeometry,
  Color,
  Group,
  Matrix4,
  MeshStandardMaterial,
  type Object3D,
  SkinnedMesh,
} from 'three';
import { own } from '../../../../../game/core/own';
import type { SpeciesId } from '../../../../../game/rules/creatures';
import { zoneElementColor } from '../../../../kit3d/element-colors';
import {
  Births,
  Instances,
  placed,
  RENDER_ORDER,
  ZONE_Y,
  type ZoneClock,
  zoneMaterial,
} from '../../../../kit3d/instances';
import { loadGlb } from '../../../../kit3d/models/model-loader';
import { meshesIn } from '../../../../kit3d/models/resources';
import type { QualityTier } from '../../../../kit3d/quality/tiers';
import { posts3dOn } from '../../../../kit3d/switches';
import { MINION_SPECIES, type MinionVariant, minionTint, minionVariant } from '../minions/kinds';
import { type MinionLoader, requestMinionTemplate, retainMinionTemplates } from '../minions/templates';
import { type DrawnMinion, ZONE_TIER_CAPS, type ZoneFence } from '../zone-items';
import { FENCE_SHADER, POST_SHADER, postRockGeometry } from './wall-looks';

/**
 * Draws posts and fences through instanced meshes that are emptied and refilled on every update. A
 * post goes into the batch of its model if there is one with room, and otherwise becomes a rock.
 * Batches are keyed by model url, built once the template is there, and then kept and reused. The
 * births tracker turns the clock into a rise from the ground for each post, and a single scratch
 * colour serves all posts in turn.
 */
interface PostBatch {
  readonly instances: Instances;
  /** Stands the model on the origin, one unit tall. */
  readonly base: Matrix4;
}

const RISE = { seconds: 0.25, depth: 6, flattest: 0.04 };
/**
 * Around its centre a fence reaches from 5 to 39 above ZONE_Y, before the flicker in addFence.
 */
const FENCE = { capacity: 8, centre: 22, height: 34, thinnest: 5 };
const FLASH_BRIGHTNESS = 2.6;

const color = new Color();

export class WallLayer {
  readonly group = new Group();
  private readonly rocks: Instances;
  private readonly fences: Instances;
  private readonly batches = new Map<string, PostBatch>();
  private readonly births = new Births(RISE.seconds);
  private readonly releaseTemplates: (() => void) | undefined;

  constructor(
    private readonly clock: ZoneClock,
    private readonly models = posts3dOn(),
    private readonly load: MinionLoader = loadGlb,
  ) {
    const fenceLook = zoneMaterial(FENCE_SHADER, clock, {
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
    });
    this.rocks = new Instances(
      postRockGeometry(),
      zoneMaterial(POST_SHADER, clock),
      ZONE_TIER_CAPS.high.posts,
      RENDER_ORDER.standing,
    );
    this.fences = new Instances(new BoxGeometry(), fenceLook, FENCE.capacity, RENDER_ORDER.standing);
    this.group.add(this.rocks.mesh, this.fences.mesh);
    this.releaseTemplates = models ? retainMinionTemplates() : undefined;
  }

  update(posts: readonly DrawnMinion[], fences: readonly ZoneFence[], tier: QualityTier): void {
    this.rocks.clear();
    this.fences.clear();
    // Batches that get no post this time must be emptied too, or their old posts would stay in
    // view.
    for (const { instances } of this.batches.values()) instances.clear();
    // The results are matched to the posts by index.
    const rises = this.births.progress(posts, this.clock.value);
    posts.forEach((post, index) => {
      // addModel draws the post and answers true, or leaves it alone and answers false. A post is
      // thus a rock until its model arrives, and turns into the model on a later update.
      const modelled = this.models && tier !== 'low' && this.addModel(post, rises[index]);
      if (!modelled) this.addRock(post, rises[index]);
    });
    for (const fence of fences) this.addFence(fence);
  }

  /** The post models that these species raise, whose files have arrived. */
  rehearse(species: readonly SpeciesId[], tier: QualityTier): Object3D[] {
    if (!this.models || tier === 'low') return [];
    const raising = species.filter((raiser) => own(MINION_SPECIES, raiser)?.[0] === 'post');
    // Species whose batch cannot be built yet are left out; asking for them also requests their
    // template.
    return raising.flatMap((raiser) => this.batchOf(minionVariant('post', raiser))?.instances.mesh ?? []);
  }

  /** The meshes go with the group; this lets go of the shared templates. */
  dispose(): void {
    this.releaseTemplates?.();
  }

  private addRock({ x, y, r, a, type, health, flash }: DrawnMinion, rise: number): void {
    // The rock is centred on its origin, hence the half height below. For r = 20 at rise 0.5 the
    // height is 24 and the centre ZONE_Y + 12 - 3, so the foot is still 3 under the ground.
    const height = Math.max(1, 2.4 * r * rise);
    const centre = ZONE_Y + height / 2 - (1 - rise) * RISE.depth;
    color.set(zoneElementColor(type)).multiplyScalar(0.5 + 0.55 * health);
    this.rocks.add(placed(x, centre, y, a, 1.6 * r, height, 1.6 * r), flash ? 0xffffff : color);
  }

  private addModel({ x, y, r, a, sp, type, health, flash }: DrawnMinion, rise: number): boolean {
    const variant = minionVariant('post', sp);
    const batch = this.batchOf(variant);
    // Checked before adding, so that a post beyond the capacity falls back to a rock.
    if (!variant || !batch || batch.instances.full) return false;
    const size = variant.h * r;
    const yaw = -a + (variant.across ? Math.PI / 2 : 0);
    const transform = placed(
      x,
      ZONE_Y - (1 - rise) * RISE.depth,
      y,
      yaw,
      size,
      size * Math.max(RISE.flattest, rise),
      size,
    );
    if (flash) color.setScalar(FLASH_BRIGHTNESS);
    else minionTint(type, color).multiplyScalar(0.5 + 0.5 * health);
    batch.instances.add(transform.multiply(batch.base), color);
    return true;
  }

  private batchOf(variant: MinionVariant | undefined): PostBatch | undefined {
    // A failed build is not stored, so later calls try again.
    return variant && (this.batches.get(variant.url) ?? this.buildBatch(variant));
  }

  private buildBatch({ url }: MinionVariant): PostBatch | undefined {
    const template = requestMinionTemplate(url, this.load);
    // One instanced mesh cannot give each post its own skeleton, so skinned meshes are passed
    // over. Only the first remaining mesh is drawn.
    const mesh =
      template && meshesIn(template.scene).find((candidate) => !(candidate instanceof SkinnedMesh));
    if (!template || !mesh) return undefined;
    // The template is shared, so the recolouring is done on a clone. White lets the instance
    // colour alone decide the tint.
    const material = [mesh.material].flat()[0].clone();
    if (material instanceof MeshStandardMaterial) material.color.set(0xffffff);
    const instances = new Instances(
      mesh.geometry,
      material,
      ZONE_TIER_CAPS.high.posts,
      RENDER_ORDER.standing,
    );
    // Applied right to left: first the mesh's place within its file, then the fit to unit size.
    const batch = { instances, base: new Matrix4().multiplyMatrices(template.toUnit, mesh.matrixWorld) };
    this.batches.set(url, batch);
    this.group.add(instances.mesh);
    return batch;
  }

  private addFence({ x, y, x2, y2, w, type }: ZoneFence): void {
    // Coinciding ends would otherwise give a scale of zero.
    const length = Math.hypot(x2 - x, y2 - y) || 1;
    const height = FENCE.height + 2 * Math.sin(20 * this.clock.value);
    const yaw = -Math.atan2(y2 - y, x2 - x);
    const transform = placed(
      (x + x2) / 2,
      ZONE_Y + FENCE.centre,
      (y + y2) / 2,
      yaw,
      length,
      height,
      Math.max(FENCE.thinnest, w),
    );
    this.fences.add(transform, zoneElementColor(type), length);
  }
}
