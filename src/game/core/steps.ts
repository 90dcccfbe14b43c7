// Long work in steps: at each `yield` whoever runs it may do something else first, or give it up with `giveUp`.

export type Steps<Result> = Generator<void, Result, void>;

export function allAtOnce<Result>(steps: Steps<Result>): Result {
  for (;;) {
    const step = steps.next();
    if (step.done) return step.value;
  }
}

/** Harmless when the work is over. */
export function giveUp(steps: Steps<unknown>): void {
  steps.return(undefined);
}

/** Takes back what was made so far when the work fails or is given up. */
export function* undoable<Result>(steps: Steps<Result>, undo: () => void): Steps<Result> {
  let isDone = false;
  try {
    const result = yield* steps;
    isDone = true;
    return result;
  } finally {
    if (!isDone) undo();
  }
}
