// What two devices must agree on to share a match: the version of the protocol, and what each build can play.
import { finiteOr } from '../../core/numbers';
import { own } from '../../core/own';
import { isRecord } from '../../core/records';

export const PROTO_VERSION = 3;

/** A peer has a capability when it announces at least this level. */
export const CAPS = {
  crateAttacks: 1,
  bushPads: 1,
  mapEdges: 1,
  partyHeist: 1,
  partyPersist: 1,
  emotes: 1,
  spectateAny: 1,
  introHold: 1,
  partySanta: 2,
  cheers: 1,
  delayWatch: 1,
  duelArena: 2,
  mapPack: 1,
  mapFeatures: 1,
  snapChanges: 1,
} as const;

export type Capability = keyof typeof CAPS;
export type Capabilities = Readonly<Record<string, unknown>>;

/** The first version did not say which it was. */
export function versionOf({ v }: { v?: unknown }): number {
  return finiteOr(v, 1);
}

export function capsOf({ caps }: { caps?: unknown }): Capabilities {
  return isRecord(caps) ? caps : {};
}

export function hasCap(caps: Capabilities | null | undefined, name: string): boolean {
  return finiteOr(own(caps ?? {}, name), 0) >= (own(CAPS, name) ?? 1);
}
