// Names in a row, as the player's language joins them: "Earth & Nature".
import { locale } from './texts';

export function listed(names: readonly string[]): string {
  return new Intl.ListFormat(locale(), { style: 'short', type: 'conjunction' }).format(names);
}
