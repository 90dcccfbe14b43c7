// The names of the facilities, with their level and, while something is being built, the time that it still takes.
import { clamp01 } from '../../../../game/core/numbers';
import { own } from '../../../../game/core/own';
import { t } from '../../../../game/core/texts';
import { constructMsLeft, constructTotalMs, isPortal } from '../../../../game/meta/sanctuary/catalogue';
import { baseBox, facilityName } from '../../../../game/meta/sanctuary/footprints';
import type { Facility } from '../../../../game/meta/save/parts/sanctuary';
import type { Pen } from '../../../../stage/fx2d/canvas';
import { fillLabel, strokeWith } from '../../../../stage/fx2d/strokes';
import { labelFont, textWidth } from '../../common/text-width';
import { roughTime } from '../../common/times';
import { drawnRect } from '../drawn-rect';
import { type FacilityFacts, factsOf } from '../facts';
import { type MapState, toScreen } from '../state';
import { WORK_ENDS } from '../walkers/steps';
import { drawPill, type Pill, paintPill } from './pill';
import { type LabelWish, placeLabels } from './places';

/**
 * A wish for a place, together with what is needed to paint the label once the place is known.
 */
interface Label extends LabelWish {
  facility: Facility;
  facts: FacilityFacts;
  pill: Pill;
}

/**
 * An empty border is filled in by `pillOf` with the glow of the facility.
 */
const LOOKS = {
  busy: { background: 'rgba(60,36,0,0.82)', border: 'rgba(251,191,36,0.7)', colour: '#fde68a' },
  idle: {
    background: 'rgba(18,20,32,0.78)',
    border: 'rgba(140,150,180,0.45)',
    colour: 'rgba(190,198,222,0.9)',
  },
  active: { background: 'rgba(4,36,16,0.82)', border: '', colour: '#fff' },
  other: { background: 'rgba(0,0,0,0.7)', border: 'rgba(140,150,180,0.45)', colour: '#fff' },
};
/**
 * Indexed by level; a level without an entry takes the first colour.
 */
const LEVEL_COLOURS = ['#555', '#7c5a2a', '#6b7280', '#b45309', '#4a5568', '#a78bfa', '#d4a017'];
const PORTAL_COLOURS = { nursery: '#b45309', prismforge: '#7c3aed' };
const READY = '#e11d48';
/**
 * Used both for the room that `labelOf` reserves and for the place of the timer, so the two agree.
 */
const GAP = 3;

/** In screen pixels. `isZooming`: each step would make pictures that are used once. */
export function drawLabels(
  map: MapState,
  facilities: readonly Facility[],
  now: number,
  isZooming: boolean,
): void {
  const { context: pen, scale, pixelRatio } = map;
  // All labels are measured before one is drawn, because each place depends on the others. The
  // tops come back in the same order, so one index serves both lists.
  const labels = facilities.map((facility) => labelOf(map, facility, now));
  const tops = placeLabels(labels, 4 * scale);
  for (const [index, { pill, x, facility, facts }] of labels.entries()) {
    const left = x - pill.width / 2;
    if (isZooming) paintPill(pen, left, tops[index], pill);
    else drawPill(pen, left, tops[index], pill, pixelRatio);
    if (facts.isBusy) drawTimer(pen, x, tops[index] + pill.height + GAP, scale, { facility, facts, now });
  }
}

function labelOf(map: MapState, facility: Facility, now: number): Label {
  const { scale } = map;
  const facts = factsOf(facility, now);
  const { x, y } = toScreen(map, facility);
  const art = drawnRect(facility, map);
  const corners = [toScreen(map, { x: art.x0, y: art.y0 }), toScreen(map, { x: art.x1, y: art.y1 })];
  const pill = pillOf(facility, facts, scale);
  // `below` is the lower edge of the base plus 6 units, or WORK_ENDS if that is further down;
  // portals ignore the latter. A busy label also reserves room for its timer: at scale 1 the pill
  // is 23 px high and 47 are reserved, while the timer, 20 px high, ends at 46.
  return {
    facility,
    facts,
    pill,
    x,
    below:
      y + Math.max(baseBox(facility.level).height / 2 + 6, isPortal(facility.type) ? 0 : WORK_ENDS) * scale,
    top: corners[0].y,
    width: pill.width,
    height: pill.height + (facts.isBusy ? pill.height - 2 + GAP : 0),
    art: { x0: corners[0].x, y0: corners[0].y, x1: corners[1].x, y1: corners[1].y },
  };
}

/**
 * Sizes follow the zoom but stop at a readable minimum: at scale 0.5 the font would be 7 px and
 * stays at 12, which makes the pill 20 px high and its disc 16.
 */
function pillOf({ type, level }: Facility, facts: FacilityFacts, scale: number): Pill {
  const fontSize = Math.max(12, Math.round(13 * scale));
  const height = fontSize + Math.max(8, 10 * scale);
  const disc = height - 4;
  const font = labelFont(fontSize);
  const name = facilityName(type);
  const look = LOOKS[stateOf(facts)];
  const isDoor = isPortal(type);
  // The look is spread first, so that the border further down can replace an empty one. A portal
  // shows how many are ready, or null for the diamond if there are none; other facilities show
  // their level.
  return {
    ...look,
    name,
    height,
    disc,
    font,
    discFont: labelFont(Math.max(12, Math.round(11 * scale)), 900),
    width: disc + 8 + textWidth(font, name) + 1.2 * Math.max(6, 8 * scale),
    border: look.border || `rgba(${facts.glow},0.75)`,
    discColour: discColourOf(type, level, facts.ready),
    discText: isDoor ? (facts.ready > 0 ? String(facts.ready) : null) : String(level),
  };
}

/**
 * The order decides when several facts hold: busy goes before idle, and idle before active.
 */
function stateOf({ isBusy, isIdle, isActive }: FacilityFacts): keyof typeof LOOKS {
  if (isBusy) return 'busy';
  if (isIdle) return 'idle';
  return isActive ? 'active' : 'other';
}

function discColourOf(type: string, level: number, ready: number): string {
  const portal = own(PORTAL_COLOURS, type);
  // On a portal the colour signals whether something is ready and never depends on the level.
  if (portal) return ready > 0 ? READY : portal;
  return LEVEL_COLOURS[level] ?? LEVEL_COLOURS[0];
}

interface Timed {
  facility: Facility;
  facts: FacilityFacts;
  now: number;
}

function drawTimer(pen: Pen, x: number, top: number, scale: number, { facility, facts, now }: Timed): void {
  const msLeft = constructMsLeft(facility, now);
  const time = roughTime(msLeft);
  // An upgrade names the level that it leads to, one above the present one.
  const text = facts.isUpgrading ? t('sanctuary.map.upg-timer', { n: facility.level + 1, time }) : time;
  const fontSize = Math.max(12, Math.round(12 * scale));
  const height = fontSize + Math.max(6, 8 * scale);
  const font = labelFont(fontSize, 800);
  const width = textWidth(font, text) + 2 * Math.max(6, 8 * scale);
  const left = x - width / 2;
  // The clip below can only be undone by restoring, so without this pair everything drawn later
  // would be cut to the pill.
  pen.save();
  pen.beginPath();
  pen.roundRect(left, top, width, height, height / 2);
  pen.fillStyle = 'rgba(0,0,0,0.72)';
  pen.fill();
  strokeWith(pen, 'rgba(251,191,36,0.8)', 1);
  // Gives the progress bar the rounded ends of the pill, although it is filled as a plain
  // rectangle.
  pen.clip();
  pen.fillStyle = 'rgba(245,158,11,0.55)';
  // Grows from the left: with 15 of 60 seconds left, three quarters of the width are filled. The
  // clamp keeps it within the pill when the time is already over.
  pen.fillRect(left, top, width * clamp01(1 - msLeft / constructTotalMs(facility)), height);
  pen.restore();
  // Set after the restore, which would have brought back the earlier font.
  pen.font = font;
  fillLabel(pen, '#fff', text, x, top + height / 2 + 0.5);
}
