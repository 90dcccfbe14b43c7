// The trainer's picture, name and titles.
import { trustedTime } from '../../../base/platform/clock';
import { creatureByUid, creatureTrophiesOf, displayName, leadCreature, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { avatarHTML, creatureArtHTML, masteryTitleHTML } from '../../../base/ui/markup';
import { dailyTitleHTML } from '../../../base/ui/markup/daily-title';
import { slot } from '../../../base/ui/slots';
import { t } from '../../../game/core/texts';
import { displayedDailyTitle } from '../../../game/meta/progression/daily-login';
import { oneRoadOn } from '../../../game/rules/economy';

/**
 * Picture and button both start the same edit; the button is the one that the keyboard can reach.
 * The level line is left out on the one road, where trainer levels are not shown.
 */
export function identityHTML(edit: () => void): Markup {
  return html`<div class="pf-identity">
    <span class="pf-avatar" @click=${edit}>${avatarHTML(S)}</span>
    <button type="button" id="pfEdit" @click=${edit}>
      <span class="title" data-fit="12">${S.name || t('home.topbar.trainer')}</span>
      <span class="chip">${icon('pencil', 14)}${t('profile.id.edit')}</span>
    </button>
    ${slot('profileIdentity', undefined)}
    ${!oneRoadOn() && html`<small>${t('profile.id.level', { lvl: S.lvl })}</small>`}
    ${dailyTitleHTML(displayedDailyTitle(S, trustedTime.now())?.id)}${favouriteTitleHTML()}${companionHTML()}
  </div>`;
}

/** Stands in the landscape with its trainer, where the screen is tall enough. */
function companionHTML(): Content {
  // Falls back to the lead creature when no favourite is set or its uid finds no creature. If
  // there is no lead either, nothing is drawn.
  const companion = creatureByUid(S.favoriteUid) ?? leadCreature();
  // The empty alt keeps the picture decorative for screen readers.
  return companion && html`<span class="pf-companion">${creatureArtHTML(companion, { alt: '' })}</span>`;
}

/**
 * Unlike the companion, this has no fallback to the lead creature: the line belongs to a chosen
 * favourite.
 */
function favouriteTitleHTML(): Content {
  const favourite = creatureByUid(S.favoriteUid);
  // Depends on the trophies of this one creature. Without a title the name is left out as well, so
  // no lone name appears.
  const title = favourite && masteryTitleHTML(favourite.sp, creatureTrophiesOf(favourite.uid));
  return (
    favourite &&
    title &&
    html`<span class="pf-favourite"><span class="kicker">${displayName(favourite)}</span>${title}</span>`
  );
}
