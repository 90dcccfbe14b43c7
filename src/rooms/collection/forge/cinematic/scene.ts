// What a merge shows at any moment: the forge at work, and then the prismatic creature with what it has gained.
import './cinematic.css';
import { type CreatureRecord, displayName } from '../../../../base/save';
import { artStageFor } from '../../../../base/ui/art/creature-pictures';
import {
  prismaticArtHTML,
  prismBadgeHTML,
  prismColours,
  prismGemHTML,
} from '../../../../base/ui/art/prismatic';
import { html, type Markup } from '../../../../base/ui/html';
import { icon } from '../../../../base/ui/icons';
import { TAU, times } from '../../../../game/core/numbers';
import { fmtPercent, locale, t } from '../../../../game/core/texts';
import { statPreview } from '../../../../game/meta/collection/merge';
import { SPECIES, typeColour } from '../../../../game/rules/creatures';
import { BAL } from '../../../../game/rules/prism';
import { echoOf, figureHTML } from '../../common/looks';
import { skipButtonHTML, stageHTML, starBurstHTML } from '../../moments/stage';
import { cavernHTML, platformHTML } from '../world';
import type { Phase } from './sparks';

/**
 * All that the markup depends on. The cinematic changes the fields in place and redraws, and
 * mergeSceneHTML derives everything from them without keeping state of its own.
 */
export interface MergeScene {
  result: CreatureRecord;
  /** The base first. None when only the reveal is played. */
  copies: readonly CreatureRecord[];
  phase: Phase;
  /** How many platforms have lit up, and how many have given their creature to the core. */
  lit: number;
  /**
   * The markup does not read this; it is there for the canvas, which stops drawing the beams of
   * slots below it.
   */
  absorbed: number;
  cracks: number;
  /** How much of the reveal is there. */
  told: 'shadow' | 'creature' | 'name' | 'all';
  isSkippable: boolean;
  skip(): void;
  finish(): void;
}

const COUNTS = { motes: 22, heroMotes: 10, twinkles: 9, burst: 22 };
/**
 * The sets add up: the second crack is drawn together with the first. Each piece starts with an
 * absolute M, so the strings can be joined into one path.
 */
const CRACKS = [
  'M31 14l-4 12 7 9-6 13M27 26l-9 3M34 35l9 4',
  'M28 48l7 10-5 12 3 12M35 58l10-5M28 48l-10 6-2 6M43 39l6-8',
];
const STAT_ICONS = { health: 'heart', attack: 'swords', power: 'bolt' } as const;

/**
 * Draws the forge in each phase and lays the hero and the card over it during the reveal. The skip
 * button gives way at the reveal, the phase in which skip does nothing.
 */
export function mergeSceneHTML(scene: MergeScene): Markup {
  const { result, copies, phase, lit, told } = scene;
  const isReveal = phase === 'reveal';
  const cracks = html`<svg class="pz-cracks" viewBox="0 0 64 96"><path d=${CRACKS.slice(0, scene.cracks).join('')}/></svg>`;
  // A slot without a copy is passed on as null, which is the case for all of them in a replay.
  // With lit at 2, slots 0 and 1 are lit.
  const platform = (slot: number) => platformHTML(slot, copies.at(slot) ?? null, slot < lit ? 'is-lit' : '');
  // The classes build on each other, so styles for an earlier step still hold in a later one. For
  // 'name' this gives is-name, is-revealed and is-told.
  const reveal =
    isReveal &&
    `is-${told} ${told !== 'shadow' ? 'is-revealed' : ''} ${told === 'name' || told === 'all' ? 'is-told' : ''}`;
  return html`<div class="cx-scene pz-cine is-${phase} ${reveal}" style="--tc:${typeColour(result.sp)};--charge:${lit};${prismColours(result.sp)}">
    <div class="pz-world"><i class="cx-night"></i>${cavernHTML(COUNTS.motes, cracks)}${times(BAL.COPIES, platform)}<i class="pz-pillar"></i></div>
    ${isReveal && heroHTML(scene)}
    <canvas></canvas>
    ${isReveal && (told === 'name' || told === 'all') && cardHTML(scene)}
    ${scene.isSkippable && !isReveal && skipButtonHTML(t('prism.forge.cine.skip'), scene.skip)}
    <i class="cx-flash"></i>
  </div>`;
}

/**
 * The cx-figure box is there from the shadow on, and the reveal measures it to throw its sparks
 * from the creature. Twinkles and star burst wait until the creature is shown.
 */
function heroHTML({ result, told }: MergeScene): Markup {
  const art = prismaticArtHTML(result.sp, artStageFor(result), { motes: COUNTS.heroMotes });
  // Spreads the twinkles around the creature on three rings, at 38, 47 and 56 percent, with the
  // height squeezed to 0.8. Index 0 has the angle 0.4 and lands at about 85% from the left and 57%
  // from the top.
  const twinkle = (index: number) => {
    const [angle, distance] = [(index / COUNTS.twinkles) * TAU + 0.4, 38 + 9 * (index % 3)];
    const place = `left:${50 + Math.cos(angle) * distance}%;top:${45 + Math.sin(angle) * distance * 0.8}%`;
    return html`<i class="pz-twinkle" style="${place};width:${1 + 0.5 * (index % 3)}rem;animation-delay:${0.17 * index}s"></i>`;
  };
  const light = told !== 'shadow' && [times(COUNTS.twinkles, twinkle), starBurstHTML(COUNTS.burst)];
  return stageHTML(html`<div class="cx-figure">${figureHTML(result, art)}</div>${light}`);
}

/**
 * Drawn from 'name' on, but its button only at 'all', so the player cannot continue before the
 * reveal is complete. The cinematic looks for that button inside cx-close to focus it.
 */
function cardHTML({ result, told, finish }: MergeScene): Markup {
  const echo = echoOf(result.sp);
  const stats = statPreview(result).map(
    ({ stat, prismatic, percent }) =>
      html`<span class="well">${icon(STAT_ICONS[stat], 20)}<small>${t(`prism.stat.${stat}`)}</small><b>${prismatic}</b><em>+${fmtPercent(percent)}</em></span>`,
  );
  return html`<div class="cx-info pz-card">
    <span class="kicker">${t('prism.forge.cine.kicker')}</span>
    <h2 class="cx-name" data-fit="16">${t('prism.forge.named', { name: SPECIES[result.sp].name }).toLocaleUpperCase(locale())}</h2>
    <p class="row-x">${result.stage > 0 && t('prism.forge.cine.form', { name: displayName(result) })}${prismBadgeHTML()}</p>
    <div class="pz-gains" style="--after:200ms">${stats}</div>
    <p class="pz-echo" style="--after:400ms">${prismGemHTML()} <b>${echo.name}</b>: ${echo.description}</p>
    <div class="cx-close">
      ${told === 'all' && html`<button type="button" class="btn primary" @click=${finish}>${t('prism.forge.cine.continue')}</button>`}
    </div>
  </div>`;
}
