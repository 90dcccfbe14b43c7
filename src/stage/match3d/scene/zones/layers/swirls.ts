// Swirl, push, pull and time fields, lanes and beams: painted onto the ground.
import { zoneElementColor } from '../../../../kit3d/element-colors';
import { floorSquare } from '../../../../kit3d/floor-square';
import {
  Instances,
  placed,
  RENDER_ORDER,
  ZONE_Y,
  type ZoneClock,
  type ZoneShader,
  zoneMaterial,
} from '../../../../kit3d/instances';
import type { ZoneStrip, ZoneSwirl } from '../zone-items';

/**
 * Paints ground effects as flat quads in one instanced mesh, refilled on each update. Each quad
 * carries a pattern number, and a single shader branches on it, so different effects share one
 * material. Fields are placed by centre and radius, while lanes and beams go through addStrip,
 * which turns a start, an angle and a length into a centred quad.
 */
const CAPACITY = 8;
/**
 * These numbers are also written into the shader text, which rounds the data to a whole number
 * before comparing. Push and pull share the last branch there, so a new kind without a branch of
 * its own would be drawn as pull.
 */
const PATTERNS = { swirl: 0, push: 1, pull: 2, time: 3, lane: 4, beam: 5 } as const;

export class SwirlLayer {
  readonly quads: Instances;

  constructor(clock: ZoneClock) {
    const material = zoneMaterial(FIELD, clock, {
      transparent: true,
      depthWrite: false,
    });
    this.quads = new Instances(floorSquare(), material, CAPACITY, RENDER_ORDER.ground);
  }

  /** Beams take the quads that the fields leave over. */
  update(swirls: readonly ZoneSwirl[], beams: readonly ZoneStrip[]): void {
    this.quads.clear();
    for (const swirl of swirls) {
      const { x, y, r, kind, type } = swirl;
      if (kind === 'lane') this.addStrip(swirl, PATTERNS.lane);
      else this.quads.add(placed(x, ZONE_Y, y, 0, r, 1, r), zoneElementColor(type), PATTERNS[kind]);
    }
    for (const beam of beams) this.addStrip(beam, PATTERNS.beam);
  }

  /**
   * A strip starts at x, y and runs along a, but a quad is placed by its middle: x = 10, a = 0 and
   * len = 100 put the centre at 60. The yaw is -a because a positive turn about the upright axis
   * leads from +x toward -z, and ground y is world z.
   */
  private addStrip({ x, y, a, len, w, type }: ZoneStrip, pattern: number): void {
    const half = len / 2;
    this.quads.add(
      placed(x + Math.cos(a) * half, ZONE_Y, y + Math.sin(a) * half, -a, half, 1, w / 2),
      zoneElementColor(type),
      pattern,
    );
  }
}

/** Data: the pattern. */
const FIELD: ZoneShader = {
  fragment: /* glsl */ `
    vec2 q = vLocal.xz;
    float r = length(q), rim = smoothstep(0.9, 0.98, r), a;
    int pattern = int(vData.x + 0.5);
    vec3 color = mix(vTint, vec3(1.0), 0.3);
    if (pattern == ${PATTERNS.beam}) {
      float across = abs(q.y) + 0.06 * sin(40.0 * q.x - 30.0 * uT);
      color = mix(mix(vec3(1.0), vTint, smoothstep(0.2, 0.4, across)), vTint * 0.08, smoothstep(0.7, 0.76, across));
      a = 0.95 * fade(0.88, 0.94, across) * fade(0.94, 1.0, q.x);
    } else if (pattern == ${PATTERNS.lane}) {
      float chevron = smoothstep(0.3, 0.36, abs(fract(4.0 * q.x + 0.5 * abs(q.y) - 2.0 * uT) - 0.5));
      a = (0.12 + 0.3 * chevron) * fade(0.7, 1.0, abs(q.y)) * fade(0.7, 1.0, abs(q.x));
    } else if (r > 1.0) {
      discard;
    } else if (pattern == ${PATTERNS.swirl}) {
      a = 0.55 * rim + (0.5 + 0.5 * sin(3.0 * atan(q.y, q.x) - 9.0 * r + 4.0 * uT)) * 0.22 * (1.0 - r);
    } else if (pattern == ${PATTERNS.time}) {
      a = 0.6 * rim + 0.1 * smoothstep(0.82, 0.9, r);
    } else {
      float outward = pattern == ${PATTERNS.push} ? 1.0 : -1.0;
      // What pulls stays dark in its middle, where a pit may lie.
      float lit = outward > 0.0 ? 1.0 : smoothstep(0.4, 0.7, r);
      a = 0.5 * rim + (0.5 + 0.5 * sin(14.0 * r - 4.0 * outward * uT)) * 0.16 * (1.0 - r) * lit;
    }
    gl_FragColor = vec4(color, min(1.0, 1.4 * a));`,
};
