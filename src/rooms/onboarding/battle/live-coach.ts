// The coach of the first match: one short hint at a time, in the words of the device in hand.
import './battle.css';
import { coarsePointer } from '../../../base/platform/device';
import { Lifetime } from '../../../base/platform/lifetime';
import { type Content, elementOf, html, renderInto } from '../../../base/ui/html';
import { topLayer } from '../../../base/ui/overlays';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { createState, type Deed, type Hint, update } from '../../../game/meta/onboarding/coach';
import { isLean, matchScreenIsUp } from '../needs';
import { standAtControl } from './coach-place';

interface Listeners {
  onDeed?(deed: Deed): void;
  /** Once, when the fight is on. */
  onFight?(): void;
}

const POLL_MS = 150;
const MOST_POLLS_LOST = 14;
const LONGEST_WAIT_MS = 45_000;
const WORDS = {
  lean: { move: 'onbl.coach.move', aim: 'onbl.coach.aim', super: 'onbl.coach.super' },
  full: { move: 'duel.tut.move.touch', aim: 'duel.tut.shoot.touch', super: 'duel.tut.super.touch' },
} as const;

let running: Lifetime | undefined;
let shown: Hint | null = null;

export const liveCoach = {
  start,
  stop: (): void => running?.end(),
  /** The match page draws a thumb on the control that is meant. */
  current: (): Hint | null => shown,
};

function start({ onDeed, onFight }: Listeners = {}): void {
  liveCoach.stop();
  const lifetime = new Lifetime('ftue.liveCoach');
  const pill = document.body.appendChild(
    elementOf(html`<div id="f2LiveCoach" role="status" data-notap="1"></div>`),
  );
  const [state, startedAt] = [createState(), performance.now()];
  let pollsLost: number | undefined;
  running = lifetime;
  lifetime.add(() => {
    shown = null;
    pill.remove();
  });
  lifetime.every(POLL_MS, () => {
    const [hero, now] = [MV.match3d?.heroSig() ?? null, performance.now()];
    if (hero) pollsLost = 0;
    else if (pollsLost !== undefined) pollsLost += 1;
    const isMissing =
      pollsLost === undefined ? now - startedAt > LONGEST_WAIT_MS : pollsLost > MOST_POLLS_LOST;
    // A match that loads slowly, or once more, keeps its coach: it is for the slowest phones above all.
    if (isMissing && !matchScreenIsUp()) return lifetime.end();
    const hadBegun = state.first !== undefined;
    const { show, events } = update(state, hero, now);
    // The pause sheet has its buttons where the pill is.
    const isCovered = topLayer() || MV.match3d?.isPaused();
    display(pill, isCovered ? null : show);
    if (shown && coarsePointer()) standAtControl(pill, shown);
    if (state.first && !hadBegun) onFight?.();
    for (const deed of events) onDeed?.(deed);
  });
}

/** The words stay while the pill fades. */
function display(pill: HTMLElement, hint: Hint | null): void {
  if (hint === shown) return;
  shown = hint;
  pill.dataset.hint = hint ?? '';
  if (hint) renderInto(pill, coarsePointer() ? forThumbs(hint) : forKeys(hint));
}

function forThumbs(hint: Hint): Content {
  return html`<i class="f2-arrow"></i>${t(WORDS[isLean() ? 'lean' : 'full'][hint])}`;
}

function forKeys(hint: Hint): Content {
  if (hint === 'move') return html`${t('onbl.coach.move-keys')} ${keyCapsHTML(t('duel.tut.move.keys'))}`;
  if (hint === 'aim') return t(isLean() ? 'onbl.tut.fire.mouse' : 'duel.tut.shoot.mouse');
  return isLean() ? html`${t('onbl.coach.super')} · ${keyCapsHTML('E')}` : t('duel.tut.super.keys');
}

export function keyCapsHTML(keys: string): Content {
  return keys.split(' ').map((key) => html`<kbd class="f2-key">${key}</kbd>`);
}
