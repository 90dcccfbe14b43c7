// Minions without a model: six cartoon bodies of stretched spheres in one geometry, and the low tier's flat card.
// An instance shows its own body by collapsing the vertices of the other five.
import { BufferAttribute, BufferGeometry, IcosahedronGeometry } from 'three';
import type { ZoneShader } from '../../../../kit3d/instances';

/**
 * Supplies the vertex data and shaders for minions drawn as simple blobs or flat cards. All six
 * bodies lie in one geometry, and each corner is marked with family, tag and shell, so one
 * instanced mesh can mix families. The vertex shader marks corners of other families as collapsed,
 * animates by tag and pushes the shell copy outward; the fragment shader keeps only the shell's
 * back faces, which leaves an outline around the body. The card shader draws the same families
 * from distance formulas and needs none of the corner data. Both shaders get their numbers from
 * the tables here.
 */
export const BLOB_FAMILIES = { cub: 0, crow: 1, shroom: 2, totem: 3, ghost: 4, herd: 5 } as const;
/**
 * The order matters: the shader sways every tag from tail upward, so accessories and bones move
 * along with tails. A tag inserted or moved past tail would start or stop swaying.
 */
const TAGS = { body: 0, eye: 1, spot: 2, wing: 3, skirt: 4, tail: 5, accessory: 6, bone: 7 } as const;

type Triple = readonly [number, number, number];
/**
 * Each part is a unit sphere, so the scale holds its half sizes along the axes. The roll is in
 * radians about the z axis, and 0 when left out.
 */
type Part = readonly [tag: keyof typeof TAGS, centre: Triple, scale: Triple, roll?: number];

/**
 * Mirrors a part across the plane z = 0: an eye at z = 0.17 gets a twin at z = -0.17. The roll
 * stays the same for both, since a turn about z looks alike on either side. A part with z = 0
 * would come out twice in the same place.
 */
function eachSide([tag, [x, y, z], scale, roll]: Part): Part[] {
  return [z, -z].map((side) => [tag, [x, y, side], scale, roll]);
}

/**
 * Steps of 2.4 radians, near the golden angle, spread the spots around the cap without lining them
 * up. The reach alternates between 0.3 and 0.68, and the height drops with it from about 0.93 to
 * 0.86, which follows the curve of the cap.
 */
function capSpot(index: number): Part {
  const reach = 0.3 + 0.38 * (index % 2);
  return [
    'spot',
    [Math.cos(2.4 * index) * reach, 0.98 - 0.18 * reach, Math.sin(2.4 * index) * reach],
    [0.13, 0.05, 0.13],
  ];
}

/** The front is +x. In the order of `BLOB_FAMILIES`. */
const BODIES: readonly (readonly Part[])[] = [
  [
    ['body', [0, 0, 0], [0.72, 0.5, 0.5]],
    ['body', [0.78, 0.28, 0], [0.4, 0.38, 0.4]],
    ['accessory', [1.12, 0.18, 0], [0.2, 0.14, 0.17]],
    ...eachSide(['accessory', [0.72, 0.68, 0.24], [0.13, 0.22, 0.12]]),
    ...eachSide(['eye', [1, 0.4, 0.17], [0.07, 0.07, 0.07]]),
    ...eachSide(['body', [0.42, -0.46, 0.3], [0.17, 0.2, 0.15]]),
    ...eachSide(['body', [-0.42, -0.46, 0.3], [0.17, 0.2, 0.15]]),
    ['tail', [-0.95, 0.22, 0], [0.4, 0.1, 0.1], 0.5],
  ],
  [
    ['body', [0, 0, 0], [0.58, 0.4, 0.4]],
    ['body', [0.62, 0.22, 0], [0.26, 0.26, 0.26]],
    ['accessory', [1, 0.18, 0], [0.26, 0.06, 0.07], -0.15],
    ['body', [-0.8, 0.02, 0], [0.42, 0.05, 0.22]],
    ...eachSide(['wing', [-0.12, 0.12, 0.62], [0.4, 0.05, 0.6]]),
    ...eachSide(['eye', [0.78, 0.3, 0.14], [0.05, 0.05, 0.05]]),
  ],
  [
    ['bone', [0, -0.15, 0], [0.27, 0.62, 0.27]],
    ['body', [0, 0.55, 0], [0.95, 0.42, 0.95]],
    ...[0, 1, 2, 3, 4].map(capSpot),
  ],
  [
    ['body', [0, -0.65, 0], [0.72, 0.33, 0.72]],
    ['body', [0, -0.08, 0], [0.56, 0.36, 0.56]],
    ['body', [0, 0.5, 0], [0.66, 0.3, 0.66]],
    ['eye', [0.55, 0.52, 0], [0.1, 0.07, 0.34]],
    ['accessory', [0, 1, 0], [0.12, 0.34, 0.12]],
  ],
  [
    ['body', [0, 0.2, 0], [0.72, 0.78, 0.72]],
    ['skirt', [0, -0.45, 0], [0.9, 0.38, 0.9]],
    ...eachSide(['body', [0.1, -0.05, 0.82], [0.16, 0.3, 0.14], 0.4]),
    ...eachSide(['eye', [0.58, 0.34, 0.26], [0.09, 0.12, 0.07]]),
  ],
  [
    ['body', [0, 0, 0], [0.78, 0.42, 0.4]],
    ['body', [0.8, 0.42, 0], [0.34, 0.34, 0.32]],
    ['accessory', [1.1, 0.3, 0], [0.24, 0.15, 0.17]],
    ...eachSide(['accessory', [0.62, 0.92, 0.34], [0.08, 0.42, 0.1], 0.35]),
    ...eachSide(['accessory', [0.72, 1.12, 0.52], [0.26, 0.07, 0.08], 0.5]),
    ...eachSide(['eye', [1, 0.52, 0.17], [0.07, 0.07, 0.07]]),
    ...eachSide(['body', [0.46, -0.48, 0.24], [0.12, 0.28, 0.12]]),
    ...eachSide(['body', [-0.46, -0.48, 0.24], [0.12, 0.28, 0.12]]),
    ['tail', [-0.95, 0.3, 0], [0.34, 0.1, 0.1], 0.6],
  ],
];

/** Every part twice: the second copy is the outline shell. `aPart` holds family, tag and the shell mark. */
export function minionBlobGeometry(): BufferGeometry {
  // The corners are computed on the first call and kept. Each call returns a geometry of its own,
  // but the arrays beneath are shared, so writing into one geometry's attributes would change all
  // the others.
  blobCorners ??= listBlobCorners();
  const { positions, normals, parts } = blobCorners;
  return new BufferGeometry()
    .setAttribute('position', new BufferAttribute(positions, 3))
    .setAttribute('normal', new BufferAttribute(normals, 3))
    .setAttribute('aPart', new BufferAttribute(parts, 3));
}

/** The same for every match. */
let blobCorners: ReturnType<typeof listBlobCorners> | undefined;

/** Every start makes these 18,000 corners, though they show only where a model is missing: hence no object for each. */
function listBlobCorners() {
  // This geometry has no index, so every three corners in a row form a triangle and can be copied
  // straight through.
  const sphere = new IcosahedronGeometry(1, 1).getAttribute('position').array;
  // Counts numbers, not corners: the sphere's array already holds three per corner, and the factor
  // 2 is for the outline copy. It has to match what the loops below write, because a typed array
  // silently ignores writes past its end.
  const length = 2 * sphere.length * BODIES.flat().length;
  const [positions, normals, parts] = [0, 1, 2].map(() => new Float32Array(length));
  // Runs on across all calls of addPart, so the parts follow one another without gaps in all three
  // arrays.
  let end = 0;
  const addPart = ([tag, [cx, cy, cz], [sx, sy, sz], roll = 0]: Part, family: number, shell: number) => {
    const [cos, sin] = [Math.cos(roll), Math.sin(roll)];
    for (let from = 0; from < sphere.length; from += 3, end += 3) {
      const [x, y, z] = [sphere[from], sphere[from + 1], sphere[from + 2]];
      // Stretches first, then rolls, then moves to the centre. For the cub's tail, the sphere
      // corner (1, 0, 0) becomes 0.4 * cos 0.5 - 0.95, about -0.6, and 0.4 * sin 0.5 + 0.22, about
      // 0.41.
      positions[end] = sx * x * cos - sy * y * sin + cx;
      positions[end + 1] = sx * x * sin + sy * y * cos + cy;
      positions[end + 2] = sz * z + cz;
      // The sphere's own direction, rolled but not stretched, so it keeps length 1. The shell is
      // moved 0.045 along it, which makes the outline offset equal for thin and thick parts.
      normals[end] = x * cos - y * sin;
      normals[end + 1] = x * sin + y * cos;
      normals[end + 2] = z;
      // The shader compares this with the family packed into the instance data. For family 3 at
      // birth 0.5 that is 6.5: floor(6.5 / 2) gives 3, and 6.5 - 6 gives the birth back. The
      // factor 2 leaves room for a birth of exactly 1; a birth of 2 would read as the next family.
      parts[end] = family;
      parts[end + 1] = TAGS[tag];
      parts[end + 2] = shell;
    }
  };
  // With the shell as the outer loop, all bodies come before all outlines in the buffer.
  for (const shell of [0, 1]) {
    // The index in BODIES becomes the family number, so reordering the bodies would show the wrong
    // one for a family.
    for (const [family, body] of BODIES.entries()) for (const part of body) addPart(part, family, shell);
  }
  return { positions, normals, parts };
}

/** Data: the accent colour; then family * 2 + birth progress. */
export const BLOB_SHADER: ZoneShader = {
  shared: 'flat varying int vTag; varying float vShell, vBirth;',
  attributes: 'attribute vec3 aPart;',
  vertex: /* glsl */ `
    float family = floor(aData.w / 2.0), phase = hash3(vec3(family, 1.0, 3.1)) * TAU + 2.4 * float(gl_InstanceID);
    collapsed = abs(aPart.x - family) > 0.5;
    vTag = int(aPart.y + 0.5);
    vShell = aPart.z;
    vBirth = aData.w - 2.0 * family;
    if (vTag == ${TAGS.wing}) p.y += sin(14.0 * uT + phase) * 0.18 * abs(p.z);
    if (vTag == ${TAGS.skirt}) {
      float around = 5.0 * atan(p.z, p.x + 1e-5);
      p.xz *= 1.0 + 0.1 * sin(around + 4.0 * uT + phase);
      p.y += 0.06 * sin(around - 4.0 * uT);
    }
    if (vTag >= ${TAGS.tail}) p.z += sin(7.0 * uT + phase) * 0.12 * (0.5 - p.x);
    p += normal * 0.045 * vShell;
    float early = vBirth - 1.0;
    p.y += 0.035 * sin(3.0 * uT + phase) + 0.9 * early;
    p *= max(0.0, 1.0 + 1.9 * early * early * (early + 1.0));
    vLocal = p;`,
  fragment: /* glsl */ `
    vec2 light = facetLight();
    if (gl_FrontFacing == (vShell > 0.5)) discard;
    vec3 base = vTint;
    if (vTag == ${TAGS.accessory}) base = vData.rgb;
    if (vTag == ${TAGS.bone}) base = mix(vec3(0.92, 0.88, 0.78), vTint, 0.25);
    if (vTag == ${TAGS.wing}) base = mix(vTint, vData.rgb, 0.7);
    vec3 color = base * (0.5 + 0.75 * light.x + vec3(0.9, 0.95, 1.1) * light.y * 0.8);
    color *= 0.75 + 0.35 * smoothstep(-0.7, 0.8, vLocal.y);
    if (vTag == ${TAGS.eye}) color = vec3(1.0, 0.96, 0.8) * 1.15;
    if (vTag == ${TAGS.spot}) color = mix(color, vec3(1.0, 0.97, 0.9), 0.85);
    color = mix(vec3(1.0, 0.95, 0.8) * 1.4, color, smoothstep(0.0, 0.7, vBirth));
    vec4 shell = vec4(mix(vec3(1.0, 0.95, 0.85), vTint, 0.3), 0.9 * smoothstep(0.0, 0.5, vBirth));
    gl_FragColor = mix(vec4(color, 0.86 + 0.14 * light.y), shell, vShell);`,
};

/** Radians by which a card leans back, to face the camera. */
export const CARD_LEAN = 1;

/** Data: the family. A silhouette of ovals and slabs, distances in `d`, with its eyes and marks painted on. */
export const CARD_SHADER: ZoneShader = {
  shared: /* glsl */ `
    float oval(vec2 q, vec2 size) { return (length(q / size) - 1.0) * min(size.x, size.y); }
    float slab(vec2 q, vec2 size) {
      vec2 past = abs(q) - size;
      return length(max(past, 0.0)) + min(max(past.x, past.y), 0.0) - 0.1;
    }
    float rod(vec2 q, vec2 from, vec2 to) {
      vec2 along = to - from;
      return length(q - from - along * clamp(dot(q - from, along) / dot(along, along), 0.0, 1.0)) - 0.15;
    }`,
  fragment: /* glsl */ `
    vec2 q = 2.1 * vec2(vLocal.x, vLocal.y / cos(${CARD_LEAN.toFixed(2)}));
    vec2 m = vec2(abs(q.x), q.y);
    int family = int(vData.x + 0.5);
    vec2 eye = m - vec2(0.3, 0.05);
    float d, pale = 1.0;
    if (family == ${BLOB_FAMILIES.cub}) {
      d = min(oval(q + vec2(0.0, 0.18), vec2(0.78, 0.66)), oval(m - vec2(0.52, 0.5), vec2(0.26, 0.36)));
      pale = oval(q + vec2(0.0, 0.46), vec2(0.34, 0.22));
    } else if (family == ${BLOB_FAMILIES.crow}) {
      float beat = 0.12 * sin(14.0 * uT);
      d = min(oval(q, vec2(0.42, 0.6)), oval(m - vec2(0.56, 0.12 + beat * m.x), vec2(0.44, 0.22)));
      pale = oval(q + vec2(0.0, 0.2), vec2(0.12, 0.24));
      eye = m - vec2(0.19, 0.16);
    } else if (family == ${BLOB_FAMILIES.shroom}) {
      float stem = oval(q + vec2(0.0, 0.4), vec2(0.36, 0.5));
      float cap = max(oval(q + vec2(0.0, 0.05), vec2(0.92, 0.84)), -0.05 - q.y);
      d = min(stem, cap);
      pale = min(max(stem, -cap), min(oval(m - vec2(0.46, 0.28), vec2(0.16)), oval(q - vec2(0.0, 0.52), vec2(0.18, 0.14))));
      eye = m - vec2(0.15, -0.32);
    } else if (family == ${BLOB_FAMILIES.totem}) {
      d = min(slab(q - vec2(0.0, 0.44), vec2(0.58, 0.2)), slab(q + vec2(0.0, 0.1), vec2(0.42, 0.22)));
      d = min(d, slab(q + vec2(0.0, 0.64), vec2(0.64, 0.14)));
      eye = m - vec2(0.28, 0.44);
    } else if (family == ${BLOB_FAMILIES.herd}) {
      float antler = min(rod(m, vec2(0.2, 0.1), vec2(0.62, 0.36)), rod(m, vec2(0.62, 0.36), vec2(0.42, 0.6)));
      antler = min(antler, rod(m, vec2(0.42, 0.6), vec2(0.8, 0.84)));
      d = min(antler, oval(q + vec2(0.0, 0.36), vec2(0.5, 0.64)));
      pale = min(antler + 0.02, oval(q + vec2(0.0, 0.72), vec2(0.3, 0.24)));
      eye = m - vec2(0.22, -0.24);
    } else {
      float hem = 0.72 + 0.1 * sin(9.0 * q.x + 4.0 * uT);
      d = min(oval(q - vec2(0.0, 0.16), vec2(0.7, 0.72)), slab(q + vec2(0.0, 0.2), vec2(0.6, 0.4)));
      d = max(d, -hem - q.y);
      eye.y -= 0.12;
    }
    vec3 color = mix(vTint * 0.6, vTint * 1.1 + 0.2, fade(0.3, 0.9, length(q - vec2(-0.15, 0.3))));
    color = mix(color, vec3(1.0, 0.95, 0.82), 0.85 * fade(-0.03, 0.03, pale));
    color = mix(color, vec3(1.0), fade(0.13, 0.17, length(eye)));
    float ink = max(smoothstep(-0.13, -0.09, d), fade(0.06, 0.1, length(eye + vec2(0.03, 0.02))));
    gl_FragColor = vec4(mix(color, vec3(0.01), ink), fade(-0.04, 0.0, d));`,
};
