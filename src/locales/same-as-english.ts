// English texts that some languages rightly use as they stand.

export const SAME_AS_ENGLISH: ReadonlySet<string> = new Set<string>([]);
