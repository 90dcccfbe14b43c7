// When the host asks for which asset pack, so that most launches find everything in place.
// Without a pack server there is no `MV.packs`: every file comes with the game, and all of this is over at once.
import type { Packs } from '../../../base/platform/packs/manager';
import { leadCreature, S } from '../../../base/save';
import { MV } from '../../../game/core/registry';
import { messageOf, report } from '../../../game/core/report';
import type { LiveKind } from '../../../game/wire/match-request';
import { whenConfig } from '../../../stage/gate';
import { config } from '../../../stage/gate/config';
import type { Render3dDecision } from '../../../stage/gate/decision';
import { note, stat } from '../../../stage/gate/log';
import { PACK_CAPS, PACK_FOR_TIER, packEpoch, packName } from '../../../stage/gate/pack-names';
import { decideLaunch } from './decide';
import { matchLog } from './log';
import { notePackBytes, notePacksSettled } from './progress';
import { busy, earlyOn } from './state';
import { within } from './waits';

const AUXILIARY_SETS = ['minions', 'props', 'pickups', 'hats'];
/** The network policy may put these off, and never asks the player about them. */
const IN_BACKGROUND = { speculative: true, noPrompt: true };

let warming: Promise<void> | undefined;
let preparing: Promise<string | null> | undefined;
let installingAuxiliaries: Promise<void> | undefined;
let rosterPacksFetched = 0;

/** Once for each page: updates what is installed, and fetches what the player is likely to need. */
export function warm(): Promise<void> | undefined {
  if (MV.packs && config().enabled) warming ??= warmUp(MV.packs).catch(reportAs('match3d.warm'));
  return warming;
}

/** Installs the tier's pack after a launch was refused for the lack of it. */
export function prepare(given?: Render3dDecision): Promise<string | null> | null {
  const packs = reachablePacks();
  if (preparing || !packs) return preparing ?? null;
  const decision = given ?? decideLaunch('quick');
  if (!decision.wanted) return null;
  preparing = installTierPack(packs, decision).finally(() => {
    preparing = undefined;
  });
  return preparing;
}

/** Waits at most `ms` for the fighters' packs; the page streams what is missing then. */
export async function prefetchMatch(
  players: readonly { sp: string }[],
  ms = config().creatureWaitMs,
): Promise<void> {
  void ensureAuxPacks();
  const species = players.map(({ sp }) => sp);
  const wait = await MV.packs?.creature
    .ensureWithin(species, ms, { onProgress: notePackBytes })
    .catch(reportAs('match3d.packProgress'));
  notePacksSettled();
  if (!wait?.need.length) return;
  matchLog('creature-packs', {
    need: wait.need.length,
    ready: wait.ready.length,
    missing: wait.missing.length,
    ms,
  });
}

async function ensureAuxPacks(): Promise<void> {
  const packs = reachablePacks();
  if (!packs) return;
  installingAuxiliaries ??= installAuxiliaries(packs).catch(reportAs('match3d.auxPacks'));
  await installingAuxiliaries;
  installingAuxiliaries = undefined;
}

/** The player's own creatures, the lead first. Gives way to any match. */
async function prefetchRoster(): Promise<void> {
  const packs = reachablePacks();
  const lead = leadCreature();
  const { rosterMax, budgetBytes, pauseMs } = PACK_CAPS;
  const max = rosterMax - rosterPacksFetched;
  if (!packs || !lead || max <= 0) return;
  const species = [...new Set([lead, ...S.creatures].map(({ sp }) => sp))];
  const stop = () => !navigator.onLine || busy() || earlyOn();
  try {
    const { ok } = await packs.creature.prefetch(species, { max, budgetBytes, pauseMs, stop });
    rosterPacksFetched += ok.length;
    await packs.creature.evictLru(budgetBytes, [packs.creature.packName(lead.sp)]);
  } catch (error) {
    report('match3d.roster', error);
  }
}

/** Waits for what a launch still lacks, `ms` in all, and says whether it would play now. */
export async function waitFor3d(
  kind: LiveKind,
  species: readonly string[] | null,
  ms: number,
): Promise<boolean> {
  if (!kind || !navigator.onLine) return false;
  const deadline = performance.now() + ms;
  const timeLeft = () => Math.max(0, deadline - performance.now());
  await whenConfig(timeLeft());
  const fighters = species?.map((sp) => ({ sp }));
  const downloads = [prepare(decideLaunch(kind)), fighters && prefetchMatch(fighters, timeLeft())];
  await within(Promise.allSettled(downloads), timeLeft());
  return decideLaunch(kind).use3d;
}

async function warmUp(packs: Packs): Promise<void> {
  const epoch = packEpoch();
  const update = (name: string) => packs.ensure(name, IN_BACKGROUND).catch(noteFailureOf(name));
  await packs.init();
  const changes = navigator.onLine ? await packs.sync().catch(noteFailureOf('index')) : undefined;
  await Promise.all(changes?.stale.filter((name) => name.startsWith(epoch)).map(update) ?? []);
  void ensureAuxPacks();
  await prefetchRoster();
  for (const name of packs.creature.upgrades()) await update(name);
  const dropped = await packs.evictStale();
  if (dropped.length) note('packs', `older epoch dropped: ${dropped.join(',').slice(0, 80)}`);
}

async function installTierPack(packs: Packs, { tier, pack }: Render3dDecision): Promise<string | null> {
  try {
    await (warm() ?? packs.init());
    await packs.index().catch(noteFailureOf('index'));
    const name = await packs.ensure(packName(PACK_FOR_TIER[tier ?? 'low']));
    await packs.evictFamily(name.slice(0, name.indexOf('-') + 1), [name]);
    stat('pack_ok');
    return pack;
  } catch (error) {
    stat('pack_fail');
    report('match3d.pack', error, pack);
    return null;
  }
}

async function installAuxiliaries(packs: Packs): Promise<void> {
  for (const [name, { set = '' }] of Object.entries((await packs.index()).packs)) {
    if (!AUXILIARY_SETS.includes(set) || packs.has(name)) continue;
    const outcome = await packs.ensure(name, IN_BACKGROUND).then(() => 'installed', messageOf);
    note('aux-pack', `${name}: ${outcome.slice(0, 60)}`);
  }
}

function reachablePacks(): Packs | undefined {
  return navigator.onLine ? MV.packs : undefined;
}

/** A download that is put off or fails is everyday weather, not a fault of the game. */
function noteFailureOf(name: string): (error: unknown) => undefined {
  return (error) => void note('packs', `${name}: ${messageOf(error).slice(0, 60)}`);
}

function reportAs(tag: string): (error: unknown) => undefined {
  return (error) => void report(tag, error);
}
