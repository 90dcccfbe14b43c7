// A six-sided basalt column with notched joints, a glowing foot and maybe a glowing seam up one edge.
import { type Color, Vector3 } from 'three';
import { sineHash } from '../../../../../game/core/noise';
import { clamp01, smoothstep, times } from '../../../../../game/core/numbers';
import { colorMix, shaded, vnoise3 } from '../../../../kit3d/geometry';
import type { Level } from '../shaping';
import type { Corner, Facets } from './facets';

/**
 * Builds a column as a stack of six-cornered rings and adds its walls and cap to a list of
 * triangles that the caller owns. The form becomes rings at rising heights, the rings become
 * placed and coloured corners, and neighbouring rings are joined before a pointed cap closes the
 * top; the foot stays open. Random numbers are drawn from the level in a fixed order, so moving a
 * draw reshapes the column.
 */
export interface ColumnForm {
  x?: number;
  z?: number;
  radius: number;
  height: number;
  /** Width at the top against the foot. */
  taper?: number;
  /** Where the top has moved to. */
  lean?: Vector3;
  /** Slope of the top along x and z. */
  tx?: number;
  tz?: number;
  baseGlow?: number;
  joints?: number;
  seam?: boolean;
  /** Height of the cap's point. */
  spike?: number;
}

interface Ring {
  y: number;
  width: number;
  glow: number;
  kind?: 'ground' | 'notch' | 'top';
}

export const BASALT = {
  dark: 0x26232d,
  light: 0x5a5362,
  ember: 0xff7a20,
  hot: 0xc2501a,
  darkEmber: 0x2a1410,
  ash: 0x8a6a58,
};

const SIDES = 6;

export function column(level: Level, facets: Facets, form: ColumnForm): void {
  const { x = 0, z = 0, height, lean = new Vector3() } = form;
  const rotation = level.rng() * 1.05;
  const tone = colorMix(BASALT.dark, BASALT.light, level.between(0.1, 0.9));
  const spokes = times(SIDES, () => level.between(0.93, 1.05));
  const rings = ringsOf(level, form);
  const seamSide = form.seam ? Math.floor(level.rng() * SIDES) : -1;
  const corners = rings.map((ring) =>
    spokes.map((spoke, side) =>
      litCorner(
        cornerPoint(form, ring, rotation + (side * Math.PI) / 3, spoke),
        ring,
        height,
        tone,
        side === seamSide,
      ),
    ),
  );

  const axis = new Vector3(x, height / 2, z);
  // Two triangles a side join a ring to the one above. At the high level a 126-high column has two
  // notches and so 10 rings, which makes 9 * 6 * 2 = 108 wall triangles.
  for (let ring = 0; ring < rings.length - 1; ring++) {
    for (let side = 0; side < SIDES; side++) {
      const shade = 0.88 + 0.24 * sineHash(0.1 * x + side, 0.1 * z + ring);
      const at = (up: number, over: number): Corner => {
        const corner = corners[ring + up][(side + over) % SIDES];
        return { ...corner, color: shaded(corner.color, shade) };
      };
      facets.tri(at(0, 0), at(0, 1), at(1, 0), axis);
      facets.tri(at(0, 1), at(1, 1), at(1, 0), axis);
    }
  }

  const apex = new Vector3(x, height + (form.spike ?? level.between(1, 3.5)), z).add(lean);
  const capTone = colorMix(shaded(tone, 1.12), BASALT.ash, 0.12 + 0.2 * vnoise3(0.1 * x, 1, 0.1 * z));
  corners[rings.length - 1].forEach(({ at }, side, top) => {
    const color = shaded(capTone, 0.94 + 0.12 * sineHash(side, x));
    facets.tri(
      { at, color },
      { at: top[(side + 1) % SIDES].at, color },
      { at: apex, color: shaded(color, 1.05) },
      axis,
    );
  });
}

function ringsOf(
  level: Level,
  { height, baseGlow = 1, joints = Number(height > 44) + Number(height > 95) }: ColumnForm,
): Ring[] {
  const band = Math.min(0.16 * height, 13);
  // The low level gets no notches. At height 100 with two joints the band is 13, so before jitter
  // they sit at 100 / 3.1 + 6.5 = 38.8 and at 71.
  const notches = times(level.byLevel(joints, 0), (joint): Ring[] => {
    const y = (height * (joint + 1 + level.plusMinus(0.15))) / (joints + 1.1) + band / 2;
    return [
      { y: y - 1.8, width: 1, glow: 0 },
      { y, width: 0.88, glow: 0, kind: 'notch' },
      { y: y + 1.6, width: 1, glow: 0 },
    ];
  });
  // Rings must be listed from foot to top, since walls join neighbours in list order. Below a
  // height of about 8.3 the shoulder is held 2 above the band instead of 5 below the top.
  return [
    { y: 0, width: 1.02, glow: baseGlow, kind: 'ground' },
    { y: band, width: 1, glow: 0.42 * baseGlow },
    ...notches.flat(),
    { y: Math.max(height - 5, band + 2), width: 0.99, glow: 0 },
    { y: height, width: 0.86, glow: 0, kind: 'top' },
  ];
}

function cornerPoint(form: ColumnForm, { y, width }: Ring, angle: number, spoke: number): Vector3 {
  const { x = 0, z = 0, radius, height, taper = 1, lean, tx = 0, tz = 0 } = form;
  const reach = radius * width * spoke * (1 + ((taper - 1) * y) / height);
  const [east, south] = [Math.cos(angle) * reach, Math.sin(angle) * reach];
  // The slope sets in within 6 of the top, so a 126-high column tilts its rings at 121 and 126
  // together while the shaft below stays level.
  const point = new Vector3(x + east, y + (y > height - 6 ? tx * east + tz * south : 0), z + south);
  // The lean is nothing at the foot and full at the top, where it has to meet the apex. Halfway up
  // it is 0.5 ** 1.4, about 0.38.
  return lean ? point.addScaledVector(lean, (y / height) ** 1.4) : point;
}

function litCorner(
  at: Vector3,
  { y, glow: ringGlow, kind }: Ring,
  height: number,
  tone: Color,
  onSeam: boolean,
): Corner {
  // The stronger glow wins, they do not add up. A seam starts at 0.85 and is gone at 0.6 of the
  // height.
  const glow = Math.max(ringGlow, onSeam ? 0.85 * (1 - clamp01(y / (0.6 * height))) : 0);
  const light = (0.4 + 0.6 * smoothstep(0, Math.min(46, 0.45 * height), y)) * (kind === 'notch' ? 0.38 : 1);
  const stone = shaded(tone, light * (0.9 + 0.2 * vnoise3(0.12 * at.x, 0.05 * at.y, 0.12 * at.z)));
  const dusted = colorMix(stone, BASALT.ash, kind === 'top' ? 0.12 : 0);
  return { at, glow, color: colorMix(dusted, kind === 'ground' ? BASALT.ember : BASALT.hot, 1.15 * glow) };
}
