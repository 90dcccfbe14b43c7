// The big words of a match: the countdown, callouts and rule banners. A newer callout or banner withdraws the other kind.
import { setStyle } from '../../../../base/ui/dom-writes';
import { add, setLines } from '../screen/dom';
import type { Viewport } from '../screen/viewport';
import './announcer.css';

const MS = { calloutGap: 600, callout: 1150, banner: 1800, bannerShutsAfter: 1650, count: 950 } as const;
const COUNT = { size: 30, fitsLetters: 7 } as const;
/** The strip that each kind takes, in pixels at scale 1: under the top chips. */
const STRIPS = {
  words: { top: 78, height: 30, withSub: 46 },
  count: { top: 42, height: 72, withSub: 88 },
} as const;
const BANNER_GOLD = '#ffce4d';

export class Announcer {
  /** What is on the screen, with the strip it takes. */
  private readonly shown = new Map<HTMLElement, { top: number; bottom: number }>();
  private calloutAt = Number.NEGATIVE_INFINITY;
  private bannerAt = Number.NEGATIVE_INFINITY;
  private currentCallout: HTMLElement | undefined;
  private currentBanner: HTMLElement | undefined;

  constructor(
    private readonly root: HTMLElement,
    private readonly viewport: Viewport,
    /** Words keep below whatever the overlay canvas is painting. */
    private readonly overlay: { takenUntil(): number },
  ) {}

  /** Dropped, not queued, when the last one has only just appeared. */
  callout(text: string, colour: string, sub = ''): void {
    const now = performance.now();
    if (now - this.calloutAt < MS.calloutGap) return;
    this.calloutAt = now;
    this.withdraw();
    this.currentCallout = this.announce('callout', MS.callout, text, sub);
    setStyle(this.currentCallout, '--c', colour);
  }

  banner(text: string, colour = BANNER_GOLD, sub = ''): void {
    this.withdraw();
    this.bannerAt = performance.now();
    this.currentBanner = this.announce('mh-banner', MS.banner, text, sub);
    setStyle(this.currentBanner, '--c', colour);
  }

  count(text: string, sub = ''): void {
    const element = this.announce('count', MS.count, text, sub);
    const letters = Math.max(COUNT.fitsLetters, [...text].length);
    setStyle(element, '--size', ((COUNT.size * COUNT.fitsLetters) / letters).toFixed(1));
  }

  /** Words leave while the own fighter runs behind them. */
  update(): void {
    const { hero } = this.viewport;
    for (const [element, { top, bottom }] of this.shown)
      element.classList.toggle('shy', top < hero.bottom && bottom > hero.top);
  }

  /** Shuts the callout and the banner on the screen. */
  withdraw(): void {
    const bannerIsShutting = performance.now() - this.bannerAt >= MS.bannerShutsAfter;
    for (const element of [this.currentCallout, bannerIsShutting ? undefined : this.currentBanner])
      element?.classList.add('gone');
    this.currentCallout = undefined;
    this.currentBanner = undefined;
  }

  private announce(className: string, ms: number, text: string, sub: string): HTMLElement {
    const element = add(this.root, 'div', `announcement ${className}`);
    const { scale, safe } = this.viewport;
    const strip = className === 'count' ? STRIPS.count : STRIPS.words;
    const height = (sub ? strip.withSub : strip.height) * scale;
    const top = this.viewport.laneClearOfHero(
      Math.max(safe.top + strip.top * scale, this.overlay.takenUntil()),
      height,
    );
    this.shown.set(element, { top, bottom: top + height });
    element.style.top = `${Math.round(top)}px`;
    setLines(element, text, sub);
    setTimeout(() => {
      element.remove();
      this.shown.delete(element);
    }, ms);
    return element;
  }
}
