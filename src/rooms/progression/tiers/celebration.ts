// A creature has reached a higher trophy tier: its old badge bursts, and the new one takes its place.
import './celebration.css';
import { displayName } from '../../../base/save';
import { haptic, sfxPlay } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { creatureArtHTML, masteryBadgeHTML, tierBadgeHTML } from '../../../base/ui/markup';
import { currentView, render } from '../../../base/ui/navigation';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { fmtInt, t } from '../../../game/core/texts';
import { markTierSeen, pendingTierRise, type TierRise } from '../../../game/meta/progression/tier-rise';
import { MASTERY_TIERS, titleAtTier } from '../../../game/rules/mastery';
import { type CreatureTierInfo, infoOf, RAINBOW_AT } from '../../../game/rules/tiers';
import { claim } from '../claiming';
import { throwSparks } from '../claims/effects';

// biome-ignore format: a row for each size
const SIZES = {
  small: { swapMs: 550, readyMs: 1400, closeMs: 6500, sparks: 18, reach: [100, 270], haptic: 'medium', sounds: [['result_reveal_unlock', 550, 0.9]] },
  huge: { swapMs: 1000, readyMs: 3000, closeMs: 20_000, sparks: 70, reach: [160, 520], haptic: 'heavy', sounds: [['train_levelup', 0, 1], ['forge_merge', 1000, 0.9], ['ability_unlock', 1600, 0.8]] },
} as const;
/**
 * Looked up by the tier's id. The first colour also tints the scene, and the whole list colours
 * the sparks.
 */
const COLOURS = {
  rookie: ['#8fc45a', '#d8f0a0'],
  bronze: ['#e0915a', '#ffd0a0'],
  silver: ['#b9c9d6', '#f4faff'],
  gold: ['#ffc62e', '#fff0a0'],
  rainbow: ['#c084fc', '#ff5c8a', '#ffb52a', '#5fe88a', '#4fd0ff'],
};
const SPARK_MS = 1800;
const BADGE_PX = 170;
const CINEMATIC_MS = 7000;

/** The highest rise that is waiting. It is recorded first, so that a reload does not show it again. */
export function celebrateTierRise(): void {
  // Checked before the claim: on another screen the rise is not marked as seen, so it can still be
  // shown later.
  if (currentView() !== 'home') return;
  // Finding the rise and marking it happen in the same claim. Null stands for no rise waiting, and
  // then nothing opens.
  const rise = claim((save) => {
    const pending = pendingTierRise(save);
    if (pending) markTierSeen(save, pending);
    return pending ?? null;
  });
  if (!rise) return;
  // The rise is already recorded here, whichever of the two follows.
  if (funFlags.on('creatureTiers')) openCelebration(rise);
  else openMasteryCinematic(rise);
}

function openCelebration(rise: TierRise): void {
  const tier = infoOf(rise.milestone);
  const size = SIZES[tier.huge ? 'huge' : 'small'];
  let isReady = false;
  // Names the layer before it is declared, which works because it runs on a click, after openLayer
  // has returned. Until isReady is set, a click does nothing, so the badge swap cannot be skipped
  // by a hasty tap.
  const leave = () => isReady && layer.close();
  const layer: Layer = openLayer({
    id: 'tierFx',
    className: 'mv-full',
    label: t('tier.fx.aria', { name: displayName(rise.creature), tier: tierName(tier) }),
    // A function, so that the redraw below reads isReady afresh.
    content: () => celebrationHTML(rise, tier, isReady, leave),
    onClose: render,
  });
  const { lifetime } = layer;
  haptic(size.haptic);
  // Each row holds a sound, its delay in milliseconds and its volume. In the huge size forge_merge
  // starts at 1000, together with the swap.
  for (const [sound, ms, vol] of size.sounds) lifetime.after(ms, () => sfxPlay(sound, { vol }));
  // The same swapMs goes to the style sheet as --swap, so a change to it moves the sparks and the
  // swap together.
  lifetime.after(size.swapMs, () => {
    const sparks = { count: size.sparks, colours: COLOURS[tier.id], reach: size.reach, ms: SPARK_MS };
    throwSparks(layer.el.querySelector('.tfx-badges'), sparks);
    haptic('success');
  });
  lifetime.after(size.readyMs, () => {
    isReady = true;
    // Without this the button would stay marked as disabled although clicks already close the
    // layer.
    layer.redraw();
  });
  // Closes by itself and does not ask isReady. closeMs must therefore stay above readyMs: 6500
  // against 1400 in the small size, 20,000 against 3000 in the huge one.
  lifetime.after(size.closeMs, layer.close);
}

function celebrationHTML(
  rise: TierRise,
  tier: CreatureTierInfo,
  isReady: boolean,
  leave: () => void,
): Markup {
  const { creature, trophies, milestone } = rise;
  const style = `--scene-tone:${COLOURS[tier.id][0]};--swap:${SIZES[tier.huge ? 'huge' : 'small'].swapMs}ms`;
  // From the second rainbow on, the text names the round threshold, not the trophies held. Were
  // RAINBOW_AT 1000, three rainbows would read 3,000 even at 3,040 trophies.
  const sub =
    tier.rainbows >= 2
      ? t('tier.fx.sub-more', { total: fmtInt(tier.rainbows * RAINBOW_AT) })
      : t('tier.fx.sub', { n: fmtInt(trophies) });
  const title = masteryHTML(rise);
  // The click handler sits on the whole scene, and the button has none of its own: its clicks
  // bubble up to here. The old badge is the one of the milestone just below.
  return html`<div class="tfx clm-scene tfx-${tier.id} ${tier.huge ? 'tfx-huge' : 'tfx-small'}" style=${style} @click=${leave}>
    <div class="tfx-show">
      ${tier.huge && html`<div class="tfx-creature">${creatureArtHTML(creature, { isEager: true })}</div>`}
      <div class="tfx-badges">
        <span class="tfx-old" aria-hidden="true">${tierBadgeHTML(infoOf(milestone - 1), BADGE_PX)}</span>
        <span class="tfx-new">${tierBadgeHTML(tier, BADGE_PX)}</span>
      </div>
    </div>
    <div class="tfx-words">
      <p class="kicker">${displayName(creature)}</p>
      <h2 class="clm-stamp">${tierName(tier)}</h2>
      <div class="tfx-told"><p>${sub}</p>${title && html`<p>${t('tier.fx.title-unlocked')} ${title}</p>`}</div>
      <button type="button" class="btn yes" aria-disabled=${!isReady}>${t('tier.fx.awesome')}</button>
    </div>
  </div>`;
}

/** What a new mastery title gets while tiers are switched off. */
function openMasteryCinematic(rise: TierRise): void {
  const title = masteryHTML(rise);
  // A rise without a title ends here with nothing shown, and it stays marked as seen.
  if (!title) return;
  // Unlike the tier celebration, this one can be closed from the first moment, by its button.
  const content = ({ close }: Layer) => html`<div class="clm-card-words">
    <p class="kicker">${t('missions.mastery.complete')}</p>
    <h2 class="clm-stamp">${displayName(rise.creature)}</h2>
    <p>${t('missions.mastery.titleUnlocked')}</p>${title}
    <button type="button" class="btn yes" @click=${close}>${t('missions.mastery.awesome')}</button>
  </div>`;
  const layer = openLayer({ className: 'clm-scene', content, onClose: render });
  haptic('success');
  layer.lifetime.after(CINEMATIC_MS, layer.close);
}

/** The first four tiers each bring a title. */
function masteryHTML({ creature: { sp }, milestone, trophies }: TierRise): Content {
  // Milestones count from 1 and the list from 0, so milestone 1 reads index 0. Past the end of the
  // list at() gives undefined, and no badge is drawn. A milestone of 0 would wrap round to the
  // last tier.
  const tier = MASTERY_TIERS.at(milestone - 1);
  const title = tier && titleAtTier(sp, milestone - 1);
  return title && masteryBadgeHTML(sp, tier, title, trophies);
}

function tierName({ rainbow, rainbows, label }: CreatureTierInfo): string {
  // The first rainbow goes without a number; from the second on the name carries the count.
  if (!rainbow) return label;
  return rainbows >= 2 ? t('tier.fx.rainbow-n', { n: rainbows }) : t('tier.fx.rainbow');
}
