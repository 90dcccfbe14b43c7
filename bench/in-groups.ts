const AT_ONCE = 200;

/** Does the same for so many, and not for all at once: they come in as players do. */
export async function inGroups<Result>(
  count: number,
  work: (index: number) => Promise<Result>,
): Promise<Result[]> {
  const results: Result[] = [];
  for (let first = 0; first < count; first += AT_ONCE) {
    const length = Math.min(AT_ONCE, count - first);
    results.push(...(await Promise.all(Array.from({ length }, (_, offset) => work(first + offset)))));
  }
  return results;
}
