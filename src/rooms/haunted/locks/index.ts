// The panel of a lock: the friend who is caught by it, and the thing to fiddle with.
import './locks.css';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { html, type Markup } from '../../../base/ui/html';
import { type Layer, openDialog } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { lineOf } from '../../../game/meta/haunted/cast';
import { type Answer, LOCKS } from '../../../game/meta/haunted/hall';
import type { LockId } from '../../../game/meta/haunted/turn';
import type { HauntedRun } from '../../../game/meta/save/parts/haunted';
import { artHTML } from '../pictures';
import { spokenHTML } from '../words';
import { dials, keypad, song, type Widget } from './widgets';

/**
 * The Record type demands an entry for each LockId, so a new lock does not compile until it has a
 * widget.
 */
const WIDGETS: Record<LockId, Widget> = { chandelier: dials, melody: song, frame: keypad };
const SHAKE = { frames: { translate: ['0', '-0.8rem', '0.7rem', '-0.4rem', '0'] }, ms: 300 };

/** `tryAnswer` is true when the lock opened. */
export function openLock(id: LockId, run: HauntedRun, tryAnswer: (answer: Answer) => boolean): Layer {
  let message = '';
  // Empty during the first draw: the widget needs the layer's lifetime and redraw, and the layer
  // draws its content while it is being opened.
  let widgetHTML: (() => Markup) | undefined;
  const layer = openDialog({
    id: 'hauntedLock',
    className: 'hh-card hh-lock',
    title: t(`haunted.lock.title.${id}`),
    // Shows the hint of the lock until tell has set a message; an empty message brings the hint
    // back.
    content: () => html`<div class="hh-lock-body">
      <div class="hh-lock-words">
        ${artHTML(LOCKS[id].free)}
        <p class="paper">${spokenHTML(lineOf(run, LOCKS[id].free))}</p>
        <p class="hh-message" role="status"><span>${message || t(`haunted.lock.hint.${id}`)}</span></p>
      </div>
      <div class="hh-widget">${widgetHTML?.()}</div>
    </div>`,
  });

  function tell(text: string): void {
    message = text;
    layer.redraw();
  }

  // Passed to the widget, which learns from the result whether the lock opened. On success nothing
  // is drawn here; what follows is up to tryAnswer and the widget.
  function answer(given: Answer): boolean {
    if (tryAnswer(given)) return true;
    sfxPlay('ui_deny');
    haptic('medium');
    tell(t('haunted.puz.wrong'));
    // Comes after tell, so the message is there when the shaking starts. With reduced motion the
    // sound, the haptic and the message remain.
    if (!reducedMotion()) layer.el.querySelector('.hh-widget')?.animate(SHAKE.frames, SHAKE.ms);
    return false;
  }

  // Now that the layer exists the widget can be built. It gets the run's own data object to work
  // with, and the redraw below puts it into the panel, which has been empty until then.
  widgetHTML = WIDGETS[id]({ lifetime: layer.lifetime, data: run.data, redraw: layer.redraw, tell, answer });
  layer.redraw();
  return layer;
}
