// Whether a download may start now, must wait for a better network, or needs the player's yes.
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { attempt } from '../../../game/core/report';
import { MINUTE_MS } from '../../../game/core/time-units';
import { localStore } from '../storage';
import type { NetworkReading } from './network';

const MODES = ['ask', 'wifi', 'any'] as const;
/** From this size on, a download on a metered network needs consent. */
const DEFAULT_THRESHOLD = 26_214_400;

type DownloadMode = (typeof MODES)[number];
/** Nothing when the question could not be asked. */
export type ConsentAnswer = 'now' | 'wait' | undefined;

interface DownloadRequest {
  bytes: number;
  speculative?: boolean;
  noPrompt?: boolean;
}

interface NetPolicyDecision {
  action: 'go' | 'defer' | 'ask';
  reason: string;
}

interface PolicyHost {
  network(): NetworkReading;
  hidden(): boolean;
  lowPower(): boolean;
  ask(bytes: number): Promise<ConsentAnswer>;
  /** Tells the player that a download is waiting for Wi-Fi. */
  notify(): void;
}

const NOTICE_EVERY_MS = 10 * MINUTE_MS;

export class NetPolicy {
  readonly threshold = DEFAULT_THRESHOLD;
  /** What the player last said; it holds while the page is open. */
  private answer: ConsentAnswer;
  private question: Promise<ConsentAnswer> | undefined;
  private notifiedAt = Number.NEGATIVE_INFINITY;
  private readonly held = new Map<string, () => Promise<unknown>>();

  constructor(private readonly host: PolicyHost) {}

  network(): NetworkReading {
    return this.host.network();
  }

  settingVisible(): boolean {
    return funFlags.on('packNetPolicy') && funFlags.on('assetPacks');
  }

  mode(): DownloadMode {
    if (!funFlags.on('packNetPolicy')) return 'any';
    return MODES.find((mode) => mode === localStore.get(keys.packNet)) ?? 'ask';
  }

  setMode(wanted: string): DownloadMode {
    const mode = MODES.find((known) => known === wanted);
    if (!mode) return this.mode();
    attempt('settings.packnet', () => localStore.area().setItem(keys.packNet, mode));
    this.answer = undefined;
    this.resume(true);
    return mode;
  }

  evaluate({ bytes, speculative, noPrompt }: DownloadRequest): NetPolicyDecision {
    if (!funFlags.on('packNetPolicy')) return go('flag-off');
    const objection = speculative ? this.objectionToSpeculating() : undefined;
    if (objection) return defer(objection);
    if (!this.network().metered) return go('unmetered');
    if (this.mode() === 'any') return go('mode-any');
    if (this.mode() === 'wifi') return defer('wifi-only');
    if (this.answer) return this.answer === 'now' ? go('allowed') : defer('declined');
    if (bytes < this.threshold) return go('small');
    return noPrompt ? defer('needs-consent') : { action: 'ask', reason: 'cellular-large' };
  }

  /** Asks the player where needed; gates that ask at the same time share one question. */
  async gate(request: DownloadRequest): Promise<{ ok: boolean; reason: string }> {
    if (this.evaluate(request).action === 'ask') {
      this.question ??= this.host.ask(request.bytes).catch(() => undefined);
      this.answer = await this.question;
      this.question = undefined;
    }
    const { action, reason } = this.evaluate({ ...request, noPrompt: true });
    const waitsByChoice = reason === 'wifi-only' || reason === 'declined';
    if (waitsByChoice && Date.now() - this.notifiedAt >= NOTICE_EVERY_MS) {
      this.notifiedAt = Date.now();
      this.host.notify();
    }
    return { ok: action === 'go', reason };
  }

  defer(name: string, start: () => Promise<unknown>): void {
    this.held.set(name, start);
  }

  /** Starts the held downloads, and says how many. Unless forced, not on a metered network. */
  resume(force = false): number {
    const { metered } = this.network();
    if (metered && !force) return 0;
    if (!metered && this.answer === 'wait') this.answer = undefined;
    const starts = [...this.held.values()];
    this.held.clear();
    // One that must wait again registers itself anew; other failures are reported where they happen.
    void Promise.allSettled(starts.map(async (start) => start()));
    return starts.length;
  }

  private objectionToSpeculating(): string | undefined {
    const { saveData, slow, metered } = this.network();
    const objections = {
      hidden: this.host.hidden(),
      'low-power': this.host.lowPower(),
      'save-data': saveData,
      'slow-link': slow,
      metered,
    };
    return Object.entries(objections).find(([, holds]) => holds)?.[0];
  }
}

function go(reason: string): NetPolicyDecision {
  return { action: 'go', reason };
}

function defer(reason: string): NetPolicyDecision {
  return { action: 'defer', reason };
}
