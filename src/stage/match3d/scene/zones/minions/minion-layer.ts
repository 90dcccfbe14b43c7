// Draws every minion but wall posts: a ring that tells its side, and a model, a blob or a card as its body.
import { Color, DoubleSide, Group, MeshBasicMaterial, PlaneGeometry, RingGeometry } from 'three';
import { own } from '../../../../../game/core/own';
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
import type { QualityTier } from '../../../../kit3d/quality/tiers';
import { type DrawnMinion, MOST_MINIONS_READ, ZONE_TIER_CAPS } from '../zone-items';
import { BLOB_FAMILIES, BLOB_SHADER, CARD_LEAN, CARD_SHADER, minionBlobGeometry } from './blob-looks';
import type { MinionModels } from './minion-models';

const BIRTH_SECONDS = 0.32;
/** Bodies are drawn larger than they are hit, as fighters are. */
const BODY_GAIN = 1.5;
const RING_COLORS = { own: 0x66e0ff, foe: 0xff3b3b };

/**
 * Size multiplies the minion's radius, and family picks the look in both blob and card shaders. A
 * turret borrows the totem's look, and addBody falls back to the cub for a kind that is not
 * listed.
 */
const BLOBS = {
  cub: { size: 1, family: BLOB_FAMILIES.cub },
  herd: { size: 1.4, family: BLOB_FAMILIES.herd },
  crow: { size: 1.05, family: BLOB_FAMILIES.crow },
  shroom: { size: 1.1, family: BLOB_FAMILIES.shroom },
  totem: { size: 1.25, family: BLOB_FAMILIES.totem },
  turret: { size: 1, family: BLOB_FAMILIES.totem },
  ghost: { size: 1.1, family: BLOB_FAMILIES.ghost },
};

/**
 * Scratch colours that addBody overwrites for each minion, so their values mean nothing between
 * calls.
 */
const color = new Color();
const accent = new Color();

/**
 * Refills three instanced sets from scratch in each update. Every row gets a ring; its body comes
 * from the model pool if the pool drew it in this frame, and otherwise from a blob or a card.
 */
export class MinionLayer {
  readonly group = new Group();
  private readonly blobs: Instances;
  private readonly cards: Instances;
  private readonly rings: Instances;
  private readonly births = new Births(BIRTH_SECONDS);

  constructor(
    private readonly clock: ZoneClock,
    private readonly pool: MinionModels | undefined,
  ) {
    // The same limit at which minionsOf cuts its list, so each set has room for one instance per
    // minion read.
    const capacity = MOST_MINIONS_READ;
    const blobLook = zoneMaterial(BLOB_SHADER, clock, {
      transparent: true,
      side: DoubleSide,
      forceSinglePass: true,
    });
    const cardLook = zoneMaterial(CARD_SHADER, clock, {
      transparent: true,
      depthWrite: false,
      side: DoubleSide,
    });
    const ringLook = new MeshBasicMaterial({ transparent: true, opacity: 0.9, depthWrite: false });
    this.blobs = new Instances(minionBlobGeometry(), blobLook, capacity, RENDER_ORDER.standing);
    this.cards = new Instances(
      new PlaneGeometry().rotateX(-CARD_LEAN),
      cardLook,
      capacity,
      RENDER_ORDER.standing,
    );
    // A ring is built upright in the XY plane. The quarter turn is baked into the geometry to lay
    // it on the floor, so x and z scale widen it.
    this.rings = new Instances(
      new RingGeometry(1.3, 1.6, 20).rotateX(-Math.PI / 2),
      ringLook,
      capacity,
      RENDER_ORDER.ground,
    );
    this.group.add(this.blobs.mesh, this.cards.mesh, this.rings.mesh);
    if (pool) this.group.add(pool.group);
  }

  /** `yaw` turns the cards toward the camera. */
  update(rows: readonly DrawnMinion[], dt: number, yaw: number, tier: QualityTier): void {
    for (const instances of [this.blobs, this.cards, this.rings]) instances.clear();
    const births = this.births.progress(rows, this.clock.value);
    // collectZoneItems sorts by id, so this prefix holds the lowest ids. Being a prefix, it also
    // keeps the indices of births valid for the pool.
    const oldest = rows.slice(0, ZONE_TIER_CAPS[tier].minions);
    const modelled = this.pool?.update(oldest, births, this.clock.value, dt, tier);
    rows.forEach((row, index) => {
      // The ring closes in on a newborn: with r 16 the scale falls from 38.7 at birth 0 to 17.6 at
      // birth 1.
      const radius = row.r * 1.1 * (1 + (1 - births[index]) * 1.2);
      this.rings.add(
        placed(row.x, ZONE_Y, row.y, 0, radius, 1, radius),
        row.own ? RING_COLORS.own : RING_COLORS.foe,
      );
      if (!modelled?.has(row.id)) this.addBody(row, births[index], yaw, ZONE_TIER_CAPS[tier].billboards);
    });
  }

  private addBody(
    { x, y, r, a, kind, type, health, flash }: DrawnMinion,
    birth: number,
    yaw: number,
    asCard: boolean,
  ): void {
    const blob = own(BLOBS, kind) ?? BLOBS.cub;
    const size = r * blob.size * BODY_GAIN;
    accent.set(zoneElementColor(type));
    if (flash) color.setScalar(1);
    else color.copy(accent).multiplyScalar(0.55 + 0.45 * health);
    if (asCard) {
      this.cards.add(placed(x, ZONE_Y + size, y, yaw, 2 * size, 2 * size, 2 * size), color, blob.family);
      return;
    }
    // Shifted only now, because the body colour above is copied from the unshifted accent.
    accent.offsetHSL(0.07, 0.05, 0.16);
    // Headings turn from x toward the match's y, which is z here; a positive turn about the
    // vertical axis goes the other way, hence the minus.
    const transform = placed(x, ZONE_Y + 0.62 * size, y, -a, size, size, size);
    // Family and birth travel in one number, the family doubled plus the birth. A negative birth
    // is raised to 0 so that it cannot eat into the family's part.
    this.blobs.add(transform, color, accent.r, accent.g, accent.b, blob.family * 2 + Math.max(0, birth));
  }
}
