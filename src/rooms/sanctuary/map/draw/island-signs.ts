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
import { overviewBlend, screenUnit } from '../camera';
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
const LOCKED = 'rgba(40,48,70,0.92)';
const PALE_FROM = 0.02;
/** In the overview signs shrink and grow with the islands: on a large screen they would else be specks. */
const OVERVIEW = { smallest: 0.8, largest: 1.7, islandWidth: 1800, perWidth: 250 };
const MARGIN = 60;
/** In the overview signs hang where no bridge ends: outside the ring, and beside it where a screen is wide. */
const HANGS = { near: 16, far: 44, under: 14, aside: { priced: 74, owned: 54 }, apart: 14, cliff: 300 };
const CHIP = {
  edge: { affordable: 'rgba(253,224,71,0.8)', dear: 'rgba(255,255,255,0.3)' },
  amount: { coins: '#fde68a', dna: '#bae6fd', lacking: '#fca5a5' },
};

export function drawIslandSigns(map: MapState, sancMap: SanctuaryMap): void {
  const blend = overviewBlend(map);
  const price = islandPrice(sancMap);
  const islandWidth = OVERVIEW.islandWidth * map.scale;
  const inOverview = clamp(islandWidth / OVERVIEW.perWidth, OVERVIEW.smallest, OVERVIEW.largest);
  const unit = screenUnit(map) * (1 - blend + blend * inOverview);
  for (const id of ISLAND_IDS) {
    const middle = toScreen(map, islandCenter(id));
    const reach = islandWidth * 0.5 + MARGIN;
    const isSeen =
      middle.x > -reach && middle.x < map.width + reach && middle.y > -reach && middle.y < map.height + reach;
    if (!isSeen) continue;
    const owned = isOwned(sancMap, id);
    const signs = hangSigns(map, id, unit, !owned && price !== null);
    if (blend > PALE_FROM) drawName(map.context, id, owned, signs.name, unit, blend);
    if (owned || !price) continue;
    const bob = 2 * unit * Math.sin(2 * map.time + 0.01 * islandCenter(id).x);
    const x = lerp(middle.x, signs.price.x, blend);
    drawPrice(map.context, price, x, lerp(middle.y, signs.price.y, blend) + bob, unit);
  }
}

function hangSigns(
  map: MapState,
  id: IslandId,
  unit: number,
  isPriced: boolean,
): Record<'name' | 'price', Point> {
  const { x0, y0, x1, y1 } = islandBounds(id);
  const middle = islandCenter(id);
  const home = islandBounds('earth');
  const { x, y } = toScreen(map, middle);
  const at = (nameY: number, priceY: number, signX = x) => ({
    name: { x: signX, y: nameY },
    price: { x: signX, y: priceY },
  });
  if (map.width > map.height && id !== 'earth') {
    const isLeft = middle.x < islandCenter('earth').x;
    const away = (isPriced ? HANGS.aside.priced : HANGS.aside.owned) * unit;
    const signX = toScreen(map, { x: isLeft ? x0 : x1, y: 0 }).x + (isLeft ? -away : away);
    const apart = isPriced ? HANGS.apart * unit : 0;
    return at(y - apart, y + apart, signX);
  }
  const top = toScreen(map, { x: 0, y: y0 }).y;
  const foot = toScreen(map, { x: 0, y: y1 }).y + HANGS.cliff * map.scale + HANGS.under * unit;
  if (middle.y < home.y0 && isPriced) return at(top - HANGS.far * unit, top - HANGS.near * unit);
  if (middle.y > home.y1) return at(foot, foot + (HANGS.far - HANGS.near) * unit);
  return at(top - HANGS.near * unit, foot);
}

function drawName(
  pen: Pen,
  id: IslandId,
  owned: boolean,
  { x, y }: { x: number; y: number },
  unit: number,
  opacity: number,
): void {
  const name = t(`sanctuary.island.${id}`);
  const font = hudFont(Math.round(15 * unit));
  const icon = Math.round(20 * unit);
  const width = icon + 22 * unit + textWidth(font, name);
  const left = x - width / 2;
  pen.save();
  pen.globalAlpha = opacity;
  fillPlate(pen, owned ? `rgba(${COLOURS[id]},0.92)` : LOCKED, x, y, width, Math.round(30 * unit));
  strokeWith(pen, owned ? 'rgba(42,23,16,0.85)' : 'rgba(255,255,255,0.35)', 2);
  const picture = pictureAt(`assets/icons/types/${id}.webp`);
  if (picture) pen.drawImage(picture, left + 6 * unit, y - icon / 2, icon, icon);
  pen.font = font;
  const textX = left + icon + 10 * unit + textWidth(font, name) / 2;
  if (owned) {
    pen.lineJoin = 'round';
    pen.textAlign = 'center';
    pen.textBaseline = 'middle';
    pen.strokeStyle = 'rgba(42,23,16,0.75)';
    pen.lineWidth = 3 * unit;
    pen.strokeText(name, textX, y + unit);
  }
  fillLabel(pen, '#fff', name, textX, y + unit);
  pen.restore();
}

function drawPrice(pen: Pen, { coins, dna }: Price, x: number, y: number, unit: number): void {
  const [lacksCoins, lacksDna] = [S.coins < coins, S.dna < dna];
  const font = labelFont(Math.round(13 * unit), 800);
  const icon = Math.round(15 * unit);
  const height = Math.round(27 * unit);
  const amounts = [
    { currency: 'coins', text: fmtCurrency(coins), colour: CHIP.amount[lacksCoins ? 'lacking' : 'coins'] },
    { currency: 'dna', text: fmtCurrency(dna), colour: CHIP.amount[lacksDna ? 'lacking' : 'dna'] },
  ];
  const room = (text: string) => icon + 3 * unit + textWidth(font, text) + 8 * unit;
  const width = 0.95 * height + amounts.reduce((sum, { text }) => sum + room(text), 0) + 3 * unit;
  fillPlate(pen, 'rgba(10,16,38,0.88)', x, y, width, height);
  strokeWith(pen, CHIP.edge[lacksCoins || lacksDna ? 'dear' : 'affordable'], 1.5);
  let left = x - width / 2;
  drawPadlock(pen, left + 0.52 * height, y, 0.62 * height);
  left += 0.95 * height;
  pen.font = font;
  for (const { currency, text, colour } of amounts) {
    const picture = pictureAt(`assets/icons/currencies/${currency}.webp`);
    if (picture) pen.drawImage(picture, left, y - icon / 2, icon, icon);
    pen.textAlign = 'left';
    pen.textBaseline = 'middle';
    pen.fillStyle = colour;
    pen.fillText(text, left + icon + 3 * unit, y + 0.5);
    left += room(text);
  }
}

function drawPadlock(pen: Pen, x: number, y: number, size: number): void {
  pen.lineCap = 'round';
  strokeArc(pen, '#fde047', Math.max(1.5, 0.16 * size), x, y - 0.12 * size, 0.26 * size, Math.PI, 0);
  pen.fillStyle = '#fde047';
  pen.beginPath();
  pen.roundRect(x - 0.38 * size, y - 0.1 * size, 0.76 * size, 0.56 * size, 0.1 * size);
  pen.fill();
}
