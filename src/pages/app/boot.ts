// From the stored save to the first screen, as a list of named steps. A step that fails is reported under its
// name, and the rest still run.

import { MVFunnel } from '../../base/backend/funnel';
import { afterPageLoad } from '../../base/platform/idle-time';
import { sessionStore } from '../../base/platform/storage';
import { leadCreature, S, scheduleNotifs, updateSave } from '../../base/save';
import { preloadOwnedCreatureArt } from '../../base/ui/art/creature-pictures';
import { MVTransition } from '../../base/ui/feel';
import { CURRENCY_LABEL } from '../../base/ui/markup';
import { action, hasView, nav, render, showOnlineFrame } from '../../base/ui/navigation';
import { toast } from '../../base/ui/overlays';
import { keys } from '../../game/core/keys';
import { isOwnKey } from '../../game/core/own';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { mvStartInviteWatch, watchInvites } from './invites';
import { createMusic, startMusic } from './music';
import { mvRollRankedSeason, payRankedDues } from './ranked-dues';
import { ROOM_STARTS } from './rooms';
import { normaliseSave, openSavedGame, tellOfSaveTrouble } from './saved-game';

const RELOAD_VEIL_MS = 700;
const GIFT_TOAST_DELAY_MS = 1200;

const STEPS: Record<string, () => unknown> = {
  'boot.reloadVeil': veilIdleReload,
  ...ROOM_STARTS,
  'boot.music': createMusic,
  'boot.globals': () => Object.assign(window, { updateSave, mvRollRankedSeason, mvStartInviteWatch }),
  'boot.ownArt': preloadOwnedCreatureArt,
  'funnel.init': () => MVFunnel.init(S),
  'boot.normalise': normaliseSave,
  'boot.rankedDues': payRankedDues,
  'boot.passSeason': () => MV.syncPassSeason?.(),
  'boot.dailyChest': settleDailyChest,
  'boot.deepLink': followDeepLink,
  'boot.trainerTap': () => MV.openProfile && MV.HomeShell?.setTrainerTap(() => action('profile')),
  'boot.render': render,
  'invite.watch': watchInvites,
  'boot.friendBanner': () => MV.friendOnlineBanner?.start(),
  'cloud.start': () => MV.cloudSave?.start(),
  'boot.playMusic': startMusic,
  'boot.tutorial': () => MV.maybeTutorial?.(),
  'season.roll': mvRollRankedSeason,
  'boot.prompts': () => MV.prompts?.boot(),
  'ftue.boot': () => MV.MVFtue2?.boot(),
  'boot.featureIntros': () => MV.featureIntros?.boot(),
  'boot.notices': showNotices,
  'boot.reconnect': handOverToLobby,
  'boot.reminders': scheduleNotifs,
};

export async function boot(): Promise<void> {
  const origin = await openSavedGame();
  for (const [name, step] of Object.entries(STEPS)) attempt(name, step);
  tellOfSaveTrouble(origin);
}

/** The match application leaves this mark before it reloads a page that stood idle. */
function veilIdleReload(): void {
  if (sessionStore.get(keys.session.idleReloadLoading) !== '1') return;
  sessionStore.remove(keys.session.idleReloadLoading);
  const veil = MVTransition.overlay({
    id: 'bootLoadingScreen',
    kicker: t('boot.reload.kicker'),
    title: t('boot.reload.title'),
  });
  afterPageLoad(() => setTimeout(() => veil.close(), RELOAD_VEIL_MS));
}

function settleDailyChest(): void {
  if (MV.settleDailyChest?.()) setTimeout(() => toast(t('boot.daily.collected')), GIFT_TOAST_DELAY_MS);
}

/** "#missions" or "#shop:gems". A fragment that names no screen is left alone. */
function followDeepLink(): void {
  const [view, argument] = location.hash.slice(1).split(':');
  if (!hasView(view)) return;
  nav.view = view;
  if (view === 'shop' && isOwnKey(CURRENCY_LABEL, argument)) nav.viewArg = { currency: argument };
  history.replaceState(null, '', location.pathname + location.search);
}

/** One after the other: each notice that shows runs the next when it is closed. */
function showNotices(): void {
  const showDailyLogin = () => MV.maybeDailyLoginScreen?.();
  const showGemsNote = () => MV.gemsNote?.maybeShow(showDailyLogin) || showDailyLogin();
  if (!MV.renameNote?.maybeShow(showGemsNote)) showGemsNote();
}

/** The lobby shows beneath any welcome. A guest who dropped out of a match is taken back into it instead. */
function handOverToLobby(): void {
  if (nav.view !== 'home' || !leadCreature()) return;
  showOnlineFrame();
  MV.DuelApp?.attemptGuestReconnect?.();
}
