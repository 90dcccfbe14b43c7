// One watch's copy of its result. It turns the server's patches into whole rows, and tells only real differences.
import type { Fields, Found } from '../../../game/wire/backend/documents';
import type { Kind } from '../../../game/wire/backend/paths';
import type { Delivery, Patch } from '../../../game/wire/backend/protocol';
import { isSameJson } from '../../../game/wire/backend/same-json';
import type { ListChange } from '../port';

export class WatchedRows<Of extends Kind> {
  /** Absent until the first delivery. */
  private rows: Map<string, Found<Of>> | undefined;

  /** Null when nothing is different, as after most reconnects. */
  apply({ whole, patches, order }: Delivery): ListChange<Of> | null {
    const isFirst = !this.rows;
    const before = this.rows ?? new Map<string, Found<Of>>();
    const patchesById = new Map(patches.map((patch) => [patch.id, patch]));
    const oldOrder = [...before.keys()];
    const rows = (order ?? oldOrder).flatMap(
      (id) => patched(before.get(id), patchesById.get(id), whole) ?? [],
    );
    const after = new Map(rows.map((row) => [row.id, row]));
    this.rows = after;

    const added = rows.filter(({ id }) => !before.has(id));
    const changed = rows.filter((row) => before.has(row.id) && before.get(row.id) !== row);
    const removed = [...before.values()].filter(({ id }) => !after.has(id));
    const isReordered = rows.some(({ id }, index) => id !== oldOrder[index]);
    const isNews = isFirst || isReordered || changed.length > 0 || removed.length > 0;
    return isNews ? { rows, added, changed, removed } : null;
  }
}

/** The very same row when it has not changed. */
function patched<Of extends Kind>(
  row: Found<Of> | undefined,
  patch: Patch | undefined,
  isWhole: boolean,
): Found<Of> | undefined {
  if (!patch) return row;
  const fields: Record<string, unknown> = { ...(isWhole ? {} : row?.fields), ...patch.put };
  for (const name of patch.drop ?? []) delete fields[name];
  if (row && isWhole && isSameJson(row.fields, fields)) return row;
  // The server has checked the document against its kind.
  return { id: patch.id, fields: fields as Fields<Of> };
}
