// What every player does: plays a match from the lobby to its pay, and opens a friend's invite.
import { keys } from '../../src/game/core/keys';
import { readTranslation } from '../texts-with-their-code';
import { startGame, store, tap, until } from './game';
import type { EnginePage } from './program';

/** Software draws a fight slower than any device that the guard lets play. */
const WITHOUT_GUARD = '&r3dguard=0';
const FIGHT_LIMIT_MS = 180_000;
/** Each asks the page once, which must answer before the driver gives up on it. */
const ROUND = { seconds: 20, step: 0.1, most: 30 };

const MATCH = `document.querySelector('#mv3dFrame')?.contentWindow`;

export const JOURNEYS = { play, invite };

async function play(page: EnginePage, origin: string): Promise<void> {
  await page.open(`${origin}/icon-192.png`);
  await store(page, keys.p3dQa, '1');
  await store(page, keys.p3dQuality, 'low');
  await startGame(page, origin, WITHOUT_GUARD);
  const coins = await coinsOf(page);
  await tap(page, '#onlineBtn');
  await until(page, `${MATCH}?.MV3D?.ready() && ${MATCH}.MV3D.hero()?.up`, FIGHT_LIMIT_MS);
  await playToEnd(page);
  await until(page, `document.querySelector('#arAgain')`);
  if ((await coinsOf(page)) <= coins) throw new Error('The match paid nothing.');
}

async function invite(page: EnginePage, origin: string): Promise<void> {
  await startGame(page, origin, '&lang=de&join=abcd');
  await until(page, `document.querySelector('#inviteLanding h2')`);
  const title = await page.ask(`document.querySelector('#inviteLanding h2').textContent`);
  if (title !== readTranslation('de')['invite.landing.title']) throw new Error(`The invite says "${title}".`);
}

/** The hero plays itself, and no frame is drawn. */
async function playToEnd(page: EnginePage): Promise<void> {
  const round = `((match) => {
    match.loop.stop();
    match.cheats.auto = true;
    match.game.stage.hold = true;
    for (let time = 0; time < ${ROUND.seconds} && !match.ended; time += ${ROUND.step}) match.loop.frame(${ROUND.step});
    return match.ended;
  })(${MATCH}.__session)`;
  for (let rounds = 0; rounds < ROUND.most; rounds++) if (await page.ask(round)) return;
  throw new Error('The match does not end.');
}

async function coinsOf(page: EnginePage): Promise<number> {
  return Number(await page.ask(`JSON.parse(localStorage[${JSON.stringify(keys.save)}]).coins`));
}
