// A snowy owl, round as a snowball, whose flight feathers freeze into blades.
import {
  above,
  add,
  afloat,
  all,
  BIRD,
  badge,
  beak,
  biped,
  build,
  CHEVRON,
  collar,
  type Design,
  dots,
  emblem,
  eyes,
  FORWARD,
  facing,
  fan,
  featherWings,
  HEAD,
  nape,
  not,
  skull,
  speckles,
  star,
  TRUNK,
  UP,
  type V2,
} from '../kit';

/**
 * Builds an owl that stands on two legs from the first stage, so no separate form is needed as it
 * grows. Markings are made by combining masks: one disc is cut out of the dark hood, and flecks
 * are limited to one side of the body. Crystal feathers then go on the head, wings and tail. The
 * shard collar and the floating star are added in stage 2 alone.
 */
const SNOW = '#f4f9ff';
const SLATE = '#4a6fb8';
const NAVY = '#22306b';
const ICE = { kind: 'crystal', color: ['#2f6fe0', '#6fdcff', '#f0ffff'] } as const;

export const glacieraptor: Design = (creature) => {
  const frame = build(creature, BIRD, {
    height: creature.by(1, 1.5, 2.1),
    hips: creature.by(0.92, 1.05, 1.25),
    throat: 0.85,
    neck: creature.by<V2>([0.85, 0.05], [1.1, 0.15], [1.4, 0.5]),
  });
  const body = biped(creature, frame, SNOW, { kind: 'talon', color: '#8fb8e8', claws: NAVY });
  skull(creature, SNOW, { size: [1.18, 0.95, 0.95], cheeks: 0.3 });
  beak(creature, { color: [SLATE, NAVY], long: 0.36, wide: 0.18, hook: 0.3, high: -10 });
  eyes(creature, 'staring', {
    iris: ['#f0a010', '#fff05a'],
    apart: 27,
    high: 5,
    size: 1.08,
    pupilSize: creature.by(0.58, 0.48, 0.42),
    ageing: 1.4,
    lash: 0.055,
  });
  creature.bearing = { tilt: creature.by(14, -6, 0) };
  creature.gloss = '#6fdcff';
  const disc = dots([creature.onHead(26, 0)], 0.64);
  creature.mark(SLATE, HEAD, all(not(disc), above(creature.head[1] - 0.25)));
  nape(creature, SNOW, 'chevrons');
  creature.mark(SLATE, TRUNK, facing([0, 0.3, -1], 0.1));
  // The flecks need both masks at once, so the white appears as scattered spots on the side that
  // faces this way and not as a solid area.
  creature.mark(SNOW, TRUNK, all(facing([0, 0.5, -1], 0.25), speckles(0.6, 0.2)));
  for (const spot of [body.back(0.45, 180), body.back(0.75, 152), body.back(1.1, 180)])
    creature.mark('#7fb8f0', TRUNK, emblem(spot, CHEVRON, creature.by(0.18, 0.26, 0.36)));
  fan(creature, creature.onHead(32, 38), creature.by(2, 2, 3), 32, {
    ...ICE,
    kind: 'shard',
    long: creature.by(0.8, 1.3, 1.9),
    wide: 0.25,
    toward: [1, 0.85, 0],
  });
  // The raise is negative in stages 0 and 1 and turns positive in stage 2, so the wings change
  // posture as well as span. The outer row keeps ICE's crystal kind, while the inner row is soft
  // petals.
  featherWings(creature, {
    root: body.back(0.1, 80),
    span: creature.by(1.35, 2.5, 4.3),
    raise: creature.by(-48, -64, 20),
    back: creature.by(20, 20, 12),
    arm: SNOW,
    rows: [
      { ...ICE, count: creature.by(4, 6, 8), long: 0.6, wide: 0.08, thick: 0.4 },
      { kind: 'petal', count: 6, long: 0.28, color: [SNOW, '#cfe4ff'] },
    ],
  });
  fan(creature, creature.spot(/^spine/, body.hips, [0, -0.2, -1]), 3, 50, {
    ...ICE,
    long: creature.by(0.8, 1.4, 2.3),
    toward: [0, 0, -1],
    face: UP,
    thick: 0.4,
  });
  if (creature.stage === 2)
    collar(
      creature,
      body,
      { count: 5, to: 110, high: 0.42, droop: 1.1 },
      { ...ICE, kind: 'shard', long: 1.1 },
    );
  // The star is placed 1.9 above the head and attached to no surface, so it moves with any change
  // to the head's height.
  if (creature.stage === 2)
    badge(creature, afloat(creature, add(creature.head, [0, 1.9, -0.3]), FORWARD), star(8, 0.36), 0.85, [
      '#ffffff',
      '#5fc9ff',
    ]);
};
