/*
 * Builds the sample states in which the online duel screens can be opened one by one, without a
 * room or another player. Each entry of `TOUR` has an `open` that either navigates to a menu
 * screen with made-up facts, or first shows the match screen and then lays a panel, watch display
 * or end card over it. The helpers share one list of sample creatures, so search, room list,
 * waiting room and watched duel show the same fighters. Callbacks do nothing, so pressing a button
 * leaves the sample state as it is.
 */
import { Lifetime } from '../../../base/platform/lifetime';
import { chosenFighter } from '../../../base/save/duel-roster';
import { go } from '../../../base/ui/navigation';
import { chatBox } from '../../../base/ui/quick-chat';
import type { Tour } from '../../../base/ui/testing/tour';
import { t, tn } from '../../../game/core/texts';
import { SPECIES_IDS } from '../../../game/rules/creatures';
import { createDuel, snapshot } from '../../../game/sim';
import { showMatchScreen } from '../screens';
import type { BrowseView } from './friendly/browse-screen';
import { openOverlay } from './overlay';
import type { SearchView } from './quick/screen';
import { openSearchPanel } from './run/panels';
import { openEndCard, watchHTML } from './watch/watch-hud';

const nothing = () => {};
/**
 * Ten creatures with levels 2 to 11 and stages cycling 0, 1, 2, so seat 4 gets level 6 and stage
 * 1.
 */
const creatures = SPECIES_IDS.slice(3, 13).map((sp, seat) => ({ sp, lvl: 2 + seat, stage: seat % 3 }));
const roster = { host: creatures[0], guests: creatures.slice(1, 4) };
/**
 * All ten seats taken: the host and nine guests, against three guests in `roster`.
 */
const fullRoster = { host: creatures[0], guests: creatures.slice(1) };
const friend = { uid: 'friend', name: 'Maximiliana the Bold', matchMode: 'duos' };

function searchFor(found: SearchView['roster']): void {
  const status = t('mm.status.connected');
  go('online', { fighter: chosenFighter(), isGroup: false, status, roster: found, secondsLeft: 3 });
}

function browse(facts: Partial<BrowseView>): void {
  const deeds = {
    create: nothing,
    quickMatch: nothing,
    refresh: nothing,
    join: nothing,
    joinByCode: nothing,
  };
  // `facts` is spread last, so an entry names only what differs from an empty, idle list.
  go('browse', { rooms: [], message: null, joining: null, failure: null, ...deeds, ...facts });
}

function openRooms(): BrowseView['rooms'] {
  // Rooms fill up by three guests each: 0, 3, 6 and 9. For place 2 the spread adds `guest1Uid` to
  // `guest6Uid`; seat 0 is the host's, hence the `seat + 1`.
  return ['Mighty Juniper', 'Cosmic Shadowpanther', 'Brave Pilfer', 'Wild Bristle'].map((name, place) => ({
    id: `room${place}`,
    name,
    code: 'ABCD',
    sp: creatures[place].sp,
    em: '',
    hostUid: 'host',
    createdAt: 0,
    ...Object.fromEntries(Array.from({ length: 3 * place }, (_, seat) => [`guest${seat + 1}Uid`, 'guest'])),
    status: 'open',
  }));
}

function waitForFriends(): void {
  const chat = chatBox(new Lifetime(), { onSend: () => true });
  go('waiting', {
    fighter: chosenFighter(),
    name: 'Cosmic Shadowpanther',
    code: 'QXWM',
    roster,
    chat: chat.el,
    status: tn('rooms.wait.joined', roster.guests.length),
    action: { label: t('rooms.wait.start'), isStart: true, press: nothing },
    share: nothing,
    changeFighter: nothing,
  });
}

function sampleFrame() {
  const players = creatures.map((creature, seat) => ({ ...creature, name: `Player ${seat}` }));
  // The snapshot is taken before the duel has advanced, and its short keys `f` and `p` are renamed
  // to those the watch screens are given.
  const { f: fighters, p: projectiles, ...rest } = snapshot(createDuel({ players }));
  // These fields come after `rest` so that they win over anything of the same name in the
  // snapshot.
  return { ...rest, fighters, projectiles, over: false, mySlot: 1, winner: 1 };
}

export const TOUR: Tour = {
  'quick-search': { open: () => searchFor(roster) },
  'quick-search-older': { switches: 'funoff=readyScreen', open: () => searchFor(fullRoster) },
  'quick-search-older-alone': {
    switches: 'funoff=readyScreen',
    open: () => searchFor({ host: null, guests: [] }),
  },
  'rooms-empty': { open: () => browse({ failure: { at: 'code', text: t('rooms.code.none') } }) },
  'rooms-open': {
    // The failure's `at` must equal a room id from `openRooms`; `room1` is the second room, with
    // three guests.
    open: () => browse({ rooms: openRooms(), failure: { at: 'room1', text: t('rooms.join.filled') } }),
  },
  'rooms-offline': { open: () => browse({ message: { text: t('net.connect.timeout') } }) },
  'room-waiting': { open: waitForFriends },
  'room-chat': { open: waitForFriends, taps: ['.chat-box button'] },
  'host-lost': {
    open() {
      showMatchScreen();
      openSearchPanel(nothing);
    },
  },
  watching: {
    open() {
      showMatchScreen();
      const facts = {
        frame: sampleFrame(),
        friend,
        friendSlot: 1,
        followed: 1,
        humans: [0, 1, 2, 3],
        isFriendly: true,
      };
      const deeds = { follow: nothing, cheer: nothing, leave: nothing };
      const hud = watchHTML({
        ...facts,
        ...deeds,
        seconds: 75,
        delaySeconds: 15,
        canCheer: true,
        cheerWait: 0.4,
      });
      openOverlay(new Lifetime()).show('watch', hud);
    },
  },
  'watching-over': {
    open() {
      showMatchScreen();
      openEndCard({ friend, friendSlot: 1, frame: sampleFrame() }, nothing, nothing);
    },
  },
};
