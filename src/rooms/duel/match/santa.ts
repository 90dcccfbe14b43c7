// Zuzud Oduvavur, one giant against four.
import type { MatchResultState } from '../../../game/meta/result-state';
import { outcomeOf, SANTA_PLAYERS, santaMatchOptions } from '../../../game/meta/seasons/santa';
import { pickSanta } from '../../../game/sim';
import type { SantaResult } from '../needs';
import { showSantaWheel } from '../santa/wheel';
import type { OwnFighter } from '../types';
import { enterMatch } from './entrance';
import { callersPart, type KindOptions } from './kinds';
import { freshSeed, seatPlayers } from './seats';

interface SantaOptions extends KindOptions<SantaResult> {
  seed?: number;
  noWheel?: boolean;
}

/**
 * Seat order matters here: `seatPlayers` puts the fighter first, so the wheel gets 0 as the
 * player's own slot, and `santaIdx` counts into that same list. Bots beyond `SANTA_PLAYERS - 1`
 * are dropped.
 */
export function startSantaLocal(
  fighter: OwnFighter,
  bots: readonly OwnFighter[],
  options: SantaOptions = {},
): void {
  const players = seatPlayers(fighter, bots.slice(0, SANTA_PLAYERS - 1));
  // Forces an unsigned 32-bit integer: -1 becomes 4294967295, while a given 0 stays 0. `pickSanta`
  // and the match options must start from this same number.
  const seed = (options.seed ?? freshSeed()) >>> 0;
  const santaIdx = pickSanta(seed, players.length);
  const spinWheel = (onDone: () => void) => spinSantaWheel(players, santaIdx, 0, onDone);
  enterMatch(
    players,
    {
      ...callersPart({ ...options, seed }, (state) => santaSum(state, santaIdx)),
      matchKind: 'santa',
      mode: 'santa',
      santaIdx,
      ...santaMatchOptions(santaIdx),
    },
    options.noWheel ? undefined : spinWheel,
  );
}

export function spinSantaWheel(
  players: readonly OwnFighter[],
  santa: number,
  mySlot: number,
  onDone: () => void,
): void {
  showSantaWheel({ names: players.map(({ name = '' }) => name), santa, mySlot, onDone });
}

/**
 * Both indexes must refer to the seats of `state.fighters`. With `santaIdx` 2 and `mySlot` 0,
 * `iAmSanta` is false, the kills come from seat 0 and the name from seat 2. An empty seat gives 0
 * kills or an empty name.
 */
export function santaSum(state: MatchResultState, santaIdx: number): SantaResult {
  const { fighters, winningTeam, mySlot } = state;
  return {
    outcome: outcomeOf(winningTeam),
    iAmSanta: santaIdx === mySlot,
    santaIdx,
    kills: fighters[mySlot]?.ko ?? 0,
    santaName: fighters[santaIdx]?.name ?? '',
  };
}
