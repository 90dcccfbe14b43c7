// What the monkey holds a stored save to: the game's own repair must find nothing to do.
import { isRecord } from '../../src/game/core/records';
import { parseRecord, restoreSave } from '../../src/game/meta/restore';

const SPARE = { name: 'Robin', device: 'phone' } as const;

export function saveFaults(text: string): string[] {
  const stored = parseRecord(text);
  const { record, damaged } = restoreSave(stored, SPARE);
  const changes = differences(record, stored, 'save');
  const negative = negativeAmounts(stored);
  return [
    ...changes.map((change) => `repair would change ${change}`),
    ...(damaged && changes.length === 0 ? ['repair calls the save damaged'] : []),
    ...negative.map((name) => `negative amount: ${name}`),
  ];
}

/** What is not as it was stored. Additions are no repair: they are fields that came later. */
function differences(sound: unknown, stored: unknown, path: string): string[] {
  if (isRecord(stored) && isRecord(sound))
    return Object.keys(stored).flatMap((key) => differences(sound[key], stored[key], `${path}.${key}`));
  if (Array.isArray(stored) && Array.isArray(sound) && stored.length === sound.length)
    return stored.flatMap((entry, index) => differences(sound[index], entry, `${path}.${index}`));
  if (sound === stored) return [];
  return [`${path} from ${JSON.stringify(stored)} to ${JSON.stringify(sound)}`];
}

function negativeAmounts(stored: Record<string, unknown>): string[] {
  return ['coins', 'gems', 'dna', 'trophies', 'seasonXp'].filter((name) => Number(stored[name]) < 0);
}
