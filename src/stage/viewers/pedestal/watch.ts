// Keeps an eye on a viewer's image: pauses the viewer when it is out of sight, follows it when it moves,
// and ends the viewer when it has left the page.
import { isAway, onAway } from '../../../base/platform/visibility';
import { isOnScreen } from '../../creatures2d/stills/hand-over';
import { matchCovers, TIMING, tell } from '../host/viewer-host';
import { resetArtShift } from './art-shift';
import { endViewer } from './ending';
import { layOut } from './layout';
import { reveal } from './reveal';
import { isShowcaseOpen } from './showcase';
import type { PedestalViewer } from './state';

export function watchImage(viewer: PedestalViewer): void {
  const { life, img, layoutMemory } = viewer;
  const checkNow = viewer.guard(() => {
    layoutMemory.forget();
    check(viewer);
  }, 'visibility timer');
  const tick = viewer.guard(() => !isAway() && !matchCovers() && check(viewer), 'visibility timer');
  life.every(TIMING.pedestal.vis, tick);
  life.listen(window, 'mv3d-cover', tick);
  life.add(onAway(checkNow));
  life.keep(new IntersectionObserver(checkNow)).observe(img);
  life.keep(new MutationObserver(checkNow)).observe(document.documentElement, { attributeFilter: ['class'] });
  life.keep(new ResizeObserver(viewer.guard(() => followResize(viewer), 'resize'))).observe(img);
  if (viewer.seat.seq !== undefined) followScrolling(viewer);
}

function check(viewer: PedestalViewer): void {
  const { img } = viewer;
  if (viewer.done) return;
  // A screen that renders again may keep the image but move it, which leaves the frame behind or reloads it.
  if (!img.isConnected || !viewer.frame.isConnected) {
    endViewer(viewer);
    return;
  }
  const isSeen = !isAway() && isOnScreen(img);
  if (isSeen !== viewer.running) {
    viewer.running = isSeen;
    tell(viewer, isSeen && !isShowcaseOpen() ? 'resume' : 'pause');
  }
  if (!viewer.shown || !isSeen) return;
  if (viewer.laidOut) viewer.layoutMemory.renew(img, img.parentElement, () => layOut(viewer));
  else reveal(viewer);
}

function followResize(viewer: PedestalViewer): void {
  resetArtShift(viewer);
  if (!viewer.shown) return;
  layOut(viewer);
  viewer.layoutMemory.forget();
}

/** The pooled frame is fixed to the viewport, so it does not scroll along by itself. */
function followScrolling(viewer: PedestalViewer): void {
  let request = 0;
  const follow = viewer.guard(() => {
    request = 0;
    if (viewer.laidOut) layOut(viewer);
  }, 'scroll');
  const followSoon = (): void => {
    request ||= requestAnimationFrame(follow);
  };
  viewer.life.listen(window, 'scroll', followSoon, { capture: true, passive: true });
  viewer.life.add(() => cancelAnimationFrame(request));
}
