// Landmarks that nature made: the one thing in a picture a player would point at.
import { css, mix, rgb, type Tones, tones, veiled, WHITE } from './colour';
import type { Landmark } from './composition';
import { outlineAt, paintFootShade, paintForm, paintGrassRim } from './forms';
import type { Painter } from './painter';
import { paintPlant } from './plants';

/**
 * Paints the landmarks, each at a place whose x and y anchor it and whose scale sizes it. The
 * outlines are points around that anchor, with negative y upward; outlineAt sets them in the
 * picture and paintForm paints them in a lit and a shaded tone. What should be hidden behind a
 * form is painted before it, and what lies on it after. Most of the colours are mixed from those
 * of the painter, so that a landmark suits its region.
 */
const ISLE = '-116,-10 -110,-10 110,-10 116,-10 86,30 46,40 26,90 0,130 -20,72 -56,56 -84,20';
const ARCH = '-190,20 -176,-90 -130,-176 -40,-214 70,-196 130,-150 160,-60 176,20';
/**
 * The hole in ARCH. It ends at 19, just short of the arch's foot at 20, and so stays inside the
 * outline.
 */
const ARCH_WINDOW = '-78,19 -84,-60 -40,-128 26,-128 66,-70 74,19';
const CLIFF = '-230,20 -220,-130 -160,-210 -60,-222 -10,-196 60,-206 130,-170 170,-70 200,20';
const CONE = '-260,30 -150,-90 -62,-226 -30,-244 34,-240 62,-226 150,-100 270,30';
const MENHIR = '-36,8 -36,4 -40,-60 -28,-130 4,-150 30,-120 38,-50 36,4 36,8';
/**
 * Runs a unit outside the top of MENHIR, so that no bare stone shows above the moss.
 */
const MENHIR_MOSS =
  '-31,-112 -29,-130 4,-151 31,-121 34,-92 24,-100 16,-84 6,-106 -6,-96 -14,-112 -22,-100 -31,-112';
/**
 * In units of scale 1, from the middle of the crater: the second stream starts 14 to the right and
 * ends 14 + 22 = 36 to the right, 200 farther down.
 */
const LAVA_STREAMS = [
  { start: -20, length: 150, bend: -46 },
  { start: 14, length: 200, bend: 22 },
  { start: 38, length: 110, bend: 60 },
];

export function paintIsle(painter: Painter, place: Landmark): void {
  const { x, y } = place;
  const size = place.scale * 100;
  // Small isles seem far off and get more haze: a size of 34 gives 0.24, and from about 109 on it
  // stays at 0.02.
  const air = Math.max(0.02, 0.34 - size / 340);
  const clay: Tones = [
    mix([246, 214, 170], painter.sun, 0.2),
    mix([96, 78, 128], rgb(painter.region.far[1]), 0.3),
  ];
  paintForm(painter, outlineAt(place, ISLE), clay, { air });
  // At a scale of 0.5 or less the isle has no waterfall.
  if (size > 50) paintWaterfall(painter, x + size * 0.62, y + size * 0.02, size * 0.09, size * 1.5);
  const [lit, shaded] = veiled(painter.ground, painter.haze, air);
  for (let count = 0; count < size * 3; count++) {
    const out = painter.spread(0.95);
    // The turf is a low arch: at a size of 100 its strokes centre on 8 above y in the middle and
    // on about 4 above it at the ends.
    const turfY = y + painter.spread(size * 0.07) + size * (Math.abs(out) * 0.04 - 0.08);
    const colour = css(mix(shaded, lit, painter.chance() * 1.1), 0.9);
    const [length, width] = [6 + painter.chance() * size * 0.16, 2 + painter.chance() * size * 0.05];
    painter.stroke(
      painter.scene,
      { x: x + out * size, y: turfY, length, width, angle: painter.spread(0.2) },
      colour,
    );
  }
  const leaf = veiled(painter.leaf, painter.haze, air + 0.1);
  for (const [out, height] of [
    [-0.72, 0.42],
    [0.64, 0.3],
    [-0.38, 0.62],
  ]) {
    paintPlant(painter, painter.scene, [x + out * size, y - size * 0.06, height * size], leaf);
  }
}

/**
 * A scale above 1 marks a tree in the foreground: it gets shade and grass at its foot and no haze.
 * At 1 or less it is veiled and has neither, since it stands too far off for them to show.
 */
export function paintGreatTree(painter: Painter, { x, y, scale }: Landmark): void {
  if (scale > 1) paintFootShade(painter, x, y + 20 * scale, 130 * scale, 20 * scale);
  const leaf = veiled(painter.leaf, painter.haze, scale > 1 ? 0 : 0.22);
  paintPlant(
    painter,
    painter.scene,
    [x, y, 290 * scale],
    leaf,
    painter.region.plant === 'pine' ? 'pine' : 'ball',
  );
  if (scale > 1) paintGrassRim(painter, x, y + 16 * scale, 34 * scale, 7 * scale);
}

export function paintShards(painter: Painter, { x, y, scale }: Landmark): void {
  const ice: Tones = [mix(painter.water, WHITE, 0.7), mix(painter.water, painter.sky[0], 0.6)];
  painter.glow(painter.scene, x, y - 120 * scale, 300 * scale, WHITE, 0.5);
  // The tall spike comes last, so that it stands in front of the two beside it.
  for (const [out, size] of [
    [-120, 130],
    [120, 150],
    [0, 250],
  ]) {
    paintPlant(painter, painter.scene, [x + out * scale, y + 6, size * scale], ice, 'spike');
  }
}

export function paintArch(painter: Painter, place: Landmark): void {
  paintForm(painter, outlineAt(place, ARCH), rockOf(painter), {
    air: 0.05,
    hole: outlineAt(place, ARCH_WINDOW),
  });
}

export function paintFalls(painter: Painter, place: Landmark): void {
  const { x, y, scale } = place;
  paintForm(painter, outlineAt(place, CLIFF), rockOf(painter), { air: 0.06 });
  // Starts at the notch in the top of CLIFF, near -10,-196, and ends 4 units above the foot.
  paintWaterfall(painter, x - 12 * scale, y - 200 * scale, 26 * scale, 196 * scale);
  const leaf = veiled(painter.leaf, painter.haze, 0.2);
  for (const [dx, dy, size] of [
    [-170, -186, 50],
    [-110, -206, 64],
    [60, -192, 56],
    [116, -162, 44],
  ]) {
    paintPlant(painter, painter.scene, [x + dx * scale, y + dy * scale, size * scale], leaf);
  }
}

export function paintVolcano(painter: Painter, place: Landmark): void {
  const { scene } = painter;
  const { x, scale } = place;
  const fire = rgb('#ff7a1c');
  // Level with the rim of CONE, whose top runs from -226 to -244. Smoke, lava and glow all start
  // from here.
  const crater = place.y - 236 * scale;
  // The smoke goes first, so that the cone covers its root.
  for (let count = 0; count < 260; count++) {
    const rise = painter.chance();
    const smoke = css(mix(mix(fire, [90, 50, 70], rise * 3.2), painter.sky[1], rise * 0.6), 0.24);
    // The drift grows with the square of the rise: 47.5 units halfway up and 190 at the top. The
    // plume climbs almost straight at first and then leans over.
    const puffX = x + (rise * rise * 190 + painter.spread(20 + rise * 60)) * scale;
    painter.blob(
      scene,
      puffX,
      crater - rise * 190 * scale,
      (12 + rise * 34) * scale,
      (9 + rise * 24) * scale,
      smoke,
    );
  }
  paintForm(painter, outlineAt(place, CONE), tones(['#c98a78', '#5a3c5c']), { air: 0.2 });
  for (const { start, length, bend } of LAVA_STREAMS) {
    for (let count = 0; count < 90; count++) {
      // 0 at the crater and 1 at the end of the stream. Toward the end the lava turns from pale
      // yellow to plain fire and thins to a width of 2, while the sine makes it snake by up to 5
      // units.
      const along = painter.chance();
      const lava = css(mix(fire, [255, 246, 190], painter.chance() * (1 - along)), 0.8);
      const lavaX = x + (start + bend * along * along + Math.sin(along * 9) * 5) * scale;
      const width = 2 + (1 - along) * 7 * painter.chance();
      painter.stroke(
        scene,
        { x: lavaX, y: crater + (8 + along * length) * scale, length: 14, width, angle: 1.5 },
        lava,
      );
    }
  }
  // The glows come last and so light smoke, cone and lava alike; the small pale one has to lie
  // over the wide orange one.
  painter.glow(scene, x, crater, 130 * scale, fire, 0.85);
  painter.glow(scene, x, crater, 46 * scale, [255, 240, 180], 0.9);
}

/** A standing stone with a glowing paw print. */
export function paintMenhir(painter: Painter, place: Landmark): void {
  const { x, y, scale } = place;
  const rune = rgb(place.colour ?? '#7df0e0');
  paintFootShade(painter, x, y + 4, 52 * scale, 12 * scale);
  const stone = tones(['#e6dcc4', '#5c6480']);
  paintForm(painter, outlineAt(place, MENHIR), stone, { grain: 0.7 });
  paintForm(painter, outlineAt(place, MENHIR_MOSS), painter.ground, { grain: 0.5 });
  painter.glow(painter.scene, x, y - 84 * scale, 48 * scale, rune, 0.9);
  // One large pad and three toes above it, laid over the glow so that they stay crisp.
  for (const [dx, dy, radius] of [
    [0, -76, 10],
    [-13, -89, 5],
    [0, -97, 5],
    [13, -89, 5],
  ]) {
    const size = radius * scale;
    painter.blob(painter.scene, x + dx * scale, y + dy * scale, size, size * 0.9, css(mix(rune, WHITE, 0.7)));
  }
  paintGrassRim(painter, x, y, 40 * scale, 8 * scale);
}

/**
 * The region's near tones, the lit one warmed and the shaded one pulled toward the far land, so
 * that arch and cliff match the hills.
 */
function rockOf({ region }: Painter): Tones {
  const [lit, shaded] = tones(region.near);
  return [mix(lit, [255, 226, 186], 0.62), mix(shaded, rgb(region.far[1]), 0.3)];
}

/**
 * Longer and wider falls get more strokes: a length of 196 and a width of 26 make 196 × 1.9, or
 * 373 of them. On the way down they scatter wider and fade from 0.75 to 0.21, and the glow at the
 * foot takes over as spray.
 */
function paintWaterfall(painter: Painter, x: number, y: number, width: number, length: number): void {
  for (let count = 0; count < length * (0.6 + width / 20); count++) {
    const along = painter.chance();
    const spray = css(mix(painter.water, WHITE, painter.between(0.35, 1)), 0.75 * (1 - along * 0.72));
    const sprayX = x + painter.spread(width * (0.5 + along * 0.35));
    const [streak, thickness] = [painter.between(16, 40), painter.between(1.5, 4.5)];
    painter.stroke(
      painter.scene,
      { x: sprayX, y: y + along * length, length: streak, width: thickness, angle: Math.PI / 2 },
      spray,
    );
  }
  painter.glow(painter.scene, x, y + length, width * 2.4, WHITE, 0.55);
}
