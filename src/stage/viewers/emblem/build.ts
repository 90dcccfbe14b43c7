// Puts one emblem together. Every build owns its geometries and materials.

import {
  BackSide,
  BoxGeometry,
  type BufferGeometry,
  Color,
  DoubleSide,
  Group,
  Mesh,
  MeshBasicMaterial,
  MeshPhysicalMaterial,
  OctahedronGeometry,
  type Side,
  TorusGeometry,
} from 'three';
import { TAU, times } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { inkShell } from '../../kit3d/geometry';
import type { EmblemTier } from '../protocol/emblems';
import { type Bench, DESIGNS, type Design } from './designs';
import type { EmblemMaterials } from './materials';
import { ribbonTails } from './ornaments';
import { aroundOutline, extrudeShape, mergeParts, scaleOutline, shapeWithHole } from './outlines';
import { type EmblemPalette, PALETTES } from './palettes';

const INK = '#2a1710';
/**
 * How far the line stands out from a part; small parts get the fine one, which would otherwise
 * swallow them.
 */
const INK_REACH = { bold: 0.06, fine: 0.026 };
/**
 * These names, like those in the tables below, are the ones handed to the bench's add. A part
 * renamed there loses its treatment here without an error.
 */
const FINE_PARTS: ReadonlySet<string> = new Set([
  'rivets',
  'laurel',
  'laurelOut',
  'collars',
  'gems',
  'pearls',
  'crestPearls',
  'crownGem',
  'horns',
]);
/**
 * Just in front of 0.12, the depth at which the designs set their pieces on the plate.
 */
const PLATE_INK_DEPTH = 0.138;
/** The ink of what lies on the plate, the rim or the crown is flat on their faces: above or below it would show in part. */
const INK_DEPTH: Readonly<Record<string, number>> = {
  laurel: PLATE_INK_DEPTH,
  star: PLATE_INK_DEPTH,
  chevron: PLATE_INK_DEPTH,
  crown: PLATE_INK_DEPTH,
  crownBand: PLATE_INK_DEPTH,
  diamond: PLATE_INK_DEPTH,
  heart: PLATE_INK_DEPTH,
  crownGem: 0.265,
  pearls: 0.222,
  crest: 0.25,
  crestBand: 0.25,
  crestPearls: 0.382,
  collars: 0.25,
};
/** Their ink lies behind them: between feathers it would show as torn lines. */
const INKED_FROM_BEHIND: ReadonlySet<string> = new Set(['wings']);
/** Too small for a line of their own, without thickness, or framed by the rim. */
const UNINKED: ReadonlySet<string> = new Set(['ticks', 'ribbon', 'lip']);

/**
 * The owner calls tick with the running time, not with the step since the last frame, and dispose
 * once the root has left the scene.
 */
export interface BuiltEmblem
  extends Pick<Design, 'extent' | 'glints'>,
    Pick<EmblemPalette, 'glow' | 'spark'> {
  root: Group;
  tick(seconds: number): void;
  dispose(): void;
}

/**
 * The shared medal and the tier's own parts collect in one list through the bench. Ink is derived
 * from the finished list, so a part added after that would have no line.
 */
export function buildEmblem(tier: EmblemTier, materials: EmblemMaterials): BuiltEmblem {
  const [design, palette] = [DESIGNS[tier], PALETTES[tier]];
  const { metal } = materials;
  const parts: Mesh[] = [];
  const bench: Bench = {
    ...materials,
    palette,
    outline: design.outline(),
    metals: {
      rim: metal(palette.rim),
      wing: metal(palette.wing ?? palette.rim, { roughness: 0.36, clearcoat: 0.35 }),
      dark: metal(palette.rimDark, { roughness: 0.34 }),
      trim: metal(palette.trim, { roughness: 0.2, clearcoat: 0.8, isBrushed: false }),
    },
    // All bodies of one call merge into a single mesh with one material. The name decides how it
    // is inked.
    add: (name, material, ...bodies) =>
      void parts.push(setFields(new Mesh(mergeParts(bodies), material), { name })),
  };
  addMedal(bench, design, tier);
  design.adorn(bench);
  const [halos, motes] = [halosOf(design, palette), motesOf(design, palette)];
  const ink = [...parts.filter(({ name }) => !UNINKED.has(name)).map(inked), inkedRibbon(design)];
  const meshes = [...parts, ...ink, ...halos, ...motes];
  // Gems are recognised by their iridescence. Their first glow is noted here, because tick
  // overwrites the live value, and a pulse built on that would drift.
  const gems = parts.flatMap(({ material }) =>
    material instanceof MeshPhysicalMaterial && material.iridescence
      ? [{ material, glow: material.emissiveIntensity }]
      : [],
  );
  return {
    extent: design.extent,
    glints: design.glints,
    glow: palette.glow,
    spark: palette.spark,
    root: new Group().add(...meshes),
    tick(seconds) {
      // Neighbouring halos turn against each other: the first at 0.35 radians a second, the second
      // at 0.55 the other way.
      for (const [index, halo] of halos.entries())
        halo.rotation.z = seconds * (0.35 + 0.2 * index) * (index % 2 ? -1 : 1);
      for (const [index, mote] of motes.entries()) orbit(mote, index, motes.length, seconds);
      for (const [index, { material, glow }] of gems.entries())
        material.emissiveIntensity = glow * (0.85 + 0.25 * Math.sin(2.2 * seconds + index));
    },
    dispose() {
      // A material that several meshes share is disposed of more than once, which three.js allows.
      // The materials must therefore not be used by anything outside this emblem.
      for (const { geometry, material } of meshes)
        for (const owned of [geometry, material].flat()) owned.dispose();
    },
  };
}

/** The dark line around a part that all drawn things have. */
function inked({ name, geometry }: Mesh): Mesh {
  const shell = inkShell(geometry);
  const [{ array: places }, { array: normals }] = [
    shell.getAttribute('position'),
    shell.getAttribute('normal'),
  ];
  const reach = INK_REACH[FINE_PARTS.has(name) ? 'fine' : 'bold'];
  // Both arrays are flat lists of x, y and z, so one index moves each coordinate along its own
  // part of the normal. Drawn from its back faces, the swollen shell shows only around the part's
  // edge.
  for (const [index, normal] of normals.entries()) places[index] += reach * normal;
  const highest = INKED_FROM_BEHIND.has(name) ? backOf(geometry) : Number.POSITIVE_INFINITY;
  // Every third number, from the third on, is a depth. A depth from the table flattens the whole
  // line, so a star's ink lies at 0.138 throughout; the wings' ink is merely cut off at their
  // back.
  for (let depth = 2; depth < places.length; depth += 3)
    places[depth] = INK_DEPTH[name] ?? Math.min(places[depth], highest);
  return inkMesh(shell, name, BackSide);
}

function backOf(geometry: BufferGeometry): number {
  geometry.computeBoundingBox();
  return geometry.boundingBox?.min.z ?? 0;
}

/** Cloth has no thickness to blow up, so a wider one hangs behind it. */
function inkedRibbon({ ribbon = 1 }: Design): Mesh {
  // The ribbon is left out of the common inking and gets its line here.
  const tails = mergeParts(ribbonTails([INK, INK], ribbon, INK_REACH.bold / 2)).translate(0, 0, -0.03);
  return inkMesh(tails, 'ribbon', DoubleSide);
}

function inkMesh(shape: BufferGeometry, name: string, side: Side): Mesh {
  return setFields(new Mesh(shape, new MeshBasicMaterial({ color: INK, side, toneMapped: false })), { name });
}

/**
 * The pieces overlap so that no gap shows. At the usual ratio the rim ends at 0.85 of the outline,
 * the lip reaches from 0.862 to 0.80, and the plate from 0.82 inwards.
 */
function addMedal(bench: Bench, { innerRatio = 0.85, ticks, ribbon = 1 }: Design, tier: EmblemTier): void {
  const { add, metals, palette, outline } = bench;
  const inner = (offset: number) => scaleOutline(outline, innerRatio + offset);
  const plate =
    tier === 'gold'
      ? bench.metal('#a85a10', { roughness: 0.4, clearcoat: 0.4 })
      : bench.enamel(palette.plate);
  add('ribbon', bench.cloth(), ...ribbonTails(palette.ribbon, ribbon));
  add('rim', metals.rim, extrudeShape(shapeWithHole(outline, inner(0)), 0.2, 0.04));
  add('lip', metals.dark, extrudeShape(shapeWithHole(inner(0.012), inner(-0.05)), 0.26, 0.018));
  add('plate', plate, extrudeShape(inner(-0.03), 0.09, 0.022, 0.02));
  const tick = () => new BoxGeometry(0.05, 0.08, 0.03);
  // On the rim's face, which the bevel has raised.
  if (ticks) add('ticks', metals.dark, ...aroundOutline(scaleOutline(outline, 0.945), ticks, 0.23, tick));
}

function halosOf({ halos = [] }: Design, palette: EmblemPalette): Mesh[] {
  return halos.map(({ radius, tilt, tube, colour }) => {
    // Lifts the colour beyond 1, so that the thin, half transparent ring still looks lit.
    const color = new Color(palette[colour]).multiplyScalar(2.2);
    const halo = new Mesh(
      new TorusGeometry(radius, tube, 8, 128),
      new MeshBasicMaterial({ color, transparent: true, opacity: 0.4 }),
    );
    halo.rotation.x = tilt * 0.22;
    halo.position.z = -0.3;
    return halo;
  });
}

function motesOf({ motes = 0 }: Design, palette: EmblemPalette): Mesh[] {
  // All motes share this one material.
  const light = new MeshBasicMaterial({ color: new Color(palette.gem2).multiplyScalar(3) });
  return times(motes, (index) => new Mesh(new OctahedronGeometry(0.035 + 0.01 * (index % 3)), light));
}

/**
 * The place follows from the time alone, so nothing adds up from frame to frame. The path is an
 * ellipse, flattened in depth to 0.45. Mote 1 of 6 starts a sixth of a turn on, at radius 1.27,
 * and passes from about 0.47 behind the centre to 0.67 before it.
 */
function orbit(mote: Mesh, index: number, count: number, seconds: number): void {
  const [start, radius] = [(index / count) * TAU, 1.15 + 0.12 * (index % 4)];
  const angle = start + seconds * (0.4 + 0.15 * (index % 3));
  const height = 0.2 * (index % 5) - 0.4 + 0.12 * Math.sin(1.3 * seconds + start);
  mote.position.set(Math.cos(angle) * radius, height, Math.sin(angle) * radius * 0.45 + 0.1);
  mote.rotation.set(seconds, 0.7 * seconds, 0);
}
