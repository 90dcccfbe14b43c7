// Every key that the game keeps on the device, named once. The spellings are mixed because they are
// stored: changing one loses what players have under it.
import { register } from './registry';

/**
 * An entry added here also appears in `allLocal()`, but in `account()` only if `ACCOUNT_KEYS`
 * names it too. The names are spread into `keys`, so none may be called `session`, `prefixes`,
 * `idb` or like one of its functions: the later property would replace it.
 */
const LOCAL = {
  // Save and profiles
  save: 'morvalo-save-v1',
  saveCorrupt: 'morvalo-save-v1-corrupt',
  saveRescued: 'morvalo-save-v1-rescued',
  saveTurn: 'morvalo-save-v1-turn',
  saveCopySlow: 'morvalo-save-v1-copy-slow',
  activeProfile: 'morvalo-active-profile',
  pendingProfileName: 'morvalo-pending-profile-name',
  profilesRetired: 'mv-profiles-retired',
  // Cloud save and sign-in
  cloudMeta: 'mv-cloudsave-meta-v1',
  cloudDevice: 'mv-cloudsave-device',
  cloudLinked: 'mv-cloudsave-linked',
  authOwner: 'mv-auth-owner',
  authToken: 'mv-auth-token',
  signingOut: 'mv-auth-signing-out',
  formerAuthTokens: 'mv-auth-former',
  // Prompts, notifications, reminders
  promptsSpent: 'mv.prompts.spent',
  pwaTip: 'mv_pwatip_v1',
  chatRulesOk: 'mvChatRulesOk',
  pushAsked: 'mvPushAsked',
  notifPrefs: 'mvNotifPrefs',
  comebackAsked: 'mvComebackAsked',
  comebackFirstDay: 'mvComebackFirstDay',
  remindersOff: 'mvRemindersOff',
  // Update check
  updAt: 'mv.upd.at',
  updLatest: 'mv.upd.latest',
  updDismissed: 'mv.upd.dismissed',
  // Usage analytics and time
  onboarding: 'mv_onb_v1',
  funnel: 'mv_funnel_v1',
  usagePending: 'mv_usage_pending_v1',
  playtimePending: 'mv_playtime_pending_v2',
  trustedMaxMs: 'mv-trusted-max-ms',
  // Social
  gcFriends: 'mvGcFriends',
  recentPlayers: 'mvRecentPlayers',
  sentRequests: 'mvSentRequests',
  declinedBy: 'mvDeclinedBy',
  pingAt: 'mvPingAt',
  pingHeardAt: 'mvPingHeardAt',
  socialCaps: 'mvSocialCaps',
  inviteMute: 'mv_inviteMute',
  // Matches and lobby
  guestMatchSession: 'mvGuestMatchSession',
  duelCreature: 'mvDuelCreature',
  lastHeist: 'mv-last-heist',
  rankedTicket: 'mv-ranked-ticket',
  playerCards: 'mvPlayerCards',
  typeAdvHint: 'mvTypeAdvHint',
  // Flags and performance
  funFlags: 'mvFunFlags',
  highFps: 'mvHighFps',
  // Audio
  volMusic: 'mv.vol.music',
  volSfx: 'mv.vol.sfx',
  musicVolumeLegacy: 'mvMusicVolume',
  musicDev: 'mvMusicDev',
  audioMix: 'mv.audio.mix',
  s2MusicSeen: 'mvS2MusicSeen',
  // Accessibility, language, controls, feel
  a11yColorblind: 'mv.a11y.colorblind',
  a11yText: 'mv.a11y.text',
  lang: 'mv.lang',
  dblTapDash: 'mv.ctl.dblTapDash',
  feelTuning: 'mvFeelTuning',
  // Asset packs
  packBase: 'mvPackBase',
  packNet: 'mv.packNet',
  // Season two
  s2Splash: 'mvS2Splash',
  season2Preview: 'mvSeason2Preview',
  seasonCfg: 'mvSeasonCfg',
  s2Date: 'mvS2Date',
  // Graphics and the 3D gate
  gfxMode: 'mv.gfx.mode',
  gfxAutoLow: 'mv.gfx.autoLow',
  r3dCfg: 'mvRender3dCfg',
  r3dBucket: 'mv.r3d.bucket',
  r3dFaults: 'mv.r3d.faults',
  r3dLive: 'mv.r3d.live',
  r3dStats: 'mv.r3d.stats',
  r3dPref: 'mv.r3d.pref',
  r3dDef: 'mv.r3d.def',
  r3dAlive: 'mv.r3d.alive',
  r3dDeaths: 'mv.r3d.deaths',
  r3dLog: 'mv.r3d.log',
  autoTier3d: 'mv3d.autotier',
  pilotStamp: 'mv.pilot.stamp',
  mesh3dList: 'mv.mesh3d.list',
  play3d: 'mv.play3d',
  // 3D match diagnostics
  n3Log: 'mvN3Log',
  n3Diag: 'mvN3Diag',
  n3Alive: 'mvN3Alive',
  // 3D page settings
  p3dQuality: 'mv3d.quality',
  p3dSettings: 'mv3d.settings',
  p3dHints: 'mv3d.hints',
  p3dQa: 'mv3d.qa',
  p3dMatchLive: 'mv3d.matchLive',
  // Debugging
  debugNav: 'mvDebugNav',
  debugDump: 'mvDebugDump',
  debugPoint: 'mvDebugPoint',
  debugIntro: 'mvDebugIntro',
  debugIntroHold: 'mvDebugIntroHold',
  hhDebug: 'hhdebug',
  // Left on devices by earlier versions
  unfinishedMatches: 'mvUnfinishedMatches',
  reviewState: 'mv-review-v1',
  gcMirror: 'mv-gc-mirror-v1',
  funMetrics: 'mv-fun-metrics-v1',
  superHintDone: 'mvSuperHintDone',
  r3dWarned: 'mv.r3d.warned',
  fps: 'mv.fps',
  reliefSeen: 'mv.reliefSeen',
  autoDetail: 'mv.autoDetail',
  p3dPick: 'mv3d.pick',
  lod50: 'mv.lod50',
  devSnapshot: 'mv-dev-snapshot-v1',
  strayCleanup: 'setItem',
} as const;

/**
 * Reached as `keys.session`, and part of neither `allLocal()` nor `account()`.
 */
const SESSION = {
  idleReloadLoading: 'mv_idleReloadLoading',
  cloudReloads: 'mv-cloudsave-reloads',
  launchLinkDone: 'mvLaunchLinkDone',
  p3dSrc: 'mv.p3d.src',
  e3dSrc: 'mv.e3d.src',
  egg3dSrc: 'mv.egg3d.src',
  reviewSession: 'mv-review-session',
  partyLeft: 'mv-party-left',
} as const;

/**
 * Beginnings of keys whose rest is added at run time, so `allLocal()` cannot list the finished
 * keys. The separator belongs to the prefix: "morvalo-save-v1__" does not match
 * "morvalo-save-v1-corrupt". "mvChat" has none and is also how `chatRulesOk` begins, so a search
 * by that prefix finds more than the chat lists.
 */
const PREFIXES = {
  save: 'morvalo-save-v1__',
  archivedTrainer: 'morvalo-archived-trainer__',
  cloudBackup: 'mv-cloudsave-backup:',
  authSlot: 'mv-auth-slot:',
  chat: 'mvChat',
  perk: 'mvPerk_',
  tabLock: 'mv-tab-lock:',
} as const;

/**
 * Gives "mvChatFav", "mvChatRecent" and "mvChatMute". They are not in `LOCAL`, which is why
 * `account()` and `chatLists()` have to bring them in.
 */
const CHAT_LISTS = ['Fav', 'Recent', 'Mute'].map((list) => PREFIXES.chat + list);

/**
 * Saves, `cloudDevice` and the sign-in keys are not in this list, so code that clears by it leaves
 * them where they are. A new key that holds something of one account has to be added by hand.
 */
const ACCOUNT_KEYS = [
  LOCAL.cloudMeta,
  LOCAL.cloudLinked,
  LOCAL.recentPlayers,
  LOCAL.sentRequests,
  LOCAL.declinedBy,
  LOCAL.pingAt,
  LOCAL.pingHeardAt,
  LOCAL.socialCaps,
  LOCAL.gcFriends,
  LOCAL.guestMatchSession,
  LOCAL.unfinishedMatches,
  LOCAL.playtimePending,
  LOCAL.duelCreature,
  LOCAL.inviteMute,
  ...CHAT_LISTS,
];

/**
 * The freeze reaches only the top level. The groups inside are kept from change by their `as
 * const` types alone, and the lists by being handed out as copies.
 */
export const keys = Object.freeze({
  ...LOCAL,
  session: SESSION,
  prefixes: PREFIXES,
  idb: { packs: 'mv-packs', save: 'mv-save' } as const,
  // A missing, null or empty id gives the plain "morvalo-save-v1", and "p2" gives
  // "morvalo-save-v1__p2".
  saveFor: (profileId?: string | null): string => (profileId ? PREFIXES.save + profileId : LOCAL.save),
  /** What belongs to the signed-in account and leaves the device with it. */
  account: (): string[] => [...ACCOUNT_KEYS],
  // A new array for each call, so a caller may sort or empty it without changing the list for
  // others.
  chatLists: (): string[] => [...CHAT_LISTS],
  // The stored spellings, not the property names. Session keys, database names, chat lists and
  // whatever is built from a prefix are missing from it.
  allLocal: (): string[] => Object.values(LOCAL),
});

/**
 * Adds this module to the registry's own type. It exists for the type checker only; the call below
 * does the work at run time.
 */
declare module './registry' {
  interface Modules {
    keys: typeof keys;
  }
}
// Runs on import, so the registry is handed `keys` only once something has loaded this module.
register('keys', keys);
