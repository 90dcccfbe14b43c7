// Each form's bare body, for cub, youth and elder.
// Measured by `npm run forge -- creatures`; do not edit.
import type { SpeciesId } from '../../../game/rules/creatures';
import type { BodyMeasure } from './body-measure';

export const BODY_TABLE: Readonly<Record<SpeciesId, readonly BodyMeasure[]>> = {
  blazelion: [
    { height: 3.45, width: 2.06, length: 3.18, middle: 0.57, bulk: 2.31, top: 4.44, spread: 2.72, fit: 63 },
    { height: 4.46, width: 2.09, length: 4.45, middle: 0.69, bulk: 2.86, top: 5.86, spread: 3.61, fit: 46 },
    { height: 5.47, width: 3.66, length: 6.45, middle: 0.69, bulk: 4.28, top: 8.97, spread: 5.18, fit: 34 },
  ],
  aquaserpent: [
    { height: 3.65, width: 2.19, length: 3.67, middle: 0.12, bulk: 2.34, top: 4.19, spread: 2.65, fit: 65 },
    { height: 5.11, width: 2.38, length: 5, middle: 0.06, bulk: 2.9, top: 5.88, spread: 3.36, fit: 48 },
    { height: 7.17, width: 7, length: 6.91, middle: -0.06, bulk: 4.45, top: 8.81, spread: 5.35, fit: 33 },
  ],
  thornstag: [
    { height: 3.81, width: 1.81, length: 2.97, middle: 0.6, bulk: 2.09, top: 5.14, spread: 2.49, fit: 76 },
    { height: 5.3, width: 1.83, length: 4.46, middle: 0.64, bulk: 2.66, top: 7.53, spread: 3.29, fit: 52 },
    { height: 6.76, width: 3.19, length: 6.49, middle: 0.59, bulk: 3.92, top: 10.02, spread: 5.61, fit: 35 },
  ],
  voltfox: [
    { height: 3.25, width: 2.06, length: 2.93, middle: 0.6, bulk: 2.09, top: 4.02, spread: 2.8, fit: 62 },
    { height: 4.36, width: 1.81, length: 4.22, middle: 0.7, bulk: 2.48, top: 5.33, spread: 3.9, fit: 41 },
    { height: 6.1, width: 2.2, length: 6.06, middle: 0.66, bulk: 3.3, top: 7.63, spread: 5.4, fit: 30 },
  ],
  stonegolem: [
    { height: 3.59, width: 3.39, length: 1.94, middle: 0.06, bulk: 2.42, top: 4.47, spread: 2.63, fit: 84 },
    { height: 5.2, width: 5.24, length: 2.59, middle: 0.16, bulk: 3.28, top: 6.15, spread: 3.46, fit: 54 },
    { height: 7.27, width: 8.03, length: 4.16, middle: 0.32, bulk: 5, top: 8.38, spread: 5.44, fit: 34 },
  ],
  nightraven: [
    { height: 3.55, width: 2.06, length: 2.3, middle: 0.05, bulk: 2.08, top: 4.26, spread: 2.6, fit: 66 },
    { height: 4.61, width: 1.95, length: 2.86, middle: 0.18, bulk: 2.31, top: 5.62, spread: 3.47, fit: 44 },
    { height: 6.1, width: 2.81, length: 3.8, middle: 0.23, bulk: 3.01, top: 7.86, spread: 5.12, fit: 30 },
  ],
  embergecko: [
    { height: 2.54, width: 2.39, length: 3.27, middle: 0.95, bulk: 2.35, top: 3.11, spread: 2.76, fit: 62 },
    { height: 3.43, width: 3.41, length: 4.55, middle: 1.04, bulk: 2.93, top: 4.47, spread: 3.66, fit: 43 },
    { height: 6.69, width: 4.68, length: 3.88, middle: 0.37, bulk: 3.45, top: 8.23, spread: 5.05, fit: 32 },
  ],
  frostbear: [
    { height: 3.1, width: 2.06, length: 3.75, middle: 0.49, bulk: 2.5, top: 3.55, spread: 2.7, fit: 74 },
    { height: 3.61, width: 3.04, length: 5.98, middle: 0.53, bulk: 3.71, top: 5.15, spread: 3.91, fit: 50 },
    { height: 7.1, width: 6.43, length: 4.75, middle: 0.28, bulk: 4.62, top: 8.61, spread: 5.4, fit: 34 },
  ],
  leafmantis: [
    { height: 3.39, width: 2.34, length: 1.56, middle: 0.14, bulk: 1.9, top: 4.33, spread: 2.31, fit: 81 },
    { height: 5.14, width: 3.46, length: 1.56, middle: 0.18, bulk: 2.2, top: 6.35, spread: 3.49, fit: 51 },
    { height: 7.18, width: 5.41, length: 2.06, middle: 0.27, bulk: 2.95, top: 8.9, spread: 5.15, fit: 33 },
  ],
  cryswolf: [
    { height: 3.45, width: 2.06, length: 3.3, middle: 0.66, bulk: 2.29, top: 3.96, spread: 2.7, fit: 67 },
    { height: 4.51, width: 2.11, length: 5.12, middle: 0.82, bulk: 2.89, top: 5.18, spread: 3.55, fit: 45 },
    { height: 5.45, width: 3.32, length: 7.54, middle: 0.92, bulk: 4.22, top: 7.04, spread: 5.52, fit: 32 },
  ],
  shadowpanther: [
    { height: 3.19, width: 2.19, length: 2.85, middle: 0.6, bulk: 2.13, top: 3.6, spread: 2.58, fit: 63 },
    { height: 4.27, width: 1.94, length: 4.36, middle: 0.72, bulk: 2.69, top: 5.49, spread: 3.21, fit: 44 },
    { height: 4.9, width: 2.85, length: 6.51, middle: 0.67, bulk: 3.85, top: 7.34, spread: 4.99, fit: 32 },
  ],
  celestdragon: [
    { height: 3.55, width: 2.06, length: 3, middle: 0.5, bulk: 2.26, top: 4.18, spread: 2.83, fit: 61 },
    { height: 4.96, width: 2.14, length: 4.45, middle: 0.62, bulk: 2.87, top: 6.23, spread: 3.96, fit: 40 },
    { height: 6.7, width: 3.5, length: 6.7, middle: 0.61, bulk: 4.16, top: 9.17, spread: 5.88, fit: 28 },
  ],
  magmabull: [
    { height: 3.1, width: 2.06, length: 3.53, middle: 0.58, bulk: 2.44, top: 3.61, spread: 2.78, fit: 69 },
    { height: 3.61, width: 2.86, length: 5.58, middle: 0.63, bulk: 3.5, top: 5.19, spread: 3.96, fit: 45 },
    { height: 7.38, width: 7.23, length: 4.62, middle: 0.43, bulk: 4.56, top: 8.93, spread: 5.33, fit: 37 },
  ],
  krakling: [
    { height: 3.24, width: 3.5, length: 3.4, middle: -0.06, bulk: 2.77, top: 3.43, spread: 2.97, fit: 76 },
    { height: 4.37, width: 4.87, length: 4.71, middle: -0.08, bulk: 3.67, top: 4.34, spread: 3.94, fit: 56 },
    { height: 6.56, width: 8.22, length: 7.82, middle: -0.4, bulk: 6.18, top: 7.72, spread: 6.51, fit: 34 },
  ],
  steamdrake: [
    { height: 3.8, width: 2.46, length: 2.4, middle: 0.17, bulk: 2.32, top: 4.33, spread: 2.7, fit: 74 },
    { height: 5.01, width: 4.19, length: 3.37, middle: 0.18, bulk: 3.05, top: 5.52, spread: 3.71, fit: 52 },
    { height: 7.47, width: 6.78, length: 5.13, middle: 0.18, bulk: 4.65, top: 7.61, spread: 5.68, fit: 32 },
  ],
  cinderfox: [
    { height: 3.05, width: 2.06, length: 2.81, middle: 0.61, bulk: 2.07, top: 3.81, spread: 2.79, fit: 68 },
    { height: 3.86, width: 1.81, length: 4.07, middle: 0.77, bulk: 2.44, top: 4.78, spread: 3.53, fit: 49 },
    { height: 6.5, width: 6.03, length: 3.26, middle: 0.24, bulk: 3.4, top: 7.66, spread: 5.62, fit: 36 },
  ],
  boltpyrax: [
    { height: 3.65, width: 2.06, length: 2.31, middle: 0.08, bulk: 2.03, top: 4.8, spread: 2.58, fit: 67 },
    { height: 4.81, width: 1.89, length: 2.85, middle: 0.32, bulk: 2.27, top: 6.33, spread: 3.44, fit: 43 },
    { height: 6.55, width: 2.81, length: 3.67, middle: 0.3, bulk: 3.03, top: 8.96, spread: 5.23, fit: 28 },
  ],
  lavabeast: [
    { height: 2.5, width: 2.69, length: 4.33, middle: 0.64, bulk: 3.06, top: 3.14, spread: 3.36, fit: 58 },
    { height: 3.11, width: 3.57, length: 6.03, middle: 0.51, bulk: 4, top: 4.13, spread: 4.45, fit: 42 },
    { height: 6.14, width: 5.81, length: 9.1, middle: 0.27, bulk: 6.18, top: 9.71, spread: 7.15, fit: 25 },
  ],
  ashpanther: [
    { height: 3.4, width: 2.06, length: 3.08, middle: 0.54, bulk: 2.32, top: 4.35, spread: 2.77, fit: 68 },
    { height: 4.06, width: 2.11, length: 4.58, middle: 0.66, bulk: 2.9, top: 5.49, spread: 3.67, fit: 48 },
    { height: 6.45, width: 7.5, length: 4.34, middle: 0.62, bulk: 4.47, top: 8.37, spread: 6.15, fit: 28 },
  ],
  tidewolf: [
    { height: 3.35, width: 2.06, length: 3.27, middle: 0.65, bulk: 2.29, top: 3.94, spread: 2.86, fit: 59 },
    { height: 4.36, width: 2.04, length: 4.78, middle: 0.72, bulk: 2.86, top: 5.16, spread: 3.64, fit: 42 },
    { height: 5.6, width: 3.35, length: 6.78, middle: 0.72, bulk: 4.14, top: 7.67, spread: 5.28, fit: 30 },
  ],
  glacieraptor: [
    { height: 3.13, width: 2.19, length: 2.44, middle: 0.02, bulk: 2.11, top: 3.26, spread: 2.47, fit: 78 },
    { height: 4.13, width: 2.19, length: 3.11, middle: 0.13, bulk: 2.37, top: 4.57, spread: 3.12, fit: 50 },
    { height: 5.65, width: 2.81, length: 4.2, middle: 0.21, bulk: 3.08, top: 7.2, spread: 4.59, fit: 35 },
  ],
  mudgolem: [
    { height: 3.03, width: 3.6, length: 2.02, middle: 0.03, bulk: 2.39, top: 3.88, spread: 2.66, fit: 81 },
    { height: 4.35, width: 5.66, length: 2.82, middle: 0.17, bulk: 3.34, top: 5.58, spread: 3.74, fit: 51 },
    { height: 6.27, width: 8.54, length: 4.46, middle: 0.29, bulk: 4.89, top: 8.26, spread: 5.67, fit: 34 },
  ],
  mistviper: [
    { height: 3.74, width: 3.59, length: 2.98, middle: 0.23, bulk: 2.98, top: 3.75, spread: 3.29, fit: 63 },
    { height: 5.54, width: 5.04, length: 4.15, middle: 0.15, bulk: 3.99, top: 5.73, spread: 4.61, fit: 47 },
    { height: 7.72, width: 7.12, length: 5.91, middle: 0.1, bulk: 5.47, top: 9.3, spread: 6.58, fit: 34 },
  ],
  voltstag: [
    { height: 4.03, width: 1.81, length: 3.09, middle: 0.6, bulk: 2.09, top: 4.87, spread: 2.47, fit: 74 },
    { height: 5.58, width: 1.73, length: 4.47, middle: 0.67, bulk: 2.63, top: 6.98, spread: 3.11, fit: 52 },
    { height: 8.98, width: 6.45, length: 6.73, middle: 0.81, bulk: 4.98, top: 11.31, spread: 5.74, fit: 32 },
  ],
  irongrove: [
    { height: 3.13, width: 3.28, length: 1.98, middle: -0.01, bulk: 2.28, top: 3.61, spread: 2.74, fit: 76 },
    { height: 5.26, width: 5.08, length: 2.11, middle: 0.05, bulk: 3.13, top: 6.14, spread: 4.08, fit: 47 },
    { height: 7.4, width: 7.66, length: 3.19, middle: 0.16, bulk: 4.43, top: 9.33, spread: 6.24, fit: 31 },
  ],
  thornraven: [
    { height: 3.54, width: 1.85, length: 2.34, middle: 0.08, bulk: 2, top: 4.18, spread: 2.57, fit: 69 },
    { height: 4.94, width: 2.27, length: 3.06, middle: 0.17, bulk: 2.44, top: 5.9, spread: 3.61, fit: 45 },
    { height: 5.86, width: 4.25, length: 5.79, middle: 0.52, bulk: 4.37, top: 8.23, spread: 6.07, fit: 29 },
  ],
  boulderawk: [
    { height: 3.35, width: 2.06, length: 2.47, middle: 0.04, bulk: 2.13, top: 3.59, spread: 2.76, fit: 68 },
    { height: 4.36, width: 2.72, length: 3.6, middle: 0.15, bulk: 2.8, top: 4.63, spread: 3.65, fit: 45 },
    { height: 5.85, width: 3.7, length: 4.71, middle: 0.24, bulk: 3.69, top: 7.09, spread: 5.26, fit: 30 },
  ],
  voidwyrm: [
    { height: 3.93, width: 3.02, length: 3.01, middle: 0.41, bulk: 2.78, top: 4.71, spread: 3.12, fit: 68 },
    { height: 5.53, width: 4.05, length: 4.1, middle: 0.5, bulk: 3.54, top: 7.24, spread: 4.16, fit: 48 },
    { height: 7.34, width: 5.97, length: 5.84, middle: 0.6, bulk: 4.86, top: 10.55, spread: 6.16, fit: 28 },
  ],
  gravemoth: [
    { height: 3.45, width: 2.06, length: 1.94, middle: 0.09, bulk: 1.96, top: 4.4, spread: 2.54, fit: 68 },
    { height: 4.86, width: 2.13, length: 1.81, middle: 0.13, bulk: 2.18, top: 6.1, spread: 3.58, fit: 39 },
    { height: 6.7, width: 3.38, length: 2.46, middle: 0.2, bulk: 2.78, top: 8.68, spread: 5.56, fit: 28 },
  ],
  scorchtalon: [
    { height: 3.42, width: 1.94, length: 2.2, middle: 0.05, bulk: 2.03, top: 4.4, spread: 2.62, fit: 63 },
    { height: 5.02, width: 1.84, length: 2.95, middle: 0.15, bulk: 2.31, top: 6.54, spread: 3.76, fit: 41 },
    { height: 7.12, width: 2.81, length: 3.84, middle: 0.16, bulk: 3.06, top: 9.57, spread: 5.69, fit: 27 },
  ],
  thundermane: [
    { height: 3.5, width: 2.06, length: 3.24, middle: 0.61, bulk: 2.31, top: 4.69, spread: 2.83, fit: 64 },
    { height: 4.56, width: 2.09, length: 4.72, middle: 0.72, bulk: 2.89, top: 6.25, spread: 3.75, fit: 46 },
    { height: 5.75, width: 3.66, length: 6.8, middle: 0.69, bulk: 4.29, top: 8.46, spread: 5.9, fit: 29 },
  ],
  emberveil: [
    { height: 3.47, width: 1.94, length: 2.59, middle: 0.46, bulk: 2.02, top: 4.47, spread: 2.56, fit: 72 },
    { height: 5.04, width: 1.81, length: 3.52, middle: 0.51, bulk: 2.42, top: 6.34, spread: 3.24, fit: 51 },
    { height: 7.19, width: 2.19, length: 4.89, middle: 0.49, bulk: 3.22, top: 9.04, spread: 4.69, fit: 38 },
  ],
  ashblaze: [
    { height: 3.25, width: 2.06, length: 3.39, middle: 0.67, bulk: 2.35, top: 3.39, spread: 2.75, fit: 57 },
    { height: 3.86, width: 2.32, length: 5.3, middle: 0.92, bulk: 3.09, top: 4.61, spread: 3.55, fit: 46 },
    { height: 4.69, width: 4.09, length: 7.91, middle: 0.88, bulk: 4.63, top: 6.73, spread: 5.3, fit: 30 },
  ],
  torrentdrake: [
    { height: 3.28, width: 2.4, length: 3.6, middle: 0.66, bulk: 2.46, top: 3.74, spread: 3.09, fit: 53 },
    { height: 4.68, width: 3.4, length: 5.32, middle: 0.72, bulk: 3.28, top: 5.56, spread: 4.08, fit: 35 },
    { height: 6.47, width: 5.05, length: 7.77, middle: 0.58, bulk: 4.75, top: 8.23, spread: 6.22, fit: 25 },
  ],
  briarblade: [
    { height: 3.25, width: 2.06, length: 2.93, middle: 0.6, bulk: 2.09, top: 3.91, spread: 2.56, fit: 62 },
    { height: 4.36, width: 1.81, length: 4.12, middle: 0.72, bulk: 2.47, top: 5.33, spread: 3.16, fit: 49 },
    { height: 6.3, width: 4.6, length: 3.06, middle: 0.26, bulk: 2.96, top: 7.48, spread: 4.12, fit: 35 },
  ],
  thornwolf: [
    { height: 3.35, width: 2.06, length: 3.43, middle: 0.7, bulk: 2.3, top: 3.68, spread: 2.78, fit: 63 },
    { height: 4.16, width: 2.11, length: 5.93, middle: 0.95, bulk: 3.04, top: 5.11, spread: 3.73, fit: 42 },
    { height: 4.77, width: 3.32, length: 8.59, middle: 1.04, bulk: 4.42, top: 7.37, spread: 5.47, fit: 30 },
  ],
  shockglacer: [
    { height: 2.96, width: 2.06, length: 2.91, middle: 0.56, bulk: 2.12, top: 3.92, spread: 2.78, fit: 65 },
    { height: 4.01, width: 2.06, length: 3.94, middle: 0.78, bulk: 2.54, top: 5.44, spread: 3.43, fit: 47 },
    { height: 5.85, width: 5.06, length: 7.9, middle: 1.2, bulk: 5.38, top: 8.02, spread: 6.39, fit: 31 },
  ],
  swampserpent: [
    { height: 3.35, width: 3.4, length: 3.95, middle: -0.01, bulk: 2.99, top: 4.04, spread: 3.21, fit: 68 },
    { height: 4.74, width: 4.71, length: 5.48, middle: -0.07, bulk: 3.99, top: 5.99, spread: 4.23, fit: 54 },
    { height: 7.42, width: 7.64, length: 8, middle: -0.14, bulk: 6.22, top: 8.7, spread: 6.55, fit: 32 },
  ],
  phantomfang: [
    { height: 2.95, width: 2.06, length: 3.38, middle: 0.91, bulk: 2.21, top: 3.45, spread: 2.8, fit: 60 },
    { height: 4.31, width: 2.35, length: 4.98, middle: 1.15, bulk: 2.71, top: 5.17, spread: 3.55, fit: 40 },
    { height: 6, width: 3.66, length: 7.03, middle: 1.03, bulk: 3.7, top: 7.38, spread: 5.25, fit: 29 },
  ],
  sparkhorn: [
    { height: 3.27, width: 1.81, length: 3.51, middle: 0.22, bulk: 2.32, top: 3.71, spread: 2.73, fit: 70 },
    { height: 4.37, width: 2.49, length: 5.01, middle: 0.3, bulk: 3.08, top: 4.88, spread: 3.63, fit: 49 },
    { height: 6.48, width: 7.32, length: 5.41, middle: 0.07, bulk: 5.15, top: 7.43, spread: 5.57, fit: 40 },
  ],
  rootkin: [
    { height: 3.21, width: 2.3, length: 1.94, middle: 0.01, bulk: 2, top: 5, spread: 2.26, fit: 83 },
    { height: 4.86, width: 4.22, length: 1.94, middle: 0.09, bulk: 2.46, top: 6.74, spread: 3.06, fit: 60 },
    { height: 7.47, width: 7.86, length: 3.27, middle: 0.33, bulk: 3.89, top: 9.85, spread: 4.99, fit: 33 },
  ],
  briarwing: [
    { height: 3.41, width: 1.81, length: 2.5, middle: 0.09, bulk: 1.95, top: 4.08, spread: 2.76, fit: 71 },
    { height: 4.73, width: 1.83, length: 2.96, middle: 0.16, bulk: 2.23, top: 5.76, spread: 4.01, fit: 51 },
    { height: 7.49, width: 2.56, length: 2.76, middle: 0.04, bulk: 3.01, top: 8.82, spread: 5.99, fit: 37 },
  ],
  galestrike: [
    { height: 3.35, width: 2.06, length: 2.9, middle: 0.5, bulk: 2.22, top: 3.76, spread: 2.82, fit: 58 },
    { height: 4.56, width: 2.12, length: 3.96, middle: 0.61, bulk: 2.75, top: 5.28, spread: 3.93, fit: 38 },
    { height: 5.9, width: 3.61, length: 5.73, middle: 0.71, bulk: 4, top: 8.39, spread: 5.65, fit: 29 },
  ],
  voidgale: [
    { height: 3.65, width: 2.06, length: 2.09, middle: 0.02, bulk: 2.06, top: 4.36, spread: 2.67, fit: 62 },
    { height: 5.31, width: 1.89, length: 2.34, middle: 0.11, bulk: 2.3, top: 6.64, spread: 3.58, fit: 53 },
    { height: 7.25, width: 2.81, length: 2.97, middle: 0.11, bulk: 3.03, top: 9.59, spread: 5.34, fit: 35 },
  ],
  gravemoss: [
    { height: 3.66, width: 2.06, length: 4.12, middle: 0.33, bulk: 2.76, top: 4.25, spread: 2.99, fit: 72 },
    { height: 4.95, width: 2.8, length: 5.45, middle: 0.36, bulk: 3.49, top: 5.6, spread: 4.13, fit: 49 },
    { height: 6.77, width: 4.39, length: 7.43, middle: 0.35, bulk: 4.79, top: 7.61, spread: 6, fit: 31 },
  ],
  pyroclast: [
    { height: 3.36, width: 1.94, length: 2.64, middle: 0.39, bulk: 2.15, top: 3.82, spread: 2.47, fit: 71 },
    { height: 4.36, width: 2.46, length: 4.16, middle: 0.67, bulk: 2.75, top: 5.25, spread: 3.26, fit: 47 },
    { height: 6.89, width: 7.89, length: 4.81, middle: 0.39, bulk: 5.05, top: 8.8, spread: 5.99, fit: 30 },
  ],
};
