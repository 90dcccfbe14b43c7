// The creatures that walk about the map, each with the badge of its work.
import { artImageFor, artStageFor } from '../../../../base/ui/art/creature-pictures';
import { own } from '../../../../game/core/own';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import type { CreatureRecord } from '../../../../game/meta/save-record';
import { speciesOf } from '../../../../game/rules/combat';
import { TYPES } from '../../../../game/rules/creatures';
import { fillDisc, fillOval, isLoaded, type Pen, withStops } from '../../../../stage/fx2d/canvas';
import { fillLabel, hudFont, strokeWith } from '../../../../stage/fx2d/strokes';
import type { Walker } from '../state';
import { isWalking } from '../walkers';
import { BADGES, drawBadge } from './badges';
import { drawRising } from './particles';
import { isPointVisible, type Scene } from './scene';

/**
 * Side of the square picture, in map units. The shadow, the hammer and the badge are placed by
 * fractions of it, so they follow when it changes.
 */
const SIZE = 52;
const BADGE_RADIUS = 7;
/** A builder is known by its tool alone, so that is larger and swings. */
const HAMMER = { radius: 11, swing: 0.5 };
/**
 * The rate multiplies the phase inside a sine, so it is in radians: one hop lasts π / 9, about
 * 0.35 of phase.
 */
const STEP = { height: 3, perSecond: 9 };
const SHADOW = 'rgba(0,0,0,0.25)';

/**
 * Paints from the top of the map down, so that a figure standing lower covers the one behind it.
 * The sorting works on a copy and leaves the order of the given list alone.
 */
export function drawWalkers(
  scene: Scene,
  walkers: readonly Walker[],
  creatures: ReadonlyMap<string, CreatureRecord>,
  draggedUid?: string,
): void {
  for (const walker of walkers.toSorted((first, second) => first.y - second.y)) {
    // A carried creature is left out here. Without the second half, a builder that has no uid
    // would equal a missing `draggedUid` and vanish whenever nothing is carried.
    const isSeen = walker.uid !== draggedUid || walker.isBuilder;
    if (!isSeen || walker.activity === 'away' || !isPointVisible(scene, walker, SIZE)) continue;
    if (walker.isBuilder) drawHammer(scene, walker);
    else {
      // A uid without a record gives undefined: then only the shadow is drawn, and the badge still
      // follows.
      drawCreature(scene.pen, walker, creatures.get(walker.uid ?? ''), walker);
      drawWork(scene, walker);
    }
  }
}

export function drawDraggedWorker(pen: Pen, at: Point, creature: CreatureRecord | undefined): void {
  // The glow is a setting of the pen, so without save and restore it would spread to whatever is
  // drawn next.
  pen.save();
  pen.shadowColor = 'rgba(255,255,255,0.6)';
  pen.shadowBlur = 16;
  drawCreature(pen, at, creature);
  pen.restore();
}

/** The point is the middle of the figure. */
function drawCreature(
  pen: Pen,
  { x, y }: Point,
  creature: CreatureRecord | undefined,
  walker?: Walker,
): void {
  // Painted first, so that the figure covers it, and without the hop, so that it stays on the
  // ground.
  fillOval(pen, SHADOW, x, y + 0.44 * SIZE, 0.38 * SIZE, 0.1 * SIZE);
  if (!creature) return;
  const hop =
    walker && isWalking(walker) ? Math.abs(Math.sin(walker.phase * STEP.perSecond)) * STEP.height : 0;
  const picture = artImageFor(creature.sp, artStageFor(creature));
  if (isLoaded(picture)) {
    pen.drawImage(picture, x - SIZE / 2, y - SIZE / 2 - hop, SIZE, SIZE);
    return;
  }
  // Until the picture has loaded, a disc in the colour of the type carries the first letter of the
  // name.
  const { type, name } = speciesOf(creature);
  const light = pen.createRadialGradient(x - 4, y - 4, 0, x, y, 15);
  fillDisc(
    pen,
    withStops(light, [
      [0, 'rgba(255,255,255,0.9)'],
      [1, TYPES[type].color],
    ]),
    x,
    y,
    15,
  );
  strokeWith(pen, 'rgba(255,255,255,0.7)', 1.5);
  pen.font = hudFont(12);
  fillLabel(pen, '#fff', name.charAt(0).toUpperCase(), x, y + 1);
}

function drawHammer({ pen }: Scene, { x, y, phase, activity, facesRight }: Walker): void {
  const angle = activity === 'hammer' ? Math.sin(5.5 * phase) * HAMMER.swing : 0;
  fillOval(pen, SHADOW, x, y + 0.44 * SIZE, 0.2 * SIZE, 0.07 * SIZE);
  pen.save();
  // Moving the origin first makes the badge turn about its own middle and not about the corner of
  // the map.
  pen.translate(x, y + 0.2 * SIZE);
  pen.rotate(facesRight ? angle : -angle);
  drawBadge(pen, 'build', 0, 0, HAMMER.radius);
  pen.restore();
}

function drawWork({ pen, time }: Scene, { x, y, phase, job }: Walker): void {
  const badge = own(BADGES, job);
  if (!badge) return;
  // Sways between 30 and 34 units above the middle of the figure: 26 for half the picture, 6 of
  // gap, and 2 either way.
  drawBadge(pen, job, x, y - SIZE / 2 - 6 + 2 * Math.sin(3 * phase), BADGE_RADIUS);
  drawRising(pen, time, {
    count: 3,
    speed: 0.5,
    stagger: 0.33,
    colour: badge.motes,
    opacity: 0.65,
    fadeIn: 0.2,
    fadeOut: 0.3,
    // The three motes start 7 units apart, and each sways out of step with the others. They rise
    // from 36 units above the middle at age 0 to 60 at age 1, while the radius shrinks from 2.3 to
    // 1.2.
    at: (index, age) => ({
      x: x + 7 * (index - 1) + 4 * Math.sin(1.7 * time + 2.1 * index),
      y: y - 0.5 * SIZE - 10 - 24 * age,
    }),
    radius: (_, age) => 2.3 - 1.1 * age,
  });
}
