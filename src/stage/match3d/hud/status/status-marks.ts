// Which status wears which badge, and the badges of a fighter.
import type { Fighter } from '../../../../game/sim';
import { type MatchTextKey, matchText } from '../texts';

type StatusName = MatchTextKey extends infer Key ? (Key extends `badge.${infer Name}` ? Name : never) : never;

export interface Badge {
  /** Names its picture. */
  name: StatusName | 'power' | 'more';
  /** Spoken, and shown when the picture is missing. */
  text: string;
  colour: string;
}

type StatusMark = readonly [name: StatusName, colour: string, isOn: (fighter: Fighter) => boolean];

const STATUS_MARKS: readonly StatusMark[] = [
  ['burn', '#ff7a3c', ({ burnT }) => burnT > 0],
  ['poison', '#4ade80', ({ poisonedT }) => poisonedT > 0],
  ['frozen', '#93c5fd', ({ frozenT }) => frozenT > 0],
  ['wet', '#7dd3fc', ({ wetT }) => wetT > 0],
  ['slow', '#c084fc', ({ slowT }) => slowT > 0],
  ['shield', '#f5b83d', isShielded],
  ['buff', '#fbbf24', ({ buffT }) => buffT > 0],
  ['phase', '#818cf8', ({ phaseT }) => phaseT > 0],
  ['fly', '#86efac', ({ flyT }) => flyT > 0],
  ['shrunk', '#f87171', ({ shrunkT }) => shrunkT > 0],
  ['blind', '#d1d5db', ({ blindT }) => blindT > 0],
  ['dizzy', '#fbbf24', ({ dizzyT }) => dizzyT > 0],
  ['reveal', '#38bdf8', ({ revealBushT }) => revealBushT > 0],
];
const MOST_BADGES = 4;

export function isShielded({ shield, invincibleT, reviveShieldT }: Fighter): boolean {
  return shield > 0 || invincibleT > 0 || reviveShieldT > 0;
}

/** A number that changes exactly when the fighter's badges do; 0 for none. */
export function badgeKey(fighter: Fighter): number {
  let key = fighter.nextShotMult > 1 ? Math.trunc(fighter.nextShotMult) : 0;
  for (const mark of STATUS_MARKS) key = 2 * key + Number(mark[2](fighter));
  return key;
}

/** When they do not all fit, the last place counts the rest. */
export function badgesOf(fighter: Fighter): Badge[] {
  const badges: Badge[] = STATUS_MARKS.filter(([, , isOn]) => isOn(fighter)).map(([name, colour]) => ({
    name,
    colour,
    text: matchText(`badge.${name}`),
  }));
  if (fighter.nextShotMult > 1)
    badges.push({ name: 'power', colour: '#a78bfa', text: `${Math.trunc(fighter.nextShotMult)}×` });
  if (badges.length <= MOST_BADGES) return badges;
  const rest = badges.splice(MOST_BADGES - 1);
  return [...badges, { name: 'more', colour: '#475569', text: `+${rest.length}` }];
}
