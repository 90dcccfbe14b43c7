// A page that the system kills cannot report it. So a running match and a visible page each leave a mark, and the
// next start counts the marks that nobody took back. Tabs share storage: every mark names the page life that made it,
// and a life that still holds its lock is not dead.
import { afterPageLoad } from '../../base/platform/idle-time';
import { onAway } from '../../base/platform/visibility';
import { visibleInterval } from '../../base/platform/visible-interval';
import { finiteOr } from '../../game/core/numbers';
import { report } from '../../game/core/report';
import { countByClass, noteFault } from './faults';
import { note, stat } from './log';
import { readList, readRecord, removeValue, writeValue } from './store';

const MINUTE_MS = 60_000;
const HEARTBEAT_MS = 10_000;
const DEATHS = { quickWithinMs: 2 * MINUTE_MS, keptForMs: 60 * MINUTE_MS, kept: 6, recentMs: 15 * MINUTE_MS };
export const CRASH_LOOP_DEATHS = 2;

const life = `mv-page-${Math.random().toString(36).slice(2)}`;
let bornAt: number | undefined;

export function noteStart(info: { kind: string; tier: string | null }): void {
  writeValue('live', { at: Date.now(), bg: false, life, ...info });
  countByClass('start');
}

function noteBackground(): void {
  const live = readRecord('live');
  if (live?.life === life && !live.bg) writeValue('live', { ...live, bg: true });
}

export function noteEnd(): void {
  if (readRecord('live')?.life === life) removeValue('live');
}

/** The mark of a match that died with its page, or null. */
export async function checkSentinel(): Promise<Record<string, unknown> | null> {
  const live = readRecord('live');
  if (!live || (await stillLives(live.life))) return null;
  if (readRecord('live')?.life === live.life) removeValue('live');
  if (live.bg) return null;
  noteFault('webviewkill', String(live.kind ?? ''), String(live.tier ?? ''));
  return live;
}

export async function noteAlive(): Promise<void> {
  const last = readRecord('alive');
  if (last) removeValue('alive');
  // WebKit doesn't tell a page that is left while it still loads, so that this would look like a death.
  afterPageLoad(() => {
    if (bornAt === undefined) startHeartbeat();
    beat(document.hidden);
  });
  const lasted = finiteOr(last?.seen, Number.NaN) - finiteOr(last?.at, Number.NaN);
  if (last?.bg !== false || lasted >= DEATHS.quickWithinMs || (await stillLives(last.life))) return;
  const deaths = [...deathsWithin(DEATHS.keptForMs), Date.now()].slice(-DEATHS.kept);
  writeValue('deaths', deaths);
  stat('webkill');
  note('app', `the web process ended while visible (${deaths.length} recently)`);
}

export function recentDeaths(): number {
  return deathsWithin(DEATHS.recentMs).length;
}

export function crashLoop(): boolean {
  return recentDeaths() >= CRASH_LOOP_DEATHS;
}

function startHeartbeat(): void {
  bornAt = Date.now();
  // The browser gives the lock back when this page ends, however it ends.
  navigator.locks?.request(life, () => new Promise(() => {})).catch((error) => report('r3d.alive', error));
  visibleInterval(() => beat(false), HEARTBEAT_MS);
  onAway(beat);
  // Closing or reloading the page is the player's doing, and no fault of the match.
  window.addEventListener('pagehide', () => beat(true));
}

function beat(away: boolean): void {
  writeValue('alive', { at: bornAt, seen: Date.now(), bg: away, life });
  if (away) noteBackground();
}

async function stillLives(someLife: unknown): Promise<boolean> {
  if (someLife === life) return true;
  const locks = await navigator.locks?.query().catch(() => undefined);
  return locks?.held?.some(({ name }) => name === someLife) ?? false;
}

function deathsWithin(ms: number): number[] {
  return readList('deaths')
    .filter((at) => typeof at === 'number')
    .filter((at) => Date.now() - at < ms);
}
