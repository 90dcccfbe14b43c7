/*
 * Checks the card from three sides: what is kept of a stranger's record, what a save opens and
 * shows, and what a bot draws from its id. The save tests start from a fresh record, change a few
 * fields and read the result through the same functions as the game. The bot tests pin exact
 * results, so a change to the tables or to the order of draws shows up here.
 */
import { describe, expect, it } from 'vitest';
import { BADGES } from '../badges';
import { newSaveRecord } from '../new-save';
import type { SaveRecord } from '../save-record';
import {
  badgeCatalog,
  botCard,
  cardWire,
  FRAMES,
  frameUnlocked,
  notePeak,
  sanitizeCard,
  toggleBadge,
  unlockHint,
} from '.';

/**
 * The given fields replace those of the new record whole: a nested object is not merged with the
 * default one.
 */
const saveWith = (fields: Partial<SaveRecord> = {}) => Object.assign(newSaveRecord('Robin', 'phone'), fields);
const openFrames = (save: SaveRecord) =>
  FRAMES.filter((frame) => frameUnlocked(save, frame)).map(({ id }) => id);

describe("a stranger's card", () => {
  it.each([null, 7, 'gold'])('is none when it is %j', (record) => expect(sanitizeCard(record)).toBeNull());

  // An array counts as a record without fields, so it gives the plain card and not null. In the
  // last case the repeated "r:gold" is dropped first, and then "l:5" falls away as the fourth
  // badge.
  it.each([
    [[], { f: 'classic', b: [], t: null }],
    [
      { f: 'constructor', b: 'r:gold', t: 'auto' },
      { f: 'classic', b: [], t: null },
    ],
    [
      { f: 'gold', b: ['r:gold', 'r:gold', 'l:100', 'm:voltfox:0', 'l:5'], t: 'a:ach_wins100', more: 1 },
      { f: 'gold', b: ['r:gold', 'l:100', 'm:voltfox:0'], t: 'a:ach_wins100' },
    ],
  ])('cuts down %j', (record, sound) => expect(sanitizeCard(record)).toEqual(sound));

  // Each id is tried both as a badge and as a title. They cover unknown keys, text added to a
  // valid id, a tier past the last, a name inherited by every object, and a value that is no
  // string.
  it.each([
    'l:7',
    'l:5px',
    's:season2',
    'r:grandmaster',
    'r:gold:<b>',
    'm:blazelion:4',
    'm:toString:0',
    'a:nothing',
    'x:1',
    5,
  ])('knows no badge or title %j', (id) =>
    expect(sanitizeCard({ b: [id], t: id })).toMatchObject({ b: [], t: null }),
  );
});

describe("the player's own card", () => {
  // The lists leave out the three free frames, which the check puts in front. An achievement opens
  // its frame by the claim alone, with no wins in the save.
  it.each<[Partial<SaveRecord>, string[]]>([
    [{}, []],
    [{ lvl: 10 }, ['grove', 'tidal']],
    [{ trophies: 872 }, ['bronze', 'silver']],
    [{ creatureTrophies: { c1: 750 } }, ['laurel']],
    [{ achClaimed: { ach_wins100: true }, badges: ['haunted'] }, ['champion', 'haunted']],
  ])('with %j opens %j', (fields, frames) => {
    expect(openFrames(saveWith(fields))).toEqual(['classic', 'midnight', 'sunset', ...frames]);
  });

  it('has a way to every frame that is not free', () => {
    // The table has 24 frames. The three free ones have no hint, which leaves 21.
    expect(FRAMES.filter((frame) => unlockHint(frame)?.long)).toHaveLength(21);
  });

  it('keeps what a rank has opened after a fall', () => {
    const save = saveWith({ trophies: 900 });
    notePeak(save);
    Object.assign(save.card, { frame: 'silver', badges: ['r:silver', 'r:gold'] });
    // The copy shares the `card` object, so the peak of 900 goes with it while the trophies read
    // 300. That covers silver but not gold, so "r:gold" is left out.
    expect(cardWire({ ...save, trophies: 300 })).toEqual({ f: 'silver', b: ['r:silver'], t: null });
  });

  it('hides choices that are not earned, and follows the only title by itself', () => {
    const save = saveWith({ creatureTrophies: { c1: 250 } });
    save.card.frame = 'frosted';
    expect(cardWire(save)).toEqual({ f: 'classic', b: [], t: 'm:blazelion:0' });
    // Tier 3 is not owned, and a fixed title does not fall back to the owned tier 0, hence null.
    save.card.title = 'm:blazelion:3';
    expect(cardWire(save).t).toBeNull();
  });

  it('lists the three highest crests and a chosen one, and drops the oldest of four badges', () => {
    const save = saveWith({ lvl: 47 });
    // The fourth toggle pushes out "r:rookie", and the second "l:40" takes that one off again. It
    // is still listed below, as one of the three highest.
    for (const id of ['r:rookie', 'l:5', 'l:40', 'l:45', 'l:40']) toggleBadge(save, id);
    expect(save.card.badges).toEqual(['l:5', 'l:45']);
    expect(badgeCatalog(save).flatMap(({ id }) => (id.startsWith('l:') ? id : []))).toEqual([
      'l:5',
      'l:35',
      'l:40',
      'l:45',
    ]);
  });
});

describe("a bot's card", () => {
  it.each([
    ['Rex', 1, 0, 44, { f: 'master', b: [], t: null }],
    ['Ada', 11, 900, 701, { f: 'classic', b: ['r:bronze'], t: 'm:voltfox:1' }],
    ['Kai', 30, 5000, 5048, { f: 'midnight', b: ['a:ach_top3_50'], t: 'm:voltfox:0' }],
    ['Zoe', 20, 2000, 2177, { f: 'classic', b: ['a:ach_exp25', 'l:5'], t: 'm:voltfox:1' }],
  ])('is the same on every device for %s', (id, lvl, baseTro, trophies, card) => {
    // Rex has a `baseTro` of 0, so his 44 trophies come from the jitter alone.
    expect(botCard(id, { lvl, baseTro, sp: 'voltfox' })).toEqual({ card, trophies });
  });

  it("never wears a season's frame", () => {
    // Level 40 puts every bot at class 1, and 2000 ids are enough for each allowed frame to turn
    // up.
    const frames = Array.from({ length: 2000 }, (_, id) => botCard(`${id}`, { lvl: 40, baseTro: 0 }).card.f);
    // The first 19 rows are those that bots may draw. The two badge frames and the three cosmetic
    // ones must stay behind them in the table for this to hold.
    expect(new Set(frames)).toEqual(new Set(FRAMES.slice(0, 19).map(({ id }) => id)));
  });
});

it('has two crests for each milestone level, named by their trophies', () => {
  // The key speaks of level 10, but the text must speak of trophies.
  expect([Object.keys(BADGES).length, BADGES.lvl10_f.desc]).toEqual([41, 'Reached 1,600 trophies']);
});
