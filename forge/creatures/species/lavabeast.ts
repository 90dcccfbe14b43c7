// A slow, low tortoise whose shell is a crust on molten rock, with a club to match.
import {
  add,
  aim,
  BACKWARD,
  bead,
  build,
  bunch,
  cracks,
  type Design,
  dots,
  eyes,
  HEAD,
  LEGS,
  LIZARD,
  mix,
  muzzle,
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

const HIDE = '#a89ca8';
const BASALT = '#38303c';
const ASH = '#665a66';
const LAVA = '#ff7a1c';
const HOT = ['#e8401c', '#ff9a24', '#fff08a'];

export const lavabeast: Design = (creature) => {
  const frame = build(creature, LIZARD, {
    neck: creature.by<V2>([0.55, 1.35], [0.6, 1.8], [0.7, 2.5]),
    stance: creature.by(0.85, 1.3, 2),
    legs: creature.by<V3>([0.34, 0.3, 0.34], [0.5, 0.42, 0.46], [0.8, 0.66, 0.7]),
    energy: 0.6,
  });
  const body = quadruped(creature, frame, HIDE, { kind: 'paw', color: HIDE, claws: BASALT });
  skull(creature, HIDE, { size: [1.05, 0.82, 1] });
  muzzle(creature, {
    color: HIDE,
    chin: '#ff7a3c',
    long: creature.by(0.14, 0.3, 0.45),
    wide: 0.52,
    jaw: 1.2,
    tusks: creature.by(0, 0.1, 0.3),
    lip: '#5a2020',
  });
  eyes(creature, 'sleepy', { iris: ['#a8300f', '#ffd23c'], hood: '#e8561f', apart: 35, high: 10, top: 0.32 });
  creature.mark(
    '#e8561f',
    HEAD,
    dots([creature.onHead(0, 48), creature.onHead(55, 55), creature.onHead(180, 70)], 0.18),
  );
  creature.mark('#e8561f', LEGS, stripes(UP, creature.by(0.45, 0.6, 0.8), 0.35));

  const middle = add(mix(body.chest, body.hips, 0.55), [0, body.girth * 0.55, 0]);
  const size = creature.by<V3>([1.4, 1.45, 1.45], [1.85, 1.6, 2], [2.6, 2, 2.8]);
  creature.ball('spine_01', middle, size, BASALT, { island: 'shell' });
  creature.ball('spine_01', add(middle, [0, -size[1] * 0.2 - 2.5, 0]), [9, 2.5, 9], BASALT, {
    island: 'shell',
    carve: true,
    blend: 0.15,
  });
  creature.shine(LAVA, /shell/, cracks(creature.by(0.8, 1.05, 1.4), creature.by(0.055, 0.07, 0.09)));
  const onShell = (heading: number, elevation: number): Spot => {
    const out = aim(heading, elevation);
    return { at: add(middle, [out[0] * size[0], out[1] * size[1], out[2] * size[2]]), out, bone: 'spine_01' };
  };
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
  if (creature.stage < 2)
    bunch(creature, onShell(0, 90), 2, 40, {
      kind: 'flame',
      long: creature.by(0.6, 0.9, 0),
      color: HOT.slice(0, 2),
      core: HOT[2],
    });
  else volcano(creature, onShell(180, 88), 1.25, [BASALT, ASH], HOT);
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
