// What runs behind the lobby: the trainer goes online, friends' news are told, the save is mirrored.
import { whenBackendConnects } from '../../base/backend';
import { noteSigningOut, signingOut } from '../../base/backend/signing-out';
import { localStore } from '../../base/platform/storage';
import { withTimeout } from '../../base/platform/with-timeout';
import { S } from '../../base/save';
import {
  claimName,
  ensureAccount,
  onSocialChange,
  playersOfLastMatch,
  social,
  startSocial,
} from '../../base/social';
import { trainerIssueText } from '../../base/social/name-prompt';
import { menusAreShown, render } from '../../base/ui/navigation';
import type { Offers } from '../../base/ui/slots';
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { report } from '../../game/core/report';
import { followLinks } from './friends/links';
import { joinMatches } from './match/hooks';
import { tellNews } from './notices/news';
import { followPush } from './notices/push';
import { offerPlanToShell } from './notices/reminders';

export { nameStatus } from '../../base/social';
export { signInWith } from './account/sign-in';
export { friendsCount, friendsPill, friendsStrip, requestNotices } from './lobby-offers';
export { askForPush } from './notices/push';

const REDRAW_AFTER_MS = 40;
const CLAIM_LIMIT_MS = 8000;
const DELETION_LIMIT_MS = 60_000;

let isRedrawDue = false;

onSocialChange(redrawSoon);
tellNews();
joinMatches();

export async function startInBackground(): Promise<void> {
  followLinks();
  followPush();
  offerPlanToShell();
  if (hasOldProfiles()) void import('./account/retire').then(({ retireProfiles }) => retireProfiles());
  const backend = await whenBackendConnects();
  const { uid } = backend;
  backend.onStatus(redrawSoon);
  if (signingOut()?.print) await goOnSigningOut(uid);
  // The page before may have ended before the server heard of it. The player then still has the account.
  const callOffDeletion = () => backend.uid === uid && signingOut()?.isDeletion && noteSigningOut();
  if (signingOut()?.isDeletion) setTimeout(callOffDeletion, DELETION_LIMIT_MS);
  backend.onStatus(() => signingOut()?.print && backend.uid !== uid && void goOnSigningOut(backend.uid));
  redrawSoon();
  if (backend.linked.length && funFlags.on('cloudSave')) {
    const { startCloudSave } = await import('./cloud/runner');
    // A save that is about to be replaced must not lend its name and record to the account's profile.
    await startCloudSave(backend);
  }
  if (S.welcomeDone) await ensureAccount({ silent: true });
}

/** The tab that has signed out, or deleted the account, ended before it heard so. */
async function goOnSigningOut(uidNow: string): Promise<void> {
  const { finishSignOut } = await import('./account/leave');
  if (menusAreShown() && finishSignOut(signingOut(), uidNow)) location.reload();
}

/** For a new player who has just chosen a name. */
export function startAsNamed(): void {
  whenBackendConnects()
    .then(() => claimName(S.name))
    .then(startSocial)
    .catch((error) => report('social.start', error));
}

export const claimForEditor: Offers['nameClaim'] = async (name) => {
  try {
    const verdict = await withTimeout(claimName(name), CLAIM_LIMIT_MS, 'claimName');
    await startSocial();
    return verdict.status === 'invalid'
      ? { status: 'invalid', text: trainerIssueText(verdict.reason) }
      : verdict;
  } catch {
    return { status: 'unknown' };
  }
};

export function metThisMatch(): boolean {
  return funFlags.on('friendsHub') && social.account !== null && playersOfLastMatch().length > 0;
}

/** A hundred friends' profiles arrive within a moment. */
function redrawSoon(): void {
  if (isRedrawDue) return;
  isRedrawDue = true;
  setTimeout(() => {
    isRedrawDue = false;
    render();
  }, REDRAW_AFTER_MS);
}

function hasOldProfiles(): boolean {
  return (
    !localStore.get(keys.profilesRetired) &&
    localStore.keys().some((key) => key.startsWith(keys.prefixes.save))
  );
}
