// Rings that run over the ground, fast at first. They are exact circles at any size, which a sprite is not.
import { type Color, RingGeometry } from 'three';
import { smoothstep } from '../../../../game/core/numbers';
import { DRAW_ORDER, glowMaterial, glowOutput, InstanceLayer } from '../instance-layer';
import { WHITE } from '../kits';
import { Pool } from '../pool';

export const RING_HEIGHT = 1.5;
const CAPACITY = 160;
/** Each ring that still runs over the same ground takes this much from the next one, or several would melt into a heap. */
const CROWDED = 0.4;
/** Shares of its life that are left. It is gone a little early: a faint circle that has stopped says nothing. */
const FADES = [0.12, 0.6] as const;

const VERTEX = /* glsl */ `
attribute vec4 aPlace, aColor; // x, y, radius, width
varying float vOutward;
varying vec4 vColor;
void main() {
  vOutward = step(0.75, length(position.xy));
  vColor = aColor;
  vec2 ground = aPlace.xy + normalize(position.xy) * max(0.0, aPlace.z - aPlace.w * (1.0 - vOutward));
  gl_Position = projectionMatrix * viewMatrix * vec4(ground.x, ${RING_HEIGHT}, ground.y, 1.0);
}`;

const FRAGMENT = /* glsl */ `
varying float vOutward;
varying vec4 vColor;
void main() {
  float strength = vColor.a * smoothstep(0.0, 0.55, vOutward) * (1.0 - smoothstep(0.92, 1.0, vOutward));
  ${glowOutput('vColor.rgb * mix(vec3(1.1), 0.3 * vColor.rgb, smoothstep(0.68, 0.8, vOutward))', 'strength', 'strength')}
}`;

export class Rings {
  readonly layer = new InstanceLayer(
    new RingGeometry(0.5, 1, 48),
    ['aPlace', 'aColor'],
    CAPACITY,
    glowMaterial(VERTEX, FRAGMENT),
    DRAW_ORDER.rings,
  );
  readonly pool = new Pool(CAPACITY, () => ({
    x: 0,
    y: 0,
    r0: 0,
    r1: 0,
    age: 0,
    life: 0,
    alpha: 0,
    color: WHITE,
  }));

  /** False when all are in use. */
  add(
    x: number,
    y: number,
    startRadius: number,
    endRadius: number,
    life: number,
    color: Color,
    alpha: number,
  ): boolean {
    const crowd = this.countAcross(x, y, endRadius);
    const ring = this.pool.take();
    if (!ring) return false;
    ring.x = x;
    ring.y = y;
    ring.r0 = startRadius;
    ring.r1 = endRadius;
    ring.age = 0;
    ring.life = life;
    ring.color = color;
    ring.alpha = alpha / (1 + CROWDED * crowd);
    return true;
  }

  private countAcross(x: number, y: number, radius: number): number {
    const { items, count } = this.pool;
    let across = 0;
    for (let index = 0; index < count; index++) {
      const ring = items[index];
      across += Number(Math.hypot(ring.x - x, ring.y - y) < Math.max(radius, ring.r1));
    }
    return across;
  }

  update(dt: number): void {
    const { pool, layer } = this;
    let shown = 0;
    for (let index = pool.count - 1; index >= 0; index--) {
      const ring = pool.items[index];
      ring.age += dt;
      const left = 1 - ring.age / ring.life;
      if (!(left > 0)) {
        pool.release(index);
        continue;
      }
      const radius = ring.r1 + (ring.r0 - ring.r1) * left ** 3;
      layer.put(shown, 0, ring.x, ring.y, radius, 5 + radius * (0.025 + 0.08 * left));
      const strength = ring.alpha * left * smoothstep(...FADES, left);
      layer.put(shown++, 1, ring.color.r, ring.color.g, ring.color.b, strength);
    }
    layer.commit(shown);
  }
}
