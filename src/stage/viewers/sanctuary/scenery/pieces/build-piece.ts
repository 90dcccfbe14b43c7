// Builds one piece of scenery as a coloured mesh that stands on the origin.
import { BufferAttribute, BufferGeometry } from 'three';
import { MeshBuilder } from '../../../../kit3d/props/mesh/mesh-builder';
import { seededRng } from '../../../../kit3d/props/mesh/prop-random';
import type { SceneryKind } from '../catalogue';
import type { Theme } from '../themes';
import { BUILDINGS } from './buildings';
import { CARPENTRY } from './carpentry';
import { type PieceBuilder, paletteOf, RICH_DENSITY } from './context';
import { CRYSTALS } from './crystals';
import { LAVA } from './lava';
import { MUSHROOMS } from './mushrooms';
import { PLANTS } from './plants';
import { ROCKS } from './rocks';
import { SHORE } from './shore';
import { STANDING_STONES } from './standing-stones';
import { STRANGE_TREES } from './strange-trees';
import { TREES } from './trees';
import { WATER } from './water';
import { WOOD } from './wood';

/**
 * The `Record` type makes the compiler ask for a builder for each kind. If two groups used the
 * same name, the later one would win.
 */
const BUILDERS: Record<SceneryKind, PieceBuilder> = {
  ...TREES,
  ...STRANGE_TREES,
  ...PLANTS,
  ...MUSHROOMS,
  ...WOOD,
  ...ROCKS,
  ...STANDING_STONES,
  ...CRYSTALS,
  ...LAVA,
  ...WATER,
  ...SHORE,
  ...CARPENTRY,
  ...BUILDINGS,
};

/** The caller owns the geometry: position, normal, color, aGlow and aSway. `density` is 1, or 0.5 for less detail. */
export function buildSceneryPiece(
  kind: SceneryKind,
  theme: Theme,
  variant: number,
  density: number,
): BufferGeometry {
  // Variant 2 of `oak` gives 2 * 7919 + 3 * 131 = 16231. Changing either factor reshapes the
  // pieces that draw on the rng.
  return buildPiece(BUILDERS[kind], theme, density, variant * 7919 + kind.length * 131);
}

export function buildPiece(build: PieceBuilder, theme: Theme, density: number, seed = 0): BufferGeometry {
  const builder = new MeshBuilder();
  // Only the length of the theme's name counts, so `meadow` and `jungle` both add 6 * 17 + 5 = 107
  // and share their draws. Density is not part of the seed.
  const rng = seededRng(seed + theme.length * 17 + 5);
  build({ builder, rng, density, rich: density >= RICH_DENSITY, palette: paletteOf(theme), theme });
  return finishPiece(builder);
}

export function finishPiece(builder: MeshBuilder): BufferGeometry {
  const { P, N, C, G, S } = builder.finish();
  // Position, normal and colour take three numbers for each vertex, glow and sway one. No index is
  // set, so every three vertices in a row form a triangle.
  const geometry = new BufferGeometry()
    .setAttribute('position', new BufferAttribute(P, 3))
    .setAttribute('normal', new BufferAttribute(N, 3))
    .setAttribute('color', new BufferAttribute(C, 3))
    .setAttribute('aGlow', new BufferAttribute(G, 1))
    .setAttribute('aSway', new BufferAttribute(S, 1));
  // Done once here, while the geometry is fresh; three would otherwise work it out at the first
  // culling test.
  geometry.computeBoundingSphere();
  return geometry;
}
