// Primitives with a body: spikes, lightning, tentacles and a falling boulder.
import { lerp, TAU } from '../../../../../game/core/numbers';
import { own } from '../../../../../game/core/own';
import { colorMix } from '../../../../kit3d/geometry/colors';
import { pointAround } from '../../../../kit3d/geometry/polygons';
import { anyAngle, between, plusMinus, withinDisc } from '../../chance';
import { blowDecal, type ElementKit, type Tone, WHITE } from '../../kits';
import { SHARD_SLOTS } from '../../solids/spike-field';
import { type CastContext, HOT, MID } from '../types';
import { smoke } from './clouds';
import { headings } from './light';

/**
 * 'ring' and 'cage' share the last branch of placeSpike and differ only in the sign of the tilt,
 * while each other mode has a branch of its own.
 */
type SpikeMode = 'ring' | 'cage' | 'cluster' | 'line' | 'fan';
/**
 * The modes are the keys of the table below, so a new row there is at once a legal mode for bolts.
 */
type BoltMode = keyof typeof BOLTS_BY_MODE;

/**
 * The settings that stay the same for every spike of one call. The count has already been through
 * vfx.count and the radius is already multiplied by the reach, so placeSpike must not scale either
 * of them again. Scatter matters only to 'line' and spread only to 'fan'.
 */
interface SpikeLayout {
  mode: SpikeMode;
  count: number;
  radius: number;
  tilt: number;
  scatter: number;
  spread: number;
}

/** What stands beside a spike rises and sinks with it. */
interface SpikeCompany {
  x: number;
  y: number;
  height: number;
  /**
   * Random size of the spike, with vfx.sizeFactor already multiplied in.
   */
  scale: number;
  chunk: boolean;
  /**
   * Seconds until the spike starts, so the company waits exactly as long as the spike does.
   */
  rises: number;
  hold: number;
}

/**
 * One strike of a bolt mode. All volleys of a call share these values except the index. Each
 * strike function reads just the fields it needs: jitter, for example, reaches only the spokes,
 * and spread only the sky strikes.
 */
interface Volley {
  index: number;
  count: number;
  color: Tone;
  width: number;
  length: number;
  jitter: number;
  fork: boolean;
  aims: readonly number[];
  spread: number;
  ringShare: number;
}

/**
 * Size is a factor on the spike's height and is replaced by 1.3 for chunks. Height is the share of
 * the finished sprite size at which the sprite's z lies.
 */
const EARTHY = { spike: 'ear_spikes', chunk: 'ear_rocks', every: 2, size: 1.6, height: 0.42 } as const;
/** Clusters of ice stand beside every few spikes. Their size is a share of the spikes' height. */
const ICE_CLUSTERS = { every: 3, size: 0.22 } as const;
/** The painted clusters that stand among the spikes of these kits. */
const SPIKE_SPRITES = { earth: EARTHY, mud: EARTHY } as const;
/**
 * Each count applies when the caller gives none. The strike functions stand further down, which
 * works because function declarations are hoisted.
 */
const BOLTS_BY_MODE = {
  spokes: { count: 6, strike: spokes },
  sky: { count: 1, strike: skyStrikes },
  ring: { count: 8, strike: chords },
  arcs: { count: 5, strike: arcs },
} as const;
/**
 * Spikes in one row of a fan. It has to stay above 1, because placeSpike divides by FAN_ROW - 1.
 */
const FAN_ROW = 5;
/**
 * The speed times the time gives 2200 * 0.25 = 550 units of fall, a little less than the height of
 * 640 at which the boulder sprite starts.
 */
const BOULDER = { fallsFor: 0.25, speed: 2200 } as const;

export function spikes(
  context: CastContext,
  {
    count = 10,
    mode = 'ring' as SpikeMode,
    ringShare = 0.8,
    base = MID,
    tip = HOT,
    tilt = 0.3,
    height = 90,
    radius = 14,
    hold = 0.8,
    glow = 0.3,
    chunk = false,
    spin = 0,
    delay = 0,
    stagger = 0.025,
    scatter = 26,
    spread = 0.8,
  } = {},
): void {
  const { vfx, kit } = context;
  // Worked out once before the loop, so that angles and shares are divided by the number of spikes
  // really drawn and the figure stays evenly filled.
  const layout = {
    mode,
    count: vfx.count(count),
    radius: ringShare * context.reach,
    tilt,
    scatter,
    spread,
  };
  for (let index = 0; index < layout.count; index++) {
    const place = placeSpike(context, layout, index);
    // One random factor serves radius, height and company alike, which keeps the proportions of a
    // spike and matches its neighbour to it.
    const scale = between(0.8, 1.25) * vfx.sizeFactor;
    // Spikes come up one after another. With the defaults the tenth starts after 9 * 0.025 = 0.225
    // seconds.
    const rises = delay + stagger * index;
    vfx.spikes.add({
      ...place,
      radius: radius * scale,
      height: height * scale,
      delay: rises,
      hold,
      color: kit[base],
      tip: kit[tip],
      glow,
      chunk,
      spin,
    });
    const addCompany = isIcy(kit) ? iceCluster : paintCluster;
    // The company is moved along y by the unscaled base radius, so that it does not sit on the
    // very point of the spike.
    addCompany(context, index, { x: place.x, y: place.y + radius, height, scale, chunk, rises, hold });
  }
}

function isIcy({ id }: ElementKit): boolean {
  return id === 'ice' || id === 'frost';
}

function iceCluster({ vfx, at }: CastContext, index: number, spike: SpikeCompany): void {
  // Spikes 0, 3, 6 and 9 of ten get a cluster.
  if (index % ICE_CLUSTERS.every !== 0) return;
  const { x, y, height, scale, rises, hold } = spike;
  // The spike takes its delay as a field, but the ice has to be held back with `at`. A spike of
  // height 90 and scale 1 gets ice of size 19.8, and the extra 0.3 seconds let it outlast the
  // spike's hold.
  at(rises, () => vfx.ice.add({ x, y, size: ICE_CLUSTERS.size * height * scale, seed: index }, hold + 0.3));
}

/** Beside every few spikes of some kits stands a painted cluster. */
function paintCluster({ vfx, kit, at }: CastContext, index: number, spike: SpikeCompany): void {
  // Kits without a row in the table get no painted company, and this is where they leave.
  const painted = own(SPIKE_SPRITES, kit.id);
  if (!painted || index % painted.every !== 0) return;
  const { x, y, height, scale, chunk, rises, hold } = spike;
  const paint = kit.id === 'mud' ? colorMix(kit.mid, WHITE, 0.35) : WHITE;
  // The scale already contains sizeFactor, so it is divided out again here, as layPath does for
  // its length. A spike of height 90 with a random factor of 1 gives 0.45 * 90 * 1.6 = 64.8, or
  // 52.65 if it is a chunk.
  const size = (0.45 * height * scale * (chunk ? 1.3 : painted.size)) / vfx.sizeFactor;
  at(rises, () =>
    vfx
      .sprite(chunk ? painted.chunk : painted.spike, x, y, painted.height * size)
      .solid()
      .life(hold + 0.3)
      .size(0.7 * size, size)
      .tint(paint)
      .turn(plusMinus(0.12))
      .go(),
  );
}

/**
 * Fires the same strike several times in quick succession. The default width and length are read
 * from the context, so the context has to stay the first parameter. An aims list matters only to
 * the 'spokes' mode.
 */
export function bolts(
  context: CastContext,
  {
    mode = 'spokes' as BoltMode,
    color = MID,
    width = 7 * context.vfx.sizeFactor,
    length = context.reach,
    volleys = 2,
    gap = 0.09,
    aims = [] as readonly number[],
    count = 0,
    jitter = 24,
    fork = true,
    spread = 0.6,
    ringShare = 1,
  } = {},
): void {
  const { strike, count: usualCount } = BOLTS_BY_MODE[mode];
  // A count of 0 means "use the mode's own", so zero bolts cannot be asked for this way.
  const volley = {
    count: count || usualCount,
    color: context.kit[color],
    width,
    length,
    jitter,
    fork,
    aims,
    spread,
    ringShare,
  };
  // The first volley strikes at once, outside the loop, so even `volleys: 0` gives one. With the
  // defaults the second follows after 0.09 seconds.
  strike(context, { ...volley, index: 0 });
  for (let index = 1; index < volleys; index++)
    context.at(index * gap, () => strike(context, { ...volley, index }));
}

/** Strands that rise from a ring and lean over its centre. */
export function tentacles(
  context: CastContext,
  {
    count = 6,
    ringShare = 0.7,
    color = MID,
    twist = 0,
    reachShare = 0.25,
    height = 140,
    width = 11 * context.vfx.sizeFactor,
    life = 1.3,
    delay = 0,
    curl = 0.9,
    grow = 0.28,
    taper = 0.8,
    tipGlow = false,
  } = {},
): void {
  const { vfx, reach, kit, at } = context;
  for (const [index, angle] of headings(context, count, [], 0.3).entries()) {
    // The random factor breaks up the circle: with a ringShare of 0.7 the roots lie between 0.56
    // and 0.77 of the reach.
    const root = pointAround(context, angle, ringShare * reach * between(0.8, 1.1));
    const rises = delay + 0.04 * index;
    // Adding half a turn to the outward angle points the strand back at the centre, and `twist`
    // then turns it aside from there.
    vfx.strandsSolid.sway({
      ...root,
      angle: angle + Math.PI + twist,
      length: reachShare * reach,
      height,
      width,
      life,
      delay: rises,
      curl,
      grow,
      color: kit[color],
      taper,
    });
    // The glow waits 0.3 seconds from the strand's own start, just past the default `grow` of
    // 0.28. The wait is fixed, so a caller who makes `grow` longer gets the flare before that time
    // is over.
    if (tipGlow)
      at(rises + 0.3, () =>
        vfx
          .sprite('flare_01', root.x, root.y, height)
          .life(0.5)
          .size(40, 10)
          .tint(kit.accent)
          .alpha(0.8)
          .go(),
      );
  }
}

/**
 * Strands start evenly spaced on a small circle at a quarter of the reach. Unlike the tentacles
 * they head outwards, 0.4 radians off the radius, and their strong curl winds them round. Three
 * strands stand a third of a turn apart and start at 0, 0.08 and 0.16 seconds.
 */
export function coil(context: CastContext, { count = 3, color = MID, height = 80, width = 13 } = {}): void {
  for (let index = 0; index < count; index++) {
    const angle = (index / count) * TAU;
    context.vfx.strandsSolid.sway({
      ...pointAround(context, angle, 0.25 * context.reach),
      angle: angle + 0.4,
      length: context.reach,
      height,
      width,
      life: 1.5,
      delay: 0.08 * index,
      curl: 3.2,
      grow: 0.4,
      color: context.kit[color],
      taper: 0.5,
    });
  }
}

/** A boulder that lands a quarter of a second later. */
export function drop(context: CastContext, { radius = 40, height = 56, top = MID } = {}): void {
  const { vfx, x, y, kit, at } = context;
  const { fallsFor, speed } = BOULDER;
  // The lying boulder is added right away but delayed by the time of the fall. The sprite below
  // lives for exactly that time, so one takes over from the other at the landing. All the timings
  // here must keep using `fallsFor`.
  vfx.spikes.add({
    x,
    y,
    radius,
    height,
    yaw: anyAngle(),
    delay: fallsFor,
    color: kit.dark,
    tip: kit[top],
    glow: 0.1,
    chunk: true,
  });
  vfx
    .sprite('dirt_03', x, y, 640)
    .solid()
    .life(fallsFor)
    .size(70)
    .tint(kit.dark, kit[top])
    .alpha(1, 1)
    .rise(-speed)
    .tumble()
    .spin(5)
    .go();
  // The streak falls at the boulder's speed from 120 units higher, so it stays above it all the
  // way down.
  vfx
    .sprite('trace_04', x, y, 760)
    .life(fallsFor)
    .size(110, 40)
    .tint(kit.hot, kit.mid)
    .alpha(0.9, 0.5)
    .rise(-speed)
    .stretch(4)
    .go();
  at(fallsFor, () => land(context, radius));
}

/**
 * Runs once the fall is over. The dust wave grows with the reach of the cast, while the bright
 * ring and the ground mark follow the boulder's own radius: at 40 the mark gets a radius of 52.
 */
function land(context: CastContext, radius: number): void {
  const { vfx, x, y, reach, kit } = context;
  vfx
    .sprite('circle_03', x, y, 2)
    .flat()
    .life(0.4)
    .size(20, 2.6 * reach)
    .tint(kit.mid)
    .alpha(0.8)
    .go();
  smoke(context, { count: 8, ring: true, size: 90, alpha: 0.5 });
  vfx.ring(x, y, 8, 2.4 * radius, 0.45, kit.hot, 0.9);
  vfx.supers.pop(x, y, kit.hot, 1.4);
  vfx.decal(blowDecal(kit), x, y, 1.3 * radius, 8);
  throwRocks(context);
  throwGrit(context);
}

/**
 * Six bursts, one for each sixth of the circle. The random turn of up to 0.5 radians is smaller
 * than a sixth (about 1.05), so neighbouring bursts cannot swap places or leave a side empty.
 */
function throwRocks({ vfx, x, y, kit }: CastContext): void {
  for (let burst = 0; burst < 6; burst++) {
    const angle = (burst / 6) * TAU + between(0, 0.5);
    const speed = between(140, 300);
    // The sideways speed is split into x and y once per burst, so one shard call carries a single
    // heading.
    const flight = { vx: Math.cos(angle) * speed, vy: Math.sin(angle) * speed, vz: between(300, 560) };
    vfx.spikes.shard('rock', Math.round(SHARD_SLOTS.rock * vfx.countFactor), {
      x,
      y,
      z: 20,
      ...flight,
      size: between(9, 17),
      color: kit.dark,
      tip: kit.mid,
      glow: 0.45,
    });
  }
}

function throwGrit({ vfx, x, y, kit }: CastContext): void {
  for (let left = vfx.count(10); left > 0; left--)
    vfx
      .sprite('dirt_01', x, y, 14)
      .solid()
      .life(between(0.5, 0.9))
      .size(between(14, 26), 8)
      .tint(kit.mid, kit.dark)
      .outward(between(180, 420))
      .rise(between(220, 520), 900)
      .drag(0.7)
      .tumble(12)
      .go();
  for (let left = vfx.count(8); left > 0; left--)
    vfx
      .sprite('spark_05', x, y, 20)
      .life(between(0.5, 1))
      .size(12, 3)
      .tint(kit.hot, kit.mid)
      .outward(between(120, 300))
      .rise(between(160, 380), 500)
      .drag(0.8)
      .tumble()
      .go();
}

/**
 * Gives the foot, heading and tilt of one spike. Except in the 'line' mode, places are measured
 * from the context's own point.
 */
function placeSpike(
  context: CastContext,
  { mode, count, radius, tilt, scatter, spread }: SpikeLayout,
  index: number,
) {
  // A cluster draws place and heading separately and sets its own tilt, so the caller's `tilt` has
  // no effect here.
  if (mode === 'cluster')
    return {
      ...pointAround(context, anyAngle(), withinDisc(radius)),
      yaw: anyAngle(),
      tilt: between(-0.15, 0.35),
    };
  if (mode === 'line') {
    // Counting from 1 leaves the starting point free and puts the last spike level with the
    // centre: four spikes stand at 0.25, 0.5, 0.75 and 1 of the way.
    const share = (index + 1) / count;
    // Odd spikes go a quarter turn to one side of the aim and even ones to the other, which leaves
    // the row leaning away from its path on both sides.
    const yaw = context.aim + (index % 2 === 1 ? Math.PI : -Math.PI) / 2;
    return {
      ...pointAround(
        { x: lerp(context.fromX, context.centreX, share), y: lerp(context.fromY, context.centreY, share) },
        yaw,
        between(0, scatter),
      ),
      yaw,
      tilt,
    };
  }
  if (mode === 'fan') {
    // The place in the row runs from -0.5 to 0.5, so a spread of 0.8 gives -0.4, -0.2, 0, 0.2 and
    // 0.4 radians about the aim. Each full row moves further out: with a reach of 130 the rows
    // stand at 69, 108 and 147.
    const yaw = context.aim + ((index % FAN_ROW) / (FAN_ROW - 1) - 0.5) * spread;
    return {
      ...pointAround(context, yaw, (Math.floor(index / FAN_ROW) + 1) * 0.3 * context.reach + 30),
      yaw,
      tilt,
    };
  }
  const yaw = (index / count) * TAU + between(0, 0.15);
  // The cage always takes the negative tilt, whichever sign the caller gave, so its spikes lean
  // the opposite way to a ring with a positive tilt.
  return { ...pointAround(context, yaw, radius), yaw, tilt: mode === 'cage' ? -Math.abs(tilt) : tilt };
}

function spokes(context: CastContext, { count, aims, length, width, jitter, color, fork }: Volley): void {
  const { boltsAdd } = context.vfx;
  for (const angle of headings(context, count, aims, 0.4)) {
    const spokeLength = length * between(0.8, 1.05);
    const end = pointAround(context, angle, spokeLength);
    boltsAdd.span(context.x, context.y, 30, end.x, end.y, 18).bolt(width, jitter, color, 0.16);
    if (!fork) continue;
    // The fork starts on the line of the spoke, 40 to 65 percent of the way along. For a spoke of
    // 100 the twig is 35 long and turns off by at most 0.7 radians.
    const joint = pointAround(context, angle, spokeLength * between(0.4, 0.65));
    const twig = pointAround(joint, angle + plusMinus(0.7), 0.35 * spokeLength);
    boltsAdd.span(joint.x, joint.y, 26, twig.x, twig.y, 12).bolt(0.6 * width, 16, color, 0.14);
  }
}

/**
 * The first strike hits the middle and is stronger, and the others fall anywhere in a square of
 * `spread * reach` to each side.
 */
function skyStrikes(context: CastContext, { index, count, spread, width, color }: Volley): void {
  const { vfx, reach, kit, at } = context;
  for (let strike = 0; strike < vfx.count(count); strike++) {
    const first = strike === 0;
    const x = context.x + (first ? 0 : plusMinus(spread * reach));
    const y = context.y + (first ? 0 : plusMinus(spread * reach));
    // The place is drawn before the wait, so bolt, flash and ring meet at one point. The volley's
    // index adds 0.06 seconds on top of the gap that bolts has already waited: with the default
    // gap the second volley starts at 0.15 seconds.
    at(0.07 * strike + 0.06 * index, () => {
      vfx.boltsAdd.span(x + 40, y, 600, x, y, 0).bolt(width * (first ? 1.4 : 0.7), 38, color, 0.2);
      vfx.supers.pop(x, y, color, first ? 1.2 : 0.7);
      vfx.sprite('flare_01', x, y, 20).life(0.25).size(110, 40).tint(kit.hot, color).go();
      vfx.ring(x, y, 6, 0.45 * reach, 0.3, color, 0.9);
    });
  }
}

function chords(context: CastContext, { count, ringShare, width, color }: Volley): void {
  const drawn = context.vfx.count(count);
  for (let chord = 0; chord < drawn; chord++) {
    const from = pointAround(context, (chord / drawn) * TAU, ringShare * context.reach);
    // Each chord covers 0.8 of its share of the circle and leaves a gap before the next. With
    // eight drawn, a chord spans 36 of its 45 degrees.
    const to = pointAround(context, ((chord + 0.8) / drawn) * TAU, ringShare * context.reach);
    context.vfx.boltsAdd.span(from.x, from.y, 28, to.x, to.y, 28).bolt(width, 16, color, 0.16);
  }
}

/**
 * Both ends are drawn at random and independently, so arcs vary freely in length and may cross.
 */
function arcs(context: CastContext, { count, width, color }: Volley): void {
  for (let left = context.vfx.count(count); left > 0; left--) {
    const from = pointAround(context, anyAngle(), withinDisc(context.reach));
    const to = pointAround(context, anyAngle(), withinDisc(context.reach));
    context.vfx.boltsAdd.span(from.x, from.y, 14, to.x, to.y, 14).bolt(0.7 * width, 14, color, 0.15);
  }
}
