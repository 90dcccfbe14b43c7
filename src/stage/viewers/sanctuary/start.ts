// Sets the sanctuary view's page up: it hears its host, draws what it was told, and says what the frames have cost.

import { WebGLRenderer } from 'three';
import { parse } from 'valibot';
import { urlSwitch } from '../../../base/platform/address';
import { finiteOr } from '../../../game/core/numbers';
import { withFields } from '../../../game/core/records';
import { messageOf } from '../../../game/core/report';
import { reduceMotionPref } from '../../kit3d/page/accessibility';
import { stillRendererSetup } from '../../kit3d/still-light';
import { postViewerMessage, type Send, type ViewerMessage, viewerMessageOf } from '../protocol/envelope';
import {
  SANCTUARY_CAMERA,
  SANCTUARY_EFFECT,
  SANCTUARY_SCENE,
  SANCTUARY_WALKERS,
} from '../protocol/sanctuary';
import { hookShaderErrors, reportUncaught } from '../runtime/failures';
import { frameCounter } from '../runtime/frame-counter';
import { createFrameScheduler } from '../runtime/frame-scheduler';
import { applyViewerPolicy, watchPower } from '../runtime/power-policy';
import { installGrade } from './grade';
import { Daylight } from './light';
import { CAMERA_TILT, type Tier } from './shared';
import { trianglesByCategory } from './triangles';
import { ViewStage } from './view-stage';
import { SanctuaryWorld } from './world';

const SKY = 0x4aa5e0;
const EXPOSURE = 0.86;
const MOST_PIXEL_RATIO = 1.5;
/**
 * In seconds: after a stall the animation moves on by a twentieth at most, and does not jump.
 */
const LONGEST_STEP = 0.05;
const TEXT_LENGTH = 160;
const TIERS: readonly Tier[] = ['low', 'medium', 'high'];

export function startSanctuaryView(canvas: HTMLCanvasElement): void {
  // A page that is not embedded is its own parent; it then has no host window, and null is passed
  // on.
  const hostWindow = window.parent === window ? null : window.parent;
  const send: Send = (type, fields) => postViewerMessage(hostWindow, type, { kind: 'sanct', ...fields });
  const fail = (error: unknown) => send('error', { why: messageOf(error).slice(0, TEXT_LENGTH) });
  // First of all: a device without WebGL fails in the next line, and the host has to hear of it.
  reportUncaught(send);
  installGrade();
  // `scheduler` is declared further down, so this callback must not run before that line is
  // reached; the stage may only wake it later.
  const stage = new ViewStage(openRenderer(canvas, send), () => scheduler.wake());
  // A missing or unknown switch gives the high tier.
  stage.tier = TIERS.find((tier) => tier === urlSwitch('q')) ?? 'high';
  const light = new Daylight(stage, numberSwitch('exp') ?? EXPOSURE);
  const world = new SanctuaryWorld(stage, light, numberSwitch('hour'), fail);
  const countFrame = frameCounter(stage.renderer, send, () => ({ walk: world.walkers.count }));
  // `owesReady` starts true, so the first frame that is really drawn tells the host that the view
  // is ready.
  const state = { isPaused: false, owesReady: true };
  const scheduler = createFrameScheduler({
    name: 'sanctview',
    mode: () => world.mode,
    draw,
    maxDt: LONGEST_STEP,
    // A hidden page or a paused view stops the frames; both conditions are read afresh on each
    // call.
    running: () => !document.hidden && !state.isPaused,
  });

  function draw(dt: number): void {
    const began = performance.now();
    // When the world has drawn nothing, the frame is neither counted nor taken as the sign that
    // the view is ready.
    if (!world.draw(dt)) return;
    countFrame(performance.now() - began);
    if (!state.owesReady) return;
    state.owesReady = false;
    // How high a world unit stands on the screen, in map pixels.
    send('ready', { tilt: Math.sin(CAMERA_TILT) });
  }

  // One entry for each message type the host may send. Payloads with structure are parsed against
  // their schema first, so a malformed one throws before it reaches the world.
  const hearers: Record<string, (message: ViewerMessage) => void> = {
    scene: (message) => world.setScene(parse(SANCTUARY_SCENE, message)),
    cam: (message) => world.setCamera(parse(SANCTUARY_CAMERA, message)),
    // Anything but a string, a missing id included, is passed on as the empty string.
    sel: ({ id }) => world.select(typeof id === 'string' ? id : ''),
    walk: (message) => world.setWalkers(parse(SANCTUARY_WALKERS, message).w),
    fx: (message) => world.play(parse(SANCTUARY_EFFECT, message)),
    pause: ({ on }) => {
      state.isPaused = Boolean(on);
      // Resuming makes the view owe another `ready`, sent after the next drawn frame. Pausing
      // leaves a debt that is still open as it was.
      state.owesReady ||= !on;
    },
  };

  // The pixel ratio is capped at 1.5 unless the `pr` switch names another limit: a screen with
  // ratio 3 gets 1.5, or 2 with `pr=2`. The limit never raises a lower ratio.
  watchPower(
    () => Math.min(devicePixelRatio || 1, numberSwitch('pr') ?? MOST_PIXEL_RATIO),
    (policy) => {
      // Motion stops either to save power or because the user prefers less of it.
      stage.isAnimated = !policy.eco && !reduceMotionPref();
      stage.hasNews = true;
      applyViewerPolicy(policy, stage.renderer, scheduler);
    },
  );
  window.addEventListener('message', (event) => {
    const message = viewerMessageOf(event, hostWindow, 'sanct');
    if (!message) return;
    stage.refresh();
    // A message that cannot be parsed or carried out is reported to the host, and the listener
    // stays ready for the next one.
    try {
      hearers[message.type]?.(message);
    } catch (error) {
      fail(error);
    }
  });
  document.addEventListener('visibilitychange', () => stage.refresh());
  // A browser has only so many contexts, and would keep this one until it collects the page.
  window.addEventListener('pagehide', ({ persisted }) => persisted || stage.renderer.forceContextLoss());
  withFields(window, { __sanct: debugHandle(stage, light, world) });
}

function openRenderer(canvas: HTMLCanvasElement, send: Send): WebGLRenderer {
  const renderer = new WebGLRenderer({ canvas, antialias: true, powerPreference: 'high-performance' });
  hookShaderErrors(renderer, send);
  stillRendererSetup(renderer);
  renderer.setClearColor(SKY, 1);
  canvas.addEventListener('webglcontextlost', (event) => {
    // Without this the browser would not try to restore the context.
    event.preventDefault();
    send('error', { why: 'contextlost' });
  });
  return renderer;
}

/**
 * An absent, empty or non-numeric switch gives undefined, so callers can fall back with `??`. The
 * text `0` is truthy, so `hour=0` really means midnight and is not taken for missing.
 */
function numberSwitch(name: string): number | undefined {
  const asked = urlSwitch(name);
  return asked ? finiteOr(Number(asked), undefined) : undefined;
}

/**
 * The figures are wrapped in functions so that each call reads the present state. `mood` has to
 * refresh the stage after changing the hour, so that the new light is drawn.
 */
function debugHandle(stage: ViewStage, light: Daylight, world: SanctuaryWorld) {
  const { scene, camera, renderer } = stage;
  return {
    scene,
    cam: camera,
    renderer,
    info: () => ({ ...renderer.info.render, ...renderer.info.memory, blds: world.buildingCount }),
    marks: () => stage.marks,
    longest: () => world.queue.longest,
    walkers: () => world.walkers.debug(),
    breakdown: () => trianglesByCategory(stage),
    frame: () => stage.refresh(),
    mood: (hour: number) => {
      light.setHour(hour);
      stage.refresh();
    },
  };
}
