// Sets the emblem viewer's page up. Alone it is a showcase: `?gallery`, `?rankup=silver,gold`, or `?t=1.1` for a still.
import { withFields } from '../../../game/core/records';
import { EMBLEM_TIERS, emblemTierOr } from '../protocol/emblems';
import { postViewerMessage, type Send, type ViewerMessage } from '../protocol/envelope';
import { hookShaderErrors, reportUncaught } from '../runtime/failures';
import { createFrameScheduler, type FrameMode } from '../runtime/frame-scheduler';
import { hearHost, hostOfPage, loseContextOnLeaving } from '../runtime/page';
import { applyViewerPolicy, type ViewerPolicy, watchPower } from '../runtime/power-policy';
import { setUpGallery } from './gallery';
import { EmblemStage } from './stage';

/**
 * Reads the page's query, builds one stage and ties it to a frame scheduler, a power policy and
 * the host's messages. The scheduler calls draw, while mode picks the full or the idle rate from
 * the shared state. Messages act on the first actor and then keep the loop awake, so that the
 * change is seen. Order matters in the setup: errors are reported before the stage is built, and
 * the gallery fills the stage before the first actor is picked.
 */
const AWAKE_MS = { usual: 600, onReturn: 300 };
const FRAMES_TILL_READY = 3;
const GALLERY_STAGGER_MS = 220;
const SEEK_STEPS_A_SECOND = 60;

const knownTier = (id: unknown) => emblemTierOr(id, 'gold');

export function startEmblemViewer(canvas: HTMLCanvasElement): void {
  const hostWindow = hostOfPage();
  const send: Send = (type, fields) => postViewerMessage(hostWindow, type, fields);
  // First of all: a device without WebGL fails below, and the host has to hear of it.
  reportUncaught(send);
  const asked = readQuery();
  const stage = new EmblemStage(canvas, asked);
  hookShaderErrors(stage.renderer, send);
  document.body.classList.toggle('demo', asked.isDemo);
  const placeLabels = asked.isGallery ? setUpGallery(stage, canvas) : undefined;
  // The gallery has put its actors on the stage by now. Without one the stage is empty and gets a
  // single actor.
  const first = stage.actors.at(0) ?? stage.addActor(asked.tier);
  const state = { tier: asked.tier, framesDrawn: 0, isPaused: false, isFrozen: false, awakeUntil: 0 };
  const running = () => !state.isPaused && !document.hidden;
  const scheduler = createFrameScheduler({ name: 'emblemview', mode, draw, running });
  const power = watchPower(() => asked.pixelRatio, refit);

  // A frozen stage does not count as lively, even if its actors stand in the middle of an
  // entrance. It still gets the full rate for its first frames and while it is kept awake.
  function mode(): FrameMode {
    const isLively = stage.actors.some((actor) => actor.mode !== 'idle') && !state.isFrozen;
    return isLively || state.framesDrawn < FRAMES_TILL_READY || performance.now() < state.awakeUntil
      ? 'full'
      : 'idle';
  }

  function draw(seconds: number): void {
    // A frozen stage is redrawn with a step of 0, so a resize still shows while nothing moves on.
    stage.step(state.isFrozen ? 0 : seconds);
    placeLabels?.();
    // The count passes this number once, so the host hears 'ready' a single time.
    if (++state.framesDrawn === FRAMES_TILL_READY) send('ready', { tier: state.tier });
  }

  function keepAwake(ms = AWAKE_MS.usual): void {
    // A shorter request never cuts a longer one: 300 ms asked for 100 ms into a wait of 600 leaves
    // the end at 600.
    state.awakeUntil = Math.max(state.awakeUntil, performance.now() + ms);
    scheduler.wake();
  }

  function refit(policy: ViewerPolicy): void {
    // Comes before the resize, which reads the renderer's pixel ratio to size the bloom chain.
    applyViewerPolicy(policy, stage.renderer, scheduler);
    stage.resize();
    keepAwake();
  }

  function replay(): void {
    first.reveal();
    // The first actor has started already; the one at index 3 follows after 660 ms.
    for (const [index, actor] of stage.actors.entries())
      if (index) setTimeout(() => actor.reveal(), index * GALLERY_STAGGER_MS);
  }

  function seek(seconds: number): void {
    state.isFrozen = true;
    for (const actor of stage.actors) actor.reveal();
    // Goes in small steps because advance cuts each one at 0.05 seconds. A time of 1.1 takes 66
    // steps, all without drawing.
    for (let step = Math.round(seconds * SEEK_STEPS_A_SECOND); step > 0; step--)
      stage.advance(1 / SEEK_STEPS_A_SECOND);
  }

  function hear({ type, to, tier }: ViewerMessage): void {
    if (type === 'pause' || type === 'resume') state.isPaused = type === 'pause';
    if (type === 'reveal') first.reveal();
    if (type === 'swap' && to) {
      // Kept in the state because draw sends it along with 'ready', which may come after this
      // swap.
      state.tier = knownTier(to);
      first.swap(state.tier);
    }
    if (type === 'tier' && tier) {
      state.tier = knownTier(tier);
      first.setTier(state.tier);
      first.settle();
    }
    // Runs for messages of any type, also for those that changed nothing above.
    keepAwake(type === 'resume' ? AWAKE_MS.onReturn : AWAKE_MS.usual);
  }

  // Without a readable `t` the time is NaN and the entrance plays, unless `reveal=0` forbids it.
  if (Number.isFinite(asked.seekTo)) seek(asked.seekTo);
  else if (asked.hasEntrance) replay();
  // Takes the same way as a swap sent by the host, so the state follows too.
  if (asked.promotion) setTimeout(() => hear({ type: 'swap', to: asked.promotion }), asked.delayMs);
  refit(power.policy());
  window.addEventListener('resize', () => refit(power.policy()));
  hearHost(hear);
  document.addEventListener('visibilitychange', () => keepAwake(AWAKE_MS.onReturn));
  canvas.addEventListener('webglcontextlost', (event) => {
    // Without this the browser would not give the context back.
    event.preventDefault();
    send('error', { why: 'context lost' });
  });
  loseContextOnLeaving(stage.renderer);
  withFields(window, { __em: { stage, state, seek, replay, tiers: EMBLEM_TIERS } });
}

/**
 * A number that is absent, unreadable or 0 falls back to its default, so `delay=0` waits 3900 ms.
 * The seek time ends at 60 seconds, which bounds the steps at 3600, and the pixel ratio ends at 2.
 */
function readQuery() {
  const query = new URLSearchParams(location.search);
  // Empty names drop out. From `silver,gold` the first is the tier to start with, unless `tier` is
  // given, and the second is the promotion.
  const rankUp = query.get('rankup')?.split(',').filter(Boolean) ?? [];
  return {
    tier: knownTier(query.get('tier') ?? rankUp[0]),
    promotion: rankUp.at(1),
    delayMs: 1000 * (Number(query.get('delay')) || 3.9),
    isGallery: query.has('gallery'),
    isDemo: query.has('gallery') || query.has('demo') || rankUp.length > 0,
    hasEntrance: query.get('reveal') !== '0',
    seekTo: query.has('t') ? Math.min(60, Number(query.get('t'))) : Number.NaN,
    pixelRatio: Math.min(Number(query.get('pr')) || devicePixelRatio || 1, 2),
    hasBloom: query.get('low') !== '1' && query.get('bloom') !== '0',
    zoom: Number(query.get('zoom')) || 1,
  };
}
