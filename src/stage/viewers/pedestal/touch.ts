// What the player can do to the creature on a pedestal. The frame takes no pointer events, so the host passes them on.
import { tell } from '../host/viewer-host';
import { host, type PedestalViewer } from './state';

const POKE_EVERY_MS = 700;
const DRAG = { edgeShare: 0.2, startPixels: 6 };
const ONLOOKER = { capture: true, passive: true };

/** True when the live viewer belongs to that key or image, even if the poke came too soon. */
export function poke(target: string | HTMLImageElement): boolean {
  const viewer = shownViewerOf(target);
  if (viewer && Date.now() - viewer.lastPoke > POKE_EVERY_MS) {
    viewer.lastPoke = Date.now();
    tell(viewer, 'gesture', { name: Math.random() < 0.5 ? 'happy' : 'greet' });
  }
  return viewer !== null;
}

/** The welcome after a match. False while the player could not see it. */
export function greet(target: string | HTMLImageElement, won: boolean): boolean {
  const viewer = shownViewerOf(target);
  if (!viewer?.laidOut || !viewer.running) return false;
  tell(viewer, 'gesture', { name: won ? 'happy' : 'greet' });
  return true;
}

export function turnByDragging(viewer: PedestalViewer): void {
  let drag: { pointerId: number; x: number; isTurning: boolean } | undefined;
  const press = ({ button, pointerId, clientX, clientY }: PointerEvent): void => {
    if (button !== 0 || !viewer.shown || !viewer.running) return;
    const { left, right, top, bottom, width } = viewer.frame.getBoundingClientRect();
    const edge = width * DRAG.edgeShare;
    if (clientX < left + edge || clientX > right - edge || clientY < top || clientY > bottom) return;
    drag = { pointerId, x: clientX, isTurning: false };
  };
  const move = ({ pointerId, clientX }: PointerEvent): void => {
    if (drag?.pointerId !== pointerId) return;
    const dx = clientX - drag.x;
    if (!drag.isTurning && Math.abs(dx) < DRAG.startPixels) return;
    drag = { pointerId, x: clientX, isTurning: true };
    tell(viewer, 'yaw', { dx });
  };
  const lift = ({ pointerId }: PointerEvent): void => {
    if (drag?.pointerId !== pointerId) return;
    drag = undefined;
    tell(viewer, 'yaw', { end: 1 });
  };
  viewer.life.listen(window, 'pointerdown', press, ONLOOKER);
  viewer.life.listen(window, 'pointermove', move, ONLOOKER);
  viewer.life.listen(window, 'pointerup', lift, ONLOOKER);
  viewer.life.listen(window, 'pointercancel', lift, ONLOOKER);
}

function shownViewerOf(target: string | HTMLImageElement): PedestalViewer | null {
  const viewer = host.active;
  return viewer?.shown && (viewer.key === target || viewer.img === target) ? viewer : null;
}
