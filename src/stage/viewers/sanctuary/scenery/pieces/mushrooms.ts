// Mushrooms, small and as tall as a hut. In dark places their caps shine.
import { CircleGeometry, type Color, CylinderGeometry, SphereGeometry } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, TAU, times } from '../../../../../game/core/numbers';
import { placed, UPRIGHT } from '../../../../kit3d/props/mesh/space';
import { accentAt, blend, type PieceContext, raw, tone, WHITE } from './context';
import { onCircle } from './growth';

const RED_CAP = tone(0xd8362f);
const STEM = raw(0.95, 0.9, 0.78);
const SPOT = raw(1, 0.96, 0.88);

function mushrooms(context: PieceContext): void {
  const { rng, palette, theme } = context;
  // Both conditions count: in the void theme with a palette that doesn't glow, the caps stay red.
  const shines = palette.glow > 0 && theme === 'void';
  const cap = shines ? accentAt(palette, 0) : RED_CAP;
  // Three to five, the one in the middle included.
  const count = 3 + rng.i(0, 2);
  times(count, (index) => {
    // The full-sized one in the middle needs no draws. The others, between 0.55 and 0.85 of its
    // size, stand 0.22 to 0.42 away from it.
    if (index === 0) return smallMushroom(context, { x: 0, z: 0, size: 1, cap, shines });
    const angle = (index / count) * TAU + rng() * 0.8;
    const [x, , z] = onCircle(angle, 0.22 + rng() * 0.2);
    smallMushroom(context, { x, z, size: 0.55 + rng() * 0.3, cap, shines });
  });
}

interface SmallMushroom {
  x: number;
  z: number;
  size: number;
  cap: Color;
  shines: boolean;
}

function smallMushroom({ builder, rich }: PieceContext, { x, z, size, cap, shines }: SmallMushroom): void {
  const height = 0.34 * size;
  const stem = new CylinderGeometry(0.06 * size, 0.09 * size, height, 8);
  builder.add(stem, placed([x, height / 2, z]), ({ p }, colour) => {
    colour.copy(STEM).multiplyScalar(0.6 + 0.4 * clamp01(p.y / height));
    return 0;
  });
  // The upper half of a unit ball; `place` stretches it to the cap's width and height. At size 1
  // the cap begins at 0.34 and ends at about 0.53.
  const dome = new SphereGeometry(1, ...(rich ? ([14, 5] as const) : ([8, 3] as const)), 0, TAU, 0, TAU / 4);
  const place = placed([x, height, z], UPRIGHT, [0.3 * size, 0.186 * size, 0.3 * size]);
  builder.add(dome, place, ({ p, n }, colour) => {
    // The noise is read at the point's place in the piece, not on the cap, so neighbouring
    // mushrooms get different spots. Steep parts near the edge have none.
    const isSpot = n.y > 0.35 && fbm3(14 * p.x, 14 * p.y, 14 * p.z, 4, 1) > 0.7;
    if (isSpot) colour.copy(SPOT);
    else colour.copy(cap).multiplyScalar(0.7 + 0.35 * clamp01(n.y));
    // Spots shine more strongly than the cap around them. Without shine the whole cap gives 0.
    return shines ? (isSpot ? 0.9 : 0.5) : 0;
  });
}

const TALL = {
  shining: { cap: tone(0x6a30d0), spots: tone(0x7af0ff) },
  plainSpots: tone(0xfff4dc),
  stem: raw(0.92, 0.88, 0.8),
  gills: raw(0.86, 0.78, 0.66).multiplyScalar(0.6),
};

function bigMushroom(context: PieceContext): void {
  const { rng } = context;
  tallMushroom(context, 0, 0, 1);
  times(2, (index) => {
    // The first angle lies between 0 and 1, the second between 2.8 and 3.8, so the two small ones
    // never stand side by side.
    const [x, , z] = onCircle(index * 2.8 + rng(), 0.7 + rng() * 0.25);
    tallMushroom(context, x, z, 0.32 + rng() * 0.18);
  });
}

function tallMushroom({ builder, palette, theme }: PieceContext, x: number, z: number, size: number): void {
  // Goes by theme alone, whereas the small mushrooms also ask the palette for glow and stay dull
  // in bramble.
  const shines = theme === 'void' || theme === 'bramble';
  const { cap, spots } = shines ? TALL.shining : { cap: accentAt(palette, 1), spots: TALL.plainSpots };
  const height = 0.9 * size;
  const stem = new CylinderGeometry(0.1 * size, 0.17 * size, height, 10);
  builder.add(stem, placed([x, height / 2, z], [0.05, 0, 0.05]), ({ p }, colour) => {
    blend(colour, TALL.stem, palette.leaf[0], 0.15 * (1 - clamp01(p.y / height)));
    // Full brightness is reached at 0.6 of the stem's height, since 0.54 is 0.6 of 0.9.
    colour.multiplyScalar(0.55 + 0.45 * clamp01(p.y / (0.54 * size)));
    return shines ? 0.15 : 0;
  });
  const width = 0.78 * size;
  const dome = new SphereGeometry(1, 16, 6, 0, TAU, 0, TAU / 4);
  builder.add(dome, placed([x, height, z], UPRIGHT, [width, 0.43 * size, width]), ({ p, n }, colour) => {
    const isSpot = n.y > 0.2 && fbm3(7 * p.x, 7 * p.y, 7 * p.z, 6, 1) > 0.7;
    if (isSpot) colour.copy(spots);
    else blend(colour, cap, WHITE, 0.12 * clamp01(n.y)).multiplyScalar(0.7 + 0.4 * clamp01(n.y));
    return shines ? (isSpot ? 1 : 0.4) : 0;
  });
  // A quarter turn forward makes the disc face down, the reverse of lying lava. It closes the
  // hollow dome from below. Slightly raised and 3% narrower than the cap, it stays hidden behind
  // the cap's edge.
  const gills = placed([x, height + 0.005, z], [TAU / 4, 0, 0]);
  builder.add(new CircleGeometry(0.97 * width, 16), gills, (_, colour) => {
    colour.copy(TALL.gills);
    return 0;
  });
}

export const MUSHROOMS = { mushrooms, bigMushroom };
