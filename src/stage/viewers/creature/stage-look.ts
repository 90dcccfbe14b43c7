// The glow, and at level 2 the rings, that mark a stage which has no model of its own.

import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
  RingGeometry,
  Vector4,
} from 'three';
import { setFields } from '../../../game/core/records';
import { STAGE_GLOW_GLSL } from '../../kit3d/shading/creature-material';
import { standardMaterials } from '../../kit3d/shading/hit-flash';
import { after, patchMaterial } from '../../kit3d/shading/patch';

/**
 * `seconds` is the time elapsed in all, not a step: pulse and turn are worked out from it anew.
 */
export interface StageLook {
  update(seconds: number): void;
}

/**
 * Radians a second, so one pulse lasts about two seconds.
 */
const PULSE_RATE = 3.1;
const STEADY_GLOW = 0.8;

/** Patches the model's own materials. The rings go under `parent` and are freed with it. */
export function stageLook(
  model: Object3D,
  parent: Object3D,
  level: number,
  color: string,
  radius: number,
): StageLook | null {
  if (level < 1) return null;
  const { r, g, b } = new Color(color);
  // The patched materials share this one vector as their uniform, so a write to `w` changes the
  // glow of the whole model without compiling again.
  const glow = new Vector4(r, g, b, STEADY_GLOW);
  for (const material of standardMaterials(model)) {
    patchMaterial(material, 'stage-glow', (shader) => {
      shader.uniforms.uStg = { value: glow };
      const declared = after(shader.fragmentShader, 'common', 'uniform vec4 uStg;');
      shader.fragmentShader = after(declared, 'emissivemap_fragment', STAGE_GLOW_GLSL);
    });
  }
  // Level 1 glows steadily: `w` stays at `STEADY_GLOW`.
  if (level < 2) return { update() {} };

  // Both shapes have an outer radius of 1; the scale of `aura` brings them to the model's size.
  const ring = flatShape(new RingGeometry(0.78, 1, 56), color);
  const pool = flatShape(new CircleGeometry(1, 40), color);
  const aura = new Group().add(ring, pool).translateY(0.02);
  parent.add(aura);
  const update = (seconds: number): void => {
    const swing = Math.sin(PULSE_RATE * seconds);
    // Swings between about 0.73 (1.3 × 0.56) and 1.3.
    glow.w = 1.3 * (0.78 + 0.22 * swing);
    aura.scale.setScalar(radius * (1.5 + 0.08 * swing));
    ring.material.opacity = 0.42 + 0.14 * swing;
    pool.material.opacity = 0.14 + 0.06 * swing;
    ring.rotation.y = 0.6 * seconds;
  };
  // Without it, a frame drawn before the first update would show the rings at unit size and full
  // opacity.
  update(0);
  return { update };
}

function flatShape(shape: BufferGeometry, color: string) {
  const material = new MeshBasicMaterial({ color, transparent: true, depthWrite: false, side: DoubleSide });
  // Turned to lie flat and face up, and drawn ahead of other transparent things of the usual order
  // 0.
  return setFields(new Mesh(shape.rotateX(-Math.PI / 2), material), { renderOrder: -1 });
}
