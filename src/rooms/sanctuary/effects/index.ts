// All that answers, cheers and rewards over the open map. Each part is a layer of its own, the lowest first.
import type { MapLayer } from '../map/layers';
import { bubbleLayer } from './bubbles';
import { crateLayer } from './crate';
import { newsLayer } from './news';
import { sparkLayer } from './sparks';
import { wispLayer } from './wisp';

export const MAP_EFFECTS: readonly MapLayer[] = [newsLayer, crateLayer, bubbleLayer, wispLayer, sparkLayer];
