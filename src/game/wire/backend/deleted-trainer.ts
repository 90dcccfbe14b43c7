// What stays on the boards of a trainer who is gone.

export const DELETED_NAME = { name: 'Deleted Trainer', nameLower: 'deleted trainer' };

export function blankBoardEntry(uid: string) {
  return { uid, ...DELETED_NAME, rp: 0, wins: 0, losses: 0, winStreak: 0 };
}
