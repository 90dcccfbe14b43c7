// The big plate for a knock-out that concerns the player. It is drawn around the origin, in phone pixels.
import { CREAM, INK } from '../../../../base/ui/icons/palette';
import { easeOut, easeOutBack } from '../../../../game/core/easing';
import { clamp01 } from '../../../../game/core/numbers';
import { killStreakText } from '../texts';
import { downward, inkedText, outline, type Pen, slanted, useFont } from './lettering';
import {
  colourOf,
  drawPortrait,
  drawSlashes,
  type KnockOutFighter,
  SIDE_COLOURS,
  STRIKE_RED,
} from './portraits';

export interface KnockOut {
  killer: KnockOutFighter | null;
  victim: KnockOutFighter;
  /** Earns the big plate. */
  hero: boolean;
  streak: number;
  myDeath: boolean;
}

/** `room` is its whole height, with the streak chip. */
export const PLATE = { height: 54, portrait: 66, room: 80, slant: 14, widest: 400 } as const;
const STAMP_ROOM = 76;
/** The line through a fallen one's name. */
const STRIKE = { beyond: 7, width: 3 } as const;

/** With reduced motion, pass an age at which everything has settled. */
export function drawKoPlate(pen: Pen, entry: KnockOut, width: number, age: number): void {
  const portraitX = width / 2 - PLATE.portrait / 2;
  drawGround(pen, entry, width, age);
  drawPortrait(pen, entry.killer, -portraitX, PLATE.portrait * (1.18 - 0.18 * easeOut((age - 0.12) / 0.25)));
  drawPortrait(pen, entry.victim, portraitX, PLATE.portrait * 0.9, { fallen: true });
  drawNames(pen, entry, width / 2 - PLATE.portrait - 8);
  drawSlashes(pen, entry.killer, 44, (age - 0.08) / 0.2);
  if (age > 0.14) drawStamp(pen, entry, clamp01((age - 0.14) / 0.16));
  if (entry.streak >= 2 && age > 0.26) drawStreak(pen, entry.streak, easeOutBack((age - 0.26) / 0.22));
}

/** The text, cut with a full stop where the room ends. */
function cutToFit(text: string, fits: (text: string) => boolean): string {
  if (fits(text)) return text;
  const letters = [...text];
  while (letters.length > 1 && !fits(`${letters.join('')}.`)) letters.pop();
  return `${letters.join('')}.`;
}

function drawGround(pen: Pen, { killer, victim }: KnockOut, width: number, age: number): void {
  const { height, slant } = PLATE;
  const top = -height / 2;
  const side = SIDE_COLOURS[killer?.side ?? 'enemy'];
  slanted(pen, 0, 5, width, height, slant);
  pen.fillStyle = 'rgb(42 23 16 / 0.4)';
  pen.fill();

  pen.save();
  slanted(pen, 0, 0, width, height, slant);
  pen.clip();
  pen.fillStyle = downward(pen, top, -top, ['#4b5068', '#1d2030']);
  pen.fill();
  pen.fillStyle = SIDE_COLOURS[victim.side].main;
  pen.fillRect(0, -top - 6, width / 2, 6);
  slanted(pen, 10 + slant / 2 - width / 2, 0, width, height, slant);
  pen.fillStyle = downward(pen, top, -top, [side.main, side.dark]);
  pen.fill();
  pen.fillStyle = 'rgb(255 255 255 / 0.14)';
  pen.fillRect(-width / 2, top, width, height * 0.42);
  if (age > 0.12 && age < 0.7) {
    slanted(pen, ((age - 0.12) / 0.58 - 0.5) * width, 0, 56, height, 26);
    pen.fillStyle = 'rgb(255 255 255 / 0.35)';
    pen.fill();
  }
  pen.restore();
  slanted(pen, 0, 0, width, height, slant);
  outline(pen, 3.5);
}

/** `edge` is the distance from the middle at which the names begin. */
function drawNames(pen: Pen, { killer, victim }: KnockOut, edge: number): void {
  const fits = (text: string) => pen.measureText(text).width <= Math.max(30, edge - STAMP_ROOM / 2);
  useFont(pen, 17, 'left');
  if (killer) inkedText(pen, cutToFit(killer.name, fits), -edge, 0, 3.5, '#fff');
  useFont(pen, 17, 'right');
  const name = cutToFit(victim.name, fits);
  // The stroke runs behind the letters and shows at both ends: across a small name it would take the name with it.
  pen.fillStyle = STRIKE_RED;
  const length = pen.measureText(name).width + 2 * STRIKE.beyond;
  pen.fillRect(edge + STRIKE.beyond - length, -STRIKE.width / 2, length, STRIKE.width);
  inkedText(pen, name, edge, 0, 3, '#fff');
}

function drawStamp(pen: Pen, { killer, myDeath }: KnockOut, progress: number): void {
  const scale = 1 + 1.3 * (1 - progress) ** 2;
  pen.save();
  pen.rotate(-0.12);
  pen.scale(scale, scale);
  useFont(pen, 32);
  pen.strokeStyle = myDeath ? STRIKE_RED : colourOf(killer);
  pen.lineWidth = 11;
  pen.strokeText('KO', 0, 1);
  inkedText(pen, 'KO', 0, 0, 6, myDeath ? '#ffc2cb' : CREAM);
  pen.restore();
}

function drawStreak(pen: Pen, streak: number, scale: number): void {
  const text = killStreakText(streak).replace(/[!！]$/, '');
  pen.save();
  pen.translate(0, PLATE.height / 2 + 8);
  pen.scale(scale, scale);
  useFont(pen, 15);
  slanted(pen, 0, 0, pen.measureText(text).width + 32, 22, 6);
  pen.fillStyle = downward(pen, -11, 11, ['#ffe694', '#ffb21e']);
  pen.fill();
  outline(pen, 2.5);
  pen.fillStyle = INK;
  pen.fillText(text, 0, 1);
  pen.restore();
}
