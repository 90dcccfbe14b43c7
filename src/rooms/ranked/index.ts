// The ranked ladder's face: its home, the lobby's door to it, and what is due at start-up.
import { visibleInterval } from '../../base/platform/visible-interval';
import { CLOUD_ASKS_WITHIN_MS, S } from '../../base/save';
import { type Room, render } from '../../base/ui/navigation';
import { onDemand } from '../../base/ui/on-demand';
import { offer } from '../../base/ui/slots';
import { report } from '../../game/core/report';

declare module '../../base/ui/navigation/types' {
  interface Views {
    ranked: undefined;
  }
}

const SEASON_CHECK_MS = 60_000;

const doorCode = onDemand('ranked', () => import('./door'));

export const rankedRoom: Room = {
  screens: {
    ranked: {
      load: () => import('./screens/home').then(({ homeScreen }) => homeScreen),
      backdrop: 'assets/ui/ranked-landscape-bg.webp',
    },
  },
  beforeFirstScreen: {
    'ranked.door': () => offer('rankedDoor', () => ({ open: doorCode.offer((code) => code.openRankedHome) })),
  },
  afterFirstScreen: {
    'ranked.dues'() {
      if (!hasPlayed()) return;
      import('./dues')
        .then(({ payRankedDues }) => payRankedDues())
        .catch((error) => report('ranked.dues', error));
    },
    'ranked.season': () =>
      void visibleInterval(() => setTimeout(followSeason, CLOUD_ASKS_WITHIN_MS), SEASON_CHECK_MS),
  },
};

/** A season can also end while the page stays open. */
function followSeason(): void {
  if (!hasPlayed()) return;
  import('./booking')
    .then(({ rollRankedSeason }) => {
      rollRankedSeason();
      render();
    })
    .catch((error) => report('ranked.season', error));
}

/** Who has never played is owed nothing; that save moves on to the new season at the door. */
function hasPlayed(): boolean {
  return Boolean(S.rankedPending || S.rankedWins || S.rankedLosses || S.rankedRp);
}
