// The scripted first battle. The player is fighter 0 and cannot lose; controls open as their lessons come.
import { setFields } from '../../../core/records';
import { NEVER } from '../../constants';
import type { SimRule } from '../../hooks/rule-types';
import { placeAt } from '../../nav/clear-spot';
import { bit } from '../../rounding';
import type { Fighter } from '../../types';
import { expose, halt } from '../fighter-resets';
import { fillNumbers, fromCenter } from '../settings';
import { wanderInput } from '../targets';
import { assembleCast, LESSON, layoutOf, livingTargets, type Tutorial } from './cast';
import { advanceLessons } from './lessons';

/**
 * A `resume` with any other value, the bot lesson included, starts from the beginning.
 */
const RESUMABLE = [LESSON.shoot, LESSON.movingTarget, LESSON.super];
const FRESH_PROGRESS = {
  stepAt: 0,
  done: false,
  flashT: NEVER,
  assisted: false,
  superUsed: false,
  superAt: -1,
  botSpawned: false,
  dashPhase: false,
  dashDone: false,
  dashAt: -1,
} satisfies Partial<Tutorial>;

export const tutorial: SimRule<Tutorial> = {
  init(state, config, api) {
    const [player] = state.fighters;
    const { x, y } = fromCenter(state, layoutOf(config).start);
    placeAt(player, api.findClearSpot(state, x, y, player.r, player.type));
    player.aim = -Math.PI / 2;
    setFields(config, FRESH_PROGRESS);
    fillNumbers(config, { hpFloor: 0.45 });
    // On unless set to false, so a missing value counts as on.
    config.dash = config.dash !== false;
    // Taken after the placing, which may shift the player; hasMoved measures from here.
    config.sx = player.x;
    config.sy = player.y;
    // Must be set before assembleCast, which puts extras in play by it.
    config.step = RESUMABLE.find((step) => step === config.resume) ?? LESSON.move;
    assembleCast(state, config, api);
  },

  inputFilter(_state, config, _api, fighter, input) {
    if (fighter.idx !== 0 || config.done) return input;
    const superOpen = config.step >= LESSON.super;
    // With the dash lesson, the dash stays shut until finishWhenReady opens it during the bot
    // lesson, and stays open once done; without that lesson, it opens together with the super.
    const dashOpen = config.dash ? config.dashPhase || config.dashDone : superOpen;
    return { ...input, special: false, super: input.super && superOpen, dash: input.dash && dashOpen };
  },

  botInput(_state, config, api, fighter) {
    if (fighter.target !== 'd') return null;
    return fighter._tut === 'm' ? wanderInput(fighter, config, api) : api.blankInput();
  },

  damageFilter(_state, config, _api, victim) {
    if (victim.idx === 0) holdHealthFloor(config, victim);
  },

  postTick(state, config, api) {
    // Runs even after the end. Standing targets go back to their home each tick, so a push cannot
    // move them for longer than that; the moving one keeps its place.
    for (const target of livingTargets(state)) {
      expose(target);
      if (target._tut !== 's') continue;
      placeAt(target, config.home[target.idx]);
      halt(target);
    }
    if (config.done) return;
    holdHealthFloor(config, state.fighters[0]);
    advanceLessons(state, config, api);
  },

  winCheck: () => true,

  snapshot(state, config, _api, snapshot) {
    for (const idx of [...config.slots.s, config.slots.m]) snapshot.f[idx].tg = 'd';
    snapshot.tut = {
      s: config.step,
      d: bit(config.done),
      ft: config.flashT,
      n: livingTargets(state).length,
      b: bit(state.fighters[config.slots.b].alive),
      su: bit(config.superUsed),
      dl: bit(config.dash),
      dp: bit(config.dashPhase),
      dd: bit(config.dashDone),
    };
  },
};

/**
 * At a floor of 0.45 and a maximum of 100, health below 45 goes back to 45. A floor of 0 turns
 * this off, and a dead player is not brought back.
 */
function holdHealthFloor({ hpFloor }: Tutorial, player: Fighter): void {
  if (hpFloor > 0 && player.alive) player.hp = Math.max(player.hp, hpFloor * player.max);
}
