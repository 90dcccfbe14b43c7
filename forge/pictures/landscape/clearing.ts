// The water in the valley, the clearing before it, its trodden path and its flowers.
import { TAU } from '../../../src/game/core/numbers';
import { css, mix, type Rgb, rgb } from './colour';
import { HEIGHT, WIDTH } from './composition';
import { fillBelow, newSheet, type Painter, type Sheet, wash } from './painter';

const SAND: Rgb = [255, 226, 170];
const TRODDEN_SNOW: Rgb = [176, 196, 232];

/** Water with the sun lying on it. */
export function paintLake(painter: Painter): void {
  const { scene, water, plan } = painter;
  if (!plan.lake) return;
  // The shore moves with the same drop, so water and clearing stay together when the land is
  // lowered.
  const top = 470 + plan.drop;
  scene.fillStyle = wash(scene, top, top + plan.lake, [css(mix(water, painter.haze, 0.55)), css(water)]);
  // The extra 30 pixels run on below the gradient in its last colour, so that water still lies
  // behind the clearing's uneven edge.
  scene.fillRect(0, top, WIDTH, plan.lake + 30);
  for (let count = 0; count < plan.lake * 7; count++) {
    const x = painter.chance() * WIDTH;
    const out = painter.between(2, plan.lake);
    // A bell curve around the sun's x that widens toward the eye. At 100 pixels out its width is
    // 190, so a stroke 190 to the side keeps about 0.37 of the light.
    const sunPath = Math.exp(-(((x - painter.sunX) / (70 + out * 1.2)) ** 2));
    // About one stroke in eight glints wherever it lies. In the sun's path the sum can pass 1,
    // which mix clamps.
    const sparkle = painter.chance() > 0.88 ? 0.5 : 0;
    const colour = mix(
      mix(water, painter.sky[0], painter.chance() * 0.4),
      [255, 252, 232],
      sunPath * 0.95 + sparkle,
    );
    const width = painter.between(1.5, 3.5) + out / 45;
    painter.stroke(
      scene,
      { x, y: top + out, length: painter.between(16, 76), width, angle: painter.spread(0.03) },
      css(colour, 0.55),
    );
  }
}

export function paintClearing(painter: Painter): void {
  const [lit, shaded] = painter.ground;
  const { valleyX } = painter.plan;
  const shore = shoreOf(painter);
  // The clearing gets a sheet of its own, so that its strokes can be held to its shape before it
  // is laid over the scene.
  const sheet = newSheet();
  sheet.fillStyle = wash(sheet, shore - 28, HEIGHT, [css(lit), css(mix(shaded, [20, 40, 50], 0.25))]);
  fillBelow(
    sheet,
    (x) => shore - (Math.abs(x - valleyX) / WIDTH) ** 1.5 * 60 + (painter.rough(x / 170, 8) - 0.5) * 34,
  );
  // From here on paint lands only where the sheet is already covered, so the fill must come first.
  // The mode stays set for treadPath, which keeps the path inside the clearing too.
  sheet.globalCompositeOperation = 'source-atop';
  for (let count = 0; count < 7000; count++) {
    // The power below 1 pushes strokes toward the eye: 0.5 becomes about 0.59.
    const nearness = painter.chance() ** 0.75;
    const x = painter.chance() * WIDTH;
    const y = shore - 23 + nearness * (HEIGHT + 28 - shore);
    // Distance from an oval pool of light, 560 by 210, centred 62 below the shore. At its centre
    // the share is 1.12, fully lit; the cap of 1.7 keeps about 0.07 far away, before the noise.
    const fromLight = Math.hypot((x - valleyX) / 560, (y - shore - 62) / 210);
    const colour = mix(
      shaded,
      lit,
      1.12 - Math.min(fromLight, 1.7) * 0.62 + (painter.rough(x / 140, y / 38) - 0.5) * 1.9,
    );
    const length = 20 + nearness * 46 * painter.chance();
    painter.stroke(
      sheet,
      { x, y, length, width: 3 + nearness * 10, angle: painter.spread(0.22) },
      css(colour, 0.6),
    );
  }
  if (painter.plan.path) treadPath(painter, sheet);
  painter.scene.drawImage(sheet.canvas, 0, 0);
}

/** Grass and flowers, thicker toward the eye. */
export function paintFlowers(painter: Painter): void {
  const [lit, shaded] = painter.ground;
  const top = shoreOf(painter) + 12;
  // A land lowered far enough puts the clearing below the sheet: a drop of 342 gives 942, and no
  // grass is painted.
  if (top > HEIGHT) return;
  const bloomChance = painter.region.plant === 'round' ? 0.3 : 0.1;
  for (let count = 0; count < 2600; count++) {
    const nearness = painter.chance();
    const x = painter.chance() * WIDTH;
    const y = top + nearness * (HEIGHT - top);
    const clump = painter.rough(x / 80, y / 40);
    // A straight lane around valleyX - 40, where the path starts. It widens from 90 pixels on
    // either side at the top to 220 at the bottom.
    const onPath = painter.plan.path && Math.abs(x - painter.plan.valleyX + 40) < 90 + nearness * 130;
    if (clump < 0.5 || onPath) continue;
    const height = 5 + nearness * 17;
    const blade = css(mix(shaded, lit, painter.chance() * 1.1), 0.8);
    painter.stroke(
      painter.scene,
      { x, y, length: height, width: 1.6 + nearness * 2.4, angle: painter.spread(0.6) - Math.PI / 2 },
      blade,
    );
    // The threshold is higher than the one for grass, so flowers stand only in the denser part of
    // a clump.
    if (clump > 0.58 && painter.chance() < bloomChance)
      paintBloom(painter, x, y - height * 0.6, 2 + nearness * 3);
  }
}

/** Where the clearing begins. */
export function shoreOf({ plan }: Painter): number {
  // Water up to 130 deep leaves the shore alone; beyond that it moves down by the excess, so a
  // lake of 200 with no drop gives 658. The ground, flowers and path all measure from here.
  return 588 + plan.drop + Math.max(0, plan.lake - 130);
}

/** A trodden path leads the eye into the picture. */
function treadPath(painter: Painter, sheet: Sheet): void {
  const [lit, shaded] = painter.ground;
  const sand = mix(mix(lit, painter.plan.isSnowy ? TRODDEN_SNOW : SAND, 0.72), shaded, 0.08);
  // With a stone the path starts lower and wider. At no drop and a shallow lake that is 690,
  // within the stone's face, which spans 602 to 714.
  const start = shoreOf(painter) + (painter.plan.stone ? 102 : 0);
  const startWidth = painter.plan.stone ? 60 : 16;
  for (let count = 0; count < 1500; count++) {
    const along = painter.chance();
    // The path bends right and comes back: from valleyX - 40 it reaches about valleyX + 17 halfway
    // and valleyX - 54 at the bottom.
    const middle = painter.plan.valleyX - 40 + Math.sin(along * 2.6) * 90 - along * 60;
    const across = painter.spread(1);
    // The cube keeps the middle sandy and darkens the borders: halfway out it adds 0.1 of shade,
    // at the edge 0.8.
    const colour = css(mix(sand, shaded, Math.abs(across) ** 3 * 0.8 + painter.chance() * 0.22), 0.5);
    const x = middle + across * (startWidth + along * 120);
    const y = start + along * (HEIGHT + 10 - start);
    painter.stroke(
      sheet,
      { x, y, length: 18 + along * 40, width: 4 + along * 9, angle: painter.spread(0.16) },
      colour,
    );
  }
}

function paintBloom(painter: Painter, x: number, y: number, radius: number): void {
  const bloom = rgb(painter.region.bloom);
  const petal = painter.chance() > 0.35 ? bloom : mix(bloom, [255, 255, 250], 0.8);
  // The first two petals keep the pure colour and the other three are tinted, which gives the
  // flower a light side. Petal heights are flattened to 0.75, as if seen at a slant.
  for (let index = 0; index < 5; index++) {
    const angle = (index / 5) * TAU;
    const colour = css(mix(petal, [150, 60, 90], index < 2 ? 0 : 0.16));
    const petalY = y + Math.sin(angle) * radius * 0.75;
    painter.blob(painter.scene, x + Math.cos(angle) * radius, petalY, radius * 0.8, radius * 0.66, colour);
  }
  // Painted last, so that the heart covers the inner ends of the petals.
  painter.blob(painter.scene, x, y, radius * 0.5, radius * 0.42, '#fff3b0');
}
