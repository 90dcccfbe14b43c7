// The rooms that this page holds, and what they add up to.
import { setFields } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';
import type { Notice, Room, ScreenFace, Tab, ViewName, Views } from './types';

/**
 * Collects the rooms of the page and answers questions about them. `addRoom` merges a room's
 * screens into one table by view name and keeps the room itself for its tabs and notices, which
 * are worked out anew at each call. Rooms must therefore be added before their views are looked
 * up.
 */
const faces: NonNullable<Room['screens']> = {};
const added: Room[] = [];

export const rooms: readonly Room[] = added;

export function addRoom(room: Room): void {
  // Checked before anything is stored, so a refused room leaves no screens behind.
  const twice = Object.keys(room.screens ?? {}).find(hasView);
  if (twice) throw new Error(`the view "${twice}" is added twice`);
  setFields(faces, room.screens);
  added.push(room);
}

export function hasView(name: string): name is ViewName {
  // Own keys only: an inherited name such as "constructor" is no view.
  return Object.hasOwn(faces, name);
}

/** The `fromLink` of a screen that "#view" is enough for. */
export function plainLink(): { arg: undefined } {
  return { arg: undefined };
}

export function viewNames(): ViewName[] {
  return Object.keys(faces).filter(hasView);
}

export function faceOf<View extends ViewName>(view: View): ScreenFace<Views[View]> {
  const face: ScreenFace<Views[View]> | undefined = faces[view];
  if (!face) throw new Error(`no room has the view "${view}"`);
  return face;
}

/**
 * A tab without `isShown` counts as shown. Sorting works on a new array, and tabs with equal
 * positions keep the order in which their rooms were added.
 */
export function shownTabs(): Tab[] {
  return rooms
    .flatMap((room) => room.tabs ?? [])
    .filter((tab) => tab.isShown?.() ?? true)
    .sort((one, other) => one.position - other.position);
}

export function allNotices(): Notice[] {
  // A room without notices, or one whose notices fail, adds nothing and does not hide the others'.
  return rooms.flatMap((room) => attempt('nav.notices', () => room.notices?.()) ?? []);
}
