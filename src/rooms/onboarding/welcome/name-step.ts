// The trainer's name and look: the first step of the full welcome, or a card of its own later on.

import type { Lifetime } from '../../../base/platform/lifetime';
import { platform } from '../../../base/platform/native-bridge';
import { randomTrainerName, S, trainerPortraitPos } from '../../../base/save';
import { trainerIssueText } from '../../../base/social/name-prompt';
import { haptic } from '../../../base/ui/feel';
import { type Content, html, live, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { PortraitCarousel } from '../../../base/ui/markup/portrait-carousel';
import { openLayer } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { report } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { checkTrainerName, isReserved } from '../../../game/meta/collection/names';
import { NO_NAME, USUAL_PORTRAIT } from '../../../game/meta/onboarding/stages';
import { embers, homelandHTML, pipsHTML } from '../moments/scenery';
import { advance } from '../needs';
import { wordmarkHTML } from './starter-scene';

/**
 * With isNameOnly the step is a card that can be dismissed, without pips, tagline or sign-in.
 * onNamed runs after the name is saved and the layer closed.
 */
interface NameStep {
  isNameOnly: boolean;
  onNamed(): void;
}

interface Form {
  /**
   * The text just as typed, angle brackets included. nameIn() makes the usable name from it.
   */
  typed: string;
  portrait: number;
  /**
   * The message under the field. An empty string means there is nothing wrong.
   */
  problem: string;
  isChecking: boolean;
  showsProviders: boolean;
}

/**
 * Counted in characters and applied through the field's maxlength.
 */
const LONGEST_NAME = 12;
/**
 * Only the total in the counter beside the heading. It has to agree with the number of portraits
 * the carousel offers.
 */
const PORTRAITS = 24;

/**
 * Form state lives in this closure, and each redraw builds the markup from it. A submit checks the
 * name on sight, then online, and only a name without a problem is saved and passed on.
 */
export function openNameStep({ isNameOnly, onNamed }: NameStep): void {
  const form: Form = {
    typed: S.name && S.name !== NO_NAME ? S.name : randomTrainerName(),
    portrait: S.trainerPortrait ?? USUAL_PORTRAIT,
    problem: '',
    isChecking: false,
    showsProviders: false,
  };
  // Made once, outside the content function, so that a redraw on each keystroke puts back the same
  // element instead of new embers.
  const air = embers(10);
  let carousel: PortraitCarousel | undefined;
  // The card may be left as it is: the player has a name already.
  const layer = openLayer({
    id: 'obdName',
    className: 'mv-full',
    dismissable: isNameOnly,
    content: ({ lifetime }) => html`<form class="obd obd-naming" style="--tc:var(--gold)" @submit=${submit}>
      ${homelandHTML('thornstag')}${air}
      <div class="obd-stage">
        ${!isNameOnly && pipsHTML(1)}${wordmarkHTML()}
        ${!isNameOnly && html`<p class="title">${t('onboard.welcome.tagline')}</p>`}
        <div class="panel">${fieldHTML(form, change)}${!isNameOnly && signInHTML(form, change)}</div>
      </div>
      <div class="obd-panel panel">
        <h2 class="title">${t('onboard.welcome.look')} <small>${trainerPortraitPos(form.portrait) + 1} / ${PORTRAITS}</small></h2>
        ${carouselHTML(lifetime)}
        <button class="btn primary" ?disabled=${!nameIn(form)}>${buttonLabel()}</button>
      </div>
    </form>`,
  });

  // Changes to the form go through here, because setting a field alone would not show on the
  // screen.
  function change(changed: Partial<Form>): void {
    setFields(form, changed);
    layer.redraw();
  }

  function carouselHTML(lifetime: Lifetime): Markup {
    // Built on the first drawing, when the layer's lifetime is at hand, and kept after that. A new
    // one for each redraw would lose its place.
    carousel ??= new PortraitCarousel(lifetime, form.portrait, (portrait) => change({ portrait }));
    return carousel.html();
  }

  function buttonLabel(): string {
    if (form.isChecking) return t('onboard.welcome.checking');
    return t(isNameOnly ? 'onbl.name.done' : 'onboard.welcome.next');
  }

  async function submit(event: Event): Promise<void> {
    // Otherwise the browser would send the form itself and load the page anew.
    event.preventDefault();
    // Enter in the field can submit again while the server is still being asked.
    if (form.isChecking) return;
    const name = nameIn(form);
    change({ isChecking: true });
    // The server is asked only when the first check finds nothing, so an empty name never leaves
    // the device.
    const problem = problemOnSight(name) || (await problemOnline(name));
    // A card that can be dismissed may have been closed during the wait. Then nothing is saved and
    // onNamed is not called.
    if (layer.lifetime.ended) return;
    change({ isChecking: false, problem });
    if (problem) return layer.el.querySelector('input')?.focus();
    // The name is the one that was checked, even if the field was edited meanwhile. The portrait
    // is read only now, so a late change of look still counts.
    advance((save) => setFields(save, { name, trainerPortrait: form.portrait }));
    // The layer closes first, since onNamed may open the next one.
    layer.close();
    onNamed();
  }
}

/**
 * Brackets go before the trim: '<Bo>' gives 'Bo', and '< >' gives an empty string, which disables
 * the button.
 */
function nameIn({ typed }: Form): string {
  return typed.replace(/[<>]/g, '').trim();
}

/**
 * Returns the text of the problem, or an empty string. With the socialSafety flag off, only an
 * empty or reserved name is refused.
 */
function problemOnSight(name: string): string {
  if (!name) return t('onboard.welcome.name-needed');
  if (!funFlags.on('socialSafety')) return isReserved(name) ? trainerIssueText('reserved') : '';
  const check = checkTrainerName(name);
  return check.ok ? '' : trainerIssueText(check.reason);
}

/** A server that does not answer never holds the player up. */
async function problemOnline(name: string): Promise<string> {
  // Offline there is nobody to ask, so the name is let through.
  if (!navigator.onLine) return '';
  // A failed call is reported and leaves no verdict to refuse the name with. Only 'taken' and
  // 'invalid' stop the player.
  const verdict = await MV.social.nameStatus(name).catch((error) => report('welcome.nameStatus', error));
  if (verdict?.status === 'taken') return t('onboard.welcome.name-taken');
  return verdict?.status === 'invalid' ? trainerIssueText(verdict.reason) : '';
}

function fieldHTML({ typed, problem }: Form, change: (changed: Partial<Form>) => void): Markup {
  // Typing clears the old problem, which was about the text before it.
  const type = ({ target }: Event) =>
    target instanceof HTMLInputElement && change({ typed: target.value, problem: '' });
  const roll = () => {
    haptic('light');
    change({ typed: randomTrainerName(), problem: '' });
  };
  return html`<h1 class="title"><label for="obdNameField">${t('onboard.welcome.name')}</label></h1>
    <div class="row-x">
      <input id="obdNameField" class="text-field" maxlength=${LONGEST_NAME} autocomplete="off" enterkeyhint="done"
        placeholder=${t('onboard.welcome.name-placeholder')} aria-invalid=${problem !== ''} .value=${live(typed)} @input=${type}>
      <button type="button" class="iconbtn" aria-label=${t('onboard.welcome.random-name')} @click=${roll}>${icon('refresh', 24)}</button>
    </div>
    <p class="obd-problem" role="alert">${problem}</p>`;
}

function signInHTML({ showsProviders }: Form, change: (changed: Partial<Form>) => void): Content {
  // Inside a form a button submits unless its type says otherwise, so pressing these would send
  // off the name.
  const button = (label: string, press: () => void) =>
    html`<button type="button" class="btn small plain" @click=${press}>${label}</button>`;
  // The providers appear only after the first press. On Android the Apple button is left out.
  if (!showsProviders) return button(t('onboard.welcome.sign-in'), () => change({ showsProviders: true }));
  return html`<div class="mv-actions">
    ${!platform.android && button('Apple', () => MV.social.signIn('apple'))}
    ${button('Google', () => MV.social.signIn('google'))}
  </div>`;
}
