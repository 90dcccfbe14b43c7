// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { report } from '../../game/core/report';
import { Lifetime } from './lifetime';

const fail = () => {
  throw new Error('broken');
};

beforeEach(() => {
  vi.useFakeTimers();
  // Failure counts outlive a test, and the exact comparisons below would see those of the test
  // before.
  report.clear();
});
afterEach(() => vi.useRealTimers());

describe('a lifetime', () => {
  const startEverything = (life: Lifetime, work: () => void) => {
    life.after(10, work);
    life.every(10, work);
    life.nextFrame(work);
    life.frames(work);
    life.listen(window, 'resize', work);
    life.wait(10).then(work);
  };

  it.each(['before', 'after'])('leaves nothing running that was started %s its end', async (when) => {
    const life = new Lifetime();
    const work = vi.fn();
    // Ending first makes `add` run each end at once, and a child taken from an ended lifetime is
    // itself ended already.
    if (when === 'after') life.end();
    startEverything(life, work);
    startEverything(life.child(), work);
    if (when === 'before') life.end();
    // Counted before the clock moves, so a timer that was merely about to run out would still
    // show.
    expect(vi.getTimerCount()).toBe(0);
    window.dispatchEvent(new Event('resize'));
    await vi.advanceTimersByTimeAsync(100);
    expect(work).not.toHaveBeenCalled();
  });

  it('runs each end once and in order, also past one that fails', () => {
    const life = new Lifetime('shop');
    const ran: string[] = [];
    life.add(() => ran.push('first'));
    life.add(fail);
    // Ended by hand straight away: "early" comes first in the list, and `life.end()` does not run
    // it again.
    life.add(() => ran.push('early'))();
    life.add(() => ran.push('last'));
    life.child().end();
    expect(life.ended).toBe(false);
    life.end();
    life.end();
    expect(ran).toEqual(['early', 'first', 'last']);
    expect(report.counts()).toEqual({ 'shop.end': 1 });
  });

  it('reports what its callbacks throw or reject with', async () => {
    const life = new Lifetime('shop');
    life.after(1, fail);
    // One timer throws and this one rejects. Both count under "shop.timer", hence the 2 below.
    life.after(1, async () => fail());
    // A frame that fails asks for no other, so 100 ms of frames still give a count of 1.
    life.frames(fail);
    life.listen(document, 'click', fail);
    document.dispatchEvent(new Event('click'));
    await vi.advanceTimersByTimeAsync(100);
    expect(report.counts()).toEqual({ 'shop.timer': 2, 'shop.frame': 1, 'shop.click': 1 });
    life.end();
  });

  it('stops drawing frames when the work says so, or ends the lifetime', () => {
    const life = new Lifetime();
    let drawn = 0;
    life.frames(() => ++drawn < 3);
    const other = new Lifetime();
    // This work returns undefined, which would normally go on. Only the cancelled flag set by
    // `end()` keeps the next frame from being requested.
    other.frames(() => other.end());
    vi.advanceTimersByTime(500);
    expect([drawn, vi.getTimerCount()]).toEqual([3, 0]);
  });
});
