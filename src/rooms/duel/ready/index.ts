// The panel of every screen that waits for players: the creature to pet, the seats as they fill, and a tip.
import './ready.css';
import { assetUrl } from '../../../base/platform/assets';
import { artSrcFor, artStageFor } from '../../../base/ui/art/creature-pictures';
import { sfxPlay } from '../../../base/ui/feel';
import { kickerHTML, seasonBackdrop, spinnerHTML } from '../../../base/ui/feel/transition';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { speciesArtHTML, speciesThumbHTML, ticking, typeIconHTML } from '../../../base/ui/markup';
import { render } from '../../../base/ui/navigation';
import { classes } from '../../../base/ui/page';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import { formName } from '../../../game/meta/collection/roster';
import { SPECIES, TYPES } from '../../../game/rules/creatures';
import { type ReadyCreature, tipsFor } from './tips';

/**
 * With nothing given, the parts that read these fields fall back to two seats in one group with
 * one player in, so `{}` draws a player waiting for a single opponent.
 */
export interface ReadyFacts {
  kicker?: string;
  title?: string;
  status?: string;
  seats?: number;
  /** The sizes of the teams. */
  groups?: readonly number[];
  filled?: number;
  note?: string;
  /** Shown while it is above 0. */
  countdown?: number | null;
  countLabel?: string;
  badge?: Content;
  /** A path for `assetUrl`; the season's picture unless given. */
  art?: string;
  onCancel?(): void;
  cancelLabel?: string;
}

/** Make one in a screen's `enter`; call `html` from its `render`, and `afterRender` from its own. It fills the page. */
export interface ReadyPanel {
  html(facts: ReadyFacts): Markup;
  /**
   * Needs the markup from `html` to be under `root` already, since it counts the lit seats and
   * looks for the creature's picture there.
   */
  afterRender(root: HTMLElement): void;
}

const TIP_MS = 5000;
const JOIN_VOLUME = 0.35;
/**
 * `poke` and `attach` have to be given the same key, or a press would not reach the creature that
 * was put on the pedestal.
 */
const PEDESTAL = 'ready';

/**
 * The tips, the opening time and the marks below live as long as the panel does. A screen that
 * made a new one on each render would shuffle the tips again, forget the petting and stay silent
 * for newcomers.
 */
export function createReadyPanel(creature?: ReadyCreature): ReadyPanel {
  const tips = tipsFor(creature);
  const openedAt = Date.now();
  // After 12,000 ms, 12,000 / 5,000 is 2.4, so the third tip shows, and the remainder starts the
  // list over at its end. `Math.abs` keeps the index from going negative when the device clock is
  // set back.
  const tipNow = () => tips[Math.floor(Math.abs(Date.now() - openedAt) / TIP_MS) % tips.length];
  let wasPetted = false;
  // Seats lit at the last `afterRender`. 0 also stands for a panel not drawn yet, which is why the
  // first draw makes no sound.
  let litBefore = 0;
  let onPedestal: Element | undefined;

  // The cry is played from here when there is no pedestal or `poke` reports nothing done. The mark
  // is set before `render`, so that the redraw already shows the creature as petted.
  function pet(): void {
    if (creature && !MV.MVPedestal?.poke(PEDESTAL)) MV.sfx?.cry(creature.sp, 'select', { own: true });
    wasPetted = true;
    render();
  }

  return {
    html: (facts) => html`<div class="ready-panel">
      <img class="ready-scene" src=${assetUrl(facts.art ?? seasonBackdrop())} alt="">
      ${creature && heroHTML(creature, wasPetted, pet)}
      <div class="ready-side panel glass">
        ${headHTML(facts)}${seatsHTML(facts, creature)}${countdownHTML(facts)}
        <p class="ready-tip well"><span class="kicker">${t('ready.tip')}</span> ${ticking(tipNow)}</p>
        ${cancelHTML(facts)}
      </div>
    </div>`,

    afterRender(root) {
      const lit = root.querySelectorAll('.ready-seat.on').length;
      // Going from 2 lit seats to 3 sounds once, and so does 2 to 4. The first draw and a player
      // leaving are silent.
      if (litBefore > 0 && lit > litBefore) sfxPlay('ui_tap', { vol: JOIN_VOLUME });
      litBefore = lit;
      const image = root.querySelector<HTMLImageElement>('.ready-stand > img');
      // This runs after each render, so a picture that is still the same element is not attached
      // twice. A replaced element is, because the comparison is by identity. It is noted before
      // `attach`, so a failing one is not tried again for that element.
      if (!image || image === onPedestal) return;
      onPedestal = image;
      attempt('ready.pedestal', () => MV.MVPedestal?.attach(image, { key: PEDESTAL }));
    },
  };
}

/**
 * An empty name gives way to the form's name. The level is tested against undefined and not for
 * truth, so level 0 would still be written, and a fraction is cut off: 6.8 shows as 6.
 */
function heroHTML(creature: ReadyCreature, wasPetted: boolean, pet: () => void): Markup {
  const { type } = SPECIES[creature.sp];
  // The same stage key picks the picture and, further down, its foot offset, so the two belong to
  // one drawing.
  const [stageKey, isAlive] = [artStageFor(creature), MV.MVPedestal3D?.allowed()];
  // A living creature finds its place itself.
  const [across, down] = (!isAlive && MV.podiumFeet?.offset(artSrcFor(creature.sp, stageKey))) || [0, 0];
  return html`<button type="button" class="ready-hero" style="--tc:${TYPES[type].color};--feet-x:${across};--feet-y:${down}" @click=${pet}>
    <span class="ready-stand">${speciesArtHTML(creature.sp, stageKey, { alt: '', isEager: true })}</span>
    <span class="plate"><span class="row-x">${typeIconHTML(type)}<b class="title">${creature.name || formName(creature)}</b>
      ${creature.lvl !== undefined && t('ready.level', { n: Math.trunc(creature.lvl) })}</span></span>
    <span class=${classes('pill ready-pet', wasPetted && 'done')}>${t('ready.pet')}</span>
  </button>`;
}

/**
 * An empty `kicker` stays empty and just a missing one gets the default, whereas an empty `title`
 * is replaced as well.
 */
function headHTML({ badge, kicker, title, status }: ReadyFacts): Markup {
  return html`${badge}${kickerHTML(kicker ?? t('ready.kicker'))}
    <h1>${title || t('ready.title')}</h1>${statusHTML(status)}`;
}

/**
 * The row with its spinner is drawn without a status too, with empty text beside it.
 */
export function statusHTML(status = ''): Markup {
  return html`<p class="ready-status" role="status">${spinnerHTML('sm')}<span>${status}</span></p>`;
}

/** Seats are numbered across the groups; what the groups have beyond `seats` is not drawn. */
function seatsHTML(
  { seats = 2, groups = [seats], filled = 1, note }: ReadyFacts,
  creature?: ReadyCreature,
): Markup {
  const ownFace = creature && speciesThumbHTML(creature.sp, 34, artStageFor(creature));
  // Seats count from 0, so `filled` 2 lights seats 0 and 1, and 2.9 does the same. Seat 0 is the
  // player's own and is the one that carries the face.
  const seat = (number: number) =>
    html`<span class=${classes('ready-seat', number < Math.trunc(filled) && 'on')}>${number === 0 && ownFace}</span>`;
  const boxes = groups.map((size, index) => {
    // The sizes of the groups before this one give its first number: [3, 3] starts at 0 and 3.
    // With 4 seats the filter then leaves 0, 1, 2 in the first group and 3 alone in the second.
    const first = groups.slice(0, index).reduce((sum, before) => sum + before, 0);
    const numbers = Array.from({ length: size }, (_, place) => first + place).filter(
      (number) => number < seats,
    );
    // The versus sign goes before the second group when there are exactly two. Four groups get the
    // team look without it.
    return html`${groups.length === 2 && index === 1 && html`<b class="title">${t('pcard.vs')}</b>`}
      <span class=${classes('ready-group', groups.length > 1 && 'team')}>${numbers.map(seat)}</span>`;
  });
  // Clamped to the range from 0 to `seats`, so 7 filled of 4 reads 4/4. The seats form one image
  // to a screen reader, which makes this label their whole description.
  const label = `${t('ready.players')} ${Math.min(seats, Math.max(0, Math.trunc(filled)))}/${seats}`;
  return html`<div class="ready-seats" role="img" aria-label=${label}>${boxes}</div>${note && html`<small>${note}</small>`}`;
}

/** Another number is another element, which pops in. */
export function countdownHTML({ countdown, countLabel }: ReadyFacts): Content {
  // Covers null, undefined, 0 and negative numbers, so a caller can let its count run out without
  // clearing it.
  if (!countdown || countdown < 0) return null;
  return html`<p class="ready-count title">${countLabel ?? t('ready.count-label')} ${keyed(countdown, html`<b>${countdown}</b>`)}</p>`;
}

/**
 * Without `onCancel` there is no button at all, which is how a wait that can't be left is shown.
 */
export function cancelHTML({ onCancel, cancelLabel }: ReadyFacts): Content {
  if (!onCancel) return null;
  const cancel = () => attempt('ready.cancel', onCancel);
  return html`<button type="button" class="btn plain ready-cancel" @click=${cancel}>${cancelLabel ?? t('friends.btn.cancel')}</button>`;
}
