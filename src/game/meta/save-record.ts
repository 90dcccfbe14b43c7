// The save record: the whole progress of a player, kept on the device as one JSON text, and made of the parts
// in `save/parts`. Field names are stored, so they never change; unknown fields survive every load and write.
import type { Shape } from './save/fields';
import { DAILY } from './save/parts/daily';
import { GUIDANCE } from './save/parts/guidance';
import { HAUNTED } from './save/parts/haunted';
import { MATCHES } from './save/parts/matches';
import { MISSIONS } from './save/parts/missions';
import { NURSERY } from './save/parts/nursery';
import { PLACES } from './save/parts/places';
import { PLAYER } from './save/parts/player';
import { RANKED } from './save/parts/ranked';
import { ROSTER } from './save/parts/roster';
import { SANCTUARY } from './save/parts/sanctuary';
import { SEASON } from './save/parts/season';
import { SETTINGS } from './save/parts/settings';
import { SHOP } from './save/parts/shop';
import { TROPHY_ROAD } from './save/parts/trophy-road';

export { CURRENCIES, type Currency, type Reward } from '../rules/economy/currencies';
export type { DailyState } from './save/parts/daily';
export type { EggRecord, NurseryRecord } from './save/parts/nursery';
export type { CreatureRecord } from './save/parts/roster';

/** The dearest first: a new record is written in this order, and a text that is cut off loses its end. */
export const SAVE_FIELDS = {
  ...PLAYER,
  ...ROSTER,
  ...NURSERY,
  ...MATCHES,
  ...RANKED,
  ...TROPHY_ROAD,
  ...DAILY,
  ...SEASON,
  ...HAUNTED,
  ...MISSIONS,
  ...SHOP,
  ...PLACES,
  ...SANCTUARY,
  ...GUIDANCE,
  ...SETTINGS,
};

export interface SaveRecord extends Shape<typeof SAVE_FIELDS> {}
