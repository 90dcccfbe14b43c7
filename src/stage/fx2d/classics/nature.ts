// Thorns, leaves and roots.
import {
  bell,
  beyond,
  type ClassicRecipe,
  clamp01,
  dice,
  drawLine,
  drawTaper,
  easeOut,
  fanOffset,
  fillCircle,
  fillLeaf,
  fillShape,
  outline,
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
 * Draws six attacks of thorns, leaves, vines and roots. Plants grow by a share or length worked
 * out from `time`, and thorns that sit on a vine wait until it has reached them. Five of the
 * recipes roll their layout once in `make`, while the thorn crown uses no randomness. The two vine
 * recipes keep their curve in small functions, which the vine and its thorns both read.
 */
export const thornstag: ClassicRecipe = {
  label: 'Thorn crown + hex shield',
  duration: 0.95,
  reach: 110,
  make({ above, below, sprite }) {
    const glow = sprite('circle_05', 0xa8f07a);
    return (time) => {
      const left = 1 - progress(time, 0.7, 1);
      for (let index = 0; index < 14; index++) {
        // Long and short thorns alternate: even ones grow to 64 from the start, odd ones to 46 and
        // 0.04 later.
        const [length, starts] = index % 2 ? [46, 0.04] : [64, 0];
        const grown = length * settle(progress(time, starts, starts + 0.3));
        if (grown <= 0.5) continue;
        const angle = (index / 14) * TAU;
        // The base spans 0.28 of the 0.45 radians that each thorn has to itself, so gaps remain in
        // the crown.
        const thorn = [polar(angle - 0.14, 36), polar(angle, 36 + grown), polar(angle + 0.14, 36)];
        fillShape(below, 0x2c5e22, 0.95 * left, thorn);
        above.lineStyle(1.5, 0xd7f59a, 0.8 * left);
        // An open line from foot to tip to foot, so the base stays without an edge.
        drawLine(above, ...thorn);
      }
      const radius = 52 + 10 * easeOut(progress(time, 0, 0.3));
      const shield = times(6, (corner) => polar(1.6 * time + (corner / 6) * TAU, radius));
      const strength = bell(progress(time, 0, 0.9));
      // A wide faint line under a narrow strong one reads as a glow. The fill that follows is made
      // with the narrow style still in force, so it strokes the edge once more.
      above.lineStyle(7, 0xffd24a, 0.3 * strength);
      outline(above, shield);
      above.lineStyle(2.5, 0xfff2b0, 0.95 * strength);
      outline(above, shield);
      fillShape(above, 0xffe27a, 0.12 * strength, shield);
      pose(glow, 0, 0, 150 * strength, SOFT * strength);
    };
  },
};

export const leafmantis: ClassicRecipe = {
  label: 'Twin scythes + toxic cloud',
  duration: 1.05,
  reach: 170,
  aimed: true,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    const puffs = times(12, () => ({
      x: 30 + reach * between(0, 0.85),
      y: about(0.4 * reach),
      size: between(14, 32),
      starts: between(0.15, 0.4),
    }));
    return (time) => {
      const left = 1 - progress(time, 0.72, 1);
      for (const { x, y, size, starts } of puffs) {
        const age = progress(time, starts, starts + 0.5);
        // The cloud is narrow at the caster.
        const puff = { x, y: (y * x) / reach - 8 * age };
        // The factor 1.4 completes the fill's rise and fall at an age of 0.71, so the thin ring,
        // which follows the plain age, lingers a little longer.
        const alpha = SOFT * bell(Math.min(1, 1.4 * age)) * left;
        fillCircle(below, 0x6a9f1c, alpha, size * (0.5 + 0.8 * age), puff);
        above.lineStyle(1.5, 0xd4ff6a, 0.5 * bell(age) * left);
        above.circle(puff.x + 0.3 * size, puff.y - 0.3 * size, 0.25 * size);
        above.lineStyle();
      }
      // The two strokes mirror each other in y, and the second follows 0.07 after the first.
      for (const [index, side] of [-1, 1].entries()) {
        const starts = 0.07 * index;
        const swung = easeOut(progress(time, starts, starts + 0.22));
        const stays = 1 - progress(time, starts + 0.3, starts + 0.6);
        if (swung <= 0 || stays <= 0) continue;
        const scythe = times(15, (station) => {
          // The stations are spread over the part already swung, so the blade lengthens from its
          // start. At share 0.5 the bulge is 26, which puts the point at x 105.6 and 26 off the
          // axis. At share 1 it ends at x 155, 70 off the axis.
          const share = (station / 14) * swung;
          const bulge = 26 * Math.sin(Math.PI * share);
          return { x: 25 + 130 * share + 0.6 * bulge, y: side * (-70 + 140 * share - bulge) };
        });
        drawTaper(above, scythe, 2, 12, 0x7ee03a, 0.5 * stays);
        drawTaper(above, scythe, 0.6, 3.5, 0xf2ffd0, 0.95 * stays);
      }
    };
  },
};

export const briarblade: ClassicRecipe = {
  label: 'Bramble slash trail',
  duration: 0.95,
  reach: 210,
  aimed: true,
  make({ above, below, random, reach }) {
    const { between } = dice({ random });
    const thorns = times(14, (index) => ({
      x: ((index + 0.5) / 14) * reach,
      side: index % 2 ? 1 : -1,
      length: between(12, 22),
    }));
    // Vine and thorns both take their height from here, so the thorns stay rooted on the curve.
    const vineAt = (x: number) => ({ x, y: 10 * Math.sin(0.08 * x) });
    return (time) => {
      const grown = reach * easeOut(progress(time, 0, 0.3));
      const left = 1 - progress(time, 0.7, 1);
      const vine = times(25, (index) => vineAt((index / 24) * grown));
      drawTaper(below, vine, 3, 7, 0x2f5d1a, 0.95 * left);
      for (const { x, side, length } of thorns) {
        if (x > grown) continue;
        const foot = vineAt(x);
        // A thorn is full once the vine is 40 past it: at x 100, with the vine at 120, it has half
        // its length. With a reach of 210 the last thorn sits at 202.5 and gets no further than
        // 19%.
        const tip = shifted(foot, 2, side * length * clamp01((grown - x) / 40));
        fillShape(below, 0x4a7a2a, left, [shifted(foot, -4), shifted(foot, 4), tip]);
      }
      const slash = 1 - progress(time, 0.25, 0.5);
      // The blade is gone at 0.5 while the vine stays, so what has to last longer must be drawn
      // before this.
      if (slash <= 0) return;
      const blade = [
        { x: grown - 120, y: -3 },
        { x: grown + 10, y: -1 },
        { x: grown + 16, y: 0 },
        { x: grown + 10, y: 1 },
        { x: grown - 120, y: 3 },
      ];
      fillShape(above, 0xd8ff9a, 0.7 * slash, blade);
      above.lineStyle(6, 0x7ee03a, 0.3 * slash);
      drawLine(above, { x: grown - 140, y: 0 }, { x: grown + 10, y: 0 });
    };
  },
};

export const thornwolf: ClassicRecipe = {
  label: 'Thorn spike line',
  duration: 1,
  reach: 220,
  aimed: true,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    const stations = times(11, (index) => ({
      at: { x: 15 + (index / 10) * reach, y: about(11) },
      starts: 0.035 * index,
      height: between(26, 42),
      half: between(10, 15),
      lean: about(0.2),
    }));
    return (time) => {
      for (const { at, starts, height, half, lean } of stations) {
        // Spikes sink in the order they rose: the first from 0.75, the last, which starts at 0.35,
        // from 0.855. They are all down at 1.
        const stands = 1 - progress(time, 0.75 + 0.3 * starts, 1);
        const grown = settle(progress(time, starts, starts + 0.2)) * stands;
        if (grown <= 0.02) continue;
        // The rear spike, three quarters as high, comes first, so that the opaque front one covers
        // it where they overlap.
        for (const side of [-1, 1]) {
          const foot = shifted(at, 0, 12 * side);
          const tip = shifted(foot, lean * height + 4 * side, -height * grown * (side > 0 ? 1 : 0.75));
          fillShape(below, 0x2c5a22, 1, [shifted(foot, -half), tip, shifted(foot, half)]);
          above.lineStyle(1.3, 0xc8f59a, 0.8);
          drawLine(above, shifted(foot, -half), tip);
        }
      }
    };
  },
};

export const briarwing: ClassicRecipe = {
  label: 'Petal storm fan',
  duration: 1.05,
  reach: 200,
  aimed: true,
  make({ above, below, random, reach }) {
    const { about, between } = dice({ random });
    // Six lanes of five petals: petal 8 flies in lane 2, at -0.12 plus its scatter.
    const petals = times(30, (index) => ({
      angle: fanOffset(index % 6, 6, 0.6) + about(0.1),
      starts: between(0, 30),
      speed: between(0.6, 1.1),
      phase: between(0, 6),
      colour: random() < 0.6 ? 0xf27ab8 : 0x6cc04a,
      drift: about(15),
    }));
    return (time, seconds) => {
      const left = 1 - progress(time, 0.75, 1);
      for (const { angle, starts, speed, phase, colour, drift } of petals) {
        const heading = angle + 0.1 * Math.sin(6 * time + phase);
        const flown = polar(heading, starts + reach * easeOut(time) * speed);
        // The drift runs across the heading and grows with `time`, so petals start out in their
        // lanes and stray later.
        const petal = beyond(flown, heading + Math.PI / 2, drift * time);
        const turn = phase + 7 * seconds;
        // Both kites share foot and turn, which keeps the pale vein inside the petal. The petal
        // spins around its foot, not its middle.
        fillLeaf(below, petal, turn, 14, 5, colour, 0.95 * left);
        fillLeaf(above, petal, turn, 10, 1.5, 0xffe0f0, 0.5 * left);
      }
    };
  },
};

export const rootkin: ClassicRecipe = {
  label: 'Vine burst + root cage',
  duration: 1.15,
  reach: 150,
  make({ above, below, random, reach }) {
    const { between, side } = dice({ random });
    const vines = times(7, (index) => {
      const start = (index / 7) * TAU + between(0, 0.4);
      const [curl, length, phase] = [side(), reach * between(0.75, 1.05), between(0, 6)];
      // The squared share keeps a vine almost straight near its root and bends it by 0.7 radians
      // at the tip, to the side given by `curl`. The sine adds a slight wave of 0.07.
      const angleAt = (share: number) =>
        start + 0.7 * curl * share * share + 0.07 * Math.sin(9 * share + phase);
      return { curl, angleAt, pointAt: (share: number) => polar(angleAt(share), 10 + share * length) };
    });
    return (time) => {
      const grown = easeOut(progress(time, 0, 0.42));
      const left = 1 - progress(time, 0.78, 1);
      for (const { curl, angleAt, pointAt } of vines) {
        const line = times(15, (index) => pointAt((index / 14) * grown));
        drawTaper(below, line, 9, 2.5, 0x2f5d1a, 0.95 * left);
        drawTaper(above, line, 3, 1, 0x9be15d, 0.55 * left);
        for (const share of [0.35, 0.6, 0.85]) {
          if (grown < share) continue;
          // The vine's growth is the clock here, not `time`. The thorn at 0.6 is full when the
          // vine reaches 0.85, but the one at 0.85 gets only 0.6 of its span, as the vine stops at
          // 1.
          const thorn = settle(progress(grown, share, share + 0.25));
          const [foot, angle] = [pointAt(share), angleAt(share) + 1.1 * curl];
          fillLeaf(below, foot, angle, 16 * thorn, 5 * thorn, 0x5fae3a, 0.95 * left);
          fillLeaf(above, foot, angle, 13 * thorn, 1.5 * thorn, 0xc8f59a, 0.5 * left);
        }
      }
      const cage = easeOut(progress(time, 0.4, 0.7));
      if (cage <= 0) return;
      for (const from of times(10, (index) => (index / 10) * TAU)) {
        // Each of the ten bars sweeps up to 78% of its tenth of the circle, 0.49 of 0.63 radians,
        // so gaps remain when the cage has closed.
        const to = from + 0.78 * cage * (TAU / 10);
        below.lineStyle(9, 0x4a3220, 0.95 * left).arc(0, 0, 0.92 * reach, from, to);
        above.lineStyle(2.5, 0x8fd16a, 0.6 * left).arc(0, 0, 0.92 * reach, from, to);
      }
    };
  },
};
