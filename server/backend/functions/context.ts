// What a function is given besides its request.
import type { CallName, CallReplies, CallRequests } from '../../../src/game/wire/backend/calls';
import { type Caller, demandSignedIn } from '../accounts';
import type { BackendSettings } from '../settings';
import type { Step, Store } from '../store';
import type { StoredRef } from '../store/kinds';
import type { IdentityProviders } from './identity-providers';

export interface Services {
  settings: BackendSettings;
  store: Store;
  providers: IdentityProviders;
}

export interface Context extends Services {
  caller: Caller;
}

/**
 * Ties each name to its own request and reply types, so a table that lacks one of its names or
 * mixes up two shapes does not compile.
 */
export type Functions<Names extends CallName> = {
  [Name in Names]: (context: Context, request: CallRequests[Name]) => Promise<CallReplies[Name]>;
};

/** One transaction in the caller's name. */
export function asCaller<Result>(
  { store, caller }: Context,
  locks: readonly StoredRef[],
  work: (step: Step) => Promise<Result>,
): Promise<Result> {
  return store.step(caller.uid, locks, async (step) => {
    // Checked inside the transaction and ahead of the work: if it throws, `work` never starts and
    // nothing is done in the caller's name.
    await demandSignedIn(step, caller);
    return work(step);
  });
}
