// The easel: the sheet being painted, the mixed colours, seeded chance, and the three brushes.
import { createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import { lerp, TAU } from '../../../src/game/core/numbers';
import { randomStream } from '../../../src/game/core/rng';
import { css, mix, type Rgb, rgb, type Tones, tones, WHITE } from './colour';
import { type Composition, HEIGHT, WIDTH } from './composition';
import { REGIONS, type Region } from './regions';

export type Sheet = SKRSContext2D;

/**
 * Without arguments the sheet is as large as the picture. Round caps make a stroke reach half its
 * width beyond each end.
 */
export function newSheet(width = WIDTH, height = HEIGHT): Sheet {
  const sheet = createCanvas(width, height).getContext('2d');
  sheet.lineCap = 'round';
  sheet.lineJoin = 'round';
  return sheet;
}

/** (x, y) is its middle. */
interface Stroke {
  x: number;
  y: number;
  length: number;
  width: number;
  /**
   * In radians. Because y runs downward, 0 lies flat, a positive angle turns clockwise and -PI / 2
   * points up.
   */
  angle: number;
}

/**
 * One painter serves a whole picture, and its stream of chance is shared by all the brushes. An
 * extra draw, or two steps swapped, changes every chance value after it, so the picture shifts
 * well beyond the place that was edited.
 */
export class Painter {
  scene = newSheet();
  readonly region: Region;
  readonly chance: () => number;
  readonly sunX: number;
  readonly sunY: number;
  readonly sun: Rgb;
  readonly sky: Rgb[];
  /** The colour that distance adds to everything. */
  readonly haze: Rgb;
  readonly ground: Tones;
  readonly leaf: Tones;
  readonly water: Rgb;

  constructor(readonly plan: Composition) {
    // A composition may name a region or bring one of its own.
    this.region = typeof plan.region === 'string' ? REGIONS[plan.region] : plan.region;
    this.chance = randomStream(plan.seed);
    [this.sunX, this.sunY] = plan.sun;
    this.sun = rgb(this.region.sun);
    this.sky = this.region.sky.map(rgb);
    // Taken 30% of the way from the middle sky to the horizon and then lightened with white, so
    // distant things fade toward the sky behind them.
    this.haze = mix(mix(this.sky[1], this.sky[2], 0.3), WHITE, 0.2);
    this.ground = tones(this.region.ground);
    this.leaf = tones(this.region.leaf);
    this.water = rgb(this.region.water);
  }

  /** A chance value within `reach` of 0. */
  spread(reach: number): number {
    return (this.chance() - 0.5) * 2 * reach;
  }

  /** A chance value from `low` to `high`. */
  between(low: number, high: number): number {
    return lerp(low, high, this.chance());
  }

  /** A point spread evenly over a disc around 0. */
  inDisc(radius: number): [number, number] {
    const angle = this.chance() * TAU;
    // The square root evens out the spread: a draw of 0.25 lands at half the radius, which
    // encloses a quarter of the area. Without it the points would crowd the middle.
    const distance = Math.sqrt(this.chance()) * radius;
    return [Math.cos(angle) * distance, Math.sin(angle) * distance];
  }

  /**
   * Blends the hashed values at the four corners of the grid cell around the point. It takes
   * nothing from `chance`, so the same point gives the same value however often it is asked, and
   * the ridges rely on that to find their crest again.
   */
  noise(x: number, y: number): number {
    const column = Math.floor(x);
    const row = Math.floor(y);
    const across = ease(x - column);
    const top = lerp(this.hash(column, row), this.hash(column + 1, row), across);
    const bottom = lerp(this.hash(column, row + 1), this.hash(column + 1, row + 1), across);
    return lerp(top, bottom, ease(y - row));
  }

  /** Noise with finer noise on top. */
  rough(x: number, y: number): number {
    // The three weights add up to 1, so the result keeps the range of the plain noise.
    return (
      this.noise(x, y) * 0.55 + this.noise(x * 2.1, y * 2.1) * 0.28 + this.noise(x * 4.3, y * 4.3) * 0.17
    );
  }

  /**
   * The ends are fixed by middle, length and angle, while one chance value bends the line between
   * them. Even a stroke that looks straight therefore moves the shared stream on.
   */
  stroke(sheet: Sheet, { x, y, length, width, angle }: Stroke, colour: string): void {
    const dx = (Math.cos(angle) * length) / 2;
    const dy = (Math.sin(angle) * length) / 2;
    sheet.strokeStyle = colour;
    sheet.lineWidth = width;
    sheet.beginPath();
    sheet.moveTo(x - dx, y - dy);
    // The control point moves by up to 16% of the length, and the curve follows by half of that:
    // at length 30, up to 2.4 pixels at its middle.
    sheet.quadraticCurveTo(x - dy * 0.1, y + this.spread(length * 0.16), x + dx, y + dy);
    sheet.stroke();
  }

  blob(sheet: Sheet, x: number, y: number, rx: number, ry: number, colour: string): void {
    sheet.fillStyle = colour;
    sheet.beginPath();
    // The tilt of up to 0.6 radians also takes one chance value per blob.
    sheet.ellipse(x, y, rx, ry, this.spread(0.6), 0, TAU);
    sheet.fill();
  }

  glow(sheet: Sheet, x: number, y: number, radius: number, colour: Rgb, opacity: number): void {
    const light = sheet.createRadialGradient(x, y, 0, x, y, radius);
    light.addColorStop(0, css(colour, opacity));
    // Most of the light falls off in the first third, which gives a bright core with a wide, weak
    // halo.
    light.addColorStop(0.35, css(colour, opacity * 0.42));
    light.addColorStop(1, css(colour, 0));
    sheet.fillStyle = light;
    // A square is enough, since its corners lie beyond the radius, where the gradient has already
    // faded to nothing.
    sheet.fillRect(x - radius, y - radius, radius * 2, radius * 2);
  }

  /** Runs `work` with another way of laying paint on the scene. */
  blended(mode: Sheet['globalCompositeOperation'], work: () => void): void {
    // Applies to the scene, not to other sheets. Afterwards the mode is source-over, whatever it
    // was before.
    this.scene.globalCompositeOperation = mode;
    work();
    this.scene.globalCompositeOperation = 'source-over';
  }

  private hash(x: number, y: number): number {
    const wave = Math.sin(x * 127.1 + y * 311.7 + this.plan.seed * 13.3) * 43758.5453;
    // Taking away the floor leaves a fraction from 0 up to 1 for negative waves too: -2.3 becomes
    // 0.7.
    return wave - Math.floor(wave);
  }
}

/** A top-to-bottom gradient through evenly spaced colours. */
export function wash(sheet: Sheet, top: number, bottom: number, colours: string[]) {
  const gradient = sheet.createLinearGradient(0, top, 0, bottom);
  // Three colours land at 0, 0.5 and 1. At least two are needed, because one would make the offset
  // 0 / 0.
  for (const [index, colour] of colours.entries())
    gradient.addColorStop(index / (colours.length - 1), colour);
  return gradient;
}

/** Fills everything below a line that runs across the sheet. */
export function fillBelow(sheet: Sheet, heightAt: (x: number) => number): void {
  // The caller sets the fill style first.
  sheet.beginPath();
  sheet.moveTo(0, HEIGHT);
  // Points lie 6 pixels apart and the loop runs past the right edge, so no sliver stays open there
  // when the width is not a multiple of 6.
  for (let x = 0; x <= WIDTH + 6; x += 6) sheet.lineTo(x, heightAt(x));
  sheet.lineTo(WIDTH, HEIGHT);
  sheet.fill();
}

/**
 * Flat at both ends, so neighbouring noise cells meet without a crease: 0.25 gives about 0.16, and
 * 0.5 stays 0.5.
 */
function ease(share: number): number {
  return share * share * (3 - 2 * share);
}
