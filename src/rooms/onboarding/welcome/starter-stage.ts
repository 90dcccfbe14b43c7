// The starter stage: three creatures in a ring, the chosen one on the stone, in its own homeland.

import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { type Layer, openLayer } from '../../../base/ui/overlays';
import { closestTo } from '../../../base/ui/page';
import { funFlags } from '../../../game/core/flags';
import { setFields } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { pickStarter } from '../../../game/meta/onboarding/stages';
import { SPECIES } from '../../../game/rules/creatures';
import { cheer } from '../moments/celebration';
import { embers, throwSparks } from '../moments/scenery';
import { advance } from '../needs';
import { STARTER_OPTIONS, type StarterScene, starterSceneHTML } from './starter-scene';

interface Ways {
  /**
   * Runs after the bonding, when the choice is saved and the layer is closed.
   */
  onPicked(): void;
  onBack?(): void;
}

/**
 * The key marks the viewer as this stage's own. Attaching, poking and looking for the live frame
 * all go by it.
 */
const LIVE = { key: 'onboard-starter', pri: 3 };
const RIVAL_VIEWERS = ['egg', 'chest', 'explore', 'pedestal-pool'];
/** A live viewer is laid over a picture that has come to rest. */
const MS = { step: 520, bond: 1700, lookForViewer: 500 };
/**
 * In pixels between press and release. Beyond turns, a drag on the living creature counts as
 * turning it. Beyond swipes, a drag elsewhere moves the ring.
 */
const DRAG_PX = { turns: 6, swipes: 45 };
/** Of the live viewer's frame, this share on each side is empty air. */
const AIR_BESIDE_CREATURE = 0.2;
const SPARKS = [12, 60, 150] as const;
/**
 * Keyframes for a hop: squashed flat, then up by 9% of its own height and slightly stretched, then
 * at rest.
 */
const HOP = { translate: ['0 0', '0 -9%', '0 0'], scale: ['1.06 0.92', '0.97 1.04', '1'] };

/**
 * Opens the stage and hands back its layer, so the caller can wait for the pictures in it. The
 * scene is the one state: select() and confirm() change it and redraw.
 */
export function openStarterStage({ onPicked, onBack }: Ways): Layer {
  // Undefined when there is no way back, which also hides the button. During the bonding it does
  // nothing, as the choice has been made.
  const back = onBack && (() => scene.isBonding || leave(onBack));
  const scene: StarterScene = {
    index: 0,
    isBonding: false,
    canSpin: false,
    air: embers(16),
    select,
    confirm,
    back,
  };
  const layer = openLayer({
    id: 'obdStarter',
    className: 'mv-full',
    content: () => starterSceneHTML(scene),
    onBack: () => back?.(),
  });
  const { el, lifetime } = layer;
  const chosen = () => STARTER_OPTIONS[scene.index].sp;
  // Holds the way to call off the attachment that is due. Each new selection replaces it.
  let cancelViewer = lifetime.after(0, bringToLife);

  function select(wanted: number): void {
    // Wraps round the ring: -1 becomes 2, and 3 becomes 0.
    const index = (wanted + STARTER_OPTIONS.length) % STARTER_OPTIONS.length;
    if (index === scene.index || scene.isBonding) return;
    // Must come before the index changes and the redraw, because it looks for the picture of the
    // creature still on the stone.
    putToRest();
    setFields(scene, { index, canSpin: false });
    layer.redraw();
    haptic('light');
    sfxPlay('ui_tap');
    // The viewer waits until the ring has finished its step.
    cancelViewer = lifetime.after(MS.step, bringToLife);
  }

  function confirm(): void {
    if (scene.isBonding) return;
    // Set before anything else, so that a second press, a swipe or Back finds the stage already
    // taken.
    scene.isBonding = true;
    putToRest();
    // Saved at once and not after the bonding, so a page closed during the cheer keeps the
    // starter.
    advance((save) => pickStarter(save, chosen()));
    MV.MVOnb?.mark('creature');
    layer.redraw();
    lifetime.after(MS.bond, () => leave(onPicked));
    react();
    cheer(layer, chosen());
    haptic('heavy');
    sfxPlay('ui_tap');
  }

  function poke(): void {
    react();
    throwSparks(el, ...SPARKS);
    haptic('medium');
  }

  // The living creature reacts if there is one to poke. Otherwise its picture hops, unless reduced
  // motion is asked for. The cry sounds in both cases.
  function react(): void {
    const isLive = MV.MVPedestal3D?.poke(LIVE.key);
    if (!isLive && !reducedMotion()) el.querySelector('.is-chosen .obd-cr')?.animate?.(HOP, 420);
    MV.sfx?.cry(chosen(), 'select', { type: SPECIES[chosen()].type, stage: 0 });
  }

  function bringToLife(): void {
    if (!funFlags.on('starterSpin3d')) return;
    // The other viewers are let go before this one is attached.
    MV.viewers?.releaseAll('starter pick', RIVAL_VIEWERS);
    MV.MVPedestal?.attach(el.querySelector('.is-chosen img'), LIVE);
  }

  function putToRest(): void {
    // Without this, an attachment still due would go live after the creature has left the stone or
    // the layer has closed.
    cancelViewer();
    const picture = el.querySelector<HTMLImageElement>('.is-chosen img');
    if (funFlags.on('starterSpin3d')) MV.MVPedestal?.attach(picture, { key: LIVE.key, no3d: true });
  }

  // Asked twice a second, as the viewer comes and goes in its own time. It redraws only when the
  // answer has changed.
  function followViewer(): void {
    const canSpin = liveFrame() !== undefined;
    if (canSpin === scene.canSpin) return;
    scene.canSpin = canSpin;
    layer.redraw();
  }

  function leave(next: () => void): void {
    // Done while the layer is still open. The next step comes last, since it may open a layer or a
    // battle of its own.
    putToRest();
    layer.close();
    next();
  }

  lifetime.every(MS.lookForViewer, followViewer);
  listenToHands(layer, { poke, select, confirm, step: (by) => select(scene.index + by) });
  return layer;
}

function listenToHands(
  { el, lifetime }: Layer,
  {
    poke,
    select,
    confirm,
    step,
  }: { poke(): void; select(index: number): void; confirm(): void; step(by: number): void },
): void {
  // What is known from the press, kept until the release. It stays undefined when the press began
  // off the stage or on a button.
  let press: { x: number; isOnViewer: boolean; bystander?: string } | undefined;
  lifetime.listen(el, 'pointerdown', (event) => {
    // Buttons are left out because an arrow already steps by its click, and would otherwise be a
    // poke as well.
    const isOnStage = closestTo(event, '.obd-stage') && !closestTo(event, 'button');
    const bystander = closestTo(event, '.obd-starter:not(.is-chosen)')?.dataset.index;
    press = isOnStage ? { x: event.clientX, isOnViewer: hitsLiveCreature(event), bystander } : undefined;
  });
  lifetime.listen(el, 'pointerup', ({ clientX }) => {
    if (!press) return;
    const { x, isOnViewer, bystander } = press;
    const dragged = Math.abs(clientX - x);
    press = undefined;
    // On the living creature a drag has turned it.
    if (isOnViewer && dragged > DRAG_PX.turns) return;
    // A drag to the left brings the next creature and one to the right the previous. A shorter
    // drag counts as a tap, and the index is text, so '0' is truthy and the first creature can be
    // picked too.
    if (dragged > DRAG_PX.swipes) step(clientX < x ? 1 : -1);
    else if (bystander && !isOnViewer) select(Number(bystander));
    else poke();
  });
  lifetime.listen(el, 'pointercancel', () => {
    press = undefined;
  });
  lifetime.listen(el, 'keydown', ({ key, target }) => {
    if (key === 'ArrowLeft' || key === 'ArrowRight') step(key === 'ArrowLeft' ? -1 : 1);
    // A button in focus answers for itself.
    else if (key === 'Enter' && target === el) confirm();
  });
}

/**
 * The frame counts only while this stage's own viewer is shown and not done. In any other case the
 * plain picture is what the player sees.
 */
function liveFrame(): HTMLElement | undefined {
  const viewer = MV.MVPedestal3D?._active();
  return viewer?.key === LIVE.key && viewer.shown && !viewer.done ? viewer.frame : undefined;
}

function hitsLiveCreature({ clientX: x, clientY: y }: PointerEvent): boolean {
  const frame = liveFrame()?.getBoundingClientRect();
  if (!frame) return false;
  // With a frame 200 pixels wide, 40 on each side do not count, so only a press from 40 to 160
  // lands on the creature.
  const air = frame.width * AIR_BESIDE_CREATURE;
  return x >= frame.left + air && x <= frame.right - air && y >= frame.top && y <= frame.bottom;
}
