// The player's trainer online, and their friends. Import this only from code that loads on demand.
export { claimName, ensureFriendCode, nameStatus } from './account';
export { canWatch, playContext } from './play-context';
export { setBattleActivity, setWatcherCount } from './presence';
export { type Lookup, lookUpCode, lookUpName, profileOf } from './profiles';
export {
  noteRecentPlayers,
  playersOfLastMatch,
  recentList,
} from './recent';
export * from './requests';
export { blockUser, removeFriend, reportName, unblockUser } from './safety';
export { declineWaitDays, sentList, socialCapOk } from './sent';
export { ensureAccount, forgetAccount, needAccount, startSocial, stopSocial } from './session';
export * from './state';
