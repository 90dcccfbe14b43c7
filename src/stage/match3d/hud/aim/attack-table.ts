// How far each form's basic attack reaches, for cub, youth and elder.
// Measured by `npm run forge -- creatures attacks`; do not edit.
import type { SpeciesId } from '../../../../game/rules/creatures';
import type { AttackReach } from './attack-probe';

export const ATTACK_TABLE: Readonly<Record<SpeciesId, readonly AttackReach[]>> = {
  blazelion: [
    { len: 281.7, hw: 26, spread: 0 },
    { len: 285.7, hw: 26, spread: 0 },
    { len: 289.7, hw: 26, spread: 0 },
  ],
  aquaserpent: [
    { len: 481.8, hw: 10, spread: 0 },
    { len: 485.8, hw: 10, spread: 0 },
    { len: 489.8, hw: 10, spread: 0 },
  ],
  thornstag: [
    { len: 266, hw: 26, spread: 0 },
    { len: 266, hw: 26, spread: 0 },
    { len: 266, hw: 26, spread: 0 },
  ],
  voltfox: [
    { len: 1231.4, hw: 10, spread: 0 },
    { len: 1235.4, hw: 10, spread: 0 },
    { len: 1239.4, hw: 10, spread: 0 },
  ],
  stonegolem: [
    { len: 252.7, hw: 6, spread: 0.52 },
    { len: 256.7, hw: 6, spread: 0.52 },
    { len: 260.7, hw: 6, spread: 0.52 },
  ],
  nightraven: [
    { len: 588.582, hw: 5, spread: 0.98 },
    { len: 592.521, hw: 5, spread: 0.98 },
    { len: 596.46, hw: 5, spread: 0.98 },
  ],
  embergecko: [
    { len: 433.156, hw: 11, spread: 4.712 },
    { len: 437.121, hw: 11, spread: 4.712 },
    { len: 441.086, hw: 11, spread: 4.712 },
  ],
  frostbear: [
    { len: 246.308, hw: 26, spread: 5.891 },
    { len: 246.308, hw: 26, spread: 5.891 },
    { len: 246.308, hw: 26, spread: 5.891 },
  ],
  leafmantis: [
    { len: 381.23, hw: 20, spread: 0 },
    { len: 385.23, hw: 20, spread: 0 },
    { len: 389.23, hw: 20, spread: 0 },
  ],
  cryswolf: [
    { len: 459.08, hw: 5, spread: 0.88 },
    { len: 463.08, hw: 5, spread: 0.88 },
    { len: 467.08, hw: 5, spread: 0.88 },
  ],
  shadowpanther: [
    { len: 400, hw: 11, spread: 0 },
    { len: 400, hw: 11, spread: 0 },
    { len: 400, hw: 11, spread: 0 },
  ],
  celestdragon: [
    { len: 398.464, hw: 11, spread: 0.44 },
    { len: 402.464, hw: 11, spread: 0.44 },
    { len: 406.464, hw: 11, spread: 0.44 },
  ],
  magmabull: [
    { len: 388, hw: 20, spread: 0 },
    { len: 388, hw: 23, spread: 0 },
    { len: 388, hw: 27, spread: 0 },
  ],
  krakling: [
    { len: 355, hw: 12, spread: 0 },
    { len: 359, hw: 12, spread: 0 },
    { len: 363, hw: 12, spread: 0 },
  ],
  steamdrake: [
    { len: 415.2, hw: 11, spread: 0 },
    { len: 419.2, hw: 11, spread: 0 },
    { len: 423.2, hw: 11, spread: 0 },
  ],
  cinderfox: [
    { len: 413.78, hw: 20, spread: 0 },
    { len: 417.78, hw: 20, spread: 0 },
    { len: 421.78, hw: 20, spread: 0 },
  ],
  boltpyrax: [
    { len: 466.68, hw: 11, spread: 3.142 },
    { len: 470.68, hw: 11, spread: 3.142 },
    { len: 474.68, hw: 11, spread: 3.142 },
  ],
  lavabeast: [
    { len: 391.72, hw: 14, spread: 5.027 },
    { len: 395.72, hw: 14, spread: 5.027 },
    { len: 399.72, hw: 14, spread: 5.027 },
  ],
  ashpanther: [
    { len: 412.654, hw: 6, spread: 5.236 },
    { len: 416.654, hw: 6, spread: 5.236 },
    { len: 420.654, hw: 6, spread: 5.236 },
  ],
  tidewolf: [
    { len: 411.6, hw: 20, spread: 0 },
    { len: 415.6, hw: 20, spread: 0 },
    { len: 419.6, hw: 20, spread: 0 },
  ],
  glacieraptor: [
    { len: 793, hw: 9, spread: 0.56 },
    { len: 797, hw: 9, spread: 0.56 },
    { len: 801, hw: 9, spread: 0.56 },
  ],
  mudgolem: [
    { len: 413, hw: 13, spread: 0 },
    { len: 417, hw: 13, spread: 0 },
    { len: 421, hw: 13, spread: 0 },
  ],
  mistviper: [
    { len: 408.6, hw: 8, spread: 0.18 },
    { len: 412.6, hw: 8, spread: 0.18 },
    { len: 416.6, hw: 8, spread: 0.18 },
  ],
  voltstag: [
    { len: 525, hw: 11, spread: 0 },
    { len: 529, hw: 11, spread: 0 },
    { len: 533, hw: 11, spread: 0 },
  ],
  irongrove: [
    { len: 400, hw: 11, spread: 0 },
    { len: 400, hw: 11, spread: 0 },
    { len: 400, hw: 11, spread: 0 },
  ],
  thornraven: [
    { len: 569.265, hw: 5, spread: 5.236 },
    { len: 574.242, hw: 5, spread: 5.236 },
    { len: 546.633, hw: 5, spread: 5.236 },
  ],
  boulderawk: [
    { len: 624.412, hw: 15, spread: 0 },
    { len: 624.412, hw: 15, spread: 0 },
    { len: 624.412, hw: 15, spread: 0 },
  ],
  voidwyrm: [
    { len: 265.35, hw: 10, spread: 0 },
    { len: 269.35, hw: 10, spread: 0 },
    { len: 273.35, hw: 10, spread: 0 },
  ],
  gravemoth: [
    { len: 356.995, hw: 10, spread: 0 },
    { len: 356.995, hw: 10, spread: 0 },
    { len: 356.995, hw: 10, spread: 0 },
  ],
  scorchtalon: [
    { len: 751.8, hw: 11, spread: 0 },
    { len: 755.8, hw: 11, spread: 0 },
    { len: 759.8, hw: 11, spread: 0 },
  ],
  thundermane: [
    { len: 323.561, hw: 12, spread: 4.712 },
    { len: 333.096, hw: 12, spread: 4.712 },
    { len: 342.636, hw: 12, spread: 4.712 },
  ],
  emberveil: [
    { len: 260.9, hw: 34, spread: 0.53 },
    { len: 264.9, hw: 34, spread: 0.53 },
    { len: 268.9, hw: 34, spread: 0.53 },
  ],
  ashblaze: [
    { len: 360, hw: 8, spread: 4.712 },
    { len: 364, hw: 8, spread: 4.712 },
    { len: 368, hw: 8, spread: 4.712 },
  ],
  torrentdrake: [
    { len: 372.96, hw: 8, spread: 0.28 },
    { len: 376.96, hw: 8, spread: 0.28 },
    { len: 380.96, hw: 8, spread: 0.28 },
  ],
  briarblade: [
    { len: 183.529, hw: 18, spread: 0.873 },
    { len: 183.529, hw: 18, spread: 0.873 },
    { len: 183.529, hw: 18, spread: 0.873 },
  ],
  thornwolf: [
    { len: 400, hw: 11, spread: 0 },
    { len: 400, hw: 11, spread: 0 },
    { len: 400, hw: 11, spread: 0 },
  ],
  shockglacer: [
    { len: 426.515, hw: 7, spread: 5.027 },
    { len: 430.515, hw: 7, spread: 5.027 },
    { len: 434.515, hw: 7, spread: 5.027 },
  ],
  swampserpent: [
    { len: 426.913, hw: 6, spread: 5.312 },
    { len: 430.877, hw: 6, spread: 5.312 },
    { len: 434.841, hw: 6, spread: 5.312 },
  ],
  phantomfang: [
    { len: 413.997, hw: 20, spread: 0 },
    { len: 417.997, hw: 20, spread: 0 },
    { len: 421.997, hw: 20, spread: 0 },
  ],
  sparkhorn: [
    { len: 478, hw: 9, spread: 0.1 },
    { len: 482, hw: 9, spread: 0.1 },
    { len: 486, hw: 9, spread: 0.1 },
  ],
  rootkin: [
    { len: 332, hw: 7, spread: 0 },
    { len: 336, hw: 7, spread: 0 },
    { len: 340, hw: 7, spread: 0 },
  ],
  briarwing: [
    { len: 669.773, hw: 6, spread: 0.7 },
    { len: 673.773, hw: 6, spread: 0.7 },
    { len: 677.773, hw: 6, spread: 0.7 },
  ],
  galestrike: [
    { len: 399, hw: 11, spread: 0.676 },
    { len: 403, hw: 11, spread: 0.676 },
    { len: 407, hw: 11, spread: 0.676 },
  ],
  voidgale: [
    { len: 434.531, hw: 30, spread: 0.408 },
    { len: 438.36, hw: 30, spread: 0.408 },
    { len: 442.192, hw: 30, spread: 0.408 },
  ],
  gravemoss: [
    { len: 382, hw: 6, spread: 0 },
    { len: 386, hw: 6, spread: 0 },
    { len: 390, hw: 6, spread: 0 },
  ],
  pyroclast: [
    { len: 430.24, hw: 14, spread: 1.1 },
    { len: 434.24, hw: 14, spread: 1.1 },
    { len: 438.24, hw: 14, spread: 1.1 },
  ],
};
