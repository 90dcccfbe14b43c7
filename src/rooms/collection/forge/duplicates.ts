// Tells the player, when a species has gained a copy, how near it is to a merge. One notice at a time, and never
// over a dialog or a show. A mere progress notice also waits for its turn among the hints, or is dropped.
import './duplicates.css';
import { Lifetime } from '../../../base/platform/lifetime';
import { S } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { elementOf, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { go, menusAreShown } from '../../../base/ui/navigation';
import { onLayersChange, topLayer } from '../../../base/ui/overlays';
import { takeTurn, withdraw } from '../../../base/ui/unasked/prompts';
import { locale, t } from '../../../game/core/texts';
import { copiesOwned, type MergeGroup, mergeGroups } from '../../../game/meta/collection/copies';
import { isSpeciesId, SPECIES, type SpeciesId, typeColour } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { copyDotsHTML, thumbnailHTML } from '../common/looks';

const MS = { retry: 700, ready: 9000, progress: 4200, leaving: 280 };
/**
 * The limit counts requests for a turn and not the time spent waiting. The first request and the
 * eighth are seven waits of 700 ms apart, about 4.9 seconds, if nothing else comes between.
 */
const PROMPT = { id: 'dup', priority: 20, asksAtMost: 8 };

/**
 * First in, first out. A species stays at the front while it waits, and can be queued more than
 * once.
 */
const waiting: SpeciesId[] = [];
/** How often the first in line has asked for its turn. */
let asked = 0;
/** The notice that is showing, or the wait for a free screen. */
let current: Lifetime | undefined;

/**
 * Expects the new copy to be in the save already, as it counts the copies there. A first copy
 * gives no notice. If a notice or a wait is running, the species is only queued, and its turn
 * comes when that lifetime ends.
 */
export function noteGained(sp: string): void {
  if (!isSpeciesId(sp) || copiesOwned(S, sp) < 2) return;
  waiting.push(sp);
  if (!current || current.ended) showNext();
}

/**
 * Makes one attempt for the first in line. Each attempt has its own lifetime, whose end calls this
 * function again: after a wait that is a retry, and after a notice it is the next species. The
 * chain stops when the queue is empty.
 */
function showNext(): void {
  if (waiting.length === 0) return;
  const life = new Lifetime('duplicates');
  current = life;
  // Added before anything can end the lifetime, or the queue would come to a halt.
  life.add(showNext);
  const [sp] = waiting;
  // Looked up at each attempt, so the notice shows the number of copies at that time. A species
  // without a group any more is dropped below.
  const group = mergeGroups(S).get(sp);
  // The order matters, because hasTurn counts a request each time it is called. An open layer,
  // hidden menus or a group that is ready settle the matter before it, so they use up none of the
  // requests.
  const mustWait = topLayer() || !menusAreShown() || (group && !isReady(group) && !hasTurn());
  if (mustWait && asked < PROMPT.asksAtMost) {
    life.after(MS.retry, () => life.end());
    return;
  }
  // Reached when the notice can be shown, when its requests are used up, or when there is no
  // group. In each case the species leaves the queue, and the count starts at 0 for the next one.
  waiting.shift();
  asked = 0;
  withdraw(PROMPT.id);
  if (group && !mustWait) show(group, life);
  else life.end();
}

/**
 * Not a mere question: each call counts towards the limit on requests.
 */
function hasTurn(): boolean {
  asked++;
  return takeTurn(PROMPT.id, PROMPT.priority);
}

function isReady({ total }: MergeGroup): boolean {
  return total >= BAL.COPIES;
}

/**
 * Keeps the lifetime open until the notice has left the page, which is what holds the next one
 * back.
 */
function show(group: MergeGroup, life: Lifetime): void {
  const hasEnough = isReady(group);
  // The notice stays for 280 ms to play its leaving, then it is removed and the lifetime ends,
  // which brings on the next in line. The button, the timer and an opening layer all end up here.
  const close = () => {
    notice.classList.add('is-leaving');
    life.after(MS.leaving, () => {
      notice.remove();
      life.end();
    });
  };
  const notice = document.body.appendChild(
    elementOf(html`<aside class="panel pz-notice" role="status" data-holds-screen data-may-overlap style="--tc:${typeColour(group.sp)}">
      ${thumbnailHTML(group.list[0])}${hasEnough ? readyHTML(group, close) : progressHTML(group, close)}
    </aside>`),
  );
  sfxPlay(hasEnough ? 'forge_ready' : 'forge_place');
  if (hasEnough) haptic('medium');
  life.after(hasEnough ? MS.ready : MS.progress, close);
  // What onLayersChange returns is handed to the lifetime, so the listening ends together with the
  // notice.
  life.add(onLayersChange(() => topLayer() && close()));
}

/**
 * Viewing closes the notice before going to the forge, so it does not stay behind over the new
 * room.
 */
function readyHTML({ sp, total }: MergeGroup, close: () => void): Markup {
  const view = () => {
    close();
    go('forge');
  };
  return html`<div class="grow">
    <h2>${t('prism.forge.dup.ready')}</h2><p>${t('prism.forge.dup.have', { n: total, name: SPECIES[sp].name })}</p>
    <div class="row-x">
      <button type="button" class="btn small primary" @click=${view}>${t('prism.forge.dup.view')}</button>
      <button type="button" class="btn small plain" @click=${close}>${t('prism.forge.dup.later')}</button>
    </div>
  </div>`;
}

/**
 * Used only while the group is not ready, so the number still needed is at least 1.
 */
function progressHTML({ sp, total }: MergeGroup, close: () => void): Markup {
  return html`<div class="grow">
      <h2>${t('prism.forge.dup.title', { name: SPECIES[sp].name.toLocaleUpperCase(locale()) })}</h2>
      <p>${t('prism.forge.dup.progress')} ${copyDotsHTML(total)} ${total}/${BAL.COPIES}</p>
      <span class="kicker">${t('prism.forge.dup.needed', { n: BAL.COPIES - total })}</span>
    </div>
    <button type="button" class="iconbtn" aria-label=${t('prism.forge.dup.dismiss')} @click=${close}>${icon('close', 18)}</button>`;
}
