// The results screen. It only shows: the rewards are in the save before it opens, and where the player goes
// afterwards is up to the handlers in the context.
import './results.css';
import './panel.css';
import { MVFunnel } from '../../../base/backend/funnel';
import { assetUrl } from '../../../base/platform/assets';
import { type Reward, S } from '../../../base/save';
import { warmImage } from '../../../base/ui/art/image-cache';
import { fitNickLabels, reducedMotion } from '../../../base/ui/feel';
import { overlayHost, showOverlay } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { RankInfo } from '../../../game/meta/rank-ladder';
import { actionsHTML, wireActions } from './actions';
import { MVResultFX } from './celebration';
import { coverGameUnderResults } from './cover';
import { resolveNextAction, resolveUnlock } from './goals';
import { heroHTML } from './hero';
import { matchCardHTML } from './match-card';
import { classifyVictory, pickTip, recordOutcome } from './outcome';
import { MVPlateFit } from './plate-fit';
import { fillProgressCard, progressCardHTML } from './progress-card';
import type { OpenResults } from './queue';
import { cancelReveal, runReveal } from './reveal';
import { countRewards, rewardRowHTML } from './reward-row';
import { MVResultSeq } from './sequence';
import { stopTapWatch } from './tap-watch';
import { Ticker } from './ticker';
import type { ArenaResultContext, PaidResult, ShownResult } from './types';

const RESULT_BACKDROPS = {
  win: 'assets/backgrounds/results-win.webp',
  podium: 'assets/backgrounds/match-results-arena.webp',
  loss: 'assets/backgrounds/results-loss.webp',
};

const USUAL_PLAYERS = 10;
const PODIUM_PLACES = 3;
/** A place that earns neither confetti nor a warning. */
const MIDFIELD = 5;
const PEDESTAL_PRIORITY = 3;

let showing: OpenResults | undefined;

export function showArenaModal(
  place: number,
  kos: number,
  earned: Reward | null | undefined,
  trophyDelta: number,
  oldTrophies: number,
  newTrophies: number,
  rankedUp: RankInfo | null,
  rankXp: number,
  seasonXp: number,
  pending: boolean,
  ctx: ArenaResultContext = {},
): void {
  const reward = earned ?? {};
  showing?.stopAll();
  attempt('funnel.outcome', () => MVFunnel.outcome(place === 1, place));
  attempt('ftue.decorate', () => MV.MVFtue?.decorate(place === 1, place, reward, ctx));
  const trophies = { trophyDelta, oldTrophies, newTrophies, rankedUp };
  const result = derive({ place, kos, reward, ...trophies, rankXp, seasonXp, pending, ctx });
  if (!result.win) ctx.lossTip = pickTip(ctx.matchStats, place, result.total);
  showing = open(result);
}

/** So that the screen opens with its pictures in place. */
export function warmResultPictures(): void {
  for (const [tone, backdrop] of Object.entries(RESULT_BACKDROPS)) {
    warmImage(assetUrl(backdrop));
    warmImage(assetUrl(`assets/ui/results/plinth-${tone}.webp`));
  }
}

function derive(paid: PaidResult): ShownResult {
  const { place, ctx, reward } = paid;
  const { total = USUAL_PLAYERS, matchStats: stats } = ctx;
  const win = place === 1;
  const twoSided = total <= 2;
  const draw = !win && Boolean(ctx.draw);
  const unlessWon = draw || (!twoSided && place <= PODIUM_PLACES) ? 'podium' : 'loss';
  const outcome = stats ? recordOutcome(win, stats) : undefined;
  return {
    ...paid,
    total,
    win,
    draw,
    twoSided,
    tone: win ? 'win' : unlessWon,
    reduced: reducedMotion(),
    lowQuality: Boolean(MV.render?.quality?.low),
    trainerLeveled: S.xp < (reward.xp ?? 0) && S.lvl > 1,
    outcome,
    victory: win && stats && outcome ? classifyVictory(stats, outcome) : undefined,
    unlock: resolveUnlock(ctx),
    nextAction: resolveNextAction({ place, ctx, stats }),
  };
}

function open(result: ShownResult): OpenResults {
  const dialog = showOverlay(dialogHTML(result));
  const ticker = new Ticker();
  const ends = [() => ticker.stop(), cancelReveal, stopTapWatch, MVResultSeq.stop];
  const screen: OpenResults = {
    dialog,
    result,
    onStop: (end) => end && ends.push(end),
    stopAll() {
      for (const end of ends.splice(0)) attempt('results.stopAll', end);
    },
  };
  wireActions(screen);
  coverGameUnderResults(overlayHost(), dialog.querySelector('.arBg'));
  attempt('results.pedestal', () => attachPedestal(dialog, result));
  screen.onStop(attempt('results.plate', () => MVPlateFit.watch(dialog)));
  countRewards(dialog, ticker, result.reduced);
  fillProgressCard(dialog, result, ticker);
  fitNickLabels(dialog);
  attempt('ftue.wire', () => result.ctx.ftueWire?.(overlayHost()));
  screen.sequence = attempt('results.sequence', () => MVResultSeq.mount(dialog, result));
  runReveal(dialog, result.reduced || Boolean(screen.sequence));
  const celebrate = () =>
    result.draw ? MVResultFX.run(MIDFIELD) : MVResultFX.run(result.place, result.total);
  screen.onStop(attempt('results.celebration', celebrate));
  return screen;
}

function dialogHTML(result: ShownResult): string {
  const { ctx, tone } = result;
  const className = classes(
    `modal ar-modal arTone-${tone}`,
    funFlags.on('resultPlates') && 'arPlates',
    result.lowQuality && 'arLow',
    result.reduced && 'arReduced',
    ctx.ftueCardHTML && 'arHasFtue',
  );
  return `<div class="${className}" role="dialog" aria-label="${esc(t('results.dialog'))}" data-no-x="1">
    <img class="arBg" src="${esc(assetUrl(RESULT_BACKDROPS[tone]))}" alt="" data-fb=""><div class="arShade"></div>
    <div class="arFg">
      ${heroHTML(result)}
      <div class="arPanel panel">
        ${ctx.noteHTML ?? ''}${rewardRowHTML(result)}
        ${ctx.ftueCardHTML ? `<div class="arFtue">${ctx.ftueCardHTML}</div>` : ''}
        <div class="arCols">${progressCardHTML(result)}${matchCardHTML(result)}</div>
      </div>
      ${actionsHTML(result)}
    </div>
  </div>`;
}

function attachPedestal(dialog: HTMLElement, { place, total, reduced }: ShownResult): void {
  const art = dialog.querySelector<HTMLImageElement>('.arCreatureImg');
  if (!art || !MV.MVPedestal) return;
  MV.viewers?.releaseAll('results creature', ['egg', 'chest', 'explore', 'pedestal-pool']);
  const mood = MV.MVPedestal.resultMood(place, total);
  const reaction = mood === 'neutral' ? null : mood;
  MV.MVPedestal.attach(art, { key: 'results', pri: PEDESTAL_PRIORITY, reaction, waitForAnimation: !reduced });
}
