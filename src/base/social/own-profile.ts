// What the player shows of themselves, and how it is written: three fields go to a document that only friends read.
import { funFlags } from '../../game/core/flags';
import { cardWire } from '../../game/meta/player-card';
import { displayedDailyTitle } from '../../game/meta/progression/daily-login';
import { publicRoster } from '../../game/meta/social/public-roster';
import { type PartialWrite, remove, type Write } from '../../game/wire/backend/requests';
import { type Backend, doc, type Fields, write } from '../backend';
import { trustedTime } from '../platform/clock';
import { S } from '../save';
import { creatureSummary, publicCreature } from '../save/duel-roster';
import { plainPaint } from '../ui/markup/trainer';

const MOST = { count: 1_000_000_000, portrait: 999 };

/** The server refuses a whole write for one number out of range, and the player would look offline for good. */
const counted = (value: number, most = MOST.count) => Math.min(Math.max(0, Math.floor(value)), most);

export function publicProfile(): Fields<'user'> {
  const roster = publicRoster(S.creatures, [S.favoriteUid, S.selectedFighter]);
  return {
    trophies: counted(S.trophies),
    wins: counted(S.wins),
    losses: counted(S.losses),
    creature: creatureSummary(),
    creatures: roster.map((creature) => publicCreature(creature)),
    favoriteUid: S.favoriteUid ?? null,
    badges: S.badges ?? [],
    trainerLvl: counted(S.lvl),
    trainerPortrait: S.trainerPortrait === null ? null : counted(S.trainerPortrait, MOST.portrait),
    badgePic: S.badgePic ?? null,
    iconBg: plainPaint(S.iconBg) ?? null,
    dailyTitleId: displayedDailyTitle(S, trustedTime.now())?.id ?? null,
    card: cardWire(S),
  };
}

export function writeProfile(backend: Backend, fields: PartialWrite<'user'>): Promise<void> {
  return backend.commit(profileWrites(backend.uid, fields));
}

function profileWrites(uid: string, fields: PartialWrite<'user'>): Write[] {
  const { tag, matchRoomId, watchers, ...open } = fields;
  const hasPrivateFields = [tag, matchRoomId, watchers].some((value) => value !== undefined);
  if (!funFlags.on('profilePrivate') || !hasPrivateFields) return [write.merge(doc('user', uid), fields)];
  // Copies that were once public go as well.
  const shown = { ...open, tag: remove(), matchRoomId: remove(), watchers: remove() };
  return [
    write.merge(doc('user', uid), funFlags.on('profilePrivateOnly') ? shown : fields),
    write.merge(doc('privateProfile', uid), { tag, matchRoomId, watchers }),
  ];
}

/** The own profile or a friend's, with the private fields laid over it. */
export async function readWholeProfile(backend: Backend, uid: string): Promise<Fields<'user'> | null> {
  const [open, forFriends] = await Promise.all([
    backend.read(doc('user', uid)),
    // Refused for someone who is no friend any more.
    funFlags.on('profilePrivate') ? backend.read(doc('privateProfile', uid)).catch(() => null) : null,
  ]);
  return open && { ...open, ...forFriends };
}
