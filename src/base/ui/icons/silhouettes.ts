// Outlines on the 64 grid that more than one icon is moulded from.
import { poly } from './shapes';

/**
 * These constants are finished path strings, ready for `piece`. Those made with `poly` are
 * softened once, when the module loads, so a user of the outline can scale it but not choose
 * another corner radius. A change here reaches each icon that moulds the outline, along with
 * details that were placed on it by hand, such as the band on the egg.
 */
export const FLAME =
  'M33 6C35 15 47 20 50 34C53 48 43 58 32 58C20 58 11 49 13 36C14 29 18 26 20 20C24 22 26 25 26 28C31 23 34 15 33 6z';
export const DROP = 'M32 6C39 17 51 27 51 39C51 50 43 58 32 58C21 58 13 50 13 39C13 27 25 17 32 6z';
export const LEAF = 'M54 9C57 33 48 54 27 54C15 54 9 46 10 36C12 18 32 12 54 9z';
export const BOLT = poly('37,5 14,35 28,36 22,59 50,26 35,25 44,6', 3);
export const CRYSTAL = poly('32,5 47,20 43,50 32,59 21,50 17,20', 3);
export const MOON =
  'M39 7C25 8 13 19 13 33C13 47 24 58 38 58C46 58 52 54 55 49C43 51 32 44 31 32C30 21 34 13 39 7z';
export const PEAK = poly('7,54 24,14 33,27 40,20 57,54', 5);
export const HEART =
  'M32 56C16 45 7 36 7 24C7 15 14 9 21 9C26 9 30 12 32 16C34 12 38 9 43 9C50 9 57 15 57 24C57 36 48 45 32 56z';
export const SHIELD = 'M32 6C39 11 47 13 55 13C57 34 50 50 32 59C14 50 7 34 9 13C17 13 25 11 32 6z';
export const EGG = 'M32 6C43 6 53 25 53 38C53 50 44 58 32 58C20 58 11 50 11 38C11 25 21 6 32 6z';
export const CROWN = poly('8,18 21,30 32,9 43,30 56,18 51,50 13,50', 3.5);
