// Ways to reach someone outside the game. Children play here, so no stranger's words may hold any.

const ENDINGS =
  'com|net|org|io|gg|me|tv|app|co|ly|xyz|info|de|fr|uk|ru|es|it|br|jp|' +
  'biz|cc|ch|nl|pl|cn|kr|tw|hk|eu|ai|dev|site|online|shop|store|club|link|live|top|example';

const CONTACT_DETAILS = [
  /[a-z]+:\/\/|www\./i,
  new RegExp(`[\\p{L}\\p{N}](\\.| dot |\\s?\\(dot\\)\\s?)(${ENDINGS})(?![\\p{L}\\p{N}])`, 'iu'),
  /@\s?[\p{L}\p{N}_]/u,
  // Also with the signs that stand for digits in other alphabets.
  /([\p{N}〇零一二三四五六七八九][\s().+/_'-]*){6,}/u,
  /\b\d{1,5} (\p{L}+ ){1,3}(street|st|road|rd|avenue|ave|lane|drive|boulevard|blvd)\b/iu,
];

export function holdsContactDetails(text: string): boolean {
  const plain = text.normalize('NFKC');
  return CONTACT_DETAILS.some((pattern) => pattern.test(plain));
}
