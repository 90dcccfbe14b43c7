// The islands' names, which appear as the player zooms out, and what the next island costs. In screen pixels.
import { S } from '../../../../base/save';
import { fmtCurrency } from '../../../../base/ui/format';
import { clamp, lerp } from '../../../../game/core/numbers';
import { t } from '../../../../game/core/texts';
import type { Price } from '../../../../game/meta/sanctuary/catalogue';
import {
  ISLAND_IDS,
  type IslandId,
  islandBounds,
  islandCenter,
  islandPrice,
  isOwned,
} from '../../../../game/meta/sanctuary/islands';
import type { Point } from '../../../../game/meta/sanctuary/shapes';
import type { SanctuaryMap } from '../../../../game/meta/save/parts/sanctuary';
import type { Pen } from '../../../../stage/fx2d/canvas';
import { fillLabel, fillPlate, hudFont, strokeArc, strokeWith } from '../../../../stage/fx2d/strokes';
import { labelFont, textWidth } from '../../common/text-width';
import { type Camera, overviewBlend, screenUnit } from '../camera';
import { type MapState, toScreen } from '../state';
import { pictureAt } from './pictures';

const COLOURS: Record<IslandId, string> = {
  earth: '132,204,22',
  fire: '249,115,22',
  water: '56,189,248',
  nature: '74,222,128',
  storm: '250,204,21',
  shadow: '168,85,247',
  ice: '125,211,252',
};
const PALE_FROM = 0.02;
/** In the overview signs shrink and grow with the islands: on a large screen they would else be specks. */
const OVERVIEW = { smallest: 0.8, largest: 1, islandWidth: 1800, perWidth: 250 };
const MARGIN = 60;
/** In the overview signs hang where no bridge ends: outside the ring, and beside it where a screen is wide. */
const HANGS = {
  near: 16,
  far: 40,
  under: 14,
  aside: { priced: 70, owned: 54 },
  apart: 12,
  cliff: 300,
  inset: 5,
  onto: 36,
};
/** So far, in map pixels, an island's landmark stands out over its coast on an upright screen. */
const LANDMARK = 350;
/** Of the two signs of an island together. */
const TAP_REACH = { x: 60, y: 16 };
const LETTERING = { outline: 'rgba(16,38,84,0.72)', owned: 'rgba(42,23,16,0.75)' };
/** From far the islands speak, and what they cost only answers. */
const CHIP = {
  plate: { near: 0.88, affordable: 0.8, far: 0.68 },
  amount: { coins: '#fde68a', dna: '#bae6fd', lacking: '#f5d3d6' },
  lock: { affordable: '#fde047', dear: '#e2e8f4' },
  leastFont: 11.1,
};

type View = Camera & Pick<MapState, 'isDrawnIn3d'>;

export function drawIslandSigns(map: MapState, sancMap: SanctuaryMap): void {
  const blend = overviewBlend(map);
  const price = islandPrice(sancMap);
  const reach = 0.5 * OVERVIEW.islandWidth * map.scale + MARGIN;
  const unit = lerp(screenUnit(map), overviewUnit(map), blend);
  for (const id of ISLAND_IDS) {
    const middle = toScreen(map, islandCenter(id));
    const isSeen =
      middle.x > -reach && middle.x < map.width + reach && middle.y > -reach && middle.y < map.height + reach;
    if (!isSeen) continue;
    const owned = isOwned(sancMap, id);
    const signs = hangSigns(map, id, unit, !owned && price !== null);
    if (blend > PALE_FROM) drawName(map.context, id, owned, signs.name, unit, blend);
    if (owned || !price) continue;
    const bob = 2 * unit * Math.sin(2 * map.time + 0.01 * islandCenter(id).x);
    const x = lerp(middle.x, signs.price.x, blend);
    drawPrice(map, price, { x, y: lerp(middle.y, signs.price.y, blend) + bob }, unit);
  }
}

/** In the overview a sign stands for its island, also where it hangs far beside it. */
export function islandSignAt(map: View, sancMap: SanctuaryMap, point: Point): IslandId | undefined {
  const unit = overviewUnit(map);
  return ISLAND_IDS.find((id) => {
    const isPriced = !isOwned(sancMap, id);
    const { name, price } = hangSigns(map, id, unit, isPriced);
    const last = isPriced ? price : name;
    const [top, bottom] = [Math.min(name.y, last.y), Math.max(name.y, last.y)];
    const isBeside = Math.abs(point.x - name.x) < TAP_REACH.x * unit;
    return isBeside && point.y > top - TAP_REACH.y * unit && point.y < bottom + TAP_REACH.y * unit;
  });
}

function overviewUnit(map: Camera): number {
  const { islandWidth, perWidth, smallest, largest } = OVERVIEW;
  return screenUnit(map) * clamp((islandWidth * map.scale) / perWidth, smallest, largest);
}

function hangSigns(
  map: View,
  id: IslandId,
  unit: number,
  isPriced: boolean,
): Record<'name' | 'price', Point> {
  const { x0, y0, x1, y1 } = islandBounds(id);
  const middle = islandCenter(id);
  const home = islandBounds('earth');
  const { x, y } = toScreen(map, middle);
  const reach = TAP_REACH.x * unit;
  const at = (nameY: number, priceY: number, wishedX = x) => {
    const nearest = reach + HANGS.inset * unit;
    const signX = clamp(wishedX, nearest, Math.max(nearest, map.width - nearest));
    return { name: { x: signX, y: nameY }, price: { x: signX, y: priceY } };
  };
  if (map.width > map.height && id !== 'earth') {
    const isLeft = middle.x < islandCenter('earth').x;
    const away = (isPriced ? HANGS.aside.priced : HANGS.aside.owned) * unit;
    const signX = toScreen(map, { x: isLeft ? x0 : x1, y: 0 }).x + (isLeft ? -away : away);
    const apart = isPriced ? HANGS.apart * unit : 0;
    return at(y - apart, y + apart, signX);
  }
  const top = toScreen(map, { x: 0, y: y0 - (id === 'earth' || !map.isDrawnIn3d ? 0 : LANDMARK) }).y;
  const foot = toScreen(map, { x: 0, y: y1 }).y + HANGS.cliff * map.scale + HANGS.under * unit;
  const apart = (HANGS.far - HANGS.near) * unit;
  // One that is the player's own wears its name, as home does.
  if (!isPriced && id !== 'earth') {
    const front = toScreen(map, { x: 0, y: y1 }).y - HANGS.onto * unit;
    return at(front, front);
  }
  if (middle.y > home.y1) return at(foot, foot + apart);
  const lowest = top - HANGS.near * unit;
  return at(isPriced ? lowest - apart : lowest, lowest);
}

/** The name of a bought island stands on a plate in its colour, that of another one on the sky. */
function drawName(
  pen: Pen,
  id: IslandId,
  owned: boolean,
  { x, y }: { x: number; y: number },
  unit: number,
  opacity: number,
): void {
  const name = t(`sanctuary.island.${id}`);
  const font = hudFont(Math.round((owned ? 15 : 14) * unit));
  const icon = Math.round((owned ? 20 : 17) * unit);
  const width = icon + 22 * unit + textWidth(font, name);
  const left = x - width / 2;
  pen.save();
  pen.globalAlpha = opacity;
  if (owned) {
    fillPlate(pen, `rgba(${COLOURS[id]},0.92)`, x, y, width, Math.round(28 * unit));
    strokeWith(pen, LETTERING.owned, 2);
  }
  const picture = pictureAt(`assets/icons/types/${id}.webp`);
  if (picture) pen.drawImage(picture, left + 6 * unit, y - icon / 2, icon, icon);
  pen.font = font;
  const textX = left + icon + 10 * unit + textWidth(font, name) / 2;
  pen.lineJoin = 'round';
  pen.textAlign = 'center';
  pen.textBaseline = 'middle';
  pen.strokeStyle = owned ? LETTERING.owned : LETTERING.outline;
  pen.lineWidth = 3.4 * unit;
  pen.strokeText(name, textX, y + unit);
  fillLabel(pen, '#fff', name, textX, y + unit);
  pen.restore();
}

function drawPrice(map: MapState, { coins, dna }: Price, { x, y }: Point, unit: number): void {
  const { context: pen, time } = map;
  const [lacksCoins, lacksDna] = [S.coins < coins, S.dna < dna];
  const isAffordable = !lacksCoins && !lacksDna;
  const font = labelFont(Math.max(CHIP.leastFont, 12 * unit), 800);
  const icon = Math.round(13 * unit);
  const height = Math.round(22 * unit);
  const amounts = [
    { currency: 'coins', text: fmtCurrency(coins), colour: CHIP.amount[lacksCoins ? 'lacking' : 'coins'] },
    { currency: 'dna', text: fmtCurrency(dna), colour: CHIP.amount[lacksDna ? 'lacking' : 'dna'] },
  ];
  const room = (text: string) => icon + 2 * unit + textWidth(font, text) + 6 * unit;
  const width = 0.95 * height + amounts.reduce((sum, { text }) => sum + room(text), 0) + 2 * unit;
  const far = CHIP.plate[isAffordable ? 'affordable' : 'far'];
  const plate = lerp(CHIP.plate.near, far, overviewBlend(map));
  fillPlate(pen, `rgba(12,28,62,${plate})`, x, y, width, height);
  if (isAffordable) {
    strokeWith(pen, `rgba(253,224,71,${0.24 + 0.14 * Math.sin(3 * time)})`, 4.5);
    strokeWith(pen, 'rgba(253,224,71,0.9)', 1.2);
  }
  let left = x - width / 2;
  drawPadlock(pen, CHIP.lock[isAffordable ? 'affordable' : 'dear'], left + 0.54 * height, y, 0.54 * height);
  left += 0.95 * height;
  pen.font = font;
  for (const { currency, text, colour } of amounts) {
    const picture = pictureAt(`assets/icons/currencies/${currency}.webp`);
    if (picture) pen.drawImage(picture, left, y - icon / 2, icon, icon);
    pen.textAlign = 'left';
    pen.textBaseline = 'middle';
    pen.fillStyle = colour;
    pen.fillText(text, left + icon + 2 * unit, y + 0.5);
    left += room(text);
  }
}

function drawPadlock(pen: Pen, colour: string, x: number, y: number, size: number): void {
  pen.lineCap = 'round';
  strokeArc(pen, colour, Math.max(1.5, 0.16 * size), x, y - 0.12 * size, 0.26 * size, Math.PI, 0);
  pen.fillStyle = colour;
  pen.beginPath();
  pen.roundRect(x - 0.38 * size, y - 0.1 * size, 0.76 * size, 0.56 * size, 0.1 * size);
  pen.fill();
}
