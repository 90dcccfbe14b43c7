// A track played by a media element: plain until the first tap, then routed through the music engine.
import { attempt } from '../../../game/core/report';
import { assetUrl } from '../../platform/assets';
import { allowRefusal, approach, gainInto, quickFade, resumeContext } from '../web-audio';
import {
  ENGINE_PATIENCE_MS,
  existingEngine,
  openEngine,
  restEngineSoon,
  VOLUME_SMOOTHING_SECONDS,
} from './engine';
import { keptTrackFor } from './kept-tracks';
import { emptyMedia, seekWhenReady } from './media';
import { applyAudioSession } from './settings';

export interface TrackListener {
  /** Several times a second, while a track that does not loop plays. */
  progressed?(msLeft: number): void;
  ended?(): void;
}

export class ElementRun {
  private element: HTMLAudioElement;
  private route: GainNode | undefined;
  private mayRoute = false;
  private volume = 0;
  /** What the device was made to let go of, until it plays on. */
  private rested: { src: string; position: number } | undefined;

  constructor(private readonly listener: TrackListener = {}) {
    this.element = this.createElement();
    this.listen();
  }

  get running(): boolean {
    return !this.element.paused;
  }

  get media(): HTMLAudioElement {
    return this.element;
  }

  get routed(): boolean {
    return this.route !== undefined;
  }

  get engineState(): AudioContextState | null {
    return existingEngine()?.context.state ?? null;
  }

  load(file: string, loops: boolean, position: number): void {
    this.element.loop = loops;
    this.open(assetUrl(file), position);
  }

  start(): Promise<void> {
    if (this.rested) this.open(this.rested.src, this.rested.position);
    if (this.route) this.watchRoute();
    else this.routeWhenRunning();
    return this.element.play();
  }

  stop(): void {
    this.element.pause();
    restEngineSoon();
  }

  /** Ends the download, too. */
  unload(): void {
    emptyMedia(this.element);
    restEngineSoon();
  }

  /** The two take over each other's element, with its way to the speakers. */
  swapElements(other: ElementRun): void {
    [this.element, other.element] = [other.element, this.element];
    [this.route, other.route] = [other.route, this.route];
    [this.mayRoute, other.mayRoute] = [other.mayRoute, this.mayRoute];
    for (const run of [this, other]) {
      run.listen();
      run.setVolume(run.volume);
    }
  }

  setVolume(volume: number): void {
    this.volume = volume;
    this.element.volume = this.route ? 1 : volume;
    if (this.route) approach(this.route, volume, VOLUME_SMOOTHING_SECONDS);
  }

  quickFade(): void {
    if (this.route) quickFade(this.route);
  }

  /** Lets the device go of the track, but stays the element that a tap has started: phones let no other begin by itself. */
  rest(): void {
    const { src, currentTime: position } = this.element;
    if (!src) return;
    emptyMedia(this.element);
    this.rested = { src, position };
  }

  /** An engine may only run after a gesture; routing before it would silence the element. */
  allowRouting(): void {
    this.mayRoute = true;
    if (this.running) this.routeWhenRunning();
  }

  private open(src: string, position: number): void {
    this.rested = undefined;
    this.element.src = src;
    seekWhenReady(this.element, position);
  }

  /** For when the network doesn't give the track. */
  private async playKept(lost: string): Promise<void> {
    const kept = lost && (await keptTrackFor(lost));
    if (!kept || kept === lost || this.element.src !== lost) return;
    const wasRunning = this.running;
    this.open(kept, 0);
    if (wasRunning) await this.element.play();
  }

  /** Swaps in a fresh element at the same place: one that has been routed is heard only through a running engine. */
  private retire(): void {
    const old = this.element;
    this.route?.disconnect();
    this.route = undefined;
    this.element = this.createElement();
    this.listen();
    this.element.loop = old.loop;
    this.open(old.src, old.currentTime);
    emptyMedia(old);
  }

  private createElement(): HTMLAudioElement {
    const element = new Audio();
    element.preload = 'auto';
    element.volume = this.volume;
    return element;
  }

  /** One listener for each event: an element that changes hands speaks to its new run only. */
  private listen(): void {
    const { element } = this;
    element.onended = () => element === this.element && this.listener.ended?.();
    element.onerror = () => element === this.element && allowRefusal(this.playKept(element.src));
    element.ontimeupdate = () => {
      if (element !== this.element || element.loop || element.paused) return;
      this.listener.progressed?.((element.duration - element.currentTime) * 1000);
    };
  }

  private routeWhenRunning(): void {
    const context = this.mayRoute ? openEngine()?.context : undefined;
    if (!context) return;
    const connect = () => attempt('music.route', () => this.connect(context));
    if (context.state === 'running') connect();
    else allowRefusal(context.resume().then(connect));
  }

  private connect(context: AudioContext): void {
    if (this.route || context.state !== 'running') return;
    const source = context.createMediaElementSource(this.element);
    this.route = gainInto(context.destination, this.volume);
    source.connect(this.route);
    this.element.volume = 1;
    applyAudioSession();
    restEngineSoon();
  }

  private watchRoute(): void {
    const context = existingEngine()?.context;
    if (!context) return;
    applyAudioSession();
    resumeContext(context);
    setTimeout(() => {
      if (!this.route || !this.running || context.state === 'running') return;
      this.retire();
      allowRefusal(this.element.play());
    }, ENGINE_PATIENCE_MS);
  }
}
