// What the props are made of.

import { smoothstep } from '../../../src/game/core/numbers';
import { blend, rgb, type Tones } from '../colour';
import { cobbles, humps, newCell, noise } from '../noise';
import type { Material } from './solids';

/**
 * The paint of a Material may be absent. Taking undefined away lets the functions below promise a
 * callable result.
 */
type Paint = NonNullable<Material['paint']>;

export const SNOW: Tones = [0xa4bce4, 0xdce8f8, 0xffffff];
export const MOSS: Tones = [0x3c7a35, 0x6aa63c, 0xa4d058];

const plain = (...tones: Tones): Material => ({ tones });
/**
 * The gloss is the same for all of these, so a glow of 0 still leaves a bright highlight, as on
 * obsidian.
 */
const shiny = (glow: number, ...tones: Tones): Material => ({ tones, glow, gloss: 0.55 });
/**
 * One scratch cell shared by all vein paints, to spare an allocation for each pixel. Its values
 * hold until the next call of cobbles, so they must be read right after it.
 */
const cell = newCell();

/** Thin lines of a colour along the joints of a cell pattern. */
export function veins(hex: number, size: number, width: number, strength: number): Paint {
  // Converted once for each material, not again for each pixel.
  const ink = rgb(hex);
  return (colour, [x, y, z]) => {
    // The pattern is flat, so depth is sheared into both coordinates. Without the z terms the
    // joints would run straight back as stripes on faces that recede.
    cobbles(x + z * 0.4 + 9, y - z * 0.6 + 9, size, 7, cell);
    // Slow noise opens and closes the veins, so that they break off here and there and do not
    // outline whole cells.
    const open = smoothstep(0.1, 0.5, noise(x * 5 + 20, (y - z) * 5 + 23, 11));
    // A wide, faint halo lies under a narrow core. With a width of 0.008 the halo ends at 0.032
    // from the joint, while the core starts at 0.008 and is full from 0.0032 inwards. On the joint
    // itself both add up to 1.
    blend(
      colour,
      ink,
      strength *
        open *
        (0.3 * smoothstep(width * 4, 0, cell.edge) + 0.7 * smoothstep(width, width * 0.4, cell.edge)),
    );
  };
}

export function spots(hex: number, size: number, radius: number): Paint {
  const ink = rgb(hex);
  return (colour, [x, y, z]) =>
    blend(
      colour,
      ink,
      0.85 * smoothstep(radius, radius - 0.03, humps(x / size + 30, (z - y * 0.6) / size + 30, 5)),
    );
}

/** Streaks that are `dense` along each axis. */
export function streaks(hex: number, dense: readonly [number, number, number], strength: number): Paint {
  const ink = rgb(hex);
  return (colour, [x, y, z]) => {
    // A larger number makes the noise change faster along that axis, so the streaks run along the
    // axes with small numbers. The narrow step from 0.6 to 0.66 gives them crisp edges.
    const grain = noise(x * dense[0] + z * dense[2] + 300, y * dense[1] + 300, 9);
    blend(colour, ink, strength * smoothstep(0.6, 0.66, grain));
  };
}

export const LEAVES = {
  meadow: plain(0x2c6e34, 0x5ca838, 0xb4dc58),
  deep: plain(0x1e5238, 0x38863c, 0x84c04c),
  lime: plain(0x3e7c30, 0x7cb83c, 0xd0e468),
  olive: plain(0x3e6430, 0x74983c, 0xbccc68),
  sage: plain(0x356450, 0x649c6c, 0xb0d490),
  spruce: plain(0x1c4c54, 0x2f7c70, 0x74b894),
  frost: plain(0x2c5c84, 0x4c9cac, 0xa4e0dc),
  teal: plain(0x17566e, 0x26a09c, 0x88ecc0),
  violet: plain(0x35246e, 0x6a48b8, 0xb494f0),
  ember: plain(0x5c1c20, 0xb83c24, 0xf89c3c),
  scorched: plain(0x32262c, 0x6a4434, 0xb07c44),
  straw: plain(0x8a7030, 0xc8ac4c, 0xf4e48c),
  autumn: plain(0x9c3420, 0xe0742c, 0xfcc450),
} satisfies Record<string, Material>;

export const STONES = {
  grey: { tones: [0x64606c, 0x9c9690, 0xd8d0bc], paint: veins(0x504858, 0.4, 0.008, 0.4) },
  mossy: { tones: [0x5c5a64, 0x948e84, 0xccc4b0], cap: MOSS },
  highland: { tones: [0x746654, 0xb0a080, 0xe6d8b0] },
  desert: { tones: [0x8c3c2c, 0xd0723e, 0xf6c488], paint: streaks(0x8c3c2c, [1.2, 20, 1.2], 0.26) },
  sandstone: { tones: [0x96643c, 0xd4a866, 0xf8e2ac], paint: veins(0x80542c, 0.36, 0.007, 0.45) },
  marble: { tones: [0x807868, 0xbcb098, 0xf0e6cc], paint: veins(0x645c54, 0.36, 0.007, 0.45) },
  frost: { tones: [0x4c5c8c, 0x7c90bc, 0xb8cce8], cap: SNOW },
  basalt: { tones: [0x241e2a, 0x4c4250, 0x8a7470] },
  molten: { tones: [0x241c26, 0x4c3c44, 0x806460], paint: veins(0xff9430, 0.24, 0.013, 1) },
  storm: { tones: [0x3c446c, 0x6878a8, 0xacbce0], paint: veins(0xfff080, 0.42, 0.008, 0.9) },
  void: { tones: [0x241c48, 0x4c3c84, 0x8874c0], paint: veins(0xe080ff, 0.34, 0.009, 0.9) },
  reef: { tones: [0x4c6c78, 0x84a4a0, 0xccdcc8], paint: spots(0xf0e8d4, 0.09, 0.17) },
  clay: { tones: [0x8c4428, 0xc87848, 0xe8a870] },
} satisfies Record<string, Material>;

export const CRYSTALS = {
  ice: shiny(0.35, 0x4a7ce0, 0x8cc4fa, 0xf0fcff),
  cyan: shiny(0.45, 0x2860d8, 0x44bcf0, 0xc8fcff),
  amethyst: shiny(0.4, 0x4c28a8, 0x9c5ce8, 0xf0ccff),
  storm: shiny(0.45, 0xb87c20, 0xf4cc3c, 0xfffcc8),
  lava: shiny(0.6, 0xb8281c, 0xfc7c24, 0xffe070),
  obsidian: shiny(0, 0x1c1628, 0x3c3050, 0x84709c),
} satisfies Record<string, Material>;

export const BARK: Material = {
  tones: [0x4c2e24, 0x845434, 0xb8844c],
  paint: streaks(0x40261e, [26, 3, 9], 0.4),
};
/**
 * BARK varies fastest along x, which gives upright streaks for a trunk. Here y varies fastest, so
 * they follow a log that lies down.
 */
export const LOG_BARK: Material = { ...BARK, paint: streaks(0x40261e, [3, 30, 5], 0.4) };
export const CHARRED: Material = {
  tones: [0x201a20, 0x42322e, 0x745448],
  paint: veins(0xff7c28, 0.16, 0.007, 0.9),
};
export const WOOD = plain(0x9c6434, 0xd8a05c, 0xf8d490);
export const DARK_WOOD = plain(0x643c24, 0x9c6436, 0xd09858);
export const IRON: Material = { tones: [0x343848, 0x687088, 0xb4c0d4], gloss: 0.4 };
export const GOLD: Material = { tones: [0x9c5c1c, 0xe8ac34, 0xfff0a0], gloss: 0.6 };
export const BONE = plain(0xb09478, 0xe8d8b8, 0xfffaec);
export const SNOWBALL = plain(...SNOW);
export const FLAME = shiny(1, 0xe04018, 0xf8681c, 0xffa830);
export const FLAME_HEART = shiny(1, 0xffb030, 0xffd850, 0xfff8c8);
export const CACTUS: Material = {
  tones: [0x28643c, 0x4c9c4c, 0xa4d46c],
  // The sideways part of the normal is turned back into an angle, and eleven times that angle
  // gives the ribs. Because position plays no part, the ribs follow the arms too. Grooves begin
  // where the sine passes 0.5 and are deepest from 0.9.
  paint: (colour, _at, normal) =>
    blend(colour, rgb(0x1c4c34), 0.4 * smoothstep(0.5, 0.9, Math.sin(Math.asin(normal[0]) * 11))),
};

/**
 * The heart of a blossom is chosen by comparing its petals with the yellow entry itself, so a copy
 * of yellow would count as another colour.
 */
export const BLOOMS = {
  white: plain(0xc8c8e0, 0xf4f4f8, 0xffffff),
  pink: plain(0xc84478, 0xf880a8, 0xffc8d8),
  red: shiny(0, 0x981c2c, 0xe43c3c, 0xff8c70),
  yellow: plain(0xd08c1c, 0xfcc838, 0xfff098),
  blue: plain(0x4458c8, 0x7c9cf4, 0xc4d8ff),
  plum: shiny(0, 0x34185c, 0x6c34a4, 0xb070e0),
  coral: plain(0xb43c50, 0xf4746c, 0xffc0a0),
  glowing: shiny(0.8, 0x30b8d0, 0x70f0e8, 0xe0fff8),
} satisfies Record<string, Material>;

export function spottedCap(tones: Tones, glow = 0): Material {
  return { tones, glow, gloss: 0.3, paint: spots(0xfff6e4, 0.13, 0.27) };
}

/**
 * Returns a copy, because the leaves and stones passed in are shared with models that stay bare.
 */
export function capped(material: Material, cap: Tones): Material {
  return { ...material, cap };
}
