// The screens that the guide opens by itself, each once, and only when nothing else has the player's attention.
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { lobbyIsFree, nothingLiesOnTop, screenIsFree } from '../../../base/ui/unasked/free-screen';
import { takeTurn } from '../../../base/ui/unasked/prompts';
import { guidanceOf, STAGE } from '../../../game/meta/onboarding/record';
import { firstEggIsDue } from '../../../game/meta/onboarding/stages';
import { hatchFirstEgg } from '../moments/first-egg';
import { showLevelUp, showVictory, showWorld } from '../moments/milestones';
import { advance, promptsTakeTurns } from '../needs';
import { showNameCard } from '../welcome';

/**
 * Looks at the stage on every call and opens at most one screen directly, with the first egg ahead
 * of the lobby's cards. The cards typed here are noted in the save before they appear, which keeps
 * them to one showing across starts. The world card can also come from a timer set when training
 * ends, and both ways share that note.
 */
type OneTimeCard = 'name' | 'levelup' | 'world';

const NAME_CARD_PRIORITY = 30;
const WORLD_AFTER_TRAINING_MS = 3400;

export function createNudges(lifetime: Lifetime): () => void {
  let stageBefore = guidanceOf(S)?.stage;
  return () => {
    const stage = guidanceOf(S)?.stage;
    // True only on the one call that sees training turn into taming. A save that already starts at
    // taming gets its card through the lobby instead.
    if (stageBefore === STAGE.training && stage === STAGE.taming)
      lifetime.after(WORLD_AFTER_TRAINING_MS, () => nothingLiesOnTop() && explainOnce('world', showWorld));
    stageBefore = stage;
    // On any tab: a player who follows the pointer need not pass the lobby again.
    if (firstEggIsDue(S) && screenIsFree()) hatchFirstEgg();
    else if (stage !== undefined && lobbyIsFree()) nudgeInLobby(stage);
  };
}

function nudgeInLobby(stage: number): void {
  // If the turn is refused, the stage's own card may still come. No check of the shown list is
  // needed, because marking the name card deletes nameLater.
  if (stage >= STAGE.taming && S.ftue2?.nameLater && takeTurn('f2name', NAME_CARD_PRIORITY)) {
    markShown('name');
    showNameCard();
  } else if (stage === STAGE.victory) showVictory();
  else if (stage === STAGE.training) explainOnce('levelup', showLevelUp);
  else if (stage === STAGE.taming) explainOnce('world', showWorld);
}

function explainOnce(card: OneTimeCard, show: () => void): void {
  // Returns before marking, so a card held back here can still come later.
  if (promptsTakeTurns() || S.ftue2?.shown?.[card]) return;
  markShown(card);
  show();
}

function markShown(card: OneTimeCard): void {
  advance(({ ftue2: record }) => {
    if (!record) return;
    // Spreading an absent list gives an empty one, so the first card needs no special case.
    record.shown = { ...record.shown, [card]: 1 };
    if (card === 'name') delete record.nameLater;
  });
}
