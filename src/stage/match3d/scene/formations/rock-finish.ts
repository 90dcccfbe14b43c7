// The per-pixel finish of formations: rock tones, stone cells, glowing cracks, bands and snow caps.
import { Color, Vector4 } from 'three';
import type { FormationStyle } from '../looks/types';

interface RockFinish {
  /** Dark and light end of the rock ramp, and how far it replaces the vertex colour. */
  lo: number;
  hi: number;
  k: number;
  /** How well saturated colours are protected from the finish. */
  gsat: number;
  /** Colour and strength of the light in the cracks. */
  crack: number;
  ce: number;
  /** The brightness range that is mapped onto the ramp. */
  l0: number;
  l1: number;
  /** Strength of cells and cracks; of the strata bands; of the snow cap. */
  det: number;
  stra: number;
  snow: number;
  /** Darkest colour allowed, as a share of `lo`. */
  floor: number;
}

/** The heist styles and those made of slabs have none. */
export const ROCK_FINISH: Partial<Record<FormationStyle, RockFinish>> = {
  mushroom: {
    lo: 0x141a3a,
    hi: 0x4a7a92,
    k: 0.8,
    gsat: 0.8,
    crack: 0x58b8ff,
    ce: 0.45,
    l0: 0.06,
    l1: 0.5,
    det: 1,
    stra: 0.9,
    snow: 0,
    floor: 0.6,
  },
  crystal: {
    lo: 0x5a78d8,
    hi: 0xcfe0ff,
    k: 0.3,
    gsat: 0.7,
    crack: 0x8ac4ff,
    ce: 0.3,
    l0: 0.2,
    l1: 0.9,
    det: 0.7,
    stra: 0.6,
    snow: 0,
    floor: 0.8,
  },
  gifts: {
    lo: 0x5a6a94,
    hi: 0xc8d8f4,
    k: 0,
    gsat: 1,
    crack: 0x7aa8ff,
    ce: 0.1,
    l0: 0.2,
    l1: 0.9,
    det: 0.2,
    stra: 0,
    snow: 1,
    floor: 0.8,
  },
};

export const WINTER_FINISH: RockFinish = {
  lo: 0x32405e,
  hi: 0x90a4c6,
  k: 0.88,
  gsat: 0,
  crack: 0x6ea0ff,
  ce: 0.22,
  l0: 0.06,
  l1: 0.65,
  det: 1,
  stra: 0.9,
  snow: 1,
  floor: 0.7,
};

export const FINISH_DECLARATIONS = 'uniform vec4 uRA, uRB, uRC, uRD, uRE;';

export function finishUniforms(finish: RockFinish) {
  const withColor = (hex: number, last: number) => {
    const { r, g, b } = new Color(hex);
    return { value: new Vector4(r, g, b, last) };
  };
  return {
    uRA: withColor(finish.lo, finish.k),
    uRB: withColor(finish.hi, finish.gsat),
    uRC: withColor(finish.crack, finish.ce),
    uRD: { value: new Vector4(finish.l0, finish.l1, finish.det, finish.snow) },
    uRE: { value: new Vector4(finish.stra, finish.floor, 0, 0) },
  };
}

/** Reads and writes `diffuseColor` and `crackLight`. A `clean` finish has no cracks. */
export function rockFinishSource(lite: boolean, clean: boolean): string {
  if (clean) return `{${RAMP}float seam = 0.0;${GROUND_AND_SNOW}}`;
  return `{${RAMP}${lite ? NOISE_CRACKS : STONE_CELLS + BANDS_AND_GRAIN}${GROUND_AND_SNOW}}`;
}

const RAMP = /* glsl */ `
vec3 P = vWorld;
vec3 facing = normalize(vWorldNormal);
vec3 rock = diffuseColor.rgb;
float brightest = max(rock.r, max(rock.g, rock.b));
float saturation = (brightest - min(rock.r, min(rock.g, rock.b))) / (brightest + 0.001);
float exposed = 1.0 - uRB.w * smoothstep(0.3, 0.55, saturation);
float detail = uRD.z * mix(0.4, 1.0, exposed);
float upward = smoothstep(0.25, 0.9, facing.y);
float blotch = solidNoise(0.035 * P);
float tone = clamp((dot(rock, vec3(0.299, 0.587, 0.114)) - uRD.x) / (uRD.y - uRD.x), 0.0, 1.0);
rock = mix(rock, mix(uRA.rgb, uRB.rgb, tone) * (0.9 + 0.2 * blotch), uRA.w * exposed);
rock *= mix(0.86, 1.06, upward);`;

const NOISE_CRACKS = /* glsl */ `
float crack = 1.0 - smoothstep(0.0, 0.07, 2.0 * abs(solidNoise(P * vec3(0.12, 0.16, 0.12)) - 0.5));
rock *= 1.0 - 0.45 * detail * crack;
crackLight = uRC.rgb * uRC.w * crack;
float seam = 0.3 * crack;`;

const STONE_CELLS = /* glsl */ `
vec2 warp = (vec2(solidNoise(0.07 * P), solidNoise(0.07 * P + 7.3)) - 0.5) * 1.6;
vec2 onWall = (abs(facing.x) > abs(facing.z) ? P.zy : P.xy) / vec2(26.0, 18.0);
vec2 place = warp + (upward > 0.55 ? P.xz / 26.0 : onWall);
float nearest = 8.0, second = 8.0, phase = 0.0;
for (int row = -1; row <= 1; row++) {
  for (int column = -1; column <= 1; column++) {
    vec2 cell = floor(place) + vec2(column, row);
    vec2 offset = fract(sin(vec2(dot(cell, vec2(127.1, 311.7)), dot(cell, vec2(269.5, 183.3)))) * 43758.5453);
    vec2 toCentre = cell + offset - place;
    float squared = dot(toCentre, toCentre);
    second = min(second, max(nearest, squared));
    if (squared < nearest) phase = fract(dot(offset, vec2(7.31, 3.17)));
    nearest = min(nearest, squared);
  }
}
float joint = sqrt(second) - sqrt(nearest);
float crack = 1.0 - smoothstep(0.0, 0.08, joint);
float crevice = 1.0 - smoothstep(0.0, 0.4, joint);
rock *= (1.0 + 0.3 * detail * (phase - 0.5)) * (1.0 - 0.3 * detail * crevice) * (1.0 - 0.5 * detail * crack);
crackLight = uRC.rgb * uRC.w * crack * (0.55 + 0.45 * blotch);
float seam = 0.3 * crack + 0.18 * crevice;`;

const BANDS_AND_GRAIN = /* glsl */ `
float wideBand = sin(0.5 * P.y + 5.0 * blotch + 2.0 * solidNoise(0.2 * P));
float thinBand = sin(1.9 * P.y + 4.0 * solidNoise(P * vec3(0.1, 0.3, 0.1)));
float banded = uRE.x * (1.0 - upward);
rock *= 1.0 - banded * (0.16 * smoothstep(0.35, 1.0, wideBand) + 0.07 * smoothstep(0.5, 1.0, thinBand));
rock = mix(rock, rock * vec3(1.1, 1.0, 0.88), 0.5 * banded * smoothstep(0.0, 0.8, -wideBand));
rock *= 0.96 + 0.08 * solidNoise(0.34 * P);
rock *= 1.0 - 0.25 * detail * smoothstep(0.1, 0.55, length(fwidth(facing)));
rock *= 1.0 + 0.08 * (1.0 - smoothstep(0.0, 0.2, abs(facing.y - 0.6)));`;

const GROUND_AND_SNOW = /* glsl */ `
rock *= mix(0.5, 1.0, smoothstep(0.0, 8.0, P.y)) * mix(0.88, 1.0, smoothstep(0.0, 30.0, P.y));
rock = max(rock, uRA.rgb * uRE.y);
if (uRD.w > 0.0) {
  float drift = 0.5 * (solidNoise(0.22 * P) - 0.5) + 0.12 * (solidNoise(0.9 * P) - 0.5);
  float cap = uRD.w * smoothstep(0.52, 0.86, facing.y + drift);
  vec3 snow = vec3(0.78, 0.86, 0.98) * (0.92 + 0.12 * solidNoise(0.7 * P)) * (1.0 - seam * detail);
  rock = mix(rock, snow, 0.9 * cap);
  crackLight *= 1.0 - cap;
}
diffuseColor.rgb = rock;`;
