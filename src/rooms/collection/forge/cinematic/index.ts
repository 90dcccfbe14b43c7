// The cinematic of a merge, which is saved already. A reveal that was not watched to its end is played again.

import type { Lifetime } from '../../../../base/platform/lifetime';
import { type CreatureRecord, commit, S } from '../../../../base/save';
import { haptic, reducedMotion, sfxPlay } from '../../../../base/ui/feel';
import { go } from '../../../../base/ui/navigation';
import { type Layer, openLayer } from '../../../../base/ui/overlays';
import { byId } from '../../../../base/ui/page';
import { setFields } from '../../../../game/core/records';
import { t } from '../../../../game/core/texts';
import { type MergePlan, markRevealed, pendingReveal } from '../../../../game/meta/collection/merge';
import { SPECIES, typeColour } from '../../../../game/rules/creatures';
import { formFor } from '../../../../game/rules/prism';
import { centreOf, cry } from '../../common/looks';
import type { Point } from '../lightning';
import { BEAM_ENDS } from '../world';
import { type MergeScene, mergeSceneHTML } from './scene';
import { type Feeder, type Phase, Sparks } from './sparks';

/**
 * The state of one showing, shared by the cues and the canvas loop. The scene is changed in place,
 * since the layer's content and the loop hold on to the same object.
 */
interface Show {
  scene: MergeScene;
  layer: Layer;
  sparks?: Sparks;
  /** The pending cues; a skip ends them. */
  cues: Lifetime;
  /**
   * On the clock of performance.now(), because the canvas loop subtracts it from the frame's time.
   */
  phaseSince: number;
  /**
   * Indexed by slot. An entry here is what makes feedersOf regard a platform as lit.
   */
  litSince: number[];
}

const ID = 'pzCine';
/**
 * Milliseconds from the opening, before the calm pace is applied. The last flight starts at 4400
 * and takes 560, so it lands at 4960, just after the first crack at 4900.
 */
const AT = {
  lit: [250, 700, 1150, 1600],
  skip: 1400,
  transfer: 2500,
  flights: [2900, 3400, 3900, 4400],
  cracks: [4900, 5400],
  implode: 5800,
  fusion: 6950,
  reveal: 7700,
};
/**
 * Milliseconds from the start of the reveal. In an unskipped merge the creature thus appears at
 * 7700 + 500 = 8200.
 */
const REVEAL_AT = {
  merge: { creature: 500, name: 1500, all: 2300 },
  replay: { creature: 200, name: 700, all: 1000 },
};
const MS = { flight: 560, beforeReplay: 250 };
/**
 * Multiplies the waits under reduced motion: the fusion at 6950 then comes after about 2430 ms.
 */
const CALM_PACE = 0.35;
const MOST_PIXEL_RATIO = 2;

/**
 * Schedules the whole run up front on show.cues, so that a skip can drop whatever is left by
 * ending that one lifetime. The base takes slot 0 and the consumed copies follow.
 */
export function playMerge({ result, base, consumed, firstOfSpecies }: MergePlan): void {
  const show = openShow(result, [base, ...consumed]);
  enterPhase(show, 'charge', 'forge_charge', 'light');
  AT.lit.forEach((ms, slot) => void cue(show, ms, () => lightPlatform(show, slot)));
  // A species' first prismatic is watched whole.
  if (!firstOfSpecies) cue(show, AT.skip, () => update(show, { isSkippable: true }));
  cue(show, AT.transfer, () => enterPhase(show, 'transfer', 'forge_transfer', 'medium'));
  AT.flights.forEach((ms, slot) => void cue(show, ms, () => flyIntoCore(show, slot)));
  AT.cracks.forEach((ms, set) => void cue(show, ms, () => crack(show, set)));
  cue(show, AT.implode, () => enterPhase(show, 'implode', 'forge_implode', 'medium'));
  cue(show, AT.fusion, () => fuse(show));
  cue(show, AT.reveal, () => reveal(show, REVEAL_AT.merge));
}

/**
 * The wait belongs to the visit's lifetime. What is pending is looked up only after the wait, so
 * it reflects the save at that moment. There are no copies to show, and the scene goes straight to
 * the reveal.
 */
export function replayPendingReveal(visit: Lifetime): void {
  visit.after(MS.beforeReplay, () => {
    const creature = pendingReveal(S);
    // A cinematic that is already open has the same id, and a second must not open over it.
    if (!creature || byId(ID)) return;
    const show = openShow(creature, []);
    show.sparks?.throwFrom(coreOf(show), 60);
    reveal(show, REVEAL_AT.replay);
  });
}

/**
 * Builds the scene, the layer and the show in that order, since each needs the one before. The
 * functions skip and finish are hoisted, so the scene can hold them early, but they use show and
 * layer and may run only once those are set.
 */
function openShow(result: CreatureRecord, copies: readonly CreatureRecord[]): Show {
  const scene: MergeScene = {
    result,
    copies,
    phase: 'charge',
    lit: 0,
    absorbed: 0,
    cracks: 0,
    told: 'shadow',
    isSkippable: false,
    skip,
    finish,
  };
  const layer = openLayer({
    id: ID,
    className: 'cx-root',
    label: t('prism.forge.cine.aria'),
    content: () => mergeSceneHTML(scene),
    // Before everything is told, going back counts as a skip. As skip ignores calls while the
    // scene is not skippable, a species' first prismatic cannot be left this way.
    onBack: () => (scene.told === 'all' ? finish() : skip()),
  });
  const show: Show = {
    scene,
    layer,
    cues: layer.lifetime.child('merge'),
    phaseSince: performance.now(),
    litSince: [],
  };
  startCanvas(show);
  return show;

  // Jumps to the reveal with the timing of a merge. The guard on the phase keeps a second call
  // from starting the reveal over.
  function skip(): void {
    if (!scene.isSkippable || scene.phase === 'reveal') return;
    // The old cues must end first, or the remaining flights and cracks would play into the reveal.
    // A new lifetime has to be in place before reveal is called, because that schedules its own
    // cues on show.cues.
    show.cues.end();
    show.cues = layer.lifetime.child('merge');
    // Clearing comes before throwing; the other way round would wipe out the new burst.
    show.sparks?.clear();
    show.sparks?.throwFrom(coreOf(show), 40);
    reveal(show, REVEAL_AT.merge);
  }

  // The reveal is marked as seen only here, so leaving in any other way keeps it pending. The room
  // to go to depends on whether that mark was saved.
  function finish(): void {
    const watched = commit((save) => markRevealed(save, result.uid));
    layer.close();
    // Unsaved, the gallery would play it again at once, and again.
    go(watched.ok ? 'prismatics' : 'creatures');
  }
}

/**
 * Takes show.cues at the moment of the call, so a cue set from within another one joins the
 * lifetime that is current then, also after a skip.
 */
function cue({ cues }: Show, ms: number, play: () => void): void {
  cues.after(reducedMotion() ? ms * CALM_PACE : ms, play);
}

/**
 * The one way from a changed scene to the screen: the fields are set in place and the layer draws
 * its content anew from the same object.
 */
function update({ scene, layer }: Show, change: Partial<MergeScene>): void {
  setFields(scene, change);
  layer.redraw();
}

function enterPhase(show: Show, phase: Phase, sound: string, pulse: string, rate = 1): void {
  // The clock restarts only when the phase really changes. The second crack therefore keeps the
  // time of the first, and the opening 'charge' keeps the time set in openShow.
  if (phase !== show.scene.phase) show.phaseSince = performance.now();
  update(show, { phase });
  sfxPlay(sound, { rate });
  haptic(pulse);
}

function lightPlatform(show: Show, slot: number): void {
  show.litSince[slot] = performance.now();
  // The scene holds a count, not a set of slots, so the platforms must light in slot order.
  update(show, { lit: slot + 1 });
  sfxPlay('forge_bond', { rate: 0.85 + 0.14 * slot });
  haptic(slot === AT.lit.length - 1 ? 'medium' : 'light');
}

function flyIntoCore(show: Show, slot: number): void {
  const figure = figureOn(show, slot);
  sfxPlay('forge_whoosh', { rate: 0.92 + 0.06 * slot });
  haptic('light');
  // Scheduled before the check for a figure, so that the count of absorbed creatures goes on even
  // when a platform has none to animate.
  cue(show, MS.flight, () => update(show, { absorbed: slot + 1 }));
  if (!figure) return;
  const [from, core] = [centreOf(figure, 1), coreOf(show)];
  const flight = {
    translate: ['0 0', '0 -12%', `${core.x - from.x}px ${core.y - from.y}px`],
    scale: [1, 1.08, 0.12],
    filter: ['none', 'brightness(2.5)', 'brightness(6)'],
  };
  // The final frame has to hold, because the markup goes on drawing the figure after it is
  // absorbed; without it the creature would be back on its platform. Under reduced motion it only
  // fades, without flying.
  figure.animate(
    { opacity: [1, 1, 0.9, 0], ...(!reducedMotion() && flight) },
    { duration: MS.flight, easing: 'ease-in', fill: 'forwards' },
  );
  show.sparks?.drawFrom({ ...centreOf(figure), size: figure.clientWidth }, 14);
}

function crack(show: Show, set: number): void {
  // Set without a redraw of its own, as enterPhase redraws right after.
  show.scene.cracks = set + 1;
  enterPhase(show, 'crack', 'forge_crack', set ? 'heavy' : 'medium', set ? 1.15 : 1);
}

function fuse(show: Show): void {
  // Emptying the list first makes room under the cap on sparks, so the burst of 200 is thrown in
  // full.
  show.sparks?.clear();
  show.sparks?.throwFrom(coreOf(show), reducedMotion() ? 30 : 200);
  enterPhase(show, 'fusion', 'forge_fusion', 'heavy');
  // The flash has two peaks. Over 1300 ms it falls to 0.25 at 325 ms, rises to full at about 754
  // ms and then fades out.
  if (!reducedMotion())
    show.layer.el
      .querySelector('.cx-flash')
      ?.animate({ opacity: [0.9, 0.25, 1, 0], offset: [0, 0.25, 0.58, 1] }, 1300);
}

/**
 * Starts with the creature as a shadow, since told is still 'shadow', and then raises told step by
 * step. The times in at have to rise in the order creature, name, all, or a later cue would set
 * told back.
 */
function reveal(show: Show, at: (typeof REVEAL_AT)['merge']): void {
  const { el } = show.layer;
  enterPhase(show, 'reveal', 'forge_reveal', 'success');
  cue(show, at.creature, () => {
    update(show, { told: 'creature' });
    show.sparks?.throwFrom(centreOf(el.querySelector('.cx-figure') ?? el), reducedMotion() ? 20 : 110, 900);
    haptic('medium');
    cry(show.scene.result);
  });
  cue(show, at.name, () => update(show, { told: 'name' }));
  cue(show, at.all, () => {
    update(show, { told: 'all' });
    // The button exists only once told is 'all', so it can be focused only after the update before
    // it.
    el.querySelector<HTMLElement>('.cx-close button')?.focus();
  });
}

/**
 * Without a canvas context show.sparks stays unset and the cinematic runs without sparks, which is
 * why the other functions reach it through an optional call.
 */
function startCanvas(show: Show): void {
  const { scene, layer } = show;
  const pen = layer.el.querySelector('canvas')?.getContext('2d');
  if (!pen) return;
  const { prismA, prismB, core } = formFor(SPECIES, scene.result.sp);
  const type = typeColour(scene.result.sp);
  const sparks = new Sparks(pen, { type, prismA, all: [type, prismA, prismB, core, '#ffffff'] });
  // Setting a canvas's size also resets its transform, so the scale is applied afresh each time
  // and does not add up. Sparks can then work in CSS pixels: at a ratio of 3, capped to 2, a
  // window 400 wide gets 800 pixels.
  const resize = () => {
    const ratio = Math.min(MOST_PIXEL_RATIO, devicePixelRatio || 1);
    setFields(pen.canvas, { width: innerWidth * ratio, height: innerHeight * ratio });
    pen.scale(ratio, ratio);
  };
  resize();
  show.sparks = sparks;
  layer.lifetime.listen(window, 'resize', resize);
  // Listener and loop hang on the layer's lifetime and not on show.cues, so they go on through a
  // skip.
  layer.lifetime.frames((now) => {
    const phaseSeconds = (now - show.phaseSince) / 1000;
    sparks.paint({
      now,
      phase: scene.phase,
      phaseSeconds,
      core: coreOf(show),
      feeders: feedersOf(show, now),
    });
    // The loop is needed until everything is told and the last spark has died out.
    return scene.told !== 'all' || !sparks.isEmpty;
  });
}

/**
 * Creatures feed the core only in the first two phases. Slots below absorbed have been taken in
 * already; this relies on the flights starting in slot order.
 */
function feedersOf(show: Show, now: number): Feeder[] {
  const { phase, absorbed } = show.scene;
  if (phase !== 'charge' && phase !== 'transfer') return [];
  return show.litSince.flatMap((since, slot) => {
    const figure = slot >= absorbed && figureOn(show, slot);
    return figure
      ? [
          {
            ...centreOf(figure, BEAM_ENDS.creature),
            slot,
            size: figure.clientWidth,
            litSeconds: Math.max(0, now - since) / 1000,
          },
        ]
      : [];
  });
}

function figureOn({ layer }: Show, slot: number): Element | null {
  return layer.el.querySelector(`[data-slot="${slot}"] > .figure`);
}

/**
 * Measured anew at each call, so sparks and beams follow the core when the window is resized. If
 * the core is not found, the layer itself gives the point.
 */
function coreOf({ layer }: Show): Point {
  return centreOf(layer.el.querySelector('.pz-core') ?? layer.el, BEAM_ENDS.core);
}
