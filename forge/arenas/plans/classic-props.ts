// How the ground props of the older maps are scattered.

import type { PropPlan } from '../props';

/**
 * Each key names the stored row and feeds its random seed, while layout picks the solved ground,
 * which is how santa stands on the mirror layout. A layout name without a classic plan makes the
 * run throw. The placed point of canyons, 1692.1 by 259.7, is also listed in the keepFree of the
 * canyons layout plan, so move both together. The satisfies check keeps the exact keys and still
 * tests every entry against the prop plan type.
 */
export const CLASSIC_PROP_PLANS = {
  canyons: {
    layout: 'canyons',
    variants: [13, 14, 17],
    size: [0.8, 1.24],
    turn: [-0.39, 0.39],
    within: { x0: 180.5, x1: 2639.4, y0: 119.3, y1: 1429.1 },
    apart: { props: 146.4, edge: 119.3, walls: 56, bushes: 35, spawns: 148 },
    placed: [{ x: 1692.1, y: 259.7 }],
  },
  mirror: {
    layout: 'mirror',
    variants: [18, 12, 14],
    size: [0.82, 1.24],
    turn: [-0.4, 0.4],
    within: { x0: 145.8, x1: 2627.1, y0: 145.8, y1: 1454.2 },
    apart: { props: 146.3, edge: 145.8, walls: 69, bushes: 27, spawns: 140 },
  },
  bramble: {
    layout: 'bramble',
    variants: [21, 14, 9],
    size: [0.81, 1.25],
    turn: [-0.4, 0.38],
    within: { x0: 173.2, x1: 2779.8, y0: 113.2, y1: 1494.1 },
    apart: { props: 147.2, edge: 100.2, walls: 51, bushes: 26, spawns: 144 },
  },
  rubble: {
    layout: 'rubble',
    variants: [21, 10, 13],
    size: [0.81, 1.25],
    turn: [-0.37, 0.4],
    within: { x0: 138.9, x1: 2625.5, y0: 114, y1: 1484.8 },
    apart: { props: 148.7, edge: 114, walls: 23, bushes: 28, spawns: 142 },
  },
  santa: {
    layout: 'mirror',
    variants: [12, 13, 19],
    size: [0.8, 1.25],
    turn: [-0.38, 0.39],
    within: { x0: 229.5, x1: 2623.8, y0: 161.6, y1: 1472.7 },
    apart: { props: 146.4, edge: 127.3, walls: 70, bushes: 27, spawns: 139 },
  },
} satisfies Record<string, PropPlan & { layout: string }>;
