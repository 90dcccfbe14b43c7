// The player list of a match, its seed, and the cards that introduce it.
import { S } from '../../../base/save';
import { equippedMasteryTitleHTML } from '../../../base/ui/markup';
import { own } from '../../../game/core/own';
import { attempt } from '../../../game/core/report';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import type { IntroCard } from '../intro/types';
import type { OwnFighter } from '../types';
import { ownNick } from '../util';

export const OWN_NAME = 'You';

export function freshSeed(): number {
  // `Math.random` stays below 1, so the result runs from 0 to 4294967295 and passes through the
  // `>>> 0` of `startSantaLocal` unchanged.
  return Math.floor(Math.random() * 2 ** 32);
}

export function sanctuaryBonusOf({ uid }: OwnFighter): OwnFighter['sanc'] {
  return own(S.sancBonuses ?? {}, uid) ?? null;
}

/** Copies: the save's own creature is never a seat. */
export function seatPlayers(fighter: OwnFighter, others: readonly OwnFighter[] = []): OwnFighter[] {
  // An empty name also falls back to `OWN_NAME`, because `||` is used. The other players keep
  // their own `name` and `isBot`.
  const hero = { ...fighter, name: fighter.name || OWN_NAME, isBot: false };
  return [hero, ...others].map((player) => ({ ...player, dispStage: player.dispStage ?? player.stage ?? 0 }));
}

export function seatTeams(
  fighter: OwnFighter,
  allies: readonly OwnFighter[],
  rivals: readonly OwnFighter[],
): OwnFighter[] {
  const players = seatPlayers(fighter, [...allies, ...rivals]);
  // Seat 0 is the fighter and the allies follow, hence `<=`. With two allies and three rivals,
  // seats 0 to 2 get team 0 and seats 3 to 5 get team 1. A team already set on a player is
  // overwritten.
  return players.map((player, seat) => ({ ...player, team: seat <= allies.length ? 0 : 1 }));
}

export function showdownCards(players: readonly OwnFighter[], mySlot = 0): IntroCard[] {
  const ownTitle = attempt('intro.title', equippedMasteryTitleHTML) ?? '';
  return players.map((player, seat) => ({
    ...cardOf(player, seat === mySlot),
    titleHTML: seat === mySlot ? ownTitle : '',
  }));
}

/**
 * Expects the player in seat 0, as `seatTeams` leaves it; there is no slot parameter as in
 * `showdownCards`. Any team other than 0, a missing one included, shows as B.
 */
export function teamCards(players: readonly OwnFighter[]): IntroCard[] {
  return players.map((player, seat) => ({
    ...cardOf(player, seat === 0),
    team: player.team === 0 ? 'A' : 'B',
    trophies: seat === 0 ? S.trophies : null,
  }));
}

function cardOf({ sp, stage = 0, name = '', lvl, uid }: OwnFighter, isLocal: boolean) {
  const species = own(SPECIES, sp);
  // An unknown species counts as fire, so the colour lookup below still has a type to work with.
  const type = species?.type ?? 'fire';
  const nick = isLocal ? ownNick(uid) : '';
  return {
    sp,
    stage,
    name,
    species: species?.name ?? '',
    nick,
    type,
    color: TYPES[type].color,
    lvl,
    isLocal,
  };
}
