// After a match the lead creature greets the player, once it has been in plain view for a moment.
import { mvHaptic } from '../../../base/platform/haptics';
import { reducedMotion } from '../../../base/ui/feel/motion';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { isOnScreen } from '../../viewers/art/hand-over';
import { planBeat, react, redraw } from './canvas-form';
import { cry } from './poke';
import { canvasPedestals, type PedestalItem } from './stands';

export type Mood = 'win' | 'neutral' | 'loss';

const GREETING_KEYS = ['home', 'lobby'];
const TIMING_MS = { valid: 600_000, inView: 450, look: 150, puff: 520 };
const CRY_DELAY = 0.12;
const LAST_NEUTRAL_PLACE = 4;
/** How far down the image the creature's body is. */
const BODY_HEIGHT = 0.6;

const greeters = new Map<string, HTMLImageElement>();
let pending: { mood: Mood; at: number; looks: number } | undefined;
let timer: ReturnType<typeof setInterval> | undefined;

export function resultMood(place: number, players: number): Mood {
  if (place === 1) return 'win';
  return players > 2 && place >= 2 && place <= LAST_NEUTRAL_PLACE ? 'neutral' : 'loss';
}

/** `true`, `false` or "neutral". */
export function noteResult(result: unknown): void {
  forget();
  if (!funFlags.on('homeGreeting')) return;
  const outcome = result ? 'win' : 'loss';
  pending = { mood: result === 'neutral' ? result : outcome, at: Date.now(), looks: 0 };
  timer = setInterval(() => attempt('pedestal.greeting', look), TIMING_MS.look);
}

export function noteGreeter(key: string, image: HTMLImageElement): void {
  if (GREETING_KEYS.includes(key)) greeters.set(key, image);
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
  const [key] = [...greeters].find(([, image]) => isInPlainView(image)) ?? [];
  pending.looks = key ? pending.looks + 1 : 0;
  const inViewMs = (pending.looks - 1) * TIMING_MS.look;
  if (key && inViewMs >= TIMING_MS.inView && greet(key, pending.mood)) forget();
}

function isInPlainView(image: HTMLImageElement): boolean {
  if (document.hidden || !isOnScreen(image)) return false;
  const { left, top, width, height } = image.getBoundingClientRect();
  const topmost = document.elementFromPoint(left + width / 2, top + BODY_HEIGHT * height);
  return (image.closest('.stage') ?? image.parentElement)?.contains(topmost) ?? false;
}

/** False while only a still stands there: the live creature may yet come. */
function greet(key: string, mood: Mood): boolean {
  const item = canvasPedestals.find((candidate) => candidate.key === key && candidate.shown);
  if (!item) return mood === 'neutral' || (MV.MVPedestal3D?.greet(key, mood === 'win') ?? false);
  const now = performance.now();
  planBeat(item, now);
  if (mood === 'win') rejoice(item, now);
  if (mood === 'loss' && !reducedMotion()) react(item, 'nap', now);
  redraw(item);
  return true;
}

function rejoice(item: PedestalItem, now: number): void {
  cry(item, reducedMotion() ? 0 : CRY_DELAY);
  mvHaptic('light');
  if (reducedMotion()) {
    item.glowT0 = now;
    return;
  }
  react(item, 'win', now);
  item.puffAt = now + TIMING_MS.puff;
}
