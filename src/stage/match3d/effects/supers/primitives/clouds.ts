// Primitives that fill an area: smoke, embers, whirls, spouts, and what falls from the sky.
import { lerp, TAU } from '../../../../../game/core/numbers';
import { anyAngle, between, plusMinus, withinDisc } from '../../chance';
import { kitSprites } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import { type CastContext, DARK, HOT, MID, SMOKE } from '../types';

const WHIRL_FRAME = 0.045;
const STAR = { speed: 2200, slant: 90 } as const;
const RAINDROP = { height: 520, speed: 1500, fallsFor: 0.34 } as const;

export function smoke(
  { v, x, y, R, K, at }: CastContext,
  { n = 8, col = SMOKE, ring = false, d0 = 0, size = 80, a = 0.45 } = {},
): void {
  const count = v.cnt(n);
  for (let index = 0; index < count; index++) {
    const angle = ring ? (index / count) * TAU : anyAngle();
    const distance = ring ? 0.35 * R : withinDisc(0.7 * R);
    at(d0 + between(0, 0.15), () =>
      v
        .sprite('smoke_05', x, y, 10)
        .solid()
        .away(angle, distance)
        .life(between(0.8, 1.3))
        .size(0.5 * size, 1.1 * size)
        .tint(K[col])
        .alpha(a)
        .toward(angle, ring ? 250 : 40)
        .rise(between(20, 70))
        .drag(1.8)
        .tumble(1)
        .go(),
    );
  }
}

export function embers(
  { v, x, y, R, K, at }: CastContext,
  { n = 24, h = 120, col = HOT, col1 = MID, spread = 0.8, over = 0.5, life = 1 } = {},
): void {
  for (let left = v.cnt(n); left > 0; left--)
    at(between(0, over), () =>
      v
        .sprite('spark_05', x, y, 10)
        .away(anyAngle(), withinDisc(spread * R))
        .life(between(0.7, 1.4) * life)
        .size(between(12, 20), 2)
        .tint(K[col], K[col1])
        .drift(20)
        .rise(between(0.4, 1.1) * h)
        .drag(0.4)
        .tumble()
        .go(),
    );
}

export function sparkles(
  { v, x, y, R, K, at }: CastContext,
  { n = 20, col = HOT, col1 = MID, spread = 0.9, over = 0.4, h = 90, tex = 'star_04' as SpriteName } = {},
): void {
  for (let left = v.cnt(n); left > 0; left--)
    at(between(0, over), () =>
      v
        .sprite(tex, x, y, between(8, h))
        .away(anyAngle(), withinDisc(spread * R))
        .life(between(0.6, 1.2))
        .size(between(18, 32), 3)
        .tint(K[col], K[col1])
        .drift(15)
        .rise(between(20, 90))
        .tumble(3)
        .go(),
    );
}

export function ashfall({ v, x, y, R, K, at }: CastContext, { n = 20, area = 1 } = {}): void {
  for (let left = v.cnt(n); left > 0; left--)
    at(between(0, 0.8), () =>
      v
        .sprite('circle_05', x, y, between(120, 260))
        .solid()
        .away(anyAngle(), withinDisc(area * R))
        .life(1.3)
        .size(between(8, 14), 5)
        .tint(K.hot, K.mid)
        .alpha(0.9)
        .drift(20)
        .rise(-between(30, 70))
        .drag(0.6)
        .go(),
    );
}

/** A spiral with `n` arms, drawn over `dur` seconds from `r0` to `r1` of the reach. */
export function whirl(
  { v, x, y, R, K, at }: CastContext,
  {
    dur = 0.8,
    n = 3,
    col = MID,
    col1 = DARK,
    r0 = 0.2,
    r1 = 0.95,
    rev = 2.2,
    inward = false,
    up = 40,
    size = 34,
    a = 0.8,
    tex = 'smoke_05' as SpriteName,
    add = true,
  } = {},
): void {
  const frames = Math.max(4, Math.round(dur / WHIRL_FRAME));
  const arms = v.cnt(n);
  const drawArms = (share: number) => {
    const radius = lerp(r0, r1, inward ? 1 - share : share) * R;
    for (let arm = 0; arm < arms; arm++) {
      const angle = (rev * share + arm / arms) * TAU;
      v.sprite(tex, x, y, 8 + between(0, up))
        .solid(!add)
        .away(angle, radius)
        .life(between(0.35, 0.6))
        .size(size, 1.6 * size)
        .tint(K[col], K[col1])
        .alpha(a)
        .toward(angle + Math.PI / 2, 2.2 * radius)
        .toward(angle, inward ? -90 : 30)
        .rise(between(20, 90))
        .drag(1.4)
        .tumble(6)
        .go();
    }
  };
  for (let frame = 0; frame < frames; frame++) at((frame / frames) * dur, () => drawArms(frame / frames));
}

/** Spouts over the area, or along the aim within the half-angle `cone`. */
export function geyser(
  c: CastContext,
  {
    n = 6,
    col = HOT,
    col1 = MID,
    spread = 0.8,
    h = 420,
    cone = 0,
    stagger = 0.05,
    w = 22,
    tex = 'trace_04' as SpriteName,
    smoke = 0.3,
  } = {},
): void {
  const { v, R, K, at } = c;
  const count = v.cnt(n);
  for (let spout = 0; spout < count; spout++) {
    const angle = cone ? c.a + plusMinus(cone) : anyAngle();
    const distance = cone ? lerp(60, R, (spout + 0.5) / count) : withinDisc(spread * R);
    const x = c.x + Math.cos(angle) * distance;
    const y = c.y + Math.sin(angle) * distance;
    at(stagger * spout, () => {
      v.sprite('circle_03', x, y, 2).flat().life(0.35).size(20, 70).tint(K[col1]).alpha(0.8).go();
      for (let left = v.cnt(6); left > 0; left--)
        v.sprite(tex, x, y, 6)
          .jitter(8)
          .life(between(0.5, 0.8))
          .size(w, 0.5 * w)
          .tint(K[col], K[col1])
          .alpha(0.95)
          .drift(35)
          .rise(between(0.55, 1) * h, 520)
          .stretch(3)
          .drag(0.5)
          .go();
      v.sprite('smoke_05', x, y, 0.25 * h)
        .solid()
        .life(0.7)
        .size(30, 66)
        .tint(K.smoke)
        .alpha(smoke)
        .rise(60)
        .tumble()
        .go();
    });
  }
}

export function pool(c: CastContext, { R = c.R, life = 2.5, glow = 0.5 } = {}): void {
  const { v, x, y, K } = c;
  const size = R / v.sm;
  v.sprite('scorch_03', x, y, 1)
    .flat()
    .solid()
    .life(life)
    .size(2 * size, 2.4 * size)
    .tint(K.dark)
    .alpha(0.75)
    .tumble()
    .go();
  v.sprite('circle_05', x, y, 1.3)
    .flat()
    .life(life)
    .size(1.5 * size, 1.9 * size)
    .tint(K.mid, K.dark)
    .alpha(glow)
    .go();
  v.sprite(kitSprites(K.id).mark, x, y, 1.6)
    .flat()
    .solid()
    .life(life)
    .size(1.7 * size, 1.75 * size)
    .alpha(0.85)
    .tumble()
    .go();
}

export function starfall(
  c: CastContext,
  { n = 8, area = 1, h = 900, dur = 0.8, w = 26, col = HOT } = {},
): void {
  const { v, R, K, at } = c;
  const count = v.cnt(n);
  const fallsFor = h / STAR.speed;
  for (let star = 0; star < count; star++) {
    const angle = anyAngle();
    const distance = withinDisc(area * R);
    const x = c.x + Math.cos(angle) * distance;
    const y = c.y + Math.sin(angle) * distance;
    const leaves = (star / count) * dur;
    at(leaves, () =>
      v
        .sprite('trace_04', x + STAR.slant, y, h)
        .life(fallsFor)
        .size(w)
        .tint(K[col], K.mid)
        .alpha(1, 1)
        .move(-STAR.slant / fallsFor, 0)
        .rise(-STAR.speed)
        .stretch(5)
        .go(),
    );
    at(leaves + fallsFor, () => {
      v.sprite('flare_01', x, y, 12).life(0.3).size(90, 34).tint(K.hot, K.mid).go();
      v.sprite('circle_03', x, y, 1.5).flat().life(0.35).size(10, 80).tint(K.mid).alpha(0.9).go();
      for (let left = v.cnt(4); left > 0; left--)
        v.sprite('star_04', x, y, 8)
          .life(0.4)
          .size(12, 3)
          .tint(K.hot, K.mid)
          .outward(200)
          .rise(between(80, 200), 500)
          .drag(2)
          .go();
    });
  }
}

export function rain(
  { v, x, y, a, R, K, at }: CastContext,
  { dur = 1, n = 40, area = 1, ahead = 0 } = {},
): void {
  for (let left = v.cnt(n); left > 0; left--) {
    const angle = anyAngle();
    const distance = withinDisc(area * R);
    const leaves = between(0, dur);
    at(leaves, () =>
      v
        .sprite('trace_04', x, y, RAINDROP.height)
        .away(a, ahead)
        .away(angle, distance)
        .life(RAINDROP.fallsFor)
        .size(9)
        .tint(K.hot, K.mid)
        .alpha(0.9, 0.9)
        .rise(-RAINDROP.speed)
        .stretch(6)
        .go(),
    );
    at(leaves + RAINDROP.fallsFor, () =>
      v
        .sprite('circle_01', x, y, 1.5)
        .flat()
        .away(a, ahead)
        .away(angle, distance)
        .life(0.3)
        .size(6, 36)
        .tint(K.hot)
        .alpha(0.8)
        .go(),
    );
  }
}
