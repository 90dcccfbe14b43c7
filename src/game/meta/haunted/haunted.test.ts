/*
 * Plays whole hauntings through the same functions as the game and checks two things: that the
 * hall can be won, and that the house pays the right sums. Runs are made from fixed seeds at a
 * fixed time, so every case can be repeated. The hall cases mostly change a bare run, while the
 * payment cases send each move through act on a copied save, where rewards and the clock are kept.
 * Playing to a given step is left to playThrough, and make carries out its single moves.
 */
import { describe, expect, it, onTestFinished } from 'vitest';
import { pickOne } from '../../core/chance';
import { randomStream } from '../../core/rng';
import { useLanguage } from '../../core/texts';
import { HAUNTED, type HauntedRun } from '../save/parts/haunted';
import type { SaveRecord } from '../save-record';
import { FIXTURES } from '../testing/fixtures';
import { accepts, LOCKS, solve, use, visibleObjects, withinReach } from './hall';
import { hint, STEPS, stepsDone } from './hints';
import { bankLeft, formatRunTime, isWon } from './record';
import { act, bankPending, bankSettle, emptyBank, finish, newRun, restart } from './runs';
import { PLATES, uniqueClues } from './secrets';
import { make, playThrough, type Step } from './testing';

const NOW = Date.parse('2026-10-20T12:00Z');
/**
 * Spreads the seeds over nearly the whole unsigned 32-bit range: the last is 199 * 21,474,836 =
 * 4,273,492,364, still below 2 to the 32nd, so none wraps round. The first is 0, which newRun
 * turns into 1.
 */
const SEEDS = Array.from({ length: 200 }, (_, index) => index * 21_474_836);

/**
 * The seed is fixed, so two calls with the same step give equal runs. The case that expects no
 * change relies on that.
 */
function runAt(step: Step): HauntedRun {
  const run = newRun(7, false, NOW);
  playThrough(run, step);
  return run;
}

/**
 * Every move is made at the same moment, `ms` after the start, so a speed run ends with that time.
 * The won run stays in the save until finish is called.
 */
function win(save: SaveRecord, { isSpeedRun = false, ms = 60_000 } = {}): void {
  const run = restart(save, 5, isSpeedRun, NOW);
  playThrough(
    run,
    undefined,
    (_, move) => act(save, NOW + ms, (stored) => make(stored, move)) ?? expect.fail(),
  );
}

function wealthOver(before: SaveRecord, { coins, gems, dna }: SaveRecord): number[] {
  return [coins - before.coins, gems - before.gems, dna - before.dna];
}

describe('the hall', () => {
  it('is won from 200 seeds by reading the notebook, with no wrong try', () => {
    for (const seed of SEEDS) {
      const run = newRun(seed, false, NOW);
      playThrough(run, undefined, (_, move) => {
        const result = make(run, move);
        // A wrong plate still reports ok, so the buzz has to be looked for as well.
        if (!result.ok || result.sounds.includes('buzz'))
          expect.fail(`seed ${seed}: ${JSON.stringify(move)}`);
        return result;
      });
      // The seed stands on both sides so that a failure shows which run it was.
      expect([seed, stepsDone(run), run.freed]).toEqual([seed, STEPS.length, 6]);
    }
  }, 60_000);

  it('can still be won after any order of actions, lucky guesses and a reload among them', () => {
    for (const seed of SEEDS) {
      const rng = randomStream(seed);
      const run = newRun(seed, false, NOW);
      for (let left = Math.floor(rng() * 150); left > 0; left--) {
        const things = visibleObjects(run);
        const pairs = ['', ...withinReach(run)].flatMap((used) => things.map((object) => ({ object, used })));
        const accepted = pairs.filter(({ object, used }) => accepts(run, object, used));
        // Four picks in five come from what is accepted, so that the run gets somewhere; the rest
        // may be refused or just look at a thing.
        const { object, used } = pickOne(rng, accepted.length && rng() < 0.8 ? accepted : pairs);
        const { puzzle } = use(run, object.id, used);
        if (puzzle) solve(run, puzzle, rng() < 0.3 ? LOCKS[puzzle].answer(run.data) : [0]);
      }
      // Goes through JSON and the save's own check as a reload would. The comparison after it
      // shows that no part of the run is lost or altered on the way.
      const reloaded = HAUNTED.haunted.check(JSON.parse(JSON.stringify({ run })))?.run ?? expect.fail();
      expect(reloaded).toEqual(run);
      playThrough(reloaded);
      expect([seed, isWon(reloaded), stepsDone(reloaded)]).toEqual([seed, true, STEPS.length]);
    }
  }, 60_000);

  it('takes seed 0 as 1, and tells all clues where no few will do', () => {
    expect(newRun(0, false, NOW)).toEqual(newRun(1, false, NOW));
    expect(uniqueClues(randomStream(1), [1, 2, 3, 4], 3, () => true)).toEqual([1, 2, 3, 4]);
  });

  it('sends all weights home at a wrong plate, and refuses a second weight on one', () => {
    const run = runAt('chestOpen');
    // Skips the second plate of the order. After the first, the last one is therefore out of turn
    // and must pop everything.
    const [first, , last] = run.data.plates.order.map((index) => `plate_${PLATES[index]}`);
    use(run, first, 'crate');
    expect([use(run, first, 'rock').ok, Object.keys(run.pos)]).toEqual([false, ['crate']]);
    use(run, last, 'rock');
    expect([run.pressed, run.pos, withinReach(run).includes('crate')]).toEqual([[], {}, true]);
  });

  it('changes nothing for a wrong item, an item not found yet, a hidden thing or a wrong answer', () => {
    const run = runAt('gotKey');
    const results = [
      use(run, 'bookshelfR', 'key'),
      use(run, 'lever', 'gear'),
      use(run, 'firebowl'),
      solve(run, 'frame', [0, 0, 0, 0]),
    ];
    // Just the first try, a wrong item on a visible thing, gets an answer. The other three end
    // without any text.
    expect(results.map(({ ok, say }) => [ok, say[0]?.text])).toEqual([
      [false, 'That does not work.'],
      ...Array(3).fill([false, undefined]),
    ]);
    expect(run).toEqual(runAt('gotKey'));
  });

  it('reads a paw print again that is already found', () => {
    const run = runAt('gemsPlaced');
    const [first, again] = [1, 2].map(() => use(run, 'mark0', 'torch').say[0].text);
    expect([first, again]).toEqual(Array(2).fill(expect.stringContaining(`number ${run.data.paw[0]}!`)));
  });

  it('hints ever more plainly, then repeats itself', () => {
    const run = runAt('gotKey');
    // Asking does not move the step on, so the four calls use hints 1, 2, 3 and 3 again: three
    // different texts.
    const hints = [1, 2, 3, 4].map(() => hint(run));
    expect([new Set(hints).size, hints[3]]).toEqual([3, 'Drag the Brass Key from the bag onto the chest.']);
  });
});

describe('what the house pays', () => {
  const start = FIXTURES.week(NOW);

  it('pays each friend and the escape once, however often the story is started over', () => {
    const save = structuredClone(start);
    expect(finish(save)).toBeNull();
    restart(save, 1, false, NOW);
    expect(finish(save)).toBeNull();
    win(save);
    // The second win replaces a won run that was never finished. Its friends bring nothing more,
    // because friendsPaid belongs to the house and outlives the run.
    win(save);
    expect(wealthOver(start, save)).toEqual([12_500, 30, 160]);
    expect([finish(save)?.reward, finish(save)]).toEqual([{ coins: 10_000, gems: 150 }, null]);
    win(save);
    expect(finish(save)?.reward).toBeNull();
    // Compared with the sums above, the escape has added exactly 10,000 coins and 150 gems, and
    // the third win nothing.
    expect(wealthOver(start, save)).toEqual([22_500, 180, 160]);
    expect([save.card.frame, save.card.badges?.at(-1), bankLeft(save)]).toEqual(['haunted', 's:haunted', 10]);
  });

  it('keeps a rolled pumpkin until it is paid, and has ten in all', () => {
    const save = structuredClone(start);
    win(save);
    finish(save);
    const [before, rng] = [structuredClone(save), randomStream(3)];
    // bankPending hands out the stored object itself. Without a copy, the next line could compare
    // that object with itself and would miss a change made in place.
    const first = structuredClone(bankPending(save, rng));
    expect(bankPending(save, rng)).toEqual(first);
    expect([bankSettle(save), bankSettle(save), bankLeft(save)]).toEqual([first?.grantedReward, null, 9]);
    emptyBank(save, rng);
    const { coins = 0, gems = 0, dna = 0 } = save.haunted?.bank?.got ?? {};
    expect(wealthOver(before, save)).toEqual([coins, gems, dna]);
    expect([bankLeft(save), bankPending(save, rng), emptyBank(save, rng)]).toEqual([0, null, null]);
  });

  it('pays nothing for speed runs, and keeps only a faster time', () => {
    const save: SaveRecord = { ...structuredClone(start), haunted: { escaped: true } };
    // An equal time is no new best, nor is a slower one. The last run takes 0 ms but is stored as
    // 1, because 0 stands for a clock that has not stopped.
    const bests = [70_000, 70_000, 90_000, 0].map((ms) => {
      win(save, { isSpeedRun: true, ms });
      const { isNewBest, best } = finish(save) ?? expect.fail();
      return [isNewBest, best];
    });
    expect(bests).toEqual([
      [true, 70_000],
      [false, 70_000],
      [false, 70_000],
      [true, 1],
    ]);
    expect([wealthOver(start, save), bankLeft(save)]).toEqual([[0, 0, 0], 0]);
    // 65,300 ms are 653 tenths: one minute and 5.3 seconds, padded to 05.3. 59,960 ms are cut to
    // 599 tenths and stay below the minute.
    expect([65_300, 42_000, 59_960, -5].map(formatRunTime)).toEqual(['1:05.3', '0:42.0', '0:59.9', '0:00.0']);
    // Registered before the switch, so English comes back even if the check below fails.
    onTestFinished(() => useLanguage('en'));
    useLanguage('de');
    expect(formatRunTime(65_300)).toBe('1:05,3');
  });
});
