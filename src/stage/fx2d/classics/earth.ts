// Rock and dust.
import {
  bell,
  beyond,
  type ClassicRecipe,
  dice,
  drawFlash,
  drawLine,
  drawTaper,
  easeOut,
  fillCircle,
  fillLump,
  fillOval,
  fillShape,
  flat,
  lumps,
  onEllipse,
  outline,
  type Point,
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

/**
 * Draws the supers made of rock, mud, iron and spores. Each recipe makes its random choices once
 * in `make` and returns a function that draws the whole picture for a time from 0 to 1, so any
 * moment can be drawn without the ones before it. Those choices come from one stream, so adding or
 * reordering a roll changes the later ones for the same seed. Within a layer, what is drawn later
 * covers what came before, which is why shadows and cracks come first.
 */
export const stonegolem: ClassicRecipe = {
  label: 'Rock shard fortress',
  duration: 1.05,
  reach: 120,
  make({ above, below, random, reach, sprite }) {
    const { about, between, turn } = dice({ random });
    // Shard 3 stands at 120 degrees plus a small random turn, 102 from the middle at a reach of
    // 120, and starts at 0.075. The last one starts at 0.2.
    const shards = times(9, (index) => ({
      foot: polar((index / 9) * TAU + between(0, 0.2), 0.85 * reach),
      half: between(14, 22),
      height: between(38, 64),
      uneven: times(3, () => about(4)),
      starts: 0.025 * index,
    }));
    const cracks = times(8, () => {
      const angle = turn();
      // The crack starts exactly in the middle. Its other points are pushed sideways, at a right
      // angle to its direction, and the last lies at 0.75 of the reach.
      return times(6, (index) => {
        const onTheWay = polar(angle, (index / 5) * 0.75 * reach);
        return index ? beyond(onTheWay, angle + Math.PI / 2, about(9)) : onTheWay;
      });
    });
    const dust = times(10, (index) => ({
      view: sprite((['dirt_01', 'dirt_02', 'dirt_03'] as const)[index % 3], 0xa88f72),
      angle: turn(),
      size: between(40, 70),
    }));
    return (time) => {
      const left = 1 - progress(time, 0.78, 1);
      // A line needs two points, so the crack starts with two and has all six at 0.2.
      const shown = Math.max(2, Math.round(6 * easeOut(progress(time, 0, 0.2))));
      for (const crack of cracks) drawTaper(below, crack.slice(0, shown), 4, 1, 0x241a12, 0.7 * left);
      drawFlash(above, 0xffe2b0, time, 0.2, 40, 200);
      // They don't fade: they sink back.
      const sinks = 1 - progress(time, 0.8, 1);
      for (const { foot, half, height, uneven, starts } of shards) {
        const risen = height * settle(progress(time, starts, starts + 0.22)) * sinks;
        // A shard lower than one unit would be little more than a flat outline on the ground.
        if (risen < 1) continue;
        // These points run from the left foot up to the tip. Both shapes share them, so the light
        // face fits the left edge of the dark body exactly.
        const lit = [
          shifted(foot, -half),
          shifted(foot, -0.7 * half + uneven[0], -0.55 * risen),
          shifted(foot, 0.5 * uneven[1], -risen),
        ];
        const body = [...lit, shifted(foot, 0.6 * half + uneven[2], -0.6 * risen), shifted(foot, half)];
        fillShape(below, 0x6b5a48, 0.98, body);
        fillShape(below, 0x9c8a73, 0.95, [...lit, shifted(foot, -0.1 * half)]);
        below.lineStyle(2, 0x2e241b, 0.9);
        outline(below, body);
        // The line is switched off again, or the fills of the next shard would get an edge too.
        below.lineStyle();
      }
      const blown = progress(time, 0.05, 0.75);
      for (const { view, angle, size } of dust) {
        // The dust drifts from 0.6 to 1.2 of the reach, so it ends outside the ring of shards.
        const { x, y } = polar(angle, reach * (0.6 + 0.6 * easeOut(blown)));
        pose(view, x, y, size * (0.6 + blown), SOFT * bell(blown));
      }
    };
  },
};

export const mudgolem: ClassicRecipe = {
  label: 'Lumpy sludge ring',
  duration: 1.05,
  reach: 160,
  make({ below, random, reach }) {
    const { between, turn } = dice({ random });
    // Rolled once, so the rim keeps its shape while the ring widens.
    const ring = lumps(random, 26, 0.35);
    const clods = times(10, () => ({
      angle: turn(),
      size: between(8, 16),
      radii: lumps(random, 7, 0.6),
      way: reach * between(0.75, 1.1),
    }));
    return (time) => {
      const spread = progress(time, 0, 0.7);
      const radius = reach * easeOut(spread);
      const left = 1 - progress(time, 0.7, 1);
      // The mud thins as it spreads, from 34 to 17.
      const thickness = 34 * (1 - 0.5 * spread);
      const cornersAt = (distanceOf: (lump: number) => number) =>
        ring.map((lump, index) => polar((index / ring.length) * TAU, distanceOf(lump)));
      const outer = cornersAt((lump) => radius + thickness * lump);
      // The inner edge ignores the lumps and stays smooth. At the start it would be 0 - 17, and a
      // negative distance would turn the corners over to the opposite side, hence the floor of 0.
      const inner = cornersAt(() => Math.max(0, radius - 0.5 * thickness));
      below
        .beginFill(0x5a4630, SOFT * left)
        .polygon(flat(outer), flat(inner))
        .endFill();
      below.lineStyle(4, 0x8a6e48, 0.9 * left);
      outline(below, outer);
      below.lineStyle();
      const flown = progress(time, 0.2, 0.75);
      for (const { angle, size, radii, way } of clods) {
        // A clod goes from 0.5 to 1.1 of its own way and is lifted by up to 18 in between, since y
        // grows downwards.
        const clod = shifted(polar(angle, way * (0.5 + 0.6 * flown)), 0, -18 * bell(flown));
        fillLump(below, clod, size, radii, angle, 0x4a3a26, 0.9 * left);
      }
    };
  },
};

export const irongrove: ClassicRecipe = {
  label: 'Iron-bark bar cage',
  duration: 1.15,
  reach: 140,
  make({ above, below, random, reach }) {
    const { between } = dice({ random });
    const radius = 0.85 * reach;
    // The feet stand on a flattened circle. Sorted by y, the bars at the back are drawn first and
    // those in front cover them. The delay follows a half sine over the index: 0 for bar 0, 0.12
    // for bar 6 and back to about 0.03 for bar 11.
    const bars = times(12, (index) => ({
      foot: onEllipse((index / 12) * TAU, radius, 0.55 * radius),
      height: between(52, 72),
      starts: 0.12 * Math.abs(Math.sin((index * Math.PI) / 12)),
    })).sort((one, other) => one.foot.y - other.foot.y);
    return (time) => {
      const left = 1 - progress(time, 0.8, 1);
      fillOval(below, 0x2a1e14, 0.22 * left, radius + 10, 0.55 * (radius + 10));
      const sinks = 1 - progress(time, 0.82, 1);
      // Found while the bars are drawn, because the hoop hangs at 0.8 of the tallest one: 56 above
      // the ground for a bar of 70. Up to a height of 40 there is no hoop, so it comes after the
      // bars have risen and goes before they have sunk.
      let tallest = 0;
      for (const { foot, height, starts } of bars) {
        const risen = height * settle(progress(time, starts, starts + 0.3)) * sinks;
        if (risen < 1) continue;
        tallest = Math.max(tallest, risen);
        drawBar(above, below, foot, risen);
      }
      if (tallest <= 40) return;
      below.lineStyle(5, 0x5a4a30, 0.9 * left).ellipse(0, -0.8 * tallest, radius, 0.55 * radius);
    };
  },
};

/**
 * Stands the bar on its foot: y is the ground, and y - height the top. The light strip covers the
 * left third of the 12 wide bar, and the green band sits at 0.45 of the height, so it rises with
 * it.
 */
function drawBar(above: VectorLayer, below: VectorLayer, { x, y }: Point, height: number): void {
  below.beginFill(0x4a4a50, 1).rect(x - 6, y - height, 12, height);
  below.beginFill(0x7a7a84, 1).rect(x - 6, y - height, 4, height);
  below
    .beginFill(0x3f7d20, 0.9)
    .rect(x - 6, y - 0.45 * height, 12, 5)
    .endFill();
  above.lineStyle(1.2, 0xd8e0ff, 0.5);
  drawLine(above, { x: x - 4, y: y - height + 2 }, { x: x - 4, y: y - 4 });
}

export const boulderawk: ClassicRecipe = {
  label: 'Spiralling boulders',
  duration: 1,
  reach: 190,
  make({ above, below, random, reach }) {
    const { between } = dice({ random });
    const boulders = times(6, (index) => ({
      angle: (index / 6) * TAU,
      radii: lumps(random, 8, 0.35),
      size: between(13, 17),
    }));
    return (time) => {
      const left = 1 - progress(time, 0.8, 1);
      const flown = easeOut(progress(time, 0, 0.85));
      for (const { angle, radii, size } of boulders) {
        // Eleven points of the boulder's own path, from 0.25 behind up to where it is now. Early
        // on the floor of 0 gathers the hindmost at the start: with 0.1 flown, the first point
        // would be at -0.15.
        const trail = times(11, (index) => {
          const share = Math.max(0, flown - 0.25 * (1 - index / 10));
          return polar(angle + 1.3 * share, 16 + reach * share);
        });
        // The last point has no lag, so the trail ends exactly under the boulder.
        const boulder = trail[10];
        drawTaper(below, trail, 1, 16, 0xb8a48a, 0.35 * left);
        below.lineStyle(2.5, 0x1e1610, left);
        fillLump(below, boulder, size, radii, 9 * time, 0x5a4a3a, left);
        below.lineStyle();
        // The same radii and turn, but smaller and moved up and left: a lit side that rolls along.
        // The line is off by now, so only the boulder itself has an outline.
        fillLump(below, shifted(boulder, -3, -3), 0.6 * size, radii, 9 * time, 0x9c8a73, left);
      }
      drawFlash(above, 0xffe8c0, time, 0.2, 30, 150);
    };
  },
};

/** How high the cyclone stands and how flat its rings look. */
const CYCLONE = { height: 150, flatness: 0.32 };

export const galestrike: ClassicRecipe = {
  label: 'Rock cyclone',
  duration: 1.15,
  reach: 150,
  make({ above, below, random, reach }) {
    const { between, turn } = dice({ random });
    const rocks = times(12, () => ({
      level: random(),
      phase: turn(),
      radii: lumps(random, 6, 0.5),
      size: between(4, 8),
    }));
    const levels = times(7, (index) => index / 6);
    return (time, seconds) => {
      // One value drives height, width and opacity, so the cyclone rises and collapses as a whole.
      const size = bell(time);
      // A funnel: at a reach of 150 and full size the radius is 14 at the foot and 96.5 at the
      // top.
      const radiusAt = (level: number) => (14 + 0.55 * reach * level) * (0.6 + 0.4 * size);
      /** On the ring at that level, or outside it. */
      const pointAt = (level: number, angle: number, outside = 0) => {
        const radius = radiusAt(level) + outside;
        return shifted(
          onEllipse(angle, radius, CYCLONE.flatness * radius),
          0,
          -level * CYCLONE.height * size,
        );
      };
      fillOval(below, 0x3a3430, SOFT * size, 0.6 * reach, 0.28 * reach);
      below.lineStyle(6, 0x5a5048, 0.5 * size);
      for (const level of levels) {
        const radius = radiusAt(level);
        below.ellipse(0, -level * CYCLONE.height * size, radius, CYCLONE.flatness * radius);
      }
      below.lineStyle();
      above.lineStyle(5, 0xd8d0c4, 0.7 * size);
      for (const [index, level] of levels.entries()) {
        // A streak covers 4.4 radians, so it leaves a gap in its ring that shows the spin. It
        // turns by 9 radians a second, and adding the index sets each level one radian ahead of
        // the one below.
        const streak = times(13, (step) => pointAt(level, 9 * seconds + index + (4.4 * step) / 12));
        drawLine(above, ...streak);
      }
      for (const { level, phase, radii, size: rockSize } of rocks) {
        // The rocks run 1.2 times as fast as the streaks and 8 outside the rings, so they overtake
        // them. `size` is the cyclone's here and serves as their opacity.
        const angle = 1.2 * 9 * seconds + phase;
        fillLump(below, pointAt(level, angle, 8), rockSize, radii, angle, 0x6a5a48, size);
      }
    };
  },
};

export const gravemoss: ClassicRecipe = {
  label: 'Spore quake',
  duration: 1.2,
  reach: 160,
  make({ above, below, random, reach }) {
    const { between, turn } = dice({ random });
    const spores = times(26, () => ({
      angle: turn(),
      distance: reach * between(0.2, 1),
      starts: between(0.1, 0.5),
      size: between(2, 5),
      rise: between(40, 100),
    }));
    const mushrooms = times(7, (index) => ({
      foot: polar((index / 7) * TAU + between(0, 0.4), reach * between(0.45, 0.8)),
      size: between(15, 23),
    }));
    return (time, seconds) => {
      const quake = progress(time, 0, 0.45);
      // The shock ring thins from 17 to 3 and has faded out when it arrives at the full reach.
      below
        .lineStyle(14 * (1 - quake) + 3, 0x2a1e12, 0.75 * (1 - quake))
        .circle(0, 0, reach * easeOut(quake));
      below.lineStyle();
      // Growing and shrinking are multiplied, so the mushrooms come up by 0.35 and are gone at 1.
      // Tiny ones are left out below.
      const grown = settle(progress(time, 0.1, 0.35)) * (1 - progress(time, 0.75, 1));
      if (grown >= 0.05)
        for (const { foot, size } of mushrooms) drawMushroom(above, below, foot, size * grown);
      for (const { angle, distance, starts, size, rise } of spores) {
        const age = progress(time, starts, starts + 0.6);
        // Not yet released, or already spent.
        if (age <= 0 || age >= 1) continue;
        // The spore's angle also shifts its sway, so the spores don't all swing together.
        const spore = shifted(polar(angle, distance), 6 * Math.sin(3 * seconds + angle), -rise * age);
        fillCircle(above, 0xb8e86a, 0.8 * bell(age), size * (1 + age), spore);
      }
    };
  },
};

/**
 * The cap is the upper half of a circle, because the arc from PI to TAU runs over the top when y
 * points down. For size 20 it has a radius of 18 and its centre 20 above the foot.
 */
function drawMushroom(above: VectorLayer, below: VectorLayer, { x, y }: Point, size: number): void {
  below.beginFill(0xd8cfa0, 1).rect(x - 2.5, y - size, 5, size);
  below
    .beginFill(0x7a3a8a, 1)
    .arc(x, y - size, 0.9 * size, Math.PI, TAU)
    .closePath()
    .endFill();
  fillCircle(above, 0xffd0ff, 0.6, 1.6, { x: x - 0.3 * size, y: y - 1.3 * size });
}
