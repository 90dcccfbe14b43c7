// How the islands stand while the whole world is in view: apart from each other, and each as large as there is room
// for. The map that lies over the view must reckon alike.
import { clamp01, lerp, smoothstep } from '../../../game/core/numbers';
import { type IslandId, islandCenter } from '../../../game/meta/sanctuary/islands';
import type { Point } from '../../../game/meta/sanctuary/shapes';

/** A point of the island at (x, y) on the map shows where (size * x + this x, size * y + this y) would. */
export interface IslandStand {
  x: number;
  y: number;
  size: number;
}

/** An island's width as a share of the screen's shorter side: where the islands begin to move, and where they stand. */
const MOVES = { islandWidth: 1800, from: 0.75, complete: 0.47 };

/** As wide as tablets have room for. Phones held sideways have more: there the ring is wider, and home larger. */
const RING: Record<IslandId, IslandStand> = {
  earth: { x: 0, y: 0, size: 1.36 },
  ice: { x: -110, y: 0, size: 1 },
  fire: { x: 240, y: 0, size: 1 },
  storm: { x: -380, y: 0, size: 1 },
  shadow: { x: 380, y: 0, size: 1 },
  water: { x: -380, y: 0, size: 1 },
  nature: { x: 380, y: 0, size: 1 },
};

/**
 * A wide screen has the islands in a ring, and a phone held upright has them in a zigzag. Each form is for screens that are
 * so much taller than wide; those between two have a mixture. In map pixels from where an island lies on the map, and with
 * its size there as 1.
 */
const FORMS: readonly { tall: number; stands: Record<IslandId, IslandStand> }[] = [
  {
    tall: 0.46,
    stands: {
      earth: { x: 0, y: 0, size: 1.52 },
      ice: { x: -430, y: 0, size: 1 },
      fire: { x: 590, y: 0, size: 1 },
      storm: { x: -760, y: -50, size: 1 },
      shadow: { x: 820, y: -50, size: 1 },
      water: { x: -980, y: 0, size: 1 },
      nature: { x: 870, y: 0, size: 1 },
    },
  },
  { tall: 0.6, stands: RING },
  { tall: 1, stands: RING },
  {
    tall: 4 / 3,
    stands: {
      earth: { x: 10, y: -20, size: 1.22 },
      ice: { x: 80, y: 150, size: 1 },
      fire: { x: -70, y: 200, size: 1 },
      storm: { x: -600, y: 30, size: 1 },
      shadow: { x: 540, y: 70, size: 1 },
      water: { x: -560, y: 330, size: 1 },
      nature: { x: 250, y: 410, size: 1 },
    },
  },
  {
    tall: 1.78,
    stands: {
      earth: { x: 220, y: -130, size: 1.88 },
      ice: { x: 230, y: -1350, size: 1.15 },
      fire: { x: -230, y: 2010, size: 1.12 },
      storm: { x: 540, y: -540, size: 1.16 },
      shadow: { x: 850, y: -340, size: 1.16 },
      water: { x: -760, y: 760, size: 1.16 },
      nature: { x: -810, y: 1340, size: 1.14 },
    },
  },
  {
    tall: 2.16,
    stands: {
      earth: { x: 180, y: -20, size: 2.3 },
      ice: { x: 240, y: -2090, size: 1.3 },
      fire: { x: -260, y: 2450, size: 1.3 },
      storm: { x: 550, y: -1450, size: 1.36 },
      shadow: { x: 810, y: -1070, size: 1.34 },
      water: { x: -730, y: 1540, size: 1.4 },
      nature: { x: -680, y: 2310, size: 1.36 },
    },
  },
];

/** Where the badge of a broken bridge hangs, as a share of the way from home: in the middle of the gap. */
const BADGE = { near: 0.68, far: 0.55 };
/** So much higher than its bridge hangs the badge, in map pixels. From far it lies on the ropes. */
const BADGE_UP = { near: 100, far: 30 };

/** How deep the middle of a bridge hangs below its ends there, as a share of its length. */
export const SAG_IN_OVERVIEW = 0.05;
/**
 * From so high up one sees no sag where a bridge leads up or down the screen: it would look like a ladder. There it bends
 * aside, by a share of how steep it is.
 */
const BEND = { share: 0.22, slant: 0.9 };

/** How far to the right the middle of a bridge from home bends. `way` leads from its one end to the other, on the map. */
export function bendInOverview({ x, y }: Point): number {
  return -Math.sign(x * y) * BEND.share * Math.max(0, Math.abs(y) - BEND.slant * Math.abs(x));
}

export function bridgeBadgeShare(overview: number): number {
  return lerp(BADGE.near, BADGE.far, overview);
}

export function bridgeBadgeUp(overview: number): number {
  return lerp(BADGE_UP.near, BADGE_UP.far, overview);
}

/** From 0 on the map to 1 where the whole world is in view. */
export function overviewShare(scale: number, width: number, height: number): number {
  return smoothstep(MOVES.from, MOVES.complete, (MOVES.islandWidth * scale) / Math.min(width, height));
}

/** Which of the forms a screen has, from 0: 1.5 is halfway from the second to the third. */
export function formOf(width: number, height: number): number {
  return FORMS.slice(1).reduce((form, { tall }, before) => {
    const from = FORMS[before].tall;
    return form + clamp01((height / width - from) / (tall - from));
  }, 0);
}

export function islandStand(id: IslandId, share: number, form: number): IslandStand {
  const before = Math.min(Math.floor(form), FORMS.length - 2);
  const [one, next] = [FORMS[before].stands[id], FORMS[before + 1].stands[id]];
  const part = (name: keyof IslandStand) => lerp(one[name], next[name], form - before);
  const size = lerp(1, part('size'), share);
  const middle = islandCenter(id);
  return {
    x: share * part('x') + (1 - size) * middle.x,
    y: share * part('y') + (1 - size) * middle.y,
    size,
  };
}
