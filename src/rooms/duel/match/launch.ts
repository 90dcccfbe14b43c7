// The menus' ways into a match: a Showdown of any mode, and the practice zone. A refusal is one toast and no more.
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, commit, creatureByUid, displayName, leadCreature, S } from '../../../base/save';
import { toast } from '../../../base/ui/overlays';
import { queueGift } from '../../../base/ui/unasked/gifts';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { nurseryUIDs, recallWorker, workerUids } from '../../../game/meta/collection/busy';
import { type BattleMode, isShowdownMode } from '../../../game/rules/modes';
import { cantText, noteCant, unavailable } from '../../../stage/gate/decision';
import { currentTurn } from '../state';
import { startBushShowdown, startHeist, startSantaShowdown } from './event-starts';
import { startPracticeLocal, startShowdownLocal } from './kinds';
import { buildShowdownBots } from './line-ups';
import { sanctuaryBonusOf } from './seats';

const EVENT_STARTS = { heist: startHeist, bushwar: startBushShowdown, santa: startSantaShowdown };
const LOOK_FOR_YARD_MS = 200;
/** The delay gives the match time to cover the menus. */
const RECALL_NOTICE = { ms: 4000, priority: 90, delayMs: 2000, settleMs: 300 };

export function launchShowdown(askedMode: BattleMode): void {
  const mode = isShowdownMode(askedMode) || own(EVENT_STARTS, askedMode) ? askedMode : 'quick';
  // The phone shells call this too, and no compiler checks them.
  if (mode !== askedMode) console.warn('[launchShowdown] unknown mode', askedMode);
  const reason = unavailable(mode);
  if (reason) {
    toast(cantText(reason));
    noteCant(reason, askedMode);
  } else if (isShowdownMode(mode)) {
    const lead = freeLead();
    if (lead) startShowdownLocal(mode, lead, buildShowdownBots(mode, lead));
  } else {
    EVENT_STARTS[mode]();
  }
}

/** `who` is a creature (which need not be in the save), the uid of one, or nothing for the lead. */
export function startPracticeZone(
  who?: CreatureRecord | string,
  { crates = false, preArmSuper = false }: { crates?: boolean; preArmSuper?: boolean } = {},
): void {
  const creature = typeof who === 'string' ? creatureByUid(who) : (who ?? leadCreature());
  if (!creature) {
    toast(t('practice.zone.no-creature'));
    return;
  }
  startPracticeLocal(creature, { crates, preArmSuper, sanc: sanctuaryBonusOf(creature) });
  const withCrates = preArmSuper ? 'crates-super' : 'crates';
  const withDummies = preArmSuper ? 'super' : 'dummies';
  const drill = t(`practice.zone.${crates ? withCrates : withDummies}`);
  whenYardShows(() => toast(drill));
}

/** Not before: a hint over the loading screen is gone by the time it could be followed. */
function whenYardShows(then: () => void): void {
  const isCurrent = currentTurn();
  const looking = setInterval(() => {
    const playing = isCurrent() && MV.match3d?.busy();
    if (playing && !MV.match3d?.heroSig()?.up) return;
    clearInterval(looking);
    if (playing) then();
  }, LOOK_FOR_YARD_MS);
}

/** The lead creature, called back from its work if need be. Null, with the reason told, when it cannot fight. */
function freeLead(): CreatureRecord | null {
  const lead = leadCreature();
  if (!lead || nurseryUIDs(S).has(lead.uid)) {
    toast(t(lead ? 'nursery.toast.inNursery' : 'nursery.toast.noCreature'));
    return null;
  }
  if (!workerUids(S).has(lead.uid)) return lead;
  const isRecalled = commit((save) => ({ ok: recallWorker(save, lead.uid, mvNow()) })).ok;
  if (isRecalled) tellOfRecall(lead);
  else toast(t('nursery.toast.inSanctuary'));
  return isRecalled ? lead : null;
}

/** Back in the menus, where its place at work can be filled again: over the loading screen nobody could read it. */
function tellOfRecall(lead: CreatureRecord): void {
  const { ms, priority, ...timing } = RECALL_NOTICE;
  const text = `${displayName(lead)} · ${t('nursery.toast.recalledFighter')}`;
  queueGift('recalledFighter', priority, () => toast(text, ms), timing);
}
