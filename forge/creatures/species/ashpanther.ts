// A lynx of pale ash that smoulders inside and trails smoke. At last it stalks upright, on claws of ember.
import {
  all,
  any,
  arms,
  BACKWARD,
  type BipedBody,
  below,
  beside,
  biped,
  build,
  bunch,
  type Creature,
  cheekFur,
  chestFur,
  collar,
  type Design,
  ears,
  edgeOf,
  eyes,
  fan,
  GIANT,
  HEAD,
  jagged,
  LEGS,
  LION,
  muzzle,
  nape,
  not,
  type QuadrupedBody,
  quadruped,
  skull,
  speckles,
  sprout,
  stroke,
  TORSO,
  TRUNK,
  tail,
  UP,
  type V2,
} from '../kit';

const ASH = '#c4bfcc';
const CHAR = '#3c3548';
const EMBER = '#ff7a2a';
/** Tongues that glow where they leave the fur and pale as they curl away. */
const SMOKE = {
  kind: 'flame',
  color: [EMBER, '#5a4a5c', '#6f6884', '#b4aec4', '#efeaf5'],
  glow: false,
} as const;
/**
 * Holds no claws on purpose of its users: lynx and stalker each spread it and add their own.
 */
const PAWS = { kind: 'paw', color: CHAR } as const;

export const ashpanther: Design = (creature) => {
  // The body is four-legged for two stages and upright at the last. Code below may use only what
  // both body types offer, such as bib and hips, or pass the body to helpers that accept either.
  const body = creature.stage < 2 ? lynx(creature) : stalker(creature);
  skull(creature, ASH, creature.stage === 2 ? { size: [1.1, 0.92, 1] } : {});
  muzzle(creature, {
    color: '#f5f2f7',
    long: creature.by(0.14, 0.24, 0.36),
    wide: 0.34,
    nose: CHAR,
    noseSize: 0.11,
    smile: creature.by(0.2, 0, -0.3),
    fangs: creature.by(0, 0, 0.22),
  });
  eyes(creature, 'sly', {
    iris: ['#ff5a1c', '#ffd84a'],
    white: '#2a2234',
    irisSize: 0.72,
    pupil: 'slit',
    pupilSize: 0.5,
    top: creature.by(0.14, 0.22, 0.22),
  });
  nape(creature, CHAR, 'stripes');
  // The result is where the ear flames are set next, so the ears have to come first.
  const ear = ears(creature, {
    shape: 'pointed',
    long: 0.8,
    wide: 0.38,
    color: [ASH, ASH, CHAR],
    inner: CHAR,
  });
  sprout(creature, ear, {
    kind: 'flame',
    long: creature.by(0.5, 0.75, 0.8),
    wide: 0.13,
    color: [CHAR, '#e8401c', '#ffc23c'],
    toward: [0.2, 1, 0],
  });
  cheekFur(creature, 4, creature.by(0.34, 0.5, 0.65), '#f5f2f7');
  chestFur(creature, body, '#f5f2f7');
  creature.mark(
    CHAR,
    HEAD,
    any(
      stroke([creature.onHead(0, 75), creature.onHead(0, 50), creature.onHead(0, 28)], 0.11),
      stroke([creature.onHead(35, 66), creature.onHead(22, 52), creature.onHead(18, 38)], 0.08),
    ),
  );
  // Speckles grow coarser with the stages, and the bib is cut out so that the chest stays clear of
  // them.
  creature.mark(
    CHAR,
    TORSO,
    all(speckles(creature.by(0.5, 0.62, 0.8), creature.by(0.15, 0.2, 0.26)), not(body.bib)),
  );
  creature.mark(CHAR, LEGS, jagged(below(body.hips[1] * 0.36), 0.1));
  // Repeats the mask of the line above and keeps only its edge, which puts a thin ember line where
  // the char ends. The height factor 0.36 and the raggedness 0.1 must stay equal in both lines, or
  // the glow parts from the char.
  creature.shine(EMBER, LEGS, edgeOf(jagged(below(body.hips[1] * 0.36), 0.1), 0.045));

  // Gives both radii of the tail, the second a tenth thinner: 0.36 and 0.324 at the last stage.
  const thick = creature.by(0.17, 0.2, 0.36);
  const tip = tail(
    creature,
    body,
    creature.by('raised', 'raised', 'level'),
    creature.by(1.2, 1.7, 3.4),
    [thick, thick * 0.9],
    CHAR,
  ).end;
  bunch(creature, tip, 3, 26, { ...SMOKE, long: creature.by(1.4, 2, 2.8), toward: UP, bend: [0, 0, -0.3] });
  // Only the middle stage wears this collar of smoke. The last one gets its smoke from stalker,
  // set along the back.
  if (creature.stage === 1)
    collar(
      creature,
      body,
      { count: 4, from: 80, high: 0.3, droop: 0 },
      { ...SMOKE, long: 1.3, comb: [0, 0.7, -0.6], bend: [0, 0.2, -0.2] },
    );
};

/**
 * Called for the first two stages only, so the third value in each by is a filler. The youngest
 * has its claws left undefined; the next has them in ember.
 */
function lynx(creature: Creature): QuadrupedBody {
  const frame = build(creature, LION, {
    slope: -0.1,
    throat: creature.by(0.46, 0.52, 0),
    neck: creature.by<V2>([1.25, 0.5], [1.1, 1.1], [0, 0]),
    chest: creature.by(0.62, 0.8, 0),
  });
  return quadruped(creature, frame, ASH, { ...PAWS, claws: creature.by(undefined, EMBER, EMBER) });
}

/**
 * Called for the last stage only, which is why its measures are plain numbers. It also adds arms,
 * claws and smoke before handing back the body, so these are in place before the skull and face
 * are made.
 */
function stalker(creature: Creature): BipedBody {
  const frame = build(creature, GIANT, {
    height: 2.4,
    trunk: [1.55, 0.7],
    neck: [1.35, 1.25],
    chest: 1.45,
    hips: 1,
    throat: 0.75,
    legs: [0.9, 0.48, 0.7],
    stance: 1.55,
    energy: 0.85,
  });
  const body = biped(creature, frame, ASH, { ...PAWS, claws: EMBER });
  const hand = arms(creature, body, {
    elbow: [1.2, -0.8, -0.1],
    hand: [0.35, -0.55, 1.25],
    radii: [0.78, 0.6, 0.68],
    color: ASH,
    hands: CHAR,
  });
  // Set from the spot that arms returns, moved 0.55 forward, so the claws follow if the hand is
  // placed elsewhere.
  fan(creature, beside(hand, [0.1, -0.2, 0.55]), 3, 55, {
    kind: 'horn',
    long: 1.5,
    wide: 0.2,
    color: ['#e8401c', '#ffc23c'],
    glow: true,
    face: UP,
    bend: [0, -0.35, 0],
  });
  creature.mark('#f5f2f7', TRUNK, body.bib);
  // Four tongues of smoke from the middle of the back round to the side, shorter the further round
  // they start. Dividing the angle makes them splay: at 0 the tongue rises without leaning
  // sideways, at 62 it leans out by 0.83 and bends by 0.155.
  for (const [around, long] of [
    [0, 3.6],
    [32, 3.3],
    [62, 2.7],
    [85, 2],
  ])
    sprout(creature, body.back(-0.35, around), {
      ...SMOKE,
      long,
      wide: 0.8,
      toward: [around / 75, 1, -0.45],
      bend: [around / 400, 0, -0.15],
    });
  for (const share of [0.1, 0.55])
    sprout(creature, body.back(share, 25), { ...SMOKE, long: 2.2, comb: UP, face: BACKWARD });
  return body;
}
