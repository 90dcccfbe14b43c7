// Words that a language rightly shares with English. A text made of nothing else may read like the English one.
import type { TRANSLATIONS } from '../game/core/language-tags';

/**
 * Decides whether a text identical to its English original can still count as translated. The
 * words common to many languages and those of the given language are joined into one set, and each
 * longer word of the text has to be in it. The locale test asks this about texts that equal the
 * English ones.
 */
type Translation = (typeof TRANSLATIONS)[number];

/**
 * Write entries in lower case, since the text is lowered before the lookup. Words of one or two
 * letters need no entry.
 */
const SHARED_BY_MANY = `
  arena astral audio aura auto base bot bots bronze caldera chat clone cloud creature dna elite fav habitat
  halloween heist ivev live max menu morvalo normal offline online permafrost premium pro ranked rezoror
  rival shift showdown social solo standard start super top totem trio tsunami tutorial vado versus zavuzir
  zizadeduv
`;

const SHARED_WORDS: Partial<Record<Translation, string>> = {
  de: `
    apex banner best champion code details dialog dominator duos emotes event events form gladiator gold
    haha host inferno kos level look match matches meteor mutation name neutral nursery pass pause pings prismatic
    sanctuary santa shop special tank team titan trainer training trios unranked upgrades vibration wild
    winter wow zone
  `,
  es: 'celestial global laurel neutral pedestal santa',
  fr: `
    apex ascendant avalanche badge badges camouflage captures champion code collection duel favorite forge
    glacier haha match message missions mode mutation mutations nature notifications obstacle
    options parent pause portrait production rare titan type zone
  `,
  it: 'account badge comfort home host immune inferno kelvin pass round slot wow zero',
  ja: 'atk name new you',
  ko: 'name new',
  pt: 'avalanche celestial duos emotes global kelvin kos pedestal zero',
  'zh-Hant': 'atk name',
};

export function mayReadLikeEnglish(text: string, language: Translation): boolean {
  const shared = new Set(`${SHARED_BY_MANY} ${SHARED_WORDS[language] ?? ''}`.split(/\s+/));
  // Placeholders and tags go first, or their names would be taken for words. "Claim {n} DNA"
  // leaves "claim" and "dna".
  const words =
    text
      .toLowerCase()
      .replace(/\{\w+\}|<[^>]+>|&\w+;/g, ' ')
      .match(/\p{L}{3,}/gu) ?? [];
  // With no words left, as in "{n} HP", this is true for every language.
  return words.every((word) => shared.has(word));
}
