// Does any fight wait for a shader? Plays a Showdown in every arena on every tier, with every species' super and every
// minion seen on the way, and names the programs that were linked after FIGHT, each with its frame and with what sets it
// apart from the most similar program that was there before. There should be none.
// npx tsx tools/late-shaders.ts [low|medium|high …] [arena …]
import type { Page } from 'playwright-core';
import { mapIds } from '../src/game/arenas';
import type { MapId } from '../src/game/arenas/ids';
import { keysOf } from '../src/game/core/records';
import { SPECIES_IDS, type SpeciesId } from '../src/game/rules/creatures';
import { MATCH_MODES } from '../src/game/wire/match-modes';
import { MINION_SPECIES } from '../src/stage/match3d/scene/zones/minions/kinds';
import { sampleRequest } from '../src/stage/match3d/testing/sample-matches';
import { serveBuiltGame } from './built-game';
import { launchBrowser, openPage } from './chromium';
import { startMatch } from './match-page';
import { leaveOutDrawing } from './undrawn';

const TIERS = ['low', 'medium', 'high'];
const SCREEN = { width: 844, height: 390 };
const SEATS = MATCH_MODES.showdown.players;
/** Everybody lives until all supers have been cast and played out, or for so many frames. Then the storm ends it. */
const FRAMES = { perSecond: 30, supers: 1500, after: 150, ending: 300, recharge: 120, atOnce: 5 };

const words = process.argv.slice(2);
const chosen = <Word extends string>(all: readonly Word[]): readonly Word[] => {
  const asked = all.filter((word) => words.includes(word));
  return asked.length > 0 ? asked : all;
};
const server = await serveBuiltGame();
const browser = await launchBrowser();
try {
  await Promise.all(chosen(TIERS).map(checkTier));
} finally {
  await browser.close();
  await server.close();
}

async function checkTier(tier: string): Promise<void> {
  const { page, problems } = await openPage(browser, SCREEN);
  await leaveOutDrawing(page);
  const unseen = new Set<SpeciesId>([...keysOf(MINION_SPECIES), ...SPECIES_IDS]);
  for (const map of chosen(mapIds())) {
    await page.goto(`${server.origin}/3d/embed.html?q=${tier}&govern=0&sound=0&autoplay&god`);
    const late = await lateShaders(page, map, unseen);
    console.log(`${tier} ${map}: ${late.length > 0 ? late.join(', ') : 'none'}`);
    if (late.length > 0) process.exitCode = 1;
  }
  if (unseen.size > 0)
    console.log(`${tier}: these arenas did not show the supers of ${[...unseen].join(' ')}`);
  for (const problem of new Set(problems)) console.log(`${tier}: ${problem}`);
}

/** Seats those whose super is still to be seen, then those who summon. */
async function lateShaders(page: Page, map: MapId, unseen: Set<SpeciesId>): Promise<string[]> {
  const species = [...new Set([...unseen, ...keysOf(MINION_SPECIES), ...SPECIES_IDS])].slice(0, SEATS);
  await startMatch(page, sampleRequest('showdown', { map, species }), { stopAtFight: true });
  const { cast, late, linkedBefore } = await page.evaluate(playToTheEnd, FRAMES);
  for (const slot of cast) unseen.delete(species[slot]);
  return late.map(
    ({ frame, code }) => `${programName(code)} in frame ${frame} (${whatIsNew(code, linkedBefore)})`,
  );
}

interface Played {
  /** The slots whose supers were seen. */
  cast: number[];
  late: { frame: number; code: string }[];
  linkedBefore: string[];
}

/** Its own name or its kind's. */
function programName(code: string): string {
  return /#define SHADER_NAME (.+)/.exec(code)?.[1] ?? /#define SHADER_TYPE (.+)/.exec(code)?.[1] ?? '?';
}

/** The first lines that the most similar earlier program lacks, or has too many. */
function whatIsNew(code: string, before: readonly string[]): string {
  const lines = new Set(code.split('\n'));
  const differences = before.map((earlier) => {
    const known = new Set(earlier.split('\n'));
    const added = [...lines].filter((line) => !known.has(line)).map((line) => `+${line.trim()}`);
    return [...added, ...[...known].filter((line) => !lines.has(line)).map((line) => `-${line.trim()}`)];
  });
  differences.sort((a, b) => a.length - b.length);
  return differences[0]?.slice(0, 8).join(' ') || 'the same code again';
}

/** Runs in the page. Programs are compiled between frames, so the page gets its turn now and then. */
async function playToTheEnd(frames: typeof FRAMES): Promise<Played> {
  const { game, loop } = __session;
  const { state, hooks } = game;
  const linkedBefore = [...__linked];
  const late: Played['late'] = [];
  let played = 0;
  const noteLate = () => {
    for (const code of __linked.slice(linkedBefore.length + late.length)) late.push({ frame: played, code });
  };
  const cast = new Set<number>();
  const route = hooks.onEvents;
  hooks.onEvents = (events) => {
    for (const event of events) if (event.type === 'super') cast.add(event.idx);
    route?.(events);
  };
  const play = async (count: number, goesOn: () => boolean, before: (frame: number) => void) => {
    for (let frame = 0; frame < count && goesOn(); frame++) {
      before(frame);
      loop.frame(1 / frames.perSecond);
      if (frame % frames.atOnce === 0) await new Promise((resolve) => setTimeout(resolve));
      played++;
      noteLate();
    }
  };
  const sustain = (frame: number) => {
    for (const fighter of state.fighters) {
      fighter.hp = fighter.max;
      if (cast.has(fighter.idx) || frame % frames.recharge !== 0) continue;
      fighter.superCharge = fighter.superMax;
      fighter.superReady = true;
    }
  };
  await play(frames.supers, () => cast.size < state.fighters.length, sustain);
  await play(frames.after, () => true, sustain);
  state.ring.startR = state.ring.target = state.ring.shrinkStart = 0;
  for (const fighter of state.fighters) fighter.hp = 1;
  await play(
    frames.ending,
    () => !__session?.disposed,
    () => {},
  );
  noteLate();
  return { cast: [...cast], late, linkedBefore: late.length > 0 ? linkedBefore : [] };
}
