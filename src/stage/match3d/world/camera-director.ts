// Tells the camera rig each frame whom to follow, whom to keep in the picture and where the player is heading.
import { clamp } from '../../../game/core/numbers';
import type { DuelState, Fighter, Point } from '../../../game/sim';
import { distanceBetween } from '../../kit3d/geometry/polygons';
import type { CameraRig } from '../camera/camera-rig';
import { heistCameraGoal } from '../camera/heist-goal';
import type { WorldOptions } from './match-options';

interface DirectedMatch {
  readonly rig: CameraRig;
  readonly ctl: Readonly<{ mx: number; my: number; aiming: boolean; aim: number | null; aimDist: number }>;
  readonly state: DuelState;
  readonly hero: Fighter;
  readonly options: WorldOptions;
  vpos(slot: number): Readonly<Point>;
}

const LEAST_AIM_LEAD = 0.5;

export class CameraDirector {
  private readonly living: Fighter[] = [];
  private readonly foes: Fighter[] = [];
  private readonly intent = { x: 0, y: 0 };

  /** Moves the camera and answers with the point it follows. */
  direct(game: DirectedMatch, dt: number): Readonly<Point> {
    const { rig, ctl, hero, state } = game;
    const followed = hero.alive ? hero : (nearestLiving(state.fighters, hero) ?? hero);
    this.living.length = 0;
    this.foes.length = 0;
    for (const fighter of state.fighters) {
      if (!fighter.alive) continue;
      this.living.push(fighter);
      if (fighter.team !== followed.team) this.foes.push(fighter);
    }

    rig.setSpectate(hero.alive && !game.options.net?.overview() ? null : this.living);
    rig.setCombat(followed, this.foes);
    if (state.rules?.heist) rig.setHeist(heistCameraGoal(state, hero));
    const { aim } = ctl;
    rig.aimDir =
      ctl.aiming && aim !== null && hero.alive ? { a: aim, k: clamp(ctl.aimDist, LEAST_AIM_LEAD, 1) } : null;

    const focus = game.vpos(followed.idx);
    this.intent.x = ctl.mx;
    this.intent.y = ctl.my;
    rig.update(dt, focus, this.intent);
    return focus;
  }
}

function nearestLiving(fighters: readonly Fighter[], to: Point): Fighter | undefined {
  let nearest: Fighter | undefined;
  for (const fighter of fighters) {
    if (fighter.alive && (!nearest || distanceBetween(fighter, to) < distanceBetween(nearest, to)))
      nearest = fighter;
  }
  return nearest;
}
