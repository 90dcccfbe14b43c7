// The members of `MV.duelUtil` that the lobby does without. They join it when the match code is loaded.
import { localStore } from '../../../base/platform/storage';
import { feelHapticsOn } from '../../../base/ui/feel';
import { fmtCurrency } from '../../../base/ui/format';
import { specialsOn } from '../../../base/ui/navigation';
import { HEISTMAP } from '../../../game/arenas';
import { esc } from '../../../game/core/escape';
import { type FlagName, funFlags } from '../../../game/core/flags';
import { isRecord } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt, report } from '../../../game/core/report';
import { STAGE_KEY } from '../../../game/rules/creatures';
import * as names from './names';
import * as pictures from './pictures';
import * as texts from './texts';
import * as timing from './timing';

/**
 * Must stand above `laterHelpers`, which reads it while being built; `readMap` and `writeMap` are
 * hoisted and may stand below.
 */
const flagOn = (name: FlagName) => funFlags.on(name);

/**
 * Each export of the four modules becomes a member under its own name, so renaming one there
 * renames it here. On a clash the later spread wins.
 */
export const laterHelpers = {
  ...names,
  ...pictures,
  ...texts,
  ...timing,
  ...{ STAGE_KEY, esc, fmtN: fmtCurrency, isHeistAk: HEISTMAP.isKind, specialsOn, feelHapticsOn },
  ...{ flagOn, readMap, writeMap },
  // This and the switches below are functions, so the flag is read at each call and not once on
  // loading.
  hubOn: () => flagOn('friendsHub'),
  safetyOn: () => flagOn('socialSafety'),
  playTimeOn: () => flagOn('playTime'),
  finaleOn: () => flagOn('roadResults'),
  // Gives 0 while no `inviteWatch` is registered.
  pendingInviteCount: () => attempt('invites.count', () => MV.inviteWatch?.pending) ?? 0,
  cloudSaveDocId: () => 'save_main',
};

export type LaterHelpers = typeof laterHelpers;

/**
 * A missing entry or one that is no record gives a new empty map, so callers can read keys from
 * the result without a check.
 */
function readMap(key: string): Record<string, unknown> {
  const stored = localStore.getJson(key);
  return isRecord(stored) ? stored : {};
}

/**
 * A failed write is reported with its key but not thrown, and the caller gets no sign of it.
 */
function writeMap(key: string, map: object): void {
  if (!localStore.setJson(key, map)) report('storage.writeMap', key);
}
