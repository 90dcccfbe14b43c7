// The three things that can stand between a player and a running match, each with its way on.
import { sessionStore } from '../../../../base/platform/storage';
import { html } from '../../../../base/ui/html';
import { type Layer, openDialog } from '../../../../base/ui/overlays';
import { keys } from '../../../../game/core/keys';
import { t } from '../../../../game/core/texts';
import { showBackdropAhead } from '../../results/backdrop';

interface Way {
  label: string;
  go(): void;
}

export function openResumePanel(resume: () => void): Layer {
  return openPanel(t('match.idle.title'), t('net.idle.resume-sub'), {
    label: t('net.idle.resume'),
    go: resume,
  });
}

export function openTakeOverPanel(): Layer {
  return openPanel(t('net.idle.title'), t('net.idle.sub'), refresh());
}

export function openDropPanel(leave: () => void): Layer {
  return openPanel(t('net.drop.title'), t('net.drop.sub'), refresh(), {
    label: t('spectate.leave'),
    go: leave,
  });
}

/** The reloaded page finds the guest's record, and rejoins. */
function refresh(): Way {
  const go = () => {
    sessionStore.set(keys.session.idleReloadLoading, '1');
    location.reload();
  };
  return { label: t('net.idle.refresh'), go };
}

function openPanel(title: string, sub: string, main: Way, other?: Way): Layer {
  const buttonHTML = ({ label, go }: Way, look: string, layer: Layer) => {
    const press = () => {
      layer.close();
      go();
    };
    return html`<button type="button" class="btn ${look}" @click=${press}>${label}</button>`;
  };
  const content = (layer: Layer) =>
    html`<div class="mv-actions">${other && buttonHTML(other, 'plain', layer)}${buttonHTML(main, 'primary', layer)}</div>`;
  showBackdropAhead('loss');
  return openDialog({ id: 'netPanel', className: 'mv-question', title, sub, dismissable: false, content });
}
