// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from 'vitest';
import { fetchList } from '../../kit3d/models/fetch-list';
import { startSurfaces } from '../surfaces';
import { MVMapStill } from '../surfaces/map-stills';
import { imageIn, openPage, settle, switchOff, withoutPictures } from '../testing/page';
import { MVStill } from '.';
import { replaceFailedPictures } from './load';
import { revertStills } from './revert';

const PAINTED = '/assets/creatures/blazelion-c.webp';
const STILL = '/models/creatures/blazelion-c.still-s.webp';
const FULL_STILL = '/models/creatures/blazelion-c.still.webp';

/**
 * Address, decision and inline visibility. The decision is undefined while the image has none.
 */
const shown = (selector?: string) => {
  const image = imageIn(selector);
  return [image.getAttribute('src'), image.dataset.s3d, image.style.visibility];
};

// Outside the winter season, in which maps have other pictures.
vi.useFakeTimers({ now: new Date('2026-07-01') });
beforeEach(() => openPage());

it('lists the pictures of a form best first, large ones only above 512 pixels', () => {
  // Stage 5 lies past the last form and is read as "c". The form's own still comes first, then the
  // species' still, its portrait and the painted art.
  expect(MVStill.chain('blazelion', 5, 512)).toEqual([
    STILL,
    '/models/creatures/blazelion.still-s.webp',
    '/models/creatures/blazelion.portrait.webp',
    PAINTED,
  ]);
  // One pixel above the limit is enough to put the full-size still in front.
  expect(MVStill.chain('blazelion', 'c', 513)[0]).toBe(FULL_STILL);
  // `constructor` is a name that plain objects inherit, so a careless look-up would find something
  // for it. Stage -1 is read as "a".
  expect(MVStill.chain('constructor', -1)).toEqual(['/assets/creatures/constructor-a.webp']);
  // The species' still stands in for form "b" here, and the fragment keeps the form readable from
  // the address.
  expect(MVStill.art('blazelion', 1)).toBe('/models/creatures/blazelion.still-s.webp#mv-blazelion-b');
  switchOff('still3d');
  expect(MVStill.art('blazelion', 2)).toBe(PAINTED);
});

// A fragment names the form outright. A species picture without one reads as stage "b", a
// thumbnail counts as painted art, and an icon has no form at all.
it.each([
  ['/models/creatures/voltfox.still-s.webp#mv-voltfox-a', { sp: 'voltfox', stage: 'a', still: true }],
  ['models/creatures/voltfox.portrait.webp', { sp: 'voltfox', stage: 'b', still: true }],
  ['/assets/creatures/thumb/voltfox-c.webp', { sp: 'voltfox', stage: 'c', still: false }],
  ['/assets/icons/coin.webp', null],
])('reads the form from %s', (address, form) => expect(MVStill.ident(address)).toEqual(form));

it('hides an image while its still loads, and shows only the latest load', async () => {
  openPage(`<span class="mv-hatwrap"><img class="cd2-faceflip" src="${PAINTED}"></span>`);
  const overtaken = vi.fn();
  MVStill.load(imageIn(), 'voltfox', 'a', 512, overtaken);
  MVStill.load(imageIn(), 'blazelion', 'c');
  // No decision is made while the picture is being fetched, so the mark is still undefined
  // although the image is held.
  expect(shown()).toEqual([PAINTED, undefined, 'hidden']);
  await settle();
  expect(shown()).toEqual([STILL, '3d', '']);
  // One selector checks two things: the hat overlay is marked as hidden, and the mirror class is
  // gone from the image.
  expect(document.querySelector('[data-s3d-hat] > img:not(.cd2-faceflip)')).not.toBeNull();
  expect(overtaken).not.toHaveBeenCalled();
});

// With only the form's still missing, the species' still steps in. With every model picture
// missing, the painted art comes back and is marked "2d".
it.each([
  [['-c.still'], ['/models/creatures/blazelion.still-s.webp', '3d', '']],
  [['/models/'], [PAINTED, '2d', '']],
])('falls back when %s is missing', async (missing, outcome) => {
  openPage(`<img src="${PAINTED}">`);
  withoutPictures(...missing);
  MVStill.load(imageIn(), 'blazelion', 'c');
  await settle();
  expect(shown()).toEqual(outcome);
});

it('puts the next best picture in the place of one that fails, whatever screen has drawn it', () => {
  replaceFailedPictures();
  const address = MVStill.art('blazelion', 2);
  openPage(`<img src="${address}"><img src="/assets/icons/coin.webp">`);
  const [creature, coin] = document.querySelectorAll('img');
  const giveUp = vi.fn();
  creature.addEventListener('error', giveUp);
  // The first three failures step through the rest of the chain down to the painted art. The
  // fourth finds nothing better, so the address stays and the event reaches the screen's own
  // handler, once. The fragment is cut off for comparison with the chain.
  const shownAfterFailures = [1, 2, 3, 4].map(() => {
    for (const image of [creature, coin]) image.dispatchEvent(new Event('error'));
    return creature.getAttribute('src')?.replace(/#.*/, '');
  });
  expect(shownAfterFailures).toEqual([...MVStill.chain('blazelion', 2).slice(1), PAINTED]);
  expect([giveUp.mock.calls.length, creature.dataset.s3d, coin.dataset.s3d]).toEqual([1, '2d', undefined]);
});

it('puts the painted art back when 3D is switched off, also in the middle of a load', async () => {
  // The first image is caught while held. The second was drawn as a still from the start and has
  // no `art2d`, so its painted address must be worked out from the form.
  openPage(`<img id="swapped" src="${PAINTED}"><img id="drawn" src="${MVStill.art('blazelion', 2)}">`);
  MVStill.load(imageIn('#swapped'), 'blazelion', 2);
  switchOff('still3d');
  revertStills();
  await settle();
  expect([shown('#swapped'), shown('#drawn')]).toEqual([
    [PAINTED, undefined, ''],
    [PAINTED, undefined, ''],
  ]);
});

it('asks again for a list that the network lost, but not for one that is missing', async () => {
  // Handed out in this order: a lost connection, a server error, then a missing list. Only the
  // last is a final answer, so `take` gets undefined once, after the third request.
  const answers = [
    Promise.reject(new Error('offline')),
    new Response('', { status: 503 }),
    new Response('', { status: 404 }),
  ];
  const fetch = vi.fn(async () => answers.shift());
  const take = vi.fn();
  vi.stubGlobal('fetch', fetch);
  await fetchList('list.json', take);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(take).not.toHaveBeenCalled();
  window.dispatchEvent(new Event('online'));
  await vi.advanceTimersByTimeAsync(90_000);
  expect([fetch.mock.calls.length, take.mock.calls]).toEqual([3, [[undefined]]]);
});

it('takes over art all over the page, in the size it is shown, and leaves nothing hidden', async () => {
  // Covers a map with a winter picture and one whose address leads out of "3d/".
  const maps = {
    oasis: { still: 'maps3d/oasis.webp', name: 'Oasis', winter: { still: 'maps3d/oasis_winter.webp' } },
    'region:verdant': { still: '../assets/worlds/cards/verdant.jpg' },
  };
  vi.stubGlobal('fetch', async () => Response.json({ maps }));
  // Started on a page without this art, so that what is added next must be found by the observer.
  startSurfaces();
  document.body.innerHTML = `
    <img id="hero" src="${PAINTED}">
    <img id="loose" src="${PAINTED}">
    <div id="backdrop" style="background-image: url('${PAINTED}')"></div>
    <div id="map" data-map3d="oasis"></div>`;
  // The test page has no real layout, so the size is given by hand: 600 is above 512 and calls for
  // the full-size still.
  imageIn('#hero').getBoundingClientRect = () => new DOMRect(0, 0, 600, 600);
  await settle();
  expect(['#hero', '#loose'].map((id) => shown(id)[0])).toEqual([FULL_STILL, STILL]);
  expect(imageIn('#backdrop').style.backgroundImage).toContain(STILL);
  expect(imageIn('#map').style.getPropertyValue('--mv-map-art')).toContain('/3d/maps3d/oasis.webp');
  expect(MVMapStill.url('oasis', { winter: true })).toBe('/3d/maps3d/oasis_winter.webp');
  expect(MVMapStill.url('region:verdant')).toBe('/assets/worlds/cards/verdant.jpg');
  // An inherited property name must not pass for a map.
  expect(MVMapStill.url('constructor')).toBe('');

  // A screen that changes the address itself gets the new creature's still, in the same large
  // size.
  imageIn('#hero').src = '/assets/creatures/voltfox-c.webp';
  await settle();
  expect(shown('#hero')).toEqual(['/models/creatures/voltfox-c.still.webp', '3d', '']);

  // Pictures of this class never load and never fail, so only a time limit can end the wait. At
  // 5.9 seconds the image is still hidden; at 6.1 seconds the painted art shows again.
  vi.stubGlobal('Image', class {});
  imageIn('#loose').src = PAINTED;
  await vi.advanceTimersByTimeAsync(5900);
  expect(shown('#loose')).toEqual([PAINTED, undefined, 'hidden']);
  await vi.advanceTimersByTimeAsync(200);
  expect(shown('#loose')).toEqual([PAINTED, '2d', '']);

  switchOff('stills3d');
  window.dispatchEvent(new CustomEvent('mv3d-pref', { detail: { on: false } }));
  // Checked without settling, because the backgrounds are put back while the event is being
  // dispatched.
  expect(imageIn('#backdrop').style.backgroundImage).toContain(PAINTED);
});
