// The swirling discs that show where a spore cloud reveals hidden fighters.

import { AdditiveBlending, CircleGeometry, type IUniform, Mesh, type Object3D, ShaderMaterial } from 'three';
import { setFields } from '../../../../game/core/records';

export interface CloudDisc {
  mesh: Mesh;
  alpha: IUniform<number>;
}

/**
 * Clouds beyond the eighth slot get no disc.
 */
const CLOUD_DISCS = 8;

/**
 * All discs share one unit circle and the caller's `uTime` object. Each has its own material,
 * since each fades by its own `alpha`.
 */
export function buildCloudDiscs(parent: Object3D, radius: number, uTime: IUniform<number>): CloudDisc[] {
  // Turned to lie flat, so the vertices span x and z, the two axes that the vertex shader passes
  // on.
  const geometry = new CircleGeometry(1, 40).rotateX(-Math.PI / 2);
  return Array.from({ length: CLOUD_DISCS }, () => {
    const alpha = { value: 0 };
    const material = new ShaderMaterial({
      uniforms: { uA: alpha, uT: uTime },
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      transparent: true,
      blending: AdditiveBlending,
      premultipliedAlpha: true,
      depthWrite: false,
    });
    const mesh = setFields(new Mesh(geometry, material), { renderOrder: 3, visible: false });
    mesh.scale.setScalar(radius);
    parent.add(mesh);
    return { mesh, alpha };
  });
}

/**
 * `vDisc` is taken before scaling, so the rim is at 1 whatever the radius.
 */
const VERTEX = /* glsl */ `
varying vec2 vDisc;

void main() {
  vDisc = position.xz;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
}`;

/**
 * The angle is multiplied by a whole number, so five arms close without a seam. Opacity is at most
 * 0.3 of `uA` and falls to zero at the rim.
 */
const FRAGMENT = /* glsl */ `
uniform float uA, uT;
varying vec2 vDisc;

void main() {
  float outward = length(vDisc);
  if (outward > 1.0) discard;
  float swirl = 0.5 + 0.5 * sin(5.0 * atan(vDisc.y, vDisc.x) + 0.9 * uT + 6.0 * outward);
  float alpha = (1.0 - outward * outward) * (0.2 + 0.1 * swirl) * uA;
  gl_FragColor = vec4(vec3(0.42, 1.0, 0.92) * alpha, alpha);
}`;
