// How players move through the game: milestones reached once, and counts per day. Everything stays on the device
// until `flush` is handed a backend. With the flag `funnel` off, nothing is recorded.
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { clamp } from '../../game/core/numbers';
import { own } from '../../game/core/own';
import { isRecord, setFields } from '../../game/core/records';
import { MV, register } from '../../game/core/registry';
import { attempt, report } from '../../game/core/report';
import { MINUTE_MS } from '../../game/core/time-units';
import type { SaveRecord } from '../../game/meta/save-record';
import type { WholeWrite } from '../../game/wire/backend/requests';
import { localStore } from '../platform/storage';
import { onAway } from '../platform/visibility';
import { type Backend, doc, errorCodeOf, serverTime } from './index';
import { addCount, storeJson, uploadOldestDay } from './usage-counts';

/**
 * Kept as JSON under `keys.funnel`. `done` and `sent` are keyed by step name; a step in `done` but
 * not in `sent` still waits for upload.
 */
interface FunnelState {
  done: Record<string, unknown>;
  sent: Record<string, unknown>;
  /** The first-time experience was active when this state was made. */
  fresh: boolean;
  /** What was showing when the page was last hidden. */
  screen: string;
  /**
   * Set when `screen` was noted and cleared once that same screen has been uploaded.
   */
  dirtyScreen: boolean;
  /** The length of the first visit. */
  s1: { sec: number | null; sent: boolean };
  /**
   * Missing until the first upload succeeds, which makes that upload go out even if no step is
   * waiting.
   */
  sentFresh?: boolean;
  originSent?: 1;
}

interface Match {
  kind: string;
  sp: string;
  startedAt: number;
  /**
   * Set on the match object itself, so it still holds after the match has moved from `running` to
   * `lastFinished`.
   */
  outcomeCounted?: boolean;
}

/**
 * Also the list of names `mark` accepts; anything else is ignored.
 */
const STEPS: readonly string[] =
  'open named tutorial m1Start m1End win1 win2 win3 train1 choice world1 shop1 egg1 online1 friend1 ranked1'.split(
    ' ',
  );
const STEP_OF_SCREEN = { world: 'world1', shop: 'shop1', nursery: 'egg1' };
const STEP_OF_MATCH = { ranked: 'ranked1', online: 'online1', party: 'online1', friendly: 'online1' };
const LIMITS = { name: 20, counterName: 24, screen: 24, matchSeconds: 3600, amount: 86_400 };
const NEW_SESSION_AFTER_MS = 30 * MINUTE_MS;
const PODIUM = 3;

const startedAt = Date.now();
let screen = 'home';
let running: Match | undefined;
/**
 * Lets `outcome` find its match when `matchEnd` was called first.
 */
let lastFinished: Match | undefined;
let hiddenAt: number | undefined;
let uploading = false;

export const MVFunnel = {
  STEPS,
  init: whenOn(init),
  mark: whenOn(mark),
  view: whenOn(view),
  matchStart: whenOn(matchStart),
  matchEnd: whenOn(matchEnd),
  outcome: whenOn(outcome),
  matchQuit: whenOn(() => endMatch('quit')),
  count: whenOn(count),
  flush: whenOn(flush),
  // False until `init` has stored a state, and false rather than undefined while the flag is off.
  originPending: (): boolean => funFlags.on('funnel') && Boolean(readState() && !readState()?.originSent),
  originSent: whenOn(() => changeState((state) => setFields(state, { originSent: 1 }))),
};

function init(record: SaveRecord): void {
  // An existing state is left as it is, so milestones outlast a reload. It has to be stored before
  // `mark('open')`, which does nothing without one.
  if (!readState()) {
    const s1 = { sec: null, sent: false };
    storeJson(keys.funnel, {
      done: {},
      sent: {},
      fresh: record.ftue.active,
      screen: 'boot',
      dirtyScreen: false,
      s1,
    });
    addCount('sessions');
  }
  mark('open');
  onAway(followPlayer);
}

function mark(step: string | undefined): void {
  const state = readState();
  // A step counts the first time only, so callers may mark it as often as they like.
  if (!state || !step || !STEPS.includes(step) || state.done[step]) return;
  state.done[step] = 1;
  storeJson(keys.funnel, state);
  attempt('funnel.mark', () => MV.MVOnb?.onMark(step));
}

function view(name: string): void {
  screen = cleaned(name) || 'home';
  addCount(`v_${screen}`);
  mark(own(STEP_OF_SCREEN, screen));
}

function matchStart(givenKind?: string, species?: string): void {
  // A match still running was abandoned, so it is closed as quit before `running` is overwritten;
  // otherwise its time would be lost.
  endMatch('quit');
  const [kind, sp] = [cleaned(givenKind) || 'showdown', cleaned(species)];
  running = { kind, sp, startedAt: Date.now() };
  addCount(`m_${kind}_start`);
  if (sp && kind !== 'tutorial' && kind !== 'practice') addCount(`s_${sp}_pick`);
  if (kind !== 'practice') {
    mark('m1Start');
    attempt('funnel.match', () => MV.MVOnb?.matchStart(kind));
  }
  mark(own(STEP_OF_MATCH, kind));
}

/**
 * Without a running match this does nothing, so a second call adds no second finish.
 */
function matchEnd(): void {
  if (!running) return;
  endMatch('finish');
  attempt('funnel.match', () => MV.MVOnb?.matchEnd(null));
}

/** Counts the result of the running match, else of the last finished one; once for each match. */
function outcome(won: boolean, place = 0): void {
  // Closes the match if `matchEnd` has not; after `matchEnd` it has no effect and `lastFinished`
  // is the match meant.
  endMatch('finish');
  const match = lastFinished;
  if (!match || match.outcomeCounted) return;
  match.outcomeCounted = true;
  attempt('funnel.outcome', () => MV.MVOnb?.matchEnd(won));
  addCount(`m_${match.kind}_${won ? 'win' : 'loss'}`);
  if (won && match.sp) addCount(`s_${match.sp}_win`);
  if (place >= 1 && place <= PODIUM) addCount(`m_${match.kind}_top3`);
}

function count(name: string, amount = 1): void {
  const counter = name.toLowerCase().replace(/\W/g, '').slice(0, LIMITS.counterName);
  // Zero, a fraction below one and NaN all become 1 through `|| 1`, and negative amounts are
  // clamped to 1. The upper limit turns 100,000 into 86,400.
  if (counter) addCount(counter, clamp(Math.trunc(amount) || 1, 1, LIMITS.amount));
}

/** Whatever fails stays unsent, and goes with the next flush. */
async function flush(backend: Backend | null, uid: string, withUsage: boolean): Promise<void> {
  const state = readState();
  // `uploading` keeps two flushes from overlapping, which could send the same daily counts twice.
  if (!state || !backend || !uid || uploading) return;
  uploading = true;
  const uploads = [uploadMilestones(backend, uid, state), withUsage && uploadOldestDay(backend, uid)];
  // `allSettled` lets one upload fail without stopping the other, and makes sure `uploading` is
  // reset. Being offline is expected, so `unavailable` is not reported.
  for (const upload of await Promise.allSettled(uploads)) {
    if (upload.status === 'rejected' && errorCodeOf(upload.reason) !== 'unavailable')
      report('funnel.flush', upload.reason);
  }
  uploading = false;
}

async function uploadMilestones(backend: Backend, uid: string, state: FunnelState): Promise<void> {
  const steps = STEPS.filter((step) => state.done[step] && !state.sent[step]);
  const firstVisitIsNew = state.s1.sec !== null && !state.s1.sent;
  if (!steps.length && !firstVisitIsNew && !state.dirtyScreen && state.sentFresh) return;
  const fields: WholeWrite<'funnel'> = { updatedAt: serverTime(), fresh: state.fresh };
  for (const step of steps) fields[step] = serverTime();
  if (firstVisitIsNew) fields.s1sec = state.s1.sec ?? 0;
  if (state.dirtyScreen) fields.lastScreen = state.screen.slice(0, LIMITS.screen);
  await backend.merge(doc('funnel', uid), fields);
  // Reads the state anew, because steps may have been marked during the upload and storing the
  // older `state` would erase them. Only what was sent is ticked off.
  changeState((latest) => {
    for (const step of steps) latest.sent[step] = 1;
    if (firstVisitIsNew) latest.s1.sent = true;
    // If the player left from a different screen meanwhile, that newer one stays waiting.
    if (state.dirtyScreen && latest.screen === state.screen) latest.dirtyScreen = false;
    latest.sentFresh = true;
  });
}

/**
 * Closes the running match and counts its seconds. A quit match does not become `lastFinished`, so
 * no outcome can be credited to it, and it does not reach `m1End`.
 */
function endMatch(how: 'finish' | 'quit'): void {
  const match = running;
  if (!match) return;
  running = undefined;
  addCount(`m_${match.kind}_${how}`);
  addCount(`m_${match.kind}_sec`, secondsSince(match.startedAt, LIMITS.matchSeconds));
  if (how === 'quit') return;
  lastFinished = match;
  mark('m1End');
}

function followPlayer(away: boolean): void {
  // Returning after 31 minutes counts as a new session, after 29 it does not.
  if (!away && hiddenAt !== undefined && Date.now() - hiddenAt > NEW_SESSION_AFTER_MS) addCount('sessions');
  hiddenAt = away ? Date.now() : undefined;
  if (!away) return;
  changeState((state) => {
    state.screen = running ? `match:${running.kind}` : screen;
    state.dirtyScreen = true;
    // `??=` keeps the first value, so later absences do not lengthen the first visit.
    state.s1.sec ??= secondsSince(startedAt, LIMITS.amount);
  });
}

function readState(): FunnelState | undefined {
  const stored = localStore.getJson(keys.funnel);
  return isFunnelState(stored) ? stored : undefined;
}

/**
 * Checks the parts other functions index into, so damaged storage reads as no state instead of
 * throwing.
 */
function isFunnelState(value: unknown): value is FunnelState {
  return (
    isRecord(value) && [value.done, value.sent, value.s1].every(isRecord) && typeof value.screen === 'string'
  );
}

/**
 * Reads, changes and stores without an await in between, so `change` must do its work
 * synchronously; whatever it did later would not be stored.
 */
function changeState(change: (state: FunnelState) => unknown): void {
  const state = readState();
  if (!state) return;
  change(state);
  storeJson(keys.funnel, state);
}

/**
 * Drops underscores too, because they separate the parts of counter names: `Bush-War` gives
 * `bushwar`. A missing name gives an empty string, for which callers have their own fallback.
 */
function cleaned(name = ''): string {
  return name
    .toLowerCase()
    .replace(/[^a-z0-9]/g, '')
    .slice(0, LIMITS.name);
}

/**
 * Whole seconds from 0 to `most`; a device clock set back gives 0 rather than a negative time.
 */
function secondsSince(time: number, most: number): number {
  return clamp(Math.floor((Date.now() - time) / 1000), 0, most);
}

/**
 * Asks for the flag at each call, not once at loading, so switching it takes effect at once. While
 * it is off the wrapped function returns undefined, `flush` included.
 */
function whenOn<Arguments extends unknown[], Result>(operation: (...values: Arguments) => Result) {
  return (...values: Arguments): Result | undefined =>
    funFlags.on('funnel') ? operation(...values) : undefined;
}

declare module '../../game/core/registry' {
  interface Modules {
    MVFunnel: typeof MVFunnel;
  }
}
register('MVFunnel', MVFunnel);
