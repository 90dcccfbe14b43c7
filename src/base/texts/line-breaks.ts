// Where a line may end, for words that are drawn on a canvas: after a blank, and in Japanese and Chinese after any sign
// but before those that never begin a line.
const AFTER_BLANK = '(?<= )';
const AFTER_SIGN =
  '(?<=[\\u3000-\\u30ff\\u4e00-\\u9fff\\uff01-\\uff1f])(?![ 、。，．！？：；…）」』”ーぁぃぅぇぉっゃゅょァィゥェォッャュョ])(?<![（「『“])';
const BREAKS = new RegExp(`${AFTER_BLANK}|${AFTER_SIGN}`, 'u');

/** The pieces of a text that stay on one line, each with the blank behind it. */
export function unbreakable(text: string): string[] {
  return text.split(BREAKS);
}
