// Primitives with a body: spikes, lightning, tentacles and a falling boulder.
import { lerp, TAU } from '../../../../../game/core/numbers';
import { own } from '../../../../../game/core/own';
import { colorMix } from '../../../../kit3d/geometry/colors';
import { anyAngle, between, plusMinus, withinDisc } from '../../chance';
import { blowDecal, type Tone, WHITE } from '../../kits';
import { SHARD_SLOTS } from '../../solids/spike-field';
import { type CastContext, HOT, MID } from '../types';
import { smoke } from './clouds';
import { headings } from './light';

type SpikeMode = 'ring' | 'cage' | 'cluster' | 'line' | 'fan';
type BoltMode = keyof typeof BOLTS_BY_MODE;

interface SpikeLayout {
  mode: SpikeMode;
  count: number;
  radius: number;
  tilt: number;
  w: number;
  spread: number;
}

interface Volley {
  index: number;
  n: number;
  color: Tone;
  w: number;
  len: number;
  jit: number;
  fork: boolean;
  aims: readonly number[];
  spread: number;
  rr: number;
}

const EARTHY = { spike: 'ear_spikes', chunk: 'ear_rocks', every: 2, size: 1.6 } as const;
const ICY = { spike: 'ice_shards', chunk: 'ice_shards', every: 3, size: 1.25 } as const;
/** The painted clusters that stand among the spikes of these kits. */
const SPIKE_SPRITES = { earth: EARTHY, mud: EARTHY, ice: ICY, frost: ICY } as const;
const BOLTS_BY_MODE = {
  spokes: { n: 6, strike: spokes },
  sky: { n: 1, strike: skyStrikes },
  ring: { n: 8, strike: chords },
  arcs: { n: 5, strike: arcs },
} as const;
const FAN_ROW = 5;
const BOULDER = { fallsFor: 0.25, speed: 2200 } as const;

export function spikes(
  c: CastContext,
  {
    n = 10,
    mode = 'ring' as SpikeMode,
    ringR = 0.8,
    base = MID,
    tip = HOT,
    tilt = 0.3,
    h = 90,
    r = 14,
    hold = 0.8,
    glow = 0.3,
    chunk = false,
    spin = 0,
    delay = 0,
    stagger = 0.025,
    w = 26,
    spread = 0.8,
  } = {},
): void {
  const { v, K, at } = c;
  const layout = { mode, count: v.cnt(n), radius: ringR * c.R, tilt, w, spread };
  const painted = own(SPIKE_SPRITES, K.id);
  const paint = K.id === 'mud' ? colorMix(K.mid, WHITE, 0.35) : WHITE;
  for (let index = 0; index < layout.count; index++) {
    const place = placeSpike(c, layout, index);
    const scale = between(0.8, 1.25) * v.sm;
    const rises = delay + stagger * index;
    v.spikes.add({
      ...place,
      r: r * scale,
      h: h * scale,
      delay: rises,
      hold,
      col: K[base],
      tip: K[tip],
      glow,
      chunk,
      spin,
    });
    if (!painted || index % painted.every !== 0) continue;
    const size = (0.45 * h * scale * (chunk ? 1.3 : painted.size)) / v.sm;
    at(rises, () =>
      v
        .sprite(chunk ? painted.chunk : painted.spike, place.x, place.y + r, 0.42 * size)
        .solid()
        .life(hold + 0.3)
        .size(0.7 * size, size)
        .tint(paint)
        .turn(plusMinus(0.12))
        .go(),
    );
  }
}

export function bolts(
  c: CastContext,
  {
    mode = 'spokes' as BoltMode,
    col = MID,
    w = 7 * c.v.sm,
    len = c.R,
    rep = 2,
    gap = 0.09,
    aims = [] as readonly number[],
    n = 0,
    jit = 24,
    fork = true,
    spread = 0.6,
    rr = 1,
  } = {},
): void {
  const { strike, n: usualCount } = BOLTS_BY_MODE[mode];
  const volley = { n: n || usualCount, color: c.K[col], w, len, jit, fork, aims, spread, rr };
  strike(c, { ...volley, index: 0 });
  for (let index = 1; index < rep; index++) c.at(index * gap, () => strike(c, { ...volley, index }));
}

/** Strands that rise from a ring and lean over its centre. */
export function tentacles(
  c: CastContext,
  {
    n = 6,
    ringR = 0.7,
    col = MID,
    curl0 = 0,
    len = 0.25,
    h = 140,
    w = 11 * c.v.sm,
    life = 1.3,
    delay = 0,
    curl = 0.9,
    grow = 0.28,
    taper = 0.8,
    tipglow = false,
  } = {},
): void {
  const { v, R, K, at } = c;
  for (const [index, angle] of headings(c, n, [], 0.3).entries()) {
    const root = pointFrom(c, angle, ringR * R * between(0.8, 1.1));
    const rises = delay + 0.04 * index;
    v.strandsSolid.sway({
      ...root,
      ang: angle + Math.PI + curl0,
      len: len * R,
      h,
      w,
      life,
      delay: rises,
      curl,
      grow,
      col: K[col],
      taper,
    });
    if (tipglow)
      at(rises + 0.3, () =>
        v.sprite('flare_01', root.x, root.y, h).life(0.5).size(40, 10).tint(K.acc).alpha(0.8).go(),
      );
  }
}

export function coil(c: CastContext, { n = 3, col = MID, h = 80, w = 13 } = {}): void {
  for (let index = 0; index < n; index++) {
    const angle = (index / n) * TAU;
    c.v.strandsSolid.sway({
      ...pointFrom(c, angle, 0.25 * c.R),
      ang: angle + 0.4,
      len: c.R,
      h,
      w,
      life: 1.5,
      delay: 0.08 * index,
      curl: 3.2,
      grow: 0.4,
      col: c.K[col],
      taper: 0.5,
    });
  }
}

/** A boulder that lands a quarter of a second later. */
export function drop(c: CastContext, { r = 40, h = 56 } = {}): void {
  const { v, x, y, K, at } = c;
  const { fallsFor, speed } = BOULDER;
  v.spikes.add({
    x,
    y,
    r,
    h,
    yaw: anyAngle(),
    delay: fallsFor,
    col: K.dark,
    tip: K.mid,
    glow: 0.1,
    chunk: true,
  });
  v.sprite('dirt_03', x, y, 640)
    .solid()
    .life(fallsFor)
    .size(70)
    .tint(K.dark, K.mid)
    .alpha(1, 1)
    .rise(-speed)
    .tumble()
    .spin(5)
    .go();
  v.sprite('trace_04', x, y, 760)
    .life(fallsFor)
    .size(110, 40)
    .tint(K.hot, K.mid)
    .alpha(0.9, 0.5)
    .rise(-speed)
    .stretch(4)
    .go();
  at(fallsFor, () => land(c, r));
}

function land(c: CastContext, r: number): void {
  const { v, x, y, R, K } = c;
  v.sprite('circle_03', x, y, 2)
    .flat()
    .life(0.4)
    .size(20, 2.6 * R)
    .tint(K.mid)
    .alpha(0.8)
    .go();
  smoke(c, { n: 8, ring: true, size: 90, a: 0.5 });
  v.ring(x, y, 8, 2.4 * r, 0.45, K.hot, 0.9);
  v.supers.pop(x, y, K.hot, 1.4);
  v.decal(blowDecal(K), x, y, 1.3 * r, 8);
  for (let burst = 0; burst < 6; burst++) {
    const angle = (burst / 6) * TAU + between(0, 0.5);
    const speed = between(140, 300);
    const flight = { vx: Math.cos(angle) * speed, vy: Math.sin(angle) * speed, vz: between(300, 560) };
    v.spikes.shard(true, Math.round(SHARD_SLOTS.rock * v.qk), {
      x,
      y,
      z: 20,
      ...flight,
      s: between(9, 17),
      col: K.dark,
      tip: K.mid,
      glow: 0.45,
    });
  }
  for (let left = v.cnt(10); left > 0; left--)
    v.sprite('dirt_01', x, y, 14)
      .solid()
      .life(between(0.5, 0.9))
      .size(between(14, 26), 8)
      .tint(K.mid, K.dark)
      .outward(between(180, 420))
      .rise(between(220, 520), 900)
      .drag(0.7)
      .tumble(12)
      .go();
  for (let left = v.cnt(8); left > 0; left--)
    v.sprite('spark_05', x, y, 20)
      .life(between(0.5, 1))
      .size(12, 3)
      .tint(K.hot, K.mid)
      .outward(between(120, 300))
      .rise(between(160, 380), 500)
      .drag(0.8)
      .tumble()
      .go();
}

function pointFrom(
  { x, y }: { x: number; y: number },
  angle: number,
  distance: number,
): { x: number; y: number } {
  return { x: x + Math.cos(angle) * distance, y: y + Math.sin(angle) * distance };
}

function placeSpike(c: CastContext, { mode, count, radius, tilt, w, spread }: SpikeLayout, index: number) {
  if (mode === 'cluster')
    return { ...pointFrom(c, anyAngle(), withinDisc(radius)), yaw: anyAngle(), tilt: between(-0.15, 0.35) };
  if (mode === 'line') {
    const share = (index + 1) / count;
    const yaw = c.a + (index % 2 === 1 ? Math.PI : -Math.PI) / 2;
    return {
      ...pointFrom({ x: lerp(c.fx, c.cx, share), y: lerp(c.fy, c.cy, share) }, yaw, between(0, w)),
      yaw,
      tilt,
    };
  }
  if (mode === 'fan') {
    const yaw = c.a + ((index % FAN_ROW) / (FAN_ROW - 1) - 0.5) * spread;
    return { ...pointFrom(c, yaw, (Math.floor(index / FAN_ROW) + 1) * 0.3 * c.R + 30), yaw, tilt };
  }
  const yaw = (index / count) * TAU + between(0, 0.15);
  return { ...pointFrom(c, yaw, radius), yaw, tilt: mode === 'cage' ? -Math.abs(tilt) : tilt };
}

function spokes(c: CastContext, { n, aims, len, w, jit, color, fork }: Volley): void {
  const { boltsAdd } = c.v;
  for (const angle of headings(c, n, aims, 0.4)) {
    const length = len * between(0.8, 1.05);
    const end = pointFrom(c, angle, length);
    boltsAdd.span(c.x, c.y, 30, end.x, end.y, 18).bolt(w, jit, color, 0.16);
    if (!fork) continue;
    const joint = pointFrom(c, angle, length * between(0.4, 0.65));
    const twig = pointFrom(joint, angle + plusMinus(0.7), 0.35 * length);
    boltsAdd.span(joint.x, joint.y, 26, twig.x, twig.y, 12).bolt(0.6 * w, 16, color, 0.14);
  }
}

function skyStrikes(c: CastContext, { index, n, spread, w, color }: Volley): void {
  const { v, R, K, at } = c;
  for (let strike = 0; strike < v.cnt(n); strike++) {
    const first = strike === 0;
    const x = c.x + (first ? 0 : plusMinus(spread * R));
    const y = c.y + (first ? 0 : plusMinus(spread * R));
    at(0.07 * strike + 0.06 * index, () => {
      v.boltsAdd.span(x + 40, y, 600, x, y, 0).bolt(w * (first ? 1.4 : 0.7), 38, color, 0.2);
      v.supers.pop(x, y, color, first ? 1.2 : 0.7);
      v.sprite('flare_01', x, y, 20).life(0.25).size(110, 40).tint(K.hot, color).go();
      v.ring(x, y, 6, 0.45 * R, 0.3, color, 0.9);
    });
  }
}

function chords(c: CastContext, { n, rr, w, color }: Volley): void {
  const count = c.v.cnt(n);
  for (let chord = 0; chord < count; chord++) {
    const from = pointFrom(c, (chord / count) * TAU, rr * c.R);
    const to = pointFrom(c, ((chord + 0.8) / count) * TAU, rr * c.R);
    c.v.boltsAdd.span(from.x, from.y, 28, to.x, to.y, 28).bolt(w, 16, color, 0.16);
  }
}

function arcs(c: CastContext, { n, w, color }: Volley): void {
  for (let left = c.v.cnt(n); left > 0; left--) {
    const from = pointFrom(c, anyAngle(), withinDisc(c.R));
    const to = pointFrom(c, anyAngle(), withinDisc(c.R));
    c.v.boltsAdd.span(from.x, from.y, 14, to.x, to.y, 14).bolt(0.7 * w, 14, color, 0.15);
  }
}
