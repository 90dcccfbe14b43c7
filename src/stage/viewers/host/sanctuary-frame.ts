// The frame with the sanctuary's 3D view, and what it has been told so far: nothing is sent twice.

import type { Lifetime } from '../../../base/platform/lifetime';
import { setFields } from '../../../game/core/records';
import { constructMsLeft } from '../../../game/meta/sanctuary/catalogue';
import type { SanctuaryMap } from '../../../game/meta/save/parts/sanctuary';
import type { MessageFields } from '../protocol/envelope';
import type { SanctuaryCamera, SanctuaryWalker } from '../protocol/sanctuary';
import { type SceneOptions, sanctuaryScene } from './sanctuary-scene';
import { tell } from './viewer-host';

const WALKERS_EVERY_MS = 30;
/** To compare the whole map takes a large part of a frame's time, and nothing on it changes by the frame. */
const MAP_EVERY_MS = 200;

export class SanctuaryFrame {
  readonly element = frameElement();
  /** Its page hears. */
  isLoaded = false;
  /** It has drawn a picture. */
  isReady = false;
  private known = { map: '', scene: '', camera: '', selection: '', walkers: '' };
  private walkersAt = Number.NEGATIVE_INFINITY;
  private mapAt = Number.NEGATIVE_INFINITY;
  private moved?: number | null;

  constructor(readonly life: Lifetime) {}

  tell(type: string, fields: MessageFields): void {
    tell({ frame: this.element }, type, { ...fields, kind: 'sanct' });
  }

  /** For a page that has just loaded, or a map that has just opened. The scene outlives the map. */
  forgetView(): void {
    setFields(this.known, { camera: '', selection: '', walkers: '' });
    this.walkersAt = Number.NEGATIVE_INFINITY;
  }

  forgetAll(): void {
    this.forgetView();
    setFields(this.known, { map: '', scene: '' });
    this.mapAt = Number.NEGATIVE_INFINITY;
  }

  /** The save is asked far more often than it changes, and a whole scene takes a few milliseconds. */
  sendScene(map: SanctuaryMap, options: SceneOptions): void {
    const at = performance.now();
    // A building that the player picks up goes at once, or it would stand there twice.
    if (options.moved === this.moved && at - this.mapAt < MAP_EVERY_MS) return;
    this.mapAt = at;
    this.moved = options.moved;
    const quarter = Math.round(options.now / 900_000);
    const building = map.facilities.filter((facility) => constructMsLeft(facility, options.now) > 0).length;
    const isNews = this.isNew(
      'map',
      JSON.stringify([map, quarter, building, options.moved, options.followsDay]),
    );
    if (!isNews) return;
    const scene = sanctuaryScene(map, options);
    if (this.isNew('scene', JSON.stringify(scene))) this.tell('scene', scene);
  }

  /** True when it was news. */
  sendCamera(camera: SanctuaryCamera): boolean {
    const { cx, cy, s, cw, ch, far = 0 } = camera;
    const text = `${cx.toFixed(1)},${cy.toFixed(1)},${s.toFixed(4)},${cw}x${ch},${far >= 0.5}`;
    const isNews = this.isNew('camera', text);
    if (isNews) this.tell('cam', { ...camera });
    return isNews;
  }

  sendSelection(id: string): void {
    if (this.isNew('selection', `#${id}`)) this.tell('sel', { id });
  }

  sendWalkers(list: () => SanctuaryWalker[]): void {
    const now = performance.now();
    if (now - this.walkersAt < WALKERS_EVERY_MS) return;
    this.walkersAt = now;
    const walkers = list();
    if (this.isNew('walkers', JSON.stringify(walkers))) this.tell('walk', { w: walkers });
  }

  private isNew(what: keyof typeof this.known, text: string): boolean {
    if (this.known[what] === text) return false;
    this.known[what] = text;
    return true;
  }
}

function frameElement(): HTMLIFrameElement {
  const frame = setFields(document.createElement('iframe'), { className: 'mv-sanct3d', tabIndex: -1 });
  frame.setAttribute('aria-hidden', 'true');
  frame.setAttribute('scrolling', 'no');
  return frame;
}
