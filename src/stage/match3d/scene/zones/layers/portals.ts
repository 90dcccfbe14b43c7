// Upright swirling discs for the two doors of a portal.
import { AdditiveBlending, CircleGeometry, DoubleSide } from 'three';
import { zoneElementColor } from '../../../../kit3d/element-colors';
import {
  Instances,
  placed,
  RENDER_ORDER,
  ZONE_Y,
  type ZoneClock,
  type ZoneShader,
  zoneMaterial,
} from '../../../../kit3d/instances';
import { ZONE_TIER_CAPS, type ZoneDisc } from '../zone-items';

/**
 * Shows the portal doors as unit circles in one instanced mesh, which each update empties and
 * fills again from the list it gets. The ring and the swirl are worked out in the shader from
 * local position and the clock, so the update only places, scales and tints.
 */
export class PortalLayer {
  readonly discs: Instances;

  constructor(clock: ZoneClock) {
    const material = zoneMaterial(PORTAL, clock, {
      transparent: true,
      depthWrite: false,
      blending: AdditiveBlending,
      side: DoubleSide,
      toneMapped: false,
    });
    this.discs = new Instances(
      new CircleGeometry(1, 24),
      material,
      ZONE_TIER_CAPS.high.portals,
      RENDER_ORDER.standing,
    );
  }

  update(portals: readonly ZoneDisc[], yaw: number): void {
    this.discs.clear();
    for (const { x, y, r, type } of portals) {
      // The centre is raised by the same radius, so the disc stands on the ground: r = 40 gives
      // radius 44, centred at ZONE_Y + 44.
      const radius = 1.1 * r;
      this.discs.add(placed(x, ZONE_Y + radius, y, yaw, radius, radius, 1), zoneElementColor(type));
    }
  }
}

const PORTAL: ZoneShader = {
  fragment: /* glsl */ `
    float r = length(vLocal.xy);
    float swirl = 0.5 + 0.5 * sin(3.0 * atan(vLocal.y, vLocal.x) + 5.0 * uT + 8.0 * r);
    float ring = smoothstep(0.72, 0.86, r) * fade(0.94, 1.0, r);
    float a = ring * (0.7 + 0.3 * swirl) + fade(0.0, 0.72, r) * 0.22 * swirl;
    gl_FragColor = vec4(vTint * a * 2.0, a);`,
};
