// Landmarks that somebody made or grew: cottages, market stalls and pumpkins.
import { css, mix, type Rgb, rgb, type Tones, tones } from './colour';
import type { Landmark } from './composition';
import { outlineAt, paintFootShade, paintForm, paintGrassRim } from './forms';
import type { Painter } from './painter';
import { paintRoofSnow } from './snow';

const PLASTER = tones(['#fff4d8', '#b8948c']);
const TIMBER = tones(['#d09a5c', '#5c3428']);
const LAMPLIGHT = rgb('#ffd166');
/**
 * Straight edges and calm paint for walls and boards. SMOOTH keeps the rounded corners and is
 * calmer still.
 */
const BUILT = { built: true, grain: 0.35 };
const SMOOTH = { grain: 0.12 };
const WARES = ['#ff6a4d', '#ffc62e', '#b35cff', '#63c94d', '#3aa8f0'];

/**
 * The order is back to front: the roof has to follow the chimney and the walls to cover the
 * chimney's foot and the wall tops, and the snow has to follow the roof.
 */
export function paintCottage(painter: Painter, place: Landmark): void {
  const { x, y, scale } = place;
  const at = (points: string) => outlineAt(place, points);
  paintFootShade(painter, x, y, 110 * scale, 16 * scale);
  paintForm(painter, at('34,-130 34,-196 58,-198 58,-120'), PLASTER, BUILT);
  paintForm(painter, at('-70,2 -76,-100 76,-100 70,2'), PLASTER, BUILT);
  paintForm(painter, at('-22,4 -22,2 -24,-68 22,-68 20,2 20,4'), TIMBER, SMOOTH);
  // The roof is painted without `built`, so its corners are rounded and the eaves look soft.
  const roof = '-122,-74 -104,-104 -40,-150 -8,-214 12,-214 42,-150 106,-104 122,-74 0,-92';
  paintForm(painter, at(roof), dyed(rgb(place.colour ?? '#f2503f')), { grain: 0.5 });
  paintRoofSnow(painter, place);
  // The same window on both sides of the door. The lamplight is 4 units smaller all round than the
  // timber beneath it, which leaves a frame, and the glow then spills over both.
  for (const side of [-1, 1]) {
    const [windowX, windowY] = [x + side * 47 * scale, y - 50 * scale];
    painter.blob(painter.scene, windowX, windowY, 15 * scale, 16 * scale, css(TIMBER[1]));
    painter.blob(painter.scene, windowX, windowY, 11 * scale, 12 * scale, css(LAMPLIGHT));
    painter.glow(painter.scene, windowX, windowY, 40 * scale, LAMPLIGHT, 0.6);
  }
  paintGrassRim(painter, x, y, 80 * scale, 6 * scale);
}

/**
 * Layers hide one another on purpose: the glow lies on the back wall, the counter covers the lower
 * part of the wares, and the awning covers the tops of the posts.
 */
export function paintStall(painter: Painter, place: Landmark): void {
  const { x, y, scale } = place;
  const at = (points: string) => outlineAt(place, points);
  paintFootShade(painter, x, y, 130 * scale, 20 * scale);
  paintForm(painter, at('-86,-40 -86,-140 86,-140 86,-40'), tones(['#8a4a44', '#3a2238']), BUILT);
  painter.glow(painter.scene, x, y - 96 * scale, 80 * scale, LAMPLIGHT, 0.7);
  // Each post is 10 units wide from its left edge, so -94 and 84 stand symmetrically about the
  // middle.
  for (const post of [-94, 84]) {
    paintForm(painter, at(`${post},4 ${post},-150 ${post + 10},-150 ${post + 10},4`), TIMBER, BUILT);
  }
  for (let count = 0; count < 34; count++) {
    // Wares lie in runs of one colour from left to right: counts 0 to 6 take the first, 7 to 13
    // the second, and the last colour gets six.
    const ware = rgb(WARES[Math.floor((count / 34) * WARES.length)]);
    // The row runs from -73 to 72.2 units. The middles lie at or above the counter's top edge at
    // 54, so the wares look heaped behind it.
    const [wareX, wareY] = [x + (count * 4.4 - 73) * scale, y - painter.between(54, 70) * scale];
    painter.blob(painter.scene, wareX, wareY, 9 * scale, 8 * scale, css(dyed(ware)[1]));
    // The lighter blob sits a little higher and is smaller, so the dark one shows beneath it as
    // shade.
    painter.blob(painter.scene, wareX, wareY - 2 * scale, 7 * scale, 6 * scale, css(ware));
  }
  paintForm(painter, at('-100,6 -104,-54 104,-54 100,6'), TIMBER, { built: true, grain: 0.8 });
  const cloth = dyed(rgb(place.colour ?? '#f2503f'));
  for (let stripe = 0; stripe < 7; stripe++) {
    // Stripes start 36 units apart but are 37 wide, and the overlap of 1 closes the seams. The
    // first runs from -126 to -89, the last from 90 to 127.
    const [left, right] = [stripe * 36 - 126, stripe * 36 - 89];
    // The hem is listed from right to left because it continues the loop after the top edge. The
    // middle points hang lowest, which gives a scalloped border.
    const hem = `${right},-134 ${right - 6},-120 ${left + 18},-114 ${left + 6},-120 ${left},-134`;
    paintForm(
      painter,
      at(`${left * 0.5},-212 ${right * 0.5},-212 ${hem}`),
      stripe % 2 ? PLASTER : cloth,
      BUILT,
    );
  }
  paintRoofSnow(painter, place);
}

export function paintPumpkin(painter: Painter, place: Landmark): void {
  const { x, y, scale } = place;
  paintFootShade(painter, x, y, 60 * scale, 12 * scale);
  // The stalk comes before the lobes, so they cover its lower end.
  painter.stroke(
    painter.scene,
    { x: x + 3 * scale, y: y - 74 * scale, length: 22 * scale, width: 10 * scale, angle: -1.3 },
    '#4c6a2c',
  );
  // The outer lobes come first and the middle one last, so each pair overlaps the pair behind it
  // and the edges read as ribs.
  for (const dx of [-32, 32, -17, 17, 0]) {
    const lobe = outlineAt({ x: x + dx * scale, y, scale }, '-22,4 -28,-36 -20,-74 20,-74 28,-36 22,4');
    paintForm(painter, lobe, tones(['#ffb23c', '#b8401c']), SMOOTH);
  }
  paintGrassRim(painter, x, y, 50 * scale, 6 * scale);
}

/**
 * Returns the lit tone first and the dark one second, as paintForm expects. Light leans to warm
 * cream and shade to purple, not to plain white and black.
 */
function dyed(colour: Rgb): Tones {
  return [mix(colour, [255, 240, 200], 0.25), mix(colour, [60, 24, 70], 0.55)];
}
