// The five things that a party can play, and which of them fit its size.
import type { Capability } from '../../wire/peer/capabilities';
import { FULL_PARTY, type PartyRoom } from './members';

export type PartyMode = NonNullable<PartyRoom['mode']>;

interface ModeRow {
  /** The most people that it has room for. */
  most: number;
  /** The sizes of its sides. */
  sides: readonly number[];
  /** What every guest's build must be able to do. */
  needs?: Capability;
}

export const PARTY_MODES: Readonly<Record<PartyMode, ModeRow>> = {
  trio: { most: FULL_PARTY, sides: [3, 3, 3, 3] },
  duos: { most: 2, sides: [2, 2, 2, 2, 2] },
  versus: { most: 2, sides: [1, 1] },
  heist: { most: FULL_PARTY, sides: [3, 3], needs: 'partyHeist' },
  santa: { most: FULL_PARTY, sides: [1, 4], needs: 'partySanta' },
};

export const USUAL_MODE: PartyMode = 'trio';

const IN_ORDER: readonly PartyMode[] = ['trio', 'duos', 'versus', 'heist', 'santa'];

export function modeOf(room: Pick<PartyRoom, 'mode'> | null | undefined): PartyMode {
  return room?.mode ?? USUAL_MODE;
}

export function isThreeSeatMode(mode: PartyMode): boolean {
  return PARTY_MODES[mode].most === FULL_PARTY;
}

export function fighterCount(mode: PartyMode): number {
  return PARTY_MODES[mode].sides.reduce((sum, size) => sum + size, 0);
}

export function partyModesForSize(size: number, { santa }: { santa: boolean }): PartyMode[] {
  return IN_ORDER.filter((mode) => size <= PARTY_MODES[mode].most && (santa || mode !== 'santa'));
}
