// The rewards hub: the daily reward, missions, the trophy road and the pass, each showing what it holds.
import { assetUrl } from '../../../base/platform/assets';
import { mvNow, trustedTime } from '../../../base/platform/clock';
import { askSeasonTwo } from '../../../base/platform/season-two';
import { S } from '../../../base/save';
import { dailyEntryIconHTML } from '../../../base/ui/art/daily-entry';
import { rarityEggHTML } from '../../../base/ui/art/eggs';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { go } from '../../../base/ui/navigation';
import type { Layer } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { finishedGoalCount } from '../../../game/meta/progression/collect-all';
import { dailyCycleDayPreview } from '../../../game/meta/progression/daily-login';
import { DAILY_CYCLE_LEN, dailyEntry } from '../../../game/meta/progression/daily-rewards';
import { shownStreak } from '../../../game/meta/progression/login-streak';
import { isReady, type MissionProgress, missionsOf } from '../../../game/meta/progression/missions';
import { roadAt, type TrophyRoadStop, trophyRoadReward } from '../../../game/meta/road-stops';
import { CURRENCIES } from '../../../game/meta/save-record';
import { countBadgeHTML } from '../bell/count';
import { passCrest } from '../hud/progress-chips';
import { canReach, type HomeCounts, homeCounts, roadStopsToClaim } from '../rail/counts';
import { collectables, collectEverything } from './collect-all';
import { type HubTile, leaveHubFor, tilesHTML } from './tile';

const ART = 56;
/**
 * Used where several currencies can share one tile, hence smaller than a single picture.
 */
const STACKED_ART = 44;

/**
 * Without claimHub only the daily and missions tiles appear, in their plain form. With it the same
 * two tiles are enriched and joined by the road, the pass and the button that collects everything.
 * Entries the player cannot reach become false in the list.
 */
export function rewardTilesHTML(layer: Layer): Content {
  const counts = homeCounts();
  const [daily, missions] = [plainDailyTile(counts), plainMissionsTile(counts)];
  if (!funFlags.on('claimHub')) {
    return tilesHTML([canReach('daily') && daily, canReach('missions') && missions], layer);
  }
  const tiles = [
    canReach('daily') && withTodaysPrize(daily),
    canReach('missions') && withMissionPrizes(missions),
    roadTile(),
    canReach('pass') && passTile(counts),
  ];
  return [tilesHTML(tiles, layer), collectAllHTML(layer)];
}

/**
 * A waiting reward comes before the streak in the line below the title, and with neither the line
 * is left out.
 */
function plainDailyTile({ daily }: HomeCounts): HubTile {
  const streak = shownStreak(S, trustedTime);
  const resting = streak > 0 ? t('home.hub.day', { n: streak }) : undefined;
  return {
    item: 'daily',
    art: iconImageHTML('home/daily', ART),
    title: t('home.hub.daily'),
    sub: daily ? t('home.hub.claim') : resting,
    isReady: daily > 0,
    open: () => MV.progression.openDailyLogin(),
  };
}

function plainMissionsTile({ missions }: HomeCounts): HubTile {
  return {
    item: 'missions',
    art: iconImageHTML('home/missions', ART),
    title: t('home.hub.missions'),
    sub: missions ? t('home.hub.ready', { n: missions }) : undefined,
    isReady: missions > 0,
    open: () => go('missions'),
  };
}

/**
 * Builds on the plain tile and replaces its picture with the prize of the day that is previewed.
 * The bar shows the part of the cycle already done, so day 0 is empty.
 */
function withTodaysPrize(tile: HubTile): HubTile {
  const day = dailyCycleDayPreview(S, trustedTime);
  return {
    ...tile,
    art: dailyEntryIconHTML(dailyEntry(day), ART),
    sub: tile.isReady
      ? t('home.hub.day-ready', { n: day })
      : t('home.hub.streak', { n: shownStreak(S, trustedTime) }),
    progress: S.daily.cycleDay / DAILY_CYCLE_LEN,
    count: 1,
  };
}

/**
 * Has three outcomes, tested in this order: something is ready to collect, everything is done, or
 * the closest mission shows its progress.
 */
function withMissionPrizes(tile: HubTile): HubTile {
  const share = ({ progress, goal }: MissionProgress) => progress / goal;
  const today = missionsOf(S, 'daily', mvNow());
  // Filtering makes a new array, so sorting leaves the day's list as it was. With missions at 3/10
  // and 1/2, the second comes first, as 0.5 is more than 0.3.
  const [closest] = today
    .filter((mission) => !isReady(mission))
    .sort((one, other) => share(other) - share(one));
  // Ready missions are pictured together; failing that, the closest one alone. With none left,
  // closest is undefined and matches nothing.
  const pictured = today.some(isReady)
    ? today.filter(isReady)
    : today.filter((mission) => mission === closest);
  // Going through the currencies, not the missions, shows each kind once even if several missions
  // pay it, and in a fixed order.
  const paid = CURRENCIES.filter((kind) => pictured.some(({ reward }) => reward[kind]));
  const art = paid.length ? paid.map((kind) => icon(kind, STACKED_ART)) : tile.art;
  const count = finishedGoalCount(S, mvNow());
  if (count)
    return { ...tile, art, sub: t('home.hub.ready', { n: count }), isReady: true, progress: 1, count };
  if (!closest) return { ...tile, sub: t('home.hub.all-done') };
  return { ...tile, art, sub: `${closest.progress}/${closest.goal}`, progress: share(closest) };
}

/**
 * Stops waiting to be claimed come before everything else, even at the end of the road, so the
 * tile reads as complete only once they are collected.
 */
function roadTile(): HubTile {
  const stops = roadStopsToClaim();
  const { next, toGo } = roadAt(S.trophies);
  const tile = {
    item: 'road',
    art: roadArtHTML(stops.at(0)),
    title: t('home.hub.road'),
    open: () => go('road'),
  };
  const count = stops.length;
  if (count) return { ...tile, sub: t('home.hub.to-collect', { n: count }), isReady: true, count };
  if (!next) return { ...tile, sub: t('home.hub.complete') };
  // Progress is measured from zero trophies and not from the last stop: 300 trophies towards a
  // stop at 400 fill three quarters.
  return { ...tile, sub: t('home.hub.to-go', { n: fmtInt(toGo) }), progress: S.trophies / next.min };
}

/**
 * Pictures the first stop to claim: a chest if it brings a creature, otherwise its egg or
 * currency. With no stop waiting, or another kind of prize, the ranked picture stands in.
 */
function roadArtHTML(stop?: TrophyRoadStop): Markup {
  if (stop?.creatureSp) {
    return html`<img class="ico" src=${assetUrl('assets/terrain/pickup/chest.webp')} alt="" style="--i:${ART}">`;
  }
  const prize = stop && trophyRoadReward(stop.rankIdx);
  if (prize?.kind === 'egg') return rarityEggHTML(prize.rarity, ART);
  return prize?.kind === 'currency' ? icon(prize.currency, 52) : iconImageHTML('mode/ranked', ART);
}

/**
 * A waiting reward takes the line that otherwise shows the season's experience.
 */
function passTile({ pass }: HomeCounts): HubTile {
  return {
    item: 'pass',
    art: iconImageHTML(passCrest(), ART),
    title: t(askSeasonTwo('isLive') ? 'home.hub.season-s2' : 'home.hub.season'),
    sub: pass ? t('home.hub.reward-ready') : t('home.hub.xp', { n: fmtInt(S.seasonXp) }),
    isReady: pass > 0,
    count: 1,
    open: () => go('pass'),
  };
}

/**
 * The button is missing altogether when there is nothing to collect. A tap goes through
 * leaveHubFor, which gets both the claim and this layer.
 */
function collectAllHTML(layer: Layer): Content {
  const total = collectables();
  if (!total) return null;
  return html`<button type="button" class="btn yes wide" data-item="collectall" autofocus
      @click=${() => leaveHubFor(collectEverything, layer)}>${t('home.hub.collect-all')}${countBadgeHTML(total)}</button>`;
}
