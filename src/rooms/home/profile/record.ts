// The profile's first tab: rank, player card and figures, then the creatures and the badges.
import { trustedTime } from '../../../base/platform/clock';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { matchStats, profStat, rankCrestHTML } from '../../../base/ui/markup';
import { go, onNavigate } from '../../../base/ui/navigation';
import type { Layer } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { cardPictureHTML, myCardData, playerCardHTML } from '../../../base/ui/player-card';
import { rich } from '../../../base/ui/rich-text';
import { clamp01 } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { fmtInt, t } from '../../../game/core/texts';
import { badgeInfo } from '../../../game/meta/player-card';
import { shownStreak } from '../../../game/meta/progression/login-streak';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { oneRoadOn, trainerXpNeeded } from '../../../game/rules/economy';
import { badgesHTML, squadHTML } from './shelves';

/**
 * Handed in by the page. Importing openProfile here would close a circle, as index.ts imports this
 * module.
 */
interface Ways {
  layer: Layer;
  editCard(): void;
  reopen(): void;
}

/**
 * Two columns: the trainer's own figures in the first, creatures and badges in the second.
 * Everything is read from the save at each draw.
 */
export function recordHTML(ways: Ways): Markup {
  return html`<div class="pf-column">${rankHTML(ways)}${experienceHTML()}${cardRowHTML(ways)}${figuresHTML()}</div>
    <div class="pf-column">${squadHTML()}${badgesHTML()}</div>`;
}

function rankHTML(ways: Ways): Markup {
  const rank = rankOf(S.trophies);
  const { next } = rank;
  // Without a next rank the line says that the top is reached. Otherwise it counts the gap: 450
  // trophies with the next rank at 500 leave 50.
  const ahead = next
    ? rich('profile.rank.moreTo', {
        n: next.min - S.trophies,
        icon: rankCrestHTML(next, 13),
        rank: rankLabel(next.name),
      })
    : t('profile.rank.top');
  const days = shownStreak(S, trustedTime);
  // The rank's colour goes in as a CSS variable for the whole card. The progress is written with
  // two decimals into the variable that the bar reads.
  return html`<div class="pf-rank pf-card" style="--c:${rank.colour}">
    <button type="button" id="pfRoad" @click=${() => visitRoad(ways)}>
      ${rankCrestHTML(rank, 52)}
      <span class="title">${rankLabel(rank.name)}</span>
      <small><b>${fmtInt(S.trophies)}</b> ${t('profile.rank.trophies')}</small>
      <span class="bar thin" style="--v:${rank.progress.toFixed(2)}"><i></i></span><small class="pf-ahead">${ahead}</small>
    </button>
    <button type="button" class=${classes('pf-streak well', days > 0 && 'on')} @click=${() => MV.progression.openDailyLogin()}>
      <span>${icon('fire', 18)} ${t('nav.notif.dailyMeta', { days })}</span>
      <span>${icon('ice', 18, t('profile.rank.freezes'))} ${S.daily.freezes}</span>
    </button>
  </div>`;
}

/** Back from the road is back to the profile. */
function visitRoad({ layer, reopen }: Ways): void {
  // Closing first makes the page forget its layer, so that reopen later builds a new one instead
  // of redrawing this one.
  layer.close();
  go('road');
  // Registered after go, so that a notice sent during the move to the road is not mistaken for the
  // way back.
  const stopListening = onNavigate((view) => {
    // One move is enough: the listener goes before anything else happens, or each later visit home
    // would open the profile again.
    stopListening();
    // Leaving the road for any other view ends the matter, and the profile stays closed.
    if (view === 'home') reopen();
  });
}

/**
 * Draws nothing on the one road, where trainer XP has no section.
 */
function experienceHTML(): Content {
  if (oneRoadOn()) return null;
  // The need belongs to the current level. 30 of 120 XP fill the bar to 0.25, and XP above the
  // need is held at 1 while the text still gives the real figures.
  const need = trainerXpNeeded(S.lvl);
  return html`<section class="pf-card">
    <h3>${t('rewards.cur.trainerXp')} <small>${t('profile.xp.levels', { from: S.lvl, to: S.lvl + 1 })}</small></h3>
    <span class="bar thin" style="--v:${clamp01(S.xp / need).toFixed(2)}"><i></i></span>
    <small>${rich('profile.xp.progress', { xp: fmtInt(S.xp), need: fmtInt(need) })}</small>
  </section>`;
}

function cardRowHTML({ editCard }: Ways): Markup {
  const data = myCardData();
  // An id without badge information becomes an empty array, which flatMap drops, so an unknown
  // badge leaves no gap.
  const badges = data.card.b.flatMap((id) => badgeInfo(id) ?? []);
  // The card is drawn still and hidden from screen readers, since the button has a title and words
  // of its own. The arrow keeps the click event from reaching editCard.
  return html`<button type="button" id="pfCard" class="pf-card" title=${t('pcard.edit-aria')} @click=${() => editCard()}>
    <span aria-hidden="true">${playerCardHTML(data, { isStill: true, isSwatch: true })}</span>
    <span class="grow"><span class="title">${t('pcard.title')}</span><small>${t(`pcard.frame.${data.card.f}`)}</small></span>
    <span>${badges.map(({ picture }) => cardPictureHTML(picture, 22))}</span><span class="pf-onward">${icon('back', 16)}</span>
  </button>`;
}

function figuresHTML(): Markup {
  // The 0 in the maximum covers a save without creatures, where Math.max would otherwise return
  // -Infinity.
  return html`<div class="pf-figures">
    ${matchStats(S)}${profStat(t('profile.stat.bestLv'), Math.max(0, ...S.creatures.map(({ lvl }) => lvl)))}
  </div>`;
}
