// Which files of code have arrived, told by a line that the build writes into each. It comes before the texts
// themselves are there, so it imports nothing.

export const codeRoll = {
  /** The page's own script: the file of texts beside it serves all that was loaded with it. */
  page: '',
  /** What came later, each with texts of its own. */
  later: new Set<string>(),
  /** Set once the page knows its language. */
  fetchTexts: undefined as ((file: string) => Promise<unknown> | undefined) | undefined,
};

const underWay = new Set<Promise<unknown>>();

export function pageArrived(file: string): void {
  codeRoll.page = file;
}

/** Only asks for the texts: code that waited for them at its own top would not run everywhere. */
export function codeArrived(file: string): void {
  if (!codeRoll.page || codeRoll.page === file || codeRoll.later.has(file)) return;
  codeRoll.later.add(file);
  const texts = codeRoll.fetchTexts?.(file);
  if (!texts) return;
  underWay.add(texts);
  void texts.finally(() => underWay.delete(texts));
}

/** Every `import()` of a built game goes through here. Before the language is known, nothing waits. */
export async function withTexts<Module>(code: Promise<Module>): Promise<Module> {
  const module = await code;
  await Promise.all(underWay);
  return module;
}
