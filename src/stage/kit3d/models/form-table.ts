// What each form's models and still measure, for cub, youth and elder.
// Measured by `npm run forge -- creatures`; do not edit.
import type { SpeciesId } from '../../../game/rules/creatures';
import type { FormMeasure } from './form-measure';

/** The digest of the files that were measured. */
export const FORM_FILES = 'ef65d448259c3cc37b807350ecae513e6631dbb5';

export const FORM_TABLE: Readonly<Record<SpeciesId, readonly FormMeasure[]>> = {
  blazelion: [
    {
      hero: { low: -0.0188, high: 4.4216, reach: 3.4141 },
      foe: { low: -0.0156, high: 4.4226, reach: 3.4138 },
      strides: { walk: 0.3902, run: 1.2071 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.609, growth: 0.9973 },
    },
    {
      hero: { low: -0.0174, high: 5.8446, reach: 4.6051 },
      foe: { low: -0.0093, high: 5.8442, reach: 4.6015 },
      strides: { walk: 0.5695, run: 1.7613 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6162, growth: 1.0142 },
    },
    {
      hero: { low: -0.0284, high: 8.9438, reach: 7.0627 },
      foe: { low: -0.0062, high: 8.9438, reach: 7.0165 },
      strides: { walk: 0.4989, run: 1.5434 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6231, growth: 1.0225 },
    },
  ],
  aquaserpent: [
    {
      hero: { low: -0.0003, high: 4.193, reach: 3.5483 },
      foe: { low: 0.0022, high: 4.193, reach: 3.5482 },
      strides: {},
      still: { top: 0.0625, bottom: 0.9063, luma: 0.5834, growth: 1.0059 },
    },
    {
      hero: { low: -0.0002, high: 5.8807, reach: 4.6581 },
      foe: { low: -0.0002, high: 5.8807, reach: 4.6586 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6241, growth: 1.0313 },
    },
    {
      hero: { low: 0.0023, high: 8.8077, reach: 7.565 },
      foe: { low: 0.0052, high: 8.8043, reach: 7.5632 },
      strides: {},
      still: { top: 0.0521, bottom: 0.9271, luma: 0.6315, growth: 1.03 },
    },
  ],
  thornstag: [
    {
      hero: { low: 0, high: 5.1369, reach: 3.7767 },
      foe: { low: 0, high: 5.1369, reach: 3.7707 },
      strides: { walk: 0.5308, run: 1.6383 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5409, growth: 1.0155 },
    },
    {
      hero: { low: 0, high: 7.5307, reach: 5.4363 },
      foe: { low: 0, high: 7.5307, reach: 5.4369 },
      strides: { walk: 0.6273, run: 1.9364 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5186, growth: 1.025 },
    },
    {
      hero: { low: 0, high: 10.0216, reach: 7.7843 },
      foe: { low: 0, high: 10.0136, reach: 7.7709 },
      strides: { walk: 0.5734, run: 1.7741 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5332, growth: 1.0215 },
    },
  ],
  voltfox: [
    {
      hero: { low: -0.0134, high: 4.0055, reach: 3.6412 },
      foe: { low: -0.0128, high: 4.0049, reach: 3.639 },
      strides: { walk: 0.4456, run: 1.3759 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6559, growth: 0.9993 },
    },
    {
      hero: { low: -0.0118, high: 5.3227, reach: 5.1503 },
      foe: { low: -0.0105, high: 5.3214, reach: 5.1504 },
      strides: { walk: 0.6655, run: 2.0508 },
      still: { top: 0.0833, bottom: 0.875, luma: 0.6352, growth: 1.0381 },
    },
    {
      hero: { low: -0.0164, high: 7.6125, reach: 7.5831 },
      foe: { low: -0.0159, high: 7.6128, reach: 7.5831 },
      strides: { walk: 0.6957, run: 2.1531 },
      still: { top: 0.0521, bottom: 0.9063, luma: 0.599, growth: 1.0118 },
    },
  ],
  stonegolem: [
    {
      hero: { low: -0.0542, high: 4.4112, reach: 3.0343 },
      foe: { low: -0.0438, high: 4.4035, reach: 3.0241 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6015, growth: 1.0425 },
    },
    {
      hero: { low: -0.07, high: 6.0803, reach: 4.3066 },
      foe: { low: -0.0576, high: 6.0803, reach: 4.2974 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5905, growth: 1.022 },
    },
    {
      hero: { low: -0.1046, high: 8.2715, reach: 6.3709 },
      foe: { low: -0.0926, high: 8.2737, reach: 6.3595 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5748, growth: 1.0206 },
    },
  ],
  nightraven: [
    {
      hero: { low: -0.011, high: 4.2538, reach: 3.8982 },
      foe: { low: -0.0101, high: 4.2538, reach: 3.8979 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.3651, growth: 1.0334 },
    },
    {
      hero: { low: -0.0054, high: 5.6151, reach: 5.7988 },
      foe: { low: -0.0046, high: 5.6142, reach: 5.8 },
      strides: {},
      still: { top: 0.0729, bottom: 0.8958, luma: 0.368, growth: 1.0054 },
    },
    {
      hero: { low: -0.0003, high: 7.8603, reach: 7.538 },
      foe: { low: 0.0025, high: 7.8612, reach: 7.539 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9167, luma: 0.3953, growth: 0.9853 },
    },
  ],
  embergecko: [
    {
      hero: { low: -0.0108, high: 3.1002, reach: 3.1335 },
      foe: { low: -0.0089, high: 3.0987, reach: 3.1333 },
      strides: { walk: 0.4815, run: 1.4888 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4496, growth: 1.0121 },
    },
    {
      hero: { low: -0.0063, high: 4.4607, reach: 5.1642 },
      foe: { low: -0.0071, high: 4.4623, reach: 5.1653 },
      strides: { walk: 0.5352, run: 1.6541 },
      still: { top: 0.0521, bottom: 0.9271, luma: 0.4872, growth: 1.0563 },
    },
    {
      hero: { low: -0.0073, high: 8.2251, reach: 8.201 },
      foe: { low: -0.0079, high: 8.2257, reach: 8.1999 },
      strides: { walk: 0.4696, run: 1.4497 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5175, growth: 1.0125 },
    },
  ],
  frostbear: [
    {
      hero: { low: -0.0387, high: 3.5127, reach: 3.3245 },
      foe: { low: -0.0373, high: 3.5118, reach: 3.324 },
      strides: { walk: 0.4579, run: 1.4139 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.7452, growth: 1.0059 },
    },
    {
      hero: { low: -0.047, high: 5.1052, reach: 4.9393 },
      foe: { low: -0.0396, high: 5.1084, reach: 4.9374 },
      strides: { walk: 0.5593, run: 1.7298 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.7203, growth: 1.0059 },
    },
    {
      hero: { low: -0.088, high: 8.5192, reach: 6.4739 },
      foe: { low: -0.0572, high: 8.5192, reach: 6.4415 },
      strides: { walk: 0.4808, run: 1.4832 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.7113, growth: 1.0137 },
    },
  ],
  leafmantis: [
    {
      hero: { low: -0.0153, high: 4.3148, reach: 3.1367 },
      foe: { low: -0.0153, high: 4.3148, reach: 3.137 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6917, growth: 1.0139 },
    },
    {
      hero: { low: -0.0153, high: 6.3309, reach: 4.7025 },
      foe: { low: -0.0104, high: 6.3309, reach: 4.7006 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6818, growth: 1.0135 },
    },
    {
      hero: { low: -0.0223, high: 8.8787, reach: 6.9984 },
      foe: { low: -0.0222, high: 8.8787, reach: 6.9976 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.474, growth: 1.0059 },
    },
  ],
  cryswolf: [
    {
      hero: { low: -0.0149, high: 3.9436, reach: 3.4102 },
      foe: { low: -0.0139, high: 3.9427, reach: 3.3959 },
      strides: { walk: 0.478, run: 1.4749 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6656, growth: 0.9758 },
    },
    {
      hero: { low: -0.015, high: 5.1664, reach: 4.6442 },
      foe: { low: -0.0127, high: 5.1641, reach: 4.6281 },
      strides: { walk: 0.7132, run: 2.2031 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.666, growth: 0.9775 },
    },
    {
      hero: { low: -0.0259, high: 7.0117, reach: 6.8329 },
      foe: { low: -0.009, high: 7.0164, reach: 6.8315 },
      strides: { walk: 0.6537, run: 2.0219 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6612, growth: 0.9922 },
    },
  ],
  shadowpanther: [
    {
      hero: { low: -0.0159, high: 3.5883, reach: 3.4457 },
      foe: { low: -0.0094, high: 3.5865, reach: 3.4436 },
      strides: { walk: 0.4909, run: 1.5171 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.2853, growth: 0.9925 },
    },
    {
      hero: { low: -0.0131, high: 5.4778, reach: 4.9026 },
      foe: { low: -0.0114, high: 5.4775, reach: 4.9027 },
      strides: { walk: 0.6525, run: 2.0118 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.2796, growth: 0.9905 },
    },
    {
      hero: { low: -0.0227, high: 7.3168, reach: 7.2915 },
      foe: { low: -0.026, high: 7.3202, reach: 7.2941 },
      strides: { walk: 0.6077, run: 1.8788 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.3081, growth: 1.0059 },
    },
  ],
  celestdragon: [
    {
      hero: { low: -0.0219, high: 4.1543, reach: 3.9173 },
      foe: { low: -0.0235, high: 4.1561, reach: 3.9186 },
      strides: { walk: 0.3518, run: 1.089 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6409, growth: 1.0197 },
    },
    {
      hero: { low: -0.0177, high: 6.215, reach: 6.0654 },
      foe: { low: -0.0149, high: 6.2168, reach: 6.0648 },
      strides: { walk: 0.4521, run: 1.398 },
      still: { top: 0.0521, bottom: 0.9271, luma: 0.6467, growth: 1.0118 },
    },
    {
      hero: { low: -0.0295, high: 9.1415, reach: 8.8298 },
      foe: { low: -0.0192, high: 9.1382, reach: 8.8269 },
      strides: { walk: 0.411, run: 1.2682 },
      still: { top: 0.0521, bottom: 0.9167, luma: 0.65, growth: 0.9982 },
    },
  ],
  magmabull: [
    {
      hero: { low: -0.0013, high: 3.609, reach: 3.409 },
      foe: { low: -0.0001, high: 3.609, reach: 3.4092 },
      strides: { walk: 0.483, run: 1.4927 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.3579, growth: 0.9993 },
    },
    {
      hero: { low: 0.0003, high: 5.1924, reach: 5.1042 },
      foe: { low: -0.0013, high: 5.194, reach: 5.1003 },
      strides: { walk: 0.5956, run: 1.844 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.3574, growth: 0.9935 },
    },
    {
      hero: { low: -0.0198, high: 8.912, reach: 6.718 },
      foe: { low: 0, high: 8.912, reach: 6.7109 },
      strides: { walk: 0.4584, run: 1.4136 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.3282, growth: 0.9895 },
    },
  ],
  krakling: [
    {
      hero: { low: 0.0059, high: 3.4354, reach: 3.0438 },
      foe: { low: 0.007, high: 3.4366, reach: 3.0345 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5408, growth: 1.0178 },
    },
    {
      hero: { low: 0.0081, high: 4.3497, reach: 4.1262 },
      foe: { low: 0.0125, high: 4.3448, reach: 4.1229 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9167, luma: 0.4526, growth: 0.988 },
    },
    {
      hero: { low: 0.073, high: 7.7882, reach: 7.0785 },
      foe: { low: 0.0999, high: 7.7881, reach: 7.0383 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4326, growth: 1.0313 },
    },
  ],
  steamdrake: [
    {
      hero: { low: -0.0404, high: 4.2897, reach: 3.3241 },
      foe: { low: -0.0373, high: 4.2897, reach: 3.3167 },
      strides: { walk: 0.3751, run: 1.1577 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4889, growth: 1.0231 },
    },
    {
      hero: { low: -0.0356, high: 5.4797, reach: 4.6016 },
      foe: { low: -0.0338, high: 5.4797, reach: 4.6013 },
      strides: { walk: 0.4619, run: 1.429 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4913, growth: 1.0059 },
    },
    {
      hero: { low: -0.0645, high: 7.5484, reach: 6.9306 },
      foe: { low: -0.0549, high: 7.5301, reach: 6.9138 },
      strides: { walk: 0.4816, run: 1.4855 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5222, growth: 1.0181 },
    },
  ],
  cinderfox: [
    {
      hero: { low: -0.0138, high: 3.7945, reach: 3.5411 },
      foe: { low: -0.0078, high: 3.7936, reach: 3.5394 },
      strides: { walk: 0.3876, run: 1.197 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4734, growth: 1.0304 },
    },
    {
      hero: { low: -0.0123, high: 4.7717, reach: 4.607 },
      foe: { low: -0.0092, high: 4.7738, reach: 4.6079 },
      strides: { walk: 0.5863, run: 1.8129 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.4746, growth: 0.9936 },
    },
    {
      hero: { low: -0.039, high: 7.6166, reach: 7.0463 },
      foe: { low: -0.0287, high: 7.6098, reach: 7.0402 },
      strides: { walk: 0.5329, run: 1.6462 },
      still: { top: 0.0625, bottom: 0.8958, luma: 0.4916, growth: 1.0306 },
    },
  ],
  boltpyrax: [
    {
      hero: { low: -0.0111, high: 4.7911, reach: 4.3043 },
      foe: { low: -0.0134, high: 4.7934, reach: 4.3067 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9167, luma: 0.5131, growth: 1.0134 },
    },
    {
      hero: { low: -0.0059, high: 6.3246, reach: 5.9021 },
      foe: { low: 0.0025, high: 6.3212, reach: 5.8997 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9167, luma: 0.5266, growth: 1.0059 },
    },
    {
      hero: { low: -0.0001, high: 8.956, reach: 8.6031 },
      foe: { low: 0.0056, high: 8.958, reach: 8.6038 },
      strides: {},
      still: { top: 0.0521, bottom: 0.9167, luma: 0.5595, growth: 1.0207 },
    },
  ],
  lavabeast: [
    {
      hero: { low: -0.0381, high: 3.0975, reach: 3.737 },
      foe: { low: -0.0351, high: 3.0984, reach: 3.7321 },
      strides: { walk: 0.4743, run: 1.4638 },
      still: { top: 0.0938, bottom: 0.8646, luma: 0.4376, growth: 1.0261 },
    },
    {
      hero: { low: -0.059, high: 4.0752, reach: 5.049 },
      foe: { low: -0.0593, high: 4.0772, reach: 5.0499 },
      strides: { walk: 0.6174, run: 1.9086 },
      still: { top: 0.1042, bottom: 0.8646, luma: 0.4224, growth: 1.027 },
    },
    {
      hero: { low: -0.1104, high: 9.5951, reach: 8.9661 },
      foe: { low: -0.0662, high: 9.591, reach: 8.9524 },
      strides: { walk: 0.4358, run: 1.348 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4045, growth: 1.0131 },
    },
  ],
  ashpanther: [
    {
      hero: { low: -0.0192, high: 4.3295, reach: 3.3759 },
      foe: { low: -0.0192, high: 4.3295, reach: 3.3771 },
      strides: { walk: 0.4181, run: 1.2924 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5352, growth: 0.9903 },
    },
    {
      hero: { low: -0.0135, high: 5.477, reach: 4.4761 },
      foe: { low: -0.0138, high: 5.4772, reach: 4.4678 },
      strides: { walk: 0.6352, run: 1.9642 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5114, growth: 1.0295 },
    },
    {
      hero: { low: -0.0499, high: 8.319, reach: 7.8429 },
      foe: { low: -0.0456, high: 8.3225, reach: 7.844 },
      strides: { walk: 0.5189, run: 1.6096 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.538, growth: 1.0059 },
    },
  ],
  tidewolf: [
    {
      hero: { low: -0.0143, high: 3.9271, reach: 3.5063 },
      foe: { low: -0.0165, high: 3.9293, reach: 3.5069 },
      strides: { walk: 0.4244, run: 1.3148 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.618, growth: 1.0059 },
    },
    {
      hero: { low: -0.0145, high: 5.1412, reach: 4.6519 },
      foe: { low: -0.0144, high: 5.1417, reach: 4.6515 },
      strides: { walk: 0.6086, run: 1.8856 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5765, growth: 0.9935 },
    },
    {
      hero: { low: -0.0244, high: 7.6479, reach: 6.7358 },
      foe: { low: -0.0071, high: 7.6451, reach: 6.7286 },
      strides: { walk: 0.4864, run: 1.5004 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5681, growth: 1.0059 },
    },
  ],
  glacieraptor: [
    {
      hero: { low: -0.0112, high: 3.2527, reach: 3.5323 },
      foe: { low: -0.0117, high: 3.2534, reach: 3.5331 },
      strides: { walk: 0.4552, run: 1.4065 },
      still: { top: 0.0625, bottom: 0.9063, luma: 0.6989, growth: 1.0118 },
    },
    {
      hero: { low: -0.0063, high: 4.5653, reach: 4.9267 },
      foe: { low: -0.0087, high: 4.5677, reach: 4.9289 },
      strides: { walk: 0.5288, run: 1.6393 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.7535, growth: 0.9688 },
    },
    {
      hero: { low: 0.0001, high: 7.1999, reach: 7.373 },
      foe: { low: -0.0001, high: 7.2002, reach: 7.3716 },
      strides: { walk: 0.4695, run: 1.4539 },
      still: { top: 0.0625, bottom: 0.9063, luma: 0.7321, growth: 1.0244 },
    },
  ],
  mudgolem: [
    {
      hero: { low: -0.0388, high: 3.8391, reach: 2.93 },
      foe: { low: -0.036, high: 3.8391, reach: 2.9284 },
      strides: { walk: 0.2865, run: 0.8849 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4632, growth: 1.0359 },
    },
    {
      hero: { low: -0.0543, high: 5.5216, reach: 4.2679 },
      foe: { low: -0.0457, high: 5.5199, reach: 4.259 },
      strides: { walk: 0.3319, run: 1.0269 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4502, growth: 1.0184 },
    },
    {
      hero: { low: -0.0848, high: 8.1762, reach: 6.4697 },
      foe: { low: -0.0816, high: 8.172, reach: 6.4606 },
      strides: { walk: 0.3394, run: 1.052 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4421, growth: 1.0181 },
    },
  ],
  mistviper: [
    {
      hero: { low: 0.001, high: 3.7541, reach: 3.1051 },
      foe: { low: 0.003, high: 3.7476, reach: 3.1035 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6702, growth: 1.0368 },
    },
    {
      hero: { low: 0.0014, high: 5.7276, reach: 4.4422 },
      foe: { low: 0.0026, high: 5.7276, reach: 4.4296 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6518, growth: 1.0407 },
    },
    {
      hero: { low: 0.0024, high: 9.3005, reach: 7.0158 },
      foe: { low: 0.0092, high: 9.3005, reach: 7.004 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6502, growth: 1.0359 },
    },
  ],
  voltstag: [
    {
      hero: { low: 0, high: 4.8659, reach: 3.6508 },
      foe: { low: 0, high: 4.8659, reach: 3.6517 },
      strides: { walk: 0.651, run: 2.0097 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.438, growth: 1.0438 },
    },
    {
      hero: { low: 0, high: 6.9807, reach: 5.2141 },
      foe: { low: 0, high: 6.9807, reach: 5.2149 },
      strides: { walk: 0.7734, run: 2.3897 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4565, growth: 1.025 },
    },
    {
      hero: { low: 0, high: 11.3139, reach: 8.3455 },
      foe: { low: 0, high: 11.3139, reach: 8.3368 },
      strides: { walk: 0.548, run: 1.6933 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5385, growth: 1.0295 },
    },
  ],
  irongrove: [
    {
      hero: { low: -0.0416, high: 3.5666, reach: 2.9716 },
      foe: { low: -0.0402, high: 3.5671, reach: 2.972 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.408, growth: 0.9747 },
    },
    {
      hero: { low: -0.0329, high: 6.1066, reach: 4.6379 },
      foe: { low: -0.0329, high: 6.1066, reach: 4.6376 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.44, growth: 1.019 },
    },
    {
      hero: { low: -0.0238, high: 9.3054, reach: 7.2857 },
      foe: { low: -0.0238, high: 9.3054, reach: 7.2847 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4118, growth: 1.0059 },
    },
  ],
  thornraven: [
    {
      hero: { low: -0.006, high: 4.1745, reach: 3.7499 },
      foe: { low: -0.0031, high: 4.1734, reach: 3.7477 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9167, luma: 0.3396, growth: 1.0343 },
    },
    {
      hero: { low: 0.0004, high: 5.8977, reach: 5.8858 },
      foe: { low: 0.0061, high: 5.8948, reach: 5.8842 },
      strides: {},
      still: { top: 0.0521, bottom: 0.9167, luma: 0.3214, growth: 1.0179 },
    },
    {
      hero: { low: -0.0005, high: 8.2308, reach: 8.2377 },
      foe: { low: 0.0041, high: 8.2269, reach: 8.2358 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9167, luma: 0.3301, growth: 1.0202 },
    },
  ],
  boulderawk: [
    {
      hero: { low: -0.0087, high: 3.5803, reach: 3.8202 },
      foe: { low: -0.0086, high: 3.5719, reach: 3.8176 },
      strides: {},
      still: { top: 0.0521, bottom: 0.8958, luma: 0.5563, growth: 0.9934 },
    },
    {
      hero: { low: -0.0001, high: 4.6311, reach: 5.4221 },
      foe: { low: -0.0004, high: 4.6267, reach: 5.4189 },
      strides: {},
      still: { top: 0.0729, bottom: 0.8854, luma: 0.5116, growth: 0.9597 },
    },
    {
      hero: { low: -0.0001, high: 7.0916, reach: 7.5625 },
      foe: { low: -0.0014, high: 7.093, reach: 7.5612 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9167, luma: 0.5056, growth: 1.0184 },
    },
  ],
  voidwyrm: [
    {
      hero: { low: -0.0004, high: 4.708, reach: 3.5944 },
      foe: { low: -0.0004, high: 4.708, reach: 3.5936 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5039, growth: 1.0368 },
    },
    {
      hero: { low: -0.0001, high: 7.2418, reach: 5.2458 },
      foe: { low: 0.0019, high: 7.2418, reach: 5.24 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5075, growth: 1.0311 },
    },
    {
      hero: { low: -0.0001, high: 10.5547, reach: 8.7028 },
      foe: { low: 0.0061, high: 10.5504, reach: 8.6978 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4234, growth: 1.0215 },
    },
  ],
  gravemoth: [
    {
      hero: { low: -0.0086, high: 4.3877, reach: 3.4145 },
      foe: { low: -0.0081, high: 4.3877, reach: 3.415 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4337, growth: 0.9831 },
    },
    {
      hero: { low: -0.0067, high: 6.0895, reach: 5.4564 },
      foe: { low: -0.0044, high: 6.0904, reach: 5.4533 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.413, growth: 1.0119 },
    },
    {
      hero: { low: -0.0109, high: 8.6693, reach: 7.8477 },
      foe: { low: -0.0084, high: 8.6668, reach: 7.8341 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4204, growth: 1.0059 },
    },
  ],
  scorchtalon: [
    {
      hero: { low: -0.0115, high: 4.3879, reach: 4.1056 },
      foe: { low: -0.0104, high: 4.3868, reach: 4.1061 },
      strides: { walk: 0.4191, run: 1.2931 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.4303, growth: 1.0194 },
    },
    {
      hero: { low: -0.0061, high: 6.536, reach: 6.7396 },
      foe: { low: -0.0058, high: 6.5357, reach: 6.7388 },
      strides: { walk: 0.444, run: 1.3759 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.432, growth: 1.0186 },
    },
    {
      hero: { low: 0.0004, high: 9.5742, reach: 9.0843 },
      foe: { low: -0.0015, high: 9.5769, reach: 9.0877 },
      strides: { walk: 0.4043, run: 1.2539 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.4643, growth: 0.9979 },
    },
  ],
  thundermane: [
    {
      hero: { low: -0.0184, high: 4.6761, reach: 3.5957 },
      foe: { low: -0.0184, high: 4.6761, reach: 3.5942 },
      strides: { walk: 0.3691, run: 1.1419 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6784, growth: 0.9884 },
    },
    {
      hero: { low: -0.014, high: 6.2399, reach: 5.3772 },
      foe: { low: -0.0137, high: 6.2399, reach: 5.3637 },
      strides: { walk: 0.5339, run: 1.6504 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5803, growth: 1.0059 },
    },
    {
      hero: { low: -0.0279, high: 8.4365, reach: 7.4108 },
      foe: { low: -0.0267, high: 8.4374, reach: 7.4031 },
      strides: { walk: 0.529, run: 1.6359 },
      still: { top: 0.0521, bottom: 0.9063, luma: 0.5026, growth: 1.018 },
    },
  ],
  emberveil: [
    {
      hero: { low: -0.0137, high: 4.4604, reach: 3.5545 },
      foe: { low: -0.0137, high: 4.4604, reach: 3.5529 },
      strides: { walk: 0.4235, run: 1.3082 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4555, growth: 1.0311 },
    },
    {
      hero: { low: -0.0106, high: 6.3314, reach: 5.0501 },
      foe: { low: -0.0089, high: 6.3314, reach: 5.0378 },
      strides: { walk: 0.5937, run: 1.8278 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4294, growth: 1.0389 },
    },
    {
      hero: { low: -0.0155, high: 9.0261, reach: 7.4391 },
      foe: { low: 0.0031, high: 9.0261, reach: 7.414 },
      strides: { walk: 0.6106, run: 1.8899 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4201, growth: 1.0342 },
    },
  ],
  ashblaze: [
    {
      hero: { low: -0.0188, high: 3.3691, reach: 3.6415 },
      foe: { low: -0.0102, high: 3.3554, reach: 3.6352 },
      strides: { walk: 0.5032, run: 1.5606 },
      still: { top: 0.0729, bottom: 0.8854, luma: 0.5966, growth: 1.0563 },
    },
    {
      hero: { low: -0.0137, high: 4.597, reach: 4.5394 },
      foe: { low: -0.0123, high: 4.5968, reach: 4.4955 },
      strides: { walk: 0.6357, run: 1.966 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6003, growth: 1.0194 },
    },
    {
      hero: { low: -0.0328, high: 6.6956, reach: 7.012 },
      foe: { low: -0.0335, high: 6.701, reach: 7.0148 },
      strides: { walk: 0.6173, run: 1.9102 },
      still: { top: 0.0521, bottom: 0.9063, luma: 0.548, growth: 1.0302 },
    },
  ],
  torrentdrake: [
    {
      hero: { low: -0.0121, high: 3.7329, reach: 3.8956 },
      foe: { low: -0.0102, high: 3.7309, reach: 3.8944 },
      strides: { walk: 0.3716, run: 1.1489 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4965, growth: 0.9937 },
    },
    {
      hero: { low: -0.0056, high: 5.5585, reach: 6.0315 },
      foe: { low: -0.004, high: 5.5582, reach: 6.0314 },
      strides: { walk: 0.4207, run: 1.3014 },
      still: { top: 0.0729, bottom: 0.8854, luma: 0.5168, growth: 1.0376 },
    },
    {
      hero: { low: -0.0003, high: 8.2255, reach: 9.3284 },
      foe: { low: 0.0111, high: 8.2306, reach: 9.3272 },
      strides: { walk: 0.3988, run: 1.2324 },
      still: { top: 0.0729, bottom: 0.8854, luma: 0.5869, growth: 1.0313 },
    },
  ],
  briarblade: [
    {
      hero: { low: -0.0126, high: 3.8937, reach: 3.2615 },
      foe: { low: -0.0106, high: 3.892, reach: 3.261 },
      strides: { walk: 0.4585, run: 1.4155 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5737, growth: 0.9618 },
    },
    {
      hero: { low: -0.0103, high: 5.3186, reach: 4.6876 },
      foe: { low: -0.0058, high: 5.3198, reach: 4.6857 },
      strides: { walk: 0.6662, run: 2.0529 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.589, growth: 0.9988 },
    },
    {
      hero: { low: -0.023, high: 7.4607, reach: 7.6484 },
      foe: { low: -0.0221, high: 7.4605, reach: 7.6483 },
      strides: { walk: 0.6142, run: 1.8974 },
      still: { top: 0.0729, bottom: 0.8958, luma: 0.5892, growth: 1.0434 },
    },
  ],
  thornwolf: [
    {
      hero: { low: -0.0146, high: 3.6692, reach: 3.4136 },
      foe: { low: -0.0124, high: 3.666, reach: 3.4103 },
      strides: { walk: 0.5136, run: 1.5835 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.474, growth: 0.9783 },
    },
    {
      hero: { low: -0.0148, high: 5.0938, reach: 5.0275 },
      foe: { low: -0.0155, high: 5.0945, reach: 5.0089 },
      strides: { walk: 0.723, run: 2.2347 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4671, growth: 0.9929 },
    },
    {
      hero: { low: -0.0249, high: 7.3434, reach: 7.5473 },
      foe: { low: -0.0158, high: 7.3389, reach: 7.5448 },
      strides: { walk: 0.6244, run: 1.9317 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4747, growth: 0.9797 },
    },
  ],
  shockglacer: [
    {
      hero: { low: -0.0136, high: 3.9017, reach: 3.5763 },
      foe: { low: -0.0108, high: 3.9023, reach: 3.5726 },
      strides: { walk: 0.3772, run: 1.167 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.7357, growth: 0.9871 },
    },
    {
      hero: { low: -0.0084, high: 5.4272, reach: 4.8069 },
      foe: { low: -0.005, high: 5.426, reach: 4.8039 },
      strides: { walk: 0.5522, run: 1.7072 },
      still: { top: 0.0521, bottom: 0.9271, luma: 0.7327, growth: 1.0118 },
    },
    {
      hero: { low: -0.049, high: 7.9743, reach: 7.5133 },
      foe: { low: -0.0373, high: 7.9695, reach: 7.4968 },
      strides: { walk: 0.5414, run: 1.6746 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.674, growth: 1.0252 },
    },
  ],
  swampserpent: [
    {
      hero: { low: 0.0016, high: 4.04, reach: 3.5935 },
      foe: { low: 0.002, high: 4.04, reach: 3.5925 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5364, growth: 0.9932 },
    },
    {
      hero: { low: 0.0007, high: 5.9889, reach: 5.0526 },
      foe: { low: 0.006, high: 5.9889, reach: 5.0506 },
      strides: {},
      still: { top: 0.0521, bottom: 0.9271, luma: 0.5492, growth: 0.9791 },
    },
    {
      hero: { low: -0.0002, high: 8.699, reach: 7.4517 },
      foe: { low: 0.0062, high: 8.699, reach: 7.4489 },
      strides: {},
      still: { top: 0.0521, bottom: 0.9271, luma: 0.5103, growth: 1.0181 },
    },
  ],
  phantomfang: [
    {
      hero: { low: -0.0082, high: 3.4377, reach: 3.5297 },
      foe: { low: -0.0094, high: 3.4388, reach: 3.5303 },
      strides: { walk: 0.4043, run: 1.2487 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5962, growth: 0.9935 },
    },
    {
      hero: { low: -0.0107, high: 5.1602, reach: 5.1985 },
      foe: { low: -0.007, high: 5.1583, reach: 5.1963 },
      strides: { walk: 0.4199, run: 1.298 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5786, growth: 0.9993 },
    },
    {
      hero: { low: -0.0177, high: 7.3628, reach: 7.8476 },
      foe: { low: -0.0128, high: 7.3585, reach: 7.8445 },
      strides: { walk: 0.4401, run: 1.3605 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6115, growth: 1.0059 },
    },
  ],
  sparkhorn: [
    {
      hero: { low: 0.0001, high: 3.7137, reach: 3.5581 },
      foe: { low: -0.0006, high: 3.7076, reach: 3.5514 },
      strides: { walk: 0.6186, run: 1.9109 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.601, growth: 0.9936 },
    },
    {
      hero: { low: 0.0002, high: 4.876, reach: 4.9198 },
      foe: { low: -0.0015, high: 4.8777, reach: 4.9151 },
      strides: { walk: 0.7966, run: 2.4565 },
      still: { top: 0.0625, bottom: 0.8958, luma: 0.6219, growth: 1.0055 },
    },
    {
      hero: { low: -0.0004, high: 7.4268, reach: 6.3598 },
      foe: { low: 0.0024, high: 7.4235, reach: 6.3255 },
      strides: { walk: 0.4773, run: 1.473 },
      still: { top: 0.0521, bottom: 0.9063, luma: 0.647, growth: 1.0058 },
    },
  ],
  rootkin: [
    {
      hero: { low: -0.0628, high: 4.9398, reach: 2.9525 },
      foe: { low: -0.0602, high: 4.9398, reach: 2.9518 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6105, growth: 1.0669 },
    },
    {
      hero: { low: -0.0457, high: 6.6898, reach: 4.3487 },
      foe: { low: -0.0451, high: 6.6898, reach: 4.3477 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5051, growth: 1.0623 },
    },
    {
      hero: { low: -0.0172, high: 9.8302, reach: 7.2925 },
      foe: { low: -0.0172, high: 9.8302, reach: 7.2886 },
      strides: {},
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4723, growth: 1.032 },
    },
  ],
  briarwing: [
    {
      hero: { low: -0.0112, high: 4.0731, reach: 3.4878 },
      foe: { low: -0.0104, high: 4.0732, reach: 3.4869 },
      strides: { walk: 0.4517, run: 1.3963 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4829, growth: 1.0334 },
    },
    {
      hero: { low: -0.0058, high: 5.7536, reach: 4.7921 },
      foe: { low: -0.0062, high: 5.7541, reach: 4.7925 },
      strides: { walk: 0.5051, run: 1.5659 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4917, growth: 1.0194 },
    },
    {
      hero: { low: 0.0006, high: 8.8224, reach: 7.0619 },
      foe: { low: 0.0014, high: 8.8221, reach: 7.0604 },
      strides: { walk: 0.4983, run: 1.5396 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.4628, growth: 1.0196 },
    },
  ],
  galestrike: [
    {
      hero: { low: -0.0085, high: 3.7546, reach: 4.0152 },
      foe: { low: -0.0066, high: 3.7528, reach: 3.9906 },
      strides: { walk: 0.4468, run: 1.3831 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.666, growth: 0.9993 },
    },
    {
      hero: { low: -0.0046, high: 5.2713, reach: 6.1259 },
      foe: { low: -0.007, high: 5.2741, reach: 6.1244 },
      strides: { walk: 0.6192, run: 1.9161 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.6495, growth: 1.0191 },
    },
    {
      hero: { low: -0.0003, high: 8.3877, reach: 8.8551 },
      foe: { low: 0.0036, high: 8.3872, reach: 8.8522 },
      strides: { walk: 0.4756, run: 1.4714 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.6601, growth: 1.0059 },
    },
  ],
  voidgale: [
    {
      hero: { low: -0.0119, high: 4.3509, reach: 4.1879 },
      foe: { low: -0.0089, high: 4.3493, reach: 4.1869 },
      strides: { walk: 0.4271, run: 1.3205 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.405, growth: 1.0184 },
    },
    {
      hero: { low: -0.0048, high: 6.6361, reach: 6.0037 },
      foe: { low: -0.0024, high: 6.6346, reach: 6.0028 },
      strides: { walk: 0.5415, run: 1.671 },
      still: { top: 0.0417, bottom: 0.9167, luma: 0.3656, growth: 1.0052 },
    },
    {
      hero: { low: 0.0001, high: 9.5902, reach: 8.4086 },
      foe: { low: 0.0049, high: 9.59, reach: 8.4052 },
      strides: { walk: 0.5467, run: 1.6892 },
      still: { top: 0.0521, bottom: 0.9167, luma: 0.3699, growth: 1.0334 },
    },
  ],
  gravemoss: [
    {
      hero: { low: -0.0181, high: 4.2354, reach: 3.3958 },
      foe: { low: -0.0147, high: 4.2354, reach: 3.3885 },
      strides: { walk: 0.3196, run: 0.9889 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.6289, growth: 0.9895 },
    },
    {
      hero: { low: -0.0183, high: 5.5849, reach: 5.1782 },
      foe: { low: -0.0165, high: 5.5862, reach: 5.1718 },
      strides: { walk: 0.4734, run: 1.4622 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5968, growth: 0.9863 },
    },
    {
      hero: { low: -0.0266, high: 7.5837, reach: 8.3373 },
      foe: { low: -0.0286, high: 7.5857, reach: 8.3229 },
      strides: { walk: 0.5399, run: 1.669 },
      still: { top: 0.0625, bottom: 0.8958, luma: 0.5661, growth: 1.0429 },
    },
  ],
  pyroclast: [
    {
      hero: { low: -0.0408, high: 3.7825, reach: 3.0452 },
      foe: { low: -0.0402, high: 3.7835, reach: 3.0403 },
      strides: { walk: 0.4163, run: 1.2889 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.563, growth: 0.9972 },
    },
    {
      hero: { low: -0.039, high: 5.2095, reach: 4.398 },
      foe: { low: -0.042, high: 5.2125, reach: 4.3922 },
      strides: { walk: 0.5594, run: 1.7252 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.5392, growth: 1.0059 },
    },
    {
      hero: { low: -0.1152, high: 8.6814, reach: 7.6373 },
      foe: { low: -0.1142, high: 8.6814, reach: 7.6393 },
      strides: { walk: 0.3714, run: 1.1463 },
      still: { top: 0.0417, bottom: 0.9271, luma: 0.4936, growth: 1.0263 },
    },
  ],
};
