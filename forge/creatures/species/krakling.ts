// A small octopus with a lamp for the dark. In the deep it grows a spiked crown and far too many teeth.
import {
  above,
  add,
  aim,
  along,
  bead,
  type Design,
  DOWN,
  dots,
  edgeOf,
  eyes,
  FORWARD,
  facing,
  fin,
  grin,
  HEAD,
  horn,
  skull,
  spread,
  sprout,
  swimmer,
  type V2,
} from '../kit';

const GLOW = '#6ff7f0';
const CREAM = '#ffe6dc';

const ARMS: readonly (readonly V2[])[] = [
  [
    [0.35, 1],
    [0.9, 0.42],
    [1.45, 0.28],
    [1.8, 0.62],
  ],
  [
    [0.4, 1.5],
    [1.05, 0.7],
    [1.8, 0.36],
    [2.4, 0.7],
    [2.25, 1.2],
  ],
  [
    [0.4, 2.1],
    [1.4, 1.25],
    [2.5, 0.66],
    [3.6, 0.8],
    [3.8, 1.7],
  ],
];
const RAISED: readonly V2[] = [
  [0.4, 1],
  [1.5, 0.9],
  [2.3, 1.5],
  [2.3, 2.5],
  [2.8, 3.1],
];

export const krakling: Design = (c) => {
  const skin = c.by('#ff6f8f', '#d9448f', '#9c38b8');
  const raised = RAISED.map(([out, up]): V2 => [out * c.by(0, 0.9, 1.55), up * c.by(0, 1.05, 1.7) + 0.4]);
  const resting = ARMS[c.stage];
  const limbs = swimmer(
    c,
    {
      height: c.by(1.75, 2.4, 3.2),
      girth: c.by(0.38, 0.46, 0.78),
      arms: [resting, resting, c.stage > 0 ? raised : resting, c.stage > 1 ? raised : resting],
    },
    skin,
  );
  skull(c, skin, { size: [c.by(1.08, 1.1, 1.5), c.by(0.95, 0.95, 1.15), c.by(1, 1, 1.2)], cheeks: 0.5 });
  c.limb(
    'head',
    add(c.head, [0, 0.35, -0.15]),
    add(c.head, [0, c.by(0.5, 1.2, 1.5), c.by(-0.25, -0.5, -0.8)]),
    c.by(1, 1, 1.3),
    c.by(1, 0.75, 1.35),
    skin,
    { blend: 0.2 },
  );
  grin(c, {
    wide: c.by(0.14, 0.32, 0.5),
    smile: c.by(0.2, 0.4, 0.3),
    open: c.by(0.55, 0, 0.9),
    high: c.by(-27, -25, -17),
    fangs: c.by(0, 0.08, 0.24),
    inside: c.stage === 2 ? ['#1a0f3a', '#2fb8c8'] : undefined,
  });
  eyes(c, 'round', {
    iris: ['#14667f', GLOW],
    pupil: 'bar',
    apart: c.by(34, 34, 37),
    high: c.by(0, 2, 8),
    ageing: 1.3,
    size: c.by(1.05, 1.1, 1.45),
  });
  c.gloss = skin;
  c.blush(c.by('#ff4f86', '#9c2c9c', '#3a2488'), HEAD, above(c.head[1] + c.by(1, 1.2, 1.6)), 0.8);
  c.mark(CREAM, /^arm/, facing(DOWN, 0.35));
  const spots = [c.onHead(0, 62), c.onHead(60, 48), c.onHead(115, 60), c.onHead(125, 22), c.onHead(180, 45)];
  c.shine(GLOW, HEAD, edgeOf(dots(spots, c.by(0.17, 0.2, 0.27)), 0.055));
  c.shine(
    GLOW,
    /^arm/,
    dots(
      limbs.map(({ end }) => end),
      c.by(0.25, 0.4, 0.6),
    ),
  );

  for (const limb of limbs.filter(({ end }) => end.at[1] > 2)) {
    bead(
      c,
      spread(4, 0.4, 0.85).map((t) =>
        c.spot(new RegExp(limb.bones[0].slice(0, 4)), along(limb.path, t), FORWARD),
      ),
      c.by(0, 0.13, 0.2),
      CREAM,
    );
  }

  const lure = horn(c, c.onHead(0, 58), {
    way: [
      [0, 0.5, 0.05],
      [0, 0.8, 0.45],
      [0, 0.6, 0.85],
    ],
    size: c.by(0.8, 1.1, 1.4),
    radius: 0.07,
    blunt: 0.6,
    color: skin,
  });
  bead(c, lure, c.by(0.18, 0.24, 0.32), ['#ffd84a', '#fffbd9'], true);
  fin(c, c.onHead(95, c.by(35, 52, 42)), {
    long: c.by(0.45, 0.95, 1.5),
    rays: 4,
    degrees: 80,
    face: FORWARD,
    toward: [1, 0.5, 0],
    color: [skin, '#ffb8d9'],
    scallop: 0.12,
  });
  if (c.stage < 2) return;
  for (const heading of [0, 70, 140])
    sprout(c, c.spot(/^head$/, add(c.head, [0, 1.5, -0.8]), aim(heading, 48)), {
      kind: 'horn',
      long: 1.1,
      color: ['#ffb82e', '#fff3ad'],
      bend: [0, 0.5, 0],
    });
};
