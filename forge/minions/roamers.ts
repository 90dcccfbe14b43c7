// The three minions that move about, sculpted and rigged like the creatures. They are seen small and from above:
// big heads, few parts. Cub and foal are pale, since the game tints them by their element.
import {
  BACKWARD,
  BIRD,
  beak,
  beside,
  biped,
  build,
  bunch,
  DEER,
  type Design,
  ears,
  eyes,
  fan,
  featherWings,
  horn,
  LION,
  muzzle,
  quadruped,
  row,
  SIDEWAYS,
  skull,
  spine,
  TRUNK,
  tail,
  UP,
} from '../creatures/kit';

export const cub: Design = (c) => {
  const fur = '#ffc75e';
  const cream = '#fff6df';
  const flame = {
    kind: 'flame',
    color: ['#ff7a1c', '#ff4a1f', '#ffb030'],
    core: '#fff08a',
    glow: true,
  } as const;
  const body = quadruped(c, build(c, LION, { height: 1, length: 0.85, neck: [1.1, 0.55] }), fur, {
    kind: 'paw',
    color: cream,
  });
  skull(c, fur);
  muzzle(c, { color: cream, long: 0.24, wide: 0.36, nose: '#6b2228', noseSize: 0.14 });
  eyes(c, 'keen', { iris: ['#7a2410', '#ff8a2e'] });
  ears(c, { shape: 'round', long: 0.66, wide: 0.44, color: fur, inner: '#e8552b', root: 48 });
  c.mark(cream, TRUNK, body.bib);
  fan(c, c.onHead(0, 70), 3, 50, { ...flame, long: 0.8, toward: UP, bend: [0, 0, -0.3] });
  row(c, spine(body, 2, 0.5, 1), { ...flame, long: 0.6, bend: [0, 0, -0.2] });
  bunch(c, tail(c, body, 'raised', 1.6, [0.17, 0.12, 0.13], fur).end, 3, 35, {
    ...flame,
    long: 1,
    toward: UP,
  });
};

export const herd: Design = (c) => {
  const coat = '#f4f8ff';
  const spark = {
    kind: 'flame',
    color: ['#37b6ff', '#7fe3ff', '#ffffff'],
    core: '#ffffff',
    glow: true,
  } as const;
  const body = quadruped(
    c,
    build(c, DEER, { length: 1.6, chest: 0.72, hips: 0.68, neck: [1.2, 0.95] }),
    coat,
    { kind: 'hoof', color: '#ffc93c' },
  );
  skull(c, coat, { size: [0.9, 0.86, 0.98], cheeks: 0.4 });
  muzzle(c, { color: '#cfdcff', long: 0.6, wide: 0.44, nose: '#5a68a8', noseSize: 0.08 });
  eyes(c, 'keen', { iris: ['#174a9c', '#5fd8ff'] });
  ears(c, { shape: 'leaf', long: 0.6, wide: 0.24, color: coat, inner: '#8fb6ff' });
  horn(c, c.onHead(0, 48), {
    way: [
      [0, 0.35, 0.25],
      [0, 0.75, 0.45],
    ],
    radius: 0.17,
    color: ['#ffb01c', '#fff3a0'],
  });
  const manePlaces = [c.onHead(180, 80), c.onHead(180, 45), c.onHead(180, 10), ...spine(body, 1, 0.1, 0.2)];
  row(c, manePlaces, { ...spark, long: 1, comb: BACKWARD });
  bunch(c, tail(c, body, 'raised', 0.6, [0.18, 0.16], coat).end, 4, 28, {
    ...spark,
    long: 1.6,
    toward: [0, 0.3, -1],
  });
};

/** Dark, since the game brightens it. */
export const crow: Design = (c) => {
  const night = '#37306e';
  const pinion = { kind: 'feather', color: ['#201a46', '#34327c'], tip: [0.7, '#3fbfb8', 0.03] } as const;
  const body = biped(c, build(c, BIRD, { height: 0.95, trunk: [0.15, 0.45], neck: [0.85, 0.55] }), night, {
    kind: 'talon',
    color: '#c9922c',
  });
  skull(c, night, { cheeks: 0.2 });
  beak(c, { color: ['#dba32e', '#c47a1e'], long: 0.95, wide: 0.3, hook: 0.1 });
  eyes(c, 'fierce', { iris: ['#c02050', '#ffd24d'], apart: 36 });
  c.mark('#6a5ab4', TRUNK, body.bib);
  fan(c, c.onHead(0, 80), 2, 40, {
    ...pinion,
    kind: 'tuft',
    long: 0.7,
    wide: 0.22,
    toward: [0, 1, -0.9],
    face: SIDEWAYS,
  });
  const coverts = { kind: 'feather', count: 5, long: 0.32, color: [night, '#6f5cbc'] } as const;
  featherWings(c, {
    root: body.back(0, 70),
    span: 2.3,
    raise: 8,
    arm: night,
    rows: [{ ...pinion, count: 5, long: 0.58 }, coverts],
  });
  fan(c, beside(c.spot(/^spine/, body.hips, BACKWARD), [0, 0, 0.1]), 3, 50, {
    ...pinion,
    long: 1.3,
    toward: BACKWARD,
    face: UP,
  });
};
