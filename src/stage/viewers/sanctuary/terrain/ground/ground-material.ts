// The flat top of an island, painted per pixel from its place in the world: no texture art, no seams.
import { Color, type IUniform, MeshLambertMaterial, type Vector4 } from 'three';
import { islandCenter } from '../../../../../game/meta/sanctuary/islands';
import { glslFloat, patchInWorld } from '../../../../kit3d/shading/world-patch';
import { DEPTH_SCALE, type ViewUniforms } from '../../shared';
import type { IslandLook } from '../looks';
import { LOCK_TINT_GLSL } from '../shading/lock-tint';
import { MOONLIGHT_GLSL } from '../shading/night-sky';
import { noiseUniforms, TERRAIN_NOISE_GLSL } from '../shading/noise';
import { GROUND_STATE_GLSL, MEADOW_GLSL } from './meadow-shader';
import { PATTERN_GLSL, PATTERN_NAMES_GLSL, PATTERNS } from './pattern-shader';
import { POOL_GLSL } from './pool-shader';
import type { GroundSplat } from './splat';

/**
 * Sizes both the shader's array and the list that lookUniforms fills, so the two always agree.
 */
const FLOWER_KINDS = 4;

/**
 * The splat map is laid out on the unscaled map, so splatAt first undoes the depth scale. The last
 * two numbers of uSplatBox are factors to multiply by, not sizes.
 */
const UNIFORMS_GLSL = /* glsl */ `
uniform sampler2D uSplat;
uniform vec4 uSplatBox, uFoot;
uniform vec3 uGrassLo, uGrassHi, uGrassDry, uDirt, uSand, uWater, uGlow;
uniform vec3 uFlowers[${FLOWER_KINDS}];
uniform float uTime, uNight;
uniform int uPattern;
vec4 splatAt(vec2 at) {
  vec2 onMap = vec2(at.x, at.y / ${glslFloat(DEPTH_SCALE)});
  return texture2D(uSplat, (onMap - uSplatBox.xy) * uSplatBox.zw);
}`;

/**
 * The centre's y is depth on the map and needs DEPTH_SCALE to become world z. It is written into
 * every island's shader, so the sun falls off by distance from home alone: 620 units away, 37
 * percent is left.
 */
const HOME = islandCenter('earth');
/** Seen from far by day, home lies in a pool of warm sun. */
const HOME_SUN_GLSL = /* glsl */ `
vec3 sunOnHome(vec3 color) {
  vec2 away = (vWorld.xz - vec2(${glslFloat(HOME.x)}, ${glslFloat(HOME.y * DEPTH_SCALE)})) / 620.0;
  float sun = uOverview * (1.0 - uNight) * exp(-dot(away, away));
  return color * (1.0 + sun * vec3(0.26, 0.17, 0.0)) + sun * vec3(0.07, 0.045, 0.0);
}`;

/** The soft shade round a landmark's foot, without which it would float. */
const FOOT_GLSL = /* glsl */ `
float footShade() {
  vec2 away = (vWorld.xz - uFoot.xy) / max(uFoot.zw, 1.0);
  return 1.0 - 0.92 * uOverview * exp(-dot(away, away));
}`;

/**
 * The layers go on from the bottom up: earth, turf, flowers, pattern, pools. Earth is skipped
 * where turf covers it fully. The pixel size is taken before any branch, as derivatives are
 * undefined inside uneven ones; fine detail is whole up to 3 world units per pixel, half at 4.5
 * and gone at 6. In the overview a locked beach draws its turf in by up to 200.
 */
const PAINT_GLSL = /* glsl */ `
Ground paintGround(vec2 at) {
  Ground g;
  g.at = at;
  g.glow = 0.0;
  g.pixel = fwidth(at.x);
  g.detail = 1.0 - smoothstep(3.0, 6.0, g.pixel);
  g.splat = splatAt(at);
  g.wild = uLock * uOverview;
  g.turf = matDepth(g.splat) + lobes(at) - (uPattern == BEACH ? 200.0 * g.wild : 0.0);
  g.cover = above(0.0, g.turf, g.pixel, 0.6);
  // Bent, or the patches would show the lattice of the noise.
  vec2 bent = at + 34.0 * vec2(sNoise(0.021 * at), sNoise(0.021 * at + 40.0));
  g.broad = sFbm(0.0042 * bent);
  g.fine = sFbm(0.02 * bent.yx + 7.0);
  g.color = vec3(0.0);
  if (g.cover < 1.0) {
    layEarth(g);
    strewPebbles(g);
  }
  layTurf(g);
  sowFlowers(g, 1.0, 0.67, g.detail);
  // From far a bed of small flowers is nothing: few large ones stand for it.
  if (uOverview > 0.0 && (uPattern == PLAIN || uPattern == GROVE)) sowFlowers(g, 6.0, 0.52, uOverview);
  addPattern(g);
  float poolGlow;
  float wet = fillPools(g, poolGlow);
  g.glow = mix(g.glow, poolGlow, wet);
  return g;
}`;

export function groundMaterial(
  look: IslandLook,
  splat: GroundSplat,
  uniforms: ViewUniforms,
  uLock: IUniform<number>,
  foot: Vector4,
): MeshLambertMaterial {
  const material = new MeshLambertMaterial();
  // Disposing a material does not free its textures in three, so the splat texture is tied to this
  // one. It must not be shared with anything that outlives the material.
  material.addEventListener('dispose', () => splat.texture.dispose());
  // The head parts are joined in order because GLSL needs names declared before use, so the
  // painting comes last. The colour chunk declares `ground`, which the later emissive chunk reads
  // again; its moonlight uses the colour without the foot shade. Time, night, lock and overview
  // are passed as the caller's own uniform objects, so a new value there shows here without a
  // copy.
  return patchInWorld(material, {
    key: 'sanctuary-ground',
    uniforms: {
      ...lookUniforms(look),
      ...noiseUniforms(),
      ...splatUniforms(splat),
      uTime: uniforms.uTime,
      uNight: uniforms.uNight,
      uLock,
      uFoot: { value: foot },
      uOverview: uniforms.uOverview,
    },
    // Home grows in the overview, and its paint grows with it.
    vertex: 'vWorld = transformed;',
    head: [
      PATTERN_NAMES_GLSL,
      UNIFORMS_GLSL,
      TERRAIN_NOISE_GLSL,
      LOCK_TINT_GLSL,
      HOME_SUN_GLSL,
      FOOT_GLSL,
      MOONLIGHT_GLSL,
      GROUND_STATE_GLSL,
      MEADOW_GLSL,
      PATTERN_GLSL,
      POOL_GLSL,
      PAINT_GLSL,
    ].join('\n'),
    after: {
      color_fragment:
        'Ground ground = paintGround(vWorld.xz);\ndiffuseColor.rgb = ground.color * footShade();',
      emissivemap_fragment: 'totalEmissiveRadiance += uGlow * ground.glow + moonlight(ground.color);',
      colorspace_fragment: 'gl_FragColor.rgb = lockTint(sunOnHome(gl_FragColor.rgb));',
    },
  });
}

function splatUniforms({ texture, box }: GroundSplat): Record<string, IUniform> {
  return { uSplat: { value: texture }, uSplatBox: { value: box } };
}

function lookUniforms(look: IslandLook): Record<string, IUniform> {
  // The shader always expects four colours, so a shorter list repeats: three give the first,
  // second, third and first again. Colours beyond the fourth are not used.
  const flowers = Array.from(
    { length: FLOWER_KINDS },
    (_, kind) => new Color(look.flower[kind % look.flower.length]),
  );
  // The pattern travels as its place in PATTERNS, and the shader compares that number with names
  // such as BEACH, so list and names must keep the same order.
  return {
    uGrassLo: { value: new Color(look.grassLo) },
    uGrassHi: { value: new Color(look.grassHi) },
    uGrassDry: { value: new Color(look.grassDry) },
    uDirt: { value: new Color(look.dirt) },
    uSand: { value: new Color(look.sand) },
    uWater: { value: new Color(look.water) },
    uGlow: { value: new Color(look.glow) },
    uFlowers: { value: flowers },
    uPattern: { value: PATTERNS.indexOf(look.pattern) },
  };
}
