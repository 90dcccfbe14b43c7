// What pours off the islands into the clouds: home's waterfalls, and on every other island its own element.
import {
  BufferGeometry,
  Color,
  DoubleSide,
  Float32BufferAttribute,
  Group,
  Mesh,
  ShaderMaterial,
  Vector3,
} from 'three';
import { lerp } from '../../../../../game/core/numbers';
import { own } from '../../../../../game/core/own';
import { setFields } from '../../../../../game/core/records';
import { randomStream } from '../../../../../game/core/rng';
import type { ElementIsland } from '../../../../../game/meta/sanctuary/islands';
import { colorMix, hexColor } from '../../../../kit3d/geometry';
import type { SceneFall } from '../../../protocol/sanctuary';
import { DEPTH_SCALE, type IslandRing, type RingPoint, type ViewUniforms } from '../../shared';
import { bridgeFree } from '../bridgeheads';
import { outwardNormals, ringLength } from '../ring';
import { noiseUniforms } from '../shading/noise';
import { type Tie, tieTo, UNTIED } from '../shading/tied';
import { FALL_KINDS, FALL_SHADERS, type FallKind } from './fall-shader';
import { type Puff, puffMesh } from './puffs';

interface Fall extends CoastPlace {
  tie: Tie;
  width: number;
  kind: FallKind;
  color: number;
}

interface CoastPlace {
  at: RingPoint;
  outward: RingPoint;
}

interface FallLook {
  kind: FallKind;
  count: number;
  color: number;
  width: number;
}

const ELEMENT_FALLS: Record<ElementIsland, FallLook> = {
  nature: { kind: 'water', count: 1, color: 0x9fe8c0, width: 46 },
  water: { kind: 'water', count: 2, color: 0x6fe8f0, width: 54 },
  fire: { kind: 'lava', count: 2, color: 0xff7a1c, width: 64 },
  ice: { kind: 'meltwater', count: 1, color: 0xcdf1ff, width: 46 },
  storm: { kind: 'rain', count: 1, color: 0xb6c8e8, width: 52 },
  shadow: { kind: 'mist', count: 1, color: 0xa878ff, width: 58 },
};
const HOME_FALL = { kind: 'water', color: 0x8fdcff, share: 0.7 } as const;
const HOME = 'earth';
const NARROWEST = 30;
/** How far out and how high, from the turf over the edge into the clouds. */
const COURSE = [
  [-40, 1.6],
  [14, 1.6],
  [27, -3],
  [34, -15],
  [38, -110],
  [40, -290],
] as const;
/** How far out the water leaves the turf. */
const EDGE = 34;
const SPLASH = { reach: 58, y: -262, look: { opacity: 0.85, speed: 0.12, order: 2 } };
const SPLASH_COLORS: Partial<Record<FallKind, number>> = { lava: 0xffc48c, mist: 0xd4b8ff };
/** Half the room that a bridge and a fall need side by side. */
const BRIDGE_ROOM = 95;
/** How squarely a coast must face the viewer to carry a fall, and what must do on a coast of bays. */
const FACING = [0.72, 0.5];

export function buildFalls(
  falls: readonly SceneFall[],
  rings: ReadonlyMap<string, IslandRing>,
  uniforms: ViewUniforms,
): Group {
  const all = placeFalls(falls, rings);
  const group = new Group();
  if (all.length === 0) return group;
  const sheets = new Mesh(sheetGeometry(all), sheetMaterial(uniforms));
  setFields(sheets, { renderOrder: 1, frustumCulled: false });
  return group.add(sheets, puffMesh(all.map(splash), SPLASH.look, uniforms));
}

/** `falls` are home's, as the map has them. */
export function placeFalls(falls: readonly SceneFall[], rings: ReadonlyMap<string, IslandRing>): Fall[] {
  return [...rings].flatMap(([id, ring]) => {
    const places = freeCoast(id, ring);
    if (id === HOME) return falls.flatMap((fall) => homeFall(fall, places));
    const placed = elementFalls(own(ELEMENT_FALLS, id), places, Math.floor(ringLength(ring)));
    return placed.map((fall) => ({ ...fall, tie: tieTo(id) }));
  });
}

/** Where it leaves the coast nearest to where the map has it. */
function homeFall({ x, y, w }: SceneFall, places: readonly CoastPlace[]): Fall[] {
  const distanceTo = ({ at, outward }: CoastPlace) =>
    Math.hypot(at.x + outward.x * EDGE - x, at.z + outward.z * EDGE - y * DEPTH_SCALE);
  const [nearest] = [...places].sort((one, other) => distanceTo(one) - distanceTo(other));
  const { kind, color, share } = HOME_FALL;
  return nearest ? [{ ...nearest, width: share * w, kind, color, tie: UNTIED }] : [];
}

/** Each near the middle of its share of the coast that faces the viewer. */
function elementFalls(
  look: FallLook | undefined,
  places: readonly CoastPlace[],
  seed: number,
): Omit<Fall, 'tie'>[] {
  if (!look) return [];
  const { count, kind, color, width } = look;
  const facing = (least: number) =>
    places.filter(({ outward }) => outward.z > least).sort((left, right) => left.at.x - right.at.x);
  const coast = FACING.map(facing).find((found) => found.length >= 2 * count) ?? facing(FACING[1]);
  if (coast.length === 0) return [];
  const random = randomStream(seed);
  return Array.from({ length: count }, (_, fall) => {
    const share = (fall + 0.5 + 0.5 * (random() - 0.5)) / count;
    const place = coast[Math.min(coast.length - 1, Math.floor(share * coast.length))];
    return { ...place, kind, color, width: width * (0.85 + 0.3 * random()) };
  });
}

/** Where water can run off without meeting a bridge. */
function freeCoast(id: string, ring: IslandRing): CoastPlace[] {
  const outward = outwardNormals(ring);
  const isFree = bridgeFree(id, BRIDGE_ROOM);
  return ring.map((at, index) => ({ at, outward: outward[index] })).filter(({ at }) => isFree(at));
}

function splash({ at, outward, width, kind, color, tie }: Fall): Puff {
  const size = Math.max(NARROWEST, width);
  return {
    tie,
    at: new Vector3(at.x + outward.x * SPLASH.reach, SPLASH.y, at.z + outward.z * SPLASH.reach),
    width: 3.2 * size,
    height: 3.9 * size,
    color: SPLASH_COLORS[kind] ? hexColor(SPLASH_COLORS[kind]) : colorMix(color, 0xffffff, 0.5),
  };
}

/** All falls in one mesh. `aFlow` holds the way across (-1 to 1), the way down in world units, the width and the kind. */
function sheetGeometry(falls: readonly Fall[]): BufferGeometry {
  const positions: number[] = [];
  const flows: number[] = [];
  const colors: number[] = [];
  const ties: number[] = [];
  const index: number[] = [];
  for (const { at, outward, width, kind, color, tie } of falls) {
    const half = Math.max(NARROWEST, width) / 2;
    const tint = new Color(color);
    let way = 0;
    COURSE.forEach(([reach, y], row) => {
      const [lastReach, lastY] = COURSE[Math.max(0, row - 1)];
      way += Math.hypot(reach - lastReach, y - lastY);
      const first = positions.length / 3;
      // It gathers towards the edge and spreads as it falls.
      const spread = row === 0 ? 1.3 : lerp(0.8, 1.15, row / (COURSE.length - 1));
      for (const side of [-1, 1]) {
        const aside = side * half * spread;
        positions.push(
          at.x + outward.x * reach - outward.z * aside,
          y,
          at.z + outward.z * reach + outward.x * aside,
        );
        flows.push(side, way, half, FALL_KINDS.indexOf(kind));
        colors.push(tint.r, tint.g, tint.b);
        ties.push(...tie);
      }
      if (row > 0) index.push(first - 2, first - 1, first, first - 1, first + 1, first);
    });
  }
  return new BufferGeometry()
    .setAttribute('position', new Float32BufferAttribute(positions, 3))
    .setAttribute('aFlow', new Float32BufferAttribute(flows, 4))
    .setAttribute('aColor', new Float32BufferAttribute(colors, 3))
    .setAttribute('aTie', new Float32BufferAttribute(ties, 3))
    .setIndex(index);
}

function sheetMaterial({ uTime, uNight, uTint, uStands }: ViewUniforms): ShaderMaterial {
  return new ShaderMaterial({
    ...FALL_SHADERS,
    transparent: true,
    depthWrite: false,
    side: DoubleSide,
    uniforms: { ...noiseUniforms(), uTime, uNight, uTint, uStands },
  });
}
