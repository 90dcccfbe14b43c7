// Numbers and capitals by the rules of the page's language.
import { matchLang } from './language';

const formatters = new Map<string, Intl.NumberFormat>();

export function formatInt(value: number): string {
  if (matchLang() === 'en') return String(Math.round(value));
  return numberFormat(0).format(value);
}

export function formatFixed(value: number, digits = 2): string {
  return matchLang() === 'en' ? value.toFixed(digits) : numberFormat(digits).format(value);
}

/** "1:05". The leading zero is the language's own. */
export function formatClock(seconds: number): string {
  const whole = Math.floor(Math.max(0, seconds));
  const rest = whole % 60;
  return `${formatInt(Math.floor(whole / 60))}:${rest < 10 ? formatInt(0) : ''}${formatInt(rest)}`;
}

export function upperText(text: string): string {
  try {
    return text.toLocaleUpperCase(matchLang());
  } catch {
    return text.toUpperCase(); // The platform refuses the language.
  }
}

function numberFormat(decimals: number): Intl.NumberFormat {
  const key = matchLang() + decimals;
  let formatter = formatters.get(key);
  if (!formatter) {
    const options = { minimumFractionDigits: decimals, maximumFractionDigits: decimals };
    try {
      formatter = new Intl.NumberFormat(matchLang(), options);
    } catch {
      formatter = new Intl.NumberFormat('en', options);
    }
    formatters.set(key, formatter);
  }
  return formatter;
}
