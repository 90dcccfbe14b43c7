// The players-left pill, the pause button and the developers' frame-rate box, which a press on the pill opens.
import { urlSwitch } from '../../../../base/platform/address';
import { setText } from '../../../../base/ui/dom-writes';
import { icon } from '../../../../base/ui/icons';
import type { DuelState } from '../../../../game/sim';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import { hapticPulse } from '../../../kit3d/cues/haptic-pulse';
import { entrantCount } from '../results-card';
import { add, addDrawing, addHidden, flash, onChange, show } from '../screen/dom';
import { formatInt, type MatchTextKey, matchText } from '../texts';

/** Modes in which nobody is counted out. */
const PILL_LABELS: Partial<Record<MatchModeId, MatchTextKey>> = {
  practice: 'hud.practice',
  crates: 'hud.practice',
  tutorial: 'hud.training',
};
/**
 * Long enough to read a figure before the next one replaces it.
 */
const FPS_REFRESH_SECONDS = 0.5;

export class TopBar {
  readonly pill: HTMLElement;
  readonly pauseButton: HTMLElement;
  private readonly count: HTMLElement | undefined;
  private readonly fpsBox: HTMLElement;
  /**
   * Read once, at the start. With it the box shows without a press on the pill.
   */
  private readonly fpsByAddress = urlSwitch('fps') !== null;
  private fpsOn = false;
  private fpsAge = 0;

  constructor(root: HTMLElement, mode: MatchModeId, onPause: () => void) {
    const label = PILL_LABELS[mode];
    this.pill = add(root, 'div', 'ctl hud-left');
    // Stays undefined in the modes with a label of their own, and `showCount` then writes nothing.
    this.count = label ? undefined : add(this.pill, 'span');
    add(this.pill, 'small', '', matchText(label ?? 'hud.left'));
    this.pill.addEventListener('pointerdown', () => this.toggleFps());

    this.pauseButton = add(root, 'button', 'ctl pausebtn');
    this.pauseButton.id = 'pausebtn';
    this.pauseButton.tabIndex = -1; // The space bar fires; Escape pauses.
    this.pauseButton.setAttribute('aria-label', matchText('hud.pause'));
    addDrawing(this.pauseButton, icon('pause'));
    // Acts on the press rather than the release. Stopping the event keeps the press from listeners
    // further up, which could take it for a move of the fight.
    this.pauseButton.addEventListener('pointerdown', (event) => {
      event.preventDefault();
      event.stopPropagation();
      hapticPulse('light');
      onPause();
    });
    // A screen reader's click comes without a pointer.
    this.pauseButton.addEventListener('click', ({ detail }) => detail === 0 && onPause());
    this.fpsBox = addHidden(root, 'fpsbox');
  }

  update(state: DuelState): void {
    this.showCount(aliveCount(state));
  }

  /**
   * Switching on only sets the flag; the box itself appears with the next refresh in `perf`, when
   * there is text to put in it.
   */
  toggleFps(): void {
    this.fpsOn = !this.fpsOn;
    if (!this.fpsOn) show(this.fpsBox, false);
  }

  /**
   * Gathers frame times until half a second is full, so at 60 frames a second `text` is called
   * about every 30 frames. While the box is off it returns before that, and the text costs
   * nothing.
   */
  perf(dt: number, text: () => string): void {
    if (!this.fpsOn && !this.fpsByAddress) return;
    this.fpsAge += dt;
    if (this.fpsAge < FPS_REFRESH_SECONDS) return;
    this.fpsAge = 0;
    show(this.fpsBox, true);
    setText(this.fpsBox, text());
  }

  private readonly showCount = onChange((alive: number, first) => {
    if (!this.count) return;
    setText(this.count, formatInt(alive));
    if (!first) flash(this.count, 'pop', 400);
  });
}

/**
 * Looks only at the first `entrantCount` slots, so fighters in later slots do not count.
 * `Hud.update` also derives a fallback place from it: with four still standing, a hero who is out
 * gets 4 + 1, the fifth place.
 */
export function aliveCount(state: DuelState): number {
  let alive = 0;
  for (let slot = entrantCount(state) - 1; slot >= 0; slot--) if (state.fighters[slot].alive) alive++;
  return alive;
}
