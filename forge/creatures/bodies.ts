// Measures each form's bare body, and writes the table by which a match sizes its fighters.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { PerspectiveCamera } from 'three';
import { SPECIES_IDS } from '../../src/game/rules/creatures';
import type { BodyMeasure } from '../../src/stage/kit3d/models/body-measure';
import { Figure } from '../../src/stage/viewers/creature/figure';
import {
  centreAndProfile,
  FIT_MARGINS,
  fitFootprint,
  platformCamera,
  platformEllipse,
} from '../../src/stage/viewers/creature/framing/footprint';
import { IdleLife } from '../../src/stage/viewers/creature/idle-life';
import { DEFAULT_PLATFORM } from '../../src/stage/viewers/protocol/framing';
import { ROOT } from '../../tools/paths';
import { type Form, formsOf } from './forms';
import { type Posed, Subject } from './pictures/subject';
import { Creature } from './sculpt/creature';
import type { Soft } from './sculpt/field';
import { DEGREE, distance, mix, type V3 } from './sculpt/vector';
import { DESIGNS } from './species';

const TABLE = join(ROOT, 'src/stage/kit3d/models/body-table.ts');
/** Crisp pieces are never body; of the soft shapes, those on these bones are not either. */
const ORNAMENT = /^(tail|wing|crown|float|ear)/;
const CELL = 0.125;
const MATCH_ELEVATION = 60 * DEGREE;

/** Run it when the models are written: their height is read from the files. */
export async function writeBodyTable(): Promise<void> {
  const rows: string[] = [];
  for (const species of SPECIES_IDS) {
    const measures = await Promise.all(formsOf([species]).map(measureBody));
    rows.push(`  ${species}: [\n${measures.map((measure) => `    ${literal(measure)},\n`).join('')}  ],\n`);
  }
  const lines = [
    "// Each form's bare body, for cub, youth and elder.",
    '// Measured by `npm run forge -- creatures`; do not edit.',
    "import type { SpeciesId } from '../../../game/rules/creatures';",
    "import type { BodyMeasure } from './body-measure';\n",
    `export const BODY_TABLE: Readonly<Record<SpeciesId, readonly BodyMeasure[]>> = {\n${rows.join('')}};\n`,
  ];
  writeFileSync(TABLE, lines.join('\n'));
}

async function measureBody(form: Form): Promise<BodyMeasure> {
  const creature = new Creature(form.stage);
  DESIGNS[form.species](creature);
  const model = await Subject.of(form);
  const whole = model.restBox();
  const points = bodyPoints(creature);
  const [[left, right], [, height], [rear, front]] = [0, 1, 2].map((axis) => rangeOf(points, axis));
  return {
    height,
    width: right - left,
    length: front - rear,
    middle: points.reduce((sum, at) => sum + at[2], 0) / points.length,
    bulk: bulkOf(points),
    top: whole.max.y - whole.min.y,
    spread: bulkOf(surfacePoints(model.posed())),
    fit: await platformFit(form, model),
  };
}

async function platformFit({ species, stage }: Form, { scene, clips }: Subject): Promise<number> {
  const figure = new Figure({ sp: species, stage, url: '' }, { scene, clips: [...clips] });
  const profile = await centreAndProfile(figure, new IdleLife(figure, false).gestures);
  const camera = new PerspectiveCamera();
  const ellipse = platformEllipse(1, 1, DEFAULT_PLATFORM);
  platformCamera(camera, 1, ellipse);
  const { k } = fitFootprint(camera, ellipse, profile, FIT_MARGINS.livelyFill);
  return Math.round(100 * k * figure.normaliser.scale.x);
}

/** Points that fill the body, with the head as large as the finished model wears it. */
function bodyPoints(creature: Creature): V3[] {
  const neck = creature.joint('head');
  const hollows = creature.softs.filter(({ carve }) => carve);
  const solids = creature.softs.filter(({ carve, bone }) => !carve && !ORNAMENT.test(bone));
  return solids.flatMap((soft) => {
    const carved = (at: V3): boolean =>
      hollows.some((hollow) => hollow.island === soft.island && hollow.distance(...at) < 0);
    const points = pointsIn(soft).filter((at) => at[1] >= 0 && !carved(at));
    return /^(head|jaw)$/.test(soft.bone) ? points.map((at) => mix(neck, at, creature.headSize)) : points;
  });
}

function pointsIn({ center, reach, distance }: Soft): V3[] {
  const stops = (middle: number): number[] =>
    Array.from({ length: Math.ceil((2 * reach) / CELL) + 1 }, (_, index) => middle - reach + index * CELL);
  const [xs, ys, zs] = center.map(stops);
  const points: V3[] = [];
  for (const x of xs)
    for (const y of ys) for (const z of zs) if (distance(x, y, z) < 0) points.push([x, y, z]);
  return points;
}

function surfacePoints({ vertices, triangles }: Posed): V3[] {
  const between = (from: V3, to: V3): V3[] => {
    const steps = Math.ceil(distance(from, to) / CELL) || 1;
    return Array.from({ length: steps + 1 }, (_, step) => mix(from, to, step / steps));
  };
  const points: V3[] = [];
  for (let index = 0; index < triangles.length; index += 3) {
    const [a, b, c] = triangles.slice(index, index + 3).map((corner) => vertices[corner].at.toArray());
    points.push(...between(a, b).flatMap((onEdge) => between(onEdge, c)));
  }
  return points;
}

function rangeOf(points: readonly V3[], axis: number): [least: number, most: number] {
  return [
    points.reduce((least, at) => Math.min(least, at[axis]), Infinity) - CELL / 4,
    points.reduce((most, at) => Math.max(most, at[axis]), -Infinity) + CELL / 4,
  ];
}

function bulkOf(points: readonly V3[]): number {
  return Math.sqrt((areaFromAbove(points, 0, 2) + areaFromAbove(points, 2, 0)) / 2);
}

/** What the points cover as the match's camera sees them, with one axis across the screen and one into it. */
function areaFromAbove(points: readonly V3[], across: number, into: number): number {
  const covered = new Set<string>();
  for (const at of points) {
    const up = at[1] * Math.cos(MATCH_ELEVATION) - at[into] * Math.sin(MATCH_ELEVATION);
    covered.add(`${Math.round(at[across] / CELL)} ${Math.round(up / CELL)}`);
  }
  return covered.size * CELL * CELL;
}

function literal(measure: BodyMeasure): string {
  const fields = Object.entries(measure).map(([name, value]) => `${name}: ${Number(value.toFixed(2))}`);
  return `{ ${fields.join(', ')} }`;
}
