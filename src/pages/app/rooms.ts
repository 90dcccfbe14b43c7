// The rooms that this page holds. Each start runs once the save is open and before the first render: it registers
// the room on `MV` and adds its screens to `VIEWS`. Whatever is not listed here stays hidden from the player.

import { startDuel } from '../../rooms/duel';
import { startHome } from '../../rooms/home';
import { startCreatureArt, watchCreatureArt } from '../../stage/creatures2d';

export const ROOM_STARTS: Record<string, () => void> = {
  'boot.creatureArt': startCreatureArt,
  'boot.home': startHome,
  'boot.duel': startDuel,
  'boot.watchArt': watchCreatureArt,
};
