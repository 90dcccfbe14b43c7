/**
 * Which fighter is the player's own on this page. The match world sets it, a spectator's view moves it
 * every frame, and cues, effects, zones and the HUD read it.
 */
export const heroRef = { i: 0 };
