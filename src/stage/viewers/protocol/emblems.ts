// The eight emblems, as host and viewer name them.
export const EMBLEM_TIERS = [
  'rookie',
  'bronze',
  'silver',
  'gold',
  'crystal',
  'diamond',
  'master',
  'legend',
] as const;

export type EmblemTier = (typeof EMBLEM_TIERS)[number];

const BY_LADDER_TIER: Readonly<Record<string, EmblemTier>> = {
  unranked: 'rookie',
  platinum: 'crystal',
  grandmaster: 'legend',
};

export function emblemTierOr(id: unknown, fallback: EmblemTier): EmblemTier {
  return EMBLEM_TIERS.find((tier) => tier === id) ?? fallback;
}

/** The emblem of a ladder tier such as "Platinum". */
export function tierOf(tierName = ''): EmblemTier {
  const name = tierName.toLowerCase();
  return emblemTierOr(BY_LADDER_TIER[name] ?? name, 'rookie');
}
