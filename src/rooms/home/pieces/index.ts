// `HomeShell`: the stage, the trainer card and the creature picker, for every room that shows them.
import { navHTML } from '../../../base/ui/frame';
import { rankIconBG, rankIconHTML, typeIconHTML } from '../../../base/ui/markup';
import { fmtNum, RANKS, rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { openCreaturePicker } from './creature-picker';
import { LOGO_SRC, powerIconHTML, renderStage, stageHTML } from './creature-stage';
import { renderTrainerCard, setTrainerTap, trainerLineHTML, trophyLineHTML } from './trainer-card';

/**
 * The freeze is shallow: no entry can be swapped or added after loading, but objects the entries
 * refer to are not frozen by it.
 */
export const HomeShell = Object.freeze({
  LOGO_SRC,
  // A getter, so powerIconHTML builds the markup on each read instead of once while this module
  // loads.
  get POWER_SVG() {
    return powerIconHTML();
  },
  stageHTML,
  renderStage,
  navHTML,
  renderTrainerCard,
  trophyLineHTML,
  trainerLineHTML,
  typeIconHTML,
  openCreaturePicker,
  setTrainerTap,
  RANKS,
  rankOf,
  rankLabel,
  rankIconHTML,
  rankIconBG,
  fmtNum,
});
