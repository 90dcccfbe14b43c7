// Obstacles stand as pictures at first. Props take their place kind by kind: grown ones where that is switched on,
// ready-made ones for the rest. A kind that has neither keeps its picture.
import { type BufferGeometry, InstancedMesh, type Material, Object3D } from 'three';
import type { Obstacle, Spot } from '../../../game/meta/world/field';
import { fitExploreProp, loadProp3, propMaterial, propRecord, propYaw } from '../../kit3d/props/catalog';
import type { ExploreViewInit } from '../protocol/explore';
import { obstacleArt, SIDE_IN_RADII } from '../protocol/explore-art';
import { lay } from './ground';
import type { GrownGroup } from './grown-props';
import { inkRound, thinInkRound } from './ink';
import { readyMadeNameOf } from './prop-looks';
import { type Flat, LAYERS, type StageSet } from './stage-set';

/** In radii. */
const BLOB = { width: 3.08, depth: 2.42 };
/**
 * In radii too, and the same both ways: an obstacle of radius 10 gets a patch 26 across.
 */
const WATERLINE = 2.6;
/** Of the ready-made props. Round loose leaves, the line would tear. */
const CLOSED_SHAPES = ['rock', 'crystal'];
/** In world units. */
const INK_WIDTH = 0.9;

/**
 * Pictures, shadows and waterlines are there when this returns. The props follow later, and each
 * group removes the pictures that it replaces.
 */
export function standObstacles(
  set: StageSet,
  obstacles: readonly Obstacle[],
  init: ExploreViewInit,
  isWading: (spot: Spot) => boolean,
): void {
  // Holds the obstacles that still show a picture, keyed by the object itself. What is left after
  // growing is what the ready-made props are asked to fill.
  const sprites = new Map<Obstacle, Flat>();
  for (const obstacle of obstacles) {
    sprites.set(
      obstacle,
      set.sprite(obstacleArt(obstacle.kind), SIDE_IN_RADII.obstacle * obstacle.r, obstacle),
    );
  }
  // Whatever stands in water gets a waterline instead of a shadow. For a radius of 10 the shadow
  // is 30.8 by 24.2, its middle 2 further along y.
  const blobs = obstacles
    .filter((obstacle) => !isWading(obstacle))
    .map(({ x, y, r }) => ({ x, y: y + 0.2 * r, width: BLOB.width * r, depth: BLOB.depth * r }));
  lay(set, set.contactMaterial, blobs, LAYERS.shadow);
  const waterlines = obstacles
    .filter(isWading)
    .map(({ x, y, r }) => ({ x, y, width: WATERLINE * r, depth: WATERLINE * r }));
  lay(set, set.foamMaterial, waterlines, LAYERS.waterline);

  function replace({ geometry, material, places }: GrownGroup): void {
    const prop = instancesOf(geometry, material, places);
    set.scene.add(prop);
    // Needs at least one place. Both sources see to that: orders and kinds are each drawn from
    // obstacles that exist.
    const [{ obstacle: first, scale }] = places;
    // Geometry with the sway attribute needs a line that moves along with it. For the rest the
    // obstacle's kind decides, not the prop's name, so a `rock` shown as `mesa` is outlined too.
    // Dividing by the scale turns world units into the model's: 0.9 at scale 0.5 is 1.8. The first
    // obstacle's scale serves the whole group.
    if (geometry.hasAttribute('aSway')) set.scene.add(inkRound(prop, set.swayTime));
    else if (CLOSED_SHAPES.includes(first.kind)) set.scene.add(thinInkRound(prop, INK_WIDTH / scale));
    for (const { obstacle } of places) {
      sprites.get(obstacle)?.removeFromParent();
      // Without this, `placeProps` would count the obstacle as left over and stand a second prop
      // on it.
      sprites.delete(obstacle);
    }
  }

  async function placeProps(): Promise<void> {
    if (init.uses.grownProps) {
      // Imported here so that the growing code is loaded only when it is switched on. It must
      // finish before `left` is read below.
      const { growProps } = await import('./grown-props');
      await growProps(obstacles, init.region.id, set.swayTime, replace);
    }
    if (!init.uses.props) return;
    // A copy, since `replace` deletes from the map while other kinds are still loading.
    const left = [...sprites.keys()];
    const kinds = [...new Set(left.map(({ kind }) => kind))];
    const placeKind = async (kind: string) => {
      const group = await readyMade(
        readyMadeNameOf(kind, init.region.id),
        left.filter((obstacle) => obstacle.kind === kind),
      );
      if (group) replace(group);
    };
    // Kinds load side by side, and each is placed as soon as it arrives.
    await Promise.all(kinds.map(placeKind));
  }

  set.waitFor(placeProps());
}

async function readyMade(name: string, obstacles: readonly Obstacle[]): Promise<GrownGroup | undefined> {
  const record = propRecord(name);
  // The record is checked first, so a name without one, or one meant for another use, starts no
  // load.
  const prop = record?.use === 'explore' && (await loadProp3(name));
  if (!prop) return undefined;
  const places = obstacles.map((obstacle) => {
    const { x, y, r } = obstacle;
    // From 0.96 to 1.04, and fixed by the place: an obstacle at (0, 0) always gets 0.96.
    const variation = 0.96 + 0.08 * Math.abs(Math.sin(0.013 * x + 0.017 * y));
    return {
      obstacle,
      scale: (fitExploreProp(name, r)?.s ?? 0) * variation,
      yaw: propYaw(name, 0.37 * x + 0.71 * y),
    };
  });
  return { geometry: prop.geo, material: propMaterial(prop, record), places };
}

function instancesOf(
  geometry: BufferGeometry,
  material: Material,
  places: GrownGroup['places'],
): InstancedMesh {
  const mesh = new InstancedMesh(geometry, material, places.length);
  // One helper serves all places, because `setMatrixAt` copies the numbers out of its matrix.
  const placed = new Object3D();
  for (const [index, { obstacle, scale, yaw }] of places.entries()) {
    // The field's y is the scene's z; height is the scene's y.
    placed.position.set(obstacle.x, 0, obstacle.y);
    placed.rotation.y = yaw;
    placed.scale.setScalar(scale);
    // The helper is never in a scene, so nothing else would bring its matrix up to date.
    placed.updateMatrix();
    mesh.setMatrixAt(index, placed.matrix);
  }
  return mesh;
}
