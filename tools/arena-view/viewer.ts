// One arena on the real stage, seen through the match camera or from above, with a marker in the fighter's place.
import { CapsuleGeometry, Mesh, MeshStandardMaterial, Vector3 } from 'three';
import type { DuelState, Point } from '../../src/game/sim';
import type { Stage } from '../../src/stage/kit3d/stage';
import { CameraRig } from '../../src/stage/match3d/camera/camera-rig';
import { arenaGrade, arenaLook } from '../../src/stage/match3d/looks';
import { type ArenaBuilder, buildArena, modePropsKind } from '../../src/stage/match3d/scene';
import type { ArenaChoice } from './arenas';

const WALKER_RADIUS = 26;
const STILL = { x: 0, y: 0 };

/**
 * The simulation state is only laid out and looked at here, never stepped: the caller moves
 * `walker`, then calls `advance` and `draw` for each frame.
 */
export class ArenaViewer {
  readonly arena: ArenaBuilder;
  readonly walker: Point;
  readonly buildMs: number;
  above = false;

  private readonly rig: CameraRig;
  private readonly marker = new Mesh(
    new CapsuleGeometry(WALKER_RADIUS, 24),
    new MeshStandardMaterial({ color: 0x3fb6ff }),
  );
  private clock = 0;

  constructor(
    private readonly stage: Stage,
    private readonly state: DuelState,
    { mode, biome }: Omit<ArenaChoice, 'options'>,
  ) {
    const look = arenaLook(biome);
    stage.setBiome(look, arenaGrade(look.id));
    stage.setRimMap(state.W, state.H);
    const started = performance.now();
    this.arena = buildArena(stage.scene, state, look, biome, stage.quality, modePropsKind(state, mode));
    // Covers the `buildArena` call alone, not the first render.
    this.buildMs = performance.now() - started;
    this.arena.startShadowProxies();

    // A copy, so that moving the walker leaves the fighter in the state where it was.
    this.walker = { x: state.fighters[0].x, y: state.fighters[0].y };
    this.marker.castShadow = true;
    stage.scene.add(this.marker);
    this.rig = new CameraRig(stage.camera, state.W, state.H);
    // The map's y is the world's z. Setting the target here starts the camera at the walker.
    this.rig.target.set(this.walker.x, 0, this.walker.y);
    this.rig.setArena(state);
  }

  /** Moves everything on without drawing. */
  advance(dt: number): void {
    const { stage, walker, marker } = this;
    this.clock += dt;
    // The centre sits at 31.2, while the capsule reaches 12 + 26 = 38 down from it, so its foot
    // dips a little below the ground plane.
    marker.position.set(walker.x, 1.2 * WALKER_RADIUS, walker.y);
    this.rig.update(dt, walker, STILL);
    stage.follow(this.rig.target);
    // Comes after the rig, whose camera it overrides, and before the occlusion, which works with
    // the final camera.
    if (this.above) this.lookFromAbove();
    this.arena.occlusion(stage.camera, [marker.position], dt);
    this.arena.update(this.clock, [{ ...walker, r: WALKER_RADIUS, alive: true }], this.state.ring, stage.sun);
  }

  /** Returns what the frame cost. */
  draw(): { calls: number; triangles: number } {
    this.stage.render(this.clock);
    const { calls, triangles } = this.stage.renderer.info.render;
    return { calls, triangles };
  }

  /**
   * Removing a mesh from the scene does not free its buffers in three.js, so geometry and material
   * are disposed by hand. The stage came from the caller and is left alone.
   */
  dispose(): void {
    this.arena.dispose();
    this.rig.dispose();
    this.marker.removeFromParent();
    this.marker.geometry.dispose();
    this.marker.material.dispose();
  }

  private lookFromAbove(): void {
    const { camera, scene } = this.stage;
    const { W, H } = this.state;
    const centre = new Vector3(W / 2, 0, H / 2);
    // Half the field of view, in radians, is `fov * PI / 360`. The larger need wins: 1500 by 900
    // at aspect 2 compares 900 with 750 and takes 900, and 0.62 instead of a half leaves a margin.
    // At 60 degrees that gives about 966.
    const distance = (0.62 * Math.max(H, W / camera.aspect)) / Math.tan((camera.fov * Math.PI) / 360);
    // The two factors form a vector of length about 1, so the camera stands `distance` away,
    // tilted some 20 degrees from straight above.
    camera.position.set(centre.x, 0.94 * distance, centre.z + 0.34 * distance);
    // Both planes scale with the distance, so the arena fits between them at any size; they take
    // effect with `updateProjectionMatrix`.
    camera.far = 3 * distance;
    camera.near = 0.3 * distance;
    camera.lookAt(centre);
    camera.updateProjectionMatrix();
    // From this far the whole arena would lie in the fog.
    scene.fog = null;
    // Replaces the rig's target, which `advance` has just passed on.
    this.stage.follow(centre);
  }
}
