// Measures the finished files of each form, and writes the table that spares a match doing so.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { type Box3, Group, Vector3 } from 'three';
import { SPECIES_IDS } from '../../src/game/rules/creatures';
import { measureStrides, type Strides } from '../../src/stage/kit3d/actor/strides';
import { meanLuma, SAMPLE_SIDE } from '../../src/stage/kit3d/ground-luma';
import type { FormMeasure, RestMeasure, StillMeasure } from '../../src/stage/kit3d/models/form-measure';
import { CREATURE_MODELS } from '../../src/stage/kit3d/models/model-table';
import { boxSizeRatio, opaqueBoxOf, SCAN_SIDE } from '../../src/stage/kit3d/models/stills';
import { digestFormFiles } from '../../tools/form-files';
import { ROOT } from '../../tools/paths';
import { publicPath } from '../kit/output';
import { FIGURE_FOLDER, type Form, formKey, formsOf, MODEL_FOLDER, modelIds } from './forms';
import { Subject } from './pictures/subject';

const TABLE = join(ROOT, 'src/stage/kit3d/models/form-table.ts');

/** Run it when models and pictures are written. */
export async function writeFormTable(): Promise<void> {
  const rows: string[] = [];
  for (const species of SPECIES_IDS) {
    const forms = await Promise.all(formsOf([species]).map(measureForm));
    rows.push(`  ${species}: [\n${forms.map(row).join('')}  ],\n`);
  }
  const lines = [
    "// What each form's models and still measure, for cub, youth and elder.",
    '// Measured by `npm run forge -- creatures`; do not edit.',
    "import type { SpeciesId } from '../../../game/rules/creatures';",
    "import type { FormMeasure } from './form-measure';\n",
    '/** The digest of the files that were measured. */',
    `export const FORM_FILES = '${digestFormFiles()}';\n`,
    `export const FORM_TABLE: Readonly<Record<SpeciesId, readonly FormMeasure[]>> = {\n${rows.join('')}};\n`,
  ];
  writeFileSync(TABLE, lines.join('\n'));
}

async function measureForm(form: Form): Promise<FormMeasure> {
  const [hero, foe] = await Promise.all([Subject.of(form, 'hero'), Subject.of(form, 'foe')]);
  return {
    hero: restMeasure(hero.restBox()),
    foe: restMeasure(foe.restBox()),
    strides: CREATURE_MODELS[form.species].matchStride ? stridesOf(hero) : {},
    still: await measureStill(form),
  };
}

function restMeasure({ min, max }: Box3): RestMeasure {
  const farthest = new Vector3(Math.max(max.x, -min.x), (max.y - min.y) / 2, Math.max(max.z, -min.z));
  return { low: min.y, high: max.y, reach: farthest.length() };
}

function stridesOf(subject: Subject): Strides {
  const { min, max } = subject.restBox();
  const actor = new Group().add(subject.scene);
  subject.scene.rotation.y = Math.PI / 2;
  subject.scene.scale.setScalar(1 / (max.y - min.y));
  return measureStrides(actor, subject.clips, 1);
}

async function measureStill(form: Form): Promise<StillMeasure> {
  const still = `${MODEL_FOLDER}${modelIds(form)[0]}.still-s.webp`;
  const box = opaqueBoxOf(await pixelsOf(still, SCAN_SIDE), SCAN_SIDE);
  const art = opaqueBoxOf(await pixelsOf(`${FIGURE_FOLDER}${formKey(form)}.webp`, SCAN_SIDE), SCAN_SIDE);
  return {
    top: box.t,
    bottom: box.b,
    luma: meanLuma(await pixelsOf(still, SAMPLE_SIDE)),
    growth: boxSizeRatio(art, box),
  };
}

/** Scaled as a page scales it. */
async function pixelsOf(path: string, side: number): Promise<Uint8ClampedArray> {
  const context = createCanvas(side, side).getContext('2d');
  context.drawImage(await loadImage(publicPath(path)), 0, 0, side, side);
  return context.getImageData(0, 0, side, side).data;
}

function row(form: FormMeasure): string {
  const parts = Object.entries(form).map(([name, numbers]) => `      ${name}: ${literal(numbers)},\n`);
  return `    {\n${parts.join('')}    },\n`;
}

/** A clip without planted feet has no stride. */
function literal(numbers: Readonly<Record<string, number | undefined>>): string {
  const fields = Object.entries(numbers).flatMap(([name, value]) =>
    value === undefined ? [] : `${name}: ${Number(value.toFixed(4))}`,
  );
  return fields.length > 0 ? `{ ${fields.join(', ')} }` : '{}';
}
