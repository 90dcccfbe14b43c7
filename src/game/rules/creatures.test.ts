/*
 * Guards the species catalogue as a whole: its tallies, its ordering, its power ranges and the
 * length of its texts. Names and descriptions are getters that look up the current language on
 * each read, so one catalogue object gives different strings after a switch. Language is shared
 * state, which a test that changes it has to put back.
 */
import { describe, expect, it, onTestFinished } from 'vitest';
import { registerTexts, useLanguage } from '../core/texts';
import { MAIN_ATTACK_INFO, SUPER_INFO, SUPER_INFO2, superInfoFor } from './attack-info';
import { isSpeciesId, MEGA_AB, PROJ_SHAPES, SPECIES, SPECIES_IDS, SUPER_AIM } from './creatures';
import { withFlags } from './testing/flags';

/**
 * Values that never occur get no key, so an exact comparison also fails on a category that is new
 * or has vanished.
 */
function tally(values: readonly string[]): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const value of values) counts[value] = (counts[value] ?? 0) + 1;
  return counts;
}

describe('the catalogue', () => {
  const species = Object.values(SPECIES);
  // Keeps catalogue order and returns ids, so a failed check lists the species that broke the
  // rule.
  const where = (test: (id: (typeof SPECIES_IDS)[number]) => unknown) => SPECIES_IDS.filter(test);

  it('keeps its balance of rarities, types and shapes', () => {
    expect(tally(species.map(({ rarity }) => rarity))).toEqual({ common: 4, rare: 18, epic: 21, legend: 3 });
    expect(tally(species.map(({ type }) => type))).toEqual({
      shadow: 10,
      fire: 9,
      storm: 9,
      water: 6,
      earth: 6,
      nature: 5,
      ice: 1,
    });
    expect(tally(Object.values(SUPER_AIM))).toEqual({
      cone: 2,
      fan: 6,
      line: 8,
      wave: 2,
      circle: 9,
      target: 2,
      self: 5,
      ring: 3,
      ring360: 9,
    });
    // Counts distinct shapes, so giving a species one that is already in use does not raise it.
    expect(new Set(Object.values(PROJ_SHAPES)).size).toBe(45);
  });

  it('marks starters, lore and hybrids', () => {
    expect(where((id) => SPECIES[id].starter)).toEqual(['blazelion', 'aquaserpent', 'thornstag']);
    expect(where((id) => SPECIES[id].lore)).toEqual(['celestdragon', 'magmabull']);
    // Hybrids must fill the list from index 14 to the end; any other species has to be placed
    // before them.
    expect(where((id) => SPECIES[id].breed)).toEqual(SPECIES_IDS.slice(14));
  });

  it('opens every species with an attack of its own type, and makes the second evolution dearer', () => {
    expect(where((id) => SPECIES[id].ab[0].effect !== 'dmg')).toEqual([]);
    // Frostbear is the one accepted exception, and the check also fails if it stops being one.
    expect(where((id) => SPECIES[id].ab[0].type !== SPECIES[id].type)).toEqual(['frostbear']);
    expect(where((id) => SPECIES[id].ab.some(({ power }) => power < 24 || power > 36))).toEqual([]);
    expect(where((id) => MEGA_AB[id].power < 66 || MEGA_AB[id].power > 92)).toEqual([]);
    expect(where((id) => SPECIES[id].evo2.dna <= SPECIES[id].evo.dna)).toEqual([]);
  });

  it('takes no inherited member for a species', () => {
    // A plain property lookup would find `constructor` on the object prototype.
    expect(isSpeciesId('constructor')).toBe(false);
    expect(superInfoFor('constructor')).toBeUndefined();
  });
});

describe('its texts', () => {
  it.each([
    [
      'form names',
      3,
      13,
      Object.values(SPECIES).flatMap((entry) => [entry.name, entry.evo.name, entry.evo2.name]),
    ],
    ['abilities', 12, 28, Object.values(SPECIES).flatMap(({ ab }) => ab.map(({ desc }) => desc))],
    ['mega abilities', 20, 40, Object.values(MEGA_AB).map(({ desc }) => desc)],
    ['basic attacks', 38, 84, Object.values(MAIN_ATTACK_INFO).map(({ desc }) => desc)],
    ['supers', 46, 135, Object.values(SUPER_INFO).map(({ desc }) => desc)],
    ['hints', 6, 43, Object.values(SUPER_INFO).map(({ useAgainst }) => useAgainst)],
    ['redesigned supers', 38, 64, Object.values(SUPER_INFO2).map(({ desc }) => desc)],
  ])('%s fit their panel', (_family, shortest, longest, texts) => {
    // Both bounds are inclusive. The rows read their getters while tests are collected, before the
    // language test below switches anything.
    expect(texts.filter(({ length }) => length < shortest || length > longest)).toEqual([]);
  });

  it('follow the language, and fall back to English key by key', () => {
    // Registered before the switch, so that a failing expectation cannot leave German active for
    // later tests.
    onTestFinished(() => useLanguage('en'));
    // Read now as a plain string; a later read would go through the getter in German.
    const englishLore = SPECIES.magmabull.lore;
    registerTexts('de', { 'species.name.magmabull': 'Glutstier', 'super2.name.blazelion': 'Rudelruf' });
    useLanguage('de');
    expect([SPECIES.magmabull.name, SPECIES.magmabull.lore]).toEqual(['Glutstier', englishLore]);
    expect(superInfoFor('blazelion')?.name).toBe('Rudelruf');
    useLanguage('en');
    expect(SPECIES.magmabull.name).toBe('Magma');
  });

  it('describe the super that is played', () => {
    expect(superInfoFor('blazelion')).toMatchObject({ name: 'Pride Call', aimShape: 'cone', useAgainst: '' });
    // Aquaserpent has no redesigned texts, so the classic object itself comes back. Blazelion gets
    // a new record with its hint emptied.
    expect(superInfoFor('aquaserpent')).toBe(SUPER_INFO.aquaserpent);
    // The flag is read on every call, so the classic name returns at once.
    withFlags({ superRedesign: false });
    expect(superInfoFor('blazelion')?.name).toBe('Fire Breath');
  });
});
