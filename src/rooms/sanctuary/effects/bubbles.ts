// Bubbles over the buildings whose stores are worth a tap. A store that is emptied bursts its bubble, whoever did it.

import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { fmtCurrency } from '../../../base/ui/format';
import { TAU } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { setFields } from '../../../game/core/records';
import { STORES } from '../../../game/meta/sanctuary/catalogue';
import type { Harvest } from '../../../game/meta/sanctuary/collecting';
import { accrualHours } from '../../../game/meta/sanctuary/production';
import { storageHours } from '../../../game/meta/sanctuary/rates';
import { anyGoods, facilitiesOf, facilityOf, GOODS } from '../../../game/meta/sanctuary/records';
import { distance, type Point } from '../../../game/meta/sanctuary/shapes';
import type { Facility } from '../../../game/meta/save/parts/sanctuary';
import { fillDisc, INK, type Pen, withStops } from '../../../stage/fx2d/canvas';
import { fillPlate, fillPolygon, hudFont, strokeArc, strokeWith } from '../../../stage/fx2d/strokes';
import { storeOf } from '../common/figures';
import { textWidth } from '../common/text-width';
import { screenUnit } from '../map/camera';
import { pictureAt } from '../map/draw/pictures';
import { drawnRect } from '../map/drawn-rect';
import type { MapLayer } from '../map/layers';
import { type MapState, toMap, toScreen } from '../map/state';
import { collectFrom } from './collecting';
import { currencyPicture, GOOD_COLOURS, type Good } from './looks';
import { burst, floatAmount } from './sparks';

interface Bubble {
  facility: Facility;
  good: Good;
  amount: number;
  /** Of the store, from 0 to 1. */
  share: number;
}

/**
 * Stores fill slowly, so they are read twice a second, while the bubbles are drawn and moved for
 * every frame.
 */
const READ_EVERY_SECONDS = 0.5;
/** Screen pixels on a phone. */
const SIZE = { radius: 19, above: 14, tap: 29, pill: 17, font: 12.5 };
/** Several bubbles burst one after the other. */
const BURSTS_APART_MS = 140;
/**
 * A share this close to 1 already looks full: the ring turns orange, the halo pulses and the
 * amount changes its colours.
 */
const FULL = { from: 0.999, ring: '#fb923c' };

/**
 * Module state that the whole layer shares: `readStores` fills it, drawing and tapping go through
 * it, and `burstStore` takes out what was emptied.
 */
let bubbles: Bubble[] = [];
let untilRead = 0;
/** The lower edge of the wallet, which no bubble may cover. */
let ceiling = 0;

export const bubbleLayer: MapLayer = {
  opened(map) {
    readStores(map, mvNow());
  },

  update(map, seconds, now) {
    untilRead -= seconds;
    if (untilRead <= 0) readStores(map, now);
  },

  collected(map, harvests) {
    // Empty harvests are left out before the counting, so they leave no gaps: three paid ones
    // burst after 0, 140 and 280 ms. With reduced motion all burst at once.
    const paid = harvests.filter(({ goods }) => anyGoods(goods));
    for (const [index, harvest] of paid.entries()) {
      if (index === 0 || reducedMotion()) burstStore(map, harvest);
      else map.lifetime.after(BURSTS_APART_MS * index, () => burstStore(map, harvest));
    }
    // Makes the next `update` read the stores again, so bubbles don't show old amounts for up to
    // half a second.
    untilRead = 0;
  },

  drawWorld(map, pen) {
    const unit = screenUnit(map);
    for (const bubble of bubbles) {
      const at = placeOf(map, bubble, unit);
      if (!at) continue;
      // The place is worked out on the screen, but this pen draws in map units, so it is turned
      // back. The scaling then undoes the zoom: with a unit of 1 and a map scale of 2 it is 0.5,
      // and the radius of 19 covers 19 pixels on the screen again.
      const { x, y } = toMap(map, at);
      pen.save();
      pen.translate(x, y);
      pen.scale(unit / map.scale, unit / map.scale);
      drawBubble(pen, bubble, map.time);
      pen.restore();
    }
  },

  tap(map, point) {
    const unit = screenUnit(map);
    for (const bubble of bubbles) {
      const at = placeOf(map, bubble, unit);
      // Uses the same `placeOf` as the drawing, so the target moves with the bubble. Its radius of
      // 29 is larger than the drawn 19, to make it easy to hit; where two overlap, the earlier in
      // the list is taken.
      if (!at || distance(at, point) > SIZE.tap * unit) continue;
      collectFrom(bubble.facility.id, at);
      return true;
    }
    return false;
  },
};

function readStores(map: MapState, now: number): void {
  untilRead = READ_EVERY_SECONDS;
  // Measured here and not for every frame, because asking for an element's box can force the page
  // to be laid out. Without a wallet the limit is the top edge.
  ceiling = map.outer.querySelector('.mvsh-wallet')?.getBoundingClientRect().bottom ?? 0;
  const cap = storageHours(S);
  bubbles = facilitiesOf(S).flatMap((facility) => {
    const good = own(STORES, facility.type);
    const amount = good ? storeOf(facility, now)[good] : 0;
    // Facilities without a store give no bubble, nor do those that hold less than one whole unit.
    if (!good || amount < 1) return [];
    // Hours already banked and those run up since are weighed against the storage limit: 2 and 4
    // hours of 8 give a share of 0.75. More than the limit still counts as 1.
    const hours = facility.bankHr + accrualHours(S, facility, now);
    return { facility, good, amount, share: Math.min(1, hours / cap) };
  });
}

/** Above the roof; lower when that would lie under the wallet. Undefined while the building is out of sight. */
function placeOf(map: MapState, { facility }: Bubble, unit: number): Point | undefined {
  const art = drawnRect(facility, map);
  const roof = toScreen(map, { x: facility.x, y: art.y0 });
  const foot = toScreen(map, { x: facility.x, y: art.y1 });
  // The highest that a bubble's centre may rest. With the wallet's edge at 60 and a unit of 1 this
  // is 60 + 27 = 87.
  const highest = ceiling + (SIZE.radius + 8) * unit;
  const margin = SIZE.radius * unit;
  // The building's foot has to be below that limit and its roof above the lower edge of the map.
  // To the sides, a bubble may hang over by its own radius before it goes.
  const isInSight =
    foot.y > highest && roof.y < map.height && roof.x > -margin && roof.x < map.width + margin;
  if (!isInSight) return undefined;
  // The id shifts the phase, so neighbouring bubbles don't bob in step.
  const bob = reducedMotion() ? 0 : 3.5 * Math.sin(2.2 * map.time + 1.7 * facility.id);
  // A roof at 100 would put the bubble at 100 - 33 = 67; with the limit from the wallet at 87, it
  // rests at 87. The bob is added after that, so a bubble held at the limit still moves.
  return { x: roof.x, y: Math.max(highest, roof.y - (SIZE.radius + SIZE.above) * unit) + bob * unit };
}

/**
 * Draws round the origin, which `drawWorld` has moved to the bubble's centre, and from back to
 * front: halo, tail, ring, body, icon, amount. Pen settings made here needn't be put back, as the
 * caller saves and restores them.
 */
function drawBubble(pen: Pen, { good, amount, share }: Bubble, time: number): void {
  const { radius } = SIZE;
  const isFull = share >= FULL.from;
  const colour = GOOD_COLOURS[good];
  // A full store's halo swings between 0.2 and 0.7; any other stays at 0.28.
  const glow = isFull ? 0.45 + 0.25 * Math.sin(4 * time) : 0.28;
  const halo = pen.createRadialGradient(0, 0, 0.6 * radius, 0, 0, 2.1 * radius);
  fillDisc(
    pen,
    withStops(halo, [
      [0, `rgba(${colour},${glow})`],
      [1, `rgba(${colour},0)`],
    ]),
    0,
    0,
    2.1 * radius,
  );

  // The tail comes before the ring, which then covers the edge where the two meet.
  fillPolygon(pen, '#dfeef6', -7, radius - 1, 7, radius - 1, 0, radius + 10);
  strokeWith(pen, INK, 2.4);
  // Three strokes on one circle: the dark one is 8.4 wide and the pale one over it 4, which leaves
  // 2.2 of ink showing on either side. The coloured arc then fills the pale track as far as the
  // store is full.
  strokeArc(pen, INK, 8.4, 0, 0, radius + 1);
  strokeArc(pen, '#fff4d8', 4, 0, 0, radius + 1);
  // Canvas angles start at three o'clock, so a quarter turn back begins the arc at the top. A
  // share of 0.5 ends it at the bottom, and at least 0.04 is drawn, so an almost empty store still
  // shows a mark.
  const start = -TAU / 4;
  pen.lineCap = 'round';
  strokeArc(
    pen,
    isFull ? FULL.ring : `rgb(${colour})`,
    4,
    0,
    0,
    radius + 1,
    start,
    start + TAU * Math.max(0.04, share),
  );
  const body = pen.createRadialGradient(-0.35 * radius, -0.4 * radius, 1, 0, 0, radius);
  fillDisc(
    pen,
    withStops(body, [
      [0, '#ffffff'],
      [0.55, '#eef7fb'],
      [1, '#b9d6e6'],
    ]),
    0,
    0,
    radius - 1,
  );
  drawIcon(pen, good);
  drawAmount(pen, `+${fmtCurrency(amount)}`, isFull ? '#7c2d12' : '#12304a', isFull ? '#ffe2bd' : '#ffffff');
}

function drawIcon(pen: Pen, good: Good): void {
  // While there is no picture to draw, a plain disc in the good's colour takes its place.
  const picture = pictureAt(currencyPicture(good));
  const side = 1.4 * SIZE.radius;
  if (picture) pen.drawImage(picture, -side / 2, -side / 2 - 1, side, side);
  else fillDisc(pen, `rgb(${GOOD_COLOURS[good]})`, 0, 0, 0.5 * SIZE.radius);
}

function drawAmount(pen: Pen, text: string, background: string, colour: string): void {
  const { radius, pill, font } = SIZE;
  pen.font = hudFont(font);
  // The font is set before it is read back, so the width is measured in the very font that the
  // text is drawn with.
  const width = textWidth(pen.font, text);
  // Keeps the text's left edge at 0.55 of the radius, so longer amounts grow to the right and
  // leave the icon free. A text 30 wide is centred at 10.45 + 15 = 25.45.
  const [x, y] = [0.55 * radius + width / 2, 0.78 * radius];
  fillPlate(pen, background, x, y, width + 12, pill);
  strokeWith(pen, INK, 2);
  setFields(pen, { textAlign: 'center', textBaseline: 'middle', fillStyle: colour });
  pen.fillText(text, x, y + 0.5);
}

function burstStore(map: MapState, { facId, goods }: Harvest): void {
  const facility = facilityOf(S, facId);
  // A burst may come some time after its harvest, and the facility can be gone by then.
  if (!facility) return;
  const top = { x: facility.x, y: drawnRect(facility, map).y0 };
  // Taken out at once, without waiting for the next reading of the stores.
  bubbles = bubbles.filter((bubble) => bubble.facility.id !== facId);
  // Goods that brought nothing are filtered out before the rows are counted, so the floating
  // amounts stack without gaps.
  for (const [row, good] of GOODS.filter((each) => goods[each] > 0).entries()) {
    burst(top, { count: 16, colours: [`rgb(${GOOD_COLOURS[good]})`] });
    floatAmount(top, good, goods[good], row);
  }
  const isGemsAlone = goods.coins + goods.dna === 0;
  sfxPlay(isGemsAlone ? 'shard' : 'crate', { vol: 0.45, rate: 1.15 });
  haptic('light');
}
