// What a party makes of the lobby's controls: PLAY, the mode button, the bar over the stage, and the player's own pill.
import './controls.css';
import { serverNow } from '../../../../base/backend';
import { type Content, html } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import type { Offers } from '../../../../base/ui/slots';
import { inCapitals } from '../../../../game/core/capitals';
import { funFlags } from '../../../../game/core/flags';
import { t } from '../../../../game/core/texts';
import { guestsOf, membersOf } from '../../../../game/meta/party/members';
import { isThreeSeatMode, modeOf, USUAL_MODE } from '../../../../game/meta/party/modes';
import { hostStartState, orFriend, pillFor } from '../../../../game/meta/party/start';
import { shownName } from '../../../../game/meta/social/trainer';
import { toast } from '../../util';
import { isReady, toggleReady } from '../lobby/deeds';
import { leaveParty } from '../lobby/membership';
import { modeName, modePictureHTML } from '../modes';
import { groupQuickMatch } from '../start/group';
import { partyStartInputs, pressPartyStart } from '../start/leader';
import {
  formedLobby,
  isAwaitingParty,
  isUnsureOfParty,
  type Lobby,
  leaderStartOn,
  party,
  returningMembers,
  standingLobby,
} from '../state';
import { bubbleHTML, openPartyChat } from './chat';
import { pillHTML } from './podiums';
import { hiddenPicksOn } from './profiles';
import { openPartyModeSheet } from './sheets';

/**
 * Turns the state of the party into what the lobby's controls say and do. Everything is worked out
 * afresh from the lobby at each drawing, and presses are passed on to the deeds, start and sheet
 * modules. Three situations run through it: a standing lobby, a formed one with more to offer, and
 * a party that is still awaited and may have no lobby yet. Whether the leader starts the match or
 * everyone readies up decides most of the wording.
 */
type PlayButton = Omit<Offers['play'], 'mode'>;

const MODE_PICTURE = 34;

export function partyPlayButtons(): Offers['play'] | undefined {
  const awaits = isAwaitingParty();
  // A lobby that does not stand still counts while its party is awaited, so its mode and button
  // stay in view.
  const lobby = standingLobby() ?? (awaits ? party.lobby : null);
  if (!lobby) return awaits ? waitingButton() : undefined;
  const mode = modeOf(lobby.room);
  const isLeader = lobby.place === 'host';
  return {
    ...(isLeader && (leaderStartOn() || !formedLobby()) ? startButton(lobby) : readyButton(lobby)),
    mode: {
      name: modeName(mode),
      icon: modePictureHTML(mode, MODE_PICTURE),
      note: t(isLeader ? 'home.mode.change' : 'home.mode.leaderpicks'),
      open: () => openPartyModeSheet(lobby),
    },
  };
}

export function partyBarHTML(): Content {
  // The two differ on purpose: any standing lobby gets the bar with its hint, but stakes, quick
  // match and chat need a formed one.
  const [lobby, formed] = [standingLobby(), formedLobby()];
  if (!lobby && !isAwaitingParty()) return null;
  const stakes = formed && t(modeOf(formed.room) === 'versus' ? 'party.stakes.fun' : 'party.stakes.trophies');
  return html`<div id="partyBar" class="glass">
    <button type="button" id="partyLeave" class="iconbtn back-close" data-takes @click=${() => leaveParty()}>
      <span>${t('party.bar.leave')}</span></button>
    <p>${stakes && html`<b id="partyFun" data-fit="7" data-may-cut>${stakes}</b>`}
      <span id="partyHint" role="status" data-may-cut>${lobby ? hintFor(lobby) : waitingHint()}</span></p>
    ${
      formed &&
      offersQuickMatch(formed) &&
      html`<button type="button" id="partyQuickMatch" class="iconbtn" title=${t('party.bar.quick')}
      @click=${() => groupQuickMatch(formed)}>${icon('swords', 24)}<span>${t('party.bar.quick')}</span></button>`
    }
    ${
      formed &&
      html`<button type="button" id="qcBtn" class="iconbtn" aria-label=${t('chat.quick.open')}
      @click=${() => openPartyChat(formed)}>${icon('chat', 24)}</button>`
    }
  </div>`;
}

export function ownPillHTML(): Content {
  const lobby = formedLobby();
  if (!lobby) return null;
  // The leader's pill is drawn whatever the `homeTopChip` flag says; the others depend on it. The
  // bubble is added in either case.
  const isLeader = leaderStartOn() && lobby.place === 'host';
  const pill = pillFor({ place: lobby.place, ready: isReady(lobby) }, leaderStartOn());
  return [(isLeader || funFlags.on('homeTopChip')) && pillHTML(pill, 'mine'), bubbleHTML(lobby.uid)];
}

function startButton(lobby: Lobby): PlayButton {
  const { enabled, label, waitsFor } = hostStartState(partyStartInputs(lobby));
  // Somebody being waited for outranks the ordinary label. The waiting look does not disable the
  // button: a press still reaches `pressPartyStart`, also during a countdown.
  return {
    ...(waitsFor ? waitingWords(waitsFor) : { label }),
    look: enabled && !lobby.countdown ? undefined : 'waiting',
    press: () => void pressPartyStart(lobby),
  };
}

function waitingWords(name: string): Pick<PlayButton, 'label' | 'sub'> {
  return {
    label: t('party.lstart.waiting-short'),
    sub: t('party.lstart.waiting-for', { name: inCapitals(name) }),
  };
}

function readyButton(lobby: Lobby): PlayButton {
  // The label names what the press will do, not how things stand: a ready player reads the words
  // for taking it back.
  const [ready, unready] = leaderStartOn()
    ? [t('party.pill.ready'), t('party.lstart.hold-on')]
    : [t('party.ready.up'), t('party.ready.unready')];
  const press = () => void toggleReady(lobby);
  return isReady(lobby) ? { label: unready, look: 'armed', press } : { label: ready, press };
}

/** Alone, the player would end the party that is about to be back. */
function waitingButton(): Offers['play'] {
  // While unsure, no name is shown. Otherwise the first returning member is read without a check,
  // so the list must not be empty whenever `isUnsureOfParty` is false.
  const isUnsure = isUnsureOfParty();
  const explain = () => toast(isUnsure ? t('party.hint.connecting') : waitingHint());
  const mode = party.snapshot?.mode ?? USUAL_MODE;
  return {
    ...(isUnsure
      ? { label: t('party.lstart.connecting-label') }
      : waitingWords(orFriend(returningMembers()[0].name))),
    look: 'waiting',
    press: explain,
    mode: { name: modeName(mode), icon: modePictureHTML(mode, MODE_PICTURE), note: '', open: explain },
  };
}

function offersQuickMatch({ place, room, countdown }: Lobby): boolean {
  // Only for a pair: the host, exactly one guest, and a mode that does not need three seats. With
  // two guests, or once the countdown runs, the button goes.
  return place === 'host' && !countdown && !isThreeSeatMode(modeOf(room)) && guestsOf(room).length === 1;
}

function waitingHint(): string {
  // Only the first is named, however many are awaited.
  const [awaited] = returningMembers();
  return awaited
    ? t('party.lstart.waiting-back', { name: shownName(awaited.name) })
    : t('party.hint.connecting');
}

function hintFor(lobby: Lobby): string {
  const { room, place, countdown } = lobby;
  // The order of the cases matters: a countdown outranks everything, and an empty party is asked
  // to invite before any hint about modes or readiness.
  if (countdown) {
    // Rounded up, so 2,300 ms left reads as 3 and the last second as 1. At zero or below it says
    // go.
    const n = Math.ceil((countdown.at - serverNow()) / 1000);
    return leaderStartOn() || n <= 0 ? t('party.countdown.go') : t('party.countdown.in', { n });
  }
  if (guestsOf(room).length === 0) return t('party.hint.invite');
  if (!leaderStartOn()) return olderStyleHint(lobby);
  if (place === 'host') return t('party.lstart.host-hint');
  return t('party.lstart.guest-hint', {
    name: room.hostName ? shownName(room.hostName) : t('party.lstart.leader-default'),
  });
}

function olderStyleHint(lobby: Lobby): string {
  const mode = modeOf(lobby.room);
  if (membersOf(lobby.room).every(({ ready }) => ready)) {
    // Only the host is told what stands in the way. For a guest this is `false`, and the text for
    // the mode follows.
    const obstacle = lobby.place === 'host' && hostStartState(partyStartInputs(lobby)).reason;
    return obstacle || t(`party.hint.ready.${mode}`);
  }
  if (hiddenPicksOn()) return t('party.hint.versushidden');
  // `trio` and `duos` share one text. Any other mode needs its own under `party.hint.`, and every
  // mode needs one under `party.hint.ready.`.
  return t(mode === 'trio' || mode === 'duos' ? 'party.hint.showdown' : `party.hint.${mode}`);
}
