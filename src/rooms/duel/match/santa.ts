// Zuzud Oduvavur, one giant against four: the match, and its award. Its rules, wheel and presents are the winter season's.
import { S } from '../../../base/save';
import { rnd } from '../../../base/ui/chance';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { isRecord } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import type { MatchResultState } from '../../../game/meta/result-state';
import type { SantaResult, SantaRules } from '../needs';
import type { OwnFighter } from '../types';
import { enterMatch } from './entrance';
import {
  type AwardOptions,
  book,
  greetTeamOutcome,
  later,
  partyCut,
  RESULT_DELAY_MS,
  toastLevelUp,
} from './event-awards';
import { santaPay } from './event-pay';
import { callersPart, type KindOptions } from './kinds';
import { freshSeed, seatPlayers } from './seats';

export interface SantaOptions extends KindOptions<SantaResult> {
  seed?: number;
  noWheel?: boolean;
}

export function startSantaLocal(
  fighter: OwnFighter,
  bots: readonly OwnFighter[],
  options: SantaOptions = {},
): void {
  const { MVSanta: rules, santaWheel: wheel } = MV;
  if (!rules) return;
  const players = seatPlayers(fighter, bots.slice(0, rules.PLAYERS - 1));
  const seed = (options.seed ?? freshSeed()) >>> 0;
  const santaIdx = rules.pickSanta(seed, players.length);
  const { mapId, shards, ring, rules: given } = rules.duelOpts({ seed, players });
  // The match page gets its seed as text and would draw another giant than the wheel shows.
  const ruleSettings = { ...given, santa: { ...(isRecord(given?.santa) && given.santa), santa: santaIdx } };
  const spinWheel = (onDone: () => void) => spinSantaWheel(players, santaIdx, 0, onDone);
  enterMatch(
    players,
    {
      ...callersPart({ ...options, seed }, (rs) => santaSum(rules, rs, santaIdx)),
      ...{ matchKind: 'santa', mode: 'santa', santaIdx, mapId, shards, ring, rules: ruleSettings },
    },
    wheel && !options.noWheel ? spinWheel : undefined,
  );
}

export function spinSantaWheel(
  players: readonly OwnFighter[],
  santa: number,
  mySlot: number,
  onDone: () => void,
): void {
  const names = players.map(({ name = '' }) => name);
  MV.santaWheel?.show({ names, santa, mySlot, onTick, onReveal: () => onReveal(santa === mySlot), onDone });
}

export function santaAward(result: SantaResult, options: AwardOptions): () => void {
  const rules = MV.MVSanta;
  if (!rules) throw new Error('a Santa match ended without its rules');
  const earned = rules.rewardFor(result.outcome, result.iAmSanta);
  const rolled = Array.from({ length: earned.presents }, () => rules.rollPresent(rnd));
  const cut = options.party && rolled.length > 0 ? partyCut('partySanta') : undefined;
  const presents = rolled.map((present) => ({ ...present, reward: cut?.(present.reward) ?? present.reward }));
  S.matchesPlayed += 1;
  const booked = book(
    santaPay(result, earned, rules.sumRewards(presents.map(({ reward }) => reward))),
    options,
  );
  const shown = { ...options, ref: booked.creature ?? null, seasonXpGain: booked.seasonXp };
  return () => {
    greetTeamOutcome(booked.outcome);
    toastLevelUp(booked);
    later(RESULT_DELAY_MS, () => {
      if (!MV.showSantaResult) throw new Error('a Santa match has no screen for its result');
      MV.showSantaResult(result, earned, presents, booked.oldTro, shown);
    });
  };
}

function santaSum(rules: SantaRules, rs: MatchResultState, santaIdx: number): SantaResult {
  return {
    outcome: rules.outcomeOf(rs.winningTeam),
    iAmSanta: santaIdx === 0,
    santaIdx,
    kills: rs.fighters[0]?.ko ?? 0,
    santaName: rs.fighters[santaIdx]?.name ?? '',
    rs,
  };
}

function onTick(): void {
  sfxPlay('ui_tap');
  haptic('light');
}

function onReveal(iAmSanta: boolean): void {
  haptic(iAmSanta ? 'success' : 'heavy');
  sfxPlay('callout');
}
