// The order in which the trainer portraits are offered. The save holds a portrait's index, not its position.

const TRAINER_ORDER: readonly number[] = [
  0, 6, 22, 15, 1, 8, 2, 14, 12, 5, 9, 11, 13, 17, 20, 18, 7, 10, 21, 19, 16, 23, 3, 4,
];

export function trainerPortraitAt(position: number): number {
  return TRAINER_ORDER[position] ?? position;
}

export function trainerPortraitPos(portrait: number | null): number {
  if (portrait === null || portrait < 0) return -1;
  const position = TRAINER_ORDER.indexOf(portrait);
  return position < 0 ? portrait : position;
}
