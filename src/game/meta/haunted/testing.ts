// For tests and the tour: a player who knows only what the hall shows, which is the notebook's words and the song.
import { t } from '../../core/texts';
import { type HauntedRun, SYMBOLS } from '../save/parts/haunted';
import { RING } from './cast';
import { type Answer, solve, use, withinReach } from './hall';
import { STEPS } from './hints';
import { CRYSTALS, ordersOf, PLATES } from './secrets';
import type { HauntedResult, LockId } from './turn';

export type Move = { on: string; used?: string } | { lock: LockId; answer: Answer };
export type Step = (typeof STEPS)[number];

/** `one` and `other` are the places of the things that a sentence names, in its own order. */
const MEANINGS: [RegExp, (one: number, other: number) => boolean][] = [
  [/FIRST|very top/, (one) => one === 0],
  [/NOT pressed first/, (one) => one !== 0],
  [/LAST/, (one) => one === 2],
  [/NOT pressed last/, (one) => one !== 2],
  [/somewhere before/, (one, other) => one < other],
  [/RIGHT AFTER/, (one, other) => one === other + 1],
  [/clockwise/, (one, other) => one === (other + 1) % 5],
  [/side by side/, (one, other) => [1, 4].includes(Math.abs(one - other))],
  [/one seat between/, (one, other) => [2, 3].includes(Math.abs(one - other))],
];

/**
 * Moves are worked out when their step is reached, so they can rest on notes that earlier steps
 * have brought.
 */
const WAYS: Record<Step, (run: HauntedRun) => Move[]> = {
  gotKey: () => [{ on: 'armchair' }],
  chestOpen: () => [{ on: 'chest', used: 'key' }],
  leverGear: () => [{ on: 'lever', used: 'gear' }],
  flue: () => [{ on: 'lever' }],
  free_mistviper: () => [{ on: 'mistviper' }],
  free_phantomfang: (run) => {
    const weights = withinReach(run).filter((id) => !run.inv.includes(id));
    // Plates already pressed are skipped from the front, while the weights count from the start
    // again: with one pressed, the second plate gets the first weight still at hand.
    const plates = deduce(PLATES, notes(run, 'scroll')).slice(run.pressed.length);
    return plates.map((sign, index) => ({ on: `plate_${sign}`, used: weights[index] }));
  },
  foundTome: () => [{ on: 'bookshelfL', used: 'torch' }],
  free_nightraven: (run) => {
    // A symbol's place is where its riddle begins in the tome's note. Symbols without a riddle
    // there give -1 and are left out below, and the rest sorted by place are the dials in order.
    const place = (symbol: (typeof SYMBOLS)[number]) =>
      notes(run, 'tome').indexOf(t(`haunted.riddle.${symbol}`));
    const answer = SYMBOLS.filter((symbol) => place(symbol) >= 0).sort(
      (one, other) => place(one) - place(other),
    );
    return [{ lock: 'chandelier', answer }];
  },
  gotGreen: () => [{ on: 'bookshelfR' }],
  gotBlue: () => [{ on: 'benchL', used: 'key' }],
  gemsPlaced: () => CRYSTALS.map((colour) => ({ on: `gs_${colour}`, used: `gem_${colour}` })),
  free_gravemoth: ({ data }) => [{ lock: 'melody', answer: data.melody }],
  pawDone: () => [0, 1, 2, 3].map((stair) => ({ on: `mark${stair}`, used: 'torch' })),
  // A stair whose note is absent gives NaN, so the prints have to be read before this step.
  free_shadowpanther: (run) => [
    {
      lock: 'frame',
      answer: [0, 1, 2, 3].map((stair) => Number(/num:(\d)/.exec(notes(run, `paw${stair}`))?.[1])),
    },
  ],
  // Filled sockets are tapped before any medallion is placed, so a half-finished ring can be
  // played on. The deduced order lists friends by seat, which makes its index the socket number.
  ringDone: (run) => [
    ...RING.flatMap((_, seat) => (run.sock[seat] ? [{ on: `sock${seat}` }] : [])),
    ...deduce(RING, notes(run, 'ring_')).map((friend, seat) => ({
      on: `sock${seat}`,
      used: `med_${friend}`,
    })),
  ],
  lanternLit: () => [{ on: 'lantern_o', used: 'torch' }],
  free_ashpanther: () => [{ on: 'firebowl', used: 'lantern_o' }],
};

/**
 * A step whose flag is set needs no moves, which lets `playThrough` start from the middle of a
 * run.
 */
export function movesFor(run: HauntedRun, step: Step): Move[] {
  return run.flags[step] ? [] : WAYS[step](run);
}

export function make(run: HauntedRun, move: Move): HauntedResult {
  return 'lock' in move ? solve(run, move.lock, move.answer) : use(run, move.on, move.used);
}

/** Plays on from wherever the run stands, up to and with `last`. */
export function playThrough(run: HauntedRun, last: Step = 'free_ashpanther', play = make): void {
  // The moves of a step are listed once, before the first of them is played.
  for (const step of STEPS.slice(0, STEPS.indexOf(last) + 1))
    for (const move of movesFor(run, step)) play(run, move);
}

function notes(run: HauntedRun, idStart: string): string {
  return run.notes.flatMap(({ id, text }) => (id.startsWith(idStart) ? text : [])).join(' ');
}

function deduce(things: readonly string[], text: string): string[] {
  const sentences = text.split('.').filter((sentence) => sentence.includes('{'));
  const fitting = ordersOf(things).filter((order) =>
    sentences.every((sentence) => {
      // From `{plate:gear}` this takes `gear` and finds its place in the order tried. A sentence
      // with one name leaves `other` undefined, which the meanings for one thing do not read.
      const [one, other] = [...sentence.matchAll(/:(\w+)\}/g)].map(([, name]) => order.indexOf(name));
      // The first pattern that matches decides, and case matters: FIRST does not match "NOT
      // pressed first". A sentence that no pattern knows counts as false, so no order fits and the
      // error below is thrown.
      return MEANINGS.find(([words]) => words.test(sentence))?.[1](one, other);
    }),
  );
  // Clues that leave several orders open fail as loudly as clues that contradict each other.
  // Without any sentence all six plate orders fit, and that throws too.
  if (fitting.length !== 1) throw new Error(`${fitting.length} orders fit: ${text}`);
  return fitting[0];
}
