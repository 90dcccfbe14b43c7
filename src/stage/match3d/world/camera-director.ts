// Tells the camera rig each frame whom to follow, whom to keep in the picture and where the player is heading.
import { clamp } from '../../../game/core/numbers';
import { canSee, type DuelState, type Fighter, type Point } from '../../../game/sim';
import { MATCH_MODES } from '../../../game/wire/match-modes';
import { distanceBetween } from '../../kit3d/geometry/polygons';
import type { CameraRig } from '../camera/camera-rig';
import { heistCameraGoal } from '../camera/heist-goal';
import type { WorldOptions } from './match-options';

interface DirectedMatch {
  readonly rig: CameraRig;
  readonly controls: Readonly<{
    mx: number;
    my: number;
    aiming: boolean;
    aim: number | null;
    aimDist: number;
  }>;
  readonly state: DuelState;
  readonly hero: Fighter;
  readonly options: WorldOptions;
  /** False for whom a fair match leaves undrawn, being too far away. */
  readonly fairVis: readonly (boolean | undefined)[];
  shownPlace(slot: number): Readonly<Point>;
}

const LEAST_AIM_LEAD = 0.5;

export class CameraDirector {
  private readonly living: Fighter[] = [];
  private readonly foes: Fighter[] = [];
  private readonly intent = { x: 0, y: 0 };

  /** Moves the camera and answers with the point it follows. */
  direct(game: DirectedMatch, dt: number): Readonly<Point> {
    const { rig, controls, hero, state } = game;
    const watches = watchesOn(game);
    const followed = watches ? (nearestLiving(state.fighters, hero) ?? hero) : hero;
    this.living.length = 0;
    this.foes.length = 0;
    for (const fighter of state.fighters) {
      if (!fighter.alive) continue;
      this.living.push(fighter);
      if (fighter.team !== followed.team) this.foes.push(fighter);
    }

    rig.setSpectate(watches || game.options.net?.overview() ? this.living : null);
    rig.setCombat(
      followed,
      this.foes,
      this.foes.filter((foe) => game.fairVis[foe.idx] !== false && canSee(followed, foe)),
    );
    if (state.rules?.heist) rig.setHeist(heistCameraGoal(state, hero));
    const { aim } = controls;
    rig.aimDir =
      controls.aiming && aim !== null && hero.alive
        ? { angle: aim, strength: clamp(controls.aimDist, LEAST_AIM_LEAD, 1) }
        : null;

    const focus = game.shownPlace(followed.idx);
    this.intent.x = controls.mx;
    this.intent.y = controls.my;
    rig.update(dt, focus, this.intent);
    return focus;
  }
}

/** A hero who is out sees its own fall first. Where that ends the match, the camera stays there. */
function watchesOn({ hero, rig, options }: DirectedMatch): boolean {
  const goesOn = Boolean(options.net) || MATCH_MODES[options.request.mode].respawn;
  return !hero.alive && !rig.fin && goesOn;
}

function nearestLiving(fighters: readonly Fighter[], to: Point): Fighter | undefined {
  let nearest: Fighter | undefined;
  for (const fighter of fighters) {
    if (fighter.alive && (!nearest || distanceBetween(fighter, to) < distanceBetween(nearest, to)))
      nearest = fighter;
  }
  return nearest;
}
