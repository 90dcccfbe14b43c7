// The ban and the draft of any ranked match. Each gives its choice once: the player's, or one made when time is up.
import { ask, topLayer } from '../../../base/ui/overlays';
import { pickOne } from '../../../game/core/chance';
import { t } from '../../../game/core/texts';
import { bestOfEachSpecies, type PickRecord, strongestTeam } from '../../../game/meta/ranked/picks';
import type { SpeciesId } from '../../../game/rules/creatures';
import { showBanScreen, showDraftScreen } from '../screens/draft';
import type { RankedMatch } from './match';

/**
 * The screen answers with a list, as the draft does, and the promise takes the species of its
 * single entry.
 */
export function chooseBan(match: RankedMatch, rivals: PickRecord[], ms: number): Promise<SpeciesId> {
  const page = pageFor(match, ms);
  return new Promise((resolve) =>
    showBanScreen({
      ...page,
      rivals,
      rivalName: match.rival.name,
      map: match.terms.map,
      // When time is up a random rival pick is banned, wrapped in a list to match what onChosen
      // receives.
      fallback: () => [pickOne(Math.random, rivals)],
      onChosen: ([{ sp }]) => resolve(sp),
    }),
  );
}

export function chooseTeam(
  match: RankedMatch,
  roster: PickRecord[],
  banned: string | null,
  ms: number,
): Promise<PickRecord[]> {
  const page = pageFor(match, ms);
  const cards = bestOfEachSpecies(roster);
  // The strongest team is turned back into the cards on offer, matched by species and in the
  // team's order, so that a timed-out draft gives the same kind of records as a tapped one. A
  // species without a card would drop out.
  const fallback = () =>
    strongestTeam(roster, banned).flatMap(({ sp }) => cards.filter((card) => card.sp === sp));
  // The promise's own resolver is the callback. A promise settles once, so a further call would
  // change nothing.
  return new Promise((onChosen) => showDraftScreen({ ...page, cards, banned, fallback, onChosen }));
}

/**
 * Shared by both screens: a new life from the match, the time allowed, and what happens when the
 * player wants to leave.
 */
function pageFor(match: RankedMatch, ms: number) {
  const life = match.nextScreen();
  async function onLeave(): Promise<void> {
    const question = {
      id: 'rk-leave',
      title: t('ranked.leave.title'),
      confirm: t('ranked.leave.confirm'),
      cancel: t('ranked.leave.stay'),
    };
    // A ghost match is left without a question, since the first condition already decides it. Any
    // other asks first, and the match goes on unless the player confirms.
    if (
      match.terms.kind === 'ghost' ||
      (await ask({ ...question, text: t('ranked.rules.road.leaving'), isDangerous: true }))
    )
      match.leave();
  }
  // When time runs out while the question is open, the screen's end closes it too, or it would
  // stay on top of the next screen. The id is checked so that no other layer is closed by mistake.
  life.add(() => topLayer()?.el.id === 'rk-leave' && topLayer()?.close());
  return { life, ms, onLeave };
}
