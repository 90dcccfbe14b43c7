// The head of the three screens under the creatures tab, with the way between them.
import './sections.css';
import { S } from '../../../base/save';
import { sfxPlay } from '../../../base/ui/feel';
import { isLocked, sanctuaryIsHome } from '../../../base/ui/frame/locks';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { screenHeader } from '../../../base/ui/markup';
import { currentView, go, screenIsReady } from '../../../base/ui/navigation';
import { t } from '../../../game/core/texts';
import { mergeReadyCount } from '../../../game/meta/collection/copies';

const SECTIONS = [
  ['creatures', 'prism.forge.tab.collection'],
  ['forge', 'prism.forge.tab.merge'],
  ['prismatics', 'prism.forge.prismatic'],
] as const;

/** The list from which a creature's page was opened, and the creature that was looked at last. */
export const trail: { list: 'creatures' | 'prismatics'; uid?: string } = { list: 'creatures' };

export function openCreature(uid: string): void {
  trail.list = currentView() === 'prismatics' ? 'prismatics' : 'creatures';
  go('creature', uid);
}

export function sectionsHeaderHTML({ back = false, more }: { back?: boolean; more?: Content } = {}): Markup {
  const tabs = SECTIONS.filter(([view]) => view !== 'forge' || !sanctuaryIsHome()).map(([view, label]) => {
    const isCurrent = view === currentView();
    return html`<button type="button" role="tab" aria-selected=${isCurrent} data-section=${view} @click=${() => isCurrent || open(view)}>
      ${t(label)}${view === 'forge' && readyBadgeHTML()}
    </button>`;
  });
  const sections = html`<div class="tabs sections" role="tablist" aria-label=${t('prism.forge.tabs.aria')}>${tabs}</div>`;
  return screenHeader({ title: t('nav.tab.creatures'), back, more: [!isLocked('prism') && sections, more] });
}

/** Each tab is a screen of its own, but to the keyboard the bar stays the same. */
async function open(view: (typeof SECTIONS)[number][0]): Promise<void> {
  sfxPlay('ui_tap');
  go(view);
  await screenIsReady();
  document.querySelector<HTMLElement>(`[data-section="${view}"]`)?.focus({ preventScroll: true });
}

function readyBadgeHTML(): Content {
  const n = mergeReadyCount(S);
  return (
    n > 0 &&
    html`<span class="badge" role="img" aria-label=${t('prism.forge.ready-count', { n })}>${n}</span>`
  );
}
