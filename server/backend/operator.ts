// `npm run backend -- …`: the operator's door to the store of the same settings, also while the server runs.
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { isRecord } from '../../src/game/core/records';
import { messageOf } from '../../src/game/core/report';
import type { DocumentRef } from '../../src/game/wire/backend/paths';
import { checkedDocument, FIELDS_OF, parsedOrNothing } from './frames';
import { demand, readBackendSettings, readSettingsFile } from './settings';
import type { Store } from './store';
import { pathOf, refAt } from './store/kinds';
import { openStore, placeOfStore, storeExists } from './store/open';

/**
 * Runs one operator command on the store and ends. The words after the script name pick an entry
 * in the command table, and the rest are handed to it by position. Only when the command is known,
 * the settings are read and a store is found in their place is that store opened. Each command
 * gets its reader, a step or the driver from it. Answers go to standard output, while the place
 * and errors go to standard error, so an answer can be piped on its own.
 */
const USAGE = `npm run backend -- get <path>             one document, such as config/chat
npm run backend -- set <path> <JSON>      replaces it; null deletes it
npm run backend -- list <collection> [n]  the last written, such as reports or mvClientErrors
npm run backend -- backup <file>          a whole copy, taken while the server runs`;
/**
 * A string, because it passes the same digit check as a length typed by the operator.
 */
const USUAL_LIST_LENGTH = '20';

const COMMANDS = new Map<string, (store: Store, values: string[]) => Promise<void>>([
  [
    'get',
    async (store, [path]) =>
      console.log(JSON.stringify(await store.reader().read(documentAt(path)), null, 2)),
  ],
  ['set', (store, [path, json = '']) => set(store, documentAt(path), parsedOrNothing(json))],
  ['list', list],
  ['backup', backUp],
]);

async function set(store: Store, ref: DocumentRef, fields: unknown): Promise<void> {
  // Here `undefined` stands for text that gave no JSON, also when none was typed. `null` is a
  // proper value and must pass, since it asks for the deletion below.
  demand(fields !== undefined, `The fields must be JSON, such as '{"enabled":false}'.`);
  demandKnownFields(ref, fields);
  await store.step<unknown>(null, [ref], (step) =>
    fields === null ? step.delete(ref) : step.put(ref, checkedDocument(ref, fields)),
  );
}

/** A page's unknown fields are left out without a word. An operator's are misspelt. */
function demandKnownFields(ref: DocumentRef, fields: unknown): void {
  const entries = FIELDS_OF[ref.kind];
  if (!entries || !isRecord(fields)) return;
  const known = Object.keys(entries);
  const unknown = Object.keys(fields).filter((name) => !known.includes(name));
  // Two misspelt names, a and b, are joined to read "a", "b" in the message. Kinds without an
  // entry in `FIELDS_OF` have returned above and rely on `checkedDocument` alone.
  demand(!unknown.length, `${pathOf(ref)} has no "${unknown.join('", "')}", only ${known.join(', ')}.`);
}

async function list(store: Store, [collection, length = USUAL_LIST_LENGTH]: string[]): Promise<void> {
  demand(
    collection === 'config' || refAt(`${collection}/any`) !== undefined,
    `There is no collection ${collection}.`,
  );
  // One to six digits allow 0 to 999999 and refuse signs, fractions and words, so `Number` below
  // cannot give NaN.
  demand(/^\d{1,6}$/.test(length), 'The number of documents must be a whole number.');
  for (const { id, body } of await store.reader().lastWritten(collection, Number(length)))
    console.log(id, body);
}

async function backUp(store: Store, [file]: string[]): Promise<void> {
  demand(!existsSync(file), `${file} exists already.`);
  // It holds what all players wrote, like the data folder, which is closed to other users of the machine.
  process.umask(0o077);
  // The umask only affects files created after it is set, so it has to come first: a file asked
  // for with mode 0o666 is then made with 0o600.
  await store.driver.backUp(resolve(file));
  console.log(`Saved to ${resolve(file)}`);
}

function documentAt(path: string): DocumentRef {
  const ref = refAt(path);
  if (!ref) throw new Error(`No document can lie at ${path}.`);
  return ref;
}

try {
  const [name, ...values] = process.argv.slice(2);
  const command = COMMANDS.get(name);
  // Every command needs at least one value, so a bare `list` shows the usage too.
  if (!command || !values.length) throw new Error(USAGE);
  readSettingsFile();
  const settings = readBackendSettings(process.env);
  const place = placeOfStore(settings);
  demand(
    await storeExists(settings),
    `The server has kept nothing in ${place}. Has it other settings than this command?`,
  );
  // Beside the answer, which may be on its way into a file.
  console.error(`In ${place}:`);
  const store = await openStore(settings);
  await command(store, values).finally(() => store.driver.close());
} catch (error) {
  console.error(messageOf(error));
  // Setting the code instead of calling `process.exit` lets pending output be written before the
  // process ends.
  process.exitCode = 1;
}
