// The full-screen reveal: rewards come one beat at a time, the best last, and gather in a row to be collected.
import './reveal.css';
import type { Lifetime } from '../../../base/platform/lifetime';
import { flashScreen, haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { confetti } from '../../../base/ui/feel/confetti';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { initialBadgeHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { type Layer, openLayer, Z } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { type GiftTier, sumRewards } from '../../../game/meta/progression/rewards';
import type { Reward } from '../../../game/meta/save-record';
import { amountIconHTML, amountText, announceClaim, centreOf, gainText, wantsFireworks } from './effects';
import { holdForDelivery } from './flights';
import { countAmounts, playSounds } from './moment';
import { type ArtItem, BEATS, type Beat, isArt, planReveal, type RankedItem, type RevealItem } from './plans';
import { queueTurn } from './queue';

/**
 * What a caller hands to `reveal`. The items must already be paid out in the save, since nothing
 * here pays them.
 */
export interface RevealRequest {
  items: readonly RevealItem[];
  title: string;
  /** A line that shows with the summary. */
  sub?: Content;
  /**
   * Goes to `planReveal` and also tints the summary. Without it, the summary takes the tone of the
   * last beat's rarity.
   */
  tier?: GiftTier;
  collectLabel?: string;
  /** For a prismatic: the colours in which the scene shines, as style variables. */
  prism?: string;
  /** Further ways out; the one that is taken runs instead of `onCollect`. */
  actions?: readonly { label: string; onClick(): void }[];
  /**
   * Runs after the layer has gone, whichever way it went, unless one of `actions` was taken. It
   * also runs when there was nothing to show.
   */
  onCollect?(): void;
}

/**
 * The state that `playBeats` and `skip` change and `revealHTML` draws from. A change shows only
 * after `layer.redraw()`, so the two go together.
 */
interface Show {
  request: RevealRequest;
  beats: Beat[];
  /** How many beats lie in the row. */
  gathered: number;
  /** The beat on the stage; none once the summary shows. */
  current?: Beat;
  /** Items whose picture did not load. */
  broken: Set<RevealItem>;
  skip(): void;
  leave(next?: () => void): void;
}

/**
 * During this gap a beat is drawn twice: its items already lie in the row while the stage still
 * shows them, marked `rv-leaving`.
 */
const BEAT_GAP_MS = 260;
/** The tap that opened the reveal must not skip it. */
const SKIPS_AFTER_MS = 150;
/**
 * Amounts count up for part of their beat: a beat of 1000 ms counts for 600 ms, one of 2000 ms
 * would take 1200 and is held to 700.
 */
const COUNT = { share: 0.6, longestMs: 700 };
const FAN_SOUND_MS = 90;
const CONFETTI = { colours: ['#ffd700', '#ffffff', '#ffce4d'], ms: 2200 };
const TILE_PX = 60;
/** On a screen that lies, the row is the best prize's court, half of it on either side. */
const MOST_IN_ROW = { court: 6, upright: 4, uprightFew: 3, few: 7 };

/** Waits its turn behind other reveals. The rewards are in the save before. */
export function reveal(request: RevealRequest): void {
  const beats = planReveal(request.items, request.tier, reducedMotion());
  // Pictures add an empty reward, so only the plain amounts are summed up and held.
  const amounts = request.items.map((item): Reward => (isArt(item) ? {} : { [item.kind]: item.amount }));
  // The hold is taken before the `render()` below and is given back in `done`, however long the
  // reveal waits in the queue.
  const deliver = holdForDelivery(sumRewards(amounts));
  let next = request.onCollect;
  // The queue calls this once the turn is over, also when the layer failed to open. So the held
  // amounts are delivered and `next` runs in each case.
  const done = () => {
    deliver({ x: innerWidth / 2, y: innerHeight / 2 }, 'medium');
    render();
    next?.();
  };
  // A plain collect passes no action and keeps `onCollect`; a further way out replaces it. Nothing
  // runs yet, because `done` reads `next` only after the layer has closed.
  const choose = (action?: () => void) => {
    next = action ?? next;
  };
  render();
  if (beats.length) queueTurn({ open: () => openReveal(request, beats, choose), done });
  else done();
}

/**
 * Opens the layer with the first beat on stage and lets the timeline do the rest. The layer is
 * returned so that the queue can tell when the turn ends.
 */
function openReveal(request: RevealRequest, beats: Beat[], choose: Show['leave']): Layer {
  const show: Show = { request, beats, gathered: 0, current: beats[0], broken: new Set(), skip, leave };
  const layer = openLayer({
    className: 'mv-full',
    level: Z.sheet,
    label: request.title,
    // The layer comes in as an argument because the constant `layer` cannot be read until
    // `openLayer` has returned, and the first drawing may come before that.
    content: (drawn) => revealHTML(show, drawn),
    // Going back during the beats only jumps to the summary; going back from the summary collects.
    onBack: () => (show.current ? skip() : leave()),
  });
  // The beats have a lifetime of their own, so that `skip` can end them while the layer stays open
  // for the summary.
  const timeline = layer.lifetime.child();
  timeline.after(SKIPS_AFTER_MS, () => timeline.listen(layer.el, 'pointerdown', skip));
  // Tiles may still be moving when they are drawn, so the light is placed again whenever an
  // animation in the layer ends.
  layer.lifetime.listen(layer.el, 'animationend', () => lightBest(layer.el));
  layer.lifetime.listen(window, 'resize', () => lightBest(layer.el));

  // Leads to the summary both for a player who taps and for `playBeats` when it has run through.
  function skip(): void {
    // One tap on the skip button can arrive twice, as `pointerdown` on the layer and as a click on
    // the button. The second must not announce and sound again.
    if (timeline.ended) return;
    timeline.end();
    setFields(show, { current: undefined, gathered: beats.length });
    layer.redraw();
    lightBest(layer.el);
    // The collect button exists only in the summary, so the focus can move there only after the
    // redraw.
    layer.el.querySelector<HTMLElement>('.rv-collect')?.focus({ preventScroll: true });
    // The stage is hidden from screen readers, so the prizes of all beats are announced here
    // together, whether or not they were seen.
    announceClaim(
      beats.flatMap(({ items }) => items.map((item) => (isArt(item) ? item.label : amountText(item)))),
    );
    sfxPlay('result_reveal_action', { vol: 0.5 });
  }

  function leave(action?: () => void): void {
    // A second press while the layer goes must not change the choice that was made first.
    if (layer.lifetime.ended) return;
    choose(action);
    haptic('light');
    sfxPlay('shard', { vol: 0.5 });
    layer.close();
  }

  async function playBeats(): Promise<void> {
    for (const beat of beats) {
      show.current = beat;
      // The redraw has to come before `playBeat`, which looks in the layer for the amounts of this
      // beat to count them up.
      layer.redraw();
      playBeat(beat, layer.el, timeline);
      await timeline.wait(beat.ms);
      show.gathered += 1;
      layer.redraw();
      await timeline.wait(BEAT_GAP_MS);
    }
    skip();
  }

  // Starts from a timer, so `openReveal` has returned and the queue has the layer before the first
  // beat plays.
  timeline.after(0, playBeats);
  return layer;
}

/** The scene's light follows the last prize to wherever the layout puts it. */
function lightBest(root: HTMLElement): void {
  const best = centreOf(root.querySelector('.rv-tile:last-child > .rv-picture'));
  if (!best) return;
  // Set on the layer's own element, above the markup, so that the whole scene inherits the
  // position.
  root.style.setProperty('--best-across', `${best.x}px`);
  root.style.setProperty('--best-down', `${best.y}px`);
}

function playBeat({ items, rarity, isFan, isFull, ms }: Beat, root: HTMLElement, timeline: Lifetime): void {
  const { sounds, tone, confetti: count } = BEATS[rarity];
  playSounds(isFan ? sounds.slice(0, 1) : sounds, timeline);
  // A fan plays only the first sound of its rarity, then one more for each further item: three
  // items sound again after 90 and 180 ms.
  for (let further = 1; further < items.length; further++) {
    timeline.after(further * FAN_SOUND_MS, () => sfxPlay('shard', { vol: 0.5 }));
  }
  haptic(BEATS[rarity].haptic);
  countAmounts(root, Math.min(COUNT.longestMs, COUNT.share * ms), timeline);
  // A rarity without a confetti count gets no flash either.
  if (!count || !wantsFireworks()) return;
  flashScreen(tone, isFull ? 'big' : 'normal');
  confetti({
    colors: [tone, ...CONFETTI.colours],
    count,
    ms: CONFETTI.ms,
    fireworks: rarity === 'legendary',
  });
}

function revealHTML(show: Show, layer: Layer): Markup {
  const { request, beats, current, gathered } = show;
  // The tone follows the beat on stage. In the summary there is none, so the request's tier
  // decides, and failing that the last beat.
  const { tone } = BEATS[current?.rarity ?? request.tier ?? beats[beats.length - 1].rarity];
  const tiles = beats.slice(0, gathered).flatMap(({ items }) => items);
  const state = classes(
    !current && 'rv-done',
    current?.isFull && !reducedMotion() && 'rv-full',
    request.prism && 'rv-prism',
  );
  return html`<div class="clm-rv clm-scene ${state}" style="--scene-tone:${tone};${request.prism ?? ''}">
    ${keyed(!current, html`<h2 class="rv-title wraps" data-fit>${request.title}</h2>`)}
    ${current && html`<button type="button" class="btn small plain rv-skip" @click=${show.skip}>${t('claim.reveal.skip')}</button>`}
    ${current && keyed(current, beatHTML(current, show, layer))}
    <ul class="rv-tiles" tabindex="0" style=${rowsOf(tiles.length)}>${tiles.map((item) => tileHTML(item, show, layer))}</ul>
    ${!current && summaryHTML(show)}
  </div>`;
}

/** Rows of much the same length for all but the best prize, which has a place of its own. */
function rowsOf(count: number): string {
  // For 5 prizes, 4 are spread: one row on a lying screen with 2 on either side, 2 to a row on a
  // phone, 4 on a tablet. With 8 or more prizes the phone too allows up to 4 in a row.
  const others = count - 1;
  // At least one row, or a single prize with no others would divide zero by zero.
  const rowsFor = (most: number) => Math.max(1, Math.ceil(others / most));
  const { court, upright, uprightFew, few } = MOST_IN_ROW;
  const rows = rowsFor(court);
  const perRow = (most: number) => Math.ceil(others / rowsFor(most));
  const onPhone = perRow(count > few ? upright : uprightFew);
  return `--rows:${rows};--beside:${Math.ceil(others / rows / 2)};--on-phone:${onPhone};--on-tablet:${perRow(upright)}`;
}

function beatHTML(beat: Beat, show: Show, layer: Layer): Markup {
  const { items, rarity, isFull, px } = beat;
  // The beat counts as leaving as soon as `gathered` has passed its index: the first beat, index
  // 0, leaves when `gathered` becomes 1.
  const isLeaving = show.beats.indexOf(beat) < show.gathered;
  const itemHTML = (item: RankedItem, index: number) => html`<div class="rv-item" style="--n:${index}">
    ${pictureHTML(item, px, show, layer)}
    ${isArt(item) ? html`<b>${item.label}</b>` : html`<b data-amount=${item.amount}></b>`}
  </div>`;
  return html`<div class="rv-stage ${isLeaving && 'rv-leaving'}" aria-hidden="true">
    ${isFull && html`<p class="clm-stamp">${t(rarity === 'epic' ? 'claim.reveal.epic' : 'claim.reveal.legendary')}</p>`}
    <div class="rv-items">${items.map(itemHTML)}</div>
  </div>`;
}

function tileHTML(item: RankedItem, show: Show, layer: Layer): Markup {
  // The short gain is for the eye only; screen readers get the full wording instead.
  const words = isArt(item)
    ? html`<b>${item.label}</b>`
    : html`<b aria-hidden="true">${gainText(item.amount)}</b><span class="sr-only">${amountText(item)}</span>`;
  return html`<li class="rv-tile ${isArt(item) && 'rv-art'}" style="--scene-tone:${BEATS[item.rarity].tone}">
    ${pictureHTML(item, TILE_PX, show, layer)}${words}
  </li>`;
}

function summaryHTML({ request, leave }: Show): Markup {
  // The action is handed to `leave` and not called here, so it runs after the layer has closed and
  // the amounts are delivered.
  const actions = (request.actions ?? []).map(
    ({ label, onClick }) =>
      html`<button type="button" class="btn" @click=${() => leave(onClick)}>${label}</button>`,
  );
  return html`${Boolean(request.sub) && html`<p class="rv-sub">${request.sub}</p>`}
    <div class="mv-actions">${actions}
      <button type="button" class="btn yes rv-collect" @click=${() => leave()}>${request.collectLabel ?? t('claim.moment.collect')}</button>
    </div>`;
}

function pictureHTML(item: RankedItem, px: number, { broken }: Show, layer: Layer): Markup {
  if (!isArt(item))
    return html`<span class="rv-picture" style="--px:${px}">${amountIconHTML(item.kind, TILE_PX + px)}</span>`;
  // An image's failure does not bubble.
  const onError = {
    capture: true,
    handleEvent() {
      broken.add(item);
      layer.redraw();
    },
  };
  return html`<span class="rv-picture" style="--px:${px};--feet:${item.feetAcross ?? 0}" @error=${onError}>${broken.has(item) ? standInHTML(item, px) : item.art}</span>`;
}

function standInHTML({ kind, label, rarity }: ArtItem & RankedItem, px: number): Markup {
  return kind === 'creature'
    ? initialBadgeHTML(label, BEATS[rarity].tone, px)
    : icon(kind === 'egg' ? 'egg' : 'gift', px);
}
