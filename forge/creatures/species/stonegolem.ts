// A heap of friendly boulders with a toadstool for a lodger; in the end a walking keep.
import {
  above,
  add,
  all,
  arms,
  BACKWARD,
  below,
  beside,
  biped,
  build,
  bunch,
  cracks,
  type Design,
  DIAMOND,
  dots,
  edgeOf,
  emblem,
  eyes,
  FORWARD,
  GIANT,
  grin,
  HEAD,
  jagged,
  puff,
  skull,
  speckles,
  toadstool,
  turned,
  type V2,
  type V3,
} from '../kit';

const STONE = '#bfb8b0';
const SLATE = '#6c7186';
const MOSS = '#74c245';
const RUNE = '#5ff5e6';

/**
 * Builds a slim slate skeleton first and then hangs pale boulders on it. Nearly everything is
 * measured in bulk, and the positions of hand and shoulder are reused for boulders, moss, runes
 * and finally the tower. Stage 2 alone passes the return near the end and receives the keep and
 * the crystals.
 */
export const stonegolem: Design = (creature) => {
  const frame = build(creature, GIANT);
  // The core gets a narrower chest and hips than the frame, while the boulders use the full chest
  // width, so the stones stand proud of the body beneath. The overrides have to follow the spread,
  // or the frame's own values would win.
  const body = biped(
    creature,
    {
      ...frame,
      chest: frame.chest * 0.8,
      hips: frame.hips * 0.85,
      neck: creature.by<V2>([1.25, 0.1], [1.55, 0.4], [1.9, 1.1]),
    },
    SLATE,
    { kind: 'stone', color: SLATE },
  );
  // Unit of measure for the stones. With a bulk of 2 the chest boulder is 2.4 by 1.96 by 2,
  // against a core chest of 1.6.
  const bulk = frame.chest;
  const hand = arms(creature, body, {
    elbow: [bulk * 0.62, -bulk * 0.45, 0],
    hand: [bulk * 0.12, -bulk * creature.by(0.45, 0.75, 0.95), bulk * 0.3],
    radii: [bulk * 0.36, bulk * 0.32, bulk * 0.3],
    color: SLATE,
  });
  creature.boulder('spine_02', body.chest, [bulk * 1.2, bulk * 0.98, bulk], STONE, { island: 'stone chest' });
  // Centred on the point that arms returned, so the fist stays at the end of the arm as its reach
  // changes with the stage.
  creature.boulder('hand_L', hand.at, bulk * creature.by(0.52, 0.6, 0.68), STONE);
  // Sits outward and upward from the body's own shoulder by shares of bulk. The boulder, the moss
  // line and the tower all start from here.
  const shoulder = add(body.shoulder, [bulk * 0.36, bulk * 0.2, 0]);
  creature.boulder('arm_L', shoulder, bulk * creature.by(0.42, 0.56, 0.66), STONE);
  if (creature.stage > 0)
    creature.boulder('shin_L', add(creature.joint('shin_L'), [0.1, 0.1, bulk * 0.16]), bulk * 0.44, STONE);

  skull(creature, '#d4cfc6', {
    stone: true,
    size: creature.by<V3>([1.2, 0.92, 1], [1.1, 0.9, 0.98], [1.15, 0.95, 1.05]),
  });
  grin(creature, {
    wide: creature.by(0.2, 0.36, 0.45),
    smile: creature.by(0.7, 0.4, -0.15),
    lip: '#3a3b4d',
    high: -24,
  });
  // Stage 0 has simple bead eyes. The glowing ones belong to stages 1 and 2, so the first entries
  // in the lists of that branch have no effect.
  if (creature.stage === 0)
    eyes(creature, 'bead', { iris: ['#20243a', '#2fa8a8'], apart: 26, high: 0, size: 1.15 });
  else
    eyes(creature, 'glowing', {
      iris: ['#1fb8c8', '#b8fff4'],
      core: creature.stage === 1 ? '#20243a' : '#ffffff',
      pupilSize: 0.36,
      glint: creature.by(0, 1, 0),
      ink: '#23263a',
      apart: 27,
      high: 2,
      size: 0.85,
      wide: 0.22,
      tall: 0.34,
      almond: 0,
      ageing: creature.by(0, 0.3, 1),
    });
  if (creature.stage === 0) creature.blush('#f5a58c', HEAD, dots([creature.onHead(42, -16)], 0.17), 0.08);
  if (creature.stage === 2)
    creature.boulder('crown', add(creature.head, [0, 0.6, 0.5]), [1.15, 0.22, 0.62], SLATE);

  creature.shine(RUNE, HEAD, emblem(creature.onHead(180, 15), DIAMOND, 0.3));
  // Requires both patterns at once, so cracks appear inside scattered patches and do not run over
  // the whole stone.
  creature.mark(
    SLATE,
    /^hand|spine_02|^arm/,
    all(cracks(bulk * 1.1, 0.03), speckles(bulk * 0.9, bulk * 0.42)),
  );
  // The moss begins at a fixed height, 0.22 of bulk above the shoulder point, with a ragged lower
  // edge. With a bulk of 2 that is 0.44 above it.
  creature.mark(MOSS, /spine_02|^arm/, jagged(above(shoulder[1] + bulk * 0.22), 0.06, 0.6));
  puff(creature, beside(creature.onHead(0, 90), [0, -0.05, -0.12]), [0.95, 0.36, 0.85], MOSS, 12);
  // The bone is written after the spread so that it replaces the one that came with the head spot,
  // and the toadstool rides on 'crest'.
  const onTop = { ...beside(creature.onHead(-70, 62), [0, 0.2, 0]), single: true, bone: 'crest' };
  toadstool(creature, onTop, 0.46, ['#b8283c', '#f5505a']);
  // The chest rune, kept as an object because the rune on the back copies it. That copy replaces
  // the position and the direction but keeps the bone, so both runes move with the same part of
  // the spine.
  const heart = {
    at: add(body.chest, [0, bulk * creature.by(0.02, -0.05, -0.1), bulk * 0.9]),
    out: FORWARD,
    bone: 'spine_02',
  };
  creature.shine(
    RUNE,
    /spine_02/,
    edgeOf(emblem(heart, DIAMOND, bulk * creature.by(0.3, 0.42, 0.42)), 0.055),
  );
  creature.shine(
    RUNE,
    /spine_02/,
    edgeOf(
      emblem({ ...heart, at: add(body.chest, [0, 0, -bulk * 0.9]), out: BACKWARD }, DIAMOND, bulk * 0.5),
      0.07,
    ),
  );
  // The edge of a height limit is a line, so this draws a thin glowing band around the hand, 0.15
  // of bulk above its centre.
  if (creature.stage > 0) creature.shine(RUNE, /^hand/, edgeOf(below(hand.at[1] + bulk * 0.15), 0.07));
  if (creature.stage < 2) return;

  // Walls and roof share this base and the same slightly leaning axis, which keeps them aligned.
  // The roof starts at height 1.34 and the walls end at 1.36, so they overlap by 0.02 and leave no
  // gap. The eaves reach a radius of 0.84, beyond the 0.76 of the battlement.
  const tower = add(shoulder, [0.1, 0.7, -0.1]);
  creature.add(
    'arm_L',
    turned(
      tower,
      [0.12, 1, 0],
      [
        [0.62, 0],
        [0.56, 1],
        [0.76, 1.08],
        [0.76, 1.34],
        [0.5, 1.36],
      ],
      [SLATE, '#d5d2cc'],
      10,
    ),
    true,
  );
  creature.add(
    'arm_L',
    turned(
      tower,
      [0.12, 1, 0],
      [
        [0.5, 1.34],
        [0.84, 1.36],
        [0.3, 1.95],
        [0, 2.5],
      ],
      ['#b8283c', '#f5505a'],
      10,
    ),
    true,
  );
  bunch(creature, { at: add(body.chest, [0, 1.2, -0.9]), out: [0, 1, -0.4], bone: 'spine_02' }, 4, 35, {
    kind: 'crystal',
    long: 2.1,
    color: ['#1fa8b8', RUNE, '#ffffff'],
    glow: true,
  });
};
