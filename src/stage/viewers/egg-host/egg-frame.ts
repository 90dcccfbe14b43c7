// The one frame over the whole window in which all 3D eggs are drawn, from its opening to its end.
import { Lifetime } from '../../../base/platform/lifetime';
import { isAway, onAway } from '../../../base/platform/visibility';
import { loadPicture } from '../../creatures2d/stills/hand-over';
import { viewers } from '../../gate/viewers/viewer-registry';
import { onReply, overlayFrame } from '../host/frame';
import { powerOn, TIMING, tell } from '../host/viewer-host';
import type { EggViewEgg } from '../protocol/eggs';
import { restoreFlatEggs } from './flat-eggs';

export interface FrameEvents {
  onReady(): void;
  /** `isQuiet`: the page may only have had nothing to draw, or no frames to draw it in. */
  onTimeOut(isQuiet: boolean): void;
  onError(): void;
}

interface ArtDelivery {
  isDone: boolean;
  failures: number;
  notBefore: number;
}

export const PRIORITY = { usual: 0.5, hatching: 2 };
/** Art that fails to load is asked for again after these pauses, and then no more. */
const ART_PAUSES_MS = [10_000, 30_000, 90_000];

export class EggFrame {
  readonly life = new Lifetime('viewer');
  phase: 'booting' | 'booted' | 'shown' | 'lost' = 'booting';
  sent: EggViewEgg[] = [];
  private readonly arts = new Map<string, ArtDelivery>();
  private cancelLimit = () => {};

  /** Null when the registry has no room. */
  static open(source: string, priority: number, events: FrameEvents): EggFrame | null {
    const frame = overlayFrame('mv-egg3d', { position: 'fixed', width: '100vw', height: '100dvh' });
    let opened: EggFrame | undefined;
    const release = () => opened?.life.end();
    const id = viewers.register({ kind: 'egg', iframe: frame, modal: true, pri: priority, release });
    if (id) opened = new EggFrame(frame, id, source, events);
    return opened ?? null;
  }

  private constructor(
    readonly frame: HTMLIFrameElement,
    readonly id: number,
    source: string,
    private readonly events: FrameEvents,
  ) {
    const { life } = this;
    onReply(life, frame, ({ type }) => this.hear(type));
    this.awaitReady();
    frame.src = source;
    document.body.append(frame);
    life.add(restoreFlatEggs);
    life.add(() => viewers.unregister(id));
    life.add(powerOn(frame));
    life.add(onAway((away) => tell(this, away ? 'pause' : 'resume')));
    life.add(() => viewers.teardown(frame));
  }

  /** True when the list differs from the one before. */
  send(eggs: EggViewEgg[], level: number): boolean {
    this.frame.style.zIndex = String(level);
    // At once: the page takes a frame to clear itself, and by then a dialog may lie where an egg was.
    this.frame.style.visibility = eggs.length > 0 ? 'visible' : 'hidden';
    if (JSON.stringify(eggs) === JSON.stringify(this.sent)) return false;
    this.sent = eggs;
    tell(this, 'eggs', { eggs });
    return true;
  }

  /** Starts the delivery when the page does not have the art yet. */
  hasArt(url: string): boolean {
    const delivery = this.arts.get(url) ?? { isDone: false, failures: 0, notBefore: 0 };
    this.arts.set(url, delivery);
    if (performance.now() >= delivery.notBefore) void this.deliver(url, delivery);
    return delivery.isDone;
  }

  private async deliver(url: string, delivery: ArtDelivery): Promise<void> {
    delivery.notBefore = Number.POSITIVE_INFINITY;
    const picture = await loadPicture(url);
    const bitmap = picture && (await createImageBitmap(picture).catch(() => null));
    if (!bitmap) {
      delivery.notBefore =
        performance.now() + (ART_PAUSES_MS[delivery.failures++] ?? Number.POSITIVE_INFINITY);
      return;
    }
    if (!this.life.ended) tell(this, 'art', { url, bitmap });
    bitmap.close();
    delivery.isDone = true;
  }

  private hear(type: string): void {
    if (type === 'error') this.events.onError();
    if (type === 'boot') this.phase = 'booted';
    if (type === 'ready') {
      this.phase = 'shown';
      this.cancelLimit();
      this.events.onReady();
    }
    if (type === 'lost') {
      this.phase = 'lost';
      restoreFlatEggs();
      this.awaitReady();
    }
  }

  private awaitReady(): void {
    this.cancelLimit();
    this.cancelLimit = this.life.after(TIMING.egg.ready, () =>
      this.events.onTimeOut(this.phase !== 'booting' || isAway()),
    );
  }
}
