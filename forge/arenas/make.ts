// Solves the arena plans and writes them into the game as level data.
// `npm run forge -- arenas sheet <folder>` draws the committed arenas from above instead.

import { writeFile } from 'node:fs/promises';
import { ARENA_FEATURES } from '../../src/game/arenas/data/features';
import { bushCluster, mirrorItem } from '../../src/game/arenas/field';
import type { DressingProp, Point } from '../../src/game/arenas/types';
import { entriesOf } from '../../src/game/core/records';
import { hashSeed, randomStream } from '../../src/game/core/rng';
import { type SolvedClassic, solveClassic } from './classic';
import { EDGE_PLANS, traceEdges } from './edges';
import { solveExtra } from './extra';
import type { FittedWall } from './fit';
import { CLASSIC_PLANS } from './plans/classic';
import { CLASSIC_PROP_PLANS } from './plans/classic-props';
import { EXTRA_PLANS } from './plans/extra';
import { scatterProps } from './props';

type Row = [id: string, data: unknown];

const DATA_FOLDER = new URL('../../src/game/arenas/data/', import.meta.url);

/**
 * Everything is solved before the first write, so a plan that fails to solve leaves the four data
 * files as they were. The classic layouts come first because both the edges and the classic props
 * are worked out from them.
 */
export async function make(args: string[]): Promise<void> {
  // The drawing module is loaded only for this command, and the sheets go to the current folder
  // when none is given.
  if (args[0] === 'sheet') {
    const { drawSheets } = await import('./sheet');
    return drawSheets(args[1] ?? '.');
  }
  const solved = new Map<string, SolvedClassic>(
    entriesOf(CLASSIC_PLANS).map(([id, plan]) => [id, solveClassic(id, plan)]),
  );
  // Edge and prop plans name their layout by a plain string, so a name without a plan stops the
  // run here.
  const classic = (id: string): SolvedClassic => {
    const layout = solved.get(id);
    if (!layout) throw new Error(`no plan for ${id}`);
    return layout;
  };
  for (const [id, { girth }] of solved)
    console.log(`${id}: walls at ${girth.toFixed(2)} of their drawn girth`);
  const layouts = [...solved].map(([id, layout]): Row => [id, storedLayout(layout)]);
  const edges = entriesOf(EDGE_PLANS).map(([id, plan]): Row => {
    const { walls, water } = classic(id);
    const outlines = walls.map((wall) => wall.outline);
    return [id, traceEdges(plan, outlines, water)];
  });
  // Walls of these arenas are already fitted in their plan; the solver adds bushes, spawns and
  // props around the gates and reactive props from the game's own data.
  const extras = entriesOf(EXTRA_PLANS).map(([id, plan]): Row => {
    const { reactive, features } = ARENA_FEATURES[id];
    const { bushes, spawns, props } = solveExtra(id, plan, reactive, features.gates);
    const walls = plan.walls.map(storedWall);
    return [id, { walls, ponds: plan.ponds, bushes, spawns: flat(spawns), props: props.map(storedProp) }];
  });
  const classicProps = entriesOf(CLASSIC_PROP_PLANS).map(([id, plan]): Row => {
    const ground = propGround(classic(plan.layout), plan.layout === 'mirror');
    // The seed comes from the row's id and not its layout, so mirror and santa share their ground
    // but scatter differently. Renaming an id reshuffles its props.
    return [id, scatterProps(plan, ground, randomStream(hashSeed(`props-${id}`))).map(storedProp)];
  });
  await writeData('layouts', 'LAYOUTS', 'StoredLayout', layouts);
  await writeData('edges', 'EDGES', 'StoredEdge[]', edges);
  await writeData('extra', 'EXTRA_LAYOUTS', 'StoredExtra', extras);
  await writeData('props', 'CLASSIC_PROPS', 'StoredProp[]', classicProps);
}

/**
 * Two points (1, 2) and (3, 4) become 1, 2, 3, 4, so readers must take the numbers in pairs.
 */
const flat = (points: Point[]) => points.flatMap(({ x, y }) => [x, y]);
const storedProp = ({ x, y, k, s, rot }: DressingProp) => [x, y, k, s, rot];
const storedWall = ({ x, y, r, thick, outline }: FittedWall) => ({ x, y, r, thick, outline: flat(outline) });

function storedLayout({ walls, water, bushes, spawns }: SolvedClassic) {
  return { walls: walls.map(storedWall), water: water.map(flat), bushes, spawns: flat(spawns) };
}

function propGround({ walls, water, bushes, spawns }: SolvedClassic, mirrored: boolean) {
  // Bush tuples are opened into circles before this runs, so each item mirrored has a position of
  // its own. Walls and water skip this step.
  const whole = <Piece extends Point>(half: Piece[]) =>
    mirrored ? [...half, ...half.map(mirrorItem)] : half;
  return {
    blocking: [...walls.map((wall) => wall.outline), ...water],
    bushes: whole(bushes.flatMap((bush) => ('r' in bush ? [bush] : bushCluster(...bush)))),
    spawns: whole(spawns),
  };
}

async function writeData(file: string, name: string, type: string, rows: Row[]): Promise<void> {
  const ids = rows.map(([id]) => `'${id}'`).join(' | ');
  // The import needs the bare type name, so StoredEdge[] is imported as StoredEdge while the
  // record keeps the brackets.
  const text = [
    '// Made by `npm run forge -- arenas` from forge/arenas/plans. Change the plans, not this file.',
    '',
    `import type { ${type.replace('[]', '')} } from '../stored';`,
    '',
    '// biome-ignore format: one piece a line',
    `export const ${name}: Record<${ids}, ${type}> = ${source(Object.fromEntries(rows), '')};`,
    '',
  ].join('\n');
  await writeFile(new URL(`${file}.ts`, DATA_FOLDER), text);
}

/** Source text with every list of pieces broken into lines and every piece on one. */
function source(value: unknown, indent: string): string {
  if (typeof value === 'string') return `'${value}'`;
  if (typeof value !== 'object' || value === null) return String(value);
  const inner = `${indent}  `;
  // Optional fields left undefined, such as a wall's thick, are dropped from the written text.
  const members = Object.entries(value).filter(([, member]) => member !== undefined);
  const parts = members.map(
    ([key, member]) => (Array.isArray(value) ? '' : `${key}: `) + source(member, inner),
  );
  const [open, close] = Array.isArray(value) ? ['[', ']'] : ['{', '}'];
  // An array breaks when its first entry is an object or array, an object only when one of its
  // members did. So [1, 2] stays on one line and [[1, 2], [3, 4]] takes one line for each pair.
  const holdsPieces = Array.isArray(value)
    ? typeof value[0] === 'object'
    : parts.some((part) => part.includes('\n'));
  if (!holdsPieces) return open + parts.join(', ') + close;
  return `${open}\n${parts.map((part) => `${inner}${part},\n`).join('')}${indent}${close}`;
}
