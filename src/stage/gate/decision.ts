// Whether a match may be played on this device, on which tier, and what the player is told when it may not.
import { funFlags } from '../../game/core/flags';
import { own } from '../../game/core/own';
import { attempt } from '../../game/core/report';
import { t } from '../../game/core/texts';
import type { LiveKind } from '../../game/wire/match-request';
import { type QualityTier, TIER_ORDER } from '../kit3d/quality/tiers';
import { config, DEVICE_CLASSES, type DeviceClass, modeEnabled, modeSwitchedOff } from './config';
import { benchTier, currentDevice, type DeviceInfo, deviceClass, WEB_DEVICE } from './device';
import { demoted, locked } from './faults';
import { note, stat } from './log';
import { isMode3d, NET_KINDS } from './modes';
import { PACK_FOR_TIER, packName } from './pack-names';
import { isInRollout, isTester, wants3d } from './preference';
import { delivery } from './store';

/**
 * Decides whether a match runs in 3D, and puts the answer into words and counters. `decide` asks
 * `refuseMode`, then `refuseDevice`, and the first refusal wins; only when both are silent does
 * `admit` choose a tier and a pack. The outcome is one record either way, with `use3d` telling the
 * two apart and `reason` as the key for texts, retries and counters. `unavailable` answers the
 * menu's shorter question from the flag and the configuration, without looking at the device.
 */
export interface Render3dDecision {
  use3d: boolean;
  reason: string;
  tier: QualityTier | null;
  pack: string | null;
  /** The other tier's pack stands in. */
  altPack?: true;
  demoted?: true;
  retry?: true;
  /** The class or the measured tier that refused. */
  cls?: DeviceClass | null;
  bench?: QualityTier;
  /** It would run once `pack` is installed. */
  wanted?: true;
}

/**
 * Everything is optional. A missing `hasBundle` does not refuse, only an explicit false does, and
 * a missing `device` or `benchTier` is looked up by `deviceFacts`.
 */
export interface DecisionContext {
  device?: DeviceInfo;
  /** A developer's launch: skips the rules of delivery, rollout and device. */
  force?: boolean;
  hasBundle?: boolean;
  online?: boolean;
  net3d?: boolean;
  /** The one try on the low tier after a refusal. */
  retryLow?: boolean;
  uid?: string;
  benchTier?: QualityTier;
  /** Given only where 3D comes in packs. */
  packReady?: ((name: string) => boolean) | null;
}

/**
 * Reasons that `canRetry` treats as final, except that `mode-off` gets a closer look there when
 * the mode is known.
 */
export const NO2D_HARD: ReadonlySet<string> = new Set([
  'no-bundle',
  'flag-off',
  'mode-unsupported',
  'unmapped',
  'online',
  'remote-off',
  'mode-off',
]);

const REFUSAL_TEXTS = {
  'remote-off': 'duel.r3d.off',
  'flag-off': 'duel.r3d.off',
  'mode-off': 'duel.r3d.modeoff',
  'mode-unsupported': 'duel.r3d.modeoff',
  unmapped: 'duel.r3d.modeoff',
  online: 'duel.r3d.modeoff',
  'device-class': 'duel.r3d.device',
  'webgl-init': 'duel.r3d.webgl',
  offline: 'net.connect.offline',
} as const;
const TIER_OF_CLASS = { A: 'high', B: 'medium', C: 'low' } as const;
const COUNTER_NAME_LENGTH = 20;

/**
 * The order matters to the caller, who sees only the first reason that applies. When `attempt`
 * comes back with nothing, the answer is a refusal with the reason `error`, so there is a decision
 * in that case too.
 */
export function decide(mode: LiveKind, context: DecisionContext = {}): Render3dDecision {
  const decision = attempt(
    'r3d.decide',
    () => refuseMode(mode, context) ?? refuseDevice(context) ?? admit(mode, context),
  );
  return decision ?? refusal('error');
}

/**
 * A measured tier outranks the class: class A with a bench of `medium` gives `medium`. With
 * neither known, the class counts as C and the tier is `low`.
 */
export function tierForDevice(cls: DeviceClass | null, bench: QualityTier | null): QualityTier {
  return bench ?? TIER_OF_CLASS[cls ?? 'C'];
}

/**
 * `extra` is spread last so that it can replace the null tier and pack, as `admit` does for a
 * missing pack.
 */
export function refusal(reason: string, extra: Partial<Render3dDecision> = {}): Render3dDecision {
  return { use3d: false, reason, tier: null, pack: null, ...extra };
}

/** What a menu can know before a launch: the reasons that no second try would mend. */
export function unavailable(mode?: LiveKind, { online = false } = {}): string | null {
  if (!funFlags.on('render3d')) return 'flag-off';
  if (!config().enabled) return 'remote-off';
  if (!mode) return null;
  // The elder rule comes later: a mode that is no 3D mode, or an online one outside `NET_KINDS`,
  // never reaches the configuration.
  if (!isMode3d(mode) || (online && !NET_KINDS.includes(mode))) return 'mode-unsupported';
  return modeSwitchedOff(config(), mode) ? 'mode-off' : null;
}

export function canRetry(reason: string, mode: LiveKind | null): boolean {
  // This has to agree with the `retryLow` branch of `refuseMode`. With modes of `{ quick: true }`,
  // `ranked` is refused as `mode-off` but may be retried, since nobody set it to false; with `{
  // quick: false }`, `solo` follows its elder and may not.
  return mode && reason === 'mode-off' ? !modeSwitchedOff(config(), mode) : !NO2D_HARD.has(reason);
}

export function cantText(reason: string): string {
  return t(own(REFUSAL_TEXTS, reason) ?? 'duel.r3d.cant');
}

export function describe(decision: Render3dDecision | null, mode?: LiveKind | null): string {
  if (!decision) return 'no decision yet';
  const { use3d, reason, tier } = decision;
  const prefix = mode ? `${mode}: ` : '';
  if (use3d) return `${prefix}3D (${reason}${tier ? `, ${tier}` : ''})`;
  const why =
    reason === 'unmapped' ? 'this launch is not a 3D mode (the seam cannot name it)' : cantText(reason);
  return `${prefix}no 3D (${reason}) - ${why}`;
}

export function noteRefusal(reason: string): void {
  // Nothing is counted for an empty reason, for a missing bundle, or while `delivery()` has no
  // value.
  if (reason && reason !== 'no-bundle' && delivery()) stat(counterName('fb_', reason));
}

export function noteCant(reason: string, where?: string | null): void {
  stat(counterName('cant_', reason));
  note(`match:${where || '?'}`, `cannot play in 3D: ${reason}`);
}

/**
 * A forced launch skips the bundle check and all that comes from the configuration, but the flag,
 * the mode, the online rule and the fault lock still hold for it. `retryLow` lifts the lock, and
 * lets an unnamed mode through as long as it is not switched off.
 */
function refuseMode(mode: LiveKind, context: DecisionContext): Render3dDecision | undefined {
  const { force, retryLow, hasBundle, online, net3d } = context;
  if (hasBundle === false && !force) return refusal('no-bundle');
  if (!funFlags.on('render3d')) return refusal('flag-off');
  if (!isMode3d(mode)) return refusal('mode-unsupported');
  if (online && !(net3d && NET_KINDS.includes(mode))) return refusal('online');
  if (locked(mode) && !retryLow) return refusal('fault-lock');
  if (force) return undefined;
  const cfg = config();
  if (!cfg.enabled) return refusal('remote-off');
  const isOn = modeEnabled(cfg, mode) || (retryLow && !modeSwitchedOff(cfg, mode));
  return isOn ? undefined : refusal('mode-off');
}

/**
 * The low-tier retry passes without any check here. A forced launch skips class, rollout and
 * preference, yet still meets the bench limit at the end.
 */
function refuseDevice(context: DecisionContext): Render3dDecision | undefined {
  if (context.retryLow) return undefined;
  const cfg = config();
  const { platform, cls, bench } = deviceFacts(context);
  if (!context.force) {
    const isTooOld = !cls || DEVICE_CLASSES.indexOf(cls) < DEVICE_CLASSES.indexOf(cfg.minClass);
    // Only iOS is held to the class, because `deviceClass` returns null for other models. With a
    // minimum of B, a C device is refused, and so is an iOS model without a class.
    if (platform === 'ios' && isTooOld) return refusal('device-class', { cls });
    // Being a tester replaces the rollout share only; the player's own preference is still asked
    // next.
    if (!isTester(context.uid, cfg) && !isInRollout(cfg)) return refusal('not-in-rollout');
    if (!wants3d()) return refusal('pref-classic');
  }
  // An unmeasured device passes, since a null bench is not compared.
  const isTooSlow = bench && TIER_ORDER.indexOf(bench) < TIER_ORDER.indexOf(cfg.minBench);
  return isTooSlow ? refusal('bench-low', { bench }) : undefined;
}

function admit(mode: LiveKind, context: DecisionContext): Render3dDecision {
  const { force, retryLow, packReady } = context;
  const { cls, bench } = deviceFacts(context);
  const isLow = retryLow || demoted(mode);
  const tier = isLow ? 'low' : tierForDevice(cls, bench);
  const pack = packName(PACK_FOR_TIER[tier]);
  const usualReason = retryLow ? 'retry' : 'ok';
  const decision: Render3dDecision = { use3d: true, reason: force ? 'forced' : usualReason, tier, pack };
  if (isLow) decision.demoted = true;
  if (retryLow) decision.retry = true;
  if (!packReady || packReady(pack)) return decision;
  // The tier stays as chosen even when the other pack stands in; only `pack` and `altPack` show
  // the difference.
  const otherPack = packName(PACK_FOR_TIER[tier] === 'low' ? 'high' : 'low');
  if (packReady(otherPack)) return { ...decision, pack: otherPack, altPack: true };
  // Tier and pack are filled in although this is a refusal, so the caller knows what to install.
  return refusal('pack-missing', { tier, pack, wanted: true });
}

function deviceFacts(context: DecisionContext) {
  const { platform, model } = context.device ?? currentDevice() ?? WEB_DEVICE;
  return { platform, cls: deviceClass(model), bench: context.benchTier ?? benchTier() };
}

function counterName(prefix: string, reason: string): string {
  // `device-class` after `cant_` becomes `cant_deviceclass`. A reason without letters or digits
  // becomes `x`, and the cut to 20 characters includes the prefix, so long reasons with the same
  // beginning share a counter.
  return (prefix + (reason.toLowerCase().replace(/[^a-z\d]/g, '') || 'x')).slice(0, COUNTER_NAME_LENGTH);
}
