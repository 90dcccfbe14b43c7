// The stage of the effect preview, before a snowy painting that the style sheet gives the canvas: a creature is knocked
// out there, or walks to and fro, again and again.

import type { Lifetime } from '../../../base/platform/lifetime';
import { type CreatureRecord, displayName, leadCreature } from '../../../base/save';
import { textFaces } from '../../../base/texts/faces';
import { artImageFor, artStageFor, creatureArtSrc } from '../../../base/ui/art/creature-pictures';
import { reducedMotion } from '../../../base/ui/feel';
import { clamp01, fract, lerp } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { SPECIES } from '../../../game/rules/creatures';
import { fillOval, isLoaded, newSurface, type Pen, stamp, withStops } from '../../../stage/fx2d/canvas';
import { SnowField } from '../dressing/snow-field';
import { startGiftPop, warmGifts } from '../effects/gift-pop';
import { ParticleWorld } from '../effects/particles';
import { startSnowGlobe } from '../effects/snow-globe';
import { lowQuality, snowPuff } from '../effects/sprites';
import { hastenTrail, newTrail, trailStyle } from '../effects/trail';

type Actor = Pick<CreatureRecord, 'sp' | 'stage'>;
type Act = (pen: Pen, seconds: number, width: number) => void;

/** The stage's own units; the canvas is scaled to them. Its width is the canvas's. */
const HEIGHT = 200;
const BODY = 0.55 * HEIGHT;
/** Who walks is nearer than who is knocked out: nothing has to fit around it. */
const WALKER = 0.62 * HEIGHT;
const GROUND = 0.8 * HEIGHT;
const MIDDLE = GROUND - 0.4 * BODY;
/** Far snow, over the hills alone: close by, it would hide what the effect itself leaves in the air. */
const SNOWY_SKY = { height: 0.5 * HEIGHT, nearness: 0.5 };
/** Stage units to a unit of the particles' world. */
const SCALES = { snowglobe: HEIGHT / 150, giftpop: HEIGHT / 260, snowsparkle: HEIGHT / 130 };
/** As wide as the feet stand. Its measures are shares of the creature's size. */
const SHADOW = {
  width: 0.3,
  height: 0.085,
  lift: 0.04,
  stops: [
    [0, '#070d30d0'],
    [0.6, '#070d3090'],
    [1, '#070d3000'],
  ],
} as const;
const KNOCKOUT = { cycle: 2.6, grown: 0.25, flash: 0.85, fades: 0.9, bursts: 1.1, gone: 1.15 };
/** The walk's ends are shares of the stage's width. */
const WALK = { seconds: 3.4, from: 0.18, to: 0.82 };
/** Radians a second; each half turn is a step. */
const STEPS = 9;
/** The tilt in radians; the squash is a share of the height. */
const GAIT = { tilt: 0.05, squash: 0.045, onset: 10 };
/** From and to what share of the creature's size its snow spreads. */
const LANDING = { opacity: 0.55, from: 0.22, to: 0.42 };
const AT_REST = { bob: 0, tilt: 0, squash: 0, isMirrored: false };
/** Before each turn the trail settles this many times as fast, or the creature would walk back with snow in its face. */
const SETTLING = { seconds: 0.25, haste: 6 };
/** The first look already shows a trail, as if the walk had begun before. */
const HEAD_START = 1;
const LONGEST_STEP = 0.05;
const CAPTION = { x: 8, y: 8, height: 21, padding: 7, corner: 6, plate: '#0b1238b8' };
const FLAKES = 26;
const STAND_IN: Actor = { sp: 'aquaserpent', stage: 1 };
const ICE_CREATURE: Actor = { sp: 'frostbear', stage: 1 };

export function playPreview(canvas: HTMLCanvasElement, id: keyof typeof SCALES, lifetime: Lifetime): void {
  const pen = canvas.getContext('2d');
  if (!pen) return;
  const snow = new SnowField(FLAKES);
  const world = new ParticleWorld(reducedMotion(), lowQuality());
  const lead = leadCreature() ?? STAND_IN;
  const isTrail = id === 'snowsparkle';
  const act = isTrail ? walk(world, lead) : knockOut(world, lead, id);
  let startedAt: number | undefined;
  lifetime.frames((now) => {
    startedAt ??= now - (isTrail ? 1000 * HEAD_START : 0);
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

/** An ice creature takes every second turn, because its trail is the brightest. */
function walk(world: ParticleWorld, lead: Actor): Act {
  const followTrail = newFollower(world);
  const drawLayer = newLayer();
  // Asked for now, it is there when its turn comes.
  pictureOf(ICE_CREATURE);
  return (pen, seconds, width) => {
    const isGuest = Math.floor(seconds / WALK.seconds) % 2 === 1 && SPECIES[lead.sp].type !== 'ice';
    const actor = isGuest ? ICE_CREATURE : lead;
    const { type } = SPECIES[actor.sp];
    const { opacity, strength } = trailStyle(type);
    followTrail(seconds, width, type);
    // Twice, as light adds up: at dusk even the faintest is seen.
    drawLayer(pen, 1 - (1 - opacity) ** 2, (sheet) => world.draw(sheet, SCALES.snowsparkle, seconds));
    const { isReturning, progress, x } = placeAt(seconds, width);
    const gait = world.isCalm ? AT_REST : gaitAt(seconds, progress);
    const bob = fract(progress) > 0 ? Math.abs(Math.sin(STEPS * seconds)) * 0.03 * WALKER : 0;
    drawActor(pen, actor, x, WALKER, { ...gait, bob, isMirrored: isReturning });
    if (!world.isCalm) drawLanding(pen, seconds, width);
    const who = isGuest ? t('season2.fx.iceCreature') : displayName(actor);
    drawCaption(pen, width, t('season2.fx.trailCaption', { who, strength: t(`season2.fx.${strength}`) }));
  };
}

/** Walks on in short steps: a slow device draws few pictures, but each shows the whole trail. */
function newFollower(world: ParticleWorld): (seconds: number, width: number, type: string) => void {
  const oneWay = WALK.seconds / 2;
  const leaveTrail = newTrail(world);
  let walkedUntil = 0;
  return (seconds, width, type) => {
    // After a pause there is no more to catch up with than can still be seen.
    walkedUntil = Math.max(walkedUntil, seconds - WALK.seconds);
    while (walkedUntil < seconds) {
      const step = Math.min(LONGEST_STEP, seconds - walkedUntil);
      walkedUntil += step;
      leaveTrail(walkerAt(walkedUntil, width, type));
      world.advance(walkedUntil);
      if (oneWay - (walkedUntil % oneWay) < SETTLING.seconds) hastenTrail(world, SETTLING.haste * step);
    }
  };
}

/** Each step lands with a squash and leans to the other side; both grow from a stand and end in one. */
function gaitAt(seconds: number, progress: number) {
  const stride = clamp01(GAIT.onset * progress * (1 - progress));
  const swing = Math.sin(STEPS * seconds);
  return { tilt: GAIT.tilt * stride * swing, squash: GAIT.squash * stride * (1 - 2 * Math.abs(swing)) };
}

/** The snow that the last step threw up, where it came down. */
function drawLanding(pen: Pen, seconds: number, width: number): void {
  const step = fract((STEPS * seconds) / Math.PI);
  const { x, progress } = placeAt(seconds - (step * Math.PI) / STEPS, width);
  if (fract(progress) === 0) return;
  const { opacity, from, to } = LANDING;
  pen.globalAlpha = opacity * (1 - step) ** 2;
  stamp(pen, snowPuff(), x, GROUND, lerp(from, to, step) * WALKER);
  pen.globalAlpha = 1;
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
  const scale = SCALES.snowsparkle;
  const body = WALKER / scale;
  return {
    x: placeAt(seconds, width).x / scale,
    y: (GROUND - 0.4 * WALKER) / scale,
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

function pictureOf(actor: Actor) {
  return artImageFor(actor.sp, artStageFor(actor));
}

function drawFarSnow(pen: Pen, snow: SnowField, width: number, seconds: number, isCalm: boolean): void {
  const { height, nearness } = SNOWY_SKY;
  pen.save();
  pen.scale(nearness, nearness);
  snow.draw(pen, width / nearness, height / nearness, seconds, FLAKES, isCalm);
  pen.restore();
}

function drawActor(pen: Pen, actor: Actor, x: number, size: number, pose = AT_REST): void {
  const { bob, tilt, squash, isMirrored } = pose;
  const picture = pictureOf(actor);
  if (!isLoaded(picture)) return;
  const shade = withStops(pen.createRadialGradient(0, 0, 0, 0, 0, 1), SHADOW.stops);
  const [feetAcross, feetDown] = MV.podiumFeet?.offset(creatureArtSrc(actor)) ?? [0, 0];
  fillOval(pen, shade, x, GROUND - SHADOW.lift * size, SHADOW.width * size, SHADOW.height * size);
  pen.save();
  pen.translate(x, GROUND - bob);
  pen.rotate(tilt);
  pen.scale((isMirrored ? -1 : 1) * (1 + squash), 1 - squash);
  pen.drawImage(picture, (feetAcross - 0.5) * size, (feetDown - 0.92) * size, size, size);
  pen.restore();
}
