// What opens over the chat: its rules, what can be done about a member, and a report.
import type { Lifetime } from '../../../base/platform/lifetime';
import { localStore } from '../../../base/platform/storage';
import { blockUser } from '../../../base/social/safety';
import { html } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { type DialogOptions, type Layer, openDialog, Z } from '../../../base/ui/overlays';
import { keys } from '../../../game/core/keys';
import { keysOf } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { isMuted, setListed } from './lists';
import type { ChatView } from './view';

/**
 * Each number completes a text key, from chat.rules.r1 to chat.rules.r6, so a further rule needs
 * its text as well.
 */
const RULES = [1, 2, 3, 4, 5, 6] as const;
const LONGEST_NOTE = 200;

const REASONS = {
  bullying: 'chat.reason.bullying',
  harassment: 'chat.reason.harassment',
  threat: 'chat.reason.threat',
  grooming: 'chat.reason.grooming',
  unsafe_meeting: 'chat.reason.unsafemeeting',
  personal_info: 'chat.reason.personalinfo',
  hate: 'chat.reason.hate',
  sexual: 'chat.reason.sexual',
  spam: 'chat.reason.spam',
  other: 'chat.reason.other',
} as const;

/** For a device that can store nothing. */
let wereRulesShown = false;

export function rulesAreAccepted(): boolean {
  // Any stored value counts as accepted. The time in it is not looked at.
  return wereRulesShown || localStore.get(keys.chatRulesOk) !== null;
}

/**
 * Resolves when the sheet closes, however that happens: true if the rules are accepted by then,
 * false if it was just dismissed. The caller therefore does not hang on a player who walks away.
 */
export function acceptsRules(life: Lifetime): Promise<boolean> {
  return new Promise((resolve) => {
    const accept = (layer: Layer) => {
      // Both records must be made before the layer closes, because onClose reads them to settle
      // the promise.
      wereRulesShown = true;
      localStore.set(keys.chatRulesOk, String(Date.now()));
      layer.close();
    };
    openOver(life, {
      title: t('chat.rules.title'),
      sub: t('chat.rules.intro'),
      content: (
        layer,
      ) => html`<ol class="chat-rules">${RULES.map((number) => html`<li>${t(`chat.rules.r${number}`)}</li>`)}</ol>
        <button type="button" class="btn primary" @click=${() => accept(layer)}>${t('chat.rules.ok')}</button>`,
      onClose: () => resolve(rulesAreAccepted()),
    });
  });
}

export function openMemberSheet(view: ChatView, uid: string): void {
  const name = view.chat.nameOf(uid);
  // Read once on opening, so the button's label and what it does agree for as long as the sheet is
  // open.
  const wasMuted = isMuted(uid);
  const mute = () => {
    setListed('Mute', uid, !wasMuted);
    // The notice redraws the panel, and messages() then leaves out the muted player's lines or
    // brings them back.
    view.notice(t(wasMuted ? 'chat.act.unmuted' : 'chat.act.muted'));
  };
  const block = () =>
    blockUser({ uid, name }).then(
      () => view.notice(t('chat.act.blocked')),
      () => view.notice(t('chat.act.blockfailed')),
    );
  const content = (layer: Layer) => {
    const action = (deed: 'mute' | 'unmute' | 'block' | 'report', picture: IconName, work: () => unknown) => {
      const press = () => {
        // The sheet closes first, so a report opens in its place rather than on top of it, and
        // notices appear on a panel that is no longer covered.
        layer.close();
        work();
      };
      return html`<button type="button" class="row" data-deed=${deed} @click=${press}>
        ${icon(picture, 26)}<span class="row-words"><b>${t(`chat.act.${deed}`)}</b><small>${t(`chat.act.${deed}sub`)}</small></span>
      </button>`;
    };
    return html`<div class="list chat-actions">
      ${action(wasMuted ? 'unmute' : 'mute', 'sound', mute)}${action('block', 'lock', block)}${action('report', 'warning', () => openReport(view, uid))}
    </div>`;
  };
  openOver(view.life, { title: name, content });
}

/**
 * The choice and the sending state live in this call, so each opening begins without a reason. The
 * button stays disabled until one is chosen.
 */
function openReport(view: ChatView, uid: string): void {
  let chosen: keyof typeof REASONS | undefined;
  let isSending = false;

  async function send(layer: Layer): Promise<void> {
    // Checked here as well as on the button, so a second press during the wait sends no second
    // report.
    if (!chosen || isSending) return;
    isSending = true;
    layer.redraw();
    // The note is read from the field while the sheet is still open. A failed call comes back as
    // false, so the sheet closes either way and the notice tells which it was.
    const isTaken = await view.chat.report(uid, chosen, layer.el.querySelector('input')?.value.trim() ?? '');
    layer.close();
    view.notice(t(isTaken ? 'chat.report.done' : 'chat.report.failed'), { isSticky: true });
  }

  function content(layer: Layer) {
    const reason = (id: keyof typeof REASONS) => {
      const choose = () => {
        chosen = id;
        layer.redraw();
      };
      return html`<button type="button" role="radio" class="chat-chip" aria-checked=${id === chosen} @click=${choose}>${t(REASONS[id])}</button>`;
    };
    return html`<div class="chat-reasons" role="radiogroup" aria-label=${t('chat.act.report')}>${keysOf(REASONS).map(reason)}</div>
      <div class="chat-compose">
        <input class="text-field" maxlength=${LONGEST_NOTE} placeholder=${t('chat.report.noteplaceholder')} aria-label=${t('chat.report.notelabel')}>
        <button type="button" class="btn danger small" data-deed="sendReport" ?disabled=${!chosen || isSending} @click=${() => send(layer)}>${t('chat.report.send')}</button>
      </div>`;
  }

  openOver(view.life, {
    title: t('chat.report.title', { name: view.chat.nameOf(uid) }),
    sub: t('chat.report.intro'),
    content,
  });
}

/** Closes with the panel. */
function openOver(life: Lifetime, options: DialogOptions): void {
  // className and level stand after the spread, so the options passed in cannot change them.
  const layer = openDialog({ ...options, className: 'chat-sheet', level: Z.modal });
  layer.lifetime.add(life.add(layer.close));
}
