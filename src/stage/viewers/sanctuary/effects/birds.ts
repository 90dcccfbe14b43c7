// A small flock that crosses the view now and then, by day.
import {
  BufferGeometry,
  DoubleSide,
  Euler,
  Float32BufferAttribute,
  InstancedMesh,
  Matrix4,
  Quaternion,
  ShaderMaterial,
  Vector3,
} from 'three';
import { clamp } from '../../../../game/core/numbers';
import { DEPTH_SCALE, type ViewUniforms } from '../shared';
import type { Air } from './air';

const FLOCK = 3;
/**
 * A pass takes 17 of every 110 units of time, and it needs `1 - night` above 0.3, so the birds
 * stay away once night reaches 0.7.
 */
const FLIGHT = { every: 110, seconds: 17, height: 140, leastDay: 0.3 };
const ORDER = 4;
/** Two triangles, with the head and the notch of the tail in the middle. */
const CHEVRON = [0, 0, 0.55, -1, 0, -0.3, 0, 0, -0.12, 0, 0, 0.55, 0, 0, -0.12, 1, 0, -0.3];
/**
 * Turns the chevron's head from +z to the direction (1, 0.12) in x and z: mostly to the right, a
 * little towards larger z, as the flight itself drifts.
 */
const HEADING = new Quaternion().setFromEuler(new Euler(0, Math.atan2(1, 0.12), 0));

/**
 * The wings beat by `abs(position.x)`, which is 0 along the body and 1 at the tips. The bird's own
 * x shifts the beat, so the three do not flap in step.
 */
const VERTEX = /* glsl */ `
uniform float uTime;
void main() {
  vec3 place = position;
  place.y += abs(position.x) * 0.55 * sin(8.0 * uTime + 0.02 * instanceMatrix[3].x);
  gl_Position = projectionMatrix * modelViewMatrix * instanceMatrix * vec4(place, 1.0);
}`;
const FRAGMENT = /* glsl */ `
uniform float uNight;
void main() {
  gl_FragColor = vec4(0.1, 0.13, 0.22, 0.82 * (1.0 - uNight));
}`;

export class Birds {
  readonly mesh: InstancedMesh<BufferGeometry, ShaderMaterial>;

  constructor({ uTime, uNight }: ViewUniforms) {
    const material = new ShaderMaterial({
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      uniforms: { uTime, uNight },
      transparent: true,
      depthWrite: false,
      side: DoubleSide,
    });
    const shape = new BufferGeometry().setAttribute('position', new Float32BufferAttribute(CHEVRON, 3));
    this.mesh = new InstancedMesh(shape, material, FLOCK);
    // The matrices change while the birds fly, and bounds measured once would not follow them, so
    // the mesh could vanish in mid-flight.
    this.mesh.frustumCulled = false;
    this.mesh.renderOrder = ORDER;
  }

  fly({ time, night, view }: Air): void {
    const { mesh } = this;
    // Runs from 0 to 1 during a pass and beyond 1 in the pause: time 8.5 gives 0.5, time 55 gives
    // 3.2 and hides the flock.
    const way = (time % FLIGHT.every) / FLIGHT.seconds;
    mesh.visible = way < 1 && 1 - night > FLIGHT.leastDay;
    if (!mesh.visible) return;
    const size = 9 * clamp(view.scale, 0.8, 1.6);
    for (let bird = 0; bird < FLOCK; bird++) {
      // Bird 0 leads with no offset; birds 1 and 2 both trail by 26, at 23.4 to either side, which
      // makes a V.
      const behind = 26 * Math.ceil(bird / 2);
      const aside = (bird % 2 ? 0.9 : -0.9) * behind;
      // Across, the leader goes from -0.62 to 0.62 of the view's width around its centre, so it
      // enters and leaves 0.12 of a width beyond the edges.
      const at = new Vector3(
        view.cx + (-0.62 + 1.24 * way) * view.width - behind,
        FLIGHT.height + 8 * Math.sin(0.8 * time + bird) + 0.2 * behind,
        (view.cy - 0.08 * view.height) * DEPTH_SCALE + aside + 60 * (way - 0.5),
      );
      mesh.setMatrixAt(bird, new Matrix4().compose(at, HEADING, new Vector3(size, size, size)));
    }
    mesh.instanceMatrix.needsUpdate = true;
  }

  dispose(): void {
    this.mesh.removeFromParent();
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
    this.mesh.dispose();
  }
}
