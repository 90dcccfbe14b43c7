// For builds whose 3D files come in packs: are this device's and this creature's installed? If not, they are fetched.
import { leadCreature } from '../../../base/save';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { attempt, report } from '../../../game/core/report';
import { TIER_ORDER } from '../../kit3d/quality/tiers';
import { config, DEVICE_CLASSES } from '../config';
import { tierForDevice } from '../decision';
import { benchTier, currentDevice, type DeviceInfo, deviceClass } from '../device';
import { locked } from '../faults';
import { PACK_CAPS, PACK_FOR_TIER, type PackTier, packName } from '../pack-names';
import { primeDevice } from '../preference';
import { announce } from '../store';

export interface PackCheck {
  ok: boolean;
  why: string;
  /** The name of this device's pack. */
  tier: string;
  /** Settles when what the check has started is done. */
  pending: Promise<unknown> | null;
}

/**
 * Within this time the same wish is not queued again, so hosts may run the check as often as they
 * like.
 */
const ASK_AGAIN_AFTER_MS = 5 * 60_000;

/**
 * Time of the last accepted wish, keyed by pack tier and species, for example `high|voltfox`, or
 * `|voltfox` when only the creature is wanted.
 */
const askedAt = new Map<string, number>();
/**
 * The tail of the download queue. Each new wish is chained onto it, and failures are caught in the
 * chain, so one failed download does not block those behind it.
 */
let downloads: Promise<unknown> = Promise.resolve();
/**
 * Filled once through `??=`: repeated checks share one reading of the device and one `mv3d-device`
 * event.
 */
let deviceRead: Promise<unknown> | undefined;

export function checkCreaturePacks(species = ''): PackCheck {
  return attempt('packs.creature.check', () => check(species)) ?? refusal('error');
}

/** Keeps the installed creature packs within their budget, sparing this species' and the lead creature's. */
function trimCreatures(species = ''): Promise<unknown> | null {
  const packs = MV.packs?.creature;
  if (!packs) return null;
  // The set merges the two when the asked species is also the lead creature, and the filter below
  // drops an empty name.
  const spared = new Set([species, attempt('packs.creature.lead', leadCreature)?.sp ?? '']);
  const names = [...spared].filter(Boolean).map(packs.packName);
  return packs.evictLru(PACK_CAPS.budgetBytes, names).catch(() => null);
}

/**
 * The order decides which reason the caller sees: switches first, then the device, then the packs.
 * Fitness cannot be judged before the device is known, so that case answers with a promise to wait
 * for and ask again.
 */
function check(species: string): PackCheck {
  if (!funFlags.on('creaturePacks3d')) return refusal('creature-packs-off');
  if (!config().enabled) return refusal('remote-off');
  const device = currentDevice();
  if (!device) {
    deviceRead ??= primeDevice().then(() => announce('mv3d-device'));
    return { ...refusal('device-pending'), pending: deviceRead };
  }
  const unfit = whyUnfit(device);
  if (unfit || !MV.packs) return refusal(unfit ?? 'no-packs');

  const tier = PACK_FOR_TIER[tierForDevice(deviceClass(device.model), benchTier())];
  const { installed } = MV.packs.status();
  // Either tier's pack is enough to open. With only the low pack installed on a device meant for
  // high, the check passes while `tier` still names the high one.
  const hasTier = [packName('low'), packName('high')].some((name) => Object.hasOwn(installed, name));
  // Without a species there is no creature to miss, so only the device's pack counts.
  const state = species ? MV.packs.creature.state(species) : 'have';
  if (hasTier && state === 'have') return { ok: true, why: '', tier: packName(tier), pending: null };
  const ofCreature = state === 'need' ? 'creature-pack-not-installed' : 'creature-pack-unknown';
  const why = hasTier ? ofCreature : 'tier-pack-not-installed';
  // A tier is passed on only when neither pack is there; otherwise the wish is for the creature
  // alone.
  return { ok: false, why, tier: packName(tier), pending: prefetch(hasTier ? '' : tier, species) };
}

function whyUnfit({ platform, model }: DeviceInfo): string | undefined {
  const { platforms, minClass, minBench } = config();
  const [cls, bench] = [deviceClass(model), benchTier()];
  // An unknown class counts as too old, but this is only held against iOS devices.
  const isTooOld = !cls || DEVICE_CLASSES.indexOf(cls) < DEVICE_CLASSES.indexOf(minClass);
  if (!platforms.includes(platform)) return 'platform';
  if (platform === 'ios' && isTooOld) return 'device-class';
  if (locked()) return 'fault-lock';
  // A device without a benchmark result is not refused for it.
  return bench && TIER_ORDER.indexOf(bench) < TIER_ORDER.indexOf(minBench) ? 'bench-low' : undefined;
}

/** One download at a time; a repeated wish joins the queue as it is. */
function prefetch(tier: PackTier | '', sp: string): Promise<unknown> | null {
  // Leaves before the time is noted, so a wish made offline can be queued as soon as the
  // connection is back.
  if (isOffline()) return null;
  const key = `${tier}|${sp}`;
  // Minus infinity lets a first wish through. A repeat after four minutes gets the current tail of
  // the queue, one after five minutes is queued anew.
  if (Date.now() - (askedAt.get(key) ?? Number.NEGATIVE_INFINITY) < ASK_AGAIN_AFTER_MS) return downloads;
  askedAt.set(key, Date.now());
  // The catch stands before the last step, so `mv3d-pack` is also sent after a failed download;
  // listeners must check again instead of taking it for success.
  downloads = downloads
    .then(() => download(tier, sp))
    .catch((error) => report('packs.creature.prefetch', error))
    .then(() => window.dispatchEvent(new CustomEvent('mv3d-pack', { detail: { tier, sp } })));
  return downloads;
}

async function download(tier: PackTier | '', sp: string): Promise<void> {
  const { packs } = MV;
  if (!packs) return;
  await packs.init();
  // Without a fresh index, `ensure` works from the kept one or fails by itself.
  await packs.index().catch(() => null);
  if (tier) await packs.ensure(packName(tier));
  if (!sp) return;
  await packs.creature.prefetch([sp], { stop: isOffline, user: true });
  // Trimming comes after the fetch and names the species, or the pack just fetched could be the
  // one evicted.
  await trimCreatures(sp);
}

function isOffline(): boolean {
  return navigator.onLine === false;
}

function refusal(why: string): PackCheck {
  return { ok: false, why, tier: '', pending: null };
}
