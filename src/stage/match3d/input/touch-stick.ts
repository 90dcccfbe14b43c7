// One floating stick: its zone is half the screen, and the stick jumps under the finger that lands there.
import type { Point } from '../../../game/sim';
import { hapticPulse } from '../../kit3d/cues/haptic-pulse';

/** What the stick tells: client coordinates, and for a move the offset from where the finger landed. */
interface StickHandlers {
  enabled(): boolean;
  down(at: Point): void;
  move(at: Point, offset: Point): void;
  up(at: Point): void;
}

/** The stick's picture is this much wider than the knob's travel. */
const ART_SCALE = 256 / 118;

export class TouchStick {
  readonly zone = document.createElement('div');
  private readonly stick = document.createElement('div');
  private readonly knob = document.createElement('div');
  private finger: (Point & { id: number }) | null = null;
  private home: Point = { x: 0, y: 0 };
  private travel = 0;

  constructor(
    kind: 'move' | 'aim',
    private readonly handlers: StickHandlers,
    signal: AbortSignal,
  ) {
    this.zone.className = `zone ${kind}`;
    this.stick.className = 'stick';
    this.knob.className = 'knob';
    this.zone.appendChild(this.stick).append(this.knob);
    this.zone.addEventListener('pointerdown', (event) => this.grab(event), { signal });
    this.zone.addEventListener('pointermove', (event) => this.drag(event), { signal });
    this.zone.addEventListener('pointerup', (event) => this.letGo(event), { signal });
    this.zone.addEventListener('pointercancel', (event) => this.letGo(event), { signal });
  }

  /** Gives the stick its resting place; a held stick goes there when it is let go. */
  place(home: Point, radius: number): void {
    this.home = home;
    this.travel = radius;
    this.stick.style.width = `${radius * ART_SCALE}px`;
    if (!this.finger) this.moveStickTo(home);
  }

  private grab(event: PointerEvent): void {
    // The window's listeners play the mouse; taking it here too would shoot twice.
    if (this.finger || event.pointerType === 'mouse' || !this.handlers.enabled()) return;
    event.preventDefault();
    capturePointer(this.zone, event);
    this.finger = { id: event.pointerId, ...pointOf(event) };
    this.moveStickTo(this.finger);
    this.stick.classList.add('held');
    hapticPulse('light');
    this.handlers.down(this.finger);
  }

  private drag(event: PointerEvent): void {
    if (this.finger?.id !== event.pointerId) return;
    const offset = { x: event.clientX - this.finger.x, y: event.clientY - this.finger.y };
    const share = Math.min(1, this.travel / (Math.hypot(offset.x, offset.y) || 1));
    this.knob.style.translate = `${offset.x * share}px ${offset.y * share}px`;
    this.handlers.move(pointOf(event), offset);
  }

  private letGo(event: PointerEvent): void {
    if (this.finger?.id !== event.pointerId) return;
    this.finger = null;
    this.knob.style.translate = '';
    this.stick.classList.remove('held');
    this.moveStickTo(this.home);
    this.handlers.up(pointOf(event));
  }

  private moveStickTo({ x, y }: Point): void {
    this.stick.style.left = `${x}px`;
    this.stick.style.top = `${y}px`;
  }
}

export function capturePointer(element: Element, { pointerId }: PointerEvent): void {
  try {
    element.setPointerCapture(pointerId);
  } catch {
    // The pointer is already gone; its release still arrives.
  }
}

function pointOf({ clientX, clientY }: PointerEvent): Point {
  return { x: clientX, y: clientY };
}
