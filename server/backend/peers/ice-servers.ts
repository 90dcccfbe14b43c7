// Where a player's device may ask for its own address, and where it may relay when no direct way is found.
import { createHmac } from 'node:crypto';
import { DAY_MS, SECOND_MS } from '../../../src/game/core/time-units';
import type { IceServer } from '../../../src/game/wire/backend/protocol';
import { type BackendSettings, isTurnUrl } from '../settings';

interface Asker {
  uid: string;
  now: number;
  ownStunUrl: string | undefined;
}

const CREDENTIAL_LIFE_MS = DAY_MS;

/** A STUN address among the settings takes the place of the server's own. */
export function iceServersFor(
  { iceUrls, turnSecret }: BackendSettings,
  { uid, now, ownStunUrl }: Asker,
): IceServer[] {
  const turnUrls = iceUrls.filter(isTurnUrl);
  const stunUrls = iceUrls.filter((url) => !isTurnUrl(url));
  if (!stunUrls.length && ownStunUrl) stunUrls.push(ownStunUrl);
  const username = `${Math.floor((now + CREDENTIAL_LIFE_MS) / SECOND_MS)}:${uid}`;
  const credential = createHmac('sha1', turnSecret).update(username).digest('base64');
  return [{ urls: stunUrls }, { urls: turnUrls, username, credential }].filter(({ urls }) => urls.length);
}
