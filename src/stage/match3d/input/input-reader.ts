// Keyboard, mouse, gamepad and touch as one control record a frame.
// A press stays pending until a frame has stepped the simulation, so none is lost between steps.
import { setFields } from '../../../game/core/records';
import type { Fighter, Point } from '../../../game/sim';
import { CONTROL_FEEL } from '../../kit3d/page/control-feel';
import { specialsFlagOn } from '../../kit3d/switches';
import { DoubleTap } from './double-tap';
import { firstGamepad, GamepadReader, type PadFrame } from './gamepad-reader';
import { AimDrag, controlScale, isAimed, padDirection, rotate, stickOf, worldAim } from './sticks';

/**
 * The type below and the loop in `clearPulses` both follow this list. A new name also needs its
 * entry in `pulses` and `blankControls`.
 */
export const ONE_SHOTS = ['fire', 'dash', 'special', 'super'] as const;
export type OneShot = (typeof ONE_SHOTS)[number];
export type DeniedAction = 'ammo' | 'dash' | 'special' | 'super';
/**
 * A mouse is kept apart from finger ids because its super aim comes from `mouseAim` and not from
 * the drag.
 */
export type PointerKey = number | 'mouse';

export interface ControlRecord extends Record<OneShot, boolean> {
  /** Movement in world axes, length at most 1. */
  mx: number;
  /**
   * With the camera unturned, up the screen is negative.
   */
  my: number;
  /** Null keeps the fighter's aim. */
  aim: number | null;
  /** The player chose the aim of this shot. */
  manual: boolean;
  /**
   * At most 1, even when the mouse is farther off.
   */
  aimDist: number;
  aiming: boolean;
  superAiming: boolean;
}

export type ReaderHero = Pick<
  Fighter,
  'alive' | 'aim' | 'ammo' | 'frozenT' | 'dashCd' | 'specialCd' | 'superReady'
>;

export interface ReadInfo {
  hero?: ReaderHero | null;
  /**
   * Already an angle in the world: unlike stick angles, it is not turned by the camera's yaw.
   */
  mouseAim?: number | null;
  mouseDist?: number;
  sizeW: number;
  sizeH: number;
}

/**
 * A shot let go from a stick. It outlives the drag, so the frame that fires still knows where it
 * was aimed. `aim` is in the world, so a later camera turn does not move it.
 */
interface Release {
  aim: number;
  manual: boolean;
  distance: number;
}

/** Supers of these shapes have nothing to aim, so a tap fires them. */
const TAP_FIRED_SHAPES = ['self', 'ring', 'ring360', 'target'];
const SUPER_BUTTON_TRAVEL = 58;
/**
 * Below any clock reading, and `isYoung` takes a negative time as no press.
 */
const NEVER = -1;

/**
 * Builds a new record each time, since `read` writes into it.
 */
export function blankControls(): ControlRecord {
  const buttons = { fire: false, dash: false, special: false, super: false };
  return {
    mx: 0,
    my: 0,
    aim: null,
    manual: false,
    aimDist: 1,
    aiming: false,
    superAiming: false,
    ...buttons,
  };
}

/**
 * Events change the state here between frames and `read` turns that state into a record without
 * using up the presses. The owner then calls `settle` after a frame that stepped, or `clearPulses`
 * to drop what is pending.
 */
export class InputReader {
  /**
   * Presses arrive between frames and are judged against this hero, while `read` takes the resting
   * aim from the one in `ReadInfo`.
   */
  hero: ReaderHero | null = null;
  mouseActive = false;
  mouseDown = false;
  stickMove: Point | null = null;
  stickAim: AimDrag | null = null;

  // What the aim guides draw.
  localAim = 0;
  localAimDist = 1;
  localAiming = false;
  manual = false;
  superAiming = false;
  superAim = 0;
  /** How far the super button has been dragged from its place. */
  superKx = 0;
  superKy = 0;

  // What the reader asks and tells its owner.
  padSource = firstGamepad;
  /**
   * In seconds, unlike the milliseconds that `moveBegin` and `moveEnd` take.
   */
  clock = () => performance.now() / 1000;
  shape: () => string = () => 'self';
  spectating = () => false;
  /** The hero carries a heist egg: the super button passes it, charged or not. */
  carrying = () => false;
  yaw = () => 0;
  dblTapDash = () => false;
  onDeny: (kind: DeniedAction) => void = () => {};
  onNotch: () => void = () => {};
  onFirePress: (aim: number | null) => void = () => {};

  private readonly keys = new Set<string>();
  private readonly pad = new GamepadReader();
  private readonly doubleTap = new DoubleTap();
  private readonly pulses: Record<OneShot, boolean> = {
    fire: false,
    dash: false,
    special: false,
    super: false,
  };
  private release: Release | null = null;
  private superRelease: number | null = null;
  private superDrag: (Point & { id: PointerKey }) | null = null;
  private firePressedAt = NEVER;
  private dashPressedAt = NEVER;
  /** The pending shot was kept over from an earlier step. */
  private carried = false;
  /**
   * Kept from the last `read`, because `aimUp` comes between frames and has no screen size at
   * hand.
   */
  private scale = 1;

  read(info: ReadInfo): ControlRecord {
    const controls = blankControls();
    this.scale = controlScale(info.sizeW, info.sizeH);
    // Polled once per `read`, since button presses are found by comparing with the poll before.
    // Its presses join `pulses` here, ahead of the lines that copy them out.
    const pad = this.pad.frame(this.padSource());
    if (pad) this.takePadPresses(pad);

    const move = this.movement(pad);
    if (move.x || move.y) ({ x: controls.mx, y: controls.my } = rotate(move.x, move.y, this.yaw()));

    this.localAiming = false;
    this.manual = false;
    // With nothing else aiming, the aim rests on the hero's own, so a tap on the aim stick or a
    // new super drag starts from there. Once the mouse is in use, its last aim stays instead.
    if (info.hero && !this.stickAim && !this.release && !this.superDrag && !this.mouseActive)
      this.localAim = info.hero.aim;

    if (this.superDrag) {
      if (this.superDrag.id === 'mouse') this.superAim = info.mouseAim ?? this.superAim;
      this.aimAt(controls, this.superAim);
      // Returning here leaves fire, dash, special and super false in the record, though their
      // presses stay in `pulses`.
      return setFields(controls, { manual: true, superAiming: true });
    }
    this.readAim(controls, pad, info);
    controls.aiming = this.localAiming;
    controls.fire = this.pulses.fire;
    controls.dash = this.pulses.dash;
    // A held Q asks again every frame, as E does for the super, beyond the single pulse of its
    // press.
    controls.special = (this.pulses.special || this.keys.has('q')) && specialsFlagOn();
    controls.super = this.pulses.super || this.keys.has('e');
    // Comes after `readAim` so that a released super overrides any other aim in the same frame.
    if (this.superRelease !== null) {
      this.aimAt(controls, this.superRelease);
      controls.manual = true;
    }
    return controls;
  }

  /**
   * The live object and not a copy: it changes with the next press or clear.
   */
  pending(): Readonly<Record<OneShot, boolean>> {
    return this.pulses;
  }

  /** After a frame that stepped: a young press that the simulation could not act on yet is tried again. */
  settle({ fired, dashed }: { fired: boolean; dashed: boolean }): void {
    const now = this.clock();
    const keepFire = !fired && isYoung(this.firePressedAt, now, CONTROL_FEEL.fireBuf);
    // Only `pressDash` notes a time, so a dash from a double tap is not tried again.
    const keepDash = !dashed && isYoung(this.dashPressedAt, now, CONTROL_FEEL.dashBuf);
    // `clearPulses` drops the release, so it is set aside here and given back if the shot is kept.
    const { release } = this;
    this.clearPulses();
    this.pulses.fire = keepFire;
    this.pulses.dash = keepDash;
    this.carried = keepFire;
    if (keepFire) this.release = release;
    else this.firePressedAt = NEVER;
    if (!keepDash) this.dashPressedAt = NEVER;
  }

  clearPulses(): void {
    for (const name of ONE_SHOTS) this.pulses[name] = false;
    this.release = null;
    this.superRelease = null;
  }

  /**
   * Held keys are forgotten too, as a `keyup` that never arrives would leave the hero walking.
   */
  reset(): void {
    this.clearPulses();
    this.dropFire();
    this.dashPressedAt = NEVER;
    this.keys.clear();
    this.mouseDown = false;
    this.stickMove = null;
    this.stickAim = null;
    this.doubleTap.disarm();
    this.endSuperDrag();
  }

  /** `key` is what `keyName` gives. */
  keyDown(key: string, repeat = false): void {
    // Runs for repeats as well, so a key held through a `reset` counts as held again, without a
    // new press.
    this.keys.add(key);
    if (repeat) return;
    if (key === ' ') this.latchFire(this.mouseActive ? this.localAim : null);
    else if (key === 'shift') this.pressDash();
    else if (key === 'q') this.pressSpecial();
    else if (key === 'e') this.pulses.super = true;
  }

  keyUp(key: string): void {
    this.keys.delete(key);
  }

  mouseDownAt(): void {
    this.mouseActive = true;
    this.mouseDown = true;
  }

  mouseUp(): void {
    // A button that went down elsewhere and comes up here shoots nothing.
    if (this.mouseDown) this.latchFire(this.localAim);
    this.mouseDown = false;
  }

  moveBegin(time = performance.now()): void {
    this.doubleTap.begin(time, this.dblTapDash());
  }

  moveStick(dx: number, dy: number): void {
    this.stickMove = { x: dx, y: dy };
    if (this.doubleTap.move(Math.hypot(dx, dy))) this.requestDash();
  }

  moveEnd(time = performance.now()): void {
    const offset = this.stickMove ? Math.hypot(this.stickMove.x, this.stickMove.y) : 0;
    // A second touch that lifts without moving far dashes here. If it already dashed in
    // `moveStick`, it is disarmed and does not dash twice.
    if (this.doubleTap.end(time, offset)) this.requestDash();
    this.stickMove = null;
  }

  aimDown(x: number, y: number): void {
    if (this.spectating()) return;
    // `readAim` puts the live drag before a release, so an old shot still being retried would go
    // off along the new drag.
    if (this.carried) this.dropFire();
    this.stickAim = new AimDrag({ x, y });
  }

  aimMove(x: number, y: number): void {
    if (this.stickAim?.moveTo(x, y)) this.onNotch();
  }

  aimUp(x: number, y: number): void {
    const drag = this.stickAim?.releaseAt(x, y);
    this.stickAim = null;
    if (!drag) return;
    const manual = isAimed(drag.x, drag.y);
    // A drag too short to aim keeps the aim shown last. One of 40 px is manual, and at scale 1 its
    // distance is (40 - 3.5) / (110 - 3.5), about 0.34.
    const aim = manual ? this.dragAim(drag.x, drag.y) : this.localAim;
    this.release = { aim, manual, distance: stickOf(drag.x, drag.y, 'aim', this.scale).mag };
    this.latchFire(manual ? aim : null);
  }

  pressDash(): void {
    this.dashPressedAt = this.clock();
    this.requestDash();
  }

  pressSpecial(): void {
    if (!specialsFlagOn()) return;
    this.pulses.special = true;
    // The press is pending already: this only tells the player that it is too early.
    if (this.hero?.alive && this.hero.specialCd > 0) this.onDeny('special');
  }

  /** Says whether a drag began. */
  superDown(id: PointerKey, x: number, y: number): boolean {
    const passes = this.carrying();
    if (!this.hero?.alive || !(passes || this.hero.superReady)) {
      this.onDeny('super');
      return false;
    }
    if (passes || TAP_FIRED_SHAPES.includes(this.shape())) {
      this.pulses.super = true;
      return false;
    }
    // A drag by another pointer gives way to this one, whose id is then the only one heeded.
    this.endSuperDrag();
    this.superDrag = { id, x, y };
    this.superAiming = true;
    this.superAim = this.localAim;
    return true;
  }

  superMove(id: PointerKey, x: number, y: number): void {
    if (this.superDrag?.id !== id) return;
    const dx = x - this.superDrag.x;
    const dy = y - this.superDrag.y;
    // Within 10 px the angle is too unsteady to use, so the earlier aim stays.
    if (id !== 'mouse' && isAimed(dx, dy)) this.superAim = this.dragAim(dx, dy);
    // For 200 px the share is 58 / 200 = 0.29. The `|| 1` avoids dividing by zero when the pointer
    // is back at its start.
    const share = Math.min(1, SUPER_BUTTON_TRAVEL / (Math.hypot(dx, dy) || 1));
    this.superKx = dx * share;
    this.superKy = dy * share;
  }

  superUp(id: PointerKey): void {
    if (this.superDrag?.id !== id) return;
    this.pulses.super = true;
    this.superRelease = this.superAim;
    this.endSuperDrag();
  }

  private takePadPresses(pad: PadFrame): void {
    // A stick let go wins over a fire button pressed in the same frame, so its aim is kept.
    if (pad.release) {
      this.release = {
        aim: worldAim(pad.release.aim, this.yaw()),
        manual: true,
        distance: pad.release.distance,
      };
      this.latchFire(this.release.aim);
    } else if (pad.fire) {
      this.latchFire(null);
    }
    if (pad.dash) this.pressDash();
    if (pad.special) this.pressSpecial();
    if (pad.super) this.pulses.super = true;
  }

  private movement(pad: PadFrame | null): Point {
    // A finger on the stick rules out gamepad and keys, even while it rests in the dead zone.
    if (this.stickMove) return stickOf(this.stickMove.x, this.stickMove.y, 'move', this.scale);
    if (pad && (pad.mx || pad.my)) return { x: pad.mx, y: pad.my };
    const held = (letter: string, arrow: string) => this.keys.has(letter) || this.keys.has(arrow);
    return padDirection(
      held('a', 'arrowleft'),
      held('d', 'arrowright'),
      held('w', 'arrowup'),
      held('s', 'arrowdown'),
    );
  }

  private readAim(
    controls: ControlRecord,
    pad: PadFrame | null,
    { mouseAim = null, mouseDist = 1 }: ReadInfo,
  ): void {
    // The first source that applies wins: live drag, released shot, gamepad, mouse. If none does,
    // `aim` stays null.
    if (this.stickAim) {
      const { dx, dy, manual } = this.stickAim;
      // A short drag leaves `aim` null, though the guide is still shown.
      if (isAimed(dx, dy)) this.aimAt(controls, this.dragAim(dx, dy));
      const { mag } = stickOf(dx, dy, 'aim', this.scale);
      this.showGuide(controls, { aiming: true, manual, distance: mag });
    } else if (this.release) {
      this.aimAt(controls, this.release.aim);
      controls.manual = this.release.manual;
      controls.aimDist = this.release.distance;
    } else if (pad?.aiming) {
      this.aimAt(controls, worldAim(pad.aim, this.yaw()));
      this.showGuide(controls, { aiming: true, manual: true, distance: pad.aimMag });
    } else if (this.mouseActive && mouseAim !== null) {
      this.aimAt(controls, mouseAim);
      this.showGuide(controls, { aiming: this.mouseDown, manual: true, distance: mouseDist });
      // The guide counts the mouse as manual at all times, the record only when a shot is pending.
      controls.manual = this.pulses.fire;
    }
  }

  private aimAt(controls: ControlRecord, aim: number): void {
    controls.aim = aim;
    this.localAim = aim;
  }

  private showGuide(
    controls: ControlRecord,
    { aiming, manual, distance }: { aiming: boolean; manual: boolean; distance: number },
  ): void {
    this.localAiming = aiming;
    this.manual = manual;
    this.localAimDist = Math.min(1, distance);
    controls.aimDist = this.localAimDist;
  }

  private dragAim(dx: number, dy: number): number {
    return worldAim(Math.atan2(dy, dx), this.yaw());
  }

  /** A refused press stays pending too: the simulation has the last word. */
  private latchFire(aim: number | null): void {
    const { hero } = this;
    this.pulses.fire = true;
    this.carried = false;
    // Without a whole unit of ammo no time is noted, so the shot gets one stepped frame and is not
    // retried.
    this.firePressedAt = hero && hero.ammo >= 1 ? this.clock() : NEVER;
    if (hero?.alive && hero.ammo < 1 && hero.frozenT <= 0) this.onDeny('ammo');
    this.onFirePress(aim);
  }

  private dropFire(): void {
    this.pulses.fire = false;
    this.release = null;
    this.firePressedAt = NEVER;
    this.carried = false;
  }

  private requestDash(): void {
    this.pulses.dash = true;
    if (this.hero?.alive && this.hero.dashCd > 0) this.onDeny('dash');
  }

  /**
   * `superAim` is left as it is. `superUp` copies it to `superRelease` before calling this.
   */
  private endSuperDrag(): void {
    this.superDrag = null;
    this.superAiming = false;
    this.superKx = 0;
    this.superKy = 0;
  }
}

function isYoung(pressedAt: number, now: number, limit: number): boolean {
  return pressedAt >= 0 && now - pressedAt < limit;
}
