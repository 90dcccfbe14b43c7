// In the snow the low sun draws a clear line between light and shade, on white caps and on leaves: by the pixel where
// fighters hide, and once for all in the colours of bushes that only stand around.
import { Color, Vector3 } from 'three';
import { lerp, smoothstep } from '../../../../game/core/numbers';
import type { FormationPart } from '../../../kit3d/geometry';
import { glslFloat } from '../../../kit3d/shading/world-patch';

const TOWARD = new Vector3(-0.54, 0.73, -0.42);
/** How white something is to count as snow. */
const SNOWY = [0.3, 0.5] as const;
/** How far a side has to face the sun, and how soft the line is. */
const SOFT = 0.015;
const LEAVES = { turn: 0.44, lit: new Color(1.6, 1.6, 1.6), shade: new Color(0.72, 0.8, 1.02) };
/** The sun is warm, and would turn snow to cream. On its round heaps the light fades over a wide belt, where a clear line would
 * cut them in two. */
const SNOW = { turn: 0.5, soft: 0.26, lit: new Color(0.99, 1.12, 1.3), shade: new Color(0.6, 0.68, 1) };

const vector = (numbers: readonly number[]) => `vec3(${numbers.map(glslFloat).join()})`;
const mixed = (one: Color, other: Color) =>
  `mix(${vector(one.toArray())}, ${vector(other.toArray())}, snowy)`;

export const LOW_SUN = {
  key: '|low-sun',
  after: {
    color_fragment: `float snowy = smoothstep(${SNOWY.map(glslFloat).join()}, min(diffuseColor.r, min(diffuseColor.g, diffuseColor.b)));
      float sunward = dot(normalize(vWorldNormal), ${vector(TOWARD.toArray())});
      float soft = mix(${glslFloat(SOFT)}, ${glslFloat(SNOW.soft)}, snowy);
      float sunlit = smoothstep(-soft, soft, sunward - mix(${glslFloat(LEAVES.turn)}, ${glslFloat(SNOW.turn)}, snowy));
      diffuseColor.rgb *= mix(${mixed(LEAVES.shade, SNOW.shade)}, ${mixed(LEAVES.lit, SNOW.lit)}, sunlit);`,
  },
};

/** Into the colours of a bush that stands as it will stay. */
export function bakeLowSun(part: FormationPart): void {
  const [colors, normals] = [part.getAttribute('color'), part.getAttribute('normal')];
  const [color, normal] = [new Color(), new Vector3()];
  for (let corner = 0; corner < colors.count; corner++) {
    color.fromBufferAttribute(colors, corner);
    const snowy = smoothstep(...SNOWY, Math.min(color.r, color.g, color.b));
    const sunward = normal.fromBufferAttribute(normals, corner).normalize().dot(TOWARD);
    const soft = lerp(SOFT, SNOW.soft, snowy);
    const sunlit = smoothstep(-soft, soft, sunward - lerp(LEAVES.turn, SNOW.turn, snowy));
    const lit = LEAVES.lit.clone().lerp(SNOW.lit, snowy);
    const shade = LEAVES.shade.clone().lerp(SNOW.shade, snowy);
    color.multiply(shade.lerp(lit, sunlit));
    colors.setXYZ(corner, color.r, color.g, color.b);
  }
}
