// The five things that a party can play, and which of them fit its size.
import type { Capability } from '../../wire/peer/capabilities';
import type { PartyRoom } from './members';

export type PartyMode = NonNullable<PartyRoom['mode']>;

interface ModeRow {
  /** The sizes of its sides. Larger teams need more places in `arenas/spawns.ts`, and texts that count them. */
  sides: readonly number[];
  /** A party does not keep to the first side: friends fight each other, too. */
  isAmongFriends?: true;
  /** What every guest's build must be able to do. */
  needs?: Capability;
}

export const PARTY_MODES: Readonly<Record<PartyMode, ModeRow>> = {
  trio: { sides: [3, 3, 3, 3] },
  duos: { sides: [2, 2, 2, 2, 2] },
  versus: { sides: [1, 1], isAmongFriends: true },
  heist: { sides: [3, 3], needs: 'partyHeist' },
  santa: { sides: [1, 4], isAmongFriends: true, needs: 'partySanta' },
};

export const USUAL_MODE: PartyMode = 'trio';

const IN_ORDER: readonly PartyMode[] = ['trio', 'duos', 'versus', 'heist', 'santa'];

export function modeOf(room: Pick<PartyRoom, 'mode'> | null | undefined): PartyMode {
  return room?.mode ?? USUAL_MODE;
}

export function isThreeSeatMode(mode: PartyMode): boolean {
  return mostFriends(mode) >= 3;
}

export function fighterCount(mode: PartyMode): number {
  return PARTY_MODES[mode].sides.reduce((sum, size) => sum + size, 0);
}

export function partyModesForSize(size: number, { santa }: { santa: boolean }): PartyMode[] {
  return IN_ORDER.filter((mode) => size <= mostFriends(mode) && (santa || mode !== 'santa'));
}

/** The largest party that it has room for. */
function mostFriends(mode: PartyMode): number {
  const { sides, isAmongFriends } = PARTY_MODES[mode];
  return isAmongFriends ? fighterCount(mode) : sides[0];
}
