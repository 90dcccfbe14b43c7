// With the flag `menuPerf`: images decode off the main path, long lists load lazily, and the art of the heavy menus
// is fetched in idle time. Start-up loads this file only when the flag is on.
import { funFlags } from '../../game/core/flags';
import { MV } from '../../game/core/registry';
import { assetUrl } from '../platform/assets';
import { whenIdle } from '../platform/idle-time';
import { LEVEL_BADGE_LEVELS } from '../save/grant';
import { warmImage } from './art/image-cache';
import { hasView } from './navigation/state';
import { findAll } from './page';

const PREFETCH = { afterMs: 3500, perIdlePeriod: 2, idleLimitMs: 4000, fallbackMs: 300 };

/** A menu's pictures are fetched only when the menu exists. */
const MENUS = [
  { exists: () => MV.PrismForge, paths: under('prism/', 'core forge-arena pedestal') },
  {
    exists: () => hasView('shop'),
    paths: [
      ...under(
        'icons/shop/',
        'chest-adventurer chest-champion chest-starter chest-welcome pass-crest passbanner-knight',
      ),
      ...under('icons/shop/tabs/', 'crown gems mask paw'),
      'ui/pumpkin/pumpkin-0',
    ],
  },
  {
    exists: () => hasView('missions'),
    paths: [
      'icons/missions/crest',
      ...under(
        'icons/missions/ic_',
        'assign claim combat crown explore ko land milestone sanctuary train trophy',
      ),
      ...under('icons/missions/tab_', 'ach daily weekly'),
    ],
  },
  {
    exists: () => MV.openProfile,
    paths: [
      ...LEVEL_BADGE_LEVELS.map((level) => `icons/levels/lvl${level}_m`).sort(),
      'icons/missions/back',
      ...under('icons/types/', 'earth ice nature storm'),
      'ui/profile-landscape-bg',
    ],
  },
  {
    exists: () => MV.openPassScreen,
    paths: [
      ...under('icons/aura/', 'aurora candycane hearth snowflake'),
      'icons/ranks/season2',
      ...under(
        'icons/season2/',
        'big-present frame-frosted frame-gingerbread ko-giftpop ko-snowglobe trail-snowsparkle',
      ),
      'icons/shop/pass-crest-s2',
    ],
  },
];

export const MVMenuPerf = { tune, prefetch, start, lazyAttr };

function start(): void {
  if (!funFlags.on('menuPerf')) return;
  for (const area of findAll('#screen, #overlay')) {
    tune(area);
    new MutationObserver(() => tune(area)).observe(area, { childList: true, subtree: true });
  }
  setTimeout(prefetch, PREFETCH.afterMs);
}

function tune(root: ParentNode): void {
  for (const image of findAll('img:not([decoding])', root)) image.setAttribute('decoding', 'async');
}

function prefetch(): void {
  const waiting = MENUS.filter(({ exists }) => exists()).flatMap(({ paths }) => paths);
  const fetchSome = () => {
    for (const path of waiting.splice(0, PREFETCH.perIdlePeriod)) warmImage(assetUrl(`assets/${path}.webp`));
    if (waiting.length) whenIdle(fetchSome, PREFETCH.idleLimitMs, PREFETCH.fallbackMs);
  };
  whenIdle(fetchSome, PREFETCH.idleLimitMs, PREFETCH.fallbackMs);
}

/** Attributes for the image at `index` of a list whose first `eager` images load at once. */
function lazyAttr(index: number, eager: number): string {
  return funFlags.on('menuPerf') && index >= eager ? ' loading="lazy" decoding="async"' : '';
}

function under(prefix: string, names: string): string[] {
  return names.split(' ').map((name) => prefix + name);
}
