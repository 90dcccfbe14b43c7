// The seats of a party's match as they fill, with `readyScreen` switched off: how many of how many are there.
import { chosenFighter } from '../../../../base/save/duel-roster';
import { go, type Screen } from '../../../../base/ui/navigation';
import { t } from '../../../../game/core/texts';
import { fighterCount } from '../../../../game/meta/party/modes';
import { olderWaitHTML } from '../../ready/older';
import type { FillingView } from './filling-screen';

export const olderFillingScreen: Screen<FillingView> = {
  render({ arg: { mode, filled } }) {
    const size = fighterCount(mode);
    const isFull = filled >= size;
    return olderWaitHTML({
      title: t(`mm.dmm.${mode}.title`),
      note: t(`mm.dmm.${mode}.tag`),
      count: filled,
      size,
      countNote: t(isFull ? 'mm.dmm.full' : 'mm.dmm.sub'),
      own: chosenFighter(),
      status: t(isFull ? 'mm.status.found' : 'mm.status.challengers'),
      onCancel: () => go('home'),
    });
  },
};
