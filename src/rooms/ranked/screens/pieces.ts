// What the ranked screens share.
import { isLowQuality } from '../../../base/ui/feel';
import './pieces.css';
import { assetUrl } from '../../../base/platform/assets';
import type { Lifetime } from '../../../base/platform/lifetime';
import { displayName, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { creatureArtHTML, typeIconHTML } from '../../../base/ui/markup';
import { type Layer, type LayerOptions, openLayer } from '../../../base/ui/overlays';
import { lerp, times } from '../../../game/core/numbers';
import { fmtInt, fmtPercent, t } from '../../../game/core/texts';
import { mapById, type RankedMap } from '../../../game/meta/ranked/maps';
import type { PickRecord } from '../../../game/meta/ranked/picks';
import { SPECIES } from '../../../game/rules/creatures';

type Shown = Pick<PickRecord, 'sp' | 'stage'>;

const TWINKLES = 9;

export const RANKED_BACKDROP = 'assets/ui/ranked-landscape-bg.webp';

/** A page that stands as long as `life`, and ends it when it is closed. */
export function openRankedPage(life: Lifetime, options: LayerOptions): Layer {
  const layer = openLayer({
    dismissable: false,
    className: 'mv-full',
    onClose: () => life.end(),
    ...options,
  });
  life.add(layer.close);
  return layer;
}

export function sceneHTML(map?: RankedMap): Markup {
  return html`<img class="rk-scene" alt="" src=${assetUrl(map ? `assets/loading/maps/duel_${map.id}.webp` : RANKED_BACKDROP)}>`;
}

/** Sparkles in three rings around an emblem, none of them below it, where the words begin. */
export function twinklesHTML(): Content {
  if (isLowQuality()) return null;
  return times(TWINKLES, (index) => {
    const [angle, ring] = [lerp(-1.15, 0.15, index / (TWINKLES - 1)) * Math.PI, index % 3];
    const distance = 62 + 11 * ring;
    const place = `left:${50 + Math.cos(angle) * distance}%;top:${50 + Math.sin(angle) * distance}%`;
    return html`<span class="rk-twinkle" style="${place};width:${1.1 + 0.6 * ring}rem;animation-delay:${-0.4 * index}s"></span>`;
  });
}

/** Of the match that is under way. One against a ghost has no place in the save. */
export const arenaAhead = (): RankedMap | undefined => mapById(S.rankedPending?.mapId);

const signOf = (amount: number) => (amount < 0 ? '−' : '+');
export const signed = (amount: number): string => signOf(amount) + fmtInt(Math.abs(amount));
export const signedPercent = (amount: number): string => signOf(amount) + fmtPercent(Math.abs(amount));
export const secondsUntil = (time: number): number => Math.max(0, Math.ceil((time - Date.now()) / 1000));
export const faceHTML = (creature: Shown): Markup =>
  creatureArtHTML(creature, { alt: '', isThumbnail: true, className: 'rk-face' });

/** The way through one division, between the points where it starts and where the next one does. */
export function wayHTML(fill: number, start: number, end: number | undefined, colour = '--go'): Markup {
  const bar = html`<span class="bar" style="--c:var(${colour});--v:${fill}"><i></i></span>`;
  if (end === undefined) return html`<span class="rk-way">${bar}</span>`;
  return html`<span class="rk-way"><small>${fmtInt(start)}</small>${bar}<small>${fmtInt(end)}</small></span>`;
}

/** The inside of an `.rk-card`. */
export function cardFaceHTML(creature: Shown & { lvl?: number }): Markup {
  const { type } = SPECIES[creature.sp];
  return html`<span class="rk-type">${typeIconHTML(type, 22)}</span>${faceHTML(creature)}
    <span class="card-name" data-fit>${displayName(creature)}</span>
    ${creature.lvl !== undefined && html`<b class="rk-level">${t('ranked.draft.level', { n: creature.lvl })}</b>`}`;
}
