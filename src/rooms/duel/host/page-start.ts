// What the match page is told at a start besides the match itself, and what it may tell the app back.
import { sfx } from '../../../base/audio/sfx';
import { urlSwitch } from '../../../base/platform/address';
import { localStore } from '../../../base/platform/storage';
import { S, save } from '../../../base/save';
import { a11y } from '../../../base/ui/settings/accessibility';
import { vol } from '../../../base/ui/settings/volume';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { attempt, messageOf } from '../../../game/core/report';
import { currentLanguage } from '../../../game/core/texts';
import type { MatchPage, RemoteOptions } from '../../../game/wire/match-page';
import type { HostSettings, MatchHints, SlotCosmetics } from '../../../game/wire/match-request';
import type { HintsSeen, MatchResult } from '../../../game/wire/match-result';
import { config } from '../../../stage/gate/config';
import { note } from '../../../stage/gate/log';
import { botCosmetics, myCos, withSantaCostume } from '../cosmetics';
import type { OwnFighter } from '../types';
import { type FrameRun, host, type Match3dSetup } from './state';

interface PageStart {
  hold?: boolean;
  resume?: string;
  /** For a match that is simulated elsewhere, with what each seat wears. */
  remote?: RemoteOptions;
  cos?: Record<string, SlotCosmetics>;
}

const SHARD_COACH_MATCHES = 25;

/**
 * The settings that the page may change, by the key it sends. `onSetting` ignores a key that has
 * no setter here. Values arrive untyped, so each setter converts its own or passes it on.
 */
const SETTERS = {
  colorblind: (value) => a11y.setColorblind(Boolean(value)),
  textSize: (value) => a11y.setTextSize(String(value)),
  dblTapDash: (value) => a11y.setDblTapDash(Boolean(value)),
  haptics(value) {
    S.haptics = Boolean(value);
    save();
  },
  volume: (value) => vol.set('sfx', value),
  music: (value) => vol.set('music', value),
} satisfies Record<string, (value: unknown) => void>;

/**
 * Builds the request from the app's state and starts the match on the page. The caller gets the
 * running promise at once, and with `hold` the match waits for the page's `go`.
 */
export function startPage(
  page: MatchPage,
  { kind, players, opts, trophies, musicTrack }: Match3dSetup,
  { hold = false, resume, remote, cos }: PageStart = {},
): FrameRun {
  // The fields after the spread replace any of the same name from `requestFromLive`. Cosmetics
  // given by the caller win; otherwise they are worked out from the players, and a failure there
  // costs the looks, not the match.
  const req = {
    ...page.requestFromLive({
      ...plainCopy({ kind, players, opts, trophies, musicTrack }),
      cos: cos ?? attempt('match3d.cosmetics', () => withSantaCostume(hostCos(players), opts.santaIdx)),
      hints: hostHints(),
    }),
    quietCache: offered('coachedMatch'),
    lang: currentLanguage(),
    settings: hostSettings(),
    resume,
  };
  const { frameBudgetMs, frameBudgetSec } = config();
  // `r3dguard=0` in the address gives `false` here, which turns the frame budget off. Anything
  // else passes the configured limits.
  const guard = urlSwitch('r3dguard') !== '0' && { budgetMs: frameBudgetMs, overSec: frameBudgetSec };
  const matchP = page.startMatch(req, {
    guard,
    hold,
    remote,
    quickIntro: Boolean(opts.introShown || opts.tut3d),
    // These callbacks are called by the page, so an error in the app's handling is caught here and
    // can't break into the match.
    onSetting: (key, value) => attempt('match3d.setting', () => own(SETTERS, key)?.(value)),
    onTutStep: (step) => attempt('match3d.tutStep', () => MV.MVOnb?.tutStep(step)),
    onDecided,
  });
  const run = { page, req, matchP, guard, hold, ended: false };
  const markEnded = () => {
    run.ended = true;
  };
  // A rejection also counts as an end. Handling it here doesn't swallow it for others: whoever
  // waits on `run.matchP` still gets the error.
  matchP.then(markEnded, markEnded);
  return run;
}

/**
 * A hint is offered while its flag is on and the save doesn't have it as seen. The shard coach
 * also stops with experience: at 24 matches played it is still offered, at 25 no longer.
 */
export function hostHints(): MatchHints {
  return {
    typeAdv: funFlags.on('typeAdv') && !S.hintTypeAdv,
    shardCoach: funFlags.on('shardCoach') && !S.hintShards && S.matchesPlayed < SHARD_COACH_MATCHES,
    shardsSeen: Math.trunc(S.hintShardsSeen ?? 0),
  };
}

export function applyHints(seen: HintsSeen | undefined): void {
  if (!seen) return;
  if (seen.typeAdv) {
    S.hintTypeAdv = 1;
    localStore.set(keys.typeAdvHint, '1');
  }
  // Compared with undefined, because 0 is a count that the page may report.
  if (seen.shardsSeen !== undefined) S.hintShardsSeen = Math.trunc(seen.shardsSeen);
  if (seen.shardCoachDone) S.hintShards = 1;
  save();
}

/** By slot; a slot that wears nothing has no entry. */
export function hostCos(players: readonly OwnFighter[]): Record<string, SlotCosmetics> {
  const worn = players.map((player, slot) => (slot === 0 ? (myCos(player) ?? {}) : botCosmetics(player)));
  // Entries are numbered before the filter, so slots keep their numbers: if slot 1 wears nothing,
  // the keys are 0 and 2.
  return Object.fromEntries([...worn.entries()].filter(([, record]) => Object.values(record).some(Boolean)));
}

/** Nothing of the page's own may be kept: it would keep the removed frame in memory. */
export function safeCopy(result: MatchResult): MatchResult {
  // The plain copy throws on a cycle or a bigint, and `copyWithoutRepeats` copes with both.
  try {
    return plainCopy(result);
  } catch (error) {
    note('match3d', `result needed the safe copy: ${messageOf(error).slice(0, 80)}`);
    return attempt('match3d.copy', () => copyWithoutRepeats(result)) ?? result;
  }
}

function onDecided(result: MatchResult): void {
  const { match } = host;
  // A decision that arrives after the match was cleared away has nobody to go to and is dropped.
  if (!match) return;
  match.decided = safeCopy(result);
  match.onDecided?.(match.decided);
}

function hostSettings(): HostSettings {
  const { colorblind, textSize, dblTapDash } = a11y;
  // Music and haptics count as on unless the save says `false`, so a save without these fields has
  // both on.
  return {
    colorblind,
    textSize,
    dblTapDash,
    sfxVol: sfx.getVolume(),
    musicVol: vol.get('music'),
    musicOn: S.musicOn !== false,
    haptics: S.haptics !== false,
    controlOffsets: plainCopy(S.controlOffsets),
  };
}

/** Functions drop out. */
export function plainCopy<Value>(value: Value): Value {
  // The value must have a JSON form: undefined or a bare function makes this throw, as does a
  // cycle. Members that are undefined vanish, and dates become text.
  return JSON.parse(JSON.stringify(value));
}

function copyWithoutRepeats<Value>(value: Value): Value {
  const met = new WeakSet<object>();
  const text = JSON.stringify(value, (_, member: unknown) => {
    if (typeof member === 'bigint') return Number(member);
    if (typeof member !== 'object' || member === null) return member;
    // An object is kept only where it is met first, even when there is no cycle: `{ a: x, b: x }`
    // becomes `{ a: x }`. In an array the repeat turns into null, so the other positions stay as
    // they were.
    if (met.has(member)) return undefined;
    met.add(member);
    return member;
  });
  return JSON.parse(text);
}
