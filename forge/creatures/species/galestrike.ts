// A griffin of the high passes, built like an arrow, with the wind curling off its tail.
import {
  add,
  beak,
  below,
  build,
  collar,
  type Design,
  eyes,
  fan,
  featherWings,
  HEAD,
  jagged,
  LEGS,
  nape,
  patch,
  quadruped,
  SIDEWAYS,
  skull,
  sprout,
  stroke,
  tail,
  type V2,
  WOLF,
} from '../kit';

/**
 * Builds a four-legged, beaked and winged creature whose frame is the wolf's with a longer neck
 * and new height for each stage. No part is held back for a later stage, so growth shows in the by
 * values alone. The body supplies the chest, hips and girth that place the markings, and the
 * tail's end roots the last fan. VANE is the shared feather, which most uses adjust after
 * spreading it.
 */
const WHITE = '#f7fbff';
const STEEL = '#7f9cc4';
const GALE = '#2fd0b8';
const AMBER = '#ffb82e';
/**
 * Later keys override these, so a use that wants another kind or no coloured tip must say so after
 * the spread.
 */
const VANE = { kind: 'feather', color: [WHITE, '#cfe6f7'], tip: [0.62, [GALE, '#1f7f9c'], 0.04] } as const;

export const galestrike: Design = (creature) => {
  const body = quadruped(
    creature,
    build(creature, WOLF, {
      neck: creature.by<V2>([1.25, 0.45], [1.65, 0.75], [2.1, 1.2]),
      height: creature.by(1.15, 2, 2.8),
    }),
    STEEL,
    { kind: 'talon', color: AMBER, claws: '#2c3a5f' },
  );
  creature.bearing = { wave: creature.by(0, 0, 0.6) };
  skull(creature, WHITE, { cheeks: 0.3 });
  beak(creature, {
    color: [AMBER, '#ff8a24'],
    long: creature.by(0.5, 0.8, 1.05),
    wide: 0.32,
    hook: creature.by(0.2, 0.35, 0.45),
  });
  eyes(creature, 'keen', { iris: ['#0f5a6b', GALE], slant: 0.3, lash: 0.06, apart: 35, high: 8 });
  nape(creature, '#2c4a7a', 'chevrons');
  creature.mark(
    '#2c4a7a',
    HEAD,
    stroke([creature.onHead(36, 0), creature.onHead(44, -18), creature.onHead(58, -34)], 0.17),
  );
  fan(creature, creature.onHead(62, 42), 2, 26, {
    ...VANE,
    long: creature.by(1.1, 1.6, 2.3),
    wide: 0.22,
    toward: [0.55, 0.8, -0.7],
    face: [1, 0, 0.6],
    bend: [0, 0, -0.2],
  });
  sprout(creature, creature.onHead(0, 62), {
    ...VANE,
    kind: 'tuft',
    long: creature.by(0.7, 1, 1.5),
    toward: [0, 1, -0.6],
    face: SIDEWAYS,
    bend: [0, -0.2, -0.4],
  });
  // Both the centre and the size follow the girth, which keeps the white bib in place as the body
  // grows. At a girth of 1 it is centred 1 above the chest and 0.6 along the last axis, with a
  // size of 1.7.
  creature.mark(
    WHITE,
    /neck|spine_02/,
    jagged(patch(add(body.chest, [0, body.girth, body.girth * 0.6]), body.girth * 1.7), 0.08),
  );
  collar(
    creature,
    body,
    { count: 5, high: 0.42, droop: 1.3 },
    { kind: 'tuft', long: creature.by(0.55, 0.9, 1.4), color: WHITE },
  );
  // The amber reaches 0.36 of hip height, so hips at 2 colour the legs up to 0.72.
  creature.mark(AMBER, LEGS, below(body.hips[1] * 0.36));
  // The blades clear the tip they would inherit from VANE; without that undefined they would carry
  // its teal end on top of their own three colours. The shorter second row keeps six feathers at
  // every stage, while the blades go from 4 to 8.
  featherWings(creature, {
    root: body.back(0.2, 45),
    span: creature.by(1.9, 3.6, 5.6),
    raise: creature.by(10, 16, 24),
    back: 20,
    arm: '#2c4a7a',
    rows: [
      {
        ...VANE,
        kind: 'blade',
        tip: undefined,
        color: [WHITE, GALE, '#1f7f9c'],
        count: creature.by(4, 6, 8),
        long: 0.62,
        wide: 0.075,
      },
      { kind: 'feather', count: 6, long: 0.3, color: [STEEL, WHITE] },
    ],
  });
  const tip = tail(creature, body, 'level', creature.by(1.4, 2.2, 3), [0.16, 0.12, 0.1], STEEL).end;
  fan(creature, tip, 3, 70, {
    ...VANE,
    long: creature.by(0.8, 1.2, 1.8),
    wide: 0.24,
    face: SIDEWAYS,
    bend: [0, 0.3, 0.1],
  });
};
