// How often and how much. The counts are stored, so they hold across processes and restarts.
import type { DocumentRef, Kind } from '../../src/game/wire/backend/paths';
import { BackendError } from '../../src/game/wire/backend/protocol';
import { CAPS, PACES } from './limits';
import type { Step } from './store';
import { FILING } from './store/filing';
import { hidden, type Stored } from './store/kinds';

/** Counts one use. False, and nothing counted, when there have been too many of late. */
export async function takeTurn(step: Step, who: string, pace: keyof typeof PACES): Promise<boolean> {
  const { most, withinMs } = PACES[pace];
  const ref = hidden('pace', who, pace);
  const times = (await step.read(ref))?.times.filter((time) => step.now - time < withinMs) ?? [];
  if (times.length >= most) return false;
  await step.put(ref, { times: [...times, step.now] });
  return true;
}

export async function demandTurn(step: Step, who: string, pace: keyof typeof PACES): Promise<void> {
  if (!(await takeTurn(step, who, pace))) throw new BackendError('too-many', pace);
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
