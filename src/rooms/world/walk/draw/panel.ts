// The panel in the middle of the upper edge: the place, and what is left to find or to win in it. It is laid out before
// anything is drawn, so that the tags of creatures keep clear of it.
import { textFaces } from '../../../../base/texts/faces';
import { inTenths } from '../../../../game/core/durations';
import { setFields } from '../../../../game/core/records';
import { t, tn } from '../../../../game/core/texts';
import type { Walk } from '../../../../game/meta/world/walk';
import type { Pen } from '../../../../stage/fx2d/canvas';
import { fillPlate, hudFont, outlinedLabel, strokeWith } from '../../../../stage/fx2d/strokes';
import { type Exploration, HUD_TOP, type View } from '../state';

/**
 * Measures and then paints a centred plate of text in one of two forms, a race with a clock or a
 * treasure hunt with a count. layPanel turns the state of the walk into sizes, colours and lines
 * in canvas coordinates; drawPanel paints that result without measuring again. Both look at
 * walk.race to choose the form, so a panel should be drawn with the same state it was laid out
 * from. The treasure form fits its width to the text, and it changes the pen's font while doing
 * so.
 */
export interface Panel {
  halfWidth: number;
  top: number;
  bottom: number;
  corner: number;
  lines: Line[];
}

/**
 * Here y is a place on the canvas, not an offset from the top of the panel; x is left out because
 * drawPanel puts every line at the middle of the view.
 */
interface Line {
  text: string;
  font: string;
  colour: string;
  y: number;
}

const HURRY_BELOW_SECONDS = 8;
const LARGEST_RACE_PANEL = 1.35;
/**
 * The text size and line height are scaled with the controls, but besideExit is added as plain
 * canvas units.
 */
const ALL_FOUND = { text: 12, lineHeight: 17, besideExit: 24 };
const PLATES = {
  race: { paint: 'rgba(8,14,30,.78)', rim: 'rgba(191,232,255,.28)', width: 1.5 },
  treasure: { paint: 'rgba(8,12,26,.72)', rim: 'rgba(255,224,138,.35)', width: 1 },
};

export function layPanel(walk: Exploration): Panel {
  return walk.race ? racePanel(walk, walk.race) : treasurePanel(walk);
}

export function drawPanel(walk: Exploration, panel: Panel): void {
  const { pen, view, race, covers } = walk;
  const { halfWidth, top, bottom, corner, lines } = panel;
  const { paint, rim, width } = race ? PLATES.race : PLATES.treasure;
  const x = view.width / 2;
  pen.globalAlpha = covers.panel;
  fillPlate(pen, paint, x, (top + bottom) / 2, 2 * halfWidth, bottom - top, corner);
  // Follows the outline that fillPlate has just left on the pen, so nothing may start another path
  // in between.
  strokeWith(pen, rim, width);
  // They can still be read when the plate lets a chest through.
  pen.globalAlpha = (1 + covers.panel) / 2;
  // The text fades half as much as the plate: with the plate at 0.4 it still has an opacity of
  // 0.7.
  for (const { text, font, colour, y } of lines) {
    pen.font = font;
    outlinedLabel(pen, colour, text, x, y);
  }
  pen.globalAlpha = 1;
}

function textFont(pixels: number): string {
  return `800 ${Math.round(pixels)}px ${textFaces()}`;
}

function racePanel(
  { view, place, collected }: Exploration,
  { goal, timeLeft }: NonNullable<Walk['race']>,
): Panel {
  // The cap holds back the control scale only; growth is multiplied in afterwards and can take the
  // panel past it.
  const unit = Math.min(LARGEST_RACE_PANEL, view.controls.s);
  const top = HUD_TOP + view.safeTop - 6 * unit;
  const scale = unit * view.growth;
  // The comparison is strict, so at exactly 8 seconds the time still has its calm colour.
  const time = { text: inTenths(timeLeft), colour: timeLeft < HURRY_BELOW_SECONDS ? '#ff5d6c' : '#e9d5ff' };
  const found = { text: t('world.explore.collected', { got: collected, goal }), colour: '#fff' };
  return {
    halfWidth: 85 * scale,
    top,
    bottom: top + 76 * scale,
    corner: 14 * scale,
    lines: [
      { text: place.name, colour: '#fff', font: hudFont(Math.round(16 * scale)), y: top + 13 * scale },
      { ...time, font: hudFont(Math.round(24 * scale)), y: top + 36 * scale },
      { ...found, font: textFont(14 * scale), y: top + 60 * scale },
    ],
  };
}

function treasurePanel({ pen, view, place, chests, floats, over }: Exploration): Panel {
  // With no chests at all this is 0 as well, the same as when each has been taken.
  const left = chests.filter(({ taken }) => !taken).length;
  const top = HUD_TOP + view.safeTop + 12 - 19.75 * view.controls.s;
  const scale = view.controls.s * view.growth;
  // After the last chest has shown what it held.
  const isAllFound = left === 0 && floats.length === 0 && !over;
  const found = isAllFound ? t('world.explore.allCollected') : tn('world.explore.treasureLeft', left);
  const lines = [
    { text: place.name, font: hudFont(Math.round(17 * scale)), colour: '#fff', y: top + 14 * scale },
    { text: found, font: textFont(14 * scale), colour: '#ffe08a', y: top + 34 * scale },
    ...(isAllFound ? whatNext(pen, view, top + 34 * scale) : []),
  ];
  // Each line has to be measured in its own font, as the heading is larger than the rest. The
  // widest one sets the panel: 140 wide at scale 1 gives a half width of 70 + 16 = 86.
  const widths = lines.map(({ text, font }) => setFields(pen, { font }).measureText(text).width);
  return {
    halfWidth: Math.max(...widths) / 2 + 16 * scale,
    top,
    bottom: lines[lines.length - 1].y + 12 * scale,
    corner: 14 * scale,
    lines,
  };
}

/** Lines below `above`, as wide as the way out leaves room for. */
function whatNext(pen: Pen, { width, controls, growth, exit }: View, above: number): Line[] {
  const { text, lineHeight, besideExit } = ALL_FOUND;
  const scale = controls.s * growth;
  const font = textFont(text * scale);
  // linesOf measures with whatever font the pen holds, so this must come before the call.
  pen.font = font;
  // The room beside the exit is taken off twice because the panel is centred: a view 400 wide with
  // the exit at x 30 and radius 20 leaves 400 - 2 * 74 = 252.
  return linesOf(pen, t('world.explore.comeBack'), width - 2 * (exit.x + exit.r + besideExit)).map(
    (line, index) => ({
      text: line,
      font,
      colour: '#cdddff',
      y: above + (index + 1) * lineHeight * scale,
    }),
  );
}

/** Where one line is too short, each sentence has its own. */
function linesOf(pen: Pen, text: string, width: number): string[] {
  const fits = (line: string) => pen.measureText(line).width <= width;
  if (fits(text)) return [text];
  // Splits behind the closing mark, which stays with its sentence, and drops the spaces between.
  // The lookahead wants more text to follow, so a mark at the very end adds no empty sentence.
  return text.split(/(?<=[.!。！？])\s*(?=\S)/).flatMap((sentence) => {
    const lines = [''];
    // Pieces keep their space or 、 at the end, so joining them restores the sentence, and text
    // written without spaces can still break after a 、.
    for (const word of sentence.split(/(?<=[ 、])/)) {
      const longer = lines[lines.length - 1] + word;
      if (fits(longer)) lines[lines.length - 1] = longer;
      else lines.push(word);
    }
    return lines.map((line) => line.trim());
  });
}
