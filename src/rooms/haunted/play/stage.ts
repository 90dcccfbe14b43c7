// The hall itself: its painting, a button for each thing in it, and the dark. Styles count in map units.
import { urlSwitch } from '../../../base/platform/address';
import { localStore } from '../../../base/platform/storage';
import { html, type Markup, nothing, repeat } from '../../../base/ui/html';
import { classes } from '../../../base/ui/page';
import { keys } from '../../../game/core/keys';
import { canBeDragged, DARK, MAP, visibleObjects } from '../../../game/meta/haunted/hall';
import { LIGHT } from '../../../game/meta/haunted/items';
import type { HallObject, Rectangle, Sprite } from '../../../game/meta/haunted/types';
import type { HauntedRun } from '../../../game/meta/save/parts/haunted';
import { pictureHTML, thingHTML } from '../pictures';
import { armDrag, followFocus, isLit, middleOf, TORCH_RADIUS, tapObject } from './input';
import type { Play } from './state';

/**
 * Stacking order starts at base, gains perLayer for each layer and one more for every unitsPerStep
 * map units down the hall. One layer therefore weighs as much as standing 40 units lower.
 */
const STACKING = { base: 10, perLayer: 2, unitsPerStep: 20 };
/**
 * Read once, when the module loads, so switching the outlines on or off shows only after a reload.
 * A switch that is present but has no value still counts, because the test is against null.
 */
const SHOWS_OUTLINES = urlSwitch('hhdebug') !== null || Boolean(localStore.get(keys.hhDebug));

/**
 * Objects are keyed by id, so a redraw that adds or removes some keeps the buttons of the others,
 * with their focus and any press on them. The dark comes after the objects and goes once its flag
 * is set in the run.
 */
export function stageHTML(play: Play, run: HauntedRun): Markup {
  const look = classes(
    'hh-stage',
    play.light && 'torchlit',
    play.passing.shimmer && 'shimmer',
    SHOWS_OUTLINES && 'dbg',
  );
  return html`<div class=${look} style="--torch:${TORCH_RADIUS}" data-may-overlap>
    ${pictureHTML(MAP.picture, 'hh-map')}
    ${['left', 'right'].map((side) => pictureHTML('assets/haunted/deco/cobweb.webp', `hh-cobweb ${side}`))}
    ${['one', 'two', 'three'].map((which) => pictureHTML('assets/haunted/deco/ghost.webp', `hh-ghost ${which}`))}
    ${repeat(
      visibleObjects(run),
      ({ id }) => id,
      (object) => objectHTML(play, run, object),
    )}
    ${!run.flags[DARK.until] && html`<div class="hh-dark" style=${rectangleStyle(DARK.rectangle)}></div>`}
  </div>`;
}

/**
 * A place is either a sprite with named fields or a bare rectangle, and the test for x tells them
 * apart. What needs light shows a paw in place of its own picture.
 */
function objectHTML(play: Play, run: HauntedRun, object: HallObject): Markup {
  const { id, place, needsLight } = object;
  const sprite = 'x' in place ? place : undefined;
  const isLoose = canBeDragged(run, object);
  const inscription = object.inscription?.(run);
  const look = classes(
    'hho',
    sprite ? 'sprite' : 'hotspot',
    sprite?.ring && 'socket',
    isLoose && 'loose',
    needsLight && 'litobj',
    needsLight && isLit(play, middleOf(object)) && 'litnow',
    play.dragged === id && 'dragging',
    play.selected === id && 'chosen',
    object.state?.(run),
  );
  // The saved position is spread last and so wins over the place the object started with. An
  // object without a saved position keeps its original place.
  const style = 'x' in place ? spriteStyle({ ...place, ...run.pos[id] }) : rectangleStyle(place);
  // Things that need light stay out of the tab order until the light is selected, though a pointer
  // can still reach them. Only loose things arm a drag.
  return html`<button type="button" class=${look} style=${style} data-thing=${id} aria-label=${object.label()}
      tabindex=${needsLight && play.selected !== LIGHT ? -1 : nothing}
      @pointerdown=${(event: PointerEvent) => isLoose && armDrag(play, id, event)}
      @click=${(event: MouseEvent) => tapObject(play, object, event)}
      @focus=${() => followFocus(play, object)} @blur=${() => followFocus(play)}>
    ${thingHTML(needsLight ? 'paw' : sprite?.picture(run))}${inscription && html`<b>${inscription}</b>`}
  </button>`;
}

function rectangleStyle([x, y, width, height]: Rectangle): string {
  return `--x:${x};--y:${y};--w:${width};--h:${height}`;
}

/** Lower sprites stand in front. */
function spriteStyle({ x, y, width, layer = 0, ring = 'transparent' }: Sprite): string {
  // At y 310 on layer 1 this gives 10 + 2 + 16 = 28, since 15.5 rounds up.
  const order = STACKING.base + STACKING.perLayer * layer + Math.round(y / STACKING.unitsPerStep);
  return `--x:${x};--y:${y};--w:${width};--ring:${ring};--order:${order}`;
}
