// A small card that slides in at the top. It asks for nothing: the menus stay usable under it, and it leaves by itself.
import './notices.css';
import { Lifetime } from '../../../../base/platform/lifetime';
import { haptic } from '../../../../base/ui/feel';
import { fitLabels } from '../../../../base/ui/feel/fit-labels';
import { type Content, elementOf, html } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { byId } from '../../../../base/ui/page';
import { t } from '../../../../game/core/texts';

interface Notice {
  id: string;
  label: string;
  picture: Content;
  words: Content;
  /** Without `press` it only says why not. */
  action: { label: Content; press?(): void };
  staysMs: number;
}

let showing: Lifetime | undefined;

/** Takes the place of the one before. The answer closes it. */
export function showNotice({ id, label, picture, words, action, staysMs }: Notice): () => void {
  const life = new Lifetime(id);
  const close = () => life.end();
  function press(): void {
    close();
    action.press?.();
  }
  const card =
    elementOf(html`<div id=${id} class="party-notice panel" role="dialog" aria-live="polite" aria-label=${label}>
    <span class="party-notice-picture">${picture}</span><div class="party-notice-words">${words}</div>
    <button type="button" class="btn small yes" ?disabled=${!action.press} @click=${press}>${action.label}</button>
    <button type="button" class="iconbtn" aria-label=${t('party.suggest.dismiss')} @click=${close}>${icon('close', 18)}</button>
  </div>`);
  showing?.end();
  showing = life;
  document.body.append(card);
  fitLabels(card);
  keepBelowBar(card, life);
  life.add(() => card.remove());
  life.after(staysMs, close);
  haptic('light');
  return close;
}

/** The way out of the party and its chat stay free. */
function keepBelowBar(card: HTMLElement, life: Lifetime): void {
  const place = () => {
    const bar = byId('partyBar');
    card.style.setProperty('--party-bar', bar && `${bar.getBoundingClientRect().bottom}px`);
  };
  life.listen(window, 'resize', place);
  place();
}
