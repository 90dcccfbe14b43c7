// Where the heads of the fallen have their tops, in hundredths of the picture from its upper left, for cub, youth and elder.
// Measured by `npm run forge -- creatures fallen`; do not edit.
import type { SpeciesId } from '../../../game/rules/creatures';

export const FALLEN_HEADS: Readonly<Record<SpeciesId, readonly (readonly number[])[]>> = {
  blazelion: [
    [46, 20],
    [46, 33],
    [50, 39],
  ],
  aquaserpent: [
    [42, 46],
    [32, 54],
    [33, 50],
  ],
  thornstag: [
    [45, 21],
    [44, 27],
    [47, 34],
  ],
  voltfox: [
    [46, 18],
    [41, 52],
    [41, 60],
  ],
  stonegolem: [
    [36, 20],
    [25, 29],
    [32, 25],
  ],
  nightraven: [
    [39, 11],
    [35, 18],
    [36, 23],
  ],
  embergecko: [
    [53, 25],
    [50, 35],
    [20, 25],
  ],
  frostbear: [
    [39, 21],
    [55, 40],
    [26, 31],
  ],
  leafmantis: [
    [44, 13],
    [37, 23],
    [36, 28],
  ],
  cryswolf: [
    [37, 13],
    [32, 31],
    [44, 46],
  ],
  shadowpanther: [
    [41, 16],
    [44, 33],
    [58, 37],
  ],
  celestdragon: [
    [41, 24],
    [38, 31],
    [40, 41],
  ],
  magmabull: [
    [42, 17],
    [57, 30],
    [36, 24],
  ],
  krakling: [
    [40, 18],
    [48, 25],
    [53, 37],
  ],
  steamdrake: [
    [37, 13],
    [26, 19],
    [29, 26],
  ],
  cinderfox: [
    [48, 34],
    [46, 33],
    [22, 31],
  ],
  boltpyrax: [
    [42, 10],
    [39, 20],
    [38, 25],
  ],
  lavabeast: [
    [63, 37],
    [62, 49],
    [54, 55],
  ],
  ashpanther: [
    [44, 16],
    [51, 32],
    [32, 31],
  ],
  tidewolf: [
    [42, 31],
    [41, 44],
    [46, 51],
  ],
  glacieraptor: [
    [36, 3],
    [33, 8],
    [38, 26],
  ],
  mudgolem: [
    [40, 21],
    [38, 25],
    [39, 25],
  ],
  mistviper: [
    [19, 21],
    [19, 36],
    [27, 44],
  ],
  voltstag: [
    [40, 22],
    [38, 29],
    [34, 36],
  ],
  irongrove: [
    [39, 20],
    [41, 28],
    [43, 28],
  ],
  thornraven: [
    [35, 18],
    [31, 22],
    [37, 39],
  ],
  boulderawk: [
    [34, 10],
    [30, 12],
    [30, 20],
  ],
  voidwyrm: [
    [34, 34],
    [36, 34],
    [37, 33],
  ],
  gravemoth: [
    [46, 4],
    [39, 34],
    [37, 36],
  ],
  scorchtalon: [
    [40, 7],
    [36, 20],
    [37, 25],
  ],
  thundermane: [
    [47, 17],
    [45, 33],
    [43, 37],
  ],
  emberveil: [
    [43, 31],
    [37, 41],
    [36, 48],
  ],
  ashblaze: [
    [35, 16],
    [51, 33],
    [55, 43],
  ],
  torrentdrake: [
    [44, 23],
    [39, 33],
    [40, 47],
  ],
  briarblade: [
    [42, 18],
    [41, 26],
    [26, 45],
  ],
  thornwolf: [
    [35, 17],
    [38, 27],
    [52, 36],
  ],
  shockglacer: [
    [46, 25],
    [46, 37],
    [53, 47],
  ],
  swampserpent: [
    [46, 6],
    [36, 18],
    [28, 29],
  ],
  phantomfang: [
    [49, 25],
    [43, 33],
    [41, 38],
  ],
  sparkhorn: [
    [41, 24],
    [38, 32],
    [34, 30],
  ],
  rootkin: [
    [58, 3],
    [44, 28],
    [40, 32],
  ],
  briarwing: [
    [40, 3],
    [37, 6],
    [25, 37],
  ],
  galestrike: [
    [38, 14],
    [34, 38],
    [40, 44],
  ],
  voidgale: [
    [41, 7],
    [37, 24],
    [36, 22],
  ],
  gravemoss: [
    [70, 18],
    [67, 31],
    [64, 33],
  ],
  pyroclast: [
    [34, 11],
    [33, 14],
    [31, 38],
  ],
};
