// Molten rock and steam.
import {
  bell,
  beyond,
  type ClassicRecipe,
  dice,
  drawFlash,
  drawLine,
  drawTaper,
  easeOut,
  fanOffset,
  fillCircle,
  fillLump,
  fillOval,
  fillShape,
  jaggedPath,
  lumps,
  ORIGIN,
  polar,
  pose,
  progress,
  SOFT,
  shifted,
  TAU,
  times,
} from './kit';

/**
 * Draws five bursts of molten rock and steam. Lumps, cracks and sprites are made once in `make`,
 * and the returned function places them anew for each `time`, so a lump keeps its own outline
 * while it moves. Globs, cracks and rocks are drawn twice from the same data, dark on `below` and
 * smaller or thinner and bright on `above`. Where a frame returns early, the parts drawn before
 * that point outlast those after it.
 */
export const embergecko: ClassicRecipe = {
  label: 'Magma glob fan',
  duration: 1,
  reach: 190,
  aimed: true,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    // Five lanes of two waves: index 7 is lane 3 in wave 1, aimed at 0.26 plus its scatter. The
    // second wave starts 0.1 later, and its throw gets a tenth of `reach` on top of the random
    // part.
    const globs = times(10, (index) => {
      const [lane, wave] = [Math.floor(index / 2), index % 2];
      return {
        angle: fanOffset(lane, 5, 0.52) + about(0.05),
        starts: 0.1 * wave + between(0, 0.05),
        way: reach * (between(0.65, 0.95) + 0.1 * wave),
        size: between(9, 14),
        radii: lumps(random, 7, 0.5),
      };
    });
    return (time) => {
      const left = 1 - progress(time, 0.75, 1);
      for (const { angle, starts, way, size, radii } of globs) {
        const flown = progress(time, starts, starts + 0.45);
        const ground = polar(angle, 18 + way * easeOut(flown));
        if (flown < 1) {
          const lift = 26 * bell(flown);
          const flying = shifted(ground, 0, -lift);
          // The glow trails the glob, a little nearer the origin and lower than the lump itself.
          fillCircle(above, 0xff6a1a, 0.3 * left, 1.5 * size, {
            x: 0.92 * ground.x,
            y: 0.92 * ground.y - 0.8 * lift,
          });
          fillLump(below, flying, size, radii, 3 * flown, 0x9a2a06, 0.95);
          fillLump(above, flying, 0.6 * size, radii, 3 * flown, 0xffb040, 0.9);
        } else {
          // The latest glob starts by 0.15, lands by 0.6 and has spread by 0.75, just as the fade
          // sets in.
          const spread = easeOut(progress(time, starts + 0.45, starts + 0.6));
          fillLump(below, ground, size * (1 + 0.9 * spread), radii, 0, 0x5a1a06, 0.8 * left);
          fillLump(above, ground, size * (0.5 + 0.7 * spread), radii, 0, 0xff7a20, 0.75 * left);
        }
      }
    };
  },
};

export const magmabull: ClassicRecipe = {
  label: 'Charging lava chevron',
  duration: 0.9,
  reach: 220,
  aimed: true,
  make({ above, below, random, reach }) {
    const { about } = dice({ random });
    const cracks = times(9, (index) => {
      // Each crack spans a ninth of the reach and rolls the heights of its own two ends, so
      // neighbours meet in x but not in y.
      const [from, to] = [index, index + 1].map((end) => ({ x: (end / 9) * reach, y: about(15) }));
      return jaggedPath(random, from, to, 3, 10);
    });
    return (time) => {
      const grown = easeOut(progress(time, 0, 0.55));
      const head = 20 + reach * grown;
      const left = 1 - progress(time, 0.7, 1);
      // `head - 20` is the ground covered so far. With a reach of 220, crack 3 starts at 73 and
      // shows once `grown` passes a third.
      for (const crack of cracks.filter(([start]) => start.x < head - 20)) {
        drawTaper(below, crack, 5, 2, 0x2a0d04, 0.8 * left);
        drawTaper(above, crack, 2.5, 1, 0xff6a1a, 0.9 * left);
      }
      const charge = 1 - progress(time, 0.55, 0.8);
      if (charge <= 0) return;
      const half = 34 + 14 * bell(grown);
      const [tip, upper, lower] = [
        { x: head + 18, y: 0 },
        { x: head - 26, y: -half },
        { x: head - 26, y: half },
      ];
      const inner = [shifted(upper, 14), { x: head + 4, y: 0 }, shifted(lower, 14)];
      fillShape(above, 0xff5a10, SOFT * charge, [tip, upper, ...inner, lower]);
      above.lineStyle(3, 0xffe0a0, 0.95 * charge);
      drawLine(above, upper, tip, lower);
      // Echoes trail the head by 16, 32 and 48, at a half, a quarter and a sixth of the charge's
      // strength.
      for (const line of [1, 2, 3]) {
        const behind = head - 16 * line;
        above.lineStyle(2, 0xff9a40, (0.5 * charge) / line);
        drawLine(
          above,
          { x: behind - 26, y: -0.8 * half },
          { x: behind + 6, y: 0 },
          { x: behind - 26, y: 0.8 * half },
        );
      }
    };
  },
};

export const steamdrake: ClassicRecipe = {
  label: 'Steam vent fan',
  duration: 1.1,
  reach: 180,
  aimed: true,
  make({ above, below, random, reach, sprite }) {
    const { between } = dice({ random });
    const vents = times(5, (index) => ({
      angle: fanOffset(index, 5, 0.5),
      distance: between(60, 110),
      starts: 0.05 * index,
      puffs: times(4, () => ({
        lag: between(0, 0.2),
        phase: between(0, 6),
        view: sprite('smoke_04', 0xdfe8f0),
      })),
    }));
    return (time) => {
      const left = 1 - progress(time, 0.75, 1);
      for (const { angle, distance, starts, puffs } of vents) {
        // The vent itself slides outwards during the first 0.3, by 81 at a reach of 180. The puffs
        // are placed from it and so move along.
        const vent = polar(angle, distance + 0.45 * reach * easeOut(progress(time, 0, 0.3)));
        const open = progress(time, starts, starts + 0.15);
        fillOval(below, 0x3a2a20, 0.5 * open * left, 12, 7, vent);
        fillOval(above, 0xff8a3a, 0.6 * open * left * (1 - progress(time, 0.3, 0.6)), 8, 4, vent);
        for (const { lag, phase, view } of puffs) {
          // The last vent starts at 0.2 and its latest puff up to 0.2 after that, so with an age
          // span of 0.6 even that one is done by 1. Longer lags would cut it off.
          const age = progress(time, starts + lag, starts + lag + 0.6);
          const { x, y } = beyond(vent, angle, 30 * age);
          const sway = 5 * Math.sin(phase + 6 * time);
          const size = 3 * (10 + 26 * easeOut(age));
          pose(view, x + sway, y, size, 0.45 * bell(age) * left, phase + 2 * time);
        }
      }
    };
  },
};

export const lavabeast: ClassicRecipe = {
  label: 'Lava fountain + crust pool',
  duration: 1.2,
  reach: 180,
  make({ above, below, random, reach }) {
    const { between, turn } = dice({ random });
    const drops = times(14, () => ({
      angle: turn(),
      way: reach * between(0.4, 1),
      height: between(70, 160),
      starts: between(0, 0.25),
      size: between(6, 12),
    }));
    const cracks = times(7, (index) => {
      const end = polar((index / 7) * TAU + between(0, 0.4), 0.42 * reach);
      return jaggedPath(random, ORIGIN, end, 4, 12);
    });
    const radii = lumps(random, 14, 0.25);
    return (time) => {
      // The pool shrinks away instead of fading: this factor scales the radii of the lumps, and
      // only the cracks use it as opacity.
      const pool = easeOut(progress(time, 0, 0.25)) * (1 - progress(time, 0.8, 1));
      fillLump(below, ORIGIN, 0.36 * reach * pool, radii, 0, 0x2a0a02, SOFT);
      fillLump(above, ORIGIN, 0.3 * reach * pool, radii, 0, 0xc83a0a, SOFT);
      // Turned by 1 radian, so that its bumps don't line up with those of the two larger lumps,
      // which use the same radii.
      fillLump(above, ORIGIN, 0.16 * reach * pool, radii, 1, 0xffb040, SOFT);
      for (const crack of cracks) drawTaper(below, crack, 4, 1.5, 0x1a0602, 0.9 * pool);
      for (const { angle, way, height, starts, size } of drops) {
        const flown = progress(time, starts, starts + 0.7);
        // A drop is drawn only in flight. The latest starts at 0.25 and lands at 0.95, still
        // within the run.
        if (flown <= 0 || flown >= 1) continue;
        const drop = shifted(polar(angle, way * flown), 0, -height * Math.sin(Math.PI * flown));
        above.lineStyle(size, 0xff5a10, 0.35);
        // The tail points back along the flight: 14 down while the drop rises, 14 up while it
        // falls, and sideways against the throw.
        drawLine(above, drop, shifted(drop, -10 * Math.cos(angle), flown < 0.5 ? 14 : -14));
        // Without this reset the bright circle would get an outline as wide as the drop's `size`.
        above.lineStyle();
        fillCircle(below, 0x7a1e06, 1, size, drop);
        fillCircle(above, 0xffc050, 0.95, 0.55 * size, shifted(drop, -0.25 * size, -0.25 * size));
      }
    };
  },
};

export const pyroclast: ClassicRecipe = {
  label: 'Volcanic ray starburst',
  duration: 1.05,
  reach: 180,
  make({ above, below, random, reach }) {
    const { about, between, turn } = dice({ random });
    const rays = times(8, (index) => ({
      angle: (index / 8) * TAU + about(0.1),
      length: reach * between(0.75, 1.05),
    }));
    const rocks = times(10, () => ({
      angle: turn(),
      way: reach * between(0.7, 1.2),
      radii: lumps(random, 6, 0.5),
      size: between(6, 10),
    }));
    return (time) => {
      const grown = easeOut(progress(time, 0, 0.25));
      const left = 1 - progress(time, 0.55, 1);
      for (const { angle, length } of rays) {
        // A triangle with its base centred on the origin, `width` to either side. The second call
        // is thinner and ends at 85% of the length, so red shows around the pale core.
        const ray = (width: number, share: number) => [
          polar(angle + Math.PI / 2, width),
          polar(angle, share * length * grown),
          polar(angle - Math.PI / 2, width),
        ];
        fillShape(above, 0xff3a0a, SOFT * left, ray(16, 1));
        fillShape(above, 0xffd070, 0.85 * left, ray(5.6, 0.85));
      }
      const shock = progress(time, 0.05, 0.6);
      above.lineStyle(14 * (1 - shock), 0xff5a10, 0.5 * (1 - shock)).circle(0, 0, reach * easeOut(shock));
      above.lineStyle();
      drawFlash(above, 0xfff0c0, time, 0.2, 30, 150);
      const flown = progress(time, 0.05, 0.85);
      // The rocks have to stay the last thing drawn, since this ends the frame up to 0.05 and from
      // 0.85 on.
      if (flown <= 0 || flown >= 1) return;
      for (const { angle, way, radii, size } of rocks) {
        const rock = shifted(polar(angle, way * easeOut(flown)), 0, -50 * bell(flown));
        fillLump(below, rock, size, radii, 8 * flown, 0x2a1408, 1);
        fillLump(above, rock, 0.5 * size, radii, 8 * flown, 0xff7a20, 0.9);
      }
    };
  },
};
