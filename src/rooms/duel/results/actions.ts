// The buttons of the results. Every way out first stops all that the screen has started.

import { platform } from '../../../base/platform/native-bridge';
import { copyText } from '../../../base/platform/sharing';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { toast } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t, tn } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { type OpenResults, queueBehindResults } from './queue';
import type { ShownResult } from './types';

const LONG_LABEL = 12;
/** Each as wide as two Latin letters. */
const WIDE_LETTERS = /[\u2e80-\uffef]/g;

/**
 * The ids here are the ones `wireActions` looks for, so both have to change together. A rematch
 * brings the again button back even when `hideAgain` is set.
 */
export function actionsHTML(result: ShownResult): Content {
  const { context } = result;
  const label = againLabel(result);
  const iconButton = (id: string, picture: Markup, name: string) =>
    html`<button type="button" id="${id}" class="iconbtn" aria-label="${name}" title="${name}">${picture}</button>`;
  const button = (id: string, className: string, picture: Markup, text: string) =>
    html`<button type="button" id="${id}" class="btn ${className}">${picture}<span>${text}</span></button>`;
  const buttons = [
    result.tone !== 'loss' && iconButton('arShare', icon('share', 22), t('results.action.share')),
    result.pending && button('arSpectate', 'plain', icon('eye', 22), t('results.action.spectate')),
    MV.social.metThisMatch() &&
      iconButton('arAddPlayers', icon('addFriend', 26), t('results.action.add-players-aria')),
    button('arClose', '', icon('home', 24), context.closeLabel || t('results.action.home')),
    (!context.hideAgain || rematchOf(result)) &&
      button(
        'arAgain',
        classes('primary arPrimary', isLong(label) && 'arWide'),
        icon(result.nextAction?.icon ?? 'swords', 28),
        label,
      ),
  ];
  return html`<div class="arActions" data-rvl="action">${buttons}</div>`;
}

/**
 * Call it once the buttons are in the dialog. A button that was left out is skipped, so the
 * conditions of `actionsHTML` need no repeating here.
 */
export function wireActions(screen: OpenResults): void {
  const { dialog, result } = screen;
  const { context } = result;
  const onPress = (id: string, work: () => void) =>
    dialog.querySelector(`#${id}`)?.addEventListener('click', () => attempt(`results.${id}`, work));
  // Stopping comes before `then`, so nothing of this screen runs on into what follows. A missing
  // `onSpectate`, `onClose` or `onAgain` arrives as undefined, and the default then closes the
  // screen.
  const leave = (then: () => void = screen.close) => {
    screen.stopAll();
    then();
  };
  const rankName = rankLabel(rankOf(result.newTrophies).name);
  onPress('arShare', () => shareResult(result.place, result.kos, rankName, context.modeLabel ?? ''));
  onPress('arSpectate', () => leave(context.onSpectate));
  onPress('arAddPlayers', () => MV.social.openMatchPlayers());
  // `cancelQueue` is read at the press, not at wiring: while it is set, this button calls it and
  // the results stay open.
  onPress('arClose', () => (screen.cancelQueue ? screen.cancelQueue() : leave(context.onClose)));

  const [rematch, again] = [rematchOf(result), dialog.querySelector<HTMLElement>('#arAgain')];
  // What `attach` returns is handed to `onStop`, so the chat ends with the rest in `stopAll`.
  screen.onStop(attempt('results.chat', () => context.chat?.attach(dialog)));
  if (rematch && again) {
    screen.onStop(attempt('results.rematch', () => rematch.attach(again, () => leave())));
    // The rematch has taken over the again button. Going on would add a second handler, and one
    // press would both ask for a rematch and start another match.
    return;
  }
  // A next action with work of its own comes first. Otherwise a queue behind the results is tried,
  // and the screen is left through `onAgain` if that returns false.
  onPress('arAgain', () => {
    if (result.nextAction?.action) leave(result.nextAction.action);
    else if (!queueBehindResults(screen)) leave(context.onAgain);
  });
}

/**
 * A win and any other place use different texts, both with the knockouts as their count. If
 * copying fails, the message shows the address itself, so the player still gets it.
 */
async function shareResult(place: number, kos: number, rank: string, modeLabel: string): Promise<void> {
  const url = platform.storeUrl || location.origin;
  const text =
    place === 1
      ? tn('results.share.win', kos, { rank, mode: modeLabel.toUpperCase(), url })
      : tn('results.share.place', kos, { place, rank, url });
  toast((await copyText(text)) ? t('results.share.copied') : t('results.share.copy-failed', { url }));
}

/** A next action wins over a rematch. */
function rematchOf({ nextAction, context }: ShownResult) {
  // Markup and wiring both ask here, so the button's label and what it does can't disagree.
  return nextAction ? undefined : context.rematch;
}

function isLong(label: string): boolean {
  // `$&` is the matched letter, so a wide one is written twice before counting. Seven wide letters
  // count as 14 and are long; six make 12 and are not.
  return label.replace(WIDE_LETTERS, '$&$&').length > LONG_LABEL;
}

/**
 * Goes through the same order as the press: next action, rematch, then another match. The
 * context's own label is used just while `fastRequeue` is on.
 */
function againLabel(result: ShownResult): string {
  if (result.nextAction) return result.nextAction.label;
  if (result.context.rematch) return t('results.action.rematch');
  return (funFlags.on('fastRequeue') && result.context.againLabel) || t('results.action.again');
}
