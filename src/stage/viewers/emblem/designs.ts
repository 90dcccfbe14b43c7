// What each tier adds to the rim and plate that all emblems share.
import { type BufferGeometry, CylinderGeometry, type Material, SphereGeometry } from 'three';
import { TAU, times } from '../../../game/core/numbers';
import type { EmblemTier } from '../protocol/emblems';
import type { EmblemMaterials } from './materials';
import { chevronGeometry, crownGeometry, featherFan, laurel, starGeometry, taperedTube } from './ornaments';
import {
  aroundOutline,
  extrudeShape,
  mergeParts,
  mirrorPair,
  type Outline,
  outlineOf,
  type Point,
  radialOutline,
  roundedOutline,
  scaleOutline,
  UP,
} from './outlines';
import type { EmblemPalette } from './palettes';
import { crystalShard, cutGem, gemCollar, setGem } from './stones';

/**
 * What a design works with: the makers of materials, the tier's palette and outline, and four
 * metals already made for this emblem.
 */
export interface Bench extends EmblemMaterials {
  palette: EmblemPalette;
  outline: Outline;
  metals: Record<'rim' | 'wing' | 'dark' | 'trim', Material>;
  /**
   * The name is more than a label: build.ts looks up the ink's width and depth by it. A name it
   * does not know gets the bold line at the part's full depth.
   */
  add(name: string, material: Material, ...bodies: BufferGeometry[]): void;
}

/**
 * Fields left out take their defaults in build.ts: a ribbon of 1, an inner ratio of 0.85, and no
 * ticks, motes or halos.
 */
export interface Design {
  outline(): Outline;
  /** Half its size, with wings or rays. */
  extent: number;
  /**
   * Places of the first, larger sparkles, in the emblem's own coordinates. They repeat the
   * positions of the gems by hand, a little in front of them, so a gem that moves needs its glint
   * moved too.
   */
  glints: readonly (readonly [number, number, number])[];
  ticks?: number;
  ribbon?: number;
  innerRatio?: number;
  motes?: number;
  /**
   * The colour names a field of the palette, not a colour itself.
   */
  halos?: readonly { radius: number; tilt: number; tube: number; colour: 'gem' | 'gem2' }[];
  /**
   * Called after the ribbon, rim, lip and plate have been added, and before the ink is made.
   */
  adorn(bench: Bench): void;
}

/** The depth of the plate's face. */
const FACE = 0.12;
/** What stands out behind the rim lies below the rim's dark line, or would break it. */
const BEHIND_RIM = -0.18;
/** Leaves, shards and horns reach forward from there. */
const BENT_BEHIND_RIM = -0.26;
/**
 * The middle of the rim's upper edge on a round emblem.
 */
const TOP: Point = [0, 0.98];
/**
 * Has to stay even, as half of it names the ray that points straight down.
 */
const RAYS = 12;
/** The ribbon hangs in place of this one. */
const LOWEST_RAY = RAYS / 2;
const round = () => radialOutline(() => 1);

// biome-ignore format: a table
export const DESIGNS: Readonly<Record<EmblemTier, Design>> = {
  rookie: { outline: round, extent: 1.25, glints: [], adorn: rookie },
  bronze: { outline: round, extent: 1.25, ticks: 12, glints: [[0, 0.98, 0.34]], adorn: bronze },
  silver: {
    // Twelve shallow waves run around the rim, with radii between 0.965 and 1.035.
    outline: () => radialOutline((angle) => 1 + 0.035 * Math.cos(12 * angle), 360),
    extent: 1.25, ticks: 12, glints: [[0, 0.98, 0.34]], adorn: silver,
  },
  gold: {
    outline: round, extent: 1.5, ticks: 12, adorn: gold,
    glints: [[0, 0.98, 0.34], [0, -0.97, 0.33], [-0.96, 0, 0.33], [0.96, 0, 0.33]],
  },
  crystal: {
    outline: () => roundedOutline(radialOutline(() => 1.05, 6), 0.16),
    extent: 1.75, motes: 6, adorn: crystal,
    glints: [[0.05, 0.5, 0.6], [-0.5, 0.2, 0.4], [0.5, 0.2, 0.4]],
  },
  diamond: {
    // A kite whose widest corners lie a little above the centre, at 0.12. The gems that adorn it
    // sit just inside these four corners, where the rounding has taken the tips off.
    outline: () => roundedOutline(outlineOf([[0, 1.18], [1.02, 0.12], [0, -1.12], [-1.02, 0.12]]), 0.2),
    extent: 1.7, ticks: 12, ribbon: 0.9, motes: 6, adorn: diamond,
    glints: [[-0.2, 0.28, 0.5], [0.28, 0.1, 0.5], [0, -0.35, 0.4], [0, 1, 0.34], [-0.99, 0.12, 0.34], [0.99, 0.12, 0.34], [0, -0.96, 0.34]],
  },
  master: {
    outline: round, extent: 1.95, ticks: 12, ribbon: 1.15, motes: 6, adorn: master,
    halos: [{ radius: 1.6, tilt: 1.3, tube: 0.012, colour: 'gem' }],
    glints: [[0, 0.55, 0.4], [0, -0.36, 0.35], [-0.59, 0.33, 0.4], [0.59, 0.33, 0.4], [0, 0.98, 0.36]],
  },
  legend: {
    // A shield: a low peak at the top, nearly upright sides and a point below.
    outline: () => roundedOutline(outlineOf([[-0.98, 0.9], [0, 1.06], [0.98, 0.9], [1.02, -0.12], [0, -1.12], [-1.02, -0.12]]), 0.2),
    extent: 2.2, ticks: 12, ribbon: 1.15, innerRatio: 0.84, motes: 10, adorn: legend,
    halos: [{ radius: 1.7, tilt: 1.2, tube: 0.016, colour: 'gem2' }, { radius: 1.86, tilt: -0.9, tube: 0.011, colour: 'gem' }],
    glints: [[0, 0.12, 0.55], [-0.12, -0.2, 0.5], [0.14, 0.2, 0.5], [-0.98, 0, 0.37], [0.98, 0, 0.37], [0, -1.07, 0.37], [0, 1.28, 0.4], [-0.5, 1.5, 0.3], [0.5, 1.5, 0.3]],
  },
};

function rookie({ add, metals, outline }: Bench): void {
  const stud = () => new CylinderGeometry(0.03, 0.03, 0.04, 10).rotateX(UP);
  // At 0.92 of the outline the studs sit on the rim, whose inner edge lies at 0.85.
  add('rivets', metals.dark, ...aroundOutline(scaleOutline(outline, 0.92), 8, 0.215, stud));
  add(
    'chevron',
    metals.rim,
    chevronGeometry(1).translate(0, 0.2, FACE),
    chevronGeometry(0.9).translate(0, -0.11, FACE),
  );
}

function bronze(bench: Bench): void {
  const { add, metals } = bench;
  addRivets(bench);
  add('star', metals.trim, starGeometry(0.62, 0.3, 0.19).translate(0, 0, FACE));
  addTopGem(bench);
}

function silver(bench: Bench): void {
  const { add, metals } = bench;
  add('laurelOut', metals.rim, ...laurel(1.1, [-1.25, 0.5], 4, [0.5, 0.16], BENT_BEHIND_RIM));
  add('star', metals.trim, starGeometry(0.62, 0.3, 0.19).translate(0, 0.02, FACE));
  addTopGem(bench);
}

function gold(bench: Bench): void {
  const { add, metals, metal, palette } = bench;
  // Ray 0 points up and the others follow anticlockwise. Number 6 would stand at half a turn,
  // straight down, and is left out.
  const rays = times(RAYS, (index) => index)
    .filter((index) => index !== LOWEST_RAY)
    .map((index) => {
      // Even rays are long and broad, odd ones short and narrow. The longest tip, 1.48, is what
      // the extent of 1.5 allows for.
      const [tip, half] = index % 2 ? [1.26, 0.16] : [1.48, 0.24];
      // The foot at 0.9 lies within the outline's radius of 1, so the rim covers where the ray
      // begins.
      const ray = extrudeShape(
        outlineOf([
          [-half, 0.9],
          [half, 0.9],
          [0, tip],
        ]),
        0.03,
        0.012,
        BEHIND_RIM,
        3,
      );
      return ray.rotateZ((index / RAYS) * TAU);
    });
  add('rays', metals.rim, ...rays);
  addRivets(bench);
  add(
    'star',
    metal('#ffd24a', { roughness: 0.18, clearcoat: 0.8, isBrushed: false }),
    starGeometry(0.64, 0.31, 0.2).translate(0, 0.02, FACE),
  );
  addTopGem(bench);
  addSetGems(
    bench,
    [
      [0, -0.97],
      [-0.96, 0],
      [0.96, 0],
    ],
    { colour: palette.gem, z: 0.25, size: 0.07, glow: 1.1 },
  );
}

function crystal({ add, metals, gem, palette }: Bench): void {
  // Moves an upright shard out along y and then turns it about the centre. An angle of UP leaves
  // it standing at the top, and 0 lays it to the right.
  const outward = (shard: BufferGeometry, angle: number, radius: number) =>
    shard.translate(0, radius, BENT_BEHIND_RIM).rotateZ(angle - UP);
  // Five shards fan out half a radian apart. The third has no lean, and is the tallest and
  // thickest; the outermost lean one radian to either side.
  const crest = [0.4, 0.43, 0.62, 0.43, 0.4].map((height, index) => {
    const shard = crystalShard(index === 2 ? 0.16 : 0.12, height, palette.gem, 0.6);
    return outward(shard, UP + (index - 2) * 0.5, 1).translate(0, 0.04, 0);
  });
  // One shard a little above the horizontal and one below it, each mirrored, make four.
  const flanks = [
    [0.35, 0.34],
    [-0.3, 0.3],
  ].flatMap(([angle, height]) => mirrorPair(outward(crystalShard(0.09, height, palette.gem2), angle, 1.02)));
  const side = crystalShard(0.16, 0.34, palette.gem2).rotateZ(-0.45).translate(0.5, -0.02, 0.17);
  // Curves up beside the large crystal from below, thinning from 0.075 to 0.02.
  const tine = taperedTube(
    [
      [0.1, -0.62],
      [0.55, -0.5],
      [0.8, -0.1],
      [0.78, 0.42],
    ],
    0.2,
    [0.075, 0.02],
    8,
  );
  add('shards', gem(palette.gem, 0.9), ...crest, ...flanks);
  // Stands in front of the plate's face and leaves room at its sides for the pair of smaller
  // crystals.
  add('crystal', gem(palette.gem, 0.55), crystalShard(0.36, 0.62, palette.gem, 0.62).translate(0, 0.02, 0.2));
  add('crystalSide', gem(palette.gem2, 0.9), ...mirrorPair(side));
  add('tines', metals.trim, ...mirrorPair(tine));
}

function diamond(bench: Bench): void {
  const { add, metals, gem, palette } = bench;
  // One wing is built and mirrored to the other side, so a change to the fan changes both alike.
  add('wings', metals.wing, ...mirrorPair(featherFan([4, 3], [0.78, 0.15], [0.5, -0.5], 0.05), 0.82, 0.14));
  // The name gives these leaves the fine line, but no fixed ink depth, unlike a laurel that lies
  // on the plate.
  add('laurelOut', metals.trim, ...laurel(1.02, [-1.4, -0.5], 3, [0.44, 0.14], BENT_BEHIND_RIM));
  add(
    'diamond',
    gem(palette.gem, 1.2),
    cutGem(0.58, 0.8, palette.gem, { table: 0.7, crown: 0.5 }).translate(0, 0.05, 0.22),
  );
  addSetGems(
    bench,
    [
      [0, 1],
      [-0.99, 0.12],
      [0.99, 0.12],
      [0, -0.96],
    ],
    { colour: palette.gem2, z: 0.25, size: 0.075, glow: 1 },
  );
}

function master(bench: Bench): void {
  const { add, metals, gilt, gem, palette } = bench;
  // Spikes, band and pearls come in the crown's own coordinates. All three must be moved by the
  // same foot, or the pearls would leave their tips.
  const { spikes, band, pearls } = crownGeometry(1.16, 0.98);
  const foot = -0.46;
  // The middle stone, at x = 0, is the larger one. At z = 0.25 the stones lie just behind the ink
  // depth of 0.265 that build.ts keeps for this name.
  const stones = [-0.36, 0, 0.36].map((x) => setGem([x, foot + 0.1], 0.25, palette.gem, x ? 0.06 : 0.085));
  add('wings', metals.wing, ...mirrorPair(featherFan([5, 4], [0.9, 0.2], [0.95, -0.75], 0.08), 0.84, 0.12));
  add('crown', gilt(), spikes.translate(0, foot, FACE));
  add('crownBand', metals.wing, band.translate(0, foot, FACE));
  add(
    'pearls',
    gem('#ffffff', 1),
    ...pearls.map(([x, y]) => setGem([x, y + foot], FACE + 0.11, palette.gem, 0.07)),
  );
  add('crownGem', gem(palette.gem, 1.3), ...stones);
  // These share the look of one call: a single gem material for all three stones, and one collar
  // mesh in the trim metal.
  addSetGems(bench, [TOP, [-0.96, 0], [0.96, 0]], { colour: palette.gem, z: 0.26, size: 0.09, glow: 1.2 });
}

function legend(bench: Bench): void {
  const { add, metals, gilt, gem, palette } = bench;
  // Narrower and much lower than the master's crown, because here it is a crest on the upper rim
  // and leaves the plate to the large gem.
  const { spikes, band, pearls } = crownGeometry(1.1, 0.6);
  // A broad lower fan and a small steep one above it. They are merged before mirroring, so that
  // both sides stay one part with one line.
  const wing = [
    featherFan([5, 4], [0.98, 0.2], [1.1, -0.75], 0.1),
    featherFan([3], [0.7, 0.16], [1.5, 1.1], 0.06),
  ];
  // Rises from behind the rim, bends outwards to 0.62 and comes back in to 0.5 at the tip, where
  // the radius has shrunk almost to a point.
  const horn = taperedTube(
    [
      [0.34, 0.95],
      [0.5, 1.28],
      [0.62, 1.52],
      [0.5, 1.82],
    ],
    BENT_BEHIND_RIM,
    [0.19, 0.002],
    10,
  );
  add('wings', metals.wing, ...mirrorPair(mergeParts(wing), 0.9, 0.18));
  add('horns', metals.trim, ...mirrorPair(horn));
  // Lifted by 0.62, to the upper rim, and brought forward to 0.28. The band and the pearls below
  // use the same height and have to move along with it.
  add('crest', gilt(), spikes.translate(0, 0.62, 0.28));
  add('crestBand', metals.wing, band.translate(0, 0.62, 0.28));
  add(
    'crestPearls',
    gem(palette.gem2, 1.2),
    ...pearls.map(([x, y]) => setGem([x, y + 0.62], 0.39, palette.gem2, 0.05)),
  );
  add(
    'heart',
    gem(palette.gem, 1.8),
    cutGem(0.54, 0.74, palette.gem, { table: 0.72, crown: 0.42 }).translate(0, -0.04, 0.22),
  );
  // No gem at the top, unlike in the master's design, because the crest takes that place.
  addSetGems(
    bench,
    [
      [-0.98, 0],
      [0.98, 0],
      [0, -1.07],
    ],
    { colour: palette.gem2, z: 0.27, size: 0.09, glow: 1.3 },
  );
}

/**
 * Sixteen small balls at 0.92 of the outline, on the same line as the rookie's eight studs.
 */
function addRivets({ add, metals, outline }: Bench): void {
  // A function rather than one finished body, so that each place can be given a geometry of its
  // own to move.
  const rivet = () => new SphereGeometry(0.028, 10, 8);
  add('rivets', metals.trim, ...aroundOutline(scaleOutline(outline, 0.92), 16, 0.215, rivet));
}

function addTopGem(bench: Bench): void {
  addSetGems(bench, [TOP], { colour: bench.palette.gem, z: 0.26, size: 0.085, glow: 1 });
}

/**
 * Each call adds one mesh of gems and one of collars. A design may call it again for gems of
 * another size or glow, as gold does; the names then occur twice, which the ink tables do not
 * mind.
 */
function addSetGems(
  { add, gem, metals }: Bench,
  places: Point[],
  { colour, z, size, glow }: { colour: string; z: number; size: number; glow: number },
): void {
  add('gems', gem(colour, glow), ...places.map((place) => setGem(place, z, colour, size)));
  // The collar lies slightly behind its gem and reaches past it. A gem of size 0.085 at depth 0.26
  // gets a collar of 0.1 at 0.255, so that a narrow ring of metal shows around the stone.
  add('collars', metals.trim, ...places.map((place) => gemCollar(place, z - 0.005, size + 0.015)));
}
