// What can stand between a player and a running match, each with its way on.
import { sessionStore } from '../../../../base/platform/storage';
import { loadingHTML } from '../../../../base/ui/feel/transition';
import { type Content, html } from '../../../../base/ui/html';
import { type Layer, openDialog } from '../../../../base/ui/overlays';
import { keys } from '../../../../game/core/keys';
import { t } from '../../../../game/core/texts';
import { showBackdropAhead } from '../../results/backdrop';
import { isOwnLineDown } from './own-line';

interface Way {
  label: string;
  look: 'plain' | 'primary';
  go(): void;
}

export function openTakeOverPanel(takeOver: () => void): Layer {
  const way: Way = { label: t('net.idle.resume'), look: 'primary', go: takeOver };
  return openPanel(t('match.idle.title'), t('net.idle.resume-sub'), [way]);
}

/** Nothing has to be pressed: the page itself looks for the way back. Not every match lets a reloaded page in again. */
export function openSearchPanel(leave: () => void, isHostSilent = true, mayReload = true): Layer {
  const [title, sub] = searchTexts(isHostSilent);
  const refresh = { label: t('net.idle.refresh'), look: 'plain', go: reload } as const;
  const way = { label: t('spectate.leave'), look: 'plain', go: leave } as const;
  return openPanel(title, sub, mayReload ? [refresh, way] : [way], loadingHTML(t('mm.status.connecting')));
}

function searchTexts(isHostSilent: boolean): [title: string, sub: string] {
  if (isOwnLineDown()) return [t('net.line.title'), t('net.line.sub')];
  if (isHostSilent) return [t('net.drop.title'), t('net.drop.sub')];
  return [t('net.reconnect.title'), t('net.reconnect.sub')];
}

/** The reloaded page finds the guest's record, and rejoins. */
function reload(): void {
  sessionStore.set(keys.session.idleReloadLoading, '1');
  location.reload();
}

function openPanel(title: string, sub: string, ways: Way[], above: Content = ''): Layer {
  const buttonHTML = ({ label, look, go }: Way, layer: Layer) => {
    const press = () => {
      layer.close();
      go();
    };
    return html`<button type="button" class="btn ${look}" @click=${press}>${label}</button>`;
  };
  const content = (layer: Layer) =>
    html`${above}<div class="mv-actions">${ways.map((way) => buttonHTML(way, layer))}</div>`;
  showBackdropAhead('loss');
  return openDialog({ id: 'netPanel', className: 'mv-question', title, sub, dismissable: false, content });
}
