// What the creature viewer does on each message of its host.
import { finiteOr } from '../../../game/core/numbers';
import { own } from '../../../game/core/own';
import type { ViewerMessage } from '../protocol/envelope';
import { imageBoxOf, PREVIEW_KINDS, platformOf, tileOf } from '../protocol/framing';
import { cancelPreview, startPreview } from './attack/requests';
import { requestLoad } from './loading';
import { requestOf } from './query';
import { type CreatureView, fitViewer } from './view';

export const AWAKE_ON_RETURN_MS = 300;

const HANDLERS: Record<string, (view: CreatureView, message: ViewerMessage) => void> = {
  platform(view, { plat, ibox }) {
    // A platform that can't be read leaves the last one standing.
    view.platform = platformOf(plat) ?? view.platform;
    // A missing `ibox` keeps the image box, while one that is sent replaces it, even if it reads
    // as null.
    if (ibox !== undefined) view.imageBox = imageBoxOf(ibox);
    fitViewer(view);
  },
  tile(view, { tile }) {
    view.tile = tileOf(tile) ?? view.tile;
    fitViewer(view);
  },
  load(view, message) {
    if (view.query.mode !== 'tile') return;
    // Stored before the load, whose fit reads it.
    view.tile = tileOf(message.tile) ?? view.tile;
    void requestLoad(view, requestOf(message));
  },
  play: ({ exhibit }, { at }) => exhibit?.evolution?.play(finiteOr(at, 0)),
  catchup: ({ exhibit }, { at }) => exhibit?.evolution?.catchUp(finiteOr(at, 0)),
  hold: ({ exhibit }, { ms }) => exhibit?.evolution?.hold(finiteOr(ms, 0)),
  finish: ({ exhibit }) => exhibit?.evolution?.seek(1),
  yaw({ exhibit, turntable }, { dx, end }) {
    // Needs no exhibit, so the end of a drag gets through even during a load.
    if (end) turntable.release();
    else if (exhibit && Number.isFinite(dx)) turntable.drag(Number(dx));
  },
  gesture({ exhibit }, { name }) {
    // A gesture under way is not cut short, save for the fidget. A name the model lacks, or none
    // at all, gets one picked at random from the creature's temper.
    if (exhibit && !exhibit.life.isGesturing) exhibit.life.gesture(String(name));
  },
  atk: (view, { kind }) => void startPreview(view, PREVIEW_KINDS.find((known) => known === kind) ?? 'basic'),
  atkcancel: cancelPreview,
};

export function hear(view: CreatureView, message: ViewerMessage): void {
  // Pausing is the one message that does not keep the viewer awake.
  if (message.type === 'pause') view.isPaused = true;
  else if (message.type === 'resume') {
    view.isPaused = false;
    view.keepAwake(AWAKE_ON_RETURN_MS);
  } else {
    view.keepAwake();
    // A type without a handler does nothing more than wake the viewer.
    own(HANDLERS, message.type)?.(view, message);
  }
}
