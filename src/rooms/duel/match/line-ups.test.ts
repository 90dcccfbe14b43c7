// @vitest-environment happy-dom
import { beforeEach, expect, it } from 'vitest';
import { newGame, S } from '../../../base/save';
import { chosenFighter } from '../../../base/save/duel-roster';
import { lend } from '../../../base/ui/testing/app-page';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import type { ShowdownMode } from '../../../game/rules/modes';
import { order, pick, seeded } from '../species-choice';
import { makeFillBots } from './fill-bots';
import { botDifficulty, buildShowdownBots, bushWarRoster, heistRoster, mutationRoster } from './line-ups';

/**
 * Levels and stages depend on Math.random, so a single line-up could miss a value. Forty line-ups
 * of nine bots give 360 draws, enough that all three jitter results turn up for practical
 * purposes.
 */
const LINE_UPS = 40;

const lead = (lvl: number) => ({ sp: 'blazelion' as const, lvl });
const many = <Bot>(draw: () => Bot[]) => Array.from({ length: LINE_UPS }, draw);
/**
 * The comparator matters: the default sort compares as text and would put 10 before 8.
 */
const spread = (values: number[]) => [...new Set(values)].sort((one, other) => one - other);
const installed = (species: string[]) =>
  lend({ packs: { creature: { state: (sp: string) => (species.includes(sp) ? 'have' : 'need') } } });

beforeEach(() => {
  newGame();
  // While this flag is on, the bots of a first match are capped, which would hide the numbers that
  // the tests below expect.
  S.ftue.active = false;
});

// Halfway between two points of the curve gives the middle: 650 lies between 300 and 1000, hence
// 0.035. Experience adds to that: level 7 is 6 of 12 levels and 15 games are a quarter of 60, so
// 0.02 + 0.02 * 0.75 = 0.035. The last row would reach 1.02 and is cut to 1.
it.each([
  [{ trophies: 300 }, 0.02],
  [{ trophies: 650 }, 0.035],
  [{ trophies: 1000 }, 0.05],
  [{ trophies: 22_500 }, 0.74],
  [{ trophies: 0, lvl: 7, wins: 10, losses: 5 }, 0.035],
  [{ trophies: 30_000, lvl: 40, wins: 500 }, 1],
])('the difficulty of %o is %f', (progress, difficulty) => {
  Object.assign(S, progress);
  expect(botDifficulty()).toBeCloseTo(difficulty, 9);
});

// The pairs at 999 and 1000 trophies stand on both sides of the veteran border. For ranked at 1000
// with a lead of 8, power is 0.55, so the level is round(8 * 0.8025) = 6, plus 3, plus or minus 1.
// Stage 2 needs more than 0.55, so these bots stay at stage 1.
it.each<[ShowdownMode, number, number, number[], number[], number]>([
  ['quick', 0, 6, [2, 3, 4], [0], 0.02],
  ['ranked', 999, 6, [6, 7, 8], [0], 0.12],
  ['ranked', 1000, 8, [8, 9, 10], [1], 0.15],
  ['elite', 999, 1, [6, 7, 8], [1], 0.05],
  ['elite', 1000, 11, [11], [2], 0.05],
])('%s at %i trophies, against a lead of level %i', (mode, trophies, lvl, levels, stages, skill) => {
  S.trophies = trophies;
  const lineUps = many(() => buildShowdownBots(mode, lead(lvl)));
  expect(spread(lineUps.flat().map((bot) => bot.lvl))).toEqual(levels);
  expect(spread(lineUps.flat().map((bot) => bot.stage))).toEqual(stages);
  // The skill hangs on the seat and not on chance, so one line-up is enough. Seats 0 and 5 have
  // the mixes 0.75 and 1.3.
  expect([lineUps[0][0].skill, lineUps[0][5].skill]).toEqual(
    [0.75, 1.3].map((mix) => expect.closeTo(skill * mix, 3)),
  );
});

it("a first match caps the bots' power and every bot's skill", () => {
  S.trophies = 25_000;
  S.ftue.active = true;
  const bots = buildShowdownBots('quick', lead(11));
  // The cap is applied again after the mix of the seat; otherwise a mix of 1.3 would lift a bot
  // above it.
  expect(Math.max(...bots.map(({ skill }) => skill))).toBe(0.06);
  expect(spread(bots.map(({ stage }) => stage))).toEqual([0]);
});

it('no name is used twice, no species three times, and the own species at most once', () => {
  for (const bots of many(() => buildShowdownBots('quick', lead(3)))) {
    const uses = (sp: string) => bots.filter((bot) => bot.sp === sp).length;
    expect(new Set(bots.map(({ name }) => name)).size).toBe(9);
    // Counting the lead's species double puts both limits into one bound: a second blazelion would
    // count as 4.
    expect(Math.max(...SPECIES_IDS.map(uses), 2 * uses('blazelion'))).toBeLessThanOrEqual(2);
  }
});

// A lead of 5 at difficulty 0.02 gives round(5 * 0.708) = 4 in a team, then the jitter. In a
// mutation match it is round(5 * 0.511) = 3 for the whole field. From 1000 trophies on, the base
// of 0.05 gets the extra of its event.
it('event rosters', () => {
  expect(
    spread(many(() => heistRoster(lead(5)).rivals).flatMap((bots) => bots.map(({ lvl }) => lvl))),
  ).toEqual([3, 4, 5]);
  expect(spread(mutationRoster(lead(5)).bots.map(({ lvl }) => lvl))).toEqual([3]);
  S.trophies = 1000;
  expect([heistRoster(lead(5)).difficulty, bushWarRoster(lead(5)).difficulty]).toEqual(
    [0.11, 0.13].map((difficulty) => expect.closeTo(difficulty, 9)),
  );
});

it('two installed species share 62 % of the picks', () => {
  const pair = SPECIES_IDS.slice(0, 2);
  installed(pair);
  // The two halves of the 62 % end at 0.31 and 0.62, so 0.625 is the first of these draws to reach
  // a species that is not installed.
  expect([0.3, 0.61, 0.625].map((draw) => pick(SPECIES_IDS, () => draw))).toEqual(SPECIES_IDS.slice(0, 3));
});

it('three installed species are the only ones picked, and lead a seeded order', () => {
  // Taken from the end of the list, so that their lead can only come from being installed.
  const three = SPECIES_IDS.slice(-3);
  installed(three);
  expect(pick(SPECIES_IDS, () => 0)).toBe(three[0]);
  const drawn = order(SPECIES_IDS, seeded(3));
  expect([new Set(drawn.slice(0, 3)), drawn.length]).toEqual([new Set(three), SPECIES_IDS.length]);
  expect(order(SPECIES_IDS, seeded(3))).toEqual(drawn);
});

it.each([
  [{ lvl: 1, stage: 0 }, [1, 1, 2], 0.056, [0]],
  [{ lvl: 5, stage: 2 }, [4, 5, 6], 0.12, [0, 1]],
  [{ lvl: 11, stage: 1 }, [10, 11, 12], 0.22, [0, 1]],
])('fill bots measure up to a fighter of %o', (strength, levels, skill, stages) => {
  S.creatures = [{ ...S.creatures[0], ...strength }];
  expect(chosenFighter()).toMatchObject({ lvl: strength.lvl });
  const bots = makeFillBots(3);
  // The seats lie one below, level with and one above the fighter, but not under level 1: hence 1,
  // 1, 2 for a beginner.
  expect(bots.map(({ lvl }) => lvl)).toEqual(levels);
  expect(bots.map((bot) => bot.skill)).toEqual([1, 0.8, 1.2].map((mix) => expect.closeTo(skill * mix)));
  expect(spread(many(() => makeFillBots(3)).flatMap((all) => all.map(({ stage }) => stage)))).toEqual(stages);
});
