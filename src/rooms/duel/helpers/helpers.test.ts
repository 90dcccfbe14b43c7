// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { mvNow } from '../../../base/platform/clock';
import { t, tn } from '../../../game/core/texts';
import { extractCode, shownName } from './names';
import { connectErrMsg, friendLastSeenText, requestErrorText } from './texts';
import { hostSilenceStage } from './timing';

// In the first row the link pattern takes `abcd1234`, stops at `&`, and the cut to six leaves
// ABCD12. In the last, `ab` is shorter than the three symbols the pattern asks for, so the whole
// text is cleaned instead and `JOIN` stays in.
it.each([
  ['https://play.test/?join=abcd1234&x=1', 'ABCD12'],
  [' qx-7 k ', 'QX7K'],
  ['join=ab', 'JOINAB'],
])('the code in "%s" is %s', (typed, code) => {
  expect(extractCode(typed)).toBe(code);
});

// The smaller silence counts, so 7000 and 2000 give 2000 and "ok". Without a second value the
// first decides alone, and both limits are inclusive: 3000 already warns.
it.each([
  [7000, 2000, 'ok'],
  [2999, undefined, 'ok'],
  [3000, null, 'warn'],
  [6500, undefined, 'lost'],
])('a host silent for %i and %s ms is "%s"', (age, otherAge, stage) => {
  expect(hostSilenceStage(age, otherAge)).toBe(stage);
});

it.each([
  [59, 'Seen just now'],
  [61, 'Seen 1m ago'],
  [167 * 3600, 'Seen 6d ago'],
  [169 * 3600, 'Seen over a week ago'],
])('a friend seen %i s ago', (age, text) => {
  // The helper reads the clock again a little later, so the ages keep clear of the exact limits:
  // 59 s and 61 s around a minute, 167 and 169 hours around the 168 of a week.
  const seenAt = mvNow() - age * 1000;
  const forms = [seenAt, { seconds: seenAt / 1000 }, { toMillis: () => seenAt }];
  expect(forms.map((lastSeen) => friendLastSeenText({ lastSeen }))).toEqual([text, text, text]);
});

it('tells why a connection or a request failed', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // The second failure shows that `code` goes before `message`, or it would read as a timeout. The
  // third has "load " inside, but that pattern matches only at the start, so the raw text is
  // shown.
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
  const cooldown = Object.assign(new Error('cooldown'), { days: 3 });
  expect(requestErrorText(cooldown)).toBe(tn('friends.request.cooldown', 3));
});

it("cuts or replaces another trainer's name", () => {
  expect(['', 'x'.repeat(30)].map(shownName)).toEqual(['Trainer', 'x'.repeat(24)]);
});
