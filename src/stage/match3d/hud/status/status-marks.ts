// Which status wears which badge or ring, and the badges and the ring of a fighter.
import type { DuelState, Fighter } from '../../../../game/sim';
import { heroRef } from '../../../kit3d/page/hero-ref';
import { type MatchTextKey, matchText } from '../texts';

type StatusName = MatchTextKey extends infer Key ? (Key extends `badge.${infer Name}` ? Name : never) : never;

export interface Badge {
  /** Names its picture. */
  name: StatusName | 'power' | 'more';
  /** Spoken, and shown when the picture is missing. */
  text: string;
  colour: string;
}

type World = Pick<DuelState, 'arena'>;
type IsOn = (fighter: Fighter, world: World) => boolean;
type StatusMark = readonly [name: StatusName, colour: string, isOn: IsOn];

interface StatusRing {
  colour: number;
  /** Radians a second of its pulse. */
  beat: number;
  isOn: IsOn;
}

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
  ['reveal', '#38bdf8', seesIntoNearBush],
];
/** The most urgent come first in the table. */
const MOST_BADGES = { own: 4, other: 2 } as const;

const LOW_HEALTH = 0.25;
/** A bush whose edge is farther away than this is of no concern yet. */
const NEAR_BUSH = 60;
/** The most urgent first: a fighter wears only one, or the rings would bury it. */
const STATUS_RINGS: readonly StatusRing[] = [
  { colour: 0xffe9a0, beat: 0, isOn: ({ superActiveT }) => superActiveT > 0 },
  { colour: 0x818cf8, beat: 0, isOn: ({ phaseT }) => phaseT > 0 },
  {
    colour: 0xe9d5ff,
    beat: 5.5,
    isOn: ({ hasSuper, superReady, idx }) => hasSuper && superReady && idx !== heroRef.i,
  },
  { colour: 0xff3030, beat: 10.4, isOn: ({ hp, max }) => hp < LOW_HEALTH * max },
  // On anyone else this blue would say "ally".
  {
    colour: 0x38bdf8,
    beat: 4,
    isOn: (fighter, world) => fighter.idx === heroRef.i && seesIntoNearBush(fighter, world),
  },
];

export function statusRing(fighter: Fighter, world: World): StatusRing | undefined {
  return STATUS_RINGS.find(({ isOn }) => isOn(fighter, world));
}

export function isShielded({ shield, invincibleT, reviveShieldT }: Fighter): boolean {
  return shield > 0 || invincibleT > 0 || reviveShieldT > 0;
}

/** A number that changes exactly when the fighter's badges do; 0 for none. */
export function badgeKey(fighter: Fighter, world: World): number {
  let key = fighter.nextShotMult > 1 ? Math.trunc(fighter.nextShotMult) : 0;
  for (const mark of STATUS_MARKS) key = 2 * key + Number(mark[2](fighter, world));
  return key;
}

/** When the own ones do not all fit, the last place counts the rest. */
export function badgesOf(fighter: Fighter, world: World, whose: keyof typeof MOST_BADGES): Badge[] {
  const badges: Badge[] = STATUS_MARKS.filter(([, , isOn]) => isOn(fighter, world)).map(([name, colour]) => ({
    name,
    colour,
    text: matchText(`badge.${name}`),
  }));
  if (fighter.nextShotMult > 1)
    badges.push({ name: 'power', colour: '#a78bfa', text: `${Math.trunc(fighter.nextShotMult)}×` });
  const most = MOST_BADGES[whose];
  if (badges.length <= most || whose === 'other') return badges.slice(0, most);
  const rest = badges.splice(most - 1);
  return [...badges, { name: 'more', colour: '#475569', text: `+${rest.length}` }];
}

/** Every landed hit grants this sight, so in the open its mark would hardly ever be off. */
function seesIntoNearBush(fighter: Fighter, { arena }: World): boolean {
  if (fighter.revealBushT <= 0) return false;
  // Asked several times a frame, so it leaves no garbage behind.
  for (const { x, y, r } of arena.bushes)
    if ((x - fighter.x) ** 2 + (y - fighter.y) ** 2 < (r + NEAR_BUSH) ** 2) return true;
  return false;
}
