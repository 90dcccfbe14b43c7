// The storm's shader. Its colours are the screen's own (sRGB), since it is judged by how dark it looks.
// Lengths are the ground's units. Places are counted from the middle of the ring.

/** The inner circle of the geometry has radius 1, the outer one 2. */
export const STORM_VERTEX = /* glsl */ `
uniform vec3 uRing;
uniform float uDrift;
varying vec2 vGround, vTurned;

const float INSIDE = 64.0, OUTSIDE = 6000.0;
const float TURN_SPEED = 0.014;

void main() {
  float reach = length(position.xz);
  vGround = position.xz / reach * (reach < 1.5 ? max(0.0, uRing.z - INSIDE) : uRing.z + OUTSIDE);
  float turn = TURN_SPEED * uDrift;
  vTurned = mat2(cos(turn), sin(turn), -sin(turn), cos(turn)) * vGround;
  vec2 place = uRing.xy + vGround;
  gl_Position = projectionMatrix * viewMatrix * vec4(place.x, 0.0, place.y, 1.0);
}`;

/**
 * Works from the signed distance to the ring's edge: glow inside, clouds and driven streaks
 * outside, flames over both near the edge. The pixel size is taken before the branches, as
 * derivatives are undefined within them. Colours are already multiplied by their cover, which the
 * material's blending with a source factor of one relies on. The number of tongues is a power of
 * two, so halving it shows no jump. At a circumference of 8192 there are 128, spaced 64 apart, and
 * the tongues between them have sunk to nothing. Just below that, 64 stand 128 apart with 64 full
 * ones between, in the same places.
 */
export const STORM_FRAGMENT = /* glsl */ `
uniform vec3 uRing, uClearing, uHaze, uCloud, uLit, uEdge;
uniform float uDrift, uStrength;
varying vec2 vGround, vTurned;

const float TAU = 6.2832;
const vec3 WHITE_HOT = vec3(1.0, 0.94, 1.0);

float hash(vec2 cell) {
  vec3 mixed = fract(cell.xyx * 0.1031);
  mixed += dot(mixed, mixed.yzx + 33.33);
  return fract((mixed.x + mixed.y) * mixed.z);
}

float above(float level, float value, float blur) {
  return smoothstep(level - blur, level + blur, value);
}

vec4 over(vec4 below, vec3 color, float cover) {
  return mix(below, vec4(color, 1.0), cover);
}

// ---- Clouds

const float HEAP = 230.0, BILLOW = 78.0;
// The clouds part around a player who is in the storm: wholly up to the first distance.
const vec2 CLEARING = vec2(230.0, 430.0);
const float HAZE_COVER = 0.85, CLEARED_COVER = 0.5, CLOUD_COVER = 0.9;
// Around each heap, as a share of HEAP.
const float OUTLINE = 0.012;

// The way from the nearest of many strewn points: round billows that scallop the heaps.
vec2 fromBillow(vec2 place) {
  vec2 corner = floor(place - 0.5);
  vec2 nearest = vec2(2.0);
  for (int i = 0; i < 4; i++) {
    vec2 cell = corner + vec2(i & 1, i >> 1);
    float lot = hash(cell);
    vec2 way = place - cell - 0.25 - 0.5 * vec2(lot, fract(lot * 17.0));
    if (dot(way, way) < dot(nearest, nearest)) nearest = way;
  }
  return nearest;
}

// How deep a place lies in its heap, how far on the side that the ring lights, and the heap's lot.
// Each heap lies over those nearer to the ring, so that all show their lit side and seem to lean inwards.
vec3 inHeap(vec2 place, vec2 away, float shrunk) {
  vec2 corner = floor(place - 0.5);
  float top = 0.0;
  vec3 found = vec3(0.0);
  for (int i = 0; i < 4; i++) {
    vec2 cell = corner + vec2(i & 1, i >> 1);
    float lot = hash(cell);
    vec2 center = cell + 0.34 + 0.32 * vec2(lot, fract(lot * 17.0));
    vec2 way = place - center;
    float depth = 0.6 + 0.24 * fract(lot * 7.0) - length(way) - shrunk;
    float height = dot(center, center);
    if (depth > 0.0 && height > top) {
      top = height;
      found = vec3(depth, -dot(way, away), lot);
    }
  }
  return found;
}

vec4 clouds(float beyond, float pixel) {
  float fromPlayer = distance(vGround + uRing.xy, uClearing.xy);
  float parted = uClearing.z * (1.0 - smoothstep(CLEARING.x, CLEARING.y, fromPlayer));
  float near = exp(-beyond / 260.0);
  float blur = pixel / HEAP;
  vec2 away = vTurned / max(1.0, beyond + uRing.z);

  vec2 billow = fromBillow(vTurned / BILLOW);
  float scallop = min(dot(billow, billow), 0.5);
  // Bent, so that the heaps do not stand in rows.
  vec2 place = vTurned / HEAP;
  place += 0.24 * sin(1.7 * place.yx);
  vec3 heap = inHeap(place, away, 0.26 * scallop + 0.8 * parted + 0.1 * smoothstep(150.0, 700.0, beyond));
  float depth = heap.x, facing = heap.y, lot = heap.z;

  // The far side of a heap is as dark as the haze. Towards the ring follow its body, a lit front and a burning rim.
  float relief = facing - 0.5 * scallop;
  float body = above(OUTLINE, depth, blur) * above(-0.2, relief, blur);
  float front = above(0.12, relief, blur);
  float curl = 0.1 * smoothstep(0.1, 0.4, -dot(billow, away)) * above(-0.1, relief, blur);
  float curls = above(0.0, curl - abs(length(billow) - 0.38), 3.0 * blur) * step(0.01, curl);
  float rim = above(0.0, OUTLINE + 0.07 * smoothstep(0.05, 0.5, facing) - depth, blur) * step(0.05, facing);
  // Now and then a heap lights up from within, too slowly for a flash.
  float glimmer = smoothstep(0.8, 1.0, sin(40.0 * lot + 0.9 * uDrift));

  vec3 color = mix(uCloud, uLit, (0.35 + 0.4 * near + 0.25 * glimmer) * max(front, 0.6 * curls));
  color = mix(color, uEdge, (0.2 + 0.7 * near) * rim);
  float cover = mix(mix(HAZE_COVER, CLEARED_COVER, parted), CLOUD_COVER, body);
  return vec4(mix(uHaze, color, body), 1.0) * cover;
}

// ---- What the wind drives

const vec2 WIND = vec2(0.93, 0.37);
const float LANE = 30.0, GUST = 210.0, SHARE_DRIVEN = 0.22;

float driven(float pixel) {
  float across = dot(vGround, vec2(-WIND.y, WIND.x)) / LANE;
  float lane = floor(across);
  float along = dot(vGround, WIND) / GUST - 2.4 * uDrift + fract(0.618 * lane);
  float thick = 1.7 * sin(0.5 * TAU * fract(along)) * step(hash(vec2(lane, floor(along))), SHARE_DRIVEN);
  return 1.0 - smoothstep(thick - pixel, thick + 0.01, LANE * abs(fract(across) - 0.5));
}

// ---- The ring

const float TONGUE_SPACING = 64.0, TONGUE_WIDTH = 27.0;

float tongueAt(float place, float spacing, float lean) {
  return max(0.0, 1.0 - abs((fract(place) - 0.5) * spacing + lean) / TONGUE_WIDTH);
}

vec4 ring(vec4 veil, float beyond, float pixel) {
  float angle = atan(vGround.y, vGround.x) - 0.02 * uDrift;
  // While the ring closes, every second tongue sinks until half as many are left.
  float around = TAU * uRing.z;
  float count = exp2(floor(log2(max(1.0, around / TONGUE_SPACING))));
  float spacing = around / count;
  float place = angle / TAU * count;
  float sway = sin(13.0 * angle + 0.9 * uDrift) * sin(31.0 * angle - 1.4 * uDrift);
  float lean = 0.018 * beyond * beyond;
  float tongue = max(
    tongueAt(place + 0.5, spacing, lean),
    tongueAt(place, spacing, lean) * (spacing / TONGUE_SPACING - 1.0)
  );
  float flame = (30.0 + 26.0 * sway) * tongue * tongue;
  float burning = above(-5.0, beyond, pixel) * above(0.0, 6.0 + 3.0 * sway + flame - beyond, pixel);
  float whiteHot = above(-2.5, beyond, pixel) * above(0.0, 2.5 + 1.5 * sway + 0.2 * flame - beyond, pixel);

  float outside = step(0.0, beyond);
  veil = over(veil, uEdge, 0.55 * outside * exp(-beyond / 34.0));
  // A dark line inside the ring sets it off from bright ground.
  veil = over(veil, uHaze, 0.8 * (1.0 - outside) * above(-7.0, beyond, pixel));
  veil = over(veil, uEdge, burning * (1.0 - 0.014 * max(beyond, 0.0)));
  return over(veil, WHITE_HOT, whiteHot);
}

// The ring's light on the ground within.
vec4 glow(float beyond) {
  float left = max(0.0, 1.0 + beyond / 60.0);
  return vec4(uEdge, 1.0) * 0.5 * left * left;
}

void main() {
  float beyond = length(vGround) - uRing.z;
  float pixel = 0.5 * length(fwidth(vGround));
  vec4 veil;
  if (beyond < 0.0) veil = glow(beyond);
  else veil = over(clouds(beyond, pixel), uEdge * 0.3 + 0.7, 0.42 * driven(pixel));
  if (beyond < 100.0) veil = ring(veil, beyond, pixel);
  veil *= uStrength;

  // Only what is drawn straight to the screen is tone mapped. Any other target blends in linear light.
  #ifndef TONE_MAPPING
    vec3 overMiddleGrey = pow(veil.rgb + 0.5 * (1.0 - veil.a), vec3(2.2));
    float kept = pow(1.0 - veil.a, 2.0);
    veil = vec4(max(overMiddleGrey - 0.218 * kept, 0.0), 1.0 - kept);
  #endif
  gl_FragColor = veil;
}`;
