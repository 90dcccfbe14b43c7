// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { blankShot, type DuelEvent } from '../../../../game/sim';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import { sampleRequest } from '../../testing/sample-matches';
import { TestPage } from '../../testing/test-page';
import { routeEvents } from './event-routing';

/**
 * Plays real matches on a test page and checks what is drawn, felt and handed back. Every test
 * gets a new page, and `fight` starts a match on it and returns the objects to look at or to
 * change. Some tests stop the loop and step frames by hand, which makes the number and length of
 * frames exact; the others let time run with `page.pass` or `page.until`. Events and end states
 * are mostly put in directly instead of being fought out.
 */
let page: TestPage;

beforeEach(() => {
  page = new TestPage();
});
afterEach(() => page.close());

/** A fight in which the bots stand still. */
async function fight(mode: MatchModeId, tier: 'quick' | 'ranked' = 'quick') {
  const run = await page.fight({ ...sampleRequest(mode), difficulty: { trophies: 0, tier } });
  const { match } = page;
  // Done after the match is up: the fighters stay in place as targets, but no bot steers them.
  for (const fighter of match.game.state.fighters) fighter.isBot = false;
  return { run, match, game: match.game, hero: match.game.hero, foe: match.game.state.fighters[1] };
}

describe('in the hands', () => {
  it.each([60, 30])(
    'at %d frames a second a key moves the drawn fighter within a step, and letting go stops it',
    async (rate) => {
      const { match, game } = await fight('practice');
      // From here on no frame runs except those that the test asks for.
      match.loop.stop();
      const drawnAfter = (seconds: number) => {
        // 0.1 s is 6 frames at 60 a second and 3 at 30.
        for (let frame = 0; frame < Math.round(seconds * rate); frame++) match.loop.frame(1 / rate);
        return game.views[0].root.position.x;
      };
      // Taken after some frames without a key, so that what follows is compared with a fighter at
      // rest.
      const start = drawnAfter(0.1);
      page.press('d');
      // 1/30 s is two frames at the higher rate and a single one at the lower.
      expect(drawnAfter(1 / 30)).toBeGreaterThan(start);
      drawnAfter(0.3);
      page.press('d', 'keyup');
      // The first value comes 0.1 s after letting go and the second 0.3 s later. Zero digits allow
      // a difference below 0.5.
      expect(drawnAfter(0.1)).toBeCloseTo(drawnAfter(0.3), 0);
    },
  );

  it('the mouse aims at the ground under it, above the hero as well as below', async () => {
    const { game, hero } = await fight('practice');
    for (const angle of [-2, -0.7, 0.7, 2]) {
      // A point 150 away from the hero is projected to the screen and read back through the
      // pointer. The angle may be off by less than 0.05, the distance by less than 0.5.
      const { x, y } = game.project(hero.x + 150 * Math.cos(angle), hero.y + 150 * Math.sin(angle), 0);
      expect(game.aimFromPointer(x, y)).toEqual({
        angle: expect.closeTo(angle, 1),
        distance: expect.closeTo(150, 0),
      });
    }
  });

  // The place of the key decides, not the letter: a Cyrillic layout steers right with KeyD, while
  // a "d" typed elsewhere does nothing.
  it.each([
    ['KeyD', 'в', 1],
    ['KeyA', 'q', -1],
    ['Semicolon', 'd', 0],
  ])('the key in the place %s, which types "%s", steers by %i', async (code, key, direction) => {
    const { game } = await fight('practice');
    window.dispatchEvent(new KeyboardEvent('keydown', { code, key }));
    await page.pass(100);
    // Rounding first lets a tiny leftover speed count as standing still.
    expect(Math.sign(Math.round(game.hero.vx))).toBe(direction);
  });

  it('a shot is shown at the press, and not again when the simulation confirms it', async () => {
    const { game } = await fight('practice');
    // Gets past the first second of match time, in which `predictFire` shows nothing.
    await page.pass(1200);
    const lunge = vi.spyOn(game.views[0], 'lunge');
    page.press(' ');
    // Checked before any time has passed, so this lunge can only come from the prediction.
    expect(lunge).toHaveBeenCalledOnce();
    await page.pass(100);
    // `pace` is read twice on purpose: the first reading gives the one shot, the second 0, because
    // reading starts the count anew.
    expect([page.MV3D.hero()?.fires, page.MV3D.pace()?.fi, page.MV3D.pace()?.fi]).toEqual([1, 1, 0]);
    expect(lunge).toHaveBeenCalledOnce();
  });

  it('shots are drawn ahead with the fighters, and the simulation never sees them moved', async () => {
    const { match, game } = await fight('practice');
    match.loop.stop();
    const shot = Object.assign(blankShot(), { x: 100, y: 100, vx: 900 });
    game.state.projectiles.push(shot);
    Object.assign(game.match, { unsteppedSeconds: 0 });
    let drawnAt = 0;
    // Notes where the shot stands while it is drawn, then fails, so that the restore is tested on
    // its hardest path.
    const failingDraw = () => {
      drawnAt = shot.x;
      throw new Error('no shader');
    };
    match.layers.projectiles.update = failingDraw;
    expect(() => match.loop.frame(0.02)).toThrow('no shader');
    // 100 + 900 * 0.02 = 118 while drawing, and 100 again afterwards in spite of the error.
    expect([drawnAt, shot.x]).toEqual([118, 100]);
  });

  it('a pause stops the match, lets go of the keys, collects no shots and rests the heartbeat', async () => {
    const { match, game, hero } = await fight('practice');
    await page.pass(1200);
    page.press('d');
    // Going to the background pauses the match, and coming back does not resume it.
    page.MV3D.setForeground(false);
    page.MV3D.setForeground(true);
    const [{ t }, { x }] = [game.state, hero];
    const watch = vi.spyOn(match.cues, 'watchHero');
    // Pressed behind the pause sheet, this shot must not be fired later.
    page.press(' ');
    await page.pass(1000);
    expect(watch).not.toHaveBeenCalled();
    expect([game.state.t, page.MV3D.beat()?.paused]).toEqual([t, true]);
    page.press('Escape');
    await page.pass(500);
    expect(game.state.t).toBeGreaterThan(t);
    expect(watch).toHaveBeenCalled();
    // The place is unchanged although "d" was down before the pause and never released: the pause
    // let go of it.
    expect([hero.x, page.MV3D.hero()?.fires]).toEqual([x, 0]);
  });
});

describe('what is felt', () => {
  const hit = { type: 'hit', x: 0, y: 0, dtype: 'none', crit: false } as const;
  const knockOut = { type: 'eliminate', sp: 'blazelion', bot: 1, kind: 'attack' } as const;

  // The two numbers are the camera's punch and the hit stop in seconds. The hero is slot 0, so
  // `by: 2` is somebody else's hit: it stops the view but gives no punch.
  it.each<[string, DuelEvent, number, number]>([
    ['a scratch dealt', { ...hit, idx: 1, by: 0, dmg: 1 }, 0, 0],
    ['a heavy hit dealt', { ...hit, idx: 1, by: 0, dmg: 9999 }, 0.5, 0.033],
    ['a heavy hit among others', { ...hit, idx: 1, by: 2, dmg: 9999 }, 0, 0.033],
    ['a knock-out dealt', { ...knockOut, idx: 1, by: 0 }, 1, 0.055],
    ["a clone's fall", { ...knockOut, idx: 10, by: 0 }, 0, 0],
  ])('%s', async (_, event, punch, hitStop) => {
    const { match, game } = await fight('mutation');
    routeEvents(match, [event]);
    expect([game.rig.punchA, match.time.hitStopT]).toEqual([punch, hitStop]);
  });

  it('a knock-out holds the view, then slows it, while the simulation runs on', async () => {
    const { match, game } = await fight('quickmatch');
    match.loop.stop();
    const { t } = game.state;
    routeEvents(match, [{ ...knockOut, idx: 1, by: 2 }]);
    const scales = Array.from({ length: 9 }, () => {
      match.loop.frame(0.05);
      return game.slow;
    });
    // Nine frames of 0.05 s: two held, six slowed, then full speed again.
    expect(scales).toEqual([0, 0, 0.35, 0.35, 0.35, 0.35, 0.35, 0.35, 1]);
    // 9 * 0.05 = 0.45 s have passed in the simulation, as if the view had never slowed.
    expect(game.state.t - t).toBeCloseTo(0.45, 1);
  });

  it.each([
    ['quick', true],
    ['ranked', false],
  ] as const)('on the tier %s a far foe is drawn, and a tester may cheat: %s', async (tier, allowed) => {
    const { match, game, hero, foe } = await fight('elementwar', tier);
    // Puts 1000 units between the two, far enough for the ranked tier to hide the foe.
    Object.assign(hero, { x: 300 });
    Object.assign(foe, { x: 1300 });
    await page.pass(50);
    expect([game.views[1].root.visible, match.cheats !== undefined]).toEqual([allowed, allowed]);
  });
});

describe('the end', () => {
  it.each([
    ['duel', 1350],
    ['heist', 1350 + 1900],
  ] as const)('a won %s is handed back after %d ms', async (mode, ms) => {
    const { run, game } = await fight(mode);
    // The end is written into the state, and the next check of the running match finds it.
    Object.assign(game.state, { over: true, winner: 0, winningTeam: 0 });
    // -2 digits allow a difference of less than 50 ms.
    expect(await page.until(() => run.result)).toBeCloseTo(ms, -2);
    expect(run.result).toMatchObject({ endedBy: 'over', won: true, place: 1, card: { win: true } });
  });

  it('a fallen hero is out after 2.4 s, with the one who did it', async () => {
    const { run, hero, foe } = await fight('quickmatch');
    Object.assign(hero, {
      alive: false,
      eliminated: true,
      hp: -5,
      placement: 5,
      lastHitBy: 1,
      lastHitKind: 'super',
    });
    // 2400 ms until the match ends, and another 1350 ms until the result is handed back.
    expect(await page.until(() => run.result)).toBeCloseTo(2400 + 1350, -2);
    expect(run.result).toMatchObject({
      endedBy: 'eliminated',
      place: 5,
      stats: { hpPct: 0 },
      knockout: { kind: 'super', by: { sp: foe.sp } },
    });
  });

  it('in duos only the last fall counts, and the full 2.4 s from it', async () => {
    const { match, hero } = await fight('duos');
    // Down but not eliminated, so the hero comes back and the match must go on.
    Object.assign(hero, { alive: false, respawnT: 3 });
    await page.until(() => hero.alive);
    await page.pass(100);
    Object.assign(hero, { alive: false, eliminated: true, placement: 5 });
    // Waits for the end itself and not for the hand-over, so the 1350 ms are not in it. A wait
    // still running from the first fall would make this too short.
    expect(await page.until(() => match.ended)).toBeCloseTo(2400, -2);
    expect(match.result).toMatchObject({
      isTeam: true,
      place: 2,
      placeTotal: 5,
      card: { place: 5, headline: 'TEAM DEFEATED' },
    });
  });
});
