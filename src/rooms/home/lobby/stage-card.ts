// The fighter on the lobby's stone: its picture, its name card and the plaque with its trophies.
import { type CreatureRecord, creatureTrophiesOf, displayName, leadCreature, S } from '../../../base/save';
import { counted } from '../../../base/ui/feel';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import {
  equippedMasteryTitleHTML,
  rankIconHTML,
  tierBadgeHTML,
  tierPlaqueHTML,
  trophyIconHTML,
} from '../../../base/ui/markup';
import { followLink } from '../../../base/ui/navigation';
import { closestTo } from '../../../base/ui/page';
import { slot } from '../../../base/ui/slots';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { rankLabel, rankOf } from '../../../game/meta/rank-ladder';
import { powerScore } from '../../../game/rules/combat';
import { infoOf, shownMilestone } from '../../../game/rules/tiers';
import { openFighterPicker } from '../on-demand';
import { stageHTML } from '../pieces/creature-stage';

/**
 * Gathers what the lobby shows of the lead creature and hands it to stageHTML for drawing.
 * leadStageHTML reads the trophies once and passes them on, so the plaque and the name card agree.
 * The plaque's badge and label come from one of two ladders, which stepOf chooses by a flag. Taps
 * on the ring and on the name card both end in tapStage.
 */
const BADGE_SIZE = 30;

export function leadStageHTML(): Content {
  const creature = leadCreature();
  // With no lead creature there is no stage at all, so the code below can rely on a record.
  if (!creature) return null;
  const { uid } = creature;
  const trophies = creatureTrophiesOf(uid);
  return stageHTML({
    creature,
    power: powerScore(creature),
    onTap: tapStage,
    above: [funFlags.on('homeTopChip') && plaqueHTML(creature, trophies), slot('lobbyFighter', creature)],
    owner: html`<span id="stageTrainerName">${S.name || t('home.topbar.trainer')}</span>`,
    title: equippedMasteryTitleHTML(),
    facts: html`<span id="pcCreatureTro">${trophyIconHTML(16)} <b>${keyed(uid, html`${counted(trophies)}`)}</b></span>`,
  });
}

/** A living creature answers a touch itself. */
function tapStage(event: Event): void {
  // Only a tap on the picture reaches the pedestal, and only a truthy answer from poke ends the
  // matter. Without a pedestal, or when it declines, the tap goes on like one on the name card.
  if (closestTo(event, '#pcArt') && MV.MVPedestal?.poke('lobby')) return;
  // The picker is the fallback for when followLink does not take the tap.
  if (!followLink('creatures')) openFighterPicker();
}

/** Only once the creature has left the first step, on which everybody stands. */
function plaqueHTML(creature: CreatureRecord, trophies: number): Content {
  const { badge, label, index } = stepOf(creature, trophies);
  // Null leaves out only the plaque; the lobbyFighter slot beside it in the same list is still
  // drawn.
  if (index === 0) return null;
  const facts = { name: displayName(creature), rank: label, n: trophies, lvl: creature.lvl };
  return html`<div id="stageTopChip" role="img" aria-label=${t('home.stage.chipAria', facts)}>
    ${badge}${tierPlaqueHTML(label, trophies, creature.lvl)}
  </div>`;
}

/**
 * Both ladders are brought to one shape here. Each must count its lowest step as index 0, since
 * plaqueHTML hides the plaque by that number.
 */
function stepOf({ uid }: CreatureRecord, trophies: number): { badge: Markup; label: string; index: number } {
  if (funFlags.on('creatureTiers')) {
    // This step is looked up with the save and the uid as well as the trophies, whereas rankOf
    // below goes by the trophies alone.
    const index = shownMilestone(S, uid, trophies);
    const tier = infoOf(index);
    return { badge: tierBadgeHTML(tier, BADGE_SIZE), label: tier.label, index };
  }
  const rank = rankOf(trophies);
  return { badge: rankIconHTML(rank, BADGE_SIZE), label: rankLabel(rank.name), index: rank.index };
}
