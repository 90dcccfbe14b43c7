// Rows of hills and mountains with their woods, each fading into the haze at its foot.
import { clamp, clamp01 } from '../../../src/game/core/numbers';
import { css, mix, type Tones, tones, veiled } from './colour';
import { HEIGHT, WIDTH } from './composition';
import { fillBelow, newSheet, type Painter, type Sheet, wash } from './painter';
import { paintPlant } from './plants';
import type { RidgeShape } from './regions';

/** `air` is how much haze lies before a row; `valley` how deeply it dips where the view opens. */
const ROWS = {
  far: { index: 0, foot: 440, wavelength: 230, air: 0.36, depth: 70, valley: 0.72, trees: 0, treeSize: 0 },
  mid: { index: 1, foot: 478, wavelength: 260, air: 0.24, depth: 70, valley: 0.6, trees: 420, treeSize: 23 },
  near: {
    index: 2,
    foot: 560,
    wavelength: 330,
    air: 0.06,
    depth: 80,
    valley: 1.04,
    trees: 120,
    treeSize: 62,
  },
};
type RowName = keyof typeof ROWS;
/**
 * A row fitted to one picture: its foot is moved, and the rise, shape, snow and hazed colours are
 * added.
 */
type Ridge = (typeof ROWS)[RowName] & { rise: number; shape: RidgeShape; snow: boolean; rock: Tones };

/**
 * Turns the two noises into a share of the ridge's rise. Shares may pass 1, so a peak can stand a
 * little higher than the rise.
 */
const PROFILES: Record<RidgeShape, (rolling: number, sharp: number) => number> = {
  soft: (rolling) => rolling,
  jagged: (rolling, sharp) => sharp * 0.68 + rolling * 0.4,
  // The steep factor makes cliffs: below 0.42 the first term is 0, above about 0.6 it stays at
  // 0.62, and the ground climbs quickly in between.
  mesa: (rolling) => clamp01((rolling - 0.42) * 5.5) * 0.62 + rolling * 0.3,
  // Cubing keeps just the sharpest peaks: 0.9 still gives 0.73, but 0.5 drops to 0.125.
  spire: (rolling, sharp) => sharp ** 3 * 0.95 + rolling * 0.25,
};

export function paintRidge(painter: Painter, name: RowName): void {
  const { plan, region, haze } = painter;
  const row = ROWS[name];
  const ridge: Ridge = {
    ...row,
    foot: row.foot + plan.drop + (name === 'near' ? Math.max(0, plan.lake - 130) : 0),
    rise: plan.rises[row.index],
    shape: shapeOf(name, region.ridge),
    snow: name === 'far' && region.snow,
    rock: veiled(tones(region[name]), haze, row.air),
  };
  // A composition leaves a row out with a rise of 0. No chance values are drawn for it.
  if (!ridge.rise) return;
  const [lit, dark] = ridge.rock;
  const sheet = newSheet();
  const body = [css(mix(dark, lit, 0.55)), css(mix(dark, haze, 0.2))];
  sheet.fillStyle = wash(sheet, ridge.foot - ridge.rise, ridge.foot + ridge.depth, body);
  fillBelow(sheet, (x) => crest(painter, ridge, x) + painter.spread(0.8));
  // The slopes are brushed atop the filled hill so that strokes cannot spill into the sky. The
  // mode has to go back before the woods, or trees would be cut off at the crest. The haze comes
  // last and so covers hill and trees alike.
  sheet.globalCompositeOperation = 'source-atop';
  brushSlopes(painter, sheet, ridge);
  sheet.globalCompositeOperation = 'source-over';
  plantWoods(painter, sheet, ridge);
  poolHaze(painter, sheet, ridge);
  painter.scene.drawImage(sheet.canvas, 0, 0);
}

function shapeOf(name: RowName, regional: RidgeShape): RidgeShape {
  if (name === 'near') return 'soft';
  return name === 'far' && regional === 'soft' ? 'jagged' : regional;
}

function crest(painter: Painter, ridge: Ridge, x: number): number {
  // Gives every row its own stretch of noise, so the crests do not repeat one another.
  const row = ridge.index + 1;
  const rolling = painter.rough(x / ridge.wavelength + row * 17, row * 3.7);
  // Folds the noise at its middle: 0.5 becomes a peak of 1, while 0 and 1 both become 0. The fold
  // leaves a sharp edge along the top.
  const sharp = 1 - Math.abs(painter.noise(x / ridge.wavelength + row * 9, row) * 2 - 1);
  // Lowers the crest around the valley. At its middle the near row gets 1 - 1.04 = -0.04 and dips
  // just below its foot; 360 pixels away it is back to about 0.62.
  const open = 1 - ridge.valley * Math.exp(-(((x - painter.plan.valleyX) / 360) ** 2));
  return ridge.foot - PROFILES[ridge.shape](rolling, sharp) * ridge.rise * open;
}

function brushSlopes(painter: Painter, sheet: Sheet, ridge: Ridge): void {
  const [lit, dark] = ridge.rock;
  const hard = ridge.shape !== 'soft';
  const span = ridge.rise + ridge.depth;
  for (let count = 0; count < 5200; count++) {
    const x = painter.chance() * WIDTH;
    // The power crowds strokes toward the crest, where the form shows most: a draw of 0.5 lands at
    // 0.38 of the span.
    const below = painter.chance() ** 1.4 * span;
    const top = crest(painter, ridge, x);
    const y = top + below - 4;
    const slope = (crest(painter, ridge, x + 9) - crest(painter, ridge, x - 9)) / 18;
    // With y running downward, a positive slope falls to the right. Right of the sun that side
    // faces away, so the result is negative and darkens it; left of the sun the sign turns around.
    const facing = slope * clamp((x - painter.sunX) / 160, -1, 1) * -0.9;
    const slant = painter.noise(x / 130, ridge.index) > 0.5 ? 0.8 : -0.8;
    const plane = hard ? painter.rough((x + below * slant) / 46, y / 190) : painter.rough(x / 130, y / 60);
    let colour = mix(dark, lit, 0.42 + facing + (plane - 0.5) * (hard ? 2.6 : 1.7) - (below / span) * 0.32);
    // Snow needs a high crest, more than 0.42 of the rise above the foot, and stays near the top
    // with a ragged lower edge. With a rise of 200 and a plane of 0.5 it reaches 66 pixels down.
    if (ridge.snow && below < ridge.rise * (0.12 + plane * 0.42) && top < ridge.foot - ridge.rise * 0.42) {
      colour = plane < 0.47 ? mix(dark, [214, 232, 255], 0.55) : [255, 253, 244];
    }
    const angle = hard
      ? Math.atan(slope) * 0.5 + (plane > 0.5 ? 1.05 : 2.1)
      : Math.atan(slope) + painter.spread(0.3);
    painter.stroke(
      sheet,
      { x, y, length: painter.between(12, hard ? 38 : 60), width: painter.between(3, 12), angle },
      css(colour, 0.62),
    );
  }
}

function plantWoods(painter: Painter, sheet: Sheet, ridge: Ridge): void {
  const leaf = veiled(painter.leaf, painter.haze, ridge.air * 0.9);
  const sparseness = painter.region.plant === 'cactus' ? 0.56 : 0.43;
  // `trees` counts attempts, not trees. Spots within 300 pixels of the valley or on low noise are
  // dropped, so the view stays open and the rest stand in groves. Sorting by y lets nearer trees
  // cover those behind.
  const spots = Array.from({ length: ridge.trees }, () => {
    const x = painter.chance() * WIDTH;
    const below = painter.chance() ** 1.7 * ridge.depth * 0.8;
    return { x, below, y: crest(painter, ridge, x) + below + 5, aside: Math.abs(x - painter.plan.valleyX) };
  })
    .filter(
      ({ x, below, aside }) => aside >= 300 && painter.rough(x / 150 + ridge.index, below / 80) > sparseness,
    )
    .sort((first, second) => first.y - second.y);
  for (const { x, y, below, aside } of spots) {
    // Trees grow down the slope and toward the sides: 40 pixels below the crest and 520 from the
    // valley gives 1 + 0.2 + 0.55 = 1.75.
    const nearness = 1 + below / 200 + Math.min(aside / 520, 1.7) ** 2 * 0.55;
    paintPlant(painter, sheet, [x, y, ridge.treeSize * painter.between(0.75, 1.25) * nearness], leaf);
  }
}

/** Haze pools at the foot of every ridge: this is what makes the distance. */
function poolHaze(painter: Painter, sheet: Sheet, ridge: Ridge): void {
  const mist = [css(painter.haze, 0), css(mix(painter.haze, painter.sun, 0.3), 0.62 * (0.35 + ridge.air))];
  // Keeps both the mist and the sun's glow on the hills and trees, so the sky behind the ridge is
  // not tinted again.
  sheet.globalCompositeOperation = 'source-atop';
  sheet.fillStyle = wash(sheet, ridge.foot - ridge.rise * 0.3, ridge.foot + ridge.depth, mist);
  sheet.fillRect(0, 0, WIDTH, HEIGHT);
  painter.glow(sheet, painter.sunX, painter.sunY + 120, 620, painter.sun, 0.34 * (0.3 + ridge.air));
}
