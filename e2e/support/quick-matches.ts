// What keeps a journey through many matches cheap where everything is drawn in software.

export const MATCH_PAGE = '/3d/embed.html?q=low&govern=0&sound=0';
export const SMALL = { width: 560, height: 260 };
export const BY_HAND = { guard: {}, byHand: true };
/** Every match compiles its shaders anew. */
export const MANY_MATCHES = { timeout: 600_000 };
