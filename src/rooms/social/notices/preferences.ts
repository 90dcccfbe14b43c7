// Which notices the player wants, and when none. Kept on the device, and with the account for whoever sends them.
import { doc } from '../../../base/backend';
import { localStore } from '../../../base/platform/storage';
import { timeZone } from '../../../base/social/play-time';
import { social } from '../../../base/social/state';
import { keys } from '../../../game/core/keys';
import { isRecord } from '../../../game/core/records';
import { report } from '../../../game/core/report';

type Preferences = ReturnType<typeof preferencesFrom>;

export const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

export function preferences(): Preferences {
  return preferencesFrom(localStore.getJson(keys.notifPrefs));
}

export function changePreferences(change: Partial<Preferences>): void {
  if (!localStore.setJson(keys.notifPrefs, { ...preferences(), ...change }))
    report('push.prefs.write', 'not stored');
  if (social.account) syncPreferences().catch((error) => report('push.prefs.sync', error));
}

/** A device that has no choices of its own yet takes the account's, and does not write its defaults over them. */
export async function syncPreferences(): Promise<void> {
  const backend = await social.connect();
  const stored = doc('noticePreferences', backend.uid);
  if (localStore.get(keys.notifPrefs) === null)
    localStore.setJson(keys.notifPrefs, preferencesFrom(await backend.read(stored)));
  await backend.merge(stored, { ...preferences(), tz: timeZone() });
}

function preferencesFrom(stored: unknown) {
  const given = isRecord(stored) ? stored : {};
  const hourOr = (value: unknown, usual: number) => HOURS.find((hour) => hour === value) ?? usual;
  return {
    requests: given.requests !== false,
    invites: given.invites !== false,
    pings: given.pings !== false,
    quiet: given.quiet !== false,
    quietStart: hourOr(given.quietStart, 21),
    quietEnd: hourOr(given.quietEnd, 8),
  };
}
