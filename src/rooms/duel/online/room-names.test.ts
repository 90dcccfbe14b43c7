// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { t } from '../../../game/core/texts';
import { connectErrMsg } from './connect-failures';
import { extractCode, roomTitle } from './room-names';

// The link pattern takes `abcd1234` whole, and the cut to six symbols leaves `ABCD12`. In the last
// case two symbols after `join=` are too few for the pattern, so the entire text is cleaned.
it.each([
  ['https://play.test/?join=abcd1234&x=1', 'ABCD12'],
  [' qx-7 k ', 'QX7K'],
  ['join=ab', 'JOINAB'],
])('the code in "%s" is %s', (typed, code) => {
  expect(extractCode(typed)).toBe(code);
});

it("takes only the game's own words from a stranger's room", () => {
  const names = ['Cosmic Shadowpanther', 'Join my site'];
  // The second name starts with no known adjective and falls back to `Mighty`. The species comes
  // from `sp` alone.
  expect(names.map((name) => roomTitle({ name, sp: 'voltfox' }))).toEqual([
    'Cosmic Bristle',
    'Mighty Bristle',
  ]);
});

it('tells why a connection failed', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The second failure carries both signs; its code must win over its message.
  const failures = [
    new Error('timeout:rooms'),
    { code: 'auth/network-request-failed', message: 'timeout' },
    new Error('could not load it'),
  ];
  expect(failures.map(connectErrMsg)).toEqual([
    t('net.connect.timeout'),
    t('net.connect.offline'),
    t('net.connect.failed', { error: 'could not load it' }),
  ]);
});
