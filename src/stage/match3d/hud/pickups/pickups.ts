// What fighters break open or collect: power crates, the breakable cover of practice matches, shards on the floor.
import { Color, Group, type Object3D, Sphere } from 'three';
import { clamp } from '../../../../game/core/numbers';
import type { DuelShard, DuelState, Point } from '../../../../game/sim';
import { groundShade } from '../../../kit3d/ground-shade';
import { Instances, placed } from '../../../kit3d/instances';
import { disposeTree } from '../../../kit3d/models/resources';
import { gemGeometry, gemMaterial } from '../../crates/crate-kit';
import type { VfxSystem } from '../../effects';
import { random } from '../../effects/chance';
import { flare } from '../feedback/flourishes';
import { FloorMarks } from '../marks/floor-marks';
import { LightShapes } from '../marks/light-shapes';
import { CoverCrates } from './cover-crates';
import type { PickupStage } from './pickup-stage';
import { CRATE_CAPACITY, PowerCrates } from './power-crates';

/**
 * Each shard draws a shadow and a ring, and each crate two shadows, so `marks` gets room for 2 *
 * (400 + 40) = 880.
 */
const MOST_SHARDS = 400;
const LONGEST_FRAME = 0.1;
const SHARD = {
  violet: 0xc084fc,
  pale: 0xd8b4fe,
  light: 0xe9d5ff,
  size: 24,
  newSize: 32,
  ring: 36,
} as const;
const SHARD_GLOW = new Color(SHARD.violet).multiplyScalar(1.5);
const SPARKS_PER_SECOND = 4.8;

/** Holds a crate, or a shard with its beam. */
const bounds = new Sphere(undefined, 140);

/**
 * Redraws shards and crates from the duel state each frame. Crates and shards write into the same
 * `marks`, which are committed once after both.
 */
export class Pickups implements PickupStage {
  /**
   * Must stay above `marks` and `beams`: fields are initialised in order, and both take the group.
   */
  readonly group = new Group();
  readonly marks = new FloorMarks(this.group, 2 * (MOST_SHARDS + CRATE_CAPACITY));
  private readonly gems = new Instances(gemGeometry(), gemMaterial(), MOST_SHARDS, 0);
  readonly crates: PowerCrates;
  private readonly cover: CoverCrates | undefined;
  private readonly beams = LightShapes.beams(this.group, MOST_SHARDS);
  /** Shard ids only ever grow. */
  private newestShard = -1;
  private lastClock: number | undefined;

  constructor(
    scene: Object3D,
    state: DuelState,
    readonly vfx: VfxSystem,
  ) {
    this.group.name = 'pickups';
    scene.add(this.group.add(this.gems.mesh));
    // Built here and not as a field initialiser because `PowerCrates` reads `group` and `vfx` from
    // this stage in its own constructor.
    this.crates = new PowerCrates(this);
    if (state.arena.obstacles.some(({ cover }) => cover))
      this.cover = new CoverCrates(this.group, state.arena.obstacles, vfx);
  }

  update(state: DuelState, clock: number): void {
    // The first update has no earlier clock and gets 0, a clock that runs backwards also gives 0,
    // and a gap of half a second counts as 0.1.
    const dt = clamp(clock - (this.lastClock ?? clock), 0, LONGEST_FRAME);
    // Remembered before the loop, so that several shards arriving in one frame all count as new. A
    // shard out of view still raises `newestShard`, so it shows no late arrival flash when it
    // comes into view.
    const newestBefore = this.newestShard;
    this.lastClock = clock;
    this.gems.clear();
    this.crates.update(state, clock, dt);
    this.cover?.update(clock, dt);
    for (const shard of state.shards) {
      this.newestShard = Math.max(this.newestShard, shard.id);
      if (this.inView(shard)) this.drawShard(shard, shard.id > newestBefore, clock, dt);
    }
    this.marks.commit();
    this.beams.commit(clock);
  }

  /**
   * Moves the shared sphere to the point, with the arena's y as the scene's z. While there is no
   * view to test against, everything counts as visible.
   */
  inView({ x, y }: Point): boolean {
    bounds.center.set(x, 40, y);
    return this.vfx.add.view?.intersectsSphere(bounds) ?? true;
  }

  dispose(): void {
    disposeTree(this.group.removeFromParent());
  }

  private drawShard(shard: DuelShard, isNew: boolean, clock: number, dt: number): void {
    const { id, x, y } = shard;
    // Bobs between 25 and 35; the share of `id` keeps neighbours out of step.
    const height = 30 + 5 * Math.sin(4 * clock + 1.7 * id);
    const size = isNew ? SHARD.newSize : SHARD.size;
    const pulse = 0.5 + 0.5 * Math.sin(5 * clock + id);
    this.gems.add(placed(x, height, y, 2.4 * clock + id, 0.62 * size, 1.25 * size, 0.62 * size), SHARD_GLOW);
    this.marks.pen(groundShade).shadow(x, y, 1.3 * SHARD.ring, 0.85);
    this.marks.pen(SHARD.pale).ring(x, y, SHARD.ring * (0.85 + 0.2 * pulse), 5, 0.95);
    this.beams.add(x, y, 0, 7, 150, SHARD.violet, 0.42);
    if (isNew) {
      flare(this.vfx, shard, { height, life: 0.35, from: 30, to: 110, colour: SHARD.light });
      this.vfx.ring(x, y, 10, 70, 0.4, SHARD.pale, 0.9);
    }
    // Scaled by `dt` so that the rate does not hang on the frame rate: at 60 frames a second the
    // chance is 0.08 a frame.
    if (random() < SPARKS_PER_SECOND * dt)
      this.vfx
        .sprite('spark_05', x, y, height + 14)
        .jitter(10)
        .rise(50)
        .life(0.6)
        .size(14, 3)
        .tint(SHARD.light, SHARD.violet)
        .alpha(0.9)
        .go();
  }
}
