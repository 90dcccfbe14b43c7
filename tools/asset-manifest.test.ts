/*
 * Compares the files below public/, by path and size in bytes, with the stored manifest.
 */
import { readFileSync } from 'node:fs';
import { expect, it } from 'vitest';
import { listAssets, MANIFEST_PATH } from './asset-manifest';

it('public/ holds exactly what the forge made (else: npm run forge -- manifest)', () => {
  expect(listAssets()).toEqual(JSON.parse(readFileSync(MANIFEST_PATH, 'utf8')));
});
