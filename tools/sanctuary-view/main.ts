// Development page: /tools/sanctuary-view/?save=full&island=earth&hour=12&q=high&zoom=0.6&grid=1&bare=1
// It plays the host of the sanctuary's 3D view, with a sanctuary that needs no app. `x` and `y` choose a map point.

import { urlSwitch } from '../../src/base/platform/address';
import { connectPage } from '../../src/base/platform/page-services';
import { setFields } from '../../src/game/core/records';
import { randomStream } from '../../src/game/core/rng';
import { newSaveRecord } from '../../src/game/meta/new-save';
import { enterSanctuary } from '../../src/game/meta/sanctuary/entering';
import { ISLAND_IDS, islandCenter } from '../../src/game/meta/sanctuary/islands';
import { START_ZONE } from '../../src/game/meta/sanctuary/land';
import type { SanctuaryMap } from '../../src/game/meta/save/parts/sanctuary';
import { FIXTURE_TIME } from '../../src/game/meta/testing/fixtures';
import { buildWholeSanctuary } from '../../src/game/meta/testing/sanctuary';
import { sanctuaryScene } from '../../src/stage/viewers/host/sanctuary-scene';
import { postViewerMessage, viewerMessageOf } from '../../src/stage/viewers/protocol/envelope';
import type { SanctuaryCamera, SanctuaryScene } from '../../src/stage/viewers/protocol/sanctuary';
import { busyWalkers } from './walkers';

const HOME_ZOOM = 0.55;
/**
 * Under this zoom the camera message says `far: 1`.
 */
const FAR_BELOW = 0.2;
const TIERS = ['high', 'medium', 'low'] as const;

connectPage();
const frame = document.querySelector('iframe');
const canvas = document.querySelector('canvas');
const form = document.querySelector('form');
const output = document.querySelector('output');
if (!frame || !canvas || !form || !output) throw new Error('the sanctuary view lacks a part of its page');

const pen = canvas.getContext('2d');
const map = sanctuary();
/**
 * The time is a fixed one, so the same address gives the same scene. A `q` that names none of the
 * tiers leaves the tier undefined, and `hour` replaces whatever hour the host's scene came with.
 */
const scene: SanctuaryScene = {
  ...sanctuaryScene(map, {
    now: Date.parse(FIXTURE_TIME),
    tier: TIERS.find((tier) => tier === urlSwitch('q')),
  }),
  hour: Number(urlSwitch('hour') ?? 12),
};
// Where nobody works the lights are out.
if (urlSwitch('idle') !== '1') for (const facility of scene.facilities) facility.dim = false;
/**
 * The one camera that dragging, zooming, drawing and choosing share: `cx` and `cy` are the map
 * point in the middle of the window, `s` the screen pixels per map pixel. Whoever changes it calls
 * `look` afterwards, or the frame keeps the old view.
 */
const view = startingView();
const tell = (type: string, fields: object) =>
  postViewerMessage(frame.contentWindow, type, { kind: 'sanct', ...fields });

if (urlSwitch('bare') === '1') form.remove();
// Works for a removed form too, since the element lives on outside the document.
wireForm(form);
window.addEventListener('message', (event) => {
  const message = viewerMessageOf(event, frame.contentWindow, 'sanct');
  if (message) hear(message.type, message);
});
// The scene goes out before the camera that looks at it. Walkers are then told anew about thirty
// times a second, unless `walkers=0`.
frame.addEventListener('load', () => {
  tell('scene', scene);
  look();
  if (urlSwitch('walkers') !== '0')
    setInterval(() => tell('walk', { w: busyWalkers(scene, performance.now()) }), 33);
});
// Set only now that the listeners for `load` and for messages stand, so neither the load nor an
// early `ready` is missed.
frame.src = `/3d/sanctview.html?q=${urlSwitch('q') ?? 'high'}`;
// The map follows the pointer: at zoom 0.5, a drag of 50 pixels to the right lowers `cx` by 100.
canvas.addEventListener('pointermove', ({ buttons, movementX, movementY }) => {
  if (!buttons) return;
  view.cx -= movementX / view.s;
  view.cy -= movementY / view.s;
  look();
});
canvas.addEventListener('wheel', ({ deltaY }) => {
  // Multiplying makes a turn of the wheel and the same turn back cancel out, unless a limit was
  // hit: a delta of 120 takes 0.55 to about 0.45, and -120 brings it back.
  view.s = Math.min(2, Math.max(0.08, view.s * Math.exp(-deltaY / 600)));
  look();
});
canvas.addEventListener('click', ({ clientX, clientY }) => choose(clientX, clientY));
window.addEventListener('resize', look);

/**
 * Everything is built, unless `save=new` asks for the state just after entering. Fixed time and
 * seed make both repeatable.
 */
function sanctuary(): SanctuaryMap {
  const save = newSaveRecord('Robin', 'phone');
  const now = Date.parse(FIXTURE_TIME);
  if (urlSwitch('save') !== 'new') return buildWholeSanctuary(save, now);
  enterSanctuary(save, now, randomStream(1));
  if (!save.sancMap) throw new Error('entering made no map');
  return save.sancMap;
}

/**
 * An unknown island counts as earth, which opens on its start zone and not on its centre. `x` and
 * `y` each replace their own half of the place, so one may be given without the other.
 */
function startingView(): SanctuaryCamera {
  const island = ISLAND_IDS.find((id) => id === urlSwitch('island')) ?? 'earth';
  const { x, y } = island === 'earth' ? START_ZONE : islandCenter(island);
  const place = { cx: Number(urlSwitch('x') ?? x), cy: Number(urlSwitch('y') ?? y) };
  return { ...place, s: Number(urlSwitch('zoom') ?? HOME_ZOOM), cw: innerWidth, ch: innerHeight };
}

function look(): void {
  // The window's size is read afresh each time and replaces the one that `view` has from the
  // start, so a resize needs no more than this call.
  tell('cam', { ...view, cw: innerWidth, ch: innerHeight, far: view.s < FAR_BELOW ? 1 : 0 });
  if (urlSwitch('grid') === '1') drawGrid();
}

/** What the 2D map would say stands where: crosses on the buildings' feet, and the coasts. */
function drawGrid(): void {
  // The check at the top of the module does not narrow the constants inside a hoisted function,
  // and `getContext` may give null.
  if (!canvas || !pen) return;
  // Setting the size also wipes a canvas and resets its pen, so the transform, colour and line
  // width have to come after it.
  setFields(canvas, { width: innerWidth, height: innerHeight });
  // Brings the map point `cx`, `cy` to the middle of the window. With a width of 844, `cx` 1000
  // and zoom 0.5 the shift is 422 - 500 = -78, and 1000 * 0.5 - 78 is 422 again.
  pen.setTransform(
    view.s,
    0,
    0,
    view.s,
    innerWidth / 2 - view.cx * view.s,
    innerHeight / 2 - view.cy * view.s,
  );
  pen.strokeStyle = '#f0f';
  // Divided by the zoom, which the transform multiplies in again: the line stays two pixels wide
  // at any zoom.
  pen.lineWidth = 2 / view.s;
  for (const { coast } of scene.islands) {
    pen.beginPath();
    // On an empty path the first `lineTo` only sets the starting point, so no `moveTo` is needed.
    for (const [x, y] of coast) pen.lineTo(x, y);
    pen.closePath();
    pen.stroke();
  }
  for (const { x, by, w } of scene.facilities) pen.strokeRect(x - w / 2, by - 2, w, 4);
}

function choose(clientX: number, clientY: number): void {
  // The grid's transform backwards: at zoom 0.5, a click 100 pixels right of the middle lies 200
  // map pixels right of `cx`.
  const x = view.cx + (clientX - innerWidth / 2) / view.s;
  const y = view.cy + (clientY - innerHeight / 2) / view.s;
  // A building is hit within a circle of half its width, centred a third of its width above its
  // foot. With `w` 90 and `by` 300 that is a radius of 45 round y 270. Where circles overlap, the
  // first in the list wins.
  const hit = scene.facilities.find((each) => Math.hypot(each.x - x, each.by - each.w / 3 - y) < each.w / 2);
  tell('sel', { id: hit?.id ?? '' });
  tell('fx', hit ? { fx: 'levelup', id: hit.id } : { fx: 'clear', x, y });
}

function hear(type: string, fields: Readonly<Record<string, unknown>>): void {
  // The picture tool `shoot.ts` waits for this attribute.
  if (type === 'ready') document.body.dataset.ready = '1';
  if (type === 'error') console.error(`view: ${fields.why}`);
  if (type === 'stats' && output)
    output.value = `${fields.ms} ms, ${fields.calls} calls, ${fields.tris} triangles`;
}

/** Every choice is a switch of the address, so a change simply loads the page again. */
function wireForm(form: HTMLFormElement): void {
  // The options have to be there before the next line sets the values, because a select can't take
  // a value that it has no option for.
  form.querySelector<HTMLSelectElement>('[name=island]')?.append(...ISLAND_IDS.map((id) => new Option(id)));
  for (const select of form.querySelectorAll('select')) select.value = urlSwitch(select.name) ?? select.value;
  for (const box of form.querySelectorAll('input')) box.checked = urlSwitch(box.name) === '1';
  form.addEventListener('change', () => form.submit());
}
