// Without a network the menus have one track, and all fights another. The offline cache keeps both.
import { assetUrl } from '../../platform/assets';
import { battleFile, DEFAULT_BATTLE_TRACK, TRACK_FILES } from './tracks';

const [MENU_TRACK] = TRACK_FILES.lobby;
const FIGHT_TRACK = battleFile(DEFAULT_BATTLE_TRACK);
export const TRACKS_TO_KEEP = [MENU_TRACK, FIGHT_TRACK];
const PLAYS_IN_MENUS = /\/(lobby|scene-(forge|sanctuary))-/;

/** By the file that each address is made of. They hold for the life of the page. */
const addresses = new Map<string, string>();

/** Where a kept track can be had instead of the one at `address`. The browser asks for a part at a time, which no cache gives. */
export async function keptTrackFor(address: string): Promise<string | undefined> {
  const file = PLAYS_IN_MENUS.test(address) ? MENU_TRACK : FIGHT_TRACK;
  const kept = addresses.has(file) ? undefined : await caches.match(assetUrl(file));
  if (kept) addresses.set(file, URL.createObjectURL(await kept.blob()));
  return addresses.get(file);
}
