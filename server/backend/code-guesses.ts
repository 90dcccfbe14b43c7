// A friend code ends in four digits, and whoever holds one can reach a trainer who asks for it. So an account may miss
// only a few: each question about a code is paid for beforehand, and given back when it has found one.
import type { DocumentRef } from '../../src/game/wire/backend/paths';
import type { Write } from '../../src/game/wire/backend/requests';
import type { CheckedRequest } from './frames';
import { demandUse, giveUsesBack } from './quotas';
import type { Store } from './store';

interface Guesses {
  made: number;
  /** How many of them were right, going by the answer. */
  right(answer: unknown): number;
}

/** `answer` may fail: a refusal tells as much as an answer. */
export async function boundGuesses<Answer>(
  store: Store,
  uid: string,
  request: CheckedRequest,
  answer: () => Promise<Answer>,
): Promise<Answer> {
  const { made, right } = guessesIn(request);
  if (!made) return answer();
  await store.step(uid, [], async (step) => {
    for (let guess = 0; guess < made; guess++) await demandUse(step, uid, 'codeGuess');
  });
  const answered = await answer();
  const known = right(answered);
  if (known) await store.step(uid, [], (step) => giveUsesBack(step, uid, 'codeGuess', known));
  return answered;
}

function guessesIn(request: CheckedRequest): Guesses {
  if (request.type === 'read')
    return { made: Number(isCode(request.ref)), right: (found) => Number(found !== null) };
  if (request.type === 'watch')
    return { made: Number('kind' in request.target && isCode(request.target)), right: () => 0 };
  if (request.type !== 'commit') return { made: 0, right: () => 0 };
  const { writes, expect } = request;
  // Who claims a code learns that it was free.
  const claims = writes.filter(({ ref, how }) => isCode(ref) && how !== 'delete').length;
  const shown = writes.filter(
    (write) => showsCode(write) || (isCode(write.ref) && write.how === 'delete'),
  ).length;
  const expected = expect.filter(({ ref }) => isCode(ref));
  const expectedThere = expected.filter(({ version }) => version !== null).length;
  return { made: claims + shown + expected.length, right: () => shown + expectedThere };
}

function isCode({ kind }: DocumentRef): boolean {
  return kind === 'friendCode';
}

function showsCode({ ref, fields = {} }: Write): boolean {
  return ref.kind === 'request' && 'code' in fields;
}
