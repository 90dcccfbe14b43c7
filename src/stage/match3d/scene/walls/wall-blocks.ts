// Walls without an outline: tile walls that crack, flash and collapse, and the box walls of textured heist arenas.
import {
  BoxGeometry,
  type BufferGeometry,
  type Color,
  Group,
  Mesh,
  type MeshBasicMaterial,
  MeshStandardMaterial,
  type Texture,
} from 'three';
import { TAU } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { randomStream } from '../../../../game/core/rng';
import type { ArenaObstacle } from '../../../../game/sim';
import {
  extrudePoly,
  flatPoly,
  mergeAll,
  placeGeometry,
  rectangleOutline,
  scalePoly,
} from '../../../kit3d/geometry';
import { SolidMesh } from '../../scenery/culling';
import { makeOccluder } from '../../scenery/sight';
import { markMaterial, markMesh } from '../../scenery/sprites';
import type { Motes } from '../motion/motes';
import { positionHash } from '../props/fitting';
import type { ArenaSite } from '../site';
import { crackQuads, crackTexture } from './cracks';
import type { WallMaterialMaker } from './materials';
import { outlineOf } from './outlines';
import { type WallRecord, wallRecord } from './see-through';

/** Whole, cracked, badly damaged, collapsed. */
type DamageStage = 0 | 1 | 2 | 3;

interface BlockSize {
  halfWidth: number;
  halfDepth: number;
  height: number;
}

interface WallBlock {
  obstacle: ArenaObstacle;
  size: BlockSize;
  /** Stands on the obstacle, so that everything in it is built around the origin. */
  group: Group;
  /** What sinks when the block collapses. */
  standing: Group;
  /**
   * The entry this block adds to `site.walls`. Its fade also dims the cracks, and its occluders
   * are emptied once the block is down.
   */
  wall: WallRecord;
  /**
   * Shared by the body and the rubble. Damage rewrites its colour and emissive, so no other block
   * may use the same instance.
   */
  material: MeshStandardMaterial;
  /**
   * Copies taken at build time. Tint and flash start from them on every change, so repeated hits
   * do not add up.
   */
  intact: { color: Color; emissive: Color };
  cracks?: Mesh<BufferGeometry, MeshBasicMaterial>;
  stage: DamageStage;
  /**
   * Hit points as last seen by `followDamage`; a lower value on the obstacle counts as a hit.
   */
  hp: number;
  /** Seconds since the collapse began. */
  sinking: number;
  /**
   * Jumps to 1 on a hit and is back at 0 after a quarter of a second.
   */
  flash: number;
}

const WALL_BLOCK_HEIGHTS = { wing: 92, divider: 104, ruin: 62, altar: 34 };
/**
 * Indexed by damage stage. A collapsed block, stage 3, has no entry, so check the stage before
 * looking it up.
 */
const STAGE_LOOKS = [
  { grey: 1, cracks: 0 },
  { grey: 0.88, cracks: 0.7 },
  { grey: 0.74, cracks: 1 },
];
const CRACK_SEEDS = [5, 9];
const DEFAULT_HP = 90;
const SINK_SECONDS = 0.45;
const DUST = { hit: 5, collapse: 20, height: 20, radius: 60 };
const ORIGIN = { x: 0, y: 0 };

/**
 * With 90 as the maximum, 60 hp (0.667) still looks whole, 59 (0.656) is cracked and 29 (0.322) is
 * badly damaged. A maximum of 0 falls back to `hp` itself, which gives ratio 1 and stage 0.
 */
function damageStage(hp: number, maxHp?: number, broken?: boolean): DamageStage {
  if (broken || hp <= 0) return 3;
  const ratio = hp / (maxHp || hp);
  if (ratio > 0.66) return 0;
  return ratio > 0.33 ? 1 : 2;
}

export class WallBlocks {
  private readonly breakable: WallBlock[] = [];
  private readonly crackTextures: Texture[] = [];
  /**
   * One stream for all blocks, so the shape of a block's rubble depends on how many collapsed
   * before it.
   */
  private readonly rng = randomStream(321);

  constructor(
    private readonly site: ArenaSite,
    wallMaterial: WallMaterialMaker,
    covered: ReadonlySet<ArenaObstacle>,
    private readonly motes: Motes,
  ) {
    for (const obstacle of site.state.arena.obstacles) {
      if (obstacle.kind === 'wall' && !outlineOf(obstacle) && !covered.has(obstacle))
        this.add(obstacle, wallMaterial());
    }
  }

  update(dt: number): void {
    for (const block of this.breakable) {
      if (block.stage === 3) this.sink(block, dt);
      else this.followDamage(block);
      // The stage is tested again because `followDamage` may just have collapsed the block. The
      // cracks have a material of their own, so the wall's fade is applied by hand: stage 1 at
      // fade 0.5 gives opacity 0.35.
      if (block.cracks && block.stage < 3)
        block.cracks.material.opacity = STAGE_LOOKS[block.stage].cracks * block.wall.fade;
      block.flash = Math.max(0, block.flash - 4 * dt);
      block.material.emissive.copy(block.intact.emissive).addScalar(0.35 * block.flash);
    }
  }

  private add(obstacle: ArenaObstacle, material: MeshStandardMaterial): void {
    const size = blockSize(obstacle);
    const mesh = new SolidMesh(blockGeometry(size, false), material);
    const footprint = rectangleOutline(ORIGIN, size.halfWidth, size.halfDepth);
    const shadow = markMesh(
      flatPoly(scalePoly(footprint, 1.18), 0.6),
      markMaterial({ color: 0x000000, opacity: 0.22 }),
    );
    const standing = new Group().add(mesh, shadow);
    if (obstacle.hw) standing.add(goldTrim(size));
    const group = new Group().add(standing);
    // The simulation's y is the scene's z. Meshes are therefore built around the origin, while the
    // wall record below takes its outline in arena coordinates.
    group.position.set(obstacle.x, 0, obstacle.y);
    this.site.group.add(group);

    const poly = rectangleOutline(obstacle, size.halfWidth, size.halfDepth);
    const wall = wallRecord({
      mesh,
      materials: [material],
      poly,
      h: size.height,
      occluders: [makeOccluder(poly, 0, size.height)],
    });
    this.site.walls.push(wall);
    const intact = { color: material.color.clone(), emissive: material.emissive.clone() };
    const block: WallBlock = {
      obstacle,
      size,
      group,
      standing,
      wall,
      material,
      intact,
      stage: 0,
      hp: obstacle.hp ?? 0,
      sinking: 0,
      flash: 0,
    };
    // Only walls with hit points and no `hw` are followed by `update`; the others keep the look
    // they are built with.
    if (obstacle.hp !== undefined && !obstacle.hw) this.makeBreakable(block);
    // A wall that is already down at build time skips the animation: one step of the full sinking
    // time hides it at once, without dust.
    if (obstacle.broken) {
      this.collapse(block);
      this.sink(block, SINK_SECONDS);
    }
  }

  private makeBreakable(block: WallBlock): void {
    const { halfWidth, halfDepth, height } = block.size;
    const variant = positionHash(block.obstacle) & 1;
    // The lowest bit of the position hash picks one of two textures. Each is made on first use and
    // then shared by the blocks of that variant.
    this.crackTextures[variant] ??= crackTexture(CRACK_SEEDS[variant]);
    block.cracks = new Mesh(
      crackQuads(halfWidth, halfDepth, height, true),
      markMaterial({ map: this.crackTextures[variant], opacity: 0 }, 4),
    );
    block.cracks.visible = false;
    block.standing.add(block.cracks);
    this.breakable.push(block);
  }

  private followDamage(block: WallBlock): void {
    // Read afresh on every update, as the simulation changes the obstacle in place. Without a
    // value, the last known hit points stand.
    const { x, y, hp = block.hp, maxHp = DEFAULT_HP, broken } = block.obstacle;
    if (hp < block.hp - 0.01) {
      block.flash = 1;
      this.motes.burst('dust', x, y, DUST.height, DUST.hit, DUST.radius);
    }
    block.hp = hp;
    // Compared with the shown stage, so geometry is rebuilt only when a threshold is crossed. A
    // block that regains hit points before it collapses goes back to the better look; stage 3 is
    // final.
    const stage = damageStage(hp, maxHp, broken);
    if (stage === 3) {
      this.collapse(block);
      this.motes.burst('dust', x, y, DUST.height, DUST.collapse, DUST.radius);
    } else if (stage !== block.stage) {
      showDamage(block, stage);
    }
  }

  private collapse(block: WallBlock): void {
    const { rng } = this;
    const { halfWidth, halfDepth } = block.size;
    // Seven boxes, 12 to 30 units wide, with centres within three quarters of the half extents.
    // The order of the random draws decides their shapes.
    const rubble = Array.from({ length: 7 }, () => {
      const size = 12 + 18 * rng();
      const box = new BoxGeometry(size, size * (0.5 + 0.4 * rng()), size * (0.8 + 0.5 * rng()));
      const [x, z] = [(rng() - 0.5) * 1.5 * halfWidth, (rng() - 0.5) * 1.5 * halfDepth];
      return placeGeometry(box, [x, 0.2 * size, z], [(rng() - 0.5) * 0.7, TAU * rng(), (rng() - 0.5) * 0.7]);
    });
    // Goes into `group` and not into `standing`, or the rubble would sink and vanish with the
    // wall.
    block.group.add(new SolidMesh(mergeAll(rubble), block.material));
    block.stage = 3;
  }

  private sink(block: WallBlock, dt: number): void {
    if (!block.standing.visible) return;
    block.sinking += dt;
    // The cube makes the drop fastest at the start: after 0.15 of 0.45 seconds a third of the time
    // is gone, but only 30 percent of the height is left. The floor of 0.02 keeps the scale from
    // reaching zero, which would make the matrix impossible to invert.
    const left = Math.max(0, 1 - block.sinking / SINK_SECONDS);
    block.standing.scale.y = Math.max(0.02, left ** 3);
    if (left > 0) return;
    block.standing.visible = false;
    // The record stays, so that rubble of a wall that fell while see-through turns opaque again.
    block.wall.occluders = [];
  }
}

/**
 * Walls without `hw` and `hh` become squares slightly larger than their circle: a radius of 40
 * gives half extents of 44.
 */
function blockSize({ hw, hh, r, role }: ArenaObstacle): BlockSize {
  return {
    halfWidth: hw ?? 1.1 * r,
    halfDepth: hh ?? 1.1 * r,
    height: own(WALL_BLOCK_HEIGHTS, role) ?? (hw ? 90 : 78),
  };
}

/** Plinth, body and cap in one; a badly damaged block has lost its cap and some height. */
function blockGeometry({ halfWidth, halfDepth, height }: BlockSize, battered: boolean): BufferGeometry {
  const outline = rectangleOutline(ORIGIN, halfWidth, halfDepth);
  const plinth = extrudePoly(scalePoly(outline, 1.08), 11, 4);
  const body = extrudePoly(outline, height - 10, 6, 8);
  return mergeAll(
    battered
      ? [plinth, body.scale(1, 0.86, 1)]
      : [plinth, body, extrudePoly(scalePoly(outline, 1.05), 9, 3, height - 9)],
  );
}

function goldTrim({ halfWidth, halfDepth, height }: BlockSize): Mesh {
  // The slab is 3 thick and centred 1.2 above the top, so on a height of 90 it spans 88.5 + 1.2 to
  // 92.7. Dipping 0.3 into the block avoids two faces in the same plane.
  const slab = new BoxGeometry(2.12 * halfWidth, 3, 2.12 * halfDepth).translate(0, height + 1.2, 0);
  return new Mesh(slab, new MeshStandardMaterial({ color: 0xd9b25a, roughness: 0.5, metalness: 0.15 }));
}

/**
 * Works from the intact colour and size, so it can be called for any stage in any order. The crack
 * quads are rebuilt along with the body, because at stage 2 the block loses its cap and they have
 * to fit the lower shape.
 */
function showDamage(block: WallBlock, stage: 0 | 1 | 2): void {
  const { size, cracks } = block;
  block.stage = stage;
  block.material.color.copy(block.intact.color).multiplyScalar(STAGE_LOOKS[stage].grey);
  replaceGeometry(block.wall.mesh, blockGeometry(size, stage === 2));
  if (!cracks) return;
  cracks.visible = stage > 0;
  replaceGeometry(cracks, crackQuads(size.halfWidth, size.halfDepth, size.height, stage < 2));
}

/**
 * Three.js does not free the buffers of a replaced geometry by itself. The old one is disposed
 * here, so it must not be in use by another mesh.
 */
function replaceGeometry(mesh: Mesh, geometry: BufferGeometry): void {
  mesh.geometry.dispose();
  mesh.geometry = geometry;
}
