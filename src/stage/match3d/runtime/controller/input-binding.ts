// Joins the window's keyboard and mouse to the input reader, and tells the reader what it must know of the hero.

import { MathUtils } from 'three';
import { urlSwitch } from '../../../../base/platform/address';
import { own } from '../../../../game/core/own';
import { setFields } from '../../../../game/core/records';
import { SUPER_AIM } from '../../../../game/rules/creatures';
import { hapticPulse } from '../../../kit3d/cues/haptic-pulse';
import { onSettingsChange, viewerSettings } from '../../../kit3d/page/settings';
import { matchMusic } from '../../audio/match-music';
import { uiSound } from '../../audio/sound-bank';
import { reachShare } from '../../hud/aim/pointer-reach';
import { ONE_SHOTS } from '../../input/input-reader';
import { keyName } from '../../input/key-names';
import type { RunningMatch } from './running-match';

/**
 * Turns device events into the world's controls in two stages. Listeners change the reader's state
 * the moment an event comes, and once a frame `readControls` copies that state into the game's
 * controls and its list of one-shot presses. After a simulation step `settlePresses` tells the
 * reader which presses are spent. `wireInput` supplies the questions the reader asks about the
 * hero, and the listeners of `bindInput` hang on the match's life.
 */
const HUD_CONTROLS = '#ui .ctl, #ui .ov';

export function wireInput(match: RunningMatch): void {
  const { reader, game } = match;
  // A `sp` without an entry of its own in the table aims as 'self'.
  reader.shape = () => own(SUPER_AIM, game.hero.sp) ?? 'self';
  reader.spectating = () => !game.hero.alive;
  // Each missing link falls back to -1, so without heist state the answer is false. A value of 0
  // already counts as carrying.
  reader.carrying = () => (game.state.rules?.heist?.fs[game.heroIdx]?.cy ?? -1) >= 0;
  reader.yaw = () => game.rig.yaw;
  reader.dblTapDash = () => viewerSettings().dblTapDash;
  reader.onNotch = () => hapticPulse('light');
  reader.onFirePress = (aim) => match.prediction.predictFire(aim);
  reader.onDeny = (kind) => {
    uiSound('ui_deny');
    match.layers.hud.deny(kind);
    hapticPulse('light');
  };
  // Online, a press is spent when the app has sent it.
  if (match.options.net) match.options.net.remote.onStep = () => reader.clearPulses();

  // Without the switch this parses an empty text to NaN, and the viewer's setting is used. The
  // test is for a finite number, so a fixed yaw of 0 still holds.
  const fixedYaw = Number.parseFloat(urlSwitch('camyaw') ?? '');
  const turnCamera = () => {
    game.rig.yaw = MathUtils.degToRad(Number.isFinite(fixedYaw) ? fixedYaw : viewerSettings().camYaw);
  };
  turnCamera();
  match.life.add(onSettingsChange(turnCamera));
}

export function bindInput(match: RunningMatch): void {
  const { reader } = match;
  // One signal for all the listeners: when it aborts, the browser removes every one of them.
  const until = { signal: match.life.signal };
  window.addEventListener('keydown', (event) => onKeyDown(match, event), until);
  window.addEventListener('keyup', (event) => reader.keyUp(keyName(event)), until);
  window.addEventListener('pointermove', (event) => trackMouse(match, event), until);
  window.addEventListener('pointerdown', (event) => onPointerDown(match, event), until);
  window.addEventListener(
    'pointerup',
    ({ pointerType }) => pointerType === 'mouse' && reader.mouseUp(),
    until,
  );
  // A key released while another window has the focus sends no `keyup` here, and would otherwise
  // stay down.
  window.addEventListener('blur', () => reader.reset(), until);
}

/** Once a frame: the devices' state becomes the world's controls. */
export function readControls({ reader, game, mouse }: RunningMatch): void {
  const { hero, controls, oneShots } = game;
  const pointed = reader.mouseActive ? game.aimFromPointer(mouse.x, mouse.y) : null;
  const mouseAim = pointed?.angle ?? null;
  // Without an active mouse there is no angle, and the distance is the full share, 1.
  const mouseDist = pointed ? reachShare(hero, pointed.distance) : 1;
  reader.hero = hero;
  setFields(
    controls,
    reader.read({ hero: hero, mouseAim, mouseDist, sizeW: innerWidth, sizeH: innerHeight }),
  );
  // The game's own array is emptied and refilled, not replaced. A press that is still pending is
  // listed again on the next frame.
  oneShots.length = 0;
  for (const name of ONE_SHOTS) {
    if (reader.pending()[name]) oneShots.push(name);
  }
}

/** After a frame that stepped the simulation. */
export function settlePresses(
  { reader, game, prediction }: RunningMatch,
  done: { fired: boolean; dashed: boolean },
): void {
  if (done.fired) prediction.noteShot();
  // In crisp mode the reader learns whether a shot or a dash really came about; otherwise every
  // press ends with the step.
  if (game.crisp) reader.settle(done);
  else reader.clearPulses();
}

function onKeyDown(match: RunningMatch, event: KeyboardEvent): void {
  const key = keyName(event);
  // Browsers hold sound back until the user acts, so keys and pointers both try to unlock it.
  matchMusic.unlockAudio();
  // Stands before the return for a paused match, so that the same key can close the pause. A held
  // key must not flip it back and forth.
  if (key === 'escape' && !event.repeat) match.togglePause();
  // Behind the pause sheet the keys belong to its buttons, and must not pile up as shots.
  if (match.pause.userPaused) return;
  // Keeps the browser from scrolling or pressing a focused button on space, and from moving the
  // focus on tab.
  if (key === ' ' || (key === 'tab' && match.options.net?.spectator)) event.preventDefault();
  match.reader.keyDown(key, event.repeat);
  if (event.repeat) return;
  if (key === 'c') match.game.rig.cycle();
  if (key === 'f') match.layers.hud.toggleFps();
}

function onPointerDown(match: RunningMatch, event: PointerEvent): void {
  matchMusic.unlockAudio();
  // The target can be something other than an element, which has no `closest`. A press on a HUD
  // control must not also fire.
  const onControl = event.target instanceof Element && event.target.closest(HUD_CONTROLS);
  if (event.pointerType !== 'mouse' || onControl) return;
  // The place is taken before the press, so a click without an earlier move aims where it landed.
  trackMouse(match, event);
  match.reader.mouseDownAt();
}

function trackMouse({ mouse, reader }: RunningMatch, event: PointerEvent): void {
  if (event.pointerType !== 'mouse') return;
  mouse.x = event.clientX;
  mouse.y = event.clientY;
  reader.mouseActive = true;
}
