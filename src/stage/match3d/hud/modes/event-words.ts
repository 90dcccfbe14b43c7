// What the rules of each mode announce. One banner at most for an event; most events have none.
import type { DuelEvent, DuelState, Fighter } from '../../../../game/sim';
import { countText, fighterLabel, formatInt, type MatchTextKey, matchText, upperText } from '../texts';

/**
 * The order matches the parameters of `MatchHud.banner`, which receives the tuple spread out.
 */
type Banner = readonly [text: string, colour: string, sub?: string];

export const BANNER_COLOURS = {
  good: '#4ade80',
  bad: '#f87171',
  prize: '#ffd34d',
  alert: '#facc15',
  shard: '#c084fc',
  mutation: '#a78bfa',
} as const;

const { good, bad, prize, alert, shard, mutation } = BANNER_COLOURS;

/**
 * Handles what several modes share and passes all other events to `heistBannerFor`. Undefined
 * means that nothing is announced.
 */
export function bannerFor(event: DuelEvent, state: DuelState, hero: Fighter): Banner | undefined {
  // Some events carry no `idx`. The `in` test makes this false for them and lets the types narrow.
  const concernsHero = 'idx' in event && event.idx === hero.idx;
  switch (event.type) {
    case 'respawn':
      if (!concernsHero) return undefined;
      // Timed rules come first, so a timed match gets the plain text even if it has duos as well.
      if (state.rules?.timed) return words('mh.respawned', good);
      return state.duos ? words('mh.backIn', good, 'mh.revived') : undefined;
    case 'rally':
      return words('mh.rally', shard, 'mh.contestIt');
    case 'objTele':
      return words('mh.cacheIncoming', prize, 'mh.goOrHold');
    case 'cloneReady':
      return concernsHero ? words('mh.cloneReady', mutation) : undefined;
    case 'mutWave':
      // The first wave passes without a banner; round 2 is the first to be announced.
      return event.round > 1 ? [countText('mh.mutWave', event.round), mutation] : undefined;
    case 'eliminate':
      // In a match without a Santa the right side is undefined, so no fighter's index equals it
      // and the event stays silent.
      if (event.idx !== state.rules?.santa?.idx) return undefined;
      return words(concernsHero ? 'mh.santaFell' : 'mh.santaDown', prize);
    default:
      return heistBannerFor(event, state, hero);
  }
}

export function santaIntroduction(santa: Fighter, hero: Fighter): Banner {
  // Compared by identity, so both must be the objects of the same state.
  if (santa === hero) return words('mh.youSanta', prize, 'mh.santaPerks');
  return [matchText('mh.otherSanta', { name: santaName(santa) }), '#ff5a5a', matchText('mh.santaTeam')];
}

export function santaName(santa: Fighter): string {
  return upperText(fighterLabel(santa.name, matchText('name.santa')));
}

function heistBannerFor(event: DuelEvent, { rules }: DuelState, hero: Fighter): Banner | undefined {
  switch (event.type) {
    case 'hsOvertime':
      return words('mh.overtime', alert);
    case 'hsTick':
      // The first kickoff follows the match's own count, and its time is for reading the goal.
      return rules?.heist?.fk ? undefined : [formatInt(event.n), '#fff1b8'];
    case 'hsGo':
      return words('mh.go', '#ffb02e');
    case 'hsKickoff':
      return event.first ? words('mh.heist', prize, 'mh.heistGoal') : undefined;
    case 'hsCapture':
      // Here the event's team is the one that scored. In the breach below it is the team whose
      // vault was broken, so the same test leads to the opposite colours.
      return event.team === hero.team ? words('mh.teamScores', good) : words('mh.theyScored', bad);
    case 'hsBreach':
      return event.team === hero.team ? words('mh.vaultYours', bad) : words('mh.vaultTheirs', prize);
    case 'hsPickup':
      return event.idx === hero.idx ? words('mh.haveEgg', prize, 'mh.runHome') : undefined;
    case 'hsDrop':
      return words('mh.eggDropped', alert);
    // Both events share one banner, whichever team the egg belongs to.
    case 'hsReturn':
    case 'hsHome':
      return words('mh.eggReturned', '#7cff9b');
    default:
      return undefined;
  }
}

function words(text: MatchTextKey, colour: string, sub?: MatchTextKey): Banner {
  // Without a `sub` key the third entry stays undefined and no text is looked up.
  return [matchText(text), colour, sub && matchText(sub)];
}
