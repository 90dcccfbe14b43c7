// One place in a facility: the creature that has it, or the way to fill it.
import { displayName, S } from '../../../base/save';
import { artImageFor, artStageFor } from '../../../base/ui/art/creature-pictures';
import { fmtPercent, t } from '../../../game/core/texts';
import { creatureOf } from '../../../game/meta/collection/roster';
import { producing } from '../../../game/meta/sanctuary/catalogue';
import { islandOf } from '../../../game/meta/sanctuary/islands';
import { elementMult } from '../../../game/meta/sanctuary/rates';
import type { Rect } from '../../../game/meta/sanctuary/shapes';
import { speciesOf } from '../../../game/rules/combat';
import { isLoaded } from '../../../stage/fx2d/canvas';
import { workerOutput } from '../common/outputs';
import { openAssignList } from '../facility/assign';
import { openWorkerCard } from '../facility/worker-card';
import type { DrawnSheet } from './drawn-sheet';

/**
 * Draws one place as either a free plate with a plus sign or a creature with its picture, name,
 * level and output. `producing` decides whether a free place can be filled: if not, it is greyed
 * and takes no tap. Text is placed by shares of the card's height, so it moves along when the
 * sheet makes its cards lower.
 */
const RARITY_COLOURS = { common: '#a9c0c4', rare: '#36b0ff', epic: '#d05cf0', legend: '#ffb52a' };
const FREE = { open: '#86efac', closed: '#7d9aa3' };

export function drawWorkerCard(
  { board, facility, now }: DrawnSheet,
  uid: string | undefined,
  room: Rect,
): void {
  const { pen, unit: u } = board;
  const { x0, y0, x1, y1 } = room;
  const x = (x0 + x1) / 2;
  // A share of 0 is the top edge and 1 the bottom: in a card 92 high, 0.75 lies 69 below the top.
  const at = (share: number) => ({ x, y: y0 + share * (y1 - y0) });
  // A uid without a creature in the save is drawn like a place that nobody has.
  const creature = uid === undefined ? undefined : creatureOf(S, uid);
  if (!creature) {
    const isOpen = producing(facility, now);
    board.plate(room, 'rgba(15,52,68,0.8)', 10, isOpen ? FREE.open : FREE.closed);
    board.title('+', at(0.38), 26, 'center');
    const label = isOpen ? t('sanctuary.card.assign') : t('sanctuary.card.after-build');
    board.text(label, at(0.76), { size: 12, align: 'center', room: x1 - x0 - 8 * u });
    if (isOpen) board.area(room, () => openAssignList(facility.id));
    return;
  }
  const { rarity, type } = speciesOf(creature);
  board.plate(room, 'rgba(15,52,68,0.9)', 10, RARITY_COLOURS[rarity]);
  const side = 0.5 * (y1 - y0);
  const picture = artImageFor(creature.sp, artStageFor(creature));
  // A picture still loading is left out of this drawing; the rest of the card does not wait for
  // it.
  if (isLoaded(picture)) pen.drawImage(picture, x - side / 2, y0 + 2 * u, side, side);
  const fits = { size: 11, align: 'center', room: x1 - x0 - 8 * u } as const;
  board.text(displayName(creature), at(0.6), fits);
  board.text(t('prism.forge.lv', { n: creature.lvl }), at(0.75), { ...fits, colour: RARITY_COLOURS[rarity] });
  board.text(workerOutput(facility, creature, now).text, at(0.9), { ...fits, colour: '#a7f3a0' });
  board.picture(`assets/icons/types/${type}.webp`, {
    x0: x0 + 4 * u,
    y0: y0 + 4 * u,
    x1: x0 + 20 * u,
    y1: y0 + 20 * u,
  });
  // The 25 in the label is written out here and not taken from `elementMult`, so the two have to
  // be kept in step.
  if (elementMult(creature, islandOf(facility)) > 1)
    board.text(
      `+${fmtPercent(25)}`,
      { x: x1 - 5 * u, y: y0 + 12 * u },
      { size: 11, align: 'right', colour: '#86efac' },
    );
  // The whole card is one target, and it passes the facility along with the creature.
  board.area(room, () => openWorkerCard(creature.uid, facility.id));
}
