// A lion whose mane is fire: a cub with one tuft, a youth ablaze, a king who wears the sun.
import {
  above,
  aim,
  all,
  BACKWARD,
  type Bearing,
  badge,
  below,
  beside,
  brows,
  build,
  bunch,
  chestFur,
  collar,
  type Design,
  DIAMOND,
  dots,
  ears,
  either,
  eyes,
  FORWARD,
  facing,
  fan,
  HEAD,
  halo,
  jagged,
  LEGS,
  LION,
  mane,
  muzzle,
  nape,
  not,
  onLimb,
  patch,
  quadruped,
  row,
  skull,
  spine,
  sprout,
  TRUNK,
  tail,
  tigerStripes,
  UP,
} from '../kit';

const FUR = '#ffa133';
const RUST = '#d9452b';
const CREAM = '#fff1d4';
const GOLD = ['#e8901c', '#ffe27a', '#ffc93c'];
const FIRE = { kind: 'flame', color: ['#f5401c', '#ff6f1f', '#ffc233'], core: '#fff07a' } as const;
/**
 * Darker than FIRE in each color and in the core. The mane alternates the two, so that its layers
 * stand apart.
 */
const EMBERS = { kind: 'flame', color: ['#9c1a26', '#e0301f', '#ff6a22'], core: '#ff8a2a' } as const;

export const blazelion: Design = (creature) => {
  creature.headSize = creature.by(1, 1, 1.06);
  // One fur color per stage, used for body, skull, ears and tail. These must agree, or seams show
  // where the parts meet.
  const fur = creature.by(FUR, '#ffab3d', '#ffc257');
  const body = quadruped(creature, build(creature, LION), fur, {
    kind: 'paw',
    color: CREAM,
    claws: creature.by(undefined, undefined, RUST),
  });
  skull(creature, fur);
  muzzle(creature, {
    color: CREAM,
    long: creature.by(0.26, 0.36, 0.48),
    wide: creature.by(0.38, 0.4, 0.44),
    nose: '#6b2228',
    noseSize: 0.15,
    fangs: creature.by(0, 0.06, 0.16),
  });
  eyes(creature, 'keen', { iris: ['#8a2c10', '#ffb62e'], top: creature.by(0, 0.1, 0.12) });
  nape(creature, RUST, 'chevrons');
  if (creature.stage < 2) chestFur(creature, body, CREAM);
  creature.bearing = creature.by<Bearing>({ tilt: 7 }, { nod: 2 }, { pitch: -3, jaw: 0.65 });
  brows(creature, RUST);
  ears(creature, {
    shape: 'round',
    long: creature.by(0.6, 0.5, 0.42),
    wide: creature.by(0.42, 0.34, 0.3),
    color: fur,
    inner: RUST,
    root: 48,
  });
  creature.mark(CREAM, TRUNK, body.bib);
  if (creature.stage === 0) creature.blush('#ff6f4a', HEAD, dots([creature.onHead(54, -16)], 0.15), 0.1);
  // Stripes appear only where all four tests hold: in the pattern, facing upward, above the hips
  // and outside a patch round the chest. The patch is sized by the girth, so the clear area grows
  // with the body.
  creature.mark(
    RUST,
    either(TRUNK, LEGS),
    all(
      tigerStripes(creature.by(0.55, 0.7, 0.9)),
      facing(UP, 0.1),
      above(body.hips[1]),
      not(patch(body.chest, body.girth * 1.25)),
    ),
  );
  creature.mark(CREAM, LEGS, jagged(below(creature.by(0.5, 0.7, 1)), 0.07));
  const tailTip = tail(creature, body, 'raised', creature.by(2, 2.7, 3.6), [0.17, 0.12, 0.13], fur).end;
  bunch(creature, tailTip, 4, 35, { ...FIRE, long: creature.by(0.95, 1.2, 1.7), toward: UP });

  fan(creature, creature.onHead(0, 66), 3, 85, {
    ...FIRE,
    long: creature.by(1.05, 1.1, 1.2),
    toward: [0, 1, 0.1],
    bend: [0, 0, -0.3],
  });
  // The youngest has just a tuft and two small flames behind it, then leaves the design. Every
  // zero that leads a by further down is therefore a filler.
  if (creature.stage === 0) {
    row(
      creature,
      [creature.onHead(180, 70), creature.onHead(180, 35)],
      { ...EMBERS, long: 0.85, bend: [0, 0.1, -0.3] },
      0,
    );
    return;
  }
  mane(
    creature,
    { count: creature.by(0, 5, 6), from: 42, to: 165, behind: 14 },
    { ...EMBERS, long: creature.by(0, 0.95, 1.4), bend: [0, 0.2, -0.2] },
  );
  // The middle layer of three, and the longest. The core has to come after the spread of FIRE,
  // since the later key wins; placed before it, the paler core of FIRE would return.
  mane(
    creature,
    { count: 6, from: 12, to: 150, behind: 36 },
    { ...FIRE, core: '#ff9a24', long: creature.by(0, 1.55, 2.1), bend: [0, 0.22, -0.15] },
  );
  mane(
    creature,
    { count: 3, from: 30, to: 130, behind: 62 },
    { ...EMBERS, long: creature.by(0, 1.2, 1.9), bend: [0, 0.25, 0] },
  );
  // Joins a place at the back of the head to places on the spine, so that the mane runs on down
  // the neck without a break.
  row(
    creature,
    [creature.onHead(180, 25), ...spine(body, 2, 0, 0.3)],
    { ...EMBERS, long: creature.by(0, 1.1, 1.8), comb: BACKWARD, bend: [0, 0.2, 0] },
    0,
  );
  // From here on there is only the last stage, so measures are plain numbers.
  if (creature.stage === 1) return;

  creature.gloss = GOLD[2];
  collar(creature, body, { count: 3, to: 70, high: 0.5, droop: 1.3 }, { ...EMBERS, long: 1.3 });
  // Lies behind and a little above the head. The out given last replaces the one that came with
  // the spot, turning the disc to face forward.
  const sun = { ...beside(creature.onHead(180, 30), [0, 0.3, -0.5]), out: FORWARD };
  halo(creature, sun, 2.35, 0.14, GOLD);
  // Rays stand on the ring of the halo, so 2.35 must match the radius given there. Counted from
  // the top, 0 gives the direction [0, 1, 0] and 96 gives about [0.99, -0.1, 0], just under level.
  // The remainder by 64 is 0 for 0 and 64, which get the long rays, and 32 for the other two,
  // which get short ones. All lie on the left or the middle; the right side depends on spots being
  // twinned.
  for (const degrees of [0, 32, 64, 96]) {
    const ray = aim(90, 90 - degrees);
    sprout(creature, beside(sun, [ray[0] * 2.35, ray[1] * 2.35, 0]), {
      kind: 'shard',
      long: degrees % 64 ? 0.55 : 0.95,
      wide: 0.2,
      toward: ray,
      color: GOLD,
      glow: true,
    });
  }
  bunch(creature, onLimb(creature, 'front_shin_L', 'front_paw_L', 0.7, [1, 0, -0.5]), 2, 30, {
    ...FIRE,
    long: 1.3,
    toward: [0.5, 1, -0.5],
  });
  badge(creature, creature.onHead(0, 38), DIAMOND, 0.2, ['#fff6c4', '#ff4a2a']);
};
