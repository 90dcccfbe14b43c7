// The intro of a team match: the teams fly in from their sides, and the stage fades once all has settled.

import { urlSwitch } from '../../../base/platform/address';
import { localStore } from '../../../base/platform/storage';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { elementOf, html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { keys } from '../../../game/core/keys';
import { own } from '../../../game/core/own';
import { setFields, withFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t, tk } from '../../../game/core/texts';
import { teamCardOf } from './card';
import { playCardIntro } from './cards';
import { animate, type IntroRun, land, startRun } from './run';
import type { IntroCard, IntroOptions } from './types';

/**
 * The run together with the state that the place functions share: placeTeam counts cards across
 * teams, and settleAt pushes the end back as steps are added.
 */
interface TeamIntro extends IntroRun {
  still: boolean;
  cardsPlaced: number;
  /** When the last thing scheduled so far has come to rest. */
  settledAt: number;
}

const TIMING = { enter: 850, stagger: 80, settle: 150, vsDelay: 150, vsRest: 600, glowDelay: 30, glow: 400 };
const ENDING = { moving: { hold: 300, fade: 220 }, still: { hold: 150, fade: 120 }, afterFade: 30 };
/**
 * One flight for each team of the trios, in order of appearance. The length also limits how many
 * teams are shown.
 */
const CORNERS = ['tiFlyTL', 'tiFlyTR', 'tiFlyBL', 'tiFlyBR'];

const TEAM_INTRO_LAYOUTS = {
  'creature-heist-3v3': { className: 'ti-heist', place: placeVersus },
  'bush-showdown-3v3': { className: 'ti-heist', place: placeVersus },
  'showdown-duos': { className: 'ti-duos', place: placeDuos },
  'showdown-trios': { className: 'ti-trios', place: placeTrios },
};

/**
 * The 1v1 has no entry among the layouts above, so when the player-card intro declines it, the
 * match goes on without an intro.
 */
const PLAYER_CARD_KINDS = {
  'creature-heist-3v3': { kind: 'versus', mode: 'heist' },
  'bush-showdown-3v3': { kind: 'versus', mode: 'bush' },
  'showdown-duos': { kind: 'duos', mode: 'duos' },
  'showdown-trios': { kind: 'trios', mode: 'trios' },
  'versus-1v1': { kind: 'versus', mode: 'versus' },
} as const;

/**
 * Offers the cards to the player-card intro first, then falls back to the layout of the mode. The
 * layout schedules its flights and records in settledAt when they come to rest, and the fade and
 * the end are timed from that.
 */
export function showTeamIntroCards(
  mode: string,
  cards: readonly IntroCard[],
  done: () => void,
  options: IntroOptions = {},
): void {
  const offer = own(PLAYER_CARD_KINDS, mode);
  // The options are spread last, so a mode given by the caller wins over the one from the table.
  if (offer && playCardIntro(offer.kind, cards, { mode: offer.mode, ...options }, done)) return;
  const layout = own(TEAM_INTRO_LAYOUTS, mode);
  // A single card without sp cancels the intro for everybody, and done is called straight away.
  if (!layout || !cards.length || cards.some(({ sp }) => !sp)) {
    done();
    return;
  }
  const banners = {
    top: tk(`render.intro.team.${mode}.top`),
    bottom: tk(`render.intro.team.${mode}.bottom`),
  };
  const run = startRun('teamIntro', banners, options.backdrop);
  const intro: TeamIntro = { ...run, still: reducedMotion(), cardsPlaced: 0, settledAt: 0 };
  intro.stage.className = layout.className;
  attempt('intro.music', () => MV.MVMusic?.suspend());
  // Has to run before settledAt is read below; until then it is 0 and the stage would fade at
  // once.
  layout.place(intro, groupByTeam(cards));
  attempt('intro.stills', () => MV.MVMatchStill?.upgrade(intro.stage, 'intro'));

  const { hold, fade } = intro.still ? ENDING.still : ENDING.moving;
  intro.at(intro.settledAt + hold, () => intro.overlay.classList.add('intro-leaving'));
  intro.endAt(intro.settledAt + hold + fade + ENDING.afterFade, done);
  // A debugging aid: replays the same cards from the console, with an end that reports to nobody.
  if (localStore.get(keys.debugIntro) === '1' || urlSwitch('debugintro') !== null)
    withFields(window, { mvReplayTeamIntro: () => showTeamIntroCards(mode, cards, () => undefined) });
}

/** In the order in which the teams first appear. */
function groupByTeam(cards: readonly IntroCard[]): IntroCard[][] {
  // Cards without a team count as team 0, so a list with no teams at all becomes a single one.
  const teams = [...new Set(cards.map(({ team = 0 }) => team))];
  return teams.map((wanted) => cards.filter(({ team = 0 }) => team === wanted));
}

function placeVersus(intro: TeamIntro, teams: IntroCard[][]): void {
  const mine = teams.filter((team) => team.some(({ isLocal }) => isLocal));
  // The player's team goes first, and the set drops its second mention, as both lists hold the
  // same arrays. Teams 0, 1 and 2 with the player in 1 give 1 and 0; the third is not shown.
  const sides = [...new Set([...mine, ...teams])].slice(0, 2);
  const landings = sides.map(
    (team, side) => placeTeam(intro, team, () => (side ? 'tiFlyBR' : 'tiFlyTL'), 0).landedAt,
  );
  const versus = setFields(document.createElement('div'), {
    className: 'ti-vs',
    textContent: t('render.intro.vs'),
  });
  intro.stage.firstElementChild?.after(versus);
  // Both sides start at 0, so with three cards each the last lands at 2 * 80 + 850 = 1010 and the
  // VS pops at 1160.
  const popsAt = Math.max(...landings) + TIMING.vsDelay;
  // Without motion the VS is there from the start, while its sound and haptics still come through
  // the step below.
  versus.classList.toggle('on', intro.still);
  intro.at(intro.still ? 0 : popsAt, () => {
    versus.classList.add('on');
    sfxPlay('heavy_hit');
    haptic('confirm');
  });
  if (!intro.still) settleAt(intro, popsAt + TIMING.vsRest);
}

function placeDuos(intro: TeamIntro, teams: IntroCard[][]): void {
  // Each team starts 80 ms after the one before. The first member comes from above and the other
  // from below, with the link between them; a team of one gets no link.
  for (const [index, team] of teams.entries()) {
    const placed = placeTeam(
      intro,
      team,
      (member) => (member ? 'tiFlyUp' : 'tiFlyDown'),
      index * TIMING.stagger,
    );
    if (team.length > 1)
      placed.element.firstElementChild?.after(
        elementOf(html`<span class="ti-link">${icon('link', 26)}</span>`),
      );
    glow(intro, placed);
  }
}

function placeTrios(intro: TeamIntro, teams: IntroCard[][]): void {
  for (const [index, team] of teams.slice(0, CORNERS.length).entries())
    glow(
      intro,
      placeTeam(intro, team, () => CORNERS[index], index * TIMING.stagger),
    );
}

/**
 * Adds one team and schedules its landings. The team must not be empty, because its first card
 * sets the colour and the latest landing is a maximum; groupByTeam never makes an empty one.
 */
function placeTeam(
  intro: TeamIntro,
  team: IntroCard[],
  flightOf: (member: number) => string,
  startMs: number,
) {
  const element = intro.stage.appendChild(document.createElement('div'));
  element.className = 'ti-team';
  element.style.setProperty('--tc', team[0].color ?? '');
  const landings = team.map((card, member) => {
    const cardElement = element.appendChild(teamCardOf(card));
    const delay = startMs + member * TIMING.stagger;
    const landsAt = intro.still ? 0 : delay + TIMING.enter;
    // Counts over all teams, so land gets a different number for each card of the intro.
    const number = intro.cardsPlaced++;
    if (!intro.still) animate(cardElement, flightOf(member), TIMING.enter, delay);
    intro.at(landsAt, () => {
      land(cardElement, number);
      if (card.isLocal) haptic('light');
    });
    return landsAt;
  });
  const landedAt = Math.max(...landings);
  settleAt(intro, landedAt + TIMING.settle);
  return { element, landedAt };
}

/**
 * Lights the team just after its last card lands. For a landing at 930 the glow starts at 960 and
 * settles at 1360, later than the 1080 that placeTeam noted.
 */
function glow(intro: TeamIntro, { element, landedAt }: { element: HTMLElement; landedAt: number }): void {
  intro.at(landedAt + TIMING.glowDelay, () => element.classList.add('on'));
  settleAt(intro, landedAt + TIMING.glowDelay + TIMING.glow);
}

/**
 * Moves the end later, never earlier, so the place functions may report in any order.
 */
function settleAt(intro: TeamIntro, ms: number): void {
  intro.settledAt = Math.max(intro.settledAt, ms);
}
