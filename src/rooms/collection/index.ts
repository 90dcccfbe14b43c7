// The collection's face: its screens and tabs, and what other rooms may ask of it.
import { visibleInterval } from '../../base/platform/visible-interval';
import { S, updateSave } from '../../base/save';
import { artStageFor, artThumbFor } from '../../base/ui/art/creature-pictures';
import { eggStillPath } from '../../base/ui/art/egg-designs';
import { sanctuaryIsHome } from '../../base/ui/frame/locks';
import { go, type Notice, type PlainView, plainLink, type Room, render } from '../../base/ui/navigation';
import { onDemand } from '../../base/ui/on-demand';
import { register } from '../../game/core/registry';
import { report } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { readyEggs } from '../../game/meta/collection/eggs';
import { nurseryDone } from '../../game/meta/collection/nursery';
import { creatureOf } from '../../game/meta/collection/roster';
import { beginLateWaits, hasLateWait } from '../../game/meta/collection/waits';
import { isSpeciesId, SPECIES } from '../../game/rules/creatures';
import type { Arrival } from './moments/arrival';
import { rosterInOrder } from './roster/order';

/** Where the back button leads, when not to the usual place. */
type Origin = { from: PlainView } | undefined;

declare module '../../base/ui/navigation/types' {
  interface Views {
    creatures: undefined;
    prismatics: undefined;
    /** The creature's uid. */
    creature: string;
    nursery: Origin;
    forge: Origin;
  }
}

declare module '../../game/core/registry' {
  interface RoomFaces {
    collection: typeof collection;
  }
}

const nurseryCode = onDemand('nursery', () => import('./nursery/actions'));
const hatchCode = onDemand('hatch', () => import('./moments/hatch'));
const arrivalCode = onDemand('arrival', () => import('./moments/arrival'));
const duplicatesCode = onDemand('duplicates', () => import('./forge/duplicates'));

const collection = {
  /** By the egg's id. Each says by itself why it cannot be done. */
  hatchEgg: nurseryCode.offer((code) => code.hatchEgg),
  skipEggWait: nurseryCode.offer((code) => code.speedUpHatch),
  collectEgg: nurseryCode.offer((code) => code.collectNurseryEgg),
  /** Only the show, for a creature that is in the save already. */
  playHatch: hatchCode.offer((code) => code.playHatch),
  /** While the end of a fight is still on the screen, so that the arrival follows at once. */
  prepareArrival(): void {
    arrivalCode.load().catch((error) => report('arrival.load', error));
  },
  /** The same for one that was tamed or won. */
  playArrival(arrival: Arrival): void {
    arrivalCode.load().then(
      ({ playArrival }) => playArrival(arrival),
      (error) => {
        report('arrival.load', error);
        // Offline only the show is lost, never the way on.
        arrival.onClose?.();
      },
    );
  },
  /** After a creature was gained: tells the player how near its species is to a merge. Every call counts. */
  noteGained(sp: string): void {
    duplicatesCode.load().then(
      ({ noteGained }) => noteGained(sp),
      (error) => report('duplicates.load', error),
    );
  },
};

const LOOK_AT_WAITS_MS = 5000;
const FIRST_CARDS = 9;
const CAVERN = 'assets/prism/forge-depths.webp';

export const collectionRoom: Room = {
  screens: {
    creatures: {
      load: () => import('./roster/screen').then(({ rosterScreen }) => rosterScreen),
      tab: 'creatures',
      backdrop: 'assets/ui/creatures-landscape-bg.jpg',
      fromLink: plainLink,
    },
    creature: {
      load: () => import('./detail/screen').then(({ detailScreen }) => detailScreen),
      fromLink: (uid) => (creatureOf(S, uid) ? { arg: uid } : null),
    },
    nursery: {
      load: () => import('./nursery/screen').then(({ nurseryScreen }) => nurseryScreen),
      tab: 'nursery',
      backdrop: 'assets/ui/nursery-landscape-bg.jpg',
      fromLink: plainLink,
    },
    forge: {
      load: () => import('./forge/screen').then(({ forgeScreen }) => forgeScreen),
      tab: 'creatures',
      backdrop: CAVERN,
      music: 'forge',
      fromLink: plainLink,
    },
    prismatics: {
      load: () => import('./forge/gallery').then(({ galleryScreen }) => galleryScreen),
      tab: 'creatures',
      backdrop: CAVERN,
      fromLink: plainLink,
    },
  },
  tabs: [
    { view: 'creatures', position: 1, label: () => t('nav.tab.creatures') },
    {
      view: 'nursery',
      position: 3,
      label: () => t('nav.tab.nursery'),
      badge: () => readyEggs(S, Date.now()).length,
      isShown: () => !sanctuaryIsHome(),
    },
  ],
  notices,
  pictures: () => [
    ...firstCards(),
    ...S.eggs.flatMap(({ sp }) => (isSpeciesId(sp) ? eggStillPath(SPECIES[sp].type) : [])),
  ],
  beforeFirstScreen: {
    'collection.start': () => register('collection', collection),
    'collection.waits': keepWaitsMoving,
  },
};

/** Those that the roster opens with. What a downloaded pack holds is here already. */
function firstCards(): string[] {
  const addresses = rosterInOrder()
    .slice(0, FIRST_CARDS)
    .map((creature) => artThumbFor(creature.sp, artStageFor(creature)));
  return addresses.filter((address) => address.startsWith('/'));
}

/** Also while the game is open: a device's date can be put right, and a reward's egg can come, at any time. */
function keepWaitsMoving(): void {
  const beginThem = () => updateSave((save) => beginLateWaits(save, Date.now()));
  if (hasLateWait(S, Date.now())) beginThem();
  visibleInterval(() => {
    if (!hasLateWait(S, Date.now())) return;
    beginThem();
    // Countdowns on the page run to the end they were drawn with.
    render();
  }, LOOK_AT_WAITS_MS);
}

function notices(): Notice[] {
  if (!nurseryDone(S, Date.now())) return [];
  const texts = {
    title: t('nav.notif.breeding'),
    detail: t('nav.notif.breedingMeta'),
    actionLabel: t('nav.notif.collect'),
  };
  return [{ ...texts, section: 'nursery', icon: 'egg', count: 1, open: () => go('nursery') }];
}
