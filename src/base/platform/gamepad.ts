// Reads a game controller in the standard layout: one input for each frame of a match, and two shortcuts in the
// menus.
import { register } from '../../game/core/registry';

interface GamepadFrame {
  mx: number;
  my: number;
  aiming: boolean;
  aim: number;
  aimMag: number;
  /** Set on the frame the aim stick is let go. */
  release: { aim: number; dist: number } | null;
  /** True only on the frame the button goes down. */
  fire: boolean;
  dash: boolean;
  special: boolean;
  super: boolean;
}

/** What the two buttons do in the menus. Each answers whether there was something to do. */
interface MenuShortcuts {
  /** Starts a match from the lobby, or the next one from the results. */
  play(): boolean;
  /** Leaves the results. */
  home(): boolean;
}

const DEAD_ZONE = 0.22;
/** Aiming starts above `on` and lasts down to `off`, so a trembling thumb does not fire. */
const AIM = { on: 0.45, off: 0.25, smallest: 0.05 };
const BUTTONS = { fire: [7, 0], dash: [1, 4], special: [2], super: [3, 5] };
const PAD = { up: 12, down: 13, left: 14, right: 15 };
const MENU = { confirm: 0, cancel: 1, pollMs: 100, afterMatchMs: 700, playRestMs: 4000, homeRestMs: 1500 };
/** Whoever still hammers at the attack button has not seen yet what it does now. */
const CALM_MS = 1400;
/** Later, no press is meant for the last match any more. */
const HAMMERS_FOR_MS = 15_000;

const aim = { latched: false, angle: 0, size: 0 };
let heldInMatch: boolean[] = [];
let heldInMenu: boolean[] = [];
let menuRestsUntil = 0;
let lastFrameAt = Number.NEGATIVE_INFINITY;

export const gamepad = { frame, connected: (): boolean => usablePad() !== undefined, offerMenuShortcuts };

/** Null without a controller. */
function frame(): GamepadFrame | null {
  const pad = usablePad();
  const before = heldInMatch;
  heldInMatch = heldOn(pad);
  if (!pad) {
    aim.latched = false;
    return null;
  }
  lastFrameAt = performance.now();
  restMenu(MENU.afterMatchMs);
  const pressed = (buttons: number[]) => buttons.some((button) => heldInMatch[button] && !before[button]);
  const release = followAimStick(pad.axes[2] ?? 0, pad.axes[3] ?? 0);
  return {
    ...movement(pad.axes[0], pad.axes[1], heldInMatch),
    aiming: aim.latched,
    aim: aim.angle,
    aimMag: aim.latched ? aim.size : 0,
    release,
    fire: pressed(BUTTONS.fire),
    dash: pressed(BUTTONS.dash),
    special: pressed(BUTTONS.special),
    super: pressed(BUTTONS.super),
  };
}

/** Polls only while a controller is connected. Returns its end. */
function offerMenuShortcuts(shortcuts: MenuShortcuts): () => void {
  const listening = new AbortController();
  let timer: ReturnType<typeof setInterval> | undefined;
  const follow = () => {
    clearInterval(timer);
    if (gamepad.connected()) timer = setInterval(() => pollMenu(shortcuts), MENU.pollMs);
  };
  window.addEventListener('gamepadconnected', follow, { signal: listening.signal });
  window.addEventListener('gamepaddisconnected', follow, { signal: listening.signal });
  follow();
  return () => {
    listening.abort();
    clearInterval(timer);
  };
}

function movement(x: number, y: number, held: boolean[]): { mx: number; my: number } {
  const tilt = beyondDeadZone(x, y);
  const axis = (less: number, more: number) => Number(held[more] ?? false) - Number(held[less] ?? false);
  const [dx, dy] = tilt ? [x, y] : [axis(PAD.left, PAD.right), axis(PAD.up, PAD.down)];
  const scale = (tilt || 1) / (Math.hypot(dx, dy) || 1);
  return { mx: dx * scale, my: dy * scale };
}

function followAimStick(x: number, y: number): GamepadFrame['release'] {
  const wasLatched = aim.latched;
  aim.latched = Math.hypot(x, y) > (wasLatched ? AIM.off : AIM.on);
  if (!aim.latched) return wasLatched ? { aim: aim.angle, dist: aim.size } : null;
  aim.angle = Math.atan2(y, x);
  aim.size = Math.max(AIM.smallest, beyondDeadZone(x, y));
  return null;
}

function beyondDeadZone(x: number, y: number): number {
  return Math.max(0, Math.min(1, Math.hypot(x, y)) - DEAD_ZONE) / (1 - DEAD_ZONE);
}

function pollMenu({ play, home }: MenuShortcuts): void {
  const before = heldInMenu;
  heldInMenu = heldOn(usablePad());
  const [confirms, cancels] = [MENU.confirm, MENU.cancel].map(
    (button) => heldInMenu[button] && !before[button],
  );
  const isResting = performance.now() < menuRestsUntil;
  const mayHammer = performance.now() - lastFrameAt < HAMMERS_FOR_MS;
  if (!isResting && confirms && play()) restMenu(MENU.playRestMs);
  else if (!isResting && cancels && home()) restMenu(MENU.homeRestMs);
  else if (mayHammer && (confirms || cancels)) restMenu(CALM_MS);
}

function restMenu(ms: number): void {
  menuRestsUntil = Math.max(menuRestsUntil, performance.now() + ms);
}

function heldOn(pad: Gamepad | undefined): boolean[] {
  return pad?.buttons.map(({ pressed }) => pressed) ?? [];
}

function usablePad(): Gamepad | undefined {
  return (
    navigator
      .getGamepads?.()
      .find((pad) => pad?.connected && pad.buttons.length > 0 && pad.axes.length >= 2) ?? undefined
  );
}

declare module '../../game/core/registry' {
  interface Modules {
    gamepad: typeof gamepad;
  }
}
register('gamepad', gamepad);
