// One frame of the creature viewer, and how often there needs to be one.
import type { FrameMode } from '../runtime/frame-scheduler';
import { type CreatureView, fitViewer, sizeOf } from './view';

export function viewerFrameMode({ exhibit, awakeUntil, preview, turntable }: CreatureView): FrameMode {
  // The end of a load wakes the page.
  if (!exhibit) return 'static';
  // The preview may not exist yet; an undefined answer then counts as not moving.
  const isMoving =
    performance.now() < awakeUntil ||
    preview?.active ||
    turntable.isTurning ||
    exhibit.life.isGesturing ||
    exhibit.framing.isEasing ||
    exhibit.evolution?.state === 'playing';
  return isMoving ? 'full' : 'idle';
}

export function drawFrame(view: CreatureView, dt: number): void {
  const { exhibit, canvas, turntable, preview } = view;
  if (!exhibit) return;
  const { figure, life, framing, evolution } = exhibit;
  const size = sizeOf(canvas);
  if (size !== view.fittedSize) fitViewer(view);

  turntable.update(dt);
  // Must come before the evolution's update, which copies this yaw to the next stage.
  figure.root.rotation.y = turntable.yaw;
  figure.update(dt);
  framing.update?.(dt);
  evolution?.update(dt);
  if (preview?.active) {
    life.rest();
    // If the preview drew the frame, drawing the plain scene would paint over it. If it did not,
    // the ordinary picture follows.
    if (preview.update(dt) && preview.render()) return;
  } else if (!evolution) life.update(dt);

  view.renderer.render(view.scene, view.camera);
  // Sent once for each change of size, and only after a plain frame has been drawn at that size.
  if (size === view.reportedSize) return;
  view.reportedSize = size;
  view.send('framed', { cw: canvas.clientWidth, ch: canvas.clientHeight });
}
