// The three minions that move about, sculpted and rigged like the creatures. They are seen small and from above:
// big heads, few parts. The cub is pale, since the game tints it by its element.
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
  LION,
  muzzle,
  quadruped,
  row,
  SIDEWAYS,
  skull,
  spine,
  sprout,
  TRUNK,
  tail,
  UP,
} from '../creatures/kit';

/**
 * The order matters: the body is made first, because the bib mark, the flames along the back and
 * the tail are all placed from what quadruped returns. The head parts follow and need only c.
 */
export const cub: Design = (c) => {
  const fur = '#ffc75e';
  const cream = '#fff6df';
  // Crest, back and tail share this and add only length and direction. The const assertion keeps
  // the kind a literal and the colours a fixed tuple, so the spreads still fit the options' types.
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

/** Its pale head and its antlers stand out from its gold back, and both from any floor. */
export const herd: Design = (c) => {
  const coat = '#ffb914';
  const face = '#fffbe8';
  const night = '#2a2070';
  const strike = { kind: 'bolt', color: ['#ffc21c', '#fff0a0', '#ffffff'], glow: true } as const;
  const spark = { kind: 'flame', color: ['#28b4ff', '#8fe8ff'], core: '#ffffff', glow: true } as const;
  // Set before anything is built, so whatever reads it during the calls below finds 1.45.
  c.headSize = 1.45;
  const body = quadruped(
    c,
    build(c, DEER, { length: 1.5, chest: 0.74, hips: 0.62, neck: [0.75, 1.3] }),
    coat,
    { kind: 'hoof', color: night },
  );
  skull(c, face, { size: [0.88, 0.84, 1], cheeks: 0.3 });
  muzzle(c, { color: night, long: 0.66, wide: 0.5, nose: '#5fd8ff', noseSize: 0.16 });
  eyes(c, 'fierce', { iris: ['#174a9c', '#5fd8ff'], ink: night });
  ears(c, { shape: 'leaf', long: 0.6, wide: 0.24, color: night, inner: night, root: 100, lean: 120 });
  // Both antler branches hang on this one place: the second is offset from it, so moving the root
  // moves the pair together.
  const root = c.onHead(95, 48);
  sprout(c, root, { ...strike, long: 1.75, wide: 0.46, toward: [1, 0.6, -0.1] });
  sprout(c, beside(root, [0.5, 0.3, 0]), { ...strike, long: 0.95, wide: 0.34, toward: [0.3, 0.4, 0.9] });
  // Two places on the head come before those on the spine, so one row of sparks carries the mane
  // from the head down the back.
  const mane = [c.onHead(0, 85), c.onHead(180, 50), ...spine(body, 3, 0, 0.9)];
  row(c, mane, { ...spark, long: 1, comb: BACKWARD });
  bunch(c, tail(c, body, 'raised', 0.6, [0.18, 0.16], coat).end, 3, 28, {
    ...spark,
    long: 1.5,
    toward: [0, 0.3, -1],
  });
};

/** Dark, since the game brightens it. */
export const crow: Design = (c) => {
  const night = '#37306e';
  // Crest, flight feathers and tail share this. Keys written after the spread win, which is how
  // the crest turns the feather into a tuft and keeps the colours and the tip.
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
  // These stand alone without the pinion's tip. Their colour starts from the body's own, and at
  // 0.32 against 0.58 they are the shorter of the wing's two rows.
  const coverts = { kind: 'feather', count: 5, long: 0.32, color: [night, '#6f5cbc'] } as const;
  featherWings(c, {
    root: body.back(0, 70),
    span: 2.3,
    raise: 8,
    arm: night,
    rows: [{ ...pinion, count: 5, long: 0.58 }, coverts],
  });
  // The pattern accepts names that begin with "spine". The tail fan starts there at the hips,
  // moved 0.1 along z.
  fan(c, beside(c.spot(/^spine/, body.hips, BACKWARD), [0, 0, 0.1]), 3, 50, {
    ...pinion,
    long: 1.3,
    toward: BACKWARD,
    face: UP,
  });
};
