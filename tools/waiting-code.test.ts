import { parseAst } from 'vite';
import { expect, it } from 'vitest';
import { waitAtTheTop } from './waiting-code';

it.each([
  ['const a = 1; await a;', 13],
  ['export const { a } = [await import("./a")][0];', 22],
  ['for await (const a of b) c(a);', 0],
  ['async function a() { await b; } const c = async () => { for await (const d of e) await d; };', undefined],
  ['class A { async b() { await c; } }', undefined],
])('%s waits at %j', (code, position) => {
  expect(waitAtTheTop(parseAst(code))).toBe(position);
});
