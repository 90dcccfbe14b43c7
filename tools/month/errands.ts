// What a player does on a day, each from the lobby and back to it. An errand that isn't possible yet says so.
import { setFields } from '../../src/game/core/records';
import type { SaveRecord } from '../../src/game/meta/save-record';
import { openPage } from '../chromium';
import { startFrom, storedSave } from '../fixed-start';
import type { Player } from './player';
import { fight, goHome, MATCH, sees, snap, tap, tapIfSeen } from './player';
import { walkToCreature } from './walking';

/**
 * The caller runs an errand on days where `day % everyDays` is 0, so 4 means days 4, 8 and 12. An
 * error thrown from `run` is noted as a fault and the page is loaded anew, while false only leaves
 * the name out of that day's line.
 */
export interface Errand {
  name: string;
  /** 1 for every day. */
  everyDays: number;
  /** Gives false when there was nothing to do. */
  run(player: Player): Promise<boolean>;
}

/** Not all of them are offered on each day. */
const MODES = ['quick', 'elementwar', 'livingarena', 'heist', 'bushwar', 'elite'];
/**
 * Modes that sit behind the picker's `__showdown` entry, which has to be pressed before them.
 */
const SHOWDOWNS = ['quick', 'elite'];
const FRIENDS = ['Annika', 'Boris', 'Cyrus', 'Daria', 'Emil'];
const FRIEND_EVERY_DAYS = 6;
/**
 * Any one of these is enough, since the list is a single selector.
 */
const RESULTS = '.ar-modal, #rewardWheel, #rk-results, #arAgain, #arClose';
/** Their rows come one by one. */
const RESULTS_MS = 2500;
/**
 * Limits for the loops below, so that a page which goes on offering the same thing can't hold up
 * the day.
 */
const MOST = { quickMatches: 3, hints: 12, trainings: 6, workers: 2, passPrizes: 4 };
const OUTCOME_BUTTON = ':is(#worldOutcome, #arrival) .btn';

/** Wherever the game points at something, it is pressed. */
async function followGuide(player: Player): Promise<boolean> {
  let hints = 0;
  while (hints < MOST.hints && (await sees(player, '[data-coached]', 2000))) {
    hints++;
    // Read before the press, which may take the marked element off the page. Where it is set, the
    // press leads out to a walk, and that has to be finished before the next hint is looked for.
    const leadsOut = await player.page.locator('[data-coached]').first().getAttribute('data-enter');
    await tap(player, '[data-coached]');
    if (leadsOut) await explore(player);
    await tapIfSeen(player, '#obdName .primary, .cx-close button');
  }
  if (hints) await snap(player, 'guided');
  return hints > 0;
}

/**
 * Expects the walk to have been entered already. Gives false when no creature was met, and then no
 * outcome is waited for.
 */
async function explore(player: Player): Promise<boolean> {
  const hasMet = await walkToCreature(player);
  if (hasMet) {
    await sees(player, OUTCOME_BUTTON, 30_000);
    await snap(player, 'taming');
    await tap(player, OUTCOME_BUTTON);
  }
  return hasMet;
}

async function visitWorld(player: Player): Promise<boolean> {
  if (!(await tapIfSeen(player, '[data-tab="world"]'))) return false;
  await sees(player, '[data-enter]', 5000);
  await snap(player, 'world');
  const open = player.page.locator('[data-enter]:not(.is-cooling)');
  const count = await open.count();
  // Must come before the remainder below: `day % 0` is NaN, which is no place in the list.
  if (!count) return false;
  // Another place from visit to visit: with three open, day 2 takes the third, day 4 the second
  // and day 6 the first.
  await open.nth(player.day % count).click({ force: true });
  return explore(player);
}

async function playMatches(player: Player): Promise<boolean> {
  const matches = player.hasQuickMatches ? MOST.quickMatches : 1;
  for (let match = 0; match < matches; match++) {
    // Neighbouring modes, going round at the end of the list: three matches on day 5 ask for
    // places 5, 0 and 1, which are elite, quick and elementwar.
    await playMatch(player, MODES[(player.day + match) % MODES.length]);
  }
  return true;
}

async function playMatch(player: Player, mode: string): Promise<void> {
  // The results of the last one cover the lobby.
  await goHome(player);
  await tapIfSeen(player, '#lobOfflineBtn');
  if (SHOWDOWNS.includes(mode)) await tapIfSeen(player, '#modePicker [data-mode="__showdown"]');
  // A mode that is locked or not offered is passed over, and the match starts with what the picker
  // holds. The picture is still named after the mode that was asked for.
  await tapIfSeen(player, `#modePicker [data-mode="${mode}"]:not(.locked)`);
  await pressPlay(player);
  await fight(player);
  await sees(player, RESULTS, 60_000);
  await player.page.waitForTimeout(RESULTS_MS);
  await snap(player, `results-${mode}`);
}

/** Something that opens by itself may take the first press. */
async function pressPlay(player: Player): Promise<void> {
  for (const _ of ['once', 'again', 'and again']) {
    await goHome(player);
    await tap(player, '#onlineBtn');
    // Results count as a start too, because a reckoned match can be over before its frame is
    // noticed. If neither shows within the limit, the next round goes home first, to clear away
    // what took the press.
    if (await sees(player, `${MATCH}, ${RESULTS}`, 30_000)) return;
  }
  throw new Error('PLAY does nothing');
}

async function collectRewards(player: Player): Promise<boolean> {
  await tap(player, '#homeRewardsBtn');
  await sees(player, '.hub-tile', 5000);
  await snap(player, 'rewards');
  return tapIfSeen(player, '[data-item="collectall"]');
}

async function followPass(player: Player): Promise<boolean> {
  await tap(player, '#homeRewardsBtn');
  if (!(await tapIfSeen(player, '[data-item="pass"]'))) return false;
  let prizes = 0;
  // Prizes beyond the limit stay for the next visit, two days later.
  while (prizes < MOST.passPrizes && (await tapIfSeen(player, '.pass-tile.ready'))) {
    prizes++;
    await tapIfSeen(player, '.cx-close button');
  }
  await snap(player, 'pass');
  return prizes > 0;
}

async function train(player: Player): Promise<boolean> {
  if (!(await tapIfSeen(player, '[data-tab="creatures"]'))) return false;
  await sees(player, '.crx-open', 5000);
  const cards = player.page.locator('.crx-open');
  // Goes round the creatures by day: with five cards, day 7 opens the third.
  await cards.nth(player.day % (await cards.count())).click({ force: true });
  await sees(player, '.cd2-train', 5000);
  let trainings = 0;
  while (
    trainings < MOST.trainings &&
    (await sees(player, '.cd2-train:enabled:not([aria-disabled="true"])'))
  ) {
    const { lifeStats } = await storedSave(player.page);
    await tap(player, '.cd2-train');
    await player.page.waitForTimeout(400);
    // The stored count tells whether the press trained anything, after a pause for the save to be
    // written. An unchanged count ends the loop uncounted, so a first press without effect makes
    // the errand give false. A missing count that becomes 1 is a change.
    if ((await storedSave(player.page)).lifeStats?.trained === lifeStats?.trained) break;
    trainings++;
  }
  await snap(player, 'creature');
  if (await sees(player, '.cd2-evolve:enabled')) {
    await tap(player, '.cd2-evolve');
    await player.page.waitForTimeout(3000);
    await snap(player, 'evolution');
  }
  return trainings > 0;
}

async function tendEggs(player: Player): Promise<boolean> {
  if (!(await tapIfSeen(player, '[data-tab="sanctuary"]'))) return false;
  if (!(await tapIfSeen(player, '[data-door="nursery"]'))) return false;
  await tapIfSeen(player, '.nx-collect');
  await snap(player, 'nursery');
  // Hatching comes before breeding, and each window it opens is closed again so that it doesn't
  // cover the nests.
  if (await tapIfSeen(player, '.nx-nest.is-ready .btn.yes')) {
    await tapIfSeen(player, '.cx-skip', 5000);
    await sees(player, '.cx-close button', 15_000);
    await snap(player, 'hatched');
    await tapIfSeen(player, '.cx-close button');
  }
  if (!(await tapIfSeen(player, '.nx-start:enabled'))) return true;
  // The strongest stand first, and must be free to fight.
  const parents = player.page.locator('[data-bpick]:enabled');
  const count = await parents.count();
  // Picks from the back: five candidates give places 4 and 3. Place 0 is never taken, so two
  // candidates give one parent, and none gives no click. The locator is looked up afresh for each
  // click, but from this end the second place stays right even if the first pick leaves the list.
  for (const place of [count - 1, count - 2]) if (place > 0) await parents.nth(place).click({ force: true });
  await snap(player, 'parents');
  await tapIfSeen(player, '.btn.yes:enabled:has-text("Breed")');
  return true;
}

async function visitShop(player: Player): Promise<boolean> {
  if (!(await tapIfSeen(player, '[data-tab="shop"]'))) return false;
  if (await tapIfSeen(player, '.gift-open')) {
    for (const _ of [1, 2, 3]) await tapIfSeen(player, '.cov-stage');
    await snap(player, 'gift');
    // Enters the shop anew, so that what the gift left open doesn't cover the next picture.
    await goHome(player);
    await tap(player, '[data-tab="shop"]');
  }
  await snap(player, 'shop');
  return true;
}

async function visitSanctuary(player: Player): Promise<boolean> {
  if (!(await tapIfSeen(player, '[data-tab="sanctuary"]'))) return false;
  if (!(await tapIfSeen(player, '[data-open-map]'))) return false;
  await tapIfSeen(player, '[data-collect-earnings]', 4000);
  for (const _ of [1, 2, 3]) await tapIfSeen(player, '[data-cheer]');
  await tapIfSeen(player, '[data-control="all"]');
  await snap(player, 'sanctuary');
  // No ring within a second is no fault: the error becomes null and the click is left out.
  const ring = await player.page
    .locator('.sc-ring')
    .boundingBox({ timeout: 1000 })
    .catch(() => null);
  // Pressed by its position, so the click goes to whatever lies on top at the middle of the ring.
  if (ring) await player.page.mouse.click(ring.x + ring.width / 2, ring.y + ring.height / 2);
  for (let place = 0; place < MOST.workers; place++) {
    // A worker is assigned only if the place itself could be pressed.
    if (await tapIfSeen(player, `[data-place="${place}"]`)) await tapIfSeen(player, '[data-assign]');
  }
  await tapIfSeen(player, '.fs .back');
  if (await tapIfSeen(player, '[data-control="build"]')) {
    await sees(player, '[data-build]', 5000);
    await snap(player, 'build');
    if (await tapIfSeen(player, '[data-build]:enabled'))
      await tapIfSeen(player, '[data-control="place"]', 4000);
    if (await tapIfSeen(player, '[data-make-room]')) {
      await snap(player, 'clearing');
      await tapIfSeen(player, '[data-action="clear"]:enabled');
    }
  }
  // Steps of the tutorial that aren't showing are passed over, so this does nothing once it is
  // finished.
  for (const step of [4, 5, 6]) await tapIfSeen(player, `[data-tutorial="${step}"]`);
  await snap(player, 'built');
  return true;
}

async function playRanked(player: Player): Promise<boolean> {
  if (!(await tapIfSeen(player, '#rankedBtn'))) return false;
  if (!(await sees(player, '#rk-play:enabled', 5000))) return false;
  await snap(player, 'ranked');
  await tap(player, '#rk-play');
  await tapIfSeen(player, '#rk-firstconfirm .primary');
  // Up to here the errand can still give false. Once the ban has begun, whatever is missing is
  // left to fail as a fault.
  if (!(await sees(player, '#rk-ban button.rk-card', 60_000))) return false;
  await snap(player, 'ban');
  await tap(player, '#rk-ban button.rk-card');
  await tap(player, '#rk-ban .rk-confirm');
  await sees(player, '#rk-draft button.rk-card', 30_000);
  for (const place of [0, 1, 2]) await player.page.locator('#rk-draft button.rk-card').nth(place).click();
  await snap(player, 'draft');
  await tap(player, '#rk-draft .rk-confirm');
  // One ranked game can take several matches. After each, either the results or the frame of the
  // next match must be attached before it is decided whether to fight again.
  do {
    await fight(player);
    await player.page.waitForSelector('#rk-results, #mv3dFrame', { state: 'attached' });
  } while (!(await sees(player, '#rk-results')));
  await snap(player, 'ranked-results');
  return true;
}

/** Somebody else is in the game for a moment, and answers. */
async function makeFriend(player: Player): Promise<boolean> {
  const { page } = player;
  const browser = page.context().browser();
  if (!browser || !(await tapIfSeen(player, '#homeSocialBtn'))) return false;
  const friend = await openPage(browser, { baseURL: new URL(page.url()).origin, timezoneId: 'UTC' });
  try {
    // Whole only on days that `FRIEND_EVERY_DAYS` divides, as in `ERRANDS`: day 6 gives place 1,
    // day 30 gives 5 % 5 = 0. A day in between would give a fraction, and no name.
    const change = (save: SaveRecord) =>
      void setFields(save, { name: FRIENDS[(player.day / FRIEND_EVERY_DAYS) % FRIENDS.length] });
    await startFrom(friend.page, { change, has3dViewers: false });
    // Only the query is passed on. It resolves against the `baseURL` above, so the friend's game
    // opens with the same switches as the player's.
    await friend.page.goto(new URL(page.url()).search);
    await friend.page.click('#homeSocialBtn');
    // The code reads as name#tag, and the form wants the two halves in separate fields.
    const [name, tag] = (await friend.page.innerText('button.own-code')).split('#');
    await tap(player, '#friendsAdd');
    await page.fill('.code-form [name=name]', name);
    await page.fill('.code-form [name=tag]', tag);
    await page.keyboard.press('Enter');
    await tap(player, '.code-box [data-deed=add]');
    await page.keyboard.press('Escape');
    // The request must have been sent from the player's page by now. The new row there shows that
    // the answer came back.
    await friend.page.click('[data-section=requests] [data-deed=accept]');
    await sees(player, `.friend-row:has-text("${name}")`, 30_000);
    await snap(player, 'friends');
  } finally {
    // Closed even when a step fails, since the same browser goes on through the remaining days.
    await friend.page.close();
  }
  return true;
}

/**
 * Run in this order, with a return to the lobby after each. Day 1 has only the daily ones, day 6
 * adds pass, world, shop and friends, and day 12 is the first to have them all.
 */
export const ERRANDS: readonly Errand[] = [
  { name: 'guide', everyDays: 1, run: followGuide },
  { name: 'rewards', everyDays: 1, run: collectRewards },
  { name: 'match', everyDays: 1, run: playMatches },
  { name: 'pass', everyDays: 2, run: followPass },
  { name: 'training', everyDays: 1, run: train },
  { name: 'eggs', everyDays: 1, run: tendEggs },
  { name: 'sanctuary', everyDays: 1, run: visitSanctuary },
  { name: 'world', everyDays: 2, run: visitWorld },
  { name: 'shop', everyDays: 2, run: visitShop },
  { name: 'friends', everyDays: FRIEND_EVERY_DAYS, run: makeFriend },
  { name: 'ranked', everyDays: 4, run: playRanked },
];
