// What a match sounds and feels like, as data. The mappings make commands; the page that plays them carries them out.

import type { SpeciesId } from '../../../game/rules/creatures';
import type { Point } from '../../../game/sim';

export type HapticKind = 'light' | 'medium' | 'heavy' | 'success' | 'warning' | 'error';
type SoundMethod = 'shot' | 'hit' | 'dash' | 'special' | 'superWindup' | 'superCast' | 'ko';

export interface CueOptions extends Partial<Point> {
  /** The player's own sound: not placed in the world. */
  own?: boolean;
  /** Caused by the player. */
  mine?: boolean;
  vol?: number;
  /** Seconds. */
  delay?: number;
  rate?: number;
  /** Element. */
  type?: string;
  family?: string;
  stage?: number;
  heavy?: boolean;
  mult?: number;
  crit?: boolean;
  shielded?: boolean;
}

export type CueCommand =
  | { c: 'haptic'; kind: HapticKind }
  | { c: 'intensity'; n: number }
  | { c: 'sfx'; fn: SoundMethod; o: CueOptions }
  | { c: 'play'; name: string; o: CueOptions }
  | { c: 'ui'; key: string }
  | { c: 'cry'; sp: SpeciesId; kind: 'super' | 'ko'; o: CueOptions }
  | { c: 'duck'; depth: number; ms: number };

/** What the cues remember during one match. Times are match time. */
export interface CueState {
  streak: number;
  streakAt: number;
  /** Fighters alive last frame. */
  aliveBefore: number | null;
  final3: boolean;
  finalDuel: boolean;
  vaultAt: number;
  healAt: number;
  zone: boolean;
  dangerAt: number;
  crateAt: number;
  /** By egg: its last return progress and the time of its last tick. */
  eggReturns: Record<number, { p: number; at: number }>;
}

/** A list with holes, so that a condition can stand in the place of its cue. */
export type MaybeCues = readonly (CueCommand | false | undefined)[];

export const LONG_AGO = -9;

export function cueState(): CueState {
  const clocks = { vaultAt: LONG_AGO, healAt: LONG_AGO, dangerAt: LONG_AGO, crateAt: LONG_AGO };
  return {
    streak: 0,
    streakAt: -99,
    aliveBefore: null,
    final3: false,
    finalDuel: false,
    zone: false,
    eggReturns: {},
    ...clocks,
  };
}

export const haptic = (kind: HapticKind): CueCommand => ({ c: 'haptic', kind });
export const play = (name: string, o: CueOptions = {}): CueCommand => ({ c: 'play', name, o });
export const sfx = (fn: SoundMethod, o: CueOptions): CueCommand => ({ c: 'sfx', fn, o });
export const placed = ({ x, y }: Point): Point => ({ x, y });

export function given(cues: MaybeCues): CueCommand[] {
  return cues.filter((cue) => cue !== false && cue !== undefined);
}

/** Whether more than `gap` seconds have passed on one of the state's clocks; if so, it is set to now. */
export function due(
  state: CueState,
  clock: 'vaultAt' | 'healAt' | 'crateAt',
  now: number,
  gap: number,
): boolean {
  if (now - state[clock] <= gap) return false;
  state[clock] = now;
  return true;
}

export function hearingDistance(listener: Point | undefined, at: Point): number {
  return listener ? Math.hypot(at.x - listener.x, at.y - listener.y) : Number.POSITIVE_INFINITY;
}
