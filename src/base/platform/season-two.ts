// Joins the winter season's rules to this page: its stored dates, its preview switches and its clock.
import { keys } from '../../game/core/keys';
import {
  connectSeasonTwo,
  seasonTwoActive,
  seasonTwoLive,
  winterDressingOn,
  xmasUiOn,
} from '../../game/meta/seasons/season-two';
import { sharedSwitch } from './address';
import { mvNow } from './clock';
import { localStore } from './storage';

const QUESTIONS = {
  isActive: seasonTwoActive,
  isLive: seasonTwoLive,
  dressingOn: winterDressingOn,
  xmasUiOn,
};
const NOON = 12;

connectSeasonTwo({ configuration: localStore.getJson(keys.seasonCfg), previewOn: previewIsAsked });

export function askSeasonTwo(question: keyof typeof QUESTIONS): boolean {
  return QUESTIONS[question](mvNow());
}

export function previewIsAsked(): boolean {
  return sharedSwitch('season') === '2' || localStore.get(keys.season2Preview) === '1';
}

/** Noon of the day that a preview asks to see; null when it names none. */
export function previewNow(): number | null {
  const asked = /^(\d{4})-(\d\d)-(\d\d)/.exec(sharedSwitch('s2date') ?? '');
  const date = asked ?? /^(\d{4})-(\d\d)-(\d\d)$/.exec(localStore.get(keys.s2Date) ?? '');
  if (!date || !previewIsAsked()) return null;
  const [year, month, day] = date.slice(1).map(Number);
  return new Date(year, month - 1, day, NOON).getTime();
}
