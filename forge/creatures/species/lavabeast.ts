// A slow, low tortoise whose shell is a crust on molten rock. It ends as a volcano on four pillars, with a long neck.
import {
  above,
  add,
  aim,
  all,
  BACKWARD,
  type Body,
  BRUTE,
  bead,
  build,
  bunch,
  type Creature,
  collar,
  cracks,
  type Design,
  dots,
  eyes,
  facing,
  HEAD,
  LEGS,
  LIZARD,
  mix,
  muzzle,
  onLimb,
  quadruped,
  rocks,
  type Spot,
  skull,
  sprout,
  stripes,
  tail,
  UP,
  type V2,
  type V3,
  volcano,
} from '../kit';

/**
 * Builds a tortoise on a low frame, or on a tall pillar-legged one in the last stage, and sets a
 * cracked, glowing shell on it. The shell's middle and size are worked out once, and a local
 * helper turns angles into places on its surface, so rocks, shards, flames and the volcano all
 * follow it. The tail returns its end for the burning club. The last stage hands that helper on to
 * a second function for the mountain and throat.
 */
const HIDE = '#a89ca8';
const BASALT = '#38303c';
const ASH = '#665a66';
const LAVA = '#ff7a1c';
const HOT = ['#e8401c', '#ff9a24', '#fff08a'];

export const lavabeast: Design = (creature) => {
  // Its last values are zero because the colossus takes over at that stage. Both frames are built
  // before one is picked.
  const crawler = build(creature, LIZARD, {
    neck: creature.by<V2>([0.55, 1.35], [0.6, 1.8], [0, 0]),
    stance: creature.by(0.85, 1.3, 0),
    legs: creature.by<V3>([0.34, 0.3, 0.34], [0.5, 0.42, 0.46], [0, 0, 0]),
    energy: 0.6,
  });
  const colossus = build(creature, BRUTE, {
    height: 2.7,
    slope: 0.1,
    length: 2.7,
    chest: 1.6,
    hips: 1.5,
    throat: 0.8,
    neck: [2.5, 2.9],
    legs: [1.05, 0.85, 0.95],
    stance: 1.85,
    energy: 0.5,
  });
  const frame = creature.by(crawler, crawler, colossus);
  const body = quadruped(creature, frame, HIDE, { kind: 'paw', color: HIDE, claws: BASALT });
  skull(creature, HIDE, { size: [creature.by(1.05, 1.05, 1.15), 0.82, 1] });
  muzzle(creature, {
    color: HIDE,
    chin: '#ff7a3c',
    long: creature.by(0.14, 0.3, 0.6),
    wide: 0.52,
    jaw: 1.2,
    tusks: creature.by(0, 0.1, 0.3),
    lip: '#5a2020',
  });
  eyes(creature, creature.by('sleepy', 'sleepy', 'fierce'), {
    iris: ['#a8300f', '#ffd23c'],
    hood: '#e8561f',
    apart: 35,
    high: 10,
    top: 0.32,
  });
  creature.mark(
    '#e8561f',
    HEAD,
    dots([creature.onHead(0, 48), creature.onHead(55, 55), creature.onHead(180, 70)], 0.18),
  );
  creature.mark('#e8561f', LEGS, stripes(UP, creature.by(0.45, 0.6, 0.9), 0.35));

  // A little nearer the hips than the chest, and raised by about half the girth so the shell rides
  // on the back.
  const middle = add(mix(body.chest, body.hips, 0.55), [0, body.girth * 0.55, 0]);
  const size = creature.by<V3>([1.4, 1.45, 1.45], [1.85, 1.6, 2], [2.9, 2.1, 3]);
  creature.ball('spine_01', middle, size, BASALT, { island: 'shell' });
  // Cuts the underside flat. The carving ball's top lies 0.2 of the shell's height radius below
  // the middle, for instance 0.42 when that radius is 2.1. At 9 wide it is so shallow that the cut
  // looks level. The shared island name ties it to the shell.
  creature.ball('spine_01', add(middle, [0, -size[1] * 0.2 - 2.5, 0]), [9, 2.5, 9], BASALT, {
    island: 'shell',
    carve: true,
    blend: 0.15,
  });
  creature.shine(LAVA, /shell/, cracks(creature.by(0.8, 1.05, 1.4), creature.by(0.055, 0.07, 0.09)));
  // Stretches the aimed direction by the three shell radii, which puts the point on the ellipsoid.
  // Straight up with a height radius of 1.45 gives a place 1.45 above the middle. The outward
  // direction stays the plain aim, not the exact surface normal.
  const onShell = (heading: number, elevation: number): Spot => {
    const out = aim(heading, elevation);
    return { at: add(middle, [out[0] * size[0], out[1] * size[1], out[2] * size[2]]), out, bone: 'spine_01' };
  };
  // Six degrees down is about 0.10 of the height radius, still above the flat cut at 0.2, so the
  // rocks line the rim and hide its edge.
  rocks(
    creature,
    [45, 78, 110, 142, 180].map((heading) => onShell(heading, -6)),
    body.girth * 0.52,
    [BASALT, ASH],
  );
  if (creature.stage > 0)
    sprout(creature, [onShell(65, 30), onShell(120, 28)], {
      kind: 'shard',
      long: creature.by(0, 0.8, 1.4),
      wide: creature.by(0, 0.36, 0.55),
      color: [BASALT, '#b8382a', LAVA],
    });
  // Small flames mark the top of a young shell; at stage 2 the volcano takes their place.
  if (creature.stage < 2)
    bunch(creature, onShell(0, 90), 2, 40, {
      kind: 'flame',
      long: creature.by(0.6, 0.9, 0),
      color: HOT.slice(0, 2),
      core: HOT[2],
    });
  else mountain(creature, body, onShell);
  // Only the end is kept: the glowing ball there has a radius of 0.55 of the girth against 0.22
  // for the tail itself, so it reads as a club.
  const club = tail(
    creature,
    body,
    'level',
    creature.by(1.5, 2.3, 3.2),
    [body.girth * 0.5, body.girth * 0.3, body.girth * 0.22],
    HIDE,
  ).end;
  bead(creature, club, body.girth * 0.55, HOT, true);
  bunch(creature, club, 5, 70, { kind: 'shard', long: body.girth * 1.3, color: [BASALT, ASH] });
  if (creature.stage > 0)
    sprout(creature, creature.onHead(95, 25), {
      kind: 'shard',
      long: creature.by(0, 0.6, 1.1),
      wide: 0.28,
      color: [BASALT, ASH],
      comb: BACKWARD,
    });
};

/**
 * Dresses the last stage only, and must run after the shell exists because onShell measures from
 * it. The volcano leans slightly off the summit at 84 degrees.
 */
function mountain(
  creature: Creature,
  body: Body,
  onShell: (heading: number, elevation: number) => Spot,
): void {
  volcano(creature, onShell(180, 84), 2.1, [BASALT, ASH], HOT);
  // One mask serves both the tint and the glow, so the bright stripes cannot spill past the
  // coloured throat.
  const throat = all(facing([0, -0.6, 1], 0.6), above(body.chest[1] - 0.6));
  creature.mark('#e8561f', /^neck|^spine_02/, throat);
  creature.shine(HOT[2], /^neck|^spine_02/, all(throat, stripes(UP, 0.55, 0.2)));
  collar(
    creature,
    body,
    { count: 4, from: 70, high: 0.7, droop: 0.6 },
    { kind: 'shard', long: 1.1, wide: 0.42, color: [BASALT, '#b8382a', LAVA] },
  );
  // Each pair names an upper bone and the one after it; at 0.85 of the way the rocks sit just
  // above the joint.
  for (const [leg, shin] of [
    ['front_leg_L', 'front_shin_L'],
    ['hind_leg_L', 'hind_shin_L'],
  ])
    rocks(creature, onLimb(creature, leg, shin, 0.85, [1, 0, 0.5]), [0.55, 0.75, 0.7], [BASALT, ASH]);
  creature.bearing = { jaw: 0.5 };
}
