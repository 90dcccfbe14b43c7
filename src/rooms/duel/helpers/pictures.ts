// A creature as a room's seat shows it. Its species may come from another player.

import { artSrcFor } from '../../../base/ui/art/creature-pictures';
import { type Content, html } from '../../../base/ui/html';
import { speciesArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { clamp } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { t } from '../../../game/core/texts';
import { SPECIES, STAGE_KEY, TYPES } from '../../../game/rules/creatures';
import { speciesName } from '../util';

/**
 * Either a key from `STAGE_KEY` or an index into it; `stageKeyOf` settles both before a picture is
 * looked up.
 */
type Stage = string | number;
type Seated = { sp?: string; lvl?: number } | null | undefined;

const CARD_COLOUR = { unknownSpecies: '#7c5cff', emptySeat: '#46506b' };
const TYPE_ICON_SIZE = 14;

export function artSrc(sp: string, stage: Stage): string {
  return artSrcFor(sp, stageKeyOf(stage));
}

export function artImgHTML(sp: string, stage: Stage, className = ''): Content {
  return speciesArtHTML(sp, stageKeyOf(stage), { className, alt: speciesName(sp) });
}

/**
 * An empty seat and a species missing from `SPECIES` get different colours, so an unknown creature
 * still looks like a taken seat.
 */
export function lobbyCardCol(creature: Seated): string {
  if (!creature?.sp) return CARD_COLOUR.emptySeat;
  const species = own(SPECIES, creature.sp);
  return species ? TYPES[species.type].color : CARD_COLOUR.unknownSpecies;
}

/**
 * An unknown species gets the fire icon, and a level that is missing, zero or not a number reads
 * as 1. An empty seat has no line at all.
 */
export function creatureMetaLine(creature: Seated): Content {
  if (!creature?.sp) return '';
  const icon = typeIconHTML(own(SPECIES, creature.sp)?.type ?? 'fire', TYPE_ICON_SIZE);
  return html`${icon} ${t('ui.creature.lv', { n: Number(creature.lvl) || 1 })}`;
}

/**
 * Any input ends at an existing key. Numbers are floored and clamped: 1.7 gives index 1, -3 and
 * NaN give 0, and one too large gives the last. A string must equal a key, so an unknown one, even
 * a numeric one, falls back to the first.
 */
function stageKeyOf(stage: Stage): string {
  if (typeof stage === 'string') return STAGE_KEY.find((key) => key === stage) ?? STAGE_KEY[0];
  return STAGE_KEY[clamp(Math.floor(stage) || 0, 0, STAGE_KEY.length - 1)];
}
