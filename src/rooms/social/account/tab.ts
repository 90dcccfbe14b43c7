// The profile's account tab: cloud save, and the ways to leave a trainer behind.
import './account.css';
import '../friends/friends.css';
import { backendIfOnline } from '../../../base/backend';
import { platform } from '../../../base/platform/native-bridge';
import { leadCreature, S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { creatureArtHTML } from '../../../base/ui/markup';
import { isCutOff, needingNetwork } from '../../../base/ui/offline';
import { t } from '../../../game/core/texts';
import { summarize } from '../../../game/meta/social/cloud-save';
import type { Provider } from '../../../game/wire/backend/protocol';
import { agoText } from '../cloud/dialogs';
import { cloud, syncNow } from '../cloud/runner';
import { saveCardHTML } from '../cloud/save-card';
import { cloudBack, cloudFront } from './cloud-art';
import { confirmDelete, confirmReset, confirmSignOut } from './confirm';
import { signInWith } from './sign-in';

/**
 * Every provider needs a name here, since signedInHTML puts it into a translated sentence.
 */
const PROVIDER_NAMES = { apple: 'Apple', google: 'Google' };

/**
 * The words on the cloud depend on two things: without a backend they say that the player is
 * offline, with one but no linked provider they offer the sign-in, and otherwise they show the
 * state of the sync. Deleting the account is held back while the network is cut off; starting over
 * is not, because resetTrainer also works without a backend.
 */
export function accountTabHTML(): Markup {
  const backend = backendIfOnline();
  // With several linked providers only the first is named.
  const provider = backend?.linked.at(0);
  const offline = html`<p>${t('profile.acct.offline')}</p>`;
  // The scene carries the sync status only for a linked account; 'none' keeps it from showing a
  // status to a player who has not signed in.
  return html`<div class="account-tab">
    <section class="cloud-scene" data-cloud=${provider ? cloud.status : 'none'}>
      ${riderHTML()}
      <div class="cloud-side">
        ${saveCardHTML(t('account.card.device'), summarize(S))}
        <div class="panel glass cloud-words">
          <h3>${t('account.cloud.sect')}</h3>${backend ? (provider ? signedInHTML(provider) : pitchHTML(backend.offered)) : offline}
        </div>
      </div>
    </section>
    <details class="panel glass danger-zone">
      <summary class="friends-fold">${t('profile.acct.danger')}${icon('back', 16)}</summary>
      <div class="list">
      ${dangerHTML(
        t('profile.acct.reset'),
        t('profile.acct.resetSub', { name: S.name }),
        html`<button type="button" class="btn danger small" data-account="reset" @click=${confirmReset}>${t('profile.acct.resetBtn')}</button>`,
      )}
      ${dangerHTML(
        t('profile.acct.delete'),
        t('profile.acct.deleteSub'),
        html`<button type="button" class="btn danger small" data-account="delete" aria-disabled=${isCutOff()}
          @click=${needingNetwork(confirmDelete)}>${t('profile.acct.deleteBtn')}</button>`,
      )}
      </div>
    </details>
  </div>`;
}

/** Whom the cloud carries. */
function riderHTML(): Markup {
  // The order of the markup is the order of depth: back half, creature, front half, so the front
  // puffs cover the creature's feet. Without a lead creature the two halves stand alone.
  const lead = leadCreature();
  return html`<div class="cloud-rider">
    ${cloudBack()}${lead && creatureArtHTML(lead, { alt: '', isEager: true })}${cloudFront()}
  </div>`;
}

function signedInHTML(provider: Provider): Markup {
  // While a sync runs the button is marked with aria-disabled and not disabled, so it keeps the
  // keyboard focus.
  const isSyncing = cloud.status === 'syncing';
  return html`<b>${t('account.cloud.signedIn', { provider: PROVIDER_NAMES[provider] })}</b>
    <p role="status">${statusText()}</p>
    <div class="cloud-actions">
      <button type="button" class="btn small" data-account="sync" aria-disabled=${isSyncing} @click=${syncNow}>${t('account.cloud.syncNow')}</button>
      <button type="button" class="btn plain small" data-account="signOut" @click=${confirmSignOut}>${t('account.cloud.signOut')}</button>
    </div>`;
}

function pitchHTML(offered: readonly Provider[]): Markup {
  // Apple is not offered on Android. From apple and google, an Android device keeps google alone
  // and gets the pitch for Google; elsewhere both buttons and the pitch for both appear. If
  // nothing is left, a line says that signing in is unavailable.
  const providers = offered.filter((provider) => provider !== 'apple' || !platform.android);
  if (!providers.length) return html`<p>${t('account.signin.unavailable')}</p>`;
  // The click calls signInWith directly, with nothing awaited before it, because it has to start
  // straight from the tap.
  const button = (provider: Provider) =>
    html`<button type="button" class="btn yes small" data-sign-in=${provider} @click=${() => signInWith(provider)}>
      ${t(provider === 'apple' ? 'account.cloud.signApple' : 'account.cloud.signGoogle')}
    </button>`;
  return html`<b>${t('account.cloud.pitch')}</b>
    <p>${t(providers.includes('apple') ? 'account.cloud.pitchBoth' : 'account.cloud.pitchGoogle')}</p>
    <div class="cloud-actions">${providers.map(button)}</div>`;
}

function statusText(): string {
  // The time in at is used only for 'synced'. 'too-large' and 'off' have texts under other names;
  // any other status is itself the end of the key, so 'syncing' reads account.cloud.syncing and a
  // new status needs a text of its own name.
  const { status, at } = cloud;
  if (status === 'synced') return t('account.cloud.saved', { ago: agoText(Date.now() - at) });
  if (status === 'too-large') return t('account.cloud.tooLarge');
  return status === 'off' ? t('account.cloud.starting') : t(`account.cloud.${status}`);
}

/**
 * The button comes in ready-made, because the two rows differ in more than words: only the one for
 * deleting is tied to the network.
 */
function dangerHTML(title: string, line: string, button: Content): Markup {
  return html`<div class="row"><span class="row-words"><b>${title}</b><small>${line}</small></span>${button}</div>`;
}
