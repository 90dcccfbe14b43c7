// The height of the land and the light on it: painted once for a whole field, and laid over its flat ground by the
// walk's canvas and by its 3D view alike. The sun stands in the upper left, and every slope is seen from the south.
// What stops the walker stands on the land or ends it. Whatever is painted into it may be walked over.
import { valueNoise } from '../../../game/core/noise';
import { clamp, smoothstep, TAU } from '../../../game/core/numbers';
import { hashText, randomStream } from '../../../game/core/rng';
import { isPool, type Obstacle, type Spot } from '../../../game/meta/world/field';
import { fillDisc, newSurface, type Pen, withStops } from '../../fx2d/canvas';
import { paintBank } from './explore-bank';
import { type Earth, type MarkedLand, paintCliff, type Terrace } from './explore-cliff';
import { growthOn } from './explore-growth';
import { lavaDepthsIn, paintLavaStreams } from './explore-lava';
import { placeLedges } from './explore-ledges';
import { mesasOf } from './explore-mesas';
import { depthsIn, shallowsOf } from './explore-shallows';
import { paintGlow, paintSoftly } from './explore-soft';

type Land = MarkedLand & { id: string };

/** How far it reaches beyond the field, in world units. */
export const RELIEF_MARGIN = 200;

/** Pixels for a world unit. */
const SCALE = 1;
const STEP = 6;
const LATTICE = 64;
/** World units of one wave, and its share of the height. */
const WAVES = [
  [430, 0.74],
  [150, 0.26],
];
const STEEPNESS = 1.6;
/** Grass, snow, sand or ash over the stone of each place. */
const EARTHS: Readonly<Record<string, Earth>> = {
  ashenwastes: { turf: '#a39a94', stone: '#6e5650' },
  blizzardvault: { turf: '#eef5ff', stone: '#7c9cc8' },
  celestialrift: { turf: '#a98be0', stone: '#6f5bab' },
  coinrush: { turf: '#bd9a56', stone: '#95684a' },
  crystalcave: { turf: '#6f86c8', stone: '#4a5590' },
  dnalab: { turf: '#62b878', stone: '#3f7f7c' },
  dragonthrone: { turf: '#c48a3c', stone: '#8c4238' },
  emberwild: {
    turf: '#e0ab4c',
    stone: '#a2583a',
    grows: true,
    marks: paintLavaStreams,
    depths: lavaDepthsIn,
    isCrusted: true,
  },
  glacier: { turf: '#f6fbff', stone: '#7fb2dc' },
  moltencore: { turf: '#64484a', stone: '#4c3436' },
  obsidianspires: { turf: '#9494a6', stone: '#5e5d78' },
  primaljungle: { turf: '#5cae4a', stone: '#7d8a5c', grows: true },
  shadowabyss: { turf: '#6263a0', stone: '#4a5680' },
  speedtrial: { turf: '#7fb4dc', stone: '#4a78a8' },
  stonepeak: {
    turf: '#8ecb5e',
    stone: '#c4b49c',
    glow: '#d88cff',
    grows: true,
    ...mesasOf('granite'),
  },
  stormcolosseum: { turf: '#c0b48c', stone: '#6d7596' },
  sunscar: { turf: '#f8d88e', stone: '#d0935a' },
  thunder: {
    turf: '#a08cc8',
    stone: '#7f739c',
    glow: '#9d7bff',
    ...mesasOf('storm'),
  },
  tidereef: {
    turf: '#f6e6b8',
    stone: '#c2a27c',
    shade: [196, 118, 62],
    marks: shallowsOf('tide'),
    depths: depthsIn('tide'),
  },
  typhoonreef: { turf: '#7cc0b4', stone: '#55888a' },
  verdant: {
    turf: '#82c552',
    stone: '#a98a6a',
    shade: [18, 92, 74],
    grows: true,
    marks: shallowsOf('brook'),
    depths: depthsIn('brook'),
  },
  voidsanctum: { turf: '#8a74b4', stone: '#5c4c84' },
  voidvale: { turf: '#8a7cbe', stone: '#5b6690', grows: true },
};
const LIGHT = { sun: [255, 246, 200], dusk: [20, 26, 74], opacity: 0.34 } as const;
const EDGE = {
  drop: 84,
  mist: 24,
  haze: [12, 18, 52],
  opacity: 0.5,
  /** So far out it stays dark. */
  dark: 20,
  step: 10,
  fades: [
    [0, 'rgba(14,12,40,0)'],
    [0.75, 'rgba(14,12,40,.75)'],
    [1, 'rgba(14,12,40,0)'],
  ],
} as const;
const SHADOW = '18,20,58';
const SHADOW_IN_WATER = '10,92,156';
const CAST = {
  aside: 0.7,
  down: 0.34,
  long: 1.75,
  wide: 0.85,
  turn: 0.42,
  fades: [
    [0, 0.42],
    [0.45, 0.3],
    [1, 0],
  ],
  /** Darker than low land, in shares of its colour. */
  darker: 0.6,
} as const;
/** In radii of the crystal. */
const CRYSTAL_LIGHT = { strongest: 0.8, across: 2.5, deep: 1.9 };
/** In radii of the pool: up to where its bank shows in full, and where it ends. */
const BANK = {
  dark: [18, 20, 50],
  lit: [255, 244, 206],
  opacity: 0.42,
  full: 1,
  ends: 1.6,
  step: 5,
} as const;

/** World units from the middle of small things on the ground to their edge. */
const LITTER = 14;

/** What shows while the pool's own picture fades in its pulse. */
const POOL_BED = { lava: '#c24a12', water: '#2d8cc0', radii: 0.95 };

/** Tells where a creature stands in water, and not beside it. */
export function wadingIn({ id, ...land }: Land): (spot: Spot) => boolean {
  const { depths, isCrusted } = EARTHS[id] ?? {};
  const depthAt = isCrusted ? undefined : depths?.(land);
  return (spot) => depthAt !== undefined && depthAt(spot) > 0;
}

/** What lies on the ground, but for what a stream would run over and what would hang on a wall. */
export function lyingWell<Thing extends Spot>(things: readonly Thing[], { id, ...land }: Land): Thing[] {
  const { depths, walls } = EARTHS[id] ?? {};
  const depthAt = depths?.(land);
  const isOnWall = walls?.(land, soilOf(id).chance);
  return things.filter((thing) => !isOnWall?.(thing) && (!depthAt || depthAt(thing) < -LITTER));
}

/** Each shows the ground's picture in a place of its own, from the lowest up. */
export function terracesIn({ id, ...land }: Land): Terrace[] {
  return EARTHS[id]?.terraces?.(land, soilOf(id).chance) ?? [];
}

/**
 * Covers the field and the margin around it. Null where there is no canvas to paint on. With the ground's picture, plants
 * go on where it ends.
 */
export function paintRelief({ id, ...land }: Land, ground?: CanvasImageSource): HTMLCanvasElement | null {
  const { W, H, obstacles } = land;
  const side = (length: number) => Math.round((length + 2 * RELIEF_MARGIN) * SCALE);
  const pen = newSurface(side(W), side(H));
  if (!pen) return null;
  const { lattice, chance } = soilOf(id);
  pen.setTransform(SCALE, 0, 0, SCALE, RELIEF_MARGIN * SCALE, RELIEF_MARGIN * SCALE);
  const earth = EARTHS[id] ?? EARTHS.verdant;
  const ledges = earth.marks ? [] : placeLedges(W, H, obstacles, chance);
  for (const ledge of ledges) paintBank(pen, ledge, earth, chance);
  lightLand(pen, W, H, lattice, earth.shade);
  earth.marks?.(pen, land, chance, growthOn(ground));
  const shadow = earth.shade?.map((channel) => CAST.darker * channel).join() ?? SHADOW;
  const isWading = wadingIn({ id, ...land });
  for (const obstacle of obstacles) {
    if (isPool(obstacle)) sinkPool(pen, obstacle);
    else castShadow(pen, obstacle, isWading(obstacle) ? SHADOW_IN_WATER : shadow);
    if (earth.glow && obstacle.kind === 'crystal') lightAround(pen, obstacle, earth.glow);
  }
  dropEdges(pen, W, H, earth, chance);
  return pen.canvas;
}

/** The ups and downs of a place, and the chances that are left for what marks it: the same at every visit. */
function soilOf(id: string): { lattice: Float32Array; chance: () => number } {
  const chance = randomStream(hashText(id));
  return { lattice: Float32Array.from({ length: LATTICE * LATTICE }, chance), chance };
}

function noiseAt(lattice: Float32Array, x: number, y: number): number {
  return valueNoise(x, y, 0, (column, row) => lattice[(row % LATTICE) * LATTICE + (column % LATTICE)]);
}

/** High land lies in the sun, low land in the shade. */
function lightLand(
  pen: Pen,
  W: number,
  H: number,
  lattice: Float32Array,
  shade: Earth['shade'] = LIGHT.dusk,
): void {
  paintSoftly(pen, { left: 0, top: 0, width: W, height: H, step: STEP }, (x, y) => {
    let sum = 0;
    for (const [wave, share] of WAVES) sum += share * noiseAt(lattice, x / wave, y / wave);
    const rise = clamp((sum - 0.5) * STEEPNESS, -0.5, 0.5);
    return [...(rise > 0 ? LIGHT.sun : shade), 2 * Math.abs(rise) * LIGHT.opacity];
  });
}

function castShadow(pen: Pen, { x, y, r }: Obstacle, colour: string): void {
  const { aside, down, long, wide, turn, fades } = CAST;
  pen.save();
  pen.translate(x + aside * r, y + down * r);
  pen.rotate(turn);
  pen.scale(long * r, wide * r);
  pen.fillStyle = withStops(
    pen.createRadialGradient(0, 0, 0, 0, 0, 1),
    fades.map(([at, opacity]) => [at, `rgba(${colour},${opacity})`]),
  );
  pen.beginPath();
  pen.arc(0, 0, 1, 0, TAU);
  pen.fill();
  pen.restore();
}

function lightAround(pen: Pen, crystal: Obstacle, colour: string): void {
  const { strongest, across, deep } = CRYSTAL_LIGHT;
  paintGlow(pen, { colour, strongest }, crystal, across * crystal.r, deep * crystal.r);
}

/** Its near bank catches the sun, the other one lies in shade. */
function sinkPool(pen: Pen, { x, y, r, kind }: Obstacle): void {
  fillDisc(pen, kind === 'lava' ? POOL_BED.lava : POOL_BED.water, x, y, POOL_BED.radii * r);
  const { dark, lit, opacity, full, ends, step } = BANK;
  const side = 2 * ends * r;
  paintSoftly(pen, { left: x - side / 2, top: y - side / 2, width: side, height: side, step }, (toX, toY) => {
    const away = Math.hypot(toX - x, toY - y) || 1;
    const fromSun = (toX - x + toY - y) / (Math.SQRT2 * away);
    const strength = smoothstep(ends, full, away / r) * Math.abs(fromSun);
    return [...(fromSun > 0 ? lit : dark), opacity * strength];
  });
}

/** The field is the top of a plateau: beyond it the land falls away. */
function dropEdges(pen: Pen, W: number, H: number, earth: Earth, chance: () => number): void {
  const far = RELIEF_MARGIN;
  // Its cells end at the border. Within the margin it fades, or it would break off where the picture does.
  const area = { left: -far, top: -far, width: W + 2 * far, height: H + 2 * far, step: EDGE.step };
  paintSoftly(pen, area, (x, y) => {
    const away = Math.hypot(x - clamp(x, 0, W), y - clamp(y, 0, H));
    const opacity = away === 0 ? 0 : EDGE.opacity * smoothstep(far - EDGE.step, EDGE.dark, away);
    return [...EDGE.haze, opacity];
  });
  const rimAt = (x: number) => H + 4 * Math.sin(x / 41);
  paintCliff(pen, { from: 0, to: W, rimAt, dropAt: () => EDGE.drop }, earth, chance);
  const mist = pen.createLinearGradient(0, H, 0, H + EDGE.drop + EDGE.mist);
  pen.fillStyle = withStops(mist, EDGE.fades);
  pen.fillRect(0, H + 14, W, EDGE.drop + EDGE.mist);
}
