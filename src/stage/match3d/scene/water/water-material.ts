// Animated water with caustics, shore foam and the fighters' ripples; or a molten pool.
import { Color, DoubleSide, ShaderMaterial, Vector2 } from 'three';
import { centroid, NOISE_GLSL, type Outline, outerRadius } from '../../../kit3d/geometry';
import { floorHue } from '../../looks';
import { WATCHED_FIGHTERS } from '../../scenery/site';
import type { ArenaSite } from '../site';

/**
 * Each option becomes a define, so it is fixed when the shader is compiled and cannot be switched
 * on a living material.
 */
interface WaterOptions {
  /** The geometry carries the shore distance `aEdge`. */
  soft: boolean;
  /**
   * Adds the caustics to ordinary water. The molten and freezing looks do not read it.
   */
  detailed: boolean;
  /**
   * Takes precedence over the map's snow: a molten pool does not freeze, and it shows no ripples
   * either.
   */
  molten: boolean;
}

/**
 * Builds one material per pool. `uTime` and `uWho` are passed on as the site's own uniform
 * objects, so one write to their values moves all pools together, and copying them would freeze
 * the animation. Centre, radius and colour belong to this pool. The outline must be in arena
 * coordinates, because the shader compares it with ground positions and with the fighters.
 */
export function waterMaterial(
  { uniforms, look, mapId }: ArenaSite,
  outline: Outline,
  { soft, detailed, molten }: WaterOptions,
): ShaderMaterial {
  // The shader divides the distance from this point by `uR` to get `outward`, 0 in the middle and
  // 1 at the full radius. Pools without `aEdge` estimate their shore from it, which suits round
  // outlines best.
  const centre = centroid(outline);
  // Three.js leaves out defines whose value is false, which is why plain booleans work with
  // `#ifdef`; a 0 would still count as defined. The water is transparent and writes no depth, so
  // what is drawn after it is not cut off by its surface. Both sides are drawn, so the winding of
  // the outline does not matter, and a single pass is enough for a flat sheet.
  return new ShaderMaterial({
    defines: {
      SOFT: soft,
      DETAILED: detailed,
      MOLTEN: molten,
      FREEZING: !molten && floorHue(mapId).isSnow === true,
    },
    uniforms: {
      uTime: uniforms.uTime,
      uWho: uniforms.uWho,
      uC: { value: new Vector2(centre.x, centre.y) },
      uR: { value: outerRadius(outline) },
      uCol: { value: new Color().fromArray(look.water) },
    },
    vertexShader: VERTEX,
    fragmentShader: FRAGMENT,
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
    forceSinglePass: true,
  });
}

/**
 * Passes on the ground position in world units instead of texture coordinates. Patterns thus keep
 * their scale in pools of any size, and x and z line up with the arena's x and y in `uC` and
 * `uWho`. The mesh may be raised, but moving it sideways would part it from its centre.
 */
const VERTEX = /* glsl */ `
varying vec2 vGround;
#ifdef SOFT
  attribute float aEdge;
  varying float vEdge;
#endif

void main() {
  vec4 world = modelMatrix * vec4(position, 1.0);
  vGround = world.xz;
  #ifdef SOFT
    vEdge = aEdge;
  #endif
  gl_Position = projectionMatrix * viewMatrix * world;
}`;

/**
 * `main` picks one of three looks by define. Shore distance drives the bands: in ordinary water
 * with `wave` at 0.5, a shore of 4 is solid foam, 15 is pale shelf, 30 is open water and 50 is the
 * deep heart. Without `aEdge` a pool of radius 100 has a shore of 8 at distance 90. Ripples run
 * outward at 7 / 0.35 = 20 units per second and fade to a sixth after 100. `WATCHED_FIGHTERS` sets
 * both array size and loop, so it must match the length of `uWho`. The closing includes apply tone
 * mapping and colour space, which a ShaderMaterial does not get by itself.
 */
const FRAGMENT = /* glsl */ `
uniform float uTime, uR;
uniform vec2 uC;
uniform vec3 uCol, uWho[${WATCHED_FIGHTERS}];
varying vec2 vGround;
#ifdef SOFT
  varying float vEdge;
#endif
${NOISE_GLSL}

const vec3 SKY = vec3(0.7, 0.9, 1.0);

vec4 moltenPool(vec2 p, float outward) {
  // Turned and bent, or the noise's lattice would show as a maze.
  vec2 bent = mat2(0.8, -0.6, 0.6, 0.8) * p * 0.024 + 1.1 * flatNoise(0.02 * p + 0.05 * uTime);
  float flow = flatNoise(bent + uTime * vec2(0.09, -0.06));
  #ifdef SOFT
    float rim = 1.0 - smoothstep(0.0, 16.0, vEdge);
    float opacity = 0.96 * smoothstep(-1.0, 1.5, vEdge);
  #else
    float rim = smoothstep(0.7, 0.97, outward);
    float opacity = 0.96;
  #endif
  float vein = (1.0 - smoothstep(0.0, 0.13, abs(flow - 0.5))) * (0.7 + 0.3 * sin(1.6 * uTime + 9.0 * flow));
  vec3 color = vec3(0.07, 0.018, 0.01) + vec3(1.0, 0.3, 0.04) * vein * 1.1;
  color += vec3(0.32, 0.07, 0.015) * smoothstep(0.3, 0.7, flow);
  color += vec3(1.0, 0.42, 0.08) * rim * (0.7 + 0.25 * sin(1.3 * uTime + 8.0 * flow));
  return vec4(color + vec3(0.16, 0.015, 0.0), opacity);
}

float ripplesAt(vec2 p) {
  float sum = 0.0;
  for (int i = 0; i < ${WATCHED_FIGHTERS}; i++) {
    // Beyond this a ripple is invisible, and the sine of a parked slot's distance would be garbage.
    float away = distance(p, uWho[i].xy);
    if (away < 400.0) sum += max(sin(0.35 * away - 7.0 * uTime), 0.0) * exp(-0.018 * away) * uWho[i].z;
  }
  return sum;
}

// In flat bands, like the painted ground: a line of foam, a pale shelf, the open water and a deep heart.
vec4 water(vec2 p, float outward) {
  float wave = flatNoise(0.02 * p + uTime * vec2(0.12, 0.07));
  #ifdef SOFT
    float shore = vEdge;
    float opacity = 0.96 * smoothstep(-1.0, 1.5, vEdge);
  #else
    float shore = 0.8 * uR * (1.0 - outward);
    float opacity = 0.92;
  #endif
  float depth = shore + 10.0 * (wave - 0.5);
  vec3 hue = uCol * 0.72 / max(uCol.r, max(uCol.g, uCol.b));
  vec3 open = mix(hue, hue * hue / 0.72, 0.6);
  vec3 color = mix(mix(open, SKY, 0.3), open, smoothstep(19.0, 22.0, depth));
  color = mix(color, open * vec3(0.4, 0.6, 0.82), 0.85 * smoothstep(42.0, 47.0, depth + 16.0 * (wave - 0.5)));

  #ifdef DETAILED
    float swell = flatNoise(0.027 * p - uTime * vec2(0.09, -0.11) + 9.0);
    float caustic = (1.0 - smoothstep(0.012, 0.04, abs(wave - swell))) * smoothstep(0.25, 0.6, swell);
    color = mix(color, SKY, 0.5 * caustic * smoothstep(14.0, 24.0, depth));
  #endif
  float lapping = 12.0 + 2.5 * sin(1.4 * uTime + 6.0 * wave);
  float foam = 1.0 - smoothstep(5.0, 7.0, shore + 4.0 * (wave - 0.5));
  foam += 0.55 * (1.0 - smoothstep(0.6, 1.6, abs(shore - lapping)));
  color = mix(color, vec3(0.88, 0.97, 1.0), min(foam, 0.9));
  return vec4(color + SKY * 0.3 * ripplesAt(p), opacity);
}

// The low sun behind the shore: a crescent on the side that is turned to it, which tapers off both ways.
float crescent(vec2 p, float shore, float from, float breadth) {
  float sunward = dot(normalize(p - uC), vec2(-0.5, -0.86));
  float reach = breadth * smoothstep(0.2, 0.9, sunward);
  return smoothstep(0.7, -0.7, abs(shore - from) - reach) * step(0.1, reach);
}

// A few small lenses of light that rock on the spot.
float glints(vec2 p) {
  vec2 size = vec2(150.0, 64.0);
  vec2 q = p + vec2(3.0 * sin(0.8 * uTime + 0.02 * p.y), 0.0);
  q.x += 0.5 * size.x * mod(floor(q.y / size.y), 2.0);
  float luck = latticeHash(vec3(floor(q / size), 4.0));
  vec2 away = (fract(q / size) - 0.5) * size + (fract(luck * vec2(37.0, 91.0)) - 0.5) * vec2(60.0, 40.0);
  float reach = 12.0 + 20.0 * luck;
  float room = 3.4 * (1.0 - away.x * away.x / (reach * reach));
  return step(0.68, luck) * smoothstep(-0.6, 0.6, room - abs(away.y));
}

// How far a place lies within the floe of its cell, in world units; below zero there is water. They rock a little.
float floeAt(vec2 p, float room) {
  vec2 size = vec2(118.0, 96.0);
  vec2 q = p + 2.5 * vec2(sin(0.5 * uTime + 0.01 * p.y), cos(0.4 * uTime + 0.01 * p.x));
  float luck = latticeHash(vec3(floor(q / size), 8.0));
  vec2 away = (fract(q / size) - 0.5) * size + (fract(luck * vec2(53.0, 17.0)) - 0.5) * vec2(40.0, 28.0);
  float bearing = atan(away.y, away.x) + 9.0 * luck;
  float reach = room * (12.0 + 13.0 * fract(luck * 29.0));
  return step(0.4, luck) * reach * (1.0 + 0.08 * cos(4.0 * bearing) + 0.06 * cos(7.0 * bearing)) - length(away);
}

// Thin plates of ice that have broken off the shore: a white top, a blue edge toward the player, and shade below it.
vec3 withFloes(vec3 color, vec2 p, float shore) {
  float room = smoothstep(22.0, 54.0, shore);
  color *= 1.0 - 0.3 * smoothstep(-0.7, 0.7, floeAt(p - vec2(5.0, 9.0), room));
  color = mix(color, vec3(0.3, 0.6, 0.78), smoothstep(-0.7, 0.7, floeAt(p - vec2(0.0, 4.0), room)));
  float top = floeAt(p, room);
  vec3 tone = mix(vec3(0.82, 0.92, 0.97), vec3(0.58, 0.82, 0.92), smoothstep(3.0, 4.2, top));
  return mix(color, tone, smoothstep(-0.7, 0.7, top));
}

// Still and cold: thin ice along the shore, a pale shelf under it, and the low sun in a dark, calm middle.
vec4 freezingWater(vec2 p, float outward) {
  #ifdef SOFT
    float shore = vEdge;
    float opacity = smoothstep(-1.0, 1.5, vEdge);
  #else
    float shore = 0.8 * uR * (1.0 - outward);
    float opacity = 1.0;
  #endif
  float broad = flatNoise(0.017 * p + 3.0);
  float depth = shore + 26.0 * (broad - 0.5);
  vec3 color = mix(vec3(0.13, 0.54, 0.66), vec3(0.05, 0.36, 0.53), smoothstep(30.0, 32.0, depth));
  color = mix(color, vec3(0.022, 0.22, 0.4), smoothstep(50.0, 52.0, depth));
  color = mix(color, vec3(0.013, 0.15, 0.31), smoothstep(74.0, 76.0, depth + 8.0 * (broad - 0.5)));

  color = mix(color, vec3(0.5, 0.84, 0.92), 0.55 * crescent(p, shore, 46.0, 4.0));
  color = mix(color, vec3(0.5, 0.84, 0.92), 0.3 * crescent(p, shore, 57.0, 1.8));
  color = mix(color, vec3(0.5, 0.84, 0.92), 0.4 * smoothstep(58.0, 66.0, shore) * glints(p));
  color = withFloes(color, p, shore);

  float ice = 15.0 + 20.0 * (flatNoise(0.045 * p) - 0.4) + 5.0 * flatNoise(0.15 * p);
  color *= 1.0 - 0.4 * (1.0 - smoothstep(2.0, 6.0, shore - ice));
  vec3 frozen = mix(vec3(0.78, 0.9, 0.98), vec3(0.44, 0.72, 0.93), smoothstep(3.0, 7.0, ice - shore));
  frozen = mix(frozen, vec3(0.85, 0.93, 0.98), 1.0 - smoothstep(3.0, 7.0, shore));
  color = mix(color, frozen, smoothstep(0.7, -0.7, shore - ice));
  return vec4(color + SKY * 0.3 * ripplesAt(p), opacity);
}

void main() {
  float outward = distance(vGround, uC) / uR;
  #ifdef MOLTEN
    gl_FragColor = moltenPool(vGround, outward);
  #elif defined(FREEZING)
    gl_FragColor = freezingWater(vGround, outward);
  #else
    gl_FragColor = water(vGround, outward);
  #endif
  #include <tonemapping_fragment>
  #include <colorspace_fragment>
}`;
