// Fetches one of the small JSON lists that say which pictures and models there are.
import { assetUrl } from '../../../base/platform/assets';

const RETRY_AFTER_MS = 30_000;
const SERVER_TROUBLE_FROM = 500;

/**
 * Hands `take` the list, or `undefined` when there is no such file. A failure of the network is no answer: it is
 * tried again later and when the device comes online. Settles after the first try.
 */
export async function fetchList(path: string, take: (answer: unknown) => void): Promise<void> {
  const text = await fetchText(path);
  if (text !== undefined) {
    take(parsed(text));
    return;
  }
  const retry = () => {
    clearTimeout(timer);
    window.removeEventListener('online', retry);
    void fetchList(path, take);
  };
  const timer = setTimeout(retry, RETRY_AFTER_MS);
  window.addEventListener('online', retry);
}

async function fetchText(path: string): Promise<string | undefined> {
  try {
    const response = await fetch(assetUrl(path));
    if (response.status >= SERVER_TROUBLE_FROM) return undefined;
    return response.ok ? await response.text() : '';
  } catch {
    return undefined; // offline is an everyday state, and the caller tries again
  }
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return undefined; // counts as a missing list
  }
}
