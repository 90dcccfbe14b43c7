// Completes side A of a heist arena by its symmetry, so that both teams get the same ground.

import type { Point } from '../types';
import { orientPads } from './pads';
import type { HeistArena, HeistDef, HeistPillar, HeistWall, HeistWallRect, Rect } from './types';

/**
 * Corners become a centre with half extents, and `r` is the smaller of these: [100, 200, 160, 220]
 * gives centre (130, 210), `hw` 30, `hh` 10 and `r` 10.
 */
export function rectWall(rect: Rect, role: string): HeistWall {
  const [x0, y0, x1, y1] = rect;
  const hw = (x1 - x0) / 2;
  const hh = (y1 - y0) / 2;
  // Written as a negation so that NaN is refused too, along with corners in the wrong order.
  if (!(hw > 0 && hh > 0)) throw new Error(`heist-map: empty wall rect ${rect.join(',')}`);
  const r = Math.min(hw, hh);
  return {
    x: x0 + hw,
    y: y0 + hh,
    hw,
    hh,
    r,
    kind: 'wall',
    skinDrawn: true,
    heistRole: role,
    rect: [...rect],
  };
}

/** The ground that every heist arena has; the decor is left empty. */
export function buildGround(definition: HeistDef): HeistArena {
  const { W, H, vault, spawns, guard, shrine } = definition;
  const toSideB = <Piece extends Point>(piece: Piece) => mirrored(definition, piece);
  // Each piece is followed directly by its image, and the centre pieces come last. The final
  // spread copies them, so changing a coordinate in a built arena leaves the definition as it was.
  const bothSides = <Piece extends Point>(sideA: readonly Piece[] = [], centre: readonly Piece[] = []) =>
    [...sideA.flatMap((piece) => [piece, toSideB(piece)]), ...centre].map((piece) => ({ ...piece }));
  const byTeam = (sideA: readonly Point[]) => ({ A: bothSides([], sideA), B: sideA.map(toSideB) });

  const wallRects = wallRectsOf(definition);
  const walls = wallRects.map(({ rect, role }) => rectWall(rect, role));
  const pillars = bothSides(definition.pillars, definition.pillarsCenter).map(
    (pillar): HeistPillar => ({ ...pillar, kind: 'pillar', skinDrawn: true }),
  );
  const vaults: HeistArena['vaults'] = { A: { ...vault, team: 'A' }, B: { ...toSideB(vault), team: 'B' } };
  return {
    W,
    H,
    walls,
    cells: walls,
    wallRects,
    pillars,
    bushes: bothSides(definition.bushes, definition.bushesCenter),
    pads: orientPads({ W, H, walls, pillars, vaults }, bothSides(definition.pads, definition.padsCenter)),
    shrine: shrine && { ...shrine },
    vaults,
    spawns: byTeam(spawns),
    guardPosts: byTeam(guard),
    lanes: Object.fromEntries(
      Object.entries(definition.lanes).map(([name, half]) => [name, wholeLane(definition, half)]),
    ),
    decor: { statues: [], banners: [], braziers: [] },
  };
}

/**
 * With W 2000 and H 1000, (300, 200) goes to (1700, 800) under "rot" and to (1700, 200) otherwise.
 * Doing it twice gives the first point back.
 */
export function mirrored<Piece extends Point>({ W, H, sym }: HeistDef, piece: Piece): Piece {
  return { ...piece, x: W - piece.x, y: sym === 'rot' ? H - piece.y : piece.y };
}

/**
 * The image takes its low corner from the high one, or `rectWall` would throw: with W 2000, x from
 * 100 to 300 becomes 1700 to 1900.
 */
function wallRectsOf({ W, H, sym, walls, wallsCenter = [] }: HeistDef): HeistWallRect[] {
  const paired = walls.flatMap(({ r: [x0, y0, x1, y1], role }): HeistWallRect[] => [
    { rect: [x0, y0, x1, y1], role, side: 'A' },
    { rect: sym === 'rot' ? [W - x1, H - y1, W - x0, H - y0] : [W - x1, y0, W - x0, y1], role, side: 'B' },
  ]);
  return [...paired, ...wallsCenter.map(({ r, role }): HeistWallRect => ({ rect: [...r], role, side: 'C' }))];
}

/**
 * The far half is reversed so that the whole lane runs on from A's vault to B's. Three points
 * ending on the mirror axis give five.
 */
function wholeLane(definition: HeistDef, half: readonly Point[]): Point[] {
  // A left-to-right mirror leaves a point on the axis where it is, so its image would repeat it. A
  // half turn moves such a point unless it is the very centre.
  const isShared = (point: Point) => definition.sym !== 'rot' && Math.abs(point.x - definition.W / 2) <= 1;
  const farHalf = half.map((point) => mirrored(definition, point)).filter((point) => !isShared(point));
  return [...half.map((point) => ({ ...point })), ...farHalf.reverse()];
}
