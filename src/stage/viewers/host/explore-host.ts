// Lays the 3D view of a walk under its canvas. The walk is whole without it, so on any trouble the frame goes away.

import type { Lifetime } from '../../../base/platform/lifetime';
import { funFlags } from '../../../game/core/flags';
import { withFields } from '../../../game/core/records';
import type { Body, Field, Spot } from '../../../game/meta/world/field';
import type { Scenery } from '../../../game/meta/world/regions';
import { stageOf } from '../../../game/rules/combat';
import { strike, struck } from '../../gate/restraint';
import { gate } from '../../gate/viewers/viewer-gate';
import { viewers } from '../../gate/viewers/viewer-registry';
import type { ViewerMessage } from '../protocol/envelope';
import type { ExploreActorState, ExploreViewFrame, ExploreViewInit } from '../protocol/explore';
import { onReply, overlayFrame } from './frame';
import { afterInSight, powerOn, safeFor, TIMING, tell } from './viewer-host';

interface Explored extends Field {
  place: Scenery & { id: string };
  cam: Spot;
  over: boolean;
}

interface ExploreMirror {
  /** While true the view shows the ground and all that stands on it. */
  on(): boolean;
  /** The view draws this in the next animation frame. */
  frame(): void;
}

const SURFACE = 'explore3d';

/** `onChange` hears when the view has appeared or gone. */
export function attachExploreView(
  walk: Explored,
  canvas: HTMLCanvasElement,
  lifetime: Lifetime,
  onChange: () => void,
): ExploreMirror | null {
  const source = exploreSource();
  if (!source) return null;
  const frame = overlayFrame('mv-explore3d', { width: '100%', height: '100%' });
  // A child of the walk's lifetime: it can end alone on trouble, and the walk goes on.
  const life = lifetime.child('viewer');
  const id = viewers.register({ kind: 'explore', iframe: frame, modal: true, release: () => life.end() });
  if (!id) return null;
  // Goes from 'loading' to 'loaded' on the frame's load event, to 'shown' on the first 'ready',
  // and to 'gone' when the life ends, from whichever state it was in.
  let status: 'loading' | 'loaded' | 'shown' | 'gone' = 'loading';

  // For failures alone. A changed preference or a release by the registry ends the life without a
  // strike.
  function giveUp(why: string): void {
    strike(SURFACE, why);
    life.end();
  }

  function sendFrame(): void {
    // Before the load nobody would hear the message, and after the end there is no page to send it
    // to.
    if (status === 'loaded' || status === 'shown')
      tell({ frame }, 'frame', { kind: 'explore', ...frameOf(walk) });
  }

  function hear({ type, ...fields }: ViewerMessage): void {
    if (type === 'error') giveUp(`viewer error: ${fields.why ?? ''}`);
    if (type === 'stats') withFields(window, { __exploreStats: fields });
    // Takes 'ready' once, and not after the view has gone, so a late reply can't bring it back.
    if (type !== 'ready' || status !== 'loaded') return;
    cancelLimit();
    status = 'shown';
    frame.style.visibility = 'visible';
    // Called after `status` has changed, so that `on()` already answers true when the listener
    // asks.
    onChange();
  }

  const { ready } = TIMING.explore;
  const cancelLimit = afterInSight(life, ready, () => giveUp(`viewer not ready in ${ready / 1000}s`));
  const guard = safeFor(SURFACE, (_, message) => giveUp(`message threw: ${message}`));
  onReply(life, frame, guard(hear, 'message'));
  life.listen(window, 'mv3d-pref', () => exploreSource() || life.end());
  life.listen(
    frame,
    'load',
    () => {
      // Has to come before `sendFrame`, which stays silent while loading. The viewer draws nothing
      // without both messages, so a first frame follows `init` at once.
      status = 'loaded';
      tell({ frame }, 'init', { kind: 'explore', ...initOf(walk) });
      sendFrame();
    },
    { once: true },
  );
  frame.src = source;
  canvas.before(frame);
  life.add(powerOn(frame));
  // `status` changes first here, so that `on()` is false by the time `onChange` is called.
  life.add(() => {
    status = 'gone';
    viewers.unregister(id);
    viewers.teardown(frame);
    onChange();
  });
  return { on: () => status === 'shown', frame: sendFrame };
}

/**
 * An empty address means that no view may be shown, because of the flag, earlier strikes or the
 * gate.
 */
function exploreSource(): string {
  if (!funFlags.on('explore3d') || struck(SURFACE)) return '';
  const { ok, src } = gate('exploreview', { surface: SURFACE });
  return ok ? src : '';
}

function initOf({ place, W, H, obstacles, decos, chests }: Explored): ExploreViewInit {
  const region = { id: place.id, color: place.color, fill: place.ground, clutter: [...place.clutter] };
  // Read once per view: a flag that changes later takes effect with the next `init`.
  const uses = {
    pickups: funFlags.on('pickups3d'),
    props: funFlags.on('props3d'),
    grownProps: funFlags.on('procProps3d'),
    liquids: funFlags.on('procLiquid3d'),
  };
  return { region, W, H, obstacles, decos, chests, uses };
}

function frameOf({ cam, chests, me, roamers, over }: Explored): ExploreViewFrame {
  // Or they would run on the spot for as long as the last picture stays.
  const actorOf = (body: Body): ExploreActorState => ({
    ...body,
    stage: stageOf(body),
    ...(over && { vx: 0, vy: 0 }),
  });
  // `taken` follows the order of `chests`, as sent with `init`, because the viewer matches the two
  // by index.
  return { cam, taken: chests.map(({ taken }) => taken), me: actorOf(me), roamers: roamers.map(actorOf) };
}
