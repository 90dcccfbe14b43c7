/*
 * Each row runs the planner at one local time with a few facts, and compares the ids and times of
 * the notices that come back. Titles and bodies are not compared.
 */
import { expect, it } from 'vitest';
import { type ComebackFacts, planComeback } from './comeback';

/**
 * Takes day and time, such as '10T09:00'. The +02:00 must agree with the `tzOffsetMin` of 120
 * below, or the expected times shift against the planned ones.
 */
const local = (text: string) => Date.parse(`2026-11-${text}:00+02:00`);
const egg = (at: string, id = 'a') => ({ id, atMs: local(at) });
const daily = (streak: number, claimedToday = false) => ({ streak, claimedToday });

it.each<[string, string, Partial<ComebackFacts>, Record<string, string>]>([
  ['the reward for tomorrow morning', '10T09:00', { daily: daily(2) }, { daily_ready: '11T10:00' }],
  [
    'not within twenty hours',
    '10T15:00',
    { daily: daily(3) },
    { daily_lapse: '10T19:30', daily_ready: '12T10:00' },
  ],
  ['no streak warning at the last minute', '10T19:29', { daily: daily(3) }, { daily_ready: '12T10:00' }],
  [
    'the warning a day later once claimed',
    '10T09:00',
    { daily: daily(3, true) },
    { daily_ready: '11T10:00', daily_lapse: '11T19:30' },
  ],
  [
    'never at night',
    '10T09:00',
    { eggs: [egg('10T23:30')], quiet: { on: false, start: 0, end: 0 } },
    { egg_a: '11T08:00' },
  ],
  [
    'out of both quiet windows',
    '10T09:00',
    { eggs: [egg('10T22:00')], quiet: { on: true, start: 7, end: 9 } },
    { egg_a: '11T09:00' },
  ],
  [
    'only the next egg',
    '10T09:00',
    { eggs: [egg('10T13:00', 'c'), egg('10T09:01'), egg('10T12:00', 'b')] },
    { egg_b: '10T12:00' },
  ],
])('plans %s', (_, now, facts, expected) => {
  // A row's facts are spread last, so they replace these defaults. Without `quiet`, the night
  // window alone applies.
  const plan = planComeback({ now: local(now), tzOffsetMin: 120, eggs: [], daily: null, ...facts });
  // Pairs in an array, so order counts: a row must list its notices by time.
  expect(plan.map(({ id, atMs }) => [id, atMs])).toEqual(
    Object.entries(expected).map(([id, at]) => [id, local(at)]),
  );
});
