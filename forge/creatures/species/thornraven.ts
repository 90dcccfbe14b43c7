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

export const thornraven: Design = (c) => {
  const frame = build(c, BIRD, {
    height: c.by(1.5, 2.6, 3.5),
    hips: c.by(0.66, 0.7, 0.95),
    chest: c.by(0.62, 0.78, 1.15),
    trunk: c.by<V2>([0.2, 0.2], [0.35, 0.6], [0.8, 0.8]),
    throat: c.by(0.36, 0.28, 0.34),
    neck: c.by<V2>([1.25, 0.1], [2, 0.3], [2.5, 0.6]),
    legs: c.by<V3>([0.24, 0.09, 0.25], [0.3, 0.1, 0.34], [0.42, 0.15, 0.5]),
  });
  const body = biped(c, frame, PLUM, { kind: 'talon', color: '#6fa83c', claws: DARK });
  skull(c, PLUM, { size: [0.94, 0.9, 0.94], cheeks: 0 });
  beak(c, {
    color: ['#4a2458', DARK, '#f04f9c'],
    long: c.by(0.95, 1.7, 2.3),
    wide: 0.27,
    hook: c.by(0.28, 0.55, 0.8),
  });
  eyes(c, 'staring', {
    iris: ['#4f9c14', VENOM],
    size: c.by(0.95, 0.85, 0.85),
    lash: 0.07,
    top: 0.1,
    pupil: 'diamond',
    pupilSize: c.by(0.55, 0.45, 0.4),
    apart: 35,
    high: 12,
    ageing: 1.2,
  });
  nape(c, VENOM, 'spots');
  c.mark(BONE, HEAD, jagged(any(dots([c.onHead(34, 10)], 0.52), patch(c.onHead(0, 0).at, 0.5)), 0.025));
  c.mark(VENOM, TRUNK, emblem(body.back(0.5), DROP, body.girth * 0.7));
  mane(
    c,
    { count: 3, to: 62, behind: 12 },
    { ...THORN, long: c.by(0.55, 0.85, 1.3), wide: 0.18, bend: [0, 0.1, -0.25] },
  );
  collar(
    c,
    body,
    { count: 6, high: c.by(0.36, 0.3, 0.36), droop: 0.6 },
    { kind: 'leaf', long: c.by(0.55, 0.85, 1.3), color: ['#1f5f36', '#6fbf3c'] },
  );
  const berry = c.spot(/spine|neck/, body.chest, [0.25, 0.4, 1]);
  bead(
    c,
    [beside(berry, [0.05, 0, 0.2]), beside(berry, [-berry.at[0], -0.3, 0.22])],
    c.by(0.14, 0.19, 0.27),
    ['#7f1fb8', '#f07fff'],
  );
  featherWings(c, {
    root: body.back(0, 70),
    span: c.by(1.4, 2.5, 4.2),
    raise: c.by(-50, -48, -4),
    back: 22,
    arm: DARK,
    rows: [
      { ...QUILL, count: c.by(4, 6, 8), long: 0.75, wide: 0.09 },
      { kind: 'leaf', count: 5, long: 0.34, color: [DARK, '#9c3a8f'] },
    ],
  });
  fan(c, c.spot(/^spine/, body.hips, BACKWARD), 5, 60, {
    ...QUILL,
    long: c.by(1, 1.9, 3),
    toward: [0, 0.1, -1],
    face: UP,
  });
  if (c.stage > 0)
    bunch(c, body.back(0, 42), 3, 38, { ...THORN, long: c.by(0, 0.9, 1.9), wide: 0.2, comb: [0.3, 0.6, 0] });
  if (c.stage === 2)
    flower(c, { ...c.onHead(-75, 40), single: true }, 0.6, ['#7f1fb8', '#e8a8ff'], '#ffe14d');
};
