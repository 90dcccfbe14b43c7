// Beams and domes of light. Like the floor marks, each kind is one draw call that its owner refills in every frame.
import {
  type BufferGeometry,
  Color,
  type ColorRepresentation,
  CylinderGeometry,
  FrontSide,
  type Object3D,
  SphereGeometry,
} from 'three';
import { disposeTree } from '../../../kit3d/models/resources';
import { glowMaterial, glowOutput, InstanceLayer } from '../../effects/instance-layer';

/**
 * A scratch colour shared by all instances of the class. `add` overwrites it and takes its
 * components out at once, so its value means nothing between calls.
 */
const colour = new Color();

export class LightShapes {
  private readonly layer: InstanceLayer;
  /**
   * The material receives this very object as `uTime`. `commit` writes into it, so change its
   * `value` and don't replace the object.
   */
  private readonly time = { value: 0 };
  private count = 0;

  /** Upright and fading towards the top; `height` is measured from the floor. */
  static beams(parent: Object3D, capacity: number): LightShapes {
    // The open cylinder is 1 high, and the shift puts its foot at 0. Scaling by the height thus
    // leaves the foot at `lift`, and BEAM_STRENGTH can read `y` as the share of the height.
    const shape = new CylinderGeometry(0.6, 1, 1, 12, 1, true).translate(0, 0.5, 0);
    return new LightShapes(parent, capacity, shape, BEAM_STRENGTH, 5);
  }

  /** Bubbles that shine at their edge; `height` is their upright radius. */
  static domes(parent: Object3D, capacity: number): LightShapes {
    return new LightShapes(parent, capacity, new SphereGeometry(1, 24, 14), DOME_STRENGTH, 9);
  }

  private constructor(
    parent: Object3D,
    capacity: number,
    shape: BufferGeometry,
    strength: string,
    order: number,
  ) {
    const material = glowMaterial(VERTEX_SHADER, fragmentShader(strength), { uTime: this.time });
    material.side = FrontSide;
    this.layer = new InstanceLayer(shape, ['aPlace', 'aSize', 'aPaint'], capacity, material, order);
    this.layer.mesh.name = 'lightshapes';
    parent.add(this.layer.mesh);
  }

  get shown(): number {
    return this.layer.count;
  }

  add(
    x: number,
    y: number,
    lift: number,
    radius: number,
    height: number,
    tone: ColorRepresentation,
    opacity: number,
  ): void {
    const { layer, count } = this;
    // When all slots are taken, further shapes of this frame are dropped without an error.
    if (count >= layer.capacity) return;
    colour.set(tone);
    // The arena's `y` becomes the world's `z`, as the world's own `y` points up and takes the
    // lift.
    layer.put(count, 0, x, lift, y, 0);
    layer.put(count, 1, radius, height, radius, 0);
    layer.put(count, 2, colour.r, colour.g, colour.b, opacity);
    this.count++;
  }

  /**
   * Publishes the shapes added since the last call and starts again at slot 0. A frame without
   * `add` must still commit, or the old shapes stay.
   */
  commit(clock: number): void {
    this.time.value = clock;
    this.layer.commit(this.count);
    this.count = 0;
  }

  dispose(): void {
    disposeTree(this.layer.mesh.removeFromParent());
  }
}

const VARYINGS = 'varying vec3 vLocal, vToEye; varying vec4 vPaint;';

const VERTEX_SHADER = /* glsl */ `${VARYINGS}
  attribute vec4 aPlace, aSize, aPaint;
  void main() {
    vec3 world = aPlace.xyz + position * aSize.xyz;
    vLocal = position;
    vToEye = cameraPosition - world;
    vPaint = aPaint;
    gl_Position = projectionMatrix * viewMatrix * vec4(world, 1.0);
  }`;

/**
 * Falls with the square of the height: 2 at the foot, 0.5 halfway, 0 at the top. At full opacity
 * the clamp in `fragmentShader` keeps roughly the lowest 29 percent at 1.
 */
const BEAM_STRENGTH = /* glsl */ `
  float strength = 2.0 * (1.0 - vLocal.y) * (1.0 - vLocal.y);`;

/**
 * `edge` is 0 where the surface faces the eye and nears 1 at the outline. The wave moves the
 * result between half and full strength, shifted by height so that it runs along the dome.
 */
const DOME_STRENGTH = /* glsl */ `
  float edge = pow(max(0.0, 1.0 - abs(dot(normalize(vLocal), normalize(vToEye)))), 2.2);
  float strength = (1.3 * edge + 0.12) * (0.75 + 0.25 * sin(6.0 * uTime + 8.0 * vLocal.y));`;

/**
 * The inserted snippet must declare `float strength`, which the next line scales by the opacity
 * and caps at 1.
 */
function fragmentShader(strength: string): string {
  return /* glsl */ `${VARYINGS}
  uniform float uTime;
  void main() {
    ${strength}
    strength = min(1.0, strength * vPaint.a);
    ${glowOutput('vPaint.rgb', 'strength', '0.7 * strength')}
  }`;
}
