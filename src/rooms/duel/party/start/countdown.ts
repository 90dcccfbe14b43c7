// The countdown as every member runs it, by the time in the room, and what follows its end until the match starts.
import '../stage/notices.css';
import { serverNow } from '../../../../base/backend';
import type { Lifetime } from '../../../../base/platform/lifetime';
import { elementOf, html, keyed, renderInto } from '../../../../base/ui/html';
import { currentView, go, onNavigate, render } from '../../../../base/ui/navigation';
import { MV } from '../../../../game/core/registry';
import { t } from '../../../../game/core/texts';
import { membersOf, partySize } from '../../../../game/meta/party/members';
import { fighterCount, modeOf, type PartyMode } from '../../../../game/meta/party/modes';
import { countdownText, guestStartWaitMs } from '../../../../game/meta/party/start';
import { matchLog } from '../../host/log';
import { cancelIntro } from '../../intro';
import { releaseMusic } from '../../match/exit';
import { refuseIfNo3d } from '../../online/availability';
import { showMatchFoundReveal } from '../../online/reveal';
import { isFreeToCome } from '../free';
import { leaveParty, showLobby } from '../lobby/membership';
import { type Lobby, leaderStartOn, type RoomFollower } from '../state';
import type { FillingView } from './filling-screen';
import { fighterOf } from './line-up';
import { hostStartPartyMatch } from './match';

/**
 * Turns the time written in the room into a countdown on each member's screen, and leads from its
 * end to the match. followCountdown starts, replaces or ends the countdown as the room changes,
 * countDown ticks, and reachZero picks the way on by place, mode and style. Two nested lifetimes
 * carry it: the inner one ends at zero with the overlay, while the outer one holds the reveal, the
 * filling seats and a guest's wait, and ends with the lobby.
 */
const LOOK_EVERY_MS = 200;
const KINDS_3D = {
  trio: 'trio',
  duos: 'duos',
  versus: 'versus',
  heist: 'partyheist',
  santa: 'partysanta',
} as const;
/** In the older style the seats fill one by one before the reveal. */
const FILL_MS = { least: 250, spread: 4200, full: 700 };

export function followCountdown(lobby: Lobby): RoomFollower {
  return ({ countdownAt }) => {
    // A countdown that the leader has called off may show in the room for a moment longer.
    const at = lobby.place !== 'host' || lobby.isStartSent ? countdownAt : null;
    // Most versions of the room leave the time alone, and a running countdown must not start again
    // for them.
    if (at === lobby.countdown?.at) return;
    // The old one ends before the new one begins, because its ending sets lobby.countdown to null.
    lobby.countdown?.life.end();
    if (at) countDown(lobby, at);
  };
}

function countDown(lobby: Lobby, at: number): void {
  const countdown = { at, life: lobby.life.child(), hasFired: false };
  const ticking = countdown.life.child();
  const overlay = document.body.appendChild(
    elementOf(html`<div id="lobCountdownOverlay" role="status"></div>`),
  );
  let shown = 0;

  function look(): void {
    const msLeft = at - serverNow();
    // Rounded up, so 2400 ms left shows as 3 and the last 200 ms still as 1. It is at least 1
    // while time remains, so the starting value 0 of shown makes the first look draw.
    const second = Math.ceil(msLeft / 1000);
    if (msLeft <= 0) {
      // Stops the ticks and removes the overlay, yet leaves countdown.life running for what
      // follows.
      ticking.end();
      countdown.hasFired = true;
      reachZero(lobby, countdown.life);
    } else if (second !== shown) {
      shown = second;
      MV.sfx?.countdown(second);
      renderInto(
        overlay,
        keyed(second, html`<b class="title">${countdownText(msLeft, leaderStartOn())}</b>`),
      );
      render();
    }
  }

  lobby.countdown = countdown;
  countdown.life.add(() => {
    lobby.countdown = null;
  });
  ticking.add(() => overlay.remove());
  ticking.every(LOOK_EVERY_MS, look);
  // The first look comes by timer too, so a time that has already passed reaches zero after the
  // follower has returned, not in the midst of it.
  ticking.after(0, look);
}

function reachZero(lobby: Lobby, life: Lifetime): void {
  const mode = modeOf(lobby.room);
  // A device that cannot show the mode leaves the party instead of holding up its start.
  if (refuseIfNo3d(KINDS_3D[mode])) {
    leaveParty();
    return;
  }
  // Set before the check below, so a guest who is busy with a match of its own also leaves the
  // party if no start comes.
  if (lobby.place !== 'host') awaitStart(life, mode);
  // Nobody is torn out of a match of its own.
  if (lobby.place !== 'host' && !isFreeToCome()) return;
  showLobby();
  // Guests run the same reveal but start nothing. The leader's lifetime is checked because the
  // reveal may finish after the countdown was called off.
  const start = () => lobby.place === 'host' && !life.ended && hostStartPartyMatch(lobby);
  if (mode === 'versus') start();
  else if (leaderStartOn()) reveal(lobby, life, start);
  else fillSeats({ mode, filled: partySize(lobby.room) }, life, () => reveal(lobby, life, start));
}

function awaitStart(life: Lifetime, mode: PartyMode): void {
  const ms = guestStartWaitMs(mode);
  matchLog('lobby-wait-start', { mode, ms });
  // Starting the match ends the lobby's lifetime and this timer with it.
  life.after(ms, () => {
    matchLog('lobby-start-timeout', { mode, ms });
    leaveParty(t('party.net.hoststartfailed'));
  });
}

function reveal({ room, uid }: Lobby, life: Lifetime, done: () => void): void {
  const members = membersOf(room);
  const fighters = members.map((member) => ({ ...fighterOf(member), uid: member.uid }));
  // Covers a countdown called off in mid-reveal, and also the start of the match, which ends the
  // same lifetime.
  life.add(() => {
    cancelIntro();
    releaseMusic();
  });
  const mySlot = members.findIndex((member) => member.uid === uid);
  showMatchFoundReveal(fighters, done, mySlot, { online: true, showcase: false });
}

function fillSeats(view: FillingView, life: Lifetime, done: () => void): void {
  // One delay for each empty seat, from 250 ms to just under 4450 ms.
  const delays = Array.from(
    { length: fighterCount(view.mode) - view.filled },
    () => FILL_MS.least + Math.random() * FILL_MS.spread,
  );
  go('duosmm', view);
  // Added after go, so that opening the screen does not itself count as leaving the party.
  life.add(onNavigate(() => leaveParty()));
  life.add(() => currentView() === 'duosmm' && go('home'));
  for (const delay of delays) {
    life.after(delay, () => {
      // Raises the count on the very object given to go, then has the screen drawn again.
      view.filled += 1;
      render();
    });
  }
  life.after(Math.max(...delays) + FILL_MS.full, done);
}
