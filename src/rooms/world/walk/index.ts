// Puts a walk on the screen, over the menus, and takes it away again. There is one at most.
import './walk.css';
import { sfxPlay } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { coverMenus } from '../../../base/ui/navigation';
import { closeLayers, type Layer, openLayer } from '../../../base/ui/overlays';
import { pageElement } from '../../../base/ui/page';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import type { Spot } from '../../../game/meta/world/field';
import type { Walk } from '../../../game/meta/world/walk';
import { lyingWell } from '../../../stage/viewers/protocol/explore-relief';
import { warmArt } from './draw/art';
import { burstAt } from './draw/motes';
import { listenToPlayer } from './input';
import { runWalk } from './loop';
import { type Exploration, measureView, type Place } from './state';

/** The sun's haze in the upper left. */
const SUNS: Record<string, string> = {
  stonepeak: 'rgb(255 206 96 / 0.16)',
  verdant: 'rgb(255 232 110 / 0.12)',
};
const FLOAT = { seconds: 0.95, lift: 17 };
/** Phones report their new size some time after they have turned. */
const MEASURE_AGAIN_MS = [60, 300];

let current: { walk: Exploration; layer: Layer } | undefined;

export function currentWalk(): Exploration | undefined {
  return current?.walk;
}

export function startWalk(pure: Walk, place: Place): Exploration {
  closeLayers();
  const layer = openLayer({
    id: 'battle',
    className: 'mv-full',
    label: place.name,
    isStill: true,
    content: walkHTML,
    onBack: pointAtExit,
  });
  const { el, lifetime } = layer;
  const pen = el.querySelector('canvas')?.getContext('2d');
  const edges = el.querySelector('.walk-edges');
  if (!pen || !edges) {
    layer.close();
    throw new Error('the walk has no canvas');
  }
  const walk: Exploration = {
    ...pure,
    place,
    lifetime,
    pen,
    tilt: 1,
    floats: [],
    motes: [],
    near: new Set(),
    keys: new Set(),
    decos: lyingWell(pure.decos, { ...pure, id: place.id }),
    view: measureView(pen.canvas, edges),
    cam: { x: pure.me.x, y: pure.me.y },
    covers: { panel: 1, stick: 1, at: Number.NEGATIVE_INFINITY },
  };
  el.style.setProperty('--sun', own(SUNS, place.id) ?? 'transparent');
  current = { walk, layer };
  coverMenus(true);
  lifetime.add(() => {
    current = undefined;
    // A match that began meanwhile, as from an invitation, gives the menus back itself.
    if (pageElement('game').hidden) coverMenus(false);
  });
  warmArt(walk);
  listenToPlayer(walk);
  followSize(walk, layer, edges, runWalk(walk));
  return walk;
}

/** Back to the menus. Nothing is called and nothing is paid. */
export function closeWalk(): void {
  current?.layer.close();
}

/** A word and a few sparks where something was picked up. */
export function cheerAt(walk: Exploration, spot: Spot, txt: string, col: string): void {
  walk.floats.push({ x: spot.x, y: spot.y - FLOAT.lift, txt, col, t: FLOAT.seconds, maxT: FLOAT.seconds });
  burstAt(walk, spot, col);
}

function walkHTML() {
  return html`<canvas id="arenaCanvas"></canvas><div class="walk-edges"></div><div class="walk-prize"></div>
    <button type="button" class="walk-exit" data-takes aria-label=${t('world.explore.leave')} @click=${quit}></button>`;
}

function quit(): void {
  if (current?.walk.over) return;
  sfxPlay('ui_tap');
  closeWalk();
}

/** Leaving costs the day's visit, so a slip of Back or Escape only shows the way out. */
function pointAtExit({ el }: Layer): void {
  el.querySelector('button')?.focus();
}

function followSize(walk: Exploration, { el, lifetime }: Layer, edges: Element, redraw: () => void): void {
  const { canvas } = walk.pen;
  function resize(): void {
    walk.view = measureView(canvas, edges);
    const { width, height, pixelRatio, exit } = walk.view;
    canvas.width = Math.round(width * pixelRatio);
    canvas.height = Math.round(height * pixelRatio);
    el.style.setProperty('--exit', `${exit.x}px ${exit.y}px`);
    el.style.setProperty('--exit-size', `${2 * exit.r}px`);
    redraw();
  }
  resize();
  lifetime.listen(window, 'resize', resize);
  lifetime.listen(window, 'orientationchange', () =>
    MEASURE_AGAIN_MS.map((ms) => lifetime.after(ms, resize)),
  );
}
