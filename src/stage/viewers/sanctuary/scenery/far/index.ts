// What each island is known by while the whole world is in view: one large figure in its own colours.
// Close by, it has sunk into the ground, and what really grows and stands there takes its place.
import { type BufferGeometry, Color, Group, InstancedMesh, Matrix4, Vector3, type Vector4 } from 'three';
import { clamp01, lerp } from '../../../../../game/core/numbers';
import { type ElementIsland, ISLAND_IDS, islandCenter } from '../../../../../game/meta/sanctuary/islands';
import { procPropMaterial } from '../../../../kit3d/props/prop-material';
import type { SceneIsland } from '../../../protocol/sanctuary';
import { eachInTurns } from '../../../runtime/turns';
import { DEPTH_SCALE, stoodAt, type ViewUniforms } from '../../shared';
import { buildPiece } from '../pieces/build-piece';
import type { PieceBuilder } from '../pieces/context';
import { ISLAND_BIOME } from '../themes';
import { glacierPeak, stormSpire, volcanoPeak } from './peaks';
import { gateOfClaws, oldestTree, ship, shipInPool } from './wonders';

/** Home is known by what the player has built there. */
const FIGURES: Record<ElementIsland, PieceBuilder> = {
  fire: volcanoPeak,
  water: ship,
  nature: oldestTree,
  storm: stormSpire,
  shadow: gateOfClaws,
  ice: glacierPeak,
};
/** Where nobody lives, the whole island is the ship's lagoon. */
const AMONG_BUILDINGS: Partial<Record<ElementIsland, PieceBuilder>> = { water: shipInPool };
/** In map pixels. On a bought island the figure stands further back, behind the player's buildings. */
const PLACE = { foreign: { size: 315, back: 20 }, owned: { size: 285, back: 130 } };
/** So much further from home than the island's middle, since the signs on the bridges hang before it. */
const AWAY = 1.1;
/** So far a figure steps aside, and back, where the bridge from home would end behind it. */
const CLEAR = { aside: 400, back: 150 };
const LITTLE_DETAIL = 0.5;
/** Where nobody lives: half as much as the ground there. What glows so strongly keeps its colours. */
const DULL = { grey: 0.08, pale: 0.11, haze: new Color(0.54, 0.73, 1), glowing: 0.15 };
/** How far the shade round a figure's foot reaches, in shares of its size. */
const SHADE_REACH = 1.1;
/** Without any height there would be no normals. */
const SUNK = 0.01;

const shapes = new Map<string, BufferGeometry>();

/** Builds the shapes, and pauses for the page's other work. Else the first landmarks build them at once. */
export function prepareLandmarks(islands: readonly SceneIsland[]): Promise<void> {
  return eachInTurns(islands, ({ id, owned }) => {
    if (id !== 'earth') shapeOf(id, owned);
  });
}

interface Figure {
  mesh: InstancedMesh;
  size: number;
  foot: Vector3;
  /** How its island stands. */
  stand: Vector3;
  /** On the ground round its foot. */
  shade: Vector4;
}

export class IslandLandmarks {
  readonly root = new Group();
  private readonly figures: Figure[] = [];
  /** Its middle, and how it stands. */
  private readonly home: { middle: Vector3; stand: Vector3 };

  constructor(
    islands: readonly SceneIsland[],
    { uTime, uGlowK, uStands, uFeet }: ViewUniforms,
    sway: boolean,
  ) {
    const material = procPropMaterial({ uTime, sway, glow: uGlowK, drawn: true });
    const home = islandCenter('earth');
    this.home = {
      middle: new Vector3(home.x, 0, home.y * DEPTH_SCALE),
      stand: uStands.value[ISLAND_IDS.indexOf('earth')],
    };
    for (const { id, owned } of islands) {
      if (id === 'earth') continue;
      const { size, back } = owned ? PLACE.owned : PLACE.foreign;
      const { x, y } = islandCenter(id);
      // Instanced, like all other scenery, it needs no shader of its own.
      const mesh = new InstancedMesh(shapeOf(id, owned), material, 1);
      mesh.setMatrixAt(0, new Matrix4().makeScale(size, size, size));
      const foot = new Vector3(lerp(home.x, x, AWAY), 0, (lerp(home.y, y, AWAY) - back) * DEPTH_SCALE);
      const place = ISLAND_IDS.indexOf(id);
      this.figures.push({ mesh, size, foot, stand: uStands.value[place], shade: uFeet.value[place] });
      mesh.castShadow = true;
      this.root.add(mesh);
    }
  }

  /**
   * `risen` is 1 in full height. Where the map is stretched, the figures stay as deep as they are wide. Seen from
   * flatter they are smaller, or they would hide home behind them.
   */
  show(risen: number, stretch: number): void {
    const shown = Math.min(1, stretch);
    this.root.visible = risen > 0;
    const home = stoodAt(this.home.stand, this.home.middle);
    for (const { mesh, size, foot, stand, shade } of this.figures) {
      const grown = 1 + stand.z;
      mesh.position.copy(stoodAt(stand, foot));
      const step = grown * risen * stepAside(mesh.position.clone().sub(home));
      mesh.position.x += CLEAR.aside * step;
      mesh.position.z -= CLEAR.back * Math.abs(step);
      mesh.scale.set(shown, shown * Math.max(SUNK, risen), shown / stretch).multiplyScalar(grown);
      const { x, z } = mesh.position;
      const reach = SHADE_REACH * size * shown;
      shade.set((x - stand.x) / grown, (z - stand.y) / grown, reach, reach / stretch);
    }
  }

  dispose(): void {
    this.root.removeFromParent();
    for (const { mesh } of this.figures) mesh.dispose();
  }
}

/** Which way, and how far, at this place seen from home: all the way where the bridge comes straight down the screen. */
function stepAside({ x, z }: Vector3): number {
  return z > 0 ? Math.sign(x) * clamp01(1 - Math.abs(x) / z) : 0;
}

function shapeOf(id: ElementIsland, isOwned: boolean): BufferGeometry {
  const key = `${id}|${isOwned}`;
  const known = shapes.get(key);
  if (known) return known;
  const figure = (isOwned && AMONG_BUILDINGS[id]) || FIGURES[id];
  const shape = buildPiece(figure, ISLAND_BIOME[id], LITTLE_DETAIL);
  if (!isOwned) dull(shape);
  shapes.set(key, shape);
  return shape;
}

/** Paler and greyer, but for what glows. */
function dull(shape: BufferGeometry): void {
  const [colours, glows] = [shape.getAttribute('color'), shape.getAttribute('aGlow')];
  const [colour, grey] = [new Color(), new Color()];
  for (let index = 0; index < colours.count; index++) {
    const share = 1 - clamp01(glows.getX(index) / DULL.glowing);
    colour.fromBufferAttribute(colours, index);
    const light = colour.r * 0.3 + colour.g * 0.59 + colour.b * 0.11;
    colour.lerp(grey.setScalar(light), share * DULL.grey).lerp(DULL.haze, share * DULL.pale);
    colours.setXYZ(index, colour.r, colour.g, colour.b);
  }
}
