// Choices drawn from a stream of chance. The caller brings the stream, so a seeded one makes them repeat.

/** Uniform numbers in [0, 1), as `randomStream(seed)` gives them. */
export type Random = () => number;

export function between(rng: Random, low: number, high: number): number {
  return low + (high - low) * rng();
}

export function plusMinus(rng: Random, reach: number): number {
  return between(rng, -reach, reach);
}

export function chance(rng: Random, probability: number): boolean {
  return rng() < probability;
}

export function pickOne<Item>(rng: Random, list: readonly Item[]): Item {
  return list[Math.floor(rng() * list.length) % list.length];
}

export function shuffled<Entry>(rng: Random, list: readonly Entry[]): Entry[] {
  const copy = [...list];
  for (let index = copy.length - 1; index > 0; index--) {
    const other = Math.floor(rng() * (index + 1));
    [copy[index], copy[other]] = [copy[other], copy[index]];
  }
  return copy;
}
