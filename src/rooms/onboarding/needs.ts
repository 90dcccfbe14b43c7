// What onboarding asks of the save, the flags and other rooms.
import { catchUpWithOtherTabs, S, type SaveRecord, updateSave } from '../../base/save';
import { sanctuaryIsHome } from '../../base/ui/frame/locks';
import { byId } from '../../base/ui/page';
import { funFlags } from '../../game/core/flags';
import { MV } from '../../game/core/registry';
import { lockedKeys, type UnlockKey } from '../../game/meta/onboarding/unlocks';

/** One saved step. Unlike a `commit` it stands when storage refuses: a full store must not keep a player from starting. */
export function advance<Result>(step: (save: SaveRecord) => Result): Result | undefined {
  let result: Result | undefined;
  catchUpWithOtherTabs();
  updateSave((save) => {
    result = step(save);
  });
  return result;
}

/** Fewer words and fewer screens. */
export function isLean(): boolean {
  return funFlags.on('onbLean');
}

/** The pointer leads then, and the cards that would say the same stay away. */
export function promptsTakeTurns(): boolean {
  return funFlags.on('promptQueue');
}

export function locked(): UnlockKey[] {
  return lockedKeys(S, sanctuaryIsHome());
}

/** From a match's intro until its results are left. */
export function matchScreenIsUp(): boolean {
  return byId('game')?.hidden === false;
}

export function fightFillsScreen(): boolean {
  return MV.match3d?.covers() ?? false;
}
