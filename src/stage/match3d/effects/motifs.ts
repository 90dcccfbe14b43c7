// Small drawings that several effects share. All ask the frame's budget, so a busy frame thins them first.
import { clamp01, TAU } from '../../../game/core/numbers';
import { anyAngle, between, plusMinus } from './chance';
import type { FxPalette } from './kits';
import type { VfxSystem } from './vfx-system';

/** Eases up to 1 at `peak` and down to 0 at 1. */
export function riseFall(progress: number, peak = 0.5): number {
  const share = clamp01(progress);
  return 1 - (1 - (share < peak ? share / peak : (1 - share) / (1 - peak))) ** 2;
}

export function starGlint(
  v: VfxSystem,
  x: number,
  y: number,
  z: number,
  size: number,
  { hot, acc }: FxPalette,
  turn = 0,
): void {
  if (v.fx.one())
    v.sprite('star_04', x, y, z)
      .life(0.16)
      .size(1.6 * size, 0.5 * size)
      .tint(hot, acc)
      .turn(turn)
      .go();
  if (v.fx.sec && v.fx.one())
    v.sprite('flare_01', x, y, z)
      .life(0.12)
      .size(2.4 * size, size)
      .tint(acc)
      .alpha(0.5)
      .go();
}

export function markRing(
  v: VfxSystem,
  x: number,
  y: number,
  z: number,
  size: number,
  life: number,
  { hot, mid }: FxPalette,
): void {
  if (v.fx.one())
    v.sprite('circle_03', x, y, z + 1.5)
      .flat()
      .life(life)
      .size(0.3 * size, 2.6 * size)
      .tint(hot, mid)
      .alpha(0.8)
      .go();
  if (v.fx.sec && v.fx.one())
    v.sprite('shock_ring', x, y, z + 1.6)
      .flat()
      .life(1.3 * life)
      .size(0.2 * size, 1.9 * size)
      .tint(mid)
      .alpha(0.5)
      .go();
}

/** For every frame. */
export function pulseRing(
  v: VfxSystem,
  x: number,
  y: number,
  z: number,
  r: number,
  palette: FxPalette,
  t: number,
  strength = 0,
): void {
  const pulse = 1 + 0.18 * Math.sin(t * (8 + 14 * strength)) + 0.4 * strength;
  if (v.fx.one())
    v.sprite('circle_03', x, y, z)
      .size(1.5 * r * pulse)
      .tint(palette.acc)
      .alpha(0.8)
      .go();
  if (v.fx.one())
    v.sprite('circle_05', x, y, z)
      .away(4 * t, 0.5 * r)
      .size(0.5 * r)
      .tint(palette.hot)
      .go();
  if (strength > 0.8 && v.fx.sec) starGlint(v, x, y, z + 0.5 * r, 0.6 * r, palette, t);
}

export function frostShatter(
  v: VfxSystem,
  x: number,
  y: number,
  z: number,
  heading: number,
  size: number,
  { hot, mid, acc }: FxPalette,
  spread = TAU,
): void {
  if (v.fx.one())
    v.sprite('scorch_03', x, y, 1)
      .flat()
      .solid()
      .life(0.5)
      .size(0.6 * size, 2.2 * size)
      .tint(acc, mid)
      .alpha(0.5)
      .tumble()
      .go();
  for (let left = v.fx.n(8); left > 0; left--)
    v.sprite('star_06', x, y, z)
      .life(between(0.35, 0.55))
      .size(0.7 * size, 0.25 * size)
      .tint(hot, mid)
      .toward(heading + plusMinus(spread / 2), between(150, 410))
      .rise(between(50, 130), 300)
      .stretch(2.4)
      .drag(2.2)
      .go();
  for (let left = v.fx.sec ? v.fx.n(3) : 0; left > 0; left--)
    v.sprite('ice_sparkle', x, y, z + between(0, 0.5 * size))
      .jitter(0.6 * size)
      .life(0.5)
      .size(0.5 * size, 0.1 * size)
      .tint(acc)
      .tumble(3)
      .go();
}

/** For every frame: a dark core, rings that close on it, and sparks that spiral in. */
export function voidOrb(
  v: VfxSystem,
  x: number,
  y: number,
  z: number,
  r: number,
  { hot, mid, dark, acc }: FxPalette,
  t: number,
): void {
  if (v.fx.one())
    v.sprite('circle_05', x, y, z)
      .solid()
      .size(0.5 * r)
      .tint(dark)
      .alpha(0.9)
      .go();
  for (let ring = 0; ring < 2 && v.fx.one(); ring++) {
    const phase = (1.4 * t + 0.5 * ring) % 1;
    v.sprite('circle_01', x, y, 0.2 * z + 2)
      .flat()
      .size(r * (2.4 - 1.9 * phase))
      .tint(acc)
      .alpha(0.7 * riseFall(phase, 0.7))
      .go();
  }
  for (let left = v.fx.sec ? v.fx.n(1) : 0; left > 0; left--) {
    const angle = anyAngle();
    v.sprite('spark_05', x, y, z)
      .away(angle, 2.2 * r)
      .life(0.3)
      .size(0.3 * r, 0.05 * r)
      .tint(hot, mid)
      .toward(angle + 0.6, -4.84 * r)
      .drag(0.8)
      .go();
  }
}

/** For every frame: a stain that smokes. */
export function groundPool(
  v: VfxSystem,
  x: number,
  y: number,
  r: number,
  { mid, acc }: FxPalette,
  t: number,
): void {
  if (v.fx.one())
    v.sprite('circle_05', x, y, 1.2)
      .flat()
      .solid()
      .size(2 * r)
      .tint(mid)
      .alpha(0.5 + 0.1 * Math.sin(3 * t))
      .go();
  if (v.fx.n(1) > 0)
    v.sprite('smoke_05', x, y, 4)
      .solid()
      .away(anyAngle(), between(0, 0.9 * r))
      .life(between(0.6, 0.9))
      .size(0.5 * r, 1.1 * r)
      .tint(acc, mid)
      .alpha(0.12)
      .rise(between(40, 90))
      .go();
}

/** For every frame. */
export function floorVortex(
  v: VfxSystem,
  x: number,
  y: number,
  r: number,
  { hot, mid, acc }: FxPalette,
  t: number,
): void {
  if (v.fx.one())
    v.sprite('twirl_01', x, y, 2)
      .flat()
      .size(2.6 * r)
      .tint(acc)
      .alpha(0.5)
      .turn(3 * t)
      .go();
  for (let left = v.fx.n(2); left > 0; left--) {
    const angle = anyAngle();
    const distance = r * between(1.4, 2.2);
    v.sprite('spark_05', x, y, 6)
      .away(angle, distance)
      .life(0.35)
      .size(0.3 * r, 0.06 * r)
      .tint(hot, mid)
      .toward(angle, -2.2 * distance)
      .toward(angle + Math.PI / 2, 2 * distance)
      .drag(0.6)
      .go();
  }
}
