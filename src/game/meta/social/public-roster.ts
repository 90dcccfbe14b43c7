// Which of a large collection's creatures a trainer's profile shows.
import { seniorityOf } from '../../rules/combat';
import type { CreatureRecord } from '../save-record';

const PUBLIC_CREATURES_MAX = 100;

/** First those to keep, then the best of each species, plain and prismatic, then the best of the rest. In roster order. */
export function publicRoster<Creature extends Pick<CreatureRecord, 'uid' | 'sp' | 'lvl' | 'stage' | 'prism'>>(
  creatures: readonly Creature[],
  keptUids: readonly unknown[],
  most = PUBLIC_CREATURES_MAX,
): readonly Creature[] {
  if (creatures.length <= most) return creatures;
  const bestFirst = [...creatures].sort((one, other) => seniorityOf(other) - seniorityOf(one));
  const bestOfKind = new Map<string, Creature>();
  for (const creature of bestFirst) {
    const kind = `${creature.sp}|${Boolean(creature.prism)}`;
    if (!bestOfKind.has(kind)) bestOfKind.set(kind, creature);
  }
  const kept = creatures.filter(({ uid }) => keptUids.includes(uid));
  const picked = new Set([...new Set([...kept, ...bestOfKind.values(), ...bestFirst])].slice(0, most));
  return creatures.filter((creature) => picked.has(creature));
}
