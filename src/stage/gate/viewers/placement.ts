// Where an element is on the screen. Some web views leave the tablet layout's zoom out of their rectangles.

export interface ScreenRect {
  left: number;
  top: number;
  right: number;
  bottom: number;
  width: number;
  height: number;
}

/**
 * Multiplies the zooms up to the root: 1.3 inside 1.5 gives 1.95. A value that is missing,
 * unreadable or not positive counts as 1.
 */
function zoomOf(element: Element | null): number {
  if (!element) return 1;
  const zoom = Number.parseFloat(getComputedStyle(element).zoom);
  return (zoom > 0 ? zoom : 1) * zoomOf(element.parentElement);
}

export function vrect(element: Element): ScreenRect {
  const rect = element.getBoundingClientRect();
  const zoom = zoomOf(element);
  if (Math.abs(zoom - 1) < 0.01) return rect;
  const laidOut = element instanceof HTMLElement ? element.offsetWidth : 0;
  const width = Number.parseFloat(getComputedStyle(element).width) || laidOut;
  // Asks which width the rectangle is nearer to. For 100 px at zoom 1.3, a reported 100 lacks the
  // zoom and is scaled to 130, while a reported 130 is kept.
  const lacksZoom = width > 0 && Math.abs(rect.width - width) < Math.abs(rect.width - width * zoom);
  return lacksZoom ? rectOf(rect.left * zoom, rect.top * zoom, rect.right * zoom, rect.bottom * zoom) : rect;
}

export function rectOf(left: number, top: number, right: number, bottom: number): ScreenRect {
  return { left, top, right, bottom, width: right - left, height: bottom - top };
}
