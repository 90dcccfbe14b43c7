// Keeps the phone shells on a current build: a block when the build can no longer play, an offer when the store has
// a newer one. Neither ever interrupts a match.
import { funFlags } from '../../game/core/flags';
import { keys } from '../../game/core/keys';
import { MV } from '../../game/core/registry';
import { attempt } from '../../game/core/report';
import { t } from '../../game/core/texts';
import { deployment } from '../platform/deployment';
import { type NativeApp, platform } from '../platform/native-bridge';
import { localStore } from '../platform/storage';
import {
  asLookup,
  belowMin,
  iosVersionFromUA,
  parseLookup,
  pickOffer,
  type StoreLookup,
} from '../platform/versions';
import { type Content, html, type Markup } from './html';
import { type Layer, openLayer } from './overlays/layers';
import { byId, isLaidOut } from './page';

const TIMING_MS = { firstLookup: 4000, betweenLookups: 60_000, afterMatch: 20_000 };
/**
 * The block ranks above the offer.
 */
const LEVEL = { offer: 2_147_483_000, block: 2_147_483_646 };

/**
 * Empty until the shell has answered; startUpdateGate fills it before the first check.
 */
let installed = { version: '', build: '' };
let block: Layer | undefined;
/**
 * Set while the offer stands. It also tells onClose who closed it: still set means the player did.
 */
let offer: Layer | undefined;
let blockRetry: ReturnType<typeof setTimeout> | undefined;
let offerRetry: ReturnType<typeof setTimeout> | undefined;

export async function startUpdateGate(app: NativeApp): Promise<void> {
  // Must come first, since every check compares against the installed build or version.
  installed = await app.getInfo();
  // Decided once at the start. The flag governs offers only; the block is checked regardless of
  // it.
  const offers = funFlags.on('updateGate') && Boolean(installed.version);
  checkBlock();
  // The lowest playable build may become known or change later; until render3d is there, it counts
  // as 0.
  window.addEventListener('mv3d-config', checkBlock);
  app.onStateChange((isActive) => {
    if (isActive) checkBlock();
    if (isActive && offers) void lookUpAndOffer();
  });
  if (offers) setTimeout(lookUpAndOffer, TIMING_MS.firstLookup);
}

function checkBlock(): void {
  // Each check drops the retry that is pending, so a config event and a return to the app never
  // leave two timers running.
  clearTimeout(blockRetry);
  if (!belowMin(installed.build, MV.render3d?.minBuild() ?? 0)) {
    // The minimum can also go down again, and then a standing block is lifted.
    block?.close();
    block = undefined;
  } else if (!block && matchIsOnScreen()) {
    blockRetry = setTimeout(checkBlock, TIMING_MS.afterMatch);
  } else if (!block) {
    showBlock();
  }
}

function showBlock(): void {
  // One card at a time, and the offer goes without being noted as put off.
  withdrawOffer();
  const button = storeButton(t(platform.android ? 'update.block.android' : 'update.block.ios'));
  const content = () => cardHTML(t('update.block.title'), t('update.block.sub'), button);
  block = openLayer({ id: 'mvUpdateBlock', level: LEVEL.block, dismissable: false, content });
  block.el.setAttribute('role', 'alertdialog');
  attempt('updateGate.min', () => MV.render3d?.stat('minbuild_block'));
}

async function lookUpAndOffer(): Promise<void> {
  // With nothing stored this is the whole time since 1970 or NaN, and neither counts as recent.
  const sinceLookup = Date.now() - Number(localStore.get(keys.updAt));
  // A clock that was set back gives a negative span, which must not hold the lookup up.
  const isRecent = sinceLookup >= 0 && sinceLookup < TIMING_MS.betweenLookups;
  // Without a network or a good answer, the last known version stands.
  const latest = isRecent ? null : await fetchLatest().catch(() => null);
  // Only a good answer sets the time, so after a failure the next return to the app asks again at
  // once.
  if (latest) {
    remember(keys.updAt, String(Date.now()));
    remember(keys.updLatest, JSON.stringify(latest));
  }
  checkOffer();
}

async function fetchLatest(): Promise<StoreLookup | null> {
  const read = async (address: string): Promise<unknown> =>
    (await fetch(address, { cache: 'no-store' })).json();
  const { androidHost, storeLookupHost, storeId } = deployment;
  if (platform.android)
    return androidHost ? asLookup(await read(`${androidHost}/android/latest.json`)) : null;
  if (!storeLookupHost || !storeId) return null;
  // The region at the end of the language: de-AT gives AT, while plain de gives none and the query
  // then goes without a country.
  const country = /-([a-z]{2})$/i.exec(navigator.language)?.[1].toUpperCase();
  const query = new URLSearchParams({ id: storeId, ...(country && { country }) });
  return parseLookup(await read(`${storeLookupHost}/lookup?${query}`));
}

function checkOffer(): void {
  clearTimeout(offerRetry);
  // The block outranks an offer, so none is opened beside it.
  if (block) return;
  const version = pickOffer({
    latest: asLookup(localStore.getJson(keys.updLatest)),
    installed: installed.version,
    now: Date.now(),
    dismissed: localStore.get(keys.updDismissed),
    deviceOS: iosVersionFromUA(navigator.userAgent),
  });
  // Also takes back an offer that is open already, once nothing newer is left to offer.
  if (!version) withdrawOffer();
  else if (matchIsOnScreen()) offerRetry = setTimeout(checkOffer, TIMING_MS.afterMatch);
  else if (!offer) showOffer(version);
}

function showOffer(version: string): void {
  const words = t(platform.android ? 'update.gate.sub-android' : 'update.gate.sub-ios', { v: version });
  const content = ({ close }: Layer) =>
    cardHTML(t('update.gate.title'), words, [
      html`<button type="button" class="btn plain" @click=${close}>${t('update.gate.later')}</button>`,
      storeButton(t('update.gate.go')),
    ]);
  // Closed by the player rather than withdrawn: this version is put off for good.
  const onClose = () => {
    if (offer) remember(keys.updDismissed, version);
    offer = undefined;
  };
  offer = openLayer({ id: 'mvUpdateOffer', level: LEVEL.offer, content, onClose });
}

function withdrawOffer(): void {
  const shown = offer;
  // Cleared before close, because onClose takes an offer that is still set as put off by the
  // player and would store its version.
  offer = undefined;
  shown?.close();
}

function cardHTML(title: string, words: string, buttons: Content): Markup {
  return html`<div class="modal mv-confirm">
    <h2 class="mv-modal-title">${title}</h2>
    <p class="mv-confirm-sub">${words} ${!platform.storeUrl && t('update.where')}</p>
    <div class="mv-actions">${buttons}</div>
  </div>`;
}

/** A build that names no store can't open one. */
function storeButton(label: string): Content {
  return (
    platform.storeUrl && html`<button type="button" class="btn primary" @click=${openStore}>${label}</button>`
  );
}

function openStore(): void {
  // Going to the store is not putting off: the version isn't stored as dismissed, so a later check
  // may offer it again.
  withdrawOffer();
  if (platform.storeUrl) window.open(platform.storeUrl, '_blank', 'noopener');
}

function matchIsOnScreen(): boolean {
  // Either sign is enough: the game element has a place on the page, or match3d reports itself
  // busy. Without match3d only the first counts.
  return isLaidOut(byId('game')) || Boolean(MV.match3d?.busy());
}

function remember(key: string, value: string): void {
  attempt('updateGate.write', () => localStore.area().setItem(key, value));
}
