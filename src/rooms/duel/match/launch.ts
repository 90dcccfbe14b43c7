// The menus' ways into a match: a Showdown of any mode, and the practice zone. A refusal is one toast and no more.
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, commit, creatureByUid, leadCreature, S } from '../../../base/save';
import { toast } from '../../../base/ui/overlays';
import { own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { nurseryUIDs, recallWorker, workerUids } from '../../../game/meta/collection/busy';
import { SHOWDOWN_DUEL_MODES } from '../../../game/meta/showdown-roster';
import { cantText, noteCant, unavailable } from '../../../stage/gate/decision';
import { currentTurn } from '../state';
import { startBushShowdown, startHeist, startSantaShowdown } from './event-starts';
import { startPracticeLocal, startShowdownLocal } from './kinds';
import { buildShowdownBots } from './line-ups';
import { sanctuaryBonusOf } from './seats';

const EVENT_STARTS = { heist: startHeist, bushwar: startBushShowdown, santa: startSantaShowdown };
const LOOK_FOR_YARD_MS = 200;

export function launchShowdown(askedMode: string): void {
  const startEvent = own(EVENT_STARTS, askedMode);
  const mode = startEvent || SHOWDOWN_DUEL_MODES.includes(askedMode) ? askedMode : 'quick';
  if (mode !== askedMode) console.warn('[launchShowdown] unknown mode', askedMode);
  const reason = unavailable(mode);
  if (reason) {
    toast(cantText(reason));
    noteCant(reason, askedMode);
  } else if (startEvent) {
    startEvent();
  } else {
    const lead = freeLead();
    if (lead) startShowdownLocal(mode, lead, buildShowdownBots(mode, lead));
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
  toast(t(isRecalled ? 'nursery.toast.recalledFighter' : 'nursery.toast.inSanctuary'));
  return isRecalled ? lead : null;
}
