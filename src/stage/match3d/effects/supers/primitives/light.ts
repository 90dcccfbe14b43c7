// Primitives of light: the opening of every cast, shock rings, columns, rays and sigils.
import { clamp, TAU } from '../../../../../game/core/numbers';
import { colorMix } from '../../../../kit3d/geometry/colors';
import { reduceMotionOn } from '../../../../kit3d/switches';
import { anyAngle, between, plusMinus, withinDisc } from '../../chance';
import { kitSprites, WHITE } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import { type CastContext, HOT, MID } from '../types';

const WIDEST_FLASH = 190;
const DRAMA = [
  { streaks: 26, motes: 14 },
  { streaks: 34, motes: 20 },
  { streaks: 44, motes: 27 },
] as const;
const MOST_PILLARS = { low: 6, otherwise: 24 } as const;

/** One heading for each of `aims`, counted from the aim; without aims, `n` all round. */
export function headings(
  { v, a }: CastContext,
  n: number,
  aims: readonly number[],
  scatter: number,
): number[] {
  if (aims.length > 0) return aims.map((turn) => a + turn);
  const count = v.cnt(n);
  return Array.from({ length: count }, (_, index) => (index / count) * TAU + between(0, scatter));
}

/** Opens every cast and every burst of a zone. Its painted ring ends at the radius, so it shows what was hit. */
export function flash(c: CastContext, { R = c.R, spin = 1.4 } = {}): void {
  const { v, x, y, K } = c;
  const radius = Math.min(R, WIDEST_FLASH);
  const n = radius / v.sm;
  const { burst, ring, rune, mark } = kitSprites(K.id);
  const pale = colorMix(K.mid, WHITE, 0.6);
  v.ring(x, y, 10, 1.1 * radius, 0.5, K.mid, 0.9);
  v.ring(x, y, 6, 0.7 * radius, 0.35, K.hot, 0.8);
  v.sprite('circle_05', x, y, 1.2)
    .flat()
    .life(2.2)
    .size(1.1 * n, 1.7 * n)
    .tint(K.mid, K.dark)
    .alpha(0.5)
    .go();
  v.decal(K.decal, x, y, 0.5 * n, 8);
  v.sprite(mark, x, y, 1)
    .flat()
    .solid()
    .life(4)
    .size(1.1 * n, 1.15 * n)
    .alpha(0.6)
    .tumble()
    .go();
  v.sprite(rune, x, y, 2.8)
    .flat()
    .life(0.9)
    .size(1.3 * n, 1.6 * n)
    .tint(pale, K.mid)
    .alpha(0.8)
    .tumble()
    .spin(spin)
    .go();
  v.sprite(ring, x, y, 2.6)
    .flat()
    .life(0.55)
    .size(0.9 * n, 2.4 * n)
    .tint(WHITE, pale)
    .alpha(0.95)
    .tumble()
    .go();
  if (reduceMotionOn()) return;
  v.supers.pop(x, y, K.mid);
  v.sprite(burst, x, y, 46)
    .life(0.34)
    .size(0.7 * n, 1.7 * n)
    .tint(WHITE, pale)
    .tumble(1)
    .go();
  v.sprite('star_08', x, y, 60)
    .life(0.2)
    .size(0.6 * n, 1.5 * n)
    .tint(K.hot, K.mid)
    .tumble()
    .go();
  v.sprite('flare_01', x, y, 50)
    .life(0.3)
    .size(0.8 * n, 2.4 * n)
    .tint(K.hot, K.mid)
    .go();
}

/** The part of every cast that grows with the caster's stage. It is faint, or all supers would look alike. */
export function drama({ v, x, y, K, at }: CastContext, { stage = 0, reach = 1 } = {}): void {
  const level = clamp(Math.trunc(stage), 0, DRAMA.length - 1);
  const calm = reduceMotionOn();
  const streaks = calm ? 0 : v.cnt(DRAMA[level].streaks);
  for (let index = 0; index < streaks; index++) {
    const angle = (index / streaks) * TAU + plusMinus(0.1);
    v.sprite('trace_04', x, y, 26)
      .away(angle, 60)
      .life(between(0.18, 0.3))
      .size(between(8, 15), 4)
      .tint(K.mid, K.dark)
      .alpha(0.9)
      .toward(angle, between(400, 1150))
      .stretch(5)
      .drag(3.2)
      .go();
  }
  for (let pulse = 0; pulse < 2 + level; pulse++)
    at(0.09 * pulse, () =>
      v.ring(x, y, 20, 330 * reach * (1 - 0.18 * pulse), 0.3 + 0.04 * pulse, K.mid, 0.16 - 0.03 * pulse),
    );
  for (let left = v.cnt(DRAMA[level].motes); left > 0; left--)
    at(between(0.14, 0.39), () =>
      v
        .sprite('circle_05', x, y, between(12, 82))
        .away(anyAngle(), withinDisc(520 * reach))
        .life(between(1, 1.6))
        .size(12, 6)
        .tint(K.hot, K.mid)
        .alpha(0.85)
        .rise(between(18, 50))
        .drag(0.4)
        .go(),
    );
  for (let star = 0; star < level && !calm; star++)
    v.sprite(star === 0 ? 'star_04' : 'spark_02', x, y, 70)
      .life(0.35)
      .size(150 * reach, (340 + 60 * star) * reach)
      .tint(star === 0 ? K.hot : K.mid, K.mid)
      .alpha(0.8)
      .spin(star === 0 ? 2.2 : -2.2)
      .go();
}

export function glow({ v, x, y, K }: CastContext, { col = MID, i = 0.9 } = {}): void {
  v.supers.pop(x, y, K[col], i);
}

export function shock(
  { v, x, y, R, K, at }: CastContext,
  { n = 3, col = MID, gap = 0.12, r = 1.25 } = {},
): void {
  const reach = Math.min(R, WIDEST_FLASH) * r;
  at(0, () =>
    v
      .sprite('circle_02', x, y, 2)
      .flat()
      .life(0.45)
      .size(20, (2.1 * reach) / v.sm)
      .tint(K[col])
      .alpha(0.55)
      .go(),
  );
  for (let pulse = 0; pulse < n; pulse++)
    at(pulse * gap, () => v.ring(x, y, 8, reach * (1 - 0.15 * pulse), 0.55, K[col], 0.9 - 0.2 * pulse));
}

export function pillars(
  { v, x, y, R, K, at }: CastContext,
  {
    n = 9,
    ringR = 0.9,
    h = 240,
    rad = 26,
    col = MID,
    rot = 0,
    stagger = 0.028,
    life = 0.7,
    tex = 'flame_05' as SpriteName,
  } = {},
): void {
  const count = Math.min(n, v.qk < 0.6 ? MOST_PILLARS.low : MOST_PILLARS.otherwise);
  const burns = K.id === 'fire' || K.id === 'magma';
  for (let index = 0; index < count; index++) {
    const angle = (index / count) * TAU + between(0, 0.2) + rot;
    const footX = x + Math.cos(angle) * ringR * R;
    const footY = y + Math.sin(angle) * ringR * R;
    at(stagger * index, () => {
      v.pillar(footX, footY, h * between(0.85, 1.15), rad, life, K[col]);
      if (burns)
        v.sprite('fire_tongue', footX, footY, 0.2 * h)
          .life(0.9 * life)
          .size(0.22 * h, 0.38 * h)
          .tint(WHITE, K.mid)
          .turn(plusMinus(0.1))
          .rise(0.2 * h)
          .go();
      v.sprite('flare_01', footX, footY, 30)
        .life(0.3)
        .size(3.4 * rad, 1.2 * rad)
        .tint(K.hot, K[col])
        .go();
      for (let left = 2; left > 0; left--)
        v.sprite(tex, footX, footY, 20)
          .jitter(6)
          .life(0.5)
          .size(1.3 * rad, 0.5 * rad)
          .tint(K.hot, K.dark)
          .alpha(0.9)
          .rise(between(220, 360))
          .stretch(1.8)
          .drag(1.2)
          .go();
    });
  }
}

/** Streaks that race over the ground. */
export function rays(
  c: CastContext,
  {
    n = 12,
    len = 1.1 * c.R,
    w = 14,
    col = HOT,
    col1 = MID,
    aims = [] as readonly number[],
    start = 0.12 * c.R,
    tex = 'trace_04' as SpriteName,
    life = 0.45,
    add = true,
  } = {},
): void {
  const { v, x, y, K } = c;
  const length = (0.55 * len) / v.sm;
  for (const angle of headings(c, n, aims, 0.12))
    v.sprite(tex, x, y, 2)
      .flat()
      .solid(!add)
      .away(angle, start + 0.2 * len)
      .life(life)
      .size(1.6 * w, 0.8 * w)
      .tint(K[col], K[col1])
      .alpha(0.95)
      .toward(angle, 1.7 * len)
      .point(angle)
      .stretch(length / (1.6 * w))
      .drag(2.4)
      .go();
}

export function runes(
  { v, x, y, R, K }: CastContext,
  { r = 1.2, tex = 'magic_01' as SpriteName, life = 1, spin = 2.2 } = {},
): void {
  const size = r * R;
  v.sprite(tex, x, y, 3)
    .flat()
    .life(life)
    .size(0.8 * size, 1.1 * size)
    .tint(K.mid, K.acc)
    .alpha(0.9)
    .tumble()
    .spin(spin)
    .go();
  v.sprite('light_03', x, y, 3.5)
    .flat()
    .life(0.8 * life)
    .size(0.6 * size, 1.3 * size)
    .tint(K.hot, K.mid)
    .alpha(0.5)
    .spin(-0.7 * spin)
    .go();
}

export function hex({ v, x, y, R, K }: CastContext, { r = 1.5 } = {}): void {
  const size = r * R;
  v.sprite('window_04', x, y, 2)
    .flat()
    .life(1.4)
    .size(0.6 * size, 1.05 * size)
    .tint(K.hot, K.mid)
    .alpha(0.85)
    .turn(0.3)
    .go();
  v.sprite('window_04', x, y, 2.5)
    .flat()
    .life(1.1)
    .size(0.5 * size, 0.95 * size)
    .tint(K.mid)
    .alpha(0.5)
    .turn(0.8)
    .go();
}

export function dome({ v, x, y, R, K }: CastContext, { r = 0.9, col = MID } = {}): void {
  const size = r * R;
  v.sprite('circle_02', x, y, 36)
    .life(0.5)
    .size(size, 1.4 * size)
    .tint(K.hot, K[col])
    .alpha(0.55)
    .go();
  v.ring(x, y, 0.5 * size, 1.05 * size, 0.5, K[col], 0.9);
}

export function lance({ v, x, y, a, K }: CastContext, { len = 600, w = 30, col = MID } = {}): void {
  v.sprite('trace_01', x, y, 30)
    .flat()
    .away(a, len / 2)
    .life(0.5)
    .size(3 * w, w)
    .tint(K.hot, K[col])
    .point(a)
    .stretch(len / (3 * w * v.sm))
    .go();
  const count = v.cnt(10);
  for (let index = 0; index < count; index++)
    v.sprite('circle_05', x, y, 28)
      .away(a, (index / count) * len)
      .life(0.4 + 0.02 * index)
      .size(1.4 * w, 0.3 * w)
      .tint(K.hot, K[col])
      .alpha(0.7)
      .go();
}

/** A doorway of darkness that draws light in. */
export function rift(c: CastContext, { dur = 1.1, R = c.R, spin = 2.5 } = {}): void {
  const { v, x, y, K, at } = c;
  const size = R / v.sm;
  v.sprite('circle_05', x, y, 1.4)
    .flat()
    .life(dur)
    .size(1.4 * size, 2 * size)
    .tint(K.mid, K.dark)
    .alpha(0.55)
    .go();
  v.sprite('circle_05', x, y, 2)
    .flat()
    .solid()
    .life(dur)
    .size(size, 2.4 * size)
    .tint(0x050008)
    .alpha(0.95, 0.3)
    .go();
  v.sprite('sha_vortex', x, y, 2.5)
    .flat()
    .life(dur)
    .size(0.8 * size, 1.8 * size)
    .spin(2 * spin)
    .go();
  v.sprite('circle_03', x, y, 3)
    .flat()
    .life(dur)
    .size(0.7 * size, 2.1 * size)
    .tint(K.acc, K.mid)
    .spin(spin)
    .go();
  v.sprite('flare_01', x, y, 40)
    .life(0.5)
    .size(0.3 * size, 1.6 * size)
    .tint(K.hot, K.acc)
    .go();
  for (let left = v.cnt(16); left > 0; left--) {
    const angle = anyAngle();
    at(between(0, 0.8 * dur), () => {
      v.sprite('trace_04', x, y, 18)
        .away(angle, 1.2 * R)
        .life(0.6)
        .size(14, 2)
        .tint(K.hot, K.acc)
        .toward(angle, -1.8 * R)
        .stretch(6)
        .drag(0.4)
        .go();
      v.sprite('twirl_01', x, y, 10)
        .away(angle + 2, c.R)
        .life(0.45)
        .size(0.25 * R, 0.1 * R)
        .tint(K.hot, K.acc)
        .toward(angle + 4.2, 2.4 * c.R)
        .drag(1.4)
        .tumble(6)
        .go();
    });
  }
}
