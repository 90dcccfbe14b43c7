// Trees, rocks, crates and ruins as sprites with a shadow; the dressing may replace them by solid props.
import type { InstancedMesh } from 'three';
import { own } from '../../../../game/core/own';
import { attempt, report } from '../../../../game/core/report';
import type { ArenaObstacle } from '../../../../game/sim';
import {
  fitExploreProp,
  fitPropSize,
  loadProp3,
  propMaterial,
  propRecord,
  propYaw,
  seededYaw,
} from '../../../kit3d/props/catalog';
import { props3dOn } from '../../../kit3d/switches';
import { type ProcProps, procProps } from '../../dressing';
import { groupedBy, type SpriteItem } from '../../scenery/sprites';
import { lodForQuality, positionHash, yawSeedAt } from '../props/fitting';
import { buildPropInstances, litTint, procMaterial, solidProp } from '../props/instancing';
import { obstacleProcKind, obstacleSprite, type ProcKind, ruinPropKey } from '../props/obstacle-art';
import { type PropYard, standingOn } from './prop-yard';

const SPRITE_WIDTH_SCALE = {
  tree: 1.5,
  stump: 1.15,
  log: 1.2,
  cactus: 1.2,
  rock: 1.1,
  crate: 1.05,
  ruins: 1.15,
};
/**
 * Upper limits handed to the size fit, so that an obstacle with a wide radius doesn't become a
 * tower.
 */
const TALLEST = { obstacle: 130, column: 150 };

interface ProcBatch extends ProcKind {
  /**
   * Goes to the procedural builder together with kind and theme. Obstacles that agree in all three
   * share one geometry.
   */
  seed: number;
  obstacles: readonly ArenaObstacle[];
  tallest: number;
  /** Every copy is a little lighter or darker. */
  varied: boolean;
}

export function buildObstacleProps(yard: PropYard): void {
  const { state, kind } = yard.site;
  const uncovered = state.arena.obstacles.filter((obstacle) => !yard.covered.has(obstacle));
  const shadowed: ArenaObstacle[] = [];
  // One instanced mesh per picture, which is also the unit of replacement: its sprites are retired
  // together or not at all.
  for (const [path, obstacles] of groupedBy(uncovered, (obstacle) => obstacleSprite(kind, obstacle, state))) {
    if (!path) continue;
    const items = obstacles.map(spriteItem);
    const sprites = yard.sprites(path, items, { sway: path.includes('/tree.') ? 0.4 : 0 });
    // Without sprites there is neither a blob nor an attempt at a solid form.
    if (!sprites) continue;
    // Tracking comes before the replacements, since those retire this same mesh.
    yard.tall.track(sprites, items);
    shadowed.push(...obstacles);
    if (replaceByProcedural(yard, sprites, (mapTheme) => obstacleBatches(yard, path, obstacles, mapTheme)))
      continue;
    // Nobody waits for the loading, so the sprites stay up meanwhile, and errors have to be caught
    // here or they would go unhandled.
    replaceByRuinModel(yard, path, obstacles, sprites).catch((error) => report('arena.ruinModels', error));
  }
  // Blobs are laid once for all pictures and stay when solid props take over from the sprites.
  yard.blobs(shadowed, 2.3);
}

export function replaceByColumns(
  yard: PropYard,
  sprites: InstancedMesh,
  pillars: readonly ArenaObstacle[],
  seed: number,
): void {
  replaceByProcedural(yard, sprites, (theme) => [
    { kind: 'ruinColumn', theme, seed, obstacles: pillars, tallest: TALLEST.column, varied: false },
  ]);
}

function spriteItem(obstacle: ArenaObstacle): SpriteItem {
  // A tree of radius 20 becomes 2.6 * 20 * 1.5 = 78 wide; a kind without a factor counts as 1.
  return standingOn(obstacle, 2.6 * obstacle.r * (own(SPRITE_WIDTH_SCALE, obstacle.kind) ?? 1));
}

/** None when any of the obstacles has no procedural form. */
function obstacleBatches(
  { site }: PropYard,
  path: string,
  obstacles: readonly ArenaObstacle[],
  mapTheme: string,
): ProcBatch[] {
  const forms = obstacles.flatMap((obstacle) => {
    const form = obstacleProcKind(site.kind, obstacle, site.state, path, mapTheme);
    // The remainder limits the variants to a few: a hash of 7 gives seed 2. As the seed hangs on
    // the position, an obstacle keeps its shape when the scene is rebuilt.
    return form ? [{ ...form, obstacle, seed: (positionHash(obstacle) % 3) + 1 }] : [];
  });
  // Retiring hides the sprites of the whole picture, so an obstacle without a form would vanish if
  // the others were replaced.
  if (forms.length < obstacles.length) return [];
  // Members of a group agree in kind, theme and seed, so the first one can supply these for the
  // batch.
  return [...groupedBy(forms, ({ kind, theme, seed }) => `${kind}|${theme}|${seed}`).values()].map(
    (alike) => ({
      ...alike[0],
      obstacles: alike.map((form) => form.obstacle),
      tallest: TALLEST.obstacle,
      varied: true,
    }),
  );
}

/** All batches are built before any is shown, so a failure leaves the sprites as they were. */
function replaceByProcedural(
  yard: PropYard,
  sprites: InstancedMesh,
  batchesFor: (mapTheme: string) => ProcBatch[],
): boolean {
  const proc = procProps();
  if (!proc) return false;
  const built = attempt('arena.procProps', () =>
    batchesFor(proc.mapTheme(yard.site.mapId)).map((batch) => buildBatch(yard, proc, batch)),
  );
  // A failed build and an empty list both count as not replaced, which leaves the caller free to
  // try the ruin model.
  if (!built?.length) return false;
  for (const { mesh, items } of built) {
    yard.group.add(mesh);
    yard.tall.track(mesh, items);
  }
  // Only now, with the solid props in the scene, do the sprites go.
  yard.tall.retire(sprites);
  return true;
}

function buildBatch(
  { site, ambient }: PropYard,
  proc: ProcProps,
  { kind, theme, seed, obstacles, tallest, varied }: ProcBatch,
) {
  const prop = solidProp(site, proc, kind, theme, seed, lodForQuality(site.quality));
  const items = obstacles.map(({ x, y, r }) => {
    const scale = fitPropSize(prop, r, 1.1, tallest);
    // Runs from 0.94 to 1.06 and depends on the position alone, so the shade is the same on every
    // build.
    const shade = varied ? 0.94 + 0.12 * Math.abs(Math.sin(0.13 * x + 0.07 * y)) : 1;
    return {
      x,
      y,
      s: scale,
      shade,
      yaw: seededYaw(yawSeedAt({ x, y }), prop.yawFree),
      w: Math.max(2.2 * r, (prop.height * scale) / 0.9),
    };
  });
  // The items go back with the mesh because the tracking of tall things needs the width `w` as
  // well as the places.
  return {
    mesh: buildPropInstances(prop.geo, items, procMaterial(site, proc, false), litTint(ambient)),
    items,
  };
}

async function replaceByRuinModel(
  yard: PropYard,
  path: string,
  ruins: readonly ArenaObstacle[],
  sprites: InstancedMesh,
): Promise<void> {
  const { site } = yard;
  const key = ruinPropKey(path);
  const record = key && propRecord(key);
  // Also ends here for pictures that aren't ruins, as they yield no key and thus no record. All
  // this is checked before loading, so no model is fetched in vain.
  if (!record || site.quality === 'low' || !props3dOn()) return;
  const model = await loadProp3(key);
  // The scene may have been taken down during the load; a group without a parent is no longer
  // shown, so nothing is added to it.
  if (!model || !site.group.parent) return;
  const items = ruins.map((ruin) => ({
    x: ruin.x,
    y: ruin.y,
    s: fitExploreProp(key, ruin.r)?.s ?? 0,
    yaw: propYaw(key, yawSeedAt(ruin)),
  }));
  const mesh = buildPropInstances(
    model.geo,
    items,
    propMaterial(model, record, { tint: litTint(yard.ambient) }),
  );
  yard.group.add(mesh);
  // Tracked with the sprites' own measures, so the model counts as being as wide as the picture it
  // replaces.
  yard.tall.track(mesh, ruins.map(spriteItem));
  yard.tall.retire(sprites);
}
