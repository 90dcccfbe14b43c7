// Makes the view of each fighter and dresses it as the request says.
import type { Fighter } from '../../../game/sim';
import type { MatchRequest } from '../../../game/wire/match-request';
import { modelLod } from '../../kit3d/models/catalog';
import { heroRef } from '../../kit3d/page/hero-ref';
import type { Stage } from '../../kit3d/stage';
import { hats3dOn } from '../../kit3d/switches';
import { FighterView } from '../fighters/fighter-view';

export function addFighterViews(
  stage: Stage,
  fighters: readonly Fighter[],
  request: MatchRequest,
): FighterView[] {
  const hero = fighters[heroRef.i];
  return fighters.map((fighter, slot) => {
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
    stage.scene.add(view.root);

    const worn = request.cos?.[slot];
    if (worn) view.setAura(worn.a, stage.quality === 'low');
    if (worn && hats3dOn()) view.setHat(worn.hs?.[fighter.sp] ?? worn.h, fighter.sp);
    view.setStageLook(stage.quality);
    return view;
  });
}

function withStage(fighter: Fighter, stage: number | undefined): Fighter {
  return typeof stage === 'number' && stage !== fighter.stage ? { ...fighter, stage } : fighter;
}
