// Feathers, claws and ghosts.
import {
  bell,
  beyond,
  type ClassicRecipe,
  dice,
  drawLine,
  drawTaper,
  easeIn,
  easeOut,
  fanOffset,
  fillCircle,
  fillLeaf,
  fillShape,
  ORIGIN,
  polar,
  pose,
  progress,
  SOFT,
  settle,
  shifted,
  TAU,
  times,
  type VectorLayer,
} from './kit';

export const nightraven: ClassicRecipe = {
  label: 'Feather vortex',
  duration: 1,
  reach: 150,
  // The random choices are made once, before the returned function runs, and each frame only reads
  // them. That keeps every feather on its own angle, distance and length; drawing them inside the
  // frame function would make the feathers jump.
  make({ above, below, random, reach, sprite }) {
    const { between } = dice({ random });
    const feathers = times(16, (index) => ({
      angle: (index / 16) * TAU + between(0, 0.3),
      distance: reach * between(0.7, 1.05),
      length: between(22, 32),
    }));
    const smoke = sprite('smoke_04', 0x7b4fc0);
    return (time) => {
      const drawnIn = easeIn(progress(time, 0, 0.7));
      // Two ramps are multiplied: a quick fade-in, capped at 1 and full once its progress reaches
      // one half, and a fade-out from 0.62 to 0.8. The pull inwards lasts until 0.7, so the
      // feathers are already fading as they arrive.
      const visible = Math.min(1, 2 * progress(time, 0, 0.12)) * (1 - progress(time, 0.62, 0.8));
      for (const { angle, distance, length } of feathers) {
        const turned = angle + 3.4 * drawnIn;
        // The pull stops at 8% of the starting distance instead of at the centre. A feather that
        // starts 150 out ends 12 out, having turned 3.4 radians on the way, a little over half a
        // circle.
        const feather = polar(turned, distance * (1 - 0.92 * drawnIn));
        // A quarter turn from the radius points the feather along its circular path, and the extra
        // 0.5 radians tips it inwards. Leaf and bright midrib both use this heading and length, so
        // a change here moves them together.
        const heading = turned + Math.PI / 2 + 0.5;
        fillLeaf(below, feather, heading, length, 5, 0x1c0f30, 0.92 * visible);
        above.lineStyle(1.4, 0xb58cff, 0.7 * visible);
        drawLine(above, feather, beyond(feather, heading, length));
      }
      const core = bell(progress(time, 0.1, 1));
      fillCircle(below, 0x12081f, SOFT * core, 26 + 30 * core);
      above.lineStyle(4, 0x9b5cff, 0.6 * core).circle(0, 0, 30 + 34 * core);
      const puff = progress(time, 0.6, 1);
      const left = 1 - progress(time, 0.75, 1);
      pose(smoke, 0, 0, 60 + 160 * easeOut(puff), SOFT * bell(puff) * left);
    };
  },
};

export const shadowpanther: ClassicRecipe = {
  label: 'Claw rake + void implosion',
  duration: 0.85,
  reach: 140,
  make({ above, below, random, reach }) {
    const rake = -0.65 + dice({ random }).about(0.2);
    return (time) => {
      for (const claw of [0, 1, 2]) {
        // The claws follow one another by 0.05. Each tears for 0.2, holds for 0.05 and fades for
        // 0.3: the third one tears from 0.1 to 0.3 and fades from 0.35 to 0.65.
        const starts = 0.05 * claw;
        const torn = easeOut(progress(time, starts, starts + 0.2));
        const left = 1 - progress(time, starts + 0.25, starts + 0.55);
        // Before its start a claw has torn 0, which would put all thirteen points on one spot, and
        // after its fade it has no opacity, so both cases are passed over.
        if (torn <= 0 || left <= 0) continue;
        const mark = times(13, (index) => {
          // Scaling by torn spreads the same thirteen points over the part torn so far. At torn
          // 0.5 they run from 0 to 0.5, so the mark grows from a fixed end towards the far one.
          const along = (index / 12) * torn;
          const bow = 14 * Math.sin(Math.PI * along) * (1 - 0.6 * Math.abs(along - 0.5));
          const onTheWay = polar(rake, 1.1 * reach * (along - 0.5));
          // The sideways step sets the three marks at -26, 0 and 26 from the middle line. The bow
          // is added with the same sign for each, so the marks curve the same way and stay
          // parallel, 14 out at mid-length.
          return beyond(onTheWay, rake + Math.PI / 2, 26 * (claw - 1) + bow);
        });
        drawTaper(above, mark, 2, 11, 0xc04dff, 0.55 * left);
        drawTaper(above, mark, 0.6, 3.5, 0xffffff, 0.95 * left);
      }
      const share = progress(time, 0.3, 0.9);
      const radius = reach * (1 - easeIn(share));
      if (share > 0) {
        fillCircle(below, 0x14061f, SOFT * bell(share), 18 + 0.5 * radius);
        // The factor 1.3 runs the opacity curve to its end at a share of about 0.77, while the
        // radius goes on shrinking until share is 1. The line also thins from 8.5 to 1.5 during
        // the collapse.
        above.lineStyle(7 * (1 - share) + 1.5, 0x9b5cff, 0.75 * bell(Math.min(1, 1.3 * share)));
        above.circle(0, 0, radius + 4);
      }
      const pop = progress(time, 0.86, 1);
      if (pop > 0) fillCircle(above, 0xe3c8ff, SOFT * (1 - pop), 10 + 40 * pop);
    };
  },
};

export const ashpanther: ClassicRecipe = {
  label: 'Ash smoke ring',
  duration: 1.2,
  reach: 130,
  make({ below, random, reach, sprite }) {
    const { between, turn } = dice({ random });
    const puffs = times(26, (index) => ({
      angle: (index / 26) * TAU + between(0, 0.4),
      size: between(16, 42),
      starts: between(0, 0.2),
      spread: between(0.8, 1.2),
    }));
    // An ember's place is fixed when the recipe is made. Later frames lift it by up to 20 and
    // change its opacity, but it does not travel outwards with the smoke.
    const embers = times(12, () => {
      const angle = turn();
      return {
        angle,
        at: polar(angle, reach * between(0, 0.8)),
        starts: between(0.2, 0.7),
        view: sprite('star_05', 0xff7a1c),
      };
    });
    return (time, seconds) => {
      const left = 1 - progress(time, 0.7, 1);
      for (const { angle, size, starts, spread } of puffs) {
        const age = progress(time, starts, starts + 0.55);
        // A puff is at full strength after a third of its age, then waits for the shared fade that
        // starts at 0.7. A puff starting at 0.2 finishes growing at 0.75, so it is still spreading
        // when that fade begins.
        const alpha = Math.min(1, 3 * age) * left;
        const puff = polar(angle + 0.8 * time, reach * (0.25 + 0.65 * easeOut(age)) * spread);
        const radius = size * (0.6 + 0.6 * age);
        fillCircle(below, 0x34343a, SOFT * alpha, radius, puff);
        fillCircle(below, 0x7a7a82, 0.22 * alpha, 0.5 * radius, shifted(puff, -5, -6));
      }
      for (const { angle, at, starts, view } of embers) {
        const age = progress(time, starts, starts + 0.35);
        // The flicker follows seconds and not time, so its rate does not depend on the recipe's
        // duration. The ember's angle doubles as a phase to keep the embers out of step, and the
        // result stays between 0.2 and 1.
        const twinkle = 0.6 + 0.4 * Math.sin(40 * seconds + angle);
        pose(view, at.x, at.y - 20 * age, 18, bell(age) * twinkle);
      }
    };
  },
};

export const thornraven: ClassicRecipe = {
  label: 'Quill volley + quill guard',
  duration: 0.95,
  reach: 200,
  aimed: true,
  make({ above, below, reach }) {
    return (time) => {
      for (const lane of times(5, (index) => fanOffset(index, 5, 0.5)))
        for (const wave of [0, 1]) {
          // The two waves sit 0.03 radians either side of the lane, so that the second, which
          // leaves 0.08 later, does not fly exactly over the first.
          const angle = lane + 0.06 * (wave - 0.5);
          const flown = easeOut(progress(time, 0.08 * wave, 0.08 * wave + 0.45));
          // It has arrived.
          if (flown >= 1) continue;
          // Distances are measured back from the quill's tip. The leaf begins 30 behind and is 30
          // long, the bright shaft covers the last 26, and the faint trail runs from 70 to 30
          // behind.
          const behind = (distance: number) => polar(angle, 20 + reach * flown - distance);
          fillLeaf(below, behind(30), angle, 30, 3.5, 0x1e3a1a, 0.95);
          above.lineStyle(1.5, 0x9be15d, 0.8);
          drawLine(above, behind(26), behind(0));
          above.lineStyle(3, 0x5ad06a, 0.25);
          drawLine(above, behind(70), behind(30));
        }
      // Guard scales the quills' length while their opacity stays at 0.9, so at the end they draw
      // back into the circle instead of fading. The circle itself does fade with guard.
      const guard = settle(progress(time, 0.05, 0.3)) * (1 - progress(time, 0.75, 1));
      for (const angle of times(18, (index) => (index / 18) * TAU))
        fillLeaf(below, polar(angle, 26), angle, 18 * guard, 2.5, 0x2a1838, 0.9);
      above.lineStyle(2, 0x9b7cff, 0.5 * guard).circle(0, 0, 26);
    };
  },
};

export const gravemoth: ClassicRecipe = {
  label: 'Moth-wing death ray',
  duration: 0.8,
  reach: 320,
  aimed: true,
  make({ above, below, reach, sprite }) {
    const glow = sprite('circle_05', 0x9cff4a);
    return (time, seconds) => {
      const left = 1 - progress(time, 0.5, 1);
      const pulse = 1 + 0.15 * Math.sin(50 * seconds);
      const wings = bell(progress(time, 0, 0.7));
      // Angles of opposite sign mirror the wings across the x axis, along which the beam is drawn.
      // Both 1.9 and 2.5 radians are more than a quarter turn, so the wings sweep backwards, away
      // from the beam.
      for (const side of [-1, 1]) {
        fillLeaf(below, ORIGIN, 1.9 * side, 46 * wings, 18 * wings, 0x2a3a14, 0.85);
        fillLeaf(above, ORIGIN, 1.9 * side, 40 * wings, 6 * wings, 0xb8ff6a, 0.5);
        fillLeaf(below, ORIGIN, 2.5 * side, 30 * wings, 12 * wings, 0x2a3a14, 0.85);
      }
      const length = reach * easeOut(progress(time, 0.08, 0.3));
      // This test is needed for more than saving work: drawBeam takes a remainder by a sixth of
      // the length, and with length 0 that gives NaN for the ring positions.
      if (length > 0) drawBeam(above, length, pulse, left, 300 * seconds);
      pose(glow, 0, 0, 90 * pulse, SOFT * left);
    };
  },
};

/** Rings slide along the beam and come again at every sixth of it. */
function drawBeam(above: VectorLayer, length: number, pulse: number, left: number, slide: number): void {
  // The corners are listed in order around the outline, near and far being half-widths at the two
  // ends. The beam starts at x 6 and narrows towards its far end.
  const beam = (near: number, far: number) => [
    { x: 6, y: -near },
    { x: length, y: -far },
    { x: length, y: far },
    { x: 6, y: near },
  ];
  fillShape(above, 0x6fd02a, SOFT * left, beam(16 * pulse, 9 * pulse));
  fillShape(above, 0xe8ffc0, 0.9 * left, beam(5, 2.5));
  above.lineStyle(2, 0xd4ff8a, 0.6 * left);
  // With length 300 the spacing is 50, so a slide of 70 leaves 20 and puts the rings at 70, 120,
  // 170, 220 and 270. When the remainder wraps, a ring at the far end vanishes as one appears a
  // sixth of the way along.
  for (const ring of [1, 2, 3, 4, 5])
    above.ellipse(((ring / 6) * length + (slide % (length / 6))) % length, 0, 4, 14 * pulse);
}

export const emberveil: ClassicRecipe = {
  label: 'Ghost-flame curtain',
  duration: 1.25,
  reach: 110,
  make({ above, random, reach, sprite }) {
    const { about, between } = dice({ random });
    const flames = times(9, (index) => ({
      x: (index / 8 - 0.5) * 1.6 * reach,
      phase: between(0, 6),
      height: between(90, 140),
    }));
    const sparks = times(12, () => ({
      x: about(0.8 * reach),
      starts: between(0, 0.6),
      view: sprite('star_05', 0xffa0ff),
    }));
    return (time, seconds) => {
      const strength = bell(time);
      for (const { x, phase, height } of flames) {
        const flame = times(11, (index) => {
          const up = index / 10;
          // The sway is multiplied by up, so the root at y 20 stays still and the tip moves by up
          // to 10. Without that factor the whole flame would slide sideways. The random phase
          // keeps neighbours from swaying together.
          const sway = 10 * up * Math.sin(5 * up + 6 * seconds + phase);
          return { x: x + sway, y: 20 - up * height * (0.6 + 0.4 * strength) };
        });
        // Three tapers over the same points, from wide and faint to narrow and bright, build the
        // glow. The order matters, because the pale core has to be drawn last to lie on top.
        drawTaper(above, flame, 22, 2, 0xff5ac8, 0.3 * strength);
        drawTaper(above, flame, 9, 1, 0xff9a5a, 0.45 * strength);
        drawTaper(above, flame, 3, 0.5, 0xfff0ff, 0.85 * strength);
      }
      for (const { x, starts, view } of sparks) {
        const age = progress(time, starts, starts + 0.4);
        pose(view, x + 6 * Math.sin(6 * age), 10 - 120 * age, 16, bell(age));
      }
    };
  },
};
