// Holding a button does something other than tapping it.
import { Lifetime } from '../../../../base/platform/lifetime';

const HOLD = { ms: 500, slackPx: 3, deafMs: 700 };

export function longPress(onHold: () => void) {
  let heldAt = -Infinity;
  return {
    begin({ clientX: x, clientY: y }: PointerEvent): void {
      const pressing = new Lifetime('press');
      const end = () => pressing.end();
      pressing.listen(
        window,
        'pointermove',
        ({ clientX, clientY }) => Math.hypot(clientX - x, clientY - y) >= HOLD.slackPx && end(),
      );
      pressing.listen(window, 'pointerup', end);
      pressing.listen(window, 'pointercancel', end);
      pressing.after(HOLD.ms, () => {
        heldAt = performance.now();
        end();
        onHold();
      });
    },
    /** The click that ends a hold is no tap. */
    unlessHeld: (tap: () => unknown) => () => performance.now() - heldAt < HOLD.deafMs || tap(),
  };
}
