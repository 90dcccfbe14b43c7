// Measures the creatures' models and pictures, and writes the tables of src/stage/creatures2d/measured.
import { execFileSync } from 'node:child_process';
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { clamp } from '../../../src/game/core/numbers';
import { ROOT } from '../../../tools/paths';
import { FIGURE_FOLDER, formKey, formsOf, MODEL_FOLDER, modelIds } from '../../creatures/forms';
import { anchorOf } from './head';
import { outlineOf } from './outline';

const FOLDER = join(ROOT, 'src/stage/creatures2d/measured');
const ORIGIN = '// Measured by `npm run forge -- cosmetics measure`; do not edit.';

const PODIUM = { ref: [0.5, 0.918], max: [0.3, 0.2] };
/** Evens out half the difference in bulk between forms; corrections too small to see are left out. */
const ART_SCALE = { evenness: 0.25, least: 0.95, most: 1.12, noticed: 0.025 };

const FORMS = formsOf().sort((one, other) => formKey(one).localeCompare(formKey(other)));

export async function writeTables(): Promise<void> {
  await writeHatAnchors();
  await writeArtScale();
  await writePodiumFeet();
  execFileSync('npx', ['biome', 'format', '--write', FOLDER], { cwd: ROOT });
}

async function writeHatAnchors(): Promise<void> {
  const rows: [string, number[]][] = [];
  for (const form of FORMS)
    rows.push([formKey(form), (await anchorOf(form)).map((value) => rounded(value, 4))]);
  write('hat-anchors', [
    "// Where the head lies in each form's painted art.",
    ORIGIN,
    "import type { HatAnchor } from '../hats/seats';\n",
    `export const HAT_ANCHORS: Readonly<Record<string, HatAnchor>> = ${table(rows)};`,
  ]);
}

async function writeArtScale(): Promise<void> {
  const keys = FORMS.map(formKey);
  const areas = await Promise.all(
    keys.map(async (key) => (await outlineOf(`${FIGURE_FOLDER}thumb/${key}.webp`)).area),
  );
  const median = areas.toSorted((one, other) => one - other)[areas.length >> 1];
  const factorOf = (area: number) =>
    rounded(clamp((median / area) ** ART_SCALE.evenness, ART_SCALE.least, ART_SCALE.most), 2);
  const rows = keys.map((key, index) => [key, factorOf(areas[index])] as const);
  write('art-scale', [
    '// Factors on the painted art that make slim and bulky forms look about equally large.',
    `${ORIGIN}\n`,
    `export const ART_SCALE: Readonly<Record<string, number>> = ${table(rows.filter(([, factor]) => Math.abs(factor - 1) > ART_SCALE.noticed))};`,
  ]);
}

async function writePodiumFeet(): Promise<void> {
  const ids = FORMS.flatMap(modelIds).sort();
  const stills = await offsetsOf(ids, (id) => `${MODEL_FOLDER}${id}.still-s.webp`);
  const paintedArt = await offsetsOf(FORMS.map(formKey), (key) => `${FIGURE_FOLDER}${key}.webp`);
  write('podium-feet', [
    '// How far each picture must move for its feet to stand at `ref`.',
    ORIGIN,
    "import type { FeetTables } from '../podium/feet-tables';\n",
    `const STILLS: FeetTables['s'] = ${stills};\n`,
    `const PAINTED_ART: FeetTables['a'] = ${paintedArt};\n`,
    '/** A thumbnail is its still made small; a portrait shows no feet. */',
    `export const podiumFeetData = { v: 1, ref: [${PODIUM.ref}], max: [${PODIUM.max}], s: STILLS, t: STILLS, p: {}, a: PAINTED_ART };`,
  ]);
}

async function offsetsOf(ids: readonly string[], pathOf: (id: string) => string): Promise<string> {
  const rows: [string, number[]][] = [];
  for (const id of ids) {
    const { feet } = await outlineOf(pathOf(id));
    rows.push([
      id,
      feet.map((at, axis) => rounded(clamp(PODIUM.ref[axis] - at, -PODIUM.max[axis], PODIUM.max[axis]), 3)),
    ]);
  }
  return table(rows);
}

function table(rows: readonly (readonly [string, unknown])[]): string {
  return `{\n${rows.map(([key, value]) => `${JSON.stringify(key)}: ${JSON.stringify(value)},\n`).join('')}}`;
}

function rounded(value: number, decimals: number): number {
  return Number(value.toFixed(decimals));
}

function write(name: string, lines: readonly string[]): void {
  writeFileSync(join(FOLDER, `${name}.ts`), `${lines.join('\n')}\n`);
}
