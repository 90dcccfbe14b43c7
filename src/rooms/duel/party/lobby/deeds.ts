// What a member can do in the lobby: get ready, change fighter; and the leader: choose the mode, remove a guest.
import { creatureSummary } from '../../../../base/save/duel-roster';
import { currentView, onNavigate, render } from '../../../../base/ui/navigation';
import { onRender } from '../../../../base/ui/redraw';
import { report } from '../../../../game/core/report';
import { t } from '../../../../game/core/texts';
import {
  guestsOf,
  memberOf,
  placeWrite,
  type RoomWrite,
  seatClearWrite,
} from '../../../../game/meta/party/members';
import type { PartyMode } from '../../../../game/meta/party/modes';
import { AWAY_UNREADY_MS, orFriend } from '../../../../game/meta/party/start';
import { isSameJson } from '../../../../game/wire/backend/same-json';
import { seatField } from '../../../../game/wire/backend/seats';
import { toast } from '../../util';
import { isFreeToCome, onFreedom } from '../free';
import { guestsLackingCap, modesFor, modeUpdateMsg, nextParty } from '../modes';
import { type Lobby, leaderStartOn, party, type RoomFollower } from '../state';
import { writeQuietly } from './membership';

const TELL_AGAIN_MS = 3000;

export function isReady({ room, uid }: Lobby): boolean {
  return memberOf(room, uid)?.ready === true;
}

export async function toggleReady(lobby: Lobby): Promise<void> {
  const Ready = !isReady(lobby);
  // The match must not start with the fighter before.
  if (Ready) await lobby.seatWrite;
  if (!lobby.life.ended)
    await lobby.write(placeWrite(lobby.place, { Ready })).catch(() => toast(t('party.ready.failed')));
}

export function setPartyMode(lobby: Lobby, mode: PartyMode): void {
  writeQuietly(lobby, { mode }, 'lobby.mode');
}

/** The player's own choice; without a lobby it is for the next invite. False when it cannot be had. */
export function chooseMode(mode: PartyMode): boolean {
  const { lobby } = party;
  if (!modesFor(lobby).includes(mode) || (lobby && lobby.place !== 'host')) return false;
  if (lobby && guestsLackingCap(lobby, mode) > 0) {
    toast(modeUpdateMsg(mode));
    return false;
  }
  if (lobby) setPartyMode(lobby, mode);
  else nextParty.mode = mode;
  render();
  return true;
}

/**
 * The seat is freed in the same write, so a guest who ignores it is out all the same. The room remembers it until the next
 * invite, or a page that was dead would find its way back by itself.
 */
export async function kickMember(lobby: Lobby, uid: string): Promise<void> {
  const guest = guestsOf(lobby.room).find((seated) => seated.uid === uid);
  if (!guest) return;
  party.snapshot?.dropped.add(uid);
  await lobby.write({ kickUid: uid, ...seatClearWrite(guest.place) }).then(
    () => toast(t('party.kick.done', { name: orFriend(guest.name) })),
    () => toast(t('party.kick.failed')),
  );
}

/** Whichever screen chooses, trains or evolves the fighter, the others see it. */
export function keepSeatCreatureCurrent(lobby: Lobby): void {
  let written = memberOf(lobby.room, lobby.uid)?.creature;
  function sync(): void {
    const Creature = creatureSummary();
    if (isSameJson(Creature, written)) return;
    written = Creature;
    const fields: RoomWrite = {
      ...placeWrite(lobby.place, leaderStartOn() ? { Creature } : { Creature, Ready: false }),
      ...(lobby.place === 'host' && { sp: Creature.sp, em: Creature.em }),
    };
    lobby.seatWrite = lobby
      .write(fields)
      .catch((error) => lobby.life.ended || report('lobby.creature', error));
  }
  lobby.life.add(onRender(sync));
  lobby.life.add(onNavigate(sync));
}

/** For a guest: the leader's START waits for one who is in a match of its own. */
export function tellWhenBusy(lobby: Lobby): RoomFollower {
  const { place } = lobby;
  let isTelling = false;
  async function tell(): Promise<void> {
    const isBusy = !isFreeToCome();
    if (place === 'host' || isTelling || (lobby.room[seatField(place, 'Away')] ?? false) === isBusy) return;
    isTelling = true;
    const isTold = await lobby.write(placeWrite(place, { Away: isBusy })).then(
      () => true,
      () => false,
    );
    isTelling = false;
    // The party could not start any more.
    if (!isTold) lobby.life.after(TELL_AGAIN_MS, tell);
  }
  lobby.life.add(onFreedom(tell));
  return tell;
}

/** Who wanders off into the menus does not stay ready. A leader who starts by hand has nothing to take back. */
export function unreadyInMenus(lobby: Lobby): void {
  if (leaderStartOn() && lobby.place === 'host') return;
  let stopWaiting: (() => void) | undefined;
  const unready = () =>
    isReady(lobby) && writeQuietly(lobby, placeWrite(lobby.place, { Ready: false }), 'lobby.unready');
  lobby.life.add(
    onNavigate(() => {
      if (currentView() === 'home' || lobby.countdown?.hasFired) {
        stopWaiting?.();
        stopWaiting = undefined;
      } else {
        stopWaiting ??= lobby.life.after(leaderStartOn() ? AWAY_UNREADY_MS : 0, unready);
      }
    }),
  );
}
