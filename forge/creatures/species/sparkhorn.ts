// A lamb whose fleece is a hedge and whose golden horns wind up like coils, crackling at the tips.
import {
  add,
  afloat,
  type Bearing,
  beside,
  build,
  DEER,
  type Design,
  DOWN,
  ears,
  eyes,
  facing,
  fan,
  flower,
  halo,
  horn,
  muzzle,
  puff,
  quadruped,
  SIDEWAYS,
  skull,
  spiral,
  sprout,
  UP,
  type V2,
  type V3,
} from '../kit';

const FACE = '#7a6aa8';
const WOOL = '#c9f0b0';
const GOLD = ['#d9861c', '#ffd23c', '#fff3ad'];
const SPARK = { kind: 'bolt', color: ['#2fc9e8', '#e6ffff'], glow: true } as const;
const LEAF = { kind: 'leaf', color: ['#1f8f5a', '#7fe05a'] } as const;

export const sparkhorn: Design = (creature) => {
  const frame = build(creature, DEER, {
    height: creature.by(1.3, 2.1, 3),
    neck: creature.by<V2>([1.15, 0.65], [1.45, 1.05], [1.7, 1.7]),
    stance: creature.by(0.38, 0.55, 1),
  });
  const body = quadruped(creature, frame, FACE, { kind: 'hoof', color: GOLD[1] });
  skull(creature, FACE, { size: [0.96, 0.9, 0.96], cheeks: 0.4 });
  muzzle(creature, {
    color: '#f7e0e6',
    long: creature.by(0.2, 0.42, 0.62),
    wide: 0.34,
    nose: '#d9668a',
    noseSize: 0.1,
  });
  eyes(creature, 'merry', { iris: ['#0f7a8f', '#7ff7ff'], pupil: 'bar', bottom: 0.1, size: 0.92, apart: 33 });
  creature.bearing = creature.by<Bearing>({ tilt: -7 }, {}, { nod: 6 });
  ears(creature, {
    shape: 'leaf',
    long: 0.65,
    wide: 0.24,
    color: FACE,
    inner: '#ffc9d9',
    root: 92,
    lean: 112,
  });
  const tip = horn(creature, creature.onHead(72, 42), {
    way: spiral(creature.by(0.9, 1.1, 1.3), 1.05),
    size: creature.by(0.8, 1.25, 1.85),
    radius: creature.by(0.26, 0.38, 0.56),
    color: ['#f0a824', '#ffd23c', '#f0a824', '#ffe27a', '#f0a824', '#fff3ad'],
    face: SIDEWAYS,
  });
  sprout(creature, tip, { ...SPARK, long: creature.by(0.5, 0.9, 1.5), toward: [1, 0.5, 0.3] });
  creature.gloss = GOLD[1];

  const fleece = (at: V3, bone: string, size: number): void =>
    puff(creature, { at, out: UP, bone }, size, WOOL, 18);
  fleece(add(body.chest, [0, 0.12, 0]), 'spine_02', body.girth * creature.by(1.5, 1.45, 1.4));
  fleece(add(body.hips, [0, 0.15, 0]), 'spine_01', frame.hips * creature.by(1.5, 1.45, 1.25));
  puff(creature, beside(creature.onHead(0, 75), [0, -0.05, 0]), [0.62, 0.42, 0.6], WOOL, 9);
  creature.blush('#fbfff0', /puff/, facing(UP, 0.7), 0.4);
  creature.blush('#3fae7a', /puff/, facing(DOWN, 0.4), 0.5);
  fan(creature, beside(creature.onHead(0, 80), [0, 0.3, 0]), 2, 80, {
    ...LEAF,
    long: creature.by(0.5, 0.65, 0.8),
    toward: UP,
  });
  fan(creature, beside(body.back(1.4), [0, 0.3, -0.3]), 3, 70, {
    ...LEAF,
    long: creature.by(0.7, 1, 1.6),
    toward: [0, 1, -0.8],
  });
  const top = beside(body.back(0.55), [0, body.girth * 0.42, 0]);
  flower(creature, top, body.girth * 0.6, ['#2f7fe8', '#8fe6ff'], GOLD[1], 6);
  if (creature.stage < 2) return;
  sprout(creature, creature.onHead(0, -58), { kind: 'tuft', long: 1.2, color: '#fbfff0', toward: DOWN });
  for (const [index, radius] of [0.55, 0.95, 1.4].entries())
    halo(
      creature,
      afloat(creature, add(top.at, [0, 0.8 + index * 0.65, -0.5 - index * 0.15]), [
        0.1 * (index - 1),
        1,
        0.15,
      ]),
      radius,
      0.1,
      SPARK.color,
    );
};
