// The five things that a party can play, and which of them fit its size.
import type { Capability } from '../../wire/peer/capabilities';
import type { PartyRoom } from './members';

export type PartyMode = NonNullable<PartyRoom['mode']>;

interface ModeRow {
  /** The largest party that it has room for: in a team mode, as many as one side has. */
  most: number;
  /** The sizes of its sides. */
  sides: readonly number[];
  /** What every guest's build must be able to do. */
  needs?: Capability;
}

export const PARTY_MODES: Readonly<Record<PartyMode, ModeRow>> = {
  trio: { most: 3, sides: [3, 3, 3, 3] },
  duos: { most: 2, sides: [2, 2, 2, 2, 2] },
  versus: { most: 2, sides: [1, 1] },
  heist: { most: 3, sides: [3, 3], needs: 'partyHeist' },
  santa: { most: 5, sides: [1, 4], needs: 'partySanta' },
};

export const USUAL_MODE: PartyMode = 'trio';

const IN_ORDER: readonly PartyMode[] = ['trio', 'duos', 'versus', 'heist', 'santa'];

export function modeOf(room: Pick<PartyRoom, 'mode'> | null | undefined): PartyMode {
  return room?.mode ?? USUAL_MODE;
}

export function isThreeSeatMode(mode: PartyMode): boolean {
  return PARTY_MODES[mode].most >= 3;
}

export function fighterCount(mode: PartyMode): number {
  return PARTY_MODES[mode].sides.reduce((sum, size) => sum + size, 0);
}

export function partyModesForSize(size: number, { santa }: { santa: boolean }): PartyMode[] {
  return IN_ORDER.filter((mode) => size <= PARTY_MODES[mode].most && (santa || mode !== 'santa'));
}
