// "Add friend": the ways to meet, and who may send the player requests.
import { ensureFriendCode, setReach, social } from '../../../base/social';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { render } from '../../../base/ui/navigation';
import { type Layer, openSheet, toast } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { REACH_LEVELS, type Reach } from '../../../game/meta/social/reach';
import { clearLookup, codeFormHTML } from './code-form';
import { gameServiceHTML } from './game-service';
import { ownCode, share, showQR } from './own-code';

/**
 * The pause grows with the attempt: 800, 1600, 2400, 3200 and 4000 ms, so five failures take 12
 * seconds of waiting before the sheet gives up.
 */
const CODE_RETRY = { attempts: 5, pauseMs: 800 };

/**
 * `label` names the choice in the list, `chosen` is the toast once it has been saved. A new reach
 * level needs an entry here, because both are looked up by level.
 */
const REACH_TEXTS = {
  played: { label: 'friends.reach.label.played', chosen: 'friends.reach.toast.played' },
  code: { label: 'friends.reach.label.code', chosen: 'friends.toast.code-only' },
  anyone: { label: 'friends.reach.anyone', chosen: 'friends.toast.anyone' },
} as const;

/** Of getting a code for an account that has none; 0 once it is given up. */
let attempt = 0;

/**
 * Drops what an earlier visit found, then opens the sheet and starts getting a code in the
 * background, so typing and scanning don't wait for it.
 */
export function openAddSheet({ withCode = false } = {}): void {
  clearLookup();
  const way = (name: IconName, label: string, press: () => void, isOff = false) =>
    html`<button type="button" class="row add-way" ?disabled=${isOff} @click=${press}>${icon(name, 30)}<b>${label}</b></button>`;
  // A function, so each drawing reads ownCode() anew: the QR and share buttons come to life, and
  // the trouble row goes, as soon as getCode has a code and renders.
  const content = (layer: Layer) => html`<div class="list add-sheet">
    <h3>${t('friends.sheet.enter-code')}</h3>
    ${codeFormHTML()}
    <div class="add-ways">
      ${way('search', t('friends.sheet.scan'), () => MV.social.scan())}
      ${way('friends', t('friends.add.show-qr'), showQR, !ownCode())}
      ${way('share', t('friends.add.share-link'), share, !ownCode())}
    </div>
    ${!ownCode() && codeTroubleHTML(layer)}${gameServiceHTML()}
    <details class="add-reach">
      <summary class="friends-fold">${t('friends.reach.title')}${icon('back', 16)}</summary>${reachChoiceHTML()}
    </details>
  </div>`;
  // Opened before getCode is called, which needs the sheet's lifetime for its pauses.
  const sheet = openSheet({ id: 'addFriend', title: t('friends.sheet.add'), content });
  if (withCode) sheet.el.querySelector('input')?.focus();
  void getCode(sheet);
}

export function reachChoiceHTML(): Markup {
  // While the flag is off, 'played' is not offered. A player who has it set then sees no choice
  // checked, as happens without an account too.
  const levels = REACH_LEVELS.filter((level) => level !== 'played' || funFlags.on('friendsPlay'));
  const choice = (level: Reach) => {
    const isChosen = level === social.account?.reqFrom;
    // Pressing the choice already in force does nothing, so it causes neither a write nor a toast.
    return html`<button type="button" role="radio" class="row reach-choice" aria-checked=${isChosen} @click=${() => isChosen || chooseReach(level)}>
      <i>${isChosen && icon('check', 18)}</i>${t(REACH_TEXTS[level].label)}
    </button>`;
  };
  return html`<div class="list" role="radiogroup" aria-label=${t('friends.reach.title')}>${levels.map(choice)}</div>`;
}

/**
 * The toast waits for the write to go through. A failure ends in a toast as well, so the click
 * leaves no unhandled rejection.
 */
function chooseReach(level: Reach): void {
  setReach(level).then(
    () => toast(t(REACH_TEXTS[level].chosen)),
    () => toast(t('friends.toast.save-fail')),
  );
}

async function getCode({ lifetime }: Layer): Promise<void> {
  // The condition is tested before each attempt, so a player who has a code leaves at once, and
  // switching the flag off ends the tries. `attempt` belongs to the module because codeTroubleHTML
  // shows it while this runs.
  for (attempt = 1; attempt <= CODE_RETRY.attempts && !ownCode() && funFlags.on('friendCodes'); attempt++) {
    render();
    if (!(await ensureFriendCode())) await lifetime.wait(CODE_RETRY.pauseMs * attempt);
  }
  // Zero means that nobody is trying any more. If there is still no code, the render below puts
  // the retry button where the progress text was.
  attempt = 0;
  render();
}

/**
 * Called just while there is no code. The first attempt has a plain text; from the second on, the
 * number is shown.
 */
function codeTroubleHTML(layer: Layer): Content {
  if (attempt)
    return html`<p class="sub" role="status">${attempt > 1 ? t('friends.sheet.getting-try', { n: attempt }) : t('friends.sheet.getting')}</p>`;
  return html`<div class="row" role="alert"><span class="row-words">${t('friends.sheet.code-fail')}</span>
    <button type="button" class="btn small" @click=${() => getCode(layer)}>${t('friends.sheet.retry')}</button>
  </div>`;
}
