// Nobody writes blocked words where others read them. This holds for every kind of document, before its own rule.
import { isBlocked } from '../../../src/game/core/blocked-words';
import { mapValues } from '../../../src/game/core/records';
import { DOCUMENTS } from '../../../src/game/wire/backend/documents';
import { textsIn, valuesAt } from '../../../src/game/wire/backend/documents/texts';
import type { Kind } from '../../../src/game/wire/backend/paths';
import { changedFields } from './rule';

const PATHS_OF_WORDS = mapValues(DOCUMENTS, (schema) =>
  textsIn(schema)
    .filter(({ use }) => use === 'words')
    .map(({ path }) => path),
);

/** What an earlier version let through is not asked about again: its writer could change nothing else either. */
export function hasDecentWords(kind: Kind, before: object | null, after: object): boolean {
  const changed = changedFields(before, after);
  return PATHS_OF_WORDS[kind]
    .filter(([field]) => changed.includes(field))
    .flatMap((path) => valuesAt(after, path))
    .every((words) => typeof words !== 'string' || !isBlocked(words));
}
