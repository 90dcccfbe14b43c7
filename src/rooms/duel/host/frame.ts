// The frame that holds the match page. Every match gets a new one, and gives its memory back by removing it.

import { urlSwitch } from '../../../base/platform/address';
import { nativeBridge } from '../../../base/platform/native-bridge';
import { power } from '../../../base/platform/power';
import { releaseUrl } from '../../../base/platform/release';
import { loadAllTexts } from '../../../base/texts/language';
import { topLayer } from '../../../base/ui/overlays';
import { setFields, withFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { MatchPage } from '../../../game/wire/match-page';
import { note, stat } from '../../../stage/gate/log';
import { matchLog } from './log';
import { busy, host, type MatchFrame } from './state';
import { hideVeil, labelVeil } from './veil';
import { pollUntil, within } from './waits';
import './frame.css';

interface FrameOptions {
  timeoutMs?: number;
  /** Granted once when the time is up. */
  graceMs?: number;
  low?: boolean;
}

export const MATCH_PAGE = releaseUrl('3d/embed.html');
const LOAD_TIMEOUT_MS = 25_000;
const LONGEST_WAIT_FOR_TEXTS_MS = 8000;
const REVEAL = { heldMs: 500, unheldMs: 600, veilGoesAfterMs: 340 };

let announcedCover = false;

/** A load that fails leaves no frame. */
export function createFrame({
  timeoutMs = LOAD_TIMEOUT_MS,
  graceMs = 0,
  low,
}: FrameOptions = {}): Promise<MatchPage> {
  return new Promise((resolve, reject) => {
    const createdAt = performance.now();
    const element = frameElement(low);
    // The match takes them from the app when it starts.
    const texts = within(loadAllTexts(), LONGEST_WAIT_FOR_TEXTS_MS);
    const frame: MatchFrame = { element, revealed: false, cancelLoad: () => giveUp('3D frame was removed') };
    let timer = setTimeout(onTimeUp, timeoutMs);
    let inGrace = false;

    function giveUp(message: string): void {
      clearTimeout(timer);
      reject(new Error(message));
      if (host.frame === frame) removeFrame();
    }

    function onTimeUp(): void {
      if (inGrace) noteSlowLoad('gave-up', createdAt);
      if (inGrace || graceMs <= 0) {
        giveUp('3D bundle did not load');
        return;
      }
      inGrace = true;
      noteSlowLoad('grace', createdAt);
      labelVeil(t('duel.r3d.almost'));
      timer = setTimeout(onTimeUp, graceMs);
    }

    function onLoad(): void {
      if (host.frame !== frame) return;
      clearTimeout(timer);
      if (inGrace) noteSlowLoad('loaded', createdAt);
      // The browser's own error page has another origin, and no document for us.
      const page = element.contentDocument?.defaultView;
      if (!page?.MV3D) {
        giveUp('3D bundle has no MV3D');
        return;
      }
      frame.page = page.MV3D;
      power.addTarget(page);
      const { MV3D } = page;
      void texts.then(() => resolve(MV3D));
    }

    // One task later: not every browser has run all of the page's code when it tells of the load.
    element.addEventListener('load', () => setTimeout(onLoad), { once: true });
    element.addEventListener('error', () => giveUp('3D bundle failed'));
    host.frame = frame;
    document.body.append(element);
  });
}

/**
 * A page that starts at once takes over with its own veil, so it is shown when that is up; a page that was held
 * is shown when its veil has gone.
 */
export async function revealFrame({ wasHeld }: { wasHeld: boolean }): Promise<void> {
  const { frame } = host;
  if (!frame) return;
  frame.element.contentWindow?.focus();
  attempt('match3d.unlock', () => frame.page?.unlock());
  hideVeil(REVEAL.veilGoesAfterMs);
  const shows = (selector: string) => Boolean(frame.element.contentDocument?.querySelector(selector));
  // Without its picture the page's veil would flash blank between ours and the match.
  const canTakeOver = () => (wasHeld ? !shows('#loading.on') : shows('#loading.on .mvLV-bg.in'));
  await pollUntil(() => host.frame !== frame || canTakeOver(), wasHeld ? REVEAL.heldMs : REVEAL.unheldMs);
  frame.revealed = true;
  frame.element.classList.add('revealed');
  announceCover();
}

export function hideFrame(isHidden: boolean): void {
  const element = host.frame?.element;
  element?.classList.toggle('away', isHidden);
  if (!isHidden) element?.contentWindow?.focus();
  announceCover();
}

export function removeFrame(): void {
  const { frame } = host;
  if (!frame) return;
  host.frame = null;
  frame.cancelLoad();
  const { element, page } = frame;
  if (element.contentWindow) power.removeTarget(element.contentWindow);
  attempt('match3d.dispose', () => page?.dispose());
  element.src = 'about:blank';
  element.remove();
  announceCover();
}

/** False under an overlay, whose screen may keep its viewers. */
export function covers(): boolean {
  return isCovering() && !topLayer();
}

/** Only the match should hold a graphics context. */
export function releaseSurfaces(): void {
  attempt('match3d.release', () => MV.viewers?.releaseAll('match'));
  matchLog('surfaces-released');
}

/** Passes the phone shell's back button, app state and memory warnings on to the page. */
export function joinNativeShell(): void {
  const app = nativeBridge()?.app;
  app?.onBackButton(() => host.frame?.page?.back());
  app?.onStateChange((isActive) => host.frame?.page?.setForeground(isActive));
  withFields(window, { mvMemoryWarning });
}

function mvMemoryWarning(): void {
  matchLog('memory-warning', { live: host.frame !== null, ph: busy() ? 'match' : 'idle' });
  const page = host.frame?.element.contentDocument?.defaultView;
  const ofPage: unknown = page && Reflect.get(page, 'mvMemoryWarning');
  if (typeof ofPage === 'function') attempt('match3d.memory', () => ofPage());
  window.dispatchEvent(new Event('mvMemoryWarning'));
}

function frameElement(low = false): HTMLIFrameElement {
  const query = [urlSwitch('sound') === '1' && 'sound=1', low && 'q=low'].filter(Boolean).join('&');
  return setFields(document.createElement('iframe'), {
    id: 'mv3dFrame',
    title: t('match3d.frame.title'),
    src: query ? `${MATCH_PAGE}?${query}` : MATCH_PAGE,
    allow: 'autoplay; fullscreen',
  });
}

function isCovering(): boolean {
  return busy() && Boolean(host.frame?.revealed) && !host.frame?.element.classList.contains('away');
}

function announceCover(): void {
  if (isCovering() === announcedCover) return;
  announcedCover = !announcedCover;
  window.dispatchEvent(new CustomEvent('mv3d-cover', { detail: { on: announcedCover } }));
}

function noteSlowLoad(phase: 'grace' | 'loaded' | 'gave-up', createdAt: number): void {
  const ms = Math.round(performance.now() - createdAt);
  matchLog('load-slow', { ms, phase });
  note('match', `load-slow ${phase} at ${ms} ms`);
  stat(`load_slow_${phase}`);
}
