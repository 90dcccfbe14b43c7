// The sea of clouds below the islands: one plane, whose shader draws drifting cumulus, blue gaps between them, the
// islands' shadows and the sun's glow round home.
import { type IUniform, Mesh, PlaneGeometry, ShaderMaterial, Vector2, Vector4 } from 'three';
import { ISLAND_IDS } from '../../../../../game/meta/sanctuary/islands';
import type { SanctuaryScene } from '../../../protocol/sanctuary';
import { DEPTH_SCALE, type IslandRing, type ViewUniforms } from '../../shared';
import { ringBox } from '../ring';
import { SKY_LIGHT_GLSL } from '../shading/night-sky';
import { noiseUniforms, TERRAIN_NOISE_GLSL } from '../shading/noise';

/**
 * World height of the deck. Puffs add their offsets to it, so they follow when it changes: open
 * ones float 8 to 78 above. The falls' course, their splashes and the cloud banks carry heights of
 * their own and stay put.
 */
export const CLOUD_DECK_Y = -300;

/** So far beyond the map, the view never reaches the plane's edge. */
const MARGIN = 18_000;
/** Before everything else, which then covers it whatever its height. */
const FIRST = -2;

/**
 * vAt is the place in the world, x and z, so the pattern stays fixed to the map and compares
 * directly with uIslands and uHome. The plane is flat, so its four corners are enough for exact
 * values between them.
 */
const VERTEX_GLSL = /* glsl */ `
varying vec2 vAt;
void main() {
  vec4 world = modelMatrix * vec4(position, 1.0);
  vAt = world.xz;
  gl_Position = projectionMatrix * viewMatrix * world;
}`;

/**
 * The order of the steps in main matters. Clear is read from the red of the sky before shadows and
 * sun change it, so neither shifts where stars show. Lamps and stars are added after underSky,
 * which therefore leaves them alone. An island grows by 1 plus the z of its stand and then shifts:
 * with z 0.5, a middle at x 1000 and a half width of 400 become 1500 and 600, plus stand.x. This
 * matches tied, so shadows stay with their islands. Overlapping shadows take the darker one and
 * don't add up.
 */
const FRAGMENT_GLSL = /* glsl */ `
varying vec2 vAt;
uniform float uTime;
uniform vec4 uIslands[${ISLAND_IDS.length}];
uniform vec3 uStands[${ISLAND_IDS.length}];
uniform vec2 uHome, uDepths;
uniform float uOverview;
${TERRAIN_NOISE_GLSL}
${SKY_LIGHT_GLSL}

float billows(vec2 p) {
  return (0.5 * sNoise(p) + 0.25 * sNoise(2.03 * p + 17.1) + 0.125 * sNoise(4.12 * p + 34.2)) / 0.875;
}

// Far banks of haze in a few quiet tones, so that the islands and the clouds round them stand out.
vec3 hazySky(vec2 p, vec2 drift) {
  vec2 q = p + drift;
  vec2 bent = q + 0.35 * vec2(sNoise(0.9 * q), sNoise(0.9 * q + 40.0));
  float low = billows(vec2(0.6, 1.0) * bent + 5.0);
  float high = billows(vec2(0.8, 1.4) * bent - 0.6 * drift + 21.0);
  vec3 color = mix(vec3(0.3, 0.61, 0.95), vec3(0.42, 0.73, 0.99), sNoise(0.5 * p));
  color = mix(color, vec3(0.56, 0.81, 1.0), 0.6 * smoothstep(0.47, 0.5, low) + 0.3 * smoothstep(0.57, 0.6, low));
  return mix(color, vec3(0.82, 0.935, 1.0), 0.42 * smoothstep(0.56, 0.6, high) + 0.3 * smoothstep(0.65, 0.69, high));
}

// Seen from far, the sky pales towards the clouds all round, and home lies in the sun.
vec3 overview(vec3 color, float away, float sunny) {
  color = mix(color, vec3(0.86, 0.94, 1.0), 0.6 * smoothstep(0.9, 1.9, away));
  color = mix(color, vec3(1.0, 0.97, 0.9), 0.5 * exp(-3.0 * sunny * sunny));
  return mix(color, vec3(1.0, 0.93, 0.74), 0.7 * exp(-5.5 * sunny * sunny));
}

// Where the night sky is clear, stars are mirrored in it.
float stars(vec2 at, float clear) {
  vec2 cell = floor(0.011 * at);
  vec2 f = fract(0.011 * at) - 0.2 - 0.6 * vec2(sHash(cell + 7.0), sHash(cell + 23.0));
  float twinkle = 0.6 + 0.4 * sin(1.5 * uTime + 40.0 * sHash(cell + 3.0));
  float size = max(0.03 + 0.03 * sHash(cell + 11.0), 0.012 * fwidth(at.x));
  // From far the many small ones would be noise.
  return step(mix(0.55, 0.96, uOverview), sHash(cell)) * (1.0 - smoothstep(0.3 * size, size, length(f))) * twinkle * clear;
}

// How much of the light an island takes from the clouds north-east of it.
float islandShade(vec2 at) {
  float shade = 0.0;
  for (int i = 0; i < ${ISLAND_IDS.length}; i++) {
    vec4 island = (1.0 + uStands[i].z) * uIslands[i] + vec4(uStands[i].xy, 0.0, 0.0);
    if (island.z <= 0.0) continue;
    vec2 away = (at - island.xy - vec2(140.0, -173.0)) / (1.08 * island.zw);
    shade = max(shade, 1.0 - smoothstep(0.5, 1.2, length(away)));
  }
  return shade;
}

// The glow round the sun, and its rays.
vec2 sunlight(vec2 at) {
  vec2 away = at - uHome + vec2(260.0, 380.0);
  vec2 way = normalize(away);
  float rays = smoothstep(0.45, 0.9, 0.6 * sNoise(4.0 * way + 0.02 * uTime) + 0.5 * sNoise(9.0 * way + 3.0));
  float fall = 1.0 - smoothstep(150.0, 3200.0, length(away));
  return vec2(fall, rays * fall);
}

void main() {
  vec2 p = 0.0011 * vAt;
  vec2 drift = 0.012 * vec2(uTime, 0.4 * uTime);
  vec3 color = hazySky(p, drift);
  float away = length((vAt - uHome) / vec2(2900.0, 4300.0));
  // The sun's pool is as large as home is drawn.
  float sunny = length((vAt - uHome) / vec2(2130.0, 2700.0)) / (1.0 + uStands[0].z);
  color = mix(color, overview(color, away, sunny), uOverview);
  float clear = 1.0 - smoothstep(0.6, 0.8, color.r);
  float far = 1.0 - smoothstep(uDepths.x, mix(uDepths.y, uDepths.x, 0.35), vAt.y);
  color = mix(color, vec3(0.8, 0.91, 1.0), 0.35 * far);
  color *= 1.0 - islandShade(vAt) * vec3(0.24, 0.2, 0.13);
  vec2 sun = sunlight(vAt);
  color += vec3(1.0, 0.82, 0.55) * (0.3 * sun.x * sun.x + 0.2 * sun.y) * 0.6 * (1.0 - uNight);
  color = underSky(color);
  // At night it is the lamps of home that warm the clouds.
  color += uOverview * uNight * exp(-6.0 * away * away) * vec3(0.4, 0.2, 0.0);
  if (uNight > 0.0) color += (vec3(0.05, 0.07, 0.14) * sun.y + 0.8 * stars(vAt, clear)) * uNight;
  gl_FragColor = vec4(color, 1.0);
}`;

/**
 * The view's uniforms go in as the same objects, so a new value set on them reaches the deck at
 * once. Bounds and rings are read only here: if they change, the deck must be built anew.
 */
export function buildCloudDeck(
  { x0, y0, x1, y1 }: SanctuaryScene['bounds'],
  rings: ReadonlyMap<string, IslandRing>,
  { uTime, uNight, uTint, uOverview, uStands }: ViewUniforms,
): Mesh {
  // Only the map's depth is scaled, since the margin is already in world units. A map 4000 wide
  // gives a plane of 40,000.
  const geometry = new PlaneGeometry(x1 - x0 + 2 * MARGIN, (y1 - y0) * DEPTH_SCALE + 2 * MARGIN);
  // The turn is baked into the geometry and lays the upright plane down with its front facing up.
  // Without depth writing, what lies lower than the deck, such as the banks at -520, can still be
  // drawn over it.
  const deck = new Mesh(
    geometry.rotateX(-Math.PI / 2),
    new ShaderMaterial({
      vertexShader: VERTEX_GLSL,
      fragmentShader: FRAGMENT_GLSL,
      depthWrite: false,
      uniforms: {
        ...noiseUniforms(),
        ...islandUniforms(rings),
        uDepths: { value: new Vector2(y0, y1).multiplyScalar(DEPTH_SCALE) },
        uTime,
        uNight,
        uTint,
        uOverview,
        uStands,
      },
    }),
  );
  // Centred on the map, so the margin is equal on opposite sides. The vertex shader applies this
  // position before it hands on vAt.
  deck.position.set((x0 + x1) / 2, CLOUD_DECK_Y, ((y0 + y1) / 2) * DEPTH_SCALE);
  // This order counts among the opaque meshes only. Three draws the transparent ones, such as
  // puffs and falls, after those in any case.
  deck.renderOrder = FIRST;
  return deck;
}

/**
 * Keeps one entry for each id, in the order of ISLAND_IDS, because the shader pairs uIslands and
 * uStands by index.
 */
function islandUniforms(rings: ReadonlyMap<string, IslandRing>): Record<string, IUniform> {
  const islands = ISLAND_IDS.map((id) => {
    const ring = rings.get(id);
    // An island without a ring keeps its slot, and its zero half width makes islandShade skip it
    // before dividing by it. Leaving it out would shift the later islands onto the wrong stands.
    if (!ring) return new Vector4();
    const { x, z, rx, rz } = ringBox(ring);
    // In the shader, xy is thus the middle on the ground and zw the half width and half depth.
    return new Vector4(x, z, rx, rz);
  });
  // Home has to be the first id, as the shader also takes uStands[0] for the size of its sunny
  // pool. If it has no ring, the glow centres on 0, 0.
  return { uIslands: { value: islands }, uHome: { value: new Vector2(islands[0].x, islands[0].y) } };
}
