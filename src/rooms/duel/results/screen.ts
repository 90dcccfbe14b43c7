// The results screen. It only shows: the rewards are in the save before it opens, and where the player goes
// afterwards is up to the handlers in the context.
import './results.css';
import './panel.css';
import { MVFunnel } from '../../../base/backend/funnel';
import type { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { answerWhenCalm } from '../../../base/ui/feel/calm';
import { type Content, html } from '../../../base/ui/html';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { byId, classes, pageElement } from '../../../base/ui/page';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { actionsHTML, wireActions } from './actions';
import { backdropUrl, showBackdropAhead, toneOf } from './backdrop';
import { celebrate } from './celebration';
import { coverGameUnderResults } from './cover';
import { resolveNextAction, resolveUnlock } from './goals';
import { heroHTML } from './hero';
import { matchCardHTML } from './match-card';
import { classifyVictory, pickTip } from './outcome';
import { watchPlates } from './plate-fit';
import { fillProgressCard, progressCardHTML } from './progress-card';
import type { OpenResults } from './queue';
import { cancelReveal, REVEAL, runReveal } from './reveal';
import { countRewards, rewardRowHTML } from './reward-row';
import { mountSequence, stopSequence } from './sequence';
import { stopTapWatch } from './tap-watch';
import type { PaidResult, ShownResult } from './types';

/**
 * Used when the context gives no `total`.
 */
const USUAL_PLAYERS = 10;
/** A place that earns neither confetti nor a warning. */
const MIDFIELD = 5;
const PEDESTAL_PRIORITY = 3;
/**
 * A pause between the end of the story and the news that follows it.
 */
const AFTER_STORY_MS = 500;

/**
 * The one open results layer, so that a new result can replace it and `closeResults` needs no
 * argument.
 */
let showing: Layer | undefined;

/**
 * The order matters. The old dialog goes first. The guide then gets the reward and the context
 * before `derive` reads them, so what it writes there shows up in the result. The tip for a loss
 * needs the derived `places`, and it reaches the dialog because the result holds the same context
 * object.
 */
export function showResults(paid: PaidResult): void {
  const { place, reward, context } = paid;
  closeResults();
  attempt('funnel.outcome', () => MVFunnel.outcome(place === 1, place));
  attempt('ftue.decorate', () => offered('guidedResults')?.decorate(place === 1, reward, context));
  const result = derive(paid);
  if (!result.win) context.lossTip = pickTip(context.matchStats, place, result.places);
  open(result);
}

/**
 * May be called with nothing open, and a second call does nothing.
 */
export function closeResults(): void {
  showing?.close();
  showing = undefined;
}

function derive(paid: PaidResult): ShownResult {
  const { place, context, reward, outcome } = paid;
  // `places` falls back to `total`, and `total` to ten. A context with only `total: 2` thus gives
  // two places and counts as two-sided.
  const { total = USUAL_PLAYERS, places = total, matchStats: stats } = context;
  const win = place === 1;
  const twoSided = total <= 2;
  // First place is a win even when the context speaks of a draw.
  const draw = !win && Boolean(context.draw);
  // The save already includes the reward, so less XP in it than was just paid means that a level
  // was crossed: 10 left after 40 paid. Level 1 is excluded, as no level lies below it. The
  // victory title needs both statistics and an outcome, and is missing otherwise.
  return {
    ...paid,
    total,
    places,
    win,
    draw,
    twoSided,
    tone: toneOf(place, places, draw),
    reduced: reducedMotion(),
    lowQuality: isLowQuality(),
    trainerLeveled: S.xp < (reward.xp ?? 0) && S.lvl > 1,
    victory: win && stats && outcome ? classifyVictory(stats, outcome) : undefined,
    unlock: resolveUnlock(context),
    nextAction: resolveNextAction({ place, context, stats }),
  };
}

/**
 * Opens the layer and starts its parts. They share a child lifetime, so `stopAll` can silence them
 * while the layer is still up, as when a handler must run after everything has stopped. Optional
 * parts go through `attempt`, and their result may be undefined.
 */
function open(result: ShownResult): void {
  showBackdropAhead(result.tone);
  const layer = openLayer({
    id: 'results',
    label: t('results.dialog'),
    isStill: true,
    content: () => dialogHTML(result),
    // Beneath it lies only the empty match screen.
    onBack: () => byId('arClose')?.click(),
  });
  // Remembered before the parts are started, so that `closeResults` can already reach the layer.
  showing = layer;
  const dialog = pageElement('resultsCard');
  const lifetime = layer.lifetime.child();
  const screen: OpenResults = {
    dialog,
    result,
    // Accepts undefined, so a part that has nothing to undo can be passed straight in.
    onStop: (end) => end && lifetime.add(end),
    stopAll: () => lifetime.end(),
    close: layer.close,
  };
  // These three end state kept at module level, outside this dialog. They are registered before
  // any of it is started, so an early end covers them too.
  for (const end of [cancelReveal, stopTapWatch, stopSequence]) lifetime.add(end);
  wireActions(screen);
  // The cover takes the layer's own lifetime, not the child: after `stopAll` it has to last until
  // the layer is gone.
  coverGameUnderResults(dialog.querySelector('.arBg'), layer.lifetime);
  attempt('results.pedestal', () => attachPedestal(dialog, result));
  screen.onStop(attempt('results.plate', () => watchPlates(dialog)));
  countRewards(dialog, lifetime, result.reduced);
  fillProgressCard(dialog, result, lifetime);
  // Must come before the reveal, which depends on whether there is a sequence.
  screen.sequence = attempt('results.sequence', () => mountSequence(dialog, result));
  // A sequence sets its own pace, so the blocks then enter at once instead of group by group.
  runReveal(dialog, result.reduced || Boolean(screen.sequence));
  // The focus waits for calm, so that a key still being hammered from the match does not press a
  // button.
  answerWhenCalm(dialog.querySelector('.arActions'), lifetime, () => focusNextStep(dialog));
  if (result.context.afterStory) tellAfterStory(result.context.afterStory, screen.sequence, lifetime);
  // A draw is treated as midfield, so second of two gets neither confetti nor a warning.
  const cheer = () => (result.draw ? celebrate(MIDFIELD) : celebrate(result.place, result.places));
  screen.onStop(attempt('results.celebration', cheer));
}

/**
 * The class names carry the tone, the quality and the motion setting to the style sheets. Parts of
 * the context that are absent leave nothing behind.
 */
function dialogHTML(result: ShownResult): Content {
  const { context, tone } = result;
  const className = classes(
    `modal ar-modal arTone-${tone}`,
    funFlags.on('resultPlates') && 'arPlates',
    result.lowQuality && 'arLow',
    result.reduced && 'arReduced',
    Boolean(context.ftueCardHTML) && 'arHasFtue',
  );
  return html`<div id="resultsCard" class=${className}>
    <img class="arBg" src="${backdropUrl(tone)}" alt="" data-fb=""><div class="arShade"></div>
    <div class="arFg">
      ${heroHTML(result)}
      <div class="arPanel panel" tabindex="0">
        ${context.noteHTML ?? ''}${rewardRowHTML(result)}
        ${context.ftueCardHTML ? html`<div class="arFtue">${context.ftueCardHTML}</div>` : ''}
        <div class="arCols">${progressCardHTML(result)}${matchCardHTML(result)}</div>
      </div>
      ${actionsHTML(result)}
    </div>
  </div>`;
}

/** Unless the player has moved the focus already. A rematch may have switched the first choice off. */
function focusNextStep(dialog: HTMLElement): void {
  // Only a button inside the dialog counts as the player's own choice; focus elsewhere may be
  // taken over.
  const hasMoved = document.activeElement?.closest('#resultsCard button');
  // Under an inert ancestor another layer has the floor, and the focus must stay there.
  if (hasMoved || dialog.closest('[inert]')) return;
  // The order is the preference: the next match first, then the way out.
  const choices = ['#arAgain', '#arClose'].map((id) => dialog.querySelector<HTMLButtonElement>(id));
  choices.find((choice) => choice && !choice.disabled)?.focus({ preventScroll: true });
}

/**
 * Reports true when the story has ended with the results still open, or false when they close
 * before that. Whichever comes first wins. Without a sequence the wait is 1250 + 500 = 1750 ms,
 * counted from here.
 */
function tellAfterStory(
  tell: (resultsAreUp: boolean) => void,
  sequence: OpenResults['sequence'],
  lifetime: Lifetime,
): void {
  let isTold = false;
  const tellOnce = (resultsAreUp: boolean) => {
    if (!isTold) tell(resultsAreUp);
    isTold = true;
  };
  const wait = (ms: number) => lifetime.after(ms, () => tellOnce(true));
  if (sequence) sequence.onDone(() => wait(AFTER_STORY_MS));
  else wait(REVEAL.action + AFTER_STORY_MS);
  // Runs on every end of the lifetime, but has no effect once the news has been told.
  lifetime.add(() => tellOnce(false));
}

function attachPedestal(dialog: HTMLElement, { place, places, reduced }: ShownResult): void {
  const art = dialog.querySelector<HTMLImageElement>('.arCreatureImg');
  // Without the picture or the registered pedestal, the plain image stays as it is.
  if (!art || !MV.MVPedestal) return;
  MV.viewers?.releaseAll('results creature', ['egg', 'chest', 'explore', 'pedestal-pool']);
  const mood = MV.MVPedestal.resultMood(place, places);
  // A neutral mood is passed on as null, meaning no reaction.
  const reaction = mood === 'neutral' ? null : mood;
  MV.MVPedestal.attach(art, { key: 'results', pri: PEDESTAL_PRIORITY, reaction, waitForAnimation: !reduced });
}
