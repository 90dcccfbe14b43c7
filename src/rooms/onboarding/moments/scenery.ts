// The look that all of onboarding's screens share: a creature's homeland, rays, embers, and a stone to stand on.
import './scenery.css';
import { artSrcFor } from '../../../base/ui/art/creature-pictures';
import { habitatArt } from '../../../base/ui/art/habitat';
import { reducedMotion } from '../../../base/ui/feel';
import { type Content, elementOf, html, type Markup } from '../../../base/ui/html';
import { speciesArtHTML } from '../../../base/ui/markup';
import { between } from '../../../game/core/chance';
import { TAU } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { SPECIES, type SpeciesId } from '../../../game/rules/creatures';

const PIPS = 3;
const SPARK_MS = 850;
const SPARK_LIFT_PX = 30;

/**
 * Takes its picture from the type of the species, so two species of one type share a landscape.
 */
export function homelandHTML(sp: SpeciesId, isShown = true): Markup {
  return html`<img class="obd-land ${isShown ? 'is-shown' : ''}" src=${habitatArt(SPECIES[sp].type)} alt="">`;
}

/** An element, so that drawing the screen again does not throw them anew. */
export function embers(count: number): HTMLElement {
  const ember = () => {
    const [x, size] = [between(Math.random, 0, 100).toFixed(1), between(Math.random, 2, 5.5).toFixed(1)];
    // A negative delay starts an animation part of the way through. With up to 12 seconds of head
    // start the embers are spread out from the first frame instead of setting off together.
    const [seconds, ahead, drift] = [
      between(Math.random, 7, 14),
      between(Math.random, -12, 0),
      Math.round(between(Math.random, -80, 80)),
    ];
    return html`<i style="left:${x}%;--size:${size};--drift:${drift}px;animation-duration:${seconds}s;animation-delay:${ahead}s"></i>`;
  };
  return elementOf(
    html`<div class="obd-embers" aria-hidden="true">${Array.from({ length: count }, ember)}</div>`,
  );
}

/** What stands inside has its feet on the stone. */
export function stoneHTML(standing: Content): Markup {
  return html`<div class="obd-stone"><i class="obd-rays"></i><i class="obd-plinth"></i>${standing}</div>`;
}

export function figureHTML(sp: SpeciesId): Markup {
  // Asks about the same 'a' picture that is drawn on the next line, because the offset belongs to
  // that picture; the two must be changed together. Without podiumFeet both values are 0 and the
  // figure is not shifted.
  const [across, down] = MV.podiumFeet?.offset(artSrcFor(sp, 'a')) ?? [0, 0];
  const art = speciesArtHTML(sp, 'a', { isEager: true, alt: '' });
  return html`<span class="obd-cr" style="--feet-x:${across};--feet-y:${down}">${art}</span>`;
}

/**
 * `step` is the number of pips lit from the start: 2 gives two lit and one dark, 0 lights none,
 * and 3 or more lights all.
 */
export function pipsHTML(step: number): Markup {
  const pips = Array.from({ length: PIPS }, (_, index) => html`<i class=${index < step ? 'on' : ''}></i>`);
  return html`<span class="obd-pips" aria-hidden="true">${pips}</span>`;
}

/**
 * Throws sparks outwards from the stone in random directions. They are added to the stone directly
 * and not through a template, so each has to be taken out by hand when its flight is over.
 */
export function throwSparks(root: Element, count: number, nearestPx: number, farthestPx: number): void {
  const stone = root.querySelector('.obd-stone');
  // The conditions sit in the loop's head: without a stone, without support for `animate`, or
  // under reduced motion, nothing is thrown.
  for (let thrown = 0; stone?.animate && !reducedMotion() && thrown < count; thrown++) {
    const [angle, reach] = [Math.random() * TAU, between(Math.random, nearestPx, farthestPx)];
    // Turns angle and reach into x and y. As y grows downwards, subtracting 30 lifts the landing:
    // a spark thrown straight right with a reach of 100 lands at 100px -30px.
    const landing = `${Math.cos(angle) * reach}px ${Math.sin(angle) * reach - SPARK_LIFT_PX}px`;
    const spark = stone.appendChild(elementOf(html`<i class="obd-spark"></i>`));
    // The three opacity values are spaced evenly over the eased progress: a spark stays full for
    // the first half of its way and fades over the second.
    const flight = spark.animate(
      { translate: ['0 0', landing], scale: [1.5, 0.5], opacity: [1, 1, 0] },
      { duration: SPARK_MS, easing: 'cubic-bezier(0.1, 0.8, 0.3, 1)' },
    );
    // The spark is invisible by now but still in the page. Left there, they would pile up in the
    // stone with each burst.
    flight.onfinish = () => spark.remove();
  }
}
