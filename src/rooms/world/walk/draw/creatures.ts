// The walker and the wild creatures, and the tag that each wild one wears.
import { sfxPlay } from '../../../../base/ui/feel';
import { clamp } from '../../../../game/core/numbers';
import { t } from '../../../../game/core/texts';
import { type Body, distance, type Roamer, type Spot } from '../../../../game/meta/world/field';
import { SPECIES, TYPES } from '../../../../game/rules/creatures';
import { drawCreatureArtSprite } from '../../../../stage/creatures2d/sprite';
import { fillDisc, fillOval } from '../../../../stage/fx2d/canvas';
import { fillLabel, fillPlate, hudFont, strokeWith } from '../../../../stage/fx2d/strokes';
import { PICKUP_SIZE, WILD_SIZE } from '../../../../stage/viewers/protocol/explore-art';
import { type Exploration, isInView, project, type View } from '../state';
import { creatureArt } from './creature-art';
import type { Panel } from './panel';
import { drawPrismaticBack, drawPrismaticFront } from './prismatic';

const TAGS = {
  catch: { key: 'world.explore.tag.catch', colour: '#ffe840' },
  prismatic: { key: 'world.explore.tag.prismatic', colour: '#e9d5ff' },
  wild: { key: 'world.explore.tag.wild', colour: '#d9f99d' },
} as const;
/** It wanders: without the way between the two its tag would flicker. */
const CATCH = { from: 220, until: 290 };
/** In radii above the middle, by stage: clear of the head. */
const TAG_LIFT = [3.8, 4.3, 5];
/** Where a pickup lies behind the head, the tag hangs below the feet instead. */
const TAG_DROP = 1.7;
/** It stays on the screen while its wearer does: at most so far aside, in radii. */
const TAG_STRAYS = 2.2;
const TAG = { height: 17, padding: 14, margin: 5, offControls: 12 };
/** The loading screen is gone by then. */
const SIGHTING_FROM_SECONDS = 1.6;

/** The painter remembers a creature by its record, so the same one is handed over in every frame. */
export function drawCreature({ pen, t: seconds }: Exploration, body: Body, { x, y }: Spot, r = body.r): void {
  const { sp } = body;
  fillOval(pen, 'rgba(0,0,0,0.28)', x, y + 0.8 * r, 1.05 * r, 0.45 * r);
  if (drawCreatureArtSprite(pen, x, y, r, body, { t: seconds, artFor: creatureArt, groundY: r })) return;
  const { name, type } = SPECIES[sp];
  fillDisc(pen, TYPES[type].color, x, y, r);
  strokeWith(pen, 'rgba(0,0,0,.45)', 3);
  pen.font = hudFont(Math.round(0.9 * r));
  fillLabel(pen, '#fff', name.charAt(0).toUpperCase(), x, y + 1);
}

export function drawRoamer(
  walk: Exploration,
  roamer: Roamer,
  at: Spot,
  { isOver3d, panel }: { isOver3d: boolean; panel: Panel },
): void {
  const seen = { sp: roamer.sp, r: WILD_SIZE * roamer.r };
  if (roamer.prism) drawPrismaticBack(walk.pen, seen, at, walk.t);
  if (!isOver3d) drawCreature(walk, roamer, at, seen.r);
  if (roamer.prism) {
    drawPrismaticFront(walk.pen, seen, at, walk.t);
    noteSighting(walk, at);
  }
  drawTag(walk, roamer, at, panel);
}

function noteSighting(walk: Exploration, at: Spot): void {
  if (walk.hasSeenPrismatic || walk.t < SIGHTING_FROM_SECONDS || !isInView(walk.view, at)) return;
  walk.hasSeenPrismatic = true;
  sfxPlay('wild_prism');
}

function drawTag(walk: Exploration, roamer: Roamer, at: Spot, panel: Panel): void {
  const { pen, view } = walk;
  const r = WILD_SIZE * roamer.r;
  const overHead = at.y - TAG_LIFT[roamer.stage] * r;
  const underFeet = at.y + TAG_DROP * r;
  const fromAfar = roamer.prism ? TAGS.prismatic : TAGS.wild;
  const { key, colour } = isNear(walk, roamer) ? TAGS.catch : fromAfar;
  const [text, scale] = [t(key), view.controls.s];
  pen.font = hudFont(Math.round(11 * scale));
  const [width, height] = [pen.measureText(text).width + TAG.padding * scale, TAG.height * scale];
  const x = keptInside(at.x, width / 2 + TAG.margin, view.width, TAG_STRAYS * r);
  const isWhole = Math.abs(x - view.width / 2) <= (view.width - width) / 2;
  // Its wearer has left the screen.
  if (at.y < 0 || !isWhole) return;
  const highest = roofOver(view, panel, x, width) + height / 2;
  const isTaken = overHead < highest || hidesPickup(walk, { x, y: overHead }, width, height);
  const y = Math.max(isTaken ? underFeet : overHead, highest);
  fillPlate(pen, 'rgba(10,12,24,.8)', x, y, width, height);
  strokeWith(pen, colour, 1.2);
  fillLabel(pen, colour, text, x, y + 0.5);
}

function isNear({ me, near }: Exploration, roamer: Roamer): boolean {
  if (distance(roamer, me) < (near.has(roamer) ? CATCH.until : CATCH.from)) near.add(roamer);
  else near.delete(roamer);
  return near.has(roamer);
}

/** How far down the panel, the way out or the screen's edge reaches over a tag. */
function roofOver({ width: side, exit }: View, panel: Panel, x: number, width: number): number {
  const roofs = [
    { middle: side / 2, half: panel.halfWidth, bottom: panel.bottom },
    { middle: exit.x, half: exit.r, bottom: exit.y + exit.r },
  ].filter(({ middle, half }) => Math.abs(x - middle) < half + width / 2 + TAG.offControls);
  return Math.max(TAG.margin, ...roofs.map(({ bottom }) => bottom + TAG.offControls));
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
