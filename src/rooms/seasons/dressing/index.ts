// Snow over the lobby and the shop, and a string of lights round the lobby's stone. One slow loop draws both, and
// only while its screen is in sight; under reduced motion it draws once.

import { Lifetime } from '../../../base/platform/lifetime';
import { askSeasonTwo } from '../../../base/platform/season-two';
import { isAway, onAway } from '../../../base/platform/visibility';
import { isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { type Content, html } from '../../../base/ui/html';
import { currentView, menusAreShown, onNavigate } from '../../../base/ui/navigation';
import { onLayersChange, topLayer } from '../../../base/ui/overlays';
import { byId } from '../../../base/ui/page';
import { onRender } from '../../../base/ui/redraw';
import { setFields } from '../../../game/core/records';
import { drawLights, LIGHTS_STYLE } from './lights';
import { SnowField } from './snow-field';

/**
 * `snow` is the wait before the next frame is asked for; `lights` is the least time between two
 * drawings of the lights.
 */
const PAUSE_MS = { snow: 30, lights: 100 };

/**
 * The canvases are made once and handed out again at each redraw, so they keep their picture and
 * size.
 */
const snow = newCanvas('s2-snow');
const shopSnow = newCanvas('s2-snow');
const lights = newCanvas('');
lights.style.cssText = LIGHTS_STYLE;

/**
 * `flakes` must not exceed the field's length to have its full effect: the lobby's field holds 110
 * and draws 100, or 40 at low quality.
 */
const PLACES = {
  home: { canvas: snow, field: new SnowField(110), flakes: 100, fewFlakes: 40 },
  shop: { canvas: shopSnow, field: new SnowField(130), flakes: 130, fewFlakes: 50 },
};

/**
 * Set while a loop runs and undefined otherwise; this is what keeps a second loop from starting
 * beside the first.
 */
let loop: Lifetime | undefined;
/**
 * Minus infinity makes the first drawing pass the test of time.
 */
let lightsDrawnAt = Number.NEGATIVE_INFINITY;

/** The lights' box takes the painting's own class, so it lies exactly on the painting at every size. */
export function lobbyDressingHTML(): Content {
  return askSeasonTwo('dressingOn') && html`<div class="lob-scene s2-lights">${lights}</div>${snow}`;
}

export function startDressing(): void {
  // Whatever can bring a place into sight, or change its size, leads to `wake`. The loop needs no
  // call to stop, since it looks for itself.
  for (const watch of [onRender, onNavigate, onLayersChange, onAway]) watch(wake);
  addEventListener('resize', wake);
}

function wake(): void {
  // This has to come first: `placeInSight` knows the shop by whether its canvas is in the page.
  if (currentView() !== 'shop' || !askSeasonTwo('xmasUiOn')) shopSnow.remove();
  else if (!shopSnow.isConnected) byId('app')?.prepend(shopSnow);
  if (loop || !placeInSight()) return;
  const started = new Lifetime('seasons.snow');
  loop = started;
  // The place is looked up again at each frame, so one loop carries on from lobby to shop. It ends
  // when nothing is in sight. Under reduced motion it ends after one drawing, and the next `wake`
  // draws once more.
  const frame = (now: number) => {
    const place = placeInSight();
    if (place) draw(place, now);
    if (place && !reducedMotion()) started.after(PAUSE_MS.snow, () => started.nextFrame(frame));
    else loop = undefined;
  };
  started.nextFrame(frame);
}

function placeInSight(): keyof typeof PLACES | undefined {
  // Nothing is drawn behind a dialog or page, outside the menus or while the player is away.
  if (!menusAreShown() || topLayer() || isAway()) return undefined;
  if (shopSnow.isConnected) return 'shop';
  return currentView() === 'home' && askSeasonTwo('dressingOn') ? 'home' : undefined;
}

function draw(place: keyof typeof PLACES, now: number): void {
  const { canvas, field, flakes, fewFlakes } = PLACES[place];
  const pen = canvas.getContext('2d');
  if (!pen) return;
  // Setting a canvas's size wipes it and makes new memory for it, so this is done only when the
  // window has changed.
  if (canvas.width !== innerWidth || canvas.height !== innerHeight) {
    setFields(canvas, { width: innerWidth, height: innerHeight });
  }
  pen.clearRect(0, 0, canvas.width, canvas.height);
  field.draw(
    pen,
    canvas.width,
    canvas.height,
    now / 1000,
    isLowQuality() ? fewFlakes : flakes,
    reducedMotion(),
  );
  // The lights belong to the lobby and are drawn less often than the snow: drawn at 1000 ms, they
  // are skipped at 1090 and drawn again at 1120.
  if (place !== 'home' || now - lightsDrawnAt < PAUSE_MS.lights) return;
  lightsDrawnAt = now;
  drawLights(lights, now / 1000, reducedMotion());
}

function newCanvas(className: string): HTMLCanvasElement {
  return setFields(document.createElement('canvas'), { className, ariaHidden: 'true' });
}
