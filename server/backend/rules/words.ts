// Nobody writes blocked words where others read them, nor a name that is not fit for everybody. This holds for every kind
// of document, before its own rule.
import { isBlocked } from '../../../src/game/core/blocked-words';
import { faultOfName } from '../../../src/game/core/player-names';
import { mapValues } from '../../../src/game/core/records';
import { DOCUMENTS } from '../../../src/game/wire/backend/documents';
import type { TextUse } from '../../../src/game/wire/backend/documents/field-types';
import { textsIn, valuesAt } from '../../../src/game/wire/backend/documents/texts';
import type { Kind } from '../../../src/game/wire/backend/paths';
import { changedFields } from './rule';
import '../../../src/game/core/rude-words';

/** An empty name means none. */
const IS_FIT: Partial<Record<TextUse, (text: string) => boolean>> = {
  words: (text) => !isBlocked(text),
  name: (text) => !text || !faultOfName(text),
};

const SHOWN_TEXTS = mapValues(DOCUMENTS, (schema) =>
  textsIn(schema).flatMap(({ path, use }) => {
    const isFit = use && IS_FIT[use];
    return isFit ? [{ path, isFit }] : [];
  }),
);

/** What an earlier version let through is not asked about again: its writer could change nothing else either. */
export function hasDecentWords(kind: Kind, before: object | null, after: object): boolean {
  const changed = changedFields(before, after);
  return SHOWN_TEXTS[kind]
    .filter(({ path: [field] }) => changed.includes(field))
    .every(({ path, isFit }) =>
      valuesAt(after, path).every((text) => typeof text !== 'string' || isFit(text)),
    );
}
