// Loose stones: single ones, clusters, and the small rocks that other pieces stand among.
import type { Color } from 'three';
import { fbm3 } from '../../../../../game/core/noise';
import { clamp01, smoothstep, times } from '../../../../../game/core/numbers';
import { creaseNormals } from '../../../../kit3d/geometry';
import { grassBlade } from '../../../../kit3d/props/mesh/leaves';
import type { Colourer, SurfacePoint } from '../../../../kit3d/props/mesh/mesh-builder';
import { noisyRock } from '../../../../kit3d/props/mesh/shapes';
import { around, placed } from '../../../../kit3d/props/mesh/space';
import {
  accentAt,
  blend,
  DARK_LAVA,
  HOT_LAVA,
  type Palette,
  type PieceContext,
  unevenness,
  upward,
} from './context';

interface SmallRock {
  x: number;
  z: number;
  size: number;
  y?: number;
  /** Its height as a share of its width. */
  flatness?: number;
  cap?: Color;
  glow?: (at: SurfacePoint, colour: Color) => number;
}

/** Planes that meet at more than this keep their edge between them, which makes a stone of a ball. */
const EDGE_DEGREES = 24;
/** Stones as large as this show their facets. */
const FACETED = 0.14;
/** Bearing and size of those at the foot of a lone rock. */
const PEBBLES = [
  [0, 0.34],
  [0.55, 0.18],
  [3.4, 0.22],
] as const;

export function smallRock(context: PieceContext, rock: SmallRock): void {
  const { builder, rng, palette } = context;
  const { x, z, size, y = 0, flatness = 0.8, cap, glow } = rock;
  const detail = size >= FACETED ? 1 : 0;
  const shape = noisyRock(rng, { detail, cuts: 3, sy: flatness, rough: 0.9, size });
  builder.add(creaseNormals(shape, EDGE_DEGREES), placed([x, y, z], [0, rng.angle(), 0]), (at, colour) => {
    blend(colour, palette.rock[0], palette.rock[1], 0.2 + 0.45 * (1 - upward(at.n)))
      .multiplyScalar(0.7 + 0.35 * clamp01(at.n.y * 0.5 + 0.55))
      .multiplyScalar(unevenness(at.p, 5) * footShade(at.p.y - y, size));
    if (cap) colour.lerp(cap, clamp01(2.2 * at.n.y - 0.9) * 0.85);
    return glow?.(at, colour) ?? 0;
  });
}

/** Stones stand in the shade of their own foot, which seats them on the ground. */
function footShade(height: number, size: number): number {
  return 0.62 + 0.38 * clamp01(height / Math.max(0.08, 0.5 * size));
}

function rockCluster(context: PieceContext, count: number): void {
  const { builder, rng, rich } = context;
  times(count, (index) => {
    const isMain = index === 0;
    const angle = rng.angle();
    const distance = isMain ? 0 : 0.45 + rng() * 0.35;
    const size = isMain ? 0.62 : 0.28 + rng() * 0.2;
    const phase = rng() * 40;
    const shape = noisyRock(rng, {
      detail: isMain && rich ? 2 : 1,
      cuts: isMain && rich ? 11 : 4,
      sy: 0.8 + rng() * 0.35,
      rough: 0.9,
      size,
    });
    const spot = placed(around(angle, distance), [0, rng.angle(), 0]);
    builder.add(creaseNormals(shape, EDGE_DEGREES), spot, layeredStone(context, size, phase));
  });
}

/** A stone that stands alone has pebbles and a few blades of grass at its foot, which tell its size. */
function loneRock(context: PieceContext): void {
  rockCluster(context, 1);
  const { builder, rng, rich, palette, theme } = context;
  if (!rich) return;
  const side = rng.angle();
  for (const [turn, size] of PEBBLES) {
    const { x, z } = around(side + turn, 0.72);
    smallRock(context, { x, z, size, cap: palette.cap });
  }
  if (theme !== 'meadow' && theme !== 'jungle') return;
  const [dark, , light] = palette.leaf;
  times(10, (index) => {
    const angle = side + 1.6 + 0.16 * index;
    grassBlade(builder, {
      base: around(angle, 0.6),
      direction: around(angle),
      height: 0.22 + 0.2 * rng(),
      width: 0.09,
      lean: 0.16,
      colours: [dark, light],
    });
  });
}

function layeredStone({ palette, theme }: PieceContext, size: number, phase: number): Colourer {
  const veins = veinColours(theme, palette);
  return ({ p, n }, colour) => {
    const wave = 5 * fbm3(3 * p.x, 3 * p.y, 3 * p.z, 8, 2);
    const layer = 0.5 + 0.5 * Math.sin((11 * p.y) / Math.max(0.3, size) + wave + phase);
    blend(colour, palette.rock[0], palette.rock[1], 0.25 + 0.3 * layer + 0.4 * (1 - upward(n)))
      .multiplyScalar(0.66 + 0.4 * clamp01(n.y) + 0.22 * clamp01(-n.x))
      .multiplyScalar(unevenness(p, 5));
    if (palette.cap) {
      const patch = n.y + 0.5 * (fbm3(5 * p.x, 0, 5 * p.z, 11, 2) - 0.5);
      colour.lerp(palette.cap, smoothstep(0.62, 0.7, patch));
    }
    colour.multiplyScalar(footShade(p.y, size));
    if (!veins || n.y > 0.6 || fbm3(6 * p.x, 6 * p.y, 6 * p.z, 14, 2) < 0.64) return 0;
    colour.copy(veins[fbm3(9 * p.x, 9 * p.y, 9 * p.z, 2, 1) > 0.5 ? 0 : 1]);
    return 0.8;
  };
}

function veinColours(theme: PieceContext['theme'], palette: Palette): readonly Color[] | undefined {
  if (theme === 'ember') return [DARK_LAVA, HOT_LAVA];
  return theme === 'void' ? [accentAt(palette, 0), accentAt(palette, 1)] : undefined;
}

export const ROCKS = {
  rocks: (context: PieceContext) => rockCluster(context, 3 + context.rng.i(0, 2)),
  rock: loneRock,
};
