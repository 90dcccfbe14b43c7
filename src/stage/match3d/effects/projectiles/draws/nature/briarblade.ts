// How Briarblade's shots fly and end.
import { ACROSS } from '../../../directions';
import { HitFit } from '../../../fit/hit-fit';
import { standing } from '../../../solids/clusters';
import type { DrawSet, Shot } from '../../shot';
import { starburst, underTrail } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { THORNS } from './parts';

/** In radii of what sets it off. */
const MINE_SIZE = 2.6;

/**
 * The blade is drawn here in full, with a trail, crossbars and a leaf, while the mine is left to
 * thornMine. Both end in a starburst of THORNS, three for the blade and seven for the mine.
 */
export const BRIARBLADE_DRAWS: DrawSet = {
  briarblade: {
    replace: true,
    draw(shot) {
      const { radius, stage } = shot;
      const length = 80 + 12 * stage;
      underTrail(shot, length, 8 + 1.2 * radius, PALETTE.brambleDark, 0.8);
      shot.streak(length, 8 + 1.2 * radius, PALETTE.bramble);
      // A countFactor below 0.75 overrides the stage and leaves a single crossbar.
      const crosses = shot.vfx.countFactor < 0.75 ? 1 : stage === 2 ? 3 : 2;
      for (let cross = 0; cross < crosses; cross++)
        shot
          .sprite('trace_01', -22 - 26 * cross)
          .size(46 + 10 * stage - 10 * cross)
          .tint(PALETTE.bone)
          .point(shot.heading + ACROSS)
          .go();
      shot
        .sprite('nat_leaf')
        .size(4.4 * radius)
        .point(shot.heading)
        .turn(Math.PI / 4)
        .go();
    },
    impact(shot) {
      starburst(shot, 3, THORNS);
      shot.at('circle_05', 20).life(0.5).size(8, 5).tint(PALETTE.venom).alpha(0.9).go();
    },
  },
  'briarblade:thornmine': {
    replace: true,
    draw: thornMine,
    impact(shot) {
      starburst(shot, 7, THORNS);
      shot.groundFlash(8, 50 + 2 * shot.radius, 0.35, PALETTE.bramble);
    },
  },
};

/**
 * Marks the hazard, adds a solid thorn body, then draws the star and, if a partner is known, the
 * wire. The hazard spans 2 to 2.3 radii as throb goes from 0 to 1.
 */
function thornMine(shot: Shot): void {
  const { x, y, radius, projectile } = shot;
  const throb = 0.5 + 0.5 * shot.wave(5);
  shot.hazard(radius * (2 + 0.3 * throb));
  // The seed is the shot's id, so it stays the same from one draw to the next. A radius of 10
  // gives a size of 26.
  shot.vfx.thorns.add({ x, y, size: MINE_SIZE * radius, growth: standing(shot.age), seed: shot.id });
  shot
    .at('star_04', 30)
    .size(4 * radius)
    .tint(PALETTE.fang)
    .alpha(0.54 + 0.36 * throb)
    .go();
  // The partner's place is known from the first step on.
  if (projectile.wireTo === 0 || (projectile.wx === 0 && projectile.wy === 0)) return;
  // Drawn both ways, since a single streak is thinner at its tail.
  trueLine(shot, x, y, projectile.wx, projectile.wy, 14, 7, PALETTE.bone);
  trueLine(shot, projectile.wx, projectile.wy, x, y, 14, 7, PALETTE.bone);
}

/** A line on the ground between two places of the simulation, which no fit may move. */
function trueLine(
  shot: Shot,
  fromX: number,
  fromY: number,
  toX: number,
  toY: number,
  z: number,
  width: number,
  color: number,
): void {
  // Restores whatever value the shared flag had, so a caller that switched it off finds it still
  // off.
  const fitted = HitFit.on;
  HitFit.on = false;
  shot.streaks.push(toX, z, toY, toX - fromX, 0, toY - fromY, width, color, false);
  HitFit.on = fitted;
}
