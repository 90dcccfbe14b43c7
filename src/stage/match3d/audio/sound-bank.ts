// The page's way to its sound bank: on a silent page nothing that is heard reaches it.
import { type SoundBank, sfx } from '../../../base/audio/sfx';
import { isSilentPage } from '../../../base/audio/silence';

const isSilent = isSilentPage();

export function playOnBank(play: (bank: SoundBank) => unknown): void {
  if (!isSilent) play(sfx);
}

export function uiSound(key = 'ui_tap'): void {
  playOnBank((bank) => bank.ui(key));
}
