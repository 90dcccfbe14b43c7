// Amounts as the menus write them.
import { fmtInt, locale } from '../../game/core/texts';

const COMPACT_FROM = 10_000;
const MILLION = 1_000_000;

/** 9,999 then 12.3k and 1.2M. The decimal is cut, not rounded, so the wallet never promises more than it holds. */
export function fmtCurrency(value: unknown): string {
  const amount = Math.floor(Number(value));
  if (!Number.isFinite(amount)) return '0';
  if (amount < 0) return `-${fmtCurrency(-amount)}`;
  if (amount < COMPACT_FROM) return fmtInt(amount);
  const [unit, suffix] = amount >= MILLION ? [MILLION, 'M'] : [1000, 'k'];
  const shortened = Math.floor(amount / (unit / 10)) / 10;
  return String(shortened).replace('.', (1.5).toLocaleString(locale())[1]) + suffix;
}
