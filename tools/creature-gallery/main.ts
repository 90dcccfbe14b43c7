// Every use of the creature viewer on one development page. The choices stand in its address.
import { setFields } from '../../src/game/core/records';
import '../../src/base/ui/look.css';
import './gallery.css';
import '../../src/stage/gate';
import { urlSwitch } from '../../src/base/platform/address';
import { connectPage } from '../../src/base/platform/page-services';
import { own } from '../../src/game/core/own';
import { SPECIES_IDS, STAGE_KEY } from '../../src/game/rules/creatures';
import { startCreatureArt } from '../../src/stage/creatures2d';
import { HAT3D_SEATS } from '../../src/stage/kit3d/hats/hat-tables';
import { installViewerHosts } from '../../src/stage/viewers/hosts';
import { ROOMS } from './rooms';

/**
 * The keys have to equal the `name` of the selects in the markup and the switches read from the
 * address.
 */
const CHOICES = {
  room: Object.keys(ROOMS),
  sp: SPECIES_IDS,
  stage: STAGE_KEY,
  hat: Object.keys(HAT3D_SEATS),
};

/**
 * The destructured names follow the order of the selectors. A missing element throws here, before
 * any room opens.
 */
const [form, main, output, actions] = ['form', 'main', 'output', '#actions'].map((selector) => {
  const element = document.querySelector<HTMLElement>(selector);
  if (!element) throw new Error(`the gallery lacks ${selector}`);
  return element;
});

connectPage();
startCreatureArt();
installViewerHosts();

for (const select of form.querySelectorAll('select')) {
  // A select whose name has no entry in `CHOICES` keeps the options of its markup.
  select.append(...(own(CHOICES, select.name) ?? []).map((choice) => new Option(choice)));
  select.value = urlSwitch(select.name) ?? select.value;
  select.addEventListener('change', () => {
    const query = new URLSearchParams(location.search);
    query.set(select.name, select.value);
    // Assigning `search` reloads the page, so a room starts afresh and needs no way to change its
    // creature. The other switches survive because the query starts as a copy of the current one.
    location.search = query.toString();
  });
}
for (const type of ['mv-pedestal-live', 'mv-pedestal-gone', 'mv-atk-preview']) {
  document.addEventListener(type, (event) => {
    if (event instanceof CustomEvent) output.textContent = `${type} ${JSON.stringify(event.detail)}`;
  });
}

// An unknown room, species or stage falls back to the detail room, the first species or stage `a`.
// The hat is handed on unchecked.
(own(ROOMS, urlSwitch('room')) ?? ROOMS.detail)({
  main,
  sp: SPECIES_IDS.find((id) => id === urlSwitch('sp')) ?? SPECIES_IDS[0],
  stage: STAGE_KEY.find((letter) => letter === urlSwitch('stage')) ?? 'a',
  hat: urlSwitch('hat') ?? '',
  say(text) {
    output.textContent = text;
  },
  offer(label, onclick) {
    actions.append(
      setFields(document.createElement('button'), { type: 'button', textContent: label, onclick }),
    );
  },
});
