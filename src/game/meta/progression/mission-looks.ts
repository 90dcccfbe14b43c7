// How a mission looks, by what it counts: a file of assets/icons/missions, its glow, and the landscape of its card.
import type { MissionStat } from './mission-pools';

/**
 * Shared by the sanctuary stats except `sancClear`, which has a colour of its own.
 */
const SANCTUARY_GREEN = '#6ee7b7';

/**
 * Keyed by stat and not by mission id, so goals that count the same thing look the same: `play2`,
 * `wk_play30` and `ach_battles500` all take the entry of `battles`. The Record type demands an
 * entry for every stat, even for one like `sancClear` that no pool asks for.
 */
export const MISSION_LOOKS: Record<MissionStat, { icon: string; colour: string; scene: string }> = {
  battles: { icon: 'ic_combat', colour: '#ff6b5c', scene: 'red' },
  wins: { icon: 'ic_trophy', colour: '#ffce4d', scene: 'gold' },
  top3: { icon: 'ic_milestone', colour: '#ffa94d', scene: 'gold' },
  kos: { icon: 'ic_ko', colour: '#ff4d6d', scene: 'red' },
  trophies: { icon: 'ic_crown', colour: '#ffe08a', scene: 'gold' },
  trained: { icon: 'ic_train', colour: '#4d9fff', scene: 'blue' },
  explores: { icon: 'ic_explore', colour: '#4ddb8a', scene: 'green' },
  dailyClaimed: { icon: 'ic_claim', colour: '#b98aff', scene: 'teal' },
  sancCollect: { icon: 'ic_claim', colour: SANCTUARY_GREEN, scene: 'teal' },
  sancAssign: { icon: 'ic_assign', colour: SANCTUARY_GREEN, scene: 'teal' },
  sancUpgrade: { icon: 'ic_sanctuary', colour: SANCTUARY_GREEN, scene: 'teal' },
  sancLand: { icon: 'ic_land', colour: SANCTUARY_GREEN, scene: 'green' },
  sancPlace: { icon: 'ic_sanctuary', colour: SANCTUARY_GREEN, scene: 'teal' },
  sancDnaEarned: { icon: 'ic_dna', colour: SANCTUARY_GREEN, scene: 'blue' },
  sancClear: { icon: 'ic_milestone', colour: '#bfdbff', scene: 'blue' },
  legendaryOwned: { icon: 'ic_special', colour: '#ba8aff', scene: 'purple' },
};
