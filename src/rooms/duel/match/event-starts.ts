// Starts a match of an event mode against a new line-up, and joins its end to its award.

import { urlSwitch } from '../../../base/platform/address';
import { mvNow } from '../../../base/platform/clock';
import { type CreatureRecord, leadCreature, S } from '../../../base/save';
import { toast } from '../../../base/ui/overlays';
import { t } from '../../../game/core/texts';
import { santaIsOpen } from '../../../game/meta/seasons/season-two';
import type { WildCreature } from '../../../game/meta/world/field';
import { wildSkill, wildStage } from '../../../game/meta/world/taming';
import { showBackdropAhead } from '../results/backdrop';
import type { OwnFighter } from '../types';
import { fighterName } from '../util';
import { type Award, bushWarAward, heistAward, mutationAward } from './event-awards';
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
import { santaAward, startSantaLocal } from './santa';
import { OWN_NAME, sanctuaryBonusOf } from './seats';

const SHORTEST_HEIST_SECONDS = 5;

export function startHeist(): void {
  withLead((lead) => {
    const { allies, rivals } = heistRoster(lead);
    const options = { ...paidOnce(heistAward, lead, startHeist), duration: askedHeistSeconds() };
    startHeistLocal(fighterOf(lead), allies, rivals, options);
  });
}

export function startBushShowdown(): void {
  withLead((lead) => {
    const { allies, rivals } = bushWarRoster(lead);
    startBushWarLocal(fighterOf(lead), allies, rivals, paidOnce(bushWarAward, lead, startBushShowdown));
  });
}

export function startMutationShowdown(): void {
  withLead((lead) => {
    const { bots } = mutationRoster(lead);
    startMutationLocal(fighterOf(lead), bots, paidOnce(mutationAward, lead, startMutationShowdown));
  });
}

export function startSantaShowdown(): void {
  if (!santaIsOpen(mvNow())) {
    toast(t('modes.santa.closed'));
    return;
  }
  withLead((lead) => {
    startSantaLocal(fighterOf(lead), santaRoster(lead).bots, paidOnce(santaAward, lead, startSantaShowdown));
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
  function onResult(won: boolean): void {
    showBackdropAhead(won ? 'win' : 'loss');
    options?.onResult?.(won);
  }
  withLead((lead) => startTameLocal(fighterOf(lead), wild, { ...options, onResult }));
}

function withLead(start: (lead: CreatureRecord) => void): void {
  const lead = leadCreature();
  if (lead) start(lead);
  else toast(t('nursery.toast.noCreature'));
}

function fighterOf(lead: CreatureRecord): OwnFighter {
  return { ...lead, name: S.name || OWN_NAME, sanc: sanctuaryBonusOf(lead) };
}

/** The award is paid by whichever comes first, the player's going away or the end; only the end shows it. */
function paidOnce<Summary>(
  award: Award<Summary>,
  { uid }: CreatureRecord,
  start: () => void,
): Omit<KindOptions<Summary>, 'seed'> {
  const options = { uid, close: leaveResults, again: () => playAgain(() => guardStart(start)) };
  let showOutcome: (() => void) | undefined;
  /** An award that fails has booked nothing, and the match's end tries it again. */
  function pay(summary: Summary): () => void {
    showOutcome ??= award(summary, options);
    return showOutcome;
  }
  return { onAwardDue: pay, onResult: (summary) => pay(summary)() };
}

/** 0 for the mode's own length. */
export function askedHeistSeconds(): number {
  const digits = /^\d+/.exec(urlSwitch('heisttime') ?? '');
  return digits ? Math.max(SHORTEST_HEIST_SECONDS, Number(digits[0])) : 0;
}
