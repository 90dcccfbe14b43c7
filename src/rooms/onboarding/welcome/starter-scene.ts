// What the starter stage looks like in each of its states.
import { assetUrl } from '../../../base/platform/assets';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { type IconName, icon } from '../../../base/ui/icons';
import { speciesThumbHTML, typeIconHTML } from '../../../base/ui/markup';
import { classes } from '../../../base/ui/page';
import { clamp } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { MAIN_ATTACK_INFO, superInfoFor } from '../../../game/rules/attack-info';
import { profileFor } from '../../../game/rules/attack-profiles';
import { PROJ_SHAPES, SPECIES, type SpeciesId, TYPES, typeColour } from '../../../game/rules/creatures';
import { figureHTML, homelandHTML, pipsHTML, stoneHTML } from '../moments/scenery';
import { isLean } from '../needs';

export interface StarterScene {
  /**
   * A position in STARTER_OPTIONS, already wrapped to 0, 1 or 2 by the stage.
   */
  index: number;
  /**
   * True from the moment of choosing. The panel turns inert and the bond line appears.
   */
  isBonding: boolean;
  /** The living creature is there, and turns when dragged. */
  canSpin: boolean;
  /**
   * One element kept for the life of the stage and placed again in each drawing, so the embers
   * drift on undisturbed.
   */
  air: HTMLElement;
  select(index: number): void;
  confirm(): void;
  /**
   * When it is missing, the header shows the wordmark instead of a way back.
   */
  back?(): void;
}

/**
 * The order is the order of the ring and of the pickers, and the first entry is on the stone when
 * the stage opens. Each role also names its texts, as in onboard.starter.tank.
 */
export const STARTER_OPTIONS = [
  { sp: 'blazelion', role: 'attacker', emblem: 'sword' },
  { sp: 'aquaserpent', role: 'ranged', emblem: 'target' },
  { sp: 'thornstag', role: 'tank', emblem: 'shield' },
] as const;

/** By how many steps a starter comes after the chosen one. */
const PLACES = ['is-chosen', 'is-next', 'is-previous'];
/**
 * For each stat, the value at which its bar is empty and the one at which it is full.
 */
const BAR_SPANS = { health: [90, 150], attack: [18, 40], range: [150, 450] } as const;
/**
 * Taken when a creature's attack profile gives no range of its own.
 */
const USUAL_RANGE = 240;
/**
 * A share of the full bar. Even the lowest value leaves something to see.
 */
const SHORTEST_BAR = 0.08;

/**
 * Draws the whole stage from the scene alone, so a change shows once the scene is altered and the
 * layer redrawn. All three homelands are drawn each time, and only the chosen one is flagged.
 */
export function starterSceneHTML(scene: StarterScene): Markup {
  const { sp } = STARTER_OPTIONS[scene.index];
  const className = classes('obd obd-pick', !isLean() && 'is-full', scene.isBonding && 'is-bonding');
  return html`<div class=${className} style="--tc:${typeColour(sp)}">
    ${STARTER_OPTIONS.map((option) => homelandHTML(option.sp, option.sp === sp))}${scene.air}
    ${stageHTML(scene)}${panelHTML(scene)}
    <div class="obd-bond" role="status">${scene.isBonding && bondHTML(SPECIES[sp].name)}</div>
  </div>`;
}

export function wordmarkHTML(): Markup {
  return html`<img class="obd-logo" src=${assetUrl('assets/ui/logo.webp')} alt="Morvalo" width="960" height="340">`;
}

function stageHTML({ index, canSpin, select, back }: StarterScene): Markup {
  const figures = STARTER_OPTIONS.map(({ sp }, own) => {
    // The length is added because % keeps a minus sign in JavaScript. With index 2 chosen, starter
    // 0 gives (0 - 2 + 3) % 3 = 1 and stands as the next one, while starter 1 gives 2 and stands
    // as the previous one.
    const place = PLACES[(own - index + PLACES.length) % PLACES.length];
    // data-index is read back when a press lands on a creature beside the stone.
    return html`<span class="obd-starter ${place}" data-index=${own} data-may-overlap>${figureHTML(sp)}</span>`;
  });
  // The sum may be -1 or 3 at the ends of the ring. select() brings it back into range.
  const arrow = (side: string, label: string, by: number) =>
    html`<button type="button" class="back obd-arrow ${side}" aria-label=${label} @click=${() => select(index + by)}>${icon('back', 22)}</button>`;
  const way = html`<button type="button" class="back" aria-label=${t('ui.common.back')} @click=${back}>${icon('back', 22)}</button>${pipsHTML(2)}`;
  return html`<div class="obd-stage">
    <header class="row-x">${back ? way : wordmarkHTML()}</header>
    ${stoneHTML(figures)}
    ${arrow('is-previous', t('onboard.partner.prev'), -1)}${arrow('is-next', t('onboard.partner.next'), 1)}
    ${canSpin && html`<span class="pill obd-spin">${icon('refresh', 14)}${t('onboard.partner.spin')}</span>`}
  </div>`;
}

function panelHTML({ index, isBonding, select, confirm }: StarterScene): Markup {
  const { sp, role, emblem } = STARTER_OPTIONS[index];
  const { name, type } = SPECIES[sp];
  // A picker passes its own position, so a creature is reached in one tap from wherever the ring
  // stands.
  const pickers = STARTER_OPTIONS.map(
    (option, own) => html`<button type="button" style="--tc:${typeColour(option.sp)}"
        data-starter=${option.sp} aria-label=${SPECIES[option.sp].name} aria-pressed=${own === index} @click=${() => select(own)}>
      ${speciesThumbHTML(option.sp, 60)}
    </button>`,
  );
  // While bonding, inert takes the pickers and the button out of reach of taps and of the
  // keyboard.
  return html`<div class="obd-panel panel" ?inert=${isBonding}>
    <h1 class="kicker">${t('onboard.partner.title')}</h1>
    <div class="obd-pickers">${pickers}</div>
    <div class="obd-who" aria-live="polite">
      ${keyed(sp, html`<h2 class="title">${name}</h2>`)}
      <p class="row-x">
        <span class="tchip">${typeIconHTML(type, 18)}${TYPES[type].name}</span>
        <span class="pill">${icon(emblem, 18)}${t(`onboard.starter.${role}`)}</span>
      </p>
    </div>
    ${!isLean() && html`<p class="sub">${t(`onboard.starter.${role}-desc`)}</p>${factsHTML(sp)}`}
    <button type="button" id="obdChoose" class="btn primary" @click=${confirm}>
      <span data-fit="12">${t('onboard.partner.choose', { name })}</span>
    </button>
  </div>`;
}

function factsHTML(sp: SpeciesId): Markup {
  const { baseHp, baseAtk } = SPECIES[sp];
  // The default stands in only when range is undefined. A range of 0 would be kept.
  const { range = USUAL_RANGE } = profileFor(sp, PROJ_SHAPES[sp], false);
  return html`<div class="obd-bars">${barHTML('health', baseHp)}${barHTML('attack', baseAtk)}${barHTML('range', range)}</div>
    <div class="obd-moves">${moveHTML('sword', MAIN_ATTACK_INFO[sp])}${moveHTML('burst', superInfoFor(sp))}</div>`;
}

/**
 * Places the value within its span. A health of 120 gives (120 - 90) / 60 = 0.50, and the usual
 * range of 240 gives 90 / 300 = 0.30. An attack of 18 would give 0 and is raised to 0.08, and one
 * above 40 stops at 1.
 */
function barHTML(stat: keyof typeof BAR_SPANS, value: number): Markup {
  const [low, high] = BAR_SPANS[stat];
  const share = clamp((value - low) / (high - low), SHORTEST_BAR, 1).toFixed(2);
  return html`<span><b>${t(`onboard.partner.${stat}`)}</b><span class="bar" style="--c:var(--tc);--v:${share}"><i></i></span></span>`;
}

function moveHTML(picture: IconName, move?: { name: string; desc: string }): Content {
  // A creature with no entry for this attack gets no box rather than an empty one.
  if (!move) return null;
  return html`<div class="well"><b>${icon(picture, 16)} ${move.name}</b><p>${move.desc}</p></div>`;
}

/**
 * The status box around this text is already on the page, empty, so a screen reader speaks the
 * line when it is filled in.
 */
function bondHTML(name: string): Markup {
  if (isLean()) return html`<span class="ribbon">${t('onbl.starter.joins', { name })}</span>`;
  return html`<span class="title">${t('onboard.partner.bond-eyebrow')}</span>
    <span class="ribbon">${t('onboard.partner.bond', { name })}</span>`;
}
