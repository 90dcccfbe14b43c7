// The plain mound that plugs what the pieces of a kit leave open, so that no wall has a hole.
import { type BufferGeometry, Color, Float32BufferAttribute } from 'three';
import { TAU } from '../../../../game/core/numbers';
import { polar, skin } from './shaping';
import type { DressingKit, KitPiece } from './types';

const MOUND = { radius: 60, height: 70, sides: 12, topShade: 1.1 };
/**
 * From the ground up, the order in which the rings are skinned. The last ring is as high as the
 * apex, so the mound ends in a flat lid.
 */
const RINGS = [
  { y: 0, width: 1, shade: 0.3, jitter: 0.05 },
  { y: 9, width: 0.99, shade: 0.5, jitter: 0.05 },
  { y: 64.4, width: 0.84, shade: 0.78, jitter: 0.04 },
  { y: 70, width: 0.8, shade: 1.1, jitter: 0.03 },
];

/**
 * Returns the same kit if it already has a fill, so a second call changes nothing. Otherwise it
 * returns a copy with the mound appended and leaves the given kit alone. The colour comes from the
 * masses, or from whatever pieces there are if it has none.
 */
export function normalizeKit(kit: DressingKit): DressingKit {
  const { pieces } = kit;
  if (pieces.some(({ role }) => role === 'fill')) return kit;
  const masses = pieces.filter(({ role }) => role === 'mass');
  const geo = mound(meanColor(masses.length > 0 ? masses : pieces));
  return {
    ...kit,
    pieces: [...pieces, { name: 'fill', role: 'fill', geo, radius: MOUND.radius, height: MOUND.height }],
  };
}

/** Of the coarse level, so that the fine one need not be baked where it is not drawn. */
function meanColor(pieces: readonly KitPiece[]): Color {
  // The mean counts vertices, so a piece with more of them weighs more.
  const sum = new Color(0, 0, 0);
  const vertex = new Color();
  let count = 0;
  for (const piece of pieces) {
    const colors = (piece.geoLow ?? piece.geo).getAttribute('color');
    for (let index = 0; index < colors.count; index++) sum.add(vertex.fromBufferAttribute(colors, index));
    count += colors.count;
  }
  // The fixed colour avoids a division by zero when there are no vertices.
  return count > 0 ? sum.multiplyScalar(1 / count) : new Color(0.55, 0.5, 0.45);
}

function mound(color: Color): BufferGeometry {
  const rings = RINGS.map(({ y, width, jitter }) =>
    Array.from({ length: MOUND.sides }, (_, side) => {
      // A sine in place of a random stream gives the same mound on each call. Side 0 of the lowest
      // ring gets 0.95, a radius of 57.
      const uneven = 1 - jitter + 2 * jitter * Math.abs(Math.sin(12.9898 * side + y));
      return polar((side / MOUND.sides) * TAU, MOUND.radius * width * uneven, y);
    }),
  );
  // One shade per vertex, ring by ring and then the apex: 4 * 12 + 1 = 49. The order must match
  // that of `skin`.
  const shades = [
    ...RINGS.flatMap(({ shade }) => new Array<number>(MOUND.sides).fill(shade)),
    MOUND.topShade,
  ];
  // `clone` is needed because `multiplyScalar` changes the colour in place. Passing a length for
  // `aGlow` creates zeros, so the mound does not glow.
  const geometry = skin(rings, [0, MOUND.height, 0])
    .setAttribute(
      'color',
      new Float32BufferAttribute(
        shades.flatMap((shade) => color.clone().multiplyScalar(shade).toArray()),
        3,
      ),
    )
    .setAttribute('aGlow', new Float32BufferAttribute(shades.length, 1));
  geometry.computeVertexNormals();
  return geometry;
}
