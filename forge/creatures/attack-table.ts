// Fires each form's basic attack once, and writes how far it reaches: a match warns of it on the floor.
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { SPECIES_IDS } from '../../src/game/rules/creatures';
import { probeAttack } from '../../src/stage/match3d/hud/aim/attack-probe';
import { ROOT } from '../../tools/paths';
import { STAGES } from './forms';

const TABLE = join(ROOT, 'src/stage/match3d/hud/aim/attack-table.ts');

export function writeAttackTable(): void {
  const rows = SPECIES_IDS.map((sp) => {
    const reaches = STAGES.map((stage) => {
      const { len, hw, spread } = probeAttack({ sp, stage });
      return `    { len: ${rounded(len)}, hw: ${rounded(hw)}, spread: ${rounded(spread)} },\n`;
    });
    return `  ${sp}: [\n${reaches.join('')}  ],\n`;
  });
  const lines = [
    "// How far each form's basic attack reaches, for cub, youth and elder.",
    '// Measured by `npm run forge -- creatures attacks`; do not edit.',
    "import type { SpeciesId } from '../../../../game/rules/creatures';",
    "import type { AttackReach } from './attack-probe';\n",
    `export const ATTACK_TABLE: Readonly<Record<SpeciesId, readonly AttackReach[]>> = {\n${rows.join('')}};\n`,
  ];
  writeFileSync(TABLE, lines.join('\n'));
}

function rounded(value: number): number {
  return Number(value.toFixed(3));
}
