// The crate that the sea brings to those who were away for long. It waits on the ground until it is tapped.
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { t } from '../../../game/core/texts';
import { openCrate, tideCrate } from '../../../game/meta/sanctuary/finds';
import { distance, type Point } from '../../../game/meta/sanctuary/shapes';
import { INK, type Pen } from '../../../stage/fx2d/canvas';
import { fillPlate, fillPolygon, strokeWith, traceLine } from '../../../stage/fx2d/strokes';
import { showChange } from '../actions';
import { screenUnit } from '../map/camera';
import type { MapLayer } from '../map/layers';
import { type MapState, toScreen } from '../map/state';
import { atMapPoint, traceStar } from './looks';
import { reveal } from './reveal';
import { burst, throwConfetti } from './sparks';

/**
 * In map units. The box is built from shares of it, but the shadow, the ripples and the glint have
 * fixed measures and must be adjusted by hand if it changes.
 */
const SIZE = 52;
const WOOD = { top: '#f0c070', left: '#c98a44', right: '#8f5a2c', plank: 'rgba(74,38,18,0.45)' };
const METAL = { strap: '#ffe7a8', lock: '#ffce4d' };
/** Its middle, above the point where it stands, and how near a tap must come. */
const TAP = { above: 22, radius: 40 };
/**
 * In map units, as it is subtracted before `toScreen`. `REVEAL.above` is subtracted afterwards and
 * so counts in screen units, whatever the zoom.
 */
const BURST_ABOVE = 25;
const REVEAL = { above: 70, holdMs: 2400, soundAfterMs: 180 };

export const crateLayer: MapLayer = {
  opened(_map, { lastVisitMs }) {
    // The result goes into the save, and drawing and tapping read the crate from there, so an
    // untapped one is still there on a later frame.
    commit((save) => tideCrate(save, lastVisitMs, mvNow(), Math.random));
  },

  drawWorld(map, pen) {
    const crate = S.sanctuary?.crate;
    if (crate) atMapPoint(map, pen, crate, () => drawCrate(pen, map.time));
  },

  tap(map, point) {
    const crate = S.sanctuary?.crate;
    if (!crate) return false;
    const unit = screenUnit(map);
    const { x, y } = toScreen(map, crate);
    // Both measures grow with the zoom, to stay on the drawn box. At a unit of 0.5 the tap must
    // come within 20 of a point 11 above the crate's foot.
    if (distance({ x, y: y - TAP.above * unit }, point) > TAP.radius * unit) return false;
    // The position is copied, because the effects still need it after `openCrate` has changed the
    // save.
    open(map, { x: crate.x, y: crate.y });
    return true;
  },
};

function open(map: MapState, at: Point): void {
  const outcome = commit((save) => openCrate(save, Math.random));
  // Nothing is shown unless the save has really paid the reward.
  if (!outcome.ok) return;
  const above = { x: at.x, y: at.y - BURST_ABOVE };
  burst(above, { count: 30, colours: ['rgb(251,191,36)'], speed: 260, up: 120, radius: 5 });
  throwConfetti(above, 24);
  sfxPlay('crate', { vol: 0.7 });
  map.lifetime.after(REVEAL.soundAfterMs, () => sfxPlay('result_reveal_unlock', { vol: 0.6 }));
  haptic('medium');
  const { x, y } = toScreen(map, at);
  reveal(map, { x, y: y - REVEAL.above }, t('sanctuary.fx.crate'), outcome.reward, REVEAL);
  showChange();
}

/**
 * The origin is the crate's point on the ground. Ripples and shadow are drawn before the `save`,
 * so they stay on the ground while the box hops and sways.
 */
function drawCrate(pen: Pen, time: number): void {
  drawRipples(pen, time);
  pen.fillStyle = 'rgba(20,12,20,0.32)';
  ellipse(pen, 27, 9);
  pen.fill();
  pen.save();
  if (!reducedMotion()) {
    // A slow wave decides when the fast one may lift the box: for about 2.6 seconds out of every 9
    // it hops, by 4 units at most, and otherwise it only sways.
    const hops = Math.sin(0.7 * time) > 0.6;
    pen.translate(0, hops ? -4 * Math.max(0, Math.sin(3 * time)) : 0);
    pen.rotate(0.06 * Math.sin(1.6 * time));
  }
  pen.translate(0, -0.12 * SIZE);
  drawBox(pen, SIZE);
  pen.restore();
  // The age runs from 0 to 2.2 in 2.75 seconds, and the glint is visible just for the first 0.5 of
  // it, some 0.6 seconds.
  drawGlint(pen, (0.8 * time) % 2.2);
}

function drawRipples(pen: Pen, time: number): void {
  // Two rings half a cycle apart, each living 2 seconds. A ring widens from 24 to 50 while it
  // fades out, so its jump back to the start is not seen.
  for (const offset of [0, 0.5]) {
    const age = (0.5 * time + offset) % 1;
    ellipse(pen, 24 + 26 * age, 8 + 8 * age);
    strokeWith(pen, `rgba(255,255,255,${0.45 * (1 - age)})`, 2);
  }
}

function ellipse(pen: Pen, radiusX: number, radiusY: number): void {
  pen.beginPath();
  pen.ellipse(0, 4, radiusX, radiusY, 0, 0, 2 * Math.PI);
}

/** Seen from a corner. The origin lies in the front edge. */
function drawBox(pen: Pen, size: number): void {
  // For a size of 52 the front edge runs from -11.44 down to 14.56, with y growing downwards.
  // `side` is the height of the left and right corners, `back` that of the far one.
  const [half, back, side, front, height] = [0.42, -0.62, -0.42, -0.22, 0.5].map((share) => share * size);
  const line = 0.045 * size;
  pen.lineJoin = 'round';
  // Each `strokeWith` outlines the path that was traced just before it, so the pairs must stay
  // together. The lid comes after the sides and the metal last, because later shapes cover earlier
  // ones.
  fillPolygon(pen, WOOD.left, -half, side, 0, front, 0, front + height, -half, side + height);
  strokeWith(pen, INK, line);
  fillPolygon(pen, WOOD.right, half, side, 0, front, 0, front + height, half, side + height);
  strokeWith(pen, INK, line);
  // Each plank line bends at the front edge, following both sides: 9.36 and 17.68 below the upper
  // rim for a size of 52.
  for (const share of [0.36, 0.68]) {
    const down = share * height;
    traceLine(pen, -half, side + down, 0, front + down, half, side + down);
    strokeWith(pen, WOOD.plank, 0.7 * line);
  }
  fillPolygon(pen, WOOD.top, 0, back, half, side, 0, front, -half, side);
  strokeWith(pen, INK, line);
  traceLine(pen, -half / 2, (back + side) / 2, half / 2, (side + front) / 2);
  strokeWith(pen, WOOD.plank, 0.7 * line);
  traceLine(pen, 0, front, 0, front + height);
  strokeWith(pen, METAL.strap, 0.07 * size);
  fillPlate(pen, METAL.lock, 0, front + 0.26 * size, 0.16 * size, 0.16 * size, 0.03 * size);
  strokeWith(pen, INK, 0.7 * line);
}

function drawGlint(pen: Pen, age: number): void {
  if (age >= 0.5) return;
  pen.save();
  // Half a sine wave: invisible at age 0, brightest at 0.25, and gone again at 0.5.
  pen.globalAlpha = Math.sin((Math.PI * age) / 0.5);
  pen.translate(12, -46);
  traceStar(pen, 7, 1.6);
  pen.fillStyle = '#fff';
  pen.fill();
  pen.restore();
}
