// The hatching of an egg: the player taps it open and meets the creature, which is in the save already.

import { prefetchHatchling } from '../../../base/ui/art/creature-pictures';
import { eggDesignOf, PLAIN_EGG } from '../../../base/ui/art/egg-designs';
import { haptic, reducedMotion, sfxPlay } from '../../../base/ui/feel';
import { openLayer } from '../../../base/ui/overlays';
import { funFlags } from '../../../game/core/flags';
import { MV } from '../../../game/core/registry';
import type { EggRecord } from '../../../game/meta/save-record';
import { isSpeciesId } from '../../../game/rules/creatures';
import { cry } from '../common/looks';
import { type HatchScene, hatchSceneHTML } from './hatch-scene';
import { bringToLife } from './living-figure';
import { throwShards } from './shell';

/** The first egg of a new player, which opens sooner and is collected by itself. */
const FIRST_EGG = 'ftue2egg';
const TAPS = { usual: 18, first: 8 };
/**
 * These run one after another, not from one start: burst from the last tap, reveal from the burst,
 * the others from the reveal. So the creature appears 760 ms after the last tap, cries at 1210 and
 * can be collected by 1860.
 */
const MS = { burst: 300, reveal: 460, collect: 1100, cry: 450, selfCollect: 4300, calmSelfCollect: 4600 };

export function playHatch({ id, sp }: Pick<EggRecord, 'id' | 'sp'>, onDone?: () => void): void {
  const isFirstEgg = id === FIRST_EGG && funFlags.on('onbLean');
  const tapsNeeded = isFirstEgg ? TAPS.first : TAPS.usual;
  const design = eggDesignOf(sp) ?? PLAIN_EGG;
  const scene: HatchScene = {
    sp,
    design,
    cracked: 0,
    phase: 'tapping',
    tap,
    skip,
    allowCollecting,
    // Wrapped in a function because layer has no value yet while the scene is being made.
    collect: () => layer.close(),
  };
  const layer = openLayer({
    className: 'cx-root hatch-ov',
    content: () => hatchSceneHTML(scene),
    onBack: () => (scene.phase === 'collectable' ? layer.close() : skip()),
    onClose: onDone,
  });
  const { lifetime, el } = layer;
  // Taken once and used for the focus, the taps, the burst and the shards, so the redraws up to
  // the burst have to keep this same element.
  const egg = el.querySelector<HTMLElement>('.hatch-ew') ?? el;
  let taps = 0;
  egg.focus();
  if (isSpeciesId(sp)) prefetchHatchling(sp);

  function enter(phase: HatchScene['phase']): void {
    scene.phase = phase;
    layer.redraw();
  }

  // The count goes up before the division, so the last tap gives exactly 1: 18 of 18, or 8 of 8
  // for the first egg. That tap also sets 'finishing', which turns further taps away, so the burst
  // is timed once.
  function tap(): void {
    if (scene.phase !== 'tapping') return;
    scene.cracked = ++taps / tapsNeeded;
    enter(taps < tapsNeeded ? 'tapping' : 'finishing');
    answerTap(el, egg, scene);
    if (taps === tapsNeeded) lifetime.after(MS.burst, burst);
  }

  // Gives the success haptic itself, since the last tap that would have given it is left out. The
  // burst changes the phase at once, so a second skip is ignored.
  function skip(): void {
    if (scene.phase !== 'tapping') return;
    haptic('success');
    burst();
  }

  function burst(): void {
    sfxPlay('egg_burst');
    MV.MVEgg3D?.burst(egg);
    enter('bursting');
    lifetime.after(MS.reveal, reveal);
    if (reducedMotion()) return;
    throwShards(egg, el, design, lifetime);
    // Lasts 1012 ms and is brightest at 0.46 of that, about 466 ms in. The reveal comes at 460, so
    // the egg is exchanged for the creature behind the white.
    el.querySelector('.cx-flash')?.animate(
      { opacity: [0, 0.15, 1, 0], offset: [0, 0.3, 0.46, 1] },
      2.2 * MS.reveal,
    );
  }

  // Enters the phase first, because bringToLife needs the creature's picture to be drawn. In calm
  // mode collecting is allowed at once, and the later timer then finds the phase already changed
  // and does nothing.
  function reveal(): void {
    const isCalm = reducedMotion();
    enter('revealed');
    sfxPlay('egg_reveal');
    if (isSpeciesId(sp)) lifetime.after(MS.cry, () => cry({ sp, stage: 0 }));
    if (isCalm) allowCollecting();
    else bringToLife(layer);
    lifetime.after(MS.collect, allowCollecting);
    if (isFirstEgg) lifetime.after(isCalm ? MS.calmSelfCollect : MS.selfCollect, layer.close);
  }

  // Called by a timer, by a lift of the pointer and by the calm reveal, in whatever order they
  // come; only the first call after the reveal has an effect.
  function allowCollecting(): void {
    if (scene.phase !== 'revealed') return;
    enter('collectable');
    el.querySelector<HTMLElement>('.cx-close button')?.focus();
  }
}

/** Each tap is felt more than the one before. */
function answerTap(overlay: HTMLElement, egg: HTMLElement, { cracked, design }: HatchScene): void {
  // With 18 taps the haptic is light up to the 7th, medium from the 8th, heavy from the 14th and a
  // success on the last.
  haptic(cracked >= 1 ? 'success' : cracked >= 0.75 ? 'heavy' : cracked >= 0.4 ? 'medium' : 'light');
  sfxPlay('egg_crack', { rate: 0.85 + 0.5 * cracked, vol: 0.5 + 0.5 * cracked });
  const isLive = MV.MVEgg3D?.hatchTap(egg, cracked);
  if (reducedMotion()) return;
  const [colour, opacity] = cracked >= 0.75 ? ['#fff', 0.4] : [design.c3, 0.25];
  // Only around the egg: quick taps must not make the whole screen flicker.
  const background = `radial-gradient(circle, ${colour}, transparent 45vmin)`;
  overlay
    .querySelector('.cx-flash')
    ?.animate({ opacity: [opacity, 0], background: [background, background] }, 300);
  const shake = 1 + 4 * cracked;
  overlay
    .querySelector('.cx-land')
    ?.animate({ translate: ['0', `${-shake}px`, `${shake}px`, '0'], scale: [1.02, 1.02] }, 180);
  // When the 3D egg has answered the tap, the flat one is left still.
  if (isLive) return;
  const tilt = cracked >= 0.6 ? 14 : 7;
  egg.animate(
    { rotate: ['0deg', `${-tilt}deg`, `${tilt * 0.7}deg`, '0deg'], scale: ['1.08 0.92', '0.97 1.04', '1'] },
    320,
  );
}
