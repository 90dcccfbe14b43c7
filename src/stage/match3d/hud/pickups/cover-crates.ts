// The breakable cover of practice matches. The arena builds its meshes; this view only moves, cracks and hides them.

import {
  type BufferGeometry,
  Mesh,
  MeshStandardMaterial,
  type Object3D,
  PlaneGeometry,
  type Vector3,
} from 'three';
import { easeOutBack } from '../../../../game/core/easing';
import { TAU } from '../../../../game/core/numbers';
import { setFields } from '../../../../game/core/records';
import { lehmerStream } from '../../../../game/core/rng';
import type { ArenaObstacle } from '../../../../game/sim';
import { between, luminance, mergeAll } from '../../../kit3d/geometry';
import { type Bearing, crackMaterial, poseCrate, SIDES } from '../../crates/crate-kit';
import { CrateWear } from '../../crates/crate-state';
import type { VfxSystem } from '../../effects';
import { coverWallRecords, supplyCrateMeshes } from '../../scene';
import type { WallRecord } from '../../scene/walls/see-through';
import { CoverBursts } from './cover-bursts';

/**
 * One piece of cover and its view state. With `wall` unset it is a supply crate, which carries
 * crack meshes; with `wall` set, `cracks` stays empty and the damage shows by sinking.
 */
interface CoverItem {
  obstacle: ArenaObstacle;
  mesh: Mesh;
  /** For a formation: its record, and what the arena had given it. */
  wall?: { record: WallRecord; occluders: WallRecord['occluders']; home: Vector3 };
  cracks: Mesh[];
  wear: CrateWear;
  broken: boolean;
  /** 0 to 1 while it comes back. */
  pop: number;
  fullScale: number;
  phase: number;
  leanTo: number;
  nextSparkle: number;
}

const BEARING: Bearing = { squash: 0.18, shake: 2.6, lean: [0, 0.02, 0.07], sink: 1.5 };
/**
 * Progress of `pop` per second: a crate is back after 1 / 3.2, about 0.31 s, a wall after 1 / 2.4,
 * about 0.42 s.
 */
const POP_RATE = { crate: 3.2, wall: 2.4 } as const;
const WALL = { shake: 2.4, sink: 1.2, usualHeight: 60 } as const;
/** Paint as dark as this is the line round the crate. */
const INK_BELOW = 0.01;
const CRACK_TINT = 0x2b1d10;

export class CoverCrates {
  readonly bursts: CoverBursts;
  /**
   * The stream is shared with `bursts`, so an extra draw in either class shifts the values that
   * the other gets afterwards.
   */
  private readonly chance = lehmerStream(91);
  /**
   * The order matters: `poseSupplyCrate` shows the first material from stage 1 on and the second
   * at stage 2.
   */
  private readonly crackMaterials = [crackMaterial('light', CRACK_TINT), crackMaterial('heavy', CRACK_TINT)];
  private readonly crackShape = coverCrackPlanes();
  private readonly items: CoverItem[] = [];

  /** Cover for which the arena built no mesh is left alone. */
  constructor(parent: Object3D, obstacles: readonly ArenaObstacle[], vfx: VfxSystem) {
    this.bursts = new CoverBursts(parent, vfx, this.chance);
    for (const obstacle of obstacles) if (obstacle.cover && obstacle.maxHp) this.adopt(obstacle);
  }

  /**
   * Follows the obstacles by comparison: a changed `broken` flag starts a burst or a return, and
   * changed health goes through `wear` to become a hit.
   */
  update(clock: number, dt: number): void {
    for (const item of this.items) {
      const { obstacle, wall, wear } = item;
      // `obstacle.broken` may be undefined. Compared without `Boolean`, undefined would differ
      // from false and flip the item on every frame.
      if (Boolean(obstacle.broken) !== item.broken) {
        setBroken(item, !item.broken);
        if (item.broken) this.bursts.shatter(obstacle, !wall);
        else this.bursts.respawn(obstacle, !wall);
      }
      if (item.broken) continue;

      const blow = wear.follow(obstacle.hp ?? 0, obstacle.maxHp ?? 0, dt);
      if (blow) this.bursts.hit(obstacle, !wall, blow === 'cracked');
      item.pop = Math.min(1, item.pop + dt * (wall ? POP_RATE.wall : POP_RATE.crate));
      if (wall) poseWall(item, wall, clock);
      else poseSupplyCrate(item, clock);
      if (obstacle.pinata) this.sparkle(item, dt);
    }
    // Runs even when all the cover is broken, so that pieces already thrown keep moving.
    this.bursts.update(dt);
  }

  private adopt(obstacle: ArenaObstacle): void {
    const crate = supplyCrateMeshes.get(obstacle);
    const record = crate ? undefined : coverWallRecords.get(obstacle);
    const mesh = crate ?? record?.mesh;
    if (!mesh) return;
    const cracks = crate
      ? this.crackMaterials.map((material) =>
          setFields(new Mesh(this.crackShape, material), { renderOrder: 2 }),
        )
      : [];
    crate?.add(...cracks);
    if (crate && obstacle.pinata) gild(crate);
    // `home` is a clone because `poseWall` writes to the mesh's own position. `phase` reads the
    // list before the push, so the items get 0, 1.9, 3.8 and so on, and do not move in step.
    const item: CoverItem = {
      obstacle,
      mesh,
      wall: record && { record, occluders: record.occluders, home: mesh.position.clone() },
      cracks,
      wear: new CrateWear(),
      broken: false,
      pop: 1,
      fullScale: mesh.scale.x,
      phase: 1.9 * this.items.length,
      leanTo: TAU * this.chance(),
      nextSparkle: 1.3 * this.chance(),
    };
    this.items.push(item);
    // Cover that starts out broken is hidden here without a burst, since `update` then finds both
    // flags equal.
    if (obstacle.broken) setBroken(item, true);
  }

  private sparkle(item: CoverItem, dt: number): void {
    item.nextSparkle -= dt;
    if (item.nextSparkle > 0) return;
    item.nextSparkle = between(this.chance, 1.1, 1.6);
    this.bursts.sparkle(item.obstacle);
  }
}

/** A broken wall also stops counting as something that can hide a fighter. */
function setBroken(item: CoverItem, broken: boolean): void {
  item.broken = broken;
  item.mesh.visible = !broken;
  // Reset both ways, so that returning cover grows or rises from nothing.
  item.pop = 0;
  item.wear.reset();
  if (item.wall) item.wall.record.occluders = broken ? [] : item.wall.occluders;
}

function poseSupplyCrate(
  { obstacle: { x, y, rot }, mesh, cracks, wear, pop, fullScale, phase, leanTo }: CoverItem,
  clock: number,
): void {
  // Overshoots before it settles: `pop` 0 gives 0, 0.5 gives about 0.86, 0.75 about 1.07, and 1
  // exactly 1, so the crate ends at `fullScale`.
  const growth = Math.sin((pop * Math.PI) / 2) * (1 + 0.22 * Math.sin(pop * Math.PI));
  poseCrate(mesh, { x, y, rot, phase, leanTo, scale: fullScale * growth }, wear, BEARING, clock);
  for (const [index, crack] of cracks.entries()) crack.visible = wear.stage > index;
}

function poseWall(
  { mesh, wear, pop, phase }: CoverItem,
  { record, home }: NonNullable<CoverItem['wall']>,
  clock: number,
): void {
  // A wall rises out of the floor by its own height, or by `usualHeight` if the record has 0. The
  // `Math.max` keeps it from going above `home` when the eased value passes 1.
  const sunk =
    (record.h || WALL.usualHeight) * Math.max(0, 1 - easeOutBack(pop)) + (wear.stage === 2 ? WALL.sink : 0);
  // Squaring the kick makes the shake fade quickly: at half the kick only a quarter is left, 0.6
  // of 2.4.
  const shake = WALL.shake * wear.kick ** 2 * Math.sin(85 * clock + phase);
  // Set from `home` each time, never added to the last position, so shakes cannot pile up and the
  // wall ends where it stood.
  mesh.position.set(home.x + shake, home.y - sunk, home.z + 0.6 * shake);
  mesh.updateMatrix();
}

function coverCrackPlanes(): BufferGeometry {
  // The shift comes before the turn, so `rotateY` swings the second plane round the crate's middle
  // to its opposite face instead of turning it on the spot.
  const sides = SIDES.map((side) =>
    new PlaneGeometry(68.4, 25.5).translate(0, 13.5, 28.6).rotateY(side > 0 ? 0 : Math.PI),
  );
  return mergeAll([...sides, new PlaneGeometry(64.6, 45.9).rotateX(-Math.PI / 2).translate(0, 31.6, 0)]);
}

/** The pinata gets its own golden copy of the shared model. */
function gild(crate: Mesh): void {
  // The geometry is shared, and without the clone the repainting below would turn the other crates
  // gold too.
  crate.geometry = crate.geometry.clone();
  crate.material = new MeshStandardMaterial({
    vertexColors: true,
    emissive: 0x8a5a00,
    emissiveIntensity: 0.55,
    roughness: 0.38,
    metalness: 0.5,
  });
  const { color } = crate.geometry.attributes;
  for (let vertex = 0; vertex < color.count; vertex++) {
    const light = luminance(color.getX(vertex), color.getY(vertex), color.getZ(vertex));
    if (light < INK_BELOW) continue;
    // Light 0.2 gives gold 0.8 and the colour 0.8, 0.608, 0.128. From light 0.36 on, red is held
    // at 1 while green can still rise.
    const gold = 0.55 + 1.25 * light;
    color.setXYZ(vertex, Math.min(1, gold), Math.min(1, 0.76 * gold), Math.min(1, 0.16 * gold));
  }
}
