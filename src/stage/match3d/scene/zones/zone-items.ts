// Reads what the zone layer draws in one frame out of a match state, live or in snapshot form.

import type { SpeciesId } from '../../../../game/rules/creatures';
import type { DuelEffect, EffectRow, Minion, Point, ZoneEffect } from '../../../../game/sim';
import { distanceBetween } from '../../../kit3d/geometry/polygons';
import type { QualityTier } from '../../../kit3d/quality/tiers';
import { BITING, moveBeside } from './minions/beside-fighters';
import { placeInHerd } from './minions/herd-formation';

/**
 * The most of each thing that a tier draws. Every minion is drawn: `minions` is how many get a model, and the others
 * are blobs, or with `billboards` flat cards.
 */
export const ZONE_TIER_CAPS = {
  high: {
    markers: 12,
    minions: 6,
    ropes: 3,
    portals: 4,
    posts: 16,
    swirls: 3,
    billboards: false,
    ropeSeg: 8,
  },
  medium: {
    markers: 10,
    minions: 4,
    ropes: 2,
    portals: 4,
    posts: 12,
    swirls: 2,
    billboards: false,
    ropeSeg: 5,
  },
  low: { markers: 6, minions: 3, ropes: 1, portals: 2, posts: 8, swirls: 1, billboards: true, ropeSeg: 1 },
} as const satisfies Record<QualityTier, object>;

/**
 * The compact row of a snapshot. Live effects are turned into it by asRow, so everything after
 * zonesOf reads a single shape.
 */
type ZoneRow = Extract<EffectRow, { k: 'zone' }>;
/**
 * The fields read from a minion; snapshot rows are renamed to match them in minionsOf.
 */
type LiveMinion = Pick<Minion, 'id' | 'o' | 'kind' | 'x' | 'y' | 'a' | 'r' | 'hp' | 'max' | 'flash' | 'ty'>;

interface ZoneFighter {
  readonly x: number;
  readonly y: number;
  /**
   * Without a team, a fighter's own index stands for it, which makes everyone else a foe.
   */
  readonly team?: number | string | null;
  readonly alive?: boolean;
  readonly type?: string;
  readonly sp?: SpeciesId;
}

/** With `fx` it is read as a snapshot; otherwise from `effects` and `minions`. */
export interface ZoneSource {
  readonly fighters: readonly ZoneFighter[];
  /**
   * Its presence decides, not its length: an empty list is still a snapshot, and effects and
   * minions are then ignored.
   */
  readonly fx?: readonly EffectRow[] | null;
  readonly effects?: readonly DuelEffect[];
  readonly minions?: readonly LiveMinion[];
}

interface Placed {
  readonly x: number;
  readonly y: number;
  /** The element whose colour it takes. */
  readonly type: string;
}

export interface ZoneDisc extends Placed {
  readonly r: number;
}

export interface ZoneMarker extends ZoneDisc {
  /** Progress, and the seconds until it goes off. */
  readonly p: number;
  readonly eta: number;
  /** "mine", "mark", what falls onto a blast, or nothing. */
  readonly fall: string;
  readonly foe: boolean;
}

/**
 * A band that has a heading, a length and a width.
 */
export interface ZoneStrip extends Placed {
  readonly a: number;
  readonly len: number;
  readonly w: number;
}

export interface ZoneSwirl extends ZoneDisc, ZoneStrip {
  readonly kind: 'swirl' | 'push' | 'pull' | 'time' | 'lane';
}

export interface ZoneFence extends Placed {
  readonly x2: number;
  readonly y2: number;
  readonly w: number;
}

export interface ZoneRope extends Placed {
  readonly x2: number;
  readonly y2: number;
  readonly mode: string;
}

export interface DrawnMinion extends ZoneDisc {
  /** Where the match has it; `x` and `y` are where it is drawn. */
  readonly stands: Point;
  readonly id: number;
  readonly kind: string;
  readonly a: number;
  /** Share of its hit points left. */
  readonly health: number;
  readonly flash: boolean;
  /** On the hero's side. */
  readonly own: boolean;
  /** The owner's index and species. */
  readonly o: number;
  readonly sp: SpeciesId | undefined;
}

/**
 * Tier caps cut the posts, ropes, markers, portals and swirls. Fences, beams and minions are
 * handed on uncut by tier.
 */
interface ZoneItems {
  markers: ZoneMarker[];
  minions: DrawnMinion[];
  posts: DrawnMinion[];
  ropes: ZoneRope[];
  portals: ZoneDisc[];
  fences: ZoneFence[];
  beams: ZoneStrip[];
  swirls: ZoneSwirl[];
}

/**
 * Bounds the work on one state, and sizes the instance sets of the minion layer.
 */
export const MOST_MINIONS_READ = 99;

/**
 * Minions are read, sorted and split into posts and the rest; zones are brought to one row shape
 * and dealt into lists by mode. The caps come last, so that the choice of what to drop can see all
 * candidates.
 */
export function collectZoneItems(state: ZoneSource, tier: QualityTier, heroIdx: number): ZoneItems {
  const caps = ZONE_TIER_CAPS[tier];
  // A missing fighter, or one without a team, falls back to the index; a team of 0 is kept.
  const teamOf = (idx: number) => state.fighters[idx]?.team ?? idx;
  const isOwn = (idx: number): boolean => teamOf(idx) === teamOf(heroIdx);
  // Sorts the fresh array from minionsOf, not the state's own. The order by id matters to the
  // minion layer, which gives models to the first rows.
  const minions = minionsOf(state, isOwn).sort((a, b) => a.id - b.id);
  const items: ZoneItems = {
    minions: minions.filter(({ kind }) => kind !== 'post'),
    posts: nearest(
      minions.filter(({ kind }) => kind === 'post'),
      state.fighters[heroIdx],
      caps.posts,
    ),
    ropes: ropesOf(state, caps.ropes),
    markers: [],
    portals: [],
    fences: [],
    beams: [],
    swirls: [],
  };
  const zones = zonesOf(state);
  for (const zone of zones) if (!leadsOn(zone, zones)) addZone(items, zone, !isOwn(zone.o));
  // Sorted so that the cut spares what goes off soonest: of 13 markers at medium tier, the three
  // with the longest wait are dropped. Both calls work in place, and splice returns the removed
  // ones, so its result is not used.
  items.markers.sort((a, b) => a.eta - b.eta).splice(caps.markers);
  items.portals.splice(caps.portals);
  items.swirls.splice(caps.swirls);
  return items;
}

function nearest<Item extends Placed>(items: Item[], hero: ZoneFighter | undefined, most: number): Item[] {
  // Reorders the list it is given, but only when something must be dropped; otherwise the order by
  // id stands. Without a hero the first ones are kept.
  if (hero && items.length > most) items.sort((a, b) => distanceBetween(a, hero) - distanceBetween(b, hero));
  return items.slice(0, most);
}

function zonesOf({ fx, effects = [] }: ZoneSource): ZoneRow[] {
  return fx
    ? fx.filter((row) => row.k === 'zone')
    : effects.filter((effect) => effect.kind === 'zone').map(asRow);
}

function asRow({ mode, o, x, y, r, t, maxT, delay, fired, type, vt, ex, x2, y2, w }: ZoneEffect): ZoneRow {
  // Time left counts down, so maxT - t is the time elapsed: with delay 1.2, maxT 3 and t 2.5, 0.7
  // remain. A blast that has fired has no wait left, whatever the clock says.
  const delayLeft = fired && mode === 'blast' ? 0 : Math.max(0, delay - (maxT - t));
  return {
    k: 'zone',
    md: mode,
    o,
    x,
    y,
    r,
    t,
    mt: maxT,
    dl: delayLeft,
    dt: delay,
    ty: vt || type,
    ex,
    x2,
    y2,
    w,
  };
}

/** Rocks fall in a row. The effects draw them and one lane under them all, so only its end gets a mark. */
function leadsOn({ o, ex }: ZoneRow, zones: readonly ZoneRow[]): boolean {
  // A rock without a place counts as 0. Of one owner's rocks at 0, 1 and 2 only the last gets a
  // mark; rocks that share the highest place each keep theirs.
  const place = ex?.i ?? 0;
  return (
    ex?.fl === 'rock' &&
    zones.some((other) => other.o === o && other.ex?.fl === 'rock' && (other.ex.i ?? 0) > place)
  );
}

/**
 * Deals one zone into the list for its mode, filling in defaults for absent extras. A mode without
 * a branch here adds nothing.
 */
function addZone(items: ZoneItems, zone: ZoneRow, foe: boolean): void {
  const { md: mode, x, y, r, dl: eta, ex = {} } = zone;
  const disc = { x, y, r, type: zone.ty || 'fire' };
  const mark = (progress: number, fall: string) =>
    items.markers.push({ ...disc, p: progress, fall, foe, eta });
  // A blast is marked only while it is pending. Progress runs from 0 to 1 over its delay: 0.3 left
  // of 1.2 gives 0.75, and a zero delay gives 1 instead of a division by zero.
  if (mode === 'blast' && eta > 0)
    mark(zone.dt > 0 ? 1 - eta / zone.dt : 1, ex.fl === 'rock' ? '' : (ex.fl ?? ''));
  else if (mode === 'mine') mark(eta > 0 ? 0.4 : 1, 'mine');
  else if (mode === 'mark') mark(1 - Math.min(1, zone.t / (zone.mt || 1)), 'mark');
  else if (mode === 'portal') items.portals.push(disc);
  else if (mode === 'fence')
    items.fences.push({ ...disc, x2: zone.x2 ?? x, y2: zone.y2 ?? y, w: zone.w || 20 });
  else if (mode === 'beam') items.beams.push({ ...disc, a: ex.ba ?? 0, len: ex.bl ?? 300, w: ex.bw ?? 40 });
  else if (mode === 'field' || mode === 'field2') {
    // A field with none of the known extras has no kind and is not drawn here.
    const kind = fieldKind(ex);
    if (kind) items.swirls.push({ ...disc, kind, a: ex.la ?? 0, len: ex.ll ?? 0, w: ex.lw ?? 0 });
  }
}

function fieldKind(extras: NonNullable<ZoneRow['ex']>): ZoneSwirl['kind'] | undefined {
  // The order decides when a field has several extras: time beats swirl, swirl beats push, and
  // push beats pull. A push that has a length becomes a lane.
  if (extras.ts) return 'time';
  if (extras.sw) return 'swirl';
  if (extras.pu) return extras.ll ? 'lane' : 'push';
  return extras.pl ? 'pull' : undefined;
}

function minionsOf(
  { fx, minions = [], fighters }: ZoneSource,
  isOwn: (idx: number) => boolean,
): DrawnMinion[] {
  // Renames the snapshot's short fields so that both sources go through the same steps below.
  const live = fx
    ? fx.filter((row) => row.k === 'mn').map((row) => ({ ...row, kind: row.kd, max: row.mh, flash: row.f }))
    : minions;
  return live.slice(0, MOST_MINIONS_READ).map((minion) => {
    const { id, o, kind, x, y, a, r, hp, max, flash, ty } = minion;
    // A copy to be moved about, so the match's own position stays untouched and is passed on as
    // stands.
    const at = { x, y };
    // Formation comes first and works from the match positions of the whole list, so the order of
    // rows does not change it. Biting kinds are then moved from wherever that left them.
    if (kind === 'herd') placeInHerd(minion, live, at);
    if (BITING.has(kind)) moveBeside(at, fighters);
    // Held between 0 and 1, so 30 of 120 gives 0.25 and negative hit points give 0. Without a
    // maximum the minion counts as unhurt.
    const health = max > 0 ? Math.min(1, Math.max(0, hp / max)) : 1;
    return {
      id,
      o,
      kind,
      ...at,
      stands: { x, y },
      a,
      r: r || 16,
      health,
      flash: flash > 0,
      type: ty || 'fire',
      own: isOwn(o),
      sp: fighters[o]?.sp,
    };
  });
}

function ropesOf({ fx, effects = [], fighters }: ZoneSource, most: number): ZoneRope[] {
  const links = fx
    ? fx.filter((row) => row.k === 'link').map(({ o, b, md }) => ({ o, b, mode: md }))
    : effects.filter((effect) => effect.kind === 'link');
  return links.slice(0, most).flatMap(({ o, b, mode }) => {
    const [holder, held] = [fighters[o], fighters[b]];
    // An empty list drops the rope when an end is missing or dead. A fighter that does not say
    // whether it is alive counts as alive.
    if (!holder || !held || holder.alive === false || held.alive === false) return [];
    return { x: holder.x, y: holder.y, x2: held.x, y2: held.y, mode, type: holder.type ?? 'nature' };
  });
}
