// Short media files outside the sound bank, like the announcer. The device lists every loaded element
// as "now playing", so they are emptied while the app is in the background.
import { assetUrl } from '../../platform/assets';

export interface Clip {
  element: HTMLAudioElement;
  /** Rejects when the browser refuses. */
  play(): Promise<void>;
}

const played = new Set<HTMLAudioElement>();
const released = new Map<HTMLAudioElement, { src: string; position: number }>();

/** Make one for each file and keep it. */
export function createClip(path: string): Clip {
  const element = new Audio(assetUrl(path));
  return {
    element,
    play() {
      restoreClip(element);
      played.add(element);
      return element.play();
    },
  };
}

export function releaseClips(): void {
  for (const element of played) {
    released.set(element, { src: element.src, position: element.currentTime });
    emptyMedia(element);
  }
  played.clear();
  if (!navigator.mediaSession) return;
  navigator.mediaSession.metadata = null;
  navigator.mediaSession.playbackState = 'none';
}

export function restoreClips(): void {
  for (const element of released.keys()) restoreClip(element);
}

export function emptyMedia(element: HTMLMediaElement): void {
  element.pause();
  element.removeAttribute('src');
  element.load();
}

export function seekWhenReady(element: HTMLMediaElement, position: number): void {
  const { src } = element;
  function seek(): void {
    if (element.src === src) element.currentTime = position;
  }
  if (position > 0) element.addEventListener('loadedmetadata', seek, { once: true });
}

function restoreClip(element: HTMLAudioElement): void {
  const kept = released.get(element);
  if (!kept) return;
  released.delete(element);
  element.src = kept.src;
  seekWhenReady(element, kept.position);
}
