// Every button answers a tap with a soft click and a light haptic, unless its own handler already did.
import { funFlags } from '../../../game/core/flags';
import { MV, register } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { lastHapticAt, mvHaptic } from '../../platform/haptics';
import { closestTo } from '../page';

interface TapTimes {
  /** When anybody last played a sound and a haptic. */
  own: { sfx: number; hap: number };
  /** From when on those count as the tap's own. */
  since: number;
  /** The previous tap feedback. */
  last: number | null;
  now: number;
}

const THROTTLE_MS = 80;
const TAP_WINDOW_MS = 350;
const TAP_VOLUME = 0.4;

const tapFeel = { THROTTLE_MS, TAP_WINDOW_MS, decide, eligible };

let lastSoundAt = Number.NEGATIVE_INFINITY;
let lastFeedbackAt: number | null = null;
let soundsAreWatched = false;

export function installTapFeel(): void {
  if (funFlags.on('tapFeel')) document.addEventListener('click', noteTap, true);
}

function decide({ own, since, last, now }: TapTimes): { sfx: boolean; hap: boolean } {
  const rested = last === null || now - last >= THROTTLE_MS;
  return { sfx: rested && own.sfx < since, hap: rested && own.hap < since };
}

function eligible(control: Element | null): boolean {
  return (
    control !== null &&
    !control.matches(':disabled, [aria-disabled="true"]') &&
    !control.closest('[data-notap]')
  );
}

function noteTap(event: Event): void {
  watchSounds();
  if (!eligible(closestTo(event, 'button, [role="button"], .btn'))) return;
  const since = performance.now() - TAP_WINDOW_MS;
  // The timer runs after the tap's own handlers.
  setTimeout(() => answerTap(since));
}

function answerTap(since: number): void {
  const now = performance.now();
  const due = decide({ own: { sfx: lastSoundAt, hap: lastHapticAt() }, since, last: lastFeedbackAt, now });
  if (due.sfx || due.hap) lastFeedbackAt = now;
  if (due.sfx) attempt('tapfeel.sfx', () => MV.sfx?.play('ui_tap', { vol: TAP_VOLUME }));
  if (due.hap) attempt('tapfeel.hap', () => mvHaptic('light'));
}

/** The sound bank may load after the menus, so this is tried at every tap until it has worked. */
function watchSounds(): void {
  const { sfx } = MV;
  if (!sfx || soundsAreWatched) return;
  soundsAreWatched = true;
  const play = sfx.play.bind(sfx);
  sfx.play = (...sound) => {
    lastSoundAt = performance.now();
    return play(...sound);
  };
}

declare module '../../../game/core/registry' {
  interface Modules {
    tapFeel: typeof tapFeel;
  }
}
register('tapFeel', tapFeel);
