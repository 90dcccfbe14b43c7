// Primitives with a direction: sprays, waves, the path of a dash, wings and blades.
import { lerp, TAU } from '../../../../../game/core/numbers';
import { between, plusMinus } from '../../chance';
import { kitSprites, WHITE } from '../../kits';
import type { SpriteName } from '../../particles/sprites';
import { ACC, type CastContext, DARK, HOT, MID } from '../types';

const SIDES = [-1, 1] as const;
const ACROSS = Math.PI / 2;

export function spray(
  { v, x, y, a: aim, K }: CastContext,
  {
    n = 30,
    spread = 0.55,
    col = HOT,
    col1 = MID,
    add = true,
    speed = [380, 760] as readonly [number, number],
    up = 50,
    life = 1,
    size = 30,
    size1 = 100,
    a = 0.8,
    tex = 'smoke_05' as SpriteName,
    drag = 1.6,
  } = {},
): void {
  for (let left = v.cnt(n); left > 0; left--)
    v.sprite(tex, x, y, 30)
      .solid(!add)
      .away(aim, 30)
      .life(between(0.4, 0.8) * life)
      .size(size * between(0.7, 1), size1 * between(0.6, 0.9))
      .tint(K[col], K[col1])
      .alpha(a)
      .toward(aim + plusMinus(spread), between(...speed))
      .rise(between(0, up))
      .drag(drag)
      .tumble(3)
      .go();
}

/** A wave that breaks along the aim. */
export function crest({ v, x, y, a, K, at }: CastContext, { n = 16, w = 220, speed = 420 } = {}): void {
  const count = v.cnt(n);
  const breaker = () => {
    for (let column = 0; column < count; column++) {
      const across = count === 1 ? 0 : (column / (count - 1) - 0.5) * w;
      const lag = (0.6 * Math.abs(across)) / w;
      v.sprite('smoke_05', x, y, 16)
        .solid()
        .away(a, 44)
        .away(a + ACROSS, across)
        .life(0.7)
        .size(30, 60)
        .tint(K.hot, K.mid)
        .alpha(0.7)
        .toward(a, speed * (1 - lag))
        .toward(a + ACROSS, 0.6 * across)
        .rise(between(40, 120))
        .drag(1.6)
        .tumble()
        .go();
      v.sprite('trace_04', x, y, 30)
        .away(a, 44)
        .away(a + ACROSS, across)
        .life(0.45)
        .size(14, 6)
        .tint(K.hot, K.mid)
        .toward(a, 1.1 * speed)
        .rise(between(180, 330), 500)
        .stretch(3)
        .drag(2)
        .go();
    }
  };
  breaker();
  at(0.12, breaker);
  for (const delay of [0, 0.1, 0.2])
    at(delay, () =>
      v
        .sprite('water_crest', x, y, 0.2 * w)
        .away(a, 40)
        .life(0.75)
        .size(0.4 * w, 0.65 * w)
        .tint(WHITE, K.mid)
        .alpha(0.95)
        .toward(a, 0.8 * speed)
        .spin(5)
        .drag(1.1)
        .go(),
    );
}

/** From where the caster wound up to where it is now, whatever the step's anchor. */
export function trail(
  { v, fx, fy, cx, cy, K }: CastContext,
  { w = 40, n = 12, col = MID, life = 0.55, twin = false } = {},
): void {
  const length = Math.hypot(cx - fx, cy - fy) / v.sm;
  const heading = Math.atan2(cy - fy, cx - fx);
  const path = (z: number) =>
    v
      .sprite('trace_04', (fx + cx) / 2, (fy + cy) / 2, z)
      .flat()
      .point(heading);
  path(3)
    .life(1.3 * life)
    .size(2.4 * w, 2 * w)
    .tint(K[col], K.dark)
    .alpha(0.6)
    .stretch(length / (2.4 * w))
    .go();
  path(3)
    .life(life)
    .size(w, 0.8 * w)
    .tint(K.hot, K[col])
    .alpha(0.95)
    .stretch(length / w)
    .go();
  const count = v.cnt(n);
  for (let index = 0; index <= count; index++) {
    const share = index / count;
    const weave = twin ? Math.sin(9 * share) * 0.9 * w : 0;
    const onStrand = (sprite: SpriteName, z: number, side = 1) =>
      v.sprite(sprite, lerp(fx, cx, share), lerp(fy, cy, share), z).away(heading + ACROSS, side * weave);
    for (const side of twin ? SIDES : [1])
      onStrand('circle_05', 28, side)
        .life(0.35 + 0.25 * share)
        .size(1.3 * w, 0.3 * w)
        .tint(K.hot, K[col])
        .alpha(0.65)
        .go();
    if (index % 2 === 0)
      onStrand('spark_05', 20)
        .life(0.5)
        .size(11, 3)
        .tint(K.hot, K[col])
        .drift(40)
        .rise(between(40, 120))
        .drag(1)
        .tumble()
        .go();
    if (index % 3 === 1)
      onStrand(kitSprites(K.id).burst, 30)
        .life(0.4 + 0.2 * share)
        .size(0.8 * w, 1.5 * w)
        .tint(WHITE, K[col])
        .alpha(0.85)
        .tumble(2)
        .go();
  }
}

/** Each wing is a fan of long feathers that opens sideways. */
export function wings(
  { v, x, y, a, R, K }: CastContext,
  { span = 1, col = MID, feather = 'flame_05' as SpriteName } = {},
): void {
  const reach = span * R;
  for (const side of SIDES) {
    for (let quill = 0; quill < 5; quill++) {
      const heading = a + side * (2.5 - 0.3 * quill);
      const length = reach * (0.55 + 0.13 * quill);
      v.sprite(feather, x, y, 50)
        .away(heading, 0.45 * length)
        .life(0.7)
        .size(0.2 * length, 0.36 * length)
        .tint(K[col], K.dark)
        .toward(heading, 1.6 * length)
        .stretch(2.4)
        .drag(4)
        .go();
    }
    for (let left = v.cnt(8); left > 0; left--)
      v.sprite(feather, x, y, 60)
        .life(0.6)
        .size(20, 6)
        .tint(K.hot, K[col])
        .toward(a + side * (ACROSS + plusMinus(0.5)), between(220, 420))
        .rise(between(0, 80))
        .stretch(2)
        .drag(1.8)
        .go();
  }
}

export function quills(
  c: CastContext,
  {
    n = 14,
    len = 1.2 * c.R,
    col = DARK,
    tip = ACC,
    aims = [] as readonly number[],
    tex = 'trace_06' as SpriteName,
    w = 15,
    add = false,
  } = {},
): void {
  const { v, x, y, a, K } = c;
  const count = v.cnt(n);
  for (let quill = 0; quill < count; quill++) {
    const heading =
      aims.length > 0
        ? a + aims[quill % aims.length] + plusMinus(0.15)
        : (quill / count) * TAU + between(0, 0.2);
    v.sprite(tex, x, y, 28)
      .solid(!add)
      .life(0.5)
      .size(1.5 * w, w)
      .tint(K[tip], K[col])
      .toward(heading, len * between(1.6, 2.4))
      .rise(between(0, 40))
      .stretch(3)
      .drag(2.3)
      .go();
  }
}

export function petals(
  { v, x, y, a, K, at }: CastContext,
  { n = 30, col = MID, col1 = ACC, spread = Math.PI, size = 22, tex = 'slash_01' as SpriteName } = {},
): void {
  for (let left = v.cnt(n); left > 0; left--)
    at(between(0, 0.35), () =>
      v
        .sprite(tex, x, y, 34)
        .solid()
        .life(between(0.8, 1.3))
        .size(size, 0.8 * size)
        .tint(K[col], K[col1])
        .toward(a + plusMinus(spread), between(120, 380))
        .rise(between(40, 200), 120)
        .drag(1.5)
        .tumble(10)
        .go(),
    );
}

export function claw({ v, x, y, a, R, K, at }: CastContext, { col = ACC, turn = -0.5 } = {}): void {
  v.sprite('scratch_01', x, y, 44)
    .life(0.4)
    .size(1.5 * R, 1.7 * R)
    .tint(K.hot, K[col])
    .point(a)
    .turn(turn)
    .go();
  v.sprite('slash_03', x, y, 44)
    .life(0.3)
    .size(1.8 * R, 1.9 * R)
    .tint(K[col])
    .alpha(0.8)
    .point(a)
    .turn(0.2)
    .go();
  for (const delay of [0, 0.05, 0.1])
    at(delay, () =>
      v
        .sprite('trace_04', x, y, 40)
        .jitter(14)
        .life(0.22)
        .size(12, 6)
        .tint(K.hot, K[col])
        .toward(a, 360)
        .stretch(6)
        .drag(3)
        .go(),
    );
}

/** Two blades that cross in front of the caster. */
export function scythes({ v, x, y, a, R, K }: CastContext, { col = MID, size = 1 } = {}): void {
  for (const side of SIDES)
    v.sprite('slash_02', x, y, 50)
      .away(a, 40)
      .life(0.5)
      .size(0.8 * size * R, 1.2 * size * R)
      .tint(K.hot, K[col])
      .point(a)
      .turn(-1.3 * side)
      .spin(3.5 * side)
      .toward(a, 120)
      .go();
}
