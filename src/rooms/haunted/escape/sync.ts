// Tells the backend of the escape and of the best time. Marks in the save say what it has, so a write that
// failed is made at the next chance, and none is made twice.

import { type Backend, connectBackend, doc, errorCodeOf, query, serverTime } from '../../../base/backend';
import { commit, leadCreature, S } from '../../../base/save';
import { setFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import { escaped } from '../../../game/meta/haunted/record';
import type { HauntedRecord } from '../../../game/meta/save/parts/haunted';
import { shownName } from '../../../game/meta/social/trainer';
import { SPEED_RUN_MS } from '../../../game/wire/backend/documents/ranked';
import { STAND_IN_SPECIES } from '../pictures';

export interface BoardRow {
  name: string;
  sp: string;
  ms: number;
  isOwn: boolean;
}

const DELETED_NAME = 'deleted trainer';

let lastSync = Promise.resolve();

/** Never fails. Waits for an earlier one, so whoever awaits it reads a board that holds their time. */
export function syncHaunted(connect = connectBackend): Promise<void> {
  lastSync = lastSync
    .then(() => writeWhatIsMissing(connect))
    .catch((error) => {
      if (errorCodeOf(error) !== 'unavailable') report('haunted.sync', error);
    });
  return lastSync;
}

export async function loadSpeedBoard(connect = connectBackend): Promise<BoardRow[]> {
  await syncHaunted(connect);
  const backend = await connect();
  const found = await backend.list(query('hauntedSpeedBoard', {}));
  return found
    .filter(({ fields }) => fields.nameLower !== DELETED_NAME)
    .map(({ id, fields: { name, sp, ms } }) => ({ name, sp, ms, isOwn: id === backend.uid }));
}

async function writeWhatIsMissing(connect: () => Promise<Backend>): Promise<void> {
  const { marker, best: ms = 0, sent } = S.haunted ?? {};
  const hasNewTime = ms !== sent && ms >= SPEED_RUN_MS.least && ms <= SPEED_RUN_MS.most;
  if (!escaped(S) || (marker && !hasNewTime)) return;
  const backend = await connect();
  const { uid } = backend;
  if (!marker) {
    await backend.set(doc('hauntedDone', uid), { uid, at: serverTime() });
    mark({ marker: 1 });
  }
  if (!hasNewTime) return;
  const name = shownName(S.name);
  const sp = leadCreature()?.sp ?? STAND_IN_SPECIES;
  await backend.set(doc('hauntedSpeed', uid), {
    uid,
    name,
    nameLower: name.toLowerCase(),
    sp,
    ms,
    updatedAt: serverTime(),
  });
  mark({ sent: ms });
}

function mark(marks: Pick<HauntedRecord, 'marker' | 'sent'>): void {
  commit(({ haunted }) => ({ ok: Boolean(haunted && setFields(haunted, marks)) }));
}
