// Small drawings that several effects share. All ask the frame's budget, so a busy frame thins them first.
import { clamp01, TAU } from '../../../game/core/numbers';
import type { Point } from '../../../game/sim';
import { anyAngle, between, plusMinus } from './chance';
import { clearColor, type FxPalette } from './kits';
import type { VfxSystem } from './vfx-system';

/** What a drawing for every frame stands on. A shot is one, so nothing is made anew for it. */
interface Footing {
  readonly vfx: VfxSystem;
  readonly x: number;
  readonly y: number;
  /**
   * The core and the sparks sit at this height, the rings at 0.2 of it plus 2: at 40 they lie at
   * 10.
   */
  readonly height: number;
  readonly clock: number;
}

interface MarkRing {
  /**
   * The two rings lie 1.5 and 1.6 above this, so they do not share one plane.
   */
  height: number;
  size: number;
  life: number;
}

interface Shatter {
  x: number;
  y: number;
  z: number;
  heading: number;
  size: number;
  /** The angle over which the shards fly, all round unless given. */
  spread?: number;
}

/** Eases up to 1 at `peak` and down to 0 at 1. */
function riseFall(progress: number, peak = 0.5): number {
  const share = clamp01(progress);
  // With peak 0.7, progress 0.35 and 0.85 are both halfway to an end and give 1 - 0.5² = 0.75. The
  // peak must stay below 1, or progress 1 divides zero by zero.
  return 1 - (1 - (share < peak ? share / peak : (1 - share) / (1 - peak))) ** 2;
}

export function starGlint(
  vfx: VfxSystem,
  { x, y }: Point,
  z: number,
  size: number,
  { hot, accent }: FxPalette,
  turn = 0,
): void {
  if (vfx.emitter.one())
    vfx
      .sprite('star_04', x, y, z)
      .life(0.16)
      .size(1.6 * size, 0.5 * size)
      .tint(hot, accent)
      .turn(turn)
      .go();
  // The tier is asked first, so a tier without secondary particles spends no budget on the flare.
  if (vfx.emitter.secondary && vfx.emitter.one())
    vfx
      .sprite('flare_01', x, y, z)
      .life(0.12)
      .size(2.4 * size, size)
      .tint(accent)
      .alpha(0.5)
      .go();
}

export function markRing(
  vfx: VfxSystem,
  { x, y }: Point,
  { height, size, life }: MarkRing,
  { hot, mid }: FxPalette,
): void {
  if (vfx.emitter.one())
    vfx
      .sprite('circle_03', x, y, height + 1.5)
      .flat()
      .life(life)
      .size(0.3 * size, 2.6 * size)
      .tint(hot, mid)
      .alpha(0.8)
      .go();
  if (vfx.emitter.secondary && vfx.emitter.one())
    vfx
      .sprite('shock_ring', x, y, height + 1.6)
      .flat()
      .life(1.3 * life)
      .size(0.2 * size, 1.9 * size)
      .tint(mid)
      .alpha(0.5)
      .go();
}

/** For every frame: it hangs at the height of its radius. */
export function pulseRing(
  vfx: VfxSystem,
  at: Point,
  radius: number,
  palette: FxPalette,
  clock: number,
  strength = 0,
): void {
  const { x, y } = at;
  // At strength 0 the factor swings between 0.82 and 1.18; at strength 1 it beats faster, between
  // 1.22 and 1.58.
  const pulse = 1 + 0.18 * Math.sin(clock * (8 + 14 * strength)) + 0.4 * strength;
  // No life is set, so the sprite keeps the one frame that the brush gives it and must be drawn
  // again in the next.
  if (vfx.emitter.one())
    vfx
      .sprite('circle_03', x, y, radius)
      .size(1.5 * radius * pulse)
      .tint(palette.accent)
      .alpha(0.8)
      .go();
  if (vfx.emitter.one())
    vfx
      .sprite('circle_05', x, y, radius)
      .away(4 * clock, 0.5 * radius)
      .size(0.5 * radius)
      .tint(palette.hot)
      .go();
  if (strength > 0.8 && vfx.emitter.secondary) starGlint(vfx, at, 1.5 * radius, 0.6 * radius, palette, clock);
}

/**
 * Shards leave within half the spread on either side of the heading. With the default full turn
 * the heading makes no difference.
 */
export function frostShatter(
  vfx: VfxSystem,
  { x, y, z, heading, size, spread = TAU }: Shatter,
  { mid, dark, accent }: FxPalette,
): void {
  if (vfx.emitter.one())
    vfx
      .sprite('scorch_03', x, y, 1)
      .flat()
      .solid()
      .life(0.5)
      .size(0.6 * size, 2.2 * size)
      .tint(accent, mid)
      .alpha(0.5)
      .tumble()
      .go();
  // The grant is charged at once, so ask once and draw all of it. Of 5 shards the high tier gives
  // 5, medium 3 and low 2, while the budget lasts. Alpha stays at 1 to the end, which rules out
  // both fading and breaking up: the shards vanish by shrinking.
  for (let left = vfx.emitter.grant(5); left > 0; left--)
    vfx
      .sprite('star_06', x, y, z)
      .life(between(0.35, 0.55))
      .solid()
      .size(size, 0.15 * size)
      .tint(clearColor(mid), clearColor(dark))
      .alpha(1, 1)
      .toward(heading + plusMinus(spread / 2), between(150, 410))
      .rise(between(50, 130), 300)
      .stretch(1.3)
      .drag(2.2)
      .go();
  for (let left = vfx.emitter.secondary ? vfx.emitter.grant(3) : 0; left > 0; left--)
    vfx
      .sprite('ice_sparkle', x, y, z + between(0, 0.5 * size))
      .jitter(0.6 * size)
      .life(0.5)
      .size(0.5 * size, 0.1 * size)
      .tint(accent)
      .tumble(3)
      .go();
}

/** For every frame: a dark core, rings that close on it, and sparks that spiral in. */
export function voidOrb(
  { vfx, x, y, height, clock }: Footing,
  radius: number,
  { hot, mid, dark }: FxPalette,
): void {
  if (vfx.emitter.one())
    vfx
      .sprite('circle_05', x, y, height)
      .solid()
      .size(0.5 * radius)
      .tint(dark)
      .alpha(0.9)
      .go();
  // A refused ring ends the loop, so the second is not asked for.
  for (let ring = 0; ring < 2 && vfx.emitter.one(); ring++) {
    // The rings run half a cycle apart. At clock 1 the phases are 0.4 and 0.9, and the sizes 1.64
    // and 0.69 radii. The alpha is 0 at both ends of the cycle, which hides the jump from the
    // smallest size back to the largest.
    const phase = (1.4 * clock + 0.5 * ring) % 1;
    vfx
      .sprite('circle_01', x, y, 0.2 * height + 2)
      .flat()
      .size(radius * (2.4 - 1.9 * phase))
      .tint(mid)
      .alpha(0.7 * riseFall(phase, 0.7))
      .go();
  }
  for (let left = vfx.emitter.secondary ? vfx.emitter.grant(1) : 0; left > 0; left--) {
    // Start and flight share this angle. The negative speed sends the spark back inward, and the
    // extra 0.6 turns it aside, so it passes the centre instead of crossing it. In its 0.3 seconds
    // it covers about 1.3 of the 2.2 radii.
    const angle = anyAngle();
    vfx
      .sprite('spark_05', x, y, height)
      .away(angle, 2.2 * radius)
      .life(0.3)
      .size(0.3 * radius, 0.05 * radius)
      .tint(hot, mid)
      .toward(angle + 0.6, -4.84 * radius)
      .drag(0.8)
      .go();
  }
}
