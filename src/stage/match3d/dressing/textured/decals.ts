// Cracks, stains, scorch marks and puddles on the open parts of the textured floor: one draw call a kind.

import {
  type Group,
  InstancedMesh,
  Matrix4,
  MeshBasicMaterial,
  MeshStandardMaterial,
  PlaneGeometry,
  Vector3,
} from 'three';
import type { LookId } from '../../../../game/arenas/ids';
import { own } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';
import { between, type Outline, type Random, scalePoly, signedDistance } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import type { MapTable } from '../../looks';
import type { ArenaGround, Range } from '../types';
import { type DecalKind, decalCanvas } from './decal-pictures';

/**
 * Lays flat pictures on the floor, away from polygon walls and ponds. For each row of the map's
 * table it searches for places, paints one picture and puts all copies into a single instanced
 * mesh. One random stream runs through all rows, first for the places and then for the picture, so
 * a change to one row alters the rows after it.
 */
interface DecalRow {
  kind: DecalKind;
  /** Count on the high tier. */
  n: number;
  w: Range;
  op: number;
  /**
   * Read for puddles only; the other kinds keep the colours of their picture.
   */
  tint?: number;
}

interface Decal {
  x: number;
  y: number;
  size: number;
  turn: number;
}

/**
 * Also serves maps that have no entry in the table below.
 */
const COLISEUM: readonly DecalRow[] = [
  { kind: 'crack', n: 46, w: [90, 200], op: 0.55 },
  { kind: 'stain', n: 22, w: [80, 190], op: 0.35 },
];

const DECALS: MapTable<readonly DecalRow[]> = {
  coliseum: COLISEUM,
  hollow: [
    { kind: 'puddle', n: 18, w: [60, 150], op: 0.5, tint: 0x1c2250 },
    { kind: 'crack', n: 18, w: [90, 170], op: 0.4 },
    { kind: 'stain', n: 18, w: [80, 190], op: 0.35 },
  ],
  rubble: [
    { kind: 'scorch', n: 40, w: [90, 220], op: 0.7 },
    { kind: 'crack', n: 50, w: [100, 220], op: 0.75 },
  ],
  canyons: [
    { kind: 'crack', n: 40, w: [90, 200], op: 0.5 },
    { kind: 'stain', n: 22, w: [80, 190], op: 0.35 },
  ],
  mirror: [
    { kind: 'crack', n: 26, w: [90, 180], op: 0.3 },
    { kind: 'puddle', n: 16, w: [70, 160], op: 0.45, tint: 0x9ec4ff },
  ],
  passes: [
    { kind: 'stain', n: 28, w: [90, 200], op: 0.4 },
    { kind: 'puddle', n: 14, w: [60, 150], op: 0.45, tint: 0x24372f },
  ],
  commons: [{ kind: 'stain', n: 26, w: [90, 200], op: 0.4 }],
  duel: [
    { kind: 'crack', n: 30, w: [90, 180], op: 0.4 },
    { kind: 'stain', n: 18, w: [80, 190], op: 0.3 },
  ],
  bramble: [
    { kind: 'puddle', n: 22, w: [60, 160], op: 0.5, tint: 0x24372f },
    { kind: 'stain', n: 26, w: [90, 200], op: 0.4 },
  ],
};

/**
 * Zero on the low tier means no places, and so no picture and no mesh.
 */
const DENSITY: Record<QualityTier, number> = { high: 1, medium: 0.7, low: 0 };
const MARGIN = 80;
const WALL_GROWTH = 1.12;
const TRIES_EACH = 40;

/** Returns how many decals were laid. */
export function scatterDecals(group: Group, ground: ArenaGround, mapId: LookId, tier: QualityTier): number {
  // Depends on the length of the id alone, not on the match: `canyons` and `commons` both start
  // from 916, and a map looks the same each time on the same ground and tier.
  const rng = randomStream(909 + mapId.length);
  let laid = 0;
  for (const row of own(DECALS, mapId) ?? COLISEUM) {
    const decals = findPlaces(ground, row.w, Math.round(row.n * DENSITY[tier]), rng);
    // A row without places is skipped, which saves painting a picture for nothing.
    if (decals.length > 0) group.add(decalMesh(row, decals, rng));
    laid += decals.length;
  }
  return laid;
}

function findPlaces({ W, H, arena }: ArenaGround, sizes: Range, count: number, rng: Random): Decal[] {
  // Grown by 12 percent, so that decals keep clear of a wall that is drawn somewhat larger than
  // its outline.
  const walls = arena.obstacles.flatMap(({ poly }) =>
    poly && poly.length >= 3 ? [scalePoly(poly, WALL_GROWTH)] : [],
  );
  const decals: Decal[] = [];
  // Gives up after 40 tries a decal, so a crowded floor gets fewer; the caller counts those really
  // found.
  for (let tries = 0; tries < count * TRIES_EACH && decals.length < count; tries++) {
    const size = between(rng, ...sizes);
    const x = between(rng, MARGIN, W - MARGIN);
    const y = between(rng, MARGIN, H - MARGIN);
    // The signed distance is positive inside an outline, so this holds inside it and within `gap`
    // outside. A decal of size 100 keeps its centre 30 from walls and 60 from ponds.
    const touches = (outlines: readonly Outline[], gap: number) =>
      outlines.some((outline) => signedDistance(x, y, outline) > -gap);
    if (touches(walls, 0.3 * size) || touches(arena.ponds ?? [], 0.6 * size)) continue;
    decals.push({ x, y, size, turn: rng() * 6.283 });
  }
  return decals;
}

function decalMesh(
  { kind, op, tint = 0xffffff }: DecalRow,
  decals: readonly Decal[],
  rng: Random,
): InstancedMesh {
  const wet = kind === 'puddle';
  // Decals lie almost flush with the floor. The polygon offset pulls them forward in the depth
  // test against flicker, and without depth writes they do not hide one another.
  const surface = {
    map: decalCanvas(kind, rng),
    transparent: true,
    opacity: op,
    depthWrite: false,
    polygonOffset: true,
    polygonOffsetFactor: -3,
    polygonOffsetUnits: -3,
  };
  // Puddles need a lit material, whose low roughness gives them a gloss; the others are unlit.
  const material = wet
    ? new MeshStandardMaterial({ ...surface, roughness: 0.04, metalness: 0, color: tint })
    : new MeshBasicMaterial(surface);
  const mesh = new InstancedMesh(new PlaneGeometry(1, 1).rotateX(-Math.PI / 2), material, decals.length);
  const placement = new Matrix4();
  decals.forEach(({ x, y, size, turn }, index) => {
    // The scale acts before the turn, and the position then overwrites only the translation. The
    // map's y becomes the scene's z, and puddles lie 0.2 higher than the other kinds.
    placement
      .makeRotationY(turn)
      .scale(new Vector3(size, 1, size))
      .setPosition(x, wet ? 1.1 : 0.9, y);
    mesh.setMatrixAt(index, placement);
  });
  return setFields(mesh, { name: `decal-${kind}`, renderOrder: 1, frustumCulled: false });
}
