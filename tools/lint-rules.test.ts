// A pattern of our own that matches nothing fails in silence, so each is tried on a line that it must refuse.
import { spawnSync } from 'node:child_process';
import { cpSync, mkdirSync, mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { dirname, join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { ROOT } from './paths';

const LINTER = join(ROOT, 'node_modules/@biomejs/biome/bin/biome');

/** A folder, a line of code in it, and the start of the complaint if there must be one. */
const CASES: [folder: string, code: string, complaint?: string][] = [
  ['rooms/zoo', 'element.innerHTML = name;', 'Text must not'],
  ['stage/zoo', "element?.insertAdjacentHTML('afterend', name);", 'Text must not'],
  ['base/ui', 'setFields(frame, { srcdoc: name });', 'Text must not'],
  ['rooms/zoo', 'Object.assign(save, { showEmots: true });', 'Fields must be checked'],
  ['pages', 'document.write(name);', 'Text must not'],
  ['rooms/zoo', "import 'lit-html/directives/unsafe-html.js';", 'Text must not'],
  ['rooms/zoo', "show(t('zoo.weight', { n: tons.toFixed(1) }));", 'Half the languages'],
  ['game/rules', 'use(Date.now());', 'The game band has no clock'],
  ['game/meta', 'use(new Date());', 'The game band has no clock'],
  ['game/rules', 'use(Math.random());', 'The game band has no chance'],
  ['game/rules', 'use(MV.economy);', 'The game band registers'],
  ['game/sim', 'use(Math.sin(angle));', 'Engines differ'],
  ['game/sim', 'use(new Date(now), Math.sqrt(area));'],
  ['rooms/zoo', 'use(Object.assign({}, ...tables));'],
  ['rooms/zoo', 'use(Date.now(), Math.random(), MV.economy, element.textContent);'],
];

// The linter runs on a throwaway project rather than on this one. Each case becomes a file of its
// own below `src`, in the folder it names, because the same code may be refused in one folder and
// allowed in another: `Date.now()` is refused in game/rules and passes in rooms/zoo.
it('the linter refuses markup sinks and English decimals everywhere, and clocks, chance and MV in the game band', () => {
  const project = mkdtempSync(join(tmpdir(), 'morvalo-lint-'));
  onTestFinished(() => rmSync(project, { recursive: true }));
  const patterns = readdirSync(join(ROOT, 'tools')).filter((name) => name.endsWith('.grit'));
  // The configuration and the patterns keep their places relative to each other.
  for (const file of ['biome.json', ...patterns.map((name) => `tools/${name}`)])
    cpSync(join(ROOT, file), join(project, file));
  for (const [index, [folder, code]] of CASES.entries()) {
    // The index in the file name is the only link from a printed complaint back to its case.
    const file = join(project, 'src', folder, `case-${index}.ts`);
    mkdirSync(dirname(file), { recursive: true });
    writeFileSync(file, code);
  }

  // One run covers all cases. The temporary folder is no repository, so version control is
  // switched off. The github format puts a complaint on one line, with the file's path and then
  // `::` before the message.
  const command = [LINTER, 'lint', '--vcs-enabled=false', '--reporter=github', 'src'];
  const lines = spawnSync(process.execPath, command, { cwd: project, encoding: 'utf8' }).stdout.split('\n');
  for (const [index, [, code, complaint]] of CASES.entries()) {
    // The extension belongs to the search: without it, case-1 would also collect the lines of
    // case-10 to case-14.
    const said = lines.filter((line) => line.includes(`case-${index}.ts`));
    // The list must match exactly, so a second complaint about the same file fails too, and a case
    // without a complaint must yield no line at all.
    expect(said, code).toEqual(complaint ? [expect.stringContaining(`::${complaint}`)] : []);
  }
});
