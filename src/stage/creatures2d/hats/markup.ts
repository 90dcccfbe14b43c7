// Hats in page markup: an image laid over painted art. On a still, which it would not fit, a hat is at most a badge.
import { assetUrl } from '../../../base/platform/assets';
import { html, keyed, type Markup, nothing } from '../../../base/ui/html';
import { classes } from '../../../base/ui/page';
import { paintedArtPath } from '../../kit3d/models/stills';
import { type GivenStage, letterOf, stageIndexOf } from '../forms';
import { artFacesLeft } from '../sprite/sizes';
import { iconSrc, overlaySrc } from './pictures';
import { PICTURE_SIZES } from './seats';
import { isShownHat, placeOnForm } from './wearing';

interface HatWearer {
  species: string;
  stage: GivenStage;
  hat: string | null | undefined;
  /** The art is shown mirrored. */
  mirror?: boolean;
}

export interface HatWrapping extends HatWearer {
  className?: string;
  /** The art is a picture of the model, not painted. */
  isStill?: boolean;
  /** A still shows the hat as a badge. */
  badge?: boolean;
}

/** Placed in percent of a wrapper that the art fills. */
export function overlayHTML({ species, stage, hat, mirror = false }: HatWearer): Markup | null {
  const at = isShownHat(hat) && placeOnForm(hat, species, stage);
  if (!at) return null;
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
  return decorationHTML('mv-hat-ov', overlaySrc(hat), style.join(';'));
}

/** The art in a wrapper with its hat, or the art unchanged when no hat shows. */
export function wrapHTML(art: Markup, wrapping: HatWrapping): Markup {
  const { hat, isStill, badge } = wrapping;
  const className = classes('mv-hatwrap', wrapping.className);
  if (isShownHat(hat) && isStill) {
    const badgeHTML = badge && decorationHTML('mv-hat-badge', iconSrc(hat));
    return html`<span class=${className} data-s3d-hat="1">${art}${badgeHTML}</span>`;
  }
  const overlay = overlayHTML(wrapping);
  return overlay ? html`<span class=${className}>${art}${overlay}</span>` : art;
}

/** On the painted art the hat sits on the head, so that shows also where other creatures are stills; it faces as they do. */
export function wearerHTML({ species, stage, hat }: Omit<HatWearer, 'mirror'>): Markup {
  const mirror = artFacesLeft(species);
  const address = assetUrl(paintedArtPath(species, stageIndexOf(letterOf(stage))));
  const art = html`<img class=${classes('creature-art', mirror && 'mv-hat-mirror')} data-s3d="2d" decoding="async"
    src=${address} alt="">`;
  return wrapHTML(html`${keyed(address, art)}`, { species, stage, hat, mirror });
}

function decorationHTML(className: string, address: string, style?: string): Markup {
  return html`<img class=${className} alt="" aria-hidden="true" draggable="false" src=${address}
    style=${style ?? nothing}>`;
}

function percent(share: number, decimals = 2): string {
  return `${(share * 100).toFixed(decimals)}%`;
}
