// The ways to play against bots, as the menus show them.

import { assetUrl } from '../../../base/platform/assets';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { ticking } from '../../../base/ui/markup';
import { type FlagName, funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { t } from '../../../game/core/texts';
import type { BattleMode } from '../../../game/rules/modes';
import { featuredEvent, formatEndsIn } from '../../../game/rules/rotation';

/**
 * Santa is a battle mode but has no row in these menus, and the type keeps it from being added to
 * the list by mistake.
 */
type MenuMode = Exclude<BattleMode, 'santa'>;

interface ModeRow {
  mode: MenuMode;
  readonly icon: Markup;
  readonly name: string;
  readonly desc: string;
  color: string;
  flag?: FlagName;
}

const COUNTDOWN_EVERY_MS = 30_000;

/**
 * The order here is the order in the menus. A row without a flag is always enabled.
 */
const MODES: readonly ModeRow[] = [
  row('quick', '#ffce4d', 'ui/rooms/swords-large'),
  row('ranked', '#b07cff'),
  row('elite', '#ff7a3c'),
  row('bushwar', '#4ade80'),
  row('elementwar', '#f472b6'),
  setFields(row('livingarena', '#f5a524'), { flag: 'livingArena' as const }),
  row('heist', '#37d9b0'),
];

export function enabledModes(): ModeRow[] {
  return MODES.filter(({ flag }) => !flag || funFlags.on(flag));
}

/** The time that today's event still runs, in the caller's words. */
export function eventEndsIn(words: (time: string) => Content): Content {
  // The clock is read inside the callback, so each tick works out the remaining time afresh and
  // passes it through the caller's words again.
  return ticking(() => words(formatEndsIn(featuredEvent(Date.now()).msLeft)), COUNTDOWN_EVERY_MS);
}

/**
 * The list is built when the module loads, so icon, name and desc are getters that look up their
 * path or text when read. Copying a row with a spread would run them once and freeze the texts in
 * the language of that moment.
 */
function row(mode: MenuMode, color: string, picture = `icons/mode/${mode}`): ModeRow {
  return {
    mode,
    color,
    get icon() {
      return html`<img class="ico" src="${assetUrl(`assets/${picture}.webp`)}" alt="" style="--i:34">`;
    },
    get name() {
      return t(`battle.mode.${mode}.name`);
    },
    get desc() {
      return t(`battle.mode.${mode}.desc`);
    },
  };
}
