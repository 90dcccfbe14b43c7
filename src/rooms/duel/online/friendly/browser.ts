// The ways into somebody else's friendly room: from the list, by its code, and after a vote for a rematch.

import type { Room, RoomService } from '../../../../base/net/room-service';
import { roomBackend } from '../../../../base/net/rooms';
import { go, render } from '../../../../base/ui/navigation';
import { setFields } from '../../../../game/core/records';
import { t } from '../../../../game/core/texts';
import { LONG_TOAST_MS, toast } from '../../util';
import { refuseIfNo3d } from '../availability';
import { connectErrMsg } from '../connect-failures';
import { showActivity } from '../open-room';
import { quickMatch } from '../quick';
import { extractCode } from '../room-names';
import { beginActivity } from '../state';
import type { BrowseView } from './browse-screen';
import { hostFriendlyRoom } from './host';
import { joinFriendlyRoom } from './join';

/**
 * Null means that the room is gone, and the player hears the errand's own sentence. A rejection is
 * told as a failed connection instead.
 */
type Finder = (service: RoomService) => Promise<Room | null>;

/** A room to go straight to, and what is said meanwhile and when it is gone. */
interface Errand {
  find: Finder;
  underWay: string;
  gone: string;
}

export function openRoomBrowser(): void {
  browse();
}

/** From an invitation's link. */
export function joinByCode(typed: string): void {
  const code = extractCode(typed);
  browse({
    find: byCode(code),
    underWay: t('rooms.code.joining', { code }),
    gone: t('rooms.code.closed', { code }),
  });
}

export function joinRematchRoom(roomId: string | undefined): void {
  // A missing id is treated like a room that has closed, so the player still lands in the browser
  // with an explanation.
  const find: Finder = async (service) => (roomId ? service.getRoom(roomId) : null);
  browse({ find, underWay: t('rooms.rematch.joining'), gone: t('rooms.rematch.closed') });
}

function browse(errand?: Errand): void {
  if (refuseIfNo3d('quick')) return;
  const life = beginActivity();
  // Does nothing until the first listing has started, so list can call it without asking.
  let stopListing = () => {};
  const view: BrowseView = {
    rooms: [],
    message: { text: errand?.underWay ?? t('mm.status.connecting'), isWait: true },
    joining: null,
    failure: null,
    create: () => hostFriendlyRoom(),
    quickMatch: () => quickMatch(),
    refresh: () => void list(),
    // The room is taken as the list last showed it, with no second look. Whether a seat is still
    // free comes out in joinFriendlyRoom.
    join: (room) => void join(room.id, async () => room, t('rooms.join.filled')),
    // Text without a code in it does nothing at all, not even a failure message.
    joinByCode: (typed) =>
      extractCode(typed) && void join('code', byCode(extractCode(typed)), t('rooms.code.none')),
  };

  function show(changes: Partial<BrowseView>): void {
    setFields(view, changes);
    // The fields are set even after the activity has ended; just the drawing is left out, since
    // another screen may be up by then.
    if (!life.ended) render();
  }

  async function list(): Promise<void> {
    try {
      const service = await roomBackend();
      // The player may have left while the service connected; a listing begun now would belong to
      // nobody.
      if (life.ended) return;
      // The old listing stops before the new one starts. Otherwise each refresh would leave one
      // more running, all writing to the same view.
      stopListing();
      stopListing = life.add(service.browse((rooms) => show({ rooms, message: null })));
    } catch (error) {
      show({ message: { text: connectErrMsg(error) } });
    }
  }

  async function join(at: string, find: Finder, gone: string): Promise<void> {
    // One attempt at a time, since other rows keep their buttons enabled meanwhile. A success
    // leaves joining set, so later presses do nothing; a failure clears it.
    if (view.joining) return;
    const fail = (text: string) => show({ joining: null, failure: { at, text } });
    show({ joining: at, failure: null });
    try {
      const service = await roomBackend();
      const room = await find(service);
      if (!room) fail(gone);
      else if (!(await joinFriendlyRoom(life, service, room))) fail(t('rooms.join.filled'));
    } catch (error) {
      fail(connectErrMsg(error));
    }
  }

  async function run({ find, gone }: Errand): Promise<void> {
    // Never rejects, because join turns its errors into view.failure, and so the listing below is
    // reached in any case.
    await join('code', find, gone);
    // Nobody has typed a code, so nobody looks there.
    if (!life.ended && view.failure) toast(view.failure.text, LONG_TOAST_MS);
    // After a failed errand the player is left among the open rooms. If the activity has ended,
    // list returns before it subscribes.
    await list();
  }

  showActivity(life, () => go('browse', view));
  void (errand ? run(errand) : list());
}

function byCode(code: string): Finder {
  return async (service) => {
    // Two steps: the code leads to an id, and the id to the room. Either may come back empty, and
    // then the result means a closed room.
    const id = await service.byCode(code);
    return id ? service.getRoom(id) : null;
  };
}
