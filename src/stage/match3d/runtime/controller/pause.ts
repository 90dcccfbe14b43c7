// The pause sheet. A local match stands still behind it; an online match runs on, and the sheet is only a menu.
import { hapticPulse } from '../../../kit3d/cues/haptic-pulse';
import { matchMusic } from '../../audio/match-music';
import { openSettingsSheet } from '../../hud/settings/settings-sheet';
import { matchText } from '../../hud/texts';
import type { RunningMatch } from './running-match';

/**
 * Opens and closes the settings sheet over a match, with `toggle` as the way in for both, the
 * sheet's own resume button included. `removeSheet` tells whether a sheet is open; `userPaused` is
 * set only for a match without `options.net`, together with the quieter music.
 */
const DUCK = { level: 0.35, ms: 600_000 } as const;

export class MatchPause {
  userPaused = false;
  private removeSheet: (() => void) | undefined;

  constructor(private readonly match: RunningMatch) {}

  toggle(): void {
    const { started, ended, options } = this.match;
    if (!started || ended) return;
    if (this.removeSheet) this.resume();
    else if (options.net) this.openSheet('sheet.menu', 'sheet.leave');
    else this.pause();
  }

  /** For the background, and a phone turned upright. */
  autoPause(): void {
    // `toggle` works both ways, so a second call on a paused match would resume it without this
    // check.
    if (!this.match.options.net && !this.userPaused) this.toggle();
  }

  closeSheet(): void {
    this.removeSheet?.();
    this.removeSheet = undefined;
  }

  private pause(): void {
    this.userPaused = true;
    this.match.reader.reset();
    hapticPulse('light');
    // The long duration of ten minutes is cut short by `resume`, which sets the level back to 1.
    matchMusic.duckMusic(DUCK.level, DUCK.ms);
    this.openSheet('sheet.paused', 'sheet.quit');
  }

  private resume(): void {
    this.closeSheet();
    // An online sheet never set the flag, so neither input nor music has anything to undo.
    if (!this.userPaused) return;
    this.userPaused = false;
    this.match.reader.clearPulses();
    matchMusic.duckMusic(1, 0);
  }

  private openSheet(title: 'sheet.menu' | 'sheet.paused', wayOut: 'sheet.leave' | 'sheet.quit'): void {
    const { match } = this;
    const buttons = [
      { label: matchText('sheet.resume'), fn: () => this.toggle() },
      { label: matchText(wayOut), sec: true, fn: () => match.finish('quit') },
    ];
    this.removeSheet = openSettingsSheet(match.options.root, { title: matchText(title), buttons });
  }
}
