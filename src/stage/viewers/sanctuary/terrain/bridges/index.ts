// Bridges of planks and rope between the islands: whole where both are owned, broken in the middle where one is not.
// All of them together are four draws.

import {
  BufferGeometry,
  Color,
  Float32BufferAttribute,
  Group,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshLambertMaterial,
} from 'three';
import { setFields } from '../../../../../game/core/records';
import { mergeAll } from '../../../../kit3d/geometry';
import { patchInWorld } from '../../../../kit3d/shading/world-patch';
import type { SceneBridge } from '../../../protocol/sanctuary';
import { eachInTurns } from '../../../runtime/turns';
import type { IslandRing, ViewUniforms } from '../../shared';
import { MOONLIGHT_GLSL } from '../shading/night-sky';
import { patchMoved } from '../shading/tied';
import { boldBridge, boldTimbers, missingPlanks } from './bold';
import { DeckLine } from './deck-line';
import {
  type DeckUniforms,
  HUNG_GLSL,
  hangBetween,
  hangInstances,
  hangVertices,
  newDeckUniforms,
} from './hung';
import { buildMarkers } from './markers';
import { bridgeRopes } from './ropes';
import { bridgeShadowMaterial, bridgeShadows } from './shadows';
import { bridgeTimbers, type Timber } from './timbers';

/**
 * The timbers of all bridges end up in one instanced mesh, so each one carries the line it belongs
 * to. Without it nothing could tell which deck an instance has to hang from.
 */
type HungTimber = Timber & { line: DeckLine };

/** Of a piece of wood whose sides are 1: how much its upper edges are rounded off. */
const BEVEL = { side: 0.07, top: 0.24 };
/** From this share of the overview on its bold bridges take the place of those that one sees near by. */
const BOLD_FROM = 0.4;
/** Of the bold parts of one bridge. */
const MOST_PARTS = 240;

/** All bridges of the scene. */
export class Bridges extends Group {
  private readonly near = new Group();
  private readonly bold: InstancedMesh;
  private readonly missing: InstancedMesh;

  /**
   * Near parts come later through `addNear`. Until `hang` has run once, near and bold parts are
   * both visible and the bold ones have no places yet, so call it before the first frame.
   */
  constructor(
    private readonly lines: readonly DeckLine[],
    private readonly decks: DeckUniforms,
    private readonly uniforms: ViewUniforms,
  ) {
    super();
    // Room is reserved for all bridges together: three of them get 720 places, and one bridge may
    // use more than 240 if another needs fewer.
    this.bold = new InstancedMesh(timberShape(), woodMaterial(uniforms, false), MOST_PARTS * lines.length);
    // `hang` rewrites the places of the instances, and three keeps the bounds it once worked out
    // for them. Culling by old bounds could hide bridges that are in view.
    setFields(this.bold, { castShadow: true, frustumCulled: false });
    // Whether its parts have colours is settled when it is first compiled.
    this.bold.setColorAt(0, new Color());
    this.missing = new InstancedMesh(timberShape(), ghostMaterial(uniforms), MOST_PARTS * lines.length);
    this.missing.frustumCulled = false;
    this.missing.setColorAt(0, new Color());
    this.add(this.near, this.bold, this.missing);
  }

  addNear(...meshes: Mesh[]): void {
    this.near.add(...meshes);
  }

  /** At first, and whenever the islands have moved. */
  hang(): void {
    const { lines, near, bold, missing, uniforms } = this;
    const { uStands, uOverview } = uniforms;
    // Runs in both views, before the early return, because the shadows and markers hang by the
    // same deck uniforms and stay visible when the near parts are hidden.
    hangBetween(lines, this.decks, uStands.value);
    // One switch for all three, so that near and bold parts never show together. At exactly 0.4
    // the near ones still stand; at 0.41 the bold ones have replaced them.
    bold.visible = uOverview.value > BOLD_FROM;
    missing.visible = bold.visible;
    near.visible = !bold.visible;
    // Near by, the bold meshes keep whatever they held last. They are filled again only here, so a
    // change of the overview across the threshold needs another call.
    if (!bold.visible) return;
    // The wood of the bold parts has no hanging shader, so their places are worked out here for
    // the present stands and overview, and again at each call.
    const bridges = lines.map((line) => boldBridge(line, uStands.value, uOverview.value));
    setTimbers(bold, bridges.flatMap(boldTimbers));
    setTimbers(missing, bridges.flatMap(missingPlanks));
  }
}

/** In turns, since there are dozens of ropes and hundreds of planks. */
export async function buildBridges(
  bridges: readonly SceneBridge[],
  rings: ReadonlyMap<string, IslandRing>,
  uniforms: ViewUniforms,
): Promise<Bridges> {
  const lines = bridges.map((bridge, index) => new DeckLine(bridge, rings, index));
  const decks = newDeckUniforms(uniforms);
  const group = new Bridges(lines, decks, uniforms);
  // Without bridges there is nothing to merge, and the group stays empty but usable: `hang` then
  // works on empty lists.
  if (bridges.length === 0) return group;
  const broken = lines.filter(({ isWhole }) => !isWhole);
  const parts: { ropes: BufferGeometry[]; shadows: BufferGeometry[]; timbers: HungTimber[] } = {
    ropes: [],
    shadows: [],
    timbers: [],
  };
  await eachInTurns(lines, (line) => {
    // Each rope is tied to its line before the merge. Afterwards the vertices of all bridges lie
    // in one geometry, and their line could no longer be told.
    parts.ropes.push(...bridgeRopes(line).map((rope) => hangVertices(rope, line)));
    parts.shadows.push(...bridgeShadows(line).map((shadow) => hangVertices(shadow, line)));
    parts.timbers.push(...bridgeTimbers(line).map((timber) => ({ ...timber, line })));
  });
  // The ropes share one mesh and so carry their colours in the vertices, while timbers get theirs
  // per instance.
  const ropes = new Mesh(mergeAll(parts.ropes), hungMaterial(uniforms, decks, true));
  const shadows = new Mesh(mergeAll(parts.shadows), bridgeShadowMaterial(decks));
  // The shader moves the vertices away from where the geometry has them, so bounds taken from the
  // geometry would not fit what is drawn.
  for (const mesh of [ropes, shadows]) mesh.frustumCulled = false;
  ropes.castShadow = true;
  group.addNear(timberMesh(parts.timbers, uniforms, decks), ropes);
  // Straight into the group and not among the near parts, so that the shadows, like the markers,
  // stay when the bold bridges take over.
  group.add(shadows);
  if (broken.length > 0) group.add(buildMarkers(broken, uniforms, decks));
  return group;
}

function woodMaterial(uniforms: ViewUniforms, vertexColors: boolean): MeshLambertMaterial {
  return patchInWorld(new MeshLambertMaterial({ vertexColors }), {
    key: 'sanctuary-wood',
    uniforms: { uNight: uniforms.uNight },
    head: `uniform float uNight;\n${MOONLIGHT_GLSL}`,
    after: { emissivemap_fragment: 'totalEmissiveRadiance += moonlight(diffuseColor.rgb);' },
  });
}

/** Of planks that nobody has laid yet. */
function ghostMaterial(uniforms: ViewUniforms): MeshLambertMaterial {
  return setFields(woodMaterial(uniforms, false), { transparent: true, opacity: 0.75 });
}

/**
 * `hung` gives the new place of a point, but the patch is handed a shift, hence the subtraction of
 * the point itself.
 */
function hungMaterial(
  uniforms: ViewUniforms,
  decks: DeckUniforms,
  vertexColors: boolean,
): MeshLambertMaterial {
  return patchMoved(woodMaterial(uniforms, vertexColors), {
    key: 'sanctuary-hung',
    uniforms: { ...decks },
    glsl: HUNG_GLSL,
    move: 'hung(onMap, point) - point',
  });
}

function timberMesh(
  timbers: readonly HungTimber[],
  uniforms: ViewUniforms,
  decks: DeckUniforms,
): InstancedMesh {
  // The ties on the shape and the matrices set below are matched by index alone. Both must come
  // from the same list in the same order, or planks would hang from a foreign bridge.
  const shape = hangInstances(timberShape(), timbers);
  const mesh = new InstancedMesh(shape, hungMaterial(uniforms, decks, false), timbers.length);
  setTimbers(mesh, timbers);
  return setFields(mesh, { castShadow: true, frustumCulled: false });
}

function setTimbers(mesh: InstancedMesh, timbers: readonly Timber[]): void {
  const matrix = new Matrix4();
  const tint = new Color();
  // Compared with the capacity and not with `mesh.count`, which an earlier call may have lowered.
  // Of 750 timbers for 720 places the last 30 are left out; a shorter list hides the instances
  // left over from before.
  mesh.count = Math.min(timbers.length, mesh.instanceMatrix.count);
  timbers.slice(0, mesh.count).forEach(({ at, turn, size, color }, index) => {
    mesh.setMatrixAt(index, matrix.compose(at, turn, size));
    mesh.setColorAt(index, tint.set(color));
  });
  mesh.instanceMatrix.needsUpdate = true;
  // The colours don't exist until the first `setColorAt`, so they may be missing after an empty
  // list.
  if (mesh.instanceColor) mesh.instanceColor.needsUpdate = true;
}

/** A block of size 1 with rounded upper edges and without the lower face, which nobody sees. */
function timberShape(): BufferGeometry {
  // Scaled to a plank 56 wide and 7 thick, the bevel takes about 3.9 off each side and 1.7 off the
  // height. It grows with the size and is not the same on all timbers.
  const rings = [
    { half: 0.5, y: -0.5 },
    { half: 0.5, y: 0.5 - BEVEL.top },
    { half: 0.5 - BEVEL.side, y: 0.5 },
  ];
  // In this order the triangles below face outwards. Turned round, they would be culled as back
  // faces.
  const corners = [
    [-1, -1],
    [-1, 1],
    [1, 1],
    [1, -1],
  ];
  const point = (ring: number, corner: number) => {
    // The last side asks for corner 4, which is corner 0 again.
    const [x, z] = corners[corner % 4];
    return [x * rings[ring].half, rings[ring].y, z * rings[ring].half];
  };
  const triangles: number[][] = [];
  for (let ring = 0; ring < 2; ring++) {
    for (let side = 0; side < 4; side++) {
      triangles.push(point(ring, side), point(ring, side + 1), point(ring + 1, side));
      triangles.push(point(ring, side + 1), point(ring + 1, side + 1), point(ring + 1, side));
    }
  }
  triangles.push(point(2, 0), point(2, 1), point(2, 2), point(2, 0), point(2, 2), point(2, 3));
  const shape = new BufferGeometry();
  // Without an index no two triangles share a vertex, so the computed normals stay flat and the
  // bevel keeps its crisp edges.
  shape.setAttribute('position', new Float32BufferAttribute(triangles.flat(), 3));
  shape.computeVertexNormals();
  return shape;
}
