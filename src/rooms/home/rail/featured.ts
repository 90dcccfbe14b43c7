// The rail's wide buttons, each for the weeks of its season: the haunted house and the winter event.
import './featured.css';
import { svg } from 'lit-html';
import { haptic } from '../../../base/ui/feel';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { classes } from '../../../base/ui/page';
import { type Offers, offered } from '../../../base/ui/slots';
import { t, tn } from '../../../game/core/texts';
import type { HauntedHouse } from '../openings';

/**
 * Draws the rail's wide buttons for whichever of the two seasonal offers is present; both can
 * stand together. Each button gets its data from its slot and hands the tap to the slot's open
 * function through enter(). The haunted one uses fixed artwork, while the winter one computes its
 * string of lights: bulb() asks placeOnFrame() for a spot and an outward angle on the rounded
 * border described here. These sizes are units of the SVG's viewBox, not pixels.
 */
const FRAME = { width: 172, height: 58, radius: 18 };
/**
 * Colours repeat every 4 bulbs and twinkle groups every 3, so the same pairing returns only after
 * 12. `glowOut` is how far the glow's centre sits outside the border.
 */
const BULBS = { count: 22, colours: ['#ffd27a', '#7ee08a', '#ff8a9a', '#8ecbff'], groups: 3, glowOut: 4.6 };
/**
 * Relative path commands only, so the absolute M written before it decides where the bat appears.
 * That lets one path draw it twice.
 */
const BAT = 'q2-4 5-1l1-2 1 2q3-3 5 1-3-1-4 1l-2 2-2-2q-1-2-4-1';

export function featuredHTML(): Content {
  const [house, santa] = [offered('hauntedHouse'), offered('santa')];
  return [house && hauntedHTML(house), santa && santaHTML(santa)];
}

function hauntedHTML({ iconUrl, endsLabel, status, open }: HauntedHouse): Markup {
  const isLocked = status.kind === 'locked';
  // An empty label falls back to the default text as well, not just a missing one.
  const ends = endsLabel || t('home.rail.ends-default');
  // A locked house is still a working button; only its look, its title and the small line change.
  const label = t(isLocked ? 'home.haunt.aria-locked' : 'home.haunt.aria', { ends, label: status.label });
  return html`<button type="button" id="homeHauntBtn" class=${classes('hr-wide', isLocked && 'locked')} title=${label}
      @click=${() => enter(open)}>
    <svg class="hr-night" viewBox="0 0 172 58" preserveAspectRatio="xMaxYMin slice" aria-hidden="true">
      <path d="M101 5h.1M119 9h.1M136 4h.1" stroke="#fff" stroke-width="2.4" stroke-linecap="round"/>
      <path d="M50 12${BAT}M150 34${BAT}" fill="#1a0f2e"/>
      <path d="M172 0l-26 6M172 0l-19 19M172 0l-6 26M152 0q4 9 6 14q8 1 14 6M162 0q1 5 3 7q4 1 7 3" fill="none" stroke="#fff6"/>
    </svg>
    <img class="ico" src=${iconUrl} alt="" style="--i:36">
    <span class="hr-words">
      <span class="hr-tag">${icon('star', 9)}${t('home.rail.featured')}</span>
      <span class="title" data-fit="9">${t('home.rail.haunted')}</span>
      <small data-fit="7">${isLocked ? [icon('lock', 11), status.label] : [icon('timer', 11), ends]}</small>
    </span>
    ${status.kind === 'ready' && html`<span class="badge quiet"></span>`}
  </button>`;
}

function santaHTML({ daysLeft, hat, open }: Offers['santa']): Markup {
  const { width, height, radius } = FRAME;
  // The lights' SVG is stretched to the button without keeping its proportions, so the border
  // follows the edges at whatever size the button has.
  return html`<button type="button" id="homeSantaBtn" class="hr-wide" @click=${() => enter(open)}>
    <svg class="hr-lights" viewBox="0 0 ${width} ${height}" preserveAspectRatio="none" aria-hidden="true">
      <rect width=${width} height=${height} rx=${radius} fill="none" stroke="#2a1710" stroke-width="4"/>
      <rect width=${width} height=${height} rx=${radius} fill="none" stroke="#2f7d4a" stroke-width="1.6" stroke-dasharray="5 3"/>
      ${Array.from({ length: BULBS.count }, (_, index) => bulb(index))}
    </svg>
    ${hat}
    <span class="hr-words">
      <span class="title wraps" data-fit="9">${t('home.rail.santa')}</span>
      <small data-fit="8">${daysLeft > 1 ? tn('home.santa.days-left', daysLeft) : t('home.santa.last-day')}</small>
    </span>
  </button>`;
}

function enter(open: () => void): void {
  haptic('light');
  open();
}

function bulb(index: number) {
  // The half step puts each bulb in the middle of its share of the border. Bulb 0 sits at 0.5/22,
  // and the last, at 21.5/22, stays clear of the starting point.
  const { x, y, degrees } = placeOnFrame((index + 0.5) / BULBS.count);
  const colour = BULBS.colours[index % BULBS.colours.length];
  // Negative y is up in SVG. The group is moved to the border and then rotated, so this local 'up'
  // points away from the button on all sides.
  return svg`<g class="hr-twinkle-${index % BULBS.groups}" transform="translate(${x} ${y}) rotate(${degrees})" fill=${colour}>
    <circle cy=${-BULBS.glowOut} r="5" opacity=".4"/><ellipse cy="-2.4" rx="2.5" ry="3.6" stroke="#2a1710"/>
  </g>`;
}

/** Clockwise from the left end of the top edge; `degrees` turns "up" outward. Each side is a straight and a corner. */
function placeOnFrame(share: number): { x: number; y: number; degrees: number } {
  const { width, height, radius } = FRAME;
  // For this frame: 172 - 36 = 136 across, 58 - 36 = 22 down, and about 28.27 for a quarter circle
  // of radius 18.
  const [across, down, corner] = [width - 2 * radius, height - 2 * radius, (Math.PI * radius) / 2];
  // The distance still to walk, out of a whole way round of about 429.1.
  let left = share * (2 * across + 2 * down + 4 * corner);
  // x and y follow the centre of the corner circle, not the border itself. It starts at (18, 18),
  // and the radius is added only at the end.
  let [x, y, angle] = [radius, radius, 0];
  for (const straight of [across, down, across, down]) {
    const run = Math.min(left, straight);
    // What the straight leaves over goes into the corner, up to its full length. Once `left` is
    // used up, the remaining sides add nothing.
    const turn = Math.min(left - run, corner);
    x += run * Math.cos(angle);
    y += run * Math.sin(angle);
    // Arc length divided by radius is the angle in radians, so a full corner of 28.27 / 18 turns
    // by a quarter.
    angle += turn / radius;
    left -= run + turn;
  }
  // Steps from the centre out to the border. A share of 0.5 uses up the top, the right side and
  // two corners: the centre is at (154, 40), the angle is half a turn, and the bulb lands at (154,
  // 58), upside down.
  return {
    x: x + radius * Math.sin(angle),
    y: y - radius * Math.cos(angle),
    degrees: (angle * 180) / Math.PI,
  };
}
