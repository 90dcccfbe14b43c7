// Sets the egg viewer's page up: it hears its host, and draws as seldom as the eggs allow.

import { WebGLRenderer } from 'three';
import { setFields, withFields } from '../../../game/core/records';
import { stillRendererSetup } from '../../kit3d/still-light';
import { eggsOf } from '../protocol/eggs';
import { postViewerMessage, type Send, type ViewerMessage } from '../protocol/envelope';
import { hookShaderErrors, reportUncaught } from '../runtime/failures';
import { createFrameScheduler, type FrameMode } from '../runtime/frame-scheduler';
import { hearHost, hostOfPage, loseContextOnLeaving } from '../runtime/page';
import { applyViewerPolicy, watchPower } from '../runtime/power-policy';
import { Clutch } from './clutch';

const EXPOSURE = 1.05;
const AWAKE_MS = { usual: 900, onReturn: 300 };
/**
 * Upper bounds for the drawing buffer: device pixels per CSS pixel, and pixels in all.
 */
const MOST = { pixelRatio: 2, pixels: 4_200_000 };

/**
 * Call it once for a page, as it adds listeners to the window, the document and the canvas and
 * does not remove them. It throws if no WebGL context can be had.
 */
export function startEggViewer(canvas: HTMLCanvasElement): void {
  const hostWindow = hostOfPage();
  const send: Send = (type, fields) => postViewerMessage(hostWindow, type, { egg: 1, ...fields });
  // First of all: a device without WebGL fails in the next line, and the host has to hear of it.
  reportUncaught(send);
  const renderer = openEggRenderer(canvas, send);
  const clutch = new Clutch(renderer);
  const state = { isReady: false, isPaused: false, isCleared: false, awakeUntil: 0 };
  const isRunning = () => !state.isPaused && !document.hidden;
  const scheduler = createFrameScheduler({ name: 'eggview', mode, draw, running: isRunning });
  const power = watchPower(pixelRatioCap, (policy) => applyViewerPolicy(policy, renderer, scheduler));

  // Without eggs, frames go on until one empty frame has wiped the last egg off the canvas; then
  // the page may stand still. With eggs it runs in full before the first finished frame, while
  // kept awake and while the clutch is lively, and idles otherwise.
  function mode(): FrameMode {
    if (clutch.views.size === 0) return state.isCleared ? 'static' : 'full';
    return !state.isReady || performance.now() < state.awakeUntil || clutch.isLively ? 'full' : 'idle';
  }

  function draw(dt: number): void {
    // Nothing reaches the screen on a lost context, so the frame must not count as cleared or
    // ready.
    if (renderer.getContext().isContextLost()) return;
    clutch.draw(dt);
    state.isCleared = clutch.views.size === 0;
    if (state.isCleared || state.isReady) return;
    // Sent after the first frame that holds eggs, and once more after a lost context, which resets
    // the flag.
    state.isReady = true;
    send('ready');
  }

  function keepAwake(ms = AWAKE_MS.usual): void {
    // The later deadline wins, so the 300 ms of a return cannot cut short 900 ms that are still
    // running.
    state.awakeUntil = Math.max(state.awakeUntil, performance.now() + ms);
    scheduler.wake();
  }

  function resize(): void {
    applyViewerPolicy(power.policy(), renderer, scheduler);
    clutch.resize(Math.max(1, innerWidth), Math.max(1, innerHeight));
    keepAwake();
  }

  // Each message keeps the page awake, whatever its type. Fields are checked before use, and a
  // message whose fields do not fit changes nothing else.
  function hear({ type, eggs, url, bitmap }: ViewerMessage): void {
    if (type === 'pause' || type === 'resume') state.isPaused = type === 'pause';
    if (type === 'eggs' && Array.isArray(eggs)) clutch.show(eggsOf(eggs));
    if (type === 'art' && typeof url === 'string' && bitmap instanceof ImageBitmap)
      clutch.absorbArt(url, bitmap);
    keepAwake(type === 'resume' ? AWAKE_MS.onReturn : AWAKE_MS.usual);
  }

  // The size is set before the host is heard, so the first eggs meet a clutch that already knows
  // its measures.
  resize();
  window.addEventListener('resize', resize);
  hearHost(hear);
  document.addEventListener('visibilitychange', () => keepAwake(AWAKE_MS.onReturn));
  canvas.addEventListener('webglcontextlost', (event) => {
    // Without this the browser would not restore the context.
    event.preventDefault();
    state.isReady = false;
    send('lost');
  });
  canvas.addEventListener('webglcontextrestored', () => keepAwake());
  loseContextOnLeaving(renderer);
  withFields(window, { __egg: inspectionOf(renderer, clutch, state) });
  if (!new URLSearchParams(location.search).has('quiet')) send('boot');
}

/**
 * The shader hook comes before anything is drawn, so that it is in place when the first shaders
 * compile. With autoClear off, a render does not wipe the canvas, and whoever draws has to clear
 * it.
 */
export function openEggRenderer(canvas: HTMLCanvasElement, send: Send): WebGLRenderer {
  const renderer = new WebGLRenderer({ canvas, antialias: true, alpha: true, powerPreference: 'low-power' });
  hookShaderErrors(renderer, send);
  stillRendererSetup(renderer);
  renderer.setClearColor(0, 0);
  return setFields(renderer, { toneMappingExposure: EXPOSURE, autoClear: false });
}

/**
 * The ratio falls as the window grows. At 1920 by 1080 the pixel budget allows about 1.42, and at
 * 3840 by 2160 about 0.71, so a very large window is drawn below its own resolution.
 */
function pixelRatioCap(): number {
  const fitting = Math.sqrt(MOST.pixels / Math.max(1, innerWidth * innerHeight));
  return Math.min(devicePixelRatio || 1, MOST.pixelRatio, fitting);
}

/** `__egg`, for looking inside from the console. */
function inspectionOf(renderer: WebGLRenderer, clutch: Clutch, state: object) {
  const eggs = () =>
    [...clutch.views.values()].map(({ info, burstAt, baby }) => ({
      ...info,
      burstAt,
      hasBaby: typeof baby === 'object',
    }));
  return {
    dbg: () => ({ ...state, isLost: renderer.getContext().isContextLost(), eggs: clutch.views.size }),
    info: () => ({ ...renderer.info.render, ...renderer.info.memory, eggs: eggs() }),
    count: () => clutch.views.size,
    dpr: () => renderer.getPixelRatio(),
    lose: () => renderer.forceContextLoss(),
    restore: () => renderer.forceContextRestore(),
    /** Milliseconds a frame. */
    bench(frames = 60): number {
      const began = performance.now();
      for (let frame = 0; frame < frames; frame++) {
        // The clutch really moves on: 60 frames advance it by one second.
        clutch.draw(1 / 60);
        // Waits for the graphics card, as the time would otherwise cover little more than issuing
        // the commands.
        renderer.getContext().finish();
      }
      return (performance.now() - began) / frames;
    },
  };
}
