// Any trainer's profile: their card and rank, their creatures and badges, and what the player can do about them.
import './profile.css';
import {
  addStateOf,
  canWatch,
  friendOf,
  isBlocked,
  playContext,
  profileOf,
  social,
} from '../../../base/social';
import { habitatArt } from '../../../base/ui/art/habitat';
import { type Content, html, type Markup, styleMap } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { backButton, matchStats, profStat, rankCrestHTML } from '../../../base/ui/markup';
import { dailyTitleHTML } from '../../../base/ui/markup/daily-title';
import { friendAvatarHTML } from '../../../base/ui/markup/friend';
import { type Layer, openLayer, Z } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { offered } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { fmtInt, t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { invitesAtOnce } from '../../../game/meta/social/friends-play';
import { shownName, type Trainer } from '../../../game/meta/social/trainer';
import { SPECIES } from '../../../game/rules/creatures';
import { oneRoadOn } from '../../../game/rules/economy';
import { presenceText, withoutHiddenPick } from '../friends/lists';
import { addButtonHTML, nameHTML } from '../friends/rows';
import { watchFriend } from '../match/watch';
import { say } from '../say';
import { confirmBlock, confirmReport, confirmUnfriend, unblock } from './safety';
import { badgesHTML, featuredHTML, featuredOf, squadHTML } from './shelves';

/**
 * Finds a trainer's record and draws it as a full page with the deeds the player may do. An id
 * enters through openProfile, which fetches the record and passes it to showProfile; that opens a
 * layer whose content function builds the page from the smaller functions below. The layer kept
 * here is the one opened last, so a second profile replaces the first. Watching and inviting close
 * the page before they act; unfriending and blocking close it once they have gone through.
 */
let sheet: Layer | undefined;

/** `code` is the friend code by which the trainer was found. */
export async function openProfile(uid: string, code?: string): Promise<void> {
  // A friend's record is at hand and needs no request. A rejected request becomes undefined, while
  // null passes through as it came, and the two lead to different toasts below: null says that
  // nobody was found, undefined that loading failed.
  const trainer = friendOf(uid) ?? (await profileOf(uid, true).catch(() => undefined));
  // The code is written even when it is undefined, so the copy is marked as found by code just
  // when the caller gave one. headHTML relies on this.
  if (trainer) showProfile({ ...trainer, code });
  else say(t(trainer === null ? 'friends.profile.notfound' : 'friends.profile.loadfailed'));
}

/**
 * The content is a function, so each drawing looks the friend up afresh; a stranger stays as
 * found. The layer's label is set once, at opening.
 */
export function showProfile(found: Trainer): void {
  const content = (layer: Layer) => {
    // A friend's sheet follows them while it is open.
    const trainer = withoutHiddenPick(friendOf(found.uid) ?? found);
    return html`<div class="modal mv-modal-page trainer-sheet" style=${styleMap({ '--scene': sceneOf(trainer) })}>
      <div class="trainer-side">${headHTML(trainer, layer)}${featuredHTML(trainer)}${mainActionHTML(trainer, layer)}</div>
      <div class="trainer-main" tabindex="0">
        ${rankHTML(trainer)}${figuresHTML(trainer)}${squadHTML(trainer)}${badgesHTML(trainer)}${safetyHTML(trainer, layer)}
      </div>
    </div>`;
  };
  // The variable is not emptied when the player leaves the page, so this may close a layer that is
  // already closed.
  sheet?.close();
  sheet = openLayer({
    id: 'trainerSheet',
    className: 'mv-full',
    level: Z.modal,
    label: shownName(found.name),
    content,
  });
}

/** The home of the creature that is shown large. */
function sceneOf(trainer: Trainer): string {
  // Without any creature to show, the scene falls back to the nature habitat.
  const creature = featuredOf(trainer);
  const type = creature ? SPECIES[creature.sp].type : 'nature';
  // A relative address inside a custom property can be resolved against the stylesheet that uses
  // it, so it is made absolute against the page first.
  return `url("${new URL(habitatArt(type), location.href)}")`;
}

function headHTML(trainer: Trainer, layer: Layer): Markup {
  // The tag is part of a friend code. It is shown for the player, for friends, and for a trainer
  // whose code the player already had, but not for other strangers.
  const isKnown =
    trainer.code !== undefined || ['self', 'friends'].includes(addStateOf(trainer.uid, trainer));
  const level = !oneRoadOn() && html` · ${t('friends.profile.trainerlevel', { n: trainer.trainerLvl ?? 1 })}`;
  return html`<header class="trainer-head">
    ${backButton(layer.close)}${friendAvatarHTML(trainer)}
    <div class="row-words">
      <h2 data-fit="10" data-may-cut>${nameHTML(trainer, { showsTag: isKnown && funFlags.on('friendCodes') })}</h2>
      <small data-may-cut>${presenceText(trainer)}${level}</small>
    </div>
  </header>`;
}

function rankHTML({ trophies = 0, dailyTitleId }: Trainer): Markup {
  const rank = rankOf(trophies);
  const { next } = rank;
  // With 250 trophies and a next rank that starts at 300, n is 50. The highest rank has no next
  // one and gets a fixed text.
  const ahead = next
    ? rich('profile.rank.moreTo', {
        n: next.min - trophies,
        icon: rankCrestHTML(next, 13),
        rank: rankLabel(next.name),
      })
    : t('profile.rank.top');
  return html`<section class="panel trainer-rank" style="--rank:${rank.colour}">
    ${rankCrestHTML(rank, 56)}
    <div>
      <h3>${rankLabel(rank.name)}</h3><small><b>${fmtInt(trophies)}</b> ${t('profile.rank.trophies')}</small>${dailyTitleHTML(dailyTitleId)}
      <span class="bar thin" style="--v:${rank.progress.toFixed(2)}"><i></i></span><small>${ahead}</small>
    </div>
  </section>`;
}

function figuresHTML({ wins = 0, losses = 0 }: Trainer): Markup {
  return html`<div class="trainer-figures">
    ${matchStats({ wins, losses })}${profStat(t('friends.profile.losses'), fmtInt(losses))}
  </div>`;
}

/**
 * The first case that fits wins: a hint, a button to add or accept, watching, inviting. A friend
 * who can be watched is therefore not offered an invitation, and one who can be neither watched
 * nor invited gets no button.
 */
function mainActionHTML(trainer: Trainer, layer: Layer): Content {
  const { uid } = trainer;
  const leaving = (deed: string, label: Content, work: () => unknown) => {
    const press = () => {
      layer.close();
      work();
    };
    return html`<button type="button" class="btn primary" data-deed=${deed} data-fit="12" @click=${press}>${label}</button>`;
  };
  const state = addStateOf(uid, trainer);
  if (state === 'codeonly') return html`<p class="panel glass trainer-hint">${t('friends.add.codehint')}</p>`;
  if (state !== 'friends')
    return addButtonHTML(uid, trainer, {
      add: t('friends.add.label'),
      accept: t('friends.add.acceptrequest'),
    });
  if (canWatch(trainer))
    return leaving('watch', [icon('eye', 22), t('friends.profile.watch')], () => watchFriend(uid));
  // The party is looked up at the press, not at drawing.
  return (
    invitesAtOnce(trainer, playContext()) &&
    leaving('play', t('friends.profile.invite'), () => offered('party')?.play(uid))
  );
}

function safetyHTML(trainer: Trainer, layer: Layer): Content {
  const { uid } = trainer;
  // While signed out there is no uid to compare with, so the section is drawn.
  if (uid === social.account?.uid) return null;
  const button = (deed: 'unfriend' | 'block' | 'unblock' | 'report', work: () => unknown) =>
    html`<button type="button" class="btn small ${deed === 'unfriend' ? 'danger' : 'plain'}" data-deed=${deed} @click=${work}>${t(`friends.profile.${deed}`)}</button>`;
  // An answer of false, as from a question that was turned down, leaves the profile open.
  const closeIfDone = (isDone: boolean) => isDone && layer.close();
  return html`<div class="trainer-safety">
    ${friendOf(uid) && button('unfriend', () => confirmUnfriend(trainer).then(closeIfDone))}
    ${
      funFlags.on('socialSafety') && [
        isBlocked(uid)
          ? button('unblock', () => unblock(trainer))
          : button('block', () => confirmBlock(trainer).then(closeIfDone)),
        button('report', () => confirmReport(trainer)),
      ]
    }
  </div>`;
}
