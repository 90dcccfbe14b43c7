// One foreground-or-background state for the match page, merged from the page's own signals and the app's,
// together with the memory warnings and the mark of a running match.
import { localStore } from '../../../base/platform/storage';
import { onAway } from '../../../base/platform/visibility';
import { keys } from '../../../game/core/keys';
import { attempt } from '../../../game/core/report';

type AppState = 'foreground' | 'background';

export class AppLifecycle {
  state: AppState = 'foreground';
  memoryWarnings = 0;
  private readonly subscribers = new Set<(state: AppState) => void>();
  private readonly memoryListeners = new Set<(level: number) => void>();

  /** Listens for the life of the page. */
  constructor(private readonly hooks: { suspend?(): void; resume?(): void } = {}) {
    onAway((away) => this.set(away ? 'background' : 'foreground'));
    window.addEventListener('pagehide', () => this.set('background'));
    window.addEventListener('pageshow', () => document.hidden || this.set('foreground'));
  }

  set(state: AppState): void {
    if (state === this.state) return;
    this.state = state;
    attempt('lifecycle.hook', () =>
      state === 'background' ? this.hooks.suspend?.() : this.hooks.resume?.(),
    );
    for (const subscriber of [...this.subscribers]) subscriber(state);
  }

  on(subscriber: (state: AppState) => void): () => void {
    this.subscribers.add(subscriber);
    return () => this.subscribers.delete(subscriber);
  }

  onMemory(listener: (level: number) => void): () => void {
    this.memoryListeners.add(listener);
    return () => this.memoryListeners.delete(listener);
  }

  memoryPressure(level = 1): void {
    this.memoryWarnings++;
    for (const listener of [...this.memoryListeners]) attempt('lifecycle.memory', () => listener(level));
  }

  /** A page that dies in mid-match leaves the mark behind. */
  markMatch(live: boolean): void {
    if (live) localStore.set(keys.p3dMatchLive, String(Date.now()));
    else localStore.remove(keys.p3dMatchLive);
  }

  consumeCrash(): boolean {
    return localStore.get(keys.p3dMatchLive) !== null && localStore.remove(keys.p3dMatchLive);
  }
}
