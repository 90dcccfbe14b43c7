// How Leafmantis's shots fly and end.
import { plusMinus } from '../../../chance';
import { ACROSS, SIDES } from '../../../directions';
import { plainTrail } from '../../plain-trails';
import type { DrawSet, Shot } from '../../shot';
import { type Burst, scatter, underTrail } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { LEAVES } from './parts';

/**
 * Draws a long bladed shot that ends in crossing slashes, and a boomerang that spins like a saw.
 * The boomerang asks inForm about its owner at each stage: while the form lasts, its shade, trail,
 * wake and impact effects are left out, and only the blades and their glow remain. The scythe
 * computes angle, reach and colour once and hands them to scytheWake, so that the wake matches the
 * blades.
 */
const CUT_LEAVES: Burst = { ...LEAVES, from: PALETTE.claw, to: PALETTE.leaf, speed: 90, life: 0.4, size: 14 };

export const LEAFMANTIS_DRAWS: DrawSet = {
  leafmantis: {
    replace: true,
    draw(shot) {
      const { radius } = shot;
      const width = 9 + 1.2 * radius;
      underTrail(shot, 140, width, PALETTE.leafDark, 0.85);
      for (const side of SIDES) shot.streak(52, 0.8 * width, PALETTE.leaf, 0.4 * side);
      if (shot.stage >= 1) shot.sideStreak(-18, 0, 90, 0.7 * width, PALETTE.leaf);
      shot.streak(140, width, PALETTE.blade);
      shot.glow(4 * radius, PALETTE.leaf, 0.9, 'star_04');
      // Leaves are shed only while age is below 0.08, right after the launch.
      if (shot.age < 0.08 && shot.ageStep(0.02))
        shot
          .sprite('slash_01')
          .solid()
          .life(0.55)
          .size(3 * radius, 2 * radius)
          .tint(PALETTE.leaf, PALETTE.feather)
          .toward(shot.heading + ACROSS, plusMinus(120))
          .rise(50, 120)
          .tumble()
          .spin(12)
          .go();
    },
    impact(shot) {
      for (const side of SIDES)
        shot
          .at('slash_02', 28)
          .life(0.2)
          .size(52, 36)
          .tint(PALETTE.blade, PALETTE.leaf)
          .point(shot.heading + 0.8 * side)
          .go();
      if (shot.stage === 2)
        shot.at('slash_02', 28).life(0.2).size(40, 28).tint(PALETTE.leaf).alpha(0.9).point(shot.heading).go();
      scatter(shot, 3, LEAVES);
    },
  },
  'leafmantis:boomerang': {
    replace: true,
    body: ({ radius }) => 3.2 * radius,
    draw: spinningScythe,
    trail(shot) {
      if (!inForm(shot)) plainTrail(shot);
    },
    impact(shot) {
      // Returning first leaves out both the leaves and the ground flash.
      if (inForm(shot)) return;
      scatter(shot, 5, CUT_LEAVES);
      shot.groundFlash(6, 1.5 * shot.radius, 0.3, PALETTE.claw);
    },
  },
};

/** The form's claws go with the saw, and nothing may hide them. */
function inForm({ owner }: Shot): boolean {
  // A shot without an owner counts as out of form and gets the full set of effects.
  return owner !== undefined && owner.formT > 0;
}

function spinningScythe(shot: Shot): void {
  const { radius } = shot;
  const { returning } = shot.projectile;
  // Time and id alone give the angle, so nothing is stored and shots thrown together are out of
  // step.
  const turn = 22 * shot.clock + shot.id;
  const reach = 1.05 * radius;
  const color = returning ? PALETTE.claw : PALETTE.leaf;
  // Read once, so shade and wake are shown or dropped together within a draw.
  const alone = !inForm(shot);
  if (alone) shot.shade(3.6 * reach, PALETTE.leafDark, 0.8);
  shot
    .sprite('slash_02')
    .size(2.4 * reach)
    .tint(color)
    .turn(turn)
    .go();
  shot
    .sprite('slash_02')
    .size(2.4 * reach)
    .tint(PALETTE.blade)
    .turn(turn + Math.PI)
    .go();
  if (shot.stage >= 1)
    shot
      .sprite('trace_01')
      .size(1.9 * reach)
      .tint(PALETTE.leaf)
      .turn(turn)
      .go();
  shot.glow(1.6 * radius, returning ? PALETTE.claw : PALETTE.blade, 0.9, 'star_04');
  if (alone) scytheWake(shot, turn, reach, color);
}

/**
 * Leaves fading copies of the blade at its current angle, set 1 below the shot's height, and
 * throws leaves outward from the rim. It needs the turn and reach of the same draw, or the copies
 * would not line up with the saw.
 */
function scytheWake(shot: Shot, turn: number, reach: number, color: number): void {
  const { radius } = shot;
  if (shot.pulse(0.03))
    shot
      .at('slash_02', shot.height - 1)
      .life(0.2)
      .size(2.4 * reach, 2.2 * reach)
      .tint(color, PALETTE.leafDark)
      .alpha(0.55)
      .turn(turn)
      .go();
  if (shot.pulse(0.06))
    shot
      .sprite('slash_01')
      .solid()
      .away(turn, reach)
      .life(0.5)
      .size(0.9 * radius, 0.6 * radius)
      .tint(color, PALETTE.feather)
      .alpha(0.95)
      .toward(turn, 40)
      .rise(20, 90)
      .turn(turn)
      .spin(10)
      .go();
}
