// The menus' own chance: not seeded, and never used by a match.

export function rnd(): number {
  return Math.random();
}
