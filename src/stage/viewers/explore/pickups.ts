// Chests, gems, coins and strands: a picture that bobs, until a model that turns takes its place.
import { Group, Mesh, MeshStandardMaterial, type Object3D } from 'three';
import type { PickupKind } from '../../../game/meta/world/field';
import { loadModelScene } from '../../kit3d/models/model-loader';
import type { ExploreViewInit } from '../protocol/explore';
import { PICKUP_SIZE, pickupArt, TILT } from '../protocol/explore-art';
import { drawInkRound } from './ink';
import type { Flat, StageSet } from './stage-set';

/** `footprint` per unit of scale, `scale` per unit of size, `lean` in radians, `spin` in radians a second. */
// biome-ignore format: a row for each kind
const PICKUP_MODELS = {
  chest: { footprint: 1.017, scale: 0.8, lean: 0, spin: 0.5, tone: 0.9 },
  gem: { footprint: 1.219, scale: 0.5, lean: 0.5, spin: 1.1, tone: 0.85 },
  coin: { footprint: 0.977, scale: 0.8, lean: 0.55, spin: 2.2, tone: 0.72 },
  dna: { footprint: 0.473, scale: 1.1, lean: 0, spin: 1.4, tone: 1 },
};
/** They must still be spotted in a race. */
const SMALL_THINGS_LARGER = 1.5;
/** In world units, on a chest. */
const INK_WIDTH = 1.1;
const PHASE_STEP = 1.7;
/** In footprints: away from the sun, and so wide that it shows on all sides. */
const CONTACT = { aside: 0.1, down: 0.08, width: 1.75, depth: 1.5 };
const BOB = { rate: 3, sprite: 2, modelShare: 0.07, leastOfModel: 1.5 };

const templates = new Map<PickupKind, Promise<Object3D | null>>();

export class PickupFigure {
  private readonly root = new Group();
  private readonly sprite: Flat;
  private readonly restingHeight: number;
  private model?: { leaning: Group; spinning: Object3D; scale: number };

  constructor(
    set: StageSet,
    private readonly pickup: ExploreViewInit['chests'][number],
    private readonly index: number,
    wantsModel: boolean,
  ) {
    this.sprite = set.sprite(pickupArt(pickup.kind), PICKUP_SIZE[pickup.kind], pickup);
    this.restingHeight = this.sprite.position.y;
    set.scene.add(this.root.add(this.sprite));
    if (wantsModel) set.waitFor(this.attachModel(set));
  }

  update(seconds: number, isTaken: boolean): void {
    const bob = Math.sin(BOB.rate * seconds + this.index);
    this.root.visible = !isTaken;
    this.sprite.position.y = this.restingHeight + BOB.sprite * bob;
    if (!this.model) return;
    const { leaning, spinning, scale } = this.model;
    spinning.rotation.y = this.index * PHASE_STEP + seconds * PICKUP_MODELS[this.pickup.kind].spin;
    leaning.position.y = Math.max(BOB.leastOfModel, BOB.modelShare * scale) * (0.5 + 0.5 * bob);
  }

  private async attachModel(set: StageSet): Promise<void> {
    const { kind, x, y } = this.pickup;
    const template = await templateOf(kind);
    if (!template) return;
    const { footprint, lean, scale: share } = PICKUP_MODELS[kind];
    const scale = PICKUP_SIZE[kind] * share * (kind === 'chest' ? 1 : SMALL_THINGS_LARGER);
    const spinning = new Group().add(template.clone());
    spinning.scale.setScalar(scale);
    const leaning = new Group().add(spinning);
    leaning.rotation.x = -lean;
    // Forward by half its height, so that its middle is seen where the pickup lies.
    const wide = footprint * scale;
    const contact = set.contact(CONTACT.width * wide, CONTACT.depth * wide);
    contact.position.x = CONTACT.aside * wide;
    contact.position.z = CONTACT.down * wide;
    const base = new Group().add(leaning, contact);
    base.position.set(x, 0, y + (scale / 2) * Math.tan(TILT));
    this.root.add(base);
    this.sprite.visible = false;
    this.model = { leaning, spinning, scale };
  }
}

function templateOf(kind: PickupKind): Promise<Object3D | null> {
  const loading = templates.get(kind) ?? loadToned(kind);
  templates.set(kind, loading);
  return loading;
}

async function loadToned(kind: PickupKind): Promise<Object3D | null> {
  const scene = await loadModelScene(`/models/pickups/${kind}.glb`);
  scene?.traverse((node) => {
    if (node instanceof Mesh && node.material instanceof MeshStandardMaterial)
      node.material.color.multiplyScalar(PICKUP_MODELS[kind].tone);
  });
  if (scene) drawInkRound(scene, INK_WIDTH / (PICKUP_SIZE[kind] * PICKUP_MODELS[kind].scale));
  return scene;
}
