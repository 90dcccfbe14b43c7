// The world beyond the border: its terrain, the props that stand on it, and its see-through.
import { Mesh } from 'three';
import { boundaryBoundsAt } from '../../../../game/arenas';
import { randomStream } from '../../../../game/core/rng';
import type { World } from '../../../../game/sim';
import { between, pickOne, shaded } from '../../../kit3d/geometry';
import { shadowLodOn } from '../../../kit3d/switches';
import { obstacleSpritePath, rimSpec } from '../looks';
import type { ArenaSite } from '../site';
import { groupedBy, type SpriteItem, spriteMesh } from '../sprites';
import { type BoundsAt, buildCliffTerrain, type CliffTerrain, rimDistance, rimFade } from './cliffs';
import { rimMaterial } from './rim-material';
import { rimGeometry } from './rim-mesh';
import { makeRimUniforms, RimSeeThrough } from './rim-see-through';

export interface Rim {
  cliff: CliffTerrain;
  seeThrough: RimSeeThrough;
}

/**
 * `count` is scaled by the look's density before use, and `tries` bounds the loop when few spots
 * qualify. The distances are measured from the play rectangle, and `lowest` is a terrain height.
 */
const PROPS = { seed: 77, count: 90, tries: 20000, nearest: 140, furthest: 1100, lowest: 30 };

export function buildRim(site: ArenaSite): Rim {
  const { state, look, quality } = site;
  const cliff = buildCliffTerrain(
    state.W,
    state.H,
    rimSpec(site.winter ? 'mirror' : look.id, site.kind),
    wavyBounds(state),
  );
  const uniforms = makeRimUniforms();
  const mesh = new Mesh(
    rimGeometry(state.W, state.H, cliff, quality),
    rimMaterial(site, cliff.frame, uniforms),
  );
  Object.assign(mesh, { name: 'rim', castShadow: true, receiveShadow: true, frustumCulled: false });
  mesh.position.y = 0.3;
  site.group.add(mesh);
  if (quality !== 'low' && shadowLodOn()) site.proxyJobs.push({ mesh });

  const style = { lean: 0.6, alphaTest: 0.45, tint: shaded(site.amb, 0.46), sway: 0.6 };
  // Grouping by picture lets one sprite mesh hold all props that share it.
  for (const [name, items] of groupedBy(placeProps(state, cliff), (item) => item.name)) {
    site.group.add(spriteMesh(site, obstacleSpritePath(name), items, style));
  }
  return { cliff, seeThrough: new RimSeeThrough(uniforms, cliff) };
}

/** Only compiled maps have a wavy border in the simulation. */
function wavyBounds({ W, H, mapId }: World): BoundsAt | undefined {
  // One object serves all calls, so a caller has to read the four numbers before asking again, as
  // `rimDistance` and `insetDistance` do by destructuring at once.
  const bounds = { loX: 0, hiX: W, loY: 0, hiY: H };
  return mapId ? (x, y) => boundaryBoundsAt(W, H, x, y, bounds) : undefined;
}

/** The camera's side stays free, and props thin out with distance. */
function placeProps({ W, H }: World, { frame, eff, terrain }: CliffTerrain) {
  // The fixed seed puts the props in the same places for the same arena. Each draw depends on
  // those before it, so adding, removing or reordering a draw moves all later props.
  const rng = randomStream(PROPS.seed);
  const forest = frame.dense >= 1;
  // A density of 1 counts as forest and gives 90 × 1.2 × 1.5 = 162 props; a density of 0 gives 63.
  const wanted = Math.round(PROPS.count * (0.7 + 0.5 * frame.dense) * (forest ? 1.5 : 1));
  const items: (SpriteItem & { name: string })[] = [];
  // Rejected spots use up tries as well, so the result may hold fewer props than wanted.
  for (let tries = 0; tries < PROPS.tries && items.length < wanted; tries++) {
    const x = between(rng, -PROPS.furthest, W + PROPS.furthest);
    const y = between(rng, -PROPS.furthest, H + PROPS.furthest);
    const { d, ny } = rimDistance(eff, x, y);
    // A fade below 0.45 means an outward y above about 0.15, which is the camera's side. The
    // random test comes last and is only drawn for spots that pass the others; in a forest, a spot
    // 340 away survives it with a chance of about 37%.
    if (
      d < PROPS.nearest ||
      d > PROPS.furthest ||
      rimFade(ny) < 0.45 ||
      rng() > Math.exp(-d / (forest ? 340 : 480))
    )
      continue;
    const z = terrain(x, y);
    // Keeps props out of the chasm and off low ground.
    if (z < PROPS.lowest) continue;
    const name = pickOne(rng, frame.props);
    // Only the random 260 grows with distance, up to 500, and with forest; 170 is the least width.
    items.push({
      x,
      y,
      z,
      name,
      w: 170 + 260 * rng() * (0.6 + 0.4 * Math.min(1, d / 500)) * (forest ? 1.15 : 1),
    });
  }
  return items;
}
