// The page's way to its sound bank. In the app's frame that is the app's own: phones let it sound at once, because the
// tap on "play" was in the app, and no sound is decoded twice. A page that stands alone has a bank of its own.
// On a silent page nothing that is heard reaches it.
import { type SoundBank, sfx, startSfx } from '../../../base/audio/sfx';
import { isSilentPage } from '../../../base/audio/silence';
import { allowRefusal } from '../../../base/audio/web-audio';
import { hostWindow } from '../../../base/platform/address';

const isSilent = isSilentPage();

export const bank: SoundBank = hostWindow()?.MV?.sfx ?? sfx;
const isOurs = bank === sfx;

export function startBank(): void {
  if (isOurs && !isSilent) startSfx();
}

/** The app sets the level of its own bank: it hears of every change that the player makes here. */
export function setBankVolume(volume: number): void {
  if (isOurs) sfx.setVolume(volume);
}

/** The app's bank plays on: its menus need it. */
export function closeBank(): void {
  bank.stopHeartbeat();
  if (isOurs) allowRefusal(sfx.ctx()?.close());
}

export function playOnBank(play: (bank: SoundBank) => unknown): void {
  if (!isSilent) play(bank);
}

export function uiSound(key = 'ui_tap'): void {
  playOnBank(() => bank.ui(key));
}
