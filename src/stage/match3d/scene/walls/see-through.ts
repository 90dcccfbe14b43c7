// Walls that hide the player's fighter turn see-through, and come back shortly after the line of sight is clear.
import { type Material, type Mesh, type Object3D, Vector3 } from 'three';
import type { Outline } from '../../../kit3d/geometry';
import { type Occluder, segmentHitsOccluder } from '../../scenery/sight';
import type { Pane } from './panes';

export interface WallRecord {
  mesh: Mesh;
  /** The materials whose opacity follows the fade. */
  materials: readonly Material[];
  /** Present opacity. */
  fade: number;
  /** The see-through clock when the line of sight last crossed it. */
  hitAt: number;
  poly: Outline;
  h: number;
  occluders: readonly Occluder[];
  /** The group that a gate moves up and down. */
  lift?: Object3D;
  /** Takes the place of a wall that is see-through. */
  pane?: Pane;
  /** For a wall that is part of an instanced mesh and has no material of its own. */
  onFade?: (opacity: number) => void;
}

const SEE_THROUGH = { opacity: 0.4, holdSeconds: 0.4, rate: 9, targetsPerFrame: 14, spareDistance: 8 };
// Each switch between opaque and transparent changes the program, so the two thresholds lie apart.
const TURNS_TRANSPARENT_BELOW = 0.985;
const TURNS_OPAQUE_AT = 0.999;
const GONE_BELOW = 0.02;

export function wallRecord(wall: Omit<WallRecord, 'fade' | 'hitAt'>): WallRecord {
  return { ...wall, fade: 1, hitAt: -9 };
}

export class WallSeeThrough {
  private clock = 0;
  private nextTarget = 0;
  private readonly from = new Vector3();
  private readonly along = new Vector3();

  constructor(private readonly walls: readonly WallRecord[]) {}

  update(camera: Vector3, targets: readonly Vector3[], count: number, dt: number): void {
    this.clock += dt;
    const examined = Math.min(count, SEE_THROUGH.targetsPerFrame);
    for (let index = 0; index < examined; index++)
      this.markHits(camera, targets[(this.nextTarget + index) % count]);
    if (count > 0) this.nextTarget = (this.nextTarget + examined) % count;

    const share = 1 - Math.exp(-SEE_THROUGH.rate * dt);
    for (const wall of this.walls) {
      const wanted = this.clock - wall.hitAt < SEE_THROUGH.holdSeconds ? SEE_THROUGH.opacity : 1;
      wall.fade += (wanted - wall.fade) * share;
      if (wall.pane) showPane(wall, wall.pane);
      else for (const material of wall.materials) showOpacity(material, wall.fade);
      wall.onFade?.(wall.fade);
    }
  }

  /** Makes every opaque wall transparent, so that those programs can be compiled ahead. Returns the way back. */
  variant(): () => void {
    const opaque = this.walls.flatMap((wall) => wall.materials).filter((material) => !material.transparent);
    for (const material of opaque) setTransparent(material, true);
    return () => {
      for (const material of opaque) setTransparent(material, false);
    };
  }

  private markHits(camera: Vector3, target: Vector3): void {
    const { from, along } = this;
    const length = along.subVectors(target, camera).length();
    const reach = Math.max(0, (length - SEE_THROUGH.spareDistance) / length);
    for (const wall of this.walls) {
      from.copy(camera).y -= wall.lift?.position.y ?? 0;
      for (const occluder of wall.occluders) {
        if (!segmentHitsOccluder(occluder, from, along, reach)) continue;
        wall.hitAt = this.clock;
        break;
      }
    }
  }
}

/** The wall gives way to its pane by as much as it is see-through. */
function showPane({ mesh, materials, fade }: WallRecord, pane: NonNullable<WallRecord['pane']>): void {
  const left = Math.max(0, (fade - SEE_THROUGH.opacity) / (1 - SEE_THROUGH.opacity));
  pane.show(fade < TURNS_OPAQUE_AT ? 1 - left : 0);
  for (const material of materials) showOpacity(material, left);
  // Not by its visibility, which its pane and its shadow share.
  if (left < GONE_BELOW) mesh.layers.disable(0);
  else mesh.layers.enable(0);
}

function showOpacity(material: Material, fade: number): void {
  const transparent = fade < (material.transparent ? TURNS_OPAQUE_AT : TURNS_TRANSPARENT_BELOW);
  if (transparent !== material.transparent) setTransparent(material, transparent);
  material.opacity = transparent ? fade : 1;
  material.depthWrite = !transparent;
}

function setTransparent(material: Material, transparent: boolean): void {
  material.transparent = transparent;
  material.needsUpdate = true;
}
