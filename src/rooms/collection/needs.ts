// What the collection asks of other rooms.
import type { CreatureRecord, Currency } from '../../base/save';
import { followLink, hasView } from '../../base/ui/navigation';
import { funFlags } from '../../game/core/flags';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';

export const home = {
  openMissingCreatures: (): void => MV.home?.openMissingCreatures(),
  selectLead: (uid: string): void => MV.home?.selectLeadFromProfile(uid),
};

export const world = {
  exists: (): boolean => hasView('world'),
  open: (): void => void followLink('world'),
};

export const guide = {
  onTrain(creature: CreatureRecord, levelBefore: number): void {
    attempt('ftue.onTrain', () => MV.MVFtue2?.onTrain(creature, levelBefore));
  },
  /** While it teaches training, a press trains once. */
  teachesTraining: (): boolean => MV.MVFtue2?.teachesTraining() ?? false,
  locksFeatures: (): boolean => (MV.MVFtue2?.lockedKeys().length ?? 0) > 0,
};

/** The nursery and the forge are then reached from the sanctuary, and are no tabs. */
export function livesInSanctuary(): boolean {
  return funFlags.on('sanctuaryHome') && hasView('sanctuary');
}

export function openSanctuary(): void {
  followLink('sanctuary');
}

export function showShortfall(currency: Currency, price: number): void {
  MV.progression?.showShortfall(currency, price);
}

export function startPractice(uid: string, options?: { crates?: boolean; preArmSuper?: boolean }): void {
  MV.DuelApp?.startPracticeZone(uid, options);
}
