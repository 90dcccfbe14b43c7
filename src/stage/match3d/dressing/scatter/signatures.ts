// The one group that a map is remembered by, and the lone arch of the highland.
import type { GroundPoint } from '../../../kit3d/geometry';
import { around } from '../ground-shapes';
import type { Composer } from './composer';
import type { SignatureKind } from './compositions';
import { pointIn, QUARTER_TURN, TURN } from './draft';
import { apart } from './field';
import { laySignatureShape } from './shape-sites';

type Arrangement = (composer: Composer, site: GroundPoint, angle: number) => void;

/**
 * Shared by the middle ribs' formula and the mesa, so raising it enlarges both.
 */
const LARGEST_SCALE = 1.9;
/**
 * The relaxed set takes over once the strict one has failed for a while. It gives up room around
 * the group, but the weight for edges stays the same.
 */
const DEMANDS = {
  strict: { edgeWeight: 0.3, coverGap: 100, spawnGap: 280, discShare: 0.75, arm: 100 },
  relaxed: { edgeWeight: 0.3, coverGap: 70, spawnGap: 250, discShare: 0.5, arm: 55 },
};

const SIGNATURES: Record<SignatureKind, Arrangement> = {
  // The shape goes down first and clears away overlapping floor shapes. The four drums then stand
  // 250 units out, turned by 0.785, an eighth of a turn, so that they fall between the quarter
  // directions of the angle.
  sundial(composer, site, angle) {
    laySignatureShape(composer, site, 230, angle);
    composer.landmark(site, composer.code('n'), 1.05, angle);
    for (let i = 0; i < 4; i++)
      composer.landmark(around(site, angle + i * QUARTER_TURN + 0.785, 250), composer.code('f'), 1.1);
  },
  ribs(composer, site, angle) {
    // Subtracting 2.5 centres the six ribs on the site, from -195 to 195 units along the line. The
    // outer pair gets scale 1.2 and the inner pair 1.76, so the row swells toward its middle.
    for (let i = 0; i < 6; i++) {
      const scale = LARGEST_SCALE - Math.abs(i - 2.5) * 0.28;
      composer.landmark(around(site, angle, (i - 2.5) * 78), composer.code('r'), scale, angle + QUARTER_TURN);
    }
    composer.landmark(site, composer.code('b'), 1.4, angle);
    composer.landmark(around(site, angle, 250), composer.code('j'), 1.2);
  },
  // Seven on an oval ring, with scales that repeat as 1.3, 1.6 and 1.9. Seven is no multiple of
  // three, so the first and the last, which are neighbours, share a scale.
  mushring(composer, site, angle) {
    for (let i = 0; i < 7; i++)
      composer.landmark(
        around(site, (i / 7) * TURN + angle, 200, 170),
        composer.code('m'),
        1.3 + 0.3 * (i % 3),
      );
  },
  vents(composer, site, angle) {
    composer.landmark(site, composer.code('v'), 1.7);
    for (let i = 0; i < 4; i++)
      composer.landmark(
        around(site, angle + i * 1.57 + 0.4, 85, 75),
        composer.code('v'),
        0.8 + 0.4 * composer.draft.rng(),
      );
  },
  bed(composer, site, angle) {
    const { rng } = composer.draft;
    laySignatureShape(composer, site, 250, angle);
    // Centres lie 95 units apart, from -190 to 190, and each is then shifted by up to 30 either
    // way on both axes, which breaks up the straight row.
    for (let i = 0; i < 5; i++) {
      const { x, y } = around(site, angle, (i - 2) * 95);
      composer.landmark(
        { x: x + (rng() - 0.5) * 60, y: y + (rng() - 0.5) * 60 },
        composer.code('j'),
        0.7 + 0.5 * rng(),
      );
    }
    composer.landmark(around(site, angle, 70), composer.code('b'), 1.3, angle);
  },
  trunks(composer, site, angle) {
    // The three trunks keep fixed offsets whatever the angle; the log alone swings around them.
    composer.landmark(site, composer.code('o'), 1.7);
    composer.landmark({ x: site.x + 95, y: site.y + 40 }, composer.code('o'), 1.05);
    composer.landmark({ x: site.x - 80, y: site.y + 70 }, composer.code('o'), 0.8);
    composer.landmark(around(site, angle, 150, 120), composer.code('g'), 1.2, angle);
  },
  mesa(composer, site, angle) {
    composer.landmark(site, composer.code('a'), LARGEST_SCALE, angle);
    composer.landmark(around(site, angle, 170, 140), composer.code('p'), 1.2);
    composer.landmark(around(site, angle, -170, -140), composer.code('p'), 0.9);
  },
};

/** Says whether a site was found. */
export function standSignature(composer: Composer): boolean {
  const { draft, discs } = composer;
  // Half of the tries use the strict demands before the relaxed ones apply. An undefined score
  // rejects a site.
  const site = composer.anchor({
    tries: 520,
    relaxFrom: 260,
    draw: () => pointIn(draft, 0.28, 0.44, 0.22, 0.46),
    score(site, relaxed) {
      const demands = relaxed ? DEMANDS.relaxed : DEMANDS.strict;
      // With a disc of radius 200, the strict demand keeps the site 150 units from its centre, the
      // relaxed one 100.
      if (
        !composer.suits(site, demands) ||
        discs.some((disc) => apart(disc, site) < disc.r * demands.discShare)
      )
        return undefined;
      if (draft.field.freeArms(site, demands.arm, 0.9 * demands.arm) < 4) return undefined;
      // Rises with distance from the floor discs and, more weakly, from the field's centre, so the
      // group does not crowd the middle shapes.
      return composer.toNearestDisc(site) + 0.15 * apart(site, draft.field.centre);
    },
  });
  // The angle is drawn only when a site was found, so a failed search leaves the random stream one
  // draw shorter.
  if (site) SIGNATURES[composer.composition.sig](composer, site, draft.rng() * TURN);
  return site !== undefined;
}

export function standArch(composer: Composer): void {
  const { draft, composition } = composer;
  const arch = composer.ownCode('a');
  // A mesa already stands an 'a' of its own. A negative code means that the map has no such
  // letter.
  if (!composition.arch || composition.sig === 'mesa' || arch < 0) return;
  const site = composer.anchor({
    tries: 60,
    draw: () => pointIn(draft, 0.36, 0.28, 0.28, 0.36),
    // There is no relaxed stage here: if 60 tries find nothing, the map goes without its arch.
    score(site) {
      if (
        site.y > 0.62 * draft.field.H ||
        !composer.suits(site, { edgeWeight: 0.3, coverGap: 120, spawnGap: 280 })
      )
        return undefined;
      // The sign on the centre term is the reverse of the signature's, so this score favours the
      // middle.
      return composer.toNearestDisc(site) - 0.35 * apart(site, draft.field.centre);
    },
  });
  // The turn stays within 0.2 radians either way, so the opening keeps nearly the same facing in
  // each match.
  if (site) composer.landmark(site, arch, 2.6, 0.4 * (draft.rng() - 0.5));
}
