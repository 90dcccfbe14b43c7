// Flames and ash.
import {
  bell,
  beyond,
  type ClassicRecipe,
  clamp01,
  dice,
  drawFlash,
  drawLine,
  drawTaper,
  easeIn,
  easeOut,
  fillCircle,
  fillLeaf,
  fillOval,
  fillShape,
  polar,
  pose,
  progress,
  SOFT,
  settle,
  shifted,
  TAU,
  times,
} from './kit';

/**
 * Draws the supers made of flame, embers and ash. `make` rolls the random choices and asks for the
 * sprites once; the function it returns then redraws the vector shapes and poses the same sprites
 * again for each moment. A sprite keeps its last pose, so it has to be hidden by its opacity,
 * whereas a shape can just be left out. Glowing shapes are often drawn twice, wide and dark first,
 * then narrow and bright on top.
 */
export const blazelion: ClassicRecipe = {
  label: 'Flame pillar ring',
  duration: 1,
  reach: 120,
  make({ above, random, reach, sprite }) {
    const { between } = dice({ random });
    const pillars = times(9, (index) => {
      const glow = sprite('circle_05', 0xff6a1a);
      const picture = (['flame_05', 'muzzle_02', 'flame_06'] as const)[index % 3];
      const flame = sprite(picture, index % 3 === 0 ? 0xffc040 : 0xff8a2a);
      // It rises above its foot.
      flame.anchor.set(0.5, 0.82);
      return { angle: (index / 9) * TAU, starts: 0.03 * index, height: between(0.85, 1.2), glow, flame };
    });
    return (time) => {
      const grown = easeOut(progress(time, 0, 0.25));
      const left = 1 - progress(time, 0.6, 1);
      drawFlash(above, 0xfff1c0, time, 0.22, 30, 260);
      // The ring and the pillars use the same radius, so the flames ride outwards on it.
      above.lineStyle(12 * left + 2, 0xff6a1a, 0.55 * left).circle(0, 0, reach * grown);
      above.lineStyle(3, 0xffe08a, 0.9 * left).circle(0, 0, reach * grown);
      for (const { angle, starts, height, glow, flame } of pillars) {
        // The last pillar starts at 0.24 and ends at 0.96, just before the super does.
        const size = bell(progress(time, starts, starts + 0.72)) * height;
        const { x, y } = polar(angle, reach * grown);
        flame.position.set(x, y);
        // The flame grows mostly upwards, from 78 by 30 to 100 by 195 at size 1. Its opacity is
        // full from size 0.625 on.
        flame.setSize(78 + 22 * size, 30 + 165 * size);
        flame.alpha = Math.min(1, 1.6 * size);
        pose(glow, x, y - 24 * size, 90 * size, 0.42 * size);
      }
    };
  },
};

export const cinderfox: ClassicRecipe = {
  label: 'Twin fox-fire comets',
  duration: 1,
  reach: 150,
  make({ above, random, reach, sprite }) {
    const { about, between, turn } = dice({ random });
    const glows = [sprite('circle_05', 0xff7a1c), sprite('circle_05', 0xffa040)];
    const stars = glows.map(() => sprite('star_06', 0xfff0c0));
    const embers = times(18, (index) => ({
      comet: index % 2,
      born: between(0.05, 0.65),
      aside: about(10),
      heading: turn(),
      view: index % 2 ? sprite('star_05', 0xff7a1c) : sprite('star_04', 0xffd27a),
    }));
    // They leave in opposite directions and wind outwards.
    const pathOf = (comet: number, share: number) =>
      polar(comet * Math.PI + 4.4 * share, 0.92 * reach * easeOut(clamp01(share)));

    return (time) => {
      const left = 1 - progress(time, 0.75, 1);
      const flown = progress(time, 0, 0.85);
      for (const comet of [0, 1]) {
        // The tail samples the same path up to 0.3 behind the head. At the start these shares are
        // negative; `pathOf` clamps them for the distance, so the points wait in the middle.
        const tail = times(13, (index) => pathOf(comet, flown - 0.3 * (1 - index / 12)));
        drawTaper(above, tail, 1, 22, 0xff5a10, 0.5 * left);
        drawTaper(above, tail, 0.5, 8, 0xffe0a0, 0.9 * left);
        const head = pathOf(comet, flown);
        pose(glows[comet], head.x, head.y, 70, left);
        pose(stars[comet], head.x, head.y, 44, left, 6 * time);
      }
      for (const { comet, born, aside, heading, view } of embers) {
        const age = progress(time, born, born + 0.35);
        // The comet's flight lasts until 0.85, so an ember born at 0.34 belongs at share 0.4 of
        // the path, where the head is at that moment. From there it drifts off by itself.
        const { x, y } = beyond(pathOf(comet, born / 0.85), heading, aside + 18 * age);
        // Posed even before its birth, with opacity 0, as the sprite would otherwise be visible.
        // The latest ember is born at 0.65 and gone at 1.
        pose(view, x, y - 14 * age, 26 * (1 - 0.6 * age), age > 0 ? 1 - age : 0);
      }
    };
  },
};

export const scorchtalon: ClassicRecipe = {
  label: 'Phoenix wingspread',
  duration: 0.95,
  reach: 170,
  make({ above, below, random, reach }) {
    const { between } = dice({ random });
    // The right wing fans from -0.95 to 0.3 radians, from steeply up to a little below level, and
    // the left one mirrors it. The sine makes the middle feathers the longest: about 143, 169 and
    // 119 for the first, fourth and last at a reach of 170.
    const feathers = [-1, 1].flatMap((side) =>
      times(7, (index) => ({
        angle: (side < 0 ? Math.PI : 0) + side * (-0.95 + (1.25 * index) / 6),
        length: reach * (0.45 + 0.55 * Math.sin(Math.PI * (0.25 + (0.6 * index) / 6))),
        width: between(8, 12),
      })),
    );
    return (time) => {
      const left = 1 - progress(time, 0.65, 1);
      const dived = progress(time, 0, 0.18);
      const spread = settle(progress(time, 0.15, 0.45));
      if (dived < 1)
        for (const aside of [-0.5, 0, 0.5]) {
          // Three streaks fall from 200 above the middle and draw together, so that they meet
          // there at 0.18, shortly after the wings begin to open.
          const y = -200 * (1 - easeIn(dived));
          above.lineStyle(5, 0xff8a2a, 0.7);
          drawLine(above, { x: 50 * aside, y: y - 60 }, { x: 30 * aside * (1 - dived), y });
        }
      above.lineStyle();
      for (const { angle, length, width } of feathers) {
        const grown = length * spread;
        if (grown < 2) continue;
        const foot = polar(angle, 10);
        fillLeaf(above, foot, angle, grown, width, 0xff5a10, 0.55 * left);
        fillLeaf(above, foot, angle, 0.75 * grown, 0.45 * width, 0xffe0a0, 0.9 * left);
      }
      const burst = progress(time, 0.15, 0.4);
      // Skipped outside its span, since at 0 it would show a full disc of radius 20 before the
      // bird has landed.
      if (burst > 0 && burst < 1) fillCircle(above, 0xfff0c0, SOFT * (1 - burst), 20 + 60 * burst);
      const body = [
        { x: 0, y: -34 },
        { x: 10, y: 0 },
        { x: 0, y: 24 },
        { x: -10, y: 0 },
      ];
      fillShape(above, 0xff8a2a, 0.5 * left * spread, body);
      fillOval(below, 0x2a0e04, 0.22 * left * spread, 46, 20, { x: 0, y: 6 });
    };
  },
};

export const ashblaze: ClassicRecipe = {
  label: 'Heat-haze + ash fall',
  duration: 1.2,
  reach: 140,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    const flakes = times(22, () => ({
      x: about(reach),
      y: -reach - between(0, 60),
      speed: between(0.7, 1.3),
      phase: between(0, 6),
      size: between(4, 8),
    }));
    return (time, seconds) => {
      const left = 1 - progress(time, 0.75, 1);
      for (const ring of [0, 1, 2]) {
        // The three rings start 0.15 apart and take 0.6 each, so the last ends at 0.9.
        const widened = progress(time, 0.15 * ring, 0.15 * ring + 0.6);
        if (widened <= 0 || widened >= 1) continue;
        // Point 40 falls on point 0. The ripple has 7 whole waves around the ring, so both ends
        // meet without a step; a broken number would leave a notch.
        const haze = times(41, (index) => {
          const angle = (index / 40) * TAU;
          return polar(angle, reach * easeOut(widened) + 5 * Math.sin(7 * angle + 20 * seconds));
        });
        drawTaper(above, haze, 6, 6, 0xff7a2a, 0.3 * (1 - widened));
        drawTaper(above, haze, 1.5, 1.5, 0xffd0a0, 0.6 * (1 - widened));
      }
      for (const { x, y, speed, phase, size } of flakes) {
        // A flake of speed 1 that starts at -170 ends at 90. The sway runs by seconds, the fall by
        // progress.
        const flake = { x: x + 10 * Math.sin(4 * seconds + phase), y: y + 260 * time * speed };
        const [cos, sin] = [Math.cos(phase + 5 * seconds), Math.sin(phase + 5 * seconds)];
        // Three corners turn around the flake at half height, which makes it look like a tumbling
        // scrap. It fades in until 0.2.
        fillShape(below, 0x4a4a4e, 0.85 * left * Math.min(1, 5 * time), [
          shifted(flake, size * cos, 0.5 * size * sin),
          shifted(flake, -0.6 * size * sin, 0.6 * size * cos),
          shifted(flake, -size * cos, -0.5 * size * sin),
        ]);
        // Phases run from 0 to 6, so about a quarter of the flakes glow, and the same ones
        // throughout.
        if (phase < 1.5) fillCircle(above, 0xff6a1a, 0.7 * left, 1.6, flake);
      }
    };
  },
};
