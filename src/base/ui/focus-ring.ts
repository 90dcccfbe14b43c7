// A ring shows which control has the focus to whoever walks by keys. Browsers also draw it around what a screen focuses
// by itself, and a player who taps would wonder what it means.
const WALKING = ['Tab', 'Enter', ' ', 'Escape', 'ArrowUp', 'ArrowDown', 'ArrowLeft', 'ArrowRight'];
const FIRST = { capture: true, passive: true };

/** A device without a finger on its screen begins with the ring. */
export function installFocusRing(): void {
  const playsByHand = (byHand: boolean) => document.documentElement.classList.toggle('mv-by-hand', byHand);
  playsByHand(matchMedia('(pointer: coarse)').matches);
  window.addEventListener('pointerdown', () => playsByHand(true), FIRST);
  window.addEventListener('keydown', ({ key }) => WALKING.includes(key) && playsByHand(false), FIRST);
}
