// Lightning and stars.
import {
  bell,
  beyond,
  type ClassicRecipe,
  clamp01,
  dice,
  drawLine,
  drawTaper,
  easeIn,
  easeOut,
  fanOffset,
  fillCircle,
  fillStar,
  flicker,
  jaggedPath,
  lerp,
  ORIGIN,
  type Point,
  polar,
  pose,
  progress,
  SOFT,
  shifted,
  TAU,
  times,
} from './kit';

export const voltfox: ClassicRecipe = {
  label: 'Forked lightning spokes',
  duration: 0.75,
  reach: 175,
  make({ above, random, reach, sprite }) {
    const { turn } = dice({ random });
    const start = turn();
    const glow = sprite('circle_05', 0x58c8ff);
    const flash = sprite('spark_02', 0xdff8ff);
    const tips = times(6, (index) => sprite(index % 2 ? 'spark_03' : 'spark_04', 0x9fe8ff));
    const crackles = flicker(0.05);
    // The spokes outlive a frame: they are replaced when the flicker says so and redrawn unchanged
    // in between. Until the first replacement the list is empty, and the loop over it draws
    // nothing.
    let spokes: Spoke[] = [];
    return (time, seconds) => {
      if (crackles(seconds))
        spokes = tips.map((_, index) => newSpoke(random, start + (index / 6) * TAU, reach));
      const grown = easeOut(progress(time, 0, 0.14));
      // One random value per frame dims every spoke, tip and the central flash together, between
      // 0.65 and 1. The glow is left out and fades smoothly.
      const flickering = 0.65 + 0.35 * random();
      const alpha = (1 - progress(time, 0.35, 1)) * flickering;
      for (const [index, { path, fork }] of spokes.entries()) {
        // At least two points are kept, since a single point makes no line. With eight points,
        // grown 0.5 shows four of them, and the tip sprite sits on the last one shown, riding
        // outwards as the spoke grows.
        const shown = path.slice(0, Math.max(2, Math.round(path.length * grown)));
        drawTaper(above, shown, 9, 4, 0x58c8ff, 0.32 * alpha);
        drawTaper(above, shown, 3.2, 1.4, 0xffffff, 0.95 * alpha);
        // A fork waits for the whole spoke. With eight points, rounding makes that true from grown
        // 0.9375 on, so a fork cannot hang in the air beyond an unfinished path.
        if (shown.length === path.length) {
          drawTaper(above, fork, 5, 2, 0x58c8ff, 0.3 * alpha);
          drawTaper(above, fork, 2, 1, 0xeaffff, 0.85 * alpha);
        }
        const tip = shown[shown.length - 1];
        pose(tips[index], tip.x, tip.y, 40 * (0.6 + 0.4 * flickering), alpha);
      }
      pose(flash, 0, 0, 110 * (1 - 0.4 * time), Math.min(1, 1.6 * (1 - time)) * flickering, turn());
      pose(glow, 0, 0, 150 * (1 - 0.5 * time), SOFT * (1 - time));
    };
  },
};

interface Spoke {
  path: Point[];
  fork: Point[];
}

function newSpoke(random: () => number, direction: number, reach: number): Spoke {
  const { about, between, side } = dice({ random });
  const angle = direction + about(0.125);
  const path = times(8, (index) => {
    const onTheWay = polar(angle, 12 + (index / 7) * (reach - 12));
    // The remainder is 0 at index 0 and 7, so both ends stay exactly on the spoke's line, at 12
    // and at reach, and only the six points between are pushed sideways. A different point count
    // needs a different divisor here and above.
    return index % 7 ? beyond(onTheWay, angle + Math.PI / 2, about(15)) : onTheWay;
  });
  // The fork begins at point 3 or 4 of the path and holds that very point, which is what joins the
  // two lines without a gap.
  const fork = [path[3 + Math.floor(2 * random())]];
  const heading = angle + side() * between(0.45, 0.75);
  // Each distance is measured from the fork's foot, not from the previous point, so the sideways
  // jags do not add up and the fork keeps its heading over its length of 66.
  for (const distance of [22, 44, 66])
    fork.push(beyond(beyond(fork[0], heading, distance), heading + Math.PI / 2, about(8)));
  return { path, fork };
}

/**
 * The star's index modulo 4 picks the picture. With seven stars the first three names are used
 * twice and the last one once; a longer or shorter list needs that divisor changed too.
 */
const FALLING_STARS = ['star_06', 'star_08', 'star_07', 'star_02'] as const;

export const celestdragon: ClassicRecipe = {
  label: 'Starfall constellation',
  duration: 1.25,
  reach: 160,
  make({ above, random, reach, sprite }) {
    const { between } = dice({ random });
    // The square root spreads the stars evenly over the area instead of crowding them at the
    // centre. With reach 160 the first lands about 42 out and the last about 140.
    const stars = times(7, (index) => ({
      // Spread like the seeds of a sunflower.
      lands: polar(2.39996 * index + between(0, 0.3), 0.9 * reach * Math.sqrt((index + 0.6) / 7)),
      starts: 0.05 * index,
      view: sprite(FALLING_STARS[index % 4], index % 2 ? 0xbfd7ff : 0xfff2c0),
      glow: sprite('circle_05', 0x8fb4ff),
    }));
    return (time) => {
      const left = 1 - progress(time, 0.82, 1);
      for (const { lands, starts, view, glow } of stars) {
        // Fall and impact follow on directly: 0.28 to come down, then 0.32 for the flash. The last
        // star starts at 0.3, lands at 0.58 and ends its flash at 0.9, within the run.
        const fallen = progress(time, starts, starts + 0.28);
        const impact = progress(time, starts + 0.28, starts + 0.6);
        const star = shifted(lands, 0, -260 * (1 - easeIn(fallen)));
        // The flash needs fallen to be exactly 1, so it relies on progress returning 1 itself once
        // the span is over. An eased or rounded value in its place could leave the flash out.
        if (fallen === 1) fillCircle(above, 0xffffff, SOFT * (1 - impact), 8 + 30 * impact, lands);
        else if (fallen > 0) {
          above.lineStyle(3, 0xbfd7ff, 0.6);
          drawLine(above, shifted(star, 0, -70), star);
        }
        const size = fallen === 1 ? 34 + 12 * bell(impact) : 24;
        // The sprites are made once and stay, unlike the lines, so a star that has not begun to
        // fall is still posed, with opacity 0. Skipping the call would leave it in whatever state
        // it had.
        pose(view, star.x, star.y, size, fallen > 0 ? left : 0, 2 * time);
        pose(glow, star.x, star.y, 60, fallen > 0 ? 0.5 * left : 0);
      }
      // Seven stars need six lines, so joined runs up to 6 and line + 1 stays inside the list. At
      // joined 2.5 the first two lines are whole and the third reaches half-way to its star.
      const joined = 6 * progress(time, 0.42, 0.8);
      for (let line = 0; line < joined; line++) {
        const [from, to] = [stars[line].lands, stars[line + 1].lands];
        const share = clamp01(joined - line);
        above.lineStyle(2, 0xa9c8ff, 0.8 * left);
        drawLine(above, from, { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share) });
      }
    };
  },
};

export const boltpyrax: ClassicRecipe = {
  label: 'Sky bolt + crater arcs',
  duration: 0.85,
  reach: 150,
  make({ above, below, random, reach, sprite }) {
    const { about, between, turn } = dice({ random });
    const glow = sprite('circle_05', 0xffe36a);
    const crackles = flicker(0.06);
    let bolt: Point[] = [];
    let arcs: Point[][] = [];
    // Bolt and arcs are replaced together, so they jump at the same moment. The arcs lie around
    // 0.75 of reach, the radius at which the crater's circle comes to rest, with a little scatter.
    const crackle = () => {
      bolt = jaggedPath(random, { x: about(15), y: -250 }, ORIGIN, 8, 30);
      arcs = times(5, () => {
        const [from, width] = [turn(), between(0.5, 1.1)];
        return times(7, (index) => polar(from + (width * index) / 6, 0.75 * reach + about(8)));
      });
    };
    return (time, seconds) => {
      if (crackles(seconds)) crackle();
      const strikes = 1 - progress(time, 0.12, 0.4);
      const glows = bell(progress(time, 0.1, 1));
      const opened = easeOut(progress(time, 0.05, 0.3));
      if (strikes > 0) {
        drawTaper(above, bolt, 16, 9, 0xffd23a, 0.4 * strikes);
        drawTaper(above, bolt, 5, 3, 0xffffff, strikes);
      }
      fillCircle(below, 0x2a2210, SOFT * glows, 0.55 * reach * opened);
      above.lineStyle(4, 0xffd23a, 0.5 * glows).circle(0, 0, 0.75 * reach * opened);
      for (const arc of arcs) {
        // The coloured halo gets a fresh random strength per arc and frame, while the white core
        // below keeps a steady one, so the arcs shimmer without blinking out.
        drawTaper(above, arc, 4, 2, 0xffe36a, 0.6 * glows * between(0.5, 1));
        drawTaper(above, arc, 1.5, 1, 0xffffff, 0.9 * glows);
      }
      pose(glow, 0, 0, 160 * (1 - 0.6 * time), SOFT * (1 - progress(time, 0, 0.5)));
    };
  },
};

export const voltstag: ClassicRecipe = {
  label: 'Antler bolt fan + stun stars',
  duration: 0.9,
  reach: 190,
  aimed: true,
  make({ above, random, reach }) {
    const crackles = flicker(0.07);
    let antlers: { path: Point[]; tines: Point[][] }[] = [];
    const newAntler = (index: number) => {
      const angle = fanOffset(index, 5, 0.6);
      const path = jaggedPath(random, polar(angle, 14), polar(angle, 0.85 * reach), 6, 14);
      // Each antler has four tines: two feet on the main path, each with a branch 0.7 radians to
      // either side. The feet are points 2 and 4, so the path must keep at least five points if
      // its step count is changed.
      const tines = [path[2], path[4]].flatMap((foot) =>
        [-0.7, 0.7].map((side) => jaggedPath(random, foot, beyond(foot, angle + side, 30), 3, 6)),
      );
      return { path, tines };
    };
    return (time, seconds) => {
      if (crackles(seconds)) antlers = times(5, newAntler);
      const grown = easeOut(progress(time, 0, 0.2));
      const left = 1 - progress(time, 0.5, 1);
      const stunned = bell(progress(time, 0.25, 1));
      for (const { path, tines } of antlers) {
        const shown = path.slice(0, Math.max(2, Math.round(path.length * grown)));
        drawTaper(above, shown, 7, 3, 0xb6ff4a, 0.35 * left);
        drawTaper(above, shown, 2.5, 1.2, 0xffffff, 0.95 * left);
        for (const tine of grown > 0.7 ? tines : []) {
          drawTaper(above, tine, 3, 1, 0xb6ff4a, 0.4 * left);
          drawTaper(above, tine, 1.2, 0.6, 0xf4ffd8, 0.9 * left);
        }
        // Three stars circle the antler's end a third of a turn apart. The path is 14 wide and 7
        // high, which makes the orbit look tilted. They use the end of the full path, not of the
        // part shown so far.
        for (const angle of times(3, (index) => 9 * time + (index / 3) * TAU)) {
          const star = shifted(path[path.length - 1], 14 * Math.cos(angle), 7 * Math.sin(angle));
          fillStar(above, star, 6, 5, angle, 0xfff36a, 0.9 * stunned);
        }
      }
    };
  },
};

export const thundermane: ClassicRecipe = {
  label: 'Lightning mane ring',
  duration: 0.95,
  reach: 160,
  make({ above, random, reach }) {
    const { about, between } = dice({ random });
    const crackles = flicker(0.05);
    let ring: Point[] = [];
    let mane: Point[][] = [];
    const crackle = (radius: number) => {
      // Index 48 comes back to the starting angle, so the open line closes into a ring. Both ends
      // have their own scatter, so they meet closely but not exactly.
      ring = times(49, (index) => polar((index / 48) * TAU, radius + about(4)));
      mane = times(20, (index) => {
        const angle = (index / 20) * TAU + between(0, 0.1);
        const end = polar(angle + 0.12, radius * between(1.12, 1.3));
        return jaggedPath(random, polar(angle, radius), end, 3, 8);
      });
    };
    return (time, seconds) => {
      // The radius is read only when the ring is rebuilt, so the ring grows in jumps, one per
      // crackle, and not smoothly from frame to frame.
      if (crackles(seconds)) crackle(reach * easeOut(progress(time, 0, 0.3)));
      const left = 1 - progress(time, 0.6, 1);
      drawTaper(above, ring, 10, 10, 0xffd23a, 0.3 * left);
      drawTaper(above, ring, 3, 3, 0xfffbe0, 0.95 * left);
      const bristles = bell(progress(time, 0, 0.6));
      for (const bolt of mane) {
        drawTaper(above, bolt, 5, 1, 0xffe36a, 0.6 * bristles);
        drawTaper(above, bolt, 1.6, 0.6, 0xffffff, 0.9 * bristles);
      }
    };
  },
};

export const sparkhorn: ClassicRecipe = {
  label: 'Hoofprint trail + lance',
  duration: 0.95,
  reach: 215,
  aimed: true,
  make({ above, random, reach }) {
    const crackles = flicker(0.05);
    // The last print lies at 20 + 0.9 * reach, which is 213.5 for a reach of 215. It must not
    // exceed reach, where the head stops, or that print would never light up; this holds from a
    // reach of 200 upwards.
    const prints = times(8, (index) => ({ x: 20 + (index / 7) * 0.9 * reach, y: index % 2 ? 14 : -14 }));
    let lance: Point[] = [];
    return (time, seconds) => {
      const head = reach * easeOut(progress(time, 0, 0.35));
      const left = 1 - progress(time, 0.65, 1);
      for (const print of prints) {
        if (print.x > head) continue;
        const glows = left * (0.6 + 0.4 * Math.sin(30 * seconds + print.x));
        above.lineStyle(3, 0xd8ff4a, 0.8 * glows).arc(print.x, print.y, 7, 0.6 * Math.PI, 2.4 * Math.PI);
        // Clearing the line style keeps the dot that follows from being drawn with the hoofprint's
        // stroke around it.
        above.lineStyle();
        fillCircle(above, 0xd8ff4a, 0.25 * glows, 12, print);
      }
      if (crackles(seconds))
        lance = jaggedPath(random, { x: head - 50, y: 0 }, { x: head + 40, y: 0 }, 6, 12);
      const thrusts = 1 - progress(time, 0.35, 0.6);
      // This leaves the frame early once the lance is spent, while the prints above go on glowing.
      // Anything added after it would stop being drawn from 0.6 on.
      if (thrusts <= 0) return;
      drawTaper(above, lance, 3, 9, 0xb6ff4a, 0.4 * thrusts);
      drawTaper(above, lance, 1, 3, 0xffffff, thrusts);
    };
  },
};
