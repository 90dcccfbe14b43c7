// The first battle: by default a real, short Showdown with a coach; otherwise the scripted tutorial.

import { MVFunnel } from '../../../base/backend/funnel';
import { displayName, leadCreature, S } from '../../../base/save';
import { prefetchHatchling } from '../../../base/ui/art/creature-pictures';
import { onDemand } from '../../../base/ui/on-demand';
import type { Offers } from '../../../base/ui/slots';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { locale, t } from '../../../game/core/texts';
import { guidanceOf } from '../../../game/meta/onboarding/record';
import { firstFoes } from '../../../game/meta/onboarding/shaping';
import {
  EGG_SPECIES,
  firstBattleIsPending,
  firstMatchIsPending,
  isLiveFirst,
} from '../../../game/meta/onboarding/stages';
import { coverUntil } from '../guide/cover';
import { advance, matchScreenIsUp } from '../needs';
import { liveCoach } from './live-coach';

const tutorialCode = onDemand('tutorial', () => import('./tutorial'));

const MS = { betweenStarts: 1500, longestCover: 24_000 };
const TUTORIAL_STEP_OF = { fire: 1, super: 4 };

let startedAt = Number.NEGATIVE_INFINITY;
let isLive = false;

/** Without a tap: after the starter is picked, and at every start until the battle has been fought. */
export function beginFirstBattle(): void {
  if (!guidanceOf(S)) {
    tutorialCode.use((code) => code.showTutorialIntro());
  } else if (firstBattleIsPending(S)) {
    MV.MVOnb?.mark('lobby');
    startFirstBattle();
    coverUntil(matchScreenIsUp, MS.longestCover);
  }
}

/** What PLAY does and says, until a match has been counted. */
export function guidedPlay(): Offers['guidedPlay'] | undefined {
  if (firstBattleIsPending(S)) return { sub: t('ftue.play.first'), press: startFirstBattle };
  const lead = leadCreature();
  if (!lead || !firstMatchIsPending(S)) return undefined;
  return { sub: displayName(lead).toLocaleUpperCase(locale()), press: startShortShowdown };
}

export function isLiveMatch(): boolean {
  return isLive && isLiveFirst(S);
}

/** Won or lost, the first counted match is the tutorial. */
export function endLiveMatch(): void {
  if (!isLiveFirst(S)) return;
  isLive = false;
  liveCoach.stop();
  advance((save) => setFields(save, { tutorialDone: true }));
  MVFunnel.mark('tutorial');
}

function startFirstBattle(): void {
  if (performance.now() - startedAt < MS.betweenStarts) return;
  startedAt = performance.now();
  MV.MVOnb?.mark('play');
  if (isLiveFirst(S)) startLiveMatch();
  else tutorialCode.use((code) => code.startTutorial());
}

function startLiveMatch(): void {
  MV.MVOnb?.tutStart();
  isLive = true;
  startShortShowdown();
  liveCoach.start({
    onDeed: (deed) => MV.MVOnb?.tutStep(TUTORIAL_STEP_OF[deed]),
    onFight() {
      MV.MVOnb?.tutReady();
      // Not sooner: the fight's own files go first.
      attempt('ftue.prefetch', () => prefetchHatchling(EGG_SPECIES));
    },
  });
}

function startShortShowdown(): void {
  const fighter = leadCreature();
  if (fighter) MV.DuelApp.startShowdownLocal('quick', fighter, firstFoes(fighter, Math.random));
}
