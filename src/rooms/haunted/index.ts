// The haunted house's face. On most days of the year it loads nothing.
import { S } from '../../base/save';
import type { Room } from '../../base/ui/navigation';
import { houseIsOpen } from './opening';

export const hauntedRoom: Room = {
  afterFirstScreen: {
    'haunted.doors': async () => {
      if (houseIsOpen()) (await import('./doors')).openDoors();
      else if (S.haunted?.bank?.left || S.haunted?.run?.flags.free_ashpanther)
        (await import('./escape/leftovers')).payLeftovers();
    },
  },
};
