// Waves, ink, rain and the swamp.
import {
  bell,
  type ClassicRecipe,
  dice,
  drawLine,
  drawTaper,
  easeOut,
  fillCircle,
  fillLump,
  fillOval,
  fillShape,
  lumps,
  ORIGIN,
  polar,
  pose,
  progress,
  SOFT,
  shifted,
  TAU,
  times,
  type VectorLayer,
} from './kit';

export const aquaserpent: ClassicRecipe = {
  label: 'Tidal whirl + crest ring',
  duration: 1,
  reach: 170,
  make({ above, random, reach, sprite }) {
    const { between, turn } = dice({ random });
    // Picture and colour follow the index, by twos and by threes, so the pairing repeats every six
    // droplets. Angle, speed, start and size are random, but drawn once and then kept.
    const droplets = times(14, (index) => ({
      view: sprite(index % 2 ? 'circle_05' : 'star_05', index % 3 === 0 ? 0xe0f7ff : 0x5fd0ff),
      angle: turn(),
      speed: between(0.7, 1.1),
      starts: between(0.12, 0.32),
      size: between(10, 18),
    }));
    return (time) => {
      const grown = easeOut(time);
      const left = 1 - progress(time, 0.65, 1);
      for (const arm of [0, 1, 2]) {
        const line = times(17, (index) => {
          const share = index / 16;
          // Three arms stand a third of a turn apart. The term with share bends each into a spiral
          // of 2.4 radians, and the one with time turns the whole whirl without changing its
          // shape.
          return polar((arm / 3) * TAU + 2.4 * share + 3.2 * time, 0.8 * reach * share * grown);
        });
        drawTaper(above, line, 3, 16, 0x1e90d8, 0.45 * left);
        drawTaper(above, line, 1, 5, 0xbdf0ff, 0.85 * left);
      }
      const crest = progress(time, 0.08, 0.85);
      const radius = reach * easeOut(crest);
      above.lineStyle(16 * (1 - crest) + 2, 0x37bdf8, 0.45 * (1 - crest)).circle(0, 0, radius);
      above.lineStyle(3, 0xe8fbff, 0.8 * (1 - crest)).circle(0, 0, radius);
      for (const { view, angle, speed, starts, size } of droplets) {
        const flown = progress(time, starts, starts + 0.55);
        const { x, y } = polar(angle, reach * (0.35 + 0.75 * easeOut(flown) * speed));
        // A droplet that has not started is posed with opacity 0, because its sprite exists from
        // the beginning and would otherwise wait in view at 0.35 of reach. Once flying it shrinks
        // to half its size and fades.
        pose(view, x, y - 26 * bell(flown), size * (1 - 0.5 * flown), flown > 0 ? 1 - flown : 0);
      }
    };
  },
};

export const krakling: ClassicRecipe = {
  label: 'Ink tentacle surge',
  duration: 1.1,
  reach: 175,
  make({ above, below, random, reach }) {
    const { between, turn } = dice({ random });
    const tentacles = times(6, (index) => ({
      angle: (index / 6) * TAU + between(0, 0.3),
      phase: between(0, 6),
      length: reach * between(0.75, 1),
    }));
    const blots = times(9, () => ({
      at: polar(turn(), reach * between(0.2, 0.9)),
      size: between(10, 26),
      starts: between(0, 0.35),
    }));
    return (time, seconds) => {
      // The tentacles shoot out by 0.4, hold, then draw back from 0.6 on. The second factor ends
      // at 0.65, so they keep about two thirds of their length while left fades them out.
      const grown = easeOut(progress(time, 0, 0.4)) * (1 - 0.35 * progress(time, 0.6, 1));
      const left = 1 - progress(time, 0.75, 1);
      for (const { at, size, starts } of blots) {
        // A blot starting as late as 0.35 is fully spread at 0.75, just when the shared fade
        // begins. Later starts would have blots still growing while they vanish.
        const spread = progress(time, starts, starts + 0.4);
        fillCircle(below, 0x1b1033, SOFT * spread * left, size * easeOut(spread), at);
      }
      for (const { angle, phase, length } of tentacles) {
        const line = times(15, (index) => {
          const share = index / 14;
          // The bend grows with share, so the root holds still and the tip swings by up to 0.28
          // radians. The random phase keeps the six tentacles from waving in step.
          const wave = 0.28 * share * Math.sin(4 * share - 9 * seconds + phase);
          return polar(angle + wave, 8 + share * length * grown);
        });
        drawTaper(below, line, 13, 2, 0x3b2a6b, 0.92 * left);
        drawTaper(above, line, 3, 0.8, 0x9d8cff, 0.6 * left);
        // Suckers sit on points of the line itself, so they move with the tentacle. They shrink
        // towards the tip, from a radius of about 2.5 at point 3 to about 1.1 at point 12.
        for (const sucker of [3, 6, 9, 12])
          fillCircle(above, 0xd8d0ff, 0.5 * left, 2.2 * (1 - sucker / 14) + 0.8, line[sucker]);
      }
      const ring = progress(time, 0.15, 0.95);
      above.lineStyle(6 * (1 - ring) + 1, 0x6b7cff, 0.5 * (1 - ring)).circle(0, 0, reach * easeOut(ring));
    };
  },
};

export const tidewolf: ClassicRecipe = {
  label: 'Rolling crest wave',
  duration: 1.1,
  reach: 240,
  aimed: true,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    const foam = times(16, () => ({ y: about(65), lag: between(0, 40), size: between(3, 7) }));
    return (time, seconds) => {
      const front = 10 + reach * easeOut(progress(time, 0, 0.8));
      const left = 1 - progress(time, 0.72, 1);
      const stations = times(17, (index) => {
        const across = index / 16 - 0.5;
        return { x: front + 26 * (1 - (2 * across) ** 2), y: 150 * across };
      });
      const crest = stations.map((at, index) => shifted(at, 4 * Math.sin(1.3 * index + 12 * seconds)));
      // The back is taken from the smooth stations, not from the rippling crest, so only the
      // leading edge shivers. It is reversed to bring the outline round in order.
      const back = stations.map((at) => shifted(at, -34)).reverse();
      fillShape(below, 0x1567a8, SOFT * left, [...crest, ...back]);
      drawTaper(above, crest, 7, 7, 0x6fd3ff, 0.5 * left);
      drawTaper(above, crest, 2.5, 2.5, 0xffffff, 0.95 * left);
      for (const { y, lag, size } of foam) {
        // Foam trails 40 to 80 behind the front at a fixed height. It is held back until its x
        // reaches 10, so a fleck with no lag appears once the front has come to 50.
        const x = front - 40 - lag;
        if (x >= 10) fillCircle(above, 0xe8fbff, 0.6 * left, size, { x, y });
      }
    };
  },
};

export const torrentdrake: ClassicRecipe = {
  label: 'Monsoon rain cone',
  duration: 1.05,
  reach: 200,
  aimed: true,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    const drops = times(64, () => ({
      lands: polar(about(0.5), 40 + reach * between(0, 0.85)),
      starts: between(0, 0.6),
    }));
    // This cone does not grow, so it is built once from reach and reused in every frame; its
    // opacity alone changes.
    const cone = [
      { x: 0, y: 0 },
      { x: reach, y: -0.55 * reach },
      { x: 1.05 * reach, y: 0 },
      { x: reach, y: 0.55 * reach },
    ];
    return (time) => {
      const left = 1 - progress(time, 0.8, 1);
      fillShape(below, 0x1a4a7a, 0.2 * bell(time), cone);
      for (const { lands, starts } of drops) {
        // A drop falls for 0.12 and its splash then takes 0.28. One that starts at 0.6 ends
        // exactly at 1, so later starts would cut the splash short.
        const fallen = progress(time, starts, starts + 0.12);
        const splash = progress(time, starts + 0.12, starts + 0.4);
        if (fallen > 0 && fallen < 1) {
          // The head comes in from the upper left and meets its landing point as fallen nears 1.
          // The streak is drawn back towards the same side, so it points roughly along the fall.
          const head = shifted(lands, -30 * (1 - fallen), -40 * (1 - fallen));
          above.lineStyle(2, 0x9fdcff, 0.85);
          drawLine(above, shifted(head, -16, -24), head);
        }
        if (splash <= 0 || splash >= 1) continue;
        above.lineStyle(1.5, 0xd8f4ff, 0.8 * (1 - splash) * left);
        above.ellipse(lands.x, lands.y, 4 + 12 * splash, 2 + 6 * splash);
      }
    };
  },
};

export const swampserpent: ClassicRecipe = {
  label: 'Swamp pool + serpent coil',
  duration: 1.2,
  reach: 150,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    // One set of radii serves both layers of the pool, so the dark rim and the lighter water are
    // built from the same unevenness and keep it from frame to frame.
    const radii = lumps(random, 18, 0.25);
    const bubbles = times(12, () => ({
      x: about(0.65 * reach),
      y: about(0.4 * reach),
      starts: between(0, 0.6),
      size: between(5, 11),
    }));
    return (time) => {
      const pool = easeOut(progress(time, 0, 0.25)) * (1 - progress(time, 0.8, 1));
      fillLump(below, ORIGIN, 0.8 * reach * pool, radii, 0, 0x1e2410, SOFT);
      fillLump(below, ORIGIN, 0.62 * reach * pool, radii, 1, 0x3a4a1c, 0.2);
      above.lineStyle(2.5, 0x9ac85a, 0.55 * pool);
      above.ellipse(-0.15 * reach, -0.2 * reach, 0.3 * reach, 0.1 * reach);
      for (const { x, y, starts, size } of bubbles) {
        const age = progress(time, starts, starts + 0.3);
        if (age <= 0 || age >= 1) continue;
        above.lineStyle(2, 0xd0f08a, 0.9 * (1 - age));
        // The place is scaled by pool, so bubbles move out as the pool spreads and draw in as it
        // shrinks, instead of being left outside it. Each swells from half to one and a half times
        // its size while it fades.
        above.circle(0.75 * x * pool, 0.75 * y * pool, size * (0.5 + age));
      }
      const risen = bell(progress(time, 0.2, 0.95));
      // Close to 0 the coils would lie flat on the water line at full opacity, since the body does
      // not fade with risen. The threshold keeps that flat streak from showing.
      if (risen > 0.02) drawSerpent(above, below, risen);
    };
  },
};

const SERPENT_GREEN = 0x2f5a22;
/**
 * Coil feet, neck and head are all measured from this height, so changing it moves the whole
 * serpent. The pool is drawn around the origin and would not follow.
 */
const WATER_LINE = 12;

/** Two coils, the neck and the head come out of the water. */
function drawSerpent(above: VectorLayer, below: VectorLayer, risen: number): void {
  for (const [middle, radius] of [
    [-62, 34],
    [18, 28],
  ]) {
    const coil = times(13, (index) => {
      // The angle runs from half a turn to a full one, where the sine is 0 or negative, so the
      // coil arches upwards and both feet stay on the water line. Fully risen, the larger coil
      // stands 47.6 high.
      const angle = Math.PI * (1 + index / 12);
      return {
        x: middle + radius * Math.cos(angle),
        y: WATER_LINE + 1.4 * radius * risen * Math.sin(angle),
      };
    });
    drawTaper(below, coil, 19, 19, SERPENT_GREEN, 1);
    drawTaper(below, coil, 7, 7, 0x8ac04a, 0.9);
    above.lineStyle(2, 0xd0f08a, 0.6 * risen);
    // Ripples mark the two places where a coil meets the water, a radius to either side of its
    // middle. They go on the upper layer, so they cover the coil's feet.
    for (const side of [-1, 1]) above.ellipse(middle + side * radius, WATER_LINE + 1, 9, 3);
  }
  const head = { x: 74, y: WATER_LINE - 30 * risen };
  below.lineStyle(14, SERPENT_GREEN, 1);
  drawLine(below, { x: 64, y: WATER_LINE }, { x: 68, y: head.y + 6 });
  // The neck is a stroke 14 wide, and it has to be cleared before the head and eye are filled, or
  // both would be drawn with that thick outline.
  below.lineStyle();
  fillOval(below, SERPENT_GREEN, 1, 20, 13, head);
  fillCircle(below, 0xffe04a, 1, 3.4, shifted(head, 7, -4));
}
