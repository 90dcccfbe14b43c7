// Locks of fur that grow out of the soft body itself and so break its outline.
import type { Creature } from '../sculpt/creature';
import { add, aim, FORWARD, mix, spread, step, unit, type V3 } from '../sculpt/vector';
import type { Body } from './body';

const TIP_RADIUS = 0.035;

export function cheekFur(creature: Creature, count: number, long: number, color: string): void {
  for (const [index, elevation] of spread(count, -8, -14 - count * 8).entries()) {
    const root = step(creature.onHead(82, elevation).at, aim(82, elevation), -0.26);
    const tip = step(root, aim(100, elevation * 1.3 + 16), 0.26 + long * (1 - index * 0.16));
    creature.limb('crown', { from: root, to: tip, fromRadius: 0.27, toRadius: TIP_RADIUS }, color, {
      blend: 0.05,
    });
  }
}

/** A ruff that hangs in points from the throat over the breast. */
export function chestFur(creature: Creature, body: Body, color: string): void {
  const size = body.girth;
  const locks = [
    [0, 0.3],
    [0.42, 0.4],
    [0, 0.5],
  ].map(([aside, high]) =>
    creature.spot(/^spine|^neck/, mix(body.chest, creature.head, high * 0.8), add(FORWARD, [aside, 0, 0])),
  );
  for (const { at, out, bone } of locks) {
    const way: V3 = unit([out[0] * 0.4, -1, 0.55]);
    creature.limb(
      bone,
      {
        from: step(at, out, -size * 0.12),
        to: step(at, way, size * 0.72),
        fromRadius: size * 0.3,
        toRadius: TIP_RADIUS,
      },
      color,
      {
        island: 'ruff',
        blend: 0.04,
      },
    );
  }
}

/** Tufts behind the elbows and hocks of a four-legged creature. */
export function legFur(creature: Creature, long: number, color: string): void {
  for (const bone of ['front_shin_L', 'hind_shin_L']) {
    const joint = creature.joint(bone);
    creature.limb(
      bone,
      {
        from: add(joint, [0.05, -long * 0.15, -0.05]),
        to: add(joint, [long * 0.3, long * 0.35, -long]),
        fromRadius: long * 0.3,
        toRadius: TIP_RADIUS,
      },
      color,
      { blend: 0.08 },
    );
  }
}
