// The soft body as a dense, coloured, weighted mesh. Crisp markings are cut into it like inlay.
import { lerp, smoothstep } from '../../../src/game/core/numbers';
import type { Rgb } from '../sculpt/color';
import type { Creature, Marking } from '../sculpt/creature';
import type { Soft } from '../sculpt/field';
import { join, type Mesh, type Vertex, type Weights } from '../sculpt/mesh';
import { mix, scale, step, unit, type V3, ZERO } from '../sculpt/vector';
import { surfaceOf } from './mesher';

interface SkinVertex extends Vertex {
  /** How much of it belongs to each bone or named island; markings choose by these. */
  regions: Weights;
}

interface Skin extends Mesh {
  vertices: SkinVertex[];
}

const CELL = [0.042, 0.05, 0.062];
/** How fast a shape's say fades with distance. */
const FALLOFF = { color: 30, region: 14, bone: 9 };
/** Islands that are part of the creature's own hide, and so go by their bones' names. */
const HIDE = /^(body|jaw|stone)/;

/**
 * Islands are meshed apart and joined last, so a marking's cuts stay within one island. Markings
 * go on in list order, linings after them, and a later one paints over an earlier one.
 */
export function bakeSkin(creature: Creature): Mesh {
  const islands = [...new Set(creature.softs.map(({ island }) => island))];
  return join(
    islands.map((name) => {
      const { points, triangles } = surfaceOf(
        creature.softs.filter(({ island }) => island === name),
        CELL[creature.stage],
      );
      const skin = {
        vertices: points.map(({ at, normal, near }) => skinVertex(at, normal, near)),
        triangles,
      };
      for (const marking of [...creature.markings, ...creature.linings])
        (marking.soft > 0 ? airbrush : inlay)(skin, marking);
      return skin;
    }),
  );
}

/**
 * Needs at least one shape in `near` that does not carve; otherwise the totals are zero and the
 * divisions give no numbers.
 */
function skinVertex(at: V3, normal: V3, near: readonly Soft[]): SkinVertex {
  const solid = near.filter(({ carve }) => !carve);
  const distances = solid.map((soft) => soft.distance(...at));
  const least = Math.min(...distances);
  // Measured from the nearest shape, which so has a say of 1. A shape 0.1 farther off keeps about
  // 0.05 of the colour, but 0.41 of the bone weight.
  const say = (index: number, falloff: number): number => Math.exp(-falloff * (distances[index] - least));
  const shares = (falloff: number, nameOf: (soft: Soft) => string): Weights => {
    const most: Record<string, number> = {};
    // Each name takes its strongest shape, not the sum, so a bone made of many small shapes does
    // not outweigh its neighbours. The shares are then scaled to add up to 1.
    for (const [index, soft] of solid.entries())
      most[nameOf(soft)] = Math.max(most[nameOf(soft)] ?? 0, say(index, falloff));
    const total = Object.values(most).reduce((sum, share) => sum + share, 0);
    for (const name in most) most[name] /= total;
    return most;
  };
  let color: Rgb = ZERO;
  let total = 0;
  for (const [index, soft] of solid.entries()) {
    color = step(color, soft.color, say(index, FALLOFF.color));
    total += say(index, FALLOFF.color);
  }
  return {
    at,
    normal,
    color: scale(color, 1 / total),
    glow: false,
    along: 0,
    weights: shares(FALLOFF.bone, ({ bone }) => bone),
    regions: shares(FALLOFF.region, ({ bone, island }) => (HIDE.test(island) ? bone : island)),
  };
}

function shareOf({ regions }: SkinVertex, on: RegExp): number {
  let share = 0;
  for (const name in regions) if (on.test(name)) share += regions[name];
  return share;
}

/**
 * The mask is negative inside the marking. On its edge the colour is half strength: a share of 0.8
 * gives 0.4. Glowing corners keep their colour.
 */
function airbrush({ vertices }: Skin, { color, on, mask, soft }: Marking): void {
  for (const corner of vertices) {
    const share = shareOf(corner, on);
    if (share < 0.01 || corner.glow) continue;
    corner.color = mix(
      corner.color,
      color,
      share * (1 - smoothstep(-soft, soft, mask(corner.at, corner.normal))),
    );
  }
}

/** Splits every triangle that the marking's edge runs through, and gives each side its own corners. */
function inlay(skin: Skin, { color, on, mask, glow }: Marking): void {
  const { vertices, triangles } = skin;
  // Negative means inside, and it takes both a share above one half and a negative mask. With a
  // share below about 0.08 the mask is not even asked.
  const values = vertices.map((corner) => {
    const outside = (0.5 - shareOf(corner, on)) * 0.6;
    return outside > 0.25 ? outside : Math.max(outside, mask(corner.at, corner.normal));
  });
  // Keyed by edge, so two triangles that share an edge also share its new corners and no crack
  // opens.
  const cuts = new Map<number, number>();
  /** The new corner between an inner and an outer one; its outer twin follows it in the list. */
  const cut = (from: number, to: number): number => {
    const [inner, outer] = values[from] < 0 ? [from, to] : [to, from];
    const key = inner * values.length + outer;
    if (!cuts.has(key)) {
      // With -0.1 inside and 0.3 outside the cut lies at 0.25, drawn in to 0.26. Staying between
      // 0.02 and 0.98 keeps it off the old corners, where slivers of no area would arise.
      const between = blended(
        vertices[inner],
        vertices[outer],
        lerp(0.02, 0.98, values[inner] / (values[inner] - values[outer])),
      );
      // `push` returns the new length, so two less is the place of the inner twin.
      cuts.set(key, vertices.push({ ...between, color, glow }, between) - 2);
    }
    // Picks the twin on the side of `from`: `cut(a, b)` and `cut(b, a)` share a place but not a
    // colour.
    return (cuts.get(key) ?? 0) + (values[from] < 0 ? 0 : 1);
  };
  // The end is fixed beforehand, so triangles added below are not cut again by this marking.
  for (let index = 0, end = triangles.length; index < end; index += 3) {
    const inside =
      Number(values[triangles[index]] < 0) +
      Number(values[triangles[index + 1]] < 0) +
      Number(values[triangles[index + 2]] < 0);
    if (inside === 0 || inside === 3) continue;
    // Finds the one corner that differs from the other two. Turning the list to begin there keeps
    // the winding, and with it the side that faces out.
    const lone = [0, 1, 2].findIndex((corner) => values[triangles[index + corner]] < 0 === (inside === 1));
    const [a, b, c] = [0, 1, 2].map((corner) => triangles[index + ((lone + corner) % 3)]);
    // The lone corner keeps the tip in the old slot; the four-sided rest becomes two new
    // triangles.
    [triangles[index], triangles[index + 1], triangles[index + 2]] = [a, cut(a, b), cut(a, c)];
    triangles.push(cut(b, a), b, c, cut(b, a), c, cut(c, a));
  }
  // Painting comes last, because the cuts blend the old colours. Done earlier, the marking would
  // bleed into the outer twins.
  for (const [index, value] of values.entries())
    if (value < 0) Object.assign(vertices[index], { color, glow });
}

/**
 * Weights, regions and glow cannot be mixed here, so they come whole from the nearer corner. The
 * weight records are shared with it, not copied.
 */
function blended(from: SkinVertex, to: SkinVertex, share: number): SkinVertex {
  const nearer = share < 0.5 ? from : to;
  return {
    ...nearer,
    at: mix(from.at, to.at, share),
    normal: unit(mix(from.normal, to.normal, share)),
    color: mix(from.color, to.color, share),
  };
}
