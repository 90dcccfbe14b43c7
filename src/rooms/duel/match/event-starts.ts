// Starts a match of an event mode against a new line-up, and joins its end to its award.

import { urlSwitch } from '../../../base/platform/address';
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, leadCreature, S } from '../../../base/save';
import { toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import type { MatchEnds } from '../../../game/meta/matches/accounts';
import type { BushWarSummary, HeistSummary, MutationSummary } from '../../../game/meta/result-state';
import { santaIsOpen } from '../../../game/meta/seasons/season-two';
import type { WildCreature } from '../../../game/meta/world/field';
import { wildSkill, wildStage } from '../../../game/meta/world/taming';
import type { SantaResult, WaysOut } from '../needs';
import { showBackdropAhead } from '../results/backdrop';
import { duel } from '../state';
import type { OwnFighter } from '../types';
import { fighterName } from '../util';
import { type EventKind, payAndShowEvent } from './event-awards';
import { guardStart } from './failures';
import { leaveResults, playAgain } from './hand-off';
import {
  type KindOptions,
  startBushWarLocal,
  startHeistLocal,
  startMutationLocal,
  startTameLocal,
} from './kinds';
import { botDifficulty, bushWarRoster, heistRoster, mutationRoster, santaRoster } from './line-ups';
import { oweMatch } from './rewards';
import { startSantaLocal } from './santa';
import { OWN_NAME, sanctuaryBonusOf } from './seats';

/**
 * Lower bound for a length asked through the `heisttime` switch: `heisttime=2` is raised to 5, and
 * so is `heisttime=0`.
 */
const SHORTEST_HEIST_SECONDS = 5;

/**
 * Hands itself over as the restart, so another round runs this whole path again: the lead is
 * looked up afresh, the roster is asked for again and the switch is read again.
 */
export function startHeist(): void {
  withLead((lead) => {
    const { allies, rivals } = heistRoster(lead);
    // The uid comes from the lead that started the match, so the award names the creature that
    // fought even if another one leads by the end.
    const endOf = (summary: HeistSummary) => ({ kind: 'heist' as const, uid: lead.uid, ...summary });
    const options = { ...paying('heist', endOf, startHeist), duration: askedHeistSeconds() };
    startHeistLocal(fighterOf(lead), allies, rivals, options);
  });
}

export function startBushShowdown(): void {
  withLead((lead) => {
    const { allies, rivals } = bushWarRoster(lead);
    const endOf = (summary: BushWarSummary) => ({ kind: 'bushwar' as const, uid: lead.uid, ...summary });
    startBushWarLocal(fighterOf(lead), allies, rivals, paying('bushwar', endOf, startBushShowdown));
  });
}

export function startMutationShowdown(): void {
  withLead((lead) => {
    const { bots } = mutationRoster(lead);
    const endOf = (summary: MutationSummary) => ({ kind: 'mutation' as const, uid: lead.uid, ...summary });
    startMutationLocal(fighterOf(lead), bots, paying('mutation', endOf, startMutationShowdown));
  });
}

export function startSantaShowdown(): void {
  // Checked on each start, not just the first, because playing again comes back through here. If
  // Santa has closed since the last round, no match starts and `playAgain` takes the player back
  // to the menus.
  if (!santaIsOpen(mvNow())) {
    toast(t('modes.santa.closed'));
    return;
  }
  withLead((lead) => {
    const endOf = (result: SantaResult) => ({ kind: 'santa' as const, uid: lead.uid, ...result });
    startSantaLocal(fighterOf(lead), santaRoster(lead).bots, paying('santa', endOf, startSantaShowdown));
  });
}

/** The caller says what a won taming brings. */
export function startTaming(
  { sp, lvl, prism }: WildCreature,
  options: Parameters<typeof startTameLocal>[2],
): void {
  const stage = wildStage(lvl);
  const skill = wildSkill(S.trophies, botDifficulty());
  const wild = {
    sp,
    lvl,
    stage,
    dispStage: stage,
    isBot: true,
    skill,
    name: fighterName({ sp, stage }),
    ...(prism && { prism }),
  };
  // Puts up the backdrop before the caller's handler runs. A caller without a handler still gets
  // the backdrop.
  function onResult(won: boolean): void {
    showBackdropAhead(won ? 'win' : 'loss');
    options?.onResult?.(won);
  }
  // `onResult` has to follow the spread: it replaces the caller's handler and then calls it
  // itself. With the order turned round, the caller's handler would win and the backdrop would be
  // missed.
  withLead((lead) => startTameLocal(fighterOf(lead), wild, { ...options, onResult }));
}

/**
 * Without a lead creature `start` is not called, so no roster is built and the toast is the only
 * effect.
 */
function withLead(start: (lead: CreatureRecord) => void): void {
  const lead = leadCreature();
  if (lead) start(lead);
  else toast(t('nursery.toast.noCreature'));
}

function fighterOf(lead: CreatureRecord): OwnFighter {
  // Spreads into a new object, so the name and bonus set here do not land on the save's own
  // record. `||` rather than `??` makes an empty name fall back to `OWN_NAME` as well.
  return { ...lead, name: S.name || OWN_NAME, sanc: sanctuaryBonusOf(lead) };
}

/** Due as soon as the match is decided; paid and shown at its end. */
function paying<Kind extends EventKind, Summary>(
  kind: Kind,
  endOf: (summary: Summary) => MatchEnds[Kind],
  start: () => void,
): Omit<KindOptions<Summary>, 'seed'> {
  const ways = waysBackTo(start);
  return {
    // `duel.match` is read when the award falls due, because these options are built before their
    // own match is started. With no match set, nothing is booked.
    onAwardDue: (summary) => duel.match && oweMatch(duel.match, endOf(summary)),
    onResult: (summary) => duel.match && payAndShowEvent(duel.match, kind, endOf(summary), ways),
  };
}

export function waysBackTo(start: () => void): WaysOut {
  // Two layers: `guardStart` catches a start that throws, while `playAgain` deals with one that
  // returns without having begun a match.
  return { close: leaveResults, again: () => playAgain(() => guardStart(start)) };
}

/** 0 for the mode's own length. */
export function askedHeistSeconds(): number {
  // Takes only the leading digits: `90s` gives 90 and `12.7` gives 12, while `-5`, `abc` or a
  // missing switch match nothing and end as 0.
  const digits = /^\d+/.exec(urlSwitch('heisttime') ?? '');
  return digits ? Math.max(SHORTEST_HEIST_SECONDS, Number(digits[0])) : 0;
}
