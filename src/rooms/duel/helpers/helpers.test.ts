// @vitest-environment happy-dom
import { expect, it, vi } from 'vitest';
import { mvNow } from '../../../base/platform/clock';
import { lend } from '../../../base/ui/testing/app-page';
import { t, tn } from '../../../game/core/texts';
import { laterHelpers as util } from '.';

it.each([
  ['https://play.test/?join=abcd1234&x=1', 'ABCD12'],
  [' qx-7 k ', 'QX7K'],
  ['join=ab', 'JOINAB'],
])('the code in "%s" is %s', (typed, code) => {
  expect(util.extractCode(typed)).toBe(code);
});

it.each([
  [7000, 2000, 'ok'],
  [2999, undefined, 'ok'],
  [3000, null, 'warn'],
  [6500, undefined, 'lost'],
])('a host silent for %i and %s ms is "%s"', (age, otherAge, stage) => {
  expect(util.hostSilenceStage(age, otherAge)).toBe(stage);
});

it.each([
  [59, 'Seen just now'],
  [61, 'Seen 1m ago'],
  [167 * 3600, 'Seen 6d ago'],
  [169 * 3600, 'Seen over a week ago'],
])('a friend seen %i s ago', (age, text) => {
  const seenAt = mvNow() - age * 1000;
  const forms = [seenAt, { seconds: seenAt / 1000 }, { toMillis: () => seenAt }];
  expect(forms.map((lastSeen) => util.friendLastSeenText({ lastSeen }))).toEqual([text, text, text]);
});

it('tells why a connection or a request failed', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const failures = [
    await util.withTimeout(new Promise(() => {}), 1, 'rooms').catch((error) => error),
    { code: 'auth/network-request-failed', message: 'timeout' },
    new Error('could not load it'),
  ];
  expect(failures.map(util.connectErrMsg)).toEqual([
    t('net.connect.timeout'),
    t('net.connect.offline'),
    t('net.connect.failed', { error: 'could not load it' }),
  ]);
  const cooldown = Object.assign(new Error('cooldown'), { days: 3 });
  expect(util.requestErrorText(cooldown)).toBe(tn('friends.request.cooldown', 3));
});

it("cuts or replaces another trainer's name, and never takes a seat's words for markup", () => {
  lend({ nick: { checkTrainer: (name: string) => ({ reason: name === 'rude' ? 'blocked' : 'long' }) } });
  expect(['', 'rude', 'x'.repeat(30)].map(util.shownName)).toEqual(['Trainer', 'Trainer', 'x'.repeat(24)]);
  expect(util.artImgHTML('<script>', 9) + util.creatureMetaLine({ sp: '<script>' })).not.toContain('<script');
});
