// Runs one match: owns the world and the layers over it, and holds the state that the files beside it work on.
// Built (paused, already drawing) -> intro -> started -> ended -> disposed.
import { urlSwitch } from '../../../../base/platform/address';
import { Lifetime } from '../../../../base/platform/lifetime';
import { report } from '../../../../game/core/report';
import { type Steps, undoable } from '../../../../game/core/steps';
import type { MatchModeId } from '../../../../game/wire/match-modes';
import type { HeroSignature, Liveness } from '../../../../game/wire/match-page';
import type { EndedBy, MatchResult } from '../../../../game/wire/match-result';
import { colorblindPref } from '../../../kit3d/page/accessibility';
import { onSettingsChange } from '../../../kit3d/page/settings';
import { FrameGate } from '../../../kit3d/power/frame-gate';
import { currentPowerCaps } from '../../../kit3d/power/power-bridge';
import { onPowerChange } from '../../../kit3d/power/power-state';
import type { Stage } from '../../../kit3d/stage';
import { CuePlayer, dispatchCue } from '../../audio/cue-player';
import { matchMusic } from '../../audio/match-music';
import { NetUi } from '../../hud/online/net-ui';
import { InputReader } from '../../input/input-reader';
import type { CamDebug } from '../../world/camera-debug';
import { type Game3d, worldSteps } from '../../world/game3d';
import { disposeLayers, layerSteps, type MatchLayers } from '../layers/compose';
import { MatchEnding } from './ending';
import { routeEvents } from './event-routing';
import { FirePrediction } from './fire-prediction';
import { FrameLoop } from './frame-loop';
import { FrameWork } from './frame-work';
import { bindInput, settlePresses, wireInput } from './input-binding';
import { playIntro } from './intro';
import { PaceCounters } from './pace';
import { MatchPause } from './pause';
import { Cheats, cheatsOn } from './qa';
import type { MatchControllerOptions, RunningMatch } from './running-match';
import { ViewTime } from './view-time';

/**
 * Builds a match step by step and then holds it together. `matchSteps` makes the world, the layers
 * and the reader, and the constructor joins them and starts the loop while the world is still
 * paused. Each frame goes from the loop into the game, which calls back through its hooks: to
 * settle presses, to route events and to update the layers. The helpers share state by holding
 * this one object as their `RunningMatch`. `start` runs the intro, `finish` goes through the
 * ending, and `dispose` takes everything down once.
 */
const PHONE_UPRIGHT = '(orientation:portrait) and (max-width:600px)';
const WARMED_AT_ONCE = 6;
const CRATE_HIT_VOLUME = 0.35;
const DISPOSE_FADE_SECONDS = 0.3;

/** What the steps of a build hand over to the controller. */
interface MatchParts {
  game: Game3d;
  layers: MatchLayers;
  reader: InputReader;
  time: ViewTime;
}

/**
 * Builds a match, and lets the page draw between the steps. What is given up leaves nothing behind. `onDone` is called
 * once, after the end has been shown and the controller has disposed itself.
 */
export function* matchSteps(
  stage: Stage,
  options: MatchControllerOptions,
  onDone: (result: MatchResult) => void,
): Steps<MatchController> {
  const game = yield* worldSteps(options, stage);
  // The world is drawn but stands still until the intro lifts this.
  game.paused = true;
  // Until the controller exists nobody else owns the world, so a build given up here must dispose
  // it.
  const parts = yield* undoable(partSteps(game, options), () => game.dispose());
  return new MatchController(options, onDone, parts);
}

function* partSteps(game: Game3d, { root, request }: MatchControllerOptions): Steps<MatchParts> {
  const reader = new InputReader();
  const time = new ViewTime();
  const layers = yield* layerSteps({
    game,
    reader,
    root,
    hints: urlSwitch('hints') === '0' ? undefined : request.hints,
    // Ends in the same `ViewTime` that the loop steps, so a layer can hold the view.
    hitStop: (seconds) => time.hitStop(seconds),
  });
  // The layers are finished by now but not handed over, so giving up while warming must dispose
  // them here; `matchSteps` sees to the world.
  yield* undoable(warmSteps(game), () => disposeLayers(layers));
  return { game, layers, reader, time };
}

/** The arena's programs and pictures go to the graphics card bit by bit, and not all of them in the first frame. */
function* warmSteps({ stage, world }: Game3d): Steps<void> {
  // A copy, because the group's children may change while the page runs between the steps.
  const objects = [...world.group.children];
  for (let first = 0; first < objects.length; first += WARMED_AT_ONCE) {
    // Not awaited, so the build moves on while the work is under way. 14 objects go in three steps
    // of 6, 6 and 2.
    void stage.warmObject(objects.slice(first, first + WARMED_AT_ONCE));
    yield;
  }
}

export class MatchController implements RunningMatch {
  readonly modeId: MatchModeId;
  readonly game: Game3d;
  readonly layers: MatchLayers;
  readonly netUi: NetUi | undefined;
  cameraDebug: CamDebug | undefined;
  /** Only with the QA switch, and never in a competitive match. */
  readonly cheats: Cheats | undefined;

  readonly life = new Lifetime('match');
  readonly reader: InputReader;
  readonly cues = new CuePlayer();
  readonly time: ViewTime;
  /**
   * The helpers receive the controller before the constructor's body has set `game`, `layers`,
   * `reader` and `time`. Their constructors may keep the reference but must not read those fields.
   */
  readonly prediction = new FirePrediction(this);
  readonly pause = new MatchPause(this);
  readonly ending = new MatchEnding(this);
  readonly counters = new PaceCounters(this);
  readonly work = new FrameWork(this);
  readonly loop = new FrameLoop(this);
  /**
   * Must stand before `frameGate`, whose initial value reads it.
   */
  powerCaps = currentPowerCaps();
  readonly frameGate = new FrameGate(this.powerCaps.fpsCap);
  readonly mouse = { x: innerWidth * 0.7, y: innerHeight * 0.4 };

  started = false;
  ended = false;
  /** View time in seconds. */
  clock = 0;
  /** The hero's place, for the HUD. */
  place: number;
  result: MatchResult | null = null;
  private startedIntro = false;

  constructor(
    readonly options: MatchControllerOptions,
    readonly onDone: (result: MatchResult) => void,
    { game, layers, reader, time }: MatchParts,
  ) {
    const { root, net, request } = options;
    this.modeId = request.mode;
    this.game = game;
    this.layers = layers;
    this.reader = reader;
    this.time = time;
    // Starts as the last place: with ten fighters the HUD begins at 10.
    this.place = game.state.fighters.length;
    this.cheats = cheatsOn(options) ? new Cheats(game) : undefined;
    this.netUi = net && new NetUi(root, net, () => this.finish('quit'));
    root.classList.toggle('watch', Boolean(net?.spectator));

    this.connectLayers();
    wireInput(this);
    bindInput(this);
    this.followPage();
    // Comes last, because a frame needs the hooks, the reader's callbacks and the view settings
    // made above.
    this.loop.run();
  }

  get disposed(): boolean {
    return this.life.ended;
  }

  /** The fight is on and nobody has paused it. */
  get playing(): boolean {
    // `game.paused` covers the time before the intro's end, `userPaused` the pause sheet.
    return this.started && !this.ended && !this.game.paused && !this.pause.userPaused;
  }

  /** Begins the intro; a second call does nothing. */
  start(): void {
    if (this.startedIntro) return;
    this.startedIntro = true;
    void playIntro(this);
  }

  togglePause(): void {
    this.pause.toggle();
  }

  finish(endedBy: EndedBy): void {
    this.ending.finish(endedBy);
  }

  beat(): Liveness {
    // `paused` is the reverse of `playing`, so it is also true during the intro and after the end,
    // not just behind the pause sheet.
    return { frames: this.counters.frames, paused: !this.playing };
  }

  heroSig(): HeroSignature {
    const { x, y, alive, superReady } = this.game.hero;
    const { heroFires, heroSupers } = this.counters;
    // A pause does not change this, but a fight that is over in the simulation does, even before
    // the match counts as ended.
    const up = this.started && !this.ended && !this.game.state.over;
    return { x, y, alive, ready: superReady, fires: heroFires, supers: heroSupers, up };
  }

  /** Says nothing to the other players: a page that fails and restarts must keep its seat. */
  dispose(): void {
    if (this.disposed) return;
    const { root, lifecycle } = this.options;
    // Set before anything is taken down, so that the intro and its camera stop at their next
    // check.
    this.ended = true;
    // Ends the loop and the listeners first, so that none of them reaches a world or layer
    // disposed below.
    this.life.end();
    lifecycle.markMatch(false);
    this.reader.reset();
    this.pause.closeSheet();
    this.netUi?.dispose();
    this.game.dispose();
    disposeLayers(this.layers);
    root.replaceChildren();
    // Also removes the `watch` class that the constructor gave to a spectator's page.
    root.className = '';
    matchMusic.fadeOutMusic(DISPOSE_FADE_SECONDS);
  }

  private connectLayers(): void {
    const { hud, pickups, vfx } = this.layers;
    // The way back from the world into this controller: `onTick` follows the simulation's steps,
    // `onFrame` leads to the layers' updates.
    this.game.hooks = {
      onTick: (done) => settlePresses(this, done),
      onEvents: (events) => routeEvents(this, events),
      onFrame: (dt) => this.work.run(dt),
    };
    hud.onPause = () => this.togglePause();
    hud.place = () => this.place;
    pickups.crates.hooks.hit = (x, y) =>
      dispatchCue({ c: 'play', name: 'rubble', o: { x, y, vol: CRATE_HIT_VOLUME } });
    vfx.prime();
    // The switch counts even with no value, since only its absence gives null.
    if (urlSwitch('camdebug') !== null)
      this.loadCameraDebug().catch((error) => report('match.camdebug', error));
  }

  private async loadCameraDebug(): Promise<void> {
    // Loaded on demand, so a match without the switch never fetches it.
    const { CamDebug } = await import('../../world/camera-debug');
    // The match may be gone by the time the module arrives; the page's root must then stay empty.
    if (!this.disposed) this.cameraDebug = new CamDebug(this.options.root);
  }

  private followPage(): void {
    const { life, pause } = this;
    const { lifecycle } = this.options;
    // Run once now for the present setting, and again after each change of the settings.
    const applyColorblind = () => {
      for (const view of this.game.views) view.setColorblind(colorblindPref());
    };
    applyColorblind();
    life.add(onSettingsChange(applyColorblind));
    // Pauses on the way out only; coming back leaves the match paused for the player to resume.
    life.add(lifecycle.on((state) => state === 'background' && pause.autoPause()));
    life.add(lifecycle.onMemory(() => this.onMemory()));
    life.add(onPowerChange(() => this.onPowerCaps()));
    // The width limit leaves larger screens alone: an upright tablet 768 pixels wide does not
    // pause.
    matchMedia(PHONE_UPRIGHT).addEventListener('change', ({ matches }) => matches && pause.autoPause(), {
      signal: life.signal,
    });
  }

  private onMemory(): void {
    // There may be no governor; the graphics memory is released either way.
    this.game.stage.governor?.memoryDown();
    this.game.stage.releaseGpu(true);
  }

  private onPowerCaps(): void {
    this.powerCaps = currentPowerCaps();
    // The gate keeps its own copy of the limit, so a new one must be handed on. With a cap of 0
    // the loop does not ask the gate at all.
    this.frameGate.cap = this.powerCaps.fpsCap;
  }
}
