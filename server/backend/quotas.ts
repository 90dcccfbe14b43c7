// How often and how much. The counts are stored, so they hold across processes and restarts.
import type { DocumentRef, Kind } from '../../src/game/wire/backend/paths';
import { BackendError } from '../../src/game/wire/backend/protocol';
import { CAPS, PACES } from './limits';
import { isRecent } from './rules/rule';
import type { Reader, Step } from './store';
import { FILING } from './store/filing';
import { hiddenDoc, type Stored } from './store/kinds';

type Pace = keyof typeof PACES;

/** Counts one use. False, and nothing counted, when there have been too many of late. */
export async function countUse(step: Step, who: string, pace: Pace): Promise<boolean> {
  const times = await recentUses(step, who, pace);
  if (times.length >= PACES[pace].most) return false;
  await step.put(hiddenDoc('pace', who, pace), { times: [...times, step.now] });
  return true;
}

/**
 * Counts one use of what fills again one by one: whoever uses it all up keeps the next of the same address waiting for
 * seconds, and not until the whole time is over. The usual limit counts `mostTimes`.
 */
export async function demandSteadyUse(step: Step, who: string, pace: Pace, mostTimes: number): Promise<void> {
  const { most, withinMs } = PACES[pace];
  const usedUntil = (await step.read(hiddenDoc('pace', who, pace)))?.times.at(-1) ?? 0;
  // One that lies too far ahead is from before the clock was set back.
  const from = usedUntil > step.now + withinMs ? step.now : Math.max(usedUntil, step.now);
  const until = from + Math.floor(withinMs / (most * mostTimes));
  if (until > step.now + withinMs) throw new BackendError('too-many', pace);
  await step.put(hiddenDoc('pace', who, pace), { times: [until] });
}

/** Until when there have been too many. Undefined while there may be another. */
export async function restsUntil(reader: Reader, who: string, pace: Pace): Promise<number | undefined> {
  const { most, withinMs } = PACES[pace];
  const [oldest, ...others] = await recentUses(reader, who, pace);
  return others.length + 1 >= most ? oldest + withinMs : undefined;
}

export async function demandUse(step: Step, who: string, pace: Pace): Promise<void> {
  if (!(await countUse(step, who, pace))) throw new BackendError('too-many', pace);
}

/** The last ones counted. */
export async function giveUsesBack(step: Step, who: string, pace: Pace, count: number): Promise<void> {
  const times = await recentUses(step, who, pace);
  await step.put(hiddenDoc('pace', who, pace), { times: times.slice(0, Math.max(0, times.length - count)) });
}

interface Written {
  ref: DocumentRef;
  before: Stored[Kind] | null;
  after: Stored[Kind] | null;
}

/** To be called before a commit writes anything: a search after a write costs more, see `Sql`. */
export async function makeRoomFor(step: Step, writer: string, commit: Iterable<Written>): Promise<void> {
  const added = new Map<string, { kind: Kind; owner: string; count: number }>();
  for (const { ref, before, after } of commit) {
    const { kind, ids } = ref;
    const fields = after ?? before;
    if (!CAPS[kind] || !fields || (before && after)) continue;
    const { accounts }: { accounts?(written: object): readonly (string | null)[] } = FILING[kind];
    const owner = accounts?.({ ids, fields, writer, now: step.now })[0];
    if (!owner) continue;
    const known = added.get(`${kind} of ${owner}`)?.count ?? 0;
    added.set(`${kind} of ${owner}`, { kind, owner, count: known + (after ? 1 : -1) });
  }
  for (const { kind, owner, count } of added.values()) {
    const cap = CAPS[kind];
    if (!cap || count <= 0) continue;
    if (cap.dropsOldest) await step.trim(kind, owner, cap.most - count);
    else if ((await step.count({ kind, owner })) + count > cap.most) throw new BackendError('too-many', kind);
  }
}

async function recentUses(reader: Reader, who: string, pace: Pace): Promise<number[]> {
  const stored = await reader.read(hiddenDoc('pace', who, pace));
  return stored?.times.filter((time) => isRecent(time, PACES[pace].withinMs, reader)) ?? [];
}
