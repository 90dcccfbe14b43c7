// One action in the hall: the changes that a rule can make to the run, and the record of them for the screen.
import { t } from '../../core/texts';
import type { Reward } from '../../rules/economy/currencies';
import type { HauntedRun } from '../save/parts/haunted';
import { type Friend, type HallLine, isFree, type RingFriend, speakerName } from './cast';
import { medallionOf } from './items';
import { ringText } from './secrets';

export type HallSound = 'unlock' | 'pickup' | 'click' | 'lever' | 'whoosh' | 'buzz' | 'rumble' | 'hum';
export type LockId = 'chandelier' | 'melody' | 'frame';

export interface HauntedResult {
  /** A rule or an answer was accepted. */
  ok: boolean;
  changed: boolean;
  say: HallLine[];
  sounds: HallSound[];
  gave: string[];
  newNotes: number;
  freed?: Friend;
  reward?: Reward;
  /** To be opened. */
  puzzle?: LockId;
}

export interface Turn {
  run: HauntedRun;
  result: HauntedResult;
  /** The item, or the dragged thing, that was used; empty for a tap. */
  used: string;
}

/** For the first to the fifth friend of a story run. */
const FREE_REWARDS: readonly Reward[] = [
  { coins: 1500 },
  { coins: 2000, gems: 10 },
  { coins: 2500, dna: 60 },
  { coins: 3000, gems: 20 },
  { coins: 3500, dna: 100 },
];

export function newTurn(run: HauntedRun, used = ''): Turn {
  return { run, used, result: { ok: false, changed: false, say: [], sounds: [], gave: [], newNotes: 0 } };
}

export function say({ result }: Turn, text: string, sound?: HallSound): void {
  result.say.push({ text });
  if (sound) result.sounds.push(sound);
}

export function give({ run, result }: Turn, item: string): void {
  if (run.inv.includes(item)) return;
  run.inv.push(item);
  result.gave.push(item);
}

export function take({ run }: Turn, item: string): void {
  run.inv = run.inv.filter((other) => other !== item);
}

export function note({ run, result }: Turn, id: string, text: string): void {
  if (run.notes.some((known) => known.id === id)) return;
  run.notes.push({ id, text });
  result.newNotes++;
}

/** All but the last friend hand over a medallion, their clues for the pedestal and, in the story, a reward. */
export function free(turn: Turn, friend: Friend): void {
  const { run, result } = turn;
  if (isFree(run, friend)) return;
  run.flags[`free_${friend}`] = 1;
  run.freed++;
  result.freed = friend;
  if (friend === 'ashpanther') return;
  give(turn, medallionOf(friend));
  if (!run.replay) result.reward = { ...FREE_REWARDS[Math.min(FREE_REWARDS.length, run.freed) - 1] };
  noteRingClues(turn, friend);
  result.say.push({ speaker: friend, text: t(`haunted.thawed.${friend}`) });
}

function noteRingClues(turn: Turn, friend: RingFriend): void {
  const opening = t('haunted.hall.ring-clue', { name: speakerName(friend) });
  for (const [index, clue] of (turn.run.data.ring.clues[friend] ?? []).entries())
    note(turn, `ring_${friend}${index}`, opening + ringText(clue));
}
