// Teaches the controls by showing them: in the tutorial they appear one by one, a ring marks the one to use next,
// and on touch screens an animated finger acts its gesture out.

import { setStyle } from '../../../../base/ui/dom-writes';
import { funFlags } from '../../../../game/core/flags';
import type { Circle, TutorialState } from '../../../../game/sim';
import { liveCoachHint } from '../../../kit3d/host-modules';
import type { Hud } from '../main/hud';
import { add, addHidden, flash, moveTo, show } from '../screen/dom';
import './touch-coach.css';

type Control = 'move' | 'aim' | 'dash' | 'super';

const FIGHT_STEP = { first: 4, last: 5 } as const;
const REVEAL_MS = 550;

export class TutorialControlCoach {
  private readonly spots: ControlSpots;
  private readonly ring: ControlMark;
  private readonly ghost: ControlMark | undefined;

  constructor(private readonly hud: Hud) {
    for (const { element } of Object.values(hud.buttons.medals)) element.classList.add('tc-off');
    this.spots = new ControlSpots(hud);
    this.ring = new ControlMark(hud.root, 'tc-ring');
    if (funFlags.on('onbLean') && hud.buttons.touch.lay) this.ghost = touchGhost(hud.root);
  }

  update(tutorial: TutorialState): void {
    const { step, dash, dashPhase, dashDone, done, superUsed } = tutorial;
    const fighting = step >= FIGHT_STEP.first;
    this.reveal('super', fighting);
    this.reveal('dash', dash ? dashPhase || dashDone : fighting);

    const control = controlToUse(tutorial);
    const charged = !this.hud.buttons.medals.super.element.classList.contains('off');
    const superDue = fighting && charged && !done && !dashPhase && !superUsed;
    const gesture = control ?? (superDue ? 'super' : undefined);
    this.ring.mark(control, this.spots.of(control));
    this.ghost?.mark(gesture, this.spots.of(gesture));
  }

  private reveal(name: 'dash' | 'super', shown: boolean): void {
    const { element } = this.hud.buttons.medals[name];
    if (shown && element.classList.contains('tc-off')) flash(element, 'tc-pop', REVEAL_MS);
    element.classList.toggle('tc-off', !shown);
  }
}

function controlToUse({ done, step, dashPhase, dashDone }: TutorialState): Control | undefined {
  if (done) return undefined;
  if (step === 0) return 'move';
  if (step <= 2) return 'aim';
  return step === FIGHT_STEP.last && dashPhase && !dashDone ? 'dash' : undefined;
}

/** Outside the tutorial the finger acts out the hint that the app's live coach is giving. Call the answer every frame. */
export function liveCoachGhost(hud: Hud): () => void {
  const spots = new ControlSpots(hud);
  const ghost = touchGhost(hud.root);
  return () => {
    const hint = liveCoachHint();
    const control = hint === 'move' || hint === 'aim' || hint === 'super' ? hint : undefined;
    ghost.mark(control, spots.of(control));
  };
}

function touchGhost(root: HTMLElement): ControlMark {
  const ghost = new ControlMark(root, 'tc-ghost');
  for (const part of ['trail', 'streak', 'finger']) add(ghost.element, 'i', part);
  return ghost;
}

/** An element over a control. Nothing is written while the control stays the same, so its animation runs on. */
class ControlMark {
  readonly element: HTMLElement;

  constructor(root: HTMLElement, className: string) {
    this.element = addHidden(root, className);
    this.element.setAttribute('aria-hidden', 'true');
  }

  mark(control: Control | undefined, spot: Circle | undefined): void {
    const { element } = this;
    if (!show(element, spot !== undefined) || !spot) return;
    if (element.dataset.control !== control) element.dataset.control = control;
    moveTo(element, Math.round(spot.x), Math.round(spot.y));
    setStyle(element, '--r', `${Math.round(spot.r)}px`);
  }
}

class ControlSpots {
  private readonly sticks;
  private readonly buttons;

  constructor(private readonly hud: Hud) {
    const { root, viewport, buttons } = hud;
    this.sticks = {
      move: root.querySelector('.zone.move .stick'),
      aim: root.querySelector('.zone.aim .stick'),
    };
    this.buttons = {
      dash: viewport.watch(buttons.medals.dash.element),
      super: viewport.watch(buttons.medals.super.element),
    };
  }

  /** None for a control that is not on the screen, or a stick that the player already holds. */
  of(control: Control | undefined): Circle | undefined {
    const { lay } = this.hud.buttons.touch;
    if (!control) return undefined;
    if (control === 'move' || control === 'aim')
      return lay && !this.sticks[control]?.classList.contains('held')
        ? { ...lay[control], r: lay.baseR }
        : undefined;
    const { left, top, width, height } = this.buttons[control];
    if (!width) return undefined;
    return (
      lay?.[control === 'dash' ? 'dash' : 'superB'] ?? {
        x: left + width / 2,
        y: top + height / 2,
        r: width / 2,
      }
    );
  }
}
