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
import { fillPlate, hudFont, strokeArc, strokeWith } from '../../../../stage/fx2d/strokes';
import { canAfford } from '../../common/figures';
import { labelFont, textWidth } from '../../common/text-width';
import { type Camera, focusIsland, isOverview, overviewBlend, screenUnit } from '../camera';
import type { MapState } from '../state';
import { islandToScreen, standOf } from '../view3d/stands';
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
/**
 * In the overview of a wide screen signs hang outside the ring of islands. Else they leave the side of the bridge free:
 * above the landmark of an island behind home, below all others, and at the outer coast of one beside it. The heights of
 * landmark and cliff are in map pixels.
 */
const HANGS = {
  air: 10,
  landmark: 820,
  cliff: 230,
  aside: { priced: 78, owned: 60 },
  inset: 6,
};
/**
 * Home's hangs where no bridge leaves: below the middle of its cliff, or at its left end in the 3D view of a tall screen.
 * From its own middle, in map pixels.
 */
const AT_HOME = { cliff: { x: 30, y: 1080 }, leftEnd: { x: -690, y: 420 }, tallFrom: 1.5 };
const TAP_REACH = { x: 56, y: 24 };
const LETTERING = 'rgba(42,23,16,0.75)';
/** The price stands alone near by, and below the island's name from far. */
const PLATE = { colour: 'rgba(12,28,62,0.94)', near: 22, far: 42, row: 10 };
const CHIP = {
  amount: { coins: '#fde68a', dna: '#bae6fd', lacking: '#fff' },
  lock: { affordable: '#fde047', dear: '#e2e8f4' },
  leastFont: 11.1,
};

export function drawIslandSigns(map: MapState, sancMap: SanctuaryMap): void {
  const blend = overviewBlend(map);
  const price = islandPrice(sancMap);
  const reach = 0.5 * OVERVIEW.islandWidth * map.scale + MARGIN;
  const unit = lerp(screenUnit(map), overviewUnit(map), blend);
  // Near by, the button that unlocks the island in the middle says its price.
  const onButton = isOverview(map) ? null : focusIsland(map);
  for (const id of ISLAND_IDS) {
    const middle = islandToScreen(map, id, islandCenter(id));
    const isSeen =
      middle.x > -reach && middle.x < map.width + reach && middle.y > -reach && middle.y < map.height + reach;
    if (!isSeen) continue;
    const isPriced = !isOwned(sancMap, id);
    const sign = signSpot(map, id, unit, isPriced);
    if (!isPriced && blend > PALE_FROM) drawOwned(map.context, id, sign, unit, blend);
    if (!isPriced || !price || id === onButton) continue;
    const bob = 2 * unit * Math.sin(2 * map.time + 0.01 * islandCenter(id).x);
    const spot = { x: lerp(middle.x, sign.x, blend), y: lerp(middle.y, sign.y, blend) + bob };
    drawForSale(map, { id, price, unit, blend }, spot);
  }
}

/** In the overview a sign stands for its island, also where it hangs far beside it. */
export function islandSignAt(map: Camera, sancMap: SanctuaryMap, point: Point): IslandId | undefined {
  const unit = overviewUnit(map);
  return ISLAND_IDS.find((id) => {
    const { x, y } = signSpot(map, id, unit, !isOwned(sancMap, id));
    return Math.abs(point.x - x) < TAP_REACH.x * unit && Math.abs(point.y - y) < TAP_REACH.y * unit;
  });
}

function overviewUnit(map: Camera): number {
  const { islandWidth, perWidth, smallest, largest } = OVERVIEW;
  return screenUnit(map) * clamp((islandWidth * map.scale) / perWidth, smallest, largest);
}

/** The middle of an island's sign. */
function signSpot(map: Camera, id: IslandId, unit: number, isPriced: boolean): Point {
  if (id === 'earth') return homeSignSpot(map, unit);
  const spot =
    map.width > map.height ? spotOutside(map, id, unit, isPriced) : spotOffBridge(map, id, unit, isPriced);
  const nearest = (isPriced ? TAP_REACH.x * unit : ownedWidth(id, unit) / 2) + HANGS.inset * unit;
  return { x: clamp(spot.x, nearest, Math.max(nearest, map.width - nearest)), y: spot.y };
}

function homeSignSpot(map: Camera, unit: number): Point {
  const { x, y } = islandCenter('earth');
  const isTall = map.isDrawnIn3d && map.height > AT_HOME.tallFrom * map.width;
  const from = isTall ? AT_HOME.leftEnd : AT_HOME.cliff;
  const spot = islandToScreen(map, 'earth', { x: x + from.x, y: y + from.y });
  return isTall ? { x: spot.x - ownedWidth('earth', unit) / 2, y: spot.y } : spot;
}

function spotOutside(map: Camera, id: IslandId, unit: number, isPriced: boolean): Point {
  const { x0, x1 } = islandBounds(id);
  const { x, y } = islandCenter(id);
  const isLeft = x < islandCenter('earth').x;
  const coast = islandToScreen(map, id, { x: isLeft ? x0 : x1, y });
  const away = (isPriced ? HANGS.aside.priced : HANGS.aside.owned) * unit;
  return { x: coast.x + (isLeft ? -away : away), y: coast.y };
}

function spotOffBridge(map: Camera, id: IslandId, unit: number, isPriced: boolean): Point {
  const { x0, x1, y1 } = islandBounds(id);
  const [home, middle] = [islandCenter('earth'), islandCenter(id)];
  const way = { x: middle.x - home.x, y: middle.y - home.y };
  const grown = standOf(map, id).size * map.scale;
  const away = (HANGS.air + (isPriced ? PLATE.far : PLATE.near) / 2) * unit;
  const { x, y } = islandToScreen(map, id, middle);
  if (isBehindHome(way)) return { x, y: y - HANGS.landmark * grown - away };
  const outer = islandToScreen(map, id, { x: way.x < 0 ? x0 : x1, y: y1 });
  return { x: isBeforeHome(way) ? x : outer.x, y: outer.y + HANGS.cliff * grown + away };
}

/** `way` leads from home to the other island. */
function isBehindHome({ x, y }: Point): boolean {
  return -y > Math.abs(x) / 2;
}

function isBeforeHome({ x, y }: Point): boolean {
  return y >= Math.abs(x) / 2;
}

/** The player's own: its name on its colour. */
function drawOwned(pen: Pen, id: IslandId, { x, y }: Point, unit: number, opacity: number): void {
  pen.save();
  pen.globalAlpha = opacity;
  fillPlate(pen, `rgba(${COLOURS[id]},0.92)`, x, y, ownedWidth(id, unit), Math.round(28 * unit));
  strokeWith(pen, LETTERING, 2);
  drawName(pen, id, { x, y }, unit);
  pen.restore();
}

function ownedWidth(id: IslandId, unit: number): number {
  return nameWidth(id, unit) + 12 * unit;
}

function nameFont(unit: number): string {
  return hudFont(Math.round(15 * unit));
}

function nameWidth(id: IslandId, unit: number): number {
  return Math.round(20 * unit) + 4 * unit + textWidth(nameFont(unit), t(`sanctuary.island.${id}`));
}

function drawName(pen: Pen, id: IslandId, { x, y }: Point, unit: number): void {
  const name = t(`sanctuary.island.${id}`);
  const icon = Math.round(20 * unit);
  const left = x - nameWidth(id, unit) / 2;
  const picture = pictureAt(`assets/icons/types/${id}.webp`);
  if (picture) pen.drawImage(picture, left, y - icon / 2, icon, icon);
  pen.font = nameFont(unit);
  pen.lineJoin = 'round';
  pen.textAlign = 'left';
  pen.textBaseline = 'middle';
  pen.strokeStyle = LETTERING;
  pen.lineWidth = 3.4 * unit;
  pen.strokeText(name, left + icon + 4 * unit, y + unit);
  pen.fillStyle = '#fff';
  pen.fillText(name, left + icon + 4 * unit, y + unit);
}

interface Offer {
  id: IslandId;
  price: Price;
  unit: number;
  /** How much of the overview shows. */
  blend: number;
}

/** One plate: what the island costs and, from far, its name above that. */
function drawForSale(map: MapState, { id, price, unit, blend }: Offer, { x, y }: Point): void {
  const { context: pen, time } = map;
  const isAffordable = canAfford(price);
  const row = PLATE.row * unit * blend;
  const width = Math.max(priceWidth(price, unit), blend * (nameWidth(id, unit) + 16 * unit));
  const height = lerp(PLATE.near, PLATE.far, blend) * unit;
  pen.beginPath();
  pen.roundRect(x - width / 2, y - height / 2, width, height, 11 * unit);
  pen.fillStyle = PLATE.colour;
  pen.fill();
  if (isAffordable) {
    strokeWith(pen, `rgba(253,224,71,${0.24 + 0.14 * Math.sin(3 * time)})`, 4.5);
    strokeWith(pen, 'rgba(253,224,71,0.9)', 1.2);
  }
  drawPrice(pen, price, { x, y: y + row }, unit);
  if (blend <= PALE_FROM) return;
  pen.save();
  pen.globalAlpha = blend;
  drawName(pen, id, { x, y: y - row }, unit);
  pen.restore();
}

function amountsOf({ coins, dna }: Price, unit: number) {
  const font = labelFont(Math.max(CHIP.leastFont, 12 * unit), 800);
  const icon = Math.round(13 * unit);
  const amounts = [
    { currency: 'coins', amount: coins, colour: CHIP.amount[S.coins < coins ? 'lacking' : 'coins'] },
    { currency: 'dna', amount: dna, colour: CHIP.amount[S.dna < dna ? 'lacking' : 'dna'] },
  ].map((each) => {
    const text = fmtCurrency(each.amount);
    return { ...each, text, room: icon + 2 * unit + textWidth(font, text) + 6 * unit };
  });
  return { font, icon, amounts };
}

function priceWidth(price: Price, unit: number): number {
  const { amounts } = amountsOf(price, unit);
  return amounts.reduce((sum, { room }) => sum + room, 0) + 23 * unit;
}

function drawPrice(pen: Pen, price: Price, { x, y }: Point, unit: number): void {
  const { font, icon, amounts } = amountsOf(price, unit);
  const isAffordable = canAfford(price);
  let left = x - priceWidth(price, unit) / 2;
  drawPadlock(pen, CHIP.lock[isAffordable ? 'affordable' : 'dear'], left + 12 * unit, y, 12 * unit);
  left += 21 * unit;
  pen.font = font;
  pen.textAlign = 'left';
  pen.textBaseline = 'middle';
  for (const { currency, text, colour, room } of amounts) {
    const picture = pictureAt(`assets/icons/currencies/${currency}.webp`);
    if (picture) pen.drawImage(picture, left, y - icon / 2, icon, icon);
    pen.fillStyle = colour;
    pen.fillText(text, left + icon + 2 * unit, y + 0.5);
    left += room;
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
