// Twisted energy ropes between two tethered fighters. The segments of all ropes share one mesh.
import { CylinderGeometry, Matrix4, Quaternion, Vector3 } from 'three';
import { lerp } from '../../../../../game/core/numbers';
import { zoneElementColor } from '../../../../kit3d/element-colors';
import {
  Instances,
  RENDER_ORDER,
  ZONE_Y,
  type ZoneClock,
  type ZoneShader,
  zoneMaterial,
} from '../../../../kit3d/instances';
import { ZONE_TIER_CAPS, type ZoneRope } from '../zone-items';

/**
 * Cuts each rope into straight cylinder pieces and collects them in one instanced mesh, which is
 * refilled on every update. Both ends of a piece come from pointOn, and the end of one piece uses
 * the same share as the start of the next, so the rope has no gaps. The piece's axis travels along
 * as instance data, because the shader runs its strands and knots by distance along it.
 */
const THICKNESS = 11;
const HEIGHT = 14;
/** Short ropes bow upward; long ones lie straight. */
const ARCH = { most: 18, lessPerUnit: 0.04 };
const UP = new Vector3(0, 1, 0);

/**
 * Scratch objects shared by every piece; their values hold only until the next piece is computed.
 */
const [from, to, along, size] = [new Vector3(), new Vector3(), new Vector3(), new Vector3()];
const turn = new Quaternion();
const transform = new Matrix4();

export class RopeLayer {
  readonly segments: Instances;

  constructor(private readonly clock: ZoneClock) {
    const { ropes, ropeSeg } = ZONE_TIER_CAPS.high;
    const material = zoneMaterial(ROPE, clock, { transparent: true });
    // Capacity counts pieces, not ropes.
    this.segments = new Instances(
      new CylinderGeometry(0.5, 0.5, 1, 7),
      material,
      ropes * ropeSeg,
      RENDER_ORDER.standing,
    );
  }

  update(ropes: readonly ZoneRope[], segmentCount: number): void {
    this.segments.clear();
    for (const rope of ropes) {
      for (let segment = 0; segment < segmentCount; segment++) {
        this.pointOn(rope, segment / segmentCount, from);
        this.pointOn(rope, (segment + 1) / segmentCount, to);
        // Length has to be read before the next line normalizes the vector. The fallback 1 keeps
        // coinciding ends from giving a scale of zero.
        size.set(THICKNESS, along.subVectors(to, from).length() || 1, THICKNESS);
        turn.setFromUnitVectors(UP, along.normalize());
        // The cylinder is centred on its origin, so it goes to the midpoint; this overwrites from,
        // which the next piece sets anew.
        this.segments.add(
          transform.compose(from.lerp(to, 0.5), turn, size),
          zoneElementColor(rope.type),
          along.x,
          along.y,
          along.z,
        );
      }
    }
  }

  private pointOn({ x, y, x2, y2, mode }: ZoneRope, share: number, into: Vector3): void {
    // A span of 200 gives 18 - 8 = 10; from 450 on nothing is left.
    const arch =
      mode === 'leash' ? 0 : Math.max(0, ARCH.most - ARCH.lessPerUnit * Math.hypot(x2 - x, y2 - y));
    const ripple = 1.2 * Math.sin(9 * this.clock.value + 8 * share);
    into.set(
      lerp(x, x2, share),
      ZONE_Y + HEIGHT + Math.sin(Math.PI * share) * arch + ripple,
      lerp(y, y2, share),
    );
  }
}

/** Data: the segment's axis. */
const ROPE: ZoneShader = {
  fragment: /* glsl */ `
    vec2 light = facetLight();
    float along = dot(vWorld, vData.xyz);
    float strands = 0.5 + 0.5 * sin(3.0 * atan(vLocal.z, vLocal.x) + 0.55 * along - 2.0 * uT);
    float knots = smoothstep(0.92, 1.0, sin(0.09 * along));
    gl_FragColor = vec4(vTint * ((0.55 + 0.7 * strands) * (0.6 + 0.55 * light.x) + 0.5 * light.y) + 0.25 * knots, 0.95);`,
};
