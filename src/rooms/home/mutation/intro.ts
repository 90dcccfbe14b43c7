// The page before a Mutation Showdown: what it pays, how long it runs, and what each mutation does.
import './intro.css';
import { assetUrl } from '../../../base/platform/assets';
import { mvNow } from '../../../base/platform/clock';
import { icon } from '../../../base/ui/icons';
import { currencyIconHTML, iconImageHTML } from '../../../base/ui/markup';
import { hideOverlay, modal } from '../../../base/ui/overlays';
import { classes, findAll } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { CURRENCIES } from '../../../game/meta/save-record';
import { MUT_TINT, MUTATIONS, type Mutation, mutEventTimeLeft } from './mutations';

export interface MutationEvent {
  name: string;
  enter(): void;
}

const PRIZE_SIZE = 26;

export function openMutationEventIntro(event: MutationEvent): void {
  const { el, close } = modal({
    html: `<div class="${classes('modal mut', MV.render?.quality?.low && 'mut-low')}">
      <div class="mut-hero">${heroHTML(event.name)}</div>
      <div class="mut-side" role="group" aria-label="${esc(t('events.mut.aria'))}">
        <div class="mut-grid">${MUTATIONS.map(buttonHTML).join('')}</div>
        <p class="mut-desc well" aria-live="polite">${descriptionHTML()}</p>
      </div>
      <div class="mut-actions">
        <button type="button" class="btn plain" data-mut="back">${icon('back', 18)}${t('events.mut.back')}</button>
        <button type="button" class="btn primary" data-mut="start">${icon('swords', 24)}${t('events.mut.start')}</button>
      </div>
    </div>`,
  });
  el.querySelector('[data-mut="back"]')?.addEventListener('click', close);
  el.querySelector('[data-mut="start"]')?.addEventListener('click', () => {
    hideOverlay({ empty: true });
    event.enter();
  });
  wireGrid(el);
}

/** A tap selects; focus and hover only show, and give way to the selection again. */
function wireGrid(page: HTMLElement): void {
  const buttons = findAll('.mut-grid > button', page);
  let selected: number | undefined;
  const show = (shown: number | undefined) => {
    for (const [index, button] of buttons.entries()) {
      button.classList.toggle('on', index === shown);
      button.setAttribute('aria-pressed', String(index === shown && index === selected));
    }
    const line = page.querySelector('.mut-desc');
    if (line) line.innerHTML = descriptionHTML(shown === undefined ? undefined : MUTATIONS[shown]);
  };
  const showSelectionUnlessFocused = () => {
    if (!buttons.some((button) => button === document.activeElement)) show(selected);
  };
  for (const [index, button] of buttons.entries()) {
    button.addEventListener('click', () => {
      selected = selected === index ? undefined : index;
      show(selected);
    });
    button.addEventListener('focus', () => show(index));
    button.addEventListener('blur', () => requestAnimationFrame(showSelectionUnlessFocused));
    button.addEventListener('pointerenter', ({ pointerType }) => pointerType === 'mouse' && show(index));
    button.addEventListener('pointerleave', ({ pointerType }) => pointerType === 'mouse' && show(selected));
  }
}

function heroHTML(name: string): string {
  const { limited, text: time } = mutEventTimeLeft(mvNow());
  const prizes = CURRENCIES.map((currency) => currencyIconHTML(currency, PRIZE_SIZE)).join('');
  const wheel = `<div class="mut-prizes well" role="img" aria-label="${esc(t('events.mut.rewardsAria'))}">
    <span class="kicker">${t('events.hub.winToSpin')}</span>
    <span>${prizes}${iconImageHTML('nav/nursery', PRIZE_SIZE, t('events.mut.eggs'))}</span>
  </div>`;
  const timer = `<span class="pill">${icon('timer', 16)}<span>${t(limited ? 'events.mut.endsIn' : 'events.mut.rotatesIn', { time })}</span></span>`;
  // Without the hall of events nothing rotates, and without the wheel there is nothing to spin.
  return `<h2>${esc(name)}</h2><p>${t('events.mut.tag')}</p>
    ${MV.openEventHall ? timer : ''}
    ${MV.showMutationWheel ? wheel : ''}`;
}

function buttonHTML(mutation: Mutation): string {
  return `<button type="button" aria-pressed="false" style="--tc:${MUT_TINT[mutation.id]}">
    <span class="tile">${pictureHTML(mutation)}</span>${esc(mutation.name)}
  </button>`;
}

function descriptionHTML(mutation?: Mutation): string {
  if (!mutation) return `${icon('info', 26)}<span>${t('events.mut.hint')}</span>`;
  const name = `<b style="color:color-mix(in oklab,${MUT_TINT[mutation.id]},#fff 30%)">${esc(mutation.name)}</b>`;
  return `${pictureHTML(mutation)}<span>${name} ${esc(mutation.desc)}</span>`;
}

function pictureHTML({ id }: Mutation): string {
  return `<img class="ico" src="${esc(assetUrl(`assets/mutations/${id}.webp`))}" alt="" style="--i:32">`;
}
