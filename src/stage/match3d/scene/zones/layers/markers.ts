// Rune rings on the ground for pending blasts, mines and marks, and the flaming rock that falls onto a blast.
import {
  type BufferGeometry,
  ConeGeometry,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  IcosahedronGeometry,
} from 'three';
import { mergeGeometries } from 'three/addons/utils/BufferGeometryUtils.js';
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
import { colorblindOn } from '../../../../kit3d/switches';
import { ZONE_TIER_CAPS, type ZoneMarker } from '../zone-items';

/**
 * Values of `fall` that get a ring but no rock.
 */
const NOTHING_FALLS = ['', 'mine', 'mark'];
/**
 * A rock starts 0.7 * 520 = 364 units to the side and 0.82 * 520 = 426 up. Its size follows the
 * blast radius: 100 gives 21, while 30 would give 6.3 and is raised to 7.
 */
const FALL = { length: 520, sideways: 0.7, upward: 0.82, leastSize: 7, sizeInRadii: 0.21 };
/**
 * The strikes of one cloud come up to three seconds apart. Each drops out of the sky in a moment, or ten would seem to
 * lie about; and of the own ones only the shadow shows that they throw as they come down.
 */
const HAIL = { fallsFor: 0.3, shadowFor: 0.5 } as const;
/** The tilt leans the flame back along the rock's path. */
const TAIL = { radius: 0.85, length: 5.2, tilt: 0.62 };

/**
 * Keeps no state per marker. Each `update` empties both instanced meshes and fills them again from
 * the list, so a marker that is gone from the list disappears by itself.
 */
export class ZoneMarkers {
  readonly group = new Group();
  /**
   * The ring material holds this very object, so writing `value` is enough to switch the pattern
   * on.
   */
  private readonly colorblind = { value: 0 };
  private readonly rings: Instances;
  private readonly rocks: Instances;

  constructor(clock: ZoneClock) {
    // Taken from the high tier whatever the quality in use. A marker adds at most one ring and one
    // rock, so the same number serves both meshes.
    const capacity = ZONE_TIER_CAPS.high.markers;
    const ringLook = zoneMaterial(RING, clock, {
      transparent: true,
      depthWrite: false,
      uniforms: { uColorblind: this.colorblind },
    });
    this.rings = new Instances(floorSquare(), ringLook, capacity, RENDER_ORDER.ground);
    this.rocks = new Instances(
      fallingRockGeometry(),
      zoneMaterial(ROCK, clock, { side: DoubleSide }),
      capacity,
      RENDER_ORDER.standing,
    );
    this.group.add(this.rings.mesh, this.rocks.mesh);
  }

  update(markers: readonly ZoneMarker[]): void {
    this.rings.clear();
    this.rocks.clear();
    // The switch is only looked up when there is something to draw.
    this.colorblind.value = Number(markers.length > 0 && colorblindOn());
    for (const { x, y, r, p, eta, foe, fall, type } of markers) {
      const color = zoneElementColor(type);
      const isHail = fall === 'hail';
      // Hail of one's own side shows a shadow in place of the rune ring; hail of a foe keeps its
      // ring for the whole wait.
      const isShadow = isHail && !foe;
      if (!isShadow || eta < HAIL.shadowFor) {
        // Rises from 0 to 1 over the last half second: 0.25 seconds before impact it is 0.5. The
        // shader takes any value above 0 as a shadow, so ordinary rings must pass exactly 0. The
        // strict comparison above keeps shadows over it.
        const nearness = isShadow ? 1 - eta / HAIL.shadowFor : 0;
        this.rings.add(placed(x, ZONE_Y, y, 0, r, 1, r), color, p, Number(foe), nearness);
      }
      // No rock once the blast is due, and none for hail that is still more than 0.3 seconds away.
      if (NOTHING_FALLS.includes(fall) || p >= 1 || (isHail && eta > HAIL.fallsFor)) continue;
      // Hail falls by the seconds left, other rocks by the progress of the whole wait. Hail with
      // 0.15 seconds to go and a rock at progress 0.5 are both 260 along the path, which is 182
      // aside and 213 up.
      const away = (isHail ? eta / HAIL.fallsFor : 1 - p) * FALL.length;
      const size = Math.max(FALL.leastSize, FALL.sizeInRadii * r);
      // Adding `size` to the height lets the rock end with its underside near the ground instead
      // of its centre. The target goes along as data because it stays the same during the fall, so
      // the shape seeded by it does not change on the way.
      this.rocks.add(
        placed(x - FALL.sideways * away, ZONE_Y + FALL.upward * away + size, y, 0, size, size, size),
        color,
        x,
        y,
      );
    }
  }
}

/** `aTail` runs from 0 to 1 along the flame, and is -1 on the rock. */
function fallingRockGeometry(): BufferGeometry {
  // The icosahedron has no index, and merging needs geometries that agree on this, hence
  // `toNonIndexed` on the cone.
  const rock = new IcosahedronGeometry(1, 2);
  // Open at the base and moved up by half its length, so that it starts at the rock's centre and
  // its tip lies at 5.2.
  const tail = new ConeGeometry(TAIL.radius, TAIL.length, 9, 4, true)
    .translate(0, TAIL.length / 2, 0)
    .toNonIndexed();
  const heights = tail.getAttribute('position');
  // Measured while the cone still stands upright, since `rotateZ` below changes the same
  // positions. The clamp matters: a rounding error below 0 at the base would make the shader treat
  // that vertex as rock.
  const alongTail = Array.from({ length: heights.count }, (_, index) =>
    Math.max(0, heights.getY(index) / TAIL.length),
  );
  const onRock = new Array<number>(rock.getAttribute('position').count).fill(-1);
  // The tail values have to follow the rock's in the same order as the merged geometries. A
  // positive turn about z leans the flame toward negative x, the side the rock comes from.
  return mergeGeometries([rock, tail.rotateZ(TAIL.tilt)]).setAttribute(
    'aTail',
    new Float32BufferAttribute([...onRock, ...alongTail], 1),
  );
}

/** Data: progress, foe, and for what shows only as a shadow how near it is. */
const RING: ZoneShader = {
  shared: 'uniform float uColorblind;',
  vertex: 'p.xz *= 1.06; vLocal = p;',
  fragment: /* glsl */ `
    vec2 q = vLocal.xz;
    float r = length(q), turn = atan(q.y, q.x) / TAU, progress = vData.x;
    if (r > 1.06) discard;
    float rim = smoothstep(0.86, 0.95, r) * fade(0.99, 1.05, r);
    float band = smoothstep(0.7, 0.74, r) * fade(0.82, 0.86, r);
    float glyph = step(0.55, fract(14.0 * turn + 0.12 * uT)) * step(fract(7.0 * turn - 0.12 * uT), 0.8) * band;
    float dash = fade(0.0, 0.03, abs(r - mix(0.64, 0.5, progress))) * step(0.45, fract(20.0 * turn - 0.3 * uT));
    float sight = (fade(0.0, 0.02, abs(q.x)) + fade(0.0, 0.02, abs(q.y))) * fade(0.0, 0.5, r) * 0.5;
    float fill = fade(0.0, 1.0, r) * (0.1 + 0.4 * smoothstep(0.6, 1.0, progress));
    float pulse = 0.7 + 0.3 * sin(14.0 * uT + 6.0 * progress);
    float flash = smoothstep(0.92, 1.0, progress);
    float a = rim * pulse + 0.8 * glyph + 0.7 * dash + sight * smoothstep(0.3, 1.0, progress) + fill + 0.25 * flash * (1.0 - r);
    if (uColorblind > 0.5) a = a * (0.45 + 0.55 * step(0.5, fract(9.0 * (q.x + q.y)))) + 0.3 * step(0.5, a);
    vec4 foe = vec4(0.95, 0.1, 0.12, clamp(a * 1.2, 0.0, 0.85));
    vec4 own = vec4(mix(vTint, vec3(1.0), (rim + glyph) * 0.35 + flash * 0.4), clamp(a, 0.0, 0.92));
    gl_FragColor = mix(own, foe, vData.y) * vec4(vec3(1.15), 1.0);
    if (vData.z > 0.0) {
      float reach = mix(0.3, 0.95, vData.z * vData.z);
      gl_FragColor = vec4(0.3 * vTint * vTint, 0.6 * fade(reach - 0.06, reach, r));
    }`,
};

/** Data: the place it falls onto, which seeds its shape. */
const ROCK: ZoneShader = {
  shared: 'varying float vTail;',
  attributes: /* glsl */ `
    attribute float aTail;
    mat2 turned(float angle) { return mat2(cos(angle), sin(angle), -sin(angle), cos(angle)); }`,
  vertex: /* glsl */ `
    float seed = hash3(vec3(aData.xy * 0.01, 2.3)) * TAU;
    vTail = aTail;
    if (aTail < 0.0) {
      p *= 0.72 + 0.6 * (vnoise(2.2 * p + seed) * 0.55 + vnoise(5.0 * p + 3.0 * seed) * 0.25);
      p.y *= 0.88;
      p.xz = turned(2.6 * uT + seed) * p.xz;
      p.yz = turned(1.7 * uT + 2.0 * seed) * p.yz;
    } else {
      p.xz *= 1.0 + 0.15 * sin(30.0 * uT + 3.0 * p.y);
      p *= 1.0 + 0.06 * sin(22.0 * uT + seed);
    }`,
  fragment: /* glsl */ `
    vec2 light = facetLight();
    // A pale rock is a crystal: it has flat tones and no glow, which would turn it white on snow.
    float pale = smoothstep(0.4, 0.65, dot(vTint, vec3(0.3, 0.59, 0.11)));
    vec3 deep = pow(vTint, vec3(3.2));
    vec3 color;
    if (vTail > -0.5) {
      if (pale < 0.5 && vnoise(vWorld * 0.35 + vec3(0.0, -9.0 * uT, 0.0)) + 1.15 * vTail > 1.12) discard;
      color = mix(vec3(1.0, 0.95, 0.7), vTint * 1.3, smoothstep(0.0, 0.55, vTail));
      color = mix(color, vTint * 0.45, smoothstep(0.55, 1.0, vTail)) * 1.3;
      color = mix(color, mix(vTint, deep, smoothstep(0.3, 0.34, vTail)), pale);
    } else {
      vec3 direction = normalize(vLocal);
      float crack = fade(0.0, 0.05, abs(vnoise(4.0 * direction + 7.0) - 0.5));
      float grain = vnoise(9.0 * direction);
      vec3 charred = mix(vec3(0.12, 0.09, 0.08), vTint * 0.55, 0.6 * grain);
      color = charred * (0.7 + 0.6 * light.x) + vTint * (1.6 * crack + 0.5 * light.y + 0.18);
      color += vec3(1.0, 0.85, 0.5) * crack * 0.6 * (0.7 + 0.3 * sin(12.0 * uT));
      color = mix(color, deep * mix(vec3(0.4, 0.42, 0.6), vec3(1.0), smoothstep(0.05, 0.1, direction.y - 0.4 * direction.x)), pale);
    }
    gl_FragColor = vec4(color, 1.0);`,
};
