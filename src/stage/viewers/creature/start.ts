// Sets the creature viewer's page up, from its address to its first load.

import { Group, MathUtils, PerspectiveCamera, Scene, WebGLRenderer } from 'three';
import { withFields } from '../../../game/core/records';
import { installA11yClasses } from '../../kit3d/page/accessibility';
import { stillLightRig, stillRendererSetup } from '../../kit3d/still-light';
import { postViewerMessage, type Send } from '../protocol/envelope';
import { hookShaderErrors, reportUncaught } from '../runtime/failures';
import { createFrameScheduler } from '../runtime/frame-scheduler';
import { hearHost, hostOfPage } from '../runtime/page';
import { applyViewerPolicy, watchPower } from '../runtime/power-policy';
import { drawFrame, viewerFrameMode } from './drawing';
import { inspectionOf } from './inspection';
import { requestLoad } from './loading';
import { AWAKE_ON_RETURN_MS, hear } from './messages';
import { readQuery, type ViewerQuery } from './query';
import { Turntable } from './turntable';
import { type CreatureView, isRunning } from './view';

const AWAKE_MS = 800;

export function startCreatureViewer(canvas: HTMLCanvasElement): void {
  const query = readQuery(location.search);
  const hostWindow = hostOfPage();
  let view: CreatureView | undefined;
  const send: Send = (type, fields) => {
    // Before the view exists, as when WebGL fails, the page's own request names the creature.
    // `fields` comes last and may override both.
    const { sp, seq } = view?.request ?? query.request;
    postViewerMessage(hostWindow, type, { sp, seq, ...fields });
  };
  // First of all: a device without WebGL fails in the next line, and the host has to hear of it.
  reportUncaught(send);
  view = openView(canvas, query, send);
  installA11yClasses();
  // Comes before the load, so that what the host says meanwhile is heard.
  listen(view);
  withFields(window, { __cv: inspectionOf(view) });
  void requestLoad(view, query.request);
}

function openView(canvas: HTMLCanvasElement, query: ViewerQuery, send: Send): CreatureView {
  const renderer = new WebGLRenderer({
    canvas,
    antialias: query.antialias,
    alpha: true,
    powerPreference: 'low-power',
  });
  // Set before the first shader is compiled, so that its failure is reported too.
  hookShaderErrors(renderer, send);
  stillRendererSetup(renderer);
  const world = new Group();
  const scene = new Scene().add(world);
  // The one state that loads, messages and frames share. Its fields change but the object stays
  // the same, so closures may hold on to it.
  const view: CreatureView = {
    query,
    canvas,
    renderer,
    scene,
    world,
    send,
    request: query.request,
    platform: query.platform,
    imageBox: query.imageBox,
    tile: query.tile,
    camera: new PerspectiveCamera(),
    keyLight: stillLightRig(scene, renderer).key,
    turntable: new Turntable(MathUtils.degToRad(query.spin), query.mode === 'podium'),
    // Uses `scheduler`, which is declared further down, so it must not be called before `openView`
    // has got that far.
    keepAwake(ms = AWAKE_MS) {
      // The later end wins: `keepAwake()` at 1000 lasts until 1800, and `keepAwake(300)` at 1200
      // does not shorten that to 1500.
      view.awakeUntil = Math.max(view.awakeUntil, performance.now() + ms);
      scheduler.wake();
    },
    pending: null,
    isLoading: false,
    exhibit: null,
    isPaused: false,
    awakeUntil: 0,
    fittedSize: '',
    reportedSize: '',
    preview: null,
    previewTicket: null,
  };
  const scheduler = createFrameScheduler({
    name: 'creatureview',
    draw: (dt) => drawFrame(view, dt),
    mode: () => viewerFrameMode(view),
    running: () => isRunning(view),
  });
  // The ratio is a function because it can change while the page is open, as when the window moves
  // to another screen. A ratio of 3 with a cap of 2 gives 2.
  watchPower(
    () => Math.min(devicePixelRatio || 1, query.pixelRatioCap),
    (policy) => applyViewerPolicy(policy, renderer, scheduler),
  );
  return view;
}

function listen(view: CreatureView): void {
  hearHost((message) => hear(view, message));
  window.addEventListener('resize', () => view.keepAwake());
  // Comes when the page is hidden as well as when it returns.
  document.addEventListener('visibilitychange', () => view.keepAwake(AWAKE_ON_RETURN_MS));
  const tellOfLoss = (event: Event): void => {
    // Lets the browser restore the context later; by default a lost one stays lost.
    event.preventDefault();
    view.send('error', { why: 'contextlost' });
  };
  view.canvas.addEventListener('webglcontextlost', tellOfLoss);
  // A browser has only so many contexts, and would keep this one until it collects the page.
  window.addEventListener('pagehide', ({ persisted }) => {
    // A page kept for the back button may return, and then needs its context.
    if (persisted) return;
    // Taken off first: giving up the context fires this very event, and the host would be told of
    // an error when the page merely closes.
    view.canvas.removeEventListener('webglcontextlost', tellOfLoss);
    view.renderer.forceContextLoss();
  });
}
