// Draws from a seeded stream. Scenery repeats from match to match because every choice goes through one.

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
