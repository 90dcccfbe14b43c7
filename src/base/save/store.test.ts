// @vitest-environment happy-dom
import { beforeEach, describe, expect, it, onTestFinished, vi } from 'vitest';
import { pickOne } from '../../game/core/chance';
import { keys } from '../../game/core/keys';
import { report } from '../../game/core/report';
import { randomStream } from '../../game/core/rng';
import { bookMatch } from '../../game/meta/matches/pay';
import { newCreature } from '../../game/meta/new-save';
import { seasonedSave } from '../../game/meta/testing/damaged-saves';
import { creatureXpEver, grant } from '../../game/rules/economy';
import { standInStorage } from '../platform/testing/stand-ins';
import * as saves from './index';
import { keptCopies, MOST_KEPT_COPIES } from './kept-copies';

const GOOD = JSON.stringify(seasonedSave());
/**
 * Each test gets a new object here, and `stored` reads the variable when it is called, so it sees
 * the storage of the running test.
 */
let storage = standInStorage();
const stored = () => JSON.parse(storage.content[keys.save]);

/**
 * Without a text, storage stays as it is, so a second call acts as the next start of the same
 * player.
 */
function startWith(text?: string): saves.SaveOrigin {
  if (text !== undefined) storage.content[keys.save] = text;
  return saves.openSave();
}

function earn(reward: saves.Reward): void {
  saves.updateSave((save) => void grant(save, reward));
}

// The save module is not reloaded here and keeps its own variables from test to test. That is why
// the tests open a save before they check anything.
beforeEach(() => {
  storage = standInStorage();
  report.clear();
});

describe('opening the save', () => {
  it('gives a new player the starters, and the pending name once', () => {
    storage.content[keys.pendingProfileName] = 'Ada';
    expect(startWith()).toBe('new');
    expect(stored()).toMatchObject({ name: 'Ada', coins: 1200, gems: 204, dna: 55, daily: { freezes: 2 } });
    expect(saves.S.creatures.map(({ uid }) => uid)).toEqual(['c1', 'c2', 'c3']);
    expect(saves.uid()).toBe('c4');
    // The first start removed the pending name from storage as it read it, so this second game
    // falls back to a random one: two capitalised words and a number from 10 to 99.
    saves.newGame();
    expect(saves.S.name).toMatch(/^[A-Z][a-z]+[A-Z][a-z]+[1-9]\d$/);
  });

  it('writes nothing while storage could not be read, even once it can again', () => {
    storage.unreadable = true;
    expect(startWith(GOOD)).toBe('unreadable');
    // Readable storage alone does not lift the block. The page still holds a made-up record, and
    // saving that would replace the real one. Only a successful read through `openSave` or `load`
    // ends it.
    storage.unreadable = false;
    earn({ coins: 5 });
    saves.newGame();
    expect(storage.content[keys.save]).toBe(GOOD);
    expect(saves.openSave()).toBe('loaded');
    expect([saves.S.coins, saves.save()]).toEqual([8765, true]);
  });

  it('keeps every unreadable text, and never replaces an older one', () => {
    // The third text equals the first, so it adds no copy. 'null' is valid JSON but no record, and
    // is kept like a broken text.
    for (const text of ['{', 'null', '{']) expect(startWith(text)).toBe('lost');
    expect(keptCopies()).toEqual(['{', 'null']);
    expect(storage.content[keys.saveCorrupt]).toBe('{');
    expect(report.list()[1]).toMatchObject({
      tag: 'save.corrupt',
      msg: 'save is not an object',
      extra: { bytes: 4 },
    });
  });

  it('keeps only so many copies, the fullest ones, and can erase them', () => {
    // The texts are 1, 2, 3 and so on braces long, one more than may be kept. The single brace has
    // to give way, hence `slice(1)` below.
    const texts = Array.from({ length: MOST_KEPT_COPIES + 1 }, (_, index) => '{'.repeat(index + 1));
    for (const text of texts) startWith(text);
    expect(keptCopies().sort()).toEqual(texts.slice(1));
    saves.removeKeptCopies();
    expect(Object.keys(storage.content).filter((key) => key.includes('corrupt'))).toEqual([]);
  });

  it('remembers a rescue over later starts, until it is accepted', () => {
    // Cutting off the end breaks the JSON, so the record is salvaged, and opening writes it back
    // whole. The next start therefore loads normally, while the noted origin still says
    // 'repaired'.
    startWith(GOOD.slice(0, -40));
    expect([startWith(), saves.saveOrigin()]).toEqual(['loaded', 'repaired']);
    saves.acceptRescue();
    expect([startWith(), saves.saveOrigin()]).toEqual(['loaded', 'loaded']);
  });

  it('leaves a damaged text in place until there is room to keep it', () => {
    const cut = GOOD.slice(0, -40);
    // Only keys with 'corrupt' in them are refused. The save itself would fit, but `save` must
    // first get rid of the text it has to keep, and gives up before writing when it can't.
    storage.fullFor = /corrupt/;
    expect(startWith(cut)).toBe('repaired');
    expect([saves.save(), storage.content[keys.save]]).toEqual([false, cut]);
    storage.fullFor = undefined;
    expect([saves.save(), keptCopies(), stored().coins]).toEqual([true, [cut], 8765]);
  });

  it('keeps a later version once, and switches developer modes off', () => {
    // The first start copies the text as the later version left it. `earn` then rewrites the save,
    // and the next start finds a copy with the same schema number, so it adds no second one.
    startWith(JSON.stringify({ ...seasonedSave(), schema: 7, devMode: true }));
    earn({ gems: 1 });
    startWith();
    expect([keptCopies().length, saves.S.schema, saves.S.devMode]).toEqual([1, 7, false]);
  });
});

describe('saving', () => {
  beforeEach(() => void startWith(GOOD));

  it('writes the save and its turn only when they differ from storage, and no broken balance', () => {
    // Both amounts are set to 0 before writing. The second `save` finds its own text in storage
    // and writes nothing, so the count stays at 2: the save and its turn.
    Object.assign(saves.S, { coins: -5, gems: Number.NaN });
    saves.save();
    saves.save();
    expect([storage.writes, stored().coins, stored().gems]).toEqual([2, 0, 0]);
  });

  it('says so when the disk is full, and keeps the progress in memory', () => {
    const listener = vi.fn();
    onTestFinished(saves.onSaveEvent(listener));
    storage.fullFor = /./;
    earn({ coins: 35 });
    // A failed write does not roll back `updateSave`; only a throwing change does. Memory has 8765
    // + 35 = 8800, while storage still has the old text.
    expect([saves.S.coins, storage.content[keys.save]]).toEqual([8800, GOOD]);
    expect(listener).toHaveBeenCalledWith('writeFailed');
  });

  it.each(['pagehide', 'visibilitychange'])(
    'saves by itself at the next %s once there is room',
    (leaving) => {
      onTestFinished(saves.followOtherTabs());
      storage.fullFor = /./;
      earn({ coins: 35 });
      storage.fullFor = undefined;
      // `pagehide` is listened for on the window and a change of visibility on the document, so
      // sending to both lets one body serve both cases. After the first successful save nothing is
      // pending, and no further write follows.
      window.dispatchEvent(new Event(leaving));
      document.dispatchEvent(new Event(leaving));
      expect([storage.writes, stored().coins]).toEqual([2, 8800]);
    },
  );

  it('keeps what storage had no room for when another tab saves', () => {
    storage.fullFor = /./;
    earn({ coins: 35 });
    // The other tab started from the same 8765 coins and changed only `haptics`. As the last write
    // here failed, taking over its save joins in the 35 coins that exist in this page alone.
    storage.content[keys.save] = JSON.stringify({ ...JSON.parse(GOOD), haptics: false });
    storage.fullFor = undefined;
    earn({ gems: 1 });
    expect(stored()).toMatchObject({ coins: 8800, haptics: false });
  });

  it('takes back a half-made change, in the very objects that others hold', () => {
    // Held from before the change, this reference must still be the creature in `S` afterwards. A
    // rollback that swapped in new objects would leave its holders with a stale one.
    const [creature] = saves.S.creatures;
    saves.updateSave((record) => {
      Object.assign(record, { coins: 1, haptics: false });
      creature.lvl = 11;
      record.creatures.pop();
      throw new Error('halfway');
    });
    expect(saves.S).toEqual(JSON.parse(GOOD));
    expect(saves.S.creatures[0]).toBe(creature);
    expect([storage.writes, report.counts()['save.update']]).toEqual([0, 1]);
  });

  it('refuses while a pulled save waits to be loaded', () => {
    // Storage now has 3 coins and memory 8765. Saving at this point would overwrite the pulled
    // record, so `save` refuses until that record has been loaded.
    saves.storeOtherSave(JSON.stringify({ ...seasonedSave(), coins: 3 }));
    expect(saves.save()).toBe(false);
    saves.mvAdoptPulledSave();
    expect([saves.S.coins, saves.save()]).toEqual([3, true]);
    storage.content[keys.save] = '5';
    expect(saves.mvAdoptPulledSave).toThrow('pulled save unreadable');
  });

  // Nothing listens for the event 'none'. In that case the news is found by `updateSave`, which
  // compares storage with the text it last knew before it applies a change.
  it.each([
    ['just now', () => new StorageEvent('storage', { key: keys.save })],
    ['while it was away', () => new Event('pageshow')],
    ['without its noticing', () => new Event('none')],
  ])('takes over what another tab saved %s, before it saves again', (_when, news) => {
    onTestFinished(saves.followOtherTabs());
    storage.content[keys.save] = JSON.stringify({ ...seasonedSave(), wins: 13 });
    window.dispatchEvent(news());
    earn({ dna: 1 });
    expect(stored()).toMatchObject({ wins: 13, dna: 100 });
  });
});

describe('two tabs that play while storage has no room', () => {
  async function openTwoTabs(): Promise<[typeof saves, typeof saves]> {
    startWith(GOOD);
    // After the reset, the import yields a second instance of the module with its own `S` and its
    // own idea of what is stored. Both use the same storage, as two tabs do.
    vi.resetModules();
    const otherTab: typeof saves = await import('./index');
    otherTab.openSave();
    return [saves, otherTab];
  }

  /** What only grows, however the tabs take turns. */
  const gainsIn = ({ coins, trophies, creatures, lifeStats = {}, matchAccounts = [] }: saves.SaveRecord) => ({
    coins,
    trophiesHeld: trophies,
    ...lifeStats,
    creatures: creatures.length,
    matches: matchAccounts.length,
    ...Object.fromEntries(
      creatures.map((creature) => [`xp ${creature.uid}`, Math.round(1000 * creatureXpEver(creature))]),
    ),
  });

  it.each([1, 2, 3, 4, 5, 6, 7, 8])('lose and double nothing in random run %i', async (seed) => {
    const rng = randomStream(seed);
    const tabs = await openTwoTabs();
    const truth: Record<string, number> = gainsIn(saves.S);
    // Only creatures that both tabs had from the start fight. One caught later may get a new uid
    // when the saves are joined, so its xp could not be followed by name.
    const old = saves.S.creatures.map(({ uid }) => uid);
    // Adds to `truth` what this one match changed, whether or not it reaches storage. If coins go
    // from 8765 to 8800, `truth.coins` grows by 35, whichever tab played.
    function play(save: saves.SaveRecord, id: string): void {
      const before: Record<string, number> = gainsIn(save);
      const won = rng() < 0.7;
      const end = { kind: 'heist', uid: pickOne(rng, old), won, draw: false, kills: 2 } as const;
      const score = { mine: 2, theirs: 1 };
      const deeds = { caps: 1, returns: 0, carrierKOs: 0 };
      bookMatch(save, { id }, 'heist', { ...end, score, deeds }, { now: 1e12, tzOffsetMin: 0, rng });
      if (rng() < 0.2) save.creatures.push(newCreature(save, 'voltfox'));
      for (const [gain, amount] of Object.entries(gainsIn(save)))
        if (!gain.startsWith('xp') || gain in before)
          truth[gain] = (truth[gain] ?? 0) + amount - (before[gain] ?? 0);
    }
    // Storage refuses in about four steps of five, so gains pile up in both tabs. The step number
    // makes each match id unique.
    for (let step = 0; step < 30; step++) {
      storage.fullFor = rng() < 0.8 ? /./ : undefined;
      const tab = pickOne(rng, tabs);
      if (rng() < 0.8) tab.updateSave((save) => play(save, `match ${step}`));
      else tab.save();
    }
    storage.fullFor = undefined;
    // One round is not enough: the first tab saves before the second has added its gains. In the
    // second round it takes those over too.
    for (const tab of [...tabs, ...tabs]) tab.save();
    for (const save of [saves.S, tabs[1].S, stored()]) {
      expect(gainsIn(save)).toMatchObject(truth);
      // `truth.creatures` counts them all, so the set is smaller if two creatures added in
      // different tabs still share a uid.
      expect(new Set(save.creatures.map(({ uid }: saves.CreatureRecord) => uid)).size).toBe(truth.creatures);
    }
  });

  it('are given one new game, though both have begun one', async () => {
    storage.fullFor = /./;
    startWith();
    vi.resetModules();
    const otherTab: typeof saves = await import('./index');
    otherTab.openSave();
    earn({ coins: 5 });
    otherTab.updateSave((save) => void grant(save, { coins: 7 }));
    storage.fullFor = undefined;
    for (const tab of [saves, otherTab]) tab.save();
    // What a new game starts with counts as known, not as gained. Only the 5 and the 7 are joined
    // to the 1200 coins, and the three starters are not doubled.
    expect([stored().coins, stored().creatures.length]).toEqual([1212, 3]);
  });

  it('take none of it into a game that one of them has begun anew', async () => {
    const [one, other] = await openTwoTabs();
    storage.fullFor = /./;
    one.updateSave((save) => void grant(save, { coins: 5000 }));
    storage.fullFor = undefined;
    other.newGame();
    one.save();
    expect([stored().coins, one.S.creatures.length]).toEqual([1200, 3]);
  });
});

it('a choice keeps what another tab has earned in the same moment', () => {
  startWith(GOOD);
  storage.content[keys.save] = JSON.stringify({ ...seasonedSave(), wins: 13, coins: 9000, rankedRp: 20 });
  saves.S.selectedFighter = 'c1';
  saves.S.haptics = false;
  // No write has failed here, yet `save` joins its own changes into the other tab's text.
  // `updateSave` would have taken that text over first and lost them.
  saves.save();
  const joined = { wins: 13, coins: 9000, rankedRp: 20, selectedFighter: 'c1', haptics: false };
  expect([stored(), saves.S]).toMatchObject([joined, joined]);
  storage.content[keys.save] = JSON.stringify({ ...seasonedSave(), rankedRp: 40 });
  // `newGame` takes over the other tab's text before replacing it. Otherwise the save that follows
  // would see it as foreign and join the old game into the new one.
  saves.newGame();
  expect([stored().wins, stored().rankedRp]).toEqual([0, undefined]);
});

describe('a page that is older than the save', () => {
  const LATER = JSON.stringify({ ...seasonedSave(), schema: 2, seasonClaimed: ['s3-1'] });

  it.each([
    ['has heard of it', () => window.dispatchEvent(new StorageEvent('storage', { key: keys.save }))],
    ['slept through the news', () => {}],
  ])('writes nothing and asks for a reload when it %s', (_how, news) => {
    const listener = vi.fn();
    startWith(GOOD);
    onTestFinished(saves.followOtherTabs());
    onTestFinished(saves.onSaveEvent(listener));
    storage.content[keys.save] = LATER;
    news();
    earn({ coins: 1 });
    expect(storage.content[keys.save]).toBe(LATER);
    expect(listener).toHaveBeenLastCalledWith('outdated');
  });
});

describe('a commit', () => {
  // Takes the coins and raises the level before it looks at the balance, so a refusal is only
  // right if `commit` undoes both. From 8765 the first purchase leaves 3765, and the second would
  // leave -1235.
  function buy(record: saves.SaveRecord) {
    record.coins -= 5000;
    record.creatures[0].lvl += 1;
    return record.coins < 0 ? ({ ok: false, reason: 'coins' } as const) : ({ ok: true } as const);
  }
  const coinsAndLevel = ({ coins, creatures }: saves.SaveRecord) => [coins, creatures[0].lvl];

  beforeEach(() => void startWith(GOOD));

  it('is saved whole, or refused whole', () => {
    expect([saves.commit(buy), saves.commit(buy)]).toEqual([{ ok: true }, { ok: false, reason: 'coins' }]);
    expect([saves.S, stored()].map(coinsAndLevel)).toEqual([
      [3765, 2],
      [3765, 2],
    ]);
  });

  it('is taken back when it cannot be saved', () => {
    // Unlike `updateSave`, which keeps unsaved progress in memory, a commit that cannot be stored
    // must leave `S` as it was.
    storage.fullFor = /./;
    expect(saves.commit(buy)).toEqual({ ok: false, reason: 'notSaved' });
    expect(saves.S).toEqual(JSON.parse(GOOD));
  });

  it('cannot spend what another tab has just spent', () => {
    // Memory still shows 8765 coins, enough to buy. The refusal proves that the stored 3765 is
    // taken over before `buy` runs.
    storage.content[keys.save] = JSON.stringify({ ...seasonedSave(), coins: 3765 });
    expect(saves.commit(buy)).toEqual({ ok: false, reason: 'coins' });
  });
});

it('knows the lead creature and the forms seen', () => {
  startWith(GOOD);
  const { S } = saves;
  S.selectedFighter = 'c1';
  expect(saves.leadCreature()).toBe(S.creatures[0]);
  // No creature has this uid, so the lead falls to another one instead of to nothing.
  S.selectedFighter = 'sold';
  expect(saves.leadCreature()?.uid).toBe('c4');
  // The result 5 is 1 + 4. Only the 1 is set here, so the 4 has to come from elsewhere in the
  // save.
  S.dexSeen.voltfox = 1;
  expect([saves.dexSeenBits('voltfox'), saves.totalDexFound()]).toEqual([5, 5]);
});
