// What lives in the three newer arenas: gates with their schedules, reactive props, spore clouds.

import type { DressingProp, MapDressing, MapFeatureSet, Point } from '../types';

/**
 * Gives each of three arenas its look, its reactive props and its features as plain data in
 * unscaled field units. The schedules name gates by id, so a string in groups or order has to
 * match the id of a gate beside it. Every reactive prop and gate outline has its partner under a
 * half turn of the 2880 by 1600 field, so moving one means moving the other.
 */
interface ArenaLife {
  /**
   * The gates number here is not the length of features.gates: the coliseum has 3 beside four
   * outlines.
   */
  look: Pick<MapDressing, 'kind' | 'glow' | 'gates'>;
  /** The order is the prop index of the match's events. */
  reactive: DressingProp[];
  features: MapFeatureSet;
}

/**
 * Must stand above the table, which calls it while the module loads; the two box helpers can
 * follow because function declarations are hoisted.
 */
const prop = (x: number, y: number, k: number, rot: number): DressingProp => ({ x, y, k, s: 1.1, rot });

/**
 * A half turn takes (x, y) to (2880 - x, 1600 - y): the coliseum's first prop at (645.1, 586.2)
 * pairs with the one at (2234.9, 1013.8), of the same k.
 */
export const ARENA_FEATURES: Record<'coliseum' | 'hollow' | 'passes', ArenaLife> = {
  coliseum: {
    look: { kind: 'ember', glow: '#ffb347', gates: 3 },
    reactive: [
      prop(645.1, 586.2, 2, -0.3),
      prop(1394.7, 252.1, 1, 0.3),
      prop(2234.9, 586.2, 2, -0.3),
      prop(1485.3, 252.1, 1, 0.3),
      prop(645.1, 1013.8, 2, -0.3),
      prop(1394.7, 1347.9, 1, 0.3),
      prop(2234.9, 1013.8, 2, -0.3),
      prop(1485.3, 1347.9, 1, 0.3),
    ],
    features: {
      react: 'brazier',
      gates: [
        { id: 'N', poly: chamferedBox(1290, 428, 1590, 495, 10) },
        { id: 'S', poly: chamferedBox(1290, 1105, 1590, 1172, 10) },
        { id: 'W', poly: chamferedBox(905, 695, 1000, 905, 10) },
        { id: 'E', poly: chamferedBox(1880, 695, 1975, 905, 10) },
      ],
      sched: {
        mode: 'alternate',
        groups: [
          ['N', 'S'],
          ['E', 'W'],
        ],
        period: 20,
        warn: 3,
        grace: 10,
      },
    },
  },
  hollow: {
    look: { kind: 'spore', glow: '#5ff0e0', gates: 0 },
    reactive: [
      prop(475.3, 124.3, 2, 0),
      prop(659.5, 775.6, 0, 0.1),
      prop(2404.7, 124.3, 2, 0),
      prop(2220.5, 775.6, 0, 0.1),
      prop(475.3, 1475.7, 2, 0),
      prop(659.5, 824.4, 0, 0.1),
      prop(2404.7, 1475.7, 2, 0),
      prop(2220.5, 824.4, 0, 0.1),
    ],
    features: { react: 'bounce', gates: [], clouds: { every: 28, dur: 5, r: 240, count: 4 } },
  },
  passes: {
    look: { kind: 'seed', glow: '#fff6c8', gates: 3 },
    reactive: [
      prop(629.1, 1426.6, 1, 0.3),
      prop(872.8, 625.6, 0, 0.1),
      prop(1018, 1390.1, 1, -0.2),
      prop(1132.8, 296, 0, 0),
      prop(2250.9, 173.4, 1, 0.3),
      prop(2007.2, 974.4, 0, 0.1),
      prop(1862, 209.9, 1, -0.2),
      prop(1747.2, 1304, 0, 0),
    ],
    features: {
      react: 'breeze',
      gates: [
        { id: 'P1', poly: box(1622.6, 176, 1922.6, 424) },
        { id: 'C', poly: box(1290, 661, 1590, 939) },
        { id: 'P3', poly: box(957.4, 1176, 1257.4, 1424) },
      ],
      sched: { mode: 'rotate', order: ['P1', 'C', 'P3'], period: 45, closed: 12, warn: 3, grace: 20 },
    },
  },
};

/**
 * Eight vertices, clockwise on a screen whose y points down. The cut must stay below half the
 * shorter side, or the edges cross. Gate N, with a cut of 10, has its top edge from x 1300 to 1580
 * and its left edge from y 438 to 485.
 */
export function chamferedBox(x0: number, y0: number, x1: number, y1: number, cut: number): Point[] {
  return [
    { x: x0 + cut, y: y0 },
    { x: x1 - cut, y: y0 },
    { x: x1, y: y0 + cut },
    { x: x1, y: y1 - cut },
    { x: x1 - cut, y: y1 },
    { x: x0 + cut, y: y1 },
    { x: x0, y: y1 - cut },
    { x: x0, y: y0 + cut },
  ];
}

function box(x0: number, y0: number, x1: number, y1: number): Point[] {
  return [
    { x: x0, y: y0 },
    { x: x1, y: y0 },
    { x: x1, y: y1 },
    { x: x0, y: y1 },
  ];
}
