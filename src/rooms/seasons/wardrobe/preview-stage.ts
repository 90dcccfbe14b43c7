// The stage of the effect preview, before a snowy painting that the style sheet gives the canvas: a creature is knocked
// out there, or walks to and fro, again and again.

import type { Lifetime } from '../../../base/platform/lifetime';
import { leadCreature } from '../../../base/save';
import { isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { clamp01, lerp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import type { Pen } from '../../../stage/fx2d/canvas';
import { SnowField } from '../dressing/snow-field';
import { startGiftPop, warmGifts } from '../effects/gift-pop';
import { ParticleWorld } from '../effects/particles';
import { startSnowGlobe } from '../effects/snow-globe';
import { walk } from './snow-walk';
import { type Actor, drawActor, GROUND, HEIGHT } from './stage-actor';

type Act = (pen: Pen, seconds: number, width: number) => void;

const BODY = 0.55 * HEIGHT;
const MIDDLE = GROUND - 0.4 * BODY;
/** Far snow, over the hills alone: close by, it would hide what the effect itself leaves in the air. */
const SNOWY_SKY = { height: 0.5 * HEIGHT, nearness: 0.5 };
/** Stage units to a unit of the particles' world. */
const SCALES = { snowglobe: HEIGHT / 150, giftpop: HEIGHT / 260 };
const KNOCKOUT = { cycle: 2.6, grown: 0.25, flash: 0.85, fades: 0.9, bursts: 1.1, gone: 1.15 };
/** The first look already shows a trail, as if the walk had begun before. */
const HEAD_START = 1;
const FLAKES = 26;
const STAND_IN: Actor = { sp: 'aquaserpent', stage: 1 };

export function playPreview(
  canvas: HTMLCanvasElement,
  id: keyof typeof SCALES | 'snowsparkle',
  lifetime: Lifetime,
): void {
  const pen = canvas.getContext('2d');
  if (!pen) return;
  const snow = new SnowField(FLAKES);
  const world = new ParticleWorld(reducedMotion(), isLowQuality());
  const lead = leadCreature() ?? STAND_IN;
  const act = id === 'snowsparkle' ? walk(world, lead) : knockOut(world, lead, id);
  let startedAt: number | undefined;
  lifetime.frames((now) => {
    startedAt ??= now - (id === 'snowsparkle' ? 1000 * HEAD_START : 0);
    const seconds = (now - startedAt) / 1000;
    const width = clearStage(pen);
    drawFarSnow(pen, snow, width, seconds, world.isCalm);
    act(pen, seconds, width);
  });
}

/** Fits it to the canvas, which changes its shape when the phone is turned, and gives its width. */
function clearStage(pen: Pen): number {
  const { canvas } = pen;
  const { clientWidth, clientHeight } = canvas;
  const sharpness = Math.min(2, devicePixelRatio);
  const size = { width: Math.round(clientWidth * sharpness), height: Math.round(clientHeight * sharpness) };
  if (canvas.width !== size.width || canvas.height !== size.height) setFields(canvas, size);
  const scale = size.height / HEIGHT || 1;
  pen.setTransform(scale, 0, 0, scale, 0, 0);
  pen.clearRect(0, 0, size.width / scale, HEIGHT);
  return size.width / scale;
}

function knockOut(world: ParticleWorld, actor: Actor, id: 'snowglobe' | 'giftpop'): Act {
  const scale = SCALES[id];
  let burstInCycle = -1;
  if (id === 'giftpop') warmGifts();
  return (pen, seconds, width) => {
    const [cycle, age] = [Math.floor(seconds / KNOCKOUT.cycle), seconds % KNOCKOUT.cycle];
    pen.globalAlpha = clamp01((KNOCKOUT.gone - age) / (KNOCKOUT.gone - KNOCKOUT.fades));
    const size = BODY * lerp(0.6, 1, clamp01(age / KNOCKOUT.grown));
    drawActor(pen, actor, width / 2, size);
    pen.globalAlpha = 1;
    pen.fillStyle = '#ffffff80';
    if (!world.isCalm && age > KNOCKOUT.flash && age < KNOCKOUT.flash + 0.1)
      pen.fillRect(0, 0, width, HEIGHT);
    if (age >= KNOCKOUT.bursts && burstInCycle !== cycle) {
      burstInCycle = cycle;
      if (id === 'snowglobe') startSnowGlobe(world, width / 2 / scale, GROUND / scale - 21);
      else startGiftPop(world, width / 2 / scale, MIDDLE / scale);
    }
    world.draw(pen, scale, seconds);
  };
}

function drawFarSnow(pen: Pen, snow: SnowField, width: number, seconds: number, isCalm: boolean): void {
  const { height, nearness } = SNOWY_SKY;
  pen.save();
  pen.scale(nearness, nearness);
  snow.draw(pen, width / nearness, height / nearness, seconds, FLAKES, isCalm);
  pen.restore();
}
