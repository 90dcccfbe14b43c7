// `npm run forge -- creatures [check | sheet | fallen | measure | attacks] [species …] [options]`; the README has the details.
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { availableParallelism } from 'node:os';
import { parseArgs } from 'node:util';
import { isSpeciesId, SPECIES_IDS, type SpeciesId } from '../../src/game/rules/creatures';
import { showProgress, writePublic } from '../kit/output';
import { writeAttackTable } from './attack-table';
import { writeBodyTable } from './bodies';
import { findFaults } from './check';
import { writeFallenTable } from './fallen-table';
import { writeFormTable } from './form-table';
import { formsOf, MODEL_FOLDER, modelIds } from './forms';
import { writeSheet } from './pictures/sheets';
import type { Job } from './worker';

/**
 * `parseArgs` yields only strings and booleans, so `jobs` stays text until `make` converts it; an
 * option not listed here throws.
 */
const OPTIONS = {
  jobs: { type: 'string', default: String(availableParallelism()) },
  'models-only': { type: 'boolean', default: false },
  view: { type: 'string', default: 'stages' },
  out: { type: 'string', default: 'sheet.png' },
} as const;

/**
 * Only the first positional can be a command. Any other word falls through to the full build and
 * is read as a species, so a misspelt `chek` ends in "no such species: chek".
 */
export async function make(args: string[]): Promise<void> {
  const { values, positionals } = parseArgs({ args, options: OPTIONS, allowPositionals: true });
  const [command] = positionals;
  if (command === 'sheet') return writeSheet(values.view, chosenSpecies(positionals.slice(1)), values.out);
  if (command === 'check') return check(chosenSpecies(positionals.slice(1)));
  if (command === 'attacks') return writeAttackTable();
  if (command === 'measure') {
    await writeBodyTable();
    return writeFormTable();
  }

  // Text that is no number, and 0, become 1, and a negative count is raised to 1, so at least one
  // worker runs.
  const processes = Math.max(1, Number(values.jobs) || 1);
  const jobs = (names: readonly string[], makes: Job['makes']): Job[] =>
    formsOf(chosenSpecies(names)).map((form) => ({ ...form, makes }));
  if (command === 'fallen') {
    await runJobs(jobs(positionals.slice(1), 'fallen'), processes);
    return writeFallenTable();
  }

  // Without a command word the names start at the first positional. A failed job throws here, and
  // then neither the lists nor the tables are written.
  await runJobs(jobs(positionals, values['models-only'] ? 'models' : 'all'), processes);
  writeLists();
  if (!values['models-only']) {
    await writeBodyTable();
    await writeFallenTable();
  }
  await writeFormTable();
}

async function check(species: readonly SpeciesId[]): Promise<void> {
  const faults = await findFaults(formsOf(species));
  if (faults.length > 0) throw new Error(`${faults.length} faults\n${faults.join('\n')}`);
  console.log(
    `creatures: ${formsOf(species).flatMap(modelIds).length * 2} models and their pictures are sound`,
  );
}

/**
 * No names means every species, and one unknown name stops the command before its work starts.
 * Duplicates stay, so a species named twice gets its jobs twice.
 */
function chosenSpecies(names: readonly string[]): readonly SpeciesId[] {
  const unknown = names.filter((name) => !isSpeciesId(name));
  if (unknown.length > 0) throw new Error(`no such species: ${unknown.join(', ')}`);
  return names.length > 0 ? names.filter(isSpeciesId) : SPECIES_IDS;
}

async function runJobs(jobs: readonly Job[], processes: number): Promise<void> {
  // The workers share this queue; `shift` takes a job off in one step, so no two of them get the
  // same one.
  const waiting = [...jobs];
  const failures: string[] = [];
  let done = 0;
  const work = async (): Promise<void> => {
    const worker = fork(new URL('./worker.ts', import.meta.url));
    // Set up before the first job is sent and shaped like a message's arguments, so that a
    // worker's death settles the race below instead of leaving it waiting forever.
    const ended = once(worker, 'exit').then(() => [{ failure: 'a worker ended early' }]);
    for (let job = waiting.shift(); job && worker.connected; job = waiting.shift()) {
      worker.send(job);
      const [{ failure }] = await Promise.race([once(worker, 'message'), ended]);
      if (failure) failures.push(failure);
      showProgress('creatures', ++done, jobs.length);
    }
    worker.kill();
  };
  await Promise.all(Array.from({ length: Math.min(processes, jobs.length) }, work));
  if (failures.length > 0) throw new Error(failures.join('\n'));
}

/**
 * `formsOf()` gets no names here, so the lists hold every species even when the run made only one.
 */
function writeLists(): void {
  const json = (value: unknown): string => `${JSON.stringify(value)}\n`;
  const ids = formsOf().flatMap(modelIds).sort();
  writePublic('3d/creatures.json', json(ids));
  writePublic('3d/stills.json', json(ids));
  writePublic(
    `${MODEL_FOLDER}still-source.json`,
    json(Object.fromEntries(SPECIES_IDS.map((id) => [id, 'render']))),
  );
}
