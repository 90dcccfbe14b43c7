// Every egg of the game. They carry the marks by which the egg viewer's host finds them and lays a 3D egg on top.
import './eggs.css';
import { svg } from 'lit-html';
import { mixColours } from '../../../game/core/colour';
import { clamp01 } from '../../../game/core/numbers';
import { isOwnKey, own } from '../../../game/core/own';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { SPECIES } from '../../../game/rules/creatures';
import { assetUrl } from '../../platform/assets';
import { html, type Markup, nothing } from '../html';
import { RARITY_LABEL } from '../markup/rarity';
import { render } from '../redraw';
import {
  EGG_SILHOUETTE,
  EGG_STILL_BOX,
  type EggDesign,
  eggArtPath,
  eggDesignOf,
  eggStillPath,
  PLAIN_EGG,
} from './egg-designs';
import { EGG_ORNAMENTS, EGG_PATTERNS, type EggShape } from './egg-patterns';

/** Stands for a species that is not shown. */
export const MYSTERY_EGG = '__mystery__';

const GLOWS_FROM = 0.12;
const OUTLINE = '#2a1710';

/** Pictures that failed to load: their eggs are drawn instead. */
const missing = new Set<string>();

/** `progress` runs from 0, freshly laid, to 1, ready. The width is in phone pixels. */
export function eggHTML(sp: string, progress: number, width = 56): Markup {
  // In hundredths, so that a ripening egg is not painted anew at every redraw.
  const ripeness = Math.floor(clamp01(progress) * 100) / 100;
  const type = own(SPECIES, sp)?.type;
  const design = eggDesignOf(sp) ?? PLAIN_EGG;
  const name = type ?? 'rarity-common';
  const mark = [
    design.c1,
    design.c2,
    design.c3,
    design.pat,
    ripeness.toFixed(2),
    eggArtPath(name),
    type ? sp : '',
  ];
  const isStill = showsStill(name);
  const isPainted = type && !missing.has(eggArtPath(name));
  const shell = isStill
    ? stillShell(name)
    : isPainted
      ? paintedShell(name, design, ripeness)
      : drawnShell(design, ripeness);
  return html`<svg class="egg ${ripeness === 1 ? 'egg-ready' : ''}" viewBox="0 0 56 64" style="--i:${width}" aria-hidden="true"
    data-egg3d=${mark.join('|')} ?data-egg-still=${isStill}>${ripeness > GLOWS_FROM ? glow(design, ripeness) : nothing}${shell}</svg>`;
}

/** For a reward whose species is not chosen yet. */
export function rarityEggHTML(rarity: string, width = 56): Markup {
  const known = isOwnKey(RARITY_LABEL, rarity) ? rarity : undefined;
  const name = `rarity-${known ?? 'common'}`;
  const label = known
    ? t('nursery.hatch.rarityEgg', { rarity: RARITY_LABEL[known] })
    : t('events.egg.mystery');
  const isStill = showsStill(name);
  return html`<img class="egg" src=${assetUrl(isStill ? eggStillPath(name) : eggArtPath(name))} alt=${label} draggable="false"
    style="--i:${width}" data-egg3d-r=${known ?? 'common'} ?data-egg-still=${isStill}>`;
}

function showsStill(name: string): boolean {
  return Boolean(MV.MVStill?.active()) && !missing.has(eggStillPath(name));
}

function giveUp(path: string): void {
  missing.add(path);
  render();
}

function glow({ c1 }: EggDesign, ripeness: number) {
  return svg`<ellipse cx="28" cy="38" rx="21" ry="25" fill=${c1} opacity=${ripeness * 0.52} style="filter:blur(${ripeness * 11}px)"/>`;
}

function stillShell(name: string) {
  const { x, y, width, height } = EGG_STILL_BOX;
  return svg`<image href=${assetUrl(eggStillPath(name))} x=${x} y=${y} width=${width} height=${height}
    preserveAspectRatio="none" @error=${() => giveUp(eggStillPath(name))}/>`;
}

/** The picture is evenly lit, since it also wraps the 3D egg: its shade and its shine are added here. */
function paintedShell(name: string, { c1 }: EggDesign, ripeness: number) {
  return svg`<image href=${assetUrl(eggArtPath(name))} width="56" height="64" @error=${() => giveUp(eggArtPath(name))}/>
    <path d=${EGG_SILHOUETTE} fill=${c1} opacity=${ripeness * 0.16} style="mix-blend-mode:overlay"/>
    <path d="M46 15C56 44 34 62 8 54C13 60 20 63 28 63C43 63 54 53 54 37C54 29 51 21 46 15z" fill=${OUTLINE} opacity=".22"/>
    <path d=${EGG_SILHOUETTE} fill="none" stroke=${OUTLINE} stroke-width="1.8"/>${shine(0.7)}`;
}

function drawnShell({ c1, c2, c3, pat, deco }: EggDesign, ripeness: number) {
  const [inner, outer] = [
    mixColours('#ffffff', c1, ripeness * 0.38),
    mixColours('#f8f3ee', c1, ripeness * 0.72),
  ];
  // Eggs that share this id also share its colours.
  const id = `egg-${inner.slice(1)}-${outer.slice(1)}`;
  return svg`<radialGradient id=${id} cx=".42" cy=".32" r=".68"><stop stop-color=${inner}/><stop offset="1" stop-color=${outer}/></radialGradient>
    <clipPath id="egg-silhouette"><path d=${EGG_SILHOUETTE}/></clipPath>
    <path d=${EGG_SILHOUETTE} fill="url(#${id})" stroke=${mixColours('#ddd0bc', c2, ripeness * 0.62)} stroke-width="1.5"/>
    <g clip-path="url(#egg-silhouette)" opacity=${ripeness * 0.82}>${shapes(EGG_PATTERNS[pat], c3)}</g>
    ${shine(0.38 - ripeness * 0.16)}
    <g opacity=${Math.min(1, ripeness * 2 + 0.3)}>${shapes(deco ? EGG_ORNAMENTS[deco] : [], c3)}</g>`;
}

function shine(opacity: number) {
  return svg`<ellipse cx="20" cy="18" rx="7" ry="4.5" fill="#fff" opacity=${opacity} transform="rotate(-42 20 18)"/>`;
}

function shapes(list: readonly EggShape[], accent: string) {
  return list.map(
    ([path, opacity, width = 0, colour = accent]) =>
      svg`<path d=${path} opacity=${opacity} fill=${width ? 'none' : colour} stroke=${colour} stroke-width=${width} stroke-linecap="round" stroke-linejoin="round"/>`,
  );
}
