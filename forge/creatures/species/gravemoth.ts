// A moth of the churchyard, in a fur stole, with pale moons on its wings and a lantern for a tail.
import {
  all,
  any,
  arms,
  biped,
  build,
  CRESCENT,
  type Design,
  DROP,
  dots,
  emblem,
  endOf,
  eyes,
  fan,
  grin,
  HEAD,
  horn,
  mix,
  mothWings,
  nape,
  patch,
  puff,
  SLENDER,
  skull,
  sprout,
  stripes,
  TAIL,
  tail,
  UP,
  type V3,
} from '../kit';

/**
 * Assembles a two-legged moth from a slender frame, then dresses it from the head down. One size
 * factor drives the arms, the fur at the neck and the abdomen, so these stay in proportion to each
 * other. Parts that are built hand back places for later ones: the feeler carries its feathers,
 * and the abdomen is where the glow is set. Everything after the wings is kept for stage 2.
 */
const DUSK = '#4a3a6b';
const BLACK = '#241c3c';
const FLUFF = '#f4eef7';
const GHOST = '#9cffc9';

export const gravemoth: Design = (creature) => {
  const body = biped(
    creature,
    build(creature, SLENDER, {
      hips: creature.by(0.58, 0.68, 0.9),
      height: creature.by(0.9, 1.6, 2.5),
      legs: creature.by<V3>([0.16, 0.11, 0.17], [0.22, 0.12, 0.2], [0.32, 0.17, 0.27]),
    }),
    DUSK,
    { kind: 'nub', color: BLACK },
  );
  const size = creature.by(1, 1.5, 2.2);
  // Sideways and vertical offsets scale with size, but the elbow's 0.15 forward is fixed. With
  // size 2.2 the elbow offset is 0.66 out and 0.66 down.
  arms(creature, body, {
    elbow: [0.3 * size, -0.3 * size, 0.15],
    hand: [-0.15 * size, 0, 0.4 * size],
    radii: [0.11 * size, 0.09 * size, 0.11 * size],
    color: BLACK,
  });
  skull(creature, DUSK, { cheeks: 0.2 });
  grin(creature, { wide: creature.by(0.2, 0.26, 0.32), smile: 0.25, high: -33, wavy: 0.02, lip: BLACK });
  eyes(creature, 'compound', {
    iris: ['#140f28', '#2c5f5a'],
    core: GHOST,
    pupilSize: 0.26,
    size: 0.88,
    tilt: 14,
    apart: 28,
    high: 0,
  });
  nape(creature, GHOST, CRESCENT);
  // Either area is enough here: a wide disc around the eye, or a patch low in the middle of the
  // face.
  creature.mark(
    FLUFF,
    HEAD,
    any(dots([creature.onHead(25, 3)], 0.62), patch(creature.onHead(0, -30).at, 0.42)),
  );
  creature.mark(BLACK, HEAD, emblem(creature.onHead(0, -18), DROP, 0.11));
  // The place returned by horn is kept because the three feathers of the fan below grow from it.
  const feeler = horn(creature, creature.onHead(40, 62), {
    way: [
      [0.1, 0.2, 0.05],
      [0.2, 0.35, 0.05],
    ],
    radius: 0.06,
    blunt: 0.8,
    color: BLACK,
  });
  fan(creature, feeler, 3, 30, {
    kind: 'feather',
    long: creature.by(0.9, 1.3, 1.8),
    wide: 0.17,
    color: ['#c9a04a', '#fff0b8'],
    toward: [0.45, 1, 0],
    bend: [0.4, -0.15, 0],
  });
  const neck = mix(body.chest, creature.head, 0.34);
  // The fixed part of each radius tempers the growth. Going from size 1 to 2.2, the first radius
  // only rises from 0.90 to about 1.24, so the fur does not swallow the head.
  puff(
    creature,
    { at: neck, out: UP, bone: 'neck' },
    [0.62 + size * 0.28, 0.3 + size * 0.1, 0.55 + size * 0.22],
    FLUFF,
    16,
  );
  const abdomen = tail(
    creature,
    body,
    'trailing',
    creature.by(1, 1.7, 2.6),
    [0.3 * size, 0.4 * size, 0.22 * size],
    DUSK,
  );
  // Needs the abdomen returned just above, since the glow is measured from its end.
  creature.shine(GHOST, TAIL, endOf(abdomen, 0.55));
  // Stripes are cut to the bib, so the fluff bands stay on the front of the body.
  creature.mark(FLUFF, /^spine/, all(body.bib, stripes(UP, 0.36, 0.4)));
  mothWings(creature, {
    root: body.back(0.1, 30),
    span: creature.by(2.1, 3.7, 5.6),
    raise: creature.by(0, -10, 14),
    back: 14,
    ragged: creature.by(0.03, 0.09, 0.18),
    tails: creature.by(0, 0.4, 0.85),
    zones: [
      [0.74, ['#7f4fd0', BLACK]],
      [0.87, GHOST],
      [1, DUSK],
    ],
    eye: [BLACK, FLUFF],
  });
  // Younger moths stop here, without the flames on the head or the long leaves at the back.
  if (creature.stage < 2) return;
  fan(creature, creature.onHead(0, 60), 3, 70, {
    kind: 'flame',
    long: 1.1,
    color: ['#2fc99c', GHOST],
    core: '#ffffff',
    toward: UP,
  });
  // Five places around the body at the same share of the back. Each leaf faces the outward
  // direction of its own place, so the row wraps around the body instead of lying in one plane,
  // while the comb draws it downwards.
  for (const around of [0, 40, 80, 120, 155]) {
    sprout(creature, body.back(0.7, around), {
      kind: 'leaf',
      long: 2.8,
      wide: 0.6,
      color: [BLACK, '#7f4fd0'],
      tip: [0.8, GHOST, 0.03],
      comb: [0, -2, 0],
      face: body.back(0.7, around).out,
    });
  }
};
