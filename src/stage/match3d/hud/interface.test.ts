// @vitest-environment happy-dom
// The interface as a player meets it: in a running match on the whole page.
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { lend } from '../../../base/ui/testing/app-page';
import { keysOf } from '../../../game/core/records';
import type { DuelEvent } from '../../../game/sim';
import { MATCH_MODES, type MatchModeId } from '../../../game/wire/match-modes';
import { setSetting, viewerSettings } from '../../kit3d/page/settings';
import { routeEvents } from '../runtime/controller/event-routing';
import { sampleRequest } from '../testing/sample-matches';
import { TestPage } from '../testing/test-page';
import type { DamageOptions } from './main/damage-numbers';
import { EdgeFrame } from './pointers/edge-frame';
import type { Box } from './screen/viewport';

/**
 * A plain blow on a rival. Tests spread it and change only what they are about; the shared key
 * lets quick blows add up in one number.
 */
const BLOW: DamageOptions = {
  key: 1,
  h: 70,
  big: false,
  crit: false,
  own: false,
  resist: false,
  ko: false,
  color: '',
  dirX: 1,
  side: 0,
};
/**
 * The hints of a player who has seen none of them.
 */
const HINTS = { typeAdv: true, shardCoach: true, shardsSeen: 0 };

let page: TestPage;
// Each test gets a page of its own, so no match or listener carries over to the next.
beforeEach(() => {
  page = new TestPage();
});
afterEach(() => page.close());

/** Starts a match and holds its simulation still, so that a test can set the scene. */
async function scene(mode: MatchModeId = 'showdown', request = sampleRequest(mode)) {
  await page.fight(request);
  // The match must run for a moment before it is paused, so that its layers have drawn a first
  // state.
  await page.pass(100);
  const { game, layers } = page.match;
  game.paused = true;
  const rivals = game.state.fighters.filter((fighter) => fighter !== game.hero);
  // In a mode without other fighters the hero stands in as the rival, which keeps the type free of
  // undefined. The next line then leaves the hero where it is.
  const [rival = game.hero] = rivals;
  // Puts the rival in plain view, 120 to the right of the hero and level with it.
  if (rival !== game.hero) Object.assign(rival, { x: game.hero.x + 120, y: game.hero.y, hidden: false });
  // Only the simulation is paused. The page goes on for a second, so the interface catches up with
  // the moved rival.
  await page.pass(1000);
  // Sends events through the match's own routing, so each layer hears of them as in play.
  const happen = (...events: DuelEvent[]) => routeEvents(page.match, events);
  return { ...layers, game, state: game.state, hero: game.hero, rival, happen };
}

/**
 * Leaves out an element when it or an ancestor is hidden or gone. Opacity is not looked at: a
 * faded element still counts as shown.
 */
function shown(selector: string): HTMLElement[] {
  return [...page.root.querySelectorAll<HTMLElement>(selector)].filter(
    (element) => !element.closest('[hidden], .gone'),
  );
}

function read(selector: string): (string | null)[] {
  return shown(selector).map(({ textContent }) => textContent);
}

test.each(keysOf(MATCH_MODES))(
  '%s plays without a fault, and its frames never ask the page for a size',
  async (mode) => {
    // The hints are switched on so that their layer takes part in the frames as well.
    const run = await page.fight({ ...sampleRequest(mode), hints: HINTS });
    const { loop, layers } = page.match;
    await page.pass(100);
    // The page's own loop has to stop, or its frames would mix with those counted below.
    loop.stop();
    // Watched only from here on: measuring while the match is being set up is allowed, measuring
    // in a frame is not.
    const measuring = vi.spyOn(Element.prototype, 'getBoundingClientRect');
    const update = vi.spyOn(layers.hud, 'update');
    // 240 frames of a thirtieth make 8 s of match.
    for (let frame = 0; frame < 240; frame++) loop.frame(1 / 30);
    expect(run.error).toBeUndefined();
    // Counts only calls that returned, so a frame that threw inside the HUD, or never reached it,
    // fails here.
    expect(update).toHaveReturnedTimes(240);
    expect(measuring).not.toHaveBeenCalled();
    // Catches a text whose placeholder was not filled in, and a number that could not be worked
    // out.
    expect(page.root.textContent).not.toMatch(/[{}]|undefined|NaN/);
  },
);

test('a frame in which nothing changed writes nothing', async () => {
  const { hud, matchHud, marks, state, game } = await scene('heist');
  // The callback stays empty because the records are fetched by hand below, before the observer
  // would deliver them.
  const watcher = new MutationObserver(() => {});
  watcher.observe(page.root, {
    subtree: true,
    attributeOldValue: true,
    attributes: true,
    childList: true,
    characterData: true,
  });
  // A time step of 0 keeps fades and countdowns still, so any write left over is one that the
  // layers did not need to make.
  matchHud.update(state, 0);
  marks.update(state, game.views);
  hud.update(0);
  // Unlike a browser, the test's DOM also reports a class that is toggled to what it already was.
  const writes = watcher
    .takeRecords()
    .filter(({ target, oldValue }) => !(target instanceof Element) || oldValue !== target.className);
  // Mapped to node and attribute names, so a failure tells which element was written to.
  expect(writes.map(({ target, attributeName }) => `${target.nodeName} ${attributeName}`)).toEqual([]);
});

test("other players' names are text wherever they show", async () => {
  // If this name were ever parsed as markup it would become an image, which the last line of the
  // test looks for.
  const name = '<img src=x>';
  // This mode announces a player by name in its banner and its panel, which adds two more places
  // to check.
  const request = sampleRequest('santa');
  const players = request.players.map((player) => ({ ...player, name }));
  const { state, rival, happen } = await scene('santa', {
    ...request,
    players,
    opts: { ...request.opts, rules: { santa: { santa: 1 } } },
  });
  // The simulation stands still, so its time is moved by hand to the point where the banner is
  // due.
  state.t = 3;
  await page.pass(50);
  expect(read('.mh-banner')[0]).toContain('<IMG SRC=X> IS SANTA!');
  // An unlock by a rival brings up a callout with the rival's name.
  happen({ type: 'shardAbility', idx: rival.idx, ability: rival.type });
  expect(read('.callout small, .mh-santa span:first-child:not(.drawing)')).toEqual(
    expect.arrayContaining(['<IMG SRC=X>']),
  );
  expect(read('.tag bdi')).toContain(name);
  // The `i` ignores case, because some places print the name in capitals and an image from there
  // would have the source X.
  expect(page.root.querySelector('[src="x" i]')).toBeNull();
});

describe('the main HUD', () => {
  test('quick hits add up, later ones stack, and none starts on the own fighter', async () => {
    const { hud, hero, rival } = await scene();
    hud.damage(rival.x, rival.y, 0.4, BLOW);
    hud.damage(rival.x, rival.y, 10, BLOW);
    // 0.4 + 10 + 5 is 15.4 and reads 15: the third blow comes 100 ms later and still joins. The 7
    // comes 200 ms after that and starts a number of its own.
    await page.pass(100);
    hud.damage(rival.x, rival.y, 5, BLOW);
    await page.pass(200);
    hud.damage(rival.x, rival.y, 7, BLOW);
    hud.damage(hero.x, hero.y, 3, { ...BLOW, own: true, h: 0 });
    expect(read('.dmg')).toEqual(['15', '7', '-3']);
    // The horizontal place is read from the style that the HUD wrote, since the test's DOM lays
    // nothing out.
    const x = Number.parseFloat(shown('.dmg.own')[0].style.translate);
    expect(x < hud.viewport.hero.left || x > hud.viewport.hero.right).toBe(true);
    await page.pass(1000);
    expect(read('.dmg')).toEqual([]);
  });

  test('callouts keep their distance, and trade places with banners', async () => {
    const { hud, matchHud } = await scene();
    hud.callout('ONE', 0);
    await page.pass(500);
    // Half a second after ONE is too soon. The callout is dropped and not queued, as it does not
    // turn up later either.
    hud.callout('DROPPED', 0);
    expect(read('.announcement')).toEqual(['ONE']);
    matchHud.banner('BANNER');
    expect(read('.announcement')).toEqual(['BANNER']);
    await page.pass(200);
    // 700 ms after ONE a callout is let through again, and it takes the place of the banner.
    hud.callout('TWO', 0);
    expect(read('.announcement')).toEqual(['TWO']);
  });

  test('big words go around the own fighter', async () => {
    const { viewport } = (await scene()).hud;
    const laneWithHeroAt = (top: number) => {
      // Moves the hero's box, 80 high, up and down the screen while the wanted lane stays at 112.
      Object.assign(viewport.hero, { top, bottom: top + 80 });
      return viewport.laneClearOfHero(112, 56, 50);
    };
    // A hero at 260 or at 10 leaves the wanted 112 free. From 150 the hero pushes the words up to
    // 72, and from 70 to 150 it sends them below, to 160.
    expect([260, 150, 70, 10].map(laneWithHeroAt)).toEqual([112, 72, 160, 112]);
  });

  test('the knock-out plate takes the top row when someone stands in its own place, and always on a phone', async () => {
    const { hud, hero, rival } = await scene();
    const pauseButton = shown('.pausebtn')[0];
    // Boxes have no real layout here, so the watched box of the pause button is given its place by
    // hand.
    Object.assign(hud.viewport.watch(pauseButton), { left: hud.viewport.width - 60 });
    // Replaced so that the test decides whether a fighter stands behind the plate's own place.
    const isInTheWay = vi.spyOn(hud.fade, 'hidesFighter');
    const takesTopRow = (height: number, inTheWay: boolean) => {
      Object.assign(hud.viewport, { height });
      isInTheWay.mockReturnValue(inTheWay);
      hud.kill(hero, rival);
      return hud.overlay.takesTopRow;
    };
    // On a screen 700 high only a fighter in the way moves the plate to the top row. At 390, a
    // phone's height, it goes there with nobody in the way.
    expect([takesTopRow(700, true), takesTopRow(700, false), takesTopRow(390, false)]).toEqual([
      true,
      false,
      true,
    ]);
  });

  test('an arrow at the edge goes around the own fighter and other arrows', async () => {
    const { viewport } = (await scene()).hud;
    const middle = viewport.width / 2;
    // Straight up is minus a quarter turn, as y grows downwards. The answer is how far the arrow
    // was pushed sideways from the middle.
    const upward = (others: Box[] = []) => new EdgeFrame(viewport, others).place(-Math.PI / 2).x - middle;
    // The hero's box is parked at the left edge, so that the first two checks are about a free
    // edge and about other arrows only.
    Object.assign(viewport.hero, { left: 0, top: 400, right: 80, bottom: 480 });
    expect(upward()).toBeCloseTo(0);
    expect(
      Math.abs(upward([{ left: middle - 16, top: 60, right: middle + 16, bottom: 160 }])),
    ).toBeGreaterThan(40);
    // Now the hero stands right under the arrow's place. The box reaches 60 to each side, and the
    // arrow must keep a further distance from it.
    Object.assign(viewport.hero, { left: middle - 60, top: 60, right: middle + 60, bottom: 200 });
    expect(Math.abs(upward())).toBeGreaterThan(84);
  });

  test("the arrow to a cache leaves while the storm's own arrow leads the same way", async () => {
    const { state, hero, happen } = await scene();
    const arrowLeaves = async (ringX: number) => {
      // Moves the storm's safe circle. With its centre 2000 away and a radius of 100 the hero is
      // well outside, with the centre on the hero well inside.
      state.ring = { ...state.ring, cx: hero.x + ringX, cy: hero.y, r: 100 };
      await page.pass(50);
      return shown('.mh-arrow')[0]?.classList.contains('shy');
    };
    happen({ type: 'objTele', k: 0, x: hero.x + 3000, y: hero.y });
    for (const fighter of state.fighters) if (fighter !== hero) fighter.hidden = true;
    // The cache lies to the right. Its arrow gives way when the circle lies to the right too, but
    // not when it lies to the left or when the hero is already in it.
    expect([await arrowLeaves(2000), await arrowLeaves(-2000), await arrowLeaves(0)]).toEqual([
      true,
      false,
      false,
    ]);
  });

  test('the words about crates wait until the controls are taught', async () => {
    const { hints, state, hero } = await scene('showdown', { ...sampleRequest('showdown'), hints: HINTS });
    const crate = state.arena.obstacles.find(({ kind }) => kind === 'powercrate');
    // A crate 60 away is in view, so only the live coach can hold the words back.
    Object.assign(crate ?? {}, { x: hero.x, y: hero.y + 60 });
    for (const fighter of state.fighters) if (fighter !== hero) fighter.hidden = true;
    const current = vi.fn((): string | null => 'move');
    // Lends the page a live coach that is still teaching movement, in the form the app would
    // provide.
    lend({ liveCoach: { current } });
    const opacity = () => {
      // One step of 4 s is past the 3.5 s at which the crate coach may begin.
      hints?.update(4);
      return page.root.querySelector<HTMLElement>('.hplate-coach')?.style.opacity;
    };
    expect(opacity()).toBe('0');
    current.mockReturnValue(null);
    expect(opacity()).toBe('1');
  });

  test('a tag outlasts a brush with a bush, but not a stay in it', async () => {
    const { rival } = await scene();
    const tag = page.root.querySelectorAll<HTMLElement>('.tag')[rival.idx];
    rival.hidden = true;
    await page.pass(200);
    // After 200 ms in the bush the tag is still at full opacity, after 400 ms it is gone, so the
    // delay ends somewhere between.
    expect(tag.style.opacity).toBe('1');
    await page.pass(200);
    expect(tag.style.opacity).toBe('0');
  });

  test('a display hides the names under it, but not the own one', async () => {
    const { hud, hero, rival } = await scene();
    const tags = page.root.querySelectorAll<HTMLElement>('.tag');
    const opacities = () => [hero, rival].map(({ idx }) => tags[idx].style.opacity);
    expect(opacities()).toEqual(['1', '1']);
    // A copy of the box as it was, so that it can be put back further down.
    const { ...small } = hud.pillBox;
    // A box larger than the screen covers every name, wherever the fighters stand.
    Object.assign(hud.pillBox, { left: -9999, top: -9999, right: 9999, bottom: 9999, width: 19998 });
    // A step of 0 is enough: names are hidden and shown again within one frame, without a fade.
    hud.update(0);
    expect(opacities()).toEqual(['1', '0']);
    Object.assign(hud.pillBox, small);
    hud.update(0);
    expect(opacities()).toEqual(['1', '1']);
  });

  test('at the upper edge, or under a display, a tag stands under its fighter, and returns when there is room', async () => {
    const { hud, rival } = await scene();
    const tag = page.root.querySelectorAll<HTMLElement>('.tag')[rival.idx];
    Object.assign(hud.viewport.watch(tag), { width: 60, height: 20 });
    const body = { left: 500, right: 560, top: 4, bottom: 80 };
    // Puts every fighter's body at the same made-up place, which `placeAt` then moves. Returning
    // true says that the body is in view.
    vi.spyOn(hud.viewport, 'bodyOf').mockImplementation((_, out) => Boolean(Object.assign(out, body)));
    vi.spyOn(hud.viewport, 'ringEdge').mockImplementation(() => body.bottom);
    const placeAt = (top: number) => {
      Object.assign(body, { top, bottom: top + 76 });
      // Gives the tag 1.5 s to settle in its new place before it is read.
      for (let frame = 0; frame < 15; frame++) hud.update(0.1);
      expect(tag.style.opacity).toBe('1');
      return tag.style.translate.split(' ').map(Number.parseFloat);
    };
    // Below its fighter the tag stands 20 under the feet: top 4, feet 80, tag 100. A top of 20
    // appears twice with different results: the tag stays below at 116 if it was there, and above
    // at 23 if it came from there, so it does not flicker at the border.
    expect([4, 20, 60, 20].map(placeAt)).toEqual([
      [530, 100],
      [530, 116],
      [530, 60],
      [530, 23],
    ]);
    // A display from 8 to 50 now covers the place above the fighter.
    Object.assign(hud.pillBox, { left: 500, top: 8, right: 560, bottom: 50, width: 60, height: 42 });
    // At top 60 the tag goes under the feet, 136 + 20 = 156. At -40 the feet are at 36, still
    // behind the display, so it stands 20 under the display's lower edge instead.
    expect([60, -40].map(placeAt)).toEqual([
      [530, 156],
      [530, 70],
    ]);
  });

  test('a button gives way while someone stands behind it, and comes back', async () => {
    const { hud, rival } = await scene();
    const { element } = hud.buttons.medals.dash;
    // The button spans 700 to 750 across and 200 to 250 down. The bodies below share its height,
    // so only their left edge decides.
    Object.assign(hud.viewport.watch(element), { left: 700, top: 200, right: 750, bottom: 250, width: 50 });
    const inTheWay = vi.spyOn(hud.viewport, 'bodyOf');
    const opacityWith = (left: number) => {
      inTheWay.mockImplementation((slot, out) => {
        // All other fighters are kept at the left edge, away from the button.
        const at = slot === rival.idx ? left : 0;
        return Boolean(Object.assign(out, { left: at, right: at + 40, top: 210, bottom: 280 }));
      });
      // One second of frames lets the fade come to its end.
      for (let frame = 0; frame < 30; frame++) hud.update(1 / 30);
      // A button whose opacity was never written counts as fully opaque.
      return Number(element.style.opacity || 1);
    };
    expect(opacityWith(720)).toBeCloseTo(0.45, 1);
    expect(opacityWith(400)).toBe(1);
  });

  test('the feed keeps three knock-outs, and own ones make a streak on the plate', async () => {
    const { hud, hero, state } = await scene();
    // Four knock-outs by another fighter, one more than the feed holds.
    for (const victim of state.fighters.slice(2, 6)) hud.kill(state.fighters[1], victim);
    hud.kill(hero, state.fighters[6]);
    hud.kill(hero, state.fighters[7]);
    const { feed, plate } = hud.overlay.knockOuts;
    // Newest first, so the first of the four has dropped out. The hero's own knock-outs are not in
    // the feed, though they came last.
    expect(feed.map(({ victim }) => victim.sp)).toEqual([5, 4, 3].map((slot) => state.fighters[slot].sp));
    expect(feed[0].killer?.side).toBe('neutral');
    expect(plate).toMatchObject({
      streak: 2,
      killer: { name: 'You', side: 'ally' },
      victim: { side: 'enemy' },
    });
    // After this pause the next knock-out starts a new streak at 1.
    await page.pass(3600);
    hud.kill(hero, state.fighters[8]);
    expect(hud.overlay.knockOuts.plate?.streak).toBe(1);
  });

  test('the feed begins below who stands in its place, and is the shorter for it', async () => {
    const { hud, state } = await scene();
    const firstFreeLine = vi.fn(() => 0);
    // Anything that begins above the line counts as hiding a fighter.
    vi.spyOn(hud.fade, 'hidesFighter').mockImplementation((_left, top) => top < firstFreeLine());
    const cardsBelow = (line: number) => {
      firstFreeLine.mockReturnValue(line);
      // Each round adds four knock-outs, so the feed could be full and its length shows only how
      // much room there was.
      for (const victim of state.fighters.slice(2, 6)) hud.kill(state.fighters[1], victim);
      return hud.overlay.knockOuts.feed.length;
    };
    // With the whole place free three cards fit, and fewer as the line moves down. Even with no
    // room at all one card remains.
    expect([-999, 10, 50, 999].map(cardsBelow)).toEqual([3, 2, 1, 1]);
  });

  test('statuses show as badges and a dome: all of the own ones, two of a foe, none of one in a bush', async () => {
    const { hero, rival, status, state } = await scene();
    // Ends the protection that fighters may start with, so that only the effects set below can
    // show.
    for (const fighter of state.fighters) fighter.invincibleT = 0;
    const badges = () =>
      shown('.stsrow')
        .filter(({ style }) => style.opacity !== '0')
        .map(({ textContent }) => textContent);
    const ailments = { frozenT: 1, shield: 2, reviveShieldT: 1, nextShotMult: 2.5 };
    Object.assign(hero, ailments);
    await page.pass(50);
    // Only the hero has effects so far: one of the four shows as the dome, the other three as
    // badges. The multiplier of 2.5 reads as 2×.
    expect([badges(), status.domes.shown]).toEqual([['FH2×'], 1]);
    for (const fighter of [hero, rival]) Object.assign(fighter, ailments, { burnT: 1, slowT: 1 });
    await page.pass(50);
    // With two more effects the own row writes three badges and sums up the remaining two as +2.
    // The rival's row stops at two and gives no sum.
    expect(badges()).toEqual(['BFS+2', 'BF']);
    Object.assign(hero, { frozenT: 0, shield: 0, reviveShieldT: 0, nextShotMult: 1, burnT: 0, slowT: 0 });
    // The rival keeps all its effects. Only the bush takes its badges and its dome away.
    rival.hidden = true;
    await page.pass(50);
    expect([badges(), status.domes.shown]).toEqual([[], 0]);
  });

  test('a stream of strong hits says so once for each victim', async () => {
    const { hero, rival, happen } = await scene();
    // Both get a type that fire is strong against, so each of the hits earns the word.
    hero.type = rival.type = 'nature';
    const hitOn = ({ idx, x, y }: typeof hero): DuelEvent => ({
      type: 'hit',
      idx,
      x,
      y,
      by: 2,
      dmg: 5,
      dtype: 'fire',
      crit: false,
    });
    // The first two share a victim and a moment and so speak once. The hit on the hero has its own
    // key and speaks as well.
    happen(hitOn(rival), hitOn(rival), hitOn(hero));
    expect(read('.cfx')).toEqual(['SUPER!', 'SUPER!']);
  });
});

describe('the modes', () => {
  test("a heist is told from the own team's side", async () => {
    const { state, hero, happen, objectives } = await scene('heist');
    const { heist, timed } = state.rules ?? {};
    // Stops with a clear message, and lets the lines below use both parts without further checks.
    if (!heist || !timed) throw new Error('not a heist');
    expect(read('.mh-banner small')).toEqual(['BREAK THE VAULT. CARRY THE EGG HOME.']);
    // Teams are 0 and 1, so this is always the other one, whichever side the hero is on.
    const theirs = 1 - Number(hero.team);
    happen({ type: 'hsBreach', team: theirs, by: 0 });
    expect(read('.mh-banner')).toEqual(['VAULT BREACHED! GRAB THE EGG']);
    // State is written directly because the paused simulation would not get there: two points for
    // the enemy, and their egg in the hero's hands.
    timed.score[theirs] = 2;
    heist.fs[hero.idx].cy = theirs;
    heist.e[theirs].st = 'carried';
    await page.pass(50);
    // Sorted, so the place of the elements on the page does not matter. While the egg is carried
    // the super button offers a pass.
    expect(read('.mh-score b, .btn.super kbd').sort()).toEqual(['0', '2', 'PASS']);
    expect(read('.mh-score .them')).toEqual(['2']);
    expect(objectives.markers.map(({ label }) => label)).toEqual(['ENEMY EGG']);
  });

  test('the element chip follows the strip, up to the far edge', async () => {
    const { state, hero } = await scene('elementwar');
    state.elemZones = ['storm', 'ice', 'fire', 'nature', 'water'];
    const chipAt = async (share: number) => {
      // Places the hero at a share of the arena's width, which the five zones divide evenly.
      Object.assign(hero, { type: 'fire', x: share * state.W });
      await page.pass(50);
      return read('.mh-chip')[0];
    };
    // 0.4 of five zones is index 2, fire. A share of 1 would be index 5, one past the end, and
    // must still give the last zone. The fire hero gains in its own zone and loses in water.
    expect([await chipAt(0), await chipAt(0.4), await chipAt(1)]).toEqual([
      'STORM ZONE',
      'FIRE ZONE BOOST x1.20',
      'WATER ZONE PENALTY x0.82',
    ]);
  });

  test('a repeated mutation shows its card again, and R asks for a clone only when one is ready', async () => {
    const { state, hero, game } = await scene('mutation');
    const mutation = state.rules?.mutation;
    if (!mutation) throw new Error('no mutations');
    const mine = Object.assign(mutation.st[hero.idx], { id: 'clone', ready: false });
    // Long enough for the opening card to leave, so that a card seen later is a new one.
    await page.pass(5500);
    expect(read('.mh-card')).toEqual([]);
    // The round goes up while the mutation stays the same, so the card has to follow the round and
    // not the id.
    mutation.round++;
    page.press('R');
    await page.pass(32);
    // The card is back, and the key did nothing because the clone was not ready.
    expect([read('.mh-card span'), game.controls.clone]).toEqual([['Shadow Clone'], false]);
    mine.ready = true;
    page.press('R');
    await page.pass(32);
    expect(game.controls.clone).toBe(true);
    await page.pass(200);
    // The request lapses by itself within 200 ms, though the paused simulation never took it up.
    expect(game.controls.clone).toBe(false);
  });

  test('the tutorial praises each lesson and reveals the buttons in turn', async () => {
    const tutorial = (await scene('tutorial')).state.rules?.tutorial;
    if (!tutorial) throw new Error('no tutorial');
    const lesson = async (change: object) => {
      Object.assign(tutorial, change);
      await page.pass(50);
      // The third class of a button is its name.
      const buttons = shown('.btn.ctl:not(.tc-off)').map(({ classList }) => classList[2]);
      return [read('.mh-tut b')[0], read('.mh-banner')[0], buttons];
    };
    // This tutorial teaches the dash, so neither medal button shows yet. No banner either, as no
    // lesson has been completed.
    expect(await lesson({ dash: true })).toEqual(['MOVE', undefined, []]);
    expect(await lesson({ step: 1 })).toEqual(['SHOOT THE TARGETS  3', 'NICE!', []]);
    expect(await lesson({ step: 4 })).toEqual(['DEFEAT THE BOT', 'NICE!', ['super']]);
    // The super appeared with the fight at step 4, while the dash waits for its own phase.
    expect(await lesson({ step: 5, dashPhase: true })).toEqual(['DASH', 'NICE!', ['dash', 'super']]);
  });
});

test('the pause sheet stores values in their own types, and marks only what matches', async () => {
  // An angle that none of the sheet's buttons offers, so none may be marked as chosen.
  setSetting('camYaw', 15);
  await page.fight(sampleRequest('duel'));
  page.match.togglePause();
  const marked = () => read('[data-field="camYaw"] [aria-pressed="true"]');
  expect(marked()).toEqual([]);
  shown('[data-field="camYaw"] button')[1].click();
  const [volume] = page.root.querySelectorAll('input');
  volume.value = '35';
  volume.dispatchEvent(new Event('input'));
  // The button stores the number -30 and not its text, and the slider's 35 percent is stored as
  // 0.35.
  expect([marked(), viewerSettings().camYaw, viewerSettings().volume]).toEqual([['Left'], -30, 0.35]);
  shown('.sheet-actions button')[0].click();
  expect([shown('.match-sheet'), page.match.playing]).toEqual([[], true]);
  // Puts the angle back, so that a later test does not start from -30.
  setSetting('camYaw', 0);
});

test('Enter on the pause sheet leads back into the match, and Tab stays on the sheet', async () => {
  await page.fight(sampleRequest('duel'));
  page.match.togglePause();
  const [resume, quit] = shown('.sheet-actions button');
  // With the focus on the resume button, Enter presses it without any key handling of the test's
  // own.
  expect(document.activeElement).toBe(resume);
  quit.focus();
  // A made-up key event moves no focus by itself, so the jump from the last button to the first
  // input is the sheet's own doing.
  quit.dispatchEvent(new KeyboardEvent('keydown', { key: 'Tab', bubbles: true, cancelable: true }));
  expect(document.activeElement).toBe(shown('.match-sheet input')[0]);
});
