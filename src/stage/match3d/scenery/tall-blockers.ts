// Tall props that stand between the camera and the player's fighter shrink out of the way.
import { type Camera, type InstancedMesh, Matrix4, Vector3 } from 'three';
import { ballHides } from './sight';
import type { SpriteItem } from './sprites';

/** Scenery that gets out of the way. The first `count` targets are the fighters to be seen, the player's first. */
export interface BlockerFader {
  fadeBlockers(camera: Camera, targets: readonly Vector3[], count: number, dt: number): void;
}

interface TallProp {
  mesh: InstancedMesh;
  index: number;
  placement: Matrix4;
  middle: Vector3;
  radius: number;
  /** 1 at full size. */
  size: number;
}

const SHRINK = { rate: 9, everyCalls: 2, margin: 26, smallest: 0.02, settled: 0.01 };

export class TallBlockers implements BlockerFader {
  private props: TallProp[] = [];
  private calls = 0;
  private readonly matrix = new Matrix4();
  private readonly scale = new Vector3();

  track(mesh: InstancedMesh, items: readonly SpriteItem[]): void {
    items.forEach(({ x, y, w }, index) => {
      this.trackOne(mesh, index, new Vector3(x, 0.45 * w, y), 0.3 * w + SHRINK.margin);
    });
  }

  /** The instance gives way while a line of sight passes within `radius` of `middle`. */
  trackOne(mesh: InstancedMesh, index: number, middle: Vector3, radius: number): void {
    const placement = new Matrix4();
    mesh.getMatrixAt(index, placement);
    this.props.push({ mesh, index, placement, middle, radius, size: 1 });
  }

  /** Hides a mesh that something better has replaced. */
  retire(mesh: InstancedMesh): void {
    mesh.visible = false;
    this.props = this.props.filter((prop) => prop.mesh !== mesh);
  }

  fadeBlockers(camera: Camera, targets: readonly Vector3[], count: number, dt: number): void {
    if (this.props.length === 0 || this.calls++ % SHRINK.everyCalls !== 0) return;
    const share = 1 - Math.exp(-SHRINK.rate * SHRINK.everyCalls * dt);
    for (const prop of this.props) {
      let goal = 1;
      for (let target = 0; target < count; target++) {
        if (ballHides(camera.position, targets[target], prop.middle, prop.radius)) goal = 0;
      }
      if (prop.size === goal) continue;
      prop.size += (goal - prop.size) * share;
      if (Math.abs(goal - prop.size) < SHRINK.settled) prop.size = goal;
      this.scale.setScalar(SHRINK.smallest + (1 - SHRINK.smallest) * prop.size);
      prop.mesh.setMatrixAt(prop.index, this.matrix.copy(prop.placement).scale(this.scale));
      prop.mesh.instanceMatrix.needsUpdate = true;
    }
  }
}
