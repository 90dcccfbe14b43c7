// The passes that make one painting of the layers: dragged paint, light shafts, foreground and rim.
import { css, mix, type Rgb, type Tones, WHITE } from './colour';
import { HEIGHT, WIDTH } from './composition';
import { newSheet, type Painter } from './painter';
import { paintPlant } from './plants';
import { paintStanding } from './standing';

/** Where neighbouring paint differs by more than this, there is drawing that must stay crisp. */
const EDGE_CONTRAST = 44;
const DUSK: Rgb = [0, 40, 90];
/** What foliage close to the eye takes on. Red leaves would turn grey under the green ones' shade. */
const SHADE: Record<'green' | 'warm', Tones> = {
  green: [
    [18, 78, 84],
    [10, 34, 58],
  ],
  warm: [
    [120, 36, 88],
    [56, 18, 66],
  ],
};
/** Of a plant at scale 1. */
const PLANT_SIZE = 200;

/** Strokes that pick up the paint beneath them, so that no edge looks cut with a knife. */
export function dragWetPaint(painter: Painter): void {
  const [width, height] = [WIDTH >> 2, HEIGHT >> 2];
  const small = newSheet(width, height);
  small.drawImage(painter.scene.canvas, 0, 0, width, height);
  const { data } = small.getImageData(0, 0, width, height);
  for (let count = 0; count < 8000; count++) {
    const x = painter.chance() * (WIDTH - 16);
    const y = painter.chance() * (HEIGHT - 20);
    const pixel = ((y >> 2) * width + (x >> 2)) * 4;
    const green = data[pixel + 1];
    if (Math.abs(green - data[pixel + 13]) + Math.abs(green - data[pixel + 1 + width * 12]) > EDGE_CONTRAST)
      continue;
    const picked = mix(
      [data[pixel], green, data[pixel + 2]],
      painter.chance() < 0.5 ? WHITE : [0, 0, 0],
      0.025,
    );
    const flow = (painter.rough(x / 260, y / 200) - 0.5) * 4;
    painter.stroke(
      painter.scene,
      { x, y, length: painter.between(10, 32), width: painter.between(3, 8), angle: flow },
      css(picked, 0.34),
    );
  }
}

/** Light shafts, painted small and enlarged so that they stay soft. */
export function paintShafts(painter: Painter): void {
  const { sun, sunX, sunY } = painter;
  const rays = newSheet(WIDTH >> 4, HEIGHT >> 4);
  rays.scale(1 / 16, 1 / 16);
  for (let ray = 0; ray < 11; ray++) {
    const angle = 0.35 + ray * 0.24 + painter.spread(0.09);
    const halfWidth = painter.between(0.025, 0.075);
    const light = rays.createRadialGradient(sunX, sunY, 60, sunX, sunY, 900);
    light.addColorStop(0, css(sun, painter.between(0.17, 0.37)));
    light.addColorStop(1, css(sun, 0));
    rays.fillStyle = light;
    rays.beginPath();
    rays.moveTo(sunX, sunY);
    rays.arc(sunX, sunY, 1250, angle - halfWidth, angle + halfWidth);
    rays.fill();
  }
  painter.scene.imageSmoothingQuality = 'high';
  painter.blended('screen', () => painter.scene.drawImage(rays.canvas, 0, 0, WIDTH, HEIGHT));
}

/** Dark leaves close to the eye hold the picture together and carry the bars. */
export function paintForeground(painter: Painter): void {
  const { scene, leaf, sun } = painter;
  const [red, green] = leaf[1];
  const [veil, depth] = green > red ? SHADE.green : SHADE.warm;
  const shaded: Tones = [mix(leaf[0], veil, 0.5), mix(leaf[1], depth, 0.6)];
  const shape = painter.region.plant === 'round' ? 'ball' : painter.region.plant;
  for (const place of painter.plan.foreground) {
    const [x, y, size] = place;
    paintStanding(painter, { x, y, scale: size / PLANT_SIZE }, () =>
      paintPlant(painter, painter.scene, place, shaded, shape),
    );
  }
  for (let mote = 0; mote < 60; mote++) {
    const [x, y] = [painter.chance() * WIDTH, painter.between(120, 760)];
    painter.glow(scene, x, y, painter.between(4, 13), mix(sun, WHITE, 0.4), painter.between(0.5, 0.9));
  }
  painter.blended('soft-light', () =>
    painter.glow(scene, painter.sunX, painter.sunY + 240, 900, [255, 190, 90], 0.55),
  );
}

/** Darker, cooler rims keep the eye in the middle. */
export function paintRim(painter: Painter): void {
  const { scene, plan } = painter;
  const rim = scene.createRadialGradient((plan.valleyX + WIDTH / 2) / 2, 440, 420, WIDTH / 2, 470, 1130);
  rim.addColorStop(0, '#fff');
  rim.addColorStop(1, '#7f98d0');
  scene.fillStyle = rim;
  painter.blended('multiply', () => scene.fillRect(0, 0, WIDTH, HEIGHT));
  // Dusk rather than fog, so that the colours stay.
  scene.fillStyle = css(mix(WHITE, DUSK, plan.dim ?? 0));
  painter.blended('multiply', () => scene.fillRect(0, 0, WIDTH, HEIGHT));
}
