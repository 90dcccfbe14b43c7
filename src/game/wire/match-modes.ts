// The modes that the match page plays, and the map each one falls back to.
// Their names and blurbs are the page's texts "matchPage.mode.<id>" and "….blurb".
import { isOwnKey } from '../core/own';

interface MatchMode {
  id: MatchModeId;
  group: 'core' | 'event' | 'team' | 'practice';
  /** Fighters seated; slot 0 is the hero. */
  players: number;
  /** Two teams with a team score. Duos and trio are scored by placement, so not them. */
  teams: boolean;
  respawn: boolean;
  /** The match ends for a hero who is out for good, although the mode respawns. */
  outEnds?: true;
  noEnd?: true;
  seasonal?: true;
  /** Always on its own map, never the daily one. */
  fixedMap: boolean;
  storm: boolean;
}

export type MatchModeId =
  | 'showdown'
  | 'elementwar'
  | 'livingarena'
  | 'bushwar'
  | 'heist'
  | 'mutation'
  | 'duel'
  | 'santa'
  | 'ranked'
  | 'duos'
  | 'trio'
  | 'quickmatch'
  | 'practice'
  | 'crates'
  | 'tutorial';

export const MATCH_MODES: Readonly<Record<MatchModeId, Readonly<MatchMode>>> = {
  showdown: mode('showdown', 'core', 10, { storm: true, fixedMap: false }),
  elementwar: mode('elementwar', 'event', 10, { storm: true }),
  livingarena: mode('livingarena', 'event', 10, { storm: true }),
  bushwar: mode('bushwar', 'event', 6, { teams: true, respawn: true }),
  heist: mode('heist', 'core', 6, { teams: true, respawn: true }),
  mutation: mode('mutation', 'event', 10, { storm: true }),
  duel: mode('duel', 'core', 2),
  santa: mode('santa', 'event', 5, { respawn: true, seasonal: true, storm: true }),
  ranked: mode('ranked', 'core', 2),
  duos: mode('duos', 'team', 10, { respawn: true, outEnds: true, storm: true, fixedMap: false }),
  trio: mode('trio', 'team', 12, { respawn: true, outEnds: true, storm: true, fixedMap: false }),
  quickmatch: mode('quickmatch', 'core', 5, { storm: true }),
  practice: mode('practice', 'practice', 1, { respawn: true, noEnd: true }),
  crates: mode('crates', 'practice', 1, { respawn: true, noEnd: true }),
  tutorial: mode('tutorial', 'practice', 1, { respawn: true }),
};

export const MODE_DEFAULT_MAPS: Readonly<Partial<Record<MatchModeId, string>>> = {
  elementwar: 'coliseum',
  livingarena: 'commons',
  bushwar: 'bramble',
  heist: 'coliseum',
  mutation: 'hollow',
  duel: 'duel_tame',
  santa: 'santa',
  practice: 'duel_practice',
  crates: 'duel_practice',
  tutorial: 'duel_tutorial',
};

/** Modes without a storm start their ring this late, in seconds, or later. */
const NEVER = 1e8;

export function isMatchModeId(id: unknown): id is MatchModeId {
  return typeof id === 'string' && isOwnKey(MATCH_MODES, id);
}

export function ringCloses(ring: { shrinkStart?: number } | null | undefined): boolean {
  return (ring?.shrinkStart ?? NEVER) < NEVER;
}

function mode(
  id: MatchModeId,
  group: MatchMode['group'],
  players: number,
  traits: Partial<MatchMode> = {},
): MatchMode {
  return { id, group, players, teams: false, respawn: false, fixedMap: true, storm: false, ...traits };
}

/** Whether a lost team match was within reach: one point short, or a fifth where many were made. */
export function wasClose(mine: number, theirs: number): boolean {
  return theirs - mine <= Math.max(1, theirs / 5);
}
