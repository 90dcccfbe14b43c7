// The intro of a Showdown: one card for each fighter flies in, they hold, and fly out.
import { reducedMotion } from '../../../base/ui/feel';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { buildRitualCard, ritualCardOf, ritualDrone } from './card';
import { playCardIntro } from './cards';
import { animate, type Banners, type IntroRun, land, startRun } from './run';
import type { IntroCard, IntroOptions, RitualCard } from './types';

/**
 * Milliseconds. With ten cards the last one lands at 9 * 200 + 1700 = 3500, and the cards start to
 * leave at 4900.
 */
const SHOWDOWN = { flyIn: 1700, stagger: 200, hold: 1400, flyOut: 550, outStagger: 50 };
const REVEAL = { flyIn: 900, stagger: 120, hold: 900, flyOut: 400, outStagger: 50 };
/** With reduced motion the cards simply stand there, long enough to be read. */
const STILL = { flyIn: 0, stagger: 0, hold: 1400, flyOut: 0, outStagger: 0 };
/**
 * A short rest after the last card has flown out, before the stage is cleared.
 */
const AFTER_LAST_CARD_MS = 80;

/**
 * The player-card intro is asked first; when it accepts, it has been handed done and nothing here
 * runs. Otherwise the grid plays, and an empty list reports its end at once without opening a
 * stage.
 */
export function showShowdownIntroCards(
  cards: readonly IntroCard[],
  done: () => void,
  options: IntroOptions = {},
): void {
  if (playCardIntro('solo', cards, options, done)) return;
  if (!cards.length) {
    done();
    return;
  }
  const banners = {
    top: t('render.intro.showdownPlayers', { n: cards.length }),
    bottom: t('render.intro.everyCreature'),
  };
  const run = startRun('sdIntro', banners, options.backdrop);
  const holdEndsAt = playGrid(run, cards.map(ritualCardOf), SHOWDOWN, done);
  attempt('intro.stills', () => MV.MVMatchStill?.upgrade(run.stage, 'intro'));
  attempt('intro.music', () => MV.MVMusic?.suspend());
  // The drone takes seconds and lasts until the cards start to leave.
  ritualDrone(holdEndsAt / 1000);
}

/** The short form, for a match that was just found. */
export function showRitualReveal(cards: readonly RitualCard[], banners: Banners, done: () => void): void {
  if (!cards.length) {
    done();
    return;
  }
  const run = startRun('sdIntro', banners);
  run.stage.classList.add('sdGridCompact');
  playGrid(run, cards, REVEAL, done);
}

/**
 * Takes seconds, unlike the timings above. The forwards fill keeps a card that has left in its
 * final state until the run clears the stage; without it the card would jump back into view.
 */
function flyOutCards(cards: readonly HTMLElement[], seconds: number, stagger: number): void {
  for (const [index, card] of cards.entries())
    card.style.animation = `sdFlyOut ${seconds}s ease-in ${index * stagger}s forwards`;
}

/** Returns the moment at which the cards start to leave. */
function playGrid(
  run: IntroRun,
  cards: readonly RitualCard[],
  wanted: typeof SHOWDOWN,
  done: () => void,
): number {
  const { flyIn, stagger, hold, flyOut, outStagger } = reducedMotion() ? STILL : wanted;
  const elements = cards.map(buildRitualCard);
  run.stage.append(...elements);
  // With reduced motion flyIn is 0, so no card is animated or gets a landing step; they stand from
  // the first frame.
  for (const [index, card] of (flyIn ? elements : []).entries()) {
    animate(card, 'sdFlyIn', flyIn, index * stagger);
    run.at(index * stagger + flyIn, () => land(card, index));
  }
  const last = elements.length - 1;
  // Counted from the last card, so the list must not be empty; both callers return early in that
  // case. The still form holds until 1400 and ends at 1480.
  const holdEndsAt = last * stagger + flyIn + hold;
  run.at(holdEndsAt, () => flyOutCards(elements, flyOut / 1000, outStagger / 1000));
  run.endAt(holdEndsAt + last * outStagger + flyOut + AFTER_LAST_CARD_MS, done);
  return holdEndsAt;
}
