// What a stop of the trophy road looks like, wherever one is shown.
import { esc } from '../../../game/core/escape';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import {
  _brAllStops,
  BR_RARITY_ACCENT,
  type RoadPosition,
  roadAt,
  type TrophyRoadStop,
  trophyRoadReward,
} from '../../../game/meta/road-stops';
import { SPECIES } from '../../../game/rules/creatures';
import { icon } from '../icons';
import { speciesThumbHTML } from './creature-art';
import { currencyIconHTML, rankIconBG } from './icon-images';

declare module '../../../game/core/registry' {
  interface Modules {
    eggSVG(sp: string, progress: number, pixels: number, idKey: string): string;
  }
}

const MYSTERY_EGG = { sp: '__mystery__', progress: 0.85, size: 0.9 };

const RARITY_CHIPS = {
  common: 'background:#3a4664;color:#cdd9f5',
  rare: 'background:linear-gradient(90deg,#2563eb,#38bdf8);color:#fff',
  epic: 'background:linear-gradient(90deg,#7c3aed,#c084fc);color:#fff',
  legend: 'background:linear-gradient(90deg,#f59e0b,#fde047);color:#3a2400',
};

let eggsDrawn = 0;

/** While its prizes cannot be claimed the road promises none: it leads from rank to rank. */
export function roadHasPrizes(): boolean {
  return MV.claimTrophyRoad !== undefined;
}

export function shownRoadAt(trophies: number): RoadPosition {
  const stops = _brAllStops().filter(({ rank }) => rank || roadHasPrizes());
  return roadAt(trophies, stops);
}

/** Without a stop the road is complete, which the crown stands for. */
export function stopArtHTML(stop: TrophyRoadStop | null, size: number): string {
  if (!stop) return icon('crown', size);
  if (stop.creatureSp) {
    const name = esc(SPECIES[stop.creatureSp].name || t('lobby.road.creature'));
    return `<span class="road-creature" role="img" aria-label="${name}">${speciesThumbHTML(stop.creatureSp, size)}</span>`;
  }
  if (!roadHasPrizes()) return rankIconBG(stop.rank, size);
  const reward = trophyRoadReward(stop.rankIdx);
  if (reward.kind === 'grand') return icon('crown', size);
  if (reward.kind === 'currency') return currencyIconHTML(reward.currency, size);
  eggsDrawn += 1;
  const eggSize = Math.round(size * MYSTERY_EGG.size);
  const egg = MV.eggSVG?.(MYSTERY_EGG.sp, MYSTERY_EGG.progress, eggSize, `roadEgg${eggsDrawn}`);
  const glow = `filter:drop-shadow(0 0 .3rem ${BR_RARITY_ACCENT[reward.rarity]})`;
  return `<span class="road-egg" style="${glow}">${egg ?? icon('egg', eggSize)}</span>`;
}

export function _brRarityChipHTML(rarity: string): string {
  const colours = own(RARITY_CHIPS, rarity) ?? RARITY_CHIPS.common;
  return `<span class="chip" style="${colours}">${esc(rarity.toUpperCase())}</span>`;
}
