// How the creature fights: its main attack, its super, what it beats and, behind a flag, its specials.
import { assetUrl } from '../../../base/platform/assets';
import { type CreatureRecord, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { typeIconHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { toast } from '../../../base/ui/overlays';
import { classes } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { nurseryUIDs } from '../../../game/meta/collection/busy';
import { MAIN_ATTACK_INFO, superInfoFor } from '../../../game/rules/attack-info';
import { SPECIES } from '../../../game/rules/creatures';
import { BAL } from '../../../game/rules/prism';
import { startPractice } from '../needs';
import { demoStripHTML, replayDemoStrip, showFlatMove } from './flat-attacks';
import { matchupsHTML } from './matchups';
import { playPreview, preview } from './preview';
import { specialPickerHTML } from './specials';

/**
 * What attackCardHTML needs to draw one panel. `kind` does more than label it: it is the key under
 * which `opened` remembers the panel, and it is compared with `preview.running` to mark the panel
 * as playing.
 */
interface AttackCard {
  kind: 'basic' | 'super';
  heading: Content;
  picture: Content;
  name: string;
  watch(): void;
  text: Content;
  buttons?: Content;
}

/**
 * Stands in the heading of the super for a creature that is not prismatic; a prismatic one shows
 * `BAL.SUPER_MAX` instead.
 */
const USUAL_SUPER_HITS = 10;

/**
 * Kept by kind of attack and not by creature, outside any render, so a panel opened for one
 * creature is still open when the next one is drawn.
 */
const opened = new Set<AttackCard['kind']>();

export function attackPanelsHTML(creature: CreatureRecord): Content {
  return [
    mainAttackHTML(creature),
    superHTML(creature),
    matchupsHTML(SPECIES[creature.sp].type),
    funFlags.on('specials') && specialsHTML(creature),
  ];
}

/**
 * Counterpart of the watch button in specialsHTML: the chip is there when a preview is expected,
 * the button when it is not, so the special is never offered for watching twice.
 */
export function specialChipHTML(): Content {
  if (!funFlags.on('specials') || !preview.isExpected) return '';
  return html`<div class="cd2-chips" role="group" aria-label=${t('creature.preview.groupAria')}>
    <button type="button" class="chip" aria-label=${t('creature.preview.specialAria')} @click=${() => playPreview('special')}>
      ${icon('play', 12)}${t('creature.preview.special')} · ${t('creature.preview.tap')}
    </button>
  </div>`;
}

function mainAttackHTML(creature: CreatureRecord): Markup {
  const { name, desc } = MAIN_ATTACK_INFO[creature.sp];
  return attackCardHTML({
    kind: 'basic',
    heading: t('creature.detail.mainAttack'),
    picture: html`<img class="ico" style="--i:30" src=${assetUrl('assets/ui/detail/icon-main-attack.webp')} alt="">`,
    name,
    // Each step runs only if the one before returned something falsy. With the details open, the
    // text has taken the place of the strip, so there is nothing to replay; the tap then closes
    // the details, and the render brings the strip back.
    watch: () => playPreview('basic') || replayDemoStrip() || toggleDetails('basic'),
    text:
      (!opened.has('basic') && demoStripHTML(creature)) ||
      html`<p class="cd2-about" data-may-cut>${desc}</p>`,
  });
}

/**
 * A species without an entry from superInfoFor gets no panel at all. Unlike the main attack, the
 * text here is the same whether the details are open or not; only the class and `aria-expanded`
 * differ.
 */
function superHTML({ uid, sp, prism }: CreatureRecord): Content {
  const info = superInfoFor(sp);
  if (!info) return '';
  // showFlatMove gets tryOut as its way out, so if the move can't be drawn either, the tap still
  // leads to the crates.
  const watch = () => playPreview('super') || showFlatMove('super', () => tryOut(uid, 'super'));
  return attackCardHTML({
    kind: 'super',
    heading: `${t('creature.detail.super')} · ${t('creature.detail.hits', { n: prism ? BAL.SUPER_MAX : USUAL_SUPER_HITS })}`,
    picture: typeIconHTML(SPECIES[sp].type, 30),
    name: preview.superTitle || info.name,
    watch,
    text: html`<p class="cd2-about" data-may-cut>${info.desc}</p>
      ${info.useAgainst && html`<p class="cd2-hint">${t('creature.detail.bestAgainst', { what: info.useAgainst })}</p>`}
      <p class="cd2-hint">${t('creature.detail.superHint')}</p>`,
    buttons: tryButtonHTML(uid, 'super'),
  });
}

/**
 * Not built by attackCardHTML, so it has no details to open and no running state, and its kind
 * never enters `opened`.
 */
function specialsHTML(creature: CreatureRecord): Markup {
  return html`<section class="panel glass cd2-panel">
    <h2 class="kicker">${t('creature.detail.special')}</h2>
    <p>${t('creature.detail.specialSub')}</p>
    ${specialPickerHTML(creature)}
    ${!preview.isExpected && html`<button type="button" class="btn small" @click=${() => showFlatMove('special', () => tryOut(creature.uid, 'special'))}>${icon('play', 16)}${t('creature.detail.watch')}</button>`}
    ${tryButtonHTML(creature.uid, 'special')}
  </section>`;
}

/**
 * The wide button plays the attack and the small one opens the details. Both states are read while
 * drawing, so a change in `opened` or `preview.running` shows only after another render.
 */
function attackCardHTML({ kind, heading, picture, name, watch, text, buttons }: AttackCard): Markup {
  const isOpen = opened.has(kind);
  const looks = classes(
    'panel glass cd2-panel cd2-attack',
    isOpen && 'is-open',
    preview.running === kind && 'is-running',
  );
  return html`<section class=${looks} data-attack=${kind}>
    <div class="row-x">
      <button type="button" class="row-x grow cd2-watch" @click=${watch}>
        ${picture}<span class="grow"><span class="kicker">${heading}</span><b class="wraps" data-fit>${name}</b></span>
        ${icon('play', 20, t('creature.detail.watch'))}
      </button>
      <button type="button" class="cd2-info" aria-expanded=${isOpen} aria-label=${t('creature.detail.showDetails')}
        @click=${() => toggleDetails(kind)}>${icon('info', 20)}</button>
    </div>
    ${text}${buttons}
  </section>`;
}

/** Where the creature cannot show it on its pedestal, the player tries it on crates. A breeding creature rests. */
function tryButtonHTML(uid: string, kind: 'super' | 'special'): Content {
  // With a preview expected, the attack can be watched on the page itself, and the button would be
  // superfluous.
  if (preview.isExpected) return '';
  return html`<button type="button" class="btn small" ?disabled=${nurseryUIDs(S).has(uid)} @click=${() => tryOut(uid, kind)}>${icon('bolt', 16)}${t('creature.ability.test')}</button>`;
}

/** Also in place of a move that the page could not draw, where no button stands in the way. */
function tryOut(uid: string, kind: 'super' | 'special'): void {
  // Looked up again at the moment of the tap, since showFlatMove can also call this long after the
  // page was drawn. A breeding creature gets a message in place of the practice.
  if (nurseryUIDs(S).has(uid)) toast(t('creature.card.breeding'));
  else startPractice(uid, { crates: true, preArmSuper: kind === 'super' });
}

/**
 * `delete` returns true if the kind was there, so one call both tests and closes; only a kind that
 * was absent is added. The Set is a plain one that nothing watches, hence the render.
 */
function toggleDetails(kind: AttackCard['kind']): void {
  if (!opened.delete(kind)) opened.add(kind);
  render();
}
