// The hand-composed side of each map: its landmarks, its signature, its small stories and its floor shapes.
// Props are named by the letters of `STORY_PROPS`.
import type { MapTable } from '../../looks';

export type GroupKind = 'spire' | 'ring' | 'line' | 'grove' | 'cols' | 'fins';
export type SignatureKind = keyof typeof SIG_CODES;
export type StoryKind = keyof typeof STORY_CODES;

export interface MapComposition {
  /** The landmarks that the groups are made of. */
  protos: string;
  /** Taken in turn. */
  comps: readonly GroupKind[];
  /** Low props, which lie around the middle floor shapes. */
  low: string;
  sig: SignatureKind;
  story: StoryKind;
  story2?: StoryKind;
  /** The match seed picks one of these in place of `story`. */
  stories?: readonly StoryKind[];
  arch?: boolean;
}

export interface FloorShapeEntry {
  shape: number;
  c1: number;
  c2: number;
  a: number;
  /** In the middle field, or under the signature; further out without. */
  place?: 'mid' | 'sig';
}

export const MAP_COMPOSITION: MapTable<MapComposition> = {
  canyons: {
    protos: 'sap',
    comps: ['spire', 'ring', 'line', 'spire'],
    low: 'jj',
    sig: 'mesa',
    story: 'cart',
    story2: 'cairn',
  },
  mirror: {
    protos: 'cs',
    comps: ['grove', 'spire', 'ring', 'grove'],
    low: 'jhj',
    sig: 'ribs',
    story: 'camp',
    story2: 'cairn',
  },
  bramble: {
    protos: 'tp',
    comps: ['grove', 'line', 'ring', 'grove'],
    low: 'gg',
    sig: 'trunks',
    story: 'camp',
  },
  rubble: {
    protos: 'ls',
    comps: ['spire', 'ring', 'line', 'spire'],
    low: 'bhj',
    sig: 'vents',
    story: 'drone',
  },
  coliseum: {
    protos: 'kpa',
    comps: ['ring', 'cols', 'spire', 'cols'],
    low: 'ff',
    sig: 'sundial',
    story: 'camp',
    story2: 'banner',
    stories: ['camp', 'cart', 'cairn'],
  },
  hollow: {
    protos: 'mc',
    comps: ['grove', 'ring', 'spire', 'grove'],
    low: 'mmm',
    sig: 'mushring',
    story: 'ritual',
  },
  passes: {
    protos: 'sapn',
    comps: ['spire', 'fins', 'ring', 'fins'],
    low: 'jjj',
    sig: 'bed',
    story: 'cart',
    story2: 'banner',
    stories: ['cart', 'camp', 'cairn'],
    arch: true,
  },
};

/** The props that a signature or a story brings to its map. */
const SIG_CODES = {
  sundial: 'n',
  ribs: 'rb',
  mushring: '',
  vents: 'v',
  bed: 'b',
  trunks: 'o',
  mesa: '',
};
const STORY_CODES = { cart: 'w', camp: 'yz', ritual: 'z', drone: 'd', banner: 'q', cairn: 'u' };

export const RIM_PALETTES: MapTable<readonly FloorShapeEntry[]> = {
  canyons: [
    { shape: 8, c1: 0x9a5a30, c2: 0x5a2c14, a: 0.5, place: 'mid' },
    { shape: 5, c1: 0xf0cc9a, c2: 0xe0b684, a: 0.42, place: 'mid' },
    { shape: 2, c1: 0xf0cc9a, c2: 0xe0b684, a: 0.42, place: 'mid' },
    { shape: 2, c1: 0xf0cc9a, c2: 0xe0b684, a: 0.3 },
    { shape: 1, c1: 0x9a5c34, c2: 0x8a4e2a, a: 0.32 },
    { shape: 0, c1: 0xb87a4a, c2: 0xb87a4a, a: 0.28 },
  ],
  mirror: [
    // Unseen, it only keeps its place free: the ground has a lake of its own there, and two sets of cracks look torn.
    { shape: 9, c1: 0xb4dcff, c2: 0xdfeaff, a: 0, place: 'mid' },
    // However faint, its paving would float on pond, path and drift alike.
    { shape: 5, c1: 0x9ad6ff, c2: 0x86c8fa, a: 0, place: 'mid' },
    { shape: 0, c1: 0x9cb6e8, c2: 0x9cb6e8, a: 0.4 },
    // The cracks belong to the painted ice. These would run on over the snow and end anywhere.
    { shape: 4, c1: 0x86a0d8, c2: 0x86a0d8, a: 0 },
    { shape: 3, c1: 0x8cb2e6, c2: 0x8cb2e6, a: 0 },
  ],
  bramble: [
    { shape: 6, c1: 0x86a83a, c2: 0x2a1c0a, a: 0.55, place: 'mid' },
    { shape: 6, c1: 0x7a9a30, c2: 0x34240e, a: 0.5, place: 'mid' },
    { shape: 3, c1: 0x4a3818, c2: 0x4a3818, a: 0.34 },
    { shape: 0, c1: 0x8e9448, c2: 0x8e9448, a: 0.26 },
    { shape: 1, c1: 0x3e3016, c2: 0x3e3016, a: 0.32 },
  ],
  rubble: [
    { shape: 5, c1: 0x8e7a84, c2: 0x7e6a72, a: 0.55, place: 'mid' },
    { shape: 5, c1: 0x8e7a84, c2: 0x7e6a72, a: 0.52, place: 'mid' },
    { shape: 1, c1: 0x1c100c, c2: 0x1c100c, a: 0.5 },
    { shape: 0, c1: 0x6a3418, c2: 0x6a3418, a: 0.5 },
    { shape: 3, c1: 0xd8561c, c2: 0xd8561c, a: 0.5 },
  ],
  coliseum: [
    { shape: 11, c1: 0x9a7440, c2: 0x6a4a28, a: 0.55, place: 'sig' },
    { shape: 10, c1: 0xf2d09a, c2: 0xe2bc82, a: 0.12, place: 'mid' },
    { shape: 5, c1: 0xf2d09a, c2: 0xe2bc82, a: 0.46, place: 'mid' },
    { shape: 2, c1: 0xf2d09a, c2: 0xe2bc82, a: 0.44, place: 'mid' },
    { shape: 0, c1: 0xa87e46, c2: 0xa87e46, a: 0.3 },
    { shape: 2, c1: 0xf2d09a, c2: 0xe2bc82, a: 0.34 },
    { shape: 1, c1: 0x8a6a3a, c2: 0x8a6a3a, a: 0.26 },
  ],
  hollow: [
    { shape: 7, c1: 0x6ad8e8, c2: 0x2a6a58, a: 0.3, place: 'mid' },
    { shape: 7, c1: 0x9a7aef, c2: 0x2e5a62, a: 0.28, place: 'mid' },
    { shape: 0, c1: 0x3e8aa0, c2: 0x3e8aa0, a: 0.4 },
    { shape: 3, c1: 0x6a58b8, c2: 0x6a58b8, a: 0.46 },
    { shape: 1, c1: 0x141a48, c2: 0x141a48, a: 0.4 },
  ],
  passes: [
    { shape: 12, c1: 0xd6c290, c2: 0xe6d3a2, a: 0.6, place: 'sig' },
    { shape: 8, c1: 0x8a7a48, c2: 0x5a4a28, a: 0.62, place: 'mid' },
    { shape: 5, c1: 0xe6d3a2, c2: 0xd6c290, a: 0.46, place: 'mid' },
    { shape: 5, c1: 0xe6d3a2, c2: 0xd6c290, a: 0.44, place: 'mid' },
    { shape: 2, c1: 0xe6d3a2, c2: 0xd6c290, a: 0.32 },
    { shape: 1, c1: 0x7a6a40, c2: 0x7a6a40, a: 0.3 },
    { shape: 0, c1: 0x9a8a5a, c2: 0x9a8a5a, a: 0.26 },
  ],
};

/** All props of a map. A landmark of the layout carries an index into this string. */
export function compositionString({ protos, low, sig, story, story2, stories = [] }: MapComposition): string {
  const told = [story, ...(story2 ? [story2] : []), ...stories];
  return protos + low + SIG_CODES[sig] + told.map((kind) => STORY_CODES[kind]).join('');
}
