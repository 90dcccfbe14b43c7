// The show of an evolution: one list of cues that moves the scene, the score, the haptics and the living creature.
import { evolveSeq } from '../../../base/audio/evolve';
import type { EvolveMode, EvolveTimeline } from '../../../base/audio/evolve/timeline';
import { prepareClip } from '../../../base/audio/sfx/clip';
import type { Lifetime } from '../../../base/platform/lifetime';
import { power } from '../../../base/platform/power';
import { haptic, isLowQuality, reducedMotion } from '../../../base/ui/feel';
import { html } from '../../../base/ui/html';
import { icon } from '../../../base/ui/icons';
import { type Layer, openLayer, toast } from '../../../base/ui/overlays';
import { rich } from '../../../base/ui/rich-text';
import { funFlags } from '../../../game/core/flags';
import { clamp } from '../../../game/core/numbers';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { t } from '../../../game/core/texts';
import type { Evolution } from '../../../game/meta/collection/evolution';
import { typeColour } from '../../../game/rules/creatures';
import { hasFlash, playFlash } from '../../../stage/fx2d/painted';
import type { EvolutionHandle } from '../../../stage/viewers/host/evolution-host';
import { cry } from '../common/looks';
import { PEDESTAL_KEY } from '../detail/preview';
import { pointOutNewSpecial } from '../detail/specials';
import { type EvolutionScene, evolutionSceneHTML, type Look } from './evolution-scene';

type Cue = readonly [ms: number, play: () => void];

/**
 * What the cues share. They all work on this one object, so a cue sees the looks that earlier cues
 * have left.
 */
interface Show {
  scene: EvolutionScene;
  layer: Layer;
  mode: EvolveMode;
  times: EvolveTimeline;
  /**
   * Filled in after the object is made, because attaching the creature needs the show itself. It
   * stays empty under reduced motion or without a viewer, hence the optional calls.
   */
  live?: EvolutionHandle | null;
  /** Harmless the second time. */
  bang(): void;
}

const BANG = { path: 'assets/audio/evolve-braam.mp3', volume: 0.85 };
/**
 * The width is 1.5 times the plinth, held between least and most: a plinth of 300 pixels gives
 * 450, one of 150 gives 300 and one of 500 gives 560.
 */
const BURST = { widths: 1.5, least: 300, most: 560, seconds: 1.1, z: 3 };
const MS = { hitStop: 160, count: 350, specialNotice: 4200 };
const BEAT = { keyframes: { scale: [1, 1.07, 1], offset: [0, 0.25, 1] }, ms: 260 };
const QUAKE = {
  keyframes: {
    translate: ['0 0', '-1% 1.4%', '1.2% -1%', '-0.6% 0.5%', '0 0'],
    scale: [1.06, 1.05, 1.04, 1.02, 1],
  },
  ms: 420,
};

/**
 * Sets up in a fixed order: the scene, the layer that draws it, the score, the live creature, then
 * the cues. The functions in the scene use layer and cues, which are assigned further down, so
 * they must not be called before the setup is through.
 */
export function playEvolution(evolution: Evolution, onClose: () => void): void {
  const { after } = evolution;
  // The flag is asked first, so 'classic' can run under reduced motion too. That is why burst and
  // attachLiveCreature ask for reduced motion themselves and do not rely on the mode.
  const mode = !funFlags.on('evolveWow') ? 'classic' : reducedMotion() ? 'calm' : 'wow';
  const hasStreaks = mode === 'wow' && !isLowQuality() && !power.eco();
  const scene: EvolutionScene = {
    ...evolution,
    looks: new Set(['charging']),
    hasStreaks,
    skip,
    close: () => layer.close(),
  };
  const layer = openLayer({
    className: 'cx-root evofx',
    label: t('creature.evolve.kicker'),
    content: () => evolutionSceneHTML(scene),
    // Going back closes the layer only once the close button is offered. Before that it counts as
    // a skip, which is itself ignored until 'skippable' is set.
    onBack: () => (scene.looks.has('closable') ? layer.close() : skip()),
    onClose() {
      onClose();
      if (!funFlags.on('specials')) return;
      toast(html`${icon('bolt', 18)} ${rich('creature.evolve.specialToast')}`, MS.specialNotice);
      pointOutNewSpecial();
    },
  });
  const show: Show = { scene, layer, mode, times: evolveSeq.timeline(mode), bang: preparedBang() };
  const score = evolveSeq.play({ mode, stage: after.stage, prism: Boolean(after.prism) });
  // A child of the layer's lifetime, so a skip can drop the cues still to come while the layer,
  // its score and its live creature carry on.
  const cues = layer.lifetime.child('evolution');
  show.live = attachLiveCreature(show);
  for (const [ms, play] of cuesOf(show)) cues.after(ms, play);
  holdMusic(show.times, cues, layer.lifetime);
  layer.lifetime.add(() => score?.stop());
  layer.lifetime.add(() => show.live?.release());

  // Jumps to the end state. The cues are ended first, otherwise a late one could still play over
  // the result; their end also blocks a second skip. The bang may have sounded by now, which is
  // why it must be harmless to call again. 'told' and 'counted' go in with one redraw, so there is
  // no wait on the old values.
  function skip(): void {
    if (!scene.looks.has('skippable') || cues.ended) return;
    cues.end();
    show.live?.finish();
    score?.skip();
    show.bang();
    reveal(show);
    add(show, 'told', 'counted');
    offerClose(show);
  }
}

/**
 * The timeline as pairs of a time and an action, counted from the start of the show. The shared
 * cues carry the result in all three modes; the modes differ in what they put around them.
 * 'counted' comes 350 ms after 'told', so that the old values are drawn before the numbers run up.
 */
function cuesOf(show: Show): Cue[] {
  const { times, mode } = show;
  const shared: Cue[] = [
    [times.skipAfter, () => add(show, 'skippable')],
    [times.bang, show.bang],
    [times.burst, () => burst(show)],
    [times.swap, () => reveal(show)],
    ...[times.swap, times.title, times.info].map((ms): Cue => [ms, () => show.live?.catchUp()]),
    [times.info, () => add(show, 'told')],
    [times.info + MS.count, () => add(show, 'counted')],
    [times.btn, () => offerClose(show)],
  ];
  const title: Cue = [times.title, () => add(show, 'titled')];
  const success = (ms: number): Cue => [ms, () => haptic('success')];
  // Classic has no title step and gives its success haptic at the very start; calm gives it when
  // the title goes out, and wow when the title comes in.
  if (mode === 'classic') return [success(0), ...shared];
  if (mode === 'calm') return [...shared, title, success(times.titleOut)];
  return [
    ...evolveSeq.heartbeats(mode).map((ms): Cue => [ms, () => heartbeat(show)]),
    [times.build, () => add(show, 'building')],
    [times.hitstop, () => hitStop(show)],
    [times.flash, () => flash(show)],
    ...shared,
    title,
    success(times.title),
    [times.title, () => cry(show.scene.after)],
  ];
}

/**
 * Puts in all the looks before the single redraw, so looks passed together appear together.
 */
function add({ scene, layer }: Show, ...looks: Look[]): void {
  for (const look of looks) scene.looks.add(look);
  layer.redraw();
}

/**
 * The swell peaks a quarter of the way in, 65 ms into the 260, and takes the rest to settle.
 */
function heartbeat({ layer }: Show): void {
  haptic('light');
  for (const part of layer.el.querySelectorAll('.cx-glow, #evofxImg')) part.animate(BEAT.keyframes, BEAT.ms);
}

function hitStop(show: Show): void {
  add(show, 'struck');
  show.live?.hold(MS.hitStop);
}

function flash({ layer }: Show): void {
  haptic('heavy');
  // Stays fully opaque for the first 0.22 of the 750 ms, which is 165 ms, and then fades.
  layer.el.querySelector('.cx-flash')?.animate({ opacity: [1, 1, 0], offset: [0, 0.22, 1] }, 750);
  layer.el.querySelector('.cx-scene')?.animate(QUAKE.keyframes, QUAKE.ms);
}

/**
 * The look is added before the painted flash is tried, so the star burst and the end of the
 * charging do not depend on a plinth or a loaded flash. A prismatic creature falls back to the
 * gold flash when its own is not there.
 */
function burst(show: Show): void {
  if (reducedMotion()) return;
  add(show, 'burst');
  const plinth = show.layer.el.querySelector<HTMLElement>('.cx-plinth');
  const name = show.scene.after.prism && hasFlash('evolve-prism') ? 'evolve-prism' : 'evolve-gold';
  if (!plinth || !hasFlash(name)) return;
  const { offsetLeft, offsetTop, offsetWidth, offsetHeight } = plinth;
  const width = clamp(BURST.widths * offsetWidth, BURST.least, BURST.most);
  playFlash(plinth.parentElement, name, {
    ...BURST,
    x: offsetLeft + offsetWidth / 2,
    y: offsetTop + offsetHeight / 2,
    width,
  });
}

/**
 * Takes the build-up looks away without a redraw of its own; the one in add then shows their end
 * and the reveal in the same step.
 */
function reveal(show: Show): void {
  for (const look of ['charging', 'building', 'struck'] as const) show.scene.looks.delete(look);
  add(show, 'revealed');
}

/**
 * The redraw must come first, since the button does not exist until 'closable' is set. It sits
 * inside the info, so 'told' has to be there as well.
 */
function offerClose(show: Show): void {
  add(show, 'closable');
  show.layer.el.querySelector<HTMLElement>('.cx-close button')?.focus();
}

/** The pedestal under the show gives its viewer up first: a phone has only one. */
function attachLiveCreature({
  scene: { before, after },
  layer,
  mode,
  times,
}: Show): EvolutionHandle | null | undefined {
  MV.MVPedestal3D?.release(null, PEDESTAL_KEY);
  if (reducedMotion()) return null;
  // Only wow passes a pace, with the total turned from milliseconds into seconds. In the other
  // modes this is false, and spreading false adds nothing to the request.
  const pace = mode === 'wow' && { dur: times.total / 1000, warp: evolveSeq.warp3d(mode) };
  const request = { sp: after.sp, from: before.stage, to: after.stage, color: typeColour(after.sp), ...pace };
  return attempt('evolve.live', () => MV.MVEvolve3D?.attach(layer.el.querySelector('.cx-stage'), request));
}

/** The hold ends with the show at the latest, so that it cannot reach into a match. */
function holdMusic(times: EvolveTimeline, cues: Lifetime, show: Lifetime): void {
  // Registered on the cues and also timed, so a skip before the hold is due starts it at that
  // moment instead of losing it. Closing the layer ends the cues too, and the test of show.ended
  // keeps that from starting a hold nobody would end.
  const hold = cues.add(() => show.ended || MV.MVMusic?.holdForResult());
  cues.after(times.hold, hold);
  show.after(
    times.resume,
    show.add(() => MV.MVMusic?.endResultHold()),
  );
}

/** It sounds once, whether it is reached or skipped to. */
function preparedBang(): () => void {
  // Stays undefined when effects are not audible, and is cleared after the first call, so later
  // calls do nothing. The volume is scaled by the player's: 0.85 at a setting of 0.5 gives 0.425.
  let bang = evolveSeq.audible().sfx ? prepareClip(BANG.path) : undefined;
  return () => {
    void bang?.(BANG.volume * (MV.sfx?.getVolume() ?? 1));
    bang = undefined;
  };
}
