// The open friendly rooms, beside the two other ways into one: making it, and a friend's code.
import './rooms.css';
import type { Room } from '../../../../base/net/room-service';
import { assetUrl } from '../../../../base/platform/assets';
import { chosenFighter } from '../../../../base/save/duel-roster';
import { spinnerHTML } from '../../../../base/ui/feel/transition';
import { type Content, html, type Markup, repeat } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { screenHeader, speciesThumbHTML } from '../../../../base/ui/markup';
import type { Screen } from '../../../../base/ui/navigation';
import { classes } from '../../../../base/ui/page';
import { t } from '../../../../game/core/texts';
import { MAX_GUESTS, SEAT_COUNT, SEATS, seatedAt } from '../../../../game/wire/backend/seats';
import { roomTitle } from '../room-names';
import { bringToLife, standHTML } from './stand';

/**
 * The caller of the screen owns this object, changes it in place and renders again. The screen
 * reads it and calls back, and keeps no state of its own.
 */
export interface BrowseView {
  rooms: readonly Room[];
  /** In place of the list, while there is none. */
  message: { text: string; isWait?: boolean } | null;
  /** The id of the room that is being joined; "code" while one is looked up. */
  joining: string | null;
  /** Why that did not work. */
  failure: { at: string; text: string } | null;
  create(): void;
  /** With strangers, for trophies. */
  quickMatch(): void;
  refresh(): void;
  join(room: Room): void;
  /**
   * Gets the text just as it was typed; finding the code in it is left to the receiver.
   */
  joinByCode(typed: string): void;
}

declare module '../../../../base/ui/navigation/types' {
  interface Views {
    browse: BrowseView;
  }
}

const THUMBNAILS = ['map-1-jungle', 'map-2-crystal', 'map-3-coastal', 'map-4-seaside'];

export const browseScreen: Screen<BrowseView> = {
  // Rooms are listed when there are some and no message stands. A message hides rooms that are
  // already known, for instance after a refresh that failed, until the next listing clears it.
  render: ({ arg: view }) => html`${screenHeader({ title: t('rooms.mode.friendly'), wallet: false })}
    <div class="room-browse fills">
      ${view.rooms.length > 0 && !view.message ? listHTML(view) : aloneHTML(view)}
      <div class="room-side">
        <div class="room-ways panel glass">
          <button type="button" class="btn primary room-create" @click=${view.create}>${icon('plus', 22)}${t('rooms.browse.create')}</button>
          <small><b>${t('result.funmatch')}</b><br>${t('rooms.cap.users', { n: MAX_GUESTS })}<br>${t('rooms.cap.bots', { n: SEAT_COUNT })}</small>
          ${codeFormHTML(view)}
        </div>
        <button type="button" class="row room-quick" @click=${view.quickMatch}>${icon('trophy', 30)}
          <span class="row-words"><b>${t('mm.ready.kicker')}</b><small>${t('party.stakes.trophies')}</small></span></button>
      </div>
    </div>`,

  // Runs after either half is drawn, so the root may hold a list and no stand.
  afterRender: ({ root }) => bringToLife(root),
};

function roomThumb(roomId: string): string {
  // The same id gives the same picture at each redraw, with nothing stored in the room. For "ab":
  // 0 * 31 + 97 = 97, then 97 * 31 + 98 = 3105, and 3105 % 4 = 1 picks the second thumbnail. The |
  // 0 keeps the sum a 32-bit integer for long ids.
  const hash = [...roomId].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, 0);
  // The sum can wrap round to a negative number, which would give a negative remainder and no
  // thumbnail, so its size is taken first.
  return `assets/ui/rooms/${THUMBNAILS[Math.abs(hash) % THUMBNAILS.length]}.webp`;
}

function codeFormHTML(view: BrowseView): Markup {
  const submit = (event: SubmitEvent & { currentTarget: HTMLFormElement }) => {
    // Without this the browser would submit the form itself and reload the page. The button has no
    // type, so both a press and the Enter key arrive here.
    event.preventDefault();
    // Read from the form at this moment; the view has no copy of what is being typed.
    view.joinByCode(String(new FormData(event.currentTarget).get('code')));
  };
  return html`<form class="room-code-form" @submit=${submit}>
    <label class="kicker" for="roomCode">${t('rooms.code.ask')}</label>
    <input id="roomCode" class="well" name="code" placeholder="ABCD" autocomplete="off" autocapitalize="characters"
      spellcheck="false" enterkeyhint="go">
    <button class="btn small" ?disabled=${view.joining === 'code'}>${joinLabelHTML(view, 'code')}</button>
    ${failureHTML(view, 'code')}
  </form>`;
}

function listHTML(view: BrowseView): Markup {
  // Keyed by room id, so a row stays with its room when others come and go around it.
  const rows = repeat(
    view.rooms,
    ({ id }) => id,
    (room) => roomHTML(view, room),
  );
  return html`<section class="room-list panel">
    <header><h2>${t('rooms.browse.title')}</h2>${refreshHTML(view)}</header>
    <ul>${rows}</ul>
  </section>`;
}

/** Nobody's room is open, or none is known yet: the player's fighter waits for company. */
function aloneHTML(view: BrowseView): Markup {
  // There are three cases. While waiting, the message stands beside a spinner and there is no
  // refresh button; after a failure, the message comes with the button; without a message, the
  // hint that no room is open has the button too.
  const { message } = view;
  const words = message
    ? html`<span>${message.text}</span>`
    : html`<span><b>${t('rooms.browse.empty')}</b><br><small>${t('rooms.browse.hint')}</small></span>`;
  return standHTML(
    chosenFighter(),
    html`<p class="plate room-note" role="status">${message?.isWait && spinnerHTML('sm')}${words}${!message?.isWait && refreshHTML(view)}</p>`,
  );
}

function refreshHTML({ refresh }: BrowseView): Markup {
  return html`<button type="button" class="iconbtn" aria-label=${t('rooms.browse.refresh')} @click=${refresh}>${icon('refresh', 22)}</button>`;
}

function roomHTML(view: BrowseView, room: Room): Markup {
  // The host has no seat and is not counted here, which is why the label adds 1: two seated guests
  // are shown as 3.
  const guests = SEATS.filter((seat) => seatedAt(room, seat)).length;
  const isFull = guests === MAX_GUESTS;
  // The mode comes from the room's record. One that is not known here is shown as friendly, so the
  // text key below always has one of three endings.
  const mode = room.mode === 'trio' || room.mode === 'versus' ? room.mode : 'friendly';
  // Lit by number and not by who sits where: with 2 guests the pips of seats 1 and 2 are on, even
  // if the guests have seats 1 and 3.
  const pips = SEATS.map((seat) => html`<i class=${classes(seat <= guests && 'on')}></i>`);
  return html`<li class="room-card well">
    <span class="room-thumb"><img src=${assetUrl(roomThumb(room.id))} alt="">${speciesThumbHTML(room.sp, 44)}</span>
    <span class="room-facts">
      <b data-fit="11" data-may-cut>${roomTitle(room)}</b><small data-fit>${t(`rooms.mode.${mode}`)}</small>
      <span class="room-pips" role="img" aria-label=${t('rooms.row.seats', { n: 1 + guests, total: SEAT_COUNT })}>${icon('crown', 14)}${pips}<b>${1 + guests}/${SEAT_COUNT}</b></span>
    </span>
    <button type="button" class="btn small yes" ?disabled=${isFull || view.joining === room.id} @click=${() => view.join(room)}>
      ${isFull ? t('rooms.row.full') : joinLabelHTML(view, room.id)}</button>
    ${failureHTML(view, room.id)}
  </li>`;
}

/**
 * The place is a room's id or "code", as in joining and failure, so one pair of helpers serves the
 * rows and the code form.
 */
function joinLabelHTML({ joining }: BrowseView, at: string): Content {
  return joining === at ? '…' : t('rooms.row.join');
}

function failureHTML({ failure }: BrowseView, at: string): Content {
  // False when there is no failure or it belongs elsewhere, so the sentence appears just beside
  // the button that was pressed.
  return failure?.at === at && html`<p class="room-failure" role="alert">${failure.text}</p>`;
}
