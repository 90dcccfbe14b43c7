// A glowing wisp that drifts across the view every few minutes, and gives a little to whoever catches it.
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { between } from '../../../game/core/chance';
import { clamp01, TAU } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { catchWisp, wispsLeft } from '../../../game/meta/sanctuary/finds';
import { distance, type Point } from '../../../game/meta/sanctuary/shapes';
import { fillDisc, fillOval, INK, type Pen, type Stops, withStops } from '../../../stage/fx2d/canvas';
import { fillPolygon, strokeWith } from '../../../stage/fx2d/strokes';
import { showChange } from '../actions';
import { centerOfView, screenUnit } from '../map/camera';
import type { MapLayer } from '../map/layers';
import { type MapState, toScreen } from '../map/state';
import { atMapPoint, GOLD, traceStar } from './looks';
import { reveal } from './reveal';
import { burst } from './sparks';

/**
 * Keeps at most one drifting light on the sanctuary map and rewards the tap that catches it. The
 * layer's hooks share two module variables: `wisp`, the live one or null, and `nextAt`, the time
 * of the next turn. Updates only add to its age; its place is worked out from that age, so drawing
 * and tapping agree on where it is. A catch clears the wisp first and then tries to change the
 * save, and the effects follow only if that succeeds.
 */
interface Wisp {
  center: Point;
  /** How far it drifts to each side, in map units. */
  reach: Point;
  phase: number;
  age: number;
  /** Where it was in the last frames, the oldest first. */
  trail: Point[];
}

/**
 * Opacity is the smaller of the two fades: at age 0.5 it is 0.5 / 1 = 0.5, and at age 19 it is (20
 * - 19) / 2 = 0.5.
 */
const LIFE = { seconds: 20, fadeIn: 1, fadeOut: 2 };
const PAUSE_SECONDS = [90, 240] as const;
/**
 * Shares of the view, turned into map units when the wisp is called: a view 800 wide at scale 2
 * gives 0.32 * 800 / 2 = 128 to each side.
 */
const REACH = { x: 0.32, y: 0.22 };
const TRAIL = 14;
const TAP_RADIUS = 44;
const REVEAL_ABOVE = 40;
const CORE: Stops = [
  [0, 'rgba(255,253,240,1)'],
  [0.25, 'rgba(253,224,71,0.95)'],
  [0.6, 'rgba(251,191,36,0.45)'],
  [1, 'rgba(251,191,36,0)'],
];

const BODY: Stops = [
  [0, '#ffffff'],
  [0.5, '#fff1a8'],
  [1, '#ffb52a'],
];

let wisp: Wisp | null = null;
/** In trusted time. */
let nextAt = 0;

export const wispLayer: MapLayer = {
  opened() {
    wisp = null;
    // Opening the map starts a fresh wait, so the first wisp comes 90 seconds later at the
    // earliest.
    planNext(mvNow());
  },

  update(map, seconds, now) {
    if (wisp) {
      wisp.age += seconds;
      // No new turn is planned here, because `nextAt` was already set when this wisp came. The
      // shortest pause, 90 seconds, outlasts its life of 20, so the two do not overlap.
      if (wisp.age > LIFE.seconds) wisp = null;
    } else if (now >= nextAt) {
      // A turn that falls while something is selected or being placed, or when no wisps are left,
      // is lost and not put off: the next one is planned either way.
      if (wispsLeft(S, now) > 0 && map.selected === null && !map.placing) callWisp(map);
      planNext(now);
    }
  },

  drawWorld(map, pen) {
    if (wisp) drawWisp(map, pen, wisp);
  },

  tap(map, point) {
    const at = wisp && toScreen(map, positionOf(wisp));
    if (!wisp || !at || distance(at, point) > TAP_RADIUS * screenUnit(map)) return false;
    catchIt(map, wisp, at);
    return true;
  },

  isBusy: () => wisp !== null,
};

/** `age` shows it fully at once. */
export function callWisp(map: MapState, age = 0): void {
  const { width, height, scale } = map;
  // Center and reach are fixed here, so moving or zooming the map later does not change the path.
  wisp = {
    center: centerOfView(map),
    reach: { x: (REACH.x * width) / scale, y: (REACH.y * height) / scale },
    phase: between(Math.random, 0, TAU),
    age,
    trail: [],
  };
  sfxPlay('shard', { vol: 0.25, rate: 1.4 });
}

function planNext(now: number): void {
  // The pause is drawn in seconds and the clock counts milliseconds, hence the 1000.
  nextAt = now + 1000 * between(Math.random, ...PAUSE_SECONDS);
}

/**
 * Depends on nothing but the wisp's own fields. The two axes swing at different speeds, so the
 * path winds instead of running along a line: in 20 seconds x turns through 6.6 radians, about one
 * full swing, and y through 10.2.
 */
function positionOf({ center, reach, phase, age }: Wisp): Point {
  return {
    x: center.x + reach.x * Math.sin(0.33 * age + phase),
    y: center.y + reach.y * Math.sin(0.51 * age + 1.3 * phase) + 12 * Math.sin(2.1 * age),
  };
}

/** A tap always ends it. */
function catchIt(map: MapState, caught: Wisp, at: Point): void {
  // Cleared before the commit, so a refused one ends it too; `caught` still holds the place for
  // the burst.
  wisp = null;
  const outcome = commit((save) => catchWisp(save, mvNow(), Math.random));
  if (!outcome.ok) return;
  // The burst takes a place on the map, while the reveal below takes the tapped wisp's place on
  // the screen.
  burst(positionOf(caught), { count: 26, colours: [`rgb(${GOLD})`], speed: 220, radius: 4.5 });
  reveal(map, { x: at.x, y: at.y - REVEAL_ABOVE }, t('sanctuary.fx.wisp'), outcome.reward);
  sfxPlay('result_reveal_unlock', { vol: 0.55 });
  haptic('medium');
  showChange();
}

function drawWisp(map: MapState, pen: Pen, live: Wisp): void {
  const { trail, age } = live;
  const at = positionOf(live);
  trail.push(at);
  // One point is added per drawn frame, so the trail covers 14 frames and not a fixed time.
  if (trail.length > TRAIL) trail.shift();
  const opacity = clamp01(Math.min(age / LIFE.fadeIn, (LIFE.seconds - age) / LIFE.fadeOut));
  pen.globalAlpha = opacity;
  // Dividing by the scale cancels the zoom, so the dots keep their size on the screen.
  const size = screenUnit(map) / map.scale;
  // With 14 points the oldest has radius 2 and alpha 0.05, the newest radius 6.55 and alpha 0.375.
  for (const [index, { x, y }] of trail.entries())
    fillDisc(pen, `rgba(${GOLD},${0.05 + (0.35 * index) / trail.length})`, x, y, (2 + 0.35 * index) * size);
  atMapPoint(map, pen, at, () => drawLight(pen, map.time));
}

/**
 * Draws around the origin, so the pen must already stand at the wisp. The order is from back to
 * front: wide glow, rays, core, body, sparks.
 */
function drawLight(pen: Pen, time: number): void {
  const pulse = 1 + 0.15 * Math.sin(6 * time);
  glow(pen, 62, [
    [0, `rgba(${GOLD},0.35)`],
    [1, `rgba(${GOLD},0)`],
  ]);
  // The saved state keeps the turning and bobbing to the rays; without it the face would spin too.
  pen.save();
  pen.translate(0, 3 * Math.sin(2.2 * time));
  pen.rotate(0.8 * time);
  for (let ray = 0; ray < 6; ray++) {
    pen.rotate(TAU / 6);
    fillPolygon(pen, 'rgba(255,249,214,0.35)', 8, 0, 44 * pulse, -4, 44 * pulse, 4);
  }
  pen.restore();
  glow(pen, 30 * pulse, CORE);
  drawBody(pen, time);
  for (let spark = 0; spark < 3; spark++) {
    // The three sparks stay a third of a turn apart on a flat ellipse, 20 wide and 9 high from its
    // middle.
    const angle = 3 * time + (spark * TAU) / 3;
    pen.save();
    pen.translate(20 * Math.cos(angle), 9 * Math.sin(angle));
    traceStar(pen, 3.2, 1, angle);
    pen.fillStyle = '#fff';
    pen.fill();
    pen.restore();
  }
}

/** A drop of light with a face, which looks about. */
function drawBody(pen: Pen, time: number): void {
  const sway = 2.5 * Math.sin(3.1 * time);
  pen.beginPath();
  pen.moveTo(sway, -20);
  pen.bezierCurveTo(3, -12, 11, -8, 11, 2);
  pen.bezierCurveTo(11, 14, -11, 14, -11, 2);
  pen.bezierCurveTo(-11, -8, -3, -12, sway, -20);
  const light = pen.createRadialGradient(-3, -3, 1, 0, 0, 15);
  pen.fillStyle = withStops(light, BODY);
  pen.fill();
  strokeWith(pen, INK, 2.2);
  const gaze = 1.2 * Math.sin(0.9 * time);
  // The eyes are narrow for the first 0.14 of every 3.4 seconds.
  const isBlinking = time % 3.4 < 0.14;
  for (const side of [-4, 4]) fillOval(pen, INK, side + gaze, 2, 1.7, isBlinking ? 0.4 : 2.6);
}

function glow(pen: Pen, radius: number, stops: Stops): void {
  // Gradient and disc share one radius, so the last stop falls on the rim. It has to be
  // transparent, or the glow would show a hard edge.
  fillDisc(pen, withStops(pen.createRadialGradient(0, 0, 0, 0, 0, radius), stops), 0, 0, radius);
}
