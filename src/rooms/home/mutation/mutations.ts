// The ten mutations as the menus show them, and how long their event still runs.
import { hoursAndMinutes, inUnits } from '../../../game/core/durations';
import { keysOf } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import { MINUTE_MS } from '../../../game/core/time-units';
import { turnEndsAt, turnsBeginAt } from '../../../game/meta/world/events';

/** In the order of the grid. */
export const MUT_TINT = {
  tiny: '#37bdf8',
  giant: '#ff9f4a',
  fireball: '#ff5d1a',
  clone: '#9b6dff',
  ghost: '#bfe8ff',
  bouncy: '#3ddc84',
  hyper: '#ffd84d',
  shield: '#46a6ef',
  gravity: '#8a7dff',
  magnet: '#ff5d6c',
} as const;

export const MUTATIONS = keysOf(MUT_TINT).map((id) => ({
  id,
  get name() {
    return t(`modes.mutation.name.${id}`);
  },
  get desc() {
    return t(`modes.mutation.desc.${id}`);
  },
}));

export type Mutation = (typeof MUTATIONS)[number];

/** Until 18 August 2026 this was the event of every day; since then events take turns of two days. */
export function mutEventTimeLeft(now: number): { limited: boolean; text: string } {
  const limited = now < turnsBeginAt();
  const end = limited ? turnsBeginAt() : turnEndsAt(now);
  const minutes = Math.max(1, Math.ceil((end - now) / MINUTE_MS));
  const [day, hour] = [Math.floor(minutes / 1440), Math.floor((minutes % 1440) / 60)];
  return { limited, text: day ? inUnits({ day, hour }) : hoursAndMinutes(minutes) };
}
