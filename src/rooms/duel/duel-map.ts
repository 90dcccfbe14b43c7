// The choice of a match's arena, joined to this page's address, storage, clock and season.

import { urlSwitch } from '../../base/platform/address';
import { askSeasonTwo } from '../../base/platform/season-two';
import { localStore } from '../../base/platform/storage';
import { createMapChoice, type MapChoice, type MapChoiceServices } from '../../game/arenas/map-choice';
import { keys } from '../../game/core/keys';
import { register } from '../../game/core/registry';

export const duelMap = { install };

declare module '../../game/core/registry' {
  // Merged into the registry's own interface, this gives the name its type only; the `register`
  // call supplies the value, so both must use the same name.
  interface Modules {
    duelMap: typeof duelMap;
  }
}
register('duelMap', duelMap);

function install(services: MapChoiceServices): MapChoice {
  // The caller's services come first, so an entry below wins over one of the same name.
  return createMapChoice({
    ...services,
    urlSwitch,
    readLastHeist: () => localStore.get(keys.lastHeist),
    storeLastHeist: (id) => localStore.set(keys.lastHeist, id),
    now: Date.now,
    // Wrapped because `performance.now` throws when called without its object; `Date.now` and
    // `Math.random` need none and are passed bare.
    monotonicNow: () => performance.now(),
    random: Math.random,
    winterDressingOn: () => askSeasonTwo('dressingOn'),
  });
}
