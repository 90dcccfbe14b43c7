// For a mouse, which has one wheel and no finger: a strip that scrolls sideways follows its wheel and can be dragged.
import { Lifetime } from '../../platform/lifetime';

/** A hand is not quite still when it clicks. */
const DRAG_BEGINS_PX = 6;

/** As `@wheel`. */
export const rollSideways = {
  passive: true,
  handleEvent({ currentTarget, deltaX, deltaY }: WheelEvent): void {
    if (currentTarget instanceof Element && deltaX === 0) currentTarget.scrollLeft += deltaY;
  },
};

/** As `@pointerdown`. */
export function dragSideways({ currentTarget: strip, pointerType, button, clientX }: PointerEvent): void {
  if (!(strip instanceof Element) || pointerType !== 'mouse' || button !== 0) return;
  const drag = new Lifetime('ui.drag');
  const from = strip.scrollLeft;
  let isDragged = false;
  const follow = (event: PointerEvent) => {
    const movedPx = event.clientX - clientX;
    isDragged ||= Math.abs(movedPx) > DRAG_BEGINS_PX;
    if (isDragged) strip.scrollLeft = from - movedPx;
  };
  // Letting go makes a click, which must not press what the mouse has come to lie on.
  const swallowClick = (event: MouseEvent) => isDragged && event.stopPropagation();
  drag.listen(window, 'pointermove', follow);
  drag.listen(window, 'click', swallowClick, { capture: true });
  for (const end of ['pointerup', 'pointercancel'] as const)
    drag.listen(window, end, () => drag.after(0, () => drag.end()));
}
