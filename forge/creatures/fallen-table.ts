// Finds the heads in the pictures of the fallen, and writes the table by which a knockout lets stars circle above them.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { Vector3 } from 'three';
import { SPECIES_IDS } from '../../src/game/rules/creatures';
import { collectVertices } from '../../src/stage/kit3d/still-light';
import { ROOT } from '../../tools/paths';
import { type Form, formsOf } from './forms';
import { inPicture } from './pictures/painter';
import { FALLEN } from './pictures/pictures';
import { Subject } from './pictures/subject';
import { fallenView } from './pictures/views';

const TABLE = join(ROOT, 'src/rooms/ranked/screens/fallen-heads.ts');

export async function writeFallenTable(): Promise<void> {
  const rows: string[] = [];
  for (const species of SPECIES_IDS) {
    const heads: string[] = [];
    for (const form of formsOf([species])) heads.push(`[${(await headIn(form)).join(', ')}]`);
    rows.push(`  ${species}: [${heads.join(', ')}],\n`);
  }
  const lines = [
    '// Where the heads of the fallen have their tops, in hundredths of the picture from its upper left, for cub, youth and elder.',
    '// Measured by `npm run forge -- creatures fallen`; do not edit.',
    "import type { SpeciesId } from '../../../game/rules/creatures';\n",
    `export const FALLEN_HEADS: Readonly<Record<SpeciesId, readonly (readonly number[])[]>> = {\n${rows.join('')}};\n`,
  ];
  writeFileSync(TABLE, lines.join('\n'));
}

/** The `crown` bone lies in the middle of a skull of radius 1. */
async function headIn(form: Form): Promise<number[]> {
  const subject = await Subject.of(form);
  const view = fallenView(subject);
  const crown = subject.bone('crown');
  const radius = crown.getWorldScale(new Vector3()).y;
  const top = new Vector3(0, radius, 0)
    .applyQuaternion(view.camera.quaternion)
    .add(crown.getWorldPosition(new Vector3()));
  const head = inPicture(top, view);

  const points = collectVertices(subject.scene).map((point) => inPicture(point, view));
  const [left, right] = [Math.min, Math.max].map((most) => points.reduce((far, { x }) => most(far, x), 0.5));
  const [upper, lower] = [Math.min, Math.max].map((most) => points.reduce((far, { y }) => most(far, y), 0.5));
  const height = lower - upper;
  const width = Math.max(right - left, height / FALLEN.rise);
  return [0.5 + (head.x - (left + right) / 2) / width, (head.y - upper) / height].map((share) =>
    Math.round(100 * share),
  );
}
