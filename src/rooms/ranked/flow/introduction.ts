// Every ranked match begins with its rival and its arena.
import { type RivalCard, showMapReveal } from '../screens/reveal';
import type { RankedMatch } from './match';

const SHOWN_MS = 2000;

/** Resolves when the match may go on. */
export function introduceRival(match: RankedMatch, card: Omit<RivalCard, 'name'>): Promise<void> {
  const { map, arena } = match.terms;
  const onCardHit = () => arena.ritualCardHit(0, 0);
  showMapReveal(match.nextScreen(), map, { name: match.rival.name, ...card }, onCardHit);
  return match.life.wait(SHOWN_MS);
}
