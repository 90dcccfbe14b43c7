// Reads the brightness of the painted floor as height, and lights those slopes with the scene's sun.

import { Color, type DirectionalLight, Vector2, Vector3, Vector4 } from 'three';
import { sharedSwitch } from '../../../../base/platform/address';
import type { LookId } from '../../../../game/arenas/ids';
import { funFlags } from '../../../../game/core/flags';
import { own } from '../../../../game/core/own';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { floorHue, type MapTable } from '../../looks';
import { numberSwitch } from '../switches';
import { type FloorLayer, GROUND_NOISE_GLSL } from './floor-layer';

export interface FloorRelief extends FloorLayer {
  /** Every frame. */
  sync(sun: DirectionalLight): void;
}

interface ReliefLook {
  /** Height of white paint over black. */
  h: number;
  /** Shade in dark gaps between brighter shapes. */
  cav: number;
  /** Strength and cell size of the fine grain. */
  grain: number;
  /**
   * In map units; the shader gets its inverse, so 0 is not allowed.
   */
  cell: number;
  /** Strength and exponent of the sun's glint. */
  glint: number;
  pow: number;
}

/**
 * Rows are found by map id without a leading `duel_`, so a duel map shares the row of its
 * full-size counterpart.
 */
const RELIEF: MapTable<ReliefLook> = {
  canyons: { h: 16, cav: 1.1, grain: 1.6, cell: 7, glint: 0.05, pow: 40 },
  coliseum: { h: 16, cav: 1.1, grain: 1.5, cell: 6, glint: 0.05, pow: 40 },
  passes: { h: 15, cav: 1, grain: 1.5, cell: 7, glint: 0.06, pow: 40 },
  oasis: { h: 12, cav: 0.9, grain: 1.3, cell: 6, glint: 0.04, pow: 40 },
  commons: { h: 16, cav: 1.1, grain: 1.4, cell: 6, glint: 0.08, pow: 48 },
  bramble: { h: 14, cav: 1.2, grain: 1.4, cell: 6, glint: 0.08, pow: 48 },
  'heist-garden': { h: 14, cav: 1.2, grain: 1.4, cell: 6, glint: 0.08, pow: 48 },
  rubble: { h: 20, cav: 1.3, grain: 1.8, cell: 7, glint: 0.14, pow: 36 },
  hollow: { h: 14, cav: 1.2, grain: 1.2, cell: 6, glint: 0.16, pow: 44 },
  santa: { h: 4, cav: 0.7, grain: 0.3, cell: 5, glint: 0.14, pow: 90 },
  'heist-temple': { h: 16, cav: 1.1, grain: 1.4, cell: 6, glint: 0.06, pow: 44 },
  'heist-ring': { h: 16, cav: 1.1, grain: 1.4, cell: 6, glint: 0.08, pow: 44 },
};
const RELIEF_DEFAULT: ReliefLook = { h: 13, cav: 1, grain: 1.3, cell: 6, glint: 0.06, pow: 44 };
/** Nearly smooth: relief would show the texels of its edges as teeth, and any grain as a weave. */
const RELIEF_SNOW: ReliefLook = { h: 0.6, cav: 0.8, grain: 0, cell: 5, glint: 0.1, pow: 90 };
/**
 * For maps in winter dress whose floor is not snow already; it replaces the map's own row
 * altogether.
 */
const RELIEF_WINTER: ReliefLook = { h: 1.5, cav: 0.75, grain: 0.15, cell: 5, glint: 0.1, pow: 90 };

/**
 * The grain fades as a pixel comes to cover 0.9 to 2.6 units of ground, where it would only
 * flicker, and beyond that its noise is not computed at all. The two extra samples, 0.35 of a cell
 * aside, give its slope; `relit` divides by the same 0.35, so change both together.
 */
const GRAIN = /* glsl */ `
  nearness = 1.0 - smoothstep(0.9, 2.6, length(fwidth(vWorld.xz)));
  if (nearness > 0.0) {
    vec2 q = vWorld.xz * uRg.y;
    grain = vec3(reliefGrain(q), reliefGrain(q + vec2(0.35, 0.0)), reliefGrain(q + vec2(0.0, 0.35)));
  }`;

export function buildFloorRelief(mapId: LookId, tier: QualityTier, winter = false): FloorRelief | undefined {
  if (tier === 'low' || sharedSwitch('relief') === '0' || !funFlags.on('floorRelief3d')) return undefined;
  const look = reliefOf(mapId, winter);
  // Only the high tier pays for grain, and a look without any, such as plain snow, skips its text
  // too.
  const isGrainy = tier === 'high' && look.grain > 0;
  // Scales height, cavity, glint and grain. The glint's exponent and the cell size are shapes
  // rather than strengths and stay as they are.
  const k = numberSwitch('reliefk') ?? 1;
  const uniforms = {
    uRl: { value: new Vector4(look.h * k, look.cav * k, look.glint * k, look.pow) },
    uRg: { value: new Vector2(look.grain * k, 1 / look.cell) },
    uSun: { value: new Vector3(0.4, 0.8, 0.4) },
    uSunC: { value: new Color(0xffffff) },
  };
  // Two keys are enough, since the text varies only by the grain step; all numbers of a look
  // travel as uniforms. `apply` declares `reliefGlint`, which `emis` reads afterwards.
  return {
    key: isGrainy ? 'rh' : 'rm',
    uniforms,
    lib: reliefSource(isGrainy ? GRAIN : ''),
    apply: 'float reliefGlint;\npaint = relit(paint, reliefGlint);',
    emis: 'totalEmissiveRadiance += uSunC * reliefGlint;',
    sync(sun) {
      // Points from the ground to the sun, at unit length, as the dot products in `relit` expect.
      uniforms.uSun.value.subVectors(sun.position, sun.target.position).normalize();
      // An intensity of 3 leaves the colour as it is; from 6 upward the factor stays at 2, so a
      // strong sun cannot blow out the glint.
      uniforms.uSunC.value.copy(sun.color).multiplyScalar(Math.min(2, sun.intensity / 3));
    },
  };
}

function reliefOf(mapId: LookId, winter: boolean): ReliefLook {
  // Snow wins over both winter and the table, whatever row the map has there.
  if (floorHue(mapId).isSnow) return RELIEF_SNOW;
  return winter ? RELIEF_WINTER : (own(RELIEF, mapId.replace(/^duel_/, '')) ?? RELIEF_DEFAULT);
}

function reliefSource(grainStep: string): string {
  // Brightness differences to two neighbouring samples, divided by their distance in map units,
  // give the slope. Dividing `lit` by the sun's height makes flat ground come out at exactly 1
  // while `uSun.y` is at least 0.25, so relief leaves plain paint as bright as it was. Cavity
  // compares a point with a blurred mip level: 0.4 amid 0.5 at a strength of 1.1 gives 0.89. If
  // the grain step is empty, `grain` stays at 0.5 and `nearness` at 0, which cancels its slope and
  // its shade.
  return /* glsl */ `${GROUND_NOISE_GLSL}
uniform vec4 uRl; // height, cavity, glint strength, glint exponent
uniform vec2 uRg; // grain strength, 1 / cell
uniform vec3 uSun, uSunC;

float paintHeight(vec3 c) {
  return dot(c, vec3(0.2126, 0.7152, 0.0722));
}
float reliefGrain(vec2 q) {
  return 0.65 * groundNoise(q) + 0.35 * groundNoise(2.7 * q + 13.1);
}

vec3 relit(vec3 c, out float glint) {
  // Beyond the floor's edge the paint goes on as in a mirror. At the very edge the opposite one would show through.
  vec2 uv = clamp(1.0 - abs(1.0 - abs(vWorld.xz / uSize)), 0.006, 0.994);
  vec2 stride = 1.5 / vec2(textureSize(uPaint, 0));
  float here = paintHeight(c);
  float east = paintHeight(texture2D(uPaint, uv + vec2(stride.x, 0.0)).rgb);
  float north = paintHeight(texture2D(uPaint, uv - vec2(0.0, stride.y)).rgb);
  float around = paintHeight(texture2D(uPaint, uv, 3.0).rgb);

  float nearness = 0.0;
  vec3 grain = vec3(0.5);${grainStep}

  vec2 slope = vec2(east - here, here - north) * uRl.x / (stride * uSize);
  slope += (grain.yz - grain.x) * uRg.x * nearness * (0.4 + 0.8 * here) * uRg.y / 0.35;
  vec3 n = normalize(vec3(-slope.x, 1.0, -slope.y));
  float lit = clamp(dot(n, uSun) / max(uSun.y, 0.25), 0.55, 1.45);
  float cavity = clamp(1.0 - (around - here) * uRl.y, 0.72, 1.12);

  vec3 halfway = normalize(uSun + normalize(cameraPosition - vWorld));
  glint = pow(max(dot(n, halfway), 0.0), uRl.w) * uRl.z * (0.35 + 0.65 * smoothstep(0.45, 0.8, 0.6 * (grain.x + here)));

  // Lava and embers shine by themselves, so they stay flat.
  float brightest = max(c.r, max(c.g, c.b));
  float glowing = smoothstep(0.4, 0.7, brightest - min(c.r, min(c.g, c.b))) * smoothstep(0.45, 0.8, brightest);
  return c * mix(mix(1.0, lit, 0.75) * cavity * (1.0 + (grain.x - 0.5) * 0.06 * nearness), 1.0, glowing);
}`;
}
