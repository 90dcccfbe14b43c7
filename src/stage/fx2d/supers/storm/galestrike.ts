// A funnel of wind rises over the creature, with rocks whirling in it until it flings them out.
import { times } from '../../../../game/core/numbers';
import {
  arcPoint,
  bell,
  dice,
  type EmitterDef,
  easeOut,
  FADING,
  fade,
  flatten,
  IMPACT,
  openingBeats,
  type Point,
  type PoseFrame,
  polar,
  pose,
  progress,
  type SuperContext,
  type SuperRecipe,
  shade,
  smokeDef,
  TAU,
  together,
} from '../parts';

const TIERS = 5;
const ROCKS = 6;
const SPIRAL_POINTS = 16;

const GRIT: EmitterDef = {
  frames: 'smoke_c',
  blend: 'normal',
  layer: 'normal',
  life: [0.4, 0.6],
  speed: [80, 160],
  lift: 60,
  gravity: 300,
  spin: [-8, 8],
  size: [6, 11],
  colours: [0x5a5048, 0x4a4038],
  alpha: FADING,
};

export const galestrike: SuperRecipe = {
  label: 'Rock cyclone',
  kit: 'gale',
  duration: 1.55,
  reach: 150,
  anchor: 'caster',
  hollow: 0.34,
  tracks: true,
  make(context) {
    const { kit, reach, stream } = context;
    const opening = openingBeats(
      context,
      { frame: 'storm_streak', size: [22, 34], stretch: 0.002, radius: 0.7 * reach },
      { burst: 'flare', burstRadius: 0.6 * reach, ring: false, ringRadius: 0.9 * reach, shockAlpha: 0.5 },
    );
    // Dividing by TIERS - 1 gives shares 0, 0.25, 0.5, 0.75 and 1, so one tier is at the foot and
    // one at the very top.
    const tiers = times(TIERS, (index) => funnelTier(context, index / (TIERS - 1)));
    const rocks = times(ROCKS, (index) => whirlingRock(context, index));
    // The two spirals are half a turn apart and wind around opposite sides of the funnel.
    const spirals = [windSpiral(context, 0), windSpiral(context, Math.PI)];
    const dust = smokeDef(kit, {
      rate: 16,
      life: [0.6, 0.9],
      speed: [40, 90],
      startRadius: [0.3 * reach, 0.5 * reach],
      lift: 30,
      size: [40, 60],
      colours: [0x9a8e80, 0x6a6058],
      alpha: [0, 0, 0.2, 0.3, 1, 0],
    });
    return together(opening, ...tiers, ...spirals, ...rocks, (time, dt) => {
      // The first test waits for the funnel to stand. It still holds early in the collapse, so the
      // time limit is what stops the dust.
      if (risen(time) > 0.3 && time < IMPACT + 0.8) stream(dust, 0, 6, 0, dt);
    });
  },
};

/**
 * The funnel's master curve: it climbs from IMPACT - 0.05 to IMPACT + 0.3, holds, then sinks
 * between IMPACT + 0.75 and IMPACT + 1.2. Height, width and alpha all come from it, so changing it
 * moves tiers, spirals, rocks and dust together.
 */
function risen(time: number): number {
  return easeOut(progress(time, IMPACT - 0.05, IMPACT + 0.3)) * fade(time, IMPACT + 0.75, IMPACT + 1.2);
}

/** The funnel's width at a share of its height. */
function funnelWidth({ reach }: SuperContext, share: number, time: number): number {
  // With a reach of 150 the fully risen funnel is 50 wide at the foot and 215 at the top. Before
  // it rises it has 0.6 of that, 30 and 129.
  return (50 + 1.1 * reach * share) * (0.6 + 0.4 * risen(time));
}

/** A point on the funnel, `outside` pixels clear of it. */
function onFunnel(context: SuperContext, share: number, angle: number, time: number, outside = 0): Point {
  // Half the width would be the tier's edge. Taking 0.55 puts spirals and rocks just outside it.
  const radius = funnelWidth(context, share, time) * 0.55 + outside;
  const { x, y } = polar(angle, radius, 0.34);
  // The foot is at y 10 and the top at -160 when fully risen. funnelTier repeats this height, so a
  // change here is needed there as well or the rocks and spirals leave the rings.
  return { x, y: 10 - share * 170 * risen(time) + y };
}

function funnelTier(context: SuperContext, share: number): PoseFrame {
  const ring = context.sprite('shock_ring');
  const under = context.sprite('shock_ring', 'normal');
  return (time) => {
    const spin = 9 * time;
    const y = 10 - share * 170 * risen(time) + 3 * Math.sin(0.5 * spin + 4 * share);
    const size = funnelWidth(context, share, time) * (1 + 0.04 * Math.sin(spin + 6 * share));
    pose(ring, 0, y, size, 0.8 * risen(time), 0, 0xf2eee6);
    // The order matters: pose sets the size, flatten squashes it, and shade then works from the
    // finished ring.
    flatten(ring, 0.3);
    shade(under, ring, 0x5a5048, 0.4);
  };
}

function windSpiral(context: SuperContext, phase: number): PoseFrame {
  const spiral = context.ribbon('streak', SPIRAL_POINTS, 12);
  spiral.view.tint = 0xf4f0e8;
  return (time) => {
    for (let index = 0; index < SPIRAL_POINTS; index++) {
      const share = index / (SPIRAL_POINTS - 1);
      // Seven radians from foot to top make the ribbon wrap a little more than once around the
      // funnel, while the time term spins it.
      const { x, y } = onFunnel(context, share, 11.7 * time + phase + 7 * share, time);
      spiral.move(index, x, y);
    }
    spiral.view.alpha = 0.85 * risen(time);
  };
}

function whirlingRock(context: SuperContext, index: number): PoseFrame {
  const { at, emit, reach, sprite } = context;
  const { between, turn } = dice(context);
  // Throw directions are evenly spaced at 60 degrees, whereas the place on the orbit is random, so
  // rocks leave in all directions however they happen to circle.
  const flingAngle = (index / ROCKS) * TAU;
  const level = between(0.15, 0.75);
  const phase = turn();
  const firstTurn = turn();
  const rock = sprite('smoke_c', 'normal');
  const glint = sprite('glow');
  const gritAt = polar(flingAngle, 0.5 * reach);
  // Goes off just after the release at IMPACT + 0.6, halfway to the reach along the rock's way
  // out.
  at(IMPACT + 0.62, () => emit(GRIT, gritAt.x, gritAt.y, 0, 2));
  const landing = polar(flingAngle, 1.45 * reach);
  let orbit: Point = { x: 0, y: 0 };

  return (time) => {
    const flung = progress(time, IMPACT + 0.6, IMPACT + 0.95);
    // The orbit is followed only until the throw begins. After that the last point stays frozen as
    // the start of the flight; updating it further would drag the path around with the funnel.
    if (flung === 0) orbit = onFunnel(context, level, 10.8 * time + phase, time, 10);
    const { x, y } = arcPoint(easeOut(flung), orbit, landing, 0);
    // Adds a hop of up to 20 pixels, highest in mid-flight.
    const lifted = y - 20 * bell(flung);
    // The funnel may have sunk away while a rock is still flying, so a thrown rock shows
    // regardless of it.
    const shows = risen(time) > 0.05 || flung > 0;
    const alpha = shows ? fade(time, IMPACT + 0.9, IMPACT + 1) : 0;
    pose(rock, x, lifted, 32, alpha, firstTurn + 7 * time, 0x5a4c3e);
    pose(glint, x - 3, lifted - 4, 14, 0.3 * alpha, 0, 0xfff4e0);
  };
}
