// The invites that wait for the player, and the answers to them.
import { type Backend, doc, query, serverNow, serverTime } from '../../../../base/backend';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { localStore } from '../../../../base/platform/storage';
import { readMap } from '../../../../base/social/sent';
import { isBlocked } from '../../../../base/social/state';
import { render } from '../../../../base/ui/navigation';
import { funFlags } from '../../../../game/core/flags';
import { keys } from '../../../../game/core/keys';
import { finiteOr } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { MV } from '../../../../game/core/registry';
import { report } from '../../../../game/core/report';
import { type Invite, invitesWorthKeeping, type ReplyStatus } from '../../../../game/meta/party/invites';
import { modeOf, type PartyMode, USUAL_MODE } from '../../../../game/meta/party/modes';

/**
 * Refused again and again, the watch waits 2, 4, 8, 16 and then 30 seconds each time, as 32 is cut
 * to the most. One list that arrives sets the wait back to 2.
 */
const RETRY_MS = { first: 2000, most: 30_000 };
const MUTE_MS = 600_000;
const PUSH_QUESTION_MS = 1500;

let backend: Backend | undefined;
/** Oldest first. */
let invites: Invite[] = [];
let onChange = () => {};
/** Their documents may show once more before they are gone. */
const consumed = new Set<string>();
/**
 * Ids for which "seen" has been dealt with, because the card is evaluated over and over while an
 * invite waits.
 */
const seen = new Set<string>();
const roomModes = new Map<string, PartyMode | undefined>();

export const inviteWatch = { start, refresh, invites: (): readonly Invite[] => invites };

/** Until `life` ends. A watch that is refused is tried again, ever more slowly. */
function start(connected: Backend, life: Lifetime, changed: () => void): void {
  function listen(retryMs: number): void {
    let waitMs = retryMs;
    const stop = connected.watchList(
      query('invites', { uid: connected.uid }),
      ({ rows }) => {
        waitMs = RETRY_MS.first;
        invites = rows.map(({ id, fields }) => ({ ...fields, id })).filter(({ id }) => !consumed.has(id));
        refresh();
      },
      () => life.after(waitMs, () => listen(Math.min(2 * waitMs, RETRY_MS.most))),
    );
    life.add(stop);
  }
  backend = connected;
  onChange = changed;
  listen(RETRY_MS.first);
  // The list is emptied before the refresh, so the refresh finds nothing to prune and deletes no
  // documents. It only lets the card close and the screen be drawn without invites.
  life.add(() => {
    invites = [];
    refresh();
  });
}

/** Drops what has run out or is unwelcome, and looks at the rest again. */
function refresh(): void {
  // Mutes are held against the device's clock, which also wrote them, and the age of invites
  // against the server's. An inviter without a mute, or with an unreadable one, counts as 0 and is
  // welcome.
  const mutes = readMap(keys.inviteMute);
  const isWelcome = ({ fromUid }: Invite) =>
    !isBlocked(fromUid) && finiteOr(own(mutes, fromUid), 0) <= Date.now();
  const kept = invitesWorthKeeping(invites.filter(isWelcome), serverNow());
  // What is not kept is deleted from the backend too, and its id remembered, so the next list from
  // the watch cannot bring it back.
  for (const invite of invites) if (!kept.includes(invite)) remove(invite, 'invite.prune');
  invites = kept;
  onChange();
  render();
}

/**
 * Takes the invite away without telling the inviter. Whoever is owed an answer gets it through
 * `answerInvite`, which replies first and then comes here.
 */
export function consumeInvite(invite: Invite): void {
  remove(invite, 'invite.consume');
  invites = invites.filter(({ id }) => id !== invite.id);
  refresh();
}

export function noteSeen(invite: Invite): void {
  if (!seen.has(invite.id)) reply(invite, 'seen');
  seen.add(invite.id);
}

export function answerInvite(invite: Invite, status: 'joining' | 'declined'): void {
  reply(invite, status);
  consumeInvite(invite);
  setTimeout(() => MV.social.askForPush('invite'), PUSH_QUESTION_MS);
}

export function muteInviter(invite: Invite): void {
  // Mutes that have run out are left behind as the map is written again, so it does not grow with
  // every inviter ever muted.
  const running = Object.entries(readMap(keys.inviteMute)).filter(
    ([, until]) => finiteOr(until, 0) > Date.now(),
  );
  // The new entry stands last and so replaces an earlier one for the same inviter: the ten minutes
  // start afresh.
  localStore.setJson(
    keys.inviteMute,
    Object.fromEntries([...running, [invite.fromUid, Date.now() + MUTE_MS]]),
  );
  // Comes after the mute is stored, since the refresh that follows reads it and thereby prunes the
  // other invites from the same trainer as well.
  answerInvite(invite, 'declined');
}

/** An invite names only "versus" or "trio"; the party's real mode is read from its room. Undefined until then. */
export function invitedMode({ mode, roomId }: Invite): PartyMode | undefined {
  if (mode === 'versus') return mode;
  if (!roomModes.has(roomId)) {
    // Entered before the read begins. The function is called while drawing, and `has` must already
    // be true at the next drawing, or each one would start another read.
    roomModes.set(roomId, undefined);
    // A room that cannot be read counts as having the usual mode. The drawing at the end is what
    // brings the found mode onto the screen.
    void backend
      ?.read(doc('room', roomId))
      .then(modeOf, () => USUAL_MODE)
      .then((found) => roomModes.set(roomId, found))
      .then(render);
  }
  return roomModes.get(roomId);
}

/**
 * The id is noted at once, without waiting for the deletion, so the invite stays away even if the
 * deletion is slow or fails.
 */
function remove({ id }: Invite, tag: string): void {
  consumed.add(id);
  backend?.delete(doc('invite', backend.uid, id)).catch((error) => report(tag, error));
}

function reply({ fromUid, roomId }: Invite, status: ReplyStatus): void {
  // Two flags decide what the inviter hears: "declined" goes by `inviteAnswers`, while "seen" and
  // "joining" go by `inviteStates`. Switched off, the reply is left out and the invite is still
  // consumed.
  if (!funFlags.on(status === 'declined' ? 'inviteAnswers' : 'inviteStates')) return;
  // There is one document for each pair of inviter and invited, so a later reply takes the place
  // of the earlier one: "joining" overwrites "seen".
  backend
    ?.set(doc('inviteReply', fromUid, backend.uid), { roomId, status, at: serverTime() })
    .catch((error) => report('invite.reply', error));
}
