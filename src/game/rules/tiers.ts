// Creature tiers: a milestone every 250 trophies up to Gold, then one more Rainbow for every 1000.
import { clamp, finiteOr } from '../core/numbers';
import { own } from '../core/own';
import { register } from '../core/registry';
import { t } from '../core/texts';

const STEP = 250;
export const RAINBOW_AT = 1000;

const METALS = ['rookie', 'bronze', 'silver', 'gold'] as const;
const GOLD = METALS.length - 1;

type CreatureTierId = (typeof METALS)[number] | 'rainbow';

export interface CreatureTierInfo {
  id: CreatureTierId;
  label: string;
  icon: CreatureTierId;
  /** The rainbow count; 0 below Rainbow. */
  rainbows: number;
  rainbow: boolean;
  /** Worth the big celebration. */
  huge: boolean;
}

/** A creature as another player's profile lists it; nothing in it is trusted. */
interface ListedCreature {
  sp?: unknown;
  stage?: unknown;
  prism?: unknown;
  lvl?: unknown;
  tro?: unknown;
}

export function milestone(trophies: unknown): number {
  const held = wholeCount(trophies);
  return held < RAINBOW_AT ? Math.floor(held / STEP) : GOLD + Math.floor(held / RAINBOW_AT);
}

/** The first trophy count of a milestone. */
function startOf(reached: number): number {
  return reached <= GOLD ? STEP * reached : RAINBOW_AT * (reached - GOLD);
}

export function infoOf(milestoneNumber: number): CreatureTierInfo {
  const reached = wholeCount(milestoneNumber);
  const rainbow = reached > GOLD;
  const id = rainbow ? 'rainbow' : METALS[reached];
  return {
    id,
    label: t(`tier.label.${id}`),
    icon: id,
    rainbows: Math.max(0, reached - GOLD),
    rainbow,
    huge: reached >= GOLD,
  };
}

export function info(trophies: unknown): CreatureTierInfo {
  return infoOf(milestone(trophies));
}

function progress(trophies: unknown): { next: CreatureTierInfo; need: number; pct: number } {
  const reached = milestone(trophies);
  const need = startOf(reached + 1);
  const share = (wholeCount(trophies) - startOf(reached)) / (need - startOf(reached));
  return { next: infoOf(reached + 1), need, pct: clamp(Math.round(share * 100), 0, 100) };
}

/** The milestone to display: a badge does not jump ahead of its celebration. */
export function shownMilestone(
  save: { tierSeen?: Record<string, number> } | null | undefined,
  creatureUid: string,
  trophies: unknown,
): number {
  const reached = milestone(trophies);
  return Math.min(reached, finiteOr(own(save?.tierSeen ?? {}, creatureUid), reached));
}

/** The trophies of a fielded creature, when its owner's list says so without doubt. */
export function fieldedTro(
  creatureList: readonly (ListedCreature | null)[] | null | undefined,
  creature: ListedCreature | null | undefined,
): number | null {
  if (!creatureList || !creature?.sp) return null;
  const sameForm = creatureList.filter(
    (listed) =>
      listed?.sp === creature.sp &&
      wholeCount(listed?.stage) === wholeCount(creature.stage) &&
      Boolean(listed?.prism) === Boolean(creature.prism),
  );
  const sameLevel = sameForm.filter((listed) => wholeCount(listed?.lvl) === wholeCount(creature.lvl));
  const candidates = sameLevel.length === 0 && sameForm.length === 1 ? sameForm : sameLevel;
  const trophies = candidates[0]?.tro;
  if (typeof trophies !== 'number') return null;
  return candidates.every((listed) => listed?.tro === trophies) ? trophies : null;
}

export const creatureTiers = {
  STEP,
  RAINBOW_AT,
  milestone,
  startOf,
  infoOf,
  info,
  progress,
  shownMilestone,
  fieldedTro,
};

declare module '../core/registry' {
  interface Modules {
    creatureTiers: typeof creatureTiers;
  }
}
register('creatureTiers', creatureTiers);

function wholeCount(value: unknown): number {
  return Math.max(0, Math.floor(finiteOr(value, 0)));
}
