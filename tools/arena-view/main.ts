// Development page: /tools/arena-view/?arena=canyons&q=high&view=match&ground=painted&winter=1
import { urlSwitch } from '../../src/base/platform/address';
import { connectPage } from '../../src/base/platform/page-services';
import { createDuel } from '../../src/game/sim';
import { isTierName } from '../../src/stage/kit3d/quality/tiers';
import { Stage } from '../../src/stage/kit3d/stage';
import { prepareDressing } from '../../src/stage/match3d/dressing';
import { arenaChoices } from './arenas';
import { ArenaViewer } from './viewer';

const WALK_SPEED = 600;
/**
 * One player for each of two teams; the viewer's marker starts in the place of the first.
 */
const PLAYERS = [0, 1].map((team) => ({ sp: 'blazelion' as const, lvl: 1, team }));

connectPage();
const choices = arenaChoices();
/**
 * A missing or unknown name falls back to the first arena.
 */
const choice = choices.get(urlSwitch('arena') ?? '') ?? [...choices.values()][0];
const canvas = document.querySelector('canvas');
const form = document.querySelector('form');
const output = document.querySelector('output');
if (!canvas || !form || !output) throw new Error('the arena view lacks its canvas or its form');

const tier = urlSwitch('q');
const stage = new Stage(canvas, isTierName(tier) ? tier : 'high');
// Awaited before the viewer exists, because its constructor builds the arena in one go and cannot
// wait for the dressing.
await prepareDressing(choice.biome, stage.quality);
/**
 * The options are spread last, so a choice could replace the seed or the players.
 */
const viewer = new ArenaViewer(stage, createDuel({ seed: 1, players: PLAYERS, ...choice.options }), choice);
viewer.above = urlSwitch('view') === 'above';
wireForm(form);
run(output);

/** Every choice is a switch of the address, so a change simply loads the page again. */
function wireForm(form: HTMLFormElement): void {
  // The names must be in the menu before the next line sets its value, since a select cannot take
  // a value it has no option for. A switch missing from the address leaves the select as it was.
  form.querySelector('select')?.append(...[...choices.keys()].map((name) => new Option(name)));
  for (const select of form.querySelectorAll('select')) select.value = urlSwitch(select.name) ?? select.value;
  for (const box of form.querySelectorAll('input')) box.checked = urlSwitch(box.name) === '1';
  form.addEventListener('change', () => form.submit());
}

function run(output: HTMLOutputElement): void {
  // Keys that are down at the moment. As a set it takes the repeated keydown events of a held key
  // without counting them twice.
  const held = new Set<string>();
  // Gives 1, -1 or 0; two opposite keys held together cancel out.
  const axis = (less: string, more: string) => Number(held.has(more)) - Number(held.has(less));
  window.addEventListener('keydown', (event) => held.add(event.key));
  window.addEventListener('keyup', (event) => held.delete(event.key));
  let last = performance.now();
  const frame = () => {
    const now = performance.now();
    // Capped at a tenth of a second, so after a pause, as in a hidden tab, the walker moves at
    // most 60 units along an axis instead of leaping.
    const dt = Math.min(0.1, (now - last) / 1000);
    last = now;
    // The walker moves before `advance`, which places the marker and the camera by it.
    viewer.walker.x += axis('ArrowLeft', 'ArrowRight') * WALK_SPEED * dt;
    viewer.walker.y += axis('ArrowUp', 'ArrowDown') * WALK_SPEED * dt;
    viewer.advance(dt);
    const { calls, triangles } = viewer.draw();
    output.value = `built in ${Math.round(viewer.buildMs)} ms, ${calls} draw calls, ${triangles} triangles`;
    requestAnimationFrame(frame);
  };
  requestAnimationFrame(frame);
}
