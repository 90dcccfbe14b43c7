// Taps, drags and keys. Whatever can be dragged can also be chosen, and then used on the next thing.

import { S } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { TAU } from '../../../game/core/numbers';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { accepts, canBeDragged, MAP, visibleObjects } from '../../../game/meta/haunted/hall';
import { type HallItem, LIGHT } from '../../../game/meta/haunted/items';
import { getRun } from '../../../game/meta/haunted/record';
import type { HallObject, Point } from '../../../game/meta/haunted/types';
import { PAW_PRINTS } from '../../../game/meta/haunted/walls';
import { useOn } from './actions';
import { describe, type Play } from './state';

export const TORCH_RADIUS = 95;

const LIT_WITHIN = TORCH_RADIUS - 6;
const DRAG_AFTER_PX = 9;
/** Within this of the room's edge, a carried thing draws the hall along. */
const EDGE_PX = 44;
const MS = { description: 3400 };
/** On an upright phone a socket is smaller than a fingertip, so what lies just beside the finger counts as well. */
const SMALL_HALL = { widthPx: 480, around: ringsOf(9, 18) };

/** Eight points on each ring, in pixels. */
function ringsOf(...radii: number[]): [x: number, y: number][] {
  return radii.flatMap((radius) =>
    Array.from({ length: 8 }, (_, index): [number, number] => [
      radius * Math.cos((index * TAU) / 8),
      radius * Math.sin((index * TAU) / 8),
    ]),
  );
}

export function middleOf({ place }: HallObject): Point {
  if ('x' in place) return { x: place.x, y: place.y - place.width / 2 };
  const [x, y, width, height] = place;
  return { x: x + width / 2, y: y + height / 2 };
}

export function isLit({ light }: Play, { x, y }: Point): boolean {
  return light !== undefined && Math.hypot(light.x - x, light.y - y) < LIT_WITHIN;
}

export function tapItem(play: Play, id: string, { name, description }: HallItem, event: MouseEvent): void {
  if (isTap(play, event)) choose(play, id, t('haunted.itemCaption', { name, description }));
}

export function tapObject(play: Play, object: HallObject, event: MouseEvent): void {
  const run = getRun(S);
  if (!run || !isTap(play, event)) return;
  const { selected } = play;
  const isByKey = event.detail === 0;
  if (isByKey && canBeDragged(run, object) && (!selected || selected === object.id)) {
    choose(play, object.id, t('haunted.carrying', { name: object.label() }));
    return;
  }
  useOn(play, object.id, selected);
  if (!object.needsLight) return;
  // The next print is one key away: the torch stays in hand until the last is found.
  if (!getRun(S)?.flags.pawDone) play.selected = selected;
  followFocus(play, object);
  play.layer.redraw();
}

/** A chosen torch shines wherever the keyboard's focus is. */
export function followFocus(play: Play, object?: HallObject): void {
  if (!play.dragged) moveLight(play, object && play.selected === LIGHT ? middleOf(object) : undefined);
}

export function armDrag(play: Play, id: string, down: PointerEvent): void {
  if (play.isEnding || play.isPointerDown || down.button !== 0) return;
  const gesture = play.layer.lifetime.child();
  play.isPointerDown = true;
  gesture.listen(window, 'pointermove', (move) => {
    if (move.pointerId !== down.pointerId) return;
    const isFar = Math.hypot(move.clientX - down.clientX, move.clientY - down.clientY) >= DRAG_AFTER_PX;
    if (play.dragged || isFar) carry(play, id, move);
  });
  const release = (up: PointerEvent) => {
    if (up.pointerId !== down.pointerId) return;
    gesture.end();
    play.isPointerDown = false;
    if (play.dragged) drop(play, up);
  };
  gesture.listen(window, 'pointerup', release);
  gesture.listen(window, 'pointercancel', release);
}

function isTap(play: Play, { detail }: MouseEvent): boolean {
  return !play.isEnding && (detail === 0 || !play.hasJustDropped);
}

function choose(play: Play, id: string, caption: string): void {
  play.selected = play.selected === id ? '' : id;
  sfxPlay('shard', { vol: 0.4 });
  describe(play, play.selected && caption, MS.description);
}

function carry(play: Play, id: string, { clientX, clientY }: PointerEvent): void {
  const stage = play.layer.el.querySelector('.hh-stage')?.getBoundingClientRect();
  if (!stage) return;
  const scale = stage.width / MAP.width;
  const point = { x: (clientX - stage.left) / scale, y: (clientY - stage.top) / scale };
  // Only style variables follow the pointer; the hall is drawn again when something else changes.
  setVariables(play, { '--hand-x': point.x, '--hand-y': point.y, '--pointer': `${clientX}px ${clientY}px` });
  if (!play.dragged) {
    play.dragged = id;
    play.selected = '';
    play.layer.redraw();
  }
  if (id === LIGHT) moveLight(play, point);
  pullHall(play, clientX, clientY);
}

function pullHall(play: Play, clientX: number, clientY: number): void {
  const room = play.layer.el.querySelector('.hh-room');
  if (!room) return;
  const { left, right, bottom } = room.getBoundingClientRect();
  // The bag lies below, and nothing moves while something is taken out of it.
  const isOver = clientY < bottom;
  const pull = Number(isOver && clientX > right - EDGE_PX) - Number(isOver && clientX < left + EDGE_PX);
  if (pull === play.pull) return;
  play.pull = pull;
  const to = [0, room.scrollLeft, room.scrollWidth][pull + 1];
  room.scrollTo({ left: to, behavior: pull ? 'smooth' : 'instant' });
}

function drop(play: Play, up: PointerEvent): void {
  const { dragged } = play;
  const target = up.type === 'pointerup' ? targetAt(play, up) : undefined;
  play.dragged = '';
  play.pull = 0;
  play.hasJustDropped = true;
  const nextPress = () => setFields(play, { hasJustDropped: false });
  play.layer.lifetime.listen(play.layer.el, 'pointerdown', nextPress, { capture: true, once: true });
  play.light = undefined;
  if (target) useOn(play, target.id, dragged);
  play.layer.redraw();
}

/** The first under the pointer that accepts it, else the topmost. What is dragged or unlit takes no pointer. */
function targetAt({ dragged, layer }: Play, { clientX, clientY }: PointerEvent): HallObject | undefined {
  const run = getRun(S);
  if (!run) return undefined;
  const visible = visibleObjects(run);
  const under = (dx: number, dy: number) =>
    document
      .elementsFromPoint(clientX + dx, clientY + dy)
      .flatMap((element) => visible.find(({ id }) => id === element.getAttribute('data-thing')) ?? []);
  const width = layer.el.querySelector('.hh-stage')?.clientWidth ?? MAP.width;
  const around = width < SMALL_HALL.widthPx ? SMALL_HALL.around : [];
  const near = [[0, 0], ...around].flatMap(([dx, dy]) => under(dx, dy));
  return near.find((object) => accepts(run, object, dragged)) ?? under(0, 0)[0];
}

function moveLight(play: Play, light: Point | undefined): void {
  const whatShows = () => String([Boolean(play.light), PAW_PRINTS.map((print) => isLit(play, print))]);
  const before = whatShows();
  play.light = light;
  if (light) setVariables(play, { '--light-x': light.x, '--light-y': light.y });
  // Later: a focus can move in the middle of a drawing.
  if (whatShows() !== before) queueMicrotask(play.layer.redraw);
}

function setVariables({ layer }: Play, variables: Record<string, string | number>): void {
  for (const [name, value] of Object.entries(variables)) layer.el.style.setProperty(name, String(value));
}
