// Words a knock-out for the feed: whose side each fighter is on, whether it earns the big banner, and the own streak.
import type { Fighter } from '../../../../game/sim';
import type { KnockOut, KnockOutFighter } from '../overlay/ko-banner';
import { teamCount } from '../results-card';
import { fighterLabel, matchText } from '../texts';

/**
 * Measured from the previous own knock-out, not from the first of the streak.
 */
const STREAK_SECONDS = 3.5;

export class KnockOutTeller {
  private streak = 0;
  /**
   * Makes the gap before the first own knock-out infinite, so that one starts a streak of 1.
   */
  private streakAt = Number.NEGATIVE_INFINITY;

  constructor(
    private readonly fighters: readonly Fighter[],
    private readonly isMe: (slot: number) => boolean,
  ) {}

  tell(hero: Fighter, killer: Fighter | undefined, victim: Fighter, now: number): KnockOut {
    const entrants = this.fighters.filter(({ isClone }) => !isClone);
    const teams = teamCount(entrants);
    // Six entrants in two teams give 2 < 6, a team game; six teams of one give 6 < 6, which is
    // none.
    const teamGame = teams >= 2 && teams < entrants.length;
    const isFriend = (fighter?: Fighter) => fighter === hero || (teamGame && fighter?.team === hero.team);
    // Without teams, two strangers are both neutral, and only whoever meets the hero is an enemy.
    const entry = (fighter: Fighter, opponent?: Fighter): KnockOutFighter => ({
      sp: fighter.sp,
      stage: fighter.stage,
      type: fighter.type,
      name: this.isMe(fighter.idx) ? matchText('name.you') : fighterLabel(fighter.name, fighter.sp),
      side: isFriend(fighter) ? 'ally' : teamGame || isFriend(opponent) ? 'enemy' : 'neutral',
    });

    const mine = killer === hero;
    const myDeath = victim === hero;
    if (mine) {
      // Own knock-outs at 10, 13 and 17 seconds give streaks of 1, 2 and 1, since the last gap is
      // 4 seconds.
      this.streak = now - this.streakAt > STREAK_SECONDS ? 1 : this.streak + 1;
      this.streakAt = now;
    }
    return {
      killer: killer ? entry(killer, victim) : null,
      victim: entry(victim, killer),
      hero: mine || myDeath || (isFriend(killer) && !isFriend(victim)),
      streak: mine ? this.streak : 0,
      myDeath,
    };
  }
}
