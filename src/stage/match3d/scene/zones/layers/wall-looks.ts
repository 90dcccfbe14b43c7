// The shape and shaders of rock posts and energy fences.
import { BufferGeometry, Vector3 } from 'three';
import { TAU } from '../../../../../game/core/numbers';
import { hash01, type ZoneShader } from '../../../../kit3d/instances';

/**
 * Builds the rock post as loose triangles and holds the shaders for posts and fences. Triangles
 * that meet ask ringPoint for the same corner and rely on getting the same answer, since a
 * differing one would open a crack. The post shader counts on a height from about -0.5 to 0.5 for
 * its darker foot and glowing band. The fence shader instead multiplies local x by the length in
 * its data, so its pattern does not stretch with the fence.
 */
const SIDES = 7;
const RING_HEIGHTS = [-0.5, -0.4, -0.05, 0.3, 0.46, 0.5];
const RING_RADII = [0.62, 0.5, 0.44, 0.5, 0.4, 0.26];

/** A rough pillar one unit tall, centred on the origin. */
export function postRockGeometry(): BufferGeometry {
  const top = RING_HEIGHTS.length - 1;
  const corners: Vector3[] = [];
  for (let side = 0; side < SIDES; side++) {
    // Wraps from side 6 back to 0, which closes the pillar.
    const next = (side + 1) % SIDES;
    for (let ring = 0; ring < top; ring++) {
      // The corner order makes the faces point outward; swapping two corners would turn a face
      // inside out.
      corners.push(ringPoint(ring, side), ringPoint(ring + 1, side), ringPoint(ring, next));
      corners.push(ringPoint(ring, next), ringPoint(ring + 1, side), ringPoint(ring + 1, next));
    }
    // The tip sits slightly off centre. The underside below runs from next to side, the other way
    // round, so that it faces down.
    corners.push(ringPoint(top, side), new Vector3(0.04, 0.56, -0.03), ringPoint(top, next));
    corners.push(ringPoint(0, next), new Vector3(0, -0.5, 0), ringPoint(0, side));
  }
  return new BufferGeometry().setFromPoints(corners);
}

function ringPoint(ring: number, side: number): Vector3 {
  // With hashes from 0 to 1 a corner shifts by at most 0.175 radians, against a step of about 0.9
  // between sides, so neighbours cannot change places.
  const angle = (side / SIDES) * TAU + (hash01(9 * ring + side) - 0.5) * 0.35;
  const radius = RING_RADII[ring] * (0.88 + 0.24 * hash01(31 * ring + 7 * side));
  // Only the two highest rings slant, by up to 0.1 and 0.2; the others stay level.
  const tilt = 0.1 * Math.cos(angle - 0.8) * Math.max(0, ring - 3);
  const chip = ring === RING_HEIGHTS.length - 1 ? 0.03 * hash01(side) : 0;
  return new Vector3(Math.cos(angle) * radius, RING_HEIGHTS[ring] + tilt - chip, Math.sin(angle) * radius);
}

export const POST_SHADER: ZoneShader = {
  shared: 'varying float vSeed;',
  vertex: /* glsl */ `
    vSeed = hash3(vec3(spot * 0.013, 1.7));
    if (p.y >= -0.45) p.xz *= 1.0 + 0.16 * (vnoise(3.1 * p + 20.0 * vSeed) - 0.5);`,
  fragment: /* glsl */ `
    vec2 light = facetLight();
    float grain = vnoise(7.0 * vLocal + 40.0 * vSeed);
    float strata = smoothstep(0.35, 0.65, vnoise(vec3(9.0 * vLocal.y + 9.0 * vSeed, 0.5, 1.0)));
    vec3 stone = vTint * (0.78 + 0.5 * grain) * (0.86 + 0.28 * strata) * mix(0.55, 1.0, smoothstep(-0.5, -0.1, vLocal.y));
    stone = mix(stone, stone * 1.35 + 0.05, smoothstep(0.3, 0.5, vLocal.y) * 0.6);
    float band = fade(0.0, 0.085, abs(vLocal.y - 0.12)) * (0.65 + 0.35 * sin(3.0 * uT + 6.0 * vSeed));
    float crack = fade(0.0, 0.03, abs(vnoise(4.5 * vLocal + 11.0 * vSeed) - 0.5)) * 0.5;
    vec3 glow = vTint * (0.28 * light.y + 1.1 * band + 0.35 * crack) + vec3(1.0, 0.95, 0.8) * band * 0.25;
    gl_FragColor = vec4(stone * light.x + glow, 1.0);`,
};

/** Data: the fence's length. */
export const FENCE_SHADER: ZoneShader = {
  shared: 'varying float vTop;',
  vertex: 'vTop = step(0.5, normal.y);',
  fragment: /* glsl */ `
    float x = vLocal.x * vData.x, y = vLocal.y + 0.5;
    float rising = abs(fract((x + 34.0 * y) / 16.0 - 0.35 * uT) - 0.5);
    float falling = abs(fract((x - 34.0 * y) / 16.0 + 0.35 * uT) - 0.5);
    float charges = smoothstep(0.82, 1.0, sin(0.045 * x - 7.0 * uT)) + 0.6 * smoothstep(0.88, 1.0, sin(0.07 * x + 5.0 * uT + 2.0));
    float lattice = fade(0.0, 0.07, rising) + fade(0.0, 0.07, falling) + charges * (0.4 + 0.6 * smoothstep(0.1, 0.6, y));
    float crown = smoothstep(0.82, 1.0, y);
    float ends = fade(0.0, 0.06, (0.5 - abs(vLocal.x)) * vData.x / 14.0);
    float wall = (0.1 + 0.35 * lattice + 0.4 * fade(0.0, 0.35, y) + 0.6 * crown + 0.5 * ends) * (0.85 + 0.15 * sin(14.0 * uT + 0.1 * x));
    gl_FragColor = vec4(mix(vTint, vec3(1.0), 0.5 * crown + 0.4 * vTop) * mix(wall, 0.9, vTop), 1.0);`,
};
