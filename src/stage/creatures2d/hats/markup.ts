// Hats in page markup: an image laid over painted art. On a still, which it would not fit, a hat is at most a badge.
import { classes } from '../../../base/ui/page';
import { esc } from '../../../game/core/escape';
import type { GivenStage } from '../forms';
import { iconSrc, overlaySrc } from './pictures';
import { PICTURE_SIZES } from './seats';
import { isShownHat, placeOnForm } from './wearing';

type GivenHat = string | null | undefined;

const DECORATIVE = 'alt="" aria-hidden="true" draggable="false"';

/** Placed in percent of a wrapper that the art fills. */
export function overlayHTML(species: string, stage: GivenStage, hat: GivenHat, mirror = false): string {
  const at = isShownHat(hat) && placeOnForm(hat, species, stage);
  if (!at) return '';
  const [pictureWidth, pictureHeight] = PICTURE_SIZES[hat];
  const side = mirror ? -1 : 1;
  const x = mirror ? 1 - at.x : at.x;
  const style = [
    'position:absolute;pointer-events:none',
    `left:${percent(x - at.st.sx * at.s)};top:${percent(at.y - at.st.sy * at.sy)}`,
    `width:${percent(pictureWidth * at.s)};height:${percent(pictureHeight * at.sy)}`,
    `transform-origin:${percent(at.st.sx / pictureWidth, 1)} ${percent(at.st.sy / pictureHeight, 1)}`,
    `transform:rotate(${(at.rot * side).toFixed(3)}rad)${at.face * side < 0 ? ' scaleX(-1)' : ''}`,
  ];
  return `<img class="mv-hat-ov" ${DECORATIVE} src="${esc(overlaySrc(hat))}" style="${style.join(';')}">`;
}

/** The art in a wrapper with its hat, or the art unchanged when no hat shows. */
export function wrapHTML(
  art: string,
  species: string,
  stage: GivenStage,
  hat: GivenHat,
  mirror = false,
  className = '',
  badge = false,
): string {
  const wrapper = `span class="${esc(classes('mv-hatwrap', className))}"`;
  if (isShownHat(hat) && art.includes('/models/creatures/')) {
    const badgeHTML = badge ? `<img class="mv-hat-badge" ${DECORATIVE} src="${esc(iconSrc(hat))}">` : '';
    return `<${wrapper} data-s3d-hat="1">${art}${badgeHTML}</span>`;
  }
  const overlay = overlayHTML(species, stage, hat, mirror);
  return overlay ? `<${wrapper}>${art}${overlay}</span>` : art;
}

function percent(share: number, decimals = 2): string {
  return `${(share * 100).toFixed(decimals)}%`;
}
