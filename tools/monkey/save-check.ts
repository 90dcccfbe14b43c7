// What the monkey holds a stored save to: the game's own repair must find nothing to do. So no amount is negative,
// and no id unknown.
import { isRecord } from '../../src/game/core/records';
import { parseRecord, restoreSave } from '../../src/game/meta/restore';

const SPARE = { name: 'Robin', device: 'phone' } as const;

export function saveFaults(text: string): string[] {
  const stored = parseRecord(text);
  const { record } = restoreSave(stored, SPARE);
  return differences(record, stored, 'save').map((change) => `repair would change ${change}`);
}

/** What does not stay as it was stored. Additions are no repair: they are fields that came later. */
function differences(sound: unknown, stored: unknown, path: string): string[] {
  if (isRecord(stored) && isRecord(sound))
    return Object.keys(stored).flatMap((key) => differences(sound[key], stored[key], `${path}.${key}`));
  if (Array.isArray(stored) && Array.isArray(sound) && stored.length === sound.length)
    return stored.flatMap((entry, index) => differences(sound[index], entry, `${path}.${index}`));
  if (sound === stored) return [];
  return [`${path} from ${JSON.stringify(stored)} to ${JSON.stringify(sound)}`];
}
