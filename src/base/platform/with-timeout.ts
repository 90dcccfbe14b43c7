// Waiting, and a limit on it.

export function sleep(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}

/** The work itself goes on: its late result is the caller's to ignore. */
export function withTimeout<Result>(work: Promise<Result>, ms: number, label = ''): Promise<Result> {
  return new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new Error(`timeout:${label}`)), ms);
    work.then(resolve, reject).finally(() => clearTimeout(timer));
  });
}
