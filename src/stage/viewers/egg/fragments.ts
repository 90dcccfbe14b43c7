// The shell broken into thick, closed fragments, and the borders along which it cracks. The same on every device.
import { BufferGeometry, Float32BufferAttribute, Vector2, Vector3 } from 'three';
import { between, type Random } from '../../../game/core/chance';
import { fract } from '../../../game/core/numbers';
import { congruentialStream } from '../../../game/core/rng';
import { azimuthShare, heightShare, type WeldedShell, weld } from './shell';

export interface ShellFragment {
  /** Outer faces, inner faces and rim, in three groups, around `centre`. */
  geometry: BufferGeometry;
  centre: Vector3;
  /**
   * Unit vector from the shell's origin through `centre`, along which the piece creeps and flies.
   */
  direction: Vector3;
  axis: Vector3;
  spin: number;
  /** The crack progress at which it comes loose. */
  release: number;
}

export interface CrackBorder {
  /** The earlier release of its two fragments. */
  release: number;
  /** In texture coordinates, nearest to where the crack begins first. */
  segments: [Vector2, Vector2][];
}

interface BrokenShell {
  fragments: ShellFragment[];
  borders: CrackBorder[];
}

interface Corner {
  point: Vector3;
  normal: Vector3;
  uv: readonly number[];
}

/** An edge as one of its triangles runs along it. */
interface EdgeUse {
  from: number;
  to: number;
  /**
   * The triangle's third corner: it tells rimCorners on which side the fragment lies.
   */
  opposite: number;
  owner: number;
}

type ThickShell = WeldedShell & { outer: Vector3[]; inner: Vector3[] };

const FRAGMENTS = 14;
const SEED = 11;
const SEED_STRIDE = 7;
const WANDERING = 0.03;
/** Below the distance between two vertices: more would fray the edges. */
const RAGGEDNESS = 0.012;
const THICKNESS = 0.034;
const RELEASE = { first: 0.12, spread: 0.72, topWeight: 0.35 };
const CRACK_ORIGIN = new Vector2(0.46, 0.66);

/**
 * Each triangle goes to its nearest seed, and where two owners meet lies a seam. Vertices are
 * thickened once for the whole shell, so that neighbours keep sharing the same edge and close
 * without a gap. `chance` is drawn from in a fixed order, the first seed, then axis and spin of
 * each fragment; a draw in between would change those that follow.
 */
export function breakShell(geometry: BufferGeometry): BrokenShell {
  const chance = congruentialStream(SEED);
  const welded = weld(geometry);
  const seeds = spreadSeeds(welded.points, chance);
  const owners = welded.triangles.map((triangle) =>
    nearestSeed(seeds, centreOf(triangle.map((corner) => welded.points[corner]))),
  );
  const seams = seamsOf(welded.triangles, owners);
  const shell = thickened(welded, new Set(seams.flatMap(([{ from, to }]) => [from, to])));
  const releases = releasesOf(seeds);
  const fragments = seeds.flatMap((_, seed) => {
    const triangles = shell.triangles.filter((_, index) => owners[index] === seed);
    // Of each seam only the use by this fragment's own triangle, for its direction and `opposite`
    // shape the rim.
    const outline = seams.flat().filter(({ owner }) => owner === seed);
    // A seed that won no triangle gives no fragment; `releases` stays indexed by seed.
    return triangles.length > 0 ? [fragmentOf(shell, triangles, outline, releases[seed], chance)] : [];
  });
  return { fragments, borders: bordersOf(shell, seams, releases) };
}

/** Each as far as can be from those before it. */
function spreadSeeds(points: readonly Vector3[], chance: Random): Vector3[] {
  const seeds = [points[Math.floor(chance() * points.length)]];
  const candidates = points.filter((_, index) => index % SEED_STRIDE === 0);
  while (seeds.length < FRAGMENTS) {
    // The distance from each candidate to its nearest seed; the largest wins. Squares suffice, as
    // only their order counts.
    const gaps = candidates.map((point) => Math.min(...seeds.map((seed) => seed.distanceToSquared(point))));
    seeds.push(candidates[gaps.indexOf(Math.max(...gaps))]);
  }
  return seeds;
}

function nearestSeed(seeds: readonly Vector3[], point: Vector3): number {
  const distances = seeds.map((seed, index) => seed.distanceTo(point) + wander(point, index));
  return distances.indexOf(Math.min(...distances));
}

/** Another for each seed, or it would cancel out and leave the borders straight. */
function wander({ x, y, z }: Vector3, seed: number): number {
  return (
    WANDERING *
    (Math.sin(21 * x + 1.3 + seed) * Math.sin(17 * y + 0.7) + 0.6 * Math.sin(25 * z + 9 * y + 2 * seed))
  );
}

/** The edges between two fragments, each with both its uses. */
function seamsOf(triangles: readonly number[][], owners: readonly number[]): EdgeUse[][] {
  const edges = new Map<number, EdgeUse[]>();
  triangles.forEach((triangle, index) => {
    triangle.forEach((from, corner) => {
      const [to, opposite] = [triangle[(corner + 1) % 3], triangle[(corner + 2) % 3]];
      // The same number for both directions: with 100 triangles the edge between 3 and 7 is 307
      // either way. It is unique while vertex indices stay below the number of triangles.
      const key = Math.min(from, to) * triangles.length + Math.max(from, to);
      edges.set(key, [...(edges.get(key) ?? []), { from, to, opposite, owner: owners[index] }]);
    });
  });
  return [...edges.values()].filter((uses) => uses.length === 2 && uses[0].owner !== uses[1].owner);
}

function thickened(shell: WeldedShell, onBorder: ReadonlySet<number>): ThickShell {
  const outer = shell.points.map((point, index) => {
    if (!onBorder.has(index)) return point;
    // Taken from the vertex index, so that the fragments meeting here get the same shift. The
    // projection keeps it along the surface, and the shell does not bulge.
    const jitter = new Vector3(hash(index, 1), hash(index, 2), hash(index, 3)).subScalar(0.5);
    return jitter.projectOnPlane(shell.normals[index]).multiplyScalar(RAGGEDNESS).add(point);
  });
  const inner = outer.map((point, index) => {
    // On the borders it varies from 0.55 to 1.45 times the usual, about 0.019 to 0.049, so that
    // broken edges are uneven.
    const thickness = THICKNESS * (onBorder.has(index) ? 0.55 + 0.9 * hash(index, 4) : 1);
    return point.clone().addScaledVector(shell.normals[index], -thickness);
  });
  return { ...shell, outer, inner };
}

/** The fragment at the top front goes first. */
function releasesOf(seeds: readonly Vector3[]): number[] {
  const heights = seeds.map(({ y, z }) => z + RELEASE.topWeight * y);
  const top = seeds[heights.indexOf(Math.max(...heights))];
  const distances = seeds.map((seed) => seed.distanceTo(top));
  // The top seed has distance 0 and loosens at 0.12, the farthest at 0.12 + 0.72 = 0.84.
  return distances.map((distance) => RELEASE.first + (RELEASE.spread * distance) / Math.max(...distances));
}

/** Only the front half: the back is never seen. */
function bordersOf(
  { outer }: ThickShell,
  seams: readonly EdgeUse[][],
  releases: readonly number[],
): CrackBorder[] {
  const borders = new Map<string, CrackBorder>();
  const onTexture = (point: Vector3) => new Vector2(azimuthShare(point) + 0.5, heightShare(point.y));
  for (const uses of seams) {
    // Taken from `outer`, so that the paint follows the ragged edge.
    const [from, to] = [outer[uses[0].from], outer[uses[0].to]];
    if (from.z < 0 || to.z < 0) continue;
    // Both orders of owners must give one key. Sorted as text, 2 and 10 become '10,2' either way.
    const pair = uses.map(({ owner }) => owner).sort();
    const border = borders.get(pair.join()) ?? {
      release: Math.min(...pair.map((seed) => releases[seed])),
      segments: [],
    };
    borders.set(pair.join(), border);
    border.segments.push([onTexture(from), onTexture(to)]);
  }
  // crackedSegments takes them from the front of the list, so this order makes a border crack
  // outward from the origin.
  for (const { segments } of borders.values())
    segments.sort(([one], [other]) => one.distanceTo(CRACK_ORIGIN) - other.distanceTo(CRACK_ORIGIN));
  return [...borders.values()];
}

function fragmentOf(
  shell: ThickShell,
  triangles: readonly number[][],
  outline: readonly EdgeUse[],
  release: number,
  chance: Random,
): ShellFragment {
  const outside = triangles.flatMap((triangle) => outerCorners(shell, triangle));
  const inside = triangles.flatMap((triangle) => innerCorners(shell, triangle));
  const centre = centreOf(outside.map(({ point }) => point));
  const geometry = geometryOf([outside, inside, outline.flatMap((edge) => rimCorners(shell, edge))]);
  // Lets the piece turn about its own middle; poseCracked adds `centre` back to the position.
  geometry.translate(-centre.x, -centre.y, -centre.z);
  const axis = new Vector3(chance(), chance(), chance()).subScalar(0.5).normalize();
  return {
    geometry,
    centre,
    direction: centre.clone().normalize(),
    axis,
    spin: between(chance, 3, 8),
    release,
  };
}

/**
 * Texture coordinates come from the smooth `points`, not from the jittered `outer`, so that the
 * pattern runs on unbroken across fragments.
 */
function outerCorners({ points, normals, outer }: ThickShell, triangle: readonly number[]): Corner[] {
  const around = triangle.map((index) => fract(azimuthShare(points[index])));
  // A triangle over the wrap would otherwise squeeze nearly the whole texture into itself: 0.98,
  // 0.99 and 0.01 become 0.98, 0.99 and 1.01.
  const crossesSeam = Math.max(...around) - Math.min(...around) > 0.5;
  return triangle.map((index, corner) => ({
    point: outer[index],
    normal: normals[index],
    uv: [around[corner] + (crossesSeam && around[corner] < 0.5 ? 1 : 0), heightShare(points[index].y)],
  }));
}

/**
 * Reversing the corners turns the faces toward the hollow, and the negated normals match.
 */
function innerCorners(shell: ThickShell, triangle: readonly number[]): Corner[] {
  return outerCorners(shell, triangle)
    .map(({ normal, uv }, corner) => ({
      point: shell.inner[triangle[corner]],
      normal: normal.clone().negate(),
      uv,
    }))
    .reverse();
}

/** Two triangles that face away from the fragment. */
function rimCorners({ normals, outer, inner }: ThickShell, { from, to, opposite }: EdgeUse): Corner[] {
  const along = outer[to].clone().sub(outer[from]);
  const normal = along.clone().cross(normals[from].clone().add(normals[to])).normalize();
  // Away from the triangle's third corner is out of the fragment.
  if (normal.dot(centreOf([outer[from], outer[to]]).sub(outer[opposite])) < 0) normal.negate();
  // Tests the winding of the first triangle against that normal, to pick the order of corners that
  // faces outward. `cross` overwrites `along`, which is not needed after this.
  const isTurnedAway = along.cross(inner[to].clone().sub(outer[from])).dot(normal) < 0;
  const points = isTurnedAway
    ? [outer[from], inner[to], outer[to], outer[from], inner[from], inner[to]]
    : [outer[from], outer[to], inner[to], outer[from], inner[to], inner[from]];
  return points.map((point) => ({ point, normal, uv: [0, 0] }));
}

/**
 * Corners are not shared between triangles, so the rim keeps a sharp edge. The position of a group
 * is its material index in EggView: outer, inner, rim.
 */
function geometryOf(groups: readonly Corner[][]): BufferGeometry {
  const corners = groups.flat();
  const attribute = (size: number, read: (corner: Corner) => readonly number[]) =>
    new Float32BufferAttribute(corners.flatMap(read), size);
  const geometry = new BufferGeometry()
    .setAttribute(
      'position',
      attribute(3, ({ point }) => point.toArray()),
    )
    .setAttribute(
      'normal',
      attribute(3, ({ normal }) => normal.toArray()),
    )
    .setAttribute(
      'uv',
      attribute(2, ({ uv }) => uv),
    );
  let start = 0;
  groups.forEach(({ length }, material) => {
    geometry.addGroup(start, length, material);
    start += length;
  });
  return geometry;
}

/**
 * The sum starts from a new vector, so the points stay as they are. An empty list would give NaN;
 * breakShell passes on only fragments with triangles.
 */
function centreOf(points: readonly Vector3[]): Vector3 {
  return points.reduce((sum, point) => sum.add(point), new Vector3()).divideScalar(points.length);
}

/**
 * From 0 up to below 1, fixed by index and salt, and without a draw from `chance`.
 */
function hash(index: number, salt: number): number {
  return fract(Math.sin(127.1 * index + 311.7 * salt) * 43758.5453);
}
