// The picture that covers the first moments of a walk, while its ground and its creatures arrive.
import './loading-screen.css';
import { assetUrl } from '../../base/platform/assets';
import type { Lifetime } from '../../base/platform/lifetime';
import { kickerHTML, spinnerHTML } from '../../base/ui/feel/transition';
import { elementOf, html } from '../../base/ui/html';
import { setFields } from '../../game/core/records';
import { t } from '../../game/core/texts';

const STAY_MS = { least: 600, afterArrival: 350, withoutPicture: 1400, fade: 450 };
const WARMING_GAP_MS = 120;

/**
 * It goes by itself, at a tap, or with `walk`, and what it gives back ends with it. `fallback` is the path of a picture
 * to show if its own fails.
 */
export function showRegionLoadingScreen(
  title: string,
  id: string,
  walk: Lifetime,
  fallback: string,
): Lifetime {
  const lifetime = walk.child('walk.loading');
  const shownAt = performance.now();
  let cancelHiding = lifetime.after(STAY_MS.withoutPicture, hide);

  function hide(): void {
    screen.classList.add('tkit-out');
    lifetime.after(STAY_MS.fade, () => lifetime.end());
  }

  function showPicture(): void {
    screen.querySelector('img')?.classList.add('tkit-in');
    cancelHiding();
    cancelHiding = lifetime.after(
      Math.max(STAY_MS.least - (performance.now() - shownAt), STAY_MS.afterArrival),
      hide,
    );
  }

  const screen = elementOf(html`<div id="regionLoadScreen" class="tkit" @pointerdown=${hide}>
    <img class="tkit-art" src=${regionLoadingImg(id)} data-fb=${assetUrl(fallback)} alt="" @load=${showPicture}>
    <div class="tkit-shade"></div>
    <div class="tkit-body">${kickerHTML(t('world.region.entering'))}<div class="tkit-title">${title}</div>${spinnerHTML('sm')}</div>
  </div>`);
  document.body.append(screen);
  lifetime.add(() => screen.remove());
  return lifetime;
}

/** One after the other, so that they never crowd out what the player is waiting for. */
export function warmLoadingArt([id, ...later]: readonly string[], lifetime: Lifetime): void {
  if (!id) return;
  lifetime.after(WARMING_GAP_MS, () => {
    const image = setFields(new Image(), { src: regionLoadingImg(id) });
    for (const end of ['load', 'error'] as const)
      lifetime.listen(image, end, () => warmLoadingArt(later, lifetime));
  });
}

function regionLoadingImg(id: string): string {
  return assetUrl(`assets/loading/maps/region_${id}.webp`);
}
