// Muzzles, snouts, beaks and drawn mouths. Each makes the jaw bone. Call them before the eyes, which follow the skin.
import { smoothstep } from '../../../src/game/core/numbers';
import { JAW_DEGREES } from '../motion/performers';
import { rgb, type Tint } from '../sculpt/color';
import type { Creature } from '../sculpt/creature';
import { exit, gradient, settle, valueAt } from '../sculpt/field';
import { all, type Mask, patch } from '../sculpt/masks';
import { reshape, sheet, vertex, woundByNormals } from '../sculpt/mesh';
import { orb, sweep } from '../sculpt/pieces';
import {
  add,
  aim,
  cross,
  DEGREE,
  mix,
  SIDEWAYS,
  spread,
  step,
  sub,
  UP,
  unit,
  type V3,
} from '../sculpt/vector';
import { line } from './head';

const LIP = '#40202c';
const GULLET = '#7a1c3a';
const TONGUE = '#f5788e';
const TOOTH = '#fffaf0';

export interface MuzzleOptions {
  readonly color: string;
  /** How far it stands out from the face, and its half width. */
  readonly long: number;
  readonly wide: number;
  /** Colour of a mammal's nose; without one the snout gets nostrils. */
  readonly nose?: string;
  readonly noseSize?: number;
  readonly chin?: string;
  /** Depth of the lower jaw; 1 is usual. */
  readonly jaw?: number;
  /** Lift of the mouth's corners; negative is grim. */
  readonly smile?: number;
  /** Lengths of the upper fangs and of tusks that rise from the jaw. */
  readonly fangs?: number;
  readonly tusks?: number;
  readonly lip?: string;
}

interface Snout extends MuzzleOptions {
  /** Half height, and how far forward it ends. */
  readonly tall: number;
  readonly front: number;
  readonly lipLevel: number;
  /** A place given from the middle of the head. */
  readonly at: (x: number, y: number, z: number) => V3;
}

const SNOUT_LEVEL = -0.37;

/** Anything with a real jaw, from a cat's short pads to a crocodile's snout. */
export function muzzle(creature: Creature, options: MuzzleOptions): void {
  const grown = creature.by(1.04, 1.12, 1.24);
  const tall = Math.min(0.28, 0.11 + options.wide * 0.34) * grown;
  const snout: Snout = {
    ...options,
    wide: Math.max(options.wide, Math.min(0.5, options.wide * grown)),
    tall,
    front: 0.93 + options.long,
    lipLevel: SNOUT_LEVEL - tall * 0.62,
    at: (x, y, z) => add(creature.head, [x, y, z]),
  };
  const { at, wide, front, lipLevel } = snout;
  const root = Math.min(0.42, 0.16 + wide * 0.45) * grown;
  const side = Math.max(0.03, wide - tall);
  creature.limb(
    'head',
    {
      from: at(side, SNOUT_LEVEL + 0.09, 0.5),
      to: at(side, SNOUT_LEVEL, front - tall),
      fromRadius: root,
      toRadius: tall,
    },
    options.color,
    { blend: 0.1 },
  );
  creature.limb(
    'head',
    {
      from: at(0, SNOUT_LEVEL + 0.24 * grown, 0.58),
      to: at(0, SNOUT_LEVEL + 0.07, front - tall),
      fromRadius: root * 0.75,
      toRadius: tall * 0.92,
    },
    options.color,
    { blend: 0.12 },
  );
  lowerJaw(creature, snout);
  lips(creature, snout);
  if (options.nose)
    nose(
      creature,
      at(0, SNOUT_LEVEL + tall * 0.6, front - 0.04),
      (options.noseSize ?? 0.14) * grown,
      options.nose,
    );
  else
    creature.add(
      'head',
      orb(
        settle(creature.skin(/^head$/), at(wide * 0.42, SNOUT_LEVEL + tall * 0.8, front - 0.08)),
        0.036,
        options.lip ?? LIP,
      ),
      true,
    );
  if (options.fangs)
    tooth(creature, 'head', at(wide * 0.7, lipLevel + 0.02, front - tall * 0.9), -options.fangs);
  if (options.tusks)
    tooth(creature, 'jaw', at(wide * 0.96, lipLevel - 0.1, front - tall * 1.1), options.tusks);
}

function lowerJaw(
  creature: Creature,
  { at, wide, tall, front, lipLevel, jaw = 1, chin, color }: Snout,
): void {
  const level = lipLevel - tall * 0.25 * jaw;
  const tip = front - tall * (0.5 - (jaw - 1) * 0.5);
  const size: V3 = [wide * 0.8 * Math.sqrt(jaw), tall * 0.72 * jaw, (tip - 0.15) / 2];
  const middle = at(0, level, tip - size[2]);
  creature.bone('jaw', 'head', at(0, lipLevel, 0.25));
  creature.ball('jaw', middle, size, chin ?? color, { island: 'jaw' });
  creature.limb(
    'jaw',
    {
      from: at(0, level, 0.4),
      to: at(0, level + 0.03, tip - size[1] * 0.8),
      fromRadius: size[1] * 1.1,
      toRadius: size[1] * 0.75,
    },
    chin ?? color,
    { island: 'jaw', blend: 0.1 },
  );
  // The inside of the mouth is painted just where the shut jaws hide it.
  const [upper, lower] = [creature.skin(/^head$/), creature.softs.filter(({ island }) => island === 'jaw')];
  creature.lining(GULLET, /^head$/, (point) => valueAt(lower, point) + 0.025);
  const floor: Mask = (point, normal) => Math.max(valueAt(upper, point) + 0.03, 0.3 - normal[1]);
  creature.lining(GULLET, /^jaw$/, floor);
  creature.lining(
    TONGUE,
    /^jaw$/,
    all(floor, patch(at(0, level + size[1], tip - 0.34), [size[0] * 0.5, 1, 0.24])),
  );
}

function lips(
  creature: Creature,
  { at, wide, tall, front, lipLevel, nose, lip = LIP, smile = creature.by(1, 0.7, 0.2) }: Snout,
): void {
  const corner = Math.min(front - tall * 1.5, 0.98);
  const points = [
    at(0, nose ? SNOUT_LEVEL - tall * 0.22 : lipLevel + 0.02, front),
    at(wide * 0.45, lipLevel - 0.01, front - tall * 0.25),
    at(wide * 0.9, lipLevel + 0.01, front - tall * 0.95),
    at(wide + 0.02, lipLevel + 0.04 + smile * 0.04, corner),
    at(wide + 0.04, lipLevel + 0.06 + smile * 0.11, corner - 0.07),
  ];
  const skin = creature.skin(/^head$/);
  creature.feature('head', (fine) => line(skin, points, 0.02, lip, fine), true);
}

function nose(creature: Creature, at: V3, size: number, color: string): void {
  const button = orb(at, [size, size * 0.72, size * 0.7], color);
  // Narrower at the bottom, as noses are.
  creature.add(
    'head',
    reshape(button, ({ at: [x, y, z] }) => ({ at: [x * (1 + ((y - at[1]) / size) * 0.55), y, z] })),
  );
}

/** A positive length points up. */
function tooth(creature: Creature, bone: string, root: V3, long: number): void {
  const path = [
    root,
    add(root, [0.03, long * 0.55 + Math.sign(long) * 0.05, 0.04]),
    add(root, [0.02, long + Math.sign(long) * 0.1, -Math.abs(long) * 0.12]),
  ];
  creature.add(
    bone,
    sweep({
      path,
      width: (share) => (0.055 + Math.abs(long) * 0.09) * (1 - share ** 2),
      color: TOOTH,
      rows: 4,
      sides: 6,
    }),
    true,
  );
}

export interface BeakOptions {
  readonly color: Tint;
  readonly long: number;
  /** Half width at the root. */
  readonly wide: number;
  /** How far the tip curves down. */
  readonly hook?: number;
  readonly high?: number;
}

export function beak(creature: Creature, { color, long, wide, hook = 0.1, high = -13 }: BeakOptions): void {
  const root = add(creature.onHead(0, high).at, [0, 0, -0.18]);
  const at = (y: number, z: number): V3 => add(root, [0, y, z + 0.18]);
  const upper = [root, at(0.03, long * 0.4), at(-hook * 0.25, long * 0.82), at(-hook, long)];
  const lower = [
    at(-wide * 0.5, -0.18),
    at(-wide * 0.55, long * 0.3),
    at(-wide * 0.3 - hook * 0.3, long * (0.85 - hook * 0.4)),
  ];
  creature.bone('jaw', 'head', at(-wide * 0.4, -0.25));
  creature.add(
    'head',
    sweep({
      path: upper,
      width: (share) => wide * (1 - share ** 1.9) ** 0.9,
      thick: 0.85,
      cup: -0.3,
      face: UP,
      color,
      sides: 10,
    }),
  );
  creature.add(
    'jaw',
    sweep({
      path: lower,
      width: (share) => wide * 0.8 * (1 - share ** 2),
      thick: 0.6,
      face: UP,
      color,
      rows: 5,
    }),
  );
}

export interface GrinOptions {
  /** Half width. */
  readonly wide: number;
  /** Lift of the corners as a share of the width; negative is grim. */
  readonly smile?: number;
  /** Height of a cat's curl or a pumpkin's zigzag in the line. */
  readonly wavy?: number;
  readonly high?: number;
  /** How far it stands open at rest, 0 to 1. */
  readonly open?: number;
  readonly fangs?: number;
  readonly lip?: string;
  readonly inside?: readonly [string, string];
}

/** A drawn mouth for round faces: a line, and under it a mouth that grows open. */
export function grin(creature: Creature, options: GrinOptions): void {
  const { wide, smile = 0.35, wavy = 0, high = -25, inside = [GULLET, TONGUE] } = options;
  const skin = creature.skin(/^head$/);
  const place = (across: number, down = 0): V3 => {
    const lift =
      across * across * smile * wide +
      Math.cos(across * Math.PI * 2) * wavy -
      down * (0.2 + wide * 0.3) * Math.sqrt(1 - across * across);
    return exit(skin, creature.head, unit(add(aim(across * wide * 57, high), [0, lift, 0])));
  };
  // The hinge lies where the jaw's full swing carries the lip to the bottom of the open mouth.
  const gape = sub(place(0, 1), place(0));
  creature.bone(
    'jaw',
    'head',
    step(step(place(0), gape, 0.5), cross(SIDEWAYS, gape), 0.5 / Math.tan((JAW_DEGREES / 2) * DEGREE)),
  );
  creature.bearing = { jaw: options.open ?? 0, ...creature.bearing };
  creature.feature('head', (fine) =>
    line(
      skin,
      spread(9, -1, 1).map((across) => place(across)),
      0.028,
      options.lip ?? LIP,
      fine,
    ),
  );
  creature.feature(['head', 'jaw'], (fine) => {
    const rows = spread(fine ? 5 : 3).map((down) =>
      spread(fine ? 11 : 5, -0.92, 0.92).map((across) => {
        const at = place(across, down * 0.04);
        const pulled = down * Math.sqrt(1 - across * across);
        const normal = unit(gradient(skin, at));
        const color = mix(
          rgb(inside[0]),
          rgb(inside[1]),
          smoothstep(0.4, 0.65, down - Math.abs(across) * 0.3),
        );
        return vertex(step(at, normal, 0.02), color, { normal, glow: true, along: 0.25 + pulled / 2 });
      }),
    );
    return woundByNormals(sheet(rows));
  });
  if (options.fangs)
    tooth(creature, 'head', add(place(0.55), [0, options.fangs > 0 ? 0.04 : -0.04, -0.02]), -options.fangs);
}
