// Puts the painted art back wherever a still stands, when 3D is switched off in the middle of a screen.
import { active, addressOf, ident, painted } from './addresses';
import { clearHandlers, drop, UPGRADED_CLASS } from './load';
import { cssUrl, isUnderViewer, MIRROR_CLASS, PRISM_SOURCE, prismWrapperOf, unmark } from './marks';

export function revertStills(): void {
  if (active()) return;
  for (const image of document.querySelectorAll('img')) if (!isUnderViewer(image)) revert(image);
}

function revert(image: HTMLImageElement): void {
  const form = ident(addressOf(image));
  // A held image still shows its painted art, and would else get its still after all.
  if (!form?.still && !image.dataset.stillHold) return;
  const art = image.dataset.art2d ?? (form && painted(form.sp, form.stage));
  drop(image);
  clearHandlers(image);
  image.classList.remove(UPGRADED_CLASS);
  if (art && art !== addressOf(image)) image.src = art;
  if (image.dataset.s3dFlip) image.classList.add(MIRROR_CLASS);
  unmark(image, 's3d', 's3dSrc', 'art2d', 'stillHold', 'raLive', 's3dFlip');

  const wrapper = prismWrapperOf(image);
  if (art && wrapper?.style.getPropertyValue(PRISM_SOURCE))
    wrapper.style.setProperty(PRISM_SOURCE, cssUrl(art));
  if (wrapper) unmark(wrapper, 's3d');
}
