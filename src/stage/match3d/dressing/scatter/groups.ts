// Groups of landmarks toward the edges of a map: rings, rows, groves and spires.
import { sin } from '../../../../game/core/exact-math';
import type { GroundPoint } from '../../../kit3d/geometry';
import { around } from '../ground-shapes';
import type { Composer } from './composer';
import type { GroupKind } from './compositions';
import { pointInside, QUARTER_TURN, TURN } from './draft';
import { apart } from './field';

/**
 * It places one whole group through the composer, with `site` as its point of reference.
 */
type Arrangement = (composer: Composer, site: GroundPoint) => void;

const GROUP_COUNT = { high: 7, medium: 5, low: 3 };
const SEARCHES = 40;
/**
 * Distances that a site must keep, all on the ground. `scoreOf` checks the anchor and disc gaps
 * itself and hands the whole set to the composer for the rest.
 */
const DEMANDS = { edgeWeight: 0.3, coverGap: 120, spawnGap: 280, anchorGap: 420, discGap: 170 };

const GROUPS: Record<GroupKind, Arrangement> = {
  // An oval of 8 to 10 places with one left open as a way in. About three quarters of the stones
  // share one prototype, so that the ring reads as one thing.
  ring(composer, site) {
    const { rng } = composer.draft;
    const places = 8 + Math.floor(rng() * 3);
    const radius = 95 + rng() * 35;
    const gap = Math.floor(rng() * places);
    const main = composer.randomProto();
    for (let place = 0; place < places; place++) {
      // The gap is skipped before any random draw, so it uses up no numbers of the stream.
      if (place === gap) continue;
      const at = around(site, (place / places) * TURN, radius, radius * 0.85);
      composer.landmark(at, rng() < 0.75 ? main : composer.randomProto(), 0.8 + 0.7 * rng());
    }
  },
  cols(composer, site) {
    const { rng } = composer.draft;
    const angle = rng() * TURN;
    // Six places lie 74 apart, from -222 to 148 along the line, so the site is the fourth of them
    // and not the middle.
    for (let place = 0; place < 6; place++) {
      const at = around(site, angle, (place - 3) * 74);
      // Places 1 and 4 are the tall ones. The code may be negative when the composer has none of
      // its own, and prototype 0 then steps in.
      if (place % 3 === 1) composer.landmark(at, Math.max(0, composer.ownCode('f')), 1.5);
      else composer.landmark(at, 0, 0.8 + 0.8 * rng());
    }
  },
  // A walk of 7 to 9 landmarks that starts on the site itself. The heading turns by the same small
  // amount after each step, at most 0.0625 radians, which gives a gentle arc.
  line(composer, site) {
    const { rng } = composer.draft;
    let heading = rng() * TURN;
    const bend = (rng() - 0.5) * 0.5;
    const count = 7 + Math.floor(rng() * 3);
    for (let place = 0, at = site; place < count; place++) {
      composer.landmark(at, composer.randomProto(), 0.5 + 0.35 * (place % 2) + 0.2 * rng());
      heading += 0.25 * bend;
      at = around(at, heading, 52);
    }
  },
  fins(composer, site) {
    const { rng } = composer.draft;
    const angle = rng() * TURN;
    const count = 5 + Math.floor(rng() * 2);
    // A negative code means there is no own fin. The random prototype is drawn once, so the whole
    // row still matches.
    const fin = composer.ownCode('n') < 0 ? composer.randomProto() : composer.ownCode('n');
    for (let place = 0; place < count; place++) {
      // First along the row, centred roughly on the site, then up to 25 sideways to break the
      // straight line.
      const at = around(
        around(site, angle, (place - count / 2) * 62),
        angle + Math.PI / 2,
        (rng() - 0.5) * 50,
      );
      // The row swells in the middle: with 5 fins the outer ones start from about 1.43 and the
      // third from 2.4, before the random 0.3.
      const scale = 1 + 1.4 * sin((Math.PI * (place + 0.5)) / count) + 0.3 * rng();
      composer.landmark(at, fin, scale, angle + QUARTER_TURN + (rng() - 0.5) * 0.2);
    }
  },
  spire: giantWithSatellites(0.8, 1.1),
  grove: giantWithSatellites(0.9, 1.5),
};

/** A signature counts as one of the groups. */
export function standGroups(composer: Composer, hasSignature: boolean): void {
  const { draft, composition } = composer;
  // The count grows with the root of the area. On the high tier an area factor of 1.6 gives 7 x
  // 1.265, rounded to 9, or 8 beside a signature; it never drops below 2.
  const usual = Math.round(GROUP_COUNT[draft.tier] * Math.sqrt(draft.areaFactor));
  const count = Math.max(2, usual - Number(hasSignature));
  // A search without a site costs one of the 40 but places nothing, so a crowded map ends with
  // fewer groups instead of looping on.
  for (let search = 0, placed = 0; search < SEARCHES && placed < count; search++) {
    const site = composer.anchor({
      tries: 28,
      draw: () => pointInside(draft, 270),
      score: (site) => scoreOf(composer, site),
    });
    // `placed` moves on only when a site was found, so the kinds take turns in their listed order.
    // The list must not be empty.
    if (site) GROUPS[composition.comps[placed++ % composition.comps.length]](composer, site);
  }
}

/** Far from the other groups, and rather at the back of the arena. */
function scoreOf(composer: Composer, site: GroundPoint): number | undefined {
  // Undefined rules a site out. The anchor gap is the cheapest test and comes first.
  const room = composer.toNearestAnchor(site);
  if (room < DEMANDS.anchorGap || !composer.suits(site, DEMANDS)) return undefined;
  if (composer.discs.some((disc) => apart(disc, site) < disc.r + DEMANDS.discGap)) return undefined;
  // The bonus runs from 150 at y = 0 down to 0 at y = H, so it decides between sites with similar
  // room.
  return room + 150 * (1 - site.y / composer.draft.field.H);
}

/**
 * Makes an arrangement of one landmark at scale 2.7 to 3.4 with 2 to 4 smaller ones, 52 to 112
 * away. Their distance is shortened to 0.8 in depth.
 */
function giantWithSatellites(leastScale: number, scaleSpread: number): Arrangement {
  return (composer, site) => {
    const { rng } = composer.draft;
    const satellites = 2 + Math.floor(rng() * 3);
    composer.landmark(site, composer.randomProto(), 2.7 + 0.7 * rng());
    for (let satellite = 0; satellite < satellites; satellite++) {
      const angle = rng() * TURN;
      const reach = 52 + rng() * 60;
      composer.landmark(
        around(site, angle, reach, reach * 0.8),
        composer.randomProto(),
        leastScale + rng() * scaleSpread,
      );
    }
  };
}
