// What lies over a walk: the way out, the panel of what is left, the pointer to the nearest pickup, and the stick.

import { t } from '../../../../game/core/texts';
import { fillDisc, type Pen } from '../../../../stage/fx2d/canvas';
import { strokeWith, traceLine } from '../../../../stage/fx2d/strokes';
import { drawCircleButton, drawJoy, drawStickLabel } from '../../../../stage/fx2d/touch-hud';
import type { Exploration, View } from '../state';
import { fadeCovers } from './covers';
import { drawPanel, type Panel } from './panel';
import { drawPointer } from './pointer';

/** Whatever stands below the stick shows fainter there, so that it never seems to be a part of it. */
const BELOW_STICK = { shade: 'rgba(34,26,70,.36)', radii: 0.96 };
const mouseOnly = matchMedia('not (any-pointer: coarse)');

export function drawHud(walk: Exploration, panel: Panel): void {
  const { pen, view } = walk;
  pen.save();
  drawExit(pen, view);
  fadeCovers(walk, panel);
  drawPanel(walk, panel);
  drawPointer(walk, panel);
  pen.globalAlpha = walk.covers.stick;
  drawStick(walk);
  pen.restore();
}

function drawExit(pen: Pen, { exit }: View): void {
  const { x, y, r } = exit;
  const arm = 0.36 * r;
  drawCircleButton(pen, exit, 'rgba(20,30,58,.85)');
  pen.lineCap = 'round';
  traceLine(pen, x - arm, y - arm, x + arm, y + arm, x, y, x + arm, y - arm, x - arm, y + arm);
  strokeWith(pen, '#fff', Math.max(2.5, 0.14 * r));
}

/** A mouse cannot steer, so where there is nothing else the label names the keys. */
function drawStick({ pen, view, stick }: Exploration): void {
  const { move, baseR, knobR, s: scale } = view.controls;
  const middle = stick?.origin ?? move;
  fillDisc(pen, BELOW_STICK.shade, middle.x, middle.y, BELOW_STICK.radii * baseR);
  drawJoy(pen, middle, baseR, knobR, stick?.knob);
  const label = t(mouseOnly.matches ? 'world.explore.keys' : 'duel.tut.move');
  if (!stick) drawStickLabel(pen, label, move.x, move.y + baseR + 13 * scale, scale);
}
