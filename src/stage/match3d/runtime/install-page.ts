// Sets the match page up once, at load: its canvas and HUD root, language, audio, and the globals that the app calls.

import { duckMusicWith } from '../../../base/audio/sfx';
import { setFields, withFields } from '../../../game/core/records';
import type { MatchPage } from '../../../game/wire/match-page';
import { installA11yClasses } from '../../kit3d/page/accessibility';
import { onSettingsChange, viewerSettings } from '../../kit3d/page/settings';
import { clearStage, currentStage, disposePageStage, pageStage, pageTier } from '../../kit3d/page-stage';
import { matchMusic } from '../audio/match-music';
import { startBank } from '../audio/sound-bank';
import { setMatchLang } from '../hud/texts';
import { AppLifecycle } from './app-lifecycle';
import { createMatchPage } from './match-page';
import { loadTimings } from './start/load-timings';
import { loadingScreen } from './start/loading-screen';
import './match-page.css';

declare global {
  interface Window {
    MV3D?: MatchPage;
  }
}

export function installMatchPage(firstCanvas: HTMLCanvasElement, root: HTMLElement): void {
  let canvas = firstCanvas;
  const lifecycle = new AppLifecycle({
    suspend: () => matchMusic.suspendAudio(),
    resume: () => matchMusic.resumeAudio(),
  });
  setMatchLang();
  installA11yClasses();
  blockBrowserGestures();
  onSettingsChange(() => matchMusic.applySettings());

  publishGlobals(lifecycle);
  window.MV3D = createMatchPage({
    root,
    lifecycle,
    stage: () => pageStage(canvas, viewerSettings().quality),
    current: currentStage,
    tier: () => pageTier(viewerSettings().quality),
    clear: clearStage,
    drop() {
      disposePageStage();
      // A canvas whose context was given back can never draw again.
      const fresh = setFields(document.createElement('canvas'), { id: canvas.id, hidden: true });
      canvas.replaceWith(fresh);
      canvas = fresh;
    },
  });
  startBank();
  loadTimings.load = Math.round(performance.now());
}

function publishGlobals(lifecycle: AppLifecycle): void {
  const audio = () => {
    const { level, track, held, away, appliedVolume } = matchMusic;
    return {
      level: level.intensity,
      track: track?.file ?? null,
      held,
      away,
      vol: track ? appliedVolume : null,
    };
  };
  duckMusicWith(matchMusic.stepBack);
  withFields(window, {
    MVMusic: { duck: matchMusic.stepBack },
    mvMemoryWarning: () => lifecycle.memoryPressure(),
    __loading: loadingScreen,
    __load: loadTimings,
  });
  Object.defineProperty(window, '__audio', { get: audio });
}

/** Two thumbs on the sticks must never zoom the page or open a menu. The rest is `touch-action` in the styles. */
function blockBrowserGestures(): void {
  for (const type of ['gesturestart', 'gesturechange', 'dblclick', 'contextmenu']) {
    document.addEventListener(type, (event) => event.preventDefault());
  }
}
