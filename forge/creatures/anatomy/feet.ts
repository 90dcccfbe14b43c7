// Paws, hooves, talons and the like. Each stands on the ground at `at` and is about `size` in radius.
import type { Creature } from '../sculpt/creature';
import { orb, sweep, turned } from '../sculpt/pieces';
import { add, aim, step, UP, type V3 } from '../sculpt/vector';

export interface FootLook {
  /**
   * The kinds are the keys of FEET, so a maker added to that table becomes a valid kind here too.
   */
  readonly kind: keyof typeof FEET;
  readonly color: string;
  /**
   * What this does depends on the kind: paw and talon grow claws only when it is set, pad paints
   * its round toe ends with it, and the other kinds ignore it.
   */
  readonly claws?: string;
}

type FootMaker = (creature: Creature, bone: string, at: V3, size: number, look: FootLook) => void;

const paw: FootMaker = (creature, bone, at, size, { color, claws }) => {
  creature.ball(bone, add(at, [0, size * 0.62, size * 0.2]), [size * 0.96, size * 0.64, size * 1.1], color, {
    blend: size * 0.35,
  });
  for (const across of [-0.56, 0, 0.56]) {
    // Outer toes sit further back: with size 1 the middle one is 1.05 ahead and the others 1.05 -
    // 0.56 * 0.35, about 0.85.
    const toe = add(at, [across * size, size * 0.42, size * (1.05 - Math.abs(across) * 0.35)]);
    // The half height equals the height of the toe's centre, so it just touches the ground; change
    // both together.
    creature.ball(bone, toe, [size * 0.35, size * 0.42, size * 0.44], color, { blend: 0.04 });
    if (claws) claw(creature, bone, toe, aim(across * 25, 0), size * 0.85, claws);
  }
};

const hoof: FootMaker = (creature, bone, at, size, { color }) => {
  // Pairs of radius and height as shares of the size, from the middle of the sole outwards and up.
  // Starting at radius 0 gives the hoof a flat underside.
  const profile = [
    [0, 0],
    [0.95, 0],
    [1.05, 0.1],
    [1, 0.55],
    [0.86, 1.15],
    [0.5, 1.3],
  ] as const;
  creature.add(
    bone,
    turned(
      at,
      UP,
      profile.map(([radius, height]) => [radius * size, height * size]),
      color,
      12,
    ),
    true,
  );
};

const talon: FootMaker = (creature, bone, at, size, { color, claws }) => {
  // Three front toes 42 degrees apart and a shorter one straight back.
  for (const heading of [-38, 4, 46, 180]) {
    const way = aim(heading, 0);
    const root = add(at, [0, size * 0.45, 0]);
    const tip = step(add(at, [0, size * 0.3, 0]), way, size * (heading === 180 ? 0.8 : 1.4));
    creature.limb(bone, { from: root, to: tip, fromRadius: size * 0.38, toRadius: size * 0.3 }, color, {
      blend: 0.06,
    });
    if (claws) claw(creature, bone, tip, way, size * 0.75, claws);
  }
};

/** Splayed toes that end in round pads. */
const pad: FootMaker = (creature, bone, at, size, { color, claws }) => {
  for (const heading of [-35, 15, 65]) {
    const tip = step(add(at, [0, size * 0.3, 0]), aim(heading, 0), size * 1.4);
    creature.limb(
      bone,
      { from: add(at, [0, size * 0.5, 0]), to: tip, fromRadius: size * 0.45, toRadius: size * 0.22 },
      color,
      { blend: 0.06 },
    );
    // The pad's half height matches the tip's height of 0.3, which rests it on the ground.
    creature.add(bone, orb(tip, [size * 0.42, size * 0.3, size * 0.42], claws ?? color), true);
  }
};

const root: FootMaker = (creature, bone, at, size, { color }) => {
  for (const heading of [-25, 35, 100, 170]) {
    const tip = step(add(at, [0, size * 0.2, 0]), aim(heading, 0), size * 1.45);
    creature.limb(
      bone,
      { from: add(at, [0, size * 0.7, 0]), to: tip, fromRadius: size * 0.6, toRadius: size * 0.2 },
      color,
      { blend: 0.15 },
    );
  }
};

const stone: FootMaker = (creature, bone, at, size, { color }) =>
  creature.boulder(bone, add(at, [0, size * 0.62, size * 0.15]), [size, size * 0.66, size * 1.2], color);

const nub: FootMaker = (creature, bone, at, size, { color }) =>
  creature.ball(bone, add(at, [0, size * 0.65, size * 0.25]), [size * 0.9, size * 0.65, size * 1.2], color, {
    blend: size * 0.4,
  });

/**
 * Must stay below the makers, as constants can't be read before they are set.
 */
const FEET = { paw, hoof, talon, pad, root, stone, nub };

export function foot(creature: Creature, bone: string, at: V3, size: number, look: FootLook): void {
  FEET[look.kind](creature, bone, at, size, look);
}

/**
 * Grows along `way`, nearly level for just over half its length, then hooks down by about a third
 * of it. The width falls to zero at the tip.
 */
export function claw(creature: Creature, bone: string, from: V3, way: V3, long: number, color: string): void {
  const path = [
    from,
    add(step(from, way, long * 0.55), [0, long * 0.02, 0]),
    add(step(from, way, long), [0, -long * 0.32, 0]),
  ];
  creature.add(
    bone,
    sweep({ path, width: (share) => long * 0.27 * (1 - share * share), color, rows: 3, sides: 5 }),
    true,
  );
}
