// The ground of every walk, as a tile without seams. A ground is two surfaces, one lying in patches on the other, in
// close middle tones: the creatures and the treasure have the contrast.
import { createCanvas } from '@napi-rs/canvas';
import { clamp01, fract, smoothstep, TAU } from '../../src/game/core/numbers';
import { hashSeed, randomStream } from '../../src/game/core/rng';
import type { RegionId } from '../../src/game/meta/world/regions';
import type { ArenaId } from '../../src/game/meta/world/timed-arenas';
import { GROUND_TILE } from '../../src/stage/viewers/protocol/explore-art';
import { alongTones, blend, type Rgb, type Tones } from './colour';
import { cobbles, humps, newCell, noise, slabs } from './noise';
import { canvasToWebp, type Picture } from './picture';
import { strewTile } from './plates/details';
import { REGION_PLACES } from './plates/regions';

/** The tone, from 0 to 1, at a place. Places run from 0 to `REPEATS` across the tile, and come round there. */
type Pattern = (u: number, v: number) => number;
type Surface = readonly [pattern: Pattern, tones: Tones];
/** `cover` is the share that the patches take: all of it with 1. */
type Ground = readonly [below: Surface, patches: Surface, cover: number];

/** The patterns' own measure, in world units. The tile holds them twice each way, never alike. */
const PATTERN_SIDE = 512;
const REPEATS = GROUND_TILE / PATTERN_SIDE;
const SIZE = 768 * REPEATS;
const SAMPLES = 48 * REPEATS;
/** In the patterns' measure, like all places. */
const RIM: { cast: number; line: number; lit: number; shade: Rgb } = {
  cast: 0.012,
  line: 0.0045,
  lit: 0.017,
  shade: [32, 18, 44],
};
const STEP = REPEATS / SIZE;
/** What lies about in a region lies on its patches, so far from their rim. */
const STREWN_DEPTH = 0.03;
const STREWN = Object.fromEntries(REGION_PLACES.map(([id, { look }]) => [id, look.strew]));
/** Large pools of a darker and a lighter tone, as a painter lays them under the detail. */
const WASH = { depth: 0.2, middle: 0.46, soft: 0.06, wander: 0.12 };
const cell = newCell();

const grain = (u: number, v: number, cells: number, seed = cells) =>
  noise(u * cells, v * cells, seed, cells * REPEATS);
const mottle: Pattern = (u, v) => 0.5 * grain(u, v, 4) + 0.3 * grain(u, v, 11) + 0.2 * grain(u, v, 31) - 0.5;

/** Each stone has a tone of its own, a lit upper edge and a joint. */
function bevelled(u: number, v: number, joint: number): number {
  const lip = smoothstep(joint * 3.2, joint * 1.6, cell.edge) * -(cell.towardsX * 0.4 + cell.towardsY);
  const face = 0.56 + (cell.lot - 0.5) * 0.26 + mottle(u, v) * 0.3 + lip * 0.2;
  return face * smoothstep(joint * 0.5, joint * 1.2, cell.edge);
}

const stones =
  (cells: number, joint = 0.0035): Pattern =>
  (u, v) => {
    cobbles(u + grain(u, v, 14) * 0.014, v + grain(u, v, 14, 3) * 0.014, 1 / cells, 4, cell, cells * REPEATS);
    return bevelled(u, v, joint);
  };
const paving =
  (across: number, down: number): Pattern =>
  (u, v) => {
    slabs(u, v, 1 / across, 1 / down, 2, cell, across * REPEATS);
    return bevelled(u, v, 0.003);
  };
/** Hairline cracks that come and go. */
const cracked =
  (cells: number): Pattern =>
  (u, v) => {
    cobbles(u + grain(u, v, 20) * 0.022, v + grain(u, v, 20, 3) * 0.022, 1 / cells, 7, cell, cells * REPEATS);
    const crack = smoothstep(0.004, 0.001, cell.edge) * smoothstep(0.3, 0.6, grain(u, v, 5, 9));
    return (0.56 + mottle(u, v) * 0.5 + (cell.lot - 0.5) * 0.08) * (1 - crack);
  };
const gritty =
  (cells: number): Pattern =>
  (u, v) => {
    cobbles(u, v, 1 / cells, cells, cell, cells * REPEATS);
    const pebble = cell.lot < 0.12 ? smoothstep(0.17, 0.24, cell.edge * cells) : 0;
    return 0.5 + mottle(u, v) * 0.6 + pebble * 0.3;
  };
const rippled =
  (waves: number, slant: number, wander: number): Pattern =>
  (u, v) => {
    const phase = fract(v * waves + u * slant + grain(u, v, 3) * wander + grain(u, v, 9) * 0.3);
    return 0.42 + mottle(u, v) * 0.3 + 0.3 * phase * smoothstep(1, 0.88, phase);
  };
/** Terraces, like the lines of height on a map. */
const layered =
  (steps: number): Pattern =>
  (u, v) => {
    const level = (0.75 * grain(u, v, 3, 5) + 0.25 * grain(u, v, 8)) * steps;
    return (
      0.35 + (0.4 * Math.floor(level)) / steps - 0.25 * smoothstep(0.86, 1, fract(level)) + mottle(u, v) * 0.2
    );
  };
const turf: Pattern = (u, v) => {
  const blades =
    smoothstep(0.42, 0.3, humps(u * 64, v * 32, 1, 32 * REPEATS)) * smoothstep(0.4, 0.7, grain(u, v, 9));
  return 0.5 + mottle(u, v) * 0.75 + blades * 0.22;
};
const leafy: Pattern = (u, v) => 0.78 + mottle(u, v) * 0.5 - 0.5 * humps(u * 26, v * 26, 2, 26 * REPEATS);
const starry: Pattern = (u, v) =>
  0.4 +
  mottle(u, v) * 0.7 +
  smoothstep(0.1, 0.04, humps(u * 13, v * 13, 3, 13 * REPEATS)) * grain(u, v, 9) ** 2;
const lanes: Pattern = (u, v) => {
  const line = smoothstep(0.975, 0.99, Math.cos(v * 4 * TAU));
  const chevron =
    fract(u * 4 + Math.abs(fract(v * 4) - 0.5) * 0.7) < 0.09 && Math.abs(fract(v * 4) - 0.5) < 0.2;
  return 0.42 + mottle(u, v) * 0.3 + 0.55 * line + (chevron ? 0.22 : 0);
};

// biome-ignore format: a row for each place
const PLACES: Record<RegionId | ArenaId, Ground> = {
  emberwild: [[cracked(6), [0x7c4030, 0x9c5c3c, 0xb87448]], [turf, [0x9c6830, 0xb8843c, 0xd4a450]], 0.42],
  tidereef: [[rippled(16, 3, 2), [0xdcb46c, 0xf0d08c, 0xfce8b4]], [gritty(30), [0xe0b088, 0xf0c8a0, 0xfce4c8]], 0.3],
  verdant: [[gritty(26), [0xa07c48, 0xc09c5c, 0xdcbc80]], [turf, [0x3c9040, 0x5cb048, 0x90d060]], 1],
  thunder: [[layered(6), [0x585078, 0x787090, 0x988cac]], [turf, [0x685890, 0x8470a8, 0xa48cc8]], 0.3],
  stonepeak: [[stones(6), [0x8c8090, 0xbcb0a0, 0xdcd0b8]], [turf, [0x4c8c4c, 0x6cb04c, 0x9cd460]], 0.4],
  voidvale: [[gritty(20), [0x3c5468, 0x506c80, 0x7490a4]], [leafy, [0x585484, 0x6c6898, 0x8480b0]], 0.4],
  glacier: [[cracked(4), [0xdcf0fc, 0x94c4e4, 0xacd8f0]], [gritty(9), [0xbcd4ec, 0xd8e8f8, 0xe8f0fc]], 0.55],
  moltencore: [[stones(7, 0.003), [0xc8501c, 0x4c3030, 0x684440]], [cracked(5), [0x30202c, 0x442c30, 0x583c3c]], 0.5],
  shadowabyss: [[layered(4), [0x303c54, 0x445470, 0x5c6c88]], [cracked(8), [0x7060b8, 0x3c4460, 0x4c5470]], 0.35],
  celestialrift: [[starry, [0x4c3c94, 0x6850ac, 0xd8c8f8]], [paving(8, 8), [0x6858a4, 0x8874bc, 0xa490d0]], 0.4],
  sunscar: [[cracked(9), [0xa86c3c, 0xcc9454, 0xdca864]], [rippled(7, -2, 1.6), [0xd09c54, 0xe8b868, 0xf8d488]], 0.68],
  obsidianspires: [[stones(4, 0.002), [0x383848, 0x58586c, 0x7c7c94]], [gritty(38), [0x50505c, 0x64646c, 0x888894]], 0.35],
  typhoonreef: [[rippled(11, -4, 3), [0x387884, 0x489094, 0x68b0ac]], [stones(11), [0x50787c, 0x709490, 0x8cac9c]], 0.45],
  ashenwastes: [[cracked(3), [0x94482c, 0x584c48, 0x6c605c]], [rippled(9, 1, 3), [0x686060, 0x7c7470, 0x948c84]], 0.58],
  primaljungle: [[paving(6, 8), [0x385438, 0x5c7850, 0x789064]], [leafy, [0x205c34, 0x34783c, 0x509448]], 0.7],
  blizzardvault: [[paving(4, 4), [0x6488b4, 0x8cacd0, 0xb0cce4]], [rippled(12, 5, 1.4), [0xacc0e0, 0xc8d8f0, 0xe8f0fc]], 0.5],
  dragonthrone: [[paving(4, 8), [0x9c6428, 0x6c3430, 0x884838]], [leafy, [0x784428, 0x94602c, 0xb8843c]], 0.25],
  voidsanctum: [[paving(6, 6), [0x5c3c94, 0x645c7c, 0x7c7494]], [starry, [0x342c50, 0x443c64, 0xb098e8]], 0.3],
  stormcolosseum: [[paving(8, 16), [0x4c546c, 0x6c748c, 0x8890a4]], [gritty(34), [0x84806c, 0x9c947c, 0xb8b094]], 0.42],
  coinrush: [[paving(4, 6), [0x64483c, 0x846450, 0xa08060]], [gritty(24), [0x846444, 0x987850, 0xb09060]], 0.3],
  dnalab: [[paving(8, 8), [0x285c60, 0x40807c, 0x589890]], [leafy, [0x2c6c54, 0x3c8058, 0x549864]], 0.26],
  speedtrial: [[lanes, [0x305c88, 0x4078a4, 0x90bcd8]], [lanes, [0x346490, 0x4884ac, 0x80b0d0]], 0.3],
  crystalcave: [[stones(5), [0x242850, 0x384070, 0x505c8c]], [gritty(18), [0x2c3460, 0x3c4878, 0x6c84b8]], 0.45],
};

export const GROUNDS: Picture[] = Object.entries(PLACES).map(([id, ground]) => ({
  path: `assets/terrain/ground/${id}.webp`,
  make() {
    const seed = hashSeed(id) % 1000;
    const level = levelBelow(ground[2], seed);
    const canvas = createCanvas(SIZE, SIZE);
    const pen = canvas.getContext('2d');
    const image = pen.createImageData(SIZE, SIZE);
    image.data.fill(255);
    for (let index = 0; index < SIZE * SIZE; index++) {
      const [u, v] = [(index % SIZE) * STEP, Math.floor(index / SIZE) * STEP];
      image.data.set(colourAt(ground, u, v, seed, level), index * 4);
    }
    pen.putImageData(image, 0, 0);
    pen.scale(SIZE / GROUND_TILE, SIZE / GROUND_TILE);
    const onPatch = (x: number, y: number) =>
      depthIn(x / PATTERN_SIDE, y / PATTERN_SIDE, seed, level) > STREWN_DEPTH;
    strewTile(pen, GROUND_TILE, STREWN[id] ?? [], onPatch, randomStream(seed));
    return canvasToWebp(canvas, 84);
  },
}));

/** The patches lie where this is low. */
function heightAt(u: number, v: number, seed: number): number {
  return 0.68 * grain(u, v, 3, seed) + 0.26 * grain(u, v, 7, seed) + 0.06 * grain(u, v, 26);
}

/** How far a place lies within the patches; negative outside. */
function depthIn(u: number, v: number, seed: number, level: number): number {
  const height = heightAt(u, v, seed);
  const slope = Math.hypot(heightAt(u + STEP, v, seed) - height, heightAt(u, v + STEP, seed) - height) / STEP;
  return (level - height) / Math.max(0.3, slope);
}

function levelBelow(cover: number, seed: number): number {
  if (cover === 1) return Number.POSITIVE_INFINITY;
  const heights = Array.from({ length: SAMPLES ** 2 }, (_, index) =>
    heightAt(((index % SAMPLES) / SAMPLES) * REPEATS, (index / SAMPLES ** 2) * REPEATS, seed),
  );
  return heights.sort((one, other) => one - other)[Math.floor(cover * heights.length)];
}

/** Two noises, one turned by an eighth, whose places wander: one alone would show the straight sides of its squares. */
function washAt(u: number, v: number): number {
  const { depth, middle, soft, wander } = WASH;
  const [aside, down] = [19, 23].map((seed) => wander * (grain(u, v, 7, seed) - 0.5));
  const [x, y] = [u + aside, v + down];
  const level = 0.5 * (grain(x, y, 4, 17) + grain(x + y, y - x, 3, 17));
  return depth * (smoothstep(-soft, soft, level - middle) - 0.5);
}

/** The patches lie a little higher: they have a lit rim and a dark line, and cast a shadow away from the sun. */
function colourAt([below, patches]: Ground, u: number, v: number, seed: number, level: number): Rgb {
  const inside = depthIn(u, v, seed, level);
  const share = smoothstep(-STEP, STEP, inside);
  const wash = washAt(u, v);
  const toned = ([pattern, tones]: Surface, shift: number) =>
    alongTones(tones, clamp01(pattern(u, v) + shift + wash));
  const ground = () => {
    const shadow = smoothstep(-STEP, STEP, depthIn(u - RIM.cast, v - RIM.cast, seed, level));
    const line = smoothstep(-RIM.line, -0.6 * RIM.line, inside);
    return blend(toned(below, 0), RIM.shade, Math.max(0.2 * shadow, 0.5 * line));
  };
  const patch = () => toned(patches, 0.3 * smoothstep(RIM.lit, 0.8 * RIM.lit, inside));
  if (share === 0) return ground();
  return share === 1 ? patch() : blend(ground(), patch(), share);
}
