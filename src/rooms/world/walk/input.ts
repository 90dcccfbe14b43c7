// Keys and a thumb steer the walker; a mouse does not.
import { S } from '../../../base/save';
import { finiteOr } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { isRecord } from '../../../game/core/records';
import { distance, type Spot } from '../../../game/meta/world/field';
import { layoutControls } from '../../../stage/match3d/input/control-layout';
import { keyName } from '../../../stage/match3d/input/key-names';
import { stickCurve } from '../../../stage/match3d/input/sticks';
import type { Exploration } from './state';

/**
 * Listeners record held keys and the thumb's stick on the walk, and steeringOf adds both into one
 * vector whenever the frame loop asks for it, so nothing moves at the moment of an event. A touch
 * counts only after takeStick has accepted it; from then on its pointer id decides which moves and
 * which release belong to the stick. The listeners hang on the walk's lifetime and end with it.
 */
const [UP, DOWN, LEFT, RIGHT] = [
  { x: 0, y: -1 },
  { x: 0, y: 1 },
  { x: -1, y: 0 },
  { x: 1, y: 0 },
];
// biome-ignore format: the two sets of keys
const KEYS = {
  w: UP, s: DOWN, a: LEFT, d: RIGHT,
  arrowup: UP, arrowdown: DOWN, arrowleft: LEFT, arrowright: RIGHT,
};
/** The dead zone grows with the controls; full deflection does not. */
const STICK = { deadZone: 7, full: 58 };
/**
 * Shared by new sticks and by the fallbacks below, so it must never be written to; pullStick puts
 * new objects in its place.
 */
const AT_REST = { x: 0, y: 0 };

export function steeringOf({ stick, keys }: Exploration): Spot {
  // A copy, because the sums below would otherwise change the stick's own deflection or AT_REST.
  const steering = { ...(stick?.deflection ?? AT_REST) };
  // Opposite keys cancel out, and the sum is not limited here: w with d gives (1, -1), w with
  // arrowup gives y = -2.
  for (const key of keys) {
    const { x, y } = own(KEYS, key) ?? AT_REST;
    steering.x += x;
    steering.y += y;
  }
  return steering;
}

export function listenToPlayer(walk: Exploration): void {
  const { lifetime, keys, pen } = walk;
  lifetime.listen(window, 'keydown', (event) => {
    const key = keyName(event);
    if (walk.over || !own(KEYS, key) || event.metaKey || event.ctrlKey) return;
    keys.add(key);
    event.preventDefault();
  });
  lifetime.listen(window, 'keyup', (event) => keys.delete(keyName(event)));
  // A key that is let go in another window is never heard of.
  lifetime.listen(window, 'blur', () => keys.clear());
  lifetime.listen(document, 'visibilitychange', () => keys.clear());

  lifetime.listen(pen.canvas, 'pointerdown', (event) => takeStick(walk, event));
  lifetime.listen(pen.canvas, 'pointermove', (event) => pullStick(walk, event));
  for (const end of ['pointerup', 'pointercancel'] as const) {
    lifetime.listen(pen.canvas, end, ({ pointerId }) => {
      if (walk.stick?.pointerId === pointerId) walk.stick = undefined;
    });
  }
}

/** The stick comes to the thumb, anywhere on the side where a match has it. */
function takeStick(walk: Exploration, { pointerType, pointerId, clientX, clientY }: PointerEvent): void {
  if (walk.over || pointerType === 'mouse') return;
  const { width, height, safeBottom } = walk.view;
  const offsets = { move: offsetOf('move'), aim: offsetOf('aim') };
  const { move, aim } = layoutControls(width, height, { safeBot: safeBottom, offsets });
  const origin = { x: clientX, y: clientY };
  // A tie goes to the stick. A second thumb on this side takes the stick over, and the first one's
  // id no longer matches.
  if (distance(origin, move) <= distance(origin, aim))
    walk.stick = { pointerId, origin, knob: AT_REST, deflection: AT_REST };
}

function pullStick({ stick, view }: Exploration, { pointerId, clientX, clientY }: PointerEvent): void {
  if (stick?.pointerId !== pointerId) return;
  const [x, y] = [clientX - stick.origin.x, clientY - stick.origin.y];
  // Keeps the knob within 58 px of its origin: a pull of (116, 0) gives 0.5 and a knob at 58,
  // while shorter pulls give 1.
  const heldBack = Math.min(1, STICK.full / (Math.hypot(x, y) || 1));
  stick.deflection = stickCurve(x, y, STICK.deadZone * view.controls.s, STICK.full);
  stick.knob = { x: x * heldBack, y: y * heldBack };
}

function offsetOf(control: 'move' | 'aim'): { dx: number; dy: number } | undefined {
  const offset = S.controlOffsets[control];
  return isRecord(offset) ? { dx: finiteOr(offset.dx, 0), dy: finiteOr(offset.dy, 0) } : undefined;
}
