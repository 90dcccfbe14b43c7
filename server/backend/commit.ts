// A commit: locks its paths, checks versions, works out each document, asks the rules, and writes. All or nothing.
import { isOwnKey } from '../../src/game/core/own';
import { DAY_MS } from '../../src/game/core/time-units';
import type { DocumentRef, Kind } from '../../src/game/wire/backend/paths';
import { BackendError, type Expectation } from '../../src/game/wire/backend/protocol';
import type { Write } from '../../src/game/wire/backend/requests';
import { type Caller, demandSignedIn } from './accounts';
import { checkedChange, checkedDocument, isKnownField } from './frames';
import { LARGEST_DOCUMENT, PACES, STORED_FOR_GOOD } from './limits';
import { demandUse, makeRoomFor } from './quotas';
import { mayWrite, RULES } from './rules';
import { DUTIES, type Duties, type Outcome } from './rules/duties';
import type { Step, Store } from './store';
import { FILING } from './store/filing';
import { pathOf } from './store/kinds';
import { afterWrite, fieldsWrittenBy } from './writes';

/** What each document takes besides its fields. */
const ROW_LENGTH = 500;
/**
 * These are exempt twice in carryOut: from the limit on a document's size and from the count of
 * stored bytes.
 */
const MAY_BE_LARGE: readonly Kind[] = ['cloudSave', 'cloudSaveBackup'];

/** Tells how many bytes it has added that stay. Without `mayGrow` it is refused more than a few. */
export async function commit(
  store: Store,
  caller: Caller,
  { writes, expect }: { writes: readonly Write[]; expect: readonly Expectation[] },
  mayGrow: boolean,
): Promise<number> {
  const { uid } = caller;
  const concerned = [...writes, ...expect].map(({ ref }) => ref);
  const outcomes = new Map<string, Outcome>();
  // These locks follow from the writes and the caller alone, since the step is given its paths
  // before it has read anything.
  const alsoLocked = writes.flatMap((write) => DUTIES[write.ref.kind]?.locks?.(write, caller) ?? []);
  const growth = await store.step(uid, [...concerned, ...alsoLocked], async (step) => {
    await step.load([caller.token, ...concerned]);
    await demandSignedIn(step, caller);
    for (const expectation of expect) await demandUnchanged(step, uid, expectation);
    // Every outcome is worked out before the first is judged, because a rule may ask through
    // `alongside` about another document of the same commit.
    for (const [path, own] of byPath(writes)) outcomes.set(path, await workOut(step, uid, own[0].ref, own));
    // Judging all before carryOut changes the first lets each rule see the stored documents as
    // they were.
    for (const outcome of outcomes.values()) {
      if (!(await isAllowed(step, uid, outcome, outcomes))) throw refusal(outcome.ref);
    }
    await makeRoomFor(step, uid, outcomes.values());
    let growth = 0;
    for (const outcome of outcomes.values()) growth += await carryOut(step, caller, outcome);
    // The growth is known only after the writes, so this is thrown inside the step, where it can
    // still undo them. Deletions count against additions: +900 and −900 come to 0.
    if (!mayGrow && growth > STORED_FOR_GOOD.uncounted) throw new BackendError('too-many', 'stored bytes');
    return growth;
  });
  // Runs once the step is over, so a failure here no longer undoes the commit. By now `after`
  // holds what `complete` made of it.
  for (const outcome of outcomes.values()) await dutiesFor(outcome).followUp?.(store, caller, outcome);
  return growth;
}

function dutiesFor<Of extends Kind>({ ref }: Outcome<Of>): Duties<Of> {
  return DUTIES[ref.kind] ?? {};
}

/**
 * Several writes to one document become one outcome. Their order within the group is kept, as each
 * builds on the one before.
 */
function byPath(writes: readonly Write[]): Map<string, Write[]> {
  const groups = new Map<string, Write[]>();
  for (const write of writes)
    groups.set(pathOf(write.ref), [...(groups.get(pathOf(write.ref)) ?? []), write]);
  return groups;
}

/**
 * Whether the caller may read comes first, or 'aborted' would tell a stranger which version is
 * stored. A version of null demands that the document is not there.
 */
async function demandUnchanged(step: Step, uid: string, { ref, version }: Expectation): Promise<void> {
  if (!(await mayRead(step, uid, ref))) throw refusal(ref);
  if (((await step.row(ref))?.version ?? null) !== version) throw new BackendError('aborted', ref.kind);
}

/**
 * Folds the writes over the stored fields, so the rules judge only the final state and not the
 * steps between.
 */
async function workOut<Of extends Kind>(
  step: Step,
  uid: string,
  ref: DocumentRef<Of>,
  writes: Write[],
): Promise<Outcome<Of>> {
  const before = await step.read(ref);
  try {
    const fields = writes.reduce<object | null>(
      (current, write) => afterWrite(current, write, step.now, (name) => isKnownField(ref.kind, name)),
      before,
    );
    if (!fields) return { ref, before, after: null };
    // One 'set' or 'delete' among the writes, or no document before, calls for a check of the
    // whole. Otherwise only written fields are checked: a merge of `b` into a stored `a` and `b`
    // leaves `a` unchecked.
    const isPartial = before && writes.every(({ how }) => how === 'merge' || how === 'update');
    const written = new Set(writes.flatMap(fieldsWrittenBy));
    return {
      ref,
      before,
      after: isPartial ? checkedChange(ref, fields, written) : checkedDocument(ref, fields),
    };
  } catch (error) {
    // How a partial write fails tells whether the document is there, which not everyone may know.
    if (writes[0].how !== 'set' && !(await mayRead(step, uid, ref))) throw refusal(ref);
    throw error;
  }
}

function isAllowed<Of extends Kind>(
  reader: Step,
  uid: string,
  { ref: { kind, ids }, before, after }: Outcome<Of>,
  all: Map<string, Outcome>,
) {
  // Undefined means that this commit does not write the document. Otherwise it tells only whether
  // it was there and will be, not its fields.
  const alongside = (ref: DocumentRef) => {
    const other = all.get(pathOf(ref));
    return other && { existed: other.before !== null, exists: other.after !== null };
  };
  const removal = { uid, ids, reader, before };
  return after ? mayWrite(kind, { ...removal, after, alongside }) : RULES[kind].delete(removal);
}

/** Tells by how many bytes that has lengthened what stays for days or for good. */
async function carryOut(step: Step, caller: Caller, outcome: Outcome): Promise<number> {
  const { complete, note } = dutiesFor(outcome);
  // The rules have judged by now, so they do not see what `complete` adds. It is put back into the
  // outcome for the follow-up.
  if (outcome.after && complete) outcome.after = await complete(step, caller, outcome.before, outcome.after);
  const { ref, before, after } = outcome;
  // Only a linked account has a cloud save, and those are not made by the dozen.
  const { lifeMs = Number.POSITIVE_INFINITY } = FILING[ref.kind];
  // A kind without `lifeMs` counts as kept for good. What lives a day or less is left out.
  const isCounted = lifeMs > DAY_MS && !MAY_BE_LARGE.includes(ref.kind);
  // The old row must be read before it is overwritten or deleted. A body of 700 that becomes 900
  // gives 1400 − 1200 = 200, a new one of 900 gives 1400, and deleting one of 700 gives −1200.
  const row = isCounted ? await step.row(ref) : undefined;
  const lengthBefore = row ? row.body.length + ROW_LENGTH : 0;
  if (!after) {
    if (before) await step.delete(ref);
    return -lengthBefore;
  }
  // Deletions have returned above, so they use up nothing of the kind's pace.
  if (isOwnKey(PACES, ref.kind)) await demandUse(step, caller.uid, ref.kind);
  // The size is known only from what `put` tells, so the check follows the write and relies on the
  // step to undo it.
  const bytes = await step.put(ref, after);
  if (bytes > LARGEST_DOCUMENT && !MAY_BE_LARGE.includes(ref.kind))
    throw new BackendError('invalid', `${ref.kind} size`);
  await note?.(step, caller, ref.ids[0], after);
  return isCounted ? bytes + ROW_LENGTH - lengthBefore : 0;
}

function mayRead(reader: Step, uid: string, { kind, ids }: DocumentRef) {
  return RULES[kind].read({ uid, ids, reader });
}

function refusal({ kind }: DocumentRef): BackendError {
  return new BackendError('permission-denied', kind);
}
