/*
 * Names the states of the home screens that a tour can visit, each with a function that opens it
 * and, where needed, selectors to tap afterwards.
 */
import { go } from '../../base/ui/navigation';
import { offer } from '../../base/ui/slots';
import type { Tour } from '../../base/ui/testing/tour';
import { t } from '../../game/core/texts';
import { openFighterPicker, openMissingCreatures, openModePicker, openMutationEventIntro } from './on-demand';

export const TOUR: Tour = {
  'battle-menu': { open: () => go('battle') },
  'mode-picker': { open: openModePicker },
  'mode-picker-all': { open: openPickerWithPillars },
  'mode-picker-stakes': { open: openModePicker, taps: ['[data-mode="__showdown"]'] },
  'fighter-picker': { open: openFighterPicker },
  'missing-creatures': { open: openMissingCreatures },
  'mutation-page': {
    // The entry callback does nothing, so the tour can show the page without starting the event.
    open: () => openMutationEventIntro({ name: t('events.def.name.mutationshow'), enter() {} }),
    taps: ['.mut-grid > button'],
  },
};

function openPickerWithPillars(): void {
  for (const door of ['rankedDoor', 'friendlyDoor'] as const) offer(door, () => ({ open() {} }));
  openModePicker();
}
