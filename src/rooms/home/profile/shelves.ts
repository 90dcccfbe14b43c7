// Two strips of the profile: the creatures, of which one may be the favourite, and the badges.

import { type CreatureRecord, creatureTrophiesOf, displayName, S } from '../../../base/save';
import { haptic } from '../../../base/ui/feel';
import { type Content, html, type Markup, repeat } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import {
  badgeHTML,
  creatureArtHTML,
  masteryTitleHTML,
  trophyIconHTML,
  typeIconHTML,
} from '../../../base/ui/markup';
import { toast } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { setFields } from '../../../game/core/records';
import { fmtInt, t } from '../../../game/core/texts';
import { badgeOf, LEVEL_BADGE_LEVELS } from '../../../game/meta/badges';
import { powerScore, speciesOf } from '../../../game/rules/combat';
import { TYPES } from '../../../game/rules/creatures';
import { levelGateTrophies, oneRoadOn } from '../../../game/rules/economy';
import { choose } from './choose';

/**
 * Draws the profile's two strips and lets a tap change what the player shows. Both functions read
 * S afresh at each drawing, and taps write to the save through choose(). The creatures are buttons
 * that set or clear one favourite; owned badges can be worn, while the level crests after them
 * only show progress. A badge, a portrait and a photo compete for the same place, so wearing a
 * badge clears the other two.
 */
export function squadHTML(): Markup {
  // toSorted() makes a copy, so the order of the creatures in the save stays untouched. The list
  // is keyed by uid further down, so an element moves along with its creature when the ranking
  // changes.
  const strongestFirst = S.creatures.toSorted((one, other) => powerScore(other) - powerScore(one));
  return html`<section class="pf-card">
    <h3>${t('profile.squad.title')} <small>${t('profile.squad.hint')}</small></h3>
    <div class="pf-strip">
      ${strongestFirst.length ? repeat(strongestFirst, ({ uid }) => uid, memberHTML) : t('profile.squad.none')}
    </div>
  </section>`;
}

export function badgesHTML(): Markup {
  // Counts level badges only. With levels 5, 10 and 20 and a player at level 12, this is 2 and the
  // heading reads 2/3; the badges from S.badges do not enter the fraction.
  const reached = LEVEL_BADGE_LEVELS.filter((level) => level <= S.lvl).length;
  const takeOff = () => choose((save) => setFields(save, { badgePic: null }));
  return html`<section class="pf-card">
    <h3>${t('profile.badges.title')} <small>${reached}/${LEVEL_BADGE_LEVELS.length}</small></h3>
    <div class="pf-strip" tabindex="0" role="group" aria-label=${t('profile.badges.title')}>
      ${S.badges?.map(ownedBadgeHTML)}${LEVEL_BADGE_LEVELS.map(crestHTML)}
    </div>
    ${S.badgePic && html`<button type="button" class="btn small plain" @click=${takeOff}>${t('profile.badges.remove')}</button>`}
  </section>`;
}

function memberHTML(creature: CreatureRecord): Markup {
  const { uid, sp, lvl } = creature;
  const { type } = speciesOf(creature);
  const isFavourite = S.favoriteUid === uid;
  const toggle = () => {
    haptic('light');
    // One field holds the favourite, so picking another creature replaces the old one without a
    // separate step. Tapping the present favourite writes null and leaves none.
    choose((save) => setFields(save, { favoriteUid: isFavourite ? null : uid }));
  };
  return html`<button type="button" class="card pf-member" style="--tc:${TYPES[type].color}" aria-pressed=${isFavourite} @click=${toggle}>
    ${isFavourite && html`<span class="pf-star">${icon('star', 22)}</span>`}
    ${creatureArtHTML(creature, { alt: '', isThumbnail: true })}
    <span class="card-name" data-fit>${displayName(creature)}</span>${masteryTitleHTML(sp, creatureTrophiesOf(uid))}
    <small>${typeIconHTML(type, 13)}${t('nursery.picker.level', { lvl })} ${trophyIconHTML(13)}${fmtInt(creatureTrophiesOf(uid))}</small>
  </button>`;
}

function ownedBadgeHTML(id: string): Content {
  const badge = badgeOf(id);
  // Skips ids that badgeOf() does not know, and badges that carry a level: those belong to the
  // crests, and drawing them here as well would show them twice.
  if (!badge || badge.lvl) return null;
  const wear = () => {
    // All three fields change in one write, the mirror of what the trainer editor does for a new
    // portrait. The toast appears only if choose() reports success.
    if (choose((save) => setFields(save, { badgePic: id, trainerPortrait: null, avatarImg: null })))
      toast(t('profile.badges.set'));
  };
  // The caption keeps the first two words of the name, so 'One Two Three' becomes 'One Two'; the
  // title attribute carries the description.
  return html`<button type="button" class="pf-badge" title=${badge.desc} aria-pressed=${S.badgePic === id} @click=${wear}>
    ${badgeHTML(id, 50)}<small>${badge.name.split(' ').slice(0, 2).join(' ')}</small>
    ${S.badgePic === id && html`<span class="pf-star">${icon('check', 18)}</span>`}
  </button>`;
}

function crestHTML(level: number): Markup {
  // The id is built from the level, 10 giving 'lvl10_m', and has to match an id that badgeOf() and
  // badgeHTML() know. If badgeOf() finds nothing, the name and description stay undefined.
  const id = `lvl${level}_m`;
  const isReached = S.lvl >= level;
  // The trophies needed are shown only on crests still ahead, and only while oneRoadOn() holds. In
  // other cases this is false and draws nothing.
  const gate = !isReached && oneRoadOn() && html`<small>${fmtInt(levelGateTrophies(level))}</small>`;
  return html`<span class=${classes('pf-badge', !isReached && 'locked')} role="img" aria-label=${badgeOf(id)?.name}
    title=${badgeOf(id)?.desc}>${badgeHTML(id, 50)}${gate}</span>`;
}
