// The "FIGHT!" banner with its announcer, for a match start that is drawn on a 2D canvas.

import { type Clip, createClip } from '../../../base/audio/music/clips';
import { displayFaces } from '../../../base/texts/faces';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { disarmBattleStart } from './fight-start';

/**
 * In seconds. The length is the slide in, the stand and an equally long slide out: 0.35 + 1.9 +
 * 0.35.
 */
const BANNER = { slide: 0.35, stand: 1.9, length: 2.6 };
const VOICE_PATIENCE_MS = 6000;
const GOLD = [
  [0, '#fff6d6'],
  [0.46, '#ffd86b'],
  [1, '#ff9f1c'],
] as const;

let voice: Clip | undefined;
/**
 * Remembers whether the last drawn frame was inside the banner, so the sound starts on the first
 * such frame and not on each one.
 */
let hasFired = false;

/** The music waits for the announcer, but never longer than six seconds or `ms`. */
export function onFightIntroStart(ms = 0): void {
  MV.sfx?.matchStart();
  MV.MVMusic?.suspend();
  const wasArmed = disarmBattleStart();
  let isOver = false;
  // The end of the clip, a load error, a refused play and the timeout can all call this. The first
  // one wins; without isOver, a late timeout would set the music again in the middle of the match.
  const handOver = () => {
    if (isOver) return;
    isOver = true;
    if (wasArmed) MV.MVMusic?.setMode('battle');
    else MV.MVMusic?.resume();
  };
  if (!MV.sfx?.enabled()) {
    handOver();
    return;
  }
  voice ??= createClip('assets/audio/fight-voice.mp3');
  // The clip is kept between matches, so it is rewound and given this run's handOver each time.
  Object.assign(voice.element, { currentTime: 0, onended: handOver, onerror: handOver });
  voice.play().catch(handOver);
  setTimeout(handOver, Math.max(ms, VOICE_PATIENCE_MS));
}

/** One frame, `seconds` into the banner. Outside its time nothing is drawn, and the next run sounds again. */
export function drawFightIntro(
  pen: CanvasRenderingContext2D,
  width: number,
  height: number,
  seconds = -1,
): void {
  const isRunning = seconds >= 0 && seconds < BANNER.length;
  if (isRunning && !hasFired) onFightIntroStart(BANNER.length * 1000);
  // Set before the early return, so a frame outside the banner rearms the sound.
  hasFired = isRunning;
  if (!isRunning) return;

  const arriving = Math.max(0, 1 - seconds / BANNER.slide);
  const leaving = Math.max(0, (seconds - BANNER.slide - BANNER.stand) / BANNER.slide);
  // Cubing makes the text brake as it arrives and speed up as it leaves. At a width of 1000 it
  // starts at x -700, stands at 500 and ends at 1700, beyond both edges.
  const x = width / 2 + (leaving ** 3 - arriving ** 3) * (0.9 * width + 300);
  const size = Math.max(40, 0.15 * Math.min(width, height));
  const y = Math.max(0.27 * height, 66 + 0.55 * size);
  const gold = pen.createLinearGradient(0, y - size / 2, 0, y + size / 2);
  for (const [offset, colour] of GOLD) gold.addColorStop(offset, colour);

  pen.save();
  pen.font = `${size}px ${displayFaces()}`;
  Object.assign(pen, { textAlign: 'center', textBaseline: 'middle', lineJoin: 'round' });
  Object.assign(pen, { shadowColor: '#000a', shadowBlur: 0.35 * size, shadowOffsetY: 0.06 * size });
  Object.assign(pen, { strokeStyle: '#3a1a06', lineWidth: Math.max(5, 0.16 * size) });
  pen.strokeText(t('render.intro.fight'), x, y);
  // The outline has already cast the shadow; with it still on, the gold fill would cast a second
  // one over the outline.
  Object.assign(pen, { shadowColor: 'transparent', fillStyle: gold });
  pen.fillText(t('render.intro.fight'), x, y);
  pen.restore();
}
