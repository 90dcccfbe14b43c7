// Runs the on-screen controls: the HUD's three buttons on every device, and on touch screens two sticks.
import { setFields } from '../../../game/core/records';
import type { Circle } from '../../../game/sim';
import { hapticPulse } from '../../kit3d/cues/haptic-pulse';
import { viewerSettings } from '../../kit3d/page/settings';
import { specialsFlagOn } from '../../kit3d/switches';
import { type ControlLayout, controlOffsetsText, layoutControls } from './control-layout';
import type { InputReader, PointerKey } from './input-reader';
import { capturePointer, TouchStick } from './touch-stick';
import './touch-controls.css';

type ControlButtons = Record<'dash' | 'special' | 'super', HTMLElement>;

/** Safe areas and flags change without an event, so the layout is checked on a timer too. */
const RELAYOUT_EVERY_MS = 500;
const PRESS_MS = 120;

/**
 * Turns pointer events into calls on the reader and keeps only the layout itself. The buttons
 * belong to the caller and stay in the page after `dispose`.
 */
export class TouchControls {
  /** Null without touch: the style sheet places the buttons then. */
  lay: ControlLayout | null = null;
  /**
   * Its signal goes to every listener here and to both sticks, so a single abort detaches them
   * all.
   */
  private readonly life = new AbortController();
  /**
   * Its computed padding is where `relayout` reads the safe areas, so it must be in the page
   * before the first layout.
   */
  private readonly probe = document.createElement('div');
  private readonly sticks?: Record<'move' | 'aim', TouchStick>;
  private readonly timer = setInterval(() => this.relayout(), RELAYOUT_EVERY_MS);
  /**
   * The inputs of the last layout as text, which lets the timer pass cheaply when nothing has
   * changed.
   */
  private laidOutFor = '';

  constructor(
    root: HTMLElement,
    private readonly reader: InputReader,
    private readonly buttons: ControlButtons,
    touch: boolean,
  ) {
    this.probe.className = 'safe-probe';
    root.append(this.probe);
    root.classList.toggle('pad', touch);
    this.onPress(buttons.dash, () => reader.pressDash());
    this.onPress(buttons.special, () => reader.pressSpecial());
    this.wireSuperButton(buttons.super);
    if (touch) {
      this.sticks = this.buildSticks();
      // Put first among the children, so with equal stacking whatever follows lies above the zones
      // and gets the touch.
      root.prepend(this.sticks.move.zone, this.sticks.aim.zone);
    }
    // Needs the probe in the page and the sticks built, so it comes after both.
    this.relayout();
    for (const type of ['resize', 'orientationchange']) {
      window.addEventListener(type, () => this.relayout(), { signal: this.life.signal });
    }
  }

  relayout(): void {
    if (!this.sticks) return;
    const insets = getComputedStyle(this.probe);
    // Only the inset on one side matters: the left for left-handed players, otherwise the right. A
    // padding of "34px" gives 34, and one that is not a number gives 0.
    const lefty = viewerSettings().leftHanded;
    const options = {
      safeBot: Number.parseFloat(insets.paddingBottom) || 0,
      safeSide: Number.parseFloat(lefty ? insets.paddingLeft : insets.paddingRight) || 0,
      specials: specialsFlagOn(),
      lefty,
    };
    // Everything the layout depends on must be in this key, or a change to it would not move the
    // controls until something else did.
    const key = JSON.stringify([innerWidth, innerHeight, options, controlOffsetsText()]);
    if (key === this.laidOutFor) return;
    this.laidOutFor = key;

    const lay = layoutControls(innerWidth, innerHeight, options);
    this.lay = lay;
    placeButton(this.buttons.dash, lay.dash);
    placeButton(this.buttons.super, lay.superB);
    // Without a place for it in the layout, the special button keeps the style it had.
    if (lay.special) placeButton(this.buttons.special, lay.special);
    this.sticks.move.place(lay.move, lay.baseR);
    this.sticks.aim.place(lay.aim, lay.baseR);
  }

  dispose(): void {
    this.life.abort();
    clearInterval(this.timer);
    for (const element of [this.probe, this.sticks?.move.zone, this.sticks?.aim.zone]) element?.remove();
  }

  private buildSticks(): Record<'move' | 'aim', TouchStick> {
    const { reader } = this;
    // A function and not a value, because spectating can begin after the sticks are built.
    const enabled = () => !reader.spectating();
    // The touch is timed first, then the stick is set to rest under the finger. From then on it
    // overrides the keys, and an offset of 0 cannot set off a dash.
    const beginMove = () => {
      reader.moveBegin();
      reader.moveStick(0, 0);
    };
    return {
      move: new TouchStick(
        'move',
        {
          enabled,
          down: beginMove,
          // The move stick passes on the offset from its start. The aim stick passes positions, as
          // `AimDrag` keeps its own start.
          move: (_, { x, y }) => reader.moveStick(x, y),
          up: () => reader.moveEnd(),
        },
        this.life.signal,
      ),
      aim: new TouchStick(
        'aim',
        {
          enabled,
          down: ({ x, y }) => reader.aimDown(x, y),
          move: ({ x, y }) => reader.aimMove(x, y),
          up: ({ x, y }) => reader.aimUp(x, y),
        },
        this.life.signal,
      ),
    };
  }

  /**
   * Acts as the pointer goes down, without waiting for a click. While spectating, the press is
   * swallowed with no highlight, haptic pulse or action.
   */
  private onPress(button: HTMLElement, action: (event: PointerEvent) => void): void {
    const press = (event: PointerEvent) => {
      event.preventDefault();
      if (this.reader.spectating()) return;
      button.classList.add('press');
      setTimeout(() => button.classList.remove('press'), PRESS_MS);
      hapticPulse('light');
      action(event);
    };
    button.addEventListener('pointerdown', press, { signal: this.life.signal });
  }

  private wireSuperButton(button: HTMLElement): void {
    const { reader } = this;
    const { signal } = this.life;
    // Copies the reader's drag state to the button, and is called after each event that may change
    // it. An empty `translate` hands the button back to the style sheet.
    const showDrag = () => {
      button.classList.toggle('aiming', reader.superAiming);
      button.style.translate = reader.superAiming ? `${reader.superKx}px ${reader.superKy}px` : '';
    };
    // Also runs for pointers that only pass over the button. `superMove` ignores any that did not
    // start the drag.
    const drag = (event: PointerEvent) => {
      reader.superMove(pointerKey(event), event.clientX, event.clientY);
      showDrag();
    };
    const letGo = (event: PointerEvent) => {
      reader.superUp(pointerKey(event));
      showDrag();
    };
    this.onPress(button, (event) => {
      // Captured only when a drag began, so its moves and its lift reach the button from anywhere
      // on the screen. A super that fires on the tap needs none of that.
      if (reader.superDown(pointerKey(event), event.clientX, event.clientY)) capturePointer(button, event);
      showDrag();
    });
    button.addEventListener('pointermove', drag, { signal });
    button.addEventListener('pointerup', letGo, { signal });
    // A cancelled pointer ends the drag like a lift and fires the super, so the button is not left
    // hanging off its place.
    button.addEventListener('pointercancel', letGo, { signal });
  }
}

/**
 * Every event of one drag must give the same key, or the reader ignores it.
 */
function pointerKey(event: PointerEvent): PointerKey {
  return event.pointerType === 'mouse' ? 'mouse' : event.pointerId;
}

/**
 * Turns a centre and radius into a box: x 100, y 200, r 30 gives left 70, top 170 and a size of
 * 60. `right` and `bottom` are set to auto so that anchors from the style sheet do not compete
 * with it.
 */
export function placeButton(button: HTMLElement, { x, y, r }: Circle): void {
  const size = `${2 * r}px`;
  setFields(button.style, {
    left: `${x - r}px`,
    top: `${y - r}px`,
    width: size,
    height: size,
    right: 'auto',
    bottom: 'auto',
  });
}
