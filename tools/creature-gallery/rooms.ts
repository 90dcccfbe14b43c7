// The gallery's rooms. Each has the markup that its host measures on the real screen, and no more.

import { html, type Markup, nothing, renderInto } from '../../src/base/ui/html';
import { funFlags } from '../../src/game/core/flags';
import { MV } from '../../src/game/core/registry';
import { SPECIES, SPECIES_IDS, STAGE_KEY, TYPES } from '../../src/game/rules/creatures';
import { MVPedestal } from '../../src/stage/creatures2d/pedestal';
import { list3d } from '../../src/stage/viewers/host/creature-list';
import { type EvolutionHandle, evolve3d } from '../../src/stage/viewers/host/evolution-host';
import { pedestal3d } from '../../src/stage/viewers/pedestal';
import { PREVIEW_KINDS } from '../../src/stage/viewers/protocol/framing';
import { showSheet } from './sheet';
import type { Visit } from './visit';

/**
 * `attachIn`, `poke` and `preview` must all get the same key, since it is how the buttons name
 * their pedestal.
 */
const DETAIL_KEY = 'creature-detail';
const HIT_STOP_MS = 160;

/**
 * These keys are the values of `room` in the address and fill the gallery's room select, so a new
 * entry here is offered there without further work.
 */
export const ROOMS = { detail, podium, evolution, list, sheet: showSheet };

/**
 * The markup has to stand in `main` before `attachIn` is called on it. The buttons then reach the
 * pedestal through its key, while the showcase gets everything it needs as arguments.
 */
function detail(visit: Visit): void {
  const { main, sp, stage, hat, offer } = visit;
  renderInto(
    main,
    html`<div class="detail2"><div class="cd2-hero"><div class="cd2-hwrap holder">
    <div class="cd2-pedestal"></div>${art(visit)}</div></div></div>`,
  );
  MVPedestal.attachIn(main, { key: DETAIL_KEY, hat });
  offer('poke', () => MVPedestal.poke(DETAIL_KEY));
  for (const kind of PREVIEW_KINDS) offer(kind, () => pedestal3d.preview(DETAIL_KEY, kind));
  const { name: sub, color } = TYPES[SPECIES[sp].type];
  offer('showcase', () => pedestal3d.openFull(sp, stage, { name: SPECIES[sp].name, sub, color, hat }));
}

function podium(visit: Visit): void {
  const { main, hat, offer, say } = visit;
  renderInto(main, html`<div class="detail2"><div class="holder">${art(visit)}</div></div>`);
  // With the flag off the room says so and still attaches its pedestal.
  if (!funFlags.on('podium3d')) say("The stone podium needs MV.funFlags.set('podium3d', true).");
  MVPedestal.attachIn(main, { key: 'home', hat });
  offer('poke', () => MVPedestal.poke('home'));
}

function evolution(visit: Visit): void {
  const { main, sp, hat, offer, say } = visit;
  // An evolution needs a following stage: `a` goes from 0 to 1, and any other choice goes from 1
  // to 2. The picture below uses `from` too, so it can differ from the stage in the address.
  const from = visit.stage === 'a' ? 0 : 1;
  renderInto(
    main,
    html`<div class="cx-stage"><div class="holder">
    <div class="cx-plinth"></div>${art({ sp, stage: STAGE_KEY[from] }, 'evofxImg')}</div></div>`,
  );
  // Stays null until `evolve` is pressed, and becomes null again when `attach` gives no handle.
  // The other three buttons then do nothing.
  let handle: EvolutionHandle | null = null;
  offer('evolve', () => {
    const request = { sp, from, to: from + 1, hat, dur: 8, color: TYPES[SPECIES[sp].type].color };
    handle = evolve3d.attach(main.querySelector('.cx-stage'), request);
    if (!handle) say(pedestal3d.attachWhy(sp));
  });
  offer('hold', () => handle?.hold(HIT_STOP_MS));
  offer('skip', () => handle?.finish());
  offer('close', () => handle?.release());
}

function list({ main, sp: first, stage, say }: Visit): void {
  // The chosen species leads and is filtered out of the rest, so each has one card and its id can
  // double as `uid`.
  const cards = [first, ...SPECIES_IDS.filter((id) => id !== first)].map((sp) => {
    const creature = { uid: sp, sp, lvl: 1, xp: 0, stage: STAGE_KEY.indexOf(stage) };
    return html`<div class="crx-card" data-creature=${sp}>${list3d.artHTML(creature, art({ sp, stage }))}</div>`;
  });
  renderInto(main, html`<div class="crx crx-3d"><div class="crx-grid">${cards}</div></div>`);
  say('With listlive=1 in the address the focus card lives.');
  // Comes last because the cards must already be in `main` when the list is mounted.
  list3d.mount(main);
}

/**
 * Shared by all four rooms of this module; the evolution room alone passes an id for its image.
 */
function art({ sp, stage }: Pick<Visit, 'sp' | 'stage'>, id?: string): Markup {
  return html`<img id=${id ?? nothing} alt="" src=${MV.MVStill?.art(sp, stage, 1024)}>`;
}
