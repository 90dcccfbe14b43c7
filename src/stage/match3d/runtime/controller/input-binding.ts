// Joins the window's keyboard and mouse to the input reader, and tells the reader what it must know of the hero.
import { MathUtils } from 'three';
import { urlSwitch } from '../../../../base/platform/address';
import { own } from '../../../../game/core/own';
import { SUPER_AIM } from '../../../../game/rules/creatures';
import { hapticPulse } from '../../../kit3d/cues/haptic-pulse';
import { CONTROL_FEEL } from '../../../kit3d/page/control-feel';
import { onSettingsChange, viewerSettings } from '../../../kit3d/page/settings';
import { matchMusic } from '../audio/match-music';
import { uiSound } from '../audio/sound-bank';
import { ONE_SHOTS } from '../input/input-reader';
import type { MatchController } from './match-controller';

const HUD_CONTROLS = '#ui .ctl, #ui .ov';
/** A mouse this many pixels from the hero aims at full reach. */
const FULL_MOUSE_REACH = 110;

export function wireInput(match: MatchController): void {
  const { ic, game } = match;
  ic.shape = () => own(SUPER_AIM, game.hero.sp) ?? 'self';
  ic.spectating = () => !game.hero.alive;
  ic.carrying = () => (game.state.rules?.heist?.fs[game.heroIdx]?.cy ?? -1) >= 0;
  ic.yaw = () => game.rig.yaw;
  ic.dblTapDash = () => viewerSettings().dblTapDash;
  ic.onNotch = () => hapticPulse('light');
  ic.onFirePress = (aim) => match.prediction.predictFire(aim);
  ic.onDeny = (kind) => {
    uiSound('ui_deny');
    match.layers.hud.deny(kind);
    hapticPulse('light');
  };
  // Online, a press is spent when the app has sent it.
  if (match.options.net) match.options.net.remote.onStep = () => ic.clearPulses();

  const fixedYaw = Number.parseFloat(urlSwitch('camyaw') ?? '');
  const turnCamera = () => {
    game.rig.yaw = MathUtils.degToRad(Number.isFinite(fixedYaw) ? fixedYaw : viewerSettings().camYaw);
  };
  turnCamera();
  match.life.onEnd(onSettingsChange(turnCamera));
}

export function bindInput(match: MatchController): void {
  const { ic } = match;
  const until = { signal: match.life.signal };
  window.addEventListener('keydown', (event) => onKeyDown(match, event), until);
  window.addEventListener('keyup', ({ key }) => ic.keyUp(key.toLowerCase()), until);
  window.addEventListener('pointermove', (event) => trackMouse(match, event), until);
  window.addEventListener('pointerdown', (event) => onPointerDown(match, event), until);
  window.addEventListener('pointerup', ({ pointerType }) => pointerType === 'mouse' && ic.mouseUp(), until);
  window.addEventListener('blur', () => ic.reset(), until);
}

/** Once a frame: the devices' state becomes the world's controls. */
export function readControls({ ic, game, mouse }: MatchController): void {
  const { hero, ctl, oneShots } = game;
  const mouseAim = ic.mouseActive ? game.aimFromPointer(mouse.x, mouse.y) : null;
  const onScreen = game.project(hero.x, hero.y);
  const mouseDist = Math.hypot(mouse.x - onScreen.x, mouse.y - onScreen.y) / FULL_MOUSE_REACH;
  ic.me = hero;
  Object.assign(ctl, ic.read({ me: hero, mouseAim, mouseDist, sizeW: innerWidth, sizeH: innerHeight }));
  oneShots.length = 0;
  for (const name of ONE_SHOTS) {
    if (ic.pending()[name]) oneShots.push(name);
  }
}

/** After a frame that stepped the simulation. */
export function settlePresses(
  { ic, game, prediction }: MatchController,
  fired: boolean,
  dashed: boolean,
): void {
  if (fired) prediction.noteShot();
  if (game.crisp) ic.settle(fired, dashed, CONTROL_FEEL.fireBuf, CONTROL_FEEL.dashBuf);
  else ic.clearPulses();
}

function onKeyDown(match: MatchController, event: KeyboardEvent): void {
  const key = event.key.toLowerCase();
  matchMusic.unlockAudio();
  if (key === 'escape' && !event.repeat) match.togglePause();
  // Behind the pause sheet the keys belong to its buttons, and must not pile up as shots.
  if (match.pause.userPaused) return;
  if (key === ' ' || (key === 'tab' && match.options.net?.spectator)) event.preventDefault();
  match.ic.keyDown(key, event.repeat);
  if (event.repeat) return;
  if (key === 'c') match.game.rig.cycle();
  if (key === 'f') match.layers.hud.toggleFps();
}

function onPointerDown(match: MatchController, event: PointerEvent): void {
  matchMusic.unlockAudio();
  const onControl = event.target instanceof Element && event.target.closest(HUD_CONTROLS);
  if (event.pointerType !== 'mouse' || onControl) return;
  trackMouse(match, event);
  match.ic.mouseDownAt();
}

function trackMouse({ mouse, ic }: MatchController, event: PointerEvent): void {
  if (event.pointerType !== 'mouse') return;
  mouse.x = event.clientX;
  mouse.y = event.clientY;
  ic.mouseActive = true;
}
