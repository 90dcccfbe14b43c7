// The trainers' portraits on a strip that is swiped. The one in the middle is the choice.
import './portrait-carousel.css';
import { clamp } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import type { End, Lifetime } from '../../platform/lifetime';
import { trainerPortraitAt, trainerPortraitPos } from '../../save/portraits';
import { reducedMotion } from '../feel/motion';
import { html, type Markup, ref } from '../html';
import { icon } from '../icons';
import { findAll } from '../page';
import { portraitUrl } from './trainer';

const COUNT = 24;
const SETTLE_MS = 70;
/** For this long after a button's move, scrolling is that move and not the player's hand. */
const OWN_MOVE_MS = 450;
const FAR_CARD = { size: 0.5, shown: 0.35 };

/** Make one for each stay, and put `html()` into the template. `onSettle` hears every new portrait. */
export class PortraitCarousel {
  /** False until the player has had a hand on it. */
  isTouched = false;
  private index: number;
  private readonly currentIndex: number;
  private track?: HTMLElement;
  private ownMoveUntil = 0;
  private endSettle?: End;
  private isPaintDue = false;

  constructor(
    private readonly lifetime: Lifetime,
    current: number | null,
    private readonly onSettle?: (portrait: number) => void,
  ) {
    this.currentIndex = current === null ? -1 : trainerPortraitPos(current);
    this.index = this.currentIndex >= 0 && this.currentIndex < COUNT ? this.currentIndex : 0;
  }

  get portrait(): number {
    return trainerPortraitAt(this.index);
  }

  html(): Markup {
    const places = Array.from({ length: COUNT }, (_, place) => place);
    const arrow = (id: string, label: string, step: number) =>
      html`<button type="button" id=${id} class="back" aria-label=${label} @click=${() => this.go(this.index + step)}>${icon('back', 22)}</button>`;
    return html`<div class="pcar" role="group" aria-label=${t('profile.edit.portrait')} @pointerdown=${this.touch}>
      ${arrow('pcarPrev', t('profile.edit.prev'), -1)}
      <div id="pcarTrack" tabindex="0" ${ref(this.attach)} @scroll=${this.follow}>${places.map((place) => this.cardHTML(place))}</div>
      ${arrow('pcarNext', t('profile.edit.next'), 1)}
      <div class="pcar-dots" aria-hidden="true">
        ${places.map((place) => html`<i class="pcar-dot" @click=${() => this.go(place)}></i>`)}
      </div>
    </div>`;
  }

  go(place: number): void {
    this.touch();
    this.settleOn(place);
    this.ownMoveUntil = performance.now() + OWN_MOVE_MS;
    this.track?.scrollTo({
      left: this.index * this.pitch(),
      behavior: reducedMotion() ? 'instant' : 'smooth',
    });
  }

  private cardHTML(place: number): Markup {
    return html`<div class="pcar-card" @click=${() => this.go(place)}>
      <img src=${portraitUrl(trainerPortraitAt(place))} alt=${t('profile.edit.look', { n: place + 1 })} draggable="false" loading="lazy">
      ${place === this.currentIndex && html`<span class="chip">${t('profile.edit.current')}</span>`}
    </div>`;
  }

  private readonly touch = (): void => {
    this.isTouched = true;
  };

  /** The strip is placed once it has a size, and again whenever that changes. */
  private readonly attach = (track?: Element): void => {
    if (!(track instanceof HTMLElement) || track === this.track) return;
    this.track = track;
    const place = () => {
      track.scrollLeft = this.index * this.pitch();
      this.paint();
      this.settleOn(this.index);
    };
    this.lifetime.keep(new ResizeObserver(place)).observe(track);
  };

  private readonly follow = (): void => {
    if (!this.isPaintDue) this.lifetime.nextFrame(() => this.paint());
    this.isPaintDue = true;
    this.endSettle?.();
    if (performance.now() < this.ownMoveUntil) return;
    this.endSettle = this.lifetime.after(SETTLE_MS, () => {
      const nearest = Math.round((this.track?.scrollLeft ?? 0) / this.pitch());
      if (nearest === this.index) return;
      // A wheel and the arrow keys move it without a press.
      this.touch();
      this.settleOn(nearest);
    });
  };

  private settleOn(place: number): void {
    this.index = clamp(place, 0, COUNT - 1);
    for (const [index, dot] of this.parts('.pcar-dot').entries())
      dot.classList.toggle('on', index === this.index);
    this.onSettle?.(this.portrait);
  }

  private paint(): void {
    this.isPaintDue = false;
    const middle = (this.track?.scrollLeft ?? 0) / this.pitch();
    for (const [place, card] of this.parts('.pcar-card').entries()) {
      const nearness = Math.max(0, 1 - Math.abs(place - middle));
      card.style.setProperty('--size', (FAR_CARD.size + (1 - FAR_CARD.size) * nearness).toFixed(3));
      card.style.setProperty('--shown', (FAR_CARD.shown + (1 - FAR_CARD.shown) * nearness).toFixed(3));
      card.classList.toggle('active', nearness > 0.5);
    }
  }

  /** Over the whole strip, since each offset is rounded to a pixel. */
  private pitch(): number {
    const cards = this.parts('.pcar-card');
    return ((cards.at(-1)?.offsetLeft ?? 0) - (cards.at(0)?.offsetLeft ?? 0)) / (COUNT - 1) || 1;
  }

  private parts(selector: string): HTMLElement[] {
    const carousel = this.track?.parentElement;
    return carousel ? findAll(selector, carousel) : [];
  }
}
