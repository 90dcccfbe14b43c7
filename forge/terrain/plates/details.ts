// The small things drawn on a plate. All of them lie flat and stay small and quiet, so that none reads as
// cover, a pickup or a shot.

import { Path2D, type SKRSContext2D } from '@napi-rs/canvas';
import { lerp, TAU } from '../../../src/game/core/numbers';
import { mapValues } from '../../../src/game/core/records';
import { RUNES } from '../../../src/stage/match3d/looks/runes';
import { css } from '../colour';
import type { Ground } from './ground';
import type { Emblem, PlateLook, Seal, StrewKind } from './look';
import type { Survey } from './sites';

/**
 * The drawing context shared by the helpers below, which draw at its current origin and in its
 * current scale and turn, so a shape's size and place depend on the `placed` calls around it.
 */
type Pen = SKRSContext2D;
/** Draws one thing at the origin, about ten units across. */
type Stamp = (pen: Pen, colour: number, random: () => number) => void;

const SHADOW = 0x1c1428;
/**
 * Multiplies with the opacity that an emblem gives its own colours: a sun painted at 0.7 reaches
 * the plate at 0.55 × 0.7, about 0.39. Seals are exempt from it.
 */
const EMBLEM_OPACITY = 0.55;
/** Slate and pale stone, from its rim inwards. Its stones lie in a ring between the two radii. */
const FROST_SEAL = {
  rim: 0x7b7aba,
  stones: { count: 14, radii: [81, 96], gap: 0.04, tones: [0xa8aee0, 0xb9c1ec] },
  /** A pale ring between the stones and the plate. */
  inlay: { radius: 76.5, width: 3.5, colour: 0xece4ec },
  /** The sunny part of the plate ends in a crisp bow. */
  plate: { radius: 73, lit: 0xa2a6dc, plain: 0x9699d2, bow: { x: -22, y: -30, radius: 82 } },
  groove: 0x7d7ec2,
} as const;
/** Things gather within `reach` of a wall, a shore or the border; of the groups further out only a few are kept. */
const GATHERING = { reach: 95, onOpenMat: 0.16 };
/**
 * `share` scales down the number of groups, and `margin` is how far inside the tile's edge a
 * thing's centre must lie.
 */
const ON_TILES = { share: 0.55, margin: 20 };
/**
 * The reaches are the furthest that a thing may lie from the middle of its group, to either side.
 */
const GROUP = { least: 2, most: 7, reachX: 52, reachY: 38 };

/**
 * Tracks come first so that strewn things lie over them, and emblems come last. All of it draws
 * from the one `random`, so one call more or less shifts everything drawn after it.
 */
export function strewDetails(
  pen: Pen,
  site: Survey,
  look: PlateLook,
  ground: Ground,
  random: () => number,
): void {
  if (look.tracks) drawTracks(pen, site, look, ground);
  // `groups` counts per million square units. On a field of 442 by 2210 (about 0.98 million), 14
  // groups give a bound of 13.7, so the loop runs 14 times.
  for (const { kind, on, colours, groups } of look.strew) {
    // Tested for each thing and not just for its group, so a group across a border loses only the
    // things that fall on the wrong side. Mat depth is positive on the mat and negative on the
    // earth. The band from -9 to 12 is left bare: a point at depth 5 suits neither.
    const suits = (x: number, y: number) =>
      site.water(x, y) > 22 &&
      ground.court(x, y) > 10 &&
      (on === 'mat' ? ground.matDepth(x, y) > 12 : ground.matDepth(x, y) < -9);
    for (let group = 0; group < (groups * site.width * site.height) / 1e6; group++) {
      const [groupX, groupY] = [random() * site.width, random() * site.height];
      const colour = colours[group % colours.length];
      // Only groups on the mat may stray. For the earth the chance is not even drawn, so each
      // earth group must lie near a shelter to be kept.
      const strays = on === 'mat' && random() < GATHERING.onOpenMat;
      // A dropped group still uses up its number, so the colours go on alternating by attempt and
      // not by what is drawn.
      if (!strays && toShelter(site, look, groupX, groupY) > GATHERING.reach) continue;
      strewGroup(pen, groupX, groupY, suits, () => STAMPS[kind](pen, colour, random), random);
    }
  }
  for (const { x, y, emblem } of look.courts ?? []) {
    if (!emblem) continue;
    // A court's place is a share of the site's size, while emblems are drawn with a radius of 100.
    // A radius of 150 therefore becomes a scale of 1.5.
    placed(pen, x * site.width, y * site.height, emblem.radius / 100, 0, () => {
      // A seal is built of layers that hide one another, so it has to be opaque, or the rim would
      // show through the plate. `placed` restores the old opacity afterwards.
      pen.globalAlpha = emblem.kind in SEAL_SIGNS ? 1 : EMBLEM_OPACITY;
      EMBLEMS[emblem.kind](pen, emblem.colour, random);
    });
  }
}

/** Strews a square tile, thinner than a plate and clear of its edges, so that it can be repeated. */
export function strewTile(
  pen: Pen,
  side: number,
  strew: PlateLook['strew'],
  suits: (x: number, y: number) => boolean,
  random: () => number,
): void {
  const { share, margin } = ON_TILES;
  // The tile's edge is tested before the caller's own rule, so `suits` is asked only about points
  // inside the margin.
  const fits = (x: number, y: number) =>
    Math.min(x, y) > margin && Math.max(x, y) < side - margin && suits(x, y);
  for (const { kind, colours, groups } of strew) {
    // A tile with a side of 500 and 40 groups has a bound of 0.55 × 40 × 0.25 = 5.5, so six groups
    // are tried. No shelter is asked for here.
    for (let group = 0; group < (share * groups * side ** 2) / 1e6; group++) {
      const stamp = () => STAMPS[kind](pen, colours[group % colours.length], random);
      strewGroup(pen, side * random(), side * random(), fits, stamp, random);
    }
  }
}

function strewGroup(
  pen: Pen,
  groupX: number,
  groupY: number,
  suits: (x: number, y: number) => boolean,
  stamp: () => void,
  random: () => number,
): void {
  // The count starts as a fraction and is in effect rounded up: a draw of 0.5 gives 4.5, which
  // runs five times. These are attempts, and those that land on unsuitable ground are not made up
  // for.
  for (let left = lerp(GROUP.least, GROUP.most, random()); left > 0; left--) {
    const x = groupX + (random() * 2 - 1) * GROUP.reachX;
    const y = groupY + (random() * 2 - 1) * GROUP.reachY;
    if (suits(x, y)) placed(pen, x, y, lerp(0.75, 1.35, random()), 0, stamp);
  }
}

function toShelter(site: Survey, look: PlateLook, x: number, y: number): number {
  // With a shared floor walls do not count as shelter; Infinity then drops out of the minimum
  // below.
  const toWall = look.sharedFloor ? Infinity : site.wall(x, y);
  return Math.min(toWall, site.water(x, y), x, y, site.width - x, site.height - y);
}

/**
 * Whatever `draw` does to the transform, opacity or clip is undone at the end, so stamps may turn
 * the pen freely. The move comes before the scale and turn, so `x` and `y` are in the caller's
 * units.
 */
function placed(pen: Pen, x: number, y: number, scale: number, turn: number, draw: () => void): void {
  pen.save();
  pen.translate(x, y);
  pen.scale(scale, scale);
  pen.rotate(turn);
  pen.lineCap = 'round';
  pen.lineJoin = 'round';
  draw();
  pen.restore();
}

/**
 * Each copy starts from the same state, turned about the current origin. With a count of 5 the
 * copies stand 72 degrees apart, and a shape drawn upwards ends up pointing outwards.
 */
function around(pen: Pen, count: number, draw: (index: number) => void): void {
  for (let index = 0; index < count; index++) placed(pen, 0, 0, 1, (index / count) * TAU, () => draw(index));
}

function oval(pen: Pen, x: number, y: number, radiusX: number, radiusY: number, fill: string): void {
  pen.beginPath();
  pen.ellipse(x, y, radiusX, radiusY, 0, 0, TAU);
  pen.fillStyle = fill;
  pen.fill();
}

function line(pen: Pen, width: number, colour: string, flat: number[]): void {
  pen.beginPath();
  // `flat` holds x and y in turn. On an empty path the first `lineTo` only sets the starting
  // point, so no `moveTo` is needed.
  for (let index = 0; index < flat.length; index += 2) pen.lineTo(flat[index], flat[index + 1]);
  pen.lineWidth = width;
  pen.strokeStyle = colour;
  pen.stroke();
}

function hoop(pen: Pen, radius: number, width: number, colour: string): void {
  pen.beginPath();
  pen.arc(0, 0, radius, 0, TAU);
  pen.lineWidth = width;
  pen.strokeStyle = colour;
  pen.stroke();
}

/** A pointed blade from the origin upwards. */
function blade(pen: Pen, length: number, width: number, fill: string): void {
  pen.beginPath();
  pen.moveTo(0, 0);
  // Upwards is negative y. A quadratic curve gets only half way to its control point sideways, so
  // the two sides together make a blade exactly `width` across at its widest, a little below the
  // middle.
  pen.quadraticCurveTo(-width, -length * 0.4, 0, -length);
  pen.quadraticCurveTo(width, -length * 0.4, 0, 0);
  pen.fillStyle = fill;
  pen.fill();
}

function halo(pen: Pen, radius: number, colour: number, strength: number): void {
  const light = pen.createRadialGradient(0, 0, 0, 0, 0, radius);
  light.addColorStop(0, css(colour, strength));
  // It fades to the same colour at no opacity. The gradient keeps its last stop beyond the radius,
  // so the corners of the filled square stay invisible.
  light.addColorStop(1, css(colour, 0));
  pen.fillStyle = light;
  pen.fillRect(-radius, -radius, 2 * radius, 2 * radius);
}

/**
 * Several stamps turn the pen and do not turn it back, so each must be called inside `placed`.
 * Where a stamp has a shadow, it is drawn before that turn, so that it falls the same way for
 * every copy.
 */
const STAMPS: Record<StrewKind, Stamp> = {
  tuft(pen, colour, random) {
    // `lean` sets the foot, the turn and the length at once, so the blades fan outwards. At -0.75
    // the foot lies 3 to the left and the length is 11.75 before chance; at -0.2 the length is
    // 15.6. The outer blades come first, behind the inner ones.
    for (const lean of [-0.75, 0.7, -0.2, 0.25]) {
      placed(pen, lean * 4, 0, 1, lean, () =>
        blade(pen, (17 - Math.abs(lean) * 7) * lerp(0.8, 1.2, random()), 4.6, css(colour, 0.85)),
      );
    }
  },
  flower(pen, colour) {
    oval(pen, 1.8, 2.6, 6.6, 5.6, css(SHADOW, 0.2));
    around(pen, 5, () => oval(pen, 0, -3.8, 2.8, 3, css(colour)));
    oval(pen, 0, 0, 2.1, 2.1, css(0xffc93c));
  },
  clover(pen, colour, random) {
    pen.rotate(random() * TAU);
    around(pen, 3, () => oval(pen, 0, -4.6, 4, 4.2, css(colour, 0.8)));
  },
  pebble(pen, colour, random) {
    // Squaring the draw favours small pebbles: 0.5 gives a radius of about 4.9 and not the
    // midpoint 6.25.
    const radius = lerp(3.5, 9, random() ** 2);
    oval(pen, 1.8, 2.6, radius * 1.08, radius * 0.8, css(SHADOW, 0.22));
    oval(pen, 0, 0, radius, radius * 0.75, css(colour));
    oval(pen, -radius * 0.18, -radius * 0.2, radius * 0.62, radius * 0.4, css(0xffffff, 0.24));
  },
  leaf(pen, colour, random) {
    const turn = random() * TAU;
    // The shadow needs its own turn because the pen is not turned yet. Were it shifted after the
    // turn, it would fall in a different direction for each leaf.
    placed(pen, 1.2, 1.8, 1, turn, () => blade(pen, 19, 10, css(SHADOW, 0.18)));
    pen.rotate(turn);
    blade(pen, 19, 10, css(colour));
    line(pen, 1, css(SHADOW, 0.25), [0, 3, 0, -13]);
  },
  shell(pen, colour, random) {
    oval(pen, 1, 0, 8, 7, css(SHADOW, 0.12));
    pen.rotate(random() * TAU);
    // The ribs share a hinge at 0, 5, where the foot of each oval lies. They go from the outer
    // pair inwards, so the middle one lies on top.
    for (const lean of [-0.7, 0.7, -0.35, 0.35, 0])
      placed(pen, 0, 5, 1, lean, () => oval(pen, 0, -6, 2.1, 6, css(colour)));
  },
  starfish(pen, colour, random) {
    pen.rotate(random() * TAU);
    around(pen, 5, () => blade(pen, 11, 6, css(colour)));
    oval(pen, 0, 0, 3, 3, css(colour));
  },
  spark(pen, colour) {
    halo(pen, 13, colour, 0.26);
    oval(pen, 0, 0, 2.2, 2, css(colour, 0.9));
  },
  glint(pen, colour) {
    around(pen, 4, () => blade(pen, 7, 2.4, css(colour, 0.9)));
  },
  twig(pen, colour, random) {
    pen.rotate(random() * TAU);
    line(pen, 2.4, css(colour, 0.85), [-11, 1, -1, -1, 11, 2]);
    line(pen, 1.8, css(colour, 0.85), [-1, -1, 6, -7]);
  },
  cap(pen, colour) {
    halo(pen, 20, colour, 0.2);
    line(pen, 3, css(0xd8d0f0), [0, 5, 0, 0]);
    oval(pen, 0, -1, 6, 4.2, css(colour));
    oval(pen, -2, -2.2, 1.6, 1.1, css(0xffffff, 0.7));
  },
};

/** What is inlaid in a seal, in one ink. `widen` is for the groove round it. */
type Sign = (pen: Pen, ink: string, widen: number) => void;

/**
 * `laySeal` draws each sign twice, first as a wider groove and then in its own colour. A sign must
 * therefore take its look from `ink` and `widen` alone. It must also stay within the plate's
 * radius of 73, since nothing clips it.
 */
const SEAL_SIGNS: Record<Seal, Sign> = {
  frostSeal(pen, ink, widen) {
    around(pen, 6, () => {
      line(pen, 6 + widen, ink, [0, 0, 0, -62]);
      line(pen, 5 + widen, ink, [-15, -49, 0, -34, 15, -49]);
      line(pen, 4.5 + widen, ink, [-9, -27, 0, -18, 9, -27]);
    });
  },
  firSeal(pen, ink, widen) {
    line(pen, 8 + widen, ink, [0, 56, 0, -52]);
    // Each pair is the reach of a bough and the height of its middle; the ends hang lower by 0.6
    // of the reach. For 40 and 20 the line runs from -40, 44 up to 0, 20 and down to 40, 44.
    for (const [reach, height] of [
      [16, -34],
      [28, -8],
      [40, 20],
    ])
      line(pen, 8 + widen, ink, [-reach, height + 0.6 * reach, 0, height, reach, height + 0.6 * reach]);
  },
  peakSeal(pen, ink, widen) {
    line(pen, 8 + widen, ink, [-54, 34, -12, -44, 30, 34]);
    // The second peak starts on the right slope of the first, which passes x = 12 at a height of
    // about 0.6. Move one and the other must follow, or the lines come apart.
    line(pen, 8 + widen, ink, [12, 0, 26, -20, 54, 34]);
    line(pen, 7 + widen, ink, [-30, -8, -18, 2, -10, -10, 2, 0, 8, -8]);
  },
};

/** A sign inlaid in a plate of slate, with a ring of stones round it. */
function laySeal(pen: Pen, colour: number, sign: Sign): void {
  const { rim, stones, inlay, plate, groove } = FROST_SEAL;
  // Everything is laid over this full disc, so the rim's colour also shows in the gaps between the
  // stones and beside the inlay.
  oval(pen, 0, 0, 100, 100, css(rim));
  const [inner, outer] = stones.radii;
  around(pen, stones.count, (stone) => {
    // Half the angle of a stone. With 14 stones that is 0.224 - 0.04 = 0.184, which leaves 0.08
    // radians between neighbours. The count must stay even for the two tones to alternate all the
    // way round.
    const half = Math.PI / stones.count - stones.gap;
    pen.beginPath();
    pen.arc(0, 0, outer, -half, half);
    // Running the inner arc backwards makes the path one closed piece of ring; the straight sides
    // come from joining the two arcs.
    pen.arc(0, 0, inner, half, -half, true);
    pen.closePath();
    pen.fillStyle = css(stones.tones[stone % 2]);
    pen.fill();
  });
  hoop(pen, inlay.radius, inlay.width, css(inlay.colour));
  pen.save();
  pen.beginPath();
  pen.arc(0, 0, plate.radius, 0, TAU);
  // The clip cuts the sunny disc off at the plate's edge, and it must be lifted before the sign is
  // drawn. `clip` keeps the path, so the next fill can use it again.
  pen.clip();
  pen.fillStyle = css(plate.plain);
  pen.fill();
  // The disc is off centre by about 37, so towards the lower right it ends some 45 from the middle
  // and leaves a plain crescent there.
  oval(pen, plate.bow.x, plate.bow.y, plate.bow.radius, plate.bow.radius, css(plate.lit));
  pen.restore();
  placed(pen, 1.4, 2, 1, 0, () => sign(pen, css(groove), 3));
  sign(pen, css(colour), 0);
}

/** Drawn with a radius of 100. */
const EMBLEMS: Record<Emblem['kind'], Stamp> = {
  ...mapValues(
    SEAL_SIGNS,
    (sign): Stamp =>
      (pen, colour) =>
        laySeal(pen, colour, sign),
  ),
  ...mapValues(
    RUNES,
    (outline): Stamp =>
      (pen, colour) => {
        hoop(pen, 96, 4, css(colour, 0.6));
        pen.fillStyle = css(colour, 0.7);
        // The even-odd rule leaves an outline that lies within another as a hole.
        pen.fill(new Path2D(outline), 'evenodd');
      },
  ),
  sun(pen, colour) {
    // Rays start 38 from the middle. The even ones are 60 long and end at 98, within the radius of
    // 100; the odd ones end at 76.
    around(pen, 16, (ray) =>
      placed(pen, 0, -38, 1, 0, () => blade(pen, ray % 2 ? 38 : 60, ray % 2 ? 11 : 17, css(colour, 0.7))),
    );
    hoop(pen, 30, 7, css(colour, 0.7));
    oval(pen, 0, 0, 18, 18, css(colour, 0.7));
  },
  snowflake(pen, colour) {
    around(pen, 6, () => {
      line(pen, 5, css(colour), [0, -16, 0, -96]);
      line(pen, 4, css(colour), [-20, -66, 0, -46, 20, -66]);
      line(pen, 3.4, css(colour), [-12, -86, 0, -73, 12, -86]);
      // The end point is the start point turned by 60 degrees, so the six copies close into a
      // hexagon round the middle.
      line(pen, 4, css(colour), [0, -18, 15.6, -9]);
    });
  },
  spiral(pen, colour) {
    // The angle grows by a seventh of a radian a step and the radius by 0.6. The last point lies
    // 17 radians round, about 2.7 turns, at a radius of 71, inside the leaves that start at 80.
    const coil = Array.from({ length: 120 }, (_, index) => [
      Math.cos(index / 7) * index * 0.6,
      Math.sin(index / 7) * index * 0.6,
    ]);
    line(pen, 7, css(colour, 0.55), coil.flat());
    around(pen, 14, () => placed(pen, 0, -80, 1, 0, () => blade(pen, 20, 11, css(colour, 0.55))));
  },
  rings(pen, colour) {
    for (const [radius, width] of [
      [96, 5],
      [62, 3],
      [26, 5],
    ])
      hoop(pen, radius, width, css(colour, 0.55));
    around(pen, 4, () => line(pen, 4, css(colour, 0.55), [0, -72, 0, -86]));
  },
  fairyRing(pen, colour, random) {
    halo(pen, 120, colour, 0.17);
    for (let index = 0; index < 46; index++) {
      // The angle is worked out here, not left to `around`, so that the caps stay upright all
      // round the ring.
      const angle = (index / 46) * TAU;
      const reach = lerp(92, 104, random());
      placed(pen, Math.cos(angle) * reach, Math.sin(angle) * reach, lerp(0.4, 0.7, random()), 0, () =>
        STAMPS.cap(pen, colour, random),
      );
    }
  },
  /** Two strands that wind round each other. */
  helix(pen, colour) {
    hoop(pen, 96, 4, css(colour, 0.6));
    const strand = (side: number) =>
      Array.from({ length: 41 }, (_, step) => [
        26 * side * Math.sin((step / 40) * TAU * 1.25),
        3.7 * step - 74,
      ]);
    for (let rung = 0; rung < 9; rung++) {
      const y = 16 * rung - 64;
      // The same wave as the strands, with y turned back into a share of their length of 148. At y
      // = -64 the share is 10 / 148 and the reach about 13, so the rung ends on both strands.
      const reach = 26 * Math.sin(((y + 74) / 148) * TAU * 1.25);
      line(pen, 4, css(colour, 0.5), [-reach, y, reach, y]);
    }
    // The strands come after the rungs to cover their ends.
    for (const side of [-1, 1]) line(pen, 9, css(colour, 0.75), strand(side).flat());
  },
  moon(pen, colour) {
    pen.beginPath();
    pen.arc(0, 0, 62, 0.9, TAU - 0.9);
    // The inner arc runs backwards and has to end where the outer one began: both meet at about
    // 38.5, ±48.6. Its centre, radius and angle depend on each other, so change them together.
    pen.arc(22, 0, 51.3, TAU - 1.243, 1.243, true);
    pen.fillStyle = css(colour, 0.5);
    pen.fill();
    around(pen, 12, () => placed(pen, 0, -90, 1.1, 0, () => STAMPS.glint(pen, colour, () => 0)));
  },
};

/** Stretches of paw prints or of sledge runners along the lanes, each piece of lane marked once. */
function drawTracks(pen: Pen, site: Survey, look: PlateLook, ground: Ground): void {
  const ink = css(look.earth.tones[0], 0.26);
  const marked = new Set<string>();
  const patchOf = (x: number, y: number) => `${Math.round(x / 90)},${Math.round(y / 90)}`;
  site.lanes.forEach((lane, laneIndex) => {
    // The first point is left out, so `index` counts from the second one and `lane[index]` is the
    // point before it.
    lane.slice(1).forEach(({ x, y }, index) => {
      const before = lane[index];
      // Patches are 90 wide: 130, 40 belongs to patch "1,0". A point in a patch that an earlier
      // lane passed through is skipped, so shared stretches are not inked twice.
      if (marked.has(patchOf(x, y)) || ground.court(x, y) < 20 || site.water(x, y) < 50) return;
      const stride = Math.hypot(x - before.x, y - before.y);
      // The turn makes positive x the way forward, which both the runners and the paws rely on.
      placed(pen, x, y, 1, Math.atan2(y - before.y, x - before.x), () => {
        // Runners reach back to 4 short of the last point, so on a straight lane the round ends
        // just touch and the translucent ink does not double. Paws come as nine prints and then 25
        // bare points, on alternate sides, with the pattern shifted by 7 for each further lane.
        if (look.tracks === 'runners')
          for (const side of [-17, 17]) line(pen, 4, ink, [-stride + 4, side, 0, side]);
        else if ((index + laneIndex * 7) % 34 < 9)
          placed(pen, 0, index % 2 ? 9 : -9, 1, 0, () => paw(pen, ink));
      });
    });
    // Only now, as a lane that marked its patches on the way would block its own next points.
    for (const { x, y } of lane) marked.add(patchOf(x, y));
  });
}

function paw(pen: Pen, ink: string): void {
  oval(pen, 0, 0, 4, 4.6, ink);
  // The toes lie ahead along x, the middle one furthest at 7.4 and the outer two at 5.6.
  for (const side of [-1, 0, 1]) oval(pen, 7.4 - Math.abs(side) * 1.8, side * 4.4, 2.2, 1.8, ink);
}
