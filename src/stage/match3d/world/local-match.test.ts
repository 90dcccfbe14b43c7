/*
 * Runs whole local matches on the real simulation and checks how uneven frames become steps, what
 * is drawn between them and how a saved state is taken over. Most tests build a match from a
 * sample request, let it run with blank input through play and then look at its events, fighters
 * or drawn positions.
 */
import { expect, it } from 'vitest';
import { blankInput, FIXED_DT, obstaclePenetration } from '../../../game/sim';
import type { MatchModeId } from '../../../game/wire/match-modes';
import { simOptionsFromRequest } from '../../../game/wire/match-request';
import { sampleRequest } from '../testing/sample-matches';
import { LocalMatch } from './local-match';

const matchOf = (mode: MatchModeId) => new LocalMatch(simOptionsFromRequest(sampleRequest(mode)));

function play(match: LocalMatch, seconds: number): void {
  for (let frame = 0; frame < seconds * 10; frame++) match.advance(0.1, blankInput());
}

it('steps at a fixed rate and does not chase a long stall', () => {
  const match = matchOf('practice');
  // 0.9 of a step is too little, 0.2 more makes 1.1 and so one step, and the full second is cut to
  // 0.25 s, which holds 7.
  expect([FIXED_DT * 0.9, FIXED_DT * 0.2, 1].map((dt) => match.advance(dt, null))).toEqual([0, 1, 7]);
});

it('gives a one-shot press to the first step of a frame only', () => {
  const dashes = (oneShots: 'dash'[]) => {
    const match = matchOf('practice');
    play(match, 2);
    match.drain();
    // The cooldown outlasts the first two steps. A held dash therefore goes off later in the
    // frame, while a one-shot is gone by then.
    match.state.fighters[0].dashCd = FIXED_DT * 2.5;
    match.advance(0.2, { ...blankInput(), mx: 1, dash: true }, oneShots);
    return match.drain().some(({ type }) => type === 'dash');
  };
  expect([dashes([]), dashes(['dash'])]).toEqual([true, false]);
});

it('passes the last knock-out on once', () => {
  const match = matchOf('duel');
  play(match, 120);
  expect(match.state.over).toBe(true);
  expect(match.drain().filter(({ type }) => type === 'eliminate')).toHaveLength(1);
});

it('draws a runner ahead but never into a rock, unless it phases', () => {
  const match = matchOf('practice');
  const { state } = match;
  const rock = state.arena.obstacles.find(({ kind }) => kind === 'rock') ?? state.arena.obstacles[0];
  // At this speed the guess for 0.03 s lies 110 units ahead, which is 10 short of the rock's
  // centre. The time is too short for a step, so the hero itself stays put.
  const hero = Object.assign(state.fighters[1], { x: rock.x - 120, y: rock.y, vx: 110 / 0.03, vy: 0 });
  match.advance(0.03, null);
  const { x, y } = match.pos(1);
  expect(x).toBeGreaterThan(hero.x);
  expect(obstaclePenetration(state, x, y, hero.r, hero.type)).toBeLessThan(0.5);
  hero.phaseT = 1;
  // Even an advance of no time is needed, because pos keeps its answer until the next one.
  match.advance(0, null);
  expect(match.pos(1).x).toBeCloseTo(rock.x - 10);
});

it.each([20, 30, 60, 144])(
  'never draws the hero against the stick or in leaps, at %i frames a second',
  (rate) => {
    const match = matchOf('practice');
    const hero = match.state.fighters[0];
    match.state.arena.obstacles = [];
    play(match, 2);
    const moves: number[] = [];
    for (let frame = 0; frame < 3 * rate; frame++) {
      const before = match.pos(0).x;
      match.advance(1 / rate, { ...blankInput(), mx: Number((frame / rate) % 0.47 < 0.23) });
      moves.push(match.pos(0).x - before);
      expect(Math.abs(match.pos(0).x - hero.x)).toBeLessThan(15);
    }
    expect(Math.min(...moves)).toBeGreaterThan(-0.01);
    // Its own pace plus the 0.4 share that closes the gap makes 1.4, just under this bound.
    expect(Math.max(...moves)).toBeLessThan((1.5 * hero.speed) / rate);
  },
);

it('a resumed match plays on exactly like the original, and keeps the outlines of its walls', () => {
  const original = matchOf('showdown');
  play(original, 8);
  // A resumed match starts with no time left over, so the original must too, or their steps would
  // fall in different frames.
  original.unsteppedSeconds = 0;
  const resumed = matchOf('showdown');
  const outlines = resumed.state.arena.obstacles.map(({ vis }) => vis);
  expect(resumed.resume(JSON.stringify(original.state))).toBe(true);
  expect(resumed.state.arena.obstacles.slice(0, outlines.length).map(({ vis }) => vis)).toEqual(outlines);
  play(original, 5);
  play(resumed, 5);
  expect(JSON.stringify(resumed.state.fighters)).toBe(JSON.stringify(original.state.fighters));
});

it.each(['{', 'null', '{"fighters":[],"projectiles":[],"t":1}', JSON.stringify(matchOf('duel').state)])(
  'refuses a state that does not fit (%#)',
  (text) => {
    const match = matchOf('quickmatch');
    const { state } = match;
    expect(match.resume(text)).toBe(false);
    // Compares by identity: a refusal must leave the very same state object in place.
    expect(match.state).toBe(state);
  },
);
