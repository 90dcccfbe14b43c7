// The first visit's guide, drawn on the canvas. While it shows, a tap anywhere else does nothing.
import { t } from '../../../game/core/texts';
import { labelFont } from '../common/text-width';
import { tutorialLines } from '../controls/tutorial';
import type { MapState } from '../map/state';
import { advanceTutorial, LAST_STEP } from '../map/tutorial-step';
import { type Board, box, wrapped } from './board';

/**
 * Darkens the canvas and puts the current step's card over it, with dots, a heading, wrapped lines
 * and a button. The text is wrapped first, since the card's height and place depend on the number
 * of lines. The area over the whole canvas has no action and is laid down before the card's own,
 * so only the card and its button lead on.
 */
const CARD = { widest: 380, share: 0.4, line: 20, heading: 26, dots: 18 };

export function drawTutorialCard(board: Board, map: MapState): void {
  const { pen, unit: u, width, height, edges } = board;
  const step = map.tutorialStep;
  pen.fillStyle = 'rgba(10,36,50,0.45)';
  pen.fillRect(0, 0, width, height);
  board.area(box(0, 0, width, height));

  const isWide = width > height;
  const cardWidth = Math.min(CARD.widest * u, isWide ? width * CARD.share : width - 28 * u);
  const [heading = '', ...body] = tutorialLines(step);
  // Measured at the size that the lines are drawn in below; change one without the other and lines
  // overflow or break too early. Two lines make a card of 40 + 26 + 40 + 62 = 168 units.
  const lines = body.flatMap((line) => wrapped(labelFont(14 * u, 800), line, cardWidth - 32 * u));
  const cardHeight = (40 + CARD.heading + lines.length * CARD.line + 62) * u;
  const x = isWide ? width - cardWidth - 14 * u : (width - cardWidth) / 2;
  // Centred, but never closer than 64 units to the top edge.
  const y = Math.max(edges.top + 64 * u, (height - cardHeight) / 2);
  const middle = x + cardWidth / 2;
  // Carries the step that was drawn, not whichever the map holds when the tap comes.
  const next = () => advanceTutorial(map, step);
  board.panel(box(x, y, cardWidth, cardHeight));
  board.area(box(x, y, cardWidth, cardHeight), next);
  for (let dot = 0; dot < LAST_STEP; dot++) {
    pen.fillStyle = dot < step ? '#ffce4d' : 'rgba(255,255,255,0.25)';
    pen.beginPath();
    // Spreads the dots evenly about the middle: three would sit at -18, 0 and 18 units.
    pen.arc(middle + (dot - (LAST_STEP - 1) / 2) * CARD.dots * u, y + 16 * u, 4.5 * u, 0, 2 * Math.PI);
    pen.fill();
  }
  board.title(heading, { x: middle, y: y + 42 * u }, 17, 'center', cardWidth - 24 * u);
  for (const [index, line] of lines.entries()) {
    const at = { x: middle, y: y + (40 + CARD.heading + (index + 0.3) * CARD.line) * u };
    board.text(line, at, { size: 14, align: 'center' });
  }
  const label = step === LAST_STEP ? t('sanctuary.tut.done') : t('sanctuary.tut.next');
  board.button(box(middle - 85 * u, y + cardHeight - 54 * u, 170 * u, 42 * u), label, 'next', next);
}
