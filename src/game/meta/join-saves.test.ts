import { expect, it } from 'vitest';
import { randomStream } from '../core/rng';
import { grant } from '../rules/economy';
import { joinSaves } from './join-saves';
import { BOT_UID } from './ranked/bots';
import { settleRankedResult } from './ranked/settle';
import { parseRecord } from './restore';
import type { SaveRecord } from './save-record';
import { FIXTURES } from './testing/fixtures';
import { tame } from './world/taming';

const NOW = Date.UTC(2026, 5, 1);
const stored = (save: SaveRecord) => parseRecord(JSON.stringify(save));

/** What two tabs make of the same save without hearing of each other, and what one tab makes of both. */
function playApart(plays: readonly ((save: SaveRecord) => void)[]) {
  const saveAfter = (done: typeof plays) => {
    const save = FIXTURES.week(NOW);
    save.rankedRp = 105;
    for (const play of done) play(save);
    return save;
  };
  const [known, own, other] = [[], [plays[0]], [plays[1]]].map((done) => stored(saveAfter(done)));
  return { joined: joinSaves(known, own, other), inOneTab: stored(saveAfter(plays)) };
}

it('two ranked wins count twice, and the division that both have reached is paid once', () => {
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
