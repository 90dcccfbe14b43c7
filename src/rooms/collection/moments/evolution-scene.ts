// What an evolution shows at any moment of its timeline.
import './evolution.css';
import { type CreatureRecord, displayName } from '../../../base/save';
import { artStageFor } from '../../../base/ui/art/creature-pictures';
import { prismaticArtHTML } from '../../../base/ui/art/prismatic';
import { counted } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML } from '../../../base/ui/markup';
import { times } from '../../../game/core/numbers';
import { fmtInt, t } from '../../../game/core/texts';
import type { Evolution } from '../../../game/meta/collection/evolution';
import { atkStat, maxHp } from '../../../game/rules/combat';
import { SPECIES, typeColour } from '../../../game/rules/creatures';
import { MAX_STAGE } from '../../../game/rules/growth';
import { figureHTML } from '../common/looks';
import { nightHTML, skipButtonHTML, stageHTML, starBurstHTML } from './stage';

/** Each is also a class, with "is-" before it. */
export type Look =
  | 'charging'
  | 'building'
  | 'struck'
  | 'burst'
  | 'revealed'
  | 'titled'
  | 'told'
  | 'counted'
  | 'skippable'
  | 'closable';

/**
 * The evolution together with the state of its show. The object is kept for the whole show:
 * evolution.ts changes the looks in place and then redraws, and the markup is worked out afresh
 * from them.
 */
export interface EvolutionScene extends Evolution {
  /**
   * A set, so adding a look that is there already changes nothing.
   */
  looks: Set<Look>;
  /**
   * Settled once when the show starts, so a change of quality or power saving halfway does not add
   * or remove the streaks.
   */
  hasStreaks: boolean;
  skip(): void;
  close(): void;
}

const STREAKS = 16;
const STARS = 20;
/** A bar is full at this much of the new value. */
const HEADROOM = 1.15;
const COUNT_MS = 700;

/**
 * Holds no state of its own: what is drawn follows from the looks alone, so a step of the show is
 * a change to the set and a redraw.
 */
export function evolutionSceneHTML(scene: EvolutionScene): Markup {
  const { before, after, looks } = scene;
  // Both looks are tested because the burst is left out under reduced motion; there the reveal
  // alone has to end the "evolving" line.
  const isOver = looks.has('burst') || looks.has('revealed');
  // Both forms are in the markup from start to end. The swap does not exchange them here; only the
  // classes on the scene around them change.
  const figures = html`<div class="cx-figure"><div id="evofxImg">${formHTML(before)}${formHTML(after)}</div></div>`;
  // The look 'charging' is taken away only at the reveal, which is a separate cue from the burst,
  // so isOver is needed to clear the streaks when the burst comes first.
  const streaks = scene.hasStreaks && looks.has('charging') && !isOver && times(STREAKS, streakHTML);
  return html`<div class="cx-scene ${[...looks].map((look) => `is-${look}`).join(' ')}" style="--tc:${typeColour(after.sp)}">
    ${nightHTML(SPECIES[after.sp].type)}
    ${stageHTML(html`<i class="evo-pillar"></i>${figures}${streaks}${looks.has('burst') && starBurstHTML(STARS)}`)}
    ${!isOver && html`<p class="evo-line" role="status">${t('creature.evolve.evolving', { name: displayName(before) })}<i>.</i><i>.</i><i>.</i></p>`}
    ${looks.has('titled') && !looks.has('told') && titleHTML(after)}
    ${looks.has('told') && infoHTML(scene)}
    ${looks.has('skippable') && !looks.has('told') && skipButtonHTML(t('creature.evolve.skip'), scene.skip)}
    <i class="cx-flash"></i>
  </div>`;
}

function formHTML(form: CreatureRecord): Markup {
  const art = form.prism
    ? prismaticArtHTML(form.sp, artStageFor(form), { alt: '' })
    : creatureArtHTML(form, { alt: '', isEager: true });
  return figureHTML(form, art);
}

/**
 * Sixteen steps of 22.5 degrees make a full turn, and odd streaks are pushed 7 degrees on so that
 * the ring looks less regular: index 1 points to 29.5, index 2 to 45. The reach runs through 46,
 * 54 and 62, the delay through 0 to 0.54 seconds.
 */
function streakHTML(index: number): Markup {
  const turn = 22.5 * index + (index % 2 ? 7 : 0);
  return html`<i class="evo-streak" style="--turn:${turn}deg;--far:${46 + 8 * (index % 3)}cqw;animation-delay:${0.18 * (index % 4)}s"></i>`;
}

/**
 * Meant for the form after the evolution: whatever is below the last stage is called stage 2, so a
 * creature that has not evolved would get the wrong label.
 */
function stageLabel({ stage, prism }: CreatureRecord): string {
  if (stage >= MAX_STAGE) return t(prism ? 'creature.evolve.finalPrism' : 'creature.evolve.final');
  return t(prism ? 'creature.evolve.stage2Prism' : 'creature.evolve.stage2');
}

function titleHTML(creature: CreatureRecord): Markup {
  return html`<div class="evo-title" aria-hidden="true">
    <b class="title">${displayName(creature)}</b><span class="ribbon">${stageLabel(creature)}</span>
  </div>`;
}

function infoHTML({ before, after, looks, close }: EvolutionScene): Markup {
  const row = (picture: Content, label: string, measure: (creature: CreatureRecord) => number) => {
    // The old value until 'counted' is added, then the new one, which the bar follows. With 100
    // before and 130 after, the full bar stands for 149.5, so it goes from about 0.67 to 0.87 and
    // never quite fills. The gain beside it reads +30 from the start.
    const shown = measure(looks.has('counted') ? after : before);
    return html`<div class="evo-stat">
      ${picture}<span>${label}</span><b>${counted(shown, fmtInt, COUNT_MS)}</b><em>+${measure(after) - measure(before)}</em>
      <span class="bar"><i style="--v:${shown / (HEADROOM * measure(after))}"></i></span>
    </div>`;
  };
  return html`<div class="cx-info">
    <span class="kicker">${t('creature.evolve.kicker')} · ${stageLabel(after)}</span>
    <h2 class="cx-name" data-fit="18">${displayName(after)}</h2>
    <p style="--after:90ms">${displayName(before)} → <b>${displayName(after)}</b></p>
    <div class="panel glass evo-stats" style="--after:180ms">
      ${row(icon('heart', 28), t('creature.stat.hp'), maxHp)}${row(icon('sword', 28), t('creature.stat.atk'), atkStat)}
    </div>
    <div class="cx-close">
      ${looks.has('closable') && html`<button type="button" class="btn primary" @click=${close}>${t('creature.evolve.ok')}</button>`}
    </div>
  </div>`;
}
