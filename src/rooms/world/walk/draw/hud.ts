// What lies over a walk: the way out, the panel of what is left, the pointer to the nearest pickup, and the stick.

import { textFaces } from '../../../../base/texts/faces';
import { inTenths } from '../../../../game/core/durations';
import { setFields } from '../../../../game/core/records';
import { t, tn } from '../../../../game/core/texts';
import type { Walk } from '../../../../game/meta/world/walk';
import type { Pen } from '../../../../stage/fx2d/canvas';
import {
  fillLabel,
  fillPlate,
  hudFont,
  outlinedLabel,
  strokeWith,
  traceLine,
} from '../../../../stage/fx2d/strokes';
import { drawCircleButton, drawJoy, drawStickLabel } from '../../../../stage/fx2d/touch-hud';
import { type Exploration, HUD_TOP, type View } from '../state';
import { drawPointer, type Panel } from './pointer';

const HURRY_BELOW_SECONDS = 8;
const LARGEST_RACE_PANEL = 1.35;
const ALL_FOUND = { gap: 15, title: 18, text: 12, lineHeight: 18, margin: 16 };

const mouseOnly = matchMedia('not (any-pointer: coarse)');

export function drawHud(walk: Exploration): void {
  const { pen, view, race } = walk;
  const left = walk.chests.filter(({ taken }) => !taken);
  pen.save();
  drawExit(pen, view);
  const panel = race ? drawRacePanel(walk, race) : drawTreasurePanel(walk, left.length);
  drawPointer(walk, left, panel);
  drawStick(walk);
  // After the last chest has shown what it held.
  if (!race && left.length === 0 && walk.floats.length === 0 && !walk.over) drawAllFound(pen, view, panel);
  pen.restore();
}

function textFont(pixels: number): string {
  return `800 ${Math.round(pixels)}px ${textFaces()}`;
}

function drawExit(pen: Pen, { exit }: View): void {
  const { x, y, r } = exit;
  const arm = 0.36 * r;
  drawCircleButton(pen, exit, 'rgba(20,30,58,.85)');
  pen.lineCap = 'round';
  traceLine(pen, x - arm, y - arm, x + arm, y + arm, x, y, x + arm, y - arm, x - arm, y + arm);
  strokeWith(pen, '#fff', Math.max(2.5, 0.14 * r));
}

function drawRacePanel(
  { pen, view, place, collected }: Exploration,
  { goal, timeLeft }: NonNullable<Walk['race']>,
): Panel {
  const scale = Math.min(LARGEST_RACE_PANEL, view.controls.s);
  const [x, top] = [view.width / 2, HUD_TOP + view.safeTop - 6 * scale];
  fillPlate(pen, 'rgba(8,14,30,.78)', x, top + 38 * scale, 170 * scale, 76 * scale, 14 * scale);
  strokeWith(pen, 'rgba(191,232,255,.28)', 1.5);
  pen.font = hudFont(Math.round(16 * scale));
  outlinedLabel(pen, '#fff', place.name, x, top + 13 * scale);
  pen.font = hudFont(Math.round(24 * scale));
  outlinedLabel(
    pen,
    timeLeft < HURRY_BELOW_SECONDS ? '#ff5d6c' : '#e9d5ff',
    inTenths(timeLeft),
    x,
    top + 36 * scale,
  );
  pen.font = textFont(14 * scale);
  outlinedLabel(pen, '#fff', t('world.explore.collected', { got: collected, goal }), x, top + 60 * scale);
  return { halfWidth: 85 * scale, bottom: top + 76 * scale };
}

function drawTreasurePanel({ pen, view, place }: Exploration, left: number): Panel {
  const scale = view.controls.s;
  const [x, middle] = [view.width / 2, HUD_TOP + view.safeTop + 12 + 3.25 * scale];
  const lines = [
    { text: place.name, font: hudFont(Math.round(17 * scale)), colour: '#fff', y: middle - 9 * scale },
    {
      text: tn('world.explore.treasureLeft', left),
      font: textFont(14 * scale),
      colour: '#ffe08a',
      y: middle + 11 * scale,
    },
  ];
  const widths = lines.map(({ text, font }) => setFields(pen, { font }).measureText(text).width);
  const width = Math.max(...widths) + 32 * scale;
  fillPlate(pen, 'rgba(8,12,26,.72)', x, middle, width, 46 * scale, 14 * scale);
  strokeWith(pen, 'rgba(255,224,138,.35)', 1);
  for (const { text, font, colour, y } of lines) {
    pen.font = font;
    fillLabel(pen, colour, text, x, y);
  }
  return { halfWidth: width / 2, bottom: middle + 23 * scale };
}

/** A mouse cannot steer, so where there is nothing else the label names the keys. */
function drawStick({ pen, view, stick }: Exploration): void {
  const { move, baseR, knobR, s: scale } = view.controls;
  drawJoy(pen, stick?.origin ?? move, baseR, knobR, stick?.knob);
  const label = t(mouseOnly.matches ? 'world.explore.keys' : 'duel.tut.move');
  if (!stick) drawStickLabel(pen, label, move.x, move.y + baseR + 13 * scale, scale);
}

/** Right under the panel, clear of the walker. */
function drawAllFound(pen: Pen, { width, controls }: View, { bottom }: Panel): void {
  const scale = controls.s;
  let y = bottom + ALL_FOUND.gap * scale;
  pen.font = hudFont(Math.round(ALL_FOUND.title * scale));
  outlinedLabel(pen, '#fff', t('world.explore.allCollected'), width / 2, y);
  pen.font = textFont(ALL_FOUND.text * scale);
  for (const line of linesOf(pen, t('world.explore.comeBack'), width - 2 * ALL_FOUND.margin)) {
    y += ALL_FOUND.lineHeight * scale;
    outlinedLabel(pen, '#cdddff', line, width / 2, y);
  }
}

/** An upright phone is narrower than the longest translation. */
function linesOf(pen: Pen, text: string, width: number): string[] {
  const lines = [''];
  for (const word of text.split(/(?<=[ 。、])/)) {
    const longer = lines[lines.length - 1] + word;
    if (pen.measureText(longer).width <= width) lines[lines.length - 1] = longer;
    else lines.push(word);
  }
  return lines.map((line) => line.trim());
}
