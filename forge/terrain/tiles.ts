// The tiling textures of walls, rims and unpainted floors: colour, normal and roughness maps.

import sharp, { type Sharp } from 'sharp';
import { clamp01, smoothstep } from '../../src/game/core/numbers';
import { alongTones, blend, rgb, type Tones } from './colour';
import { cobbles, humps, newCell, noise, slabs } from './noise';
import type { Picture } from './picture';

interface Surface {
  /**
   * From dark to light. The first also fills the low places in the colour map.
   */
  tones: Tones;
  /** Height from 0 to 1 and a shift of tone, at a place from 0 to 1. */
  sample(u: number, v: number): [height: number, tone: number];
  /**
   * Multiplies the differences in height, so it sets how steep the normals are and how strongly
   * slopes are shaded.
   */
  relief: number;
  roughness: number;
  /** The average in linear light that the scene's wall colours are worked out from. */
  albedo?: readonly [number, number, number];
  colourOnly?: boolean;
}

const SIZE = 1024;
/**
 * Shared by all samplers: `cobbles` and `slabs` fill it, and it holds just the latest place. Read
 * it before the next such call.
 */
const cell = newCell();

/**
 * Counts are whole numbers, so a whole number of cells fits across the tile. The seed follows the
 * count unless given, which keeps the layers of different fineness from sharing one.
 */
const grain = (u: number, v: number, cells: number, seed = cells) => noise(u * cells, v * cells, seed, cells);
/**
 * The weights add up to 1, so the sum stays within the range of the noise.
 */
const mottle = (u: number, v: number) =>
  grain(u, v, 5) * 0.45 + grain(u, v, 13) * 0.3 + grain(u, v, 37) * 0.17 + grain(u, v, 110) * 0.08;

/** Round stones, of which `share` are there. */
function grit(u: number, v: number, cells: number, share: number): number {
  cobbles(u, v, 1 / cells, cells, cell, cells);
  // The edge distance is multiplied back into cell units, so stones have the same profile at any
  // fineness.
  return cell.lot < share ? smoothstep(0.1, 0.3, cell.edge * cells) : 0;
}

/**
 * Needs `cell` filled for this place. The height falls to 0 in the joints, and `cell.lot` shifts
 * the tone of a whole stone at once.
 */
function stonework(u: number, v: number, jointWidth: number): [number, number] {
  // Without grain, a joint width of 0.005 is at its bottom up to 0.0015 from the edge and full
  // stone from 0.01. The grain makes the joint ragged.
  const face = smoothstep(jointWidth * 0.3, jointWidth * 2, cell.edge - grain(u, v, 48) * jointWidth);
  return [face * (0.7 + 0.3 * mottle(u, v)), (cell.lot - 0.5) * 0.34 + (mottle(u, v) - 0.5) * 0.4];
}

function cobbled(cells: number, jointWidth: number): Surface['sample'] {
  return (u, v) => {
    // Shifting the place by noise before the lookup bends the joints. The second seed keeps the
    // two shifts independent.
    cobbles(u + grain(u, v, 16) * 0.012, v + grain(u, v, 16, 3) * 0.012, 1 / cells, 4, cell, cells);
    return stonework(u, v, jointWidth);
  };
}

/**
 * The larger of the two grits counts, not their sum, so small stones do not pile up on big ones.
 */
const gravel: Surface['sample'] = (u, v) => [
  0.45 + 0.25 * mottle(u, v) + 0.3 * Math.max(grit(u, v, 22, 0.16), grit(u, v, 56, 0.25) * 0.6),
  mottle(u, v) - 0.5,
];
/**
 * 14 and 3 are whole waves across the tile, so the ripples meet at its edges.
 */
const ripples: Surface['sample'] = (u, v) => [
  0.6 + 0.14 * Math.sin((v * 14 + u * 3 + grain(u, v, 4) * 2.2) * 2 * Math.PI),
  (mottle(u, v) - 0.5) * 0.5,
];
const drifts: Surface['sample'] = (u, v) => [
  0.45 + 0.4 * grain(u, v, 6) + 0.12 * grain(u, v, 17) + 0.02 * grain(u, v, 140),
  0,
];
const turf: Surface['sample'] = (u, v) => [
  0.95 - 0.35 * humps(u * 30, v * 30, 1, 30) - 0.25 * humps(u * 72, v * 72, 2, 72),
  (mottle(u, v) - 0.5) * 0.8,
];

/**
 * The keys become part of the file names in `TILES`.
 */
const SURFACES: Record<string, Surface> = {
  sandy_gravel_02: { tones: [0x8c7454, 0xb49c78, 0xd4c09c], sample: gravel, relief: 9, roughness: 0.92 },
  forest_ground_04: {
    tones: [0x4c3c2c, 0x76603e, 0x94904c],
    // Swapping u and v in the mottling keeps the tone from simply following the gravel's height.
    sample: (u, v) => [turf(u, v)[0] * 0.6 + gravel(u, v)[0] * 0.4, (mottle(v, u) - 0.5) * 1.5],
    relief: 10,
    roughness: 0.95,
  },
  rock_ground_02: {
    tones: [0x4c4638, 0x766e5e, 0x968c78],
    sample: cobbled(11, 0.005),
    relief: 9,
    roughness: 0.9,
    albedo: [0.179, 0.154, 0.111],
  },
  leafy_grass: { tones: [0x3c6c2c, 0x649440, 0x94b858], sample: turf, relief: 8, roughness: 0.88 },
  snow_02: {
    tones: [0x9096a8, 0xa6a6ac, 0xb8b6b4],
    sample: drifts,
    relief: 26,
    roughness: 0.6,
    albedo: [0.379, 0.378, 0.388],
  },
  sandstone_blocks_05: {
    tones: [0x84705c, 0xb29e86, 0xd0c0a4],
    sample: (u, v) => {
      // Has to come before `stonework`, which reads the cell that this fills.
      slabs(u, v, 1 / 4, 1 / 8, 2, cell, 4);
      return stonework(u, v, 0.005);
    },
    relief: 9,
    roughness: 0.9,
    albedo: [0.445, 0.345, 0.244],
  },
  rock_wall_06: {
    tones: [0x786858, 0xaa9a84, 0xc8bca4],
    sample: cobbled(6, 0.007),
    relief: 13,
    roughness: 0.9,
    albedo: [0.406, 0.322, 0.231],
  },
  cracked_red_ground: {
    tones: [0x7c4830, 0xac7450, 0xc8946c],
    sample: cobbled(9, 0.003),
    relief: 5,
    roughness: 1,
    colourOnly: true,
  },
  coast_sand_05: {
    tones: [0xa08c64, 0xc4b088, 0xdccca8],
    sample: ripples,
    relief: 12,
    roughness: 1,
    colourOnly: true,
  },
};

const STONE_PATH = { tones: [0x7c7468, 0xb8b0a0, 0xe0d8c4], sample: cobbled(4, 0.014) } as const;

/**
 * Only the list is built on loading; a texture is computed when its `make` is called.
 */
export const TILES: Picture[] = [
  ...Object.entries(SURFACES).flatMap(([name, surface]) => {
    const maps = surface.colourOnly
      ? { diff: colourMap }
      : { diff: colourMap, nor: normalMap, rough: roughnessMap };
    return Object.entries(maps).map(([suffix, map]) => ({
      path: `ph/${name}_${suffix}.jpg`,
      make: () => map(surface, SIZE).jpeg({ quality: 80, mozjpeg: true }).toBuffer(),
    }));
  }),
  // The stone path across the living arena.
  tile('duel/stonepeak', STONE_PATH, 512),
];

/**
 * `colourMap` does not read the roughness; it is there to complete the surface.
 */
function tile(name: string, ground: Pick<Surface, 'tones' | 'sample'>, size: number): Picture {
  const make = () =>
    colourMap({ ...ground, relief: 24, roughness: 1 }, size)
      .webp({ quality: 82 })
      .toBuffer();
  return { path: `assets/terrain/${name}.webp`, make };
}

/**
 * Samples all heights first, since a slope needs the neighbours on both sides. Each map surveys
 * the surface anew, so a sampler must give the same result for the same place or the maps will not
 * match.
 */
function surveyed({ sample, relief }: Surface, size: number) {
  const samples = Array.from({ length: size * size }, (_, index) =>
    sample((index % size) / size, Math.floor(index / size) / size),
  );
  // Wraps round, so column -1 is the last one and the slopes continue across the tile's edges.
  const heightAt = (column: number, row: number) =>
    samples[((row + size) % size) * size + ((column + size) % size)][0];
  return samples.map(([height, tone], index) => {
    const [column, row] = [index % size, Math.floor(index / size)];
    // Halved because the neighbours are two pixels apart. The size evens out resolution: at 512 a
    // pixel spans twice as much of the tile, so relief 24 gives 6 instead of 12.
    const steepness = (relief * size) / SIZE / 2;
    const slopeX = (heightAt(column + 1, row) - heightAt(column - 1, row)) * steepness;
    const slopeY = (heightAt(column, row + 1) - heightAt(column, row - 1)) * steepness;
    return { height, tone, slopeX, slopeY };
  });
}

/**
 * The clamped array rounds and limits to 0 to 255, so callers may pass fractions and values
 * slightly outside.
 */
function picture(bytes: number[], size: number): Sharp {
  return sharp(Uint8ClampedArray.from(bytes), { raw: { width: size, height: size, channels: 3 } });
}

function colourMap(surface: Surface, size: number): Sharp {
  const crease = rgb(surface.tones[0]);
  const bytes = surveyed(surface, size).flatMap(({ height, tone, slopeX, slopeY }) => {
    // Slopes that face the top left get lighter tones and the opposite ones darker, as if lit from
    // there.
    const colour = alongTones(surface.tones, clamp01(height * 0.8 + tone + (slopeX + slopeY) * 0.16));
    return blend(colour, crease, smoothstep(0.3, 0, height));
  });
  return picture(surface.albedo ? withAverage(bytes, surface.albedo) : bytes, size);
}

/**
 * Scales each channel in linear light, where averages are meaningful, then encodes it again. An
 * average of 0.16 with a target of 0.2 gives a gain of 1.25.
 */
function withAverage(bytes: number[], albedo: readonly number[]): number[] {
  const linear = bytes.map((byte) => ((byte / 255 + 0.055) / 1.055) ** 2.4);
  const sums = [0, 0, 0];
  linear.forEach((light, index) => {
    sums[index % 3] += light;
  });
  // A third of the length is the number of pixels, as the channels are interleaved.
  const gains = sums.map((sum, channel) => (albedo[channel] * linear.length) / 3 / sum);
  return linear.map((light, index) => (1.055 * (light * gains[index % 3]) ** (1 / 2.4) - 0.055) * 255);
}

function normalMap(surface: Surface, size: number): Sharp {
  // Maps the unit normal from -1..1 to 0..255; flat ground gives 127.5, 127.5, 255. Only x is
  // negated, because rows count downwards while the normal's y points up.
  const bytes = surveyed(surface, size).flatMap(({ slopeX, slopeY }) =>
    [-slopeX, slopeY, 1].map((part) => 127.5 + (127.5 * part) / Math.hypot(slopeX, slopeY, 1)),
  );
  return picture(bytes, size);
}

function roughnessMap(surface: Surface, size: number): Sharp {
  // Low places are rougher: with 0.9, height 0 gives about 254 and height 1 about 213. The grey is
  // repeated because `picture` expects three channels.
  const bytes = surveyed(surface, size).flatMap(({ height }) =>
    Array<number>(3).fill(255 * (surface.roughness + (0.6 - height) * 0.16)),
  );
  return picture(bytes, size);
}
