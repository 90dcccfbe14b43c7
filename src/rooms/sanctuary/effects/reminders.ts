// What the sanctuary asks to be reminded of, in words. The first script carries this.
import { mvNow } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import type { Reminder } from '../../../base/save/reminders';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { facilityName } from '../../../game/meta/sanctuary/footprints';
import { type ComingEvent, comingEvents } from '../../../game/meta/sanctuary/reminders';

declare module '../../../game/core/registry' {
  interface Modules {
    mvSancNotifPlan(): Reminder[];
  }
}

/** A failure here must not cost the player the other reminders. */
export function plannedReminders(): Reminder[] {
  return attempt('sanctuary.reminders', () => comingEvents(S, mvNow()).map(inWords)) ?? [];
}

function inWords(event: ComingEvent): Reminder {
  const { atMs, kind } = event;
  if (kind === 'full')
    return { atMs, title: t('sanctuary.notif.full-title'), body: t('sanctuary.notif.full-body') };
  const name = facilityName(event.type);
  if (kind === 'built')
    return { atMs, title: t('sanctuary.notif.built-title', { name }), body: t('sanctuary.notif.built-body') };
  const body = t('sanctuary.notif.up-body', { n: event.toLevel });
  return { atMs, title: t('sanctuary.notif.up-title', { name }), body };
}
