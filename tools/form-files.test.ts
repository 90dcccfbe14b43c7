/*
 * Compares the digest stored in the table with one computed from today's files.
 */
import { expect, it } from 'vitest';
import { FORM_FILES } from '../src/stage/kit3d/models/form-table';
import { digestFormFiles } from './form-files';

it('the table of all forms is as new as their files (else: npm run forge -- creatures measure)', () => {
  expect(FORM_FILES).toBe(digestFormFiles());
});
