// The trophy road: every stop stands over a path that is paved as far as the player's trophies reach.
import './road.css';
import { dexHint, dexNo, dexSeenCount, S } from '../../../base/save';
import { eggHTML, rarityEggHTML } from '../../../base/ui/art/eggs';
import { fmtCurrency } from '../../../base/ui/format';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import {
  currencyIconHTML,
  newHeadersOn,
  RARITY_LABEL,
  rankCrestHTML,
  screenHeader,
  speciesThumbHTML,
  trophyIconHTML,
} from '../../../base/ui/markup';
import { go, type Screen, type Views } from '../../../base/ui/navigation';
import { classes, closestTo } from '../../../base/ui/page';
import { clamp01 } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { fmtInt, t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import {
  claimableStops,
  levelGemsShown,
  ROAD_RARITY_ACCENT,
  roadStops,
  type TrophyRoadStop,
  trophyRoadReward,
} from '../../../game/meta/road-stops';
import { type Rarity, SPECIES, type SpeciesId } from '../../../game/rules/creatures';
import { amountIconHTML, gainText } from '../claims/effects';
import { centreStop, sparklesHTML, trackHTML } from './frame';
import { claimRoadStop } from './road-claims';

/**
 * What a stop's card shows. The hint is a second line under the label, and the rarity gives the
 * card its ribbon and its colour; without one the card takes the colour of its rank.
 */
interface Prize {
  art: Content;
  label: string;
  hint?: string;
  rarity?: Rarity;
}

/**
 * Read once when the module loads. The index that stopHTML receives points into this same list,
 * which is how pavedAfter finds a stop's neighbour.
 */
const STOPS = roadStops();
const ART_PX = 60;

export const roadScreen: Screen<Views['road']> = {
  enter({ arg, root, lifetime }) {
    // Searching from the end gives the furthest stop reached, provided that the list runs upwards
    // in trophies.
    const lastReached = STOPS.findLast(({ min }) => min <= S.trophies);
    // The view opens at the stop named in the argument, else at the first one that can be claimed,
    // else at the last one reached, else at 0.
    lifetime.nextFrame(() =>
      centreStop(root, arg?.stop ?? (claimableStops(S).at(0) ?? lastReached)?.key ?? 0, lifetime),
    );
  },

  render: () => html`${sparklesHTML('sky')}
    ${screenHeader({
      title: newHeadersOn() ? titleHTML() : t('road.screen.title'),
      sub: !newHeadersOn() && t('road.screen.sub'),
      counter: html`${trophyIconHTML(16)}${fmtInt(S.trophies)}`,
      older: { isPlain: true },
    })}
    ${trackHTML('fills road-track', t('road.screen.sub'), STOPS.map(stopHTML))}
    ${rankBarHTML()}`,

  back: ({ arg }) => go(arg?.from ?? 'home'),
};

/** With its line under it: beside it, a phone has no room. */
function titleHTML(): Markup {
  return html`<span class="road-title">${t('road.screen.title')}<small>${t('road.screen.sub')}</small></span>`;
}

function stopHTML(stop: TrophyRoadStop, index: number): Markup {
  const { key, min, rank } = stop;
  // The record of claims may be absent from a save, which counts as nothing claimed.
  const isClaimed = Boolean(own(S.roadClaimed ?? {}, key));
  // A claim outranks the trophies: a stop at 300 that was claimed stays claimed when the player
  // drops to 280. Unclaimed, it would be locked at 280 and ready at exactly 300.
  const state = isClaimed ? 'claimed' : S.trophies >= min ? 'ready' : 'locked';
  const { art, label, hint, rarity } = prizeOf(stop, isClaimed);
  // Zero for a claimed stop, which hides the pill with the extra gems.
  const gems = isClaimed ? 0 : levelGemsShown(S, stop);
  const collect = (event: Event) => {
    // The button that holds the focus goes away once the stop is claimed, so the focus moves to
    // the track first. Without preventScroll the browser could scroll the track to show it.
    closestTo(event, '.track')?.focus({ preventScroll: true });
    claimRoadStop(key, closestTo(event, '.road-card'));
  };
  return html`<li class="road-stop ${state}" data-stop=${key} style="--rar:${rarity ? ROAD_RARITY_ACCENT[rarity] : rank?.colour};--v:${pavedAfter(index)}">
    <div class="road-card">
      ${rarity && html`<span class="rare">${RARITY_LABEL[rarity]}</span>`}
      ${state !== 'ready' && html`<span class="road-mark">${isClaimed ? icon('check', 22, t('results.seq.claimed')) : icon('lock', 18)}</span>`}
      <span class="road-art">${art}</span>
      <b class="title">${label}</b>${hint && html`<small>${hint}</small>`}
      ${gems > 0 && html`<span class="pill">${gainText(gems)}${currencyIconHTML('gems', 14)}</span>`}
      ${state === 'ready' && html`<button type="button" class="btn small yes" aria-label=${`${t('nursery.hatch.collect')}: ${label}`} @click=${collect}>${t('nursery.hatch.collect')}</button>`}
    </div>
    <span class="road-post" title=${rank ? rankLabel(rank.name) : ''}>${rank ? rankCrestHTML(rank, 34) : icon('creatures', 28)}</span>
    <span class="pill">${trophyIconHTML(14)}${fmtCurrency(min)}</span>
  </li>`;
}

/** How much of the way from this stop to the next is behind the player. */
function pavedAfter(index: number): number {
  // With stops at 100 and 200, 150 trophies give (150 - 100) / (200 - 100) = 0.5, and the clamp
  // keeps 80 at 0 and 250 at 1.
  const [{ min }, next] = [STOPS[index], STOPS.at(index + 1)];
  // The last stop has no next one, and two stops at the same count would divide by zero. Both
  // cases are all or nothing: 1 once the stop is reached, 0 before.
  return next && next.min > min ? clamp01((S.trophies - min) / (next.min - min)) : Number(S.trophies >= min);
}

/**
 * A creature belongs to the stop itself and is looked for first. Otherwise the reward comes from
 * the stop's rank: a grand prize, a currency, or an egg as what remains.
 */
function prizeOf(stop: TrophyRoadStop, isClaimed: boolean): Prize {
  if (stop.creatureSp) return creaturePrize(stop.creatureSp, isClaimed);
  const prize = trophyRoadReward(stop.rankIdx);
  if (prize.kind === 'grand')
    return { art: icon('crown', ART_PX), label: t('results.seq.grand-prize'), rarity: 'legend' };
  if (prize.kind === 'currency') {
    return { art: amountIconHTML(prize.currency, ART_PX), label: gainText(prize.r[prize.currency] ?? 0) };
  }
  // An egg whose species has been drawn already is shown as that species' egg. Until then there is
  // just its rarity to go by, so the card shows the general egg of that rarity.
  const sp = own(S.roadEggSp ?? {}, stop.key);
  const art = sp ? eggHTML(sp, 0, ART_PX) : rarityEggHTML(prize.rarity, ART_PX);
  return { art, label: t('events.wheel.egg'), rarity: prize.rarity };
}

/** A species that the player has never seen is a shadow. */
function creaturePrize(sp: SpeciesId, isClaimed: boolean): Prize {
  // A claimed creature counts as known even where the seen count is still zero, so its card does
  // not fall back to a shadow.
  const isKnown = isClaimed || dexSeenCount(sp) > 0;
  const art = html`<span class=${classes('road-creature', !isKnown && 'unseen')}>${speciesThumbHTML(sp, ART_PX)}</span>`;
  const { name, rarity } = SPECIES[sp];
  // An unknown species gives its number and a hint in place of its name. Its rarity is shown
  // either way.
  return isKnown ? { art, label: name, rarity } : { art, label: dexNo(sp), hint: dexHint(sp), rarity };
}

function rankBarHTML(): Markup {
  const rank = rankOf(S.trophies);
  // The highest rank has no next one. The footer then leaves out the second crest and words its
  // status without a goal.
  const { next } = rank;
  const trophies = fmtInt(S.trophies);
  // The number is what is still missing: with the next rank at 300 and 250 trophies, it tells of
  // 50.
  const status = next
    ? t('road.rank.statusNext', { trophies, n: fmtInt(next.min - S.trophies), rank: rankLabel(next.name) })
    : t('road.rank.statusTop', { trophies });
  return html`<footer class="road-rank panel">
    ${rankCrestHTML(rank, 40)}
    <div class="grow">
      <p><b class="title">${rankLabel(rank.name)}</b><small>${status}</small></p>
      <span class="bar"><i style="--v:${rank.progress}"></i></span>
    </div>
    ${next && rankCrestHTML(next, 40)}
  </footer>`;
}
