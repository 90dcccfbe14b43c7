// What has fallen on roofs, on awnings, on the stone and on open ground.
import { shoreOf } from './clearing';
import { css, mix, tones, WHITE } from './colour';
import { HEIGHT, type Landmark, STONE, WIDTH } from './composition';
import { outlineAt, paintForm } from './forms';
import { fillBelow, newSheet, type Painter, wash } from './painter';

const SNOW = tones(['#ffffff', '#9fc0ea']);
const SMOOTH = { grain: 0.25 };
/** Around the foot of the landmark. */
const CAPS = {
  cottage:
    '-120,-78 -106,-110 -44,-158 -12,-224 16,-224 46,-158 110,-110 121,-78 100,-88 84,-108 62,-96 46,-128 26,-110 6,-146 -16,-114 -38,-130 -56,-98 -84,-110 -98,-88',
  stall: '-72,-194 -70,-222 0,-230 70,-222 74,-194 54,-204 38,-186 20,-202 0,-188 -22,-204 -42,-184 -56,-202',
};
const { x, y, rx, ry } = STONE;
const LUMPS = 23;
/** The share of the stone that lies bare. */
const TRODDEN = 0.7;
const DRIFT = { lift: 5, deep: 24, lie: 0.2 };
/** From the far shore to the near edge they grow by the second of each pair. They lean to either side in turn. */
const DRIFTS = { rows: 5, wavelength: [300, 700], height: [26, 110], deep: [60, 260], lean: 0.9 } as const;

export function paintRoofSnow(painter: Painter, place: Landmark): void {
  const cap = place.kind === 'cottage' ? CAPS.cottage : CAPS.stall;
  if (painter.plan.isSnowy) paintForm(painter, outlineAt(place, cap), SNOW, SMOOTH);
}

/** A thick rim of snow that hangs over the stone's front edge. Where the creature stands, it is trodden away. */
export function paintStoneSnow(painter: Painter): void {
  const { scene } = painter;
  const [lit, shaded] = SNOW;
  const front = Array.from({ length: LUMPS + 1 }, (_, index) => {
    const angle = (index / LUMPS) * Math.PI;
    const hangs = DRIFT.deep * (index % 2 ? 0.35 : painter.between(0.7, 1.2));
    return [x + Math.cos(angle) * rx * 1.03, y + Math.sin(angle) * ry * 1.03 + hangs * Math.sin(angle)];
  });
  const back = Array.from({ length: LUMPS }, (_, index) => {
    const angle = Math.PI + ((index + 0.5) / LUMPS) * Math.PI;
    return [x + Math.cos(angle) * rx * 1.02, y + Math.sin(angle) * ry * 1.02 - DRIFT.lift];
  });
  const hole = Array.from({ length: 2 * LUMPS }, (_, index) => {
    const [angle, reach] = [(index / LUMPS) * Math.PI, TRODDEN * painter.between(0.92, 1.06)];
    return [x + Math.cos(angle) * rx * reach, y + Math.sin(angle) * ry * reach];
  });
  paintForm(painter, [...front, ...back], [mix(lit, shaded, 0.1), shaded], { ...SMOOTH, hole });
  for (let count = 0; count < 520; count++) {
    const [dx, dy] = painter.inDisc(0.94);
    if (Math.hypot(dx, dy) < TRODDEN * painter.between(1, 1.14)) continue;
    const colour = mix(WHITE, lit, painter.chance());
    const [length, width] = [painter.between(10, 34), painter.between(3, 8)];
    painter.stroke(
      scene,
      { x: x + dx * rx, y: y - DRIFT.lift + dy * ry, length, width, angle: painter.spread(DRIFT.lie) },
      css(colour, 0.5),
    );
  }
}

/** Row before row: a crest in the last light, and blue shade down to the next. */
export function paintDrifts(painter: Painter): void {
  const [lit, shaded] = painter.ground;
  const shore = shoreOf(painter);
  for (let row = 0; row < DRIFTS.rows; row++) {
    const nearness = ((row + 0.3) / DRIFTS.rows) ** 1.5;
    const grown = ([far, grows]: readonly [number, number]) => far + nearness * grows;
    const [wavelength, height, deep] = [DRIFTS.wavelength, DRIFTS.height, DRIFTS.deep].map(grown);
    const foot = shore + nearness * (HEIGHT - shore);
    const lean = row % 2 ? DRIFTS.lean : -DRIFTS.lean;
    const slope = [css(lit), css(mix(lit, shaded, 0.6), 0.9), css(shaded, 0)];
    const sheet = newSheet();
    sheet.fillStyle = wash(sheet, foot - height, foot + deep, slope);
    fillBelow(sheet, (x) => {
      const rolling = painter.rough(x / wavelength + 7 * row, 3 * row);
      return foot - height * (rolling + lean * (x / WIDTH - 0.5));
    });
    painter.scene.drawImage(sheet.canvas, 0, 0);
  }
}
