// The knock-out that bursts into presents, confetti and ribbon.
import { assetUrl } from '../../../base/platform/assets';
import { loadedImage, warmImage } from '../../../base/ui/art/image-cache';
import { TAU } from '../../../game/core/numbers';
import { stamp } from '../../../stage/fx2d/canvas';
import { fadeLate, type Launch, type Look, type ParticleWorld, roll } from './particles';
import { burst, ribbonCurl, sparkleStar } from './sprites';

const GIFT_PICTURES = 4;
const CONFETTI_FRONT = ['#ff4d6d', '#ffd166', '#06d6a0', '#4cc9f0', '#ffffff', '#f72585'];
/**
 * The darker backs of the colours above, in the same order. Both lists must be equally long, since
 * one index serves both.
 */
const CONFETTI_BACK = ['#b3243f', '#c58f2a', '#04936e', '#2a87ad', '#c9cdd6', '#a3155a'];
/**
 * Heights grow downward on a canvas, so up is a negative angle.
 */
const UP = -Math.PI / 2;

export const SPARKLE: Look = {
  draw(pen, { size, age, phase }, _share, { isCalm }) {
    const pulse = isCalm ? 0.8 : 0.45 + 0.55 * Math.abs(Math.sin(11 * age + phase));
    stamp(pen, sparkleStar(), 0, 0, (size * pulse) / 2, 0.4 * phase);
  },
};

const FLASH: Look = {
  // The square makes the flash fade early: halfway through its life this factor is already 0.25.
  // Meanwhile it grows from 0.6 to 1.7 times its size, so a size of 70 goes from 42 to 119 pixels
  // across.
  opacity: (share) => fadeLate(share) * (1 - share) ** 2,
  draw: (pen, { size }, share) =>
    stamp(pen, burst(), 0, 0, (size * (0.6 + 1.1 * Math.sqrt(share))) / 2, share / 2),
};

const GIFT: Look = {
  draw: (pen, { size, variant, turn }) =>
    stamp(pen, loadedImage(giftAddress(variant)), 0, 0, 0.75 * size, turn),
};

const CURL: Look = {
  draw: (pen, { size, variant, turn }) => stamp(pen, ribbonCurl(variant % 2), 0, 0, 0.625 * size, turn),
};

const CONFETTI: Look = {
  drag: [1.6, 0],
  draw(pen, { size, variant, turn, age }) {
    // Feigns a tumbling piece of paper: the sign tells which side is seen and the amount how far
    // it faces the viewer.
    const flip = Math.cos(9 * age + variant);
    // The 0.6 keeps a thin line in sight when the paper is edge on. A piece of size 8 swings
    // between 0.6 and 3.48 pixels in height.
    const height = 0.36 * size * Math.abs(flip) + 0.6;
    pen.rotate(turn);
    pen.fillStyle = (flip > 0 ? CONFETTI_FRONT : CONFETTI_BACK)[variant % CONFETTI_FRONT.length];
    pen.fillRect(-size / 2, -height / 2, size, height);
    pen.fillStyle = '#ffffff8c';
    // The light strip lies on the front side only, and only while that side is well turned to the
    // viewer.
    if (flip > 0.6) pen.fillRect(-size / 2, -height / 2, size, 0.35 * height);
  },
};

/** Places are measured from the knock-out. */
const GROUPS: readonly { look: Look; count: number; liteCount: number; launch(): Launch }[] = [
  { look: FLASH, count: 1, liteCount: 0, launch: () => ({ y: -14, life: 0.32, size: 70 }) },
  {
    look: GIFT,
    count: 7,
    liteCount: 4,
    // Thrown upward in a fan of 1.2 radians, about 69 degrees, to either side, then pulled back by
    // gravity.
    launch: () => ({
      ...thrown(UP + roll(-1.2, 1.2), roll(120, 260), roll(160, 300)),
      y: -10,
      life: roll(1, 1.4),
      size: roll(18, 26),
      gravity: 520,
      spin: roll(-5, 5),
    }),
  },
  {
    look: CONFETTI,
    count: 34,
    liteCount: 14,
    // Flies out in all directions, but the lift of 120 favours upward: the upright speed lies
    // between -400 and 160.
    launch: () => ({
      ...thrown(roll(0, TAU), roll(60, 280), roll(60, 280), 120),
      y: -8,
      life: roll(0.9, 1.5),
      size: roll(5, 9),
      gravity: 300,
      spin: roll(-14, 14),
    }),
  },
  {
    look: CURL,
    count: 4,
    liteCount: 0,
    launch: () => ({
      ...thrown(UP + roll(-1, 1), roll(80, 160), roll(140, 220)),
      y: -10,
      life: 1.3,
      size: roll(16, 24),
      gravity: 260,
      spin: roll(-4, 4),
    }),
  },
  {
    look: SPARKLE,
    count: 5,
    liteCount: 0,
    launch() {
      // A place on a ring flattened to 0.7 of its height and raised by 14. Straight up at reach 40
      // this gives y = -28 - 14 = -42.
      const [angle, reach] = [roll(0, TAU), roll(14, 40)];
      const place = { x: Math.cos(angle) * reach, y: Math.sin(angle) * reach * 0.7 - 14 };
      return { ...place, vy: -20, life: roll(0.4, 0.7), size: roll(12, 18) };
    },
  },
];

/**
 * The presents are drawn from loaded pictures, so this should run before the first pop is due.
 */
export function warmGifts(): void {
  for (let variant = 0; variant < GIFT_PICTURES; variant++) warmImage(giftAddress(variant));
}

export function startGiftPop(world: ParticleWorld, x: number, y: number): void {
  for (const { look, count, liteCount, launch } of GROUPS) {
    // The running number is the particle's variant and so picks its picture or colour. Seven
    // presents show pictures 1, 2, 3, 4, 1, 2, 3.
    for (let variant = 0; variant < (world.isLite ? liteCount : count); variant++) {
      const start = launch();
      // x and y come after the spread so that the place in the world replaces the one measured
      // from the knock-out; a launch without x starts at its middle.
      world.spawn(look, { ...start, variant, x: x + (start.x ?? 0), y: y + (start.y ?? 0) });
    }
  }
}

/**
 * Separate speeds for the two directions make the throw an ellipse, and `lift` adds upward speed.
 * Straight up with an upright speed of 200 and a lift of 120 gives vy = -320.
 */
export function thrown(angle: number, sideways: number, upright: number, lift = 0): Launch {
  return { vx: Math.cos(angle) * sideways, vy: Math.sin(angle) * upright - lift };
}

/**
 * Variants are wrapped and the files count from 1, so variant 5 gives picture 2.
 */
function giftAddress(variant: number): string {
  return assetUrl(`assets/icons/season2/fx-gift-${(variant % GIFT_PICTURES) + 1}.webp`);
}
