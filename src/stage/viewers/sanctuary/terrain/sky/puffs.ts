// Clouds that float above the deck: sprites that face the camera, large ones round the coasts and over the open sky,
// small ones close to the cliffs.

import {
  type Color,
  Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  PlaneGeometry,
  Quaternion,
  type Texture,
  Vector3,
} from 'three';
import type { Random } from '../../../../../game/core/chance';
import { smoothstep } from '../../../../../game/core/numbers';
import { setFields } from '../../../../../game/core/records';
import { randomStream } from '../../../../../game/core/rng';
import { pinResource } from '../../../../kit3d/models/resources';
import { patchMaterial } from '../../../../kit3d/shading/patch';
import { glslFloat } from '../../../../kit3d/shading/world-patch';
import type { SanctuaryScene } from '../../../protocol/sanctuary';
import { blankPen, colorTexture } from '../../../runtime/canvas-texture';
import { CAMERA_TILT, DEPTH_SCALE, type IslandRing, type ViewUniforms } from '../../shared';
import { type IslandBox, outwardNormals, ringBox } from '../ring';
import { SKY_LIGHT_GLSL } from '../shading/night-sky';
import { patchTied, type Tie, tieInstances, tieTo, UNTIED } from '../shading/tied';
import { CLOUD_DECK_Y } from './cloud-deck';

export interface Puff {
  at: Vector3;
  width: number;
  height: number;
  color?: Color;
  /** To the island whose coast it floats at. */
  tie?: Tie;
}

interface PuffLook {
  opacity: number;
  /** How quickly it sways. */
  speed: number;
  order: number;
  /** How much of it shows near by, and in the overview: 1 each, unless it says otherwise. */
  shows?: readonly [near: number, far: number];
}

const SEED = 77;
const PICTURE = { width: 256, height: 144 };
/** From far the many single clouds would be confetti: a bank below each island takes their place. */
const LOOKS = {
  heaps: { opacity: 0.88, speed: 0.05, order: -1 },
  large: { opacity: 0.88, speed: 0.05, order: -1, shows: [1, 0] },
  small: { opacity: 0.7, speed: 0.08, order: 0, shows: [1, 0] },
  banks: { opacity: 0.94, speed: 0.05, order: 0, shows: [0, 1] },
} as const satisfies Record<string, PuffLook>;
const OPEN_SKY = { step: 700, margin: 500 };
/** Heaps of cloud all round the world: they frame it when the whole of it is in view. */
const HEAPS = { step: 2500, margin: 4600, from: 300, thickest: 1700, share: 0.95, least: 1500, more: 1300 };
/** The balls of a heap from the back to the front, in shares of its size. */
const HEAP = [
  { x: 0.08, z: -0.2, size: 1 },
  { x: -0.5, z: -0.04, size: 0.76 },
  { x: 0.56, z: 0, size: 0.7 },
  { x: -0.16, z: 0.16, size: 0.66 },
  { x: 0.3, z: 0.22, size: 0.6 },
];
/** Straight away from the eye: a heap behind an island must not cover the foot of its rock. */
const HEAPS_BEHIND = new Vector3(0, -Math.cos(CAMERA_TILT), -Math.sin(CAMERA_TILT)).multiplyScalar(800);
/** Before an island's foot, from the back to the front: in shares of half its width and depth, and of its width. */
const BANK = {
  y: -520,
  balls: [
    { x: -0.52, z: 0.62, size: 0.5 },
    { x: 0.5, z: 0.6, size: 0.44 },
    { x: -0.06, z: 0.74, size: 0.62 },
    { x: 0.3, z: 0.86, size: 0.34 },
  ],
};
const FACING_CAMERA = new Quaternion().setFromAxisAngle(new Vector3(1, 0, 0), CAMERA_TILT - Math.PI / 2);
/** Middle and radius of the balls that a puff is painted of. */
const BALLS = [
  [62, 92, 40],
  [112, 78, 52],
  [166, 90, 42],
  [92, 98, 38],
  [140, 100, 36],
  [206, 100, 26],
  [32, 104, 24],
] as const;
/** Each coat lies over the one before, moved towards the light. */
const COATS = [
  { color: '146,164,224', alpha: 1, x: 0, y: 8, size: 1, balls: 7 },
  { color: '226,235,255', alpha: 1, x: -3, y: -2, size: 0.92, balls: 7 },
  { color: '255,255,255', alpha: 1, x: -8, y: -12, size: 0.7, balls: 7 },
  { color: '255,244,226', alpha: 0.55, x: -10, y: -16, size: 0.62, balls: 5 },
];

let picture: Texture | undefined;

export function buildCloudPuffs(
  bounds: SanctuaryScene['bounds'],
  rings: ReadonlyMap<string, IslandRing>,
  uniforms: ViewUniforms,
): Group {
  const random = randomStream(SEED);
  const coasts = [...rings].map(([id, ring]) => coastPuffs(ring, tieTo(id), random));
  const puffs: Record<keyof typeof LOOKS, Puff[]> = {
    large: [
      ...coasts.flatMap((coast) => coast.large),
      ...openPuffs(bounds, [...rings.values()].map(ringBox), random),
    ],
    heaps: cloudHeaps(bounds, random),
    small: coasts.flatMap((coast) => coast.small),
    banks: [...rings].flatMap(([id, ring]) => cloudBank(ring, tieTo(id), random)),
  };
  const looks = ['heaps', 'large', 'small', 'banks'] as const;
  return new Group().add(...looks.map((look) => puffMesh(puffs[look], LOOKS[look], uniforms)));
}

export function puffMesh(puffs: readonly Puff[], look: PuffLook, uniforms: ViewUniforms): InstancedMesh {
  const geometry = tieInstances(
    new PlaneGeometry(1, PICTURE.height / PICTURE.width),
    puffs.map(({ tie }) => tie ?? UNTIED),
  );
  const mesh = new InstancedMesh(geometry, puffMaterial(look, uniforms), puffs.length);
  const matrix = new Matrix4();
  puffs.forEach(({ at, width, height, color }, index) => {
    mesh.setMatrixAt(index, matrix.compose(at, FACING_CAMERA, new Vector3(width, height, 1)));
    if (color) mesh.setColorAt(index, color);
  });
  return setFields(mesh, { frustumCulled: false, renderOrder: look.order });
}

function puffMaterial(
  { opacity, speed, shows = [1, 1] }: PuffLook,
  uniforms: ViewUniforms,
): MeshBasicMaterial {
  const { uTime, uNight, uTint, uOverview } = uniforms;
  const [near, far] = shows.map(glslFloat);
  picture ??= pinResource(puffPicture());
  const material = new MeshBasicMaterial({ map: picture, transparent: true, opacity, depthWrite: false });
  material.toneMapped = false;
  patchMaterial(material, `sanctuary-puff-${[speed, near, far]}`, (shader) => {
    setFields(shader.uniforms, { uTime, uNight, uTint, uOverview });
    shader.vertexShader = shader.vertexShader
      .replace('void main() {', 'uniform float uTime, uOverview;\n$&')
      .replace(
        '#include <begin_vertex>',
        `$&
      vec3 middle = instanceMatrix[3].xyz;
      transformed.x += 0.1 * sin(${glslFloat(speed)} * uTime + 0.01 * middle.x + 0.006 * middle.z);
      transformed *= smoothstep(0.0, 0.6, mix(${near}, ${far}, uOverview));`,
      );
    shader.fragmentShader = shader.fragmentShader
      .replace('void main() {', `${SKY_LIGHT_GLSL}\n$&`)
      .replace('#include <colorspace_fragment>', '$&\ngl_FragColor.rgb = underSky(gl_FragColor.rgb);');
  });
  return patchTied(material, uniforms);
}

function coastPuffs(ring: IslandRing, tie: Tie, random: Random): { large: Puff[]; small: Puff[] } {
  const large: Puff[] = [];
  const small: Puff[] = [];
  const outward = outwardNormals(ring);
  const place = (index: number, away: number, y: number) =>
    new Vector3(ring[index].x + outward[index].x * away, y, ring[index].z + outward[index].z * away);
  for (let index = 0; index < ring.length; index += 4) {
    if (random() < 0.6) continue;
    const away = (outward[index].z > 0.25 ? 300 : 160) + 260 * random();
    const size = 220 + 520 * random() * random();
    large.push({
      tie,
      at: place(index, away, CLOUD_DECK_Y + 10 + 40 * random()),
      width: mirrored(size, random),
      height: size,
    });
  }
  for (let index = 0; index < ring.length; index++) {
    if (outward[index].z < -0.3 || random() < 0.88) continue;
    const size = 150 + 230 * random();
    const at = place(index, 10 + 110 * random(), CLOUD_DECK_Y + 20 + 22 * random());
    small.push({ tie, at, width: mirrored(size, random), height: (0.7 + 0.3 * random()) * size });
  }
  return { large, small };
}

/** Scattered over the whole sky, but never over an island. */
function openPuffs(
  { x0, y0, x1, y1 }: SanctuaryScene['bounds'],
  islands: readonly IslandBox[],
  random: Random,
): Puff[] {
  const puffs: Puff[] = [];
  const { step, margin } = OPEN_SKY;
  for (let x = x0 - margin; x < x1 + margin; x += step) {
    for (let z = y0 * DEPTH_SCALE - margin; z < y1 * DEPTH_SCALE + margin; z += step) {
      const at = new Vector3(x + (random() - 0.5) * step, 0, z + (random() - 0.5) * step);
      const size = 320 + 700 * random() * random();
      if (random() < 0.6 || islands.some((island) => covers(island, at))) continue;
      at.y = CLOUD_DECK_Y + 8 + 70 * random();
      puffs.push({ at, width: mirrored(size, random), height: size });
    }
  }
  return puffs;
}

/** From the back to the front, so that each lies over those behind it. */
function cloudHeaps({ x0, y0, x1, y1 }: SanctuaryScene['bounds'], random: Random): Puff[] {
  const puffs: Puff[] = [];
  const { step, margin, from, thickest, share, least, more } = HEAPS;
  const [back, front] = [y0 * DEPTH_SCALE, y1 * DEPTH_SCALE];
  for (let z = back - margin; z < front + margin; z += step) {
    for (let x = x0 - margin; x < x1 + margin; x += step) {
      const middle = { x: x + (random() - 0.5) * step, z: z + (random() - 0.5) * step };
      const aside = Math.max(x0 - middle.x, middle.x - x1, 0);
      const beyond = Math.max(back - middle.z, middle.z - front, 0);
      const thickness = smoothstep(from, thickest, Math.hypot(aside, beyond));
      const large = least + more * random() * thickness;
      if (random() > share * thickness) continue;
      for (const ball of HEAP) {
        const at = new Vector3(middle.x + ball.x * large, CLOUD_DECK_Y + 40, middle.z + ball.z * large);
        at.add(HEAPS_BEHIND);
        puffs.push({ at, width: mirrored(ball.size * large, random), height: ball.size * large });
      }
    }
  }
  return puffs;
}

/** Hides where the rock ends, as if the island lay in the clouds. */
function cloudBank(ring: IslandRing, tie: Tie, random: Random): Puff[] {
  const { x, z, rx, rz } = ringBox(ring);
  const side = random() < 0.5 ? -1 : 1;
  return BANK.balls.map((ball) => {
    const size = 2 * rx * ball.size;
    const at = new Vector3(x + side * ball.x * rx, BANK.y, z + ball.z * rz);
    return { tie, at, width: mirrored(size, random), height: size };
  });
}

function mirrored(size: number, random: Random): number {
  return random() < 0.5 ? -size : size;
}

function covers({ x, z, rx, rz }: IslandBox, at: Vector3): boolean {
  return Math.hypot((at.x - x) / (1.05 * rx), (at.z - z) / (1.05 * rz)) < 1;
}

function puffPicture(): Texture {
  const pen = blankPen(PICTURE.width, PICTURE.height);
  for (const { color, alpha, x, y, size, balls } of COATS) {
    for (const [ballX, ballY, radius] of BALLS.slice(0, balls)) {
      const reach = radius * size;
      const fill = pen.createRadialGradient(ballX + x, ballY + y, 0, ballX + x, ballY + y, reach);
      fill.addColorStop(0, `rgba(${color},${alpha})`);
      fill.addColorStop(0.62, `rgba(${color},${0.8 * alpha})`);
      fill.addColorStop(1, `rgba(${color},0)`);
      pen.fillStyle = fill;
      pen.fillRect(0, 0, PICTURE.width, PICTURE.height);
    }
  }
  return colorTexture(pen);
}
