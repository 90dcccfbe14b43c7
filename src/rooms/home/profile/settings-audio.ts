// The settings of music and sound.

import { SHUFFLE } from '../../../base/audio/music/playlists';
import { S } from '../../../base/save';
import { type Content, html, type Markup } from '../../../base/ui/html';
import { render } from '../../../base/ui/navigation';
import { type VolumeKind, vol } from '../../../base/ui/settings/volume';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { fmtPercent, t } from '../../../game/core/texts';
import { choose } from './choose';
import { switchRow } from './setting-rows';

/**
 * Holds row elements weakly, so those that have left the page can still be collected.
 */
const revealed = new WeakSet<Element>();

/**
 * Entries that come out false or null draw nothing. Volume and tracks depend on their switch being
 * on, and the music volume also on the player offering that control.
 */
export function audioRows(): Content[] {
  // Only an explicit false means off; a save without the field counts as sound on.
  const hasSound = S.sfxOn !== false;
  return [
    switchRow({ id: 'music', icon: 'play', label: t('profile.set.music') }, S.musicOn, switchMusic),
    S.musicOn && vol.hasApi('music') && volumeRow('music'),
    S.musicOn && tracksRow(),
    switchRow({ id: 'sfx', icon: 'sound', label: t('profile.set.sfx') }, hasSound, (sfxOn) =>
      choose((save) => setFields(save, { sfxOn })),
    ),
    hasSound && volumeRow('sfx'),
    mixRow(),
  ];
}

/** Once for each showing of the row, so that it stays where the player has scrolled it. */
export function revealChosenTrack(root: HTMLElement): void {
  const row = root.querySelector('.set-tracks');
  const chip = row?.querySelector<HTMLElement>('[aria-pressed="true"]');
  if (!row || !chip || revealed.has(row)) return;
  // Marked even when no scrolling is needed, so a later choice further along does not make the row
  // jump.
  revealed.add(row);
  // Measured from the unscrolled start of the row. A chip 100 wide at 500 ends at 600, outside a
  // row 300 wide, so the row scrolls to 500 - (300 - 100) / 2 = 400 and the chip sits in the
  // middle.
  const isInSight = chip.offsetLeft + chip.offsetWidth <= row.clientWidth;
  if (!isInSight) row.scrollLeft = chip.offsetLeft - (row.clientWidth - chip.offsetWidth) / 2;
}

/**
 * The choice is saved before the player is told to refresh.
 */
function switchMusic(musicOn: boolean): void {
  choose((save) => setFields(save, { musicOn }));
  MV.MVMusic?.refresh();
}

function volumeRow(kind: VolumeKind): Markup {
  // The volume is a fraction and the slider works in whole percent. Rounding removes
  // floating-point remains, as 0.55 * 100 is slightly more than 55.
  const percent = Math.round(vol.get(kind) * 100);
  // Runs for each movement of the slider, so the volume follows the finger. The sample sound waits
  // for the change event on release, and only the sound slider plays it.
  const slide = ({ target }: Event) => {
    if (target instanceof HTMLInputElement) vol.set(kind, Number(target.value) / 100);
    render();
  };
  return html`<div class="set-under" data-setting="${kind}Vol">
    <input type="range" class="slider" min="0" max="100" step="5" .value=${String(percent)} style="--v:${percent / 100}"
      aria-label=${t(`profile.set.${kind}Vol`)} @input=${slide} @change=${() => kind === 'sfx' && MV.sfx?.ui('ui_tap')}>
    <b>${fmtPercent(percent)}</b>
  </div>`;
}

/**
 * Left out when no player is registered.
 */
function tracksRow(): Content {
  const player = MV.MVMusic;
  if (!player) return null;
  // Saves the track together with the mark that the player picked it, then lets it be heard.
  // Shuffle has no single track to play, so it only ends a running preview.
  const pick = (battleTrack: string) => {
    choose((save) => setFields(save, { battleTrack, battleTrackPicked: true }));
    if (battleTrack === SHUFFLE) player.endPreview();
    else player.previewBattle(battleTrack);
  };
  // Shuffle is put before the player's own tracks. The chip whose id matches the saved track is
  // marked as pressed, which is also how revealChosenTrack finds it.
  const chips = [{ id: SHUFFLE, name: t('profile.set.shuffle') }, ...player.battleOptions()].map(
    ({
      id,
      name,
    }) => html`<button type="button" class="btn small ${id === S.battleTrack ? 'yes' : 'plain'}" data-value=${id}
      aria-pressed=${id === S.battleTrack} @click=${() => pick(id)}>${name}</button>`,
  );
  return html`<div class="set-under" data-setting="battleMusic" role="group" aria-labelledby="setTracksLabel">
    <small id="setTracksLabel">${t('profile.set.battleMusic')}</small><div class="set-tracks">${chips}</div>
  </div>`;
}

/**
 * Needs both a player and a browser with the Audio Session API. The state is read from the player
 * and not from the save, and switchRow redraws after a change so that the line follows it.
 */
function mixRow(): Content {
  const player = MV.MVMusic;
  if (!player || !('audioSession' in navigator)) return null;
  const line = t(player.mixOn() ? 'profile.set.mixOn' : 'profile.set.mixOff');
  return switchRow(
    { id: 'mix', icon: 'sound', label: t('profile.set.mix'), line },
    player.mixOn(),
    player.setMix,
  );
}
