// The play screen: friends and tools above, the hall in the middle, the bag beside it. It covers the menus.
import './play.css';
import './stage.css';
import { mvNow } from '../../../base/platform/clock';
import { commit, S } from '../../../base/save';
import { type Content, html, keyed, type Markup, repeat } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { coverMenus } from '../../../base/ui/navigation';
import { ask, type Layer, openLayer } from '../../../base/ui/overlays';
import { classes, pageElement } from '../../../base/ui/page';
import { t } from '../../../game/core/texts';
import { CAST, introStory, isFree, lineOf, speakerName } from '../../../game/meta/haunted/cast';
import { hint, STEPS, stepsDone } from '../../../game/meta/haunted/hints';
import { itemDef } from '../../../game/meta/haunted/items';
import { elapsed, formatRunTime, getRun } from '../../../game/meta/haunted/record';
import type { HauntedRun } from '../../../game/meta/save/parts/haunted';
import { amountsHTML } from '../escape/amounts';
import { houseIsOpen, isLastDay } from '../opening';
import { artHTML, thingHTML } from '../pictures';
import { lineHTML } from '../words';
import { endIfWon } from './actions';
import { armDrag, tapItem } from './input';
import { openNotebook, playStory } from './panels';
import { stageHTML } from './stage';
import { describe, type Exits, type Play, showFor, speak } from './state';

/** What the bag has room for without a further row. */
const POCKETS = 12;
const MS = { clock: 100, lookAround: 1800, lastNight: 6000 };

export function openHall(exits: Exits): void {
  // The layer's callbacks need play, and play needs the layer. Until both exist the callbacks see
  // undefined and do nothing, which is why each of them checks it first.
  let play: Play | undefined;
  const layer = openLayer({
    id: 'hauntedHall',
    className: 'mv-full',
    label: t('events.hub.haunted'),
    content: () => play && screenHTML(play),
    onBack: () => play && void leave(play),
    // Another tab may have finished the run.
    afterRender: ({ close }) => play && !getRun(S) && close(),
  });
  // Only the state of this screen is set up here. The run itself stays in the save, so a hall that
  // is opened again carries on from there with nothing selected and nothing carried.
  play = {
    layer,
    exits,
    selected: '',
    dragged: '',
    isPointerDown: false,
    pull: 0,
    hasJustDropped: false,
    isEnding: false,
    hasUnreadNotes: false,
    fresh: [],
    passing: {},
    timers: {},
  };
  coverMenus(true);
  // A match that began meanwhile gives the menus back itself.
  layer.lifetime.add(() => pageElement('game').hidden && coverMenus(false));
  // The first drawing with content. Centring the room and finding the clock below both look for
  // elements that it creates.
  layer.redraw();
  lookAtMiddle(layer);
  // A turned phone may reach its new size in several steps.
  layer.lifetime.listen(window, 'resize', () => lookAtMiddle(layer));
  runClock(play);
  tellIntroOnce(play);
  // Follows the first drawing and the intro, so a run that was already won goes straight to its
  // ending. The check for the last day comes after it because it reads isEnding.
  endIfWon(play);
  if (isLastDay() && !play.isEnding) describe(play, t('haunted.lastNight'), MS.lastNight);
}

/** After the last night there is no way back in. */
async function leave({ layer, isEnding }: Play): Promise<void> {
  const question = {
    title: t('haunted.btn.leave'),
    text: t('haunted.toast.closed'),
    confirm: t('haunted.btn.leave'),
    cancel: t('haunted.restart.keep'),
    isDangerous: true,
  };
  // While the house is open the player can come back, so no question is asked. During an ending
  // nothing happens here, because finish closes the hall.
  if (!isEnding && (houseIsOpen() || (await ask(question)))) layer.close();
}

/** On an upright phone the hall is wider than the screen. */
function lookAtMiddle({ el }: Layer): void {
  const room = el.querySelector('.hh-room');
  // Half of what does not fit lies on either side: a room 900 wide in a window of 400 scrolls to
  // 250. When everything fits, this is 0.
  if (room) room.scrollLeft = (room.scrollWidth - room.clientWidth) / 2;
}

function runClock({ layer }: Play): void {
  // Only a replay draws this element, so other runs get no timer. It is looked up once, which
  // relies on later redraws keeping the same element.
  const clock = layer.el.querySelector('.hh-clock');
  if (!clock) return;
  const tick = () => {
    const run = getRun(S);
    // Written straight into the element, so that ten updates a second do not draw the whole hall
    // each time.
    if (run) clock.textContent = formatRunTime(elapsed(run, mvNow()));
  };
  // Without this first call the clock would stay blank for 100 ms.
  tick();
  layer.lifetime.every(MS.clock, tick);
}

/**
 * The check and the mark happen in one commit, and the story plays only if that commit succeeded.
 * A run that is missing or already marked returns ok as false and shows nothing.
 */
function tellIntroOnce(play: Play): void {
  const marked = commit((save) => {
    const run = getRun(save);
    if (!run || run.flags.introSeen) return { ok: false };
    run.flags.introSeen = 1;
    return { ok: true };
  });
  if (marked.ok) playStory(play, introStory());
}

function screenHTML(play: Play): Content {
  const run = getRun(S);
  // The run can vanish while the hall is open. Nothing is drawn then, and the check after
  // rendering closes the layer.
  if (!run) return null;
  // Found only when the dragged id belongs to an item, whose picture then follows the pointer.
  const carried = itemDef(play.dragged);
  return html`<div class="hh">
    ${barHTML(play, run)}
    <div class="hh-words" role="status">${wordsHTML(play)}</div>
    <div class="hh-room">${stageHTML(play, run)}</div>
    ${bagHTML(play, run)}
    ${carried && html`<div class="hh-carried">${thingHTML(carried.picture)}</div>`}
  </div>`;
}

function barHTML(play: Play, run: HauntedRun): Markup {
  // Every tool is disabled during an ending, so nobody can leave, restart or open the notebook
  // while the last steps are waiting.
  const tool = (name: IconName, label: string, press: () => unknown, more?: Content) =>
    html`<button type="button" class="iconbtn" aria-label=${label} title=${label} ?disabled=${play.isEnding} @click=${press}>${icon(name, 26)}${more}</button>`;
  const friends = CAST.map(
    (
      friend,
    ) => html`<button type="button" class=${classes('hh-friend', isFree(run, friend) && 'free')} aria-label=${speakerName(friend)}
      ?disabled=${play.isEnding} @click=${() => speak(play, [lineOf(run, friend)])}>${artHTML(friend)}</button>`,
  );
  const steps = { n: stepsDone(run), total: STEPS.length };
  // The score counts finished steps against all of them. The clock is left empty here because
  // runClock fills it.
  return html`<div class="hh-bar">
    ${tool('back', t('haunted.btn.leave'), () => leave(play))}
    <div class="hh-friends" role="group" aria-label=${t('haunted.friendsFreed')}>
      ${friends}
      <span class="hh-score"><span title=${t('haunted.steps', steps)}>${steps.n}/${steps.total}</span>${run.replay && html`<b class="hh-clock"></b>`}</span>
    </div>
    ${tool('refresh', t('haunted.btn.restart'), () => confirmRestart(play, run))}
    ${tool('eye', t('haunted.btn.look'), () => lookAround(play))}
    ${tool('bulb', t('haunted.btn.hint'), () => giveHint(play))}
    ${tool('book', t('haunted.btn.notes'), () => openNotebook(play, run), play.hasUnreadNotes && html`<span class="badge quiet"></span>`)}
  </div>`;
}

function bagHTML(play: Play, { inv }: HauntedRun): Markup {
  const slot = (id: string) => {
    const item = itemDef(id);
    // An id without a definition gets no slot, though it still counts towards the length used for
    // the pockets.
    if (!item) return null;
    const isMedallion = typeof item.picture === 'object';
    const look = classes(
      'hh-slot',
      isMedallion && 'medal',
      play.dragged === id && 'lifted',
      play.fresh.includes(id) && 'fresh',
    );
    // A press arms a drag and a click chooses the item. The click that may follow a drop is
    // ignored in tapItem, so both can sit on one button.
    return html`<button type="button" class=${look} data-item=${id} aria-label=${item.name} aria-pressed=${String(play.selected === id)}
      @pointerdown=${(event: PointerEvent) => armDrag(play, id, event)}
      @click=${(event: MouseEvent) => tapItem(play, id, item, event)}>${thingHTML(item.picture)}</button>`;
  };
  // Empty pockets fill the bag up to 12: five things leave seven, and fourteen leave none.
  const pockets = Array.from({ length: Math.max(0, POCKETS - inv.length) }, () => html`<i></i>`);
  // Slots are keyed by item id, so a button stays with its item when the bag's contents shift.
  return html`<div class="hh-bag" role="group" aria-label=${t('haunted.bag')}>
    ${repeat(inv, (id) => id, slot)}${pockets}
    ${!inv.length && html`<span class="hh-bag-empty">${t('haunted.bag')}</span>`}
  </div>`;
}

/** One at a time, and never over the hall: the words speak of what stands there. */
function wordsHTML({ passing: { banner, line, caption } }: Play): Content {
  // The banner outranks a spoken line, and a line outranks a caption. The one hidden is not lost
  // and can show once the other has passed.
  if (banner) return keyed(banner.friend, bannerHTML(banner));
  // The line object itself is the key, so a new line gets a fresh element even when its words are
  // the same.
  if (line) return keyed(line, html`<p class="paper">${lineHTML(line)}</p>`);
  return caption && html`<p class="hh-caption">${caption}</p>`;
}

function bannerHTML({ friend, reward }: NonNullable<Play['passing']['banner']>): Markup {
  const title = t('haunted.freed.title', { name: speakerName(friend) });
  return html`<div class="hh-banner">${artHTML(friend)}<b class="title">${title}</b>${reward && amountsHTML(reward, 18)}</div>`;
}

function lookAround(play: Play): void {
  // The shimmer and the caption that explains it share one duration and disappear together.
  showFor(play, 'shimmer', true, MS.lookAround);
  describe(play, t('haunted.look.shimmer'), MS.lookAround);
}

function giveHint(play: Play): void {
  // The hint is worked out inside a commit, on the save's own run, so anything it notes there is
  // kept along with it. Without a run there is no text, and nobody speaks.
  const asked = commit((save) => {
    const run = getRun(save);
    return run ? { ok: true, text: hint(run) } : { ok: false };
  });
  if (asked.ok) speak(play, [{ speaker: 'hero', text: asked.text }]);
}

/**
 * Whether the run is a replay is taken from the run that was drawn, so the new one starts in the
 * same way.
 */
async function confirmRestart({ layer, exits }: Play, { replay }: HauntedRun): Promise<void> {
  const isSure = await ask({
    title: t('haunted.restart.title'),
    text: t('haunted.restart.body'),
    confirm: t('haunted.btn.restart'),
    cancel: t('haunted.restart.keep'),
    isDangerous: true,
  });
  // The hall may have closed while the question was open. Starting over then would act on a screen
  // the player has already left.
  if (!isSure || layer.lifetime.ended) return;
  // The old hall goes first, so that its timers, its listeners and its hold on the menus end
  // before the new run begins.
  layer.close();
  exits.startOver(replay);
}
