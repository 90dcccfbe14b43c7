// Four legs, a trunk and a neck. Head, tail and everything special are the species' own.
import { fourLegged } from '../motion/performers';
import type { Creature } from '../sculpt/creature';
import { jagged, type Mask, patch } from '../sculpt/masks';
import { add, distance, mix, type V2, type V3 } from '../sculpt/vector';
import { type Body, trunkBones, trunkOf } from './body';
import { type FootLook, foot } from './feet';

export interface QuadrupedBuild {
  /** Height of the chest's middle, and how much lower the hips lie. */
  readonly height: number;
  readonly slope: number;
  /** From chest to hips. */
  readonly length: number;
  /** Radii. */
  readonly chest: number;
  readonly hips: number;
  readonly throat: number;
  /** The head from the chest: up and forward. */
  readonly neck: V2;
  /** Radii of upper leg, shin and foot. */
  readonly legs: V3;
  /** Half the distance between left and right feet. */
  readonly stance: number;
  /** Elbows and knees stand out sideways, as a lizard's do. */
  readonly sprawl?: boolean;
  /**
   * Zero is kept; only a missing value falls back to the creature's own default.
   */
  readonly energy?: number;
}

export interface QuadrupedBody extends Body {
  /** A furry patch on the chest. */
  readonly bib: Mask;
}

/**
 * Builds trunk, neck and left legs, then measures the finished legs for the performer. The trunk
 * bones must come first because the legs hang from spine_01 and spine_02, and the legs must exist
 * before their joints are read.
 */
export function quadruped(
  creature: Creature,
  build: QuadrupedBuild,
  coat: string,
  feet: FootLook,
): QuadrupedBody {
  // Z runs forward and the trunk is centred on the origin. Height 2, length 2 and slope 0.3 put
  // the chest at [0, 2, 1] and the hips at [0, 1.7, -1].
  const chest: V3 = [0, build.height, build.length / 2];
  const hips: V3 = [0, build.height - build.slope, -build.length / 2];
  const head = add(chest, [0, ...build.neck]);
  trunkBones(creature, hips, chest, head);
  // The waist ends a little thinner than the slimmer of hips and chest: radii 0.6 and 0.8 give
  // 0.564.
  creature.limb(
    'spine_01',
    {
      from: hips,
      to: mix(hips, chest, 0.5),
      fromRadius: build.hips,
      toRadius: Math.min(build.hips, build.chest) * 0.94,
    },
    coat,
  );
  creature.ball('spine_02', chest, [build.chest * 0.96, build.chest * 1.06, build.chest * 1.04], coat, {
    blend: 0.5,
  });
  // Starts a fifth of the way to the head and stops below and behind its centre. That last offset
  // is fixed, so it doesn't grow with the build.
  creature.limb(
    'neck',
    {
      from: mix(chest, head, 0.2),
      to: add(head, [0, -0.3, -0.25]),
      fromRadius: (build.chest * 0.8 + build.throat) / 2,
      toRadius: build.throat,
    },
    coat,
    { blend: 0.35 },
  );
  frontLeg(creature, build, chest, coat, feet);
  hindLeg(creature, build, hips, coat, feet);

  // The straight distance from top joint to paw, not the sum of the bent parts. The shorter pair
  // decides, since the gait takes one length for all legs.
  const long = Math.min(
    distance(creature.joint('front_leg_L'), creature.joint('front_paw_L')),
    distance(creature.joint('hind_leg_L'), creature.joint('hind_paw_L')),
  );
  // Height is that of the head's centre. Girth is at least 0.9 here, while trunkOf below gets the
  // real chest radius.
  const measures = {
    height: head[1],
    girth: Math.max(build.chest, 0.9),
    energy: build.energy ?? creature.by(1, 0.9, 0.75),
  };
  creature.performer = fourLegged(measures, { long, stagger: long * creature.by(0, 0.07, 0.1) });
  // The patch is only returned as a mask, not painted, and a taller neck stretches it.
  const breast = add(mix(chest, head, 0.22), [0, -0.1, build.chest * 0.8]);
  const bib = jagged(
    patch(breast, [build.chest * 0.56, build.chest * 0.55 + build.neck[0] * 0.3, build.chest * 0.9]),
    0.04,
    0.3,
    [1, 0, 0],
  );
  return { ...trunkOf(creature, hips, chest, build.chest), bib };
}

function frontLeg(creature: Creature, build: QuadrupedBuild, chest: V3, coat: string, feet: FootLook): void {
  const [upper, shin, size] = build.legs;
  const ground: V3 = [build.stance, 0, chest[2] + build.chest * 0.35];
  // The cap keeps the shoulder within the chest however wide the stance: chest 0.8 and stance 0.7
  // give 0.512, so the leg slants outwards.
  const top = add(chest, [
    Math.min(build.stance, build.chest * 0.64),
    -build.chest * 0.12,
    build.chest * 0.15,
  ]);
  const ankle = add(ground, [0, size * 0.8, 0]);
  // An upright elbow bends back, a sprawling one out and up.
  const elbow = add(
    mix(top, ankle, 0.5),
    build.sprawl ? [upper * 0.8, upper * 0.5, -0.15] : [upper * 0.1, 0, -upper * 0.4],
  );
  legBones(creature, 'front', 'spine_02', [top, elbow, ankle]);
  creature.limb('front_leg_L', { from: top, to: elbow, fromRadius: upper, toRadius: shin * 1.15 }, coat, {
    blend: 0.2,
  });
  creature.limb(
    'front_shin_L',
    { from: elbow, to: ankle, fromRadius: shin * 1.15, toRadius: shin * 0.95 },
    coat,
    { blend: 0.06 },
  );
  foot(creature, 'front_paw_L', ground, size, feet);
}

/**
 * The leg has three drawn parts but only two bones above the paw. The knee is no joint: both parts
 * down to the hock belong to hind_leg_L and swing as one.
 */
function hindLeg(creature: Creature, build: QuadrupedBuild, hips: V3, coat: string, feet: FootLook): void {
  const [upper, shin, size] = build.legs;
  const ground: V3 = [build.stance * 1.06, 0, hips[2] - build.hips * 0.35];
  const top = add(hips, [Math.min(build.stance, build.hips * 0.6), -build.hips * 0.1, 0]);
  const ankle = add(ground, [0, size * 0.8, 0]);
  const long = distance(top, ankle);
  // Knee forward and hock back make the zigzag. With a leg 1 long they lie 0.17 ahead of and 0.14
  // behind the line from hip to ankle.
  const knee = add(
    mix(top, ankle, 0.4),
    build.sprawl ? [upper * 0.8, upper * 0.4, 0.2] : [upper * 0.2, 0, long * 0.17],
  );
  // A sprawling leg bends almost at the knee, so its shin takes up nearly all of the lower part.
  const hock = build.sprawl ? mix(knee, ankle, 0.1) : add(mix(top, ankle, 0.66), [0, 0, -long * 0.14]);
  legBones(creature, 'hind', 'spine_01', [top, hock, ankle]);
  creature.limb(
    'hind_leg_L',
    {
      from: top,
      to: knee,
      fromRadius: Math.min(upper * 1.2, build.hips * 0.8),
      toRadius: (upper + shin) * 0.56,
    },
    coat,
    { blend: 0.18 },
  );
  creature.limb(
    'hind_leg_L',
    { from: knee, to: hock, fromRadius: (upper + shin) * 0.54, toRadius: shin * 1.02 },
    coat,
    { blend: 0.06 },
  );
  creature.limb(
    'hind_shin_L',
    { from: hock, to: ankle, fromRadius: shin * 1.02, toRadius: shin * 0.92 },
    coat,
    { blend: 0.05 },
  );
  foot(creature, 'hind_paw_L', ground, size * 0.92, feet);
}

/**
 * Each bone is the parent of the next, so the order matters. `bend` is the elbow in front but the
 * hock behind.
 */
function legBones(creature: Creature, end: string, parent: string, [top, bend, ankle]: readonly V3[]): void {
  creature.bone(`${end}_leg_L`, parent, top);
  creature.bone(`${end}_shin_L`, `${end}_leg_L`, bend);
  creature.bone(`${end}_paw_L`, `${end}_shin_L`, ankle);
}
