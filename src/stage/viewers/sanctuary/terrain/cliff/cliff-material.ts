// Painted rock: by day it shows some of its own colour whatever the light, and it darkens towards the clouds.
import { Color, type IUniform, MeshLambertMaterial } from 'three';
import { patchInWorld } from '../../../../kit3d/shading/world-patch';
import type { ViewUniforms } from '../../shared';
import type { IslandLook } from '../looks';
import { LOCK_TINT_GLSL } from '../shading/lock-tint';
import { MOONLIGHT_GLSL } from '../shading/night-sky';

/**
 * Calm seams swing between 0.56 and 1 of their glow. With uFlickers they rest at 0.45 and flash up
 * to 1.95: the ninth power narrows each wave to a spike, and max keeps pow from a negative base,
 * which GLSL leaves undefined. The sinking factor is 1 down to -80, 0.8 at -250 and 0.6 from -420
 * on.
 */
const HEAD_GLSL = /* glsl */ `
varying vec2 vLight;
uniform vec3 uGlow;
uniform float uGlowAmount, uTime, uNight;
uniform bool uFlickers;
// Slow breathing, or the short bright flashes of a storm.
float seamPulse() {
  if (uFlickers) return 0.45 + 1.5 * pow(max(0.0, sin(2.2 * uTime + 0.016 * vWorld.y + 3.0 * vWorldNormal.x)), 9.0);
  return 0.78 + 0.22 * sin(1.1 * uTime + 0.03 * vWorld.y);
}
vec3 sinkIntoClouds(vec3 color) {
  color *= mix(0.6, 1.0, clamp((vWorld.y + 420.0) / 340.0, 0.0, 1.0));
  return color + vec3(0.05, 0.07, 0.1) * max(0.0, -normalize(vWorldNormal).y) * (1.0 - vLight.y);
}`;

/**
 * vLight carries the two numbers that CliffMesh stores per vertex, glow in x and shine in y. A
 * crystal with shine 0.5 adds between 0.3 and 0.55 of its own colour, day or night, while plain
 * rock adds a quarter by day and none of it at full night.
 */
const EMISSION_GLSL = /* glsl */ `
totalEmissiveRadiance += uGlow * vLight.x * uGlowAmount * seamPulse();
totalEmissiveRadiance += diffuseColor.rgb *
  (0.25 * (1.0 - uNight) + vLight.y * (0.85 + 0.25 * sin(1.7 * uTime + 0.05 * vWorld.y))) + moonlight(diffuseColor.rgb);`;

export function cliffMaterial(
  look: IslandLook,
  { uTime, uNight, uOverview }: ViewUniforms,
  uLock: IUniform<number>,
): MeshLambertMaterial {
  const material = new MeshLambertMaterial({ vertexColors: true });
  return patchInWorld(material, {
    key: 'sanctuary-cliff',
    uniforms: {
      uGlow: { value: new Color(look.glow) },
      uGlowAmount: { value: look.glowAmount },
      uFlickers: { value: look.pattern === 'slabs' },
      uTime,
      uNight,
      uLock,
      uOverview,
    },
    vertexHead: 'attribute vec2 aLight;\nvarying vec2 vLight;',
    vertex: 'vLight = aLight;',
    head: HEAD_GLSL + MOONLIGHT_GLSL + LOCK_TINT_GLSL,
    after: {
      emissivemap_fragment: EMISSION_GLSL,
      colorspace_fragment: 'gl_FragColor.rgb = lockTint(sinkIntoClouds(gl_FragColor.rgb));',
    },
  });
}
