// Hooks that put the game into a state worth a screenshot. Each does nothing while its part of the game is absent.

import { MAX_STAGE, S } from '../../../base/save';
import type { NotifCenterItem } from '../../../base/ui/frame';
import { icon } from '../../../base/ui/icons';
import { byId, findAll } from '../../../base/ui/page';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { EVOLVE_LVL } from '../../../game/rules/creatures';

const SAMPLE_NOTICES: NotifCenterItem[] = [
  {
    type: 'daily',
    icon: icon('gift', 18),
    title: 'Daily Reward Ready',
    meta: 'Claim your day 17 reward',
    actionLabel: 'Claim',
    act: 'daily',
  },
  {
    type: 'mission',
    icon: icon('check', 18),
    title: '3 Missions Complete',
    meta: 'Tap to collect rewards',
    actionLabel: 'Go',
    go: 'missions',
  },
  {
    type: 'sanctuary',
    icon: icon('hammer', 18),
    title: 'Sanctuary Storage Full',
    meta: 'Collect before it overflows',
    actionLabel: 'Go',
    go: 'sanctuary',
  },
];
const SAMPLE_RP_CHANGE = 20;

export const SCENES = {
  mvDebugOpenNotifPanel(): void {
    MV.inviteWatch?.registerLocalSource(() => ({ count: SAMPLE_NOTICES.length, items: SAMPLE_NOTICES }));
    MV.inviteWatch?.recount();
    MV.inviteWatch?.toggle();
  },
  mvDebugShowRankedResults: showRankedResults,
  mvDebugCompleteMission(): void {
    const active = S.activeMissions?.[0];
    const mission = MV.MISSION_POOL?.find(({ id }) => id === active?.id);
    if (active && mission) active.base = (S.lifeStats?.[mission.stat] ?? 0) - mission.goal;
  },
  mvDebugResetDaily(): void {
    S.daily.last = 0;
  },
  mvDebugPickBreed: (index: number) => findAll('[data-bpick]')[index]?.click(),
  mvDebugTapHatch(taps = 18): void {
    for (let tap = 0; tap < taps; tap++)
      byId('_hew')?.dispatchEvent(new PointerEvent('pointerup', { bubbles: true }));
  },
  mvDebugMakeEvolvable(): void {
    const [first] = S.creatures;
    if (first) first.lvl = Math.max(first.lvl, EVOLVE_LVL[Math.min(first.stage + 1, MAX_STAGE)]);
    S.dna = 9999;
  },
  mvDebugOpenFacility(type: string): void {
    const map = MV.sanctuaryMap?.();
    if (map) map.selectedFac = S.sancMap?.facilities?.find((facility) => facility.type === type);
  },
  mvDebugCollectChest(): void {
    const walk = MV.explore?.state();
    const chest = walk?.chests.find(({ taken }) => !taken);
    if (!walk || !chest) return;
    Object.assign(walk.me, { x: chest.x, y: chest.y });
    MV.explore?.collect(chest);
  },
};

/** `kind` places the player just below a new tier ("tier"), below a step ("up") or above one ("down"). */
function showRankedResults(won: boolean, kind = ''): void {
  if (!MV.ranked) return;
  const [fifth, sixth] = MV.ranked
    .ladder()
    .slice(4, 6)
    .map(({ minRp }) => minRp);
  const oldRp = own({ tier: fifth - 6, up: sixth - 6, down: sixth + 5 }, kind) ?? sixth + 22;
  const rankUpReward = won ? own({ tier: { coins: 200, gems: 15 }, up: { coins: 200 } }, kind) : undefined;
  MV.RankedMenuView?.showResults({
    won,
    oldRp,
    newRp: Math.max(0, oldRp + (won ? SAMPLE_RP_CHANGE : -SAMPLE_RP_CHANGE)),
    rankUpReward,
    rounds: (won ? [true, false, true] : [false, false]).map((roundWon) => ({ won: roundWon })),
    opponent: { name: 'Rival', rp: oldRp },
    mapId: 'frostspire',
  });
}
