/*
 * Checks that wrapped keeps the whole text and holds each line within the room, and that shortened
 * cuts only what is too wide.
 */
import { expect, test } from 'vitest';
import { textWidth } from '../common/text-width';
import { shortened, wrapped } from './board';

const FONT = '800 10px sans';

test('texts are broken at blanks, and cut where not even that helps', () => {
  const text = 'Your creatures work here, even while you are away.';
  const lines = wrapped(FONT, text, 120);
  expect(lines.join(' ')).toBe(text);
  expect(lines.length).toBeGreaterThan(2);
  for (const line of lines) expect(textWidth(FONT, line)).toBeLessThanOrEqual(120);
  expect(wrapped(FONT, 'ここでは、みんなが働きます。', 24)).toEqual([
    'ここで',
    'は、みん',
    'なが働き',
    'ます。',
  ]);
  // With a room of 1 not even one letter fits, yet shortened keeps it.
  expect([
    shortened(FONT, 'Lab', 100),
    shortened(FONT, 'Research Lab', 40),
    shortened(FONT, 'Lab', 1),
  ]).toEqual(['Lab', 'Resea…', 'L…']);
});
