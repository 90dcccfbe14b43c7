// Jets, waves, ink and frost.
import { arc, disc, line, oval } from '../outlines';
import type { DrawingTable } from './drawing';

export const WATER = {
  wave: { draw: (brush) => brush.fill(disc(1), 'rgba(56,178,248,0.22)').outline('#38b2f8', 2.5) },
  torrent: {
    draw(brush) {
      brush.alpha(0.7).layer('torrent').alpha(0.9);
      for (const angle of brush.around(3, 8)) brush.bead(angle, 1.3, 0.45, '#38bdf8');
    },
  },
  lunge: {
    draw(brush) {
      brush.layer('lunge');
      // The second disc has half the size and alpha of this one at twice the distance.
      brush.alpha(0.45).fill(disc(0.5, 0, 0.825), '#38bdf8');
      brush.alpha(0.225).fill(disc(0.25, 0, 1.65), '#38bdf8');
    },
  },
  ink: {
    draw(brush) {
      brush.layer('ink');
      // Steps of 2.4 leave a last gap of about 1.48 radians, so the drops stand unevenly.
      for (const angle of brush.around(3, 1.2, 2.4)) brush.bead(angle, 1.3, 0.22, 'rgba(40,25,60,.6)');
    },
  },
  swampshot: {
    draw(brush) {
      brush.alpha(0.78).fill(disc(1), brush.colour('#4a900e'));
      brush.alpha(0.7).outline(brush.colour('#166534'), 2);
      // The alpha of 0.7 still holds, so the highlight comes to 0.7 * 0.3 = 0.21.
      brush.fill(disc(0.25, -0.28, -0.28), 'rgba(255,255,255,0.3)');
    },
  },
  jet: {
    draw(brush) {
      brush
        .rounded()
        .alpha(0.35)
        .line(line(-7, 0, 0.8, 0), '#38bdf8', 2.2 * brush.radius);
      // Never thinner than 2 pixels, a limit that counts below a radius of 2.5.
      brush.alpha(1).line(line(-5.5, 0, 1.1, 0), '#e0f7ff', Math.max(2, 0.8 * brush.radius));
    },
  },
  tidewave: {
    draw(brush) {
      brush.rounded().alpha(0.25).fill(oval(0.55, 1.05), '#38bdf8').alpha(0.95);
      brush.line(arc(1.05, -1.05, 1.05, -0.6, 0), '#7dd3fc', Math.max(4, 0.28 * brush.radius));
      for (const place of [-2, -1, 0, 1, 2]) {
        // The curls sit on the crest's own arc, 0.38 radians apart; the middle one is at 0.45
        // ahead.
        const [x, y] = [1.05 * Math.cos(0.38 * place) - 0.6, 1.05 * Math.sin(0.38 * place)];
        // One radian between neighbours keeps them from turning in step.
        const turn = 9 * brush.time + place;
        brush.line(arc(0.16, turn, turn + Math.PI, x, y), '#f0f9ff', Math.max(2, 0.12 * brush.radius));
      }
    },
  },
} satisfies DrawingTable;
