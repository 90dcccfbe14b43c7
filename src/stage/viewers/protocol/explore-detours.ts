// Leads streams past what stands in their way.
import { clamp01, lerp } from '../../../game/core/numbers';
import { distance, type Round, type Spot } from '../../../game/meta/world/field';
import { type Line, STEP, type Stream } from './explore-streams';

/** The way past one place may lead to another, so all are looked at again. */
const ROUNDS = 20;
/** How far up and down the stream a bow begins: in shares of what it swerves by, and at least so many world units. */
const BOW = { shares: 2.6, least: 130 };
/** How far a spot moves towards the middle between its neighbours in each round. */
const TENSION = 0.5;
const LARGEST_THICKET = 200;

/**
 * The streams bow around the places, as far as there is room. What is near goes along, so that streams that meet still do.
 */
export function ledPast(streams: readonly Stream[], places: readonly Round[]): Stream[] {
  const led = streams.map(({ line, width }) => ({ width, line: line.map(({ x, y }) => ({ x, y })) }));
  const thickets = grownTogether(places, Math.min(...streams.map(({ width }) => width)));
  for (let round = 0; round < ROUNDS; round++) {
    for (const thicket of thickets) {
      const { spot, width } = nearestOf(led, thicket);
      const away = distance(spot, thicket) || 1;
      const missing = thicket.r + width / 2 - away;
      if (missing > 0)
        bow(led, spot, {
          x: (missing * (spot.x - thicket.x)) / away,
          y: (missing * (spot.y - thicket.y)) / away,
        });
    }
    for (const stream of led) stream.line = redrawn(stream.line);
  }
  return led;
}

function bow(streams: readonly { line: Spot[] }[], { x, y }: Spot, by: Spot): void {
  const reach = Math.max(BOW.least, BOW.shares * Math.hypot(by.x, by.y));
  for (const spot of streams.flatMap(({ line }) => line)) {
    const share = clamp01(1 - (distance(spot, { x, y }) / reach) ** 2) ** 2;
    spot.x += share * by.x;
    spot.y += share * by.y;
  }
}

/** The same line without corners, and again in steps of about the same length: bows have drawn it out. */
function redrawn(line: Line): Spot[] {
  const spots = [line[0]];
  for (let index = 1; index < line.length; index++) {
    const [before, here, after] = [line[index - 1], line[index], line[Math.min(index + 1, line.length - 1)]];
    const goal = between(here, between(before, after, 0.5), TENSION);
    const last = spots[spots.length - 1];
    const away = distance(last, goal);
    if (away < STEP / 2 && index < line.length - 1) continue;
    const steps = Math.max(1, Math.round(away / STEP));
    for (let step = 1; step <= steps; step++) spots.push(between(last, goal, step / steps));
  }
  return spots;
}

/** Places become one where no stream of this width fits between them, unless that would be too large. */
function grownTogether(places: readonly Round[], width: number): Round[] {
  const thickets: Round[] = [];
  for (const place of places) {
    let grown = place;
    const isPart = (other: Round) =>
      distance(grown, other) - grown.r - other.r <= width && around(grown, other).r <= LARGEST_THICKET;
    for (let part = thickets.findIndex(isPart); part >= 0; part = thickets.findIndex(isPart))
      grown = around(grown, thickets.splice(part, 1)[0]);
    thickets.push(grown);
  }
  return thickets;
}

/** The smallest circle that holds both. */
function around(one: Round, other: Round): Round {
  const away = distance(one, other);
  if (away + other.r <= one.r) return one;
  if (away + one.r <= other.r) return other;
  const r = (away + one.r + other.r) / 2;
  return { ...between(one, other, (r - one.r) / away), r };
}

function nearestOf(streams: readonly Stream[], place: Spot): { spot: Spot; width: number } {
  let nearest = { spot: streams[0].line[0], width: 0, gap: Number.POSITIVE_INFINITY };
  for (const { line, width } of streams) {
    for (const spot of line) {
      const gap = distance(spot, place) - width / 2;
      if (gap < nearest.gap) nearest = { spot, width, gap };
    }
  }
  return nearest;
}

function between(from: Spot, to: Spot, share: number): Spot {
  return { x: lerp(from.x, to.x, share), y: lerp(from.y, to.y, share) };
}
