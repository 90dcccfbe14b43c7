// The way from a music element to the speakers. Some phones ignore an element's own volume,
// so once audio is unlocked the element is routed through a gain stage of the page's audio context.
import { applyAudioSession } from '../../../base/audio/music/settings';
import { allowRefusal } from '../../../base/audio/web-audio';
import { attempt } from '../../../game/core/report';

const GAIN_TIME_CONSTANT = 0.015;

export class MusicOutput {
  context: AudioContext | undefined;
  private readonly routes = new Map<HTMLAudioElement, { source: AudioNode; gain: GainNode }>();
  /** As asked for: an element on an iPhone always says that its volume is 1. */
  private readonly levels = new WeakMap<HTMLAudioElement, number>();

  isRouted(element: HTMLAudioElement): boolean {
    return this.routes.has(element);
  }

  setLevel(element: HTMLAudioElement, level: number): void {
    this.levels.set(element, level);
    const gain = this.routes.get(element)?.gain.gain;
    element.volume = gain ? 1 : level;
    const now = this.context?.currentTime ?? 0;
    gain?.cancelScheduledValues(now);
    gain?.setTargetAtTime(level, now, GAIN_TIME_CONSTANT);
  }

  /** A context that is not running would swallow the music, so routing waits for it. */
  route(element: HTMLAudioElement): void {
    if (typeof AudioContext === 'undefined') return;
    this.context ??= attempt('music.context', () => new AudioContext());
    if (this.context?.state === 'running') this.connect(element);
    else allowRefusal(this.context?.resume().then(() => this.connect(element)));
  }

  /** Stops the element and its download for good. */
  release(element: HTMLAudioElement): void {
    element.pause();
    element.removeAttribute('src');
    element.load();
    const route = this.routes.get(element);
    route?.source.disconnect();
    route?.gain.disconnect();
    this.routes.delete(element);
  }

  suspend(): void {
    allowRefusal(this.context?.suspend());
  }

  close(): void {
    closeContext(this.context);
    this.context = undefined;
  }

  private connect(element: HTMLAudioElement): void {
    const { context } = this;
    if (!context || this.routes.has(element) || !element.getAttribute('src')) return;
    attempt('music.route', () => {
      const source = context.createMediaElementSource(element);
      const gain = context.createGain();
      gain.gain.value = this.levels.get(element) ?? 0;
      source.connect(gain).connect(context.destination);
      this.routes.set(element, { source, gain });
      element.volume = 1;
      applyAudioSession();
    });
  }
}

export function closeContext(context: AudioContext | null | undefined): void {
  if (context && context.state !== 'closed') allowRefusal(context.close());
}
