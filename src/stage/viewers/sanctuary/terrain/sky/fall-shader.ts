// How falling water, lava, mist and rain look: a few flat tones in streaks that run down the sheet.
import { TERRAIN_NOISE_GLSL } from '../shading/noise';
import { TIED_GLSL } from '../shading/tied';

/** A shader knows a kind by its place in this list. */
export const FALL_KINDS = ['water', 'lava', 'meltwater', 'mist', 'rain'] as const;
/**
 * The list feeds both sides: falls.ts writes a kind's index into aFlow, and the fragment shader
 * gets a define with the same number, such as MELTWATER 2. Reordering it therefore keeps them in
 * step.
 */
export type FallKind = (typeof FALL_KINDS)[number];

/**
 * The third number of aFlow is half the width, so vFlow.x times vFlow.z measures world units from
 * the middle. Points tied to -1, as home's are, stay where they are.
 */
const VERTEX_GLSL = /* glsl */ `
${TIED_GLSL}
attribute vec4 aFlow;
attribute vec3 aColor;
varying vec4 vFlow;
varying vec3 vColor;
void main() {
  vFlow = aFlow;
  vColor = aColor;
  gl_Position = projectionMatrix * modelViewMatrix * vec4(tied(position), 1.0);
}`;

/**
 * The kind is rounded because interpolation may leave it just under a whole number. Streaks
 * subtract speed times uTime from the way down, so broad ones in water run 190 units a second. The
 * crest sits at 62 because the course bends down between about 54 and 68 units along. The sheet
 * ends near 357, where the last fade leaves some 4 percent of the alpha, so no hard edge shows.
 */
const FRAGMENT_GLSL = /* glsl */ `
varying vec4 vFlow;
varying vec3 vColor;
uniform float uTime, uNight;
uniform vec3 uTint;
${FALL_KINDS.map((name, index) => `#define ${name.toUpperCase()} ${index}`).join('\n')}
${TERRAIN_NOISE_GLSL}

// Long streaks: \`wide\` is how many world units they are apart, \`speed\` how many they run in a second.
float streaks(float wide, float speed, float shift) {
  return sNoise(vec2(vFlow.x * vFlow.z / wide + shift, (vFlow.y - speed * uTime) / (7.0 * wide)));
}

float band(float edge, float value) {
  return smoothstep(edge - 0.03, edge + 0.03, value);
}

void main() {
  int kind = int(vFlow.w + 0.5);
  float speed = kind == LAVA ? 34.0 : kind == MIST ? 40.0 : 190.0;
  float broad = streaks(11.0, speed, 0.0);
  float fine = streaks(5.0, 1.5 * speed, 40.0);
  float light = 0.6 * broad + 0.4 * fine;
  float rim = abs(vFlow.x) + 0.14 * (streaks(14.0, speed, 80.0) - 0.5);
  // It starts as a small round spring.
  rim = max(rim, length(vec2(vFlow.x, 1.0 - min(1.0, vFlow.y / vFlow.z))));
  // Where it bends over the edge it catches the sun.
  float crest = 1.0 - smoothstep(6.0, 16.0, abs(vFlow.y - 62.0));
  vec3 color;
  float alpha = 1.0;
  if (kind == LAVA) {
    color = mix(vec3(0.62, 0.1, 0.03), vec3(0.98, 0.36, 0.06), band(0.4, light));
    color = mix(color, vec3(1.0, 0.74, 0.2), band(0.58, light + 0.2 * crest));
    color = mix(color, vec3(0.4, 0.07, 0.04), band(0.86, rim));
  } else {
    color = mix(0.74 * vColor, vColor, band(0.38, light));
    color = mix(color, mix(vColor, vec3(1.0), 0.6), band(0.56, light));
    color = mix(color, vec3(1.0), max(0.85 * band(0.68, light), max(0.7 * crest, 0.75 * band(0.84, rim))));
    alpha = kind == MIST ? 0.35 + 0.5 * light : kind == MELTWATER ? 0.86 : 0.95;
    if (kind == RAIN) color += vec3(1.0, 0.9, 0.4) * 0.7 * pow(max(0.0, sin(2.2 * uTime + vFlow.x)), 9.0);
  }
  // On the turf it has darker banks.
  vec3 bank = kind == WATER ? vec3(0.5, 0.4, 0.33) : 0.62 * vColor;
  if (kind != LAVA) color = mix(color, bank, band(0.87, rim) * (1.0 - smoothstep(34.0, 44.0, vFlow.y)));
  alpha *= 1.0 - smoothstep(0.93, 0.98, rim);
  alpha *= (1.0 - smoothstep(250.0, 372.0, vFlow.y));
  // Lava shines by itself.
  vec3 shown = kind == LAVA ? color : color * mix(uTint, vec3(0.36, 0.46, 0.84), uNight);
  gl_FragColor = vec4(shown, alpha);
}`;

/**
 * Named as ShaderMaterial expects, so it can be spread into one. The material must add uTime,
 * uNight, uTint, uStands and the noise uniforms.
 */
export const FALL_SHADERS = { vertexShader: VERTEX_GLSL, fragmentShader: FRAGMENT_GLSL };
