// Two legs under an upright or leaning trunk: birds, golems, trees, and beasts that have learnt to stand.
import { twoLegged } from '../motion/performers';
import type { Creature, Spot } from '../sculpt/creature';
import { type Mask, patch } from '../sculpt/masks';
import { add, aim, distance, mix, step, sub, unit, type V2, type V3 } from '../sculpt/vector';
import { type Body, trunkBones, trunkOf } from './body';
import { claw, type FootLook, foot } from './feet';

export interface BipedBuild {
  /** Height of the hips' middle. */
  readonly height: number;
  /** The chest from the hips, and the head from the chest: up and forward. */
  readonly trunk: V2;
  readonly neck: V2;
  /** Radii. */
  readonly hips: number;
  readonly chest: number;
  readonly throat: number;
  /** How much wider than deep the chest is. */
  readonly broad?: number;
  /** Radii of thigh, shin and foot. */
  readonly legs: V3;
  readonly stance: number;
  readonly energy?: number;
}

export interface BipedBody extends Body {
  /** An oval over breast and belly. */
  readonly bib: Mask;
  readonly shoulder: V3;
}

/** Where the left arm grows, and the bone that carries it when that is not the chest's. */
export interface Shoulders {
  readonly shoulder: V3;
  readonly carrier?: string;
}

export interface ArmBuild {
  /** The elbow from the shoulder, and the hand from the elbow. */
  readonly elbow: V3;
  readonly hand: V3;
  /** Radii of shoulder, forearm and hand. */
  readonly radii: V3;
  readonly color: string;
  readonly hands?: string;
  readonly claws?: string;
}

export function biped(creature: Creature, build: BipedBuild, coat: string, feet: FootLook): BipedBody {
  const hips: V3 = [0, build.height, -build.trunk[1] * 0.3];
  const chest = add(hips, [0, ...build.trunk]);
  const head = add(chest, [0, ...build.neck]);
  const wide = build.chest * (build.broad ?? 1);
  trunkBones(creature, hips, chest, head);
  creature.ball('spine_01', hips, build.hips, coat);
  creature.limb(
    'spine_01',
    {
      from: hips,
      to: chest,
      fromRadius: Math.min(build.hips, build.chest) * 0.85,
      toRadius: build.chest * 0.7,
    },
    coat,
    { blend: 0.2 },
  );
  creature.ball('spine_02', chest, [wide, build.chest, build.chest], coat, { blend: 0.4 });
  creature.limb(
    'neck',
    {
      from: mix(chest, head, 0.2),
      to: add(head, [0, -0.25, -0.15]),
      fromRadius: (build.chest * 0.6 + build.throat) / 2,
      toRadius: build.throat,
    },
    coat,
    { blend: 0.3 },
  );
  // Feathers round off the waist and draw the rump out to a point.
  if (feet.kind === 'talon')
    creature.limb(
      'spine_01',
      {
        from: mix(hips, chest, 0.45),
        to: add(hips, [0, -0.05, -build.hips * 1.1]),
        fromRadius: (build.hips + build.chest) * 0.54,
        toRadius: build.hips * 0.4,
      },
      coat,
      { blend: 0.2 },
    );
  leg(creature, build, hips, coat, feet);

  const long = distance(creature.joint('leg_L'), creature.joint('foot_L'));
  const measures = {
    height: head[1],
    girth: Math.max(build.chest, build.hips),
    energy: build.energy ?? creature.by(1, 0.9, 0.75),
  };
  creature.performer = twoLegged(measures, { long, stagger: long * creature.by(0, 0.08, 0.12) });
  const body = trunkOf(creature, hips, chest, build.chest);
  const round = (build.chest + build.hips) / 2;
  const breast = creature.spot(/^spine/, mix(hips, chest, 0.5), [0, -0.15, 1]).at;
  const bib = patch(breast, [
    round * 0.74,
    round * 0.75 + build.trunk[0] * 0.5,
    round * 0.8 + build.trunk[1] * 0.5,
  ]);
  return { ...body, bib, shoulder: add(chest, [wide * 0.88, build.chest * 0.3, 0]) };
}

/** Returns the left hand, looking along the forearm. */
export function arms(creature: Creature, body: Shoulders, arm: ArmBuild): Spot {
  const [upper, fore, fist] = arm.radii;
  const elbow = add(body.shoulder, arm.elbow);
  const hand = add(elbow, arm.hand);
  const way = unit(sub(hand, elbow));
  creature.bone('arm_L', body.carrier ?? 'spine_02', body.shoulder);
  creature.bone('forearm_L', 'arm_L', elbow);
  creature.bone('hand_L', 'forearm_L', hand);
  creature.limb(
    'arm_L',
    { from: body.shoulder, to: elbow, fromRadius: upper, toRadius: Math.min(upper, fore) * 0.85 },
    arm.color,
    { blend: 0.15 },
  );
  creature.limb(
    'forearm_L',
    { from: elbow, to: hand, fromRadius: Math.min(upper, fore) * 0.85, toRadius: fore },
    arm.color,
    { blend: 0.06 },
  );
  creature.ball('hand_L', step(hand, way, fist * 0.3), fist, arm.hands ?? arm.color, { blend: 0.1 });
  for (const heading of arm.claws ? [-50, 5, 60] : []) {
    const finger = unit(step(way, aim(heading, -10), 0.8));
    claw(
      creature,
      'hand_L',
      step(hand, finger, fist * 0.9),
      unit(add(finger, way)),
      fist * 1.15,
      arm.claws ?? arm.color,
    );
  }
  return { at: hand, out: way, bone: 'hand_L' };
}

function leg(creature: Creature, build: BipedBuild, hips: V3, coat: string, feet: FootLook): void {
  const [thigh, shin, size] = build.legs;
  const ground: V3 = [build.stance, 0, 0];
  const top = add(hips, [Math.min(build.stance, build.hips * 0.6), -build.hips * 0.15, 0]);
  const ankle = add(ground, [0, size * 0.7, 0]);
  const long = distance(top, ankle);
  const birdlike = feet.kind === 'talon';
  const knee = add(mix(top, ankle, 0.52), birdlike ? [0, 0, -long * 0.13] : [long * 0.05, 0, long * 0.15]);
  creature.bone('leg_L', 'spine_01', top);
  creature.bone('shin_L', 'leg_L', knee);
  creature.bone('foot_L', 'shin_L', ankle);
  creature.limb(
    'leg_L',
    { from: top, to: knee, fromRadius: thigh, toRadius: birdlike ? shin * 1.5 : shin * 1.12 },
    coat,
    { blend: 0.15 },
  );
  creature.limb(
    'shin_L',
    { from: knee, to: ankle, fromRadius: shin * 1.1, toRadius: shin * 0.95 },
    birdlike ? feet.color : coat,
    { blend: 0.05 },
  );
  foot(creature, 'foot_L', ground, size, feet);
}
