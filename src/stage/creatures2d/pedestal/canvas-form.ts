// A pedestal that paints the creature's 2D art on a canvas over its image. The painter arrives with the first one.

import { TAU } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { setFields } from '../../../game/core/records';
import { report } from '../../../game/core/report';
import { SPECIES } from '../../../game/rules/creatures';
import { pedestalHat } from '../needs';
import { addressOf, isStillAddress } from '../stills/addresses';
import { canvasPedestals, leaveList, NEVER, type PedestalItem, type Stand } from './stands';

/**
 * Lays a canvas over a pedestal's image, keeps the record the frame loop works from, and undoes
 * both again. standOnCanvas lists the item in canvasPedestals before it loads the loop, and the
 * loop's kick is kept in wakeLoop once it arrives. Until then a redraw or a change of size only
 * marks the item, and the first kick picks the mark up. The image stays in sight until the loop
 * has drawn the creature once; removeCanvas reverses that hand-over.
 */
const ENTRANCE_LIMIT_MS = 700;
/**
 * The first beat comes 4.2 to 10.2 seconds after it is planned, later ones after 7 to 13 seconds.
 */
const BEAT_MS = { first: 4200, usual: 7000, spread: 6000 };
const CANVAS_STYLE =
  'position:absolute;left:0;top:0;width:0;height:0;pointer-events:none;display:block;visibility:hidden';

let wakeLoop: (() => void) | undefined;

/** Where nothing moves the loop rests, though a party may come and leave the image less room. */
const sizes = new ResizeObserver((changes) => {
  const changed = new Set(changes.map(({ target }) => target));
  // A layout time of NEVER makes the next frame measure this image at once, without waiting for
  // its trusted time to run out.
  for (const item of canvasPedestals) if (changed.has(item.img)) item.lastLayout = NEVER;
  wakeLoop?.();
});

/**
 * Null when the browser gives no 2D context; nothing has been added to the page or the list by
 * then.
 */
export function standOnCanvas(stand: Stand, loadLoop: () => Promise<{ kick(): void }>): PedestalItem | null {
  const { img } = stand;
  const canvas = setFields(document.createElement('canvas'), {
    className: 'mv-pedestal',
    ariaHidden: 'true',
  });
  const pen = canvas.getContext('2d');
  if (!pen) return null;
  canvas.style.cssText = `${CANVAS_STYLE};z-index:${getComputedStyle(img).zIndex || 'auto'}`;
  // As the image's next sibling, the canvas shares its parent, which is what the layout measures
  // against.
  img.after(canvas);

  const item = newItem(stand, canvas, pen);
  // This must come before the loop's first kick, since kick does nothing while the list is empty.
  canvasPedestals.push(item);
  sizes.observe(img);
  if (item.awaitsEntrance) awaitEntrance(item);
  loadLoop().then(
    (loop) => {
      wakeLoop = loop.kick;
      loop.kick();
    },
    (error) => {
      report('pedestal.painter', error);
      removeCanvas(item);
    },
  );
  return item;
}

/** Takes the canvas out and gives the image its place back. */
export function removeCanvas(item: PedestalItem): void {
  leaveList(canvasPedestals, item);
  sizes.unobserve(item.img);
  item.canvas.remove();
  // Only what the hand-over changed is undone: an image that was never hidden, or whose inline
  // animation was left running, keeps its own style.
  if (item.shown) item.img.style.visibility = '';
  if (item.stoppedAnimation) item.img.style.animation = '';
}

export function redraw(item: PedestalItem): void {
  item.dirty = true;
  wakeLoop?.();
}

export function planBeat(item: PedestalItem, now: number, wait: 'first' | 'usual' = 'usual'): void {
  item.nextBeat = now + BEAT_MS[wait] + Math.random() * BEAT_MS.spread;
}

export function react(item: PedestalItem, reaction: PedestalItem['reaction'], startsAt: number): void {
  item.reaction = reaction;
  item.reactT0 = startsAt;
}

/**
 * Ends at the animation's end or after 700 ms, whichever is first, and each way cancels the other,
 * so a missing animation cannot hold the pedestal back.
 */
function awaitEntrance(item: PedestalItem): void {
  const end = () => {
    clearTimeout(limit);
    item.img.removeEventListener('animationend', end);
    item.awaitsEntrance = false;
    redraw(item);
  };
  const limit = setTimeout(end, ENTRANCE_LIMIT_MS);
  item.img.addEventListener('animationend', end);
}

function newItem(stand: Stand, canvas: HTMLCanvasElement, pen: CanvasRenderingContext2D): PedestalItem {
  const { img, key, sp, stage, options } = stand;
  return {
    ...stand,
    canvas,
    pen,
    type: own(SPECIES, sp)?.type ?? '',
    sprite: {
      sp,
      stage,
      phase: Math.random() * TAU,
      isPlayer: true,
      stateKey: `pedestal:${key}`,
      // A getter, so the hat is looked up again at each read and follows a change of image or
      // season hat.
      get hat() {
        // Hats are fitted to the painted art.
        if (isStillAddress(addressOf(img))) return null;
        // Only undefined asks for the season's hat; a null in the options means a bare head.
        return options.hat === undefined ? pedestalHat(key, sp) : options.hat;
      },
    },
    spriteOptions: { t: 0, minScale: 0, artFor: () => img },
    reaction: options.reaction ?? null,
    reactT0: null,
    visible: false,
    lookedAt: NEVER,
    dirty: true,
    shown: false,
    awaitsEntrance: Boolean(options.waitForAnimation),
    stoppedAnimation: false,
    box: null,
    lastLayout: NEVER,
    objectPosition: null,
    shadow: null,
    glow: null,
    glowT0: 0,
    puff: [],
    puffAt: 0,
    nextBeat: 0,
    lastDraw: null,
    spriteTime: 0,
  };
}
