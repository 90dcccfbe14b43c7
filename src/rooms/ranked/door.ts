// The way into the ranked home.
import { commit, S } from '../../base/save';
import { go } from '../../base/ui/navigation';
import { toast } from '../../base/ui/overlays';
import { t } from '../../game/core/texts';
import { labelDisplay } from '../../game/meta/ranked/names';
import { RANKED_MIN_SPECIES, speciesIn } from '../../game/meta/ranked/picks';
import { rollRankedSeason } from './booking';
import { publishStanding } from './net/own-entry';

/**
 * In milliseconds. The start-up dues use the time for news as well.
 */
export const TOAST_MS = { refusal: 3200, news: 4200 };

export function openRankedHome(): void {
  // The season turns before anything is read, so that the note and the standing published below
  // belong to the current one.
  rollRankedSeason();
  // Refused before the note is touched, so a player with too few species still finds it at a later
  // visit.
  if (!ownsEnoughSpecies()) return;
  const note = S.rankedSeasonNote;
  // The note is deleted before it is told, and the toast waits for that commit to succeed, so that
  // one note is not told at every visit.
  if (note && commit((save) => ({ ok: delete save.rankedSeasonNote })).ok)
    toast(t('ranked.season.note', { n: note.n, rank: labelDisplay(note.rank) }), TOAST_MS.news);
  go('ranked');
  publishStanding();
}

/** Says so when not. */
export function ownsEnoughSpecies(): boolean {
  // Species are counted, not creatures. Exactly the minimum is enough.
  const n = speciesIn(S.creatures).length;
  if (n < RANKED_MIN_SPECIES)
    toast(t('ranked.gate.species', { min: RANKED_MIN_SPECIES, n }), TOAST_MS.refusal);
  return n >= RANKED_MIN_SPECIES;
}
