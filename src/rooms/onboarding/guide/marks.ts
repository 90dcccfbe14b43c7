// How far a new player got, counted once for each device; and where a tutorial that was cut short goes on.
import { MVFunnel } from '../../../base/backend/funnel';
import { localStore } from '../../../base/platform/storage';
import { S } from '../../../base/save';
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { isRecord } from '../../../game/core/records';
import { MINUTE_MS } from '../../../game/core/time-units';
import { isLiveFirst } from '../../../game/meta/onboarding/stages';
import { anyNumber, count, mapOf, oneOf, orNull } from '../../../game/meta/save/checks';
import { field, filled } from '../../../game/meta/save/fields';

type Renderer = '3d' | 'fb';

const STORED = {
  /** When the store was made. */
  t0: field(anyNumber, 0),
  done: field(mapOf(count), {}),
  /** Matches started. */
  n: field(count, 0),
  /** What drew the first match; "fb" is a refusal. */
  r: field(orNull(oneOf<Renderer>(['3d', 'fb'])), null),
  /** The furthest step of the tutorial, and when it was last noted. */
  ts: field(count, 0),
  tsAt: field(anyNumber, 0),
};
const STEPS = { last: 6, latestToResume: 4 };
const RESUME_WITHIN_MS = 30 * MINUTE_MS;
const WAIT_BUCKETS = { seconds: [3, 6, 10, 20, 40], longer: 99 };
const LONGEST_VARIANT = 16;

export type Marks = Pick<FunnelMarks, keyof FunnelMarks>;

export function createMarks(): Marks {
  return new FunnelMarks();
}

class FunnelMarks {
  private readonly store = readStore();
  private match?: { n: number; kind: string };
  private lastEnded = 0;
  /** Until the first battle is on the screen. */
  private waitingSince?: number;

  /** False when it was marked before, or this player is not counted. */
  mark(name: string, value = 1, counter = name): boolean {
    if (!isCounted() || this.store.done[name]) return false;
    this.store.done[name] = 1;
    this.write();
    MVFunnel.count(`o_${counter}`, value);
    return true;
  }

  /** The usage funnel's own steps. */
  onMark(step: string): void {
    if (step === 'named') this.mark('trainer');
    if (step === 'tutorial') this.mark(`ts${STEPS.last}`);
  }

  variant(id: string | undefined): void {
    const name = id?.toLowerCase().replace(/[^a-z0-9]/g, '');
    if (name) this.mark(`ab_${name.slice(0, LONGEST_VARIANT)}`);
  }

  tutStart(): void {
    if (!this.mark('tstart')) this.mark('trestart');
    this.mark('ts0');
    this.waitingSince = Date.now();
  }

  tutStep(given: number): void {
    const step = Math.trunc(given);
    if (!isCounted() || !(step >= 1 && step <= STEPS.last)) return;
    this.store.ts = step === STEPS.last ? 0 : Math.max(this.store.ts, step);
    this.store.tsAt = Date.now();
    this.write();
    this.mark(`ts${step}`);
  }

  tutResume(): number {
    const { done, ts, tsAt } = this.store;
    const isOver = done.ts6 || done.tskip || Date.now() - tsAt > RESUME_WITHIN_MS;
    return isCounted() && !isOver ? Math.min(ts, STEPS.latestToResume) : 0;
  }

  tutReady(): void {
    if (this.waitingSince === undefined) return;
    const waited = (Date.now() - this.waitingSince) / 1000;
    this.waitingSince = undefined;
    if (Object.keys(this.store.done).some((name) => name.startsWith('tfs_'))) return;
    this.mark(`tfs_b${WAIT_BUCKETS.seconds.find((limit) => waited < limit) ?? WAIT_BUCKETS.longer}`);
  }

  tutSkip(): void {
    this.store.ts = 0;
    this.mark('tskip');
  }

  renderer(kind: Renderer): void {
    if (!isCounted() || this.store.r === 'fb') return;
    this.store.r = kind;
    if (this.match?.n === 1) this.countRenderer();
  }

  /** The first match counts once, however often it is refused or begun anew. */
  matchStart(kind: string): void {
    if (!isCounted()) return;
    const { store } = this;
    if (this.match && store.r === 'fb') {
      this.match.kind = kind;
      return;
    }
    const isTutorialAgain = kind === 'tutorial' && !store.done.tskip;
    const isFirstAgain = store.n === 1 && !store.done.m1end && (isTutorialAgain || isLiveFirst(S));
    if (!isFirstAgain) store.n += 1;
    else if (!isTutorialAgain && store.done.tstart) this.mark('trestart');
    store.r = null;
    this.match = { n: store.n, kind };
    this.write();
    if (store.n === 1) for (const name of ['tstart', 'ts0']) this.mark(name);
    if (store.n === 2) this.mark('m2start');
  }

  /** Told twice: at the end with no outcome, and again once that is known. */
  matchEnd(won: boolean | null): void {
    const { match } = this;
    this.match = undefined;
    this.lastEnded = match?.n ?? this.lastEnded;
    if (match?.n === 1) {
      this.mark('m1end', Math.round((Date.now() - this.store.t0) / 1000));
      if (isLiveFirst(S)) this.tutStep(STEPS.last);
      this.countRenderer();
    }
    if (match?.n === 2) this.mark('m2end');
    if (this.lastEnded === 1 && (won || match?.kind === 'tutorial')) this.mark('win1');
  }

  private countRenderer(): void {
    const { r, done } = this.store;
    if (r !== 'fb') {
      this.mark('rend', 1, r ? 'r3d' : 'r2d');
      return;
    }
    done.rend = 1;
    this.mark('rfb', 1, 'r3dfb');
  }

  private write(): void {
    localStore.setJson(keys.onboarding, this.store);
  }
}

function isCounted(): boolean {
  return funFlags.on('funnel') && S.ftue2 !== undefined;
}

function readStore() {
  const stored = localStore.getJson(keys.onboarding);
  const store = filled(STORED, isRecord(stored) ? stored : {});
  store.t0 ||= Date.now();
  return store;
}
