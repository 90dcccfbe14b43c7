// The tier a page starts with, and the memory of the tier the governor last settled on.
import { localStore } from '../../../base/platform/storage';
import { keys } from '../../../game/core/keys';
import { isRecord } from '../../../game/core/records';
import { drawsInSoftware } from './software-drawing';
import { isTierName, type QualityTier } from './tiers';

const AUTO_TIER_LIFE_MS = 30 * 24 * 60 * 60 * 1000;

/** In "fixed" mode the governor changes the pixel ratio only. */
export type GovernorMode = 'fixed' | 'auto';

export interface TierChoice {
  readonly tier: QualityTier;
  readonly mode: GovernorMode;
  readonly source: 'url' | 'saved' | 'cached-auto' | 'software' | 'auto';
  /** The governor never climbs above the tier that the player chose. */
  readonly ceiling?: QualityTier;
}

/** The player's graphics setting is the starting tier and the ceiling, unless the address names one. */
export function pickPageTier(
  query = new URLSearchParams(location.search),
  playerSetting = 'auto',
): TierChoice {
  const choice = chooseTier(query);
  return !query.has('q') && isTierName(playerSetting)
    ? { ...choice, tier: playerSetting, ceiling: playerSetting }
    : choice;
}

export function rememberAutoTier(tier: QualityTier): void {
  localStore.setJson(keys.autoTier3d, { t: tier, g: screenKey(), at: Date.now() });
}

function chooseTier(query: URLSearchParams): TierChoice {
  const asked = query.get('q');
  if (asked === 'reset') localStore.remove(keys.p3dQuality);
  if (isTierName(asked)) {
    if (query.get('save') === '1') localStore.set(keys.p3dQuality, asked);
    return { tier: asked, mode: 'fixed', source: 'url' };
  }
  if (asked !== 'auto') {
    const saved = localStore.get(keys.p3dQuality);
    if (isTierName(saved)) return { tier: saved, mode: 'fixed', source: 'saved' };
    const remembered = rememberedAutoTier();
    if (remembered) return { tier: remembered, mode: 'auto', source: 'cached-auto' };
  }
  if (drawsInSoftware()) return { tier: 'low', mode: 'auto', source: 'software' };
  return { tier: 'high', mode: 'auto', source: 'auto' };
}

function rememberedAutoTier(): QualityTier | undefined {
  const record: unknown = localStore.getJson(keys.autoTier3d);
  if (!isRecord(record) || record.g !== screenKey() || !isTierName(record.t)) return undefined;
  return typeof record.at === 'number' && Date.now() - record.at < AUTO_TIER_LIFE_MS ? record.t : undefined;
}

function screenKey(): string {
  const ratio = (window.devicePixelRatio || 1).toFixed(2);
  return `${Math.round(window.innerWidth)}x${Math.round(window.innerHeight)}@${ratio}`;
}
