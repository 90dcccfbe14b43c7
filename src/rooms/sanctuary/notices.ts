// What calls the player to the sanctuary. Read for every drawing of the tabs, so it changes nothing.
import { S } from '../../base/save';
import { isHiddenType } from '../../game/meta/sanctuary/catalogue';
import { storageFillHours } from '../../game/meta/sanctuary/production';
import { storageHours } from '../../game/meta/sanctuary/rates';
import { facilitiesOf } from '../../game/meta/sanctuary/records';

const NEARLY_FULL = 0.8;

/** Facilities built or raised that the player has not seen yet, also those whose time has only just run out. */
export function finishedUnseen(now: number): { isUpgrade: boolean }[] {
  const due = facilitiesOf(S).filter(
    ({ type, constructEnd }) => constructEnd !== null && constructEnd <= now && !isHiddenType(type),
  );
  return [
    ...(S.sanctuary?.unseenUpgrades ?? []).map(({ upgrade }) => ({ isUpgrade: upgrade })),
    ...due.map(({ upgrading }) => ({ isUpgrade: Boolean(upgrading) })),
  ];
}

export function storeIsNearlyFull(now: number): boolean {
  return storageFillHours(S, now) >= NEARLY_FULL * storageHours(S);
}
