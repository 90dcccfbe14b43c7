// The grounds of the element war: for each element one long field, framed by its own stone. A match lays them side by
// side in any order, so the same road leads through the middle of each.
import type { Tones } from '../colour';
import { type Court, onEarth, onMat, type PlateLook } from './look';
import type { Place } from './places';
import type { Site } from './sites';

interface Element extends Pick<PlateLook, 'material' | 'earth' | 'strew'> {
  stone: Tones;
  accent: number;
}

/** A fifth of the square that ten fight on. */
const FIELD = { width: 442, height: 2210 };
/** Two fields share a row of stones: every other stone lies across both, so half of one must end at their border. */
const STONE = FIELD.width / 12;
const KERB = 0.75 * STONE;
/** The places that bear the element's sign. */
const ROUNDS = [0.3, 0.7];

const ELEMENTS: Record<string, Element> = {
  fire: {
    material: { tones: [0x7a5650, 0x946a60, 0xac8074], drift: 0xa06450, surface: 'crust' },
    earth: { tones: [0x50383c, 0x664a4c, 0x765854], surface: 'molten', shine: 0xf08040 },
    stone: [0x745458, 0x94706e, 0xb89490],
    accent: 0xb46848,
    strew: [onMat('pebble', 14, 0x54404a, 0xb89488), onMat('spark', 10, 0xff9a3c)],
  },
  water: {
    material: { tones: [0xd0bc8c, 0xe6d4a8, 0xf4e8c4], drift: 0xe4ccb0, surface: 'ripples' },
    earth: { tones: [0x60b0b4, 0x84ccc4, 0x70c4cc], surface: 'wet', shine: 0xf0fffa },
    stone: [0x94b0a8, 0xbcd4c4, 0xe4f0e0],
    accent: 0x3c9cb4,
    strew: [onMat('shell', 18, 0xfff6ea, 0xffbca8)],
  },
  storm: {
    material: { tones: [0x466c9c, 0x5c84b0, 0x789cc0], drift: 0x6874b4, surface: 'blades' },
    earth: { tones: [0x384c84, 0x4c629c, 0x5c72a8], surface: 'cracked' },
    stone: [0x6880b0, 0x90a8d0, 0xbcd0ec],
    accent: 0xe0c048,
    strew: [
      onMat('tuft', 36, 0x3c5c84, 0x9cc0d8),
      onMat('flower', 12, 0xfff090),
      onEarth('pebble', 20, 0x9ca0c0),
    ],
  },
  nature: {
    material: { tones: [0x58983c, 0x78b44a, 0x98cc5c], drift: 0x64ac58, surface: 'blades' },
    earth: { tones: [0x98703f, 0xbc9258, 0xd0aa70], surface: 'dirt' },
    stone: [0x989878, 0xc0bc98, 0xe0dcbc],
    accent: 0x5c9c48,
    strew: [onMat('tuft', 50, 0x4c8c38, 0xa0d064), onMat('flower', 30, 0xffffff, 0xffb3c7, 0xfff0a0)],
  },
  ice: {
    material: { tones: [0xa8c0e4, 0xccdcf4, 0xecf4ff], drift: 0xd0d4f4, surface: 'drifts' },
    earth: { tones: [0x88a8d4, 0xa4c4e8, 0xb4d4f0], surface: 'glassy', shine: 0xecf8ff },
    stone: [0x84a0d4, 0xb0c8ec, 0xdceafc],
    accent: 0x68b4e8,
    strew: [onMat('glint', 20, 0xffffff), onEarth('pebble', 14, 0xe4eefc)],
  },
};

export const ELEMENT_PLACES = Object.entries(ELEMENTS).map(
  ([element, { stone, accent, ...look }]): [string, Place] => [
    element,
    {
      site: roadSite,
      look: {
        ...look,
        laneWidth: [32, 54],
        shore: look.earth.tones,
        water: look.earth.tones,
        paving: { tones: stone, accent, size: STONE, missing: 0.06 },
        courts: [
          ...ROUNDS.map((y): Court => ({ x: 0.5, y, rx: 4 * STONE, floor: 'circles' })),
          ...[0, 1].map((x): Court => ({ x, y: 0.5, rx: KERB, ry: FIELD.height, floor: 'slabs' })),
        ],
      },
    },
  ],
);

/** A road across, and one that joins the two rounds. */
function roadSite(): Site {
  const { width, height } = FIELD;
  const between = (from: number, until: number) =>
    Array.from({ length: 41 }, (_, step) => from + ((until - from) * step) / 40);
  return {
    ...FIELD,
    walls: [],
    waters: [],
    bushes: [],
    lanes: [
      between(-60, width + 60).map((x) => ({ x, y: height / 2 })),
      between(ROUNDS[0] * height, ROUNDS[1] * height).map((y) => ({ x: width / 2, y })),
    ],
  };
}
