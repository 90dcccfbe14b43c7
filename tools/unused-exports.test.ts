import { expect, it } from 'vitest';
import { unusedExports } from './unused-exports';

it('names what no other module takes, also when it is only passed on', () => {
  const sources = new Map([
    ['src/a/index.ts', "export { used, unused } from './deep';\nexport * from './all';"],
    ['src/a/deep.ts', 'export const used = 1;\nexport const unused = 2;\nexport function own() {}\nown();'],
    ['src/a/all.ts', 'export type Seen = 1;\nexport interface Unseen {}'],
    ['src/whole.ts', 'export const any = 1;'],
    ['src/page.ts', "import { used as here, type Seen } from './a';\nconst later = import('./whole');"],
  ]);
  expect(unusedExports(sources, () => true)).toEqual([
    'src/a/index.ts:1: unused',
    'src/a/deep.ts:2: unused',
    'src/a/deep.ts:3: own',
    'src/a/all.ts:2: Unseen',
  ]);
});
