// The order of the roster, which a swipe on a creature's page also follows. It is kept until the page is closed.
import { type CreatureRecord, S } from '../../../base/save';
import { locale } from '../../../game/core/texts';
import { orderedRoster, type RosterSort } from '../../../game/meta/collection/roster';

export const order: { sort: RosterSort } = { sort: 'power' };

export function rosterInOrder(): CreatureRecord[] {
  return orderedRoster(S, order.sort, locale());
}
