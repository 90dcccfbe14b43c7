// Two builds at once would mix. Whoever builds has a folder that nobody else can make meanwhile.
import { mkdir, rm, stat, utimes } from 'node:fs/promises';
import { setTimeout as wait } from 'node:timers/promises';

const SIGN_OF_LIFE_MS = 1000;
/** A build that was cut short can't clear up. */
const ABANDONED_AFTER_MS = 20_000;

/** Makes `folder` once it is free. The answer removes it, and lets the next one build. */
export async function takeTurn(folder: string): Promise<() => Promise<void>> {
  while (!(await makeFolder(folder))) {
    const { mtimeMs } = await stat(folder).catch(() => ({ mtimeMs: Date.now() }));
    if (Date.now() - mtimeMs > ABANDONED_AFTER_MS) await rm(folder, { recursive: true, force: true });
    else await wait(SIGN_OF_LIFE_MS);
  }
  const signs = setInterval(() => {
    const now = new Date();
    utimes(folder, now, now).catch(() => {});
  }, SIGN_OF_LIFE_MS);
  return async () => {
    clearInterval(signs);
    await rm(folder, { recursive: true, force: true });
  };
}

async function makeFolder(folder: string): Promise<boolean> {
  try {
    await mkdir(folder);
    return true;
  } catch (error) {
    if (error instanceof Error && 'code' in error && error.code === 'EEXIST') return false;
    throw error;
  }
}
