// What the mode dressings place their props with: sprites, shadow blobs and scattered clutter, in one group.

import { type Color, type ColorRepresentation, Group, type InstancedMesh, PlaneGeometry } from 'three';
import { setFields } from '../../../../game/core/records';
import { randomStream } from '../../../../game/core/rng';
import type { ArenaLayout, ArenaObstacle, Circle } from '../../../../game/sim';
import { between, mergeAll, pickOne, shaded } from '../../../kit3d/geometry';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { obstacleSpritePath } from '../../looks';
import {
  groupedBy,
  laidFlat,
  markMaterial,
  markMesh,
  type SpriteItem,
  type SpriteStyle,
  spriteMesh,
} from '../../scenery/sprites';
import { TallBlockers } from '../../scenery/tall-blockers';
import { paintedTexture } from '../../scenery/textures';
import type { Motes } from '../motion/motes';
import type { ArenaSite } from '../site';

/** What a mode's dressing does after it is built. */
export interface ModeMotion {
  update(dt: number, clock: number): void;
  onWave?(): void;
}

/**
 * Runs once with the yard to place things from. A dressing that returns undefined leaves nothing
 * to update later.
 */
export type ModeDressing = (yard: PropYard) => ModeMotion | undefined;

interface Scatter {
  names: readonly string[];
  /** On the high tier. */
  count: number;
  area: { x0: number; x1: number; y0: number; y1: number };
  tint?: ColorRepresentation;
}

/**
 * A constant seed makes the same arena get the same clutter on the same tier.
 */
const PLACEMENT_SEED = 2024;
/**
 * Scales a requested count by tier: 30 sprites become 30, 21 or 12.
 */
const CLUTTER_DENSITY: Record<QualityTier, number> = { high: 1, medium: 0.7, low: 0.4 };
/** Half a fighter's width at most: clutter lies in the lanes. */
const CLUTTER_SIZES = [22, 32] as const;
/**
 * Caps the search for free spots, so a crowded area ends up with fewer sprites than wanted instead
 * of looping forever.
 */
const TRIES_PER_SPRITE = 12;

export class PropYard {
  readonly group = setFields(new Group(), { name: 'arenakit' });
  /**
   * One stream serves the whole yard, so an extra draw anywhere moves everything placed after it.
   */
  readonly rng = randomStream(PLACEMENT_SEED);
  readonly tall = new TallBlockers();
  readonly ambient: Color;

  constructor(
    readonly site: ArenaSite,
    readonly motes: Motes,
    /** Obstacles that have a mesh already. */
    readonly covered: ReadonlySet<ArenaObstacle>,
  ) {
    this.ambient = shaded(site.ambient, 0.9);
    site.group.add(this.group);
  }

  /**
   * An empty list yields no mesh, so callers must expect undefined. The style is spread last and
   * can replace the lean, the alpha test and the ambient tint.
   */
  sprites(
    path: string,
    items: readonly SpriteItem[],
    style: Partial<SpriteStyle> = {},
  ): InstancedMesh | undefined {
    if (items.length === 0) return undefined;
    const mesh = spriteMesh(this.site, path, items, {
      lean: 0.5,
      alphaTest: 0.4,
      tint: this.ambient,
      ...style,
    });
    this.group.add(mesh);
    return mesh;
  }

  /** A soft shadow under each circle, `spread` radii wide. */
  blobs(circles: readonly Circle[], spread: number): void {
    if (circles.length === 0) return;
    // Each quad is flatter than it is wide and slightly off centre. With r 16 and spread 2 it
    // measures 32 by 24 and shifts by 1.92 in x and 1.28 in y.
    const quads = circles.map(({ x, y, r }) => {
      const width = spread * r;
      return laidFlat(new PlaneGeometry(width, 0.75 * width), x + 0.06 * width, y + 0.04 * width, 0.7);
    });
    this.group.add(markMesh(mergeAll(quads), markMaterial({ map: blobTexture(), opacity: 0.55 }, 2)));
  }

  /**
   * Draws random spots and keeps those that `isBlocked` lets through, until enough are found or
   * the tries run out. Shadows and sprites are then built from the same list, so they match.
   */
  scatter({ names, count, area, tint = shaded(this.ambient, 0.85) }: Scatter): void {
    const { rng, site } = this;
    const wanted = Math.round(count * CLUTTER_DENSITY[site.quality]);
    const items: (SpriteItem & { name: string })[] = [];
    for (let tries = 0; tries < TRIES_PER_SPRITE * wanted && items.length < wanted; tries++) {
      const item = {
        x: between(rng, area.x0, area.x1),
        y: between(rng, area.y0, area.y1),
        w: between(rng, ...CLUTTER_SIZES),
      };
      // The name is drawn only for an accepted spot. Moving the draw ahead of the test would
      // change the whole layout.
      if (!isBlocked(site.state.arena, item)) items.push({ ...item, name: pickOne(rng, names) });
    }
    // Half the width as radius, times a spread of 2, makes the blob as wide as its sprite: w 28
    // gives a quad of 28 by 21.
    this.blobs(
      items.map(({ x, y, w }) => ({ x, y, r: w / 2 })),
      2,
    );
    // One instanced mesh shows one picture, so the items are split by name first.
    for (const [name, list] of groupedBy(items, (item) => item.name)) {
      this.sprites(obstacleSpritePath(name), list, { sway: 0.6, alphaTest: 0.5, tint });
    }
  }

  /** The floor less a margin on every side. */
  inset(margin: number): Scatter['area'] {
    const { W, H } = this.site.state;
    return { x0: margin, x1: W - margin, y0: margin, y1: H - margin };
  }
}

/** A sprite whose foot stands in front of the circle's centre, so that the picture rises over it. */
export function standingOn({ x, y }: { x: number; y: number }, width: number): SpriteItem {
  // A width of 100 moves the foot 30 units along y.
  return { x, y: y + 0.3 * width, w: width };
}

function isBlocked({ obstacles, bushes }: ArenaLayout, { x, y, w }: SpriteItem): boolean {
  // Half the sprite plus a gap of 8: a sprite 32 wide keeps its centre 24 clear of an obstacle's
  // edge.
  const margin = 0.5 * w + 8;
  const touches = (obstacle: ArenaObstacle) => {
    if (obstacle.kind === 'powercrate' && obstacle.broken) return false;
    const [dx, dy] = [Math.abs(x - obstacle.x), Math.abs(y - obstacle.y)];
    // Obstacles without a half width count as circles, except walls, which are tested as boxes
    // below.
    if (!obstacle.hw && obstacle.kind !== 'wall') return Math.hypot(dx, dy) < obstacle.r + margin;
    // A wall with only a radius gets a box slightly larger than it: r 40 gives a half width of 44.
    // Without `hh` the box is square.
    const halfWidth = obstacle.hw ?? 1.1 * obstacle.r;
    return dx < halfWidth + margin && dy < (obstacle.hh ?? halfWidth) + margin;
  };
  // Bushes use no margin and only 85% of their radius, so clutter may lie under the rim.
  return obstacles.some(touches) || bushes.some((bush) => Math.hypot(x - bush.x, y - bush.y) < 0.85 * bush.r);
}

function blobTexture() {
  return paintedTexture(64, 64, (context) => {
    // The gradient fades out at radius 31, just inside the 64 pixel square, so the quad's straight
    // edges stay invisible.
    const gradient = context.createRadialGradient(32, 32, 2, 32, 32, 31);
    gradient.addColorStop(0, 'rgba(0,0,0,0.85)');
    gradient.addColorStop(0.55, 'rgba(0,0,0,0.4)');
    gradient.addColorStop(1, 'rgba(0,0,0,0)');
    context.fillStyle = gradient;
    context.fillRect(0, 0, 64, 64);
  });
}
