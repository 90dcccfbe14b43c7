// The open friendly rooms, beside the two other ways into one: making it, and a friend's code.
import './rooms.css';
import type { Room } from '../../../../base/net/room-service';
import { assetUrl } from '../../../../base/platform/assets';
import { spinnerHTML } from '../../../../base/ui/feel/transition';
import { type Content, html, type Markup, repeat } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { emptyState, screenHeader, speciesThumbHTML } from '../../../../base/ui/markup';
import type { Screen } from '../../../../base/ui/navigation';
import { classes } from '../../../../base/ui/page';
import { t } from '../../../../game/core/texts';
import { MAX_GUESTS, SEATS, seatedAt } from '../../../../game/wire/backend/seats';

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
  joinByCode(typed: string): void;
}

declare module '../../../../base/ui/navigation/types' {
  interface Views {
    browse: BrowseView;
  }
}

const THUMBNAILS = ['map-1-jungle', 'map-2-crystal', 'map-3-coastal', 'map-4-seaside'];
const SEAT_COUNT = 1 + MAX_GUESTS;

export const browseScreen: Screen<BrowseView> = {
  render: ({
    arg: view,
  }) => html`${screenHeader({ title: t('rooms.mode.friendly'), sub: t('result.funmatch'), wallet: false })}
    <div class="room-browse fills">
      <div class="room-ways panel glass">
        <button type="button" class="btn primary room-create" @click=${view.create}>${icon('plus', 22)}${t('rooms.browse.create')}</button>
        <small>${t('rooms.cap.users', { n: MAX_GUESTS })}<br>${t('rooms.cap.bots', { n: SEAT_COUNT })}</small>
        ${codeFormHTML(view)}
        <button type="button" class="btn small plain room-quick" @click=${view.quickMatch}>${icon('trophy', 18)}${t('mm.ready.kicker')}</button>
      </div>
      <section class="room-list panel">
        <header><h2>${t('rooms.browse.title')}</h2>
          <button type="button" class="iconbtn" aria-label=${t('rooms.browse.refresh')} @click=${view.refresh}>${icon('refresh', 22)}</button>
        </header>
        ${listHTML(view)}
      </section>
    </div>`,
};

function roomThumb(roomId: string): string {
  const hash = [...roomId].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) | 0, 0);
  return `assets/ui/rooms/${THUMBNAILS[Math.abs(hash) % THUMBNAILS.length]}.webp`;
}

function codeFormHTML(view: BrowseView): Markup {
  const submit = (event: SubmitEvent & { currentTarget: HTMLFormElement }) => {
    event.preventDefault();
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

function listHTML(view: BrowseView): Content {
  const { rooms, message } = view;
  if (message) {
    const picture = message.isWait ? spinnerHTML() : icon('warning', 44);
    return html`<div class="room-empty" role="status">${emptyState({ icon: picture, description: message.text })}</div>`;
  }
  if (rooms.length > 0)
    return html`<ul>${repeat(
      rooms,
      ({ id }) => id,
      (room) => roomHTML(view, room),
    )}</ul>`;
  const picture = html`<img src=${assetUrl('assets/ui/rooms/group-a.webp')} alt="">`;
  return html`<div class="room-empty">${emptyState({ icon: picture, title: t('rooms.browse.empty'), description: t('rooms.browse.hint') })}</div>`;
}

function roomHTML(view: BrowseView, room: Room): Markup {
  const guests = SEATS.filter((seat) => seatedAt(room, seat)).length;
  const isFull = guests === MAX_GUESTS;
  const mode = room.mode === 'trio' || room.mode === 'versus' ? room.mode : 'friendly';
  const pips = SEATS.map((seat) => html`<i class=${classes(seat <= guests && 'on')}></i>`);
  return html`<li class="room-card well">
    <span class="room-thumb"><img src=${assetUrl(roomThumb(room.id))} alt="">${speciesThumbHTML(room.sp, 44)}</span>
    <span class="room-facts">
      <b data-fit="11" data-may-cut>${room.name}</b><small>${t(`rooms.mode.${mode}`)}</small>
      <span class="room-pips" role="img" aria-label=${t('rooms.row.seats', { n: 1 + guests, total: SEAT_COUNT })}>${pips}<b>${1 + guests}/${SEAT_COUNT}</b></span>
    </span>
    <button type="button" class="btn small yes" ?disabled=${isFull || view.joining === room.id} @click=${() => view.join(room)}>
      ${isFull ? t('rooms.row.full') : joinLabelHTML(view, room.id)}</button>
    ${failureHTML(view, room.id)}
  </li>`;
}

function joinLabelHTML({ joining }: BrowseView, at: string): Content {
  return joining === at ? '…' : t('rooms.row.join');
}

function failureHTML({ failure }: BrowseView, at: string): Content {
  return failure?.at === at && html`<p class="room-failure" role="alert">${failure.text}</p>`;
}
