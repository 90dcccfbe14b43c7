// How Thornraven's shots fly and end.
import type { DrawSet, Shot } from '../../shot';
import { type Burst, starburst } from '../signature';
import { SIGNATURE_PALETTE as PALETTE } from '../signature-palette';
import { FLASHES_BEFORE, raven, ravenImpact } from './parts';

const QUILLS: Burst = {
  sprite: 'trace_06',
  from: PALETTE.quill,
  to: PALETTE.quill,
  speed: 170,
  life: 0.25,
  size: 14,
};

export const THORNRAVEN_DRAWS: DrawSet = {
  thornraven: {
    replace: true,
    draw: (shot) => raven(shot, PALETTE.quill, PALETTE.quillDark, 56),
    impact: thornravenImpact,
  },
  'thornraven:quillring': {
    replace: true,
    // An orbiting quill is drawn at 44 rather than 56 and gets the extra glows; other shots leave
    // at the early return.
    draw(shot) {
      const { orbitShot, quillT } = shot.projectile;
      raven(shot, PALETTE.quill, PALETTE.quillDark, orbitShot ? 44 : 56);
      if (!orbitShot) return;
      shot.glow(shot.radius * (4 + 1.4 * shot.wave(30)), PALETTE.bone, 0.7, 'star_04');
      if (quillT < FLASHES_BEFORE.launch) shot.glow(8 * shot.radius, PALETTE.fang, 1, 'flare_01');
    },
    impact: thornravenImpact,
  },
};

/**
 * Both entries above name this before its declaration, which works because function declarations
 * are hoisted. A const arrow here would fail while the table is being built.
 */
function thornravenImpact(shot: Shot): void {
  ravenImpact(shot);
  // 0.78 is about an eighth of a turn, so the four darts leave on the diagonals of the flight
  // path.
  starburst(shot, 4, QUILLS, shot.heading + 0.78);
}
