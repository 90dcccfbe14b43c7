// The envelope of every message between a viewer's frame and its host. Both sides speak only to their own
// origin and listen only to the one window they are paired with.
import { isRecord } from '../../../game/core/records';
import { attempt } from '../../../game/core/report';

export type MessageFields = Readonly<Record<string, unknown>>;

/** Whatever stands beside `type` comes from another window: check it before use. */
export type ViewerMessage = MessageFields & { readonly type: string };

export type Send = (type: string, fields?: MessageFields) => void;

export function postViewerMessage(receiver: Window | null, type: string, fields?: MessageFields): void {
  // An opaque origin, as in some phone shells, cannot be named.
  const origin = location.origin === 'null' ? '*' : location.origin;
  attempt('viewer.post', () => receiver?.postMessage({ mv3dView: 1, ...fields, type }, origin));
}

/** Null unless `sender` posted it from our own origin. Viewers whose messages carry a `kind` name it. */
export function viewerMessageOf(
  event: MessageEvent,
  sender: Window | null,
  kind?: string,
): ViewerMessage | null {
  if (!sender || event.source !== sender || event.origin !== location.origin) return null;
  const { data } = event;
  if (!isRecord(data) || data.mv3dView !== 1 || typeof data.type !== 'string') return null;
  return kind === undefined || data.kind === kind ? { ...data, type: data.type } : null;
}
