// The commands behind `data-act`. Buttons, the notification centre and the lobby's cards all come through `action`.
// A command whose part of the game is absent does nothing.
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import type { AttackKind } from '../../needs/collection';
import { notifSupported, scheduleNotifs } from '../../save/reminders';
import { save } from '../../save/store';
import { sfxPlay } from '../feel/feedback';
import { showOnlineFrame } from './lobby';
import { go, render } from './render';
import { skipBreedCooldown, speedUpNursery } from './skips';
import { hasView, screenState, specialsOn } from './state';

/** The argument is the element's `data-uid`: a creature, or a currency for "walletshop". */
export const COMMANDS = {
  // The arrow looks the function up in `MV` at each press, not when this table is built, so a part
  // that registers later is still found.
  quick: () => MV.launchShowdown?.('quick'),
  online: showOnlineFrame,
  battleroad: () => MV.openBattleRoad?.(),
  daily: () => MV.claimDaily?.(),
  dailychest: () => MV.openDailyChest?.(),
  train: (uid) => MV.trainCreature?.(uid),
  evolve: (uid) => MV.evolveCreature?.(uid),
  sell: (uid) => MV.sellCreature?.(uid),
  detailmore: toggleDetailMore,
  nickname: (uid) => MV.openNicknameSheet?.(uid),
  selectlead: (uid) => MV.selectLeadFromProfile?.(uid),
  pickfighter: () => MV.openFighterPicker?.(),
  profile: () => MV.openProfile?.(),
  crystalcave: () => MV.enterCrystalCave?.(),
  enterevent: () => MV.openEventHall?.(),
  seasonpass: () => MV.openPassScreen?.('season'),
  battlepass: () => MV.openPassScreen?.('battlepass'),
  collectegg: collectEgg,
  speedup: speedUpNursery,
  skipcd: skipBreedCooldown,
  notifon: notifAsk,
  breedpick: () => MV.openBreedPicker?.(),
  missingcreatures: () => MV.openMissingCreatures?.(),
  // The view is checked first, so `go` is never asked for a shop that is not there.
  walletshop: (currency) => hasView('shop') && go('shop', { currency }),
  practice: (uid) => MV.startPracticeZone?.(uid),
  atkprevbasic: (uid) => MV.cd2AtkPreview?.(uid, 'basic'),
  atkprevsuper: (uid) => MV.cd2AtkPreview?.(uid, 'super'),
  atkprevspecial: (uid) => MV.cd2AtkPreview?.(uid, 'special'),
  // The demo is the fallback for a preview that returns something falsy, which includes a preview
  // function that is absent.
  previewmain: (uid) => MV.cd2AtkPreview?.(uid, 'basic') || MV.cd2HandleAutoDemo?.(),
  // `specialsOn` is asked at each press, so the command follows the setting of the moment.
  previewspecial: (uid) => specialsOn() && MV.previewSpecialAttack?.(uid),
  previewsuper: (uid) => MV.previewSuperAttack?.(uid),
  watchsuper: (uid) => watchAttack(uid, 'super'),
  watchspecial: (uid) => specialsOn() && watchAttack(uid, 'special'),
  showcase: (uid) => MV.openCreatureShowcase?.(uid),
  opensancmap: () => hasView('sanctuarymap') && go('sanctuarymap'),
  opennursery: openNurseryFromSanctuary,
  sanccollect: () => MV.sancLobbyCollect?.(),
  sancmanage: () => MV.sancOpenManage?.(),
  sancrank: () => MV.sancOpenRankModal?.(),
} satisfies Record<string, (argument: string) => unknown>;

/**
 * `satisfies` checks the table without widening it, so this stays a union of the exact names and
 * grows with each new entry.
 */
export type CommandName = keyof typeof COMMANDS;

/** A name that is no command does nothing. */
export function action(name: string, argument = ''): void {
  // `own` limits the lookup to the table's own entries: a name such as "toString", which every
  // object inherits, is not taken for a command. Commands without a parameter ignore the argument.
  own(COMMANDS, name)?.(argument);
}

export async function notifAsk(): Promise<NotificationPermission | 'unsupported'> {
  // Comes first because `Notification` may not exist in such a browser, and naming it would then
  // throw.
  if (!notifSupported()) return 'unsupported';
  const answer = await Notification.requestPermission();
  // Runs whatever the answer was, a refusal included, and so does the redraw.
  scheduleNotifs();
  render();
  return answer;
}

function toggleDetailMore(): void {
  // The flag lives in the shared screen state, so it outlasts the redraw that makes it visible.
  screenState.cd2More = !screenState.cd2More;
  render();
}

function collectEgg(): void {
  MV.collectNurseryEgg?.();
  // Saved after the egg is collected, so that the save holds the result, and before the redraw.
  // Both steps run even if the nursery's function is absent.
  save();
  render();
}

function watchAttack(uid: string, kind: AttackKind): void {
  // Plays the ability directly when the preview is absent or reports nothing truthy; the `atkprev`
  // commands have no such second try.
  if (!MV.cd2AtkPreview?.(uid, kind)) MV.cd2PlayAbility?.(uid, kind);
}

function openNurseryFromSanctuary(): void {
  sfxPlay('ui_tap');
  MV.openNursery?.('sanctuary');
}
