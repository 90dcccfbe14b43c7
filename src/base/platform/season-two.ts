// Asks the winter season, which stands on the app's window so that frames can reach it too.
import { isRecord } from '../../game/core/records';
import { attempt } from '../../game/core/report';

/** False while the seasons are not part of the game. */
export function askSeasonTwo(question: 'isActive' | 'isLive' | 'dressingOn'): boolean {
  const answer = attempt('season.ask', () => {
    const season: unknown = Reflect.get(globalThis, 'MVSeason2') ?? Reflect.get(appWindow(), 'MVSeason2');
    return isRecord(season) && typeof season[question] === 'function' && season[question]();
  });
  return Boolean(answer);
}

/** Only a parent of our own origin has a `frameElement` to show us. */
function appWindow(): object {
  return globalThis.frameElement ? globalThis.parent : globalThis;
}
