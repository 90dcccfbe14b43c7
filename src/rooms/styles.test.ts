// All rooms' styles end up on one page, in the order in which the player happens to visit them. So a name that two
// rooms both give a look of its own would show one of them wrongly, but only after a visit to the other.
import { readdirSync, readFileSync } from 'node:fs';
import { join, sep } from 'node:path';
import { expect, test } from 'vitest';

const ROOMS = import.meta.dirname;
const COMMENT = /\/\*.*?\*\//gs;
/** A rule for nothing but that class, or an animation. */
const NAMED = /(?:^|[{},;])\s*(?:(\.[\w-]+)(?=\s*[,{])|(@keyframes [\w-]+))/g;
const OF_THE_WHOLE_PAGE = /(?:^|[\s,{}])(?:html|body|:root)[^\s,{}>+~]*:has\([^{}]*/g;

test('no two rooms give a look to the same name', () => {
  const owners = new Map<string, Set<string>>();
  for (const [file, styles] of styleSheets()) {
    for (const [, className, animation] of styles.matchAll(NAMED)) {
      const name = className ?? animation;
      owners.set(name, (owners.get(name) ?? new Set()).add(file.split(sep)[0]));
    }
  }
  const shared = [...owners].filter(([, rooms]) => rooms.size > 1);
  expect(owners.size).toBeGreaterThan(500);
  expect(shared.map(([name, rooms]) => `${name}: ${[...rooms].join(', ')}`)).toEqual([]);
});

test('no style asks what the whole page has, or every element that comes or goes would style it anew', () => {
  const asking = styleSheets().flatMap(([file, styles]) =>
    [...styles.matchAll(OF_THE_WHOLE_PAGE)].map(([selector]) => `${file}: ${selector.trim()}`),
  );
  expect(asking).toEqual([]);
});

function styleSheets(): [file: string, styles: string][] {
  return readdirSync(ROOMS, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.css'))
    .map((file) => [file, readFileSync(join(ROOMS, file), 'utf8').replace(COMMENT, '')]);
}
