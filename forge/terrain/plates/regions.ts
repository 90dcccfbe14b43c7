// The grounds on which wild creatures are tamed, one for each region. Each has its own lie of the land:
// how many trails cross it, what opens in its middle and at its sides, and the sign that is worn into it.
import type { Tones } from '../colour';
import { type Court, emblem, middle, onMat, type PlateLook } from './look';
import type { Place } from './places';
import { openSite } from './sites';

/**
 * A flat record that mixes what shapes the site, `trails` and `turn`, with what colours it;
 * REGION_PLACES parts the two again. The look's fields are picked from PlateLook, so their types
 * follow it and `paving` stays optional. Keys that are not picked, such as `tracks` or `verge`,
 * are refused in the table below.
 */
interface Region extends Pick<PlateLook, 'material' | 'earth' | 'laneWidth' | 'strew' | 'paving'> {
  /**
   * Zero is allowed: shadowabyss, sunscar and dragonthrone have no trails and rely on their
   * courts. They must still give a turn and a lane width, because the type demands both.
   */
  trails: number;
  /** Direction of the first trail. */
  turn: number;
  /**
   * Required here, though optional in PlateLook, so each region has to say what opens in it. A
   * court may run over the edge: the one in tidereef at 0.9 has its centre at 1080 and a half
   * width of 330, so it spans 750 to 1410 on a side of 1200.
   */
  courts: Court[];
}

/**
 * Width and height of each region in arena units. Court centres are fractions and move with it,
 * but radii and lane widths are plain units and would not grow along. The area is 1.44 million
 * square units, so a strewing of 50 groups comes to about 72, and `paintPlate` makes the picture
 * 1632 pixels wide.
 */
const SIDE = 1200;

/**
 * The parameter type is looked up from PlateLook, so a surface added there is accepted here at
 * once. The choice matters beyond texture: glacier's 'powder' is what makes `paintPlate` add the
 * snow signs to it.
 */
function mat(surface: PlateLook['material']['surface'], tones: Tones, drift: number): PlateLook['material'] {
  return { surface, tones, drift };
}

/**
 * The counterpart of `middle` for a court anywhere, with its centre in fractions and its radii in
 * units; it sets no emblem, so the sign stays with the middle court. Dragonthrone uses it at the
 * centre as well: 90 by 600 makes a strip 180 units wide that runs the full 1200 from top to
 * bottom.
 */
function patch(floor: Court['floor'], x: number, y: number, radiusX: number, radiusY: number): Court {
  return { floor, x, y, rx: radiusX, ry: radiusY };
}

/**
 * Some fields go together, and the types do not check it. Regions with `paving` have a middle
 * court of 'slabs' or 'circles', while those without use 'earth' or 'ice'. Molten, wet and glassy
 * earth comes with a `shine`; dirt, cracked earth and ice do without. Only voidsanctum paves its
 * lanes too. A new region should keep to these pairs. The `missing` of the stones runs from 0, a
 * whole floor, to 0.9 in ashenwastes, where one stone in ten is left.
 */
const REGIONS: Record<string, Region> = {
  emberwild: {
    material: mat('blades', [0x9c7c44, 0xb89856, 0xccb06c], 0xb48450),
    earth: { tones: [0x54403c, 0x70564c, 0x806456], surface: 'molten', shine: 0xe8782c },
    trails: 3,
    turn: 0.5,
    laneWidth: [30, 70],
    courts: [middle('earth', 250, 200, emblem('flame', 110, 0xf0a04c)), patch('earth', 0.16, 0.2, 130, 90)],
    strew: [onMat('tuft', 50, 0x7c5c30, 0xd8bc78), onMat('spark', 8, 0xff9a3c)],
  },
  tidereef: {
    material: mat('ripples', [0xd4bc88, 0xecdaa8, 0xf8eecb], 0xecd0b0),
    earth: { tones: [0x74b4ac, 0x98d0c4, 0x88ccd0], surface: 'wet', shine: 0xf0fffa },
    trails: 1,
    turn: 0.9,
    laneWidth: [70, 130],
    courts: [
      middle('earth', 230, 170, emblem('drop', 100, 0xffffff)),
      patch('earth', 0.9, 0.9, 330, 260),
      patch('earth', 0.2, 0.24, 110, 70),
    ],
    strew: [onMat('shell', 22, 0xfff6ea, 0xffbca8), onMat('starfish', 8, 0xf08a64)],
  },
  verdant: {
    material: mat('blades', [0x5c9c44, 0x7cb650, 0x9cce60], 0x68b060),
    earth: { tones: [0xa07848, 0xc49c64, 0xd8b47c], surface: 'dirt' },
    trails: 2,
    turn: 2.2,
    laneWidth: [30, 56],
    courts: [middle('earth', 200, 180, emblem('fairyRing', 130, 0xffe0a0))],
    strew: [onMat('tuft', 50, 0x4c8c38, 0xa0d064), onMat('flower', 40, 0xffffff, 0xffb3c7, 0xfff0a0)],
  },
  thunder: {
    material: mat('blades', [0x686c90, 0x8084a8, 0x989cbc], 0x8878ac),
    earth: { tones: [0x4c4870, 0x645e8c, 0x74709c], surface: 'cracked' },
    trails: 5,
    turn: 0.1,
    laneWidth: [14, 34],
    courts: [middle('earth', 190, 190, emblem('bolt', 120, 0xfff090))],
    strew: [onMat('tuft', 44, 0x545880, 0xb0b4d0), onMat('glint', 12, 0xfff090)],
  },
  stonepeak: {
    material: mat('moss', [0x7c8c58, 0x98a468, 0xb0b87c], 0xa49c70),
    earth: { tones: [0x8c8070, 0xaca08c, 0xbcb29c], surface: 'cracked' },
    trails: 3,
    turn: 1.6,
    laneWidth: [70, 140],
    courts: [middle('earth', 340, 280, emblem('peak', 130, 0xf0e4c8))],
    strew: [onMat('pebble', 30, 0xc4bca8), onMat('flower', 14, 0xffffff, 0x8cb0ff)],
  },
  voidvale: {
    material: mat('moss', [0x443c6c, 0x585084, 0x6c649c], 0x485888),
    earth: { tones: [0x585074, 0x746c94, 0x847ca4], surface: 'dirt' },
    trails: 2,
    turn: 0.2,
    laneWidth: [40, 80],
    courts: [middle('earth', 280, 190, emblem('moon', 120, 0xd8e4ff))],
    strew: [onMat('tuft', 44, 0x38305c, 0x8478b4), onMat('cap', 14, 0xc08cf0)],
  },
  glacier: {
    material: mat('powder', [0xa9c6ec, 0xdceafa, 0xfafdff], 0xd0e8f8),
    earth: { tones: [0x6ca4dc, 0x94c8f0, 0xb8e0f8], surface: 'ice' },
    trails: 2,
    turn: 1.1,
    laneWidth: [60, 120],
    courts: [middle('ice', 330, 230, emblem('snowflake', 130, 0xffffff)), patch('ice', 0.82, 0.18, 120, 80)],
    strew: [onMat('glint', 30, 0xffffff)],
  },
  moltencore: {
    material: mat('crust', [0x443038, 0x584048, 0x6c5054], 0x64403c),
    earth: { tones: [0x6c3428, 0x8c4430, 0x9c5034], surface: 'molten', shine: 0xf8902c },
    trails: 6,
    turn: 0.4,
    laneWidth: [20, 52],
    courts: [middle('earth', 230, 230, emblem('sun', 140, 0xffb04c))],
    strew: [onMat('spark', 22, 0xff9a3c), onMat('pebble', 16, 0x30242c)],
  },
  shadowabyss: {
    material: mat('drifts', [0x2c2c48, 0x3c3c5c, 0x4c4c70], 0x34445c),
    earth: { tones: [0x242038, 0x302c4c, 0x3a3458], surface: 'glassy', shine: 0x7060b0 },
    trails: 0,
    turn: 0,
    laneWidth: [30, 60],
    courts: [middle('earth', 360, 300, emblem('claw', 150, 0x9b7ce0))],
    strew: [onMat('spark', 16, 0xa888ff), onMat('twig', 12, 0x201c34)],
  },
  celestialrift: {
    material: mat('drifts', [0x9484c8, 0xb4a4dc, 0xd0c4ec], 0xd4a8d8),
    earth: { tones: [0x444488, 0x5858a4, 0x6464b4], surface: 'glassy', shine: 0xd8d0ff },
    trails: 2,
    turn: 2.4,
    laneWidth: [50, 130],
    courts: [middle('earth', 200, 200, emblem('star', 130, 0xfff4c0))],
    strew: [onMat('glint', 50, 0xffffff, 0xfff0b0)],
  },
  sunscar: {
    material: mat('ripples', [0xdcb068, 0xf0cc88, 0xfae2a8], 0xf0bc80),
    earth: { tones: [0xb88c60, 0xd4ac7c, 0xe0bc8c], surface: 'cracked' },
    trails: 0,
    turn: 0,
    laneWidth: [30, 60],
    courts: [
      middle('earth', 270, 170, emblem('sun', 115, 0xfff0c8)),
      patch('earth', 0.14, 0.82, 170, 100),
      patch('earth', 0.84, 0.2, 120, 70),
    ],
    strew: [onMat('twig', 10, 0xfff4dc), onMat('pebble', 14, 0xc88c58)],
  },
  obsidianspires: {
    material: mat('crust', [0x6c6c84, 0x84849c, 0x9c9cb0], 0x7c8498),
    earth: { tones: [0x3c3c54, 0x50506c, 0x5c5c7c], surface: 'glassy', shine: 0xb0b0e0 },
    trails: 4,
    turn: 0.8,
    laneWidth: [24, 90],
    courts: [middle('earth', 170, 170, emblem('peak', 100, 0xc0c0f0))],
    strew: [onMat('pebble', 26, 0x3c3c54), onMat('glint', 12, 0xd8d8ff)],
  },
  typhoonreef: {
    material: mat('ripples', [0x84989c, 0xa0b4b0, 0xbcccc4], 0x94a8b8),
    earth: { tones: [0x447488, 0x5c94a4, 0x5c9cb4], surface: 'wet', shine: 0xe0f8ff },
    trails: 3,
    turn: 0.3,
    laneWidth: [40, 120],
    courts: [middle('earth', 300, 300, emblem('spiral', 200, 0xe0f8ff))],
    strew: [onMat('shell', 16, 0xe8f0ec), onMat('twig', 14, 0x4c6c5c)],
  },
  ashenwastes: {
    material: mat('drifts', [0x8c8484, 0xa8a09c, 0xbcb4b0], 0xa89490),
    earth: { tones: [0x605454, 0x7c6e6c, 0x8c7c78], surface: 'molten', shine: 0xc8583c },
    paving: { tones: [0x6c6260, 0x887c78, 0xa09490], accent: 0x9c5444, size: 56, missing: 0.9 },
    trails: 2,
    turn: 1.5,
    laneWidth: [36, 64],
    courts: [middle('slabs', 220, 170, emblem('flame', 100, 0xc8583c)), patch('slabs', 0.18, 0.26, 84, 110)],
    strew: [onMat('twig', 24, 0x443c3c), onMat('spark', 6, 0xff7a3c)],
  },
  primaljungle: {
    material: mat('moss', [0x347044, 0x44884c, 0x60a058], 0x388468),
    earth: { tones: [0x645434, 0x847048, 0x948054], surface: 'dirt' },
    paving: { tones: [0x6c7c58, 0x8c9870, 0xa4ac84], accent: 0xc0a848, size: 58, missing: 0.6 },
    trails: 4,
    turn: 0,
    laneWidth: [20, 42],
    courts: [middle('slabs', 175, 175, emblem('leaf', 120, 0xd8e890))],
    strew: [onMat('leaf', 40, 0x6cb454, 0x2c6440), onMat('flower', 14, 0xff6a5c, 0xffc84c)],
  },
  blizzardvault: {
    material: mat('drifts', [0xbcc8e0, 0xe0e8f4, 0xf8faff], 0xd8dcf0),
    earth: { tones: [0x7488ac, 0x94a8c8, 0xa4b8d4], surface: 'glassy', shine: 0xe4f2ff },
    paving: { tones: [0x7c94bc, 0x9cb4d8, 0xbcd0ec], accent: 0x64b4e0, size: 62, missing: 0 },
    trails: 1,
    turn: 4.7,
    laneWidth: [70, 80],
    courts: [middle('slabs', 280, 250, emblem('crystal', 150, 0xf0faff))],
    strew: [onMat('glint', 24, 0xffffff), onMat('pebble', 8, 0x94a8c8)],
  },
  dragonthrone: {
    material: mat('crust', [0x64383c, 0x7c4848, 0x945c54], 0x84503c),
    earth: { tones: [0x7c5c3c, 0x9c784c, 0xac8858], surface: 'dirt' },
    paving: { tones: [0x94703c, 0xb48c50, 0xd0ac6c], accent: 0xa83430, size: 60, missing: 0 },
    trails: 0,
    turn: 0,
    laneWidth: [30, 60],
    courts: [middle('circles', 250, 250, emblem('crown', 130, 0xffe490)), patch('slabs', 0.5, 0.5, 90, 600)],
    strew: [onMat('pebble', 30, 0xf0c04c), onMat('glint', 14, 0xffe490)],
  },
  voidsanctum: {
    material: mat('crust', [0x38244c, 0x4a3064, 0x5c4078], 0x54305c),
    earth: { tones: [0x40345c, 0x544878, 0x605488], surface: 'glassy', shine: 0xb078f0 },
    paving: { tones: [0x50447c, 0x685c98, 0x8074b0], accent: 0x9c48d0, lanes: 'slabs', size: 56, missing: 0 },
    trails: 4,
    turn: 0.785,
    laneWidth: [44, 50],
    courts: [middle('circles', 290, 290, emblem('eye', 140, 0xe0b0ff))],
    strew: [onMat('spark', 20, 0xd088ff)],
  },
  stormcolosseum: {
    material: mat('mown', [0x4c6878, 0x608088, 0x78989c], 0x5c7494),
    earth: { tones: [0x84807c, 0xa4a094, 0xb4b0a0], surface: 'dirt' },
    paving: { tones: [0x808498, 0x9ca0b4, 0xb8bccc], accent: 0xe0c848, size: 64, missing: 0.05 },
    trails: 4,
    turn: 0,
    laneWidth: [50, 56],
    courts: [middle('circles', 440, 440, emblem('bolt', 190, 0xffe860))],
    strew: [onMat('tuft', 36, 0x425c6c), onMat('pebble', 14, 0xa4a8bc)],
  },
};

/**
 * A list of pairs of id and Place, in the order in which the regions are written above. Taking
 * `trails` and `turn` out by name leaves a rest that holds only parts of a look. The return type
 * is needed: without it each pair would be inferred as an array of strings or places, not as a
 * pair. The copy is shallow, so materials and courts are still the objects in REGIONS.
 */
export const REGION_PLACES = Object.entries(REGIONS).map(
  ([id, { trails, turn, ...look }]): [string, Place] => [
    id,
    {
      // Each function holds on to its own region's numbers and lays the site out when called.
      // PlateLook demands a shore and a water, which a Region does not have, so the next line
      // lends them the tones of the earth. All three then point to one array, and recolouring a
      // region's earth recolours its shore and water with it.
      site: () => openSite(SIDE, SIDE, trails, turn),
      look: { ...look, shore: look.earth.tones, water: look.earth.tones },
    },
  ],
);
