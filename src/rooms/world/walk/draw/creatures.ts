// The walker and the wild creatures, and the tag that each wild one wears.
import { sfxPlay } from '../../../../base/ui/feel';
import { clamp } from '../../../../game/core/numbers';
import { t } from '../../../../game/core/texts';
import { type Body, distance, type Roamer, type Spot } from '../../../../game/meta/world/field';
import { SPECIES, TYPES } from '../../../../game/rules/creatures';
import { drawCreatureArtSprite } from '../../../../stage/creatures2d/sprite';
import { fillDisc, fillOval } from '../../../../stage/fx2d/canvas';
import { fillLabel, fillPlate, hudFont, strokeWith } from '../../../../stage/fx2d/strokes';
import { PICKUP_SIZE } from '../../../../stage/viewers/protocol/explore-art';
import { type Exploration, isInView, project } from '../state';
import { creatureArt } from './creature-art';
import { drawPrismaticBack, drawPrismaticFront } from './prismatic';

const TAGS = {
  catch: { key: 'world.explore.tag.catch', colour: '#ffe840' },
  prismatic: { key: 'world.explore.tag.prismatic', colour: '#e9d5ff' },
  wild: { key: 'world.explore.tag.wild', colour: '#d9f99d' },
} as const;
const CATCH_WITHIN = 220;
/** In radii above the middle, by stage: clear of the head. */
const TAG_LIFT = [3.2, 3.6, 4.2];
/** Where a pickup lies behind the head, the tag hangs below the feet instead. */
const TAG_DROP = 1.7;
/** It stays on the screen while its wearer does: at most so far from its place, in radii. */
const TAG_STRAYS = { across: 2.2, down: 1.6 };
const TAG = { height: 17, padding: 14, margin: 5 };
/** The loading screen is gone by then. */
const SIGHTING_FROM_SECONDS = 1.6;

/** The painter remembers a creature by its record, so the same one is handed over in every frame. */
export function drawCreature({ pen, t: seconds }: Exploration, body: Body, { x, y }: Spot): void {
  const { r, sp } = body;
  fillOval(pen, 'rgba(0,0,0,0.28)', x, y + 0.8 * r, 1.05 * r, 0.45 * r);
  if (drawCreatureArtSprite(pen, x, y, r, body, { t: seconds, artFor: creatureArt, groundY: r })) return;
  const { name, type } = SPECIES[sp];
  fillDisc(pen, TYPES[type].color, x, y, r);
  strokeWith(pen, 'rgba(0,0,0,.45)', 3);
  pen.font = hudFont(Math.round(0.9 * r));
  fillLabel(pen, '#fff', name.charAt(0).toUpperCase(), x, y + 1);
}

export function drawRoamer(walk: Exploration, roamer: Roamer, at: Spot, isOver3d: boolean): void {
  if (roamer.prism) drawPrismaticBack(walk.pen, roamer, at, walk.t);
  if (!isOver3d) drawCreature(walk, roamer, at);
  if (roamer.prism) {
    drawPrismaticFront(walk.pen, roamer, at, walk.t);
    noteSighting(walk, at);
  }
  drawTag(walk, roamer, at);
}

function noteSighting(walk: Exploration, at: Spot): void {
  if (walk.hasSeenPrismatic || walk.t < SIGHTING_FROM_SECONDS || !isInView(walk.view, at)) return;
  walk.hasSeenPrismatic = true;
  sfxPlay('wild_prism');
}

function drawTag(walk: Exploration, roamer: Roamer, { x, y: feet }: Spot): void {
  const { pen, me, view } = walk;
  const overHead = feet - TAG_LIFT[roamer.stage] * roamer.r;
  const underFeet = feet + TAG_DROP * roamer.r;
  const fromAfar = roamer.prism ? TAGS.prismatic : TAGS.wild;
  const { key, colour } = distance(roamer, me) < CATCH_WITHIN ? TAGS.catch : fromAfar;
  const [text, scale] = [t(key), view.controls.s];
  pen.font = hudFont(Math.round(11 * scale));
  const [width, height] = [pen.measureText(text).width + TAG.padding * scale, TAG.height * scale];
  const y = hidesPickup(walk, { x, y: overHead }, width, height) ? underFeet : overHead;
  const middle = {
    x: keptInside(x, width / 2 + TAG.margin, view.width, TAG_STRAYS.across * roamer.r),
    // Below the screen there is no head to wear it.
    y: Math.max(y, Math.min(height / 2 + TAG.margin, y + TAG_STRAYS.down * roamer.r)),
  };
  fillPlate(pen, 'rgba(10,12,24,.8)', middle.x, middle.y, width, height);
  strokeWith(pen, colour, 1.2);
  fillLabel(pen, colour, text, middle.x, middle.y + 0.5);
}

function hidesPickup(walk: Exploration, tag: Spot, width: number, height: number): boolean {
  return walk.chests.some((pickup) => {
    const { x, y } = project(walk, pickup);
    const half = PICKUP_SIZE[pickup.kind] / 2;
    return !pickup.taken && Math.abs(x - tag.x) < half + width / 2 && Math.abs(y - tag.y) < half + height / 2;
  });
}

function keptInside(place: number, margin: number, length: number, mostMoved: number): number {
  return clamp(clamp(place, margin, length - margin), place - mostMoved, place + mostMoved);
}
