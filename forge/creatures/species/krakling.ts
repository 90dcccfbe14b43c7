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

/**
 * Shapes an octopus from arm paths, a head and a bulging mantle, then lights and arms it. The
 * paths are chosen by stage and handed to swimmer, and the limbs it returns tell the later steps
 * where the glowing tips and the suckers go. The head is finished in the same pass, with face,
 * glowing rings, lure and fins. Only stage 2 reaches the crown of horns at the end.
 */
const GLOW = '#6ff7f0';
const CREAM = '#ffe6dc';

/**
 * One resting path per stage, looked up by creature.stage, so the order and the count of three
 * matter. Points are distance out and height, and each path lifts again at its tip.
 */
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

export const krakling: Design = (creature) => {
  const skin = creature.by('#ff6f8f', '#d9448f', '#9c38b8');
  // Stretches the raised path to fit the body and lifts it by 0.4. With factors 0.9 and 1.05 the
  // last point [2.8, 3.1] becomes [2.52, 3.655].
  const raised = RAISED.map(
    ([out, up]): V2 => [out * creature.by(0, 0.9, 1.55), up * creature.by(0, 1.05, 1.7) + 0.4],
  );
  const resting = ARMS[creature.stage];
  // The third arm is raised from stage 1 and the fourth only at stage 2; at stage 0 all four rest,
  // so the raised path is not used.
  const limbs = swimmer(
    creature,
    {
      height: creature.by(1.75, 2.4, 3.2),
      girth: creature.by(0.38, 0.46, 0.78),
      arms: [resting, resting, creature.stage > 0 ? raised : resting, creature.stage > 1 ? raised : resting],
    },
    skin,
  );
  skull(creature, skin, {
    size: [creature.by(1.08, 1.1, 1.5), creature.by(0.95, 0.95, 1.15), creature.by(1, 1, 1.2)],
    cheeks: 0.5,
  });
  // Extends the head up and back into the mantle. The offset 1.5 up and 0.8 back is used again for
  // the crown, so change both together.
  creature.limb(
    'head',
    {
      from: add(creature.head, [0, 0.35, -0.15]),
      to: add(creature.head, [0, creature.by(0.5, 1.2, 1.5), creature.by(-0.25, -0.5, -0.8)]),
      fromRadius: creature.by(1, 1, 1.3),
      toRadius: creature.by(1, 0.75, 1.35),
    },
    skin,
    { blend: 0.2 },
  );
  grin(creature, {
    wide: creature.by(0.14, 0.32, 0.5),
    smile: creature.by(0.2, 0.4, 0.3),
    open: creature.by(0.55, 0, 0.9),
    high: creature.by(-27, -25, -17),
    fangs: creature.by(0, 0.08, 0.24),
    inside: creature.stage === 2 ? ['#1a0f3a', '#2fb8c8'] : undefined,
  });
  eyes(creature, 'round', {
    iris: ['#14667f', GLOW],
    pupil: 'bar',
    apart: creature.by(34, 34, 37),
    high: creature.by(0, 2, 8),
    ageing: 1.3,
    size: creature.by(1.05, 1.1, 1.45),
  });
  creature.gloss = skin;
  creature.blush(
    creature.by('#ff4f86', '#9c2c9c', '#3a2488'),
    HEAD,
    above(creature.head[1] + creature.by(1, 1.2, 1.6)),
    0.8,
  );
  creature.mark(CREAM, /^arm/, facing(DOWN, 0.35));
  const spots = [
    creature.onHead(0, 62),
    creature.onHead(60, 48),
    creature.onHead(115, 60),
    creature.onHead(125, 22),
    creature.onHead(180, 45),
  ];
  // Taking the edge of the dots leaves rings 0.055 wide instead of filled spots.
  creature.shine(GLOW, HEAD, edgeOf(dots(spots, creature.by(0.17, 0.2, 0.27)), 0.055));
  creature.shine(
    GLOW,
    /^arm/,
    dots(
      limbs.map(({ end }) => end),
      creature.by(0.25, 0.4, 0.6),
    ),
  );

  // Height picks out the raised arms: resting paths end at 1.7 or lower, while raised ones end
  // well above 2. The start of the first bone's name serves as the pattern, so a sucker can sit on
  // any bone of that arm with the same beginning.
  for (const limb of limbs.filter(({ end }) => end.at[1] > 2)) {
    bead(
      creature,
      spread(4, 0.4, 0.85).map((share) =>
        creature.spot(new RegExp(limb.bones[0].slice(0, 4)), along(limb.path, share), FORWARD),
      ),
      creature.by(0, 0.13, 0.2),
      CREAM,
    );
  }

  // Rises to 0.8, then bends forward and down to 0.6, which hangs the lamp in front of the head.
  // The returned place holds the bead below.
  const lure = horn(creature, creature.onHead(0, 58), {
    way: [
      [0, 0.5, 0.05],
      [0, 0.8, 0.45],
      [0, 0.6, 0.85],
    ],
    size: creature.by(0.8, 1.1, 1.4),
    radius: 0.07,
    blunt: 0.6,
    color: skin,
  });
  bead(creature, lure, creature.by(0.18, 0.24, 0.32), ['#ffd84a', '#fffbd9'], true);
  fin(creature, creature.onHead(95, creature.by(35, 52, 42)), {
    long: creature.by(0.45, 0.95, 1.5),
    rays: 4,
    degrees: 80,
    face: FORWARD,
    toward: [1, 0.5, 0],
    color: [skin, '#ffb8d9'],
    scallop: 0.12,
  });
  if (creature.stage < 2) return;
  const onTop = add(creature.head, [0, 1.5, -0.8]);
  // Three horns fan out around the top of the mantle. Each place is found on the head, then its
  // bone is swapped for 'crest', so the horn belongs to that bone and not to the head.
  for (const heading of [0, 70, 140])
    sprout(
      creature,
      { ...creature.spot(/^head$/, onTop, aim(heading, 48)), bone: 'crest' },
      {
        kind: 'horn',
        long: 1.1,
        color: ['#ffb82e', '#fff3ad'],
        bend: [0, 0.5, 0],
      },
    );
};
