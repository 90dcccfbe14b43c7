// The summary of a ranked match, in the look and with the marks of every results card.
import { assetUrl } from '../../../base/platform/assets';
import { displayName, S } from '../../../base/save';
import { creatureArtSrc } from '../../../base/ui/art/creature-pictures';
import { isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import {
  currencyIconHTML,
  dotted,
  seasonXpIconHTML,
  trainerXpIconHTML,
  typeIconHTML,
} from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { rich } from '../../../base/ui/rich-text';
import { clockTime } from '../../../game/core/durations';
import { funFlags } from '../../../game/core/flags';
import { fmtInt, t } from '../../../game/core/texts';
import { fallenIn, gauntletIsWon, leadOf, type RankedRound } from '../../../game/meta/ranked/gauntlet';
import { rpRankOf } from '../../../game/meta/ranked/ladder';
import { labelDisplay, mapDisplay, rivalDisplay } from '../../../game/meta/ranked/names';
import type { PickRecord } from '../../../game/meta/ranked/picks';
import { SPECIES, typeColour } from '../../../game/rules/creatures';
import { shownReward } from '../../../game/rules/economy';
import { emblemHTML } from '../screens/emblem';
import { faceHTML, signed, wayHTML } from '../screens/pieces';
import { type Climb, climbOf, type RankedResult } from './types';

const ICON = 30;
/**
 * With a single figure the row is left out. Beyond four, the last ones are dropped.
 */
const TILES = { fewest: 2, most: 4 };
/** What rises from the winner's plinth: its place across, its drift, and when. */
const MOTES = [
  [14, -10, 0.4],
  [30, 14, 0.95],
  [46, -18, 1.5],
  [62, 22, 2.05],
  [78, -26, 2.6],
  [90, 30, 3.15],
];

/**
 * The climb is worked out once and handed to both the hero and the points, so they can't disagree
 * about the rank. Both buttons end in leave: false goes home, true plays again.
 */
export function summaryHTML(result: RankedResult, leave: (playsAgain: boolean) => void): Markup {
  // The tone goes into a class and into the name of the background picture, so a new tone would
  // need both a style and a file.
  const [climb, tone] = [climbOf(result), result.won ? 'win' : 'loss'];
  const marks = classes(
    `modal ar-modal arTone-${tone}`,
    funFlags.on('resultPlates') && 'arPlates',
    isLowQuality() && 'arLow',
  );
  return html`<div class=${marks} tabindex="-1">
    <img class="arBg" src=${assetUrl(`assets/backgrounds/results-${tone}.webp`)} alt=""><div class="arShade"></div>
    <div class="arFg">${heroHTML(result, climb)}
      <div class="arPanel panel" tabindex="0">
        <div class="arCols" data-rvl="rewards">${pointsHTML(result, climb)}${gainsHTML(result)}</div>
        <div class="arCols rk-details" data-rvl="performance">${recordHTML(result)}${matchHTML(result)}</div>
      </div>
      <div class="arActions" data-rvl="action">
        <button type="button" id="rk-back" class="btn" @click=${() => leave(false)}>${icon('home', 24)}<span>${t('ranked.results.home')}</span></button>
        <button type="button" id="rk-again" class="btn primary arPrimary" @click=${() => leave(true)}>${icon('swords', 28)}<span>${t('ranked.results.again')}</span></button>
      </div>
    </div>
  </div>`;
}

function heroHTML({ won, map, rounds }: RankedResult, { to }: Climb): Markup {
  // There is no lead when no round was fought. The emblem of the rank reached then takes the
  // creature's place, the nameplate shows that rank, and the mates, the score, the level and the
  // tip are left out.
  const lead = leadOf(rounds);
  // Taken from the save and not from the result, so the match must be counted there before the
  // card is drawn. A streak of 1 gets no chip.
  const streak = S.rankedWinStreak ?? 0;
  const figure = lead
    ? html`<div class="arFigure"><img class="arCreatureImg" src=${creatureArtSrc(lead)} alt=""></div>`
    : html`<div class="arEmblem">${emblemHTML(to)}</div>`;
  return html`<div class="arHero" data-rvl="title">
    <div class="arKicker kicker">${rich('ranked.results.kicker')} · ${mapDisplay(map).toUpperCase()}</div>
    <div class="arBanner ribbon"><h2 class="arOutcome"><span class="arOutcomeTxt">${t(won ? 'ranked.results.victory' : 'ranked.results.defeat')}</span></h2></div>
    <div class="arOutcomeSub"><span>${verdictOf(won, rounds)}</span>
      ${won && streak > 1 && html`<span class="chip arChip">${icon('flame', 14)}${t('ranked.results.winStreakChip', { n: streak })}</span>`}
      ${lead && html`<span class=${classes('chip arChip', !won && 'arChipCool')}>${t('ranked.results.roundsChip', { score: scoreOf(rounds) })}</span>`}
    </div>
    <div class="arStage"><div class="arStand">${won && html`<div class="arRays"></div>`}<div class="arGlowSpot"></div>${lead && matesHTML(rounds, lead)}
      <img class="arPlinth" src=${assetUrl(`assets/ui/results/plinth-${won ? 'win' : 'loss'}.webp`)} alt="">${figure}${won && motesHTML()}</div></div>
    <div class="arNameplate plate" style=${lead ? `--tc:${typeColour(lead.sp)}` : ''}>
      ${lead && typeIconHTML(SPECIES[lead.sp].type)}<span class="arNpName title">${lead ? displayName(lead) : labelDisplay(to.label)}</span>
      ${lead && html`<b class="arLvl">${levelOf(lead)}</b>`}
    </div>
    ${!won && lead && html`<p class="arTip">${icon('bulb', 22)}<span>${t('ranked.results.tipDefault')}</span></p>`}
  </div>`;
}

/** The others of the team that fought. */
function matesHTML(rounds: readonly RankedRound[], lead: PickRecord): Content {
  // Keyed by species, so a creature that stayed for several rounds appears once. If A fought twice
  // and then B, and B leads, only A is left as a mate.
  const team = new Map(rounds.map(({ me }) => [me.sp, me]));
  team.delete(lead.sp);
  return [...team.values()].map((mate) => html`<img class="rk-mate" src=${creatureArtSrc(mate)} alt="">`);
}

function motesHTML(): Content {
  if (isLowQuality() || reducedMotion()) return null;
  // The first of them starts 14% across after 0.4 seconds, and hands its drift of -10px to the
  // stylesheet as --dx.
  const motes = MOTES.map(
    ([left, drift, delay]) => html`<i style="left:${left}%;--dx:${drift}px;animation-delay:${delay}s"></i>`,
  );
  return html`<div class="arMotes">${motes}</div>`;
}

function verdictOf(won: boolean, rounds: readonly RankedRound[]): string {
  // Undefined means that the rounds don't settle the match, so only the given outcome can tell who
  // gave up. This must be asked first: a match won by forfeit before anyone of the team fell would
  // otherwise be called flawless.
  if (gauntletIsWon(rounds) === undefined)
    return t(won ? 'ranked.results.forfeitWon' : 'ranked.results.forfeitLost');
  if (!won) return t('ranked.results.regroup');
  // One fallen creature of the player's is enough to turn a flawless win into a cleared one.
  return t(fallenIn(rounds).mine ? 'ranked.results.cleared' : 'ranked.results.flawless');
}

/** What the match was about: the points, the emblem, and the way to the next one. */
function pointsHTML({ won, newRp }: RankedResult, climb: Climb): Markup {
  const { from, to, delta, steps } = climb;
  // Without a step only the present rank is named. With one, up or down, both are, the old one
  // first.
  const ranks = (steps ? [from, to] : [to]).map(({ label }) => labelDisplay(label)).join(' → ');
  // Steps are compared with 0, so that what is left out is false and not the number 0. The amount
  // stands twice: bare in data-amount, and with its sign as the text. At the top rank there is no
  // next one, and the way gets no upper end.
  return html`<section class="rk-outcome well" aria-label=${t('ranked.results.progress')}>
    <div class="rk-emblems">${steps !== 0 && emblemHTML(from)}${emblemHTML(to)}</div>
    <p class="rk-gained"><b class=${delta < 0 ? 'arNeg' : 'arPos'} data-amount=${delta} .textContent=${signed(delta)}></b>
      <span>${t('ranked.results.rewardPoints')}${steps !== 0 && html`<b class=${steps > 0 ? 'arPos' : 'arNeg'}>${t(steps > 0 ? 'ranked.results.rankUp' : 'ranked.results.rankDown')}</b>`}</span></p>
    <p class="rk-line"><b>${ranks}</b><span>${rich('ranked.results.rpValue', { n: fmtInt(newRp) })}</span></p>
    ${wayHTML(to.fill, to.minRp, to.next?.minRp, won ? '--go' : '--calm')}
    <p class=${steps > 0 ? 'arCapGood' : ''}>${captionOf(climb, newRp)}</p>
  </section>`;
}

function gainsHTML({ reward, seasonXp, rankUpReward }: RankedResult): Content {
  const { coins = 0, dna = 0, gems = 0, xp = 0 } = shownReward(reward);
  // Coins for a new rank have a tile of their own, while gems from both sources are added up. With
  // 120 coins for the match and 650 for the rank there are two tiles. With 5 gems and 40 there is
  // one, of 45.
  const all: [picture: Content, amount: number, label: string][] = [
    [seasonXpIconHTML(ICON), seasonXp, t('ranked.results.rewardSeasonXp')],
    [currencyIconHTML('coins', ICON), coins, t('ranked.results.rewardCoins')],
    [currencyIconHTML('dna', ICON), dna, t('results.reward.dna')],
    [trainerXpIconHTML(ICON), xp, t('ranked.results.rewardTrainerXp')],
    [currencyIconHTML('coins', ICON), rankUpReward?.coins ?? 0, t('ranked.results.rewardBonus')],
    [currencyIconHTML('gems', ICON), gems + (rankUpReward?.gems ?? 0), t('ranked.results.rewardGems')],
  ];
  // Whatever was not earned gets no tile, and when nothing was, the whole row goes.
  const gains = all.filter(([, amount]) => amount > 0);
  if (!gains.length) return null;
  const tile = ([picture, amount, label]: (typeof all)[number]) =>
    html`<div class="arRw"><span class="arRwIc">${picture}</span>
      <b class="arRwNum" data-amount=${amount} .textContent=${signed(amount)}></b><span class="arRwLab">${label}</span></div>`;
  return html`<div class="arRewards">${gains.map(tile)}</div>`;
}

function recordHTML({ botRpScale }: RankedResult): Markup {
  // All from the save, where any of them may be missing before the first ranked matches. They
  // count as 0 then.
  const { rankedWins = 0, rankedLosses = 0, rankedWinStreak: streak = 0, rankedBestStreak: best = 0 } = S;
  // A streak of 3 with a best of 6 is set against that 6. Once the two are equal, the running
  // streak is itself the best.
  const bestNote =
    best > streak ? t('ranked.results.streakBestOf', { n: best }) : t('ranked.results.streakBest');
  // The streak is worth a line from 2 on. The note on bots appears only when the points were
  // scaled down: a scale of 0.5 is shown as 50.
  return html`<section class="arCard">
    ${streak > 1 && html`<p class="rk-line">${icon('flame', 16)}${t('ranked.results.streak')}<span><b>${streak}</b> ${bestNote}</span></p>`}
    <p class="rk-line">${icon('medal', 16)}${t('ranked.results.record')}<b>${rankedWins}${t('ranked.results.recordW')} ${rankedLosses}${t('ranked.results.recordL')}</b></p>
    ${botRpScale < 1 && html`<small>${t('ranked.results.botNote', { n: Math.round(100 * botRpScale) })}</small>`}
  </section>`;
}

/**
 * A rise is named first, and a new tier goes before a mere rank. After a fall, as after no step at
 * all, the distance to the next rank is told: at 585 points with the next at 600, it is 15. Only
 * the top rank has no next.
 */
function captionOf({ to: { next }, steps, isNewTier }: Climb, rp: number): string {
  if (steps > 0) return t(isNewTier ? 'ranked.results.tierReached' : 'ranked.results.rankedUp');
  return next
    ? t('ranked.results.capTo', { n: next.minRp - rp, rank: labelDisplay(next.label) })
    : t('ranked.results.topRankShort');
}

function matchHTML({ match, rounds, map }: RankedResult): Markup {
  // Rounded after adding, so the fractions of single rounds are not lost: 41.4 and 41.4 seconds
  // give 83, not 82.
  const sum = (stat: 'dealt' | 'taken' | 'sec') =>
    Math.round(rounds.reduce((total, round) => total + round[stat], 0));
  // The leading 0 covers a match without rounds, where the maximum of nothing would be -Infinity.
  const bestHit = Math.max(0, ...rounds.map(({ maxHit }) => maxHit));
  // Each value stays a bare 0 when there is nothing to show, and the filter drops it. Formatted at
  // once, it would be the text "0", which counts as true and would stay.
  const tiles = [
    [rounds.length && scoreOf(rounds), t('ranked.results.tileRounds')],
    [sum('dealt') && fmtInt(sum('dealt')), t('ranked.results.tileDamage')],
    [bestHit && fmtInt(bestHit), t('ranked.results.tileBestHit')],
    [sum('sec') && clockTime(sum('sec')), t('ranked.results.tileTime')],
    [sum('taken') && fmtInt(sum('taken')), t('ranked.results.tileTaken')],
  ].filter(([value]) => value);
  // Cut only after the empty ones are gone, so the order above is the order of importance. Damage
  // taken shows only when one of the others is missing.
  const stats = tiles
    .slice(0, TILES.most)
    .map(
      ([value, label]) =>
        html`<div class="arStat"><b class="arStatV">${value}</b><span class="arStatL">${label}</span></div>`,
    );
  const name = html`<b>${rivalDisplay(match.rivalName, match.rivalUid)}</b>`;
  return html`<section class="arCard" aria-label=${t('ranked.results.match')}>
    ${tiles.length >= TILES.fewest && html`<div class="arStats">${stats}</div>`}
    <p>${dotted([rich('ranked.results.vs', { name }), labelDisplay(rpRankOf(match.rivalRp).label), mapDisplay(map)])}</p>
    ${rounds.map(roundHTML)}
  </section>`;
}

function roundHTML({ me, opp, won, sec }: RankedRound, index: number): Markup {
  // The player's creature stands on the left and the rival's on the right, whoever won. A round
  // without a measured time shows none, instead of zero.
  return html`<div class="rk-round"><b>${index + 1}</b>${faceHTML(me)}<span><b>${displayName(me)}</b><br>${levelOf(me)}</span>
    <span class="chip" style="--tc:var(${won ? '--yes-d' : '--danger-d'})">${t(won ? 'ranked.results.win' : 'ranked.results.loss')}</span>
    <span><b>${displayName(opp)}</b><br>${levelOf(opp)}${sec > 0 && ` · ${clockTime(Math.round(sec))}`}</span>${faceHTML(opp)}</div>`;
}

/**
 * A side scores by those who fell on the other, so theirs comes first. If one of the player's and
 * three of the rival's have fallen, it reads 3 – 1.
 */
function scoreOf(rounds: readonly RankedRound[]): string {
  const { mine, theirs } = fallenIn(rounds);
  return `${theirs} – ${mine}`;
}

function levelOf({ lvl }: PickRecord): string {
  return t('ranked.results.level', { n: lvl });
}
