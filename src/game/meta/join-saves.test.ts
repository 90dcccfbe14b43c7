/*
 * Plays the same save on in two separate tabs and checks that joining the results adds up what
 * each has earned, while a prize due once is paid once. `playApart` makes the common save and one
 * save for each play, and joins the three. For comparison it also runs both plays in a row on a
 * single save, and the first two tests expect the joined save to agree with that one. The test of
 * the first days instead compares creatures with values written out by hand, after the joined save
 * has been restored.
 */
import { expect, it } from 'vitest';
import { setFields } from '../core/records';
import { randomStream } from '../core/rng';
import type { SpeciesId } from '../rules/creatures';
import { gainCreatureXp, grant } from '../rules/economy';
import { joinSaves } from './join-saves';
import { newSaveRecord } from './new-save';
import { payMilestone } from './onboarding/first-wins';
import { beginGuidance } from './onboarding/record';
import { openFirstEgg, pickStarter, STARTER_LEVEL } from './onboarding/stages';
import { BOT_UID } from './ranked/bots';
import { settleRankedResult } from './ranked/settle';
import { parseRecord, restoreSave } from './restore';
import type { SaveRecord } from './save-record';
import { FIXTURES } from './testing/fixtures';
import { tame } from './world/taming';

const NOW = Date.UTC(2026, 5, 1);
/**
 * Going through JSON drops undefined fields and cuts shared references, so the saves compared are
 * such as storage would return.
 */
const stored = (save: SaveRecord) => parseRecord(JSON.stringify(save));

function aWeekIn(): SaveRecord {
  return Object.assign(FIXTURES.week(NOW), { rankedRp: 105 });
}

function newGame(): SaveRecord {
  const save = newSaveRecord('Robin', 'phone');
  beginGuidance(save);
  return save;
}

/** What two tabs make of the same save without hearing of each other, and what one tab makes of both. */
function playApart(plays: readonly ((save: SaveRecord) => void)[], begin = aWeekIn) {
  // Each call begins a fresh save, since the plays change it in place and would otherwise leak
  // into one another.
  const saveAfter = (done: typeof plays) => {
    const save = begin();
    for (const play of done) play(save);
    return save;
  };
  // The three lists of plays stand for the common save without any, the first tab and the second
  // tab.
  const [known, own, other] = [[], [plays[0]], [plays[1]]].map((done) => stored(saveAfter(done)));
  return { joined: joinSaves(known, own, other), inOneTab: stored(saveAfter(plays)) };
}

it('two ranked wins count twice, and the division that both have reached is paid once', () => {
  // The pending match is written by hand with the same id that is then settled. Every win gets a
  // new stream from the same seed, so chance does not set the two tabs apart.
  const win = (matchId: string) => (save: SaveRecord) => {
    const rp = save.rankedRp ?? 0;
    const rival = { rivalUid: BOT_UID, rivalName: 'Bob', rivalRp: rp };
    save.rankedPending = { matchId, ...rival, rp, mapId: 'canyon', pickUids: ['c1', 'c2', 'c4'] };
    settleRankedResult(save, {
      matchId,
      ending: 'won',
      now: NOW,
      tzOffsetMin: 0,
      rng: randomStream(1),
    });
  };
  const { joined, inOneTab } = playApart([win('one'), win('other')]);
  const { coins, gems, rankedRp, rankedPeakRp, rankedWins, rankedClaimed, trophies, seasonXp } = inOneTab;
  // Makes sure that a division was in fact reached; with nothing claimed, the comparison below
  // would not show that it is paid once.
  expect(rankedClaimed).not.toEqual({});
  expect(joined).toMatchObject({
    ...{ coins, gems, rankedRp, rankedPeakRp, rankedWins, rankedClaimed, trophies, seasonXp },
  });
});

it('the first prismatics of two species are both known', () => {
  const wild = (sp: 'voltfox' | 'frostbear') => (save: SaveRecord) => {
    tame(save, { sp, lvl: 3, prism: 1 }, NOW);
    grant(save, { dna: 5 });
  };
  const { joined, inOneTab } = playApart([wild('voltfox'), wild('frostbear')]);
  expect(joined).toMatchObject({ prismDex: inOneTab.prismDex, dna: inOneTab.dna });
});

it.each([
  ['the same starter', 'thornstag', ['thornstag']],
  ['starters of their own', 'aquaserpent', ['aquaserpent', 'thornstag']],
] as const)('first days with %s bring each gift once, with all that it has learnt', (_, second, starters) => {
  // Training and stage differ between the tabs, so the expected prize shows what came from which.
  const begin = (starter: SpeciesId, training: number, stage: number) => (save: SaveRecord) => {
    pickStarter(save, starter);
    setFields(save, { wins: 3, matchesPlayed: 3 });
    save.ftue.claims = { m1: true, m2: true, m3: false };
    payMilestone(save, 0);
    openFirstEgg(save);
    // Takes the second creature as the prize, so it relies on the starter coming first in the list
    // and on the calls above having run.
    const [, prize] = save.creatures;
    gainCreatureXp(prize, training);
    setFields(prize, { stage });
    tame(save, { sp: 'voltfox', lvl: 2 }, NOW);
  };
  const { joined } = playApart([begin('thornstag', 30, 0), begin(second, 40, 1)], newGame);
  const { creatures } = restoreSave(joined, newGame()).record;
  // The 70 is 30 + 40, the training of both tabs on one prize; stage 1 comes from the second tab.
  const prize = { sp: 'cinderfox', uid: 'first-wins', lvl: 3, xp: 70, stage: 1 };
  expect(creatures.filter(({ sp }) => sp === 'cinderfox')).toEqual([prize]);
  expect(creatures.find(({ sp }) => sp === 'thornstag')?.lvl).toBe(STARTER_LEVEL);
  // Each play tames a voltfox of its own, and both must survive the join. Sorting leaves the order
  // open but still counts duplicates.
  expect(creatures.map(({ sp }) => sp).sort()).toEqual(
    [...starters, 'cinderfox', 'voltfox', 'voltfox', 'voltfox'].sort(),
  );
});
