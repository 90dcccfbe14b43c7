// One gamepad in the standard layout, read once a frame. The right stick aims while held and shoots when let go.
import { padDirection, stickCurve } from './sticks';

export interface PadState {
  axes: readonly number[];
  buttons: readonly { pressed: boolean }[];
}

/** Angles are the screen's. Buttons are true only in the frame they go down. */
export interface PadFrame {
  mx: number;
  my: number;
  aiming: boolean;
  aim: number;
  aimMag: number;
  release: { aim: number; distance: number } | null;
  fire: boolean;
  dash: boolean;
  special: boolean;
  super: boolean;
}

const DEAD_ZONE = 0.22;
const AIM = { latchAbove: 0.45, holdAbove: 0.25, shortest: 0.05 } as const;
const BUTTONS = { fire: [7, 0], dash: [1, 4], special: [2], super: [3, 5] } as const;
const D_PAD = { up: 12, down: 13, left: 14, right: 15 } as const;

export function firstGamepad(): PadState | null {
  try {
    const pads = navigator.getGamepads?.() ?? [];
    return pads.find((pad) => pad?.connected && pad.buttons.length > 0 && pad.axes.length >= 2) ?? null;
  } catch {
    return null; // A frame may be denied gamepads by the page around it.
  }
}

export class GamepadReader {
  private before: readonly boolean[] = [];
  private latched = false;
  private aim = 0;
  private aimDistance = 0;

  frame(pad: PadState | null): PadFrame | null {
    const before = this.before;
    const held = pad?.buttons.map(({ pressed }) => pressed) ?? [];
    this.before = held;
    if (!pad) {
      this.latched = false;
      return null;
    }
    const wentDown = (buttons: readonly number[]) =>
      buttons.some((button) => held[button] && !before[button]);
    const isHeld = (button: number) => held[button] === true;
    const stick = stickCurve(pad.axes[0], pad.axes[1], DEAD_ZONE);
    const move =
      stick.mag > 0
        ? stick
        : padDirection(isHeld(D_PAD.left), isHeld(D_PAD.right), isHeld(D_PAD.up), isHeld(D_PAD.down));
    const released = this.trackAim(pad.axes[2] ?? 0, pad.axes[3] ?? 0);
    return {
      mx: move.x,
      my: move.y,
      aiming: this.latched,
      aim: this.aim,
      aimMag: this.latched ? this.aimDistance : 0,
      release: released ? { aim: this.aim, distance: this.aimDistance } : null,
      fire: wentDown(BUTTONS.fire),
      dash: wentDown(BUTTONS.dash),
      special: wentDown(BUTTONS.special),
      super: wentDown(BUTTONS.super),
    };
  }

  /** Says whether the stick was just let go. */
  private trackAim(x: number, y: number): boolean {
    const wasLatched = this.latched;
    this.latched = Math.hypot(x, y) > (wasLatched ? AIM.holdAbove : AIM.latchAbove);
    if (this.latched) {
      this.aim = Math.atan2(y, x);
      this.aimDistance = Math.max(AIM.shortest, stickCurve(x, y, DEAD_ZONE).mag);
    }
    return wasLatched && !this.latched;
  }
}
