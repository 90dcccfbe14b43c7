// What the players of music files share.

/** The device lists a loaded element as "now playing", so one that rests is emptied. */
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
