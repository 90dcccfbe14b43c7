// Every kind of document and where it lies. A `*` stands for an id.

export const PATHS = {
  chatConfig: 'config/chat',
  seasonConfig: 'config/season',
  render3dConfig: 'config/render3d',

  user: 'users/*',
  privateProfile: 'users/*/private/profile',
  noticePreferences: 'users/*/private/notifs',
  cloudSave: 'users/*/private/save_main',
  cloudSaveBackup: 'users/*/private/save_main_bak',
  device: 'users/*/devices/*',
  username: 'usernames/*',
  friendCode: 'friendCodes/*',
  gameServiceLink: 'gcLinks/*',

  blocked: 'users/*/blocked/*',
  declined: 'users/*/declined/*',
  request: 'users/*/requests/*',
  friend: 'users/*/friends/*',
  invite: 'users/*/invites/*',
  inviteReply: 'users/*/inviteReplies/*',
  ping: 'users/*/pings/*',
  matchMates: 'matchMates/*',

  room: 'mvDuelRooms/*',
  dropResult: 'mvDuelRooms/*/results/*',
  rejoin: 'mvDuelRooms/*/rejoins/*',
  spectator: 'mvDuelRooms/*/spectators/*',
  hostSignal: 'mvDuelSignals/*/h/*',
  guestSignal: 'mvDuelSignals/*/g/*',
  rematch: 'mvRematch/*',
  matchLeavers: 'mvMatchLeavers/*',
  matchChat: 'mvMatchChat/*',
  chatMessage: 'chatRooms/*/inbox/*/chatMsgs/*',

  rankedQueue: 'mvRankedQueue/*',
  rankedMatch: 'mvRankedMatches/*',
  rankedHistory: 'users/*/rankedHistory/*',
  leaderboardEntry: 'leaderboardSeasonal/*/entries/*',
  hauntedSpeed: 'hauntedSpeed/*',
  hauntedDone: 'hauntedDone/*',

  funnel: 'funnel/*',
  usageDay: 'usage/*/usageDays/*',
  playTime: 'playTime/*',
  playTimeDay: 'playTime/*/days/*',
  deviceInfo: 'deviceInfo/*',
  report: 'reports/*',
  clientError: 'mvClientErrors/*',
} as const;

export type Kind = keyof typeof PATHS;

/** One string for each `*` of a path. */
export type IdsOf<Path> = Path extends `${string}*${infer Rest}` ? [string, ...IdsOf<Rest>] : [];

export interface DocumentRef<Of extends string = Kind> {
  kind: Of;
  ids: readonly string[];
}

/** Names one document: `doc('friend', uid, friendUid)` is `users/<uid>/friends/<friendUid>`. */
export function doc<Of extends Kind>(kind: Of, ...ids: IdsOf<(typeof PATHS)[Of]>): DocumentRef<Of> {
  return { kind, ids };
}

/** No slash, so that an id cannot lead elsewhere, and nothing that a log or a database would choke on. */
export const ID_FORM = /^[^/\p{Cc}\p{Cs}]{1,128}$/u;
