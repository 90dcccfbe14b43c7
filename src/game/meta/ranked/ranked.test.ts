/*
 * Checks the ranked rules as a player meets them: ladder, payments, seasons, match results, team
 * checks and bots. Most cases start from a fixture save with a few fields replaced, run one
 * function that changes the save, and compare both its answer and the save. Time and chance are
 * fixed, so the expected numbers can be worked out by hand from the tables in the tested modules.
 */
import { describe, expect, it, onTestFinished } from 'vitest';
import { randomStream } from '../../core/rng';
import { registerTexts, useLanguage } from '../../core/texts';
import { SPECIES_IDS } from '../../rules/creatures';
import type { SaveRecord } from '../save-record';
import { FIXTURE_TIME, FIXTURES } from '../testing/fixtures';
import { botSkillForRp, botTrainer, buildBotRoster, pickBotBan } from './bots';
import { rpRankOf } from './ladder';
import { MAPS, pickMap, pickMapAvoiding } from './maps';
import { rivalDisplay } from './names';
import { bestOfEachSpecies, checkedTeam, type PickRecord } from './picks';
import { botRpDelta, rpDelta } from './points';
import { settleRankUpRewards } from './rewards';
import { rollSeason, SEASONS, softResetRp } from './seasons';
import { type Ending, settleRankedResult } from './settle';

const NOW = Date.parse(FIXTURE_TIME);
const saveWith = (fields: Partial<SaveRecord>): SaveRecord => ({ ...FIXTURES.week(NOW), ...fields });
/**
 * Levels 1, 4, 7 and 10, all at stage 0, so the last one is the strongest.
 */
const ROSTER = SPECIES_IDS.slice(0, 4).map(
  (sp, place): PickRecord => ({ uid: `c${place}`, sp, lvl: 1 + 3 * place, stage: 0 }),
);

/**
 * Books a whole match. The pending record is written anew each time because settling deletes it,
 * and the rival has the player's own RP, so a person as rival means 20 points up or down.
 */
function play(save: SaveRecord, ending: Ending, rivalUid = 'ann') {
  const rp = save.rankedRp ?? 0;
  save.rankedPending = {
    matchId: 'm',
    rivalUid,
    rivalName: '',
    rp,
    rivalRp: rp,
    mapId: 'canyon',
    pickUids: [],
  };
  return settleRankedResult(save, { matchId: 'm', ending, now: NOW, tzOffsetMin: 0, rng: () => 0.5 });
}

describe('the ladder', () => {
  // Covers points below 0, both sides of a division's floor, and the top, where no next division
  // is left.
  it.each([
    [-5, 'Unranked', 0, 60],
    [59, 'Unranked', 59, 60],
    [60, 'Bronze I', 0, 60],
    [1759, 'Grandmaster II', 99, 100],
    [5000, 'Grandmaster III', 3240, null],
  ])('ranks %i RP as %s', (rp, label, rpIntoDiv, rpForNextDiv) =>
    expect(rpRankOf(rp)).toMatchObject({ label, rpIntoDiv, rpForNextDiv }),
  );

  it('pays by the rival, and less for a bot the higher the rank', () => {
    // A gap of exactly 100 still counts as equal, in both directions; 101 does not.
    expect([600, 601, 400, 399].map((rival) => rpDelta(500, rival, true))).toEqual([20, 28, 20, 14]);
    // 1300 RP is Master, where a bot counts a quarter. `Math.round` takes halves upwards: -10
    // gives -2.5 and then -2, 14 gives 3.5 and then 4, and -26 gives -6.5 and then -6.
    expect(
      [1500, 1300, 1100].flatMap((bot) => [true, false].map((won) => botRpDelta(1300, bot, won))),
    ).toEqual([7, -2, 5, -5, 4, -6]);
  });

  it('pays every rank-up once', () => {
    const save = saveWith({ rankedRp: 700 });
    // 700 RP has reached Platinum I: 3 × 150 + 3 × 200 + 3 × 300 + 400 = 2350 coins, and 10 + 15 +
    // 20 + 25 = 70 gems.
    expect([settleRankUpRewards(save), settleRankUpRewards(save)]).toEqual([{ coins: 2350, gems: 70 }, null]);
  });

  it('marks a bot in the words of the player', () => {
    registerTexts('ja', { 'ranked.rival.bot': '{name}(ボット)' });
    useLanguage('ja');
    // Registered before the expectation, so the language is set back even when that fails.
    onTestFinished(() => useLanguage('en'));
    const { name, uid } = botTrainer(500, () => 0.5);
    expect([name, rivalDisplay(name, uid)]).toEqual(['Crystal Sentinel (Bot)', 'Crystal Sentinel(ボット)']);
  });

  it('never repeats the last arena', () => {
    const seeds = Array.from({ length: 80 }, (_, index) => `seed${index}`);
    // Shows first that these seeds reach every arena, so the loop below tries each of them as the
    // last one.
    expect(new Set(seeds.map(pickMap)).size).toBe(MAPS.length);
    for (const seed of seeds) expect(pickMapAvoiding(seed, pickMap(seed).id)).not.toBe(pickMap(seed));
  });
});

describe('a season', () => {
  // Gold falls to the floor of Silver, Bronze to 0, and Grandmaster to the floor of Master.
  it('drops the player one tier', () => expect([540, 180, 2000].map(softResetRp)).toEqual([240, 0, 1260]));

  it('pays once, also after several missed seasons and a reload', () => {
    const save = saveWith({ rankedRp: 540, rankedWins: 9, rankedLosses: 2 });
    // Both seasons are over by now. The second closes without a prize, as no match was played in
    // it, and so the answer still tells of the first.
    const late = SEASONS[1].endsAtUtcMs;
    expect(rollSeason(save, SEASONS[0].endsAtUtcMs - 1)).toBeNull();
    expect(rollSeason(save, late)).toMatchObject({
      paid: { coins: 1000, gems: 20 },
      endedNum: 1,
      seasonNum: 2,
      began: true,
    });
    expect(save).toMatchObject({ rankedRp: 240, rankedWins: 0, rankedLifetime: { wins: 9, peakRp: 540 } });
    expect(Object.keys(save.rankedClaimed ?? {})).toHaveLength(4);
    // Closing the second season marked it as claimed even though it paid nothing, so a win booked
    // afterwards opens no prize.
    expect(rollSeason({ ...JSON.parse(JSON.stringify(save)), rankedWins: 1 }, late)).toBeNull();
  });

  it('keeps the rank when it is the last', () => {
    const save = saveWith({ rankedRp: 540, rankedWins: 1, rankedSeasonId: 'S2' });
    expect(rollSeason(save, SEASONS[1].endsAtUtcMs)).toMatchObject({ paid: { coins: 1000 }, began: false });
    // No season follows, so there is no reset and no note about a new rank.
    expect([save.rankedRp, save.rankedSeasonNote]).toEqual([540, undefined]);
  });
});

describe('a result', () => {
  it('pays only the division just reached, and only once', () => {
    const save = saveWith({ rankedRp: 230 });
    const { coins } = save;
    const settled = play(save, 'won');
    // From 230 to 250 crosses the Silver floor at 240. The Bronze rewards are below the old RP and
    // stay out of the sum.
    expect(settled).toMatchObject({ newRp: 250, rankUpReward: { coins: 200, gems: 15 } });
    expect(save.coins).toBe(coins + 200 + (settled?.reward.coins ?? 0));
    expect(
      settleRankedResult(save, { matchId: 'm', ending: 'won', now: NOW, tzOffsetMin: 0, rng: () => 0 }),
    ).toBeNull();
    // The loss is played first and drops below Silver; the win climbs back, but the claim mark has
    // outlived the drop.
    expect([play(save, 'lost')?.newRp, play(save, 'won')?.rankUpReward]).toEqual([230, null]);
  });

  it('stops at 0 RP, and pays ten losses a day', () => {
    const save = saveWith({ rankedRp: 10 });
    const losses = Array.from({ length: 11 }, () => play(save, 'lost'));
    // The change is told in full although only 10 points were there to lose.
    expect(losses[0]).toMatchObject({ rpDelta: -20, newRp: 0 });
    // The tenth loss and the eleventh.
    expect(losses.slice(9).map((loss) => [Boolean(loss?.reward.coins), Boolean(loss?.seasonXp)])).toEqual([
      [true, true],
      [false, false],
    ]);
    expect(save.rankedForm).toHaveLength(8);
  });

  it('pays nothing for a match that was left', () => {
    const save = saveWith({ rankedRp: 50 });
    const before = { coins: save.coins, gems: save.gems, dna: save.dna, seasonXp: save.seasonXp };
    // Leaving costs the same 20 points as a loss.
    expect(play(save, 'left')).toMatchObject({ won: false, newRp: 30, reward: {}, seasonXp: 0 });
    expect(save).toMatchObject({ ...before, rankedLosses: 1, rankedForm: ['L'] });
  });

  it('halves a bot at Platinum', () =>
    expect(play(saveWith({ rankedRp: 700 }), 'won', 'bot')).toMatchObject({ rpDelta: 10, botRpScale: 0.5 }));
});

describe('a team', () => {
  const [first, second, third, banned] = ROSTER;
  // Each team breaks one rule. The stranger keeps an owned uid but names another species, so a
  // matching uid alone is not enough.
  it.each([
    ['a banned species', [first, second, banned]],
    ['a creature twice', [first, second, second]],
    ['a raised level', [first, second, { ...third, lvl: 11 }]],
    ['a borrowed prism', [first, second, { ...third, prism: 1 }]],
    ['a stranger', [first, second, { ...third, sp: SPECIES_IDS[9] }]],
    ['too few', [first, second]],
  ])('is refused with %s', (_, team) => expect(checkedTeam(team, ROSTER, banned.sp)).toBeNull());

  it('is accepted in its order', () =>
    expect(checkedTeam([third, first, second], ROSTER, banned.sp)).toEqual([third, first, second]));

  it('fields the prismatic of a species before the higher level', () => {
    // Level 1 against level 10, so the level cannot be what decides.
    const prism: PickRecord = { ...banned, uid: 'p', lvl: 1, prism: 1 };
    expect(bestOfEachSpecies([banned, prism])).toEqual([prism]);
  });
});

describe('a bot', () => {
  it('is shaped after the three strongest species', () => {
    // The strongest three have levels 4, 7 and 10, with a mean of 7; level 1 is left out. Four
    // creatures make a bot roster of five.
    expect(buildBotRoster(ROSTER, SPECIES_IDS).map(({ lvl }) => lvl)).toEqual([6, 7, 8, 6, 7]);
    expect(botSkillForRp(500)).toBeCloseTo(0.386, 3);
  });

  it('bans the strongest more often the better it is', () => {
    // One seeded stream serves both skills, which makes the counts repeatable.
    const random = randomStream(1);
    const hits = (skill: number) =>
      Array.from({ length: 200 }, () => pickBotBan(ROSTER, skill, random)).filter((sp) => sp === ROSTER[3].sp)
        .length;
    expect(hits(1)).toBeGreaterThan(1.5 * hits(0.08));
  });
});
