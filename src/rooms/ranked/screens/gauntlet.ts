// Over the match: the gauntlet's scoreboard, the versus intro before its first round, and the KO between two.
import './gauntlet.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { displayName } from '../../../base/save';
import { creatureArtSrc, fallenArtSrc } from '../../../base/ui/art/creature-pictures';
import { warmImage } from '../../../base/ui/art/image-cache';
import { html, type Markup, renderInto } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML, ticking, typeIconHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { clockTime } from '../../../game/core/durations';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { fallenIn, type RankedRound } from '../../../game/meta/ranked/gauntlet';
import { rpRankOf } from '../../../game/meta/ranked/ladder';
import { labelDisplay } from '../../../game/meta/ranked/names';
import type { PickRecord } from '../../../game/meta/ranked/picks';
import { stageOf } from '../../../game/rules/combat';
import { SPECIES, typeColour } from '../../../game/rules/creatures';
import { rankedFoldOn } from '../../../game/rules/economy';
import { dazeHTML, dustPictures } from './daze';
import { FALLEN_HEADS } from './fallen-heads';
import { arenaAhead, faceHTML, sceneHTML } from './pieces';

/**
 * The order of `picks` counts: a side's number of fallen is used as the place of the one now
 * fighting.
 */
export interface Contender {
  name: string;
  rp: number;
  picks: PickRecord[];
}

/**
 * Kept by reference and read again at each drawing, so the HUD and a KO show the rounds as they
 * stand at that moment.
 */
interface Score {
  me: Contender;
  rival: Contender;
  rounds: readonly Pick<RankedRound, 'won'>[];
}

/**
 * `versus` covers the whole intro with its fade. `knockout` is only the wait before the caller
 * goes on; the card itself may stay longer.
 */
const SHOWN_MS = { versus: 1950, knockout: 1600 };
/** A slower device shows how far the loading is. */
const LONGEST_KNOCKOUT_MS = 9000;
/** As `rk-vanish` takes there, with its delay. */
const KNOCKOUT_FADE_MS = 500;
/**
 * Taken out of the intro's time, not added: 1950 - 350 leaves 1600 ms at rest, then the fade.
 */
const VERSUS_FADE_MS = 350;

/** Of the matches in hand: a KO tells how theirs stands. */
const scores = new WeakMap<Lifetime, Score>();

/** Returns what draws it anew. */
export function showGauntletHUD(life: Lifetime, score: Score): () => void {
  // The bar stays empty until the returned function is first called, and shows a new result only
  // when it is called again.
  const bar = mount(life, 'rk-hud');
  scores.set(life, score);
  // A KO shows them large, and only for a moment.
  const fighters = [...score.me.picks, ...score.rival.picks];
  // Standing and fallen pictures of both teams, since either side may lose the next round.
  const pictures = fighters.flatMap((pick) => [creatureArtSrc(pick), fallenArtSrc(pick)]);
  for (const address of [...pictures, ...dustPictures()]) warmImage(address);
  const startedAt = Date.now();
  // Padded to five characters so that the clock keeps its width: "1:05" becomes "01:05".
  const elapsed = () => clockTime(Math.floor((Date.now() - startedAt) / 1000)).padStart(5, '0');
  // Only the clock ticks by itself. The sides are worked out from the rounds at each call.
  return () => {
    const { mine, theirs } = fallenIn(score.rounds);
    renderInto(
      bar,
      html`${sideHTML(score.me, mine)}${sideHTML(score.rival, theirs)}<b class="rk-clock">${ticking(elapsed)}</b>`,
    );
  };
}

/**
 * Resolves once the card is gone. The card has a child lifetime of its own, so ending it removes
 * the card and leaves the match running.
 */
export async function showRankedVsIntro(life: Lifetime, mine: PickRecord, theirs: PickRecord): Promise<void> {
  const shown = life.child();
  const card = mount(shown, 'rk-vsintro');
  const content = html`${sceneHTML(arenaAhead())}
    <div class="rk-corner">${standHTML(mine)}</div>
    <b class="rk-shout">${t('ranked.vs.vs')}</b>
    <div class="rk-corner">${standHTML(theirs, { isRival: true })}</div>`;
  renderInto(card, content);
  // The fade begins early by its own length, so both waits together come to the full time shown.
  await shown.wait(SHOWN_MS.versus - VERSUS_FADE_MS);
  card.classList.add('is-leaving');
  await shown.wait(VERSUS_FADE_MS);
  shown.end();
}

/** Resolves when the next round may begin. The card stays until that shows, in place of another loading picture. */
export function showKOTransition(life: Lifetime): Promise<void> {
  // The card outlives the promise returned below, so it needs a lifetime that `vanish` can end by
  // itself.
  const shown = life.child();
  const card = mount(shown, 'rk-ko');
  // Found only if the HUD was opened with this same `Lifetime` object. Otherwise the card falls
  // back to the bare call and the "next" pill.
  const score = scores.get(life);
  const call = html`<i></i><i></i><b class="rk-shout">${t('ranked.ko.title')}</b>`;
  const content = score
    ? html`${tallyHTML(score)}${cornerHTML(score, 'me')}<div class="rk-call">${call}${fallenHTML(score)}</div>${cornerHTML(score, 'rival')}`
    : html`<div class="rk-call">${call}${nextHTML()}</div>`;
  renderInto(card, html`${sceneHTML(arenaAhead())}${content}`);
  // Two steps: the class starts the fade, and the lifetime ends when it is over, which takes the
  // card off the page.
  const vanish = () => {
    card.classList.add('is-leaving');
    shown.after(KNOCKOUT_FADE_MS, () => shown.end());
  };
  // Of these events only one whose `on` is truthy starts the fade.
  shown.listen(window, 'mv3d-cover', ({ detail }) => detail.on && vanish());
  // Without this limit the card would stay over the match if the event never came.
  shown.after(LONGEST_KNOCKOUT_MS, vanish);
  // Waits on the match's lifetime, not the card's, so the next round can load beneath a card that
  // is still up.
  return life.wait(SHOWN_MS.knockout);
}

/** One side at a KO: its team, and the winner, or who comes in for the one that has fallen. */
function cornerHTML(score: Score, side: 'me' | 'rival'): Markup {
  // The number of fallen is also the place of whoever stands now: with one down it is `picks[1]`.
  // The side must therefore have someone left.
  const { mine, theirs } = fallenIn(score.rounds);
  const isRival = side === 'rival';
  const fallen = isRival ? theirs : mine;
  // `won` is told from the player's view, so a won round is one the rival lost, and the reverse.
  const hasLostRound = score.rounds.at(-1)?.won === isRival;
  const stand = standHTML(score[side].picks[fallen], { isRival, isWinner: !hasLostRound });
  return html`<div class=${classes('rk-corner', hasLostRound ? 'is-next' : 'is-winner')}>${sideHTML(score[side], fallen)}
    ${hasLostRound && nextHTML()}${stand}</div>`;
}

const nextHTML = () => html`<span class="pill" role="status">${t('ranked.ko.next')}</span>`;

/** The one that the last round has felled, its head away from the winner. */
function fallenHTML({ me, rival, rounds }: Score): Markup {
  // Called after a round, so the side that lost it has at least one fallen. Its latest is at the
  // count less one: with two down, `picks[1]`.
  const { mine, theirs } = fallenIn(rounds);
  const isRival = rounds.at(-1)?.won === true;
  const fallen = isRival ? rival.picks[theirs - 1] : me.picks[mine - 1];
  // Picked by species, then by stage from 0. A blazelion at stage 0 gives x 46 and y 20, which the
  // stylesheet receives as bare numbers.
  const [x, y] = FALLEN_HEADS[fallen.sp][stageOf(fallen)];
  return html`<span class=${classes('rk-fallen', isRival && 'is-rival')} style="--x:${x};--y:${y}"><img src=${fallenArtSrc(fallen)} data-fb=${creatureArtSrc(fallen)} alt="">${dazeHTML()}</span>`;
}

/**
 * Each side scores by the other's losses, hence the crossed order: two of theirs and one of mine
 * down reads 2:1.
 */
function tallyHTML({ rounds }: Score): Markup {
  const { mine, theirs } = fallenIn(rounds);
  return html`<b class="rk-tally"><span>${theirs}</span>:<span>${mine}</span></b>`;
}

function standHTML(creature: PickRecord, { isRival = false, isWinner = false } = {}): Markup {
  return html`<div class="rk-stand" style="--tc:${typeColour(creature.sp)}">
      <span class="rk-fighter">${isWinner && html`<span class="rk-rays"></span>`}${fighterHTML(creature, isRival)}</span>
    </div>
    <b class="plate"><span class="row-x title">${typeIconHTML(SPECIES[creature.sp].type)}${displayName(creature)}</span></b>`;
}

/** The two sides look at each other, whichever way their pictures do. */
function fighterHTML(creature: PickRecord, looksLeft: boolean): Markup {
  // While `MVStill` is active, or with no answer from the renderer, the picture counts as facing
  // right. It is turned only if that differs from the side wanted, so a left-facing one on the
  // rival's side stays as it is.
  const facesLeft = !MV.MVStill?.active() && Boolean(MV.render?.artFacesLeft?.(creature.sp));
  const className = classes('rk-face', facesLeft !== looksLeft && 'is-turned');
  return creatureArtHTML(creature, { alt: '', className, isEager: true });
}

/**
 * The first `fallen` tiles are crossed out: with 2, places 0 and 1. The rank below the name is
 * left out while `rankedFoldOn` holds.
 */
function sideHTML({ name, rp, picks }: Contender, fallen: number): Markup {
  const tile = (pick: PickRecord, place: number) =>
    html`<span class=${classes('rk-tile', place < fallen && 'is-out')}>${faceHTML(pick)}${place < fallen && icon('close', 20)}</span>`;
  return html`<div class="rk-side"><p><b>${name}</b>${!rankedFoldOn() && html`<small>${labelDisplay(rpRankOf(rp).label)}</small>`}</p>${picks.map(tile)}</div>`;
}

/**
 * Ties the element to the lifetime: at its end the content is rendered away first, then the
 * element removed. Callers need no cleanup of their own.
 */
function mount(life: Lifetime, id: string): HTMLElement {
  const element = document.body.appendChild(setFields(document.createElement('div'), { id }));
  life.add(() => {
    renderInto(element, null);
    element.remove();
  });
  return element;
}
