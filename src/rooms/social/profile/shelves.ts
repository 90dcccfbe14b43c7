// What another trainer has to show: one creature large, the rest of their team, and their badges.
import { displayName } from '../../../base/save';
import { artStageFor } from '../../../base/ui/art/creature-pictures';
import { prismaticArtHTML } from '../../../base/ui/art/prismatic';
import { showCreatureProfile } from '../../../base/ui/creature-profile';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { badgeHTML, creatureArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { fmtInt, t } from '../../../game/core/texts';
import { badgeOf, LEVEL_BADGE_LEVELS } from '../../../game/meta/badges';
import { fmtRounded } from '../../../game/meta/rank-ladder';
import { type ShownCreature, shownName, type Trainer } from '../../../game/meta/social/trainer';
import { powerScore } from '../../../game/rules/combat';
import { SPECIES, typeColour } from '../../../game/rules/creatures';
import { levelGateTrophies, oneRoadOn, trophyLevel } from '../../../game/rules/economy';

/**
 * Turns a trainer's record into the large creature, the squad row and the badge row. No state is
 * kept: each function works from the record it is given. The favourite links the first two, since
 * it is drawn large in one and marked with a star in the other. Both rows are framed by shelfHTML,
 * and with one road on the badge row measures milestones in trophies instead of levels.
 */
const MOTES = 5;

/**
 * A favourite counts only if it is among the listed creatures; otherwise the active creature steps
 * in. The result is null when there is neither.
 */
export function featuredOf(trainer: Trainer): ShownCreature | null {
  return favouriteOf(trainer) ?? trainer.creature;
}

export function featuredHTML(trainer: Trainer): Markup {
  const creature = featuredOf(trainer);
  // The empty frame keeps its place in the page's layout.
  if (!creature) return html`<div class="trainer-featured"></div>`;
  const { sp, prism } = creature;
  // The picture has an empty alt text because the plate beneath it names the creature.
  const art = prism
    ? prismaticArtHTML(sp, artStageFor(creature), { motes: MOTES })
    : creatureArtHTML(creature, { alt: '', isEager: true });
  return html`<div class="trainer-featured">
    <div class="trainer-art">${art}</div>
    <div class="plate" style=${colourOf(creature)}>
      <small>${t(favouriteOf(trainer) ? 'friends.profile.favorite' : 'friends.profile.active')}</small>
      <span class="card-name" data-fit>${nameOf(creature)}</span>
      <small>${levelHTML(creature)} · ${icon('sword', 13)} ${fmtInt(Math.round(powerScore(creature)))}</small>
    </div>
  </div>`;
}

export function squadHTML(trainer: Trainer): Markup {
  // An empty list with an active creature gives a squad of that one. With neither, the list stays
  // empty and a text takes the place of the cards.
  const squad = trainer.creatures.length || !trainer.creature ? trainer.creatures : [trainer.creature];
  const favourite = favouriteOf(trainer);
  // The star goes by identity, not by uid, which works because favouriteOf returns the very object
  // from the list. Should two creatures share the uid, the first alone is marked.
  const member = (
    creature: ShownCreature,
  ) => html`<button type="button" class="card trainer-member" style=${colourOf(creature)}
      @click=${() => showCreatureProfile(creature, { owner: shownName(trainer.name) })}>
    ${creature === favourite && html`<span class="trainer-mark">${icon('star', 20, t('friends.profile.favorite'))}</span>`}
    ${creature.prism ? prismaticArtHTML(creature.sp, artStageFor(creature), { isLite: true }) : creatureArtHTML(creature, { alt: '', isThumbnail: true })}
    <span class="card-name" data-fit>${displayName(creature)}</span><small>${levelHTML(creature)} ${'★'.repeat(creature.stage)}</small>
  </button>`;
  return shelfHTML(
    t('friends.profile.squad'),
    null,
    squad.length ? squad.map(member) : t('friends.profile.nocreatures'),
  );
}

export function badgesHTML({ badges = [], badgePic, trainerLvl = 1, trophies }: Trainer): Markup {
  // With one road on, the higher level counts: a trainer level of 4 and trophies worth level 7
  // give 7.
  const level = oneRoadOn() ? Math.max(trainerLvl, trophyLevel(trophies)) : trainerLvl;
  // Repeated ids are shown once, in the order of their first appearance. Unknown ids are dropped,
  // and so are level badges, which the crests below already cover.
  const earned = [...new Set(badges)].map((id) => {
    const badge = badgeOf(id);
    if (!badge || badge.lvl) return null;
    const worn = id === badgePic && html`<span class="trainer-mark">${icon('check', 16)}</span>`;
    // Long names are cut to two words to fit under the picture: "First Win Ever" would read "First
    // Win".
    return html`<span class="trainer-badge">${badgeHTML(id, 46)}<small>${badge.name.split(' ').slice(0, 2).join(' ')}</small>${worn}</span>`;
  });
  // Every milestone is drawn, reached or not. A gate of 10 is locked at level 9 and open at level
  // 10.
  const crests = LEVEL_BADGE_LEVELS.map(
    (gate) => html`<span class=${classes('trainer-badge', gate > level && 'is-locked')}>
      ${badgeHTML(`lvl${gate}_m`, 46)}<small>${oneRoadOn() ? fmtRounded(levelGateTrophies(gate)) : `L${gate}`}</small>
    </span>`,
  );
  // The comparison is the exact opposite of the one that locks a crest, so the number in the
  // heading agrees with the open crests. Other badges are not counted.
  const reached = {
    n: LEVEL_BADGE_LEVELS.filter((gate) => gate <= level).length,
    total: LEVEL_BADGE_LEVELS.length,
  };
  return shelfHTML(t('friends.profile.badges'), t('friends.profile.milestones', reached), [earned, crests]);
}

function shelfHTML(title: string, note: Content, items: Content): Markup {
  // The row takes the focus itself, so the keyboard can reach it even when it holds no buttons, as
  // with badges.
  return html`<section class="panel trainer-shelf">
    <h3>${title} <small>${note}</small></h3>
    <div tabindex="0" role="group" aria-label=${title}>${items}</div>
  </section>`;
}

function favouriteOf({ creatures, favoriteUid }: Trainer): ShownCreature | undefined {
  return creatures.find(({ uid }) => uid === favoriteUid);
}

function nameOf(creature: ShownCreature): string {
  // Stage 2 adds two stars and stage 0 none; repeat would throw on a negative stage.
  return `${displayName(creature)} ${'★'.repeat(creature.stage)}`;
}

function levelHTML({ sp, lvl }: ShownCreature): Content {
  return [typeIconHTML(SPECIES[sp].type, 13), ' ', t('friends.row.level', { n: lvl })];
}

function colourOf({ sp }: ShownCreature): string {
  return `--tc:${typeColour(sp)}`;
}
