// Claims missions in one saved step, and shows what they paid.
import { mvNow } from '../../../base/platform/clock';
import { crestSvg } from '../../../base/ui/art/crests/crest';
import { drawing, html, type Markup } from '../../../base/ui/html';
import { GOLD } from '../../../base/ui/icons/palette';
import { iconImageHTML } from '../../../base/ui/markup';
import { screenRoot } from '../../../base/ui/navigation/navigate';
import { onDemand } from '../../../base/ui/on-demand';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { MISSION_LOOKS } from '../../../game/meta/progression/mission-looks';
import { missionTitle } from '../../../game/meta/progression/mission-title';
import {
  claimMissions,
  type MissionKind,
  type MissionProgress,
} from '../../../game/meta/progression/missions';
import { type GiftTier, sumRewards } from '../../../game/meta/progression/rewards';
import { claim } from '../claiming';
import { centreOf } from '../claims/effects';
import { playClaim } from '../claims/moment';

/**
 * Used by the plain dialog when exactly one mission was claimed. Several at once share the title
 * manyTitle, whatever their kind.
 */
const TITLES = {
  daily: 'missions.claim.doneTitle',
  weekly: 'missions.claim.weeklyTitle',
  ach: 'missions.claim.achTitle',
} as const;
const SIGN_PX = 84;
const MEDAL = { frame: 'round', behind: 'greatWings', metal: GOLD, field: '#4a2fa0', sign: '' } as const;

/** What shows a claim while claim moments are switched off. */
export const plainLook = onDemand('missions.plain', () => import('./plain'));

/**
 * Both the button on a card and the claim-all button end here. The payment is made first, and only
 * what was really paid is shown, in one of two looks chosen by the claimMoment flag.
 */
export function claimAndShow(kind: MissionKind, ids: string[], from?: Element | null): void {
  // While the plain look has not been loaded it cannot be showing a claim, so the missing value
  // lets the press through. During its short wait before the dialog a press is dropped before it
  // touches the save.
  if (plainLook.loaded?.isShowingClaim()) return;
  const claimed = claim((save) => {
    const paid = claimMissions(save, kind, mvNow(), Math.random, ids);
    // An empty list would count as true in the check below, so nothing paid is turned into null.
    // Past that check, the first entry exists.
    return paid.length ? paid : null;
  });
  if (!claimed) return;
  // The button is about to go, and the focus with it.
  screenRoot()?.querySelector<HTMLElement>('.msn-list')?.focus({ preventScroll: true });
  const [first, count] = [claimed[0], claimed.length];
  const sub = count > 1 ? t('missions.claim.manySub', { count }) : missionTitle(first.id);
  const tier = tierOf(kind, claimed);
  if (!funFlags.on('claimMoment')) {
    const title = t(count > 1 ? 'missions.claim.manyTitle' : TITLES[kind]);
    // Measured now, because the plain look may still have to load, and by then the pressed button
    // may have left the page.
    const at = centreOf(from);
    plainLook.use((code) => code.showClaim(title, claimed, { tier, sub }, at));
    return;
  }
  // Several missions become one moment with a summed reward and the crest as picture. A single one
  // shows its own icon and has its title as the subline.
  playClaim({
    reward: sumRewards(claimed.map(({ reward }) => reward)),
    title: t(count > 1 ? 'missions.claim.stampMany' : 'missions.claim.stampAch'),
    eyebrow: t('missions.claim.eyebrowAch'),
    picture: medalHTML(`missions/${count > 1 ? 'crest' : MISSION_LOOKS[first.stat].icon}`),
    from,
    tier,
    count,
    sub,
  });
}

/** The icon alone is too coarse to be looked at this closely. */
function medalHTML(sign: string): Markup {
  return html`<span class="clm-medal">${drawing(crestSvg(MEDAL))}${iconImageHTML(sign, SIGN_PX)}</span>`;
}

/**
 * Examples: one daily mission is common, two together are rare, a weekly one is rare even alone.
 * Achievements start at epic, and a single legendary one among them lifts the whole claim.
 */
function tierOf(kind: MissionKind, claimed: MissionProgress[]): GiftTier {
  if (kind === 'ach') return claimed.some(({ tier }) => tier === 'legendary') ? 'legendary' : 'epic';
  return kind === 'weekly' || claimed.length > 1 ? 'rare' : 'common';
}
