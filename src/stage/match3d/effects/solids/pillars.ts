// Columns of light that shoot up, thin out and fade.

import { type Color, CylinderGeometry } from 'three';
import { setFields } from '../../../../game/core/records';
import { NOISE_GLSL } from '../../../kit3d/geometry/noise';
import { DRAW_ORDER, glowMaterial, glowOutput, InstanceLayer } from '../instance-layer';
import { WHITE } from '../kits';
import { Pool } from '../pool';

const CAPACITY = 24;

/**
 * The cylinder is centred on its middle, so `up` shifts it to run from 0 at the foot to 1 at the
 * top. Scaling that by the height keeps the foot on the ground while the column grows.
 */
const VERTEX = /* glsl */ `
attribute vec4 aPlace, aColor, aAge; // x, y, radius, height
varying vec4 vColor, vShape;
void main() {
  float up = position.y + 0.5;
  vColor = aColor;
  vShape = vec4(position.xz, up, aAge.x);
  vec2 ground = aPlace.xy + position.xz * aPlace.z;
  gl_Position = projectionMatrix * viewMatrix * vec4(ground.x, up * aPlace.w, ground.y, 1.0);
}`;

/**
 * The age is taken off the noise's upward coordinate, so the streaks climb: the broad ones by 5 /
 * 2 = 2.5 column heights a second, the fine ones by 9 / 5 = 1.8.
 */
const FRAGMENT = /* glsl */ `
varying vec4 vColor, vShape;
${NOISE_GLSL}
void main() {
  float around = atan(vShape.y, vShape.x) / 6.2831853;
  float up = clamp(vShape.z, 0.0, 1.0);
  float glow = pow(1.0 - up, 1.6) * smoothstep(0.0, 0.12, up);
  float streaks = 0.7 * flatNoise(vec2(14.0 * around, 2.0 * up - 5.0 * vShape.w))
    + 0.3 * flatNoise(vec2(33.0 * around, 5.0 * up - 9.0 * vShape.w));
  float strength = min(0.9, glow * (0.35 + 0.9 * streaks) * vColor.a);
  ${glowOutput('mix(vColor.rgb, vec3(1.0), 0.4 * glow * glow * glow)', 'strength', '0.85 * strength')}
}`;

export class Pillars {
  readonly layer = new InstanceLayer(
    new CylinderGeometry(0.42, 1, 1, 32, 1, true),
    ['aPlace', 'aColor', 'aAge'],
    CAPACITY,
    glowMaterial(VERTEX, FRAGMENT),
    DRAW_ORDER.matter,
  );
  readonly pool = new Pool(CAPACITY, () => ({
    x: 0,
    y: 0,
    height: 0,
    radius: 0,
    age: 0,
    life: 0,
    color: WHITE,
  }));

  /**
   * With all slots taken the new pillar is dropped without a word. Age is set too, since a slot
   * may still hold the values of an earlier pillar.
   */
  add(x: number, y: number, height: number, radius: number, life: number, color: Color): void {
    const pillar = this.pool.take();
    if (pillar) setFields(pillar, { x, y, height, radius, life, color, age: 0 });
  }

  update(dt: number): void {
    const { pool, layer } = this;
    let shown = 0;
    for (let index = pool.count - 1; index >= 0; index--) {
      const pillar = pool.items[index];
      pillar.age += dt;
      const { x, y, height, radius, age, life, color } = pillar;
      const past = age / life;
      // Written as a negation so that NaN ends the pillar as well: a life of 0 with an age of 0
      // gives 0 / 0.
      if (!(past < 1)) {
        pool.release(index);
        continue;
      }
      // Full height is reached after a sixth of its life, while the radius shrinks to half by the
      // end. At a tenth of its life it has 0.95 of its radius and 0.3 + 0.7 * 0.6 = 0.72 of its
      // height.
      layer.put(shown, 0, x, y, radius * (1 - 0.5 * past), height * (0.3 + 0.7 * Math.min(1, 6 * past)));
      // The strength peaks at about 1.3 after a fourteenth of its life; the shader holds the
      // result at 0.9.
      layer.put(shown, 1, color.r, color.g, color.b, 1.4 * (1 - past) * Math.min(1, 14 * past));
      layer.put(shown++, 2, age, 0, 0, 0);
    }
    layer.commit(shown);
  }
}
