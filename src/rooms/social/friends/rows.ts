// One trainer in a list, and the buttons that stand beside them.
import './friends.css';
import { addStateOf, declineWaitDays } from '../../../base/social';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { trophyIconHTML } from '../../../base/ui/markup';
import { friendAvatarHTML } from '../../../base/ui/markup/friend';
import { classes } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { formName } from '../../../game/meta/collection/roster';
import { validTag } from '../../../game/meta/social/friend-codes';
import type { RecentPlayer } from '../../../game/meta/social/recent-players';
import { shownName, type Trainer, trainerFrom } from '../../../game/meta/social/trainer';
import { typeColour } from '../../../game/rules/creatures';
import { accept, addFriend } from './actions';
import { hub, knownProfile } from './state';

/**
 * Builds the markup for one trainer in a list and for the buttons beside them. rowHTML() joins
 * avatar, name and standing into one button that opens the profile, and sets the caller's buttons
 * next to it. Those can come from addButtonHTML(), which picks label and action by the state
 * between the two players and leaves the drawing to rowButton(). The set hub.busy blocks a second
 * tap, and strangerOf() makes a trainer out of whatever is known so far.
 */
interface RowOptions {
  status?: Content;
  buttons?: Content;
  showsTag?: boolean;
  isDimmed?: boolean;
}

export function rowHTML(trainer: Trainer, { status, buttons, showsTag, isDimmed }: RowOptions): Markup {
  // The caller's buttons stand outside the profile button: HTML allows no button within another,
  // and a tap on them must not open the profile as well.
  return html`<div class=${classes('row friend-row', isDimmed && 'is-dimmed')} data-uid=${trainer.uid}>
    <button type="button" class="friend-who" @click=${() => MV.social.openProfile(trainer.uid, trainer.code)}>
      ${friendAvatarHTML(trainer)}
      <span class="row-words">
        <b data-may-cut>${nameHTML(trainer, { showsTag })}</b>
        <small>${status && html`<span class="friend-status">${status}</span>`}<span class="friend-standing" data-may-cut>${standingHTML(trainer)}</span></small>
      </span>
    </button>
    ${buttons}
  </div>`;
}

export function nameHTML({ name, tag }: Trainer, { showsTag = false } = {}): Markup {
  // The bdi isolates the name, so right-to-left letters in it cannot reorder the tag that follows.
  return html`<bdi>${shownName(name)}</bdi>${showsTag && validTag(tag) && html`<span class="friend-tag">#${tag}</span>`}`;
}

export function standingHTML({ trophies, creature }: Trainer): Markup {
  // Compared with undefined and not by truth, so a trainer with 0 trophies still shows the 0.
  return html`${trophies !== undefined && html`<span>${trophyIconHTML(12)} ${fmtInt(trophies)}</span>`}
    ${creature && html`<span class="friend-lead" style="--tc:${typeColour(creature.sp)}">${formName(creature)}</span>`}`;
}

/** Without `press` it only says how things stand. A tap that is under way never goes to whoever takes the row. */
export function rowButton(
  uid: string,
  deed: string,
  label: Content,
  press?: () => unknown,
  look = '',
): Content {
  if (!press) return html`<span class="chip" data-deed=${deed}>${label}</span>`;
  // Read while drawing, so the button ignores taps until it is drawn again with the trainer no
  // longer busy. aria-disabled only announces this; the click handler has to check it itself.
  const isBusy = hub.busy.has(uid);
  return keyed(
    uid,
    html`<button type="button" class="btn small ${look}" data-takes data-deed=${deed} aria-disabled=${isBusy} @click=${() => isBusy || press()}>${label}</button>`,
  );
}

/** For someone who may not be a friend yet. `labels` are for a card that has room for more words. */
export function addButtonHTML(
  uid: string,
  profile: Trainer | null,
  labels?: { add: string; accept: string },
): Content {
  const state = addStateOf(uid, profile);
  switch (state) {
    case 'self':
      return null;
    case 'accept':
      // The uid is enough to accept, so this works before the profile has come, with an empty name
      // in its place.
      return rowButton(
        uid,
        state,
        labels?.accept ?? t('friends.btn.accept'),
        () => accept(uid, profile?.name ?? ''),
        'yes',
      );
    case 'add':
      // Adding needs the whole profile, so a press without one does nothing.
      return rowButton(
        uid,
        state,
        labels?.add ?? t('friends.btn.add'),
        () => profile && addFriend(profile),
        'yes',
      );
    case 'wait':
      // This state and those below pass no press, so rowButton() makes them chips and not buttons.
      return rowButton(uid, state, t('friends.btn.wait', { n: declineWaitDays(uid) }));
    case 'loading':
      return rowButton(uid, state, '…');
    case 'codeonly':
      return rowButton(uid, state, t('friends.btn.code-only'));
    default:
      // The state becomes the end of the text key, so a state without a case of its own needs a
      // text under that name.
      return rowButton(uid, state, t(`friends.btn.${state}`));
  }
}

/** Their profile once it is here; until then what the device remembers. Only a friend's presence is shown. */
export function strangerOf({ uid, name, tag, portrait, lead }: Omit<RecentPlayer, 'when'>): Trainer {
  // Brings the remembered player into the form that trainerFrom() takes: a null tag becomes
  // undefined, and a lead creature is set to level 1.
  const remembered = {
    name,
    tag: tag ?? undefined,
    trainerPortrait: portrait,
    creature: lead && { ...lead, lvl: 1 },
  };
  // online comes last so that it also overrides a fetched profile. knownProfile() may start the
  // fetch right here and gives null meanwhile, which is when the remembered data is used.
  return { ...(knownProfile(uid) ?? trainerFrom(uid, remembered, 0)), online: false };
}
