// What the collection asks of other rooms.
import { type Currency, S } from '../../base/save';
import { sanctuaryIsHome } from '../../base/ui/frame/locks';
import { followLink, go, hasView, type PlainView } from '../../base/ui/navigation';
import { MV } from '../../game/core/registry';
import { isLedTo, STAGE } from '../../game/meta/onboarding/record';
import { lockedKeys } from '../../game/meta/onboarding/unlocks';

/**
 * Each arrow looks MV up when it is called, so the other room need only be registered before the
 * press, not before this module loads.
 */
export const home = {
  openMissingCreatures: (): void => MV.home.openMissingCreatures(),
  selectLead: (uid: string): void => MV.home.selectLeadFromProfile(uid),
};

export const world = {
  exists: (): boolean => hasView('world'),
  open: (): void => void followLink('world'),
};

export const guide = {
  /** While it teaches training, a press trains once. */
  teachesTraining: (): boolean => isLedTo(S, STAGE.training),
  // Worked out anew on each call, so a feature that has just unlocked no longer counts.
  locksFeatures: (): boolean => lockedKeys(S, sanctuaryIsHome()).length > 0,
};

/** Out of the nursery or the forge. */
export function goBackTo(origin: PlainView | undefined, usual: PlainView): void {
  // An origin wins outright. Without one, and with the sanctuary as home, followLink is tried
  // first and may already move the player inside the test; go(usual) runs only when it returns
  // something falsy.
  if (origin || !sanctuaryIsHome() || !followLink('sanctuary')) go(origin ?? usual);
}

export function showShortfall(currency: Currency, price: number): void {
  MV.progression.showShortfall(currency, price);
}

export function startPractice(uid: string, options?: { crates?: boolean; preArmSuper?: boolean }): void {
  MV.DuelApp.startPracticeZone(uid, options);
}
