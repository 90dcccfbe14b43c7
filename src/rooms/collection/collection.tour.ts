/*
 * Lists the states in which the collection's screens are visited: roster, creature, nursery and
 * forge, with their dialogs and shows. Entries made with `stop` first get the collection of
 * `keeper` and then their own change, which may therefore refer to its creatures by uid. Entries
 * that name a `save` start from that one instead, without `keeper`. The taps are selectors, so
 * renaming a class or reordering a list on a screen can break an entry here.
 */
import { go } from '../../base/ui/navigation';
import type { Stop, Tour } from '../../base/ui/testing/tour';
import { funFlags } from '../../game/core/flags';
import { setFields } from '../../game/core/records';
import { MV } from '../../game/core/registry';
import { HOUR_MS } from '../../game/core/time-units';
import { addEgg } from '../../game/meta/collection/eggs';
import { startBreeding } from '../../game/meta/collection/nursery';
import { collectionOf } from '../../game/meta/collection/testing/collections';
import type { SaveRecord } from '../../game/meta/save-record';
import { SPECIES_IDS } from '../../game/rules/creatures';

const FOUR = ['c1', 'c2', 'c3', 'c4'];

/** Four copies to merge, one creature that may evolve, a prismatic, two to breed, and eggs of two ages. */
function keeper(save: SaveRecord, now: number): void {
  // Uids follow this order, and the stops rely on them: c1 to c4 are the foxes, c5 the lion, c6
  // the prismatic, c7 and c8 the serpents, c9 the bear. Add new ones at the end.
  const { creatures, _uid } = collectionOf([
    ...[6, 3, 2, 1].map((lvl) => ({ sp: 'voltfox' as const, lvl, fav: lvl === 2 })),
    { sp: 'blazelion', lvl: 5, xp: 90, nick: 'Cinder' },
    { sp: 'celestdragon', lvl: 11, stage: 2, prism: 1 },
    { sp: 'aquaserpent', lvl: 7, stage: 1 },
    { sp: 'aquaserpent' },
    { sp: 'frostbear', lvl: 4 },
  ]);
  setFields(save, {
    creatures,
    _uid,
    team: [],
    selectedFighter: 'c7',
    dna: 900,
    creatureTrophies: { c5: 64, c7: 320 },
  });
  // The eggs are cleared before the two below are added, so no others mix in. The thornstag is in
  // the `prismDex` though the roster has none.
  setFields(save, {
    eggs: [],
    prismDex: { celestdragon: now, thornstag: now },
    discoveredBreeds: ['lavabeast'],
  });
  // The older egg, three hours old, goes first, and `nursery-bred` keeps just that one. The other
  // is twenty minutes old.
  addEgg(save, 'steamdrake', now - 3 * HOUR_MS);
  addEgg(save, 'voidwyrm', now - HOUR_MS / 3);
}

function stop(open: Stop['open'], rest: Partial<Stop> = {}): Stop {
  const change = (save: SaveRecord, now: number) => {
    keeper(save, now);
    rest.change?.(save, now);
  };
  // `change` comes after `rest`, or the stop's own change would replace the combined one and
  // `keeper` would never run.
  return { open, ...rest, change };
}

/**
 * The lion and the younger serpent are the parents. One hour ago shows them still at it, while
 * `nursery-bred` goes back twenty.
 */
function breeding(hoursAgo: number): Stop['change'] {
  return (save, now) => void startBreeding(save, 'c5', 'c8', now - hoursAgo * HOUR_MS);
}

/**
 * The slots stand for the four platforms, and null leaves one empty.
 */
function onForge(slots: (string | null)[]): Stop['change'] {
  return (save) => void setFields(save, { forge: { slots } });
}

/**
 * Goes to the nursery first, a calm screen where the notice can appear. With the copies from
 * `keeper`, four foxes are ready to merge and two serpents are still on the way.
 */
function gain(sp: string): void {
  go('nursery');
  MV.collection.noteGained(sp);
}

const roster = () => go('creatures');
const nursery = () => go('nursery');
const forge = () => go('forge');
const lion = () => go('creature', 'c5');

export const TOUR: Tour = {
  roster: stop(roster, { change: breeding(1) }),
  'roster-new': { save: 'new', open: roster },
  'roster-everything': { save: 'everything', open: roster },
  creature: stop(lion),
  'creature-super': stop(lion, {
    taps: ['[data-attack=super] .cd2-watch'],
    waitsFor: '.cd2-hero > canvas',
  }),
  'creature-prismatic': stop(() => go('creature', 'c6')),
  'creature-poor': stop(() => go('creature', 'c1'), {
    // Runs after `keeper` and so replaces its 900 dna.
    change: (save) => void setFields(save, { coins: 20, dna: 5 }),
  }),
  'creature-breeding': stop(lion, { change: breeding(1) }),
  'creature-specials': stop(() => {
    // The flag is set before the screen opens, so that the first drawing already has the specials.
    funFlags.set('specials', true);
    go('creature', 'c7');
  }),
  'creature-showcase': stop(lion, { taps: ['.cd2-showcase'] }),
  'creature-nickname': stop(lion, { taps: ['.cd2-pencil'] }),
  'creature-sale': stop(() => go('creature', 'c6'), { taps: ['.cd2-sell'] }),
  evolution: stop(lion, { taps: ['.cd2-evolve'], waitsFor: '.cx-close button' }),
  nursery: stop(nursery),
  'nursery-empty': { save: 'new', open: nursery },
  'nursery-breeding': stop(nursery, { change: breeding(1) }),
  'nursery-bred': stop(nursery, {
    change(save, now) {
      startBreeding(save, 'c5', 'c8', now - 20 * HOUR_MS);
      save.eggs.length = 1;
    },
  }),
  'nursery-full-and-resting': stop(nursery, {
    // A third egg, laid just now, fills the nests, and the rest after breeding begins at this
    // moment.
    change(save, now) {
      addEgg(save, 'frostbear', now);
      save.lastBreedMs = now;
    },
  }),
  'nursery-recipes': stop(nursery, { taps: ['.nx-recipe:nth-child(7)'] }),
  'nursery-picker': stop(nursery, { taps: ['.nx-start', '[data-bpick="c2"]'] }),
  'nursery-pair': stop(nursery, { taps: ['.nx-start', '[data-bpick="c2"]', '[data-bpick="c5"]'] }),
  'hatch-egg': stop(nursery, { taps: ['.nx-nest .btn.yes'], waitsFor: '#_hew' }),
  'hatch-reveal': stop(nursery, {
    change: breeding(1),
    taps: ['.nx-nest .btn.yes', '.cx-skip'],
    waitsFor: '.cx-close button',
  }),
  'forge-nothing': { save: 'new', open: forge },
  'forge-half': stop(forge, { change: onForge(['c1', null, 'c3', null]) }),
  'forge-full': stop(forge, { change: onForge(FOUR) }),
  'forge-all-species': {
    save: 'everything',
    change(save) {
      // Two of each species. `_uid` belongs to this roster and has to be set together with it.
      const { creatures, _uid } = collectionOf([...SPECIES_IDS, ...SPECIES_IDS].map((sp) => ({ sp })));
      setFields(save, { creatures, _uid });
    },
    open: forge,
    taps: ['.pz-side > .btn'],
  },
  'forge-picker': stop(forge, {
    change: onForge(['c1', null, null, null]),
    taps: ['.pz-add', '[data-uid="c2"]'],
  }),
  'forge-confirm': stop(forge, { change: onForge(FOUR), taps: ['.pz-merge'] }),
  'forge-reveal': stop(forge, {
    // Index 5 is c6, the prismatic. This mark alone brings up the reveal when the forge opens,
    // without a tap.
    change: (save) => void setFields(save.creatures[5], { prismReveal: 1 }),
    waitsFor: '.cx-close button',
  }),
  'forge-gallery': stop(() => go('prismatics')),
  'duplicate-ready': stop(() => gain('voltfox'), { waitsFor: '.pz-notice' }),
  'duplicate-progress': stop(() => gain('aquaserpent'), { waitsFor: '.pz-notice' }),
};
