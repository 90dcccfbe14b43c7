// A friendly room from inside: its code to pass on, the ten seats as they fill, and the way into the match.
import './rooms.css';
import type { Roster } from '../../../../base/net/transport';
import { artStageFor } from '../../../../base/ui/art/creature-pictures';
import { spinnerHTML } from '../../../../base/ui/feel/transition';
import { type Content, html, keyed, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { screenHeader, speciesArtHTML } from '../../../../base/ui/markup';
import type { Screen } from '../../../../base/ui/navigation';
import { classes } from '../../../../base/ui/page';
import { t } from '../../../../game/core/texts';
import { typeColour } from '../../../../game/rules/creatures';
import { SEAT_COUNT } from '../../../../game/wire/backend/seats';
import type { OwnFighter } from '../../types';
import { bringToLife, standHTML } from './stand';

/**
 * Whoever opens the screen owns this object, changes its fields and asks for a new render. The two
 * optional callbacks decide whether their buttons appear: a guest's view in join.ts sets neither,
 * so it can't invite or change fighter.
 */
export interface WaitingView {
  fighter: OwnFighter;
  name: string;
  /** Empty until the room stands. */
  code: string;
  status: string;
  /**
   * The host takes seat 0 and `guests[0]` seat 1. A null at either place is drawn as an empty
   * seat.
   */
  roster: Roster;
  chat: HTMLElement | null;
  /** The host's start, or a guest's way to stop waiting. */
  action: { label: string; isStart: boolean; press(): void } | null;
  share?(): void;
  changeFighter?(): void;
}

declare module '../../../../base/ui/navigation/types' {
  interface Views {
    waiting: WaitingView;
  }
}

export const waitingScreen: Screen<WaitingView> = {
  render: ({
    arg: view,
  }) => html`${screenHeader({ title: view.name, sub: t('result.funmatch'), wallet: false })}
    <div class="room-wait fills">
      ${heroHTML(view)}
      <div class="room-board panel">
        ${codeHTML(view)}${seatsHTML(view)}
        <p class="room-status" role="status">${keyed(view.status, html`<span>${view.status}</span>`)}</p>
        <div class="room-actions">${view.chat}${actionHTML(view)}</div>
      </div>
    </div>`,

  // This may run again for a picture that is already alive; `bringToLife` remembers the images it
  // has attached and skips them.
  afterRender: ({ root }) => bringToLife(root),
};

function heroHTML({ fighter, changeFighter }: WaitingView): Markup {
  const change =
    changeFighter &&
    html`<button type="button" class="btn small plain" @click=${changeFighter}>${t('rooms.wait.change')}</button>`;
  return standHTML(fighter, change);
}

function codeHTML({ code, share }: WaitingView): Markup {
  // Split by character so that each letter gets its own tile: 'ABCD' becomes four tiles, read out
  // as "A B C D", while `data-code` keeps the code in one piece.
  const letters = [...code].map((letter) => html`<i>${letter}</i>`);
  // An empty code shows the spinner and holds back the invite button even if `share` is set, as
  // there is nothing to pass on yet.
  return html`<div class="room-code">
    <span class="kicker">${t('rooms.code.label')}</span>
    ${code ? html`<b class="room-letters" role="img" aria-label=${[...code].join(' ')} data-code=${code}>${letters}</b>` : spinnerHTML('sm')}
    ${code && share && html`<button type="button" class="btn small" @click=${share}>${icon('share', 18)}${t('rooms.wait.invite')}</button>`}
  </div>`;
}

function seatsHTML({ roster: { host, guests } }: WaitingView): Markup {
  const seated = [host, ...guests];
  const label = t('rooms.row.seats', { n: seated.filter(Boolean).length, total: SEAT_COUNT });
  // The row has `SEAT_COUNT` places however short `guests` is, since an index past its end is
  // drawn like a null. With a host and two guests, seats 0 to 2 are filled and the label counts 3.
  const seats = Array.from({ length: SEAT_COUNT }, (_, seat) => {
    const creature = seated[seat];
    if (!creature) return html`<span class="room-seat"></span>`;
    // No text of its own, because the whole row is one image to a screen reader and speaks through
    // its label.
    const art = speciesArtHTML(creature.sp, artStageFor(creature), {
      alt: '',
      isThumbnail: true,
      isEager: true,
    });
    return html`<span class="room-seat on" style="--tc:${typeColour(creature.sp)}">
      ${art}${seat === 0 && icon('crown', 18)}<b>${t('mm.roster.level', { n: creature.lvl })}</b></span>`;
  });
  return html`<div class="room-seats" role="img" aria-label=${label}>${seats}</div>`;
}

function actionHTML({ action }: WaitingView): Content {
  if (!action) return null;
  // Only the host's start is set off, with the primary style and the swords; a guest's way out
  // stays plain.
  return html`<button type="button" class=${classes('btn room-go', action.isStart ? 'primary' : 'plain')} @click=${action.press}>
    ${action.isStart && icon('swords', 24)}${action.label}</button>`;
}
