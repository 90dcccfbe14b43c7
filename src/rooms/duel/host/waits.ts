// The three ways in which the host waits.

/** Looks on every animation frame. False when `ms` passed first. */
export async function pollUntil(isMet: () => boolean, ms: number): Promise<boolean> {
  const giveUpAt = performance.now() + ms;
  while (!isMet()) {
    if (performance.now() >= giveUpAt) return false;
    await new Promise(requestAnimationFrame);
  }
  return true;
}

/** Gives `undefined` when `ms` passed first; the work itself goes on. */
export async function within<Result>(work: Promise<Result>, ms: number): Promise<Result | undefined> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const limit = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), ms);
  });
  return Promise.race([work, limit]).finally(() => clearTimeout(timer));
}

/** Throws as soon as `signal` aborts, so that no later step of an abandoned start runs. */
export async function unlessAborted<Result>(work: Promise<Result>, signal: AbortSignal): Promise<Result> {
  const aborted = new Promise<never>((_, reject) => {
    if (signal.aborted) reject(signal.reason);
    else signal.addEventListener('abort', () => reject(signal.reason), { once: true });
  });
  const result = await Promise.race([work, aborted]);
  signal.throwIfAborted();
  return result;
}
