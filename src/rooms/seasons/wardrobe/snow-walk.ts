// The trail's preview: a creature walks to and fro through the snow, and an ice creature takes every second turn.
import { displayName } from '../../../base/save';
import { textFaces } from '../../../base/texts/faces';
import { clamp01, fract, lerp, smoothstep } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { SPECIES } from '../../../game/rules/creatures';
import { newSurface, type Pen, withStops } from '../../../stage/fx2d/canvas';
import type { ParticleWorld } from '../effects/particles';
import { newTrail, trailStyle } from '../effects/trail';
import { newRidge } from './snow-ridge';
import { type Actor, AT_REST, drawActor, GROUND, HEIGHT, pictureOf } from './stage-actor';

/** Who walks is nearer than who is knocked out: nothing has to fit around it. */
const WALKER = 0.62 * HEIGHT;
/** Stage units to a unit of the particles' world. */
const SCALE = HEIGHT / 130;
/** The walk's ends are shares of the stage's width. */
const WALK = { seconds: 3.4, from: 0.18, to: 0.82 };
/** Radians a second; each half turn is a step. */
const STEPS = 9;
/** The tilt in radians; the squash is a share of the height. */
const GAIT = { tilt: 0.035, squash: 0.03, onset: 10 };
/**
 * The trail is seen from the creature's feet to a little beyond where it set out. Towards the end of each way it closes
 * up to the creature, or this would turn into its own trail. Lengths are shares of its size, moments are shares of the
 * way.
 */
const SIGHT = { feet: 0.34, beyond: 0.4, blur: 0.3, opened: 0.07, closes: 0.89, closed: 0.99 } as const;
/** The ridge lies behind the feet. */
const RIDGE_LIFT = 5;
const LONGEST_STEP = 0.05;
const CAPTION = { x: 8, y: 8, height: 21, padding: 7, corner: 6, plate: '#0b1238b8' };
const ICE_CREATURE: Actor = { sp: 'frostbear', stage: 1 };

export function walk(world: ParticleWorld, lead: Actor): (pen: Pen, seconds: number, width: number) => void {
  const followTrail = newFollower(world);
  const drawLayer = newLayer();
  const drawRidge = newRidge();
  // Asked for now, it is there when its turn comes.
  pictureOf(ICE_CREATURE);
  return (pen, seconds, width) => {
    const isGuest = Math.floor(seconds / WALK.seconds) % 2 === 1 && SPECIES[lead.sp].type !== 'ice';
    const actor = isGuest ? ICE_CREATURE : lead;
    const { type } = SPECIES[actor.sp];
    const { opacity, strength } = trailStyle(type);
    followTrail(seconds, width, type);
    drawLayer(pen, opacity, (sheet) => {
      drawRidge(sheet, width / 2, GROUND - RIDGE_LIFT, world.isCalm ? 0 : seconds);
      world.draw(sheet, SCALE, seconds);
      keepTrail(sheet, seconds, width);
    });
    const { isReturning, progress, x } = placeAt(seconds, width);
    const gait = world.isCalm ? AT_REST : gaitAt(seconds, progress);
    const bob = fract(progress) > 0 ? Math.abs(Math.sin(STEPS * seconds)) * 0.03 * WALKER : 0;
    drawActor(pen, actor, x, WALKER, { ...gait, bob, isMirrored: isReturning });
    const who = isGuest ? t('season2.fx.iceCreature') : displayName(actor);
    drawCaption(pen, width, t('season2.fx.trailCaption', { who, strength: t(`season2.fx.${strength}`) }));
  };
}

/** Walks on in short steps: a slow device draws few pictures, but each shows the whole trail. */
function newFollower(world: ParticleWorld): (seconds: number, width: number, type: string) => void {
  const leaveTrail = newTrail(world);
  let walkedUntil = 0;
  return (seconds, width, type) => {
    // After a pause there is no more to catch up with than can still be seen.
    walkedUntil = Math.max(walkedUntil, seconds - WALK.seconds);
    while (walkedUntil < seconds) {
      walkedUntil += Math.min(LONGEST_STEP, seconds - walkedUntil);
      leaveTrail(walkerAt(walkedUntil, width, type));
      world.advance(walkedUntil);
    }
  };
}

/** Wipes all that lies out of the trail's sight, with soft ends. */
function keepTrail(sheet: Pen, seconds: number, width: number): void {
  const { isReturning, progress, x } = placeAt(seconds, width);
  const wayDone = fract((2 * seconds) / WALK.seconds);
  const openness =
    smoothstep(0, SIGHT.opened, wayDone) * (1 - smoothstep(SIGHT.closes, SIGHT.closed, wayDone));
  const walked = progress * (WALK.to - WALK.from) * width;
  const direction = isReturning ? -1 : 1;
  const feet = SIGHT.feet * WALKER;
  const start = x - direction * (feet + openness * (walked + SIGHT.beyond * WALKER));
  const end = x + direction * feet;
  const blur = (SIGHT.blur * WALKER) / Math.abs(end - start);
  sheet.globalCompositeOperation = 'destination-in';
  sheet.fillStyle = withStops(sheet.createLinearGradient(start, 0, end, 0), [
    [0, '#0000'],
    [blur, '#000'],
    [1 - blur, '#000'],
    [1, '#0000'],
  ]);
  sheet.fillRect(0, 0, width, HEIGHT);
}

/** Each step lands with a squash and leans to the other side; both grow from a stand and end in one. */
function gaitAt(seconds: number, progress: number) {
  const stride = clamp01(GAIT.onset * progress * (1 - progress));
  const step = STEPS * seconds;
  const swing = Math.sin(step);
  return {
    step,
    stride,
    tilt: GAIT.tilt * stride * swing,
    squash: GAIT.squash * stride * (1 - 2 * Math.abs(swing)),
  };
}

/** Gives a function that lays a drawing on the stage as one: however faint it is, nothing in it shows through. */
function newLayer(): (pen: Pen, opacity: number, draw: (sheet: Pen) => void) => void {
  const sheet = newSurface(0, 0);
  return (pen, opacity, draw) => {
    if (!sheet) return;
    // A new size also clears it.
    setFields(sheet.canvas, { width: pen.canvas.width, height: pen.canvas.height });
    sheet.setTransform(pen.getTransform());
    draw(sheet);
    pen.save();
    pen.resetTransform();
    pen.globalAlpha = opacity;
    pen.drawImage(sheet.canvas, 0, 0);
    pen.restore();
  };
}

/** To the right, a short stop, and back. */
function placeAt(seconds: number, width: number) {
  const cycles = fract(seconds / WALK.seconds);
  const [isReturning, progress] = [cycles >= 0.5, clamp01(fract(2 * cycles) * 1.2 - 0.1)];
  return {
    isReturning,
    progress,
    x: width * lerp(WALK.from, WALK.to, isReturning ? 1 - progress : progress),
  };
}

function walkerAt(seconds: number, width: number, type: string) {
  const body = WALKER / SCALE;
  return {
    x: placeAt(seconds, width).x / SCALE,
    y: (GROUND - 0.4 * WALKER) / SCALE,
    radius: 0.3 * body,
    footOffset: 0.4 * body,
    type,
  };
}

function drawCaption(pen: Pen, stageWidth: number, words: string): void {
  const { x, y, height, padding, corner, plate } = CAPTION;
  setFields(pen, { fillStyle: plate, font: `800 13px ${textFaces()}`, textBaseline: 'middle' });
  const width = Math.min(pen.measureText(words).width, stageWidth - 2 * (x + padding));
  pen.beginPath();
  pen.roundRect(x, y, width + 2 * padding, height, corner);
  pen.fill();
  pen.fillStyle = '#fff';
  pen.fillText(words, x + padding, y + height / 2 + 1, width);
}
