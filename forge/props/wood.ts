// The dead wood that lies about in the regions: driftwood on the beach, and stumps that hold on by their roots.
import { lerp, TAU, times } from '../../src/game/core/numbers';
import { hexColor } from '../../src/stage/kit3d/geometry/colors';
import { curveTube } from '../../src/stage/kit3d/props/mesh/shapes';
import { around, catmullCurve, point } from '../../src/stage/kit3d/props/mesh/space';
import { type PropPalette, propPalette } from '../../src/stage/kit3d/props/paint/palette';
import { barkColour, logBarkColour } from '../../src/stage/kit3d/props/paint/plants';
import type { PropBuildContext } from '../../src/stage/kit3d/props/recipes/context';
import { logPiece } from '../../src/stage/kit3d/props/recipes/wood';

/** Washed by the sea and dried by the sun. */
const BLEACHED: PropPalette = {
  ...propPalette('desert'),
  style: 'bare',
  bark: hexColor(0xdcc6a0),
  barkLo: hexColor(0x96744e),
  barkHi: hexColor(0xfcf0d6),
  cover: hexColor(0xefe3ca),
};
const WARM: PropPalette = {
  ...propPalette('meadow'),
  style: 'bare',
  bark: hexColor(0x94683e),
  barkLo: hexColor(0x6c4a30),
  barkHi: hexColor(0xc49a64),
  cover: hexColor(0x94683e),
};
/** What is left of a bough. */
const STUB = {
  line: [point(0.08, 0.2, 0), point(0.14, 0.3, 0.05), point(0.17, 0.36, 0.1)],
  radius: 0.05,
  tip: 0.7,
};
const ROOTS = { count: 6, radius: 0.13, tip: 0.4 };

export const DRIFTWOOD = { recipe: driftwood, palette: BLEACHED };
export const ROOTED_STUMP = { recipe: rootedStump, palette: WARM };

function driftwood(context: PropBuildContext): void {
  const { builder, palette } = context;
  logPiece(context, { x: 0, y: 0.16, z: 0, r: 0.16, len: 0.98, yaw: 0.06 });
  const { geo } = curveTube(catmullCurve(STUB.line), 4, 8, (along) => STUB.radius * lerp(1, STUB.tip, along));
  builder.add(geo, undefined, barkColour(palette, 1));
}

/** Its roots are short and dive into the ground. */
function rootedStump(context: PropBuildContext): void {
  const { builder, palette, rng } = context;
  const { count, radius, tip } = ROOTS;
  logPiece(context, { x: 0, y: 0.2, z: 0, r: 0.32, len: 0.5, yaw: 0, tiltZ: Math.PI / 2 });
  times(count, (root) => {
    const angle = (root / count) * TAU + rng.off(0.25);
    const line = [around(angle, 0.24, 0.14), around(angle, 0.36, 0.04), around(angle, 0.5, -0.09)];
    const { geo } = curveTube(catmullCurve(line), 5, 8, (along) => radius * lerp(1, tip, along));
    builder.add(geo, undefined, logBarkColour(palette, root));
  });
}
