// All that lies flat: the ground, the dusk beyond the border, the border's glow, clutter and pools.
import { AdditiveBlending, InstancedMesh, type Material, Mesh, MeshBasicMaterial, Object3D } from 'three';
import { groundArt } from '../../../base/ui/art/ground-art';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import type { Decoration, Obstacle } from '../../../game/meta/world/field';
import type { LiquidBuilder } from '../../kit3d/liquids';
import type { ExploreViewInit } from '../protocol/explore';
import {
  CLUTTER,
  decorationArt,
  decorationTurn,
  GROUND_TILE,
  obstacleArt,
  pulseAt,
  SIDE_IN_RADII,
} from '../protocol/explore-art';
import type { Terrace } from '../protocol/explore-cliff';
import { paintRelief, RELIEF_MARGIN, terracesIn } from '../protocol/explore-relief';
import { colorTexture } from '../runtime/canvas-texture';
import { FLAT_SQUARE, LAYERS, type StageSet } from './stage-set';
import { terraceSheets } from './terrace-sheets';

/** A rectangle on the ground by its middle. */
interface Patch {
  x: number;
  /**
   * Runs along the world's z axis; the height above the ground comes from the layer.
   */
  y: number;
  width: number;
  depth: number;
  /**
   * Radians about the upright axis, 0 if left out.
   */
  turn?: number;
}

/** A whole number of tiles either way from the origin, so that the tiles lie as they do on the walk's canvas. */
const GROUND_SIDE = 8 * GROUND_TILE;
const BORDER_WIDTH = 12;
const POND = { corners: 40, radii: 1.22 };

/**
 * The ground lies there at once in the region's plain colour, and its picture and relief follow
 * when the texture has loaded. Both are handed to the set as something to wait for.
 */
export function layGround(set: StageSet, { region, W, H, decos, obstacles, chests }: ExploreViewInit): void {
  const ground = new MeshBasicMaterial({ color: region.fill, toneMapped: false });
  lay(set, ground, [{ x: 0, y: 0, width: GROUND_SIDE, depth: GROUND_SIDE }], LAYERS.ground);
  const land = { id: region.id, W, H, obstacles, chests };
  // A clone made before the picture arrives, so the picture has to be given to both materials
  // later. Without a depth test, the render order alone decides what the raised land covers.
  const raised = setFields(ground.clone(), { depthTest: false });
  layTerraces(set, terracesIn(land), raised);
  const paved = set.texture(groundArt(region.id)).then((map) => {
    if (map) {
      map.repeat.setScalar(GROUND_SIDE / GROUND_TILE);
      // White lets the picture show untinted by the fill colour. A map added to a material already
      // in use changes its shader, hence needsUpdate.
      for (const paint of [ground, raised])
        setFields(paint, { map, needsUpdate: true }).color.setHex(0xffffff);
    }
    // Waits for the picture because the relief is painted from its image, but also runs if there
    // is none.
    layRelief(set, paintRelief(land, map?.image), W, H);
  });
  set.waitFor(paved);

  const veil = { transparent: true, depthWrite: false, toneMapped: false };
  const dusk = new MeshBasicMaterial({ ...veil, color: 0x060810, opacity: 0.55 });
  const glow = new MeshBasicMaterial({
    ...veil,
    color: region.color,
    opacity: 0.3,
    blending: AdditiveBlending,
  });
  lay(set, dusk, frameAround(W, H, 0, GROUND_SIDE / 2), LAYERS.outside);
  // Straddles the field's edge, 6 units inside and 6 outside.
  lay(set, glow, frameAround(W, H, -BORDER_WIDTH / 2, BORDER_WIDTH / 2), LAYERS.border);
  strewClutter(set, region.clutter, decos);
}

function layTerraces(set: StageSet, terraces: readonly Terrace[], material: Material): void {
  if (terraces.length === 0) return;
  const sheets = new Mesh(terraceSheets(terraces, GROUND_SIDE), material);
  sheets.renderOrder = LAYERS.terraces.order;
  set.scene.add(sheets);
}

function layRelief(set: StageSet, relief: HTMLCanvasElement | null, W: number, H: number): void {
  const pen = relief?.getContext('2d');
  if (!pen) return;
  const material = new MeshBasicMaterial({
    map: colorTexture(pen),
    transparent: true,
    depthWrite: false,
    toneMapped: false,
  });
  // The margin is added on both sides, so the sheet stays centred on the field while reaching
  // beyond it.
  const [width, depth] = [W, H].map((side) => side + 2 * RELIEF_MARGIN);
  lay(set, material, [{ x: W / 2, y: H / 2, width, depth }], LAYERS.relief);
}

/** Returns what lets the pools pulse. A living pond takes its picture's place once it is built. */
export function layPools(set: StageSet, pools: readonly Obstacle[], wantsLiquids: boolean): () => void {
  // Pools are laid one by one, as each needs an opacity and a visibility of its own.
  const decals = pools.map((pool) => {
    const side = SIDE_IN_RADII.obstacle * pool.r;
    const material = set.paint(obstacleArt(pool.kind), { depthWrite: false });
    return {
      pool,
      material,
      mesh: lay(set, material, [{ ...pool, width: side, depth: side }], LAYERS.decal),
    };
  });
  async function fillPonds(): Promise<void> {
    // Loaded on demand, so a view without pools, or one that wants no liquids, never fetches this
    // code.
    const { LiquidBuilder: Builder } = await import('../../kit3d/liquids');
    // Gets the set's own time object, so the ponds run on the same clock as the pulse below.
    const builder = new Builder({
      uTime: set.time,
      tier: 'medium',
      color: [0.1, 0.55, 0.75],
      biomeId: 'explore',
      winter: false,
      lit: false,
    });
    // Nothing is awaited in this loop, so no frame can fall between a pond's arrival and the
    // hiding of its picture.
    for (const { pool, mesh } of decals) {
      set.scene.add(pondOf(builder, pool));
      mesh.visible = false;
    }
  }
  if (wantsLiquids && pools.length > 0) set.waitFor(fillPonds());
  // Has to be called again for each frame, since it sets the opacity for the time at that moment.
  return () => {
    for (const { pool, material } of decals) material.opacity = pulseAt(set.time.value, pool.x, pool.y);
  };
}

function pondOf(builder: LiquidBuilder, { kind, x, y, r }: Obstacle): Mesh {
  // The corners go once round without repeating the first. For a radius of 50 they lie 61 from the
  // middle, and corner 10, a quarter turn on, is straight along y.
  const outline = Array.from({ length: POND.corners }, (_, corner) => {
    const angle = (corner / POND.corners) * TAU;
    return { x: x + Math.cos(angle) * POND.radii * r, y: y + Math.sin(angle) * POND.radii * r };
  });
  // Any kind but lava counts as water.
  const liquid = kind === 'lava' ? 'lava' : 'water';
  builder.material(liquid).toneMapped = false;
  // The number made from x and y depends on the place alone, so a pool at 100, 200 gets 2279 each
  // time the view is built.
  return builder.pond(
    liquid,
    outline,
    2100 + Math.round(0.37 * x + 0.71 * y),
    LAYERS.decal.height,
    LAYERS.decal.order,
  );
}

function strewClutter(set: StageSet, clutter: readonly string[], decos: readonly Decoration[]): void {
  // Decorations are gathered by picture, since one mesh can carry only one material.
  for (const path of clutter.map(obstacleArt)) {
    const patches = decos
      .filter((deco) => decorationArt(clutter, deco) === path)
      .map(({ x, y, r, seed }) => {
        const side = SIDE_IN_RADII.decoration * CLUTTER.share * r;
        // The sign is turned because a positive angle goes clockwise on a canvas, where y points
        // down, but anticlockwise about the world's upright axis seen from above.
        return { x, y, width: side, depth: side, turn: -decorationTurn(seed) };
      });
    lay(set, set.paint(path, { opacity: CLUTTER.opacity, depthWrite: false }), patches, LAYERS.decal);
  }
}

/** Four strips that do not overlap, from `near` to `far` outside the field. */
function frameAround(width: number, height: number, near: number, far: number): Patch[] {
  // The two strips along the width also take the corners. For a field of 100 by 60 from 0 to 10,
  // they are 120 wide at y -5 and 65, and the other two are 60 deep at x -5 and 105. A negative
  // `near` starts inside the field and shortens those two.
  const [out, thickness] = [(near + far) / 2, far - near];
  return [
    ...[-out, height + out].map((y) => ({ x: width / 2, y, width: width + 2 * far, depth: thickness })),
    ...[-out, width + out].map((x) => ({ x, y: height / 2, width: thickness, depth: height + 2 * near })),
  ];
}

/** However many the patches, they are one draw call. */
export function lay(
  set: StageSet,
  material: Material,
  patches: readonly Patch[],
  layer: { height: number; order: number },
): Mesh {
  const mesh = new InstancedMesh(FLAT_SQUARE, material, patches.length);
  // One helper serves all patches, because setMatrixAt copies the numbers out of its matrix.
  const placed = new Object3D();
  for (const [index, { x, y, width, depth, turn = 0 }] of patches.entries()) {
    placed.position.set(x, layer.height, y);
    placed.rotation.y = turn;
    placed.scale.set(width, 1, depth);
    // Has to follow the three settings above, or the matrix would still be that of the patch
    // before.
    placed.updateMatrix();
    mesh.setMatrixAt(index, placed.matrix);
  }
  // Flat things lie almost on one another, so the layer's order, not the order of the calls, says
  // which is drawn later.
  mesh.renderOrder = layer.order;
  set.scene.add(mesh);
  return mesh;
}
