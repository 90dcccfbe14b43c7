// The guide of each attack mechanic. The fallbacks are those the simulation uses for a missing tuning value.
import { TAU } from '../../../../game/core/numbers';
import { CHARGE_SPEED, type StarParams } from '../../../../game/sim';
import { bothSides, CENTRE, type GuideSketch, slowingTravel, times, travel } from './guide-sketch';
import { SHAPE_GUIDES } from './shape-guides';

/**
 * The result is ignored, so that a rule may be a single expression ending in whatever the sketch
 * returns.
 */
type MechanicRule = (sketch: GuideSketch, tuning: StarParams) => unknown;

/** Star attacks fly a little past their range. */
const OVERSHOOT = 60;
/**
 * Just under 83.2, as the last step of a life adds no distance.
 */
const SPLINTER_REACH = travel(0.32, 260);
const LEAD_IN = { alpha: 0.4 } as const;
const HALF_SEEN = { alpha: 0.5 } as const;
const SWELL = { alpha: 0.35 } as const;

/**
 * Fallbacks in the parameter lists replace only undefined, so a tuned 0 is kept. Where a rule uses
 * both `reach` and a speed factor, the speed cancels out except for step rounding and the extra
 * life.
 */
export const MECHANIC_GUIDES: Readonly<Record<string, MechanicRule>> = {
  combo(g) {
    g.ray(g.reach(1, 0, 1.15), 4);
    g.arc(g.reach(1, 0, 1.15), 0.32, 3);
  },
  charge,
  lavacharge(g) {
    // The charge is drawn while this argument is evaluated, and the faint line carries on from its
    // end to 340, the centre of the last pool.
    g.ray(340, 1.5, 0, { ...HALF_SEEN, from: charge(g) });
    for (const pool of times(4)) g.disc(g.at(70 + 90 * pool), 48, 0.1 + 0.03 * pool, 0.8);
  },
  surge: (g) => g.disc(g.ray(g.reach(1, 0.03, 1.7), 3), 6, 1),
  chain(g) {
    const reach = g.reach(1, 0.04, 1.6);
    const tip = g.ray(reach, 2.5);
    for (const aside of [-12, 12]) g.line(tip, g.local(reach - 10, aside), 2, { solid: true });
  },
  boomerang,
  sawboomerang: boomerang,
  foxmine(g) {
    boomerang(g, {});
    g.disc(g.at(g.muzzle + g.range), 62, 0.13);
  },
  tidepair(g, { hover, waveSpd = 0.5 }) {
    boomerang(g, { hover });
    // Half speed barely changes the reach, because the life is the distance divided by that same
    // speed.
    if (!hover) g.ray(g.flight(g.range + OVERSHOOT, g.speed * waveSpd), 6, 0, SWELL);
  },
  shotgun(g) {
    const speed = 1.35 * g.speed;
    for (const side of bothSides(2))
      g.ray(
        g.muzzle + travel(g.range / speed, speed * (1 - 0.04 * Math.abs(side))),
        side === 0 ? 3 : 2,
        0.13 * side,
      );
  },
  barrage(g) {
    const { barrageMin = 50, barrageGap = 80, barrageR = 48 } = g.context.attack;
    // This is the first shell's landing point; the other two follow at fixed gaps. With a range of
    // 360 the end marks stand at 50 and 520, the nearest first and the farthest last shell.
    const first = g.landing(g.range, barrageMin);
    g.ray(first + 2 * barrageGap, 1.5, 0, HALF_SEEN);
    for (const shell of times(3)) g.disc(g.at(first + shell * barrageGap), barrageR, 0.16 + 0.04 * shell);
    for (const limit of [barrageMin, g.range + 2 * barrageGap])
      g.line(g.local(limit, -12), g.local(limit, 12), 2, { ...HALF_SEEN, solid: true });
  },
  talonbounce(g) {
    const speed = 1.5 * g.speed;
    // The path is at most 2.2 times the range long. Two rebounds are allowed, and a third contact
    // with an edge ends the trace.
    g.disc(g.bounceTrace(0, 2.5, { speed, life: (2.2 * g.range) / speed, bounces: 2, margin: 8 }), 8, 0);
  },
  sparkbounce(g, { lifeMul = 2.6, bounces = 3 }) {
    const speed = 1.3 * g.speed;
    // For a range of 360 this allows a path of about 1092, rebounds included.
    const life = ((g.range + OVERSHOOT) / speed) * lifeMul;
    g.disc(g.bounceTrace(0, 2.5, { speed, life, bounces, margin: 10 }), 8, 0);
  },
  ricochetclaw(g, { lifeMul = 2.2, bounces = 2 }) {
    const speed = 2.1 * g.speed;
    const life = ((g.range + OVERSHOOT) / speed) * lifeMul;
    for (const side of bothSides(1))
      g.bounceTrace(0.28 * side, side === 0 ? 2.5 : 2, { speed, life, bounces, margin: 4 });
  },
  featherfield(g, { n = 5, spread = 0.7, life = 2.4, bounces = 2, decel = 0.9 }) {
    // Five feathers over 0.7 leave at -0.35, -0.175, 0, 0.175 and 0.35. Odd ones slow down more,
    // 1.035 against 0.765 for a `decel` of 0.9, so neighbours end at different distances.
    for (const [feather, turn] of spreadOver(n, spread).entries()) {
      const flight = {
        speed: 1.1 * g.speed,
        life,
        bounces,
        margin: 6,
        slowing: decel * (0.85 + 0.3 * (feather % 2)),
      };
      g.disc(g.bounceTrace(turn, turn === 0 ? 2.5 : 1.8, flight), 6, 0.6);
    }
  },
  venomlink: SHAPE_GUIDES.spit,
  howlecho(g, { n = 2 }) {
    const reach = g.flight(g.range + OVERSHOOT, 1.18 * g.speed);
    g.fan(n, 0.22, reach, 3, 1.8);
    // The echoes fill the gaps between the main rays: for n = 2 they lie at -0.33, -0.11, 0.11 and
    // 0.33.
    for (const echo of times(2 * n)) g.ray(reach, 1.5, 0.22 * (echo - n + 0.5), { alpha: 0.45 });
    g.disc(g.at(reach), 70, 0.08, 0.6);
  },
  bubbletrio(g, { step = 0.3 }) {
    // The extra life makes speed count here: at a speed of 540 the middle bubble gains about 27
    // and the side ones about 24.
    g.disc(g.ray(g.reach(1, 0.1, 0.5), 2.5), 55, 0.13, 0.6);
    for (const side of [-1, 1]) g.disc(g.ray(g.reach(1, 0.1, 0.45), 2, side * step), 10, 0.13);
  },
  pressure(g, { step = 0.07 }) {
    for (const side of bothSides(2))
      g.ray(g.reach(1, 0.06, 1.1 - 0.06 * Math.abs(side)), side === 0 ? 4 : 2.5, side * step);
  },
  gustfan(g, { ang = 0.4, crossAt = 0.55 }) {
    const speed = 0.9 * g.speed;
    const life = (g.range + OVERSHOOT) / speed;
    g.ray(g.flight(g.range + OVERSHOOT, 1.25 * g.speed), 4);
    // Each side gust swings from its angle to the opposite one, so its path is back on the aim
    // line when the turn ends, at `crossAt` of its life.
    for (const turn of [-ang, ang]) g.turningTrace(turn, 2, speed, life, -2 * turn, crossAt * life);
  },
  rearlance(g, { rearReach = 0.7 }) {
    g.ray(g.flight(g.range + OVERSHOOT, 1.35 * g.speed), 3);
    g.ray(g.reach(rearReach, 0, 1.1), 2, Math.PI, { alpha: 0.67 });
  },
  gallop(g, { spds = [3.5, 3, 2.5] }) {
    // `spds` needs three entries, from the -1 side to the +1 side. They differ in length through
    // the 0.03 seconds of extra life.
    for (const side of bothSides(1)) g.ray(g.reach(1, 0.03, spds[side + 1]), side === 0 ? 3 : 2, 0.05 * side);
  },
  markshot: (g, { spd = 1.1, r = 6 }) => g.disc(g.ray(g.reach(1, 0.05, spd), 3), r + 6, 0.27),
  tetherlash(g, { spd = 1.1, len = 140 }) {
    g.arrowhead(g.ray(g.reach(1, 0.05, spd), 3), 15);
    g.disc(CENTRE, len, 0, 0.27);
  },
  riptide(g, { waveSpd = 0.6 }) {
    g.ray(g.reach(1, 0.03, 1.7), 2.5);
    g.disc(g.ray(g.reach(0.85, 0.08, waveSpd), 6, 0, SWELL), 65, 0.1, 0.6);
  },
  puddle(g) {
    const { puddleSpd = 0.65, puddleR = 34 } = g.context.attack;
    g.disc(g.ray(g.reach(1, 0.1, puddleSpd), 2.5), puddleR, 0.16);
  },
  split(g) {
    const { splitN = 3, splitLob, splitSpread = 0.55 } = g.context.attack;
    // A lob follows the stick or the foe, while a plain split shot ends at its fixed reach.
    const end = splitLob
      ? g.ray(g.lobLanding((0.52 * g.speed * 640) / 560), 2.5)
      : g.ray(g.reach(1, 0.1, 0.42), 4);
    g.disc(end, splitLob ? 52 : 14, splitLob ? 0.2 : 0);
    g.splinters(
      end,
      splitLob ? spreadOver(splitN, splitSpread * (splitN - 1)) : allRound(splitN),
      SPLINTER_REACH,
      2,
    );
  },
  starcluster(g, { spread = 0.22, r = 54 }) {
    // Worked out once for all three, so the clusters keep the same distance as the stick moves.
    const distance = g.lobLanding(0.5775 * g.speed);
    g.disc(g.ray(distance, 2.5), r, 0.13);
    for (const turn of [-spread, spread]) g.disc(g.ray(distance, 1.5, turn, { alpha: 0.53 }), r, 0.13);
  },
  ashburst(g, { delay = 0.55, n = 6, childSpd = 0.9, childDecel = 2.2, childLife = 1.8 }) {
    const end = g.ray(g.lobLanding(0.62 * g.speed * delay), 2);
    // The wide circle shows how far the children drift before they die; the splinters only hint at
    // their directions, over 0.4 of that way.
    const spread = slowingTravel(g.speed * childSpd, childDecel, childLife);
    g.disc(end, 20, 0.2);
    g.disc(end, spread, 0.05, 0.27);
    g.splinters(end, allRound(n), 0.4 * spread, 2, 20);
  },
  sporemine(g, { spd = 0.7, decel = 1.8, life = 4, childLife = 1.4 }) {
    const end = g.ray(g.muzzle + slowingTravel(g.speed * spd, decel, life), 2);
    g.disc(end, 10, 0.4);
    g.disc(end, slowingTravel(0.35 * g.speed, 1.2, childLife), 0.06, 0.4);
  },
  gravwell(g, { spd = 0.55, decel = 1.2, life = 2.6 }) {
    const end = g.ray(g.muzzle + slowingTravel(g.speed * spd, decel, life), 2.5);
    g.disc(end, 10, 0.4);
    g.disc(end, 110, 0.08, 0.6);
  },
  crystalmine(g) {
    // Counted from the fighter's centre, not from the muzzle as the flights are.
    const end = g.ray(g.range, 2.5);
    g.disc(end, 12, 0.3);
    g.splinters(end, allRound(5), SPLINTER_REACH, 1.8);
  },
  icewall(g, { dist = 150, gap = 62, r = 26 }) {
    // Under manual aim the stick moves the wall between 60 and 150; auto aim clamps the foe's
    // distance to the same limits.
    const distance = g.landing(dist);
    g.ray(distance, 1.5, 0, LEAD_IN);
    for (const side of bothSides(1)) g.disc(g.local(distance, side * gap), r, 0.16);
  },
  thornmine(g, { dist = 150, gap = 70, r = 18 }) {
    const distance = g.landing(dist);
    const mines = [g.local(distance, -gap), g.local(distance, gap)];
    g.ray(distance, 1.5, 0, LEAD_IN);
    g.path(mines, 2.5, { solid: true });
    for (const mine of mines) g.disc(mine, r, 0.3);
  },
  rootline(g, { n = 3, d0 = 70, gap = 85, r = 24 }) {
    g.ray(d0 + gap * (n - 1), 2, 0, { alpha: 0.6 });
    for (const root of times(n)) g.disc(g.at(d0 + gap * root), r, 0.12 + 0.05 * root);
  },
  thornwall(g) {
    const distance = g.landing(150);
    // The row of thorns stretches with the landing point: at 150 it runs from 45 to 210, at 60
    // from 18 to 84. The wall across keeps its width.
    const scale = distance / 150;
    g.ray(210 * scale, 1.5, 0, HALF_SEEN);
    for (const thorn of times(4)) g.disc(g.at((45 + 55 * thorn) * scale), 32, 0.1, 0.8);
    for (const side of bothSides(2)) g.disc(g.local(distance, 46 * side), 30, 0.16);
  },
  clawlunge(g, { lunge = 90, fan = 0.36 }) {
    const reach = g.reach(0.5, 0, 0.82);
    leap(g, lunge);
    g.fan(1, fan, reach, 3, 2);
    // The half angle equals the fan's step, so the arc joins the tips of the outer claws.
    g.arc(reach, fan, 2.5);
  },
  pounce(g, { lunge = 140, clawR = 20, poolR = 30 }) {
    leap(g, lunge);
    g.disc(g.ray(g.muzzle + travel(0.32, 0.9 * g.speed), 3), clawR, 0.2);
    g.disc(CENTRE, poolR, 0.16, 0.6);
  },
  swoop(g, { off = 0.2, curveT = 0.4, n = 3, arc = 0.9 }) {
    // At a speed of 540 the curves meet at 248.4. The fan beyond covers what is left of the range,
    // 111.6 of 360, but at least 20 so that it stays visible.
    const distance = 1.15 * g.speed * curveT;
    const meeting = g.at(distance);
    for (const turn of [-off, off]) g.curve(turn, meeting, -turn, 2.5);
    for (const turn of spreadOver(n, arc))
      g.line(meeting, g.at(Math.max(20, g.range - distance), turn, meeting), turn === 0 ? 2.5 : 1.8);
  },
  veilcurtain(g, { spread = 0.3, bloomR = 34 }) {
    const meeting = g.ray(0.72 * g.range, 2);
    for (const turn of [-spread, spread]) g.curve(turn, meeting, -turn, 2);
    g.disc(meeting, bloomR, 0.2);
  },
  crosslance(g, { ang = 0.3, crossAt = 0.5, nodeR = 30 }) {
    const meeting = g.at(crossAt * g.range);
    g.ray(g.reach(1, 0.05, 1.6), 3, 0, { from: crossAt * g.range });
    // Both curves arrive along the aim, so that they run into the ray that starts at their meeting
    // point.
    for (const turn of [-ang, ang]) g.curve(turn, meeting, 0, 2.5);
    g.disc(meeting, nodeR, 0.13);
  },
  orbitburst(g, { radius = 2.2, n = 3, childLife = 0.5, childSpd = 0.8 }) {
    const orbit = g.context.hero.r * radius;
    // Only the directions near the aim get rays, and they begin on the orbit rather than at the
    // fighter.
    g.fan(1, 0.45, orbit + travel(childLife, g.speed * childSpd), 3, 2, { from: orbit });
    g.disc(CENTRE, orbit, 0, 0.6);
    for (const turn of allRound(n)) g.disc(g.at(orbit, turn), 5, 1);
  },
  quillring(g, { radius = 2, launchSpd = 1.3, n = 5, stagger = 0.07 }) {
    const orbit = g.context.hero.r * radius;
    const speed = g.speed * launchSpd;
    // Each later quill lives `stagger` longer. At a speed of 540 that is about 49 more, so the
    // bright ray ends with the first quill and the faint one with the last.
    const reachOf = (quill: number) => orbit + travel(g.range / speed + 0.1 + stagger * quill, speed);
    g.ray(reachOf(1), 3, 0, { from: orbit });
    g.ray(reachOf(n), 1.5, 0, { ...LEAD_IN, from: reachOf(1) });
    g.disc(CENTRE, orbit, 0, 0.6);
  },
  halo(g) {
    const orbit = 2.6 * g.context.hero.r;
    g.ray(g.reach(1, 0.05, 0.9), 3);
    g.disc(CENTRE, orbit, 0, 0.6);
    g.disc(CENTRE, orbit + 46, 0.05, 0.27);
  },
};

/** Answers with how far it goes. */
function charge(g: GuideSketch): number {
  // Unlike a parameter default, this also replaces a duration of 0.
  const distance = (g.context.attack.chargeDur || 0.21) * CHARGE_SPEED + 1.6 * g.context.hero.r;
  g.arrowhead(g.ray(distance, 6), 20);
  return distance;
}

function boomerang(g: GuideSketch, { hover }: StarParams): void {
  const distance = g.muzzle + g.range;
  const turningPoint = g.ray(distance, 3);
  // A half circle whose centre lies 14 aside, so that it starts at the ray's tip and hooks round
  // to 28 aside, hinting at the way back.
  g.arc(14, Math.PI / 2, 2.5, g.local(distance, 14));
  if (hover) g.disc(turningPoint, 20, 0.2);
}

function leap(g: GuideSketch, distance: number): void {
  g.arrowhead(g.ray(distance, 6, 0, { alpha: 0.45, solid: true }), 12);
}

/** Directions evenly over an angle, centred on the aim. */
function spreadOver(count: number, angle: number): number[] {
  // A single direction goes straight ahead; the formula would divide 0 by 0. Three over 0.9 give
  // -0.45, 0 and 0.45.
  return times(count).map((index) => (count === 1 ? 0 : (index / (count - 1) - 0.5) * angle));
}

function allRound(count: number): number[] {
  // Starts on the aim and stops one step short of a full turn, so no direction comes twice: three
  // give 0, 2.094 and 4.189.
  return times(count).map((index) => (TAU * index) / count);
}
