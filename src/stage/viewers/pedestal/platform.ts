// Finds the platform that a screen has painted or drawn under a creature's art. All in viewport pixels.

export interface ArtSquare {
  left: number;
  top: number;
  s: number;
}

interface Ellipse {
  cx: number;
  cy: number;
  rx: number;
  ry: number;
}

export const LEAST_SIDE = 8;

/** In pixels of the lobby's backdrop. */
const LOBBY_ART = { width: 1672, height: 941, cx: 962, cy: 658, rx: 184, ry: 56 };
const USUAL_RATIO = 0.3;
const RING = { cy: 0.68, rx: 0.34 };
const PLINTH_RX = 0.48;
const UNDER_ART = { cy: 0.9, rx: 0.42 };

/**
 * Tries the most specific surroundings first and takes the first ellipse found. The last candidate
 * is computed from the art square alone, so there is always a result: a square at 0, 0 with side
 * 100 gives centre 50, 90 and rx 42.
 */
export function platformUnder(img: Element, art: ArtSquare): Ellipse {
  const plinth = img.closest('.arStand')?.querySelector('.arPlinth');
  return (
    lobbyPlatform(img) ??
    detailPedestal(img) ??
    ellipseIn(img.closest('.stage .ring'), RING.cy, RING.rx) ??
    ellipseIn(plinth, 0.5, PLINTH_RX) ??
    flatEllipse(art.left + art.s / 2, art.top + UNDER_ART.cy * art.s, UNDER_ART.rx * art.s)
  );
}

export function detailPedestal(img: Element): Ellipse | undefined {
  return ellipseIn(img.closest('.cd2-hwrap')?.querySelector('.cd2-pedestal'), 0.5, 0.5);
}

function lobbyPlatform(img: Element): Ellipse | undefined {
  // The image must sit inside both elements; the expression then yields the lobby.
  const lobby = img.closest('#stageSlot') && img.closest('#lobby');
  // A zero width would make the zoom below a division by zero.
  if (!lobby?.clientWidth || !lobby.clientHeight) return undefined;
  const { backgroundSize, backgroundPosition } = getComputedStyle(lobby);
  const [size] = sharesOfLastLayer(backgroundSize);
  const [atX, atY] = sharesOfLastLayer(backgroundPosition);
  if (![size, atX, atY].every(Number.isFinite)) return undefined;
  const { clientWidth, clientHeight } = lobby;
  const rect = lobby.getBoundingClientRect();
  const scale = (size * clientWidth) / LOBBY_ART.width;
  // The bounding rectangle includes CSS transforms and clientWidth does not, so their ratio
  // carries any scaling over to viewport pixels.
  const zoom = rect.width / clientWidth;
  // A percentage position shares out the free space, which is negative when the backdrop is wider
  // than the lobby. With a width of 836, size 200% and position 50%, scale is 1 and cx is 0.5 *
  // (836 - 1672) + 962 = 544 from the left edge.
  return {
    cx: rect.left + (atX * (clientWidth - LOBBY_ART.width * scale) + LOBBY_ART.cx * scale) * zoom,
    cy: rect.top + (atY * (clientHeight - LOBBY_ART.height * scale) + LOBBY_ART.cy * scale) * zoom,
    rx: LOBBY_ART.rx * scale * zoom,
    ry: LOBBY_ART.ry * scale * zoom,
  };
}

/** A value that is no percentage gives NaN. */
export function sharesOfLastLayer(value: string): number[] {
  const words = (value.split(',').at(-1) ?? '').trim().split(/\s+/);
  return words.map((word) => (word.endsWith('%') ? Number.parseFloat(word) / 100 : Number.NaN));
}

function ellipseIn(element: Element | null | undefined, down: number, across: number): Ellipse | undefined {
  const rect = element?.getBoundingClientRect();
  // An element that is not rendered measures 0 and is refused here too, which lets platformUnder
  // go on to its next candidate.
  if (!rect || rect.width <= LEAST_SIDE) return undefined;
  return flatEllipse(rect.left + rect.width / 2, rect.top + rect.height * down, rect.width * across);
}

function flatEllipse(cx: number, cy: number, rx: number): Ellipse {
  return { cx, cy, rx, ry: rx * USUAL_RATIO };
}
