// `MVMapStill`: pictures of the 3D arenas for every element that names a map in `data-map3d`.
import { assetUrl } from '../../../base/platform/assets';
import { askSeasonTwo } from '../../../base/platform/season-two';
import { funFlags } from '../../../game/core/flags';
import { own } from '../../../game/core/own';
import { isRecord } from '../../../game/core/records';
import { td } from '../../../game/core/texts';
import { wants3d } from '../../gate/preference';
import { fetchList } from '../../kit3d/models/fetch-list';
import { cssUrl, matchingIn } from '../stills/marks';

const REGISTRY_PATH = '3d/maps3d/maps.json';

let maps: Record<string, unknown> | undefined;
let firstTry: Promise<void> | undefined;

export const MVMapStill = { on, ready, url, name, paint, refresh, winterNow };

function on(): boolean {
  return funFlags.on('mapStills') && wants3d();
}

function winterNow(): boolean {
  return askSeasonTwo('dressingOn') && funFlags.on('s2WinterMaps');
}

/** Whether the registry is there. One that arrives later, after a failed try, paints the page then. */
async function ready(): Promise<boolean> {
  if (!on()) return false;
  firstTry ??= fetchList(REGISTRY_PATH, (answer) => {
    maps = isRecord(answer) && isRecord(answer.maps) ? answer.maps : undefined;
    refresh();
  });
  await firstTry;
  return maps !== undefined;
}

function url(id: string | null | undefined, { winter = winterNow() } = {}): string {
  const entry = on() ? entryOf(id) : undefined;
  const still = (winter && isRecord(entry?.winter) && entry.winter.still) || entry?.still;
  return typeof still === 'string' && still ? assetUrl(pathOf(still)) : '';
}

/** The registry's addresses count from "3d/", and some lead out of it. */
function pathOf(still: string): string {
  return still.startsWith('../') ? still.slice('../'.length) : `3d/${still}`;
}

function name(id: string | null | undefined): string {
  const given = entryOf(id)?.name;
  return typeof given === 'string' ? td(`map.name.${id}`, given) : '';
}

function paint(element: HTMLElement): boolean {
  const address = url(element.dataset.map3d);
  if (!address) return false;
  element.style.setProperty('--mv-map-art', `${cssUrl(address)} 50% 50% / cover no-repeat`);
  element.setAttribute('data-map3d-on', '1');
  return true;
}

/** Answers how many elements were painted. */
function refresh(root: ParentNode = document): number {
  return maps ? matchingIn(root, '[data-map3d]').filter(paint).length : 0;
}

function entryOf(id: string | null | undefined): Record<string, unknown> | undefined {
  const entry = maps && own(maps, id);
  return isRecord(entry) ? entry : undefined;
}
