// The sparks that spiral up around an evolving creature, and the ring that sweeps out from its feet.
import {
  AdditiveBlending,
  type Box3,
  BufferAttribute,
  BufferGeometry,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  Points,
  PointsMaterial,
  RingGeometry,
  Vector3,
} from 'three';
import { TAU } from '../../../../game/core/numbers';
import { after, patchMaterial } from '../../../kit3d/shading/patch';
import type { morphCurves } from './timeline';

const SPARKS = 90;
/** In heights of the creature. */
const SIZES = { spark: 0.07, leastWidth: 0.4, ringLift: 0.02 };
/**
 * The middle of a point is at 0.5, so the square fades to nothing at a distance of 0.5 and looks
 * round.
 */
const ROUND_POINT = 'diffuseColor.a *= 1.0 - smoothstep(0.2, 0.5, length(gl_PointCoord - 0.5));';

/**
 * Nothing is visible until show() sets the opacities. surround() should come first, or the sparks
 * and ring use a radius and height of 1.
 */
export class Flourish {
  readonly group = new Group();
  private readonly positions = new BufferAttribute(new Float32Array(SPARKS * 3), 3);
  private readonly sparks;
  private readonly ring;
  private readonly paths = Array.from({ length: SPARKS }, () => ({
    angle: Math.random() * TAU,
    out: Math.random(),
    speed: 0.4 + Math.random() * 0.9,
    phase: Math.random(),
  }));
  private radius = 1;
  private height = 1;

  constructor(color: string) {
    const light = { color, transparent: true, opacity: 0, blending: AdditiveBlending, depthWrite: false };
    this.sparks = new Points(
      new BufferGeometry().setAttribute('position', this.positions),
      new PointsMaterial(light),
    );
    // Three.js computes the bounds once and would not follow the moving positions, so culling
    // could hide sparks in view.
    this.sparks.frustumCulled = false;
    patchMaterial(this.sparks.material, 'round', (shader) => {
      shader.fragmentShader = after(shader.fragmentShader, 'color_fragment', ROUND_POINT);
    });
    // Laid flat with an outer radius of 1, so its scale is its radius.
    const hoop = new RingGeometry(0.9, 1, 48).rotateX(-Math.PI / 2);
    this.ring = new Mesh(hoop, new MeshBasicMaterial({ ...light, side: DoubleSide }));
    this.group.add(this.sparks, this.ring);
  }

  surround(creature: Box3, floor: number, height: number): void {
    const size = creature.getSize(new Vector3());
    creature.getCenter(this.group.position).setY(floor);
    // A creature 2 wide, 1 deep and 3 tall gets 0.6 * 2 = 1.2. A very slim one is treated as 0.4
    // of its height wide.
    this.radius = 0.6 * Math.max(size.x, size.z, SIZES.leastWidth * height);
    this.height = height;
    this.sparks.material.size = SIZES.spark * height;
    this.ring.position.y = SIZES.ringLift * height;
  }

  show(progress: number, { sparkOpacity, ringSize, ringOpacity }: ReturnType<typeof morphCurves>): void {
    this.paths.forEach(({ angle, out, speed, phase }, i) => {
      const turn = angle + 4 * progress * speed;
      const distance = this.radius * (0.5 + 0.7 * out) * (1 - 0.3 * progress);
      // The remainder sends a spark that reaches the top back to the feet. At progress 0.5, speed
      // 1 and phase 0.5 it is 1.2 % 1 = 0.2, which puts the spark at 0.24 of the height.
      const rise = (1.4 * progress * speed + phase) % 1;
      this.positions.setXYZ(
        i,
        Math.cos(turn) * distance,
        rise * this.height * 1.2,
        Math.sin(turn) * distance,
      );
    });
    // Without this the new positions would not reach the graphics card.
    this.positions.needsUpdate = true;
    this.sparks.material.opacity = sparkOpacity;
    this.ring.scale.setScalar(this.radius * ringSize);
    this.ring.material.opacity = ringOpacity;
  }
}
