// Which downloadable pack holds the 3D files of a quality tier. Only builds delivered by "pack" have any.
import { MV } from '../../game/core/registry';
import { config } from './config';

export type PackTier = 'low' | 'high';

export const PACK_FOR_TIER = { low: 'low', medium: 'high', high: 'high' } as const;
export const PACK_CAPS = { rosterMax: 6, budgetBytes: 96 * 1024 * 1024, pauseMs: 4000 } as const;

/** Of the configured family when that is known, else of the newest that is. */
export function packName(tier: PackTier): string {
  const configured = `${config().packEpoch}-${tier}`;
  const known = [...(MV.packs?.names() ?? []), ...Object.keys(MV.packs?.status().installed ?? {})];
  if (known.includes(configured)) return configured;
  const epochOf = (name: string) => Number.parseInt(name.slice('3d'.length), 10);
  const ofTier = known.filter((name) => new RegExp(`^3d\\d{1,3}-${tier}$`).test(name));
  return ofTier.sort((one, other) => epochOf(other) - epochOf(one))[0] ?? configured;
}

export function packEpoch(): string {
  return packName('high').slice(0, -'-high'.length);
}
