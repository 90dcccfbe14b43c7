// A pedestal that shows a still: what stands there until the live viewer is up, and wherever there can be none.
import { funFlags } from '../../../game/core/flags';
import { gateOk } from '../stills/addresses';
import { restorePaintedArt, swapInStill } from '../stills/hand-over';
import { leaveList, type Stand, type StillPedestal, stillPedestals } from './stands';

export function stillMode(): boolean {
  return gateOk() && funFlags.on('creature3d') && funFlags.on('still3d');
}

export function standStill(stand: Stand): StillPedestal {
  const { img, sp, stage } = stand;
  const pedestal: StillPedestal = {
    ...stand,
    still: true,
    done: false,
    detach() {
      pedestal.done = true;
      leaveList(stillPedestals, pedestal);
      if (!stillMode()) restorePaintedArt(img);
    },
  };
  stillPedestals.push(pedestal);
  swapInStill(img, sp, stage, { ended: () => pedestal.done || !img.isConnected, surface: 'pedestal' });
  return pedestal;
}
