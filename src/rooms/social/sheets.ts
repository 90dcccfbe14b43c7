// All that other rooms can open.
export { accountTabHTML } from './account/tab';
export { openMatchPlayers } from './friends/match-players';
export { ownCodeChipHTML, share, showQR } from './friends/own-code';
export { scan } from './friends/scan';
export { watchFriend } from './match/watch';
export { offerReminders } from './notices/reminders';
export { openPushSettings } from './notices/settings';
export { openProfile } from './profile/sheet';
