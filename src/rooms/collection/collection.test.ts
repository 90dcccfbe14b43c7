// @vitest-environment happy-dom
import { afterEach, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { mvNow } from '../../base/platform/clock';
import { commit, load, newGame, S, type SaveRecord, save } from '../../base/save';
import { go, screenIsReady } from '../../base/ui/navigation';
import { connectDrawing } from '../../base/ui/navigation/navigate';
import { addRoom } from '../../base/ui/navigation/rooms';
import { closeLayers, topLayer } from '../../base/ui/overlays';
import { findAll, pageElement } from '../../base/ui/page';
import { lend, mountAppPage, tap, textOf } from '../../base/ui/testing/app-page';
import { pickOne } from '../../game/core/chance';
import { funFlags } from '../../game/core/flags';
import { randomStream } from '../../game/core/rng';
import { HOUR_MS } from '../../game/core/time-units';
import { autoPick } from '../../game/meta/collection/copies';
import { addEgg, hatch } from '../../game/meta/collection/eggs';
import { merge } from '../../game/meta/collection/merge';
import { collectEgg, startBreeding } from '../../game/meta/collection/nursery';
import { sell } from '../../game/meta/collection/selling';
import { type CreaturePlan, collectionOf } from '../../game/meta/collection/testing/collections';
import { train } from '../../game/meta/collection/training';
import { noteGained } from './forge/duplicates';
import { collectionRoom } from './index';
import { playHatch } from './moments/hatch';
import { waitText } from './nursery/waits';

/**
 * Uids here follow the place in the roster, counted from one: these are the first four, and the
 * last of 300 is `c300`.
 */
const FOUR = ['c1', 'c2', 'c3', 'c4'];
const foxes = (count: number) => Array.from({ length: count }, (): CreaturePlan => ({ sp: 'voltfox' }));
/**
 * Hands back `vi`, which is truthy, so `pass(ms) && value` reads the value after the time has gone
 * by.
 */
const pass = (ms: number) => vi.advanceTimersByTime(ms);
const shows = (selector: string) => document.querySelector(selector) !== null;
const drawFrame = vi.fn();

/**
 * Writes into `S` in place and then saves, so the stored record starts out equal to the shown one.
 * `fields` comes last and may replace the roster or the empty team.
 */
function own(roster: CreaturePlan[], fields: Partial<SaveRecord> = {}): void {
  const { creatures, _uid } = collectionOf(roster);
  Object.assign(S, { creatures, _uid, team: [], ...fields });
  save();
}

/**
 * The screen is drawn only after a wait, so nothing on it may be tapped or read before this
 * resolves.
 */
async function open(
  ...place: Parameters<typeof go<'creature' | 'creatures' | 'nursery' | 'forge'>>
): Promise<void> {
  go(...place);
  await screenIsReady();
}

/**
 * The event bubbles, so a listener further up the page hears it too. Without a matching element
 * nothing is sent, and 200 is the x from which the drag test measures.
 */
function point(type: string, selector: string, clientX = 200): void {
  document
    .querySelector(selector)
    ?.dispatchEvent(new PointerEvent(type, { bubbles: true, pointerId: 1, clientX }));
}

/**
 * Every write throws as a browser's full storage does. The spy is returned so that a test can make
 * room again before it goes on.
 */
function fillStorage() {
  return vi.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError');
  });
}

// Loading the screens once, while the timers are still real, lets `open` find them there later.
// The long limit is for these imports.
beforeAll(async () => {
  addRoom(collectionRoom);
  connectDrawing(drawFrame);
  // The test document has neither animations nor a canvas.
  Object.assign(Element.prototype, { animate: () => ({ finished: Promise.resolve() }) });
  Object.assign(HTMLCanvasElement.prototype, { getContext: () => null });
  await Promise.all(Object.values(collectionRoom.screens ?? {}).map((face) => face.load()));
}, 60_000);

// The clock is faked before the page is mounted, so that timers set from then on move only with
// `pass`.
beforeEach(() => {
  vi.useFakeTimers();
  mountAppPage();
  newGame();
});

afterEach(() => {
  closeLayers();
  // Puts back what was spied on even when a test failed before its own restore, or a full storage
  // would reach the next test.
  vi.restoreAllMocks();
});

// The favourite is the last of the 300 and still gets the first of only 16 cards, so the sorting
// must cover the whole roster and not just the part that is drawn.
it('opens a roster of 300 with a screenful of cards, favourites first', async () => {
  own([...foxes(299), { sp: 'frostbear', fav: true }]);
  await open('creatures');
  const cards = findAll('[data-creature]');
  expect([cards.length, cards[0].dataset.creature]).toEqual([16, 'c300']);
});

describe('holding the train button', () => {
  beforeEach(async () => {
    own(foxes(1), { coins: 50_000 });
    await open('creature', 'c1');
    // Opening the screen may have drawn already. From here the count holds only what the press
    // causes, and the button stays held for each test below.
    drawFrame.mockClear();
    point('pointerdown', '.cd2-train');
  });

  it('trains ever faster on the same button, redraws once, and the release does not train again', () => {
    const button = document.querySelector('.cd2-train');
    // The first training comes at 380 ms, the second by 618 ms, and eight more within the next 990
    // ms, which is less than 124 ms apart on average.
    const counts = [379, 1, 238, 990].map((ms) => pass(ms) && S.trainBumps);
    expect(counts).toEqual([0, 1, 2, 10]);
    // The level on the page has kept up although nothing was redrawn: a redraw would replace the
    // button under the finger and end the hold.
    expect([textOf('.cd2-level'), drawFrame.mock.calls.length]).toEqual([`Level ${S.creatures[0].lvl}`, 0]);
    point('pointerup', '.cd2-train');
    // A browser sends this click after the release. It must not count as an eleventh training.
    button?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
    expect([button?.isConnected, S.trainBumps, drawFrame.mock.calls.length]).toEqual([true, 10, 1]);
  });

  // A finger may drift 24 pixels and still hold, but 25 lets go. The 400 ms that follow are just
  // enough for the one training due at 380.
  it.each([
    [224, 1],
    [225, 0],
  ])('from 200 to %i pixels makes %i trainings', (x, trainings) => {
    point('pointermove', '.cd2-train', x);
    pass(400);
    expect(S.trainBumps).toBe(trainings);
  });

  it('stops by itself at the last level', () => {
    pass(10_000);
    expect([S.creatures[0].lvl, shows('.cd2-train:disabled'), shows('.trn-chip')]).toEqual([11, true, false]);
  });
});

it('an evolution cannot be skipped at once, and its hold on the music ends when it closes', async () => {
  const music = { setScene: vi.fn(), holdForResult: vi.fn(), endResultHold: vi.fn() };
  lend({ MVMusic: music });
  own([{ sp: 'blazelion', lvl: 5 }], { dna: 500 });
  await open('creature', 'c1');
  tap('.cd2-evolve');
  pass(1100);
  // Going back at 1100 ms must do nothing, though the record already has the new stage. The way to
  // skip appears within the next 100 ms.
  topLayer()?.back();
  expect([S.creatures[0].stage, shows('.cx-skip'), shows('.cx-info')]).toEqual([1, false, false]);
  pass(100);
  tap('.cx-skip');
  tap('.cx-close button');
  expect([music.holdForResult.mock.calls.length, music.endResultHold.mock.calls.length]).toEqual([1, 1]);
  // Time enough for timers left over from the skipped show, which must not release the music a
  // second time.
  pass(10_000);
  expect(music.endResultHold).toHaveBeenCalledTimes(1);
});

it('points out the special that an evolution has unlocked, until it is equipped', async () => {
  // Answers yes for whichever flag is asked about, until `afterEach` restores it.
  vi.spyOn(funFlags, 'on').mockReturnValue(true);
  own([{ sp: 'blazelion', lvl: 5 }], { dna: 500 });
  await open('creature', 'c1');
  tap('.cd2-evolve');
  pass(10_000);
  tap('.cx-close button');
  const marked = () => findAll('.cd2-special.is-new:not([aria-pressed="true"])').length;
  expect(marked()).toBe(1);
  tap('.cd2-special.is-new');
  expect([S.selectedSpecial.blazelion, marked()]).toEqual([1, 0]);
});

describe('the nursery', () => {
  it('without the gems keeps its cooldown, and says how many it takes', async () => {
    const showShortfall = vi.fn();
    lend({ progression: { showShortfall } });
    own(foxes(2), { gems: 99, lastBreedMs: mvNow() });
    await open('nursery');
    tap('.nx-skip-rest');
    // The shortfall is told the whole price of 100, not the one gem that is missing.
    expect([showShortfall.mock.calls, S.gems, shows('.nx-start')]).toEqual([[['gems', 100]], 99, false]);
  });

  it('offers to hatch an egg that ripens while it is watched', async () => {
    // The egg takes a quarter of an hour and was laid two seconds short of that ago, so it ripens
    // during the test.
    addEgg(S, 'thornstag', mvNow() - HOUR_MS / 4 + 2000);
    await open('nursery');
    expect(textOf('.nx-nest .countdown')).toBe('2s');
    pass(2000);
    expect(textOf('.nx-nest .btn')).toBe('HATCH');
    // Seconds are rounded up, so 1500 ms reads as 2s, and a wait that is over stays at 0s. From an
    // hour on the seconds are left out.
    expect([3_725_000, 65_000, 1500, -5].map(waitText)).toEqual(['1h 2m', '1m 05s', '2s', '0s']);
  });

  it('counts on from now when a date that was set ahead is put right', async () => {
    // Called by hand, as no app start runs it here.
    collectionRoom.beforeFirstScreen?.['collection.waits']();
    const today = Date.now();
    vi.setSystemTime(today + 7 * 24 * HOUR_MS);
    own(foxes(1), { eggs: [] });
    commit((record) => ({ ok: Boolean(addEgg(record, 'voltfox', Date.now())) }));
    await open('nursery');
    vi.setSystemTime(today);
    pass(7000);
    // Two of the seven seconds have come off the full hatching time. Measured against the stored
    // date, the wait would still be a week longer.
    expect(textOf('.nx-nest .countdown')).toBe(waitText(S.eggs[0].hatchMs - 2000));
  });

  it.each([
    ['egg_1', 'voltfox', 18, 'Bristle'],
    ['ftue2egg', 'voltfox', 8, 'Bristle'],
    ['egg_2', 'gone', 18, 'Unknown'],
  ])('opens %s of %s with %i taps', (id, sp, taps, name) => {
    playHatch({ id, sp });
    // Sends one tap fewer than the row says, all at the same moment. For 18 that is 17, and the
    // last follows a second later.
    for (let count = 1; count < taps; count++) point('pointerup', '#_hew');
    pass(1000);
    point('pointerup', '#_hew');
    pass(760);
    expect(textOf('.cx-name')).toBe(name);
  });
});

describe('a merge', () => {
  // Stops at the question whether to merge. Nothing is merged until the test taps the primary
  // button there.
  async function mergeFour(fields: Partial<SaveRecord> = {}): Promise<void> {
    own(foxes(4), { forge: { slots: FOUR }, ...fields });
    await open('forge');
    tap('.pz-merge');
  }

  it('that cannot be saved leaves the four on their platforms', async () => {
    await mergeFour();
    const before = JSON.stringify(S);
    const full = fillStorage();
    tap('.pz-confirm .primary');
    // Room is made again before the checks, which then show that the failed merge left the record
    // as it was.
    full.mockRestore();
    expect([JSON.stringify(S), shows('#pzCine'), findAll('.is-lit').length]).toEqual([before, false, 4]);
    expect(textOf('#toast')).toContain('nothing changed');
  });

  it('that would take a favourite waits for the tick', async () => {
    await mergeFour({ favoriteUid: 'c3' });
    expect(shows('.pz-confirm .primary:disabled')).toBe(true);
    tap('.pz-warning input');
    expect(shows('.pz-confirm .primary:disabled')).toBe(false);
  });

  // The first prismatic of a species has to be watched, while one that is already in the
  // `prismDex` may be skipped.
  it.each([
    [{}, false],
    [{ voltfox: 1 }, true],
  ])('after %o can be skipped: %s', async (prismDex, isSkippable) => {
    await mergeFour({ prismDex });
    tap('.pz-confirm .primary');
    pass(1400);
    expect(shows('.cx-skip')).toBe(isSkippable);
  });
});

it('tells of gained copies one at a time, in calm moments, and of only one that is no merge yet', async () => {
  const [fox, bear, lion, serpent] = ['voltfox', 'frostbear', 'blazelion', 'aquaserpent'] as const;
  own([fox, fox, fox, fox, bear, bear, lion, serpent, serpent].map((sp) => ({ sp })));
  await open('nursery');
  pageElement('mvSplash').remove();
  playHatch({ id: 'egg', sp: bear });
  // Four foxes are enough to merge, the bears and the serpents are pairs, and the lion is alone.
  // The open hatch holds back every notice.
  for (const sp of [lion, bear, fox, serpent]) noteGained(sp);
  pass(9000);
  expect(shows('.pz-notice')).toBe(false);
  closeLayers();
  // Looks twice a second for half a minute. The set keeps the order of first sight, with undefined
  // for the moments without a notice.
  const headings = Array.from({ length: 60 }, () => pass(500) && textOf('.pz-notice h2'));
  expect([...new Set(headings)]).toEqual([undefined, 'DUPLICATE SNUFFLE', 'READY TO MERGE']);
});

it('tells of the copy that has just hatched, once it is collected', () => {
  own(foxes(4));
  // The copy is noted only when the hatch closes, so the notice has to come after that.
  playHatch({ id: 'egg', sp: 'voltfox' }, () => noteGained('voltfox'));
  closeLayers();
  pass(1000);
  expect(textOf('.pz-notice h2')).toBe('READY TO MERGE');
});

it.each([1, 2])(
  'what is shown is what is stored, whenever storage is full or the page reloads (seed %i)',
  (seed) => {
    const chance = randomStream(seed);
    let now = mvNow();
    own(foxes(9), { coins: 9000 });
    // Picks when the command runs, so a creature that an earlier step has sold or merged away is
    // not named again.
    const anyone = () => pickOne(chance, S.creatures).uid;
    const commands: ((record: SaveRecord) => { ok: boolean })[] = [
      (record) => train(record, anyone()),
      (record) => sell(record, anyone(), now),
      (record) => startBreeding(record, anyone(), anyone(), now),
      (record) => collectEgg(record, now),
      (record) => ({ ok: addEgg(record, 'voltfox', now, chance) !== null }),
      (record) => hatch(record, record.eggs.at(0)?.id ?? '', now),
      (record) => merge(record, autoPick(record, 'voltfox'), now),
    ];
    let unsaved = 0;
    for (let step = 0; step < 250; step++) {
      now += HOUR_MS;
      const before = structuredClone(S);
      // About three steps in ten meet a full storage. The same seed gives the same run, so a
      // failure can be repeated.
      const full = chance() < 0.3 && fillStorage();
      const outcome = commit(pickOne(chance, commands));
      if (full) full.mockRestore();
      // A command that is refused or cannot be saved must leave no trace, not even a half-made
      // change.
      if (!outcome.ok) expect(S).toEqual(before);
      if ('reason' in outcome && outcome.reason === 'notSaved') unsaved++;
      const shown = structuredClone(S);
      // Stands for a reload: whatever was shown has to come back from storage unchanged.
      load();
      expect(S).toEqual(shown);
    }
    // Without this count the test would also pass if no save had ever failed.
    expect(unsaved).toBeGreaterThan(10);
  },
);
