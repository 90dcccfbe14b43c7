// Shows the hero's shot the moment it is asked for, up to a step before the simulation confirms it.
import type { Fighter, Point } from '../../../../game/sim';
import { CONTROL_FEEL } from '../../../kit3d/page/control-feel';
import { autoAimAngle, canFire } from '../../input/aim-helpers';
import type { RunningMatch } from './running-match';

/** The simulation fires nothing before this match time. */
const OPENING_HOLD = 1;
const MUZZLE_GAP = 12;

export class FirePrediction {
  private pending: { at: number; flashed: boolean } | null = null;
  /** The hero's attack winds up first, so its flash must wait for the real shot. */
  private heroPhased = false;

  constructor(private readonly match: RunningMatch) {}

  predictFire(aim: number | null): void {
    const { game, options, playing, clock } = this.match;
    const { hero, state } = game;
    if (!game.crisp || options.net || !playing || !canFire(hero) || state.t < OPENING_HOLD) return;
    const flashed = !this.heroPhased;
    if (flashed) this.flash(hero, game.shownPlace(hero.idx), aim ?? autoAimAngle(hero, state.fighters));
    game.views[hero.idx].lunge();
    this.pending = { at: clock, flashed };
  }

  /** The hero has just fired in the simulation. */
  noteShot(): void {
    if (this.match.game.hero._atk) this.heroPhased = true;
  }

  /** Shows anybody's confirmed shot, leaving out what a prediction has shown already. */
  showShot(shooter: Fighter, at: Point, angle: number): void {
    const { game, clock } = this.match;
    const isFresh =
      shooter === game.hero && this.pending && clock - this.pending.at < CONTROL_FEEL.predictWin;
    const predicted = isFresh ? this.pending : null;
    if (!predicted?.flashed) this.flash(shooter, at, angle);
    if (predicted) this.pending = null;
    else game.views[shooter.idx].lunge();
  }

  private flash(shooter: Fighter, { x, y }: Point, angle: number): void {
    this.match.layers.vfx.muzzle(x, y, angle, shooter.type, shooter.r + MUZZLE_GAP);
  }
}
