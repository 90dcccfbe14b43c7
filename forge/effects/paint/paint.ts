// Gives a silhouette flat tones that follow the distance to its edge: deep rim, full body, bright core.
import { channelsOf } from '../../../src/game/core/colour';
import { clamp01, smoothstep } from '../../../src/game/core/numbers';
import type { Brush } from './brush';
import { blur, depth, type Field, GRID, measure, shape } from './field';
import { noise, type Point } from './plane';

/** Colours as "#rrggbb", from the rim or the shade to the core or the light. */
export type Ramp = readonly string[];
export type Lobe = [x: number, y: number, radius: number];

export interface Cel {
  /** Where each further tone begins, as a share of the shape's deepest place. */
  cuts: number[];
  /** Pushes the bright tones to the right and down. */
  lean?: Point;
  /** How much, and in how many waves, the tones' borders wander. */
  wander?: number;
  waves?: number;
  alpha?: number;
}

/** Paint fades out between these, or it would bleed into its neighbours in an atlas. */
const MARGIN = { from: 0.94, to: 0.975 } as const;
const LOBE = { lightX: -0.5, lightY: -0.8, rough: 0.05 } as const;

export class Paint {
  /** Premultiplied. */
  private readonly rgba = new Float32Array(4 * GRID * GRID);

  fill(field: Field, color: string, alpha = 1, beneath = false): this {
    const { rgba } = this;
    const paint = [...channelsOf(color).map((channel) => channel / 255), 1];
    for (let index = 0; index < field.length; index++) {
      const cover = field[index] * alpha * (beneath ? 1 - rgba[4 * index + 3] : 1);
      if (cover <= 0) continue;
      for (let channel = 0; channel < 4; channel++)
        rgba[4 * index + channel] =
          paint[channel] * cover + rgba[4 * index + channel] * (beneath ? 1 : 1 - cover);
    }
    return this;
  }

  draw(color: string, draw: (brush: Brush) => void): this {
    return this.fill(shape(draw), color);
  }

  cel(field: Field, ramp: Ramp, { cuts, lean = [0, 0], wander = 0.12, waves = 9, alpha = 1 }: Cel): this {
    const depths = depth(field);
    const deepest = depths.reduce((most, value) => Math.max(most, value), 1e-6);
    const levels = measure((x, y, index) => {
      const share = depths[index] / deepest;
      if (share === 0) return 0;
      const wandered =
        wander * noise(((x + 1) * waves) / 2, ((y + 1) * waves) / 2, 3) * Math.min(1, 4 * share);
      return share + wandered + (lean[0] * x + lean[1] * y) * Math.min(1, 6 * share);
    });
    const edge = 6 / GRID / deepest;
    this.fill(field, ramp[0], alpha);
    for (const [index, cut] of cuts.entries())
      this.fill(
        field.map((cover, at) => cover * clamp01((levels[at] - cut) / edge + 0.5)),
        ramp[index + 1],
        alpha,
      );
    return this;
  }

  /** A cloud of round lobes in three tones, lit from the upper left; later lobes lie in front. */
  lobes(lobes: Lobe[], ramp: Ramp, seed = 1): this {
    const tones = measure((x, y) =>
      lobeTone(
        lobes,
        x + LOBE.rough * noise(4 * x, 4 * y, seed),
        y + LOBE.rough * noise(4 * x + 9, 4 * y, seed + 2),
      ),
    );
    for (const [index, color] of ramp.entries())
      this.fill(
        tones.map((tone) => Number(tone === index)),
        color,
      );
    return this;
  }

  glow(field: Field, color: string, radius: number, alpha: number): this {
    return this.fill(blur(field, radius), color, alpha, true);
  }

  /** A dark line round all that is painted so far, so that the sprite holds on bright ground. */
  outline(color: string, width: number): this {
    const gaps = depth(measure((_x, _y, index) => Number(this.rgba[4 * index + 3] <= 0.5)));
    return this.fill(
      gaps.map((gap) => clamp01(((width - gap) * GRID) / 2 + 0.5)),
      color,
      1,
      true,
    );
  }

  /** Straight 8-bit colours on the working grid. */
  pixels(): Uint8ClampedArray {
    const kept = measure(
      (x, y) => 1 - smoothstep(MARGIN.from, MARGIN.to, Math.max(Math.abs(x), Math.abs(y))),
    );
    const pixels = new Uint8ClampedArray(this.rgba.length);
    for (let at = 0; at < pixels.length; at += 4) {
      const alpha = this.rgba[at + 3];
      for (let channel = 0; channel < 3 && alpha > 0; channel++)
        pixels[at + channel] = (255 * this.rgba[at + channel]) / alpha;
      pixels[at + 3] = 255 * alpha * kept[at / 4];
    }
    return pixels;
  }
}

/** -1 outside every lobe. */
function lobeTone(lobes: Lobe[], x: number, y: number): number {
  for (let index = lobes.length - 1; index >= 0; index--) {
    const lobe = lobes[index];
    const u = (x - lobe[0]) / lobe[2];
    const v = (y - lobe[1]) / lobe[2];
    if (u * u + v * v > 1) continue;
    if (Math.hypot(u - 0.34 * LOBE.lightX, v - 0.34 * LOBE.lightY) < 0.56) return 2;
    return Number(Math.hypot(u - 0.2 * LOBE.lightX, v - 0.2 * LOBE.lightY) < 0.86);
  }
  return -1;
}
