// The settings about the device: its frame rate, its downloads, and what it says of its 3D and its power.
import type { End, Lifetime } from '../../../base/platform/lifetime';
import { power } from '../../../base/platform/power';
import { localStore } from '../../../base/platform/storage';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { funFlags } from '../../../game/core/flags';
import { keys } from '../../../game/core/keys';
import { MV } from '../../../game/core/registry';
import { t } from '../../../game/core/texts';
import { isPilotBuild } from '../../../stage/gate/store';
import { choiceRow, linkRow, switchRow } from './setting-rows';

/**
 * Builds the settings rows that depend on the device: frame rate, download policy, 3D state and a
 * power log. Each row function returns null where its feature is absent, so callers list the rows
 * without checking first. What is unfolded and whether a confirmation is pending are kept in
 * module variables rather than in the markup, so both outlast a redraw. Folding a block and the
 * running out of a request change that state first and then call render().
 */
const CONFIRM_WITHIN_MS = 7000;
const POWER_LOG_LINES = 30;
const STATE_OF_3D = [keys.r3dFaults, keys.r3dLive, keys.gfxAutoLow, keys.autoTier3d, keys.mesh3dList];
/**
 * Stem of the text key for each download mode. For 'wifi' the choice reads profile.set.dlWifi and
 * the line under the label reads profile.set.dlWifiHint, so a new mode needs both texts.
 */
const DOWNLOAD_TEXTS = { ask: 'dlAsk', wifi: 'dlWifi', any: 'dlAny' } as const;

const isOpen = { status3d: false, powerLog: false };
/** Set while a first tap waits for the one that confirms it. */
let withdrawRequest: End | undefined;

export function deviceRows(): Content[] {
  return [downloadsRow(), status3dRow(), powerRow()];
}

export function frameRateRow(lifetime: Lifetime): Content {
  if (!funFlags.on('batterySaver') || !power.mobile) return null;
  // While low power is in force the switch shows off, whatever power.highFps holds, and the
  // handler ignores taps. The stored wish is left as it was.
  const isForced = power.lowPower && power.effective();
  const row = {
    id: 'hfps',
    icon: 'bolt',
    label: t('profile.set.hfps'),
    line: frameRateLine(isForced),
  } as const;
  return switchRow(row, power.highFps && !isForced, (wanted) => {
    if (isForced) return;
    // The first tap towards on only opens a request. A second one before it runs out finds
    // withdrawRequest set and falls through to setHighFps(true). Switching off needs no
    // confirmation.
    if (wanted && !withdrawRequest) askToConfirm(lifetime);
    else power.setHighFps(wanted);
    // Reads highFps again after the change. A confirmed on, or any off, ends the request; a first
    // tap leaves highFps false and so keeps the request it has just opened.
    if (power.highFps || !wanted) withdrawRequest?.();
  });
}

function frameRateLine(isForced: boolean): Content {
  if (isForced) return t('profile.set.hfpsLowPower');
  if (power.highFps) return t('profile.set.hfpsOn');
  return withdrawRequest
    ? html`<span class="set-warning">${t('profile.set.hfpsAsk')}</span>`
    : t('profile.set.hfpsOff');
}

/** The request ends with the profile, at the latest. */
function askToConfirm(lifetime: Lifetime): void {
  const request = lifetime.child();
  withdrawRequest = () => request.end();
  // Clears the variable however the request ends. If it stayed set, a much later first tap would
  // pass for the confirming one.
  request.add(() => {
    withdrawRequest = undefined;
  });
  request.after(CONFIRM_WITHIN_MS, () => {
    // Ends before the redraw, because frameRateLine() shows the warning for as long as
    // withdrawRequest is set.
    request.end();
    render();
  });
}

function downloadsRow(): Content {
  const policy = MV.netPolicy;
  if (!policy?.settingVisible()) return null;
  const line = t(`profile.set.${DOWNLOAD_TEXTS[policy.mode()]}Hint`);
  const choices = (['ask', 'wifi', 'any'] as const).map(
    (mode) => [mode, t(`profile.set.${DOWNLOAD_TEXTS[mode]}`)] as const,
  );
  const row = { id: 'downloads', icon: 'world', label: t('profile.set.downloads'), line } as const;
  return choiceRow(row, choices, policy.mode(), (mode) => policy.setMode(mode));
}

function status3dRow(): Content {
  const gate = MV.render3d;
  if (!gate) return null;
  const { ok, text } = gate.status();
  const line = html`<span class=${ok ? 'set-fine' : 'set-warning'}>${text}</span>${!isOpen.status3d && t('profile.set.r3dTap')}`;
  const row = linkRow({ id: 'r3d', icon: 'info', label: t('profile.set.r3d'), line }, () => fold('status3d'));
  if (!isOpen.status3d) return row;
  // The diagnosis is asked for only while the block is unfolded; the folded row above gets by with
  // status().
  const lines = gate
    .diag()
    .map(
      ({ k, v, ok: isFine }) =>
        html`<div class=${isFine ? 'set-fine' : 'set-warning'}>${isFine ? '✓' : '✗'} ${k}: ${v}</div>`,
    );
  return html`${row}${logHTML(lines)}
    <button type="button" class="btn small danger" @click=${reset3d}>${t('profile.set.r3dReset')}</button>`;
}

function reset3d(): void {
  // Removal comes before the reload, so the page that starts next finds none of these keys in
  // storage.
  for (const key of STATE_OF_3D) localStore.remove(key);
  location.reload();
}

/** For testers, so it is not translated. */
function powerRow(): Content {
  if (!isPilotBuild()) return null;
  const line = power.status() + (isOpen.powerLog ? '' : ' (tap for the log)');
  return [
    linkRow({ id: 'power', icon: 'bolt', label: 'Power status', line }, () => fold('powerLog')),
    isOpen.powerLog && logHTML(power.report(POWER_LOG_LINES) || '(no samples yet)'),
  ];
}

function fold(block: keyof typeof isOpen): void {
  isOpen[block] = !isOpen[block];
  render();
}

function logHTML(lines: Content): Markup {
  return html`<div class="set-log well">${lines}</div>`;
}
