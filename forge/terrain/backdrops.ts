// Whole arenas seen from above, for banners and intro cards: the plate with its walls, waters and bushes.
// The bushes are the cover sprites, so those must have been made first.

import { loadImage, type SKRSContext2D } from '@napi-rs/canvas';
import type { Point } from '../../src/game/arenas';
import { boundingBox } from '../../src/game/arenas/geometry';
import { entriesOf } from '../../src/game/core/records';
import { rounded, subdivided } from '../arenas/outline';
import { publicPath } from '../kit/output';
import { alongTones, blend, css, rgb, type Tones } from './colour';
import { cobbles, newCell } from './noise';
import { canvasToWebp, type Picture } from './picture';
import { inWinter, PLACES, type Place } from './plates/places';
import { paintPlate } from './plates/plate';
import { trace } from './plates/sites';
import { SNOW } from './sprites/materials';

interface Scenery {
  /**
   * Paints the sides, and the top as well when `top` is absent.
   */
  rock: Tones;
  /** The tops of the walls, where they differ from their sides. */
  top?: Tones;
  /**
   * A folder of sprites under `assets/terrain/dressing`, which must hold `cover_0` to `cover_7`.
   * Several arenas may share one.
   */
  covers: string;
  hasWinter?: boolean;
}

/** Its soft shades hide what a stronger compression loses. */
const QUALITY = { plain: 80, snow: 72 };
const WIDTH = 1440;
/**
 * In the units of the site, not in pixels, because the pen is scaled before any wall is drawn.
 */
const WALL = { height: 44, block: 120, shadowX: 26, shadowY: 14 };
const COVER_WIDTH_PER_RADIUS = 2.6;

/**
 * `satisfies` checks every entry but keeps the exact keys, so each id is known to have its place
 * in `PLACES`.
 */
const SCENERY = {
  canyons: { rock: [0x8c3a26, 0xcc6c3c, 0xf4b47c], covers: 'canyons', hasWinter: true },
  mirror: { rock: [0x4c68c4, 0x94b8f4, 0xeaf6ff], covers: 'mirror', hasWinter: true },
  oasis: { rock: [0x843826, 0xc0643c, 0xf0b078], covers: 'canyons', hasWinter: true },
  bramble: { rock: [0x402c1c, 0x745030, 0xa88450], covers: 'bramble', hasWinter: true },
  rubble: { rock: [0x1c161e, 0x443a46, 0x847074], covers: 'rubble', hasWinter: true },
  commons: { rock: [0x585044, 0x948a74, 0xd0c6a8], covers: 'coliseum', hasWinter: true },
  santa: { rock: [0x7c2430, 0xb83c44, 0xe87868], top: SNOW, covers: 'santa' },
  coliseum: { rock: [0x84562c, 0xc49454, 0xf4dca4], covers: 'coliseum' },
  hollow: { rock: [0x3a2a8a, 0x8460e0, 0xc8acff], covers: 'hollow' },
  passes: { rock: [0x64584c, 0xa89878, 0xe6d8b0], covers: 'passes' },
  'heist-garden': { rock: [0x1c4c2c, 0x35803a, 0x74b84c], covers: 'coliseum' },
  'heist-ring': { rock: [0x504e50, 0x8b8878, 0xc8c4b0], covers: 'passes' },
} satisfies Partial<Record<keyof typeof PLACES, Scenery>>;

/** The intro card of a duel knows its arena by the name of its ground. */
const DUEL_CARDS = {
  emberwild: 'duel_emberfield',
  typhoonreef: 'duel_tidepool',
  verdant: 'duel_verdant',
  thunder: 'duel_stormpeak',
  sunscar: 'duel_canyon',
  shadowabyss: 'duel_nightfall',
  glacier: 'duel_frostspire',
} as const;

export const BACKDROPS: Picture[] = [
  ...entriesOf(SCENERY).flatMap(([id, scenery]: [keyof typeof SCENERY, Scenery]) => {
    // `heist-garden` becomes `assets/heist/maps/garden`, while `canyons` goes to
    // `assets/terrain/maps/canyons`.
    const stem = id.startsWith('heist-')
      ? `assets/heist/maps/${id.slice('heist-'.length)}`
      : `assets/terrain/maps/${id}`;
    const summer = { path: `${stem}_baked.webp`, make: () => backdrop(id, PLACES[id], scenery) };
    // Only the tops and the bushes change for winter; the sides of the walls keep their own rock.
    const snowed = { ...scenery, top: SNOW, covers: 'mirror' };
    return scenery.hasWinter
      ? [summer, { path: `${stem}_winter.webp`, make: () => backdrop(id, inWinter(PLACES[id]), snowed) }]
      : [summer];
  }),
  ...entriesOf(DUEL_CARDS).map(([ground, id]) => ({
    path: `assets/terrain/duel/${ground}.webp`,
    make: () => canvasToWebp(paintPlate(id, PLACES[id], { widest: 1024 }), 78),
  })),
];

async function backdrop(id: string, place: Place, scenery: Scenery): Promise<Uint8Array> {
  const site = place.site();
  // The plate gets the very site that the walls and bushes are read from below, instead of calling
  // `place.site()` a second time.
  const canvas = paintPlate(id, { ...place, site: () => site }, { withWater: true, widest: WIDTH });
  const pen = canvas.getContext('2d');
  const scale = canvas.width / site.width;
  pen.scale(scale, scale);
  // Sorted by their lower edge, so that a wall nearer the viewer is painted over the one behind
  // it.
  const walls = site.walls
    .map((wall) => rounded(subdivided(wall, 50), 2))
    .sort((a, b) => boundingBox(a).y1 - boundingBox(b).y1);
  // All shadows come before the first wall; otherwise a later wall's shadow would darken a
  // neighbour already drawn.
  for (const wall of walls) fillMoved(pen, wall, WALL.shadowX, WALL.shadowY, css(0x201438, 0.3));
  for (const wall of walls) drawWall(pen, wall, scenery, 1 / scale);
  // The copy keeps `site.bushes` in its own order. Sprites are dealt out after sorting, and the
  // ninth bush starts again at `cover_0`, so an added bush changes the sprites of those below it.
  for (const [index, { x, y, r: radius }] of [...site.bushes].sort((a, b) => a.y - b.y).entries()) {
    const cover = await loadImage(
      publicPath(`assets/terrain/dressing/${scenery.covers}/cover_${index % 8}.webp`),
    );
    const width = radius * COVER_WIDTH_PER_RADIUS;
    pen.beginPath();
    pen.ellipse(x + radius * 0.25, y + radius * 0.3, radius * 1.15, radius * 0.85, 0, 0, 2 * Math.PI);
    pen.fillStyle = css(0x201438, 0.26);
    pen.fill();
    // About two thirds of the sprite stand above the bush's centre. A radius of 50 gives a width
    // of 130, reaching from 85.8 above `y` to 44.2 below.
    pen.drawImage(cover, x - width / 2, y - width * 0.66, width, width);
  }
  return canvasToWebp(canvas, place.look.material.surface === 'powder' ? QUALITY.snow : QUALITY.plain);
}

function fillMoved(pen: SKRSContext2D, outline: Point[], dx: number, dy: number, fill: string): void {
  trace(
    pen,
    outline.map(({ x, y }) => ({ x: x + dx, y: y + dy })),
  );
  pen.fillStyle = fill;
  pen.fill();
}

/**
 * Raises a wall by stacking its outline every 2 units up to `WALL.height`, then paints cobbles on
 * the topmost copy. `pixel` is the size of one canvas pixel in site units.
 */
function drawWall(pen: SKRSContext2D, outline: Point[], { rock, top = rock }: Scenery, pixel: number): void {
  const tone = (tones: Tones, level: number) => `rgb(${alongTones(tones, level).map(Math.round).join(',')})`;
  for (let rise = 0; rise < WALL.height; rise += 2) {
    // The side grows lighter with height, and the first 4 of every 16 units stay darker, as
    // courses. At a rise of 22 the level is 0.15 + 0.08 = 0.23.
    fillMoved(pen, outline, 0, -rise, tone(rock, (rise / WALL.height) * 0.3 + (rise % 16 < 4 ? 0 : 0.08)));
  }
  fillMoved(pen, outline, 0, -WALL.height, tone(top, 0.6));
  pen.save();
  // Clips to the path that `fillMoved` has just left behind, so no other path may be traced in
  // between.
  pen.clip();
  const { x0, y0, x1, y1 } = boundingBox(outline);
  const cell = newCell();
  for (let y = y0 - WALL.height; y < y1; y += pixel) {
    for (let x = x0; x < x1; x += pixel) {
      cobbles(x, y, WALL.block, 3, cell);
      const bevel = cell.edge < 11 ? -(cell.towardsX + cell.towardsY) * 0.24 : 0;
      // Joints take the darkest tone: fully up to an edge distance of 1, by half at 2.5, not at
      // all from 4.
      const colour = blend(
        alongTones(top, 0.52 + cell.lot * 0.24 + bevel),
        rgb(top[0]),
        Math.min(1, Math.max(0, (4 - cell.edge) / 3)),
      );
      pen.fillStyle = `rgb(${colour.map(Math.round).join(',')})`;
      // Squares of two pixels overlap their neighbours, which leaves no fine gaps between the
      // steps.
      pen.fillRect(x, y, pixel * 2, pixel * 2);
    }
  }
  trace(
    pen,
    outline.map(({ x, y }) => ({ x, y: y - WALL.height })),
  );
  pen.closePath();
  // The clip still holds, so only the inner 5 units of this line show.
  pen.lineWidth = 10;
  pen.strokeStyle = css(top[2], 0.8);
  pen.stroke();
  // Lifts the clip, without which the next wall would be confined to this one's top.
  pen.restore();
}
