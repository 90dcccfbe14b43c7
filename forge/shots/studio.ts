// Paints one moment of a shot from the game's own drawing of it, with a rim, a glow and a trail.
import { assetUrl } from '../../src/base/platform/assets';
import { cachedImage } from '../../src/base/ui/art/image-cache';
import { cssHex } from '../../src/game/core/colour';
import { newSurface, type Pen } from '../../src/stage/fx2d/canvas';
import { drawBody, sparkleOf } from '../../src/stage/fx2d/shots/plain';
import { drawSparkle } from '../../src/stage/fx2d/shots/sparkles';
import type { Design } from './designs';
import { SHEET } from './sheet';

export interface Moment {
  shape: string;
  element: string;
  design: Design;
  /** From 0 to 1 through the loop. */
  phase: number;
}

declare global {
  /** Answers a PNG data address. */
  var paintShot: (moment: Moment) => Promise<string>;
}

/** The drawings' lines are made for shots of this radius. */
const DRAWN_RADIUS = 12;
const ZOOM = SHEET.radius / DRAWN_RADIUS;

const RIM = { width: 0.08, steps: 16 };
const GLOW = { blur: 0.3, alpha: 0.85, pulse: 0.12 };
const SHINE = { shift: 0.12, alpha: 0.4 };
const TRAIL = { steps: 20, length: 2.6, blur: 0.12, alpha: 0.26, sway: 0.35 };

globalThis.paintShot = async (moment) => {
  const [dark, mid, hot] = moment.design.tones.map(cssHex);
  const body = await drawnBody(moment, mid, hot);
  const wave = 2 * Math.PI * moment.phase;
  const picture = surface();
  if (!moment.design.hasNoTrail) {
    drawTrail(picture, blurred(tinted(body, mid), TRAIL.blur), 0.95, wave);
    drawTrail(picture, blurred(tinted(body, hot), TRAIL.blur), 0.5, wave);
  }
  picture.globalAlpha = GLOW.alpha + GLOW.pulse * Math.sin(wave);
  picture.drawImage(blurred(tinted(body, mid), GLOW.blur).canvas, 0, 0);
  picture.globalAlpha = 1;
  drawRim(picture, tinted(body, dark));
  picture.drawImage(body.canvas, 0, 0);
  drawShine(picture, body);
  return picture.canvas.toDataURL();
};

/** As the game draws it while its pictures are on their way. */
async function drawnBody(
  { shape, element, design, phase }: Moment,
  colour: string,
  hot: string,
): Promise<Pen> {
  const { form: drawnShape = shape, period = 0, turn = 0, hasNoSparkle, isRecoloured } = design;
  const body = surface();
  body.translate(SHEET.x, SHEET.y);
  body.rotate(turn);
  body.scale(ZOOM, ZOOM);
  const shot = { shape: drawnShape, element, colour, time: phase * period, x: 0, y: 0, radius: DRAWN_RADIUS };
  drawBody(body, shot, ZOOM);
  const sparkle = sparkleOf(drawnShape, element);
  if (sparkle && !hasNoSparkle) {
    await cachedImage(assetUrl(`assets/vfx/varnel/${sparkle.mask}.webp`)).decode();
    drawSparkle(body, sparkle, { ...shot, colour: hot }, false);
  }
  if (!isRecoloured) return body;
  const form = tinted(body, colour);
  body.resetTransform();
  body.globalCompositeOperation = 'color';
  body.drawImage(form.canvas, 0, 0);
  return body;
}

function surface(): Pen {
  const pen = newSurface(SHEET.width, SHEET.height);
  if (!pen) throw new Error('This browser gives no canvas');
  return pen;
}

/** The body's form in one colour. */
function tinted(body: Pen, colour: string): Pen {
  const pen = surface();
  pen.drawImage(body.canvas, 0, 0);
  pen.globalCompositeOperation = 'source-in';
  pen.fillStyle = colour;
  pen.fillRect(0, 0, SHEET.width, SHEET.height);
  return pen;
}

function drawRim(picture: Pen, form: Pen): void {
  for (let step = 0; step < RIM.steps; step++) {
    const angle = (step / RIM.steps) * 2 * Math.PI;
    const distance = RIM.width * SHEET.radius;
    picture.drawImage(form.canvas, distance * Math.cos(angle), distance * Math.sin(angle));
  }
}

function blurred(form: Pen, radii: number): Pen {
  const pen = surface();
  pen.filter = `blur(${radii * SHEET.radius}px)`;
  pen.drawImage(form.canvas, 0, 0);
  return pen;
}

/** Light from above falls on the edge that the body's shifted form leaves free. */
function drawShine(picture: Pen, body: Pen): void {
  const edge = tinted(body, '#fff');
  edge.globalCompositeOperation = 'destination-out';
  edge.drawImage(body.canvas, SHINE.shift * SHEET.radius, SHINE.shift * SHEET.radius);
  picture.save();
  picture.globalAlpha = SHINE.alpha;
  picture.drawImage(edge.canvas, 0, 0);
  picture.restore();
}

/** Ever smaller copies behind the body, which flies to the right. They sway like a flame. */
function drawTrail(picture: Pen, form: Pen, size: number, wave: number): void {
  for (let step = TRAIL.steps; step > 0; step--) {
    const share = step / TRAIL.steps;
    const scale = size * (1 - 0.85 * share);
    const sway = TRAIL.sway * share * Math.sin(wave + 5 * share);
    picture.save();
    picture.globalAlpha = TRAIL.alpha * (1 - share) ** 0.6;
    picture.translate(SHEET.x - share * TRAIL.length * SHEET.radius, SHEET.y + sway * SHEET.radius);
    picture.scale(scale, scale);
    picture.drawImage(form.canvas, -SHEET.x, -SHEET.y);
    picture.restore();
  }
}
