// Every facility at every level, as the sanctuary's camera sees it. The address can name some of the `type`s and `level`s,
// an `hour`, the `size` of a picture in pixels, `detail=2`, the `time` of the animation, and a `state`:
// dim, con or chosen.
import { urlSwitch } from '../../src/base/platform/address';
import { isOwnKey } from '../../src/game/core/own';
import { COSTS, maxLevel } from '../../src/game/meta/sanctuary/catalogue';
import { FacilityStudio } from './studio';

const main = document.querySelector('main');
const studio = new FacilityStudio();
globalThis.photographFacility = (sitting) => studio.photograph(sitting);

const size = Number(urlSwitch('size') ?? 240);
const look = {
  hour: Number(urlSwitch('hour') ?? 12),
  detail: urlSwitch('detail') === '2' ? 2 : 1,
  state: urlSwitch('state') ?? '',
  time: urlSwitch('time') ? Number(urlSwitch('time')) : undefined,
} as const;
// Some "type" that isn't one leaves the page to the forge.
const types = urlSwitch('type')?.split(',') ?? Object.keys(COSTS);
const levels = urlSwitch('level')?.split(',').map(Number);
document.body.style.background = look.hour > 19 ? '#1e3a3c' : '#7fb455';

for (const type of types.filter((name) => isOwnKey(COSTS, name))) {
  const row = document.createElement('div');
  for (let level = 1; level <= maxLevel(type); level++) {
    if (levels && !levels.includes(level)) continue;
    const picture = new Image(size, size);
    picture.title = `${type} ${level}`;
    picture.src = studio.photograph({ type, level, size: 2 * size, ...look });
    row.append(picture);
  }
  main?.append(row);
}
document.body.dataset.done = '';
