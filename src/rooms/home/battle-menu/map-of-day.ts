// The banner with today's Showdown arena.

import { assetUrl } from '../../../base/platform/assets';
import { type Content, html } from '../../../base/ui/html';
import { rich } from '../../../base/ui/rich-text';
import { bakedArtPath } from '../../../game/arenas/catalogue';
import { dailyMapId, dayNumber, poolFor } from '../../../game/arenas/rotation';
import { funFlags } from '../../../game/core/flags';
import { t } from '../../../game/core/texts';
import { DAY_MS, HOUR_MS, MINUTE_MS } from '../../../game/core/time-units';

interface MapOfDay {
  id: string;
  name: string;
  art: string;
  /** "3h" or "50m" until the next one. */
  eta: string;
}

/**
 * Gives null when the map pool is switched off, and also when the day's id is not in the pool, so
 * callers must be ready to show no banner.
 */
export function mapOfDay(now: number): MapOfDay | null {
  if (!funFlags.on('mapPool')) return null;
  const day = dayNumber(now);
  const id = dailyMapId(day, 'ffa');
  const map = poolFor('ffa').find((entry) => entry.id === id);
  if (!map) return null;
  // The next day number times the length of a day is the moment at which the map changes.
  const msLeft = (day + 1) * DAY_MS - now;
  // Hours round down and minutes round up: 3.5 hours left reads 3h, and the last seconds still
  // read as one minute instead of none.
  const eta =
    msLeft >= HOUR_MS
      ? t('battle.menu.etaHours', { n: Math.floor(msLeft / HOUR_MS) })
      : t('battle.menu.etaMins', { n: Math.ceil(msLeft / MINUTE_MS) });
  // Without a baked picture in the catalogue, the path is built from the id.
  return {
    id,
    name: map.name,
    eta,
    art: assetUrl(bakedArtPath(id) ?? `assets/terrain/maps/${id}_baked.webp`),
  };
}

export function mapOfDayHTML(now: number): Content {
  const map = mapOfDay(now);
  if (!map) return null;
  return html`<div class="bm-map" data-map3d="${map.id}" style="--flat-art:url('${map.art}')">
    <div><span class="kicker">${t('battle.menu.mapOfDay')}</span><h2>${map.name}</h2></div>
    <div class="bm-map-eta">${rich('battle.menu.newMap', { eta: map.eta })}</div>
  </div>`;
}
