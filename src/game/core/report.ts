// Where every caught failure goes. It never throws, keeps a short history, and stays quiet about a
// failure that repeats every frame. Clock and console belong to the host: see `connectReports`.
import { register } from './registry';

interface ReportEntry {
  t: number;
  tag: string;
  msg: string;
  extra?: unknown;
}

interface ReportHost {
  now(): number;
  warn(label: string, message: string): void;
  /** Told of the first report of each tag. */
  note(channel: string, message: string): void;
}

const LIMITS = { history: 50, messageLength: 160, firstWarnings: 3, warnEvery: 100 } as const;

const history: ReportEntry[] = [];
const counts = new Map<string, number>();
let host: ReportHost | undefined;

export function connectReports(newHost: ReportHost): void {
  host = newHost;
}

export function report(givenTag?: string, error?: unknown, extra?: unknown): void {
  try {
    const tag = String(givenTag || 'unknown');
    const count = (counts.get(tag) ?? 0) + 1;
    counts.set(tag, count);
    const msg = messageOf(error).slice(0, LIMITS.messageLength);
    history.push({ t: host?.now() ?? 0, tag, msg, ...(extra === undefined ? {} : { extra }) });
    if (history.length > LIMITS.history) history.shift();
    if (count <= LIMITS.firstWarnings || count % LIMITS.warnEvery === 0) {
      host?.warn(count > 1 ? `[report] ${tag} x${count}` : `[report] ${tag}`, msg);
    }
    if (count === 1) host?.note(`report:${tag}`, msg);
  } catch {
    // There is nobody left to tell when the reporter itself fails.
  }
}

report.list = (): ReportEntry[] => [...history];
report.counts = (): Record<string, number> => Object.fromEntries(counts);
report.clear = (): void => {
  history.length = 0;
  counts.clear();
};

/** Runs `work`; a failure is reported under `tag` and gives `undefined`. */
export function attempt<Result>(tag: string, work: () => Result): Result | undefined {
  try {
    return work();
  } catch (error) {
    report(tag, error);
    return undefined;
  }
}

/** The words of anything that can be thrown, also of an error made in another frame. */
export function messageOf(error: unknown): string {
  if (error === undefined || error === null) return '';
  try {
    const hasMessage = typeof error === 'object' && 'message' in error && error.message;
    return String(hasMessage ? error.message : error);
  } catch {
    return '?';
  }
}

const HARMLESS = /ResizeObserver loop|Script error\.?$|AbortError|The play\(\) request was interrupted/i;

/** What a browser says of itself, or of another site's script: no player needs to hear it, and no match ends for it. */
export function isHarmlessNotice(message: string): boolean {
  return HARMLESS.test(message);
}

declare module './registry' {
  interface Modules {
    report: typeof report;
  }
}
register('report', report);
