// A wyrm of starless dark, split by rifts of light, that keeps a small black sun as a toy.
import {
  add,
  aim,
  bead,
  bunch,
  type Design,
  DOWN,
  dots,
  everywhere,
  eyes,
  facing,
  fan,
  HEAD,
  halo,
  horn,
  jagged,
  leatherWings,
  muzzle,
  nape,
  serpent,
  skull,
  UP,
  type V3,
} from '../kit';

/**
 * Builds the voidwyrm from a serpent body whose lower part lies in a coil and whose neck carries a
 * pale head. The coil's path is drawn once and scaled to the stage, and its end then serves as the
 * anchor for both the tail flames and the black sun. The coil is darkened over the serpent's coat
 * before its underside and rifts are marked. A second pair of eyes opens from stage 1, and wings
 * come at stage 2.
 */
const VOID = '#2a1758';
const DUSK = '#7d5fd6';
const MASK = '#f4eeff';
const RIFT = '#ff4fd8';
const BONE = ['#c9b8ff', '#ffffff'];
const FLARE = { kind: 'flame', color: ['#6a24d8', RIFT], core: '#ffd0f8' } as const;

export const voidwyrm: Design = (creature) => {
  const reach = creature.by(0.85, 1.12, 1.65);
  // Each point is sideways, forwards, then lift, with the height last. The path runs round on the
  // ground until the last two points, which raise the tail's end: a lift of 1 becomes 0.85 at
  // stage 0 and 1.65 at stage 2.
  const coil: V3[] = [
    [0.5, -0.7, 0],
    [1.2, -0.3, 0],
    [1.1, 0.75, 0],
    [0, 1.3, 0],
    [-1.1, 0.8, 0],
    [-1.5, -0.2, 0.25],
    [-1.75, -0.8, 1],
  ];
  const body = serpent(
    creature,
    {
      girth: creature.by(0.5, 0.66, 0.98),
      throat: creature.by(0.44, 0.54, 0.7),
      height: creature.by(2.8, 4.1, 5.9),
      curve: creature.by(0.4, 0.7, 1.1),
      ground: coil.map(([x, z, lift]) => [x * reach, z * reach, lift * reach]),
    },
    { coat: DUSK, belly: MASK, grooves: '#a48cec' },
  );
  // The match looks down on it: a pale head with eyes that burn upwards, over a coil as dark as night.
  creature.mark(VOID, /^coil/, everywhere);
  // These two marks have to follow the one that covers the whole coil, or it would paint them out.
  creature.mark(DUSK, /^coil/, facing(DOWN, 0.25));
  creature.shine(RIFT, /^coil/, jagged(facing(UP, 0.965), 0.03, 0.8));
  creature.headSize = creature.by(1.15, 1.45, 1.6);
  skull(creature, MASK, { cheeks: 0.4 });
  muzzle(creature, {
    color: MASK,
    chin: '#b9a6f0',
    long: creature.by(0.26, 0.45, 0.75),
    wide: 0.44,
    lip: '#8a1f9c',
    fangs: creature.by(0.06, 0.14, 0.26),
    smile: 0.9,
  });
  const glare = { iris: ['#ff1fc4', '#ffb0f0'], core: '#ffffff', ink: '#12082c', tilt: 18 } as const;
  // The core is set again after the spread, so the main eyes get a dark core where the small upper
  // pair keeps the white one.
  eyes(creature, 'glowing', {
    ...glare,
    core: glare.ink,
    pupil: 'slit',
    pupilSize: 0.32,
    glint: 0.7,
    top: 0.05,
    slant: 0.3,
    ageing: 0.6,
    apart: 36,
    high: creature.by(14, 24, 30),
    size: creature.by(1.25, 1.45, 1.65),
    lash: 0.09,
  });
  // A dark patch behind each main eye. Its heights repeat the eyes' 14, 24 and 30, so the two
  // lists must be changed together.
  creature.mark(
    glare.ink,
    HEAD,
    dots([creature.onHead(39, creature.by(14, 24, 30))], creature.by(0.5, 0.54, 0.58)),
  );
  nape(creature, DUSK, 'chevrons');
  creature.bearing = { jaw: creature.by(0, 0, 0.8) };
  if (creature.stage > 0)
    eyes(creature, 'glowing', { ...glare, apart: 15, high: 56, size: 0.45, lash: 0.05 });
  horn(creature, creature.onHead(85, 42), {
    way: [
      [0.45, 0.2, -0.2],
      [0.7, 0.7, -0.2],
      [0.35, 1.25, 0],
    ],
    size: creature.by(0.75, 1.15, 1.75),
    radius: creature.by(0.22, 0.28, 0.36),
    color: BONE,
  });
  fan(creature, creature.onHead(100, -12), creature.by(1, 2, 3), 45, {
    kind: 'thorn',
    long: creature.by(0.45, 0.8, 1.2),
    wide: 0.18,
    color: BONE,
    toward: [1, 0, -0.6],
  });
  bunch(creature, { ...body.coil.end, single: true }, 2, 35, { ...FLARE, long: creature.by(0.9, 1.3, 2) });

  // One size drives both sun and ring: at 0.68 the ring's radius is 0.986 and its thickness about
  // 0.088, which leaves a gap round the sun.
  const size = creature.by(0.28, 0.4, 0.68);
  const tip = body.coil.end;
  // Copies the tail's end and moves it, so the original is left as it was. The sun hangs straight
  // above the tail at the first two stages and is carried 1.9 to one side at the last.
  const sun = {
    ...tip,
    at: add(tip.at, creature.by<V3>([0, 1.2, 0], [0, 1.6, 0], [-1.9, 1.3, 0.4])),
    out: aim(35, 55),
    single: true,
  };
  bead(creature, sun, size, '#0c061f', true);
  halo(creature, sun, size * 1.45, size * 0.13, ['#ffd0f8', RIFT]);
  if (creature.stage === 2)
    leatherWings(creature, {
      root: body.back(0.17, 60),
      span: 5,
      raise: 14,
      arm: VOID,
      skin: ['#1a0f3a', '#6a24d8', RIFT],
      claw: BONE[1],
    });
};
