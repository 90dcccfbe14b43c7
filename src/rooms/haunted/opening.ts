// The house is open while the game wears its autumn look, until November begins on the player's own calendar.
import { mvNow } from '../../base/platform/clock';
import { askSeasonTwo } from '../../base/platform/season-two';
import { rootHasClass } from '../../base/ui/page';
import { funFlags } from '../../game/core/flags';

const HALLOWEEN = { month: 9, day: 31 };

export function houseIsOpen(): boolean {
  const isBeforeNovember = new Date(mvNow()).getMonth() <= HALLOWEEN.month;
  return (
    isBeforeNovember && rootHasClass('mv-fall') && funFlags.on('hauntedHouse') && !askSeasonTwo('xmasUiOn')
  );
}

export function isLastDay(): boolean {
  const today = new Date(mvNow());
  return today.getMonth() === HALLOWEEN.month && today.getDate() === HALLOWEEN.day;
}
