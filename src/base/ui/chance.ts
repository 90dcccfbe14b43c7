// The menus' own chance: not seeded, and never used by a match.

export function rnd(): number {
  return Math.random();
}

export function shuffled<Entry>(list: readonly Entry[], draw = rnd): Entry[] {
  const copy = [...list];
  for (let index = copy.length - 1; index > 0; index--) {
    const other = Math.floor(draw() * (index + 1));
    [copy[index], copy[other]] = [copy[other], copy[index]];
  }
  return copy;
}
