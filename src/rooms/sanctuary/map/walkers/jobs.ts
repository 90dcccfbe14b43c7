// What the creatures of a facility do there, and which badge says so.
import { own } from '../../../../game/core/own';
import type { Facility } from '../../../../game/meta/save/parts/sanctuary';

/**
 * `as const` keeps each activity as a literal for `WorkActivity`. `ROUNDS` in steps.ts is keyed by
 * that type, so a new activity here does not compile until it has a round there.
 */
const WORK = {
  hq: { job: 'coins', activity: 'patrol' },
  training: { job: 'train', activity: 'spar' },
  research: { job: 'research', activity: 'study' },
  habitat: { job: 'rest', activity: 'rest' },
  magiclibrary: { job: 'study', activity: 'cast' },
  gemshrine: { job: 'gems', activity: 'gather' },
  explorergate: { job: 'scout', activity: 'enter' },
  prismforge: { job: 'rest', activity: 'hammer' },
} as const;
const AT_REST = { job: 'rest', activity: 'rest' } as const;

export type WorkActivity = (typeof WORK)[keyof typeof WORK]['activity'];

/**
 * A facility type without an entry in `WORK` gets rest.
 */
export function workAt({ type }: Pick<Facility, 'type'>): { job: string; activity: WorkActivity } {
  return own(WORK, type) ?? AT_REST;
}
