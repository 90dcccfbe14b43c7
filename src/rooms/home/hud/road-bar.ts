// The trophy road in the lobby's top row, and the progress bar under the trainer's name.
import { S } from '../../../base/save';
import { mvHaptic } from '../../../base/ui/feel';
import { fmtCurrency } from '../../../base/ui/format';
import { trophyIconHTML } from '../../../base/ui/markup';
import { roadHasPrizes, shownRoadAt, stopArtHTML } from '../../../base/ui/markup/road-art';
import { byId } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import { funFlags } from '../../../game/core/flags';
import { clamp01 } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { claimableStops, type TrophyRoadStop, trophyRoadReward } from '../../../game/meta/road-stops';
import { oneRoadOn, trainerXpNeeded } from '../../../game/rules/economy';

const ART_SIZE = 34;

export function progress(): { trophies: number; pct: number; next: TrophyRoadStop | null } {
  const { pct, next } = shownRoadAt(S.trophies);
  return { trophies: S.trophies, pct, next };
}

export function claimable(): TrophyRoadStop[] {
  return funFlags.on('roadResults') ? claimableStops(S) : [];
}

/** Without a road screen to open, the bar only tells how far it is to the next stop. */
export function paintBattleRoad(): void {
  const slot = byId('lobBattleRoad');
  if (!slot) return;
  const { trophies, pct, next } = progress();
  const waiting = MV.openBattleRoad ? claimable() : [];
  const key = `${next?.key ?? 'done'}|${trophies}|f${waiting.length}|${Boolean(MV.openBattleRoad)}`;
  if (slot.dataset.key === key) return;
  slot.dataset.key = key;

  const toClaim = waiting.at(0);
  const count = fmtCurrency(trophies);
  const detail = toClaim ? t('lobby.road.claimable') : detailOf(next, trophies);
  const label = esc(t('lobby.road.aria', { trophies: count, detail }));
  const [tag, role] = MV.openBattleRoad ? ['button', 'type="button"'] : ['div', 'role="img"'];
  slot.innerHTML = `<${tag} ${role} class="lob-road${toClaim ? ' claim' : ''}" aria-label="${label}">
    <span class="lob-road-count">${trophyIconHTML(14)}${count}</span>
    <span class="lob-road-title">${t('lobby.road.title')}</span>
    <span class="bar thin"><i style="width:${percent(pct)}"></i></span>
    <span class="lob-road-reward" title="${esc(toClaim ? t('lobby.road.ready') : rewardText(next))}">
      ${stopArtHTML(toClaim ?? next, ART_SIZE)}${toClaim ? '<span class="badge">!</span>' : ''}
    </span>
  </${tag}>`;
  slot.querySelector('button')?.addEventListener('click', () => {
    mvHaptic('light');
    attempt('lobby.road', () => MV.openBattleRoad?.(toClaim?.key, { fromHud: true }));
  });
}

export function paintXpBar(card: HTMLElement): void {
  const info = card.querySelector('.tinfo');
  if (!info?.querySelector('.lob-xpbar'))
    info?.insertAdjacentHTML('beforeend', '<div class="lob-xpbar"><i></i></div>');
  const share = oneRoadOn() ? rankOf(S.trophies).prog : clamp01(S.xp / trainerXpNeeded(S.lvl));
  card.querySelector<HTMLElement>('.lob-xpbar > i')?.style.setProperty('width', percent(share));
}

function percent(share: number): string {
  return `${(share * 100).toFixed(1)}%`;
}

function detailOf(next: TrophyRoadStop | null, trophies: number): string {
  return next
    ? t('lobby.road.detail', { reward: rewardText(next), n: next.min - trophies })
    : rewardText(null);
}

function rewardText(stop: TrophyRoadStop | null): string {
  if (!stop) return t('lobby.road.complete');
  if (stop.creatureSp) return t('lobby.road.next-creature');
  if (!roadHasPrizes()) return t('lobby.road.next-rank', { rank: rankLabel(stop.rank.name) });
  const reward = trophyRoadReward(stop.rankIdx);
  if (reward.kind === 'grand') return t('lobby.road.next-grand');
  return reward.kind === 'egg'
    ? t('lobby.road.next-egg', { rarity: t(`lobby.road.rarity.${reward.rarity}`) })
    : t('lobby.road.next-item', { item: t(`lobby.road.item.${reward.currency}`) });
}
