// Grass, flowers and pebbles between the pieces, and faint patches that break up the lawn. Hidden from afar.
import {
  type BufferGeometry,
  DataTexture,
  Group,
  InstancedMesh,
  LinearFilter,
  type Material,
  MeshLambertMaterial,
  PlaneGeometry,
} from 'three';
import { smoothstep } from '../../../../game/core/numbers';
import { procPropMaterial } from '../../../kit3d/props/prop-material';
import type { SceneIsland } from '../../protocol/sanctuary';
import type { Tier, ViewUniforms } from '../shared';
import { COVER_KINDS, type CoverItem, type CoverKind, scatterCover } from './cover/scatter';
import { coverShapes } from './cover/shapes';
import { TIER_DENSITY } from './cover/tables';
import type { SceneryGround } from './ground';
import { pieceGeometry } from './piece-cache';
import { ISLAND_BIOME } from './themes';

interface CoverOptions {
  uTime: ViewUniforms['uTime'];
  sway: boolean;
  tier: Tier;
}

interface GroundCover {
  root: Group;
  dispose(): void;
}

/**
 * `side` is in pixels. `rim` is the share of the radius over which the disc fades out, so the
 * inner 0.55 is solid.
 */
const PATCH = { side: 32, rim: 0.45, opacity: 0.16 };
/** Too small to throw a shadow that anybody sees. */
const SHADOWLESS: ReadonlySet<CoverKind> = new Set<CoverKind>(['tufts', 'flowers']);

/**
 * Made for the first lawn and used by each later one. Disposing of a lawn leaves it alone, since a
 * material doesn't take its texture with it.
 */
let patchTexture: DataTexture | undefined;

/** Of all islands at once, or of one after the other: each looks the same either way. */
export function buildGroundCover(
  islands: readonly SceneIsland[],
  ground: SceneryGround,
  { uTime, sway, tier }: CoverOptions,
): GroundCover {
  const root = new Group();
  const material = procPropMaterial({ uTime, sway, drawn: true, thin: true });
  const patches: CoverItem[] = [];
  for (const island of islands) {
    const cover = scatterCover(island, ground, TIER_DENSITY[tier]);
    // Collected over all islands, so that the patches become one mesh, while the other kinds get
    // one per island.
    patches.push(...cover.patches);
    for (const kind of COVER_KINDS) {
      // A kind that doesn't grow here gets no mesh, instead of one with zero instances.
      if (cover[kind].length === 0) continue;
      const mesh = instances(coverGeometry(kind, island), material, cover[kind]);
      mesh.name = `${kind}:${island.id}`;
      mesh.castShadow = !SHADOWLESS.has(kind);
      mesh.receiveShadow = true;
      root.add(mesh);
    }
  }
  const lawn = patches.length > 0 ? lawnMesh(patches) : undefined;
  if (lawn) root.add(lawn);
  return { root, dispose: () => disposeCover(root, lawn) };
}

function coverGeometry(kind: CoverKind, { id }: SceneIsland): BufferGeometry {
  const { tuft, flower, pebble } = coverShapes();
  // There's no default: with strict type checks, a new kind of cover fails to compile until it has
  // a shape here.
  switch (kind) {
    case 'tufts':
      return tuft;
    case 'flowers':
      return flower;
    case 'stones':
      return pebble;
    case 'bushes':
      // The length of the id stands in for a random choice of 0, 1 or 2, so an island gets the
      // same one each time: fire has 4 letters and gets 1, water has 5 and gets 2.
      return pieceGeometry('bush', ISLAND_BIOME[id], id.length % 3, 2);
    case 'mushrooms':
      return pieceGeometry('mushrooms', ISLAND_BIOME[id], id.length % 3, 2);
  }
}

function instances<Look extends Material>(
  geometry: BufferGeometry,
  material: Look,
  items: readonly CoverItem[],
): InstancedMesh<BufferGeometry, Look> {
  const mesh = new InstancedMesh(geometry, material, items.length);
  items.forEach(({ place, colour }, index) => {
    mesh.setMatrixAt(index, place);
    mesh.setColorAt(index, colour);
  });
  // Has to come after the loop, as the sphere is worked out from the matrices. One that's too
  // small would make the whole mesh vanish while parts of it are still in view.
  mesh.computeBoundingSphere();
  return mesh;
}

function lawnMesh(patches: readonly CoverItem[]): InstancedMesh<BufferGeometry, MeshLambertMaterial> {
  patchTexture ??= makePatchTexture();
  // Patches may overlap, so they don't write depth: otherwise one could cut a piece out of another
  // instead of blending with it.
  const material = new MeshLambertMaterial({
    map: patchTexture,
    transparent: true,
    opacity: PATCH.opacity,
    depthWrite: false,
  });
  const mesh = instances(new PlaneGeometry(1, 1).rotateX(-Math.PI / 2), material, patches);
  mesh.name = 'lawn';
  return mesh;
}

/** A white disc with a soft rim. */
function makePatchTexture(): DataTexture {
  const { side, rim } = PATCH;
  // White throughout. The loop then changes only each fourth byte, the opacity.
  const pixels = new Uint8Array(side * side * 4).fill(255);
  for (let index = 0; index < side * side; index++) {
    const across = (index % side) + 0.5 - side / 2;
    const down = Math.floor(index / side) + 0.5 - side / 2;
    // Measured from the pixel's middle, with 1 at the edge of the disc. The corner pixel is at
    // 1.37 and gets 0, one at 0.775 is halfway down the rim and gets 128.
    const distance = Math.hypot(across, down) / (side / 2);
    pixels[index * 4 + 3] = Math.round(255 * smoothstep(0, rim, 1 - distance));
  }
  const texture = new DataTexture(pixels, side, side);
  // A data texture isn't smoothed by default, and 32 pixels spread over a patch would show as
  // squares.
  texture.magFilter = LinearFilter;
  texture.minFilter = LinearFilter;
  // Data textures are uploaded only once this is set.
  texture.needsUpdate = true;
  return texture;
}

/** Shapes are the page's, and stay. */
function disposeCover(root: Group, lawn: ReturnType<typeof lawnMesh> | undefined): void {
  // Frees what belongs to each instance, the lawn's included, but neither geometry nor material.
  // The lawn's plane and material were made for it alone, so they go separately below.
  for (const mesh of root.children) if (mesh instanceof InstancedMesh) mesh.dispose();
  lawn?.geometry.dispose();
  lawn?.material.dispose();
  root.removeFromParent();
}
