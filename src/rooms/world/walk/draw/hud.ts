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
const ALL_FOUND = { text: 12, lineHeight: 17, besideExit: 24 };

const mouseOnly = matchMedia('not (any-pointer: coarse)');

export function drawHud(walk: Exploration): void {
  const { pen, view, race } = walk;
  const left = walk.chests.filter(({ taken }) => !taken);
  pen.save();
  drawExit(pen, view);
  const panel = race ? drawRacePanel(walk, race) : drawTreasurePanel(walk, left.length);
  drawPointer(walk, left, panel);
  drawStick(walk);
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
  const unit = Math.min(LARGEST_RACE_PANEL, view.controls.s);
  const [x, top] = [view.width / 2, HUD_TOP + view.safeTop - 6 * unit];
  const scale = unit * view.growth;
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

function drawTreasurePanel({ pen, view, place, floats, over }: Exploration, left: number): Panel {
  const [x, top] = [view.width / 2, HUD_TOP + view.safeTop + 12 - 19.75 * view.controls.s];
  const scale = view.controls.s * view.growth;
  // After the last chest has shown what it held.
  const isAllFound = left === 0 && floats.length === 0 && !over;
  const found = isAllFound ? t('world.explore.allCollected') : tn('world.explore.treasureLeft', left);
  const lines = [
    { text: place.name, font: hudFont(Math.round(17 * scale)), colour: '#fff', y: top + 14 * scale },
    { text: found, font: textFont(14 * scale), colour: '#ffe08a', y: top + 34 * scale },
    ...(isAllFound ? whatNext(pen, view, top + 34 * scale) : []),
  ];
  const widths = lines.map(({ text, font }) => setFields(pen, { font }).measureText(text).width);
  const width = Math.max(...widths) + 32 * scale;
  const bottom = lines[lines.length - 1].y + 12 * scale;
  fillPlate(pen, 'rgba(8,12,26,.72)', x, (top + bottom) / 2, width, bottom - top, 14 * scale);
  strokeWith(pen, 'rgba(255,224,138,.35)', 1);
  for (const { text, font, colour, y } of lines) {
    pen.font = font;
    fillLabel(pen, colour, text, x, y);
  }
  return { halfWidth: width / 2, bottom };
}

/** Lines below `above`, as wide as the way out leaves room for. */
function whatNext(pen: Pen, { width, controls, growth, exit }: View, above: number) {
  const { text, lineHeight, besideExit } = ALL_FOUND;
  const scale = controls.s * growth;
  const font = textFont(text * scale);
  pen.font = font;
  return linesOf(pen, t('world.explore.comeBack'), width - 2 * (exit.x + exit.r + besideExit)).map(
    (line, index) => ({
      text: line,
      font,
      colour: '#cdddff',
      y: above + (index + 1) * lineHeight * scale,
    }),
  );
}

/** Where one line is too short, each sentence has its own. */
function linesOf(pen: Pen, text: string, width: number): string[] {
  const fits = (line: string) => pen.measureText(line).width <= width;
  if (fits(text)) return [text];
  return text.split(/(?<=[.!。！？])\s*(?=\S)/).flatMap((sentence) => {
    const lines = [''];
    for (const word of sentence.split(/(?<=[ 、])/)) {
      const longer = lines[lines.length - 1] + word;
      if (fits(longer)) lines[lines.length - 1] = longer;
      else lines.push(word);
    }
    return lines.map((line) => line.trim());
  });
}

/** A mouse cannot steer, so where there is nothing else the label names the keys. */
function drawStick({ pen, view, stick }: Exploration): void {
  const { move, baseR, knobR, s: scale } = view.controls;
  drawJoy(pen, stick?.origin ?? move, baseR, knobR, stick?.knob);
  const label = t(mouseOnly.matches ? 'world.explore.keys' : 'duel.tut.move');
  if (!stick) drawStickLabel(pen, label, move.x, move.y + baseR + 13 * scale, scale);
}
