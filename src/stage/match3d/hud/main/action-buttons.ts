// The dash, special and super medals with their cooldowns, and through `TouchControls` the sticks of touch screens.

import { coarsePointer } from '../../../../base/platform/device';
import { setStyle, setText } from '../../../../base/ui/dom-writes';
import { clamp01 } from '../../../../game/core/numbers';
import { DASH_COOLDOWN, type Fighter } from '../../../../game/sim';
import { hapticPulse } from '../../../kit3d/cues/haptic-pulse';
import { onSettingsChange, viewerSettings } from '../../../kit3d/page/settings';
import { specialsFlagOn } from '../../../kit3d/switches';
import type { InputReader } from '../../input/input-reader';
import { TouchControls } from '../../input/touch-controls';
import { add, addPicture, cssPicture, flash, setPicture, show } from '../screen/dom';
import { matchText } from '../texts';
import './action-buttons.css';

/**
 * Each name doubles as the medal's CSS class and as part of its picture paths, so renaming one
 * means renaming its styles and images too.
 */
type ButtonName = 'dash' | 'special' | 'super';

const SUPER_KEY = 'E';
const FLAG_CHECK_SECONDS = 0.5;
/** The line of keys lies where foes come from, so it goes once it has been read. */
const KEYS_SHOWN_SECONDS = 15;
const USUAL = { specialSeconds: 6, superCharge: 10 } as const;

export class ActionButtons {
  readonly medals: Readonly<Record<ButtonName, Medal>>;
  readonly touch: TouchControls;
  private readonly offSettings: () => void;
  /**
   * Stays undefined on touch screens, hence the optional call in `update`.
   */
  private readonly keyLine: HTMLElement | undefined;
  private flagCheckIn = 0;
  private shownFor = 0;

  constructor(root: HTMLElement, reader: InputReader) {
    const touch = coarsePointer();
    this.medals = {
      dash: new Medal(root, 'dash', matchText('key.shift')),
      special: new Medal(root, 'special', 'Q'),
      super: new Medal(root, 'super', SUPER_KEY),
    };
    const { dash, special, super: superMedal } = this.medals;
    show(special.element, specialsFlagOn());
    if (!touch) this.keyLine = add(root, 'div', 'hint', matchText('hud.hint'));
    root.classList.toggle('touch', touch);
    setStyle(root, '--stick-base', cssPicture('/assets/hud/medal_stick_base.webp'));
    setStyle(root, '--stick-knob', cssPicture('/assets/hud/medal_stick_knob.webp'));
    const buttons = { dash: dash.element, special: special.element, super: superMedal.element };
    // The medals must exist by now, because their elements are handed over as the touch buttons.
    this.touch = new TouchControls(root, reader, buttons, touch);

    // The class goes on before `relayout`, so that the new layout is worked out with the chosen
    // hand. It runs once by hand, then on every settings change until `dispose`.
    const followHandedness = () => {
      root.classList.toggle('lefty', viewerSettings().leftHanded);
      this.touch.relayout();
    };
    followHandedness();
    this.offSettings = onSettingsChange(followHandedness);
  }

  update(hero: Fighter, dt: number): void {
    const { dash, special, super: superMedal } = this.medals;
    this.shownFor += dt;
    this.keyLine?.classList.toggle('read', this.shownFor > KEYS_SHOWN_SECONDS);
    this.flagCheckIn -= dt;
    if (this.flagCheckIn <= 0) {
      this.flagCheckIn = FLAG_CHECK_SECONDS;
      show(special.element, specialsFlagOn());
    }
    // Share still to wait: 3 seconds left of 6 gives 0.5. The divisor is at least 1, so a maximum
    // below one second yields a smaller share.
    const specialWait = hero.specialCd / Math.max(1, hero.specialMax || USUAL.specialSeconds);
    // The super charges upwards while the others count down, hence the inversion: a charge of 4
    // out of 10 leaves 0.6 to wait.
    const superWait = 1 - hero.superCharge / (hero.superMax || USUAL.superCharge);
    dash.update(hero.dashCd / DASH_COOLDOWN, hero.dashCd <= 0, hero.alive);
    special.update(specialWait, hero.specialCd <= 0, hero.alive);
    superMedal.update(superWait, hero.superReady, hero.alive);
  }

  /** A heist's egg carrier passes with the super button. */
  showPass(carrying: boolean): void {
    // Only the look and the label change; `update` goes on showing the super's charge on this
    // medal.
    this.medals.super.element.classList.toggle('pass', carrying);
    setText(this.medals.super.key, carrying ? matchText('key.pass') : SUPER_KEY);
  }

  dispose(): void {
    this.offSettings();
    this.touch.dispose();
  }
}

class Medal {
  readonly element: HTMLElement;
  readonly key: HTMLElement;
  private readonly sweep: HTMLElement;
  /** Unknown before the first frame, which therefore never pops. */
  private wasUsable: boolean | undefined;

  constructor(root: HTMLElement, name: ButtonName, key: string) {
    this.element = add(root, 'div', `btn ctl ${name}`);
    for (const face of ['off', 'on'])
      setPicture(addPicture(this.element, `face-${face}`), `/assets/hud/medal_${name}_${face}.webp`);
    this.sweep = add(this.element, 'span', 'cd');
    this.key = add(this.element, 'kbd', '', key);
  }

  /** `wait` is the share of the cooldown that is left. */
  update(wait: number, ready: boolean, alive: boolean): void {
    const { element } = this;
    // A ready medal shows no sweep whatever `wait` says; otherwise the share is held within 0 to
    // 1, so 0.333 is written as 0.33.
    setStyle(this.sweep, '--p', ready ? '0' : clamp01(wait).toFixed(2));
    element.classList.toggle('ready', ready);
    element.classList.toggle('off', !ready);
    // Compared with `false` on purpose: undefined must not pop. Death counts as unusable, so a
    // medal that is ready when the fighter comes back to life pops and pulses as well.
    if (ready && alive && this.wasUsable === false) {
      flash(element, 'pop');
      hapticPulse('light');
    }
    this.wasUsable = ready && alive;
  }

  /**
   * Leaves `wasUsable` alone, so a refused press neither causes nor swallows the next pop.
   */
  deny(): void {
    flash(this.element, 'deny');
  }
}
