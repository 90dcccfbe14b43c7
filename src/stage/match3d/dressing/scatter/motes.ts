// Dust, snow, fireflies and embers. They are still geometry in the ground layer; its shader moves them by the clock.

import { type IUniform, type MeshBasicMaterial, Vector2, type Vector3 } from 'three';
import { withFields } from '../../../../game/core/records';
import {
  between,
  type GroundPoint,
  hexColor,
  pickOne,
  plusMinus,
  type Random,
} from '../../../kit3d/geometry';
import type { MoteLayer } from '../../looks';
import { type GroundBuffer, type Motion, withAlpha } from './ground-buffer';

/**
 * The ground on which motes may start. A landmark's w is its size, to which the offsets of nearby
 * motes are scaled.
 */
interface MoteField {
  W: number;
  H: number;
  margin: number;
  landmarks: readonly (GroundPoint & { w: number })[];
}

export interface MoteUniforms {
  uTime: IUniform<number>;
  /** The player's fighter on the ground, and the radius within which motes fade; 0 fades none. */
  uHero: IUniform<Vector3>;
}

interface MotePlace extends GroundPoint {
  height: number;
}

/**
 * Only the modes that this side has to tell apart; the shader knows all of them by number.
 */
const MODE = { falling: 1, rising: 3, glint: 5 };
/**
 * Tips of a unit outline in circular order; `writeMote` joins each to the next.
 */
const DIAMOND = [
  [1, 0],
  [0, 1],
  [-1, 0],
  [0, -1],
];
/** A glint is so large that a diamond would be a smudge. */
const WAIST = 0.17;
/**
 * Eight corners, a tip and then a waist in turn: [1, 0] is followed by [0.17, 0.17], and [0, 1] by
 * [-0.17, 0.17].
 */
const STAR = DIAMOND.flatMap(([x, y]) => [
  [x, y],
  [WAIST * (x - y), WAIST * (x + y)],
]);

export function buildAmbientMotes(
  buffer: GroundBuffer,
  layer: MoteLayer,
  field: MoteField,
  rng: Random,
): void {
  const { landmarks } = field;
  // Capped by the landmarks there are, so a map without any puts all motes in the open and never
  // picks from an empty list.
  const atLandmarks = Math.min(layer.near ?? 0, landmarks.length);
  for (let mote = 0; mote < layer.n; mote++) {
    const place =
      mote < atLandmarks ? nearLandmark(field, rng, 0.4, 0.3, 1.2) : inTheOpen(field, rng, layer.mode);
    const size = between(rng, ...layer.r);
    // Two values share one number: mode 3 at speed 1.2 becomes 31.2. The shader rounds a tenth of
    // it back to the mode, so a speed has to stay below 5.
    const packed = layer.mode * 10 + between(rng, ...layer.sp);
    const rise = between(rng, ...layer.h);
    // The phase is drawn last. The order of the draws decides what a seed yields, so moving one
    // changes the whole layer.
    writeMote(buffer, DIAMOND, layer.col, layer.a, place, size, [rng(), packed, layer.amp, rise]);
  }
  for (let glint = 0; landmarks.length > 0 && glint < (layer.glint ?? 0); glint++) {
    const place = nearLandmark(field, rng, 0.3, 0.4, 1.1);
    const size = between(rng, 22, 32);
    const packed = MODE.glint * 10 + between(rng, 0.5, 1.5);
    // A lateral reach of 0 sends the star into the shader's glint branch, where it keeps its place
    // and only its brightness changes.
    writeMote(buffer, STAR, layer.col, 1, place, size, [rng(), packed, 0, 0]);
  }
}

/** `pulse` makes the whole layer breathe, the floor shapes too. */
export function patchMoteShader(
  material: MeshBasicMaterial,
  uniforms: MoteUniforms,
  wind: readonly [number, number],
  pulse: number,
): void {
  // One key for all patched materials, because they compile to the same text: wind and pulse
  // differ by uniform only. It also keeps them apart from plain basic materials.
  material.customProgramCacheKey = () => 'motes';
  material.onBeforeCompile = (shader) => {
    withFields(withFields(shader.uniforms, uniforms), {
      uWind: { value: new Vector2(...wind) },
      uAmp: { value: pulse },
    });
    // `$&` puts the matched text back. The move must follow `begin_vertex`, which declares
    // `transformed`, and so it acts before the projection.
    shader.vertexShader = shader.vertexShader
      .replace('void main() {', `${MOTION}\n$&`)
      .replace(
        '#include <begin_vertex>',
        '$&\nvFade = moveMote(transformed) * (1.0 + uAmp * sin(1.3 * uTime));',
      );
    shader.fragmentShader = shader.fragmentShader
      .replace('void main() {', 'varying float vFade;\n$&')
      .replace('#include <color_fragment>', '$&\ndiffuseColor.a *= vFade;');
  };
}

/**
 * This stands just before `main`, after the chunk that defines PI, PI2 and pow2. Floor shapes have
 * a motion of 0 and leave at the first line. A cycle lasts 12.5 units of t, and `shown` is 0 at
 * both its ends, which hides the jump back to the start; hovering has no such jump and sets its
 * own. With a clearing of 220, motes vanish within 143 of the hero and show in full from 220.
 */
const MOTION = /* glsl */ `
uniform float uTime, uAmp;
uniform vec2 uWind;
uniform vec3 uHero;
attribute vec4 aM; // phase, mode x 10 + speed, lateral reach, vertical reach
varying float vFade;

// Returns how much of the mote shows.
float moveMote(inout vec3 p) {
  if (aM.y <= 0.0) return 1.0;
  if (aM.z <= 0.0) return pow(max(0.0, 0.5 + 0.5 * sin(1.8 * (uTime * aM.y + PI2 * aM.x))), 6.0);

  float mode = floor(aM.y / 10.0 + 0.5);
  float t = uTime * (aM.y - 10.0 * mode) + PI2 * aM.x;
  float cycle = fract(0.08 * t);
  float shown = sin(PI * cycle);
  if (mode < 0.5) { // drifting
    p.xz += uWind * cycle * 560.0 + vec2(cos(t), sin(1.3 * t)) * 0.25 * aM.z;
    p.y += aM.w * (0.3 + 0.7 * sin(0.8 * t));
  } else if (mode < 1.5) { // falling
    p.xz += vec2(sin(0.7 * t), cos(0.5 * t)) * aM.z + uWind * cycle * 160.0;
    p.y += aM.w * (1.0 - cycle);
  } else if (mode < 2.5) { // hovering
    p.xz += vec2(sin(0.6 * t), cos(0.8 * t)) * aM.z;
    p.y += aM.w * (0.5 + 0.5 * sin(0.9 * t));
    shown = 0.2 + 0.8 * pow2(0.5 + 0.5 * sin(1.9 * t));
  } else if (mode < 3.5) { // rising
    p.xz += (vec2(sin(0.9 * t), cos(0.7 * t)) * aM.z + uWind * 140.0) * cycle;
    p.y += aM.w * cycle;
  } else { // swirling
    p.xz += vec2(cos(1.1 * t), sin(0.9 * t)) * aM.z + uWind * cycle * 300.0;
    p.y += aM.w * (0.5 + 0.5 * sin(1.3 * t));
  }
  return uHero.z > 0.0 ? shown * smoothstep(0.65 * uHero.z, uHero.z, distance(p.xz, uHero.xy)) : shown;
}`;

/** `spread`, `lowest` and `highest` are shares of the landmark's size. */
function nearLandmark(
  { landmarks }: MoteField,
  rng: Random,
  spread: number,
  lowest: number,
  highest: number,
): MotePlace {
  // The list must not be empty; both callers make sure of it.
  const { x, y, w } = pickOne(rng, landmarks);
  return {
    x: x + plusMinus(rng, spread * w),
    y: y + plusMinus(rng, spread * w),
    height: w * between(rng, lowest, highest),
  };
}

function inTheOpen({ W, H, margin }: MoteField, rng: Random, mode: number): MotePlace {
  // Falling and rising motes start near the floor, because the shader adds their whole vertical
  // reach on top: a reach of 100 spans heights 4 to 104.
  return {
    x: between(rng, margin, W - margin),
    y: between(rng, margin, H - margin),
    height: mode === MODE.falling || mode === MODE.rising ? 4 : between(rng, 14, 44),
  };
}

function writeMote(
  buffer: GroundBuffer,
  outline: readonly (readonly number[])[],
  color: number,
  alpha: number,
  place: MotePlace,
  size: number,
  motion: Motion,
): void {
  // The rim has alpha 0 and the centre the full value, so the colour fades outward without a
  // texture.
  const corners = outline.map(([east, south]) => ({
    x: place.x + east * size,
    y: place.y + south * size,
    alpha: 0,
  }));
  // A fan around the centre, closed by the modulo: 4 triangles for a diamond, 8 for a star. All
  // corners get the same motion, or the shader would tear the mote apart.
  corners.forEach((corner, index) => {
    buffer.triangle(
      hexColor(color),
      [withAlpha(place, alpha), corner, corners[(index + 1) % corners.length]],
      place.height,
      motion,
    );
  });
}
