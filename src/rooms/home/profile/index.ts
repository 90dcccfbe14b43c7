// The trainer's own page: who they are beside three tabs, the record, the settings and the account.
import './profile.css';
import { commit, S } from '../../../base/save';
import { type Content, html, keyed, type Markup } from '../../../base/ui/html';
import { backButton } from '../../../base/ui/markup';
import { hint, type Layer, openLayer } from '../../../base/ui/overlays';
import { offered } from '../../../base/ui/slots';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { openCardEditor } from './card-editor';
import { identityHTML } from './identity';
import { recordHTML } from './record';
import { settingsHTML } from './settings';
import { revealChosenTrack } from './settings-audio';
import { openEditTrainer } from './trainer-editor';

type ProfileTab = 'profile' | 'settings' | 'account';

const TIP = { delayMs: 500, ms: 4000 };

/**
 * Outlives the page, so keepTab can return to the tab that was open before it closed.
 */
let tab: ProfileTab = 'profile';
/**
 * Set while the page is open, which keeps it to one layer; onClose must clear it or the next
 * opening would redraw a closed one.
 */
let page: Layer | undefined;

/**
 * A named tab wins, then the kept one, then the record. If the page is already open it is redrawn
 * in place, without a second layer or another offer of the tip.
 */
export function openProfile(options: { tab?: ProfileTab; keepTab?: boolean } = {}): void {
  tab = options.tab ?? (options.keepTab ? tab : 'profile');
  if (page) {
    page.redraw();
    return;
  }
  page = openLayer({
    className: 'mv-full profile-layer',
    label: t('profile.tab.profile'),
    content: pageHTML,
    // Runs after renders of any tab; revealChosenTrack does nothing where there is no track row or
    // it was already handled.
    afterRender: ({ el }) => revealChosenTrack(el),
    onClose() {
      page = undefined;
      endPreview();
    },
  });
  offerTip(page);
}

function pageHTML(layer: Layer): Markup {
  const account = offered('accountTab');
  const tabs: ProfileTab[] = account ? ['profile', 'settings', 'account'] : ['profile', 'settings'];
  // A remembered account tab may no longer be on offer. The record is shown then, while the
  // remembered value itself stays.
  const shown = tabs.includes(tab) ? tab : 'profile';
  // Functions, so that only the shown tab is built on a draw.
  const contents: Record<ProfileTab, () => Content> = {
    profile: () => recordHTML({ layer, editCard: openCardEditor, reopen: openProfile }),
    settings: () => settingsHTML(layer.lifetime),
    account: () => account?.content(),
  };
  // Tapping the tab already shown does nothing, so a track being previewed plays on.
  const tabButton = (name: ProfileTab) =>
    html`<button type="button" role="tab" data-profile-tab=${name} aria-selected=${name === shown}
      @click=${() => name === shown || switchTo(name)}>${t(`profile.tab.${name}`)}</button>`;
  return html`<div class="modal mv-modal-page profile-page modal-profile">
    <div class="pf-side">
      ${backButton(layer.close)}${identityHTML(editTrainer)}
      <div class="tabs" role="tablist" aria-label=${t('profile.tab.aria')}>${tabs.map(tabButton)}</div>
    </div>
    ${keyed(shown, html`<div class="pf-main pf-${shown}" role="tabpanel" aria-label=${t(`profile.tab.${shown}`)}>${contents[shown]()}</div>`)}
  </div>`;
}

/**
 * Leaving the settings this way must stop the preview, as the page stays open and onClose does not
 * run.
 */
function switchTo(name: ProfileTab): void {
  endPreview();
  openProfile({ tab: name });
}

/**
 * The page goes to the record first, so that is what lies beneath the editor when it closes.
 */
function editTrainer(): void {
  switchTo('profile');
  openEditTrainer();
}

function endPreview(): void {
  MV.MVMusic?.endPreview();
}

/**
 * Waits until welcome and tutorial are done. The mark is saved before the delay starts, so closing
 * the page within the first half second uses up the tip too.
 */
function offerTip({ lifetime }: Layer): void {
  if (S.profileTipShown || !S.welcomeDone || !S.tutorialDone) return;
  commit((save) => {
    save.profileTipShown = true;
    return { ok: true };
  });
  lifetime.after(TIP.delayMs, () => hint(t('profile.tip.favorite'), TIP.ms));
}
