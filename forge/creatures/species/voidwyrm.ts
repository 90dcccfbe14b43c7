// A wyrm of starless dark, split by rifts of light, that keeps a small black sun as a toy.
import {
  add,
  aim,
  bead,
  bunch,
  type Design,
  dots,
  eyes,
  fan,
  HEAD,
  halo,
  horn,
  leatherWings,
  muzzle,
  nape,
  rings,
  row,
  serpent,
  skull,
  spine,
  type V3,
} from '../kit';

const VOID = '#35225f';
const MASK = '#e2d8ff';
const RIFT = '#ff4fd8';
const BONE = ['#8f7fd0', '#f4ecff'];
const FLARE = { kind: 'flame', color: ['#6a24d8', RIFT], core: '#ffd0f8' } as const;

export const voidwyrm: Design = (creature) => {
  const reach = creature.by(0.9, 1.35, 1.95);
  const ground: V3[] = [
    [0, -0.9, 0],
    [-0.15, -1.7, 0.45],
    [-0.3, -1.95, 1.2],
    [-0.5, -1.8, 1.9],
    [-0.7, -1.95, 2.5],
  ];
  const body = serpent(
    creature,
    {
      girth: creature.by(0.55, 0.75, 1.1),
      throat: creature.by(0.42, 0.52, 0.68),
      height: creature.by(2.6, 4, 5.8),
      curve: creature.by(0.7, 1.3, 1.9),
      ground: ground.map(([x, z, lift]) => [x * reach, z * reach, lift * reach]),
    },
    { coat: VOID, belly: '#8f6fe0', grooves: VOID },
  );
  // The match looks down on it: the face is a pale mask, with eyes that burn upwards.
  creature.headSize = creature.by(1.05, 1.15, 1.28);
  skull(creature, MASK, { cheeks: 0.4 });
  muzzle(creature, {
    color: MASK,
    chin: '#8f7fd0',
    long: creature.by(0.3, 0.7, 1.1),
    wide: 0.38,
    lip: RIFT,
    fangs: creature.by(0.06, 0.14, 0.26),
    smile: 0.9,
  });
  const glare = { iris: [RIFT, '#ffe6fb'], core: '#ffffff', ink: '#12082c', tilt: 18 } as const;
  eyes(creature, 'glowing', {
    ...glare,
    core: glare.ink,
    pupil: 'slit',
    pupilSize: 0.36,
    glint: 0.7,
    top: 0.12,
    slant: 0.25,
    apart: 36,
    high: creature.by(14, 24, 30),
    size: creature.by(1.25, 1.4, 1.6),
    lash: 0.09,
  });
  creature.mark(
    VOID,
    HEAD,
    dots([creature.onHead(39, creature.by(14, 24, 30))], creature.by(0.5, 0.52, 0.56)),
  );
  nape(creature, VOID, 'cap');
  nape(creature, RIFT, 'chevrons');
  creature.bearing = { jaw: creature.by(0, 0, 0.8) };
  if (creature.stage > 0)
    eyes(creature, 'glowing', { ...glare, apart: 15, high: 56, size: 0.45, lash: 0.05 });
  horn(creature, creature.onHead(85, 42), {
    way: [
      [0.45, 0.2, -0.2],
      [0.7, 0.7, -0.2],
      [0.35, 1.25, 0],
    ],
    size: creature.by(0.75, 1.3, 1.9),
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
  creature.shine(RIFT, /^coil/, rings(body.coil, 5, 0.2));
  row(creature, spine(body, creature.by(2, 4, 5), 0.1, 0.34), {
    ...FLARE,
    long: creature.by(0.6, 1, 1.5),
    bend: [0, 0.4, 0],
  });
  bunch(creature, { ...body.coil.end, single: true }, 2, 35, { ...FLARE, long: creature.by(0.9, 1.3, 2) });

  const size = creature.by(0.3, 0.5, 0.85);
  const tip = body.coil.end;
  const sun = { ...tip, at: add(tip.at, [0, creature.by(1.3, 1.9, 2.9), 0]), out: aim(35, 55), single: true };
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
