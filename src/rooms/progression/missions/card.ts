// One mission: what it asks for in front of a landscape, how far it is, and what it pays.
import { assetUrl } from '../../../base/platform/assets';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { iconImageHTML } from '../../../base/ui/markup';
import { closestTo } from '../../../base/ui/page';
import { fmtInt, t, tk } from '../../../game/core/texts';
import { MISSION_LOOKS } from '../../../game/meta/progression/mission-looks';
import { missionTitle } from '../../../game/meta/progression/mission-title';
import { isReady, type MissionKind, type MissionProgress } from '../../../game/meta/progression/missions';
import { rewardChipsHTML } from '../claims/effects';
import { claimAndShow } from './claims';

/**
 * The claimed check comes before the ready check, so a mission that has been paid keeps its
 * claimed look whatever its progress says. Such a card also loses its bar, and actionHTML puts a
 * pill where the button was.
 */
export function missionCardHTML(mission: MissionProgress, kind: MissionKind): Markup {
  const { id, stat, claimed, reward } = mission;
  const look = MISSION_LOOKS[stat];
  const state = claimed ? 'is-claimed' : isReady(mission) ? 'is-claimable' : 'is-progress';
  return html`<article class="msn-card ${state}" data-mid=${id} style="--c:${look.colour}">
    <img class="scene" src=${assetUrl(`assets/ui/missions/bg_${look.scene}.jpg`)} alt="">
    <span class="msn-icon">${iconImageHTML(`missions/${look.icon}`, 44)}</span>
    <div class="msn-info"><h2>${missionTitle(id)}</h2>${!claimed && progressHTML(mission, kind)}</div>
    <div class="msn-side">${rewardChipsHTML(reward, 22)}${actionHTML(mission, kind)}</div>
  </article>`;
}

function progressHTML({ id, stat, progress, goal }: MissionProgress, kind: MissionKind): Markup {
  // Only the visible words use formatted numbers. The aria values below take the raw ones, because
  // aria-valuenow and aria-valuemax must be plain numbers.
  const [have, all] = [fmtInt(progress), fmtInt(goal)];
  const words =
    kind === 'ach'
      ? t('missions.screen.progress', { have, goal: all, unit: tk(`missions.unit.${stat}`) })
      : `${have}/${all}`;
  // The bar's fill is a share, not a percentage: 3 of 5 gives --v:0.6.
  return html`<span class="bar" role="progressbar" aria-label=${missionTitle(id)} aria-valuemax=${goal} aria-valuenow=${progress}>
    <i style="--v:${progress / goal}"></i><b>${words}</b>
  </span>`;
}

function actionHTML(mission: MissionProgress, kind: MissionKind): Content {
  if (mission.claimed)
    return html`<span class="pill">${icon('check', 14)}${t('missions.screen.claimed')}</span>`;
  // A mission that is neither claimed nor ready gets no button, so its side shows just the reward.
  if (!isReady(mission)) return null;
  const label = t('missions.screen.claimAria', { title: missionTitle(mission.id) });
  // The element is looked up from the event at the press. claimAndShow takes it as the place the
  // payout starts from, and this button claims its own mission alone.
  const press = (event: Event) => claimAndShow(kind, [mission.id], closestTo(event, '.msn-side'));
  return html`<button type="button" class="btn small yes" aria-label=${label} @click=${press}>${t('missions.screen.claim')}</button>`;
}
