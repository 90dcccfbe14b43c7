// Which type a creature beats and which it fears, with the whole ring of types where there is room.
import { svg } from 'lit-html';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { typeIconHTML } from '../../../base/ui/markup';
import { rich } from '../../../base/ui/rich-text';
import { TAU } from '../../../game/core/numbers';
import { t } from '../../../game/core/texts';
import { CYCLE, type ElementId, TYPES } from '../../../game/rules/creatures';

/**
 * Finds a type's two neighbours in the ring and shows them as a line of text each, then as a
 * wheel. The order of CYCLE carries the rule: a type beats the one after it and fears the one
 * before it. Every arrow therefore runs from winner to loser, and the lengths here are in the
 * units of the 100 by 100 viewBox.
 */
const WHEEL = { radius: 37, gap: 10.5 };
const ARROWS = { wins: '#4ade80', loses: '#f87171', neutral: '#3a4e80' };
const RING: readonly ElementId[] = CYCLE;

/** Nothing for a type outside the ring. */
export function matchupsHTML(type: ElementId): Content {
  const place = RING.indexOf(type);
  if (place < 0) return '';
  // The remainder closes the ring at both ends. Adding the length before taking one away keeps the
  // number from going negative: in a ring of six, place 0 has its hunter at 5 % 6 = 5, and place 5
  // has its prey at 6 % 6 = 0.
  const [prey, hunter] = [RING[(place + 1) % RING.length], RING[(place + RING.length - 1) % RING.length]];
  return html`<section class="panel glass cd2-panel cd2-matchups">
    <h2 class="kicker">${t('creature.match.title')}</h2>
    <p class="row-x">${typeIconHTML(prey, 20)}<span class="grow">${rich('creature.match.strong', { type: TYPES[prey].name })}</span>${t('creature.match.deals')}</p>
    <p class="row-x">${typeIconHTML(hunter, 20)}<span class="grow">${rich('creature.match.weak', { type: TYPES[hunter].name })}</span>${t('creature.match.takes')}</p>
    ${wheelHTML(type, hunter)}
  </section>`;
}

function wheelHTML(own: ElementId, hunter: ElementId): Markup {
  // An arrow takes its colour from the type it starts at: the own type's arrow points at its prey,
  // the hunter's arrow points at the own type.
  const colourFrom = (type: ElementId) =>
    type === own ? ARROWS.wins : type === hunter ? ARROWS.loses : ARROWS.neutral;
  const icons = RING.map((type, place) => {
    const { x, y } = pointOf(place);
    return html`<span class="${type === own ? 'own' : ''}" style="left:${x}%;top:${y}%" title=${TYPES[type].name}>${typeIconHTML(type, 24)}</span>`;
  });
  return html`<div class="cd2-wheel" aria-hidden="true">
    <svg viewBox="0 0 100 100">${RING.map((type, place) => arrow(place, colourFrom(type)))}</svg>${icons}
  </div>`;
}

/** The sides of a ring of six are as long as its radius. */
function arrow(place: number, colour: string) {
  // The last arrow needs no wrapping, since a place one past the end is a full turn and lands on
  // place 0 again.
  const [from, to] = [pointOf(place), pointOf(place + 1)];
  const degrees = (Math.atan2(to.y - from.y, to.x - from.x) * 360) / TAU;
  // Drawn along the x axis, then moved and turned into position. With a radius of 37 the shaft
  // runs from 10.5 to 21.5 and the tip ends at 26.5, which leaves 10.5 free for the icon at either
  // end.
  const shape = `M${WHEEL.gap} -1H${WHEEL.radius - WHEEL.gap - 5}v-2.5l5 3.5l-5 3.5v-2.5H${WHEEL.gap}z`;
  return svg`<path d=${shape} fill=${colour} transform="translate(${from.x} ${from.y}) rotate(${degrees})"/>`;
}

function pointOf(place: number): { x: number; y: number } {
  // Place 0 is at the top, at (50, 13), and places go clockwise, because y grows downwards in the
  // drawing.
  const angle = (place / RING.length) * TAU;
  return { x: 50 + WHEEL.radius * Math.sin(angle), y: 50 - WHEEL.radius * Math.cos(angle) };
}
