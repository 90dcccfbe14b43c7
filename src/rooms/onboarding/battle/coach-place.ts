// Where the coach's words stand for thumbs: at the control that they explain, clear of the others and of the fighter.
import { localStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { isRecord } from '../../../game/core/records';
import type { Hint } from '../../../game/meta/onboarding/coach';
import { layoutControls } from '../../../stage/match3d/input/control-layout';

interface Place {
  /** From the side of the screen that the control is on to the end of the words with the arrow. */
  inset: number;
  y: number;
  /** The words stand on `y`, not level with it. */
  isAbove?: boolean;
  room: number;
  /** Degrees that the arrow turns down from pointing sideways. */
  turn?: number;
}

const GAP = 14;
/** Upright the words stand in the way of what lies ahead, so they keep close to the stick. */
const GAP_OVER_STICK = 7;
const SCREEN_MARGIN = 8;
/** Half as wide as the fighter with its name and health. */
const FIGHTER = 56;

/** Cheap enough to be asked often, so that the words follow when the phone is turned. */
export function standAtControl(pill: HTMLElement, hint: Hint): void {
  const { inset, y, isAbove, room, turn = 0 } = placeOf(hint);
  const isLeft = (hint === 'move') !== isLeftHanded();
  const style = {
    left: isLeft ? `${inset}px` : 'auto',
    right: isLeft ? 'auto' : `${inset}px`,
    top: `calc(${y}px - env(safe-area-inset-bottom))`,
    bottom: 'auto',
    'max-width': `${room}px`,
    '--across': '0%',
    '--up': isAbove ? '-100%' : '-50%',
    '--turn': `${isLeft ? -turn : turn}deg`,
  };
  for (const [name, value] of Object.entries(style)) pill.style.setProperty(name, value);
  pill.classList.toggle('is-left', isLeft);
}

function placeOf(hint: Hint): Place {
  const { move, baseR, superB } = layoutControls(innerWidth, innerHeight, { offsets: null });
  const besideSuper = innerWidth - superB.x + superB.r + GAP;
  if (innerHeight > innerWidth) {
    const overSticks = { y: move.y - baseR - GAP_OVER_STICK, isAbove: true };
    const inset = move.x - baseR;
    if (hint === 'move') return { ...overSticks, inset, room: innerWidth - besideSuper - inset, turn: 90 };
    const beside = { inset: besideSuper, room: innerWidth - besideSuper - SCREEN_MARGIN };
    // Right over its stick are the buttons.
    return hint === 'aim' ? { ...beside, ...overSticks, turn: 45 } : { ...beside, y: superB.y };
  }
  if (hint === 'super') {
    const inset = innerWidth - superB.x - superB.r;
    return {
      inset,
      y: superB.y - superB.r - GAP,
      isAbove: true,
      room: innerWidth / 2 - FIGHTER - inset,
      turn: 90,
    };
  }
  const inset = move.x + baseR + GAP;
  return { inset, y: move.y, room: innerWidth - 2 * inset };
}

/** The match's own setting, which can change while the coach speaks. */
function isLeftHanded(): boolean {
  const settings = localStore.getJson(keys.p3dSettings);
  return isRecord(settings) && settings.leftHanded === true;
}
