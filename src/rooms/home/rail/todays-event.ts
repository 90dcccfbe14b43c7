// The event behind the rail's button and the event card.
import { offered } from '../../../base/ui/slots';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { openMutationEventIntro } from '../on-demand';
import type { TodaysEvent } from '../openings';

/** Without an event hall, the Mutation Showdown is the event of every day. */
export function todaysEvent(): TodaysEvent {
  const name = t('events.def.name.mutationshow');
  const open = () => openMutationEventIntro({ name, enter: () => MV.DuelApp.startMutationShowdown() });
  return offered('todaysEvent') ?? { name, description: t('lobby.card.mutations'), open };
}
