// The answers of one run, and clues that allow no others. The order of the draws is part of what a seed means.
import { type Random, shuffled } from '../../core/chance';
import { t } from '../../core/texts';
import { type HallData, type PlateClue, type RingClue, SYMBOLS } from '../save/parts/haunted';
import { RING } from './cast';

/**
 * Orders, clues and the stored plates hold positions in this list, not names, so moving an entry
 * changes what an existing run means.
 */
export const PLATES = ['gear', 'skull', 'star'] as const;
export const CRYSTALS = ['red', 'blue', 'green', 'purple'] as const;
export const CODE_LENGTH = { dials: 3, paw: 4, melody: 4 };

const CLUE_ATTEMPTS = 400;

type Order = readonly number[];

export function drawSecrets(rng: Random): HallData {
  const order = shuffled(rng, upTo(PLATES.length));
  // The search for clues takes as many draws as it needs attempts, so a change to it shifts
  // everything drawn after it: dials, paw, melody and ring.
  const plates = { order, clues: uniqueClues(rng, truePlateClues(order), PLATES.length, plateClueHolds) };
  const dials = shuffled(rng, SYMBOLS).slice(0, CODE_LENGTH.dials);
  // With draws from 0 up to but not including 1 this gives 1 to 9: a draw of 0.5 becomes 1 + 4 =
  // 5. One digit per stair is also what the tour's pattern reads back.
  const paw = upTo(CODE_LENGTH.paw).map(() => 1 + Math.floor(rng() * 9));
  const melody = drawMelody(rng);
  return { plates, dials, paw, melody, ring: drawRing(rng) };
}

/** As many clues as there are things to order, which leave one order only; failing that, all of them. */
export function uniqueClues<Clue>(
  rng: Random,
  clues: Clue[],
  size: number,
  holds: (clue: Clue, order: Order) => boolean,
): Clue[] {
  const orders = ordersOf(upTo(size));
  for (let attempt = 0; attempt < CLUE_ATTEMPTS; attempt++) {
    const kept = shuffled(rng, clues).slice(0, size);
    // The clues passed in must all be true of the real order. That order then fits every
    // selection, and a count of one means that it is the one left. For three plates, six orders
    // are tried.
    if (orders.filter((order) => kept.every((clue) => holds(clue, order))).length === 1) return kept;
  }
  return clues;
}

/**
 * Entries must be distinct: the filter drops every entry equal to the first, so a duplicate would
 * give orders that are too short. The single empty order for an empty list is what ends the
 * recursion; an empty result there would leave nothing to build on.
 */
export function ordersOf<Entry>(entries: readonly Entry[]): Entry[][] {
  if (entries.length === 0) return [[]];
  return entries.flatMap((first) =>
    ordersOf(entries.filter((other) => other !== first)).map((rest) => [first, ...rest]),
  );
}

/**
 * A clue about one plate has no `b`, so `a` fills both places. The name inside the braces is what
 * `deduce` in the tour looks for.
 */
export function plateText({ t: kind, a, b = a }: PlateClue): string {
  const [first, second] = [a, b].map((index) => `{plate:${PLATES[index]}}`);
  return t(`haunted.hall.plate-${kind === 'right' ? 'after' : kind}`, { a: first, b: second });
}

export function ringText({ t: kind, a, b = a }: RingClue): string {
  return t(`haunted.hall.ring-${kind}`, { a: `{sp:${RING[a]}}`, b: `{sp:${RING[b]}}` });
}

function plateClueHolds({ t: kind, a, b = a }: PlateClue, order: Order): boolean {
  const [place, other, last] = [order.indexOf(a), order.indexOf(b), order.length - 1];
  return {
    first: place === 0,
    notfirst: place !== 0,
    last: place === last,
    notlast: place !== last,
    before: place < other,
    right: other === place + 1,
  }[kind];
}

function ringClueHolds({ t: kind, a, b = a }: RingClue, order: Order): boolean {
  const seat = order.indexOf(a);
  // Adding the length keeps the remainder from going negative. With five seats, `a` at 4 and `b`
  // at 0 give (0 - 4 + 5) % 5 = 1, so `b` is next; the other way round gives 4, which is still 1
  // apart.
  const clockwise = (order.indexOf(b) - seat + order.length) % order.length;
  const apart = Math.min(clockwise, order.length - clockwise);
  return { top: seat === 0, next: clockwise === 1, adj: apart === 1, far: apart === 2 }[kind];
}

function truePlateClues(order: Order): PlateClue[] {
  // Pairs of a plate with itself are built too, but neither `before` nor `right` can hold for
  // them, so the filter removes them.
  const statements = upTo(order.length).flatMap((a): PlateClue[] => [
    ...(['first', 'notfirst', 'last', 'notlast'] as const).map((kind) => ({ t: kind, a })),
    ...upTo(order.length).flatMap((b) => (['before', 'right'] as const).map((kind) => ({ t: kind, a, b }))),
  ]);
  return statements.filter((clue) => plateClueHolds(clue, order));
}

function trueRingClues(order: Order): RingClue[] {
  // Sitting side by side or apart holds both ways, and is told once.
  const kindsFor = (a: number, b: number): RingClue['t'][] => (a < b ? ['next', 'adj', 'far'] : ['next']);
  const statements = upTo(order.length).flatMap((a): RingClue[] => [
    { t: 'top', a },
    ...upTo(order.length).flatMap((b) => kindsFor(a, b).map((kind) => ({ t: kind, a, b }))),
  ]);
  return statements.filter((clue) => ringClueHolds(clue, order));
}

function drawMelody(rng: Random): number[] {
  const melody: number[] = [];
  while (melody.length < CODE_LENGTH.melody) {
    const note = Math.floor(rng() * CRYSTALS.length);
    // A repeat of the last note is drawn again, so neighbours differ, though a note may return
    // later, as in 2, 0, 2, 1.
    if (note !== melody.at(-1)) melody.push(note);
  }
  return melody;
}

function drawRing(rng: Random): HallData['ring'] {
  const perm = shuffled(rng, upTo(RING.length));
  const clues = uniqueClues(rng, trueRingClues(perm), RING.length, ringClueHolds);
  // Clues are dealt in turn to the shuffled tellers, which also spreads the longer list that
  // `uniqueClues` falls back on.
  const told = shuffled(rng, RING).map((teller, turn) => [
    teller,
    clues.filter((_, index) => index % RING.length === turn),
  ]);
  return { perm, clues: Object.fromEntries(told) };
}

function upTo(length: number): number[] {
  return Array.from({ length }, (_, index) => index);
}
