// A kettle of a dragon in green enamel, with a firebox for a belly and chimneys that never stop.
import {
  above,
  all,
  any,
  arms,
  BACKWARD,
  beside,
  biped,
  build,
  bunch,
  type Creature,
  cuff,
  type Design,
  DISC,
  dots,
  edgeOf,
  emblem,
  eyes,
  facing,
  HEAD,
  muzzle,
  onLimb,
  puff,
  rings,
  SAURIAN,
  SIDEWAYS,
  type Spot,
  skull,
  stripes,
  TAIL,
  TRUNK,
  tail,
  turned,
  UP,
  type V2,
} from '../kit';

const ENAMEL = '#3fa89a';
const COPPER = '#ec8a44';
const IRON = '#4a4058';
const BRASS = ['#b8801c', '#ffdc6a', '#f0b43c'];
const STEAM = '#ffffff';

/**
 * One upright body serves all three stages, and two early returns near the end decide the extras.
 * Stage 0 stops after the head chimney, stage 1 adds a back chimney and a forearm cuff, and stage
 * 2 goes on to the shoulder plate and the tail flames. A feature meant for the whole line has to
 * go above the first return.
 */
export const steamdrake: Design = (creature) => {
  const frame = build(creature, SAURIAN, {
    hips: creature.by(0.98, 1.25, 1.65),
    height: creature.by(1.15, 1.7, 2.4),
    chest: creature.by(0.6, 0.85, 1.5),
    throat: creature.by(0.48, 0.52, 0.75),
  });
  const body = biped(creature, frame, ENAMEL, { kind: 'paw', color: IRON, claws: BRASS[1] });
  // Common scale for the arms, so that elbow, hand and thickness grow in step. At stage 2 the
  // elbow offset is 0.42 * 2.7 = 1.134 sideways and 0.25 * 2.7 = 0.675 down.
  const size = creature.by(1, 1.5, 2.7);
  arms(creature, body, {
    elbow: [0.42 * size, -0.25 * size, 0],
    hand: [0.1 * size, -0.25 * size, 0.3 * size],
    radii: [0.23 * size, 0.22 * size, 0.25 * size],
    color: ENAMEL,
    hands: IRON,
    claws: BRASS[1],
  });
  creature.hatLift = creature.by(0, 0.08, 0.14);
  skull(creature, ENAMEL);
  muzzle(creature, {
    color: ENAMEL,
    chin: COPPER,
    long: creature.by(0.36, 0.6, 0.8),
    wide: 0.52,
    jaw: creature.by(1.1, 1.3, 1.55),
    tusks: creature.by(0, 0.12, 0.3),
    lip: '#17403f',
  });
  eyes(creature, 'round', {
    iris: ['#a8401c', '#ffc23c'],
    size: creature.by(1, 1.2, 1.4),
    high: 24,
    apart: 34,
  });
  creature.bearing = { jaw: creature.by(0, 0, 0.55) };
  // Joins two brass areas in one mark. The dots are centred at 34, 24 on the head, the same
  // figures the eyes use for apart and high, so moving the eyes means moving these rims as well.
  // The second area is the edge of a height line on the head, restricted by the direction it
  // faces.
  creature.mark(
    BRASS[2],
    HEAD,
    any(
      dots([creature.onHead(34, 24)], creature.by(0.45, 0.48, 0.52)),
      all(edgeOf(above(creature.head[1] + 0.24), 0.09), facing(BACKWARD, -0.5)),
    ),
  );
  creature.gloss = COPPER;
  // The tail's shape is kept for two later uses: the copper rings follow it, and at stage 2 its
  // end carries the flames.
  const tube = tail(
    creature,
    body,
    'trailing',
    creature.by(1.6, 2.4, 3.3),
    [frame.hips * 0.5, frame.hips * 0.32, 0.14],
    ENAMEL,
  );
  creature.mark(COPPER, TAIL, rings(tube, 3));
  creature.mark(COPPER, TRUNK, any(body.bib, all(facing(BACKWARD, 0.5), stripes(UP, 0.8, 0.4))));
  // A single disc mask drives both firebox marks. Iron covers the disc and its rim, then the glow
  // is limited to where disc and stripes overlap, which leaves iron between them like the bars of
  // a grate. Disc and stripes both scale with the hips: at stage 0 they are 0.98 * 0.42 = 0.41 and
  // 0.98 * 0.28 = 0.27.
  const firebox = emblem(creature.spot(/^spine/, body.hips, [0, 0.2, 1]), DISC, frame.hips * 0.42);
  creature.mark(IRON, TRUNK, any(firebox, edgeOf(firebox, 0.09)));
  creature.shine('#ffd23c', TRUNK, all(firebox, stripes(SIDEWAYS, frame.hips * 0.28, 0.6)));
  cuff(creature, 'neck', 'head', 0.35, BRASS, 0.14);

  // The lid is a profile of radius and height pairs spun around the vertical. It begins 0.26 below
  // the top of the head so that no gap shows under the rim, and it ends at radius 0, which closes
  // the knob.
  const lid = creature.onHead(0, 90);
  creature.attach(
    lid,
    turned(
      lid.at,
      UP,
      [
        [0.66, -0.26],
        [0.7, -0.14],
        [0.56, -0.04],
        [0.3, 0.1],
        [0.1, 0.15],
        [0.08, 0.26],
        [0.17, 0.36],
        [0, 0.48],
      ],
      [IRON, COPPER, '#ffb87a', COPPER, ...BRASS],
    ),
  );
  // The head chimney smokes at stage 0 only. From stage 1 on the larger one on the back takes
  // over, since that call passes true.
  chimney(creature, creature.onHead(100, 32), creature.by(0.55, 0.62, 0.75), creature.stage === 0);
  if (creature.stage === 0) return;

  // Reached from stage 1 upwards, which is why the first size in this list can be zero.
  chimney(creature, body.back(0.1, 48), creature.by(0, 1.45, 2.4), true);
  cuff(creature, 'forearm_L', 'hand_L', 0.5, BRASS, size * 0.1);
  if (creature.stage === 1) return;
  // The spot is kept in a variable because it is needed twice: as the place to attach to, and as
  // the centre the plate is turned around.
  const pauldron = onLimb(creature, 'arm_L', 'forearm_L', 0.1, [0.5, 1, 0]);
  creature.attach(
    pauldron,
    turned(
      pauldron.at,
      [0.6, 1, 0],
      [
        [0.8, -0.55],
        [1.05, -0.5],
        [1, -0.3],
        [0.85, 0],
        [0.5, 0.24],
        [0, 0.32],
      ],
      [IRON, BRASS[1], COPPER, '#ffb87a'],
    ),
  );
  bunch(creature, tube.end, 3, 30, {
    kind: 'flame',
    long: 1.5,
    color: ['#ff5a1c', '#ffb62e'],
    core: '#fff07a',
  });
};

/**
 * Builds a pipe from a profile drawn at unit size. The first point lies 0.4 below the spot, so the
 * foot is buried in the body. The last steps go from the rim at height 1 inward and down to 0.8 at
 * radius 0, which makes a hollow mouth instead of a flat cap.
 */
function chimney(creature: Creature, spot: Spot, size: number, steaming: boolean): void {
  const profile: V2[] = [
    [0.3, -0.4],
    [0.25, 0.6],
    [0.25, 0.68],
    [0.4, 0.85],
    [0.4, 1],
    [0.26, 1],
    [0, 0.8],
  ];
  // Radius and height are multiplied by the same size, so the proportions hold. At size 2.4 the
  // rim has a radius of 0.4 * 2.4 = 0.96 at a height of 2.4 along the leaning axis.
  creature.attach(
    spot,
    turned(
      spot.at,
      [0.55, 1, -0.25],
      profile.map(([radius, height]) => [radius * size, height * size]),
      [IRON, IRON, ...BRASS, IRON],
    ),
  );
  // The steam offset follows the pipe's lean of [0.55, 1, -0.25] to a point just past the mouth,
  // so a change to that axis needs a matching change here. At size 0.75 the cloud sits at about
  // [0.5, 0.86, -0.23] from the spot.
  if (steaming)
    puff(
      creature,
      beside(spot, [0.66 * size, 1.15 * size, -0.3 * size]),
      [size * 0.34, size * 0.3, size * 0.32],
      STEAM,
    );
}
