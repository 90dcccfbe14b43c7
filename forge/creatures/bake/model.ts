// From a design to the two files of a form: the full model and the light one for foes.
import { MeshoptSimplifier } from 'meshoptimizer';
import type { Stage } from '../../../src/game/rules/creatures';
import { Creature, type Design } from '../sculpt/creature';
import { compact, inkLine, join, type Mesh } from '../sculpt/mesh';
import { distance } from '../sculpt/vector';
import { toGlb } from './glb';
import { LEVELS, type Level, type LevelName } from './levels';
import { occluded } from './occlusion';
import { bakeSkin } from './skin';

/** How much the simplifier minds normals and colours, against shape. */
const CARE = [0.1, 0.1, 0.1, 0.35, 0.35, 0.35];

/** With a `line`, the light model has one of that width round it. */
export async function bakeModels(
  design: Design,
  stage: Stage,
  line = 0,
): Promise<Record<LevelName, Uint8Array>> {
  await MeshoptSimplifier.ready;
  const creature = new Creature(stage);
  design(creature);
  const dense = cleaned(join([bakeSkin(creature), ...creature.pieces]));
  const features = {
    hero: cleaned(join(creature.features.fine)),
    foe: cleaned(join(creature.features.coarse)),
  };
  const body = occluded(simplified(dense, LEVELS.hero.triangles - features.hero.triangles.length / 3, false));
  return {
    hero: await fitted(creature, body, features.hero, LEVELS.hero),
    foe: await fitted(creature, body, features.foe, LEVELS.foe, line),
  };
}

/** Drops triangles until the file is small enough. */
async function fitted(
  creature: Creature,
  body: Mesh,
  features: Mesh,
  level: Level,
  line = 0,
): Promise<Uint8Array> {
  let budget = level.triangles - features.triangles.length / 3;
  while (budget > level.triangles / 4) {
    const shown = simplified(body, budget, true);
    const mesh = join([shown, features, ...(line > 0 ? [inkLine(shown, line)] : [])]);
    const bytes = await toGlb(creature, mesh, level);
    if (bytes.length <= level.bytes && mesh.triangles.length / 3 <= level.triangles) return bytes;
    budget *= Math.min(0.97, (level.bytes / bytes.length) ** 1.7);
  }
  throw new Error(`too many parts for ${level.bytes} bytes`);
}

/** `loose` lets edges between colours and facets give way too. */
function simplified(mesh: Mesh, triangles: number, loose: boolean): Mesh {
  if (mesh.triangles.length / 3 <= triangles) return mesh;
  const places = new Float32Array(mesh.vertices.length * 3);
  const looks = new Float32Array(mesh.vertices.length * CARE.length);
  for (const [index, { at, normal, color }] of mesh.vertices.entries()) {
    places.set(at, index * 3);
    looks.set(normal, index * CARE.length);
    looks.set(color, index * CARE.length + 3);
  }
  const care = loose ? CARE.map((weight) => weight * 0.6) : CARE;
  const [kept] = MeshoptSimplifier.simplifyWithAttributes(
    new Uint32Array(mesh.triangles),
    places,
    3,
    looks,
    CARE.length,
    care,
    null,
    Math.floor(triangles) * 3,
    1,
    loose ? ['Permissive', 'Prune'] : [],
  );
  return compact(mesh.vertices, kept);
}

/** Without the triangles that have shrunk to nothing at tips and poles. */
function cleaned({ vertices, triangles }: Mesh): Mesh {
  const kept: number[] = [];
  for (let index = 0; index < triangles.length; index += 3) {
    const [a, b, c] = [
      vertices[triangles[index]].at,
      vertices[triangles[index + 1]].at,
      vertices[triangles[index + 2]].at,
    ];
    if (Math.min(distance(a, b), distance(b, c), distance(c, a)) > 1e-7)
      kept.push(triangles[index], triangles[index + 1], triangles[index + 2]);
  }
  return compact(vertices, kept);
}
