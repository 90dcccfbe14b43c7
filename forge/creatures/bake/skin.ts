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

export function bakeSkin(c: Creature): Mesh {
  const islands = [...new Set(c.softs.map(({ island }) => island))];
  return join(
    islands.map((name) => {
      const { points, triangles } = surfaceOf(
        c.softs.filter(({ island }) => island === name),
        CELL[c.stage],
      );
      const skin = {
        vertices: points.map(({ at, normal, near }) => skinVertex(at, normal, near)),
        triangles,
      };
      for (const marking of [...c.markings, ...c.linings])
        (marking.soft > 0 ? airbrush : inlay)(skin, marking);
      return skin;
    }),
  );
}

function skinVertex(at: V3, normal: V3, near: readonly Soft[]): SkinVertex {
  const solid = near.filter(({ carve }) => !carve);
  const distances = solid.map((soft) => soft.distance(...at));
  const least = Math.min(...distances);
  const say = (i: number, falloff: number): number => Math.exp(-falloff * (distances[i] - least));
  const shares = (falloff: number, nameOf: (soft: Soft) => string): Weights => {
    const most: Record<string, number> = {};
    for (const [i, soft] of solid.entries())
      most[nameOf(soft)] = Math.max(most[nameOf(soft)] ?? 0, say(i, falloff));
    const total = Object.values(most).reduce((sum, share) => sum + share, 0);
    for (const name in most) most[name] /= total;
    return most;
  };
  let color: Rgb = ZERO;
  let total = 0;
  for (const [i, soft] of solid.entries()) {
    color = step(color, soft.color, say(i, FALLOFF.color));
    total += say(i, FALLOFF.color);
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
  const values = vertices.map((corner) => {
    const outside = (0.5 - shareOf(corner, on)) * 0.6;
    return outside > 0.25 ? outside : Math.max(outside, mask(corner.at, corner.normal));
  });
  const cuts = new Map<number, number>();
  /** The new corner between an inner and an outer one; its outer twin follows it in the list. */
  const cut = (a: number, b: number): number => {
    const [inner, outer] = values[a] < 0 ? [a, b] : [b, a];
    const key = inner * values.length + outer;
    if (!cuts.has(key)) {
      const between = blended(
        vertices[inner],
        vertices[outer],
        lerp(0.02, 0.98, values[inner] / (values[inner] - values[outer])),
      );
      cuts.set(key, vertices.push({ ...between, color, glow }, between) - 2);
    }
    return (cuts.get(key) ?? 0) + (values[a] < 0 ? 0 : 1);
  };
  for (let i = 0, end = triangles.length; i < end; i += 3) {
    const inside =
      Number(values[triangles[i]] < 0) +
      Number(values[triangles[i + 1]] < 0) +
      Number(values[triangles[i + 2]] < 0);
    if (inside === 0 || inside === 3) continue;
    const lone = [0, 1, 2].findIndex((k) => values[triangles[i + k]] < 0 === (inside === 1));
    const [a, b, c] = [0, 1, 2].map((k) => triangles[i + ((lone + k) % 3)]);
    [triangles[i], triangles[i + 1], triangles[i + 2]] = [a, cut(a, b), cut(a, c)];
    triangles.push(cut(b, a), b, c, cut(b, a), c, cut(c, a));
  }
  for (const [i, value] of values.entries()) if (value < 0) Object.assign(vertices[i], { color, glow });
}

function blended(a: SkinVertex, b: SkinVertex, t: number): SkinVertex {
  const nearer = t < 0.5 ? a : b;
  return {
    ...nearer,
    at: mix(a.at, b.at, t),
    normal: unit(mix(a.normal, b.normal, t)),
    color: mix(a.color, b.color, t),
  };
}
