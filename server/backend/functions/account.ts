// Signing in with a provider and out again, taking over another sign-in's trainer, and deleting an account.
import { doc } from '../../../src/game/wire/backend/paths';
import { BackendError, type Provider } from '../../../src/game/wire/backend/protocol';
import { changeAccount, deleteAccount, hashOf, randomId, tokenRef } from '../accounts';
import { demandUse } from '../quotas';
import type { Step } from '../store';
import { hiddenDoc, type StoredRef } from '../store/kinds';
import { asCaller, type Functions } from './context';

/**
 * Bounds each kind separately: so many usernames, and as many friend codes, move with a trainer.
 */
const MOST_CLAIMS = 10;

export const ACCOUNT_FUNCTIONS: Functions<
  'signInStart' | 'signInFinish' | 'signOut' | 'profileAdopt' | 'accountDelete'
> = {
  // The nonce is stored: while the provider's window is open a phone drops the socket, and the next one may reach
  // another process.
  async signInStart(context, { provider }) {
    const { caller, providers } = context;
    const nonce = randomId() + randomId();
    await asCaller(context, [], async (step) => {
      await demandUse(step, caller.uid, 'signIn');
      // Filed under the caller's token, which is how signInFinish finds it again.
      await step.put(hiddenDoc('signIn', caller.token.ids[0]), { nonce });
    });
    // Asked for only after the step, so a caller over the quota is refused before this is called.
    return { nonce, authorizationAddress: await providers.authorizationAddress(provider, nonce) };
  },

  async signInFinish(context, { provider, idToken }) {
    const { caller, providers, store } = context;
    const { subject, nonce } = await providers.verify(provider, idToken, store.now());
    // The hash gives each pair of provider and subject one document. It is locked below, so two
    // sign-ins at once cannot both find it unclaimed and link it twice.
    const identity = hiddenDoc('identity', hashOf(`${provider} ${subject}`));
    const started = hiddenDoc('signIn', caller.token.ids[0]);
    return asCaller(context, [identity], async (step) => {
      const expected = await step.read(started);
      if (!expected || expected.nonce !== nonce) throw new BackendError('invalid', 'nonce');
      // A nonce serves for one sign-in; the same one sent again finds nothing stored.
      await step.delete(started);
      const existing = (await step.read(identity))?.uid;
      const uid = existing ?? (await link(step, caller.uid, provider, identity));
      await step.put(caller.token, { uid });
      // True only if the identity already belonged to another account. An account newly made by
      // `link` gives false, although the uid differs from the caller's.
      return { uid, linkedExisting: existing !== undefined && existing !== caller.uid };
    });
  },

  async signOut(context) {
    await asCaller(context, [], (step) => step.delete(context.caller.token));
    return { ok: true };
  },

  async profileAdopt(context, { profileIdToken }) {
    const { uid } = context.caller;
    // Read ahead of the step, because the account to be locked is known only from this token.
    const from = (await context.store.reader().read(tokenRef(profileIdToken)))?.uid;
    if (!from) return { ok: false, error: 'unknown-token' };
    return asCaller(context, [hiddenDoc('account', from)], async (step) => {
      if (!(await step.has(doc('user', from)))) return { ok: false, error: 'no-profile' };
      // Moving a trainer onto its own account would trim its username and friend code before they
      // could be found.
      if (from !== uid) await moveTrainer(step, from, uid);
      return { ok: true };
    });
  },

  async accountDelete({ store, caller: { uid } }) {
    await deleteAccount(store, uid);
    return { ok: true };
  },
};

/** An account has one identity of each provider; a second one gets an account of its own. Tells which it was. */
async function link(
  step: Step,
  caller: string,
  provider: Provider,
  identity: StoredRef<'identity'>,
): Promise<string> {
  const linked = (await step.read(hiddenDoc('account', caller)))?.linked ?? [];
  // With nothing linked, the caller's account takes the identity. If it already has one of this
  // provider, a new account is made, and the caller's stays as it was.
  const uid = linked.includes(provider) ? randomId() : caller;
  if (uid === caller) await changeAccount(step, uid, { linked: [...linked, provider] });
  else await step.put(hiddenDoc('account', uid), { seenAt: step.now, linked: [provider] });
  await step.put(identity, { uid });
  return uid;
}

async function moveTrainer(step: Step, from: string, to: string): Promise<void> {
  for (const kind of ['user', 'privateProfile'] as const) {
    const fields = await step.read(doc(kind, from));
    await step.delete(doc(kind, from));
    // What `from` lacks is deleted at `to` as well, so that no mixture of two trainers is left.
    await (fields ? step.put(doc(kind, to), fields) : step.delete(doc(kind, to)));
  }
  for (const kind of ['username', 'friendCode'] as const) {
    // The target's own claims go first, so that it ends up with those of `from` alone.
    await step.trim(kind, to, 0);
    for (const { id, fields } of await step.find({ kind, owner: from }, MOST_CLAIMS)) {
      // The id stays, so the name or code remains the same and only its owner changes.
      await step.put(doc(kind, id), { ...fields, uid: to });
    }
  }
}
