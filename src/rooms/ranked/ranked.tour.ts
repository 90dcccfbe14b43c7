// The ranked ladder's screens.

import { Lifetime } from '../../base/platform/lifetime';
import { S } from '../../base/save';
import { loadAllTexts } from '../../base/texts/language';
import { creatureArtSrc, fallenArtSrc } from '../../base/ui/art/creature-pictures';
import { cachedImage, imageSettles } from '../../base/ui/art/image-cache';
import { openLayer } from '../../base/ui/overlays';
import type { Stop, Tour } from '../../base/ui/testing/tour';
import { setFields } from '../../game/core/records';
import { MV } from '../../game/core/registry';
import { t } from '../../game/core/texts';
import { buildBotRoster } from '../../game/meta/ranked/bots';
import { fallenIn } from '../../game/meta/ranked/gauntlet';
import { MAPS } from '../../game/meta/ranked/maps';
import { bestOfEachSpecies, rosterOf } from '../../game/meta/ranked/picks';
import type { SaveRecord } from '../../game/meta/save-record';
import { SPECIES_IDS } from '../../game/rules/creatures';
import type { Arena } from './flow/match';

const RIVAL = 'Shadow Tactician (Bot)';
/** The search counts two figures down, and runs on for as long as the stop is looked at. */
const SEARCH_MS = 99_000;
/**
 * A function, because each stop must read the creatures of the save it is given, not of the one
 * that stood when this module was loaded.
 */
const roster = () => rosterOf(S.creatures);
const rivals = () => buildBotRoster(roster(), SPECIES_IDS);
/**
 * Shared by the ban and the draft. It is called for each of them, so neither can end the other's
 * Lifetime. The callbacks do nothing, so a finished choice leads nowhere.
 */
const choosing = () => ({
  life: new Lifetime(),
  ms: 600_000,
  fallback: () => [],
  onChosen() {},
  onLeave() {},
});

/**
 * Both sides have the same points. Whoever needs more than one match must replace matchId, as the
 * history does.
 */
const pending = (rp: number) => ({
  matchId: 'bot-1',
  rivalUid: 'bot',
  rivalName: RIVAL,
  rp,
  rivalRp: rp,
  mapId: MAPS[5].id,
  pickUids: [],
});

/** What shows itself for a moment stays until the stop is left. */
function held(): Lifetime {
  // The layer's own lifetime is changed in place. A child is the same lifetime, so it can't end
  // earlier than the layer. What is put off with after never runs, and the function returned for
  // calling it off does nothing.
  const { lifetime } = openLayer({ label: RIVAL, content: () => null });
  // Never settles, so a screen that awaits it stays at that very moment. A stop must therefore not
  // await such a screen itself.
  const wait = () => new Promise<never>(() => {});
  return setFields(lifetime, { child: () => lifetime, after: () => () => {}, wait });
}

/** Handed over by a timer, so that what the match code starts for the whole page does not count as the stop's. */
function matchCode(): Promise<Arena> {
  return new Promise((resolve) => void MV.online.load().then((code) => setTimeout(resolve, 0, code)));
}

/**
 * Returns the change instead of making it, as the save is known only when the stop is entered. The
 * figures agree with each other: a streak of 3 matches the three wins at the end of the form,
 * where the newest match stands last.
 */
function climbedTo(rankedRp: number) {
  const record = { rankedWins: 31, rankedLosses: 17, rankedWinStreak: 3, rankedBestStreak: 6 };
  return (save: SaveRecord) =>
    void setFields(save, record, { rankedRp, rankedForm: ['L', 'W', 'L', 'W', 'W', 'W'] });
}

/**
 * The same player one defeat later: 17 losses become 18, the streak is gone and the form ends with
 * L. climbedTo must run first, since it would overwrite these three fields.
 */
function fellTo(rankedRp: number) {
  return (save: SaveRecord) => {
    climbedTo(rankedRp)(save);
    setFields(save, { rankedLosses: 18, rankedWinStreak: 0, rankedForm: ['W', 'L', 'W', 'W', 'W', 'L'] });
  };
}

/** Whoever wins stays for the next one. */
function fought(outcomes: boolean[]) {
  const stats = { sec: 41, dealt: 620, taken: 310, maxHit: 96 };
  return outcomes.map((won, place) => {
    // The fallen of the earlier rounds tell who stands now, as an index into each team. For won,
    // lost, won, won the pairs are 0 and 0, 0 and 1, 1 and 1, 1 and 2.
    const { mine, theirs } = fallenIn(outcomes.slice(0, place).map((wonBefore) => ({ won: wonBefore })));
    return { ...stats, won, me: roster()[mine], opp: rivals()[theirs] };
  });
}

/**
 * What is passed in comes last and so replaces the defaults. playedBy swaps the change in this
 * way, and the history also the way it opens.
 */
const home = (more: Partial<Stop> = {}): Stop => ({
  change: climbedTo(560),
  open: async () => (await import('./door')).openRankedHome(),
  ...more,
});

/** Every stop is another player on the same board, so each has a name and points of its own. */
function playedBy(name: string, rankedRp: number, more: Partial<Stop>): Stop {
  const change = (save: SaveRecord) => {
    climbedTo(rankedRp)(save);
    save.name = name;
  };
  return home({ change, ...more });
}

const queue = (more: Partial<Stop> = {}): Stop => ({
  change: climbedTo(560),
  // The ready panel belongs to the match code, so the screen can't open before both have loaded.
  async open() {
    const [{ showQueueScreen }, arena] = await Promise.all([import('./screens/queue'), matchCode()]);
    showQueueScreen(new Lifetime(), Date.now() + SEARCH_MS, arena.createReadyPanel);
  },
  ...more,
});

/**
 * The two totals decide everything else: 1250 to 1264 is a victory of 14 points with a reward for
 * the rank, 485 to 465 a defeat of 20 without one.
 */
function results(oldRp: number, newRp: number): Stop {
  const won = newRp > oldRp;
  return {
    change: (won ? climbedTo : fellTo)(newRp),
    async open() {
      // Only the results module is used by name. The match code is awaited as well, so that it is
      // there before the card is shown.
      const [{ showRankedResults }] = await Promise.all([import('./results'), matchCode()]);
      // Whoever wins the match takes three rounds of four, so both endings have a round of each
      // colour.
      const rounds = fought([won, !won, won, won]);
      const match = pending(oldRp);
      const paid = {
        reward: { coins: 120, dna: 4 },
        seasonXp: 60,
        rankUpReward: won ? { coins: 650, gems: 40 } : null,
        levelsGained: 0,
      };
      showRankedResults(
        { ...paid, match, won, oldRp, newRp, rpDelta: newRp - oldRp, botRpScale: 0.5, map: MAPS[5], rounds },
        () => {},
      );
    },
  };
}

export const TOUR: Tour = {
  'ranked-home': home(),
  'ranked-home-top': playedBy('Sol', 1900, { save: 'everything' }),
  'ranked-home-road': playedBy('Ilka', 566, { switches: 'funoff=rankedLadder' }),
  'ranked-board': playedBy('Juno', 585, { taps: ['[data-nav="trophy"]'] }),
  'ranked-rewards': playedBy('Mika', 548, { taps: ['[data-nav="gift"]'] }),
  'ranked-history': playedBy('Tavi', 572, {
    async open() {
      const [{ book, stake }, { openRankedHome }] = await Promise.all([
        import('./booking'),
        import('./door'),
      ]);
      // Each match is staked and then booked under the same id. The ids differ by ending, so the
      // two stay apart.
      for (const ending of ['won', 'lost'] as const) {
        stake({ ...pending(560), matchId: `bot-${ending}` });
        book(`bot-${ending}`, ending);
      }
      // Opened last, when both matches are booked.
      openRankedHome();
    },
    taps: ['[data-nav="timer"]'],
  }),
  'ranked-rules': playedBy('Wren', 554, { taps: ['[data-nav="book"]'] }),
  'ranked-queue': queue(),
  'ranked-radar': queue({ switches: 'funoff=readyScreen' }),
  'ranked-reveal': {
    async open() {
      const { showMapReveal } = await import('./screens/reveal');
      showMapReveal(new Lifetime(), MAPS[4], {
        name: RIVAL,
        subtitle: t('ranked.reveal.practiceRival'),
        creature: rivals()[0],
      });
    },
  },
  'ranked-ban': {
    async open() {
      (await import('./screens/draft')).showBanScreen({
        ...choosing(),
        rivals: rivals(),
        rivalName: RIVAL,
        map: MAPS[5],
      });
    },
    taps: ['button.rk-card'],
  },
  'ranked-draft': {
    async open() {
      (await import('./screens/draft')).showDraftScreen({
        ...choosing(),
        cards: bestOfEachSpecies(roster()),
        banned: 'frostbear',
      });
    },
    taps: ['button.rk-card'],
  },
  'ranked-versus': {
    async open() {
      setFields(S, { rankedPending: pending(560) });
      // Not awaited, since under a held lifetime it may never finish.
      void (await import('./screens/gauntlet')).showRankedVsIntro(held(), roster()[0], rivals()[1]);
    },
  },
  'ranked-knockout': {
    async open() {
      // It is drawn once, in a match that has its texts and pictures already.
      const pictures = [...roster(), ...rivals()]
        .flatMap((pick) => [creatureArtSrc(pick), fallenArtSrc(pick)])
        .map(cachedImage);
      // Each creature needs two pictures, standing and fallen. One that arrived later would be
      // missing from the single drawing.
      await Promise.all([loadAllTexts(), ...pictures.map(imageSettles)]);
      setFields(S, { rankedPending: pending(560) });
      const { showGauntletHUD, showKOTransition } = await import('./screens/gauntlet');
      const life = held();
      const rival = { name: RIVAL, rp: 560, picks: rivals().slice(1, 4) };
      // One round is won already, so the transition has a knockout to tell of. Both screens hang
      // on the same held lifetime and go together when the stop is left.
      showGauntletHUD(life, {
        me: { name: 'Robin', rp: 560, picks: roster().slice(0, 3) },
        rival,
        rounds: [{ won: true }],
      })();
      void showKOTransition(life);
    },
  },
  'ranked-season-end': {
    async open() {
      const next = { began: true, seasonNum: 2, toLabel: 'Silver II' };
      const { showSeasonEnd } = await import('./screens/season');
      showSeasonEnd({ ...next, endedNum: 1, endedLabel: 'Gold II', paid: { coins: 1000, gems: 20 } });
    },
  },
  'ranked-promotion': {
    ...results(1250, 1264),
    waitsFor: '.rk-moment.is-settled:not(:has(.rk-band)), .arRvlIn',
  },
  'ranked-defeat': { ...results(485, 465), waitsFor: '.arActions.arRvlIn' },
};
