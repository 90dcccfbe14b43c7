// From the viewer's "ready" to a visible frame. The art is hidden only once the live model stands over it.
import { morphArt } from './art-shift';
import { layOut } from './layout';
import { announce, type PedestalViewer } from './state';

const MOST_TRIES = 20;
const MORPH = { glideMs: 340, answerMs: 90, lastPass: 3 };
const SETTLE = { everyMs: 20, mostWaits: 26, pixels: 1.5 };
/** A little longer than the frame takes to fade in. */
const HIDE_ART_AFTER_MS = 200;

/** Does nothing while the frame cannot be laid out; the periodic check calls it again. */
export function reveal(viewer: PedestalViewer): void {
  if (viewer.done || viewer.laidOut || viewer.isRevealing || !layOut(viewer)) return;
  const hasTime = viewer.revealTries < MOST_TRIES;
  if (hasTime && viewer.isOnPodium && viewer.art0 && !viewer.box) {
    viewer.revealTries++;
    return;
  }
  viewer.isRevealing = true;
  if (hasTime && morphArt(viewer)) followMorph(viewer, 0);
  else settle(viewer, 0);
}

export function later(viewer: PedestalViewer, ms: number, work: () => void): () => void {
  return viewer.life.after(ms, viewer.guard(work, 'timer'));
}

function followMorph(viewer: PedestalViewer, pass: number): void {
  later(viewer, MORPH.glideMs, () => {
    layOut(viewer);
    later(viewer, MORPH.answerMs, () => {
      if (pass < MORPH.lastPass && morphArt(viewer)) followMorph(viewer, pass + 1);
      else settle(viewer, 0);
    });
  });
}

/** Waits for a picture of the frame's present size: an older one would be stretched. */
function settle(viewer: PedestalViewer, waits: number): void {
  const { frame, framed } = viewer;
  const miss = Math.max(
    Math.abs(framed.width - frame.clientWidth),
    Math.abs(framed.height - frame.clientHeight),
  );
  if ((framed.width > 0 && miss <= SETTLE.pixels) || waits >= SETTLE.mostWaits) show(viewer);
  else later(viewer, SETTLE.everyMs, () => settle(viewer, waits + 1));
}

function show(viewer: PedestalViewer): void {
  const { frame, img, key, sp } = viewer;
  viewer.laidOut = true;
  img.dataset.s3d = '3d';
  frame.style.visibility = 'visible';
  // Reading a measure makes the browser take the style above, so that the next one fades.
  frame.getBoundingClientRect();
  frame.style.opacity = '1';
  // On a busy page the fade starts late; without the art under it the creature would be a ghost meanwhile.
  const hideArt = () => {
    if (frame.getAnimations?.().length) later(viewer, HIDE_ART_AFTER_MS, hideArt);
    else img.style.setProperty('visibility', 'hidden');
  };
  later(viewer, HIDE_ART_AFTER_MS, hideArt);
  announce('mv-pedestal-live', { key, sp });
}
