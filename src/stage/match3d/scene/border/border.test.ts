// @vitest-environment happy-dom
import { Raycaster, Texture, Vector3 } from 'three';
import { expect, it, vi } from 'vitest';
import { boundaryPolygon } from '../../../../game/arenas';
import { clamp } from '../../../../game/core/numbers';
import { pointInPoly, pushedFrom, rectangleOutline, resamplePoly } from '../../../kit3d/geometry';
import { arenaOf, matchState } from '../testing/arena-fixture';

// Empty textures stand in for the image files, as only the geometry matters to the rays.
vi.mock('../../../kit3d/page/textures', () => ({ loadTexture: () => new Texture() }));

const CHEST = 30;
/** Toward the flattest match camera. */
const TO_CAMERA = new Vector3(0, Math.sin(0.95), Math.cos(0.95));
const DOWN = new Vector3(0, -1, 0);

it.each([
  ['passes', { mapId: 'passes' }],
  ['mirror', { mapId: 'mirror' }],
  ['region_moltencore', { arena: { W: 1200, H: 1200 } }],
] as const)('closes %s all round, and hides nobody who walks along its edge', (mapId, options) => {
  const state = matchState(options);
  const { W, H } = state;
  const centre = { x: W / 2, y: H / 2 };
  const border = arenaOf(state, mapId).group.getObjectsByProperty('name', 'border');
  // Tests against the border's meshes alone, so walls and props within the arena cannot count as
  // hits.
  const meets = (from: Vector3, direction: Vector3) =>
    new Raycaster(from, direction).intersectObjects(border).length > 0;
  const edge = state.mapId ? boundaryPolygon(W, H) : resamplePoly(rectangleOutline(centre, W / 2, H / 2), 90);
  for (const point of edge.filter((_, index) => index % 3 === 0)) {
    // One spot 24 inside the edge, where a fighter walks, and one 220 outside it, where there must
    // be land.
    const [walker, beyond] = [-24, 220].map((out) => pushedFrom(centre, point, out));
    const field = { x: clamp(walker.x, 1, W - 1), y: clamp(walker.y, 1, H - 1) };
    // Nobody can stand inside an obstacle, so a hidden spot there does not count. The clamp above
    // keeps the lookup within the field.
    const inWall = state.arena.obstacles.some(({ poly }) => poly && pointInPoly(field.x, field.y, poly));
    const hidden = !inWall && meets(new Vector3(walker.x, CHEST, walker.y), TO_CAMERA);
    // The point is on both sides of the comparison so that a failure shows where it happened.
    expect([point, hidden, meets(new Vector3(beyond.x, 900, beyond.y), DOWN)]).toEqual([point, false, true]);
  }
});
