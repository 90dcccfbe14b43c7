// What the pedestal host does with each message of its viewer.
import { mvHaptic } from '../../../base/platform/haptics';
import { finiteOr } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import { isRecord } from '../../../game/core/records';
import { MV } from '../../../game/core/registry';
import { attempt } from '../../../game/core/report';
import { onReply } from '../host/frame';
import { afterInSight, TIMING, tell } from '../host/viewer-host';
import type { ViewerMessage } from '../protocol/envelope';
import { figureBoxOf, platformOf } from '../protocol/framing';
import { failViewer, renewViewer } from './ending';
import { reportPreview } from './preview';
import { later, reveal } from './reveal';
import { isShowcaseOpen } from './showcase';
import type { PedestalViewer } from './state';

export const FAILURE_TEXT_LENGTH = 80;
const SECOND_REVEAL_MS = 120;

const REPLIES: Record<string, (viewer: PedestalViewer, reply: ViewerMessage) => void> = {
  ready: hearReady,
  framed(viewer, { cw, ch }) {
    viewer.framed = { width: finiteOr(cw, 0), height: finiteOr(ch, 0) };
  },
  box(viewer, reply) {
    // The three parts are taken together or not at all; an incomplete message leaves the former
    // box in place. On a podium, reveal holds back for a number of tries until a box has arrived.
    const [live, still, plat] = [figureBoxOf(reply.live), figureBoxOf(reply.still), platformOf(reply.plat)];
    if (live && still && plat) viewer.box = { live, still, plat };
  },
  atk(viewer, reply) {
    reportPreview(viewer, reply);
    // The report comes first, so a preview that ended is closed before the viewer is renewed.
    if (reply.stale) renewViewer(viewer);
  },
  cue(_viewer, { cues }) {
    if (Array.isArray(cues))
      for (const cue of cues.filter(isRecord)) attempt('pedestal3d.cue', () => playCue(cue));
  },
  error(viewer, { why }) {
    failViewer(viewer, why ? `viewer error: ${String(why).slice(0, FAILURE_TEXT_LENGTH)}` : undefined);
  },
};

export function hearReplies(viewer: PedestalViewer): void {
  // A viewer that has not said "ready" within the limit fails; hear cancels the limit.
  const cancelLimit = afterInSight(viewer.life, TIMING.pedestal.ready, () => failViewer(viewer));
  const hear = (reply: ViewerMessage): void => {
    const { seq } = viewer.seat;
    // A pooled frame serves one creature after another, and pooledSeat raises the number at each
    // reuse. With the seat at 3, a late message numbered 2 is dropped, and because this test comes
    // first, an old "ready" cannot cancel the limit. Seats without a number accept every message.
    if (seq !== undefined && reply.seq !== seq) return;
    if (reply.type === 'ready') cancelLimit();
    own(REPLIES, reply.type)?.(viewer, reply);
  };
  onReply(viewer.life, viewer.frame, viewer.guard(hear, 'message'));
}

function hearReady(viewer: PedestalViewer, reply: ViewerMessage): void {
  // A repeated "ready" must not run the start again.
  if (viewer.shown) return;
  viewer.shown = true;
  viewer.seat.onReady?.();
  const feet = finiteOr(reply.feet, 0);
  // A missing or non-finite value becomes 0, fails this range and leaves the viewer's present feet
  // as they are.
  if (feet > 0.5 && feet < 1) viewer.feet = feet;
  // Whatever was said before the page had loaded is lost, so it is said again.
  viewer.sent = '';
  // The viewer may have left the screen, or the showcase may have covered it, while its page was
  // loading.
  if (!viewer.running || isShowcaseOpen()) tell(viewer, 'pause');
  reveal(viewer);
  // The first reveal may have been turned away by the layout or for want of a box. If it did take
  // hold, this call returns at once.
  later(viewer, SECOND_REVEAL_MS, () => reveal(viewer));
}

/**
 * The field c chooses the kind of cue, and a value other than these four does nothing.
 */
function playCue({ c, o, name, fn, sp, kind }: Record<string, unknown>): void {
  if (c === 'haptic') mvHaptic(String(kind));
  else if (c === 'play') sound('play', name, o);
  else if (c === 'cry') sound('cry', sp, kind, o);
  else if (c === 'sfx') sound(fn, o);
}

function sound(member: unknown, ...values: unknown[]): void {
  const play = MV.sfx && own(MV.sfx, member);
  // Applied with MV.sfx as "this", so that members written as methods still work. A missing sfx or
  // a member that is no function stays silent.
  if (typeof play === 'function') Reflect.apply(play, MV.sfx, values);
}
