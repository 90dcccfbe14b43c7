// One intro at a time on its full-screen stage. A newer one, or `cancelIntro`, drops every timer of the older,
// which then never reports its end.
import './intro.css';
import { html, replaceContent } from '../../../base/ui/html';
import { pageElement, showElement } from '../../../base/ui/page';
import { attempt } from '../../../game/core/report';
import { ritualCardHit } from './card';

/**
 * Delays count from the call to at or endAt, not from startRun, so a timetable is meant to be
 * scheduled in one go right after the start. endAt also closes the stage before it reports.
 */
export interface IntroRun {
  overlay: HTMLElement;
  stage: HTMLElement;
  at(ms: number, work: () => void): void;
  endAt(ms: number, done: () => void): void;
}

export interface Banners {
  top?: string;
  bottom?: string;
}

/** The ids of the top banner, the stage and the bottom banner. */
const PARTS = {
  sdIntro: ['sdBannerTop', 'sdGrid', 'sdBannerBot'],
  teamIntro: ['tiBannerTop', 'tiStage', 'tiBannerBot'],
};

/**
 * Clears the timers and the stage of the running intro; undefined while none runs.
 */
let endCurrent: (() => void) | undefined;

/**
 * Stops the older run before building the new scene, since both may use the same overlay and the
 * older one's cleanup would empty it.
 */
export function startRun(id: keyof typeof PARTS, banners: Banners, backdrop?: string): IntroRun {
  stopRun();
  const [top, stage, bottom] = PARTS[id];
  const overlay = pageElement(id);
  const timers: ReturnType<typeof setTimeout>[] = [];
  overlay.className = 'intro';
  const scene = html`${backdrop ? html`<img class="intro-backdrop" src="${backdrop}" alt="" data-fb="">` : ''}
    <h2 id="${top}" class="ribbon">${banners.top ?? ''}</h2>
    <div id="${stage}"></div>
    <p id="${bottom}" class="title">${banners.bottom ?? ''}</p>`;
  replaceContent(overlay, scene);
  showElement(overlay, true);
  endCurrent = () => {
    for (const timer of timers) clearTimeout(timer);
    showElement(overlay, false);
    overlay.replaceChildren();
  };
  const at = (ms: number, work: () => void) => {
    timers.push(setTimeout(() => attempt('intro.step', work), ms));
  };
  const endAt = (ms: number, done: () => void) =>
    at(ms, () => {
      // The run is closed before done is called, because done may start another intro; stopping
      // afterwards would tear down the new one.
      stopRun();
      done();
    });
  // The stage is looked up here because the markup written above has just created it.
  return { overlay, stage: pageElement(stage), at, endAt };
}

export function stopRun(): void {
  endCurrent?.();
  endCurrent = undefined;
}

export function animate(element: HTMLElement, name: string, ms: number, delayMs: number): void {
  // The backwards fill holds the first keyframe during the delay, so a waiting card doesn't show
  // in its final place before it flies in.
  element.style.animation = `${name} ${ms}ms var(--intro-ease) ${delayMs}ms backwards`;
}

export function land(card: HTMLElement, index: number): void {
  card.classList.add('sd-landed');
  ritualCardHit(index);
}
