// How often and how much. The counts are stored, so they hold across processes and restarts.
import type { DocumentRef, Kind } from '../../src/game/wire/backend/paths';
import { BackendError } from '../../src/game/wire/backend/protocol';
import { CAPS, PACES } from './limits';
import { isRecent } from './rules/rule';
import type { Reader, Step } from './store';
import { FILING } from './store/filing';
import { hidden, type Stored } from './store/kinds';

/** Counts one use. False, and nothing counted, when there have been too many of late. `share` is of the usual limit. */
export async function takeTurn(
  step: Step,
  who: string,
  pace: keyof typeof PACES,
  share = 1,
): Promise<boolean> {
  const most = Math.ceil(PACES[pace].most * share);
  const times = await recentUses(step, who, pace);
  if (times.length >= most) return false;
  await step.put(hidden('pace', who, pace), { times: [...times, step.now] });
  return true;
}

/** Until when there have been too many. Undefined while there may be another. */
export async function restsUntil(
  reader: Reader,
  who: string,
  pace: keyof typeof PACES,
): Promise<number | undefined> {
  const { most, withinMs } = PACES[pace];
  const [oldest, ...others] = await recentUses(reader, who, pace);
  return others.length + 1 >= most ? oldest + withinMs : undefined;
}

export async function demandTurn(...[step, who, pace, share]: Parameters<typeof takeTurn>): Promise<void> {
  if (!(await takeTurn(step, who, pace, share))) throw new BackendError('too-many', pace);
}

/** The last ones counted. */
export async function giveTurnsBack(
  step: Step,
  who: string,
  pace: keyof typeof PACES,
  count: number,
): Promise<void> {
  const times = await recentUses(step, who, pace);
  await step.put(hidden('pace', who, pace), { times: times.slice(0, Math.max(0, times.length - count)) });
}

/** To be called before a new document is written. */
export async function makeRoomFor<Of extends Kind>(
  step: Step,
  writer: string,
  { kind, ids }: DocumentRef<Of>,
  fields: Stored[Of],
): Promise<void> {
  const cap = CAPS[kind];
  const owner = cap && FILING[kind].accounts?.({ ids, fields, writer, now: step.now })[0];
  if (!cap || !owner) return;
  if (cap.dropsOldest) await step.trim(kind, owner, cap.most - 1);
  else if ((await step.count({ kind, owner })) >= cap.most) throw new BackendError('too-many', kind);
}

async function recentUses(reader: Reader, who: string, pace: keyof typeof PACES): Promise<number[]> {
  const stored = await reader.read(hidden('pace', who, pace));
  return stored?.times.filter((time) => isRecent(time, PACES[pace].withinMs, reader)) ?? [];
}
