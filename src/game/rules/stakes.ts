// The three Showdown modes as stake tiers of one entry in the mode menu.
import { register } from '../core/registry';
import { t } from '../core/texts';

const TIERS = [
  { mode: 'quick', key: 'standard', mult: 1 },
  { mode: 'ranked', key: 'trophy', mult: 1.25 },
  { mode: 'elite', key: 'elite', mult: 1.5 },
] as const;

type StakeTier = (typeof TIERS)[number];

/** The mode of the folded entry. */
export const SHOWDOWN = '__showdown';

interface ModeEntry {
  mode: string;
  icon?: unknown;
  color?: string;
}

interface FoldedShowdown<Entry extends ModeEntry> {
  mode: typeof SHOWDOWN;
  stakes: true;
  tiers: Entry[];
  icon: Entry['icon'];
  color: Entry['color'];
  readonly name: string;
}

export function tierOf(mode: string | undefined): StakeTier | null {
  return TIERS.find((tier) => tier.mode === mode) ?? null;
}

export function isTier(mode: string | undefined): boolean {
  return tierOf(mode) !== null;
}

export function stakeLabelKey(mode: string): `modes.stakes.${StakeTier['key']}` | '' {
  const tier = tierOf(mode);
  return tier ? `modes.stakes.${tier.key}` : '';
}

/** Folds two or more stake tiers of a mode list into one entry, at the place of the first. */
export function collapse<Slot extends ModeEntry | null | undefined>(
  list: readonly Slot[],
): readonly (Slot | FoldedShowdown<NonNullable<Slot>>)[] {
  const tiers = list.filter((entry): entry is NonNullable<Slot> => isTier(entry?.mode));
  if (tiers.length < 2) return list;
  const [first] = tiers;
  const folded: FoldedShowdown<NonNullable<Slot>> = {
    mode: SHOWDOWN,
    stakes: true,
    tiers,
    icon: first.icon,
    color: first.color,
    get name() {
      return t('modes.stakes.name');
    },
  };
  const position = list.indexOf(first);
  return [
    ...list.slice(0, position),
    folded,
    ...list.slice(position).filter((entry) => !isTier(entry?.mode)),
  ];
}

const modeStakes = { TIERS, SHOWDOWN, tierOf, isTier, collapse, stakeLabelKey };

declare module '../core/registry' {
  interface Modules {
    modeStakes: typeof modeStakes;
  }
}
register('modeStakes', modeStakes);
