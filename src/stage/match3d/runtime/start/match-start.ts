// One start, from a checked request to the settling of its promise: load, build behind the loading screen,
// wait for models, draw three frames, hold if asked, play. The controller's end, a fault and an abort race
// to settle it; the first wins, and the sequence stops at its next wait.
import { urlSwitch } from '../../../../base/platform/address';
import { pageDrawn } from '../../../../base/platform/idle-time';
import { Lifetime } from '../../../../base/platform/lifetime';
import { clamp } from '../../../../game/core/numbers';
import { attempt, messageOf, report } from '../../../../game/core/report';
import { giveUp, type Steps } from '../../../../game/core/steps';
import { currentLanguage, td } from '../../../../game/core/texts';
import { createDuel } from '../../../../game/sim';
import { Match3dFault } from '../../../../game/wire/match-handoff';
import type { LoadStage, MatchStartOptions } from '../../../../game/wire/match-page';
import type { MatchRequest } from '../../../../game/wire/match-request';
import type { MatchResult } from '../../../../game/wire/match-result';
import { hasModel, modelLod, modelUrl } from '../../../kit3d/models/catalog';
import { loadModel, packsReady } from '../../../kit3d/models/model-loader';
import { pictureUrls } from '../../../kit3d/models/stills';
import { releaseSceneTree } from '../../../kit3d/page/dispose';
import { prefetchTextures } from '../../../kit3d/page/prefetch';
import type { Stage } from '../../../kit3d/stage';
import { prepareDressing, scatterSpriteUrls } from '../../dressing';
import { effectAtlas } from '../../effects';
import { matchText, modeLabel } from '../../hud/texts';
import { arenaLook, PLATE_SIZES } from '../../looks';
import { arenaTextureUrls } from '../../scene';
import { builtFromRequest } from '../../world/match-options';
import { type MatchNetLink, netLinkFor } from '../../world/online/net-link';
import { RemoteMatch } from '../../world/online/remote-match';
import type { AppLifecycle } from '../app-lifecycle';
import { buildMatchResult } from '../controller/build-result';
import { type MatchController, matchSteps } from '../controller/match-controller';
import { qaPublish } from '../controller/qa';
import { FaultGuard } from '../faults/fault-guard';
import { cardDone, uploadSteps } from './first-draws';
import { applyRequestSettings, mirrorSettings } from './host-settings';
import { StartProgress } from './load-progress';
import { loadTimings } from './load-timings';
import { loadingScreen } from './loading-screen';
import { MODEL_POLL_MS, modelWaitDone, modelWaitLimits } from './model-wait';

/** What the page lends to a start. */
export interface MatchSurface {
  root: HTMLElement;
  lifecycle: AppLifecycle;
  /** The page's one stage; throws when there is no WebGL. */
  stage(): Stage;
  /** Frees whatever the match left on the stage. */
  clear(dispose: typeof releaseSceneTree): void;
}

/** Between two drawings of the page. Where those are slow there are fewer, or the start would take much longer. */
const WORK_MS = { least: 80, most: 160 };
const WORK_PER_DRAWING = 3;
/** From one picture of the arena to the next. */
const PICTURE_PATIENCE_MS = 12_000;
const SETTLE_FRAMES = 3;
const SETTLE_LIMIT_MS = 4000;
const BUILD_SHARES = { prepared: 0.35, constructed: 0.6 } as const;

export class MatchStart {
  readonly progress = new StartProgress();
  readonly outcome: Promise<MatchResult>;
  controller: MatchController | undefined;
  net: MatchNetLink | undefined;

  private readonly life = new Lifetime('match');
  private readonly built;
  private readonly beganAt = performance.now();
  private resolve: (result: MatchResult) => void = () => {};
  private reject: (error: unknown) => void = () => {};
  private guard: FaultGuard | undefined;
  /** The stage's frame number before the first frame. */
  private settleMark: number | undefined;
  private streamed = false;
  private minionsReady = Promise.resolve();
  private released = false;
  private onRelease: (() => void) | undefined;

  constructor(
    readonly request: MatchRequest,
    private readonly options: MatchStartOptions,
    private readonly surface: MatchSurface,
  ) {
    this.built = builtFromRequest(request);
    this.outcome = new Promise((resolve, reject) => {
      this.resolve = resolve;
      this.reject = reject;
    });
    this.run().catch((error) =>
      this.guard ? this.guard.fault('js-error', messageOf(error)) : this.fail(error),
    );
  }

  get settled(): boolean {
    return this.life.ended;
  }

  ready(stage: Stage | undefined): boolean {
    return this.settleMark !== undefined && (stage?.frameNo ?? 0) >= this.settleMark + SETTLE_FRAMES;
  }

  /** Releases the hold, or lets a start that has not reached it yet pass straight through. */
  go(): void {
    this.released = true;
    this.onRelease?.();
  }

  /** The player leaves, whether the match is running or still loading. */
  abort(): void {
    if (this.controller) this.controller.finish('quit');
    else this.cancel();
  }

  /** The page is torn down: settles at once, and tells no other player. */
  cancel(): void {
    if (this.settled) return;
    try {
      const game = this.controller?.game;
      const result =
        this.controller?.result ??
        buildMatchResult(game?.state ?? createDuel(this.built.opts), this.request, 'quit', game?.heroIdx);
      this.succeed(result);
    } catch (error) {
      this.fail(error);
    }
  }

  private async run(): Promise<void> {
    applyRequestSettings(this.request);
    this.life.add(mirrorSettings(this.options.onSetting));
    await this.until(packsReady());
    const stage = this.openStage();
    this.showLoadingScreen();
    const prepared = [this.prefetch(stage), prepareDressing(this.built.biome, stage.quality)];
    this.loadAhead(stage);
    await this.until(Promise.all(prepared));
    this.armGuard(stage);
    const controller = await this.build(stage);
    await this.waitForModels(controller);
    await this.drawFirstFrames(stage);
    await this.holdUntilGo(stage);
    if (this.options.hold) loadingScreen.hideNow();
    else loadingScreen.hide();
    controller.start();
  }

  private openStage(): Stage {
    let stage: Stage;
    try {
      stage = this.surface.stage();
    } catch (error) {
      throw new Match3dFault('webgl-init', messageOf(error));
    }
    this.life.add(() => {
      stage.hold = false;
      stage.canvas.hidden = true;
    });
    return stage;
  }

  private get heroPlayer() {
    const { players } = this.request;
    return players[this.options.remote?.setup.mySlot ?? 0] ?? players[0];
  }

  private get foePlayers() {
    return this.request.players.filter((player) => player !== this.heroPlayer);
  }

  private showLoadingScreen(): void {
    const { biome, mode } = this.built;
    const { label, accent } = arenaLook(biome);
    const rivals = this.foePlayers;
    const foes = rivals.filter((foe, seat) => rivals.findIndex(({ sp }) => sp === foe.sp) === seat);
    loadingScreen.show(matchText('load.arena'), {
      // Not every arena's name is told in other languages.
      sub: currentLanguage() === 'en' ? label : td(`map.name.${biome}`, ''),
      accent,
      mode: modeLabel(mode),
      mapId: biome,
      hero: this.heroPlayer,
      foes,
    });
  }

  /** Waits for the arena and the hero only; the foes' sprites stream in behind. */
  private async prefetch({ quality: tier }: Stage): Promise<void> {
    const { biome, mode } = this.built;
    const spriteOf = ({ sp, stage, dispStage }: MatchRequest['players'][number]) =>
      pictureUrls(sp, dispStage ?? stage ?? 0)[0];
    const arena = arenaTextureUrls(biome, arenaLook(biome), mode);
    const first = [...new Set([...arena, spriteOf(this.heroPlayer)])];
    const all = [...new Set([...first, ...scatterSpriteUrls(biome), ...this.foePlayers.map(spriteOf)])];
    const sizes = { tier, plateSize: PLATE_SIZES[tier] };
    let arrived = 0;
    const onProgress = (done: number, total: number) => {
      arrived = done;
      this.advance('assets', done / total);
      attempt('match.onProgress', () => this.options.onProgress?.(done / total));
    };
    const awaited = urlSwitch('stage') === '0' ? all : first;
    const pictures = prefetchTextures(awaited, { ...sizes, onProgress }).catch((error) =>
      report('match.prefetch', error),
    );
    await Promise.race([pictures, this.standstill(() => arrived)]);
    this.advance('assets', 1);
    if (this.settled) return;
    void prefetchTextures(all, sizes)
      .catch((error) => report('match.stream', error))
      .then(() => {
        this.streamed = true;
      });
  }

  /** A dead line may hold pictures for ever, and a match can do without them. */
  private async standstill(count: () => number): Promise<void> {
    let seen = -1;
    while (seen !== count()) {
      seen = count();
      await this.life.wait(PICTURE_PATIENCE_MS);
    }
  }

  /** Asked for now, these files arrive and are decoded while the arena is built, and not after it. */
  private loadAhead({ quality }: Stage): void {
    effectAtlas();
    if (urlSwitch('models') === '0') return;
    for (const player of this.request.players) {
      if (!hasModel(player.sp)) continue;
      const modelClass = modelLod(quality, player === this.heroPlayer);
      // A failure is the fighter's view to deal with: it asks again.
      loadModel(modelUrl(player.sp, modelClass, player.dispStage ?? player.stage ?? 0)).catch(() => {});
    }
  }

  private armGuard({ canvas }: Stage): void {
    const overrides = this.options.guard;
    if (!overrides) return;
    const { mode, seed } = this.request;
    const guard = new FaultGuard(
      { win: window, canvas, mode, seed, state: () => this.controller?.game.state },
      overrides,
    );
    guard.arm((fault) => this.fail(fault));
    this.life.add(() => guard.dispose());
    this.guard = guard;
  }

  /** Nothing is drawn meanwhile, so that shaders compile here and not in the first visible frames. */
  private async build(stage: Stage): Promise<MatchController> {
    const { request, built, guard } = this;
    const { remote, quickIntro, onTutStep, onDecided } = this.options;
    const { root, lifecycle } = this.surface;
    stage.hold = true;
    stage.settleTier();
    await this.animationFrames(2);
    this.advance('build', BUILD_SHARES.prepared);

    const net = remote && netLinkFor(new RemoteMatch(remote.setup), remote);
    const options = { request, built, net, root, lifecycle, guard, quickIntro, onTutStep, onDecided };
    const controller = await this.inSteps(matchSteps(stage, options, (result) => this.succeed(result)));
    this.net = net;
    this.controller = controller;
    controller.loop.sparse = true;
    qaPublish('__session', controller);
    this.life.add(() => qaPublish('__session', undefined));
    this.advance('build', BUILD_SHARES.constructed);

    this.minionsReady = this.preloadMinions(controller).catch((error) => report('match.minions', error));
    await this.until(stage.warm());
    this.advance('build', 1);
    return controller;
  }

  /** The first minion of a fight must not wait for its file or its shaders. */
  private async preloadMinions({ game: { state, stage }, layers }: MatchController): Promise<void> {
    const summoned = await layers.zones?.rehearse([...new Set(state.fighters.map(({ sp }) => sp))]);
    if (summoned && !this.settled) await stage.warmObject(summoned);
  }

  private async waitForModels({ game, loop }: MatchController): Promise<void> {
    const limits = modelWaitLimits(Boolean(this.options.hold), Boolean(this.net));
    let minionsPending = true;
    const minionsReady = this.minionsReady.then(() => {
      minionsPending = false;
    });
    await Promise.race([minionsReady, this.life.wait(MODEL_POLL_MS)]);
    const begin = performance.now();
    // The last model may come right after a look at them.
    let allSettled = false;
    const whenSettled = Promise.all(game.views.map((view) => view.modelSettled)).then(() => {
      allSettled = true;
    });
    let heroReadyMs: number | undefined;
    for (;;) {
      const elapsedMs = performance.now() - begin;
      const pending = game.views.filter((view) => view.modelPending());
      if (!pending.includes(game.views[game.heroIdx])) heroReadyMs ??= elapsedMs;
      this.advance('models', 1 - pending.length / game.views.length);
      if (
        modelWaitDone(
          {
            elapsedMs,
            heroReadyMs,
            othersPending: pending.length > 0 || minionsPending,
            streamed: this.streamed,
          },
          limits,
        )
      )
        break;
      const nextLook = this.life.wait(MODEL_POLL_MS);
      await this.until(allSettled ? nextLook : Promise.race([whenSettled, nextLook]));
    }
    // Without a network nothing more will come, and a fight against plain bodies can cost trophies.
    const unknown = game.views.filter((view) => view.isUnknown()).length;
    if (!this.net && !navigator.onLine && 2 * unknown > game.views.length)
      this.fail(new Match3dFault('load-failed', 'most fighters have neither model nor picture'));
    loop.sparse = false;
    this.advance('models', 1);
    await this.until(game.stage.warmNew());
    await this.inSteps(game.stage.primePrograms());
    await this.inSteps(uploadSteps(game.stage));
    Reflect.set(window, '__modelWaitMs', Math.round(performance.now() - begin));
  }

  private async drawFirstFrames(stage: Stage): Promise<void> {
    const mark = stage.frameNo;
    const giveUpAt = performance.now() + SETTLE_LIMIT_MS;
    stage.hold = false;
    this.settleMark = mark;
    while (!this.ready(stage) && performance.now() < giveUpAt) {
      this.advance('settle', (stage.frameNo - mark) / SETTLE_FRAMES);
      await this.drawFrame(stage);
    }
    // Not before: to show a canvas, the browser can stop the page until the card has drawn it.
    stage.canvas.hidden = false;
    this.advance('settle', 1);
    loadTimings.match = Math.round(performance.now() - this.beganAt);
  }

  /** One frame, and the graphics card's time for it: more of them would only queue up there. */
  private async drawFrame(stage: Stage): Promise<void> {
    await this.animationFrames(1);
    stage.hold = true;
    await this.until(cardDone(stage.renderer));
    stage.hold = false;
  }

  private async holdUntilGo(stage: Stage): Promise<void> {
    // A slow device may not have drawn its first frames in time. Holding the stage now would keep it from ever
    // being ready, which is what the app waits for.
    while (this.options.hold && !this.released && !this.ready(stage)) await this.drawFrame(stage);
    if (!this.options.hold || this.released) return;
    stage.hold = true;
    await this.until(
      new Promise<void>((resolve) => {
        this.onRelease = resolve;
      }),
    );
    stage.hold = false;
    await this.animationFrames(2);
  }

  private advance(stage: LoadStage, fraction: number): void {
    if (this.settled) return;
    this.progress.set(stage, fraction);
    const { frac, label } = this.progress.read();
    loadingScreen.set(frac, label);
  }

  /** Lets the page draw between steps: the app's intro cards move in the same thread, and a phone works for seconds. */
  private async inSteps<Result>(steps: Steps<Result>): Promise<Result> {
    this.life.add(() => giveUp(steps));
    let drawingMs = 0;
    for (;;) {
      const beganAt = performance.now();
      const workMs = clamp(WORK_PER_DRAWING * drawingMs, WORK_MS.least, WORK_MS.most);
      do {
        const step = steps.next();
        if (step.done) return step.value;
      } while (performance.now() - beganAt < workMs);
      const restAt = performance.now();
      await this.until(pageDrawn());
      drawingMs = performance.now() - restAt;
    }
  }

  private async animationFrames(count: number): Promise<void> {
    for (let frame = 0; frame < count; frame++) await this.until(new Promise(requestAnimationFrame));
  }

  /** Waits for `work`, and for ever when the start was settled meanwhile: nothing after it may touch the stage. */
  private async until(work: Promise<unknown>): Promise<void> {
    await work;
    if (this.settled) await new Promise(() => {});
  }

  private succeed(result: MatchResult): void {
    this.close();
    this.resolve(result);
  }

  private fail(error: unknown): void {
    this.close();
    this.reject(error);
  }

  private close(): void {
    if (this.settled) return;
    this.life.end();
    attempt('match.dispose', () => this.controller?.dispose());
    attempt('match.clear', () => this.surface.clear(releaseSceneTree));
    this.surface.root.replaceChildren();
    this.controller = undefined;
    this.net = undefined;
    loadingScreen.hideNow();
  }
}
