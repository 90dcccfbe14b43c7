// The badge over a creature says what it works at.

import { own } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import { fillDisc, fillOval, type Pen } from '../../../../stage/fx2d/canvas';
import { strokeArc } from '../../../../stage/fx2d/strokes';
import { pictureAt } from './pictures';

/** The colour of the badge, that of the motes over it, and the picture. */
export const BADGES = {
  coins: { colour: '#fbbf24', motes: '251,191,36', picture: 'job_coin' },
  train: { colour: '#22c55e', motes: '74,222,128', picture: 'job_sword' },
  research: { colour: '#38bdf8', motes: '56,189,248', picture: 'job_dna' },
  study: { colour: '#a78bfa', motes: '167,139,250', picture: 'job_book' },
  build: { colour: '#f97316', motes: '', picture: 'job_hammer' },
  gems: { colour: '#22d3ee', motes: '34,211,238', picture: 'job_gem' },
  scout: { colour: '#d97706', motes: '217,119,6', picture: 'job_chest' },
};

/** In shares of the badge's radius, as strokes. */
const GLYPHS: Record<keyof typeof BADGES, string> = {
  coins: 'M-.48 0a.48 .48 0 1 0 .96 0a.48 .48 0 1 0 -.96 0M0 -.22V.22',
  train: 'M-.45 0H.45M-.45 -.3V.3M.45 -.3V.3',
  research: 'M-.14 -.5V-.1L-.42 .42H.42L.14 -.1V-.5M-.24 -.5H.24',
  study:
    'M0 -.28C-.2 -.42 -.4 -.4 -.52 -.34V.36C-.4 .3 -.2 .28 0 .42C.2 .28 .4 .3 .52 .36V-.34C.4 -.4 .2 -.42 0 -.28V.42',
  build: 'M-.3 .45L.12 -.08M-.12 -.38L.4 .02',
  gems: 'M0 -.5L.46 -.1L0 .5L-.46 -.1ZM-.46 -.1H.46',
  scout: 'M-.46 -.34H.46V.38H-.46ZM-.46 -.02H.46M0 -.1V.1',
};

/**
 * Parsed outlines by job. They are kept in shares of the radius, so one path serves badges of
 * every size.
 */
const glyphs = new Map<string, Path2D>();

/** Resting has none. */
export function drawBadge(pen: Pen, job: string, x: number, y: number, radius: number): void {
  // A job without an entry in `BADGES` leaves the pen untouched.
  const badge = own(BADGES, job);
  if (!badge) return;
  const picture = pictureAt(`assets/icons/jobs/${badge.picture}.webp`);
  if (picture) {
    // With a radius of 10 the picture is 26 across, and the oval beneath it lies 8.32 lower with
    // radii of 8.32 and 3.12.
    const size = 2.6 * radius;
    fillOval(pen, 'rgba(0,0,0,0.3)', x, y + 0.32 * size, 0.32 * size, 0.12 * size);
    pen.drawImage(picture, x - size / 2, y - size / 2, size, size);
    return;
  }
  // Reached while `pictureAt` has nothing to give: a plain disc with a white rim and a glyph
  // stands in.
  fillDisc(pen, badge.colour, x, y, radius);
  strokeArc(pen, 'rgba(255,255,255,0.85)', 0.14 * radius, x, y, radius);
  pen.save();
  pen.translate(x, y);
  // The glyph's coordinates are shares of the radius, so the pen is scaled to match. The line
  // width scales too: 0.2 becomes 2 at a radius of 10.
  pen.scale(radius, radius);
  setFields(pen, { lineCap: 'round', lineJoin: 'round', lineWidth: 0.2, strokeStyle: '#fff' });
  pen.stroke(glyphOf(job));
  pen.restore();
}

/**
 * Each outline is parsed once, on first use. `drawBadge` has already found the job in `BADGES`,
 * and `GLYPHS` is typed to have the same keys, so the lookup here finds a string.
 */
function glyphOf(job: string): Path2D {
  const glyph = glyphs.get(job) ?? new Path2D(own(GLYPHS, job));
  glyphs.set(job, glyph);
  return glyph;
}
