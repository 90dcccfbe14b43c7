// The sky, brushed in rings around the sun, and its clouds.
import { clamp01 } from '../../../src/game/core/numbers';
import { css, mix, WHITE } from './colour';
import { HEIGHT, WIDTH } from './composition';
import { type Painter, wash } from './painter';

/**
 * Fills the whole canvas with a gradient wash, breaks it up with 1300 translucent strokes that
 * circle the sun, adds three glows and lays the clouds last, so that they cover the glow. Both
 * functions draw on the one painter for the sky's three colours, the sun and chance. Each step
 * paints over what is there, so their order has to stay.
 */
export function paintSky(painter: Painter): void {
  const { scene, sky, sun, sunX, sunY } = painter;
  const horizon = HEIGHT * 0.62 + painter.plan.drop;
  scene.fillStyle = wash(scene, 0, horizon, [...painter.region.sky]);
  scene.fillRect(0, 0, WIDTH, HEIGHT);
  for (let count = 0; count < 1300; count++) {
    const x = painter.chance() * WIDTH;
    const y = painter.chance() * horizon;
    // The jitter blurs the bands that height alone would give. A depth of 0.25 lands halfway
    // between sky[0] and sky[1], 0.75 halfway between sky[1] and sky[2].
    const depth = clamp01(y / horizon + painter.spread(0.07));
    const colour = depth < 0.5 ? mix(sky[0], sky[1], depth * 2) : mix(sky[1], sky[2], depth * 2 - 1);
    // The direction out from the sun plus a quarter turn, so that a stroke runs along a circle
    // around it.
    const aroundSun = Math.atan2(y - sunY, x - sunX) + Math.PI / 2;
    painter.stroke(
      scene,
      { x, y, length: painter.between(90, 260), width: painter.between(14, 44), angle: aroundSun },
      css(colour, 0.2),
    );
  }
  painter.blended('screen', () =>
    painter.glow(scene, sunX, sunY + 60, 980, mix(sky[2], [255, 150, 120], 0.35), 0.62),
  );
  painter.glow(scene, sunX, sunY, 420, mix(sun, WHITE, 0.2), 1);
  painter.blended('screen', () => painter.glow(scene, sunX, sunY, 190, sun, 1));
  for (const [x, y, size] of painter.plan.clouds) paintCloud(painter, x, y, size);
}

/** Cool bellies first, warm crowns toward the sun. */
function paintCloud(painter: Painter, x: number, y: number, size: number): void {
  const { sky } = painter;
  const belly = mix(mix(sky[1], [255, 235, 240], 0.42), sky[0], 0.14);
  // A dark sky dulls the crowns: green and blue adding up to 210 give 0.25, and from 315 on
  // nothing.
  const gloom = Math.max(0, 0.75 - (sky[1][2] + sky[1][1]) / 420);
  const crown = mix(mix([255, 255, 250], painter.sun, 0.2), sky[1], gloom);
  // The sign is 0 for a cloud straight below the sun; it then leans right.
  const side = Math.sign(painter.sunX - x) || 1;
  const puffs = Array.from({ length: 13 }, (_, index) => {
    const out = index / 12 - 0.5;
    const radius = size * (0.58 - Math.abs(out) * 0.72) * painter.between(0.7, 1.25) + 5;
    return { middle: x + out * size * 2.5 + painter.spread(size * 0.1), radius };
  });
  // One coat over all the puffs before the next, or a belly would cover its neighbour's crown.
  for (const coat of [0, 1, 2]) {
    for (const { middle, radius } of puffs) {
      for (let dab = 0; dab < 9; dab++) {
        const [dx, dy] = painter.inDisc(radius * (1 - coat * 0.2));
        const colour = css(mix(belly, crown, coat * 0.42 + painter.chance() * 0.22), 0.34 + coat * 0.2);
        const dabX = middle + dx + side * coat * radius * 0.14;
        const dabY = y - radius * (0.55 + coat * 0.32) + dy * 0.62;
        painter.blob(
          painter.scene,
          dabX,
          dabY,
          radius * (0.42 - coat * 0.07),
          radius * (0.3 - coat * 0.05),
          colour,
        );
      }
    }
  }
}
