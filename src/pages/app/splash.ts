// The splash covers the page until the first screen is whole. Its bar fills in a fixed rhythm, not by real progress.

import { assetUrl } from '../../base/platform/assets';
import { sessionStore } from '../../base/platform/storage';
import { cachedImage } from '../../base/ui/art/image-cache';
import { reducedMotion } from '../../base/ui/feel/motion';
import { pageElement } from '../../base/ui/page';
import { lobbyBackdrop, seasonThemeAt } from '../../base/ui/season-theme';
import { keys } from '../../game/core/keys';
import { clamp01 } from '../../game/core/numbers';
import { setFields } from '../../game/core/records';
import { t } from '../../game/core/texts';

const BAR = { waitMs: 350, fillMs: 1150 };
/** Slow pictures or fonts never hold the player longer than this. */
const LONGEST_MS = 2100;
const FADE_MS = 200;
/** A script that comes so late came over a slow line, which the lobby needs more than the splash needs its painting. */
const SLOW_START_MS = 4000;
const FONTS = [
  '400 1em "Lilita One"',
  '700 1em "Nunito Sans"',
  '800 1em "Nunito Sans"',
  '900 1em "Nunito Sans"',
];

export function openSplash(): { lift(): Promise<void> } {
  const splash = pageElement('mvSplash');
  dressForSeason(splash);
  greetReturning(splash);
  fillBar(splash);
  const backdrop = cachedImage(assetUrl(lobbyBackdrop())).decode();
  const lobbyIsDressed = Promise.allSettled([backdrop, ...FONTS.map((font) => document.fonts.load(font))]);
  const patienceEnds = new Promise((resolve) => setTimeout(resolve, LONGEST_MS));
  return {
    async lift() {
      await Promise.race([lobbyIsDressed, patienceEnds]);
      showProgress(splash, 1);
      splash.classList.add('mv-splash-out');
      performance.mark('mv-usable');
      setTimeout(() => splash.remove(), FADE_MS);
    },
  };
}

function dressForSeason(splash: HTMLElement): void {
  const { seasonTwo, autumn, halloween } = seasonThemeAt(Date.now());
  document.documentElement.classList.toggle('mv-fall', autumn);
  document.documentElement.classList.toggle('mv-hallow', halloween);
  if (performance.now() > SLOW_START_MS) return;
  if (seasonTwo) splash.classList.add('mv-s2');
  else splash.classList.add(halloween ? 'mv-fall' : 'mv-plain');
}

/** After a reload that the player asked for in a lost match, the splash says that it goes on. */
function greetReturning(splash: HTMLElement): void {
  const { idleReloadLoading } = keys.session;
  const label = splash.querySelector<HTMLElement>('.mv-splash-label');
  if (!label || sessionStore.get(idleReloadLoading) !== '1') return;
  sessionStore.remove(idleReloadLoading);
  const kicker = setFields(document.createElement('p'), { className: 'mv-splash-kicker' });
  label.before(kicker);
  // The marks let the player's language, which is not loaded yet, take over.
  kicker.dataset.i18n = 'boot.reload.kicker';
  kicker.textContent = t('boot.reload.kicker');
  label.dataset.i18n = 'boot.reload.title';
  label.textContent = t('boot.reload.title');
}

function fillBar(splash: HTMLElement): void {
  let firstFrameAt: number | undefined;
  const frame = (now: number) => {
    if (splash.classList.contains('mv-splash-out')) return;
    firstFrameAt ??= now;
    const elapsed = reducedMotion() ? 1 : clamp01((now - firstFrameAt - BAR.waitMs) / BAR.fillMs);
    showProgress(splash, 1 - (1 - elapsed) ** 2);
    if (elapsed < 1) requestAnimationFrame(frame);
  };
  requestAnimationFrame(frame);
}

function showProgress(splash: HTMLElement, share: number): void {
  splash.style.setProperty('--v', String(share));
  const label = splash.querySelector('.mv-splash-pct');
  if (label) label.textContent = t('boot.splash.loading', { pct: Math.round(share * 100) });
}
