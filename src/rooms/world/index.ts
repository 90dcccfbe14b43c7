// The world's face: the map of regions, and the ways into a walk, the event hall and the reward wheel.
import { mvNow } from '../../base/platform/clock';
import { S } from '../../base/save';
import type { Content } from '../../base/ui/html';
import type { Room } from '../../base/ui/navigation';
import { plainLink } from '../../base/ui/navigation';
import { type Offers, offer } from '../../base/ui/slots';
import { register } from '../../game/core/registry';
import { t } from '../../game/core/texts';
import { DAY_MS } from '../../game/core/time-units';
import { todaysEvent, turnsBeginAt } from '../../game/meta/world/events';
import type { Walk } from '../../game/meta/world/walk';
import type { CardLook } from './map/card';
import { hallCode, regionCode, walkCode, wheelCode } from './on-demand';

declare module '../../base/ui/navigation/types' {
  interface Views {
    world: undefined;
  }
}

declare module '../../base/ui/slots' {
  interface Slots {
    /** Featured cards, before the regions. */
    worldMap: { card(look: CardLook): Content };
    /** What else is going on. `picture` is a path for `assetUrl`. */
    eventHall: { pill(picture: string, label: string, state: string): Content };
  }

  interface Offers {
    /** What it gives for a region gets the walk before its first step, to put a creature in the player's way. */
    walkGuide: (region: string) => ((walk: Walk) => void) | undefined;
  }
}

declare module '../../game/core/registry' {
  interface RoomFaces {
    world: typeof world;
  }
}

/** Each is described where it is written. */
const world = {
  enterRegion: regionCode.offer((code) => code.enterRegion),
  openEventHall: hallCode.offer((code) => code.openEventHall),
  showMutationWheel: wheelCode.offer((code) => code.showMutationWheel),
  /** The walk that is on the screen. */
  walk: () => walkCode.loaded?.currentWalk(),
};

export const worldRoom: Room = {
  screens: {
    world: {
      load: () => import('./map/screen').then(({ mapScreen }) => mapScreen),
      tab: 'world',
      backdrop: 'assets/ui/world-landscape-bg.jpg',
      fromLink: plainLink,
    },
  },
  tabs: [{ view: 'world', position: 2, label: () => t('nav.tab.world') }],
  beforeFirstScreen: {
    'world.start': () => register('world', world),
    'world.event': () => offer('todaysEvent', eventDoor),
  },
  afterFirstScreen: { 'world.openSpins': () => S.wheelSpins && wheelCode.use((code) => code.payOpenSpins()) },
};

function eventDoor(): Offers['todaysEvent'] {
  const id = todaysEvent(mvNow());
  const daysLeft = Math.ceil((turnsBeginAt() - mvNow()) / DAY_MS);
  return {
    name: t(`events.def.name.${id}`),
    description: t(`events.def.desc.${id}`),
    open: world.openEventHall,
    ...(daysLeft > 0 && { daysLeft }),
  };
}
