// A stilt-legged bird in a bone mask, hung with thorns and the berries of nightshade.
import {
  any,
  BACKWARD,
  BIRD,
  bead,
  beak,
  beside,
  biped,
  build,
  bunch,
  collar,
  type Design,
  DROP,
  dots,
  emblem,
  eyes,
  fan,
  featherWings,
  flower,
  HEAD,
  jagged,
  mane,
  nape,
  patch,
  skull,
  TRUNK,
  UP,
  type V2,
  type V3,
} from '../kit';

const PLUM = '#862c7f';
const DARK = '#35163f';
const BONE = '#f7edd9';
const VENOM = '#b8f03c';
const THORN = { kind: 'thorn', color: ['#3f7a2c', VENOM] } as const;
const QUILL = { kind: 'blade', color: [DARK, PLUM, '#f04f9c'] } as const;

export const thornraven: Design = (creature) => {
  const frame = build(creature, BIRD, {
    height: creature.by(1.5, 2.6, 3.5),
    hips: creature.by(0.66, 0.7, 0.95),
    chest: creature.by(0.62, 0.78, 1.15),
    trunk: creature.by<V2>([0.2, 0.2], [0.35, 0.6], [0.8, 0.8]),
    throat: creature.by(0.36, 0.28, 0.34),
    neck: creature.by<V2>([1.25, 0.1], [2, 0.3], [2.5, 0.6]),
    legs: creature.by<V3>([0.24, 0.09, 0.25], [0.3, 0.1, 0.34], [0.42, 0.15, 0.5]),
  });
  const body = biped(creature, frame, PLUM, { kind: 'talon', color: '#6fa83c', claws: DARK });
  skull(creature, PLUM, { size: [0.94, 0.9, 0.94], cheeks: 0 });
  beak(creature, {
    color: ['#4a2458', DARK, '#f04f9c'],
    long: creature.by(0.95, 1.7, 2.3),
    wide: 0.27,
    hook: creature.by(0.28, 0.55, 0.8),
  });
  eyes(creature, 'staring', {
    iris: ['#4f9c14', VENOM],
    size: creature.by(0.95, 0.85, 0.85),
    lash: 0.07,
    top: 0.1,
    pupil: 'diamond',
    pupilSize: creature.by(0.55, 0.45, 0.4),
    apart: 35,
    high: 12,
    ageing: 1.2,
  });
  nape(creature, VENOM, 'spots');
  creature.mark(
    BONE,
    HEAD,
    jagged(any(dots([creature.onHead(34, 10)], 0.52), patch(creature.onHead(0, 0).at, 0.5)), 0.025),
  );
  creature.mark(VENOM, TRUNK, emblem(body.back(0.5), DROP, body.girth * 0.7));
  mane(
    creature,
    { count: 3, to: 62, behind: 12 },
    { ...THORN, long: creature.by(0.55, 0.85, 1.3), wide: 0.18, bend: [0, 0.1, -0.25] },
  );
  collar(
    creature,
    body,
    { count: 6, high: creature.by(0.36, 0.3, 0.36), droop: 0.6 },
    { kind: 'leaf', long: creature.by(0.55, 0.85, 1.3), color: ['#1f5f36', '#6fbf3c'] },
  );
  const berry = creature.spot(/spine|neck/, body.chest, [0.25, 0.4, 1]);
  bead(
    creature,
    [beside(berry, [0.05, 0, 0.2]), beside(berry, [-berry.at[0], -0.3, 0.22])],
    creature.by(0.14, 0.19, 0.27),
    ['#7f1fb8', '#f07fff'],
  );
  featherWings(creature, {
    root: body.back(0, 70),
    span: creature.by(1.4, 2.5, 4.2),
    raise: creature.by(-50, -48, -4),
    back: 22,
    arm: DARK,
    rows: [
      { ...QUILL, count: creature.by(4, 6, 8), long: 0.75, wide: 0.09 },
      { kind: 'leaf', count: 5, long: 0.34, color: [DARK, '#9c3a8f'] },
    ],
  });
  fan(creature, creature.spot(/^spine/, body.hips, BACKWARD), 5, 60, {
    ...QUILL,
    long: creature.by(1, 1.9, 3),
    toward: [0, 0.1, -1],
    face: UP,
  });
  if (creature.stage > 0)
    bunch(creature, body.back(0, 42), 3, 38, {
      ...THORN,
      long: creature.by(0, 0.9, 1.9),
      wide: 0.2,
      comb: [0.3, 0.6, 0],
    });
  if (creature.stage === 2)
    flower(creature, { ...creature.onHead(-75, 40), single: true }, 0.6, ['#7f1fb8', '#e8a8ff'], '#ffe14d');
};
