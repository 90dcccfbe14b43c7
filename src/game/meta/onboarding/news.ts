// What a player is told once, later on: that the nursery and the forge are there, and that species have new names.
import { funFlags } from '../../core/flags';
import type { SpeciesId } from '../../rules/creatures';
import { copiesOwned } from '../collection/copies';
import type { SaveRecord } from '../save-record';

export const INTROS = ['forge', 'nursery'] as const;
export type Intro = (typeof INTROS)[number];

const NURSERY_TROPHIES = 250;
const FORGE_COPIES = 3;

const FORMER_NAMES: readonly (readonly [SpeciesId, string])[] = [
  ['blazelion', 'Blaze'],
  ['aquaserpent', 'Aqua'],
  ['thornstag', 'Thorn'],
  ['voltfox', 'Sparky'],
  ['cinderfox', 'Cinder'],
  ['embergecko', 'Ember'],
  ['frostbear', 'Frost'],
  ['stonegolem', 'Rocky'],
  ['leafmantis', 'Blade'],
  ['nightraven', 'Raven'],
  ['cryswolf', 'Crysta'],
  ['shadowpanther', 'Shadow'],
];

/** Of several species with as many copies, the one that was owned first. */
export function bestCopies(save: SaveRecord): { count: number; sp?: SpeciesId } {
  let best: ReturnType<typeof bestCopies> = { count: 0 };
  for (const sp of new Set(save.creatures.map((creature) => creature.sp))) {
    const count = copiesOwned(save, sp);
    if (count > best.count) best = { count, sp };
  }
  return best;
}

/** What the player has come upon without an introduction, and is not yet marked so. */
export function introsFound(save: SaveRecord, view: string): Intro[] {
  const seen = save.ftue2?.seen;
  const wasAnnounced = Boolean(seen?.nursery || seen?.sanctuary) && funFlags.on('promptQueue');
  const isFound = {
    nursery: wasAnnounced || save.eggs.some(({ hatchStartMs }) => hatchStartMs),
    forge: Object.keys(save.prismDex).length > 0,
  };
  return INTROS.filter((intro) => !save.featureIntros?.[intro] && (view === intro || isFound[intro]));
}

export function introDue(
  save: SaveRecord,
  isLocked: (key: 'prism' | 'nursery') => boolean,
): Intro | undefined {
  const { forge, nursery } = save.featureIntros ?? {};
  if (!forge && !isLocked('prism') && bestCopies(save).count >= FORGE_COPIES) return 'forge';
  return !nursery && !isLocked('nursery') && save.trophies >= NURSERY_TROPHIES ? 'nursery' : undefined;
}

export function markIntros(save: SaveRecord, intros: readonly Intro[]): void {
  for (const intro of intros) save.featureIntros = { ...save.featureIntros, [intro]: 1 };
}

export function renamedSpecies({ creatures }: SaveRecord): { sp: SpeciesId; formerName: string }[] {
  const owned = FORMER_NAMES.filter(([sp]) => creatures.some((creature) => creature.sp === sp));
  return owned.map(([sp, formerName]) => ({ sp, formerName }));
}
