// All rooms' styles end up on one page, in the order in which the player happens to visit them. So a name that two
// rooms both give a look of its own would show one of them wrongly, but only after a visit to the other.
import { readdirSync, readFileSync } from 'node:fs';
import { join, sep } from 'node:path';
import { expect, test } from 'vitest';

const ROOMS = import.meta.dirname;
const COMMENT = /\/\*.*?\*\//gs;
/** A rule for nothing but that class, or an animation. */
const NAMED = /(?:^|[{},;])\s*(?:(\.[\w-]+)(?=\s*[,{])|(@keyframes [\w-]+))/g;

test('no two rooms give a look to the same name', () => {
  const owners = new Map<string, Set<string>>();
  for (const file of readdirSync(ROOMS, { recursive: true, encoding: 'utf8' })) {
    if (!file.endsWith('.css')) continue;
    const styles = readFileSync(join(ROOMS, file), 'utf8').replace(COMMENT, '');
    for (const [, className, animation] of styles.matchAll(NAMED)) {
      const name = className ?? animation;
      owners.set(name, (owners.get(name) ?? new Set()).add(file.split(sep)[0]));
    }
  }
  const shared = [...owners].filter(([, rooms]) => rooms.size > 1);
  expect(owners.size).toBeGreaterThan(500);
  expect(shared.map(([name, rooms]) => `${name}: ${[...rooms].join(', ')}`)).toEqual([]);
});
