// A name amid words in capitals: "YOUR TEAM BROUGHT MARLO DOWN".
import { firstSubtag } from './language-tags';
import { currentLanguage, locale } from './texts';

/** Their own words have none, and a name that shouted alone would look odd. */
const WITHOUT_CAPITALS = ['ja', 'ko', 'zh'];

export function inCapitals(name: string): string {
  return WITHOUT_CAPITALS.includes(firstSubtag(currentLanguage())) ? name : name.toLocaleUpperCase(locale());
}
