// A raised neck on a body that winds along the ground.
import { lerp } from '../../../src/game/core/numbers';
import { slithering } from '../motion/performers';
import type { Creature, Tube } from '../sculpt/creature';
import { all, below, facing, rings, underside } from '../sculpt/masks';
import {
  add,
  along,
  cross,
  rotate,
  SIDEWAYS,
  squareTo,
  step,
  tangent,
  UP,
  type V2,
  type V3,
} from '../sculpt/vector';
import type { Body } from './body';

export interface SerpentBuild {
  /** Radius of the body where it leaves the ground, and under the head. */
  readonly girth: number;
  readonly throat: number;
  /** Height of the head, and how far the neck swings to and fro on its way up. */
  readonly height: number;
  readonly curve: number;
  /** The way of the body from under the neck to the tail's tip, as [x, z] or, off the ground, [x, z, lift]. */
  readonly ground: readonly (V2 | V3)[];
}

export interface SerpentBody extends Body {
  readonly neck: Tube;
  readonly coil: Tube;
}

export interface SerpentSkin {
  readonly coat: string;
  readonly belly: string;
  /** The grooves between the belly's plates. */
  readonly grooves: string;
}

/** Share of `back` that lies on the neck. */
const NECK_SHARE = 0.4;

export function serpent(
  creature: Creature,
  { girth, throat, height, curve, ground }: SerpentBuild,
  skin: SerpentSkin,
): SerpentBody {
  const base: V3 = [0, girth, 0];
  const rise = (share: number, forward: number): V3 => [0, lerp(girth, height, share), forward];
  const neckPath = [
    base,
    rise(0.1, curve * 0.85),
    rise(0.36, curve * 1.15),
    rise(0.66, curve * 0.55),
    rise(0.94, curve * 0.6),
  ];
  const widths = [1, 0.95, 0.8, 0.56, 0.24].map((share) => share * girth);
  const coilPath = ground.map(
    ([x, z, lift = 0], index): V3 => [x, girth * (1 - 0.5 * ((index + 1) / ground.length) ** 2) + lift, z],
  );
  const neck = creature.tube(
    'spine',
    'root',
    neckPath,
    [girth, girth, lerp(girth, throat, 0.6), throat],
    skin.coat,
    { links: 4 },
  );
  const coil = creature.tube('coil', 'root', [base, ...coilPath], widths, skin.coat, {
    links: 7,
    blend: 0.002,
  });
  creature.head = [0, height, curve * 0.6 + 0.3];
  creature.bone('neck', neck.end.bone, neck.end.at);
  creature.bone('head', 'neck', add(creature.head, [0, -0.3, -0.2]));
  creature.performer = slithering({ height, girth, energy: creature.by(1, 0.9, 0.8) });

  const front = underside(neck, (girth + throat) * 0.36);
  creature.mark(skin.belly, /^spine/, front);
  creature.mark(skin.grooves, /^spine/, all(front, rings(neck, Math.round(height * 1.2 + 2), 0.24)));
  creature.mark(skin.belly, /^coil/, all(facing([0, -1, 0], 0.2), below(girth * 0.42)));
  const back: Body['back'] = (share, around = 0) => {
    const onNeck = share < NECK_SHARE;
    const [tube, place] = onNeck
      ? [neck, 1 - share / NECK_SHARE]
      : [coil, (share - NECK_SHARE) / (1 - NECK_SHARE)];
    const forward = tangent(tube.path, place);
    const dorsal = onNeck ? cross(forward, SIDEWAYS) : squareTo(forward, UP);
    const out = rotate(dorsal, forward, onNeck ? -around : around);
    const bone = tube.bones[Math.min(tube.bones.length - 1, Math.floor(place * tube.bones.length))];
    return { at: step(along(tube.path, place), out, tube.radius(place)), out, bone, single: !onNeck };
  };
  return { chest: along(neckPath, 0.55), hips: base, girth, back, neck, coil };
}
