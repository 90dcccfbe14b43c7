// Words that a language rightly shares with English. A text made of nothing else may read like the English one.
import type { TRANSLATIONS } from '../game/core/language-tags';

type Translation = (typeof TRANSLATIONS)[number];

const SHARED_BY_MANY = `
  aura auto bot chat cloud dna habitat halloween heist ivev live max morvalo permafrost premium ranked
  rezoror shift showdown solo standard start super top totem trio tsunami vado zavuzir zizadeduv
`;

const SHARED_WORDS: Partial<Record<Translation, string>> = {
  de: `
    apex arena astral banner best bots bronze caldera champion code details dialog dominator duos elite
    emotes event events form gladiator gold haha host inferno kos level look match matches meteor mutation
    name neutral normal nursery offline online pass pause pings prismatic sanctuary santa shop special tank
    team titan trainer training trios tutorial unranked upgrades versus vibration wild winter wow zone
  `,
  fr: `
    apex ascendant astral audio avalanche badge badges base boost bots bronze camouflage captures champion
    clone code collection creature duel fav favorite forge glacier haha match menu message missions mode
    mutation mutations nature notifications obstacle oduvavur options parent pause portrait pro production
    rare rival social titan type zone zuzud
  `,
  it: `
    account arena audio badge base caldera clone comfort creature elite home host immune inferno kelvin menu
    offline online pass pro round slot social tutorial versus wow zero
  `,
  ko: 'new tip',
  'zh-Hant': 'atk',
};

export function mayReadLikeEnglish(text: string, language: Translation): boolean {
  const shared = new Set(`${SHARED_BY_MANY} ${SHARED_WORDS[language] ?? ''}`.split(/\s+/));
  const words = text.toLowerCase().replace(/\{\w+\}|<[^>]+>|&\w+;/g, ' ').match(/\p{L}{3,}/gu) ?? [];
  return words.every((word) => shared.has(word));
}
