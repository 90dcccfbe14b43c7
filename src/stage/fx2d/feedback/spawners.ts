// Texts, flashes and sparks for one shot, hit or spell.
import { t } from '../../../game/core/texts';
import { anyDirection, flying, lasting, scatter, within } from './scatter';
import { tintedSprite } from './sprites';
import type { VfxState } from './types';

const GOLD = '#ffd479';
const WHITE = '#fff';
const CALLOUT_LIFT = 40;
/**
 * `apart` is the angle between neighbouring streaks, in radians.
 */
const STREAKS = { apart: 0.48, speed: 165, length: 14, seconds: 0.1 };

/**
 * drawFloats reads the number back out of this text to choose size and colour, so nothing but the
 * sign and the amount may stand in it.
 */
export function hitText(state: VfxState, x: number, y: number, amount: number, isCritical = false): void {
  state.floats.push({
    x,
    y,
    txt: `-${amount}`,
    col: isCritical ? GOLD : '#ff6d7c',
    big: isCritical,
    ...lasting(0.8),
  });
}

export function muzzleFlash(
  state: VfxState,
  x: number,
  y: number,
  a?: number,
  col = GOLD,
  shape?: string,
): void {
  // An angle left out must stay undefined, since drawMuzzle then keeps the flash on its point.
  state.muzzles.push({ x, y, a, col, shape, ...lasting(0.09) });
}

export function hitSparks(
  state: VfxState,
  x: number,
  y: number,
  col = WHITE,
  angle = anyDirection(),
  scale = 1,
): void {
  // A scale of 0.5 asks for 3 sparks, and low quality makes 2 of them.
  scatter(state.parts, Math.round(6 * scale), () => {
    return {
      x,
      y,
      col,
      r: within([3, 5.4]) * scale,
      ...flying(within([80, 200]) * scale * 1.1),
      ...lasting(0.25),
    };
  });
  // Small hits get three streaks; undefined lets the default of five apply.
  sparkBurst(state, x, y, angle, col, scale < 1 ? 3 : undefined);
  const img = tintedSprite('star_02', col);
  // Added only when the sprite is there, and directly, so low quality does not drop it.
  if (img)
    state.parts.push({ x, y, vx: 0, vy: 0, col, r: 17 * scale, img, imgSize: 36 * scale, ...lasting(0.22) });
}

export function sparkBurst(
  state: VfxState,
  x: number,
  y: number,
  angle: number,
  col = WHITE,
  wanted = 5,
): void {
  scatter(state.parts, wanted, (index, count) => {
    // Spreads the streaks evenly around the angle: five stand at -0.96, -0.48, 0, 0.48 and 0.96.
    // It uses the count after thinning, so the fan stays centred at low quality.
    const flight = flying(STREAKS.speed, angle + (index - (count - 1) / 2) * STREAKS.apart);
    return { x, y, col, r: 0, spark: true, sparkLen: STREAKS.length, ...flight, ...lasting(STREAKS.seconds) };
  });
}

export function koRing(state: VfxState, x: number, y: number, col = WHITE, r = 30): void {
  // One ring, pushed past `scatter`, so low quality keeps it. It stands still and grows only in
  // its painter.
  state.parts.push({ x, y, vx: 0, vy: 0, col, r, koPop: true, ...lasting(0.045) });
}

export function superText(state: VfxState, x: number, y: number, label?: string, colour?: string): void {
  // An empty label counts as none. Without a colour the text is gold and has no tag, as `tagCol`
  // stays undefined.
  const txt = label ? `${label}!` : t('render.fx.super');
  state.floats.push({
    x,
    y: y - CALLOUT_LIFT,
    txt,
    col: colour ?? GOLD,
    tagCol: colour,
    big: true,
    ...lasting(1.15),
  });
}

interface MagicBurst {
  label?: string;
  col?: string;
  attackerCol?: string;
  /** Without the floating word. */
  isSilent?: boolean;
}

export function magicBurst(
  state: VfxState,
  x: number,
  y: number,
  { label, col = '#e879f9', attackerCol, isSilent = false }: MagicBurst = {},
): void {
  // Starts with no radius and grows towards `maxR` as the state is ticked.
  state.magicBursts.push({ x, y, col, attackerCol, r: 0, maxR: 120, ...lasting(0.35) });
  scatter(state.parts, 12, () => {
    const { vx, vy } = flying(within([60, 160]));
    // The 60 taken off `vy` drives the cloud upwards, as y grows downwards on a canvas.
    return { x, y, vx, vy: vy - 60, col, r: within([4, 7]), ...lasting(0.65) };
  });
  // Silence spares only the word; the ring and the particles are already in the state.
  if (isSilent) return;
  const txt = label || t('render.fx.magic');
  state.floats.push({
    x,
    y: y - CALLOUT_LIFT,
    txt,
    col: attackerCol ?? col,
    tagCol: attackerCol,
    big: true,
    ...lasting(1),
  });
}

export function immuneText(state: VfxState, x: number, y: number): void {
  state.floats.push({ x, y, txt: t('render.fx.blocked'), col: '#a5f3fc', ...lasting(0.7) });
}
