// Starting and stopping. All that runs for the trainer lives on one lifetime, so stopping leaves nothing behind.
import { setFields } from '../../game/core/records';
import { messageOf, report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { type Backend, errorCodeOf } from '../backend';
import { deployment } from '../platform/deployment';
import { Lifetime } from '../platform/lifetime';
import { withTimeout } from '../platform/with-timeout';
import { S } from '../save';
import { toast } from '../ui/overlays';
import { claimName } from './account';
import { followFriends } from './friends';
import { askForName, trainerIssueText } from './name-prompt';
import { followPings } from './pings';
import { countPlayTime, sendDeviceInfo } from './play-time';
import { keepPresence } from './presence';
import { forgetProfiles } from './profiles';
import { followRequests } from './requests';
import { followBlocks } from './safety';
import { type Account, announceChange, social, tell } from './state';

/**
 * Applies to the connection and to each name claim separately. The time a player spends in the
 * name prompt is not limited.
 */
const LIMIT_MS = 15_000;
const LONGEST_ERROR_CODE = 60;
const ERROR_TOAST_MS = 3500;

/**
 * Defined exactly while the social part runs, which is how startSocial knows not to start twice.
 */
let running: Lifetime | undefined;
let asking: Promise<Account | null> | undefined;

/** Claims the save's name if need be, and starts. Unless `silent`, it asks for another name and says what failed. */
export async function ensureAccount({ silent = false } = {}): Promise<Account | null> {
  if (!social.account) {
    if (silent) await claimUntilAccepted({ silent: true });
    else {
      // Callers that may ask share one promise, so two of them at once bring up a single prompt.
      // It is cleared when settled, failed or not, so that a later call can ask again.
      asking ??= claimUntilAccepted({ silent: false }).finally(() => {
        asking = undefined;
      });
      await asking;
    }
  }
  await startSocial();
  return social.account;
}

export async function needAccount(): Promise<Account | null> {
  const account = await ensureAccount();
  // With a name of the player's own, the toast is left out: the name is not what is lacking then,
  // and claimUntilAccepted has a toast for errors.
  if (!account && !ownName()) toast(t('friends.add.neednamefirst'));
  return account;
}

/** Harmless without an account, and while it runs already. */
export async function startSocial(): Promise<void> {
  if (!social.account) return;
  const backend = await social.connect();
  // Checked after the wait, since two calls may have waited together and the account may have
  // changed or gone meanwhile. No await stands between this check and setting `running`, so only
  // the first call gets through.
  if (running || social.account?.uid !== backend.uid) return;
  running = new Lifetime('social');
  for (const start of [
    followAccount,
    followBlocks,
    followRequests,
    followFriends,
    followPings,
    keepPresence,
    countPlayTime,
  ])
    start(backend, running);
  // Not awaited, so a failure here doesn't hold up the start. Being offline is expected and goes
  // unreported.
  sendDeviceInfo(backend).catch(
    (error) => errorCodeOf(error) === 'unavailable' || report('net.presence', error),
  );
  tell({ kind: 'started' });
}

/** The lists stay as they are until the next start replaces them. */
export function stopSocial(): void {
  running?.end();
  running = undefined;
  social.blockReady = false;
  tell({ kind: 'stopped' });
}

/** When the trainer or the account is gone. */
export function forgetAccount(): void {
  // The followers end before the lists are emptied, so none of them is left running to fill the
  // lists again.
  stopSocial();
  forgetProfiles();
  setFields(social, {
    account: null,
    friends: [],
    requests: [],
    blocked: new Map(),
    friendsReady: false,
  });
  announceChange();
}

/** Another tab may sign out, another device may delete the account, and another server may answer for a while. */
function followAccount(backend: Backend, life: Lifetime): void {
  // Copied now because `backend.uid` changes when another account answers, and the wait below
  // needs the uid that was left.
  const { uid } = backend;
  const leave = () => {
    if (backend.uid === social.account?.uid) return;
    forgetAccount();
    // Kept off `life`, because forgetAccount has just ended that lifetime. This listener must
    // outlive it and removes itself once the first uid is back.
    const endWait = backend.onStatus(() => {
      if (backend.uid !== uid) return;
      endWait();
      // An account may have been claimed on the other server meanwhile. It has to go first, or
      // ensureAccount would find it and claim nothing.
      forgetAccount();
      void ensureAccount({ silent: true });
    });
  };
  life.add(backend.onStatus(leave));
}

async function claimUntilAccepted({ silent }: { silent: boolean }): Promise<Account | null> {
  // In silent mode the answer is null, which ends the loop below. So a silent call tries the
  // save's own name once at most.
  const ask = (title: string, sub: string, initial?: string) =>
    silent ? null : askForName(title, sub, initial);
  social.needsName = false;
  let failure: 'account.connect.failed' | 'account.server.failed' = 'account.connect.failed';
  try {
    await social.connect(LIMIT_MS);
    // From here on the connection stands, so an error is put down to the server's answer.
    failure = 'account.server.failed';
    let name = ownName() || (await ask(t('account.name.title'), t('account.name.sub')));
    while (name) {
      const verdict = await withTimeout(claimName(name), LIMIT_MS, 'claimName');
      if (verdict.status === 'ok') break;
      // An invalid name is offered again for editing, while a taken one leaves the field without a
      // suggestion.
      name = await (verdict.status === 'invalid'
        ? ask(t('account.name.differenttitle'), trainerIssueText(verdict.reason), name)
        : ask(t('account.name.taken', { name }), t('account.name.different')));
    }
    // The loop ends with a name only after an accepted claim. An empty one means that there was
    // none to try or the prompt gave none back.
    social.needsName = !name;
  } catch (error) {
    const code = errorCodeOf(error) ?? messageOf(error).slice(0, LONGEST_ERROR_CODE);
    // Being offline is not reported as an error, but a player who is not in silent mode still gets
    // the toast.
    if (code !== 'unavailable') report('social.open', error);
    if (!silent) toast(t(failure, { code }), ERROR_TOAST_MS);
  }
  return social.account;
}

function ownName(): string {
  const name = S.name.trim();
  // A placeholder counts as no name, so it is never claimed and the player is asked instead.
  return deployment.placeholderNames.includes(name) ? '' : name;
}
