// Keys that steer go by where they lie, not by what they type: W, A, S and D stay together on every layout.

const LETTER_KEY = /^Key([A-Z])$/;

/** In lower case. A key in a letter's place is named as on an English keyboard. */
export function keyName({ code, key }: Pick<KeyboardEvent, 'code' | 'key'>): string {
  const letter = LETTER_KEY.exec(code)?.[1];
  if (letter) return letter.toLowerCase();
  // Some layouts put a letter on a key for punctuation; it must not steer from there as well.
  return code && /^[a-z]$/i.test(key) ? code.toLowerCase() : key.toLowerCase();
}
