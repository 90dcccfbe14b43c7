// Which files of code have arrived, told by a line that the build writes into each. It comes before the texts
// themselves are there, so it imports nothing.

export const codeRoll = {
  /** The page's own script: the file of texts beside it serves all that was loaded with it. */
  page: '',
  /** What came later, each with texts of its own. */
  later: new Set<string>(),
  /** Set once the page knows its language. */
  fetchTexts: undefined as ((file: string) => Promise<unknown>) | undefined,
};

export function pageArrived(file: string): void {
  codeRoll.page = file;
}

/** Holds the code back until its texts are there too; before the language is known, nothing waits. */
export function codeArrived(file: string): Promise<unknown> | undefined {
  if (!codeRoll.page || codeRoll.page === file || codeRoll.later.has(file)) return undefined;
  codeRoll.later.add(file);
  return codeRoll.fetchTexts?.(file);
}
