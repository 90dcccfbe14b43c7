// A deadline for an answer. After a page has stood still, answers and timers are all due at once: the answers go first.
import type { End } from '../../platform/lifetime';

const GRACE_MS = 500;

export function deadline(ms: number, missed: () => void): End {
  const dueAt = Date.now() + ms;
  let timer = setTimeout(() => {
    if (Date.now() - dueAt > GRACE_MS) timer = setTimeout(missed, GRACE_MS);
    else missed();
  }, ms);
  return () => clearTimeout(timer);
}
