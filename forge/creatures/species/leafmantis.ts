// A leaf that snips. The empress wears an orchid gown; the reaper a cloak, and scythes as long as herself.
import {
  add,
  arms,
  below,
  biped,
  build,
  collar,
  type Design,
  eyes,
  FORWARD,
  grin,
  HEAD,
  horn,
  LEGS,
  mane,
  nape,
  patch,
  rings,
  SLENDER,
  type Sprig,
  skull,
  sprout,
  TAIL,
  TRUNK,
  tail,
  UP,
} from '../kit';

/**
 * Builds a slender mantis with bladed arms, a wedge-shaped head, leaf wings and a ringed abdomen,
 * then gives it a gown from stage 1 on. The size factor scales the arms and most of the abdomen.
 * Places returned by the arms, feelers and abdomen are where blades, leaves and rings are added.
 * Stage 1 and stage 2 share the steps that hang the gown but differ in its material, petals
 * against dark leaves.
 */
const DEEP = '#1f7f4a';
const PALE = '#f0fbc4';
const ORCHID = ['#ffffff', '#ff9ccb', '#e8479a'];
/**
 * The const assertion keeps kind as the literal 'leaf'; widened to string it would no longer fit a
 * Sprig when spread.
 */
const LEAF = { kind: 'leaf', color: [DEEP, '#4fbf4a', '#b8ee66'], core: '#c9f58a' } as const;
/** In bloom, since a green back is lost on grass. */
const WING = { kind: 'leaf', color: [DEEP, ORCHID[2], ORCHID[1], ORCHID[0]], core: '#ffe0f0' } as const;

export const leafmantis: Design = (creature) => {
  const shell = creature.by('#d9f28a', '#eaf8b8', '#1c7058');
  const body = biped(creature, build(creature, SLENDER), shell, { kind: 'nub', color: DEEP });
  const size = creature.by(1, 1.6, 2.4);
  // The hand offset points up while the elbow's points down, which folds the arm in the mantis
  // pose. The result is kept as the root of the blades.
  const hand = arms(creature, body, {
    elbow: [0.45 * size, -0.3 * size, 0],
    hand: [0.2 * size, 0.42 * size, 0.3 * size],
    radii: [0.14 * size, 0.12 * size, 0.13 * size],
    color: shell,
  });
  // Starts outwards, then bends in and strongly down, which hooks the tuft into a scythe.
  sprout(creature, hand, {
    kind: 'tuft',
    thick: 0.25,
    long: creature.by(1.15, 1.9, 3.3),
    wide: 0.2 * size,
    color: creature.by([DEEP, DEEP, ORCHID[1]], [DEEP, ORCHID[1], PALE], [DEEP, ORCHID[2], ORCHID[1]]),
    toward: [1, 0.25, 0.1],
    bend: [-0.45, -0.95, 0],
    face: FORWARD,
  });
  skull(creature, shell, { size: [1.12, 0.78, 0.82], cheeks: 0 });
  // Narrows from 0.6 to 0.26 while dropping below the head, turning the wide, flat skull into a
  // triangle.
  creature.limb(
    'head',
    { from: creature.head, to: add(creature.head, [0, -0.55, 0.35]), fromRadius: 0.6, toRadius: 0.26 },
    shell,
  );
  // One point serves both the bulge and the eye set from it; moving only one would pull the eye
  // off its socket.
  const bulb = add(creature.head, [0.66, 0.14, 0.22]);
  creature.ball('head', bulb, [0.48, 0.55, 0.5], shell, { blend: 0.15 });
  grin(creature, { wide: 0.16, high: -40, smile: creature.by(0.6, 0.4, -0.2), lip: '#14502f' });
  eyes(creature, 'compound', {
    iris: ['#b81f78', '#ff9ccb'],
    from: bulb,
    apart: 22,
    high: 0,
    size: 1.2,
    ageing: 1.5,
    slant: creature.by(0, -0.1, 0.5),
    top: creature.by(0, 0, 0.1),
    tilt: creature.by(-18, -8, 10),
    lash: creature.by(0.02, 0.04, 0.06),
    flick: creature.by(0, 0.15, 0.1),
  });
  nape(creature, '#14503c', 'cap');
  nape(creature, ORCHID[1], 'stripes');
  creature.mark(PALE, HEAD, patch(creature.onHead(0, -42).at, [0.42, 0.42, 0.5]));
  // The leaf grows from the place returned by the feeler, not from the head.
  sprout(
    creature,
    horn(creature, creature.onHead(30, 62), {
      way: [
        [0.05, 0.4, 0.05],
        [0.25, 0.75, -0.05],
        [0.55, 0.9, -0.2],
      ],
      size: creature.by(0.9, 1.2, 1.5),
      radius: 0.055,
      blunt: 0.7,
      color: DEEP,
    }),
    { ...WING, long: 0.5 },
  );

  creature.mark(PALE, TRUNK, body.bib);
  // These are heights above the ground plane, not shares of the leg, so they need another look if
  // the frame's legs change.
  creature.mark(DEEP, LEGS, below(creature.by(0.4, 0.9, 1.4)));
  // The first three radii grow with size but the last stays 0.08, so the abdomen ends in a fine
  // point on large and small bodies alike.
  const abdomen = tail(
    creature,
    body,
    'level',
    creature.by(1.3, 1.9, 2.7),
    [0.25 * size, 0.36 * size, 0.3 * size, 0.08],
    shell,
  );
  creature.mark(PALE, TAIL, rings(abdomen, 4, 0.3));
  sprout(creature, body.back(0, 25), {
    ...WING,
    long: creature.by(1.4, 2.4, 4.2),
    toward: [0.55, creature.by(0.1, 0.3, 0.7), -0.8],
    face: [0.5, 0.6, 0.4],
  });
  // The hatchling ends here, with wings but no gown, mane or collar.
  if (creature.stage === 0) return;

  // At stage 2 the spread supplies the leaf shape, and the later keys replace its colours and
  // core; put before the spread, they would be lost.
  const gown: Sprig =
    creature.stage === 1
      ? { kind: 'petal', long: 1.35, color: ORCHID }
      : { ...LEAF, long: 2.3, color: ['#123f38', DEEP, '#e8479a'], core: DEEP };
  // Four places around the body, each leaf combed down, form the skirt.
  for (const around of [0, 45, 95, 145])
    sprout(creature, body.back(0.85, around), { ...gown, comb: [0, -0.7, 0], bend: [0, -0.2, 0], face: UP });
  mane(
    creature,
    { count: 3, to: 70, behind: 30 },
    { kind: creature.by('petal', 'petal', 'leaf'), long: creature.by(0, 0.8, 1.4), color: ORCHID },
  );
  // Reuses the gown's look with its length cut from 2.3 to 1.4, so that the cloak does not bury
  // the head.
  if (creature.stage === 2)
    collar(creature, body, { count: 3, from: 70, to: 150, high: 0.35, droop: -0.1 }, { ...gown, long: 1.4 });
};
