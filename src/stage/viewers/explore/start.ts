// Sets the explore viewer's page up: it hears its host, and draws each frame that it is sent.

import { OrthographicCamera, Vector2, WebGLRenderer } from 'three';
import { parse } from 'valibot';
import { withFields } from '../../../game/core/records';
import { messageOf } from '../../../game/core/report';
import { reduceMotionPref } from '../../kit3d/page/accessibility';
import { stillLightRig, stillRendererSetup } from '../../kit3d/still-light';
import { postViewerMessage, type Send, type ViewerMessage } from '../protocol/envelope';
import { EXPLORE_FRAME, EXPLORE_INIT, type ExploreViewFrame } from '../protocol/explore';
import { hookShaderErrors, reportUncaught } from '../runtime/failures';
import { frameCounter } from '../runtime/frame-counter';
import { createFrameScheduler } from '../runtime/frame-scheduler';
import { hearHost, hostOfPage, loseContextOnLeaving } from '../runtime/page';
import { applyViewerPolicy, watchPower } from '../runtime/power-policy';
import { aimCamera } from './camera';
import { StageSet } from './stage-set';
import { ExploreWorld } from './world';

const EXPOSURE = 0.8;
const MOST_PIXEL_RATIO = 1.5;
/**
 * The scheduler's limit on `dt`, so a long pause doesn't reach the clocks and actors as one big
 * step.
 */
const LONGEST_STEP = 0.05;

export function startExploreViewer(canvas: HTMLCanvasElement): void {
  const hostWindow = hostOfPage();
  const send: Send = (type, fields) => postViewerMessage(hostWindow, type, { kind: 'explore', ...fields });
  // First of all: a device without WebGL fails in the next line, and the host has to hear of it.
  reportUncaught(send);
  const renderer = openRenderer(canvas, send);
  const camera = new OrthographicCamera();
  const set = new StageSet(wake);
  const countFrame = frameCounter(renderer, send);
  const size = new Vector2();
  const state = { hasNews: true, isReady: false, isFrozen: false };
  let world: ExploreWorld | undefined;
  let latest: ExploreViewFrame | undefined;
  // `draw` clears `hasNews`, so one `wake` asks for one drawing at 'full', after which the mode
  // falls back to 'idle'.
  const mode = () => (state.hasNews ? 'full' : 'idle');
  const scheduler = createFrameScheduler({
    name: 'exploreview',
    mode,
    draw,
    maxDt: LONGEST_STEP,
    running: () => !document.hidden,
  });

  // The flag is set first, so that `mode` already answers 'full' when the scheduler wakes.
  function wake(): void {
    state.hasNews = true;
    scheduler.wake();
  }

  function draw(dt: number): void {
    const began = performance.now();
    // Cleared before the drawing and not after it: a `wake` that comes while this frame is drawn
    // then still counts for the next one.
    state.hasNews = false;
    set.time.value += dt;
    // Copied rather than added up, so while frozen the sway stands still, and on thawing it jumps
    // to the present time.
    if (!state.isFrozen) set.swayTime.value = set.time.value;
    // A picture needs both an `init` and a `frame` message. Until both have come, only the clocks
    // move.
    if (!world || !latest) return;
    const { width, height } = canvas.getBoundingClientRect();
    renderer.getSize(size);
    // Both sizes are in CSS pixels, before the pixel ratio. Setting the size clears the canvas,
    // hence the comparison; `false` leaves the canvas's own style alone.
    if (size.x !== width || size.y !== height) renderer.setSize(width, height, false);
    aimCamera(camera, latest.cam, width, height);
    world.update(latest, dt, width, height);
    renderer.render(set.scene, camera);
    countFrame(performance.now() - began);
    // 'ready' goes out once, after a picture has been rendered with the set complete, because the
    // host uncovers the frame on hearing it.
    if (state.isReady || !set.isComplete) return;
    state.isReady = true;
    send('ready');
  }

  function hear(message: ViewerMessage): void {
    wake();
    try {
      // `??=` skips its right side once a world exists, so a second `init` is neither parsed nor
      // built.
      if (message.type === 'init') world ??= new ExploreWorld(set, parse(EXPLORE_INIT, message));
      // A frame replaces the one before it: of several between two drawings, the last is drawn.
      // One that comes ahead of `init` waits here.
      if (message.type === 'frame') latest = parse(EXPLORE_FRAME, message);
    } catch (error) {
      send('error', { why: messageOf(error) });
    }
  }

  stillLightRig(set.scene);
  // The first function gives the pixel ratio: a screen of 3 is held to 1.5, and a ratio of 0 or
  // none counts as 1.
  watchPower(
    () => Math.min(devicePixelRatio || 1, MOST_PIXEL_RATIO),
    (policy) => {
      state.isFrozen = policy.eco || reduceMotionPref();
      applyViewerPolicy(policy, renderer, scheduler);
    },
  );
  hearHost(hear, 'explore');
  document.addEventListener('visibilitychange', wake);
  loseContextOnLeaving(renderer);
  const info = () => ({
    ...renderer.info.render,
    ...renderer.info.memory,
    actors: world?.actors.length ?? 0,
  });
  withFields(window, { __explore: { scene: set.scene, cam: camera, renderer, info } });
}

function openRenderer(canvas: HTMLCanvasElement, send: Send): WebGLRenderer {
  const renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, powerPreference: 'low-power' });
  hookShaderErrors(renderer, send);
  stillRendererSetup(renderer);
  renderer.toneMappingExposure = EXPOSURE;
  canvas.addEventListener('webglcontextlost', (event) => {
    // Without this the browser would not restore a lost context. The host still hears of the loss,
    // and takes the view away.
    event.preventDefault();
    send('error', { why: 'contextlost' });
  });
  return renderer;
}
