// After a match the lead creature greets the player, once it has been in plain view for a moment.
import { mvHaptic } from '../../../base/platform/haptics';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { isOnScreen } from '../stills/hand-over';
import { planBeat, react, redraw } from './canvas-form';
import { cry } from './poke';
import { canvasPedestals, type PedestalItem, type Stand } from './stands';

/**
 * Keeps the latest match result until the player can see a creature in the home or lobby place,
 * then plays it there. noteResult stores the result and starts a timer; each look counts how long
 * a greeter has been in plain view, and greet is tried once that is long enough. greet prefers a
 * shown canvas pedestal and otherwise asks the 3D one, and forget ends the wait.
 */
type Mood = 'win' | 'neutral' | 'loss';

const GREETING_KEYS = ['home', 'lobby'];
const TIMING_MS = { valid: 600_000, inView: 450, look: 150, puff: 520 };
/** A still that has been in view this long stays a still: no live creature is coming. */
const PATIENCE_MS = 8000;
const CRY_DELAY = 0.12;
const LAST_NEUTRAL_PLACE = 4;
/** How far down the image the creature's body is. */
const BODY_HEIGHT = 0.6;

/**
 * One stand for each key, so a newer pedestal replaces the one before it.
 */
const greeters = new Map<string, Stand>();
let pending: { mood: Mood; at: number; looks: number } | undefined;
let timer: ReturnType<typeof setInterval> | undefined;

export function resultMood(place: number, players: number): Mood {
  if (place === 1) return 'win';
  // Second of two is a loss, third of four is neutral and fifth of eight is a loss.
  return players > 2 && place >= 2 && place <= LAST_NEUTRAL_PLACE ? 'neutral' : 'loss';
}

/** `true`, `false` or "neutral". */
export function noteResult(result: unknown): void {
  // Stops the timer of an earlier result, so two never run at once.
  forget();
  if (!funFlags.on('homeGreeting')) return;
  const outcome = result ? 'win' : 'loss';
  pending = { mood: result === 'neutral' ? result : outcome, at: Date.now(), looks: 0 };
  timer = setInterval(() => attempt('pedestal.greeting', look), TIMING_MS.look);
}

export function noteGreeter(stand: Stand): void {
  if (GREETING_KEYS.includes(stand.key)) greeters.set(stand.key, stand);
}

function forget(): void {
  clearInterval(timer);
  pending = undefined;
}

function look(): void {
  if (!pending || !funFlags.on('homeGreeting') || Date.now() - pending.at > TIMING_MS.valid) {
    forget();
    return;
  }
  const stand = [...greeters.values()].find(({ img }) => isInPlainView(img));
  pending.looks = stand ? pending.looks + 1 : 0;
  // The first look counts as 0 ms, so the fourth in a row reaches the 450 ms.
  const inViewMs = (pending.looks - 1) * TIMING_MS.look;
  if (!stand || inViewMs < TIMING_MS.inView) return;
  // A greeting that fails is tried again at each look until patience runs out.
  if (greet(stand, pending.mood) || inViewMs >= PATIENCE_MS) forget();
}

function isInPlainView(image: HTMLImageElement): boolean {
  if (document.hidden || !isOnScreen(image)) return false;
  const { left, top, width, height } = image.getBoundingClientRect();
  // Finds what lies on top at the creature's body, so a dialog over it counts as cover. The image
  // may be hidden and the canvas takes no pointer, hence the test against the surrounding element.
  const topmost = document.elementFromPoint(left + width / 2, top + BODY_HEIGHT * height);
  return (image.closest('.stage') ?? image.parentElement)?.contains(topmost) ?? false;
}

/** False while only a still stands there: the live creature may yet come. */
function greet(stand: Stand, mood: Mood): boolean {
  const item = canvasPedestals.find((candidate) => candidate.key === stand.key && candidate.shown);
  // A neutral result has nothing to play, so it is done even without a live creature.
  if (!item) return mood === 'neutral' || greetIn3d(stand, mood === 'win');
  const now = performance.now();
  // Moves the next idle beat away, so that it does not follow right on the greeting.
  planBeat(item, now);
  if (mood === 'win') rejoice(item, now);
  if (mood === 'loss' && !reducedMotion()) react(item, 'nap', now);
  redraw(item);
  return true;
}

function greetIn3d(stand: Stand, won: boolean): boolean {
  const greeted = MV.MVPedestal3D?.greet(stand.key, won) ?? false;
  if (greeted && won) cheer(stand);
  return greeted;
}

function cheer(stand: Stand): void {
  cry(stand, reducedMotion() ? 0 : CRY_DELAY);
  mvHaptic('light');
}

function rejoice(item: PedestalItem, now: number): void {
  cheer(item);
  if (reducedMotion()) {
    // The glow takes the place of the jump and the sparkles, and a set glowT0 keeps the loop
    // drawing until it has faded.
    item.glowT0 = now;
    return;
  }
  react(item, 'win', now);
  item.puffAt = now + TIMING_MS.puff;
}
