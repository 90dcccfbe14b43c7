// Swirl, push, pull and time fields, lanes and beams: light added onto the ground.
import { AdditiveBlending } from 'three';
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

const CAPACITY = 8;
const PATTERNS = { swirl: 0, push: 1, pull: 2, time: 3, lane: 4 } as const;

export class SwirlLayer {
  readonly quads: Instances;

  constructor(clock: ZoneClock) {
    const material = zoneMaterial(FIELD, clock, {
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
    });
    this.quads = new Instances(floorSquare(), material, CAPACITY, RENDER_ORDER.ground);
  }

  /** Beams take the quads that the fields leave over. */
  update(swirls: readonly ZoneSwirl[], beams: readonly ZoneStrip[]): void {
    this.quads.clear();
    for (const swirl of swirls) {
      const { x, y, r, kind, type } = swirl;
      if (kind === 'lane') this.addStrip(swirl);
      else this.quads.add(placed(x, ZONE_Y, y, 0, r, 1, r), zoneElementColor(type), PATTERNS[kind]);
    }
    for (const beam of beams) this.addStrip(beam);
  }

  private addStrip({ x, y, a, len, w, type }: ZoneStrip): void {
    const half = len / 2;
    this.quads.add(
      placed(x + Math.cos(a) * half, ZONE_Y, y + Math.sin(a) * half, -a, half, 1, w / 2),
      zoneElementColor(type),
      PATTERNS.lane,
    );
  }
}

/** Data: the pattern. */
const FIELD: ZoneShader = {
  fragment: /* glsl */ `
    vec2 q = vLocal.xz;
    float r = length(q), rim = smoothstep(0.9, 0.98, r), a;
    int pattern = int(vData.x + 0.5);
    if (pattern == ${PATTERNS.lane}) {
      a = (0.18 + 0.2 * smoothstep(0.3, 0.5, abs(fract(4.0 * q.x - 2.0 * uT) - 0.5))) * (1.0 - abs(q.y));
    } else if (r > 1.0) {
      discard;
    } else if (pattern == ${PATTERNS.swirl}) {
      a = 0.55 * rim + (0.5 + 0.5 * sin(3.0 * atan(q.y, q.x) - 9.0 * r + 4.0 * uT)) * 0.22 * (1.0 - r);
    } else if (pattern == ${PATTERNS.time}) {
      a = 0.6 * rim + 0.1 * smoothstep(0.82, 0.9, r);
    } else {
      float outward = pattern == ${PATTERNS.push} ? 1.0 : -1.0;
      a = 0.5 * rim + (0.5 + 0.5 * sin(14.0 * r - 4.0 * outward * uT)) * 0.16 * (1.0 - r);
    }
    gl_FragColor = vec4(vTint * a * 2.0, 1.0);`,
};
