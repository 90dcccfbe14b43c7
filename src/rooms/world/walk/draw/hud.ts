// What lies over a walk: the way out, the panel of what is left, the pointer to the nearest pickup, and the stick.
import { textFaces } from '../../../../base/texts/faces';
import { inTenths } from '../../../../game/core/durations';
import { t, tn } from '../../../../game/core/texts';
import { distance, type Pickup, type Spot } from '../../../../game/meta/world/field';
import type { Walk } from '../../../../game/meta/world/walk';
import { fillDisc, type Pen, stamp } from '../../../../stage/fx2d/canvas';
import {
  fillLabel,
  fillPlate,
  fillPolygon,
  hudFont,
  outlinedLabel,
  strokeWith,
  traceLine,
} from '../../../../stage/fx2d/strokes';
import { drawCircleButton, drawJoy, drawStickLabel } from '../../../../stage/fx2d/touch-hud';
import { pickupArt } from '../../../../stage/viewers/protocol/explore-art';
import { type Exploration, HUD_TOP, project, type View } from '../state';
import { pictureAt } from './art';

const GOLD = '#ffce4d';
const HURRY_BELOW_SECONDS = 8;
const LARGEST_RACE_PANEL = 1.35;
const POINTER_INSET = { usual: 40, top: 70 };

const mouseOnly = matchMedia('not (any-pointer: coarse)');

export function drawHud(walk: Exploration): void {
  const { pen, view, race } = walk;
  const left = walk.chests.filter(({ taken }) => !taken);
  pen.save();
  drawExit(pen, view);
  if (race) drawRacePanel(walk, race);
  else drawTreasurePanel(walk, left.length);
  drawPointer(walk, left);
  drawStick(walk);
  // After the last chest has shown what it held.
  if (!race && left.length === 0 && walk.floats.length === 0 && !walk.over) drawAllFound(pen, view);
  pen.restore();
}

/** Where the ray from the middle towards `target` leaves the room that the panels keep free. */
function pointerPlace({ width, height, safeTop, safeBottom, controls }: View, target: Spot): Spot {
  const [across, down] = [target.x - width / 2, target.y - height / 2];
  const inset = POINTER_INSET.usual * controls.s;
  const roomDown = height / 2 - (down < 0 ? safeTop + POINTER_INSET.top * controls.s : safeBottom + inset);
  const share = Math.min((width / 2 - inset) / Math.abs(across), roomDown / Math.abs(down));
  return { x: width / 2 + across * share, y: height / 2 + down * share };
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
): void {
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
}

function drawTreasurePanel({ pen, view, place }: Exploration, left: number): void {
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
  const widths = lines.map(({ text, font }) => Object.assign(pen, { font }).measureText(text).width);
  fillPlate(pen, 'rgba(8,12,26,.72)', x, middle, Math.max(...widths) + 32 * scale, 46 * scale, 14 * scale);
  strokeWith(pen, 'rgba(255,224,138,.35)', 1);
  for (const { text, font, colour, y } of lines) {
    pen.font = font;
    fillLabel(pen, colour, text, x, y);
  }
}

function drawPointer(walk: Exploration, left: Pickup[]): void {
  const { pen, view, me } = walk;
  const [nearest] = left.toSorted((one, other) => distance(one, me) - distance(other, me));
  if (!nearest) return;
  const target = project(walk, nearest);
  if (target.x > 0 && target.x < view.width && target.y > 0 && target.y < view.height) return;
  const { x, y } = pointerPlace(view, target);
  pen.save();
  pen.translate(x, y);
  pen.scale(view.controls.s, view.controls.s);
  fillDisc(pen, 'rgba(10,12,24,.82)', 0, 0, 17);
  strokeWith(pen, GOLD, 2);
  stamp(pen, pictureAt(pickupArt(nearest.kind)), 0, 0, 12);
  pen.rotate(Math.atan2(target.y - view.height / 2, target.x - view.width / 2));
  pen.globalAlpha = 0.85 + 0.15 * Math.sin(5 * walk.t);
  fillPolygon(pen, GOLD, 29, 0, 20, -8, 20, 8);
  pen.restore();
}

/** A mouse cannot steer, so where there is nothing else the label names the keys. */
function drawStick({ pen, view, stick }: Exploration): void {
  const { move, baseR, knobR, s: scale } = view.controls;
  drawJoy(pen, stick?.origin ?? move, baseR, knobR, stick?.knob);
  const label = t(mouseOnly.matches ? 'world.explore.keys' : 'duel.tut.move');
  if (!stick) drawStickLabel(pen, label, move.x, move.y + baseR + 13 * scale, scale);
}

function drawAllFound(pen: Pen, { width, height }: View): void {
  const y = 0.3 * height;
  pen.font = hudFont(20);
  outlinedLabel(pen, '#fff', t('world.explore.allCollected'), width / 2, y);
  pen.font = textFont(12);
  outlinedLabel(pen, '#cdddff', t('world.explore.comeBack'), width / 2, y + 24);
}
