// Makes the view of each fighter, one a step, and dresses it as the request says.
import type { Steps } from '../../../game/core/steps';
import type { Fighter } from '../../../game/sim';
import type { MatchRequest } from '../../../game/wire/match-request';
import { modelLod } from '../../kit3d/models/catalog';
import { heroRef } from '../../kit3d/page/hero-ref';
import type { Stage } from '../../kit3d/stage';
import { hats3dOn } from '../../kit3d/switches';
import { FighterView } from '../fighters/fighter-view';

/**
 * Builds a view for each fighter, adds it to the scene and dresses it, pausing after each one so
 * that the caller can spread the work. The views go into the caller's array, which must start
 * empty for index and slot to agree. A caller that gives up midway finds there what it has to
 * dispose of.
 */
export function* fighterViewSteps(
  stage: Stage,
  fighters: readonly Fighter[],
  request: MatchRequest,
  views: FighterView[],
): Steps<void> {
  const hero = fighters[heroRef.i];
  for (const [slot, fighter] of fighters.entries()) {
    const isHero = fighter === hero;
    const othersSide = fighter.team === hero.team ? 'ally' : 'foe';
    const shown = withStage(fighter, request.players[slot]?.dispStage);
    const view = new FighterView(
      slot,
      shown,
      stage.sunDir,
      isHero ? 'me' : othersSide,
      modelLod(stage.quality, isHero),
    );
    views.push(view);
    stage.scene.add(view.root);

    const worn = request.cos?.[slot];
    if (worn) view.setAura(worn.a, stage.quality === 'low');
    if (worn && hats3dOn()) view.setHat(worn.hs?.[fighter.sp] ?? worn.h, fighter.sp);
    view.setStageLook(stage.quality);
    yield;
  }
}

function withStage(fighter: Fighter, stage: number | undefined): Fighter {
  // Copies instead of writing, so that a stage meant only for display never reaches the
  // simulation's own fighter.
  return typeof stage === 'number' && stage !== fighter.stage ? { ...fighter, stage } : fighter;
}
