// The moment a fight ends: a flash, a darkening edge and one big word. The app also uses it as a clock.

import { easeOutBack } from '../../../../game/core/easing';
import { clamp01, smoothstep, TAU } from '../../../../game/core/numbers';
import { reduceMotionOn } from '../../../kit3d/switches';
import { downward, inkedText, outline, type Pen, seconds, slanted, useFont } from './lettering';

/**
 * A single module-level record holds the running finale, so at most one exists and a new start
 * replaces it. Nothing is ticked: drawing and the activity check both work out the age from the
 * same wall clock, so the timing holds at any frame rate. Each frame paints the backdrop first and
 * the word over it. A finished record stays behind, merely inactive, until it is cleared or
 * replaced.
 */
export type FinaleKind = 'victory' | 'ko';

interface Finale {
  kind: FinaleKind;
  word: string;
  startedAt: number;
  duration: number;
  calm: boolean;
}

/**
 * The slam and the shock count from the word's entry, the flash from the start: the shock ring is
 * gone at 0.1 + 0.5 = 0.6 s.
 */
const SECONDS = {
  usual: 1.25,
  calm: 0.7,
  tail: 0.25,
  flash: 0.14,
  wordFrom: 0.1,
  slam: 0.22,
  shock: 0.5,
} as const;
const LOOKS = {
  victory: {
    flash: '#fff6d8',
    edge: '58 30 4',
    band: '255 140 26',
    letters: ['#fff6d6', '#ffd86b', '#ff9f1c'],
    heightShare: 0.2,
    widthShare: 0.14,
    turn: -0.04,
    bandWidth: 5.2,
  },
  ko: {
    flash: '#ffe1e1',
    edge: '52 4 20',
    band: '200 20 56',
    letters: ['#fff', '#ffc2cb', '#ff5d78'],
    heightShare: 0.3,
    widthShare: 0.22,
    turn: -0.07,
    bandWidth: 2.9,
  },
} as const;
/** The word's usual place, as a share of the height. */
export const FINALE_LINE = 0.42;

let running: Finale | undefined;

export const koFinale = {
  // The returned time leaves out the tail: a usual finale reports 1.25 s but stays active until
  // 1.5 s.
  start({ kind, word }: { kind: FinaleKind; word?: string }): { dur: number } {
    // Read once and stored, so flipping the switch halfway cannot change a finale that is already
    // running.
    const calm = reduceMotionOn();
    const duration = calm ? SECONDS.calm : SECONDS.usual;
    running = {
      kind,
      word: word ?? (kind === 'ko' ? 'KO' : 'VICTORY'),
      startedAt: seconds(),
      duration,
      calm,
    };
    return { dur: duration };
  },

  active(): boolean {
    return running !== undefined && seconds() - running.startedAt < running.duration + SECONDS.tail;
  },

  clear(): void {
    running = undefined;
  },

  draw(pen: Pen, width: number, height: number, line = FINALE_LINE * height): void {
    if (!running || !koFinale.active()) return;
    const age = seconds() - running.startedAt;
    // In a usual finale the fade runs from 1.1 to 1.35 s, so everything is invisible before the
    // finale turns inactive at 1.5 s.
    const fade = 1 - smoothstep(running.duration - 0.15, running.duration + 0.1, age);
    pen.save();
    drawBackdrop(pen, width, height, running, age, fade);
    if (age > SECONDS.wordFrom) {
      pen.translate(width / 2, line);
      drawWord(pen, finaleSize(running.kind, width, height), running, age - SECONDS.wordFrom, fade);
    }
    pen.restore();
  },
};

export function finaleSize(kind: FinaleKind, width: number, height: number): number {
  // The tighter limit wins: for 'ko', 800 by 400 gives min(120, 176) = 120, and 400 by 800 gives
  // min(240, 88) = 88.
  return Math.round(Math.min(height * LOOKS[kind].heightShare, width * LOOKS[kind].widthShare));
}

function drawBackdrop(
  pen: Pen,
  width: number,
  height: number,
  finale: Finale,
  age: number,
  fade: number,
): void {
  const look = LOOKS[finale.kind];
  if (!finale.calm && age < SECONDS.flash) {
    pen.globalAlpha = 0.5 * (1 - age / SECONDS.flash);
    pen.fillStyle = look.flash;
    pen.fillRect(0, 0, width, height);
  }
  const [x, y] = [width / 2, height / 2];
  const edge = pen.createRadialGradient(
    x,
    y,
    Math.min(width, height) / 4,
    x,
    y,
    Math.max(width, height) * 0.72,
  );
  edge.addColorStop(0, `rgb(${look.edge} / 0)`);
  edge.addColorStop(1, `rgb(${look.edge})`);
  pen.globalAlpha = 0.55 * smoothstep(0, 0.25, age) * fade;
  pen.fillStyle = edge;
  pen.fillRect(0, 0, width, height);
}

function drawWord(pen: Pen, size: number, { kind, word, calm }: Finale, age: number, fade: number): void {
  const look = LOOKS[kind];
  // Drawn before the pen turns and scales, so the slam does not distort the ring. Its radius grows
  // from 0.7 to 3.2 sizes while its line thins to nothing.
  if (!calm && age < SECONDS.shock) {
    pen.globalAlpha = 0.7 * (1 - age / SECONDS.shock);
    pen.beginPath();
    pen.arc(0, 0, size * (0.7 + 5 * age), 0, TAU);
    outline(pen, size * 0.2 * (SECONDS.shock - age), look.flash);
  }
  // Falls from 2.4 to 1, dipping below 1 on the way because the easing overshoots. The ratio
  // passes 1 after 0.22 s, so the easing must hold its end value.
  const scale = calm ? 1 : 2.4 - 1.4 * easeOutBack(age / SECONDS.slam);
  pen.rotate(look.turn);
  pen.scale(scale, scale);
  pen.globalAlpha = (calm ? smoothstep(0, 0.2, age) : clamp01(age / 0.08)) * fade;

  const bandWidth = size * look.bandWidth;
  const band = pen.createLinearGradient(-bandWidth / 2, 0, bandWidth / 2, 0);
  // Six stops, 0.2 apart: the band is clear at both tips and even between. The divisor has to stay
  // one less than the number of stops.
  for (const [stop, opacity] of [0, 0.9, 0.9, 0.9, 0.9, 0].entries())
    band.addColorStop(stop / 5, `rgb(${look.band} / ${opacity})`);
  slanted(pen, 0, 0, bandWidth, size * 0.62, size * 0.2);
  pen.fillStyle = band;
  pen.fill();
  useFont(pen, size);
  inkedText(pen, word, 0, 0, Math.max(4, 0.13 * size), downward(pen, -size / 2, size / 2, look.letters));
}
