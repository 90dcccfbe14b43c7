// How the match writes numbers, clocks and capitals.
import { locale, numberInSentence } from '../../../../game/core/texts';

export function formatInt(value: number): string {
  return numberInSentence(Math.round(value));
}

export function formatFixed(value: number, digits = 2): string {
  const options = { minimumFractionDigits: digits, maximumFractionDigits: digits };
  try {
    return value.toLocaleString(locale(), options);
  } catch {
    return value.toFixed(digits); // The platform refuses the language.
  }
}

export function upperText(text: string): string {
  try {
    return text.toLocaleUpperCase(locale());
  } catch {
    return text.toUpperCase(); // The platform refuses the language.
  }
}
